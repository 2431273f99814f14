// Compares drawing and adopting a page with the same page written by hand.
import { createElement, hydrate, type VNode } from 'preact'
import { documentsOf, placesOf } from './documents'
import { byHand, freshPage, put } from './hand'
import { type Row, race, ratio } from './measure'
import { adoptSite, renders, showSite, startSite } from './site'

const COUNT = 1000
/** The real components with ready props. The difference to this is the cost of the model and its binding. */
function withGivenProps(): VNode<any> {
  // Starting the site yields the type and the props of each component without drawing it.
  const { render: records } = startSite(documentsOf(COUNT))
  // Takes only the ids from the children that the model made, and builds each child again from its
  // own record. The result is a complete tree of plain elements.
  const elementOf = (id: string): VNode<any> => {
    const { type, props } = records[id]!
    return createElement(
      type,
      { ...props, key: id },
      (props['children'] as VNode<any>[] | null)?.map(child => elementOf(child.props.id)),
    )
  }
  return elementOf('FESK_SITE')
}

function oneText(): Row[] {
  const site = showSite(documentsOf(COUNT), freshPage())
  // Reset after the first drawing, so that only the renders caused by changes count.
  renders.count = 0
  let changed = 0
  // Goes round text1 to text8 with a growing number, so every change brings a text that was not
  // there before. The page is read straight after the change, so it must have been drawn by then.
  const changeOne = (): void => {
    const id = `text${1 + (changed++ % 8)}`
    site.updateDataItemField(`data-${id}`, 'text', `New ${changed}`)
    if (document.getElementById(`${id}label`)!.textContent !== `New ${changed}`)
      throw new Error('The new text is not on the page.')
  }
  // Twenty measured rounds and two for warming up make 220 changes. The renders are divided by all
  // of them, as the counter runs during the warm-up too. The time of a run is divided by its ten
  // changes.
  const time = race(20, { tenChanges: () => () => Array.from({ length: 10 }, changeOne) })
  return [
    { what: `one text among ${COUNT} components: renders`, value: renders.count / changed, unit: 'renders', limit: 1 },
    { what: `one text among ${COUNT} components: script`, value: time.tenChanges / 10, unit: 'ms', limit: 1 },
  ]
}

export function measure(): Row[] {
  // The markup inside the drawn page is kept. It serves as the server's markup for the rivals that
  // adopt a page.
  showSite(documentsOf(COUNT), freshPage())
  const siteMarkup = document.body.firstElementChild!.innerHTML
  put(byHand(placesOf(COUNT)), freshPage())
  const handMarkup = document.body.firstElementChild!.innerHTML
  const time = race(15, {
    site: () => {
      const [page, documents] = [freshPage(), documentsOf(COUNT)]
      return () => showSite(documents, page)
    },
    // Both get new records each time, because the browser is faster with texts that it has seen before.
    hand: () => {
      const [page, places] = [freshPage(), placesOf(COUNT)]
      return () => put(byHand(places), page)
    },
    // The model does its work while preparing, so only the drawing of ready elements is measured.
    givenProps: () => {
      const [page, element] = [freshPage(), withGivenProps()]
      return () => put(element, page)
    },
    // Ends when the call returns. The next rival also calls "finish", so the difference between
    // the two is the work that adopting leaves for later.
    adopted: () => {
      const [page, documents] = [freshPage(siteMarkup), documentsOf(COUNT)]
      return () => adoptSite(documents, page)
    },
    allAdopted: () => {
      const [page, documents] = [freshPage(siteMarkup), documentsOf(COUNT)]
      return () => adoptSite(documents, page).finish()
    },
    adoptedByHand: () => {
      const [page, places] = [freshPage(handMarkup), placesOf(COUNT)]
      return () => put(byHand(places), page, hydrate)
    },
  })
  // Both ratios of adopting are taken against the same hydration by hand, which does all its work
  // in one go.
  return [
    ratio(`page of ${COUNT} components from scratch, against the same by hand`, time.site, time.hand, 2),
    ratio(
      `page of ${COUNT} components from scratch, against the same components with given props`,
      time.site,
      time.givenProps,
    ),
    ratio(
      `first task over the server markup of ${COUNT} components, against the same page by hand`,
      time.adopted,
      time.adoptedByHand,
      1.5,
    ),
    ratio('all tasks over it, against the same', time.allAdopted, time.adoptedByHand),
    ...oneText(),
  ]
}
