// The modules with which external packages start behaviors and animations. Each package registers a handler for the
// type of behavior that it can carry out.
import { isPlainObject } from 'es-toolkit'

interface Behavior {
  type: string
  viewMode?: string
  [field: string]: unknown
}
interface Handler {
  handle(behaviors: readonly Behavior[], siteAPI: SiteApi, options: object): void
  getUniqueIdentifier?(behavior: Behavior): string
}
type Operation = (...args: any[]) => unknown
interface SiteApi {
  getSiteData(): { getViewMode(): string }
  getSiteAspect(name: string): Record<string, Operation> | undefined
}
type Preprocessor = (behavior: unknown) => unknown

const noHandler: Handler = { handle() {} }

/** `freeze` gets both tables: once the session is frozen, nobody can register any more. */
export function createBehaviorServices(freeze: (table: object) => void) {
  // The types come from the site's data, and may be names like "constructor".
  const handlers: Record<string, Handler> = Object.create(null)
  const preprocessors: Record<string, Preprocessor> = Object.create(null)
  freeze(handlers)
  freeze(preprocessors)

  function getHandler(type: string): Handler {
    if (!handlers[type]) console.warn(`there is no behavior handler for type ${type}`)
    return handlers[type] ?? noHandler
  }
  return {
    behaviorHandlersFactory: {
      registerHandler: (type: string, handler: Handler) => void (handlers[type] = handler),
      getHandler,
      registerBehaviorPreprocessor: (type: string, preprocessor: Preprocessor) =>
        void (preprocessors[type] = preprocessor),
      getBehaviorPreprocessor: (type: string): Preprocessor => preprocessors[type] ?? (behavior => behavior),
    },
    behaviorsService: {
      handleBehaviors(
        siteAPI: SiteApi,
        behaviors: readonly Behavior[],
        options: object | undefined,
        type: string,
      ): void {
        const shown = siteAPI.getSiteData().getViewMode()
        const ofThisView = behaviors.filter(({ viewMode }) => !viewMode || viewMode === shown)
        getHandler(type).handle(ofThisView, siteAPI, options ?? {})
      },
      behaviorUniqueIdentifier(behavior: Behavior): string {
        const handler = getHandler(behavior.type)
        if (handler.getUniqueIdentifier) return handler.getUniqueIdentifier(behavior)
        const { targetId, type, name, part, viewMode } = behavior
        return [targetId, type, name, part, viewMode]
          .map(value => (isPlainObject(value) ? Object.values(value) : value))
          .join()
      },
    },
  }
}

/** The names of the moments at which behaviors start. */
export const triggerTypesConsts = {
  DID_LAYOUT: 'didLayout', SCROLL: 'scroll', RESIZE: 'resize', PAGE_CHANGED: 'pageChanged',
  PAGE_RELOADED: 'pageReloaded',
  SITE_READY: 'siteReady', TRANSITION_ENDED: 'transitionEnded', TRANSITION_STARTED: 'transitionStarted',
  MODE_CHANGED_INIT: 'modeChangedInit', MODE_CHANGED_EXECUTE: 'modeChangedExecute',
  ACTIONS_ADDED_LAYOUTED: 'actionsAddedLayouted', ACTIONS_REMOVED: 'actionsRemoved',
} as const

const onAspect = (name: string) => (siteAPI: SiteApi, ...args: unknown[]): unknown =>
  siteAPI.getSiteAspect('animationsAspect')?.[name]?.(...args)

/** Without animations nothing is hidden, and whoever waits for the end of an animation goes on at once. */
export const animationsService = {
  playAnimations(
    siteAPI: SiteApi,
    group: string,
    behaviors: readonly Behavior[],
    clear?: boolean,
    callback?: () => unknown,
  ): unknown {
    const aspect = siteAPI.getSiteAspect('animationsAspect')
    return aspect ? aspect['playAnimations']!(group, behaviors, clear, callback) : callback?.()
  },
  hideElementsByAnimationType: onAspect('hideElementsByAnimationType'),
  revertHideElementsByAnimations: onAspect('revertHideElementsByAnimations'),
  stopAndClearAnimations: onAspect('stopAndClearAnimations'),
  isAnimationPlayable: (siteAPI: SiteApi, behavior: Behavior): boolean =>
    Boolean(onAspect('isAnimationPlayable')(siteAPI, behavior)),
}
