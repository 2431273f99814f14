// Makes small sites for tests, from a few structure nodes and data items. Other fields go into the input model.
import { componentClass, defineComponent } from '../componentsCore/defineComponent'
import repeaters from '../features/repeaters/late'
import * as features from '../fesk-main/features'
import { operations } from '../host-model/state'
import {
  buildDefaultModel,
  buildFuncLib,
  createBaseLibrary,
  createEventsManager,
  type FunctionLibrary,
  mergeDeep,
} from '../model-runtime'
import type { DataItem, StructureNode } from '../page/records'
import { type FeskInstance, feskModelFactory } from '.'

/** Replaces the host's functions, since tests have no host. */
const deafHost: FunctionLibrary = Object.fromEntries(Object.keys(operations).map(name => [name, () => {}]))

/** An instance with this input model and the states and functions of all features. Their `init` isn't called. */
export function siteFrom(given: object, library: FunctionLibrary = {}): FeskInstance {
  const base = createBaseLibrary(createEventsManager(console.error)) as unknown as FunctionLibrary
  const model = mergeDeep(buildDefaultModel(features), given)
  return feskModelFactory({ model, features, library: buildFuncLib(base, features, deafHost, library) })
}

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
