// What features may add to the view model. A part of a feature that exports one of these names takes part there. Parts that
// few pages need are code of their own: until it arrives, and where it fails to load, the page goes on without it.
import type { VNode } from 'preact'
import type { PopupAlignment } from '../components/containers/Page'
import type { MeshRenderer } from '../componentsCore'
import type { Anchors } from '../layout/anchors/anchor'
import type { Layouter } from '../layout/layouter'
import {
  effectsOf, mapValues, mergeRecords, record, value, type Collection, type Effect, type Feature, type Features, type Read, type Source,
} from '../model-runtime'
import type { DataItem, StructureNode, WarmupData } from '../page/records'
import { effect, input, items, type ViewerSite } from './input/inputModel'

export interface AddedComponent {
  structure?: Partial<StructureNode>
  props?: Record<string, unknown>
}
type CssData = Record<string, string> | undefined

export interface Joints {
  /** Components beside those of the page documents, with the props that are forced on them. Without structure one leaves. */
  addedComponents: Collection<AddedComponent>
  /** What the page waits for, by the name of who needs it. */
  awaited: Readonly<Record<string, Source<readonly string[]>>>

  /** Copies of templates: their nodes, their items by data map, and the copies that each original has. */
  inflatedNodes: Collection<StructureNode>
  inflatedItems: Readonly<Record<string, Collection<DataItem>>>
  copiesByOriginal: Collection<string[]>
  nativeWidgets: Collection<AddedComponent>

  /** How its components are laid out. */
  layouters: readonly Layouter[]
  /** Puts the children of a container into its grid. */
  renderMeshChildren: MeshRenderer
  /** Who pushes whom when something grows. */
  anchorsByPage: Collection<Anchors>

  galleryHeights: Collection<number | undefined>
  variantStyleCss: (css: () => string, variants: readonly DataItem[], compId: string, $: Read) => string
  effectsCss: Collection<CssData>
  fontRulersContainer: Source<VNode | undefined>
  popupAlignment: Collection<PopupAlignment | null>
  popupBackground: Collection<object | null>
  /** What plays behind a component's content, over the picture that stands in for it. */
  backgroundVideos: Collection<VNode>

  /** Published on the instance. */
  pageTitle: Source<string | undefined>
  seo: Source<{ tagsMarkup: string[]; status: number | null }>
  updateRuntime: Source<unknown>
  resetRuntimeOverrides: Source<unknown>
  warmupData: Source<WarmupData>
}
export type Part = Partial<Joints>

/** What is there, by feature. Null stands for code that could not be loaded. */
export const parts = items('parts')

type ItemOf<J> = J extends Collection<infer T> ? T : never
type RecordJoint = { [N in keyof Joints]: Joints[N] extends Collection<any> ? N : never }[keyof Joints]

/** The items of all parts that have such a record. One that fails has none, and the others stay. */
export const joined = <N extends RecordJoint>(name: N): Collection<ItemOf<Joints[N]>> =>
  record($ => {
    const sources = partsWith($, name) as unknown as Collection<ItemOf<Joints[N]>>[]
    return mergeRecords(...sources.map(source => $(source)))
  })

export const fromPart = <T>(pick: (part: Part) => Source<T> | undefined): Source<T | undefined> =>
  value($ => {
    const source = Object.values($(parts)).map(part => part && pick(part)).find(Boolean)
    return source ? $(source) : undefined
  })

/** For what is no value but a function that values call, or a table of values. */
export const partsWith = <N extends keyof Joints>($: Read, name: N): Joints[N][] =>
  Object.values($(parts)).flatMap(part => (part?.[name] ? [part[name] as Joints[N]] : []))

/** A feature's own late part, with all that it exports. */
export const partOf = <P extends object>($: Read, name: string): P | null | undefined => $(parts, name) as P | null | undefined

export async function loadPart(this: ViewerSite, name: string): Promise<void> {
  const load = this.$read(features)[name]?.late
  if (!load || this.$read(parts, name)) return
  try {
    const part = await load().catch(load)
    await this.$whenFree()
    // It may have been asked for twice. Its effects must not run twice.
    if (this.$read(parts, name)) return
    this.setPart(name, part)
    this.$startEffects(effectsOf(part))
  } catch (error) {
    const failure = new Error(`The page goes on without the feature "${name}", whose code could not be loaded.`, { cause: error })
    this.$call('captureError', failure, { tags: { feature: name } })
    this.setPart(name, null)
  }
}

const features = input('features')
const isToCome = (name: string, { late, wanted }: Feature, $: Read): boolean =>
  late !== undefined && $(parts, name) === undefined && Boolean(wanted?.($))

/** Each late part is asked for when a page first wants it. */
export const partLoads = (all: Features): Effect<unknown>[] =>
  Object.entries(all).flatMap(([name, feature]) =>
    feature.late && feature.wanted ? [effect(loadPart, $ => isToCome(name, feature, $) && [name])] : [],
  )

/** Late parts without which the page would show too little. One that can't tell whether it is wanted is not waited for. */
const awaited = mapValues(features, (feature, name, $) => Boolean(feature.isAwaited) && isToCome(name, feature, $))
export const awaitedParts = value($ => Object.keys($(awaited)).filter(name => $(awaited, name)))

/** What comes with the page: the parts themselves, and their effects. */
export const partsAtStart = (all: Features): Record<string, object> =>
  Object.fromEntries(Object.entries(all).flatMap(([name, { model }]) => (model ? [[`${name}, from the start`, model]] : [])))
