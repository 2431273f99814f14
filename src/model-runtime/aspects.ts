// The aspect host: features bring their state, functions and start together, and this puts them into one instance.
import { dataMapNames } from './constants'
import { copyDeep, isPlainRecord } from './dictionary'
import type { EventsManager } from './events'
import type { BatchingStrategy, FunctionLibrary, ModelBase } from './model'

export interface Aspect<I = any> {
  /** Its state stands in the input model under this name. */
  name?: string
  defaultModel?: object
  /** Derived values call these by name, with the instance as receiver. */
  functionLibrary?: Record<string, (this: any, ...args: any[]) => unknown>
  /** Runs once, when the instance stands. */
  init?(instance: I, context: AspectContext): void
}

export interface AspectContext {
  eventsManager: EventsManager
  logger: ViewerLogger
  exceptionHandlingApi: { throwException(error: unknown): void }
}

export interface ErrorContext {
  tags?: Record<string, unknown>
  extras?: Record<string, unknown>
  level?: 'info' | 'warning' | 'error' | 'fatal'
  groupErrorsBy?: 'tags' | 'values'
}

export interface ViewerLogger {
  captureError(error: unknown, context?: ErrorContext): void
  log(...messages: unknown[]): void
  appLoadingPhaseStart(phase: string): void
  appLoadingPhaseFinish(phase: string): void
  appLoaded(...details: unknown[]): void
  interactionStarted(name: string, details?: unknown): void
  interactionEnded(name: string, details?: unknown): void
}

/** Later entries win: the base library, what the binding and the host offer, the aspects, and last the host's functions. */
export const buildFuncLib = (
  base: FunctionLibrary,
  aspects: readonly Aspect[],
  first: FunctionLibrary = {},
  last: FunctionLibrary = {},
): FunctionLibrary => Object.assign({}, base, first, ...aspects.map(aspect => aspect.functionLibrary), last)

const emptyMaps = () => Object.fromEntries(dataMapNames.map(name => [name, {}]))

/** What every page has, be it empty. */
const rootDefaults = () => ({
  loadedFonts: {},
  rootCompIds: [],
  rootStyleIds: [],
  structure: {},
  data: emptyMaps(),
  platformModel: { contextsMap: {}, contextsResetMap: {} },
  runtime: { data: emptyMaps(), behaviors: [], state: {} },
})

/** Every aspect's state under its name. Default states are constants of their modules: each instance gets its own. */
export function buildDefaultModel(aspects: readonly Aspect[] = []): Record<string, unknown> {
  const states = aspects.flatMap(({ name, defaultModel }) => (name && defaultModel ? [[name, copyDeep(defaultModel)]] : []))
  return mergeModels(rootDefaults(), Object.fromEntries(states))
}

/** The start-up model wins on every leaf that it sets. Records are merged, everything else is taken as it is. */
export function mergeModels(defaults: object, initial: object): Record<string, unknown> {
  const result: Record<string, unknown> = { ...defaults }
  for (const [key, value] of Object.entries(initial)) {
    const known = result[key]
    // Thousands of components need no copy when nothing is there to merge them with.
    const isMerged = isPlainRecord(known) && isPlainRecord(value) && Object.keys(known).length > 0
    if (value !== undefined) result[key] = isMerged ? mergeModels(known, value) : value
  }
  return result
}

export interface InstanceOptions<I> {
  aspects: readonly Aspect<I>[]
  initialModel: object
  baseLibrary: FunctionLibrary
  hostApi?: FunctionLibrary
  hostFunctions?: FunctionLibrary
  eventsManager: EventsManager
  logger: ViewerLogger
  exceptionHandlingApi?: AspectContext['exceptionHandlingApi']
  strategy?: BatchingStrategy | undefined
  factory: (model: Record<string, unknown>, library: FunctionLibrary, strategy: BatchingStrategy | undefined) => I
}

/** One aspect that fails to start is reported. The page goes on without it. */
export function buildInstance<I extends ModelBase<unknown>>(options: InstanceOptions<I>): I {
  const { aspects, eventsManager, logger } = options
  const library = buildFuncLib(options.baseLibrary, aspects, options.hostApi, options.hostFunctions)
  const model = mergeModels(buildDefaultModel(aspects), options.initialModel)
  const instance = options.factory(model, library, options.strategy)
  const exceptionHandlingApi = options.exceptionHandlingApi ?? {
    throwException(error: unknown) {
      throw error
    },
  }
  for (const aspect of aspects) {
    try {
      aspect.init?.(instance, { eventsManager, logger, exceptionHandlingApi })
    } catch (error) {
      logger.captureError(error, { tags: { aspect: aspect.name } })
    }
  }
  return instance
}

/** What packages bring to the viewer from outside. */
export const defineExtension = <N extends string, E>(name: N, getExtension: E) => ({ name, getExtension })
export const defineCoreExtension = defineExtension

/** Makes a function of the library out of one that wants the instance first. */
export const withActions = <I, A extends unknown[], R>(act: (instance: I, ...args: A) => R) =>
  function (this: I, ...args: A): R {
    return act(this, ...args)
  }
