// The modules with which external packages start behaviors and animations. Each package registers a handler for the
// type of behavior that it can carry out.
import { isPlainObject } from 'es-toolkit'
import { animationHandler, componentHandler, createScrollHandler } from './behaviorHandlers'

/**
 * `type` picks the handler when identifiers are made. The open index lets packages add fields of
 * their own.
 */
export interface Behavior {
  type: string
  name?: string
  targetId?: string
  viewMode?: string
  [field: string]: any
}
/**
 * A handler with its own `getUniqueIdentifier` replaces the default text for its behaviors.
 */
export interface Handler {
  handle(behaviors: readonly Behavior[], siteAPI: any, options: object): void
  getUniqueIdentifier?(behavior: Behavior): string
  [operation: string]: unknown
}
type Operation = (...args: any[]) => unknown
export interface SiteApi {
  getSiteData(): { getViewMode(): string }
  getSiteAspect(name: string): Record<string, Operation> | undefined
}
type Preprocessor = (behavior: unknown) => unknown

/**
 * Lets callers use the result of `getHandler` without a check.
 */
const noHandler: Handler = { handle() {} }

/** `freeze` gets both tables: once the session is frozen, nobody can register any more. */
export function createBehaviorServices(freeze: (table: object) => void) {
  // The types come from the site's data, and may be names like "constructor".
  const handlers: Record<string, Handler> = Object.assign(Object.create(null), {
    comp: componentHandler,
    animation: animationHandler,
    scrub: createScrollHandler(behaviorUniqueIdentifier),
  })
  // Without a prototype for the same reason as `handlers`: an inherited name must not pass for a
  // preprocessor.
  const preprocessors: Record<string, Preprocessor> = Object.create(null)
  // `freeze` gets the tables themselves, not copies, since later registrations write to these same
  // objects.
  freeze(handlers)
  freeze(preprocessors)

  function getHandler(type: string): Handler {
    if (!handlers[type]) console.warn(`there is no behavior handler for type ${type}`)
    return handlers[type] ?? noHandler
  }
  return {
    behaviorHandlersFactory: {
      // A second registration for a type replaces the first, built-in handlers included.
      registerHandler: (type: string, handler: Handler) => void (handlers[type] = handler),
      getHandler,
      registerBehaviorPreprocessor: (type: string, preprocessor: Preprocessor) =>
        void (preprocessors[type] = preprocessor),
      // Unlike a missing handler, a missing preprocessor gives no warning; the behavior comes back
      // unchanged.
      getBehaviorPreprocessor: (type: string): Preprocessor => preprocessors[type] ?? (behavior => behavior),
    },
    behaviorsService: {
      // The `type` argument chooses the handler, not the types of the behaviors, so a call should
      // hold behaviors of one type.
      handleBehaviors(
        siteAPI: SiteApi,
        behaviors: readonly Behavior[],
        options: object | undefined,
        type: string,
      ): void {
        const shown = siteAPI.getSiteData().getViewMode()
        // A behavior without a view mode runs in every view.
        const ofThisView = behaviors.filter(({ viewMode }) => !viewMode || viewMode === shown)
        // Called even if no behavior is left, so handlers must cope with an empty list.
        getHandler(type).handle(ofThisView, siteAPI, options ?? {})
      },
      behaviorUniqueIdentifier,
    },
  }

  // A function declaration, so that `createScrollHandler` can receive it above. It reads
  // `handlers` when it is called, by which time the table exists.
  function behaviorUniqueIdentifier(behavior: Behavior): string {
    const handler = getHandler(behavior.type)
    if (handler.getUniqueIdentifier) return handler.getUniqueIdentifier(behavior)
    const { targetId, type, name, part, viewMode } = behavior
    // Other fields, such as `params`, aren't part of the text: two behaviors that differ just
    // there get the same identifier, and in the scroll handler the same sequence.
    return [targetId, type, name, part, viewMode]
      .map(value => (isPlainObject(value) ? Object.values(value) : value))
      .join()
  }
}

/** The names of the moments at which behaviors start. */
export const triggerTypesConsts = {
  DID_LAYOUT: 'didLayout',
  SCROLL: 'scroll',
  RESIZE: 'resize',
  PAGE_CHANGED: 'pageChanged',
  PAGE_RELOADED: 'pageReloaded',
  SITE_READY: 'siteReady',
  TRANSITION_ENDED: 'transitionEnded',
  TRANSITION_STARTED: 'transitionStarted',
  MODE_CHANGED_INIT: 'modeChangedInit',
  MODE_CHANGED_EXECUTE: 'modeChangedExecute',
  ACTIONS_ADDED_LAYOUTED: 'actionsAddedLayouted',
  ACTIONS_REMOVED: 'actionsRemoved',
} as const
