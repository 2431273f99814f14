// Builds one viewer instance from its features: it collects their states, setters and functions, and starts each of
// them.
import type { Part } from '../view-model/joints'
import { dataMapNames } from './constants'
import type { EventsManager } from './events'
import type { Read } from './kernel/define'
import { copyDeep, mergeDeep } from './kernel/dictionary'
import type { AnyModel, BatchingStrategy, FunctionLibrary } from './kernel/model'
import { type Setter, type SetterTable, set } from './kernel/setters'

/** Setters by name, with paths below the feature's own state. A plain text is short for `set(path)`. */
export type SetterPaths = Readonly<Record<string, string | Setter>>
export type FeatureFunctions = Readonly<Record<string, (this: any, ...args: any[]) => any>>

export interface Feature<I = any> {
  /** The feature's first state. It is part of the input model, under the feature's name. */
  readonly state?: object
  readonly setters?: SetterPaths
  /** Anybody may call these by name, with the instance as receiver. */
  readonly functions?: FeatureFunctions
  /** The module with what comes with the page: values and effects. */
  readonly model?: { readonly default: Part }
  /** Loads the late part: values, effects, components and looks that few pages need. */
  readonly late?: () => Promise<{ readonly default: Part }>
  /** Whether this page needs the late part. */
  readonly wanted?: ($: Read) => any
  /** The first render waits for the late part: without it the page would lack content, or show what must be hidden. */
  readonly isAwaited?: boolean
  /** The visitor has asked for the late part, and is told if it can't be loaded. This goes for awaited parts too. */
  readonly isMissed?: ($: Read) => boolean
  /** Loads the rows for props that only rarer components ask for. */
  readonly props?: () => Promise<object>
  /** Component packages that the late part holds. A page needs them when its structure has one of their components. */
  readonly packages?: readonly string[]
  /** The packages whose components ask for no rare props but the feature's own. A page with no others loads less. */
  readonly withOwnProps?: readonly string[]
  /** The packages that are loaded after the first render. Until then the server's markup of their components stays. */
  readonly afterFirstRender?: readonly string[]
  /** Runs once, when the instance is complete. */
  init?(instance: I, context: FeatureContext): void
}
/** All features. The key of each one is also the name of its state in the model. */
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

/**
 * All functions that can be called by name. Of two with the same name the later wins, in this order: the base library,
 * the API of the binding and the host, the features, the host's own functions.
 */
export const buildFuncLib = (
  base: FunctionLibrary,
  features: Features,
  first: FunctionLibrary = {},
  last: FunctionLibrary = {},
): FunctionLibrary => Object.assign({}, base, first, ...Object.values(features).map(({ functions }) => functions), last)

const emptyMaps = () => Object.fromEntries(dataMapNames.map(name => [name, {}]))

/** State that every page has. It starts empty. */
const rootDefaults = () => ({
  loadedFonts: {},
  rootCompIds: [],
  rootStyleIds: [],
  structure: {},
  data: emptyMaps(),
  platformModel: { contextsMap: {}, contextsResetMap: {} },
  runtime: { data: emptyMaps(), behaviors: [], state: {} },
})

/**
 * The first model, with every feature's state under its name. States are copied, so that instances don't share them.
 */
export function buildDefaultModel(features: Features = {}): Record<string, unknown> {
  const states = Object.entries(features).flatMap(([name, { state }]) => (state ? [[name, copyDeep(state)]] : []))
  return mergeDeep(rootDefaults(), Object.fromEntries(states))
}

interface InstanceOptions<I> {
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

/** Builds the instance. A feature that fails to start is reported, and the page goes on without it. */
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
