// Components whose code comes after the first render. What the server drew of them stays until then, and is adopted when the
// code is there. On a page without server markup their room stays empty meanwhile.
import { cloneElement, Component, createElement, type VNode } from 'preact'
import type { Place } from './places'
import { notYet } from './waiting'

/** Their class until the code is there. It keeps the room that the design gives them. */
const Room = ({ id, style }: { id: string; style?: object }): VNode => createElement('div', { id, style } as object)
export const Latecomer = Object.assign(Room, {
  propTypes: { style: { id: 'Component.style' } },
  /** The server's sheet stays too. */
  getCompCss: (styleId: string): Record<string, string> => ({
    [styleId]: document.querySelector(`style[data-styleid="${CSS.escape(styleId)}"]`)?.textContent ?? '',
  }),
})

/** Stands around such a component for good: with another type in its place the markup would be made anew. */
export class LatePlace extends Component<{ id: string; place: Place }> {
  private readonly isOnPage = document.getElementById(this.props.id) !== null

  override componentWillUnmount(): void {
    this.props.place.around = undefined
  }

  render(): VNode<any> {
    const { place, ...own } = this.props
    place.around = this
    const element = place.framed()
    if (element.type === Latecomer && this.isOnPage) throw notYet
    return Object.keys(own).length > 1 ? cloneElement(element, own) : element
  }
}
