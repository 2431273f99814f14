// The conditions for creating the viewer, for a complete page and for the next navigation. The missing ones tell why a
// page is still blank.
import { value } from './kernel'
import { isSiteKnown, navigationInfos, primaryPageId } from './navigation'
import { doneExtendingComps, finishedLoadingAllPackages, giveClasses } from './packages'
import { allPagesLoaded, areSkinsThere, masterPageRecord, pagesInViewer } from './pages'
import { effect, feskInstance, input } from './state'
import { viewerPackage } from './viewerPackage'

const missing = (conditions: Record<string, unknown>): string[] =>
  Object.keys(conditions).filter(name => !conditions[name])

const isVisitorKnown = input('isVisitorKnown')
const learnVisitor = effect('learnVisitor', $ => $(viewerPackage) && !$(isVisitorKnown) && [])

const createInstanceConditions = value($ => ({
  viewerCode: Boolean($(viewerPackage)),
  masterPage: Boolean($(masterPageRecord)),
  skins: $(areSkinsThere),
  resolvedSiteDataReady: $(isSiteKnown),
  primaryPageId: Boolean($(primaryPageId)),
  isVisitorKnown: $(isVisitorKnown),
}))
const canCreate = value($ => !$(feskInstance) && !missing($(createInstanceConditions)).length)
const createViewer = effect('createFeskInstance', $ => $(canCreate) && [])

const isStreaming = input('ssrModel/isStreaming')
const doneConditions = value($ => ({
  feskInstance: Boolean($(feskInstance)),
  allPagesLoaded: $(allPagesLoaded),
  finishedLoadingAllPackages: $(finishedLoadingAllPackages),
  doneExtendingComps: $(doneExtendingComps),
  wasFeskUpdatedWithPagesAndComponents: Boolean($(pagesInViewer) && $(giveClasses)),
  dataRequirementsState: $(input('dataRequirementsState')),
  doneWarmup: !$(isStreaming) || $(input('ssrModel/doneWarmup')),
}))
const isDone = value($ => !missing($(doneConditions)).length)
const tellDone = effect('done', $ => $(isDone) && [])

/** For the console of a page that stays blank. */
export const missingConditions = value($ =>
  missing({ ...(!$(feskInstance) && $(createInstanceConditions)), ...$(doneConditions) }),
)

/**
 * Whether the next page has everything that it needs, so that the viewer can go there. The page that it leaves may still
 * wait for data of its own, but nobody needs that any more.
 */
const isPrepared = value($ => {
  const { dataRequirementsState, ...conditions } = $(doneConditions)
  const infos = Object.values($(navigationInfos))
  return !missing(conditions).length && infos.length > 0 && infos.every(info => info?.pageId)
})
const commitNavigation = effect('donePreparingNavigation', $ => $(isPrepared) && [$(navigationInfos)])

const startWarmup = effect('warmup', $ => $(isStreaming) && [])
const warmupData = input('ssrModel/warmupData')
const handWarmupOver = effect(
  'handWarmupOver',
  $ => $(feskInstance) && $(warmupData) && [$(feskInstance), $(warmupData)],
)

export const effects = [learnVisitor, createViewer, tellDone, commitNavigation, startWarmup, handWarmupOver]
