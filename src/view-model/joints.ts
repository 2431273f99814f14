// Joints: the places where features add to the view model. What a feature adds stands in a record:
//
//   export default part({ addedComponents, layouters, effects: [firstDialog, details] })
//
// Parts that few pages need are loaded later. Until then, or if loading fails, the page works without them.
import type { VNode } from 'preact'
import type { Layers } from '../components/containers/layered'
import type { PopupAlignment } from '../components/containers/Page'
import type { ComponentExtension, ComponentRegistration, MeshRenderer } from '../componentsCore'
import type { PopupPage } from '../features/popups/popupPage'
import type * as allFeatures from '../fesk-main/features'
import { nextTask } from '../frames/nextTask'
import { askAgain, patiently } from '../helpers/visitor/patience'
import type { Anchors } from '../layout/anchors/anchor'
import type { Layouter } from '../layout/layouter'
import {
  type Collection,
  type Effect,
  type Feature,
  type Features,
  mapValues,
  mergeRecords,
  type Read,
  record,
  type Source,
  value,
} from '../model-runtime'
import type { DataItem, StructureNode, WarmupData } from '../page/records'
import { windowObject } from './input/browser'
import { effect, input, items, type ViewerSite } from './input/inputModel'
import type { Copy } from './structure/repeaters'
import type { CssOfEntry } from './styles/styles'

export interface AddedComponent {
  structure?: Partial<StructureNode>
  props?: Record<string, unknown>
}
type CssData = Record<string, string> | undefined

interface Joints {
  /**
   * Components besides those of the page documents, with props that override their own. An entry without structure is
   * removed.
   */
  addedComponents: Collection<AddedComponent>
  /** The ids of things that the page must wait for, such as pictures, by the name of the feature that needs them. */
  awaited: Readonly<Record<string, Source<readonly string[]>>>

  /** Copies of templates: their nodes, their items by data map, and the copies that each original has. */
  inflatedNodes: Collection<StructureNode>
  inflatedItems: Readonly<Record<string, Collection<DataItem>>>
  copiesByOriginal: Collection<string[]>
  /** The copy of a component that another one means. */
  nearestCopy: (id: string, compId: string, $: Read) => string
  nativeWidgets: Collection<AddedComponent>
  /** The repeaters with their copies as children, and the nodes of these copies. */
  repeatedNodes: Collection<StructureNode>
  copiesInRepeaters: Collection<Copy>

  /** How the feature's components are laid out. */
  layouters: readonly Layouter[]
  /** Puts the children of a container into its grid. */
  renderMeshChildren: MeshRenderer
  /** Puts the parts of the master page and of each page into layers. */
  layers: Layers
  /** The anchors of each page: which component pushes which when it grows. */
  anchorsByPage: Collection<Anchors>

  galleryHeights: Collection<number | undefined>
  screenStyleCss: (style: DataItem, cssOfEntry: CssOfEntry, $: Read) => string
  variantStyleCss: (css: () => string, variants: readonly string[], compId: string, $: Read) => string
  effectsCss: Collection<CssData>
  fontRulersContainer: Source<VNode | undefined>
  popupAlignment: Collection<PopupAlignment | null>
  popupBackground: Collection<object | null>
  /** What a page looks like as a popup. */
  popupLook: (page: PopupPage) => object
  /** The video behind a component's content. It covers the picture that is shown until the video plays. */
  backgroundVideos: Collection<VNode>

  /** These values are published on the instance. */
  pageTitle: Source<string | undefined>
  seo: Source<{ tagsMarkup: string[]; status: number | null }>
  updateRuntime: Source<unknown>
  resetRuntimeOverrides: Source<unknown>
  warmupData: Source<WarmupData>
}
export interface Part extends Partial<Joints> {
  /** The components of the feature's packages. */
  components?: readonly ComponentRegistration[]
  /** Functions that change the classes of other packages, by component type. */
  extensions?: Readonly<Record<string, ComponentExtension>>
  effects?: readonly Effect<any>[]
  /** What others read of this part: see `sharedBy`. */
  shared?: object
}
/** Declares what a feature adds. A misspelt joint doesn't compile. */
export const part = <S extends object>(record: Part & { shared?: S }): { readonly shared: S } & Part =>
  record as Part & { shared: S }

/** The loaded parts, by feature. A part that failed to load is null. */
export const parts = items('parts')

type ItemOf<J> = J extends Collection<infer T> ? T : never
type RecordJoint = { [N in keyof Joints]: Joints[N] extends Collection<any> ? N : never }[keyof Joints]

