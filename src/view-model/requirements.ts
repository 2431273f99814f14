// Holds back updates and layout until the data that the page's components need has arrived. The page doesn't wait for
// ever: data that fails to load is settled by the code that requested it, and data that never arrives by the time
// limit here.
import { record, type Source, value } from '../model-runtime'
import { effect, input, items, type ViewerSite } from './input/inputModel'
import { neededParts, parts, partsWith } from './joints'
import { isPageAllowed } from './site/pages'
import { isInEditorsEditMode } from './site/renderFlags'
import { isInSSR } from './site/site'
import { inWindow } from './structure/belowWindow'
import { compIdsByType, pagesToCome } from './structure/structure'
import { awaitedLanguages, missingMemberLanguages } from './structure/translations'
import { missingShapes } from './styles/shapes'

/** How many milliseconds a page waits for data that doesn't arrive. */
const TIME_LIMIT = 5_000
/** A page that the server draws is kept for many visitors, so it had better be complete. */
const SERVER_LIMIT = 20_000

const nothing = value((): string[] => [])
const awaitedParts = neededParts(inWindow)
const shapesOf = (feature: string): Source<readonly string[]> => missingShapes[feature] ?? nothing

/** Missing icons and texts of the login bar. The menu on phones uses them too, but the page doesn't wait for those. */
const memberDataToCome = value($ => {
  const hasLoginBar = $(compIdsByType, 'wysiwyg.viewer.components.LoginSocialBar')
  return hasLoginBar ? [...$(shapesOf('MemberLoginAspect')), ...$(missingMemberLanguages)] : []
})

const platformModel = input('platformModel')
const readyContexts = items('PlatformMessageHandle/isReady')
/**
 * Contexts of site code that aren't ready yet. Site code may change the page before it is shown, but not in the
 * editor.
 */
const contextsToCome = value($ => {
  const { hasPlatform, isDrawn, currentContexts = {} } = $(platformModel) ?? {}
  const isMissing = $(parts, 'PlatformMessageHandle') === null
  if (!hasPlatform || isDrawn || isMissing || $(isInEditorsEditMode)) return []
  const ids = Object.keys(currentContexts)
  return ids.length
    ? ids.filter(id => !$(readyContexts, id) && isPageAllowed($, currentContexts[id] as string))
    : ['contexts']
})

/**
 * The ids of missing data by feature. Missing component classes don't count: the host loads a page's code before the
 * page, so a class that is missing then may never come.
 */
const awaited: Record<string, Source<readonly string[]>> = {
  VectorImageAspect: shapesOf('VectorImageAspect'),
  MemberLoginAspect: memberDataToCome,
  NavigationAspect: value($ => [...$(pagesToCome), ...$(awaitedParts)]),
  TranslationsLoaderAspect: awaitedLanguages,
  // The class of hover boxes is there from the start.
  ModesTransitionGroup: nothing,
  SimpleSvgAspect: shapesOf('SimpleSvgAspect'),
  QuickActionBarAspect: shapesOf('QuickActionBarAspect'),
  MediaPlayersAspect: shapesOf('MediaPlayersAspect'),
  PageAspect: nothing,
  PlatformAspect: contextsToCome,
}

const settled = items('settledRequirements')
const stillAwaited = record($ =>
  Object.fromEntries(
    [awaited, ...partsWith($, 'awaited')]
      .flatMap(Object.entries<Source<readonly string[]>>)
      .map(([feature, missing]) => [
        feature,
        ($(missing) ?? []).map(id => `${feature}: ${id}`).filter(key => !$(settled, key)),
      ]),
  ),
)

/** Whether each feature has what it needs. */
export const dataRequirementCheckers = record($ =>
  Object.fromEntries(Object.entries($(stillAwaited)).map(([feature, missing]) => [feature, missing.length === 0])),
)
export const dataRequirementsState = value($ => Object.values($(dataRequirementCheckers)).every(Boolean), true)

const allAwaited = value($ => Object.values($(stillAwaited)).flat())
const waiting = effect(limitWaiting, $ => {
  const missing = $(allAwaited)
  return missing.length > 0 && [missing]
})

function limitWaiting(this: ViewerSite, missing: readonly string[]): void {
  setTimeout(
    () => {
      const late = missing.filter(key => this.$read(allAwaited).includes(key))
      if (!late.length) return
      console.warn(`Some data did not arrive in time, so the page starts without it: ${late.join(', ')}.`)
      this.$runInBatch(() => late.forEach(key => this.settleRequirement(key, true)))
    },
    this.$read(isInSSR) ? SERVER_LIMIT : TIME_LIMIT,
  )
}

export const effects = [waiting]
