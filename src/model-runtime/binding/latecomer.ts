// Components whose code is loaded after the first render. Until then the server's markup of them stays, and is adopted
// when the code is there. On a page without server markup an empty element keeps their room.
import { Component, cloneElement, createElement, type VNode } from 'preact'
import { pairing } from './markup'
import type { Place } from './places'
import { notYet } from './waiting'

interface RoomProps {
  id: string
  style?: object
  children?: unknown
}
/** An element with the component's place and size. An empty one can lie over a menu's button, and lets taps through. */
const Room = ({ id, style }: RoomProps, children?: unknown): VNode => {
  const look = children ? style : { ...style, pointerEvents: 'none' }
  return createElement('div', { id, style: look, 'data-is-to-come': true, children } as object)
}

const standIn = (draw: (props: RoomProps) => VNode) =>
  Object.assign(draw, {
    propTypes: { style: { id: 'Component.style' } },
    /** The style sheet that the server wrote for the component stays too. */
    getCompCss: (styleId: string): Record<string, string> => ({
      [styleId]: document.querySelector(`style[data-styleid="${CSS.escape(styleId)}"]`)?.textContent ?? '',
    }),
  })
/** The class of such a component until its own is loaded. */
export const Latecomer = standIn(props => Room(props))
/** The class of a component of the hosting service, which may never come. What is in the component is shown. */
export const WithoutClass = standIn(props => Room(props, props.children))
export const isStandIn = (type: unknown): boolean => type === Latecomer || type === WithoutClass

/**
 * A permanent component around one whose class loads late. Inside it, the class can change. If the type changed among
 * the parent's children instead, the library would replace the server's markup.
 */
export class LatePlace extends Component<{ id: string; place: Place }> {
  /** Whether the server drew the component. An empty element stands where the server had no code for it either. */
  private readonly isOnPage = this.hasMarkup()

  private hasMarkup(): boolean {
    const markup = document.getElementById(this.props.id)
    return markup !== null && !markup.hasAttribute('data-is-to-come') && Boolean(pairing.canLeave?.(markup))
  }

  override componentDidUpdate(): void {
    this.props.place.binding.tellOfMissingMarkup()
  }

  override componentWillUnmount(): void {
    this.props.place.around = undefined
  }

  render(): VNode<any> {
    const { place, ...own } = this.props
    place.around = this
    const element = place.framed()
    if (isStandIn(element.type) && this.isOnPage) throw notYet
    return Object.keys(own).length > 1 ? cloneElement(element, own) : element
  }
}