/**
 * The items of one joint from all parts in one record. A part whose record fails adds nothing, and the others still
 * count.
 */
export const joined = <N extends RecordJoint>(name: N): Collection<ItemOf<Joints[N]>> =>
  record($ => {
    const sources = partsWith($, name) as unknown as Collection<ItemOf<Joints[N]>>[]
    return mergeRecords(...sources.map(source => $(source)))
  })

export const fromPart = <T>(pick: (part: Part) => Source<T> | undefined): Source<T | undefined> =>
  value($ => {
    const source = Object.values($(parts))
      .map(part => part && pick(part))
      .find(Boolean)
    return source ? $(source) : undefined
  })

/** What all parts export under one name, for joints that are functions or tables instead of values. */
export const partsWith = <N extends keyof Joints>($: Read, name: N): Joints[N][] =>
  Object.values($(parts)).flatMap(part => (part?.[name] ? [part[name] as Joints[N]] : []))

type All = typeof allFeatures
type SharedBy<F> = F extends { readonly late?: () => Promise<{ default: { shared: infer S } }> } ? S : never
/** What the late part of a feature shares: undefined until it is there, null if it could not be loaded. */
export const sharedBy = <N extends keyof All & string>($: Read, name: N): SharedBy<All[N]> | null | undefined => {
  const found = $(parts, name)
  return found && (found.shared as SharedBy<All[N]>)
}

/**
 * Loads the late part of a feature, unless it is there. Resolves when the page can go on. That may be without the part:
 * it is added when it arrives after all.
 */
export function load(site: ViewerSite, feature: Feature): Promise<void> {
  const [name] = Object.entries(site.$read(features)).find(([, known]) => known === feature) ?? []
  const { late, isAwaited } = feature
  const window = site.$read(windowObject)
  const part = name && site.$read(parts, name)
  if (!name || !late || part) return Promise.resolve()
  // It failed before, and is still requested now and then.
  if (part === null && window) return Promise.resolve(askAgain(window))
  return new Promise(goOn => {
    const failed = (error: unknown): void => {
      const problem = `The page goes on without the feature "${name}", whose code could not be loaded.`
      site.$call('captureError', new Error(problem, { cause: error }), { tags: { feature: name } })
      site.setPart(name, null)
      goOn()
    }
    const patience = {
      failed,
      get isMissed() {
        return isAwaited || feature.isMissed?.(site.$read)
      },
    }
    patiently(window, late, patience)
      .then(module => addPart(site, name, module.default))
      .then(goOn, failed)
  })
}

async function addPart(site: ViewerSite, name: string, part: Part): Promise<void> {
  await site.$whenFree()
  // If the part was requested twice, its effects must still start only once.
  if (site.$read(parts, name)) return
  site.setPart(name, part)
  site.$startEffects(part.effects ?? [])
}

const features = input('features')
const isOnServer = input('ssrModel/isInSSR')
const isMissing = (name: string, { late, wanted }: Feature, $: Read): boolean =>
  late !== undefined && !$(parts, name) && Boolean(wanted?.($))

/** Once a page stands, it often wants many parts at once. Those that nobody waits for are asked for in a task each. */
async function loadWanted(this: ViewerSite, feature: Feature): Promise<void> {
  if (!feature.isAwaited && this.$model.afterFirstClientRender) await nextTask()
  return load(this, feature)
}
/** Effects that load each late part when a page wants it. */
export const partLoads = (all: Features): Effect<unknown>[] =>
  Object.entries(all).flatMap(([name, feature]) =>
    feature.late && feature.wanted
      ? [effect(loadWanted, $ => isMissing(name, feature, $) && [feature, feature.isMissed?.($)])]
      : [],
  )

/**
 * The late parts without which a page would be wrong. The server waits for all that the page wants, or the first
 * visitors would get it without their layout. If `wanted` throws, nobody waits for that feature.
 */
export function neededParts(readWanted: ($: Read) => Read = $ => $): Source<readonly string[]> {
  const needed = mapValues(
    features,
    (feature, name, $) =>
      Boolean(feature.isAwaited || $(isOnServer)) && $(parts, name) !== null && isMissing(name, feature, readWanted($)),
  )
  return value($ => Object.keys($(needed)).filter(name => $(needed, name)))
}

/** The parts that are there from the start. */
export const partsAtStart = (all: Features): Record<string, Part> =>
  Object.fromEntries(
    Object.entries(all).flatMap(([name, { model }]) => (model ? [[`${name}, from the start`, model.default]] : [])),
  )
