// Removes changes from the run-time store that no longer apply: those of removed repeater copies, and older ones when
// site code starts again on a page.
import { own } from '../../helpers/records'
import { type DataMapName, getCompIdFromRuntimeId, keyList, type Read, record, value } from '../../model-runtime'
import { dataMapNames } from '../../model-runtime/constants'
import { eachMap, runtimeData } from '../../view-model/data/data'
import { experimentValue } from '../../view-model/input/experiments'
import { effect, input, kept, structureNodes, type ViewerSite } from '../../view-model/input/inputModel'
import { pageKey } from '../../view-model/props/pages'
import { primaryPageId } from '../../view-model/site/site'
import { structureWithRefs } from '../../view-model/structure/pageStructure'
import { repeatersData, templateIdOf } from '../../view-model/structure/repeaters'
import { displayedStructureWithOverrides } from '../../view-model/structure/structure'

type Place = readonly [map: DataMapName, id: string]

const idsIn = eachMap(map => keyList(runtimeData[map]))
const places = value($ => dataMapNames.flatMap(map => $(idsIn[map]).map((id): Place => [map, id])))

/**
 * Site code runs in contexts: one for the page with its frame, one for an open popup. A context's id begins with its
 * page's.
 */
const contextIds = value($ => Object.keys($(input('platformModel/contextsMap')) ?? {}))
const wasReset = value(($): Record<string, boolean> => $(input('platformModel/contextsResetMap')) ?? {})
const isFrameReset = value(
  $ =>
    $(experimentValue, 'bv_clear_master_page_on_editor') === 'new' &&
    $(input('platformModel/shouldResetMasterPageContext')) === true,
)

const pageOf = (contextId: string): string => contextId.split('$$')[0]!
const isInContext = ($: Read, contextId: string, compId: string): boolean =>
  isWithin($, [pageOf(contextId), ...($(isFrameReset) ? ['masterPage'] : [])], compId)

function isWithin($: Read, roots: readonly string[], compId: string): boolean {
  const seen = new Set<string>()
  // In the displayed structure, a component that its mode hides has no parent. Those of a page that comes back aren't in
  // it yet.
  const parentOf = (id: string) =>
    $(displayedStructureWithOverrides, id)?.parent ||
    $(structureWithRefs, id)?.parent ||
    $(structureNodes, templateIdOf(id))?.parent
  for (let id: string | undefined = compId; id && !seen.has(id); id = parentOf(id)) {
    if (roots.includes(id)) return true
    seen.add(id)
  }
  return false
}

const isGoneCopy = ($: Read, compId: string): boolean =>
  templateIdOf(compId) !== compId && !own($(repeatersData).displayedOnlyToRepeaterAncestors, compId)
const placesOfGoneCopies = record(($): Record<string, Place[]> => {
  const gone = $(places).filter(([, id]) => isGoneCopy($, getCompIdFromRuntimeId(id)))
  const goneIn = (contextId: string) =>
    gone.filter(([, id]) => isInContext($, contextId, templateIdOf(getCompIdFromRuntimeId(id))))
  return Object.fromEntries($(contextIds).map(id => [id, goneIn(id)]))
})

const clear = (site: ViewerSite, list: readonly Place[]): void => {
  for (const [map, id] of list) site.setRuntimeDataOverrides(map, id, undefined)
}

export const clearGoneCopies = effect(clearCopies, $ => [$(placesOfGoneCopies)])
function clearCopies(this: ViewerSite, byContext: Readonly<Record<string, Place[]>>): void {
  clear(this, Object.values(byContext).flat())
}

/**
 * What is no change of site code's, and stays: what the visitor has written into a contact form, and the page's title
 * from an application. Its frame is still there when the visitor comes back, and doesn't tell the title again.
 */
function keptOf(changes: Readonly<Record<string, unknown>> | undefined, isPage: boolean): object | undefined {
  const { written, title } = changes ?? {}
  if (isPage) return title === undefined ? undefined : { title }
  return written ? { written } : undefined
}

const newContexts = value($ => $(contextIds).filter(id => !$(wasReset)[id]))
/** Resets new contexts. Their site code waits for it. */
export const startContexts = effect(resetContexts, $ => [$(newContexts)])
function resetContexts(this: ViewerSite, ids: readonly string[]): void {
  for (const contextId of ids) {
    const isInside = ([, id]: Place): boolean => isInContext(this.$read, contextId, getCompIdFromRuntimeId(id))
    for (const [map, id] of this.$read(places).filter(isInside)) {
      this.setRuntimeDataOverrides(map, id, keptOf(this.$read(runtimeData[map], id), id === pageOf(contextId)))
    }
    this.setContextWasReset(contextId, true)
  }
}

const lastKeys = kept(() => new Map<string, string>())
/** A router's next page isn't the last one, also where no site code runs: what the visitor has typed there must go. */
export const startRoutes = effect(resetRoute, $ => {
  const id = $(primaryPageId)
  return id !== undefined && [id, pageKey(id, $)]
})
function resetRoute(this: ViewerSite, pageId: string, key: string): void {
  const keys = this.$read(lastKeys)
  const last = keys.get(pageId)
  keys.set(pageId, key)
  if (last === undefined || last === key) return
  clear(
    this,
    this.$read(places).filter(([, id]) => isWithin(this.$read, [pageId], getCompIdFromRuntimeId(id))),
  )
}

const oldContexts = value($ => Object.keys($(wasReset)).filter(id => !$(contextIds).includes(id)))
/** Forgets closed contexts, so that they are reset when they come back. */
export const forgetContexts = effect(forgetResets, $ => [$(oldContexts)])
function forgetResets(this: ViewerSite, ids: readonly string[]): void {
  for (const id of ids) this.setContextWasReset(id, undefined)
  if (ids.length) forgetCallbacks(this, ids)
}
type Callbacks = readonly { behavior: { targetId: string } }[]
/** The frame around the pages stays, and would go on calling code that has ended. */
function forgetCallbacks(site: ViewerSite, contextIds: readonly string[]): void {
  const all = site.$model.runtime.data.behaviors_data as unknown as Readonly<Record<string, Callbacks>>
  for (const [compId, list] of Object.entries(all)) {
    const kept = list.filter(({ behavior }) => !contextIds.includes(behavior.targetId))
    if (kept.length === list.length) continue
    site.setRuntimeDataOverrides('behaviors_data', compId, kept.length ? kept : undefined)
  }
}

/** What was reset, for site code. */
export const resetRuntimeOverrides = value($ => ({
  resetRemovedDisplayedOnly: $(placesOfGoneCopies),
  resetComponentsInContexts: $(wasReset),
}))
