// When the viewer can be made, and when the page is done. What is missing tells why a page is still blank.
import { call, value } from './kernel'
import { isSiteKnown, navigationInfos, primaryPageId } from './navigation'
import { doneExtendingComps, finishedLoadingAllPackages, giveClasses, viewerPackage } from './packages'
import { allPagesLoaded, masterPageRecord, pagesInViewer } from './pages'
import { isPlatformReady } from './platform'
import { feskInstance, input } from './state'

const missing = (conditions: Record<string, unknown>): string[] =>
  Object.keys(conditions).filter(name => !conditions[name])

const createInstanceConditions = value($ => ({
  viewerCode: Boolean($(viewerPackage)),
  masterPage: Boolean($(masterPageRecord)),
  resolvedSiteDataReady: $(isSiteKnown),
  primaryPageId: Boolean($(primaryPageId)),
  isVisitorKnown: $(input('isVisitorKnown')),
  isPlatformReady: $(isPlatformReady),
}))
const canCreate = value($ => !$(feskInstance) && !missing($(createInstanceConditions)).length)
export const createViewer = call('createFeskInstance', $ => $(canCreate) && [])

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
export const tellDone = call('done', $ => $(isDone) && [])

/** For the console of a page that stays blank. */
export const missingConditions = value($ =>
  missing({ ...(!$(feskInstance) && $(createInstanceConditions)), ...$(doneConditions) }),
)

/** The next page has everything that it needs, so the viewer may go there. */
const isPrepared = value($ => {
  const infos = Object.values($(navigationInfos))
  return $(isDone) && $(isPlatformReady) && infos.length > 0 && infos.every(info => info?.pageId)
})
export const commitNavigation = call('donePreparingNavigation', $ => $(isPrepared) && [$(navigationInfos)])

export const startWarmup = call('warmup', $ => $(isStreaming) && [])
const warmupData = input('ssrModel/warmupData')
export const handWarmupOver = call(
  'handWarmupOver',
  $ => $(feskInstance) && $(warmupData) && [$(feskInstance), $(warmupData)],
)
