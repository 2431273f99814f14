// The page to measure with as somebody would write it by hand.
import { groupBy } from 'es-toolkit'
import { Component, createElement, render, type ComponentChildren, type VNode } from 'preact'
import { flushSync } from '../src/model-runtime/flushSync'
import type { Place } from './documents'

const layout = { position: 'absolute', left: '10px', top: '20px', width: '300px', height: '40px' }

class Part extends Component<{ id: string; part: string; className?: string; children?: ComponentChildren }> {
  override render() {
    const { id, part, className = '', children } = this.props
    return createElement(
      'div', { id, className, style: layout },
      createElement(part === 'label' ? 'p' : 'div', { id: id + part, className: className + part }, children),
    )
  }
}

export function byHand(places: readonly Place[]): VNode<any> {
  const textsOf = groupBy(places.filter(place => place.text), place => place.box)
  const boxes = places.filter(place => !place.text).map(({ id }) => {
    const texts = textsOf[id] ?? []
    return createElement(
      Part, { key: id, id, part: 'inlineContent' },
      texts.map(text => createElement(Part, { key: text.id, id: text.id, part: 'label' }, text.text)),
    )
  })
  return createElement(Part, { id: 'home', part: 'inlineContent' }, boxes)
}

/** The page is there when it returns. */
export const put = (element: VNode<any>, page: Element, how: typeof render = render): void => flushSync(() => how(element, page))
