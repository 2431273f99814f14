// The page to measure with, written by hand without the viewer.
import { groupBy } from 'es-toolkit'
import { Component, type ComponentChildren, createElement, render, type VNode } from 'preact'
import { flushSync } from '../src/model-runtime/binding/flushSync'
import type { Place } from './documents'

const styleOf = ({ x, y, width, height }: Place['layout']) => ({
  position: 'absolute',
  left: `${x}px`,
  top: `${y}px`,
  width: `${width}px`,
  height: `${height}px`,
})

/**
 * Draws two nested elements, as the outer one has the place and the inner one the content. The
 * inner id is the outer one with the part appended, such as "text1label".
 */
class Part extends Component<{
  id: string
  part: string
  layout?: Place['layout']
  className?: string
  children?: ComponentChildren
}> {
  override render() {
    const { id, part, layout, className = '', children } = this.props
    return createElement(
      'div',
      { id, className, style: layout && styleOf(layout) },
      createElement(part === 'label' ? 'p' : 'div', { id: id + part, className: className + part }, children),
    )
  }
}

/**
 * Boxes and texts are keyed by their ids. A second call with other ids on the same page therefore
 * replaces them instead of changing them in place, which the navigation benchmark relies on.
 */
export function byHand(places: readonly Place[]): VNode<any> {
  const textsOf = groupBy(
    places.filter(place => place.text),
    place => place.box,
  )
  const boxes = places
    .filter(place => !place.text)
    .map(({ id, layout }) => {
      const texts = textsOf[id] ?? []
      return createElement(
        Part,
        { key: id, id, layout, part: 'inlineContent' },
        texts.map(text =>
          createElement(Part, { key: text.id, id: text.id, layout: text.layout, part: 'label' }, text.text),
        ),
      )
    })
  // The outermost part has no layout, so it gets no style.
  return createElement(Part, { id: 'home', part: 'inlineContent' }, boxes)
}

/** Draws the page. It is complete when this returns. */
export const put = (element: VNode<any>, page: Element, how: typeof render = render): void =>
  flushSync(() => how(element, page))

/**
 * Replaces whatever the body holds, so one page is in the document at a time. Components of the
 * page before are not unmounted. Reading the height at the end makes the browser lay the markup
 * out now, not within the measured time.
 */
export function freshPage(markup = ''): HTMLElement {
  const page = document.createElement('div')
  page.innerHTML = markup
  document.body.replaceChildren(page)
  // The server's markup has been laid out before the code arrives.
  void page.offsetHeight
  return page
}
