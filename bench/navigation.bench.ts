// Compares a navigation to a page whose document has loaded with replacing the page by hand.
import { flushSync } from '../src/model-runtime/binding/flushSync'
import { documentsOf, type Place, placesOf } from './documents'
import { byHand, freshPage, put } from './hand'
import { type Row, race, ratio } from './measure'
import { showSite } from './site'

const COUNT = 1000
/** The same page with other ids. */
const renamed = <T>(records: T): T =>
  JSON.parse(JSON.stringify(records).replace(/\b(home|box\d+|text\d+)\b/g, 'next-$1'))

/**
 * Both pages are in the records from the start, so nothing has to load. Records that both have
 * keep the values of the first page, because it is spread last. The main page therefore stays
 * "home".
 */
function twoPages(): Record<string, unknown> {
  const first = documentsOf(COUNT) as { structure: object; data: { document_data: object } }
  const { structure, data } = renamed(first)
  return {
    ...first,
    structure: { ...structure, ...first.structure },
    data: { document_data: { ...data.document_data, ...first.data.document_data } },
  }
}

/**
 * Runs within the measured time for both rivals, so it costs them the same.
 */
function check(): void {
  if (!document.getElementById('next-text1')) throw new Error('The next page is not there.')
  if (document.getElementById('text1')) throw new Error('The page before it is still there.')
}

export function measure(): Row[] {
  const time = race(15, {
    site: () => {
      const site = showSite(twoPages(), freshPage())
      return () => {
        // Both changes go into one batch, so the site is not drawn between them with only one
        // made. The flush draws before it returns, as the check needs the finished page.
        flushSync(() =>
          site.$runInBatch(() => {
            site.setRootNavigationInfos({ primaryPage: { pageId: 'next-home' } })
            site.setRenderedPages(['home', 'next-home'])
          }),
        )
        check()
      }
    },
    hand: () => {
      const [page, next] = [freshPage(), renamed<Place[]>(placesOf(COUNT))]
      // The first page is drawn while preparing. The second one has other keys, so its boxes and
      // texts are made anew.
      put(byHand(placesOf(COUNT)), page)
      return () => {
        put(byHand(next), page)
        check()
      }
    },
  })
  return [ratio(`to the next page of ${COUNT} components, against the same swapped by hand`, time.site, time.hand, 2)]
}
