// Features bring their state, setters, functions and start together, and this puts them into one instance.
import { dataMapNames } from './constants'
import type { Read } from './define'
import { copyDeep, mergeDeep } from './dictionary'
import type { EventsManager } from './events'
import type { AnyModel, BatchingStrategy, FunctionLibrary } from './model'
import { set, type Setter, type SetterTable } from './setters'

/** Paths below the feature's own state. A plain text stands for `set`. */
export type SetterPaths = Readonly<Record<string, string | Setter>>
export type FeatureFunctions = Readonly<Record<string, (this: any, ...args: any[]) => any>>

export interface Feature<I = any> {
  /** It stands in the input model under the feature's name. */
  readonly state?: object
  readonly setters?: SetterPaths
  /** Anybody may call these by name, with the instance as receiver. */
  readonly functions?: FeatureFunctions
  /** Values and effects that come with the page. */
  readonly model?: object
  /** Values, effects, components and looks that few pages need: code of its own, fetched when one first wants it. */
  readonly late?: () => Promise<object>
  readonly wanted?: ($: Read) => any
  /** The page would show too little without its late part, or what is hidden. So it waits. */
  readonly isAwaited?: boolean
  /** Where the props come from that only rarer components ask for. */
  readonly props?: () => Promise<object>
  /** Packages of components that are its late part. Pages name them by their components. */
  readonly packages?: readonly string[]
  /** Those of them whose components ask for no rare props but the feature's own. A page with no others has less to load. */
  readonly withOwnProps?: readonly string[]
  /** Those of them that come once the page stands. What the server drew of their components stays meanwhile. */
  readonly afterFirstRender?: readonly string[]
  /** Runs once, when the instance stands. */
  init?(instance: I, context: FeatureContext): void
}
/** By the names under which their states stand. */
export type Features = Readonly<Record<string, Feature>>

export interface FeatureContext {
  eventsManager: EventsManager
  logger: ViewerLogger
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

const below = (name: string, setter: string | Setter): Setter => {
  const { kind, path } = typeof setter === 'string' ? set(setter) : setter
  const whole = path ? `${name}/${path}` : name
  return { kind, path: whole, steps: whole.split('/') }
}

export const settersOf = (features: Features): SetterTable =>
  Object.fromEntries(
    Object.entries(features).flatMap(([name, { setters = {} }]) =>
      Object.entries(setters).map(([setter, path]) => [setter, below(name, path)]),
    ),
  )

/** Later entries win: the base library, what the binding and the host offer, the features, and last the host's functions. */
export const buildFuncLib = (
  base: FunctionLibrary,
  features: Features,
  first: FunctionLibrary = {},
  last: FunctionLibrary = {},
): FunctionLibrary => Object.assign({}, base, first, ...Object.values(features).map(({ functions }) => functions), last)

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

/** Every feature's state under its name. Default states are constants of their modules: each instance gets its own. */
export function buildDefaultModel(features: Features = {}): Record<string, unknown> {
  const states = Object.entries(features).flatMap(([name, { state }]) => (state ? [[name, copyDeep(state)]] : []))
  return mergeDeep(rootDefaults(), Object.fromEntries(states))
}

export interface InstanceOptions<I> {
  features: Features
  initialModel: object
  baseLibrary: FunctionLibrary
  hostApi?: FunctionLibrary
  hostFunctions?: FunctionLibrary
  eventsManager: EventsManager
  logger: ViewerLogger
  strategy?: BatchingStrategy | undefined
  factory: (model: Record<string, unknown>, library: FunctionLibrary, strategy: BatchingStrategy | undefined) => I
}

/** One feature that fails to start is reported. The page goes on without it. */
export function buildInstance<I extends AnyModel>(options: InstanceOptions<I>): I {
  const { features, eventsManager, logger } = options
  const library = buildFuncLib(options.baseLibrary, features, options.hostApi, options.hostFunctions)
  const model = mergeDeep(buildDefaultModel(features), options.initialModel)
  const instance = options.factory(model, library, options.strategy)
  for (const [name, feature] of Object.entries(features)) {
    try {
      feature.init?.(instance, { eventsManager, logger })
    } catch (error) {
      logger.captureError(error, { tags: { feature: name } })
    }
  }
  return instance
}
