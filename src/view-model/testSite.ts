// Makes small sites for tests, from a few structure nodes and data items. Other fields go into the input model.
import { componentClass, defineComponent } from '../componentsCore/defineComponent'
import repeaters from '../features/repeaters/late'
import type { FunctionLibrary } from '../model-runtime'
import type { DataItem, StructureNode } from '../page/records'
import type { FeskInstance } from '.'
import { siteFrom } from './siteFrom'

type Fields<T> = Record<string, Partial<T>>
interface TestSite {
  nodes?: Fields<StructureNode>
  data?: Record<string, Fields<DataItem>>
  library?: FunctionLibrary
  /** Component types that have a class, besides boxes and repeaters. */
  types?: string[]
  [input: string]: unknown
}
const withIds = <T>(records: Fields<T> = {}): Record<string, T> =>
  Object.fromEntries(Object.entries(records).map(([id, fields]) => [id, { id, ...fields } as T]))

/** Nodes are boxes on the page "home" unless they say otherwise. */
export function testSite({ nodes = {}, data = {}, library = {}, types = [], ...more }: TestSite): FeskInstance {
  const all: Fields<StructureNode> = { home: { type: 'Page' }, ...nodes }
  const structure = Object.entries(all).map(
    ([id, node]) => [id, { componentType: 'Box', metaData: { pageId: 'home' }, ...node }] as const,
  )
  const given = {
    structure: withIds(Object.fromEntries(structure)),
    data: Object.fromEntries(
      Object.entries({ document_data: {}, ...data }).map(([map, items]) => [map, withIds(items)]),
    ),
    compClasses: Object.fromEntries(
      ['Box', 'wysiwyg.viewer.components.Repeater', ...types].map(type => [type, componentClass(defineComponent({}))]),
    ),
    navigationInfos: { primaryPage: { pageId: 'home' } },
    currentUrl: { host: 'bakery.example', query: {} },
    rendererModel: { siteInfo: {}, runningExperiments: {} },
    serviceTopology: {
      mediaRootUrl: 'https://media.example',
      scriptsLocationMap: { 'quv-fesk': 'https://static.example/fesk' },
    },
    isMobileView: false,
    // Tests needn't wait for the banner of free sites.
    renderFlags: { isQuvAdsAllowed: false },
    ...more,
  }
  const site = siteFrom(given, library)
  site.setPart('RepeatersTemplatesAspect', repeaters)
  return site
}
