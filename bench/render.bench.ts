// A page on the screen, against the same tree written by hand.
import { groupBy } from 'es-toolkit'
import { Component, createElement, hydrate, render, type ComponentChildren, type VNode } from 'preact'
import { createFeskSiteElement } from '../src/model-runtime'
import { flushSync } from '../src/model-runtime/flushSync'
import { race, ratio, type Row } from './measure'
import { placesOf, recordsOf, renders, startSite, type Place } from './site'

const COUNT = 1000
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
function byHand(places: Place[]): VNode<any> {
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

/** The real components, with props that are there already: what is left is the price of the model and its binding. */
function withGivenProps(): VNode<any> {
  const { render: records } = startSite(recordsOf(COUNT))
  const elementOf = (id: string): VNode<any> => {
    const { type, props } = records[id]!
    return createElement(type, { ...props, key: id }, (props['children'] as VNode<any>[] | null)?.map(child => elementOf(child.props.id)))
  }
  return elementOf('FESK_SITE')
}

function freshPage(markup = ''): HTMLElement {
  const page = document.createElement('div')
  page.innerHTML = markup
  document.body.replaceChildren(page)
  return page
}
const put = (element: VNode<any>, page: HTMLElement, how: typeof render = render): void => flushSync(() => how(element, page))
const showSite = (page: HTMLElement, how?: typeof render, records = recordsOf(COUNT)) => {
  const site = startSite(records)
  site.$runInBatch(() => put(createFeskSiteElement(site), page, how))
  return site
}

function oneText(): Row[] {
  const site = showSite(freshPage())
  renders.count = 0
  let changed = 0
  const changeOne = (): void => {
    const id = `text${1 + (changed++ % 8)}`
    site.updateDataItemField(`data-${id}`, 'text', `New ${changed}`)
    if (document.getElementById(`${id}label`)!.textContent !== `New ${changed}`) throw new Error('The new text is not on the page.')
  }
  const time = race(20, { tenChanges: () => () => Array.from({ length: 10 }, changeOne) })
  return [
    { what: `one text among ${COUNT} components: renders`, value: renders.count / changed, unit: 'renders', limit: 1 },
    { what: `one text among ${COUNT} components: script`, value: time.tenChanges / 10, unit: 'ms', limit: 1 },
  ]
}

export function measure(): Row[] {
  showSite(freshPage())
  const siteMarkup = document.body.firstElementChild!.innerHTML
  put(byHand(placesOf(COUNT)), freshPage())
  const handMarkup = document.body.firstElementChild!.innerHTML
  const time = race(15, {
    site: () => {
      const [page, records] = [freshPage(), recordsOf(COUNT)]
      return () => showSite(page, undefined, records)
    },
    // Both get new records each time: the browser reads a text faster that it has seen before.
    hand: () => {
      const [page, places] = [freshPage(), placesOf(COUNT)]
      return () => put(byHand(places), page)
    },
    givenProps: () => {
      const [page, element] = [freshPage(), withGivenProps()]
      return () => put(element, page)
    },
    adopted: () => {
      const [page, records] = [freshPage(siteMarkup), recordsOf(COUNT)]
      return () => showSite(page, hydrate, records)
    },
    adoptedByHand: () => {
      const [page, places] = [freshPage(handMarkup), placesOf(COUNT)]
      return () => put(byHand(places), page, hydrate)
    },
  })
  return [
    ratio(`page of ${COUNT} components from scratch, against the same by hand`, time.site, time.hand, 2),
    ratio(`page of ${COUNT} components from scratch, against the same components with given props`, time.site, time.givenProps),
    ratio(`page of ${COUNT} components over its server markup, against the same by hand`, time.adopted, time.adoptedByHand, 1.5),
    ...oneText(),
  ]
}
