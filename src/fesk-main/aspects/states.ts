// States of features that are not built yet. Values read them already.
import type { Aspect } from '../../model-runtime'

/**
 * Such an aspect brings only starting values, with no functions and no `init`.
 */
const state = (name: string, defaultModel: object): Aspect => ({ name, defaultModel })

/**
 * The names are the keys under which the states are found in the model, so readers depend on their
 * spelling. The starting values say that nothing has happened yet: empty records and lists, `null`
 * for objects that do not exist, and false for everything that could be ready.
 */
export const featureStates: Aspect[] = [
  state('PageAspect', { isPageClassReplaced: false, handledPages: {}, pageKeys: {} }),
  state('PageTransitionAspect', { hiddenPages: {} }),
  state('SiteMembersAspect', { siteMember: {}, dialogOptions: null }),
  state('SiteMembersBaseAspect', { approvedPasswordPages: {}, pagesJsonFileName: {} }),
  state('VectorImageAspect', { svgShapes: {} }),
  state('MediaAspect', { playbackState: {}, registeredPlayers: {}, qualityState: {} }),
  state('AudioAspect', {
    currentPlayingComp: '', soundManagerInstance: null, retryTimeoutRef: null, isSoundManagerOnResetup: false,
    isSoundManagerReady: false, shouldLoadSoundManager: false,
  }),
  state('AnalyticsAspect', {
    lumbraAnalyticsAdapter: null, isAdapterInitialized: false, isGoogleAnalyticsInitialized: false, loadedScripts: {},
    isTagManagerReady: false, pendingEvents: [],
  }),
  state('CSSAspect', { pagesCss: {} }),
]
