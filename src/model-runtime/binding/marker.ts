// The marker: an element that replaces a component that has failed. It has the component's place and size, so nothing
// around it moves.
import { Component, type ComponentChildren, createElement, type VNode } from 'preact'
import type { Binding } from './binding'

interface MarkerProps {
  id: string
  style?: object
  binding: Binding
  /** The component's own answer to what is still shown of it. Most have none, and leave an empty element. */
  getRemains: (() => ComponentChildren) | undefined
  left(): void
}

/**
 * The marker takes the component's place, so it gets the same props. It also counts as the component in the model,
 * because a navigation waits until the new page's component is there.
 */
export class Marker extends Component<MarkerProps> {
  private element!: Element
  private stopWatching = (): void => {}

  override componentDidMount(): void {
    const { binding, getRemains } = this.props
    if (getRemains) return
    const { site } = binding
    this.stopWatching = site.$watch(site.renderModel.pageId, () => this.tellVisitor())
    this.tellVisitor()
  }

  override componentWillUnmount(): void {
    this.stopWatching()
    this.props.left()
  }

  /** Shows a message, but only in the current page. Pages that the visitor has left can still be in the document. */
  private tellVisitor(): void {
    const { id, binding } = this.props
    this.element.replaceChildren()
    if (binding.holdsPage(id)) binding.site.$call('tellVisitor', this.element)
  }

  render(): VNode {
    const { id, style, getRemains } = this.props
    const ref = (element: Element | null): void => void (element && (this.element = element))
    return createElement('div', { id, style, 'data-dead-comp': true, ref } as object, getRemains?.call(this))
  }
}
