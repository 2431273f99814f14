// The data of the page to measure with: boxes below each other, each with nine texts in three columns.
import { groupBy } from 'es-toolkit'
import type { DataItem, StructureNode } from '../src/page/records'

export const TEXTS_PER_BOX = 9
/**
 * A place without a text is a box, and its "box" is its own id. For a text, "box" is the id of the
 * box around it.
 */
export interface Place {
  id: string
  box: string
  text?: string
  layout: { x: number; y: number; width: number; height: number }
}
const [columns, textHeight] = [3, 40]
/**
 * Three rows of 40 and 20 to spare make 140.
 */
const boxHeight = (TEXTS_PER_BOX / columns) * textHeight + 20
/** The boxes and their texts. */
export const placesOf = (count: number): Place[] =>
  Array.from({ length: count }, (_, index) => {
    // Places come in groups of ten: the box first, then its nine texts. Index 23 belongs to box2
    // and is the third text there, so it gets column 2 and row 0, which is x 640 and y 0.
    const number = Math.floor(index / (TEXTS_PER_BOX + 1))
    const inBox = index % (TEXTS_PER_BOX + 1)
    const box = `box${number}`
    // A box is placed on the page, so box2 starts at y 280. The texts below are placed within
    // their box, so their rows start at 0 again in each one.
    if (!inBox) return { id: box, box, layout: { x: 10, y: number * boxHeight, width: 980, height: boxHeight } }
    const [column, row] = [(inBox - 1) % columns, Math.floor((inBox - 1) / columns)]
    const layout = { x: column * 320, y: row * textHeight, width: 300, height: textHeight }
    return { id: `text${index}`, box, text: `Text ${index}`, layout }
  })

/** The same page as records, in the form that the viewer gets. */
export function documentsOf(count: number): Record<string, unknown> {
  const places = placesOf(count)
  // Only boxes with at least one text get a key. With a count of 11 the last place is a box
  // without texts, hence the fallback to an empty list in its node.
  const children = groupBy(
    places.filter(place => place.text),
    place => place.box,
  )
  const metaData = { pageId: 'home' }
  // The text decides which kind of node it is. A text refers to its data item by "#data-" and its
  // id, which must match the ids given to the items below. The style depends on the length of the
  // id only, so text1 to text9 share style5, and a large page still has few styles.
  const nodeOf = ({ id, box, text, layout }: Place): StructureNode =>
    text
      ? {
          id,
          componentType: 'Text',
          parent: box,
          dataQuery: `#data-${id}`,
          styleId: `style${id.length}`,
          skin: 'bench.text',
          layout,
          metaData,
        }
      : {
          id,
          componentType: 'Box',
          parent: 'home',
          components: children[id]?.map(place => place.id) ?? [],
          skin: 'bench.box',
          layout,
          metaData,
        }
  // The page names SITE_PAGES as its parent but is not among the components there. The navigation
  // data and the list of rendered pages below name it instead.
  const frame: StructureNode[] = [
    { id: 'FESK_SITE', componentType: 'Box', skin: 'bench.box', components: ['SITE_PAGES'] },
    { id: 'SITE_PAGES', componentType: 'Box', skin: 'bench.box', parent: 'FESK_SITE', components: [] },
    {
      id: 'home',
      type: 'Page',
      componentType: 'Box',
      skin: 'bench.box',
      parent: 'SITE_PAGES',
      components: places.filter(place => !place.text).map(place => place.id),
      metaData,
    },
  ]
  // If two items had the same id, the later one would win.
  const byId = <T extends { id: string }>(items: T[]): Record<string, T> =>
    Object.fromEntries(items.map(item => [item.id, item]))
  // Boxes have no data item, so they add nothing here.
  const texts = places.flatMap(({ id, text }): DataItem[] =>
    text ? [{ id: `data-${id}`, type: 'StyledText', text, metaData }] : [],
  )
  return {
    structure: byId([...frame, ...places.map(nodeOf)]),
    data: {
      document_data: byId([
        { id: 'home', type: 'Page' },
        { id: 'masterPage', type: 'Document', mainPageId: 'home' },
        ...texts,
      ]),
    },
    navigationInfos: { primaryPage: { pageId: 'home' } },
    NavigationBaseAspect: { renderedPages: ['home'] },
    currentUrl: {
      full: 'https://bakery.example/',
      protocol: 'https:',
      host: 'bakery.example',
      hostname: 'bakery.example',
      path: '/',
      search: '',
      hash: '',
      query: {},
    },
    rendererModel: {
      siteInfo: {},
      siteMetaData: {},
      runningExperiments: {},
      urlFormatModel: { format: 'slash' },
      clientSpecMap: {},
    },
    viewerModel: { externalBaseUrl: 'https://bakery.example' },
    serviceTopology: { scriptsLocationMap: {}, mediaRootUrl: 'https://media.example' },
    // The owner pays for the site, so it has no banner.
    renderFlags: { isQuvAdsAllowed: false },
    rootCompIds: ['FESK_SITE'],
    rootStyleIds: [],
    rootId: 'SITE_CONTAINER',
    currentLanguage: '',
    isMobileView: false,
  }
}
