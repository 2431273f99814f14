// Before a page may update and lay out, the data that its components need must have arrived. Nothing is waited for without
// end: what fails is settled by whoever asked for it, and what never answers by the time limit here.
import { call, record, value, type Source } from '../model-runtime'
import type { ViewerSite } from './missing'
import { input, items } from './inputModel'
import { isPageAllowed } from './pages'
import { partsToCome } from './partsWanted'
import { missingShapes } from './shapes'
import { isInEditorsEditMode } from './renderFlags'
import { popupPageId, primaryPageId } from './site'
import { structure } from './structure'
import { missingLanguages, missingMemberLanguages } from './translations'

/** How long a page waits for what does not answer. */
const TIME_LIMIT = 5_000

const pagesToCome = value($ => [$(primaryPageId), $(popupPageId)].filter(id => id && isPageAllowed($, id) && !$(structure, id)) as string[])
const nothing = value((): string[] => [])
const shapesOf = (feature: string): Source<readonly string[]> => missingShapes[feature] ?? nothing

/** Requests of applications that are under way. One that failed says so in its state. */
const loadingIn = (...paths: string[]): Source<string[]> =>
  value($ => paths.flatMap(path => Object.entries($(input(path)) ?? {}).flatMap(([id, entry]) =>
    [entry, (entry as { state?: unknown } | undefined)?.state].includes('loading') ? [id] : [],
  )))
const appParts = 'AppPartAspect/metadata'

const platformModel = input('platformModel')
const readyContexts = items('PlatformMessageHandle/isReady')
/** Site code may change the page before it is shown. In the editor it changes nothing. */
const contextsToCome = value($ => {
  const { hasPlatform, currentContexts = {} } = $(platformModel) ?? {}
  if (!hasPlatform || $(isInEditorsEditMode)) return []
  const ids = Object.keys(currentContexts)
  return ids.length ? ids.filter(id => !$(readyContexts, id)) : ['contexts']
})

/**
 * What each feature still waits for. A component without a class is none of it: the host brings a page's code before the
 * page, so a class that is missing then may never come.
 */
const awaited: Record<string, Source<readonly string[]>> = {
  VectorImageAspect: shapesOf('VectorImageAspect'),
  MemberLoginAspect: value($ => [...$(shapesOf('MemberLoginAspect')), ...$(missingMemberLanguages)]),
  NavigationAspect: value($ => [...$(pagesToCome), ...$(partsToCome)]),
  TranslationsLoaderAspect: missingLanguages,
  ModesTransitionGroup: nothing,
  SimpleSvgAspect: shapesOf('SimpleSvgAspect'),
  QuickActionBarAspect: shapesOf('QuickActionBarAspect'),
  MediaPlayersAspect: shapesOf('MediaPlayersAspect'),
  QuvappsCoreAspect: nothing,
  SeoAspect: nothing,
  AppPartAspect: loadingIn(`${appParts}/descriptor`, `${appParts}/items`, `${appParts}/videoThumbnails`),
  ListBuilderAspect: loadingIn('ListBuilderAspect/metadata/items'),
  PageAspect: nothing,
  PlatformAspect: contextsToCome,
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
export const waiting = call(limitWaiting, $ => {
  const missing = $(allAwaited)
  return missing.length > 0 && [missing]
})

function limitWaiting(this: ViewerSite, missing: readonly string[]): void {
  setTimeout(() => {
    const late = missing.filter(key => this.$read(allAwaited).includes(key))
    if (!late.length) return
    console.warn(`The page goes on without what did not arrive in time: ${late.join(', ')}.`)
    this.$runInBatch(() => late.forEach(key => this.settleRequirement(key, true)))
  }, TIME_LIMIT)
}
