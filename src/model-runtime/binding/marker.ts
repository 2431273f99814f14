// The marker: an empty element that replaces a component that has failed.
import { Component, createElement } from 'preact'
import type { Binding } from './binding'

interface MarkerProps {
  id: string
  binding: Binding
  left(): void
}

/**
 * The marker counts as the component in the model, because a navigation waits until the new page's component is there.
 */
export class Marker extends Component<MarkerProps> {
  private element!: Element
  private stopWatching = (): void => {}

  override componentDidMount(): void {
    const { id, binding } = this.props
    const { site } = binding
    binding.isNow(id, this)
    this.stopWatching = site.$watch(site.renderModel.pageId, () => this.tellVisitor())
    this.tellVisitor()
  }

  override componentWillUnmount(): void {
    const { id, binding, left } = this.props
    this.stopWatching()
    left()
    binding.isNow(id, undefined)
  }

  /** Shows a message, but only in the current page. Pages that the visitor has left can still be in the document. */
  private tellVisitor(): void {
    const { id, binding } = this.props
    this.element.replaceChildren()
    if (binding.holdsPage(id)) binding.site.$call('tellVisitor', this.element)
  }

  render() {
    const ref = (element: Element | null): void => void (element && (this.element = element))
    return createElement('div', { id: this.props.id, 'data-dead-comp': true, ref } as object)
  }
}
