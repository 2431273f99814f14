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
  meshParams?: { id?: string } | null
  /** Only there on pages with grids. */
  renderMeshChildren?: ((content: any) => unknown) | null
}
/** An element with the component's place and size. An empty one can lie over a menu's button, and lets taps through. */
const Room = ({ id, style }: RoomProps, children?: unknown): VNode => {
  const look = children ? style : { ...style, pointerEvents: 'none' }
  return createElement('div', { id, style: look, 'data-is-to-come': true, children } as object)
}

/** What all classes show, and what may change before theirs is there. */
const propTypes = {
  style: { id: 'Component.style' },
  styleId: { id: 'Component.styleId' },
  compData: { id: 'Component.compData' },
  compProp: { id: 'Component.compProp' },
  isCollapsed: { id: 'Component.isCollapsed' },
  linkRenderInfo: { id: 'Link.renderInfo' },
  rootNavigationInfo: { id: 'Component.rootNavigationInfo' },
  currentLanguage: { id: 'RendererModel.multilingual.currentLanguage' },
  meshParams: { id: 'Component.meshParams' },
  renderMeshChildren: { id: 'Layout.renderMeshChildren' },
}
/** What is in a component without a class. The rules of a grid place it there, too. */
export function contentOf({ id, children, meshParams: grid, renderMeshChildren: render }: RoomProps): unknown {
  if (!children || !grid || !render) return children
  return render({ id, children: [children].flat(), [grid.id ? 'container' : 'meshResults']: grid })
}
const standIn = (draw: (props: RoomProps) => VNode) =>
  Object.assign(draw, {
    propTypes,
    /** The style sheet that the server wrote for the component stays too. */
    getCompCss: (styleId: string): Record<string, string> => ({
      [styleId]: document.querySelector(`style[data-styleid="${CSS.escape(styleId)}"]`)?.textContent ?? '',
    }),
  })
/** The class of such a component until its own is loaded. */
export const Latecomer = standIn(props => Room(props))
/** The class of a component of the hosting service, which may never come. What is in the component is shown. */
export const WithoutClass = standIn(props => Room(props, contentOf(props)))
export const isStandIn = (type: unknown): boolean => type === Latecomer || type === WithoutClass

/**
 * A permanent component around one whose class loads late. Inside it, the class can change. If the type changed among
 * the parent's children instead, the library would replace the server's markup.
 */
export class LatePlace extends Component<{ id: string; place: Place }> {
  /**
   * The props of a component that the server drew. Its class adopts the markup with these, and right after that it draws
   * what has changed since.
   */
  private served = pairing.servedProps?.(this.props.place)

  override componentDidUpdate(): void {
    this.props.place.binding.tellOfMissingMarkup()
    if (this.served) this.setState({})
    this.served = undefined
  }

  override componentWillUnmount(): void {
    this.props.place.around = undefined
  }

  render(): VNode<any> {
    const { place, ...given } = this.props
    const own = { ...this.served, ...given }
    place.around = this
    const element = place.framed()
    if (isStandIn(element.type) && this.served) throw notYet
    return Object.keys(own).length > 1 ? cloneElement(element, own) : element
  }
}
