// A page to measure with: boxes of nine texts each, drawn from skins by the real component core.
import { groupBy } from 'es-toolkit'
import { ThemeRenderer } from '../src/components/theme'
import { componentClass, defineComponent, keys, skinBasedComp, skinsMap } from '../src/componentsCore'
import { el, skin } from '../src/componentsCore/skin-utils/format'
import type { DataItem, StructureNode } from '../src/page/records'
import type { FeskInstance } from '../src/view-model'
import { siteFrom } from '../src/view-model/testSite'

skinsMap.addBatch({ 'bench.box': skin({ parts: [el('div#inlineContent')] }), 'bench.text': skin({ parts: [el('p#label')] }) })

/** How often a text was drawn. */
export const renders = { count: 0 }

const Text = defineComponent({
  displayName: 'Text',
  mixins: [skinBasedComp],
  propTypes: { siteWidth: keys.siteWidth },
  getSkinProperties() {
    renders.count++
    return { label: { children: this.props.compData?.text } }
  },
})
const Box = defineComponent({
  displayName: 'Box',
  mixins: [skinBasedComp],
  getSkinProperties() {
    return { inlineContent: { children: this.props.children } }
  },
})

export const TEXTS_PER_BOX = 9
export interface Place {
  id: string
  box: string
  text?: string
}
/** What stands on the page: the boxes, and the texts in them. */
export const placesOf = (count: number): Place[] =>
  Array.from({ length: count }, (_, index) => {
    const box = `box${Math.floor(index / (TEXTS_PER_BOX + 1))}`
    return index % (TEXTS_PER_BOX + 1) ? { id: `text${index}`, box, text: `Text ${index}` } : { id: box, box }
  })

/** The records that a page brings. */
export function recordsOf(count: number): Record<string, unknown> {
  const places = placesOf(count)
  const children = groupBy(places.filter(place => place.text), place => place.box)
  const metaData = { pageId: 'home' }
  const layout = { x: 10, y: 20, width: 300, height: 40 }
  const nodeOf = ({ id, box, text }: Place): StructureNode =>
    text
      ? {
        id, componentType: 'Text', parent: box, dataQuery: `#data-${id}`, styleId: `style${id.length}`,
        skin: 'bench.text', layout, metaData,
      }
      : {
        id, componentType: 'Box', parent: 'home', components: children[id]?.map(place => place.id) ?? [],
        skin: 'bench.box', layout, metaData,
      }
  const frame: StructureNode[] = [
    { id: 'FESK_SITE', componentType: 'Box', skin: 'bench.box', components: ['SITE_PAGES'] },
    { id: 'SITE_PAGES', componentType: 'Box', skin: 'bench.box', parent: 'FESK_SITE', components: [] },
    {
      id: 'home', type: 'Page', componentType: 'Box', skin: 'bench.box', parent: 'SITE_PAGES',
      components: places.filter(place => !place.text).map(place => place.id), metaData,
    },
  ]
  const byId = <T extends { id: string }>(items: T[]): Record<string, T> => Object.fromEntries(items.map(item => [item.id, item]))
  const texts = places.flatMap(({ id, text }): DataItem[] => (text ? [{ id: `data-${id}`, type: 'StyledText', text, metaData }] : []))
  return {
    structure: byId([...frame, ...places.map(nodeOf)]),
    data: { document_data: byId([{ id: 'home', type: 'Page' }, { id: 'masterPage', type: 'Document', mainPageId: 'home' }, ...texts]) },
    compClasses: {
      Box: componentClass(Box), Text: componentClass(Text),
      'wysiwyg.viewer.components.ThemeRenderer': componentClass(ThemeRenderer),
    },
    navigationInfos: { primaryPage: { pageId: 'home' } },
    NavigationBaseAspect: { renderedPages: ['home'] },
    currentUrl: {
      full: 'https://bakery.example/', protocol: 'https:', host: 'bakery.example', hostname: 'bakery.example',
      path: '/', search: '', hash: '', query: {},
    },
    rendererModel: { siteInfo: {}, siteMetaData: {}, runningExperiments: {}, urlFormatModel: { format: 'slash' }, clientSpecMap: {} },
    viewerModel: { externalBaseUrl: 'https://bakery.example' },
    serviceTopology: { scriptsLocationMap: {}, mediaRootUrl: 'https://media.example' },
    rootCompIds: ['FESK_SITE'],
    rootStyleIds: [],
    rootId: 'SITE_CONTAINER',
    currentLanguage: '',
    isMobileView: false,
  }
}

export function startSite(records: Record<string, unknown>): FeskInstance {
  return siteFrom(records)
}
