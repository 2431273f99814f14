// Before a page may update and lay out, the data that its components need must have arrived. Nothing is waited for without
// end: what fails is settled by whoever asked for it, and what never answers by the time limit here.
import { call, record, value, type Source } from '../model-runtime'
import type { ViewerSite } from './missing'
import { items } from './inputModel'
import { isPageAllowed } from './pages'
import { missingShapes } from './shapes'
import { popupPageId, primaryPageId } from './site'
import { structure } from './structure'
import { missingLanguages, missingMemberLanguages } from './translations'

/** How long a page waits for what does not answer. */
const TIME_LIMIT = 5_000

const pagesToCome = value($ => [$(primaryPageId), $(popupPageId)].filter(id => id && isPageAllowed($, id) && !$(structure, id)) as string[])
const nothing = value((): string[] => [])
const shapesOf = (feature: string): Source<readonly string[]> => missingShapes[feature] ?? nothing

/**
 * What each feature still waits for. A component without a class is none of it: the host brings a page's code before the
 * page, so a class that is missing then may never come.
 */
const awaited: Record<string, Source<readonly string[]>> = {
  VectorImageAspect: shapesOf('VectorImageAspect'),
  MemberLoginAspect: value($ => [...$(shapesOf('MemberLoginAspect')), ...$(missingMemberLanguages)]),
  NavigationAspect: pagesToCome,
  TranslationsLoaderAspect: missingLanguages,
  ModesTransitionGroup: nothing,
  SimpleSvgAspect: shapesOf('SimpleSvgAspect'),
  QuickActionBarAspect: shapesOf('QuickActionBarAspect'),
  MediaPlayersAspect: shapesOf('MediaPlayersAspect'),
  QuvappsCoreAspect: nothing,
  SeoAspect: nothing,
  AppPartAspect: nothing,
  ListBuilderAspect: nothing,
  PageAspect: nothing,
  PlatformAspect: nothing,
  TPAWidgetNativeAspect: nothing,
  RemoteRefsCompsAspect: nothing,
  SharedBlocksRefsAspect: nothing,
  DrapelAspect: nothing,
}

const settled = items('settledRequirements')
const stillAwaited = record($ =>
  Object.fromEntries(
    Object.entries(awaited).map(([feature, missing]) => [feature, $(missing).map(id => `${feature}: ${id}`).filter(key => !$(settled, key))]),
  ),
)

/** Whether each feature has what it needs. */
export const dataRequirementCheckers = record($ =>
  Object.fromEntries(Object.entries($(stillAwaited)).map(([feature, missing]) => [feature, missing.length === 0])),
)
export const dataRequirementsState = value($ => Object.values($(dataRequirementCheckers)).every(Boolean))

const allAwaited = value($ => Object.values($(stillAwaited)).flat())
export const waiting = call('limitWaiting', $ => {
  const missing = $(allAwaited)
  return missing.length > 0 && [missing]
})

export function limitWaiting(this: ViewerSite, missing: readonly string[]): void {
  setTimeout(() => {
    const late = missing.filter(key => this.$read(allAwaited).includes(key))
    if (!late.length) return
    console.warn(`The page goes on without what did not arrive in time: ${late.join(', ')}.`)
    this.$runInBatch(() => late.forEach(key => this.settleRequirement(key, true)))
  }, TIME_LIMIT)
}
