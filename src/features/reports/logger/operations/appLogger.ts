// How long an application takes to load, phase by phase, and how long its interactions take.
import { reportableData } from '../../../../helpers/addresses/reportableData'
import { newId } from '../../../../helpers/newId'
import type { Fields } from '../../biLogger'
import { appContext, type CustomParams, customFields, type ReporterOptions, reportHost, SuvaroReporter } from './events'
import { analyseNetwork } from './networkAnalysis'
import { CODE_PARSING, LoadingPhases, type Phase, type Whose } from './phases'
import { type OperationKind, type PresetRecord, presetLoader } from './presets'
import { findSessionId, sharedRecord } from './session'
import { mark, measure } from './timeline'

/** Whether a phase is reported when it starts, or also when its caller finishes it. */
export const phasesConfig = {
  SEND_ON_START: 'SEND_ON_START',
  SEND_ON_FINISH: 'SEND_START_AND_FINISH',
  SEND_ON_APP_LOADED: 'SEND_ON_START',
  SEND_START_AND_FINISH: 'SEND_START_AND_FINISH',
} as const
/**
 * Four names share two values, so comparing with `SEND_ON_START` also covers `SEND_ON_APP_LOADED`.
 */
type PhasesConfig = (typeof phasesConfig)[keyof typeof phasesConfig]

interface Hooks {
  startHook?: ((event: { name: string }) => void) | null | undefined
  /**
   * `duration` is an empty string if no start of the interaction is known. `timeout` is undefined
   * if this logger didn't start it.
   */
  endHook?:
    | ((event: { name: string; duration: number | ''; timeout: number | null | undefined }) => void)
    | null
    | undefined
  timeoutHook?: ((event: { name: string; timeout: number }) => void) | null | undefined
}
export interface AppLoggerOptions extends Hooks, Whose, ReporterOptions {
  sessionId?: string
  isServerSide?: boolean | null
  disableAutoLoadFinish?: boolean
  phasesConfig?: PhasesConfig | undefined
  /**
   * In milliseconds. A limit given to `interactionStarted` goes before it, and a 0 there turns the
   * limit off for that call.
   */
  interactionTimeout?: number | null
  isPersistent?: boolean
  corrId?: string
  presetType?: string
  customParams?: CustomParams
  paramsOverrides?: Fields
  /** Whether to send the measurements of the page, too. */
  reportBlackbox?: boolean
  artifactData?: { id?: string; version?: string; isRollout?: boolean }
  /** The current time in milliseconds since the page began. Reports of earlier events replace it. */
  now?: () => number
}

interface Call {
  appId?: string
  paramsOverrides?: Fields
}
interface InteractionCall extends Hooks {
  /**
   * Replaces the logger's clock for this start or end, so it must count from the same zero as
   * `now`.
   */
  timeOverride?: number
  customParams?: CustomParams
  paramsOverrides?: Fields
}
interface WidgetOptions extends Hooks, Call {
  appName?: string
  widgetId?: string
  version?: string
  useGlobalLogger?: boolean
  phasesConfig?: PhasesConfig
}

const NETWORK_DELAY = 1000

/**
 * The public methods gather the fields of an event and pass them to `send`, which adds the common
 * ones and picks the endpoint. Loading steps are told once per application, while phases and
 * interactions may repeat. Durations come from `now`, not from the browser's marks.
 */
export class SuvaroAppLogger {
  readonly params: { sessionId: string }
  private readonly preset: PresetRecord
  private readonly phases = new LoadingPhases()
  /**
   * Keyed by `appId`, or by the logger's own name. `loadStartOf` looks here first and then in the
   * shared record.
   */
  private readonly loadStarts = new Map<string, number>()
  /**
   * Steps already told, as step and key, such as `start chat`. `isFirst` reads and fills it.
   */
  private readonly sent = new Set<string>()
  /** Interactions that haven't ended. Several of one name may run at once: an end belongs to the latest one. */
  private readonly running: { name: string; timestamp: number; timeout: number | null | undefined }[] = []
  /** In every event. */
  private readonly base: Fields
  /**
   * Events keep the session that the logger began with. A later change of `sessionId` shows in
   * `params` and in widget loggers made afterwards, but not in this logger's events.
   */
  private readonly firstSessionId: string
  private readonly now: () => number

  constructor(
    readonly appName: string,
    readonly appVersion: string,
    private readonly options: AppLoggerOptions,
    private readonly reporter = new SuvaroReporter(presetLoader(options.presetType), options),
  ) {
    const { sessionId = findSessionId(), corrId = newId(), paramsOverrides, artifactData, now } = options
    this.now = now ?? (() => performance.now())
    this.params = { sessionId }
    this.firstSessionId = sessionId
    this.preset = reporter.preset
    const { id, version, isRollout } = artifactData ?? {}
    const artifact = artifactData && { artifactId: id, artifactVersion: version, isRollout }
    // Later spreads win: `paramsOverrides` may replace the name and the `corrId`, and the
    // artifact's fields may replace those of `paramsOverrides`. `nameOf` reads `options`, which
    // the parameter property has set by now.
    this.base = { appName: this.nameOf(appName), corrId, ...paramsOverrides, ...artifact }
  }

  get sessionId(): string {
    return this.params.sessionId
  }
  set sessionId(id: string) {
    this.params.sessionId = id
  }
  getAppName = (): string => this.appName
  getAppVersion = (): string => this.appVersion
  getReporter = (): SuvaroReporter => this.reporter
  getParam = (name: 'sessionId'): string => this.params[name]
  isDisableAutoLoadFinish = (): boolean => this.options.disableAutoLoadFinish ?? false

  /**
   * Tells the start once for the application itself and once for every `appId`. A repeated call
   * returns undefined and leaves the recorded start as it was.
   */
  appLoadStarted({ appId, paramsOverrides }: Call = {}): Promise<void> | null | undefined {
    const key = appId ?? this.appName
    if (!this.isFirst('start', key)) return undefined
    const start = this.now()
    mark(`${this.appName} app-load-started`, start)
    this.loadStarts.set(key, start)
    // The shared record's start is replaced only for the logger's own application, not for one
    // inside it.
    const shared = !appId && sharedRecord()?.apps?.[this.appName]
    if (shared) shared.startLoadTime = start
    return this.send('appLoadStart', { ...this.loadContext(appId), ...paramsOverrides, ...this.ofApp(appId) }, true)
  }

  /**
   * Ends the last phase if callers don't do so themselves, plans the network analysis, and then
   * sends the load time. With a recorded start of 40.7 and the clock at 190, the duration is 190 -
   * 40 = 150. A second call for the same key sends nothing.
   */
  appLoaded({
    appId,
    customParams,
    paramsOverrides,
  }: Call & { customParams?: CustomParams } = {}): Promise<void> | null | undefined {
    const { appName, options } = this
    if (!this.isFirst('finish', appId ?? appName)) return undefined
    sharedRecord()?.clearLoadTimeout?.()
    // The mark must be set before `measure`, which refers to it by name, as it does to the one
    // from `appLoadStarted`.
    mark(`${appName} app-loaded`, this.now())
    measure(`${appName} app-loaded`, `${appName} app-load-started`, `${appName} app-loaded`)
    const last = this.phases.last()
    if (this.endsPhasesItself() && last && last.name !== CODE_PARSING) this.sendEnd(last, {})
    this.reportNetworkAnalysis({ appId })
    const duration = Math.floor(this.now() - this.loadStartOf(appId ?? appName))
    return this.send(
      'appLoadFinish',
      {
        ...this.loadContext(appId),
        duration,
        frd: this.loadStartOf(appName),
        ...paramsOverrides,
        ...this.ofApp(appId),
        ...customFields(options.customParams ?? {}, customParams),
      },
      true,
    )
  }

  /**
   * The time before the first named phase counts as a phase too, from the start of loading. If
   * loading began at 40 and `code` starts at 100, `code-parsing-phase` is told with 60. Then the
   * start of `code` is told.
   */
  appLoadingPhaseStart(name: string, { appId, widgetId, paramsOverrides }: Call & Whose = {}): void {
    const whose = { appId, widgetId }
    // Has the form of a widget logger's default name, such as `shop_cart`, so that a start
    // recorded under that name is found.
    const key = [appId ?? this.appName, widgetId].filter(Boolean).join('_')
    this.phases.begin(CODE_PARSING, whose, this.loadStartOf(key))
    this.phases.begin(name, whose, this.now())
    const before = this.phases.before(name, whose)
    // Callers don't start the code-parsing phase, so they can't be expected to finish it: it is
    // ended here in both modes. Other phases end here only if the logger ends them itself.
    if (before && (this.endsPhasesItself() || before.name === CODE_PARSING)) {
      mark(`${before.name} finished`, this.now())
      this.sendEnd(before, { ...paramsOverrides })
    }
    mark(`${name} started`, this.now())
    void this.send('loadPhaseStart', { ...appContext(whose), name, ...paramsOverrides, ...this.ofApp(appId) }, true)
  }

  /**
   * For callers that finish their phases themselves. It throws if the logger does that, as the end
   * would be told twice, and also if no such phase was started for this `appId` and `widgetId`.
   */
  appLoadingPhaseFinish(name: string, given: Call & Whose & { widgetArray?: unknown } = {}): Promise<void> | null {
    const { appId, widgetId, widgetArray, paramsOverrides } = given
    if (this.endsPhasesItself()) {
      throw new Error('To use appLoadingPhaseFinish you must use "phasesConfig: SEND_START_AND_FINISH" setting')
    }
    mark(`${name} finished`, this.now())
    const phase = this.phases.find(name, { appId, widgetId })
    if (!phase) throw new Error(`Cannot report end of a phase that wasn't started. Phase ${name} doesn't exist`)
    const context = appContext({ appId, widgetId, widgetArray, isServerSide: this.options.isServerSide })
    return this.send(
      'loadPhaseFinish',
      { ...this.endOf(phase), ...context, ...paramsOverrides, ...this.ofApp(appId) },
      true,
    )
  }

  /** With a time limit, its end needs the `timeoutId`. */
  interactionStarted(
    name: string,
    given: InteractionCall & { interactionTimeout?: number } = {},
  ): { timeoutId?: number } {
    const { options } = this
    // `??` lets a 0 from the caller stand, where `||` would fall back to the general limit.
    const timeout = given.interactionTimeout ?? options.interactionTimeout
    mark(`${name} started`, this.now())
    // Pushed before the hook runs, so a `startHook` that ends the interaction at once finds it.
    this.running.push({ name, timestamp: given.timeOverride ?? this.now(), timeout })
    void this.send('interactionStart', {
      name,
      ...given.paramsOverrides,
      ...customFields(options.customParams ?? {}, given.customParams),
    })
    ;(given.startHook ?? options.startHook)?.({ name })
    if (!timeout) return {}
    // The timer leaves the interaction in `running`: one that took too long can still end later
    // and tell its duration. Nothing but the returned id stops the timer.
    const timeoutId = setTimeout(() => {
      void this.send('error', { interactionName: name, errorType: 'timeout' })
      ;(given.timeoutHook ?? options.timeoutHook)?.({ name, timeout })
    }, timeout) as unknown as number
    return { timeoutId }
  }

  interactionEnded(name: string, given: InteractionCall & { timeoutId?: number } = {}): void {
    const { options } = this
    // Searches from the end, so nested interactions of one name close from the inside out. Starts
    // at 100 and 110 with ends at 120 and 150 give 10 and 50.
    const position = this.running.findLastIndex(one => one.name === name)
    const [running] = position < 0 ? [] : this.running.splice(position, 1)
    if (running) {
      mark(`${name} ended`, this.now())
      measure(`${name} duration`, `${name} started`, `${name} ended`)
    }
    // Without an id this does nothing, and a limit that was set still runs out.
    clearTimeout(given.timeoutId)
    // The interaction may have begun in the page's head script.
    const start = running ?? sharedRecord()?.apps?.[this.appName]?.interactions?.[name]
    // An empty string means that no start is known. For a start of 60 in the shared record and the
    // clock at 130 it is 70.
    const duration = start ? Math.floor((given.timeOverride ?? this.now()) - start.timestamp) : ''
    ;(given.endHook ?? options.endHook)?.({ name, duration, timeout: running?.timeout })
    const custom = customFields(options.customParams ?? {}, given.customParams)
    void this.send('interactionEnd', { name, duration, ...given.paramsOverrides, ...custom })
  }

  /**
   * Makes a logger with its own phases, interactions and `corrId`, but with the present session
   * and the same preset. Unless `useGlobalLogger` is set, it gets a new reporter from the same
   * factory. `now` isn't passed on, so the widget's times come from `performance.now()`.
   */
  getLoggerForWidget(given: WidgetOptions = {}): SuvaroAppLogger {
    const { isServerSide, isPersistent, customParams, presetType } = this.options
    const { appName, appId, widgetId, version = this.appVersion, useGlobalLogger, ...more } = given
    const { biLoggerFactory } = this.reporter
    const reporter = useGlobalLogger ? this.reporter : new SuvaroReporter(this.preset, { biLoggerFactory })
    const shared = { isServerSide, isPersistent, customParams, presetType, sessionId: this.sessionId }
    const options = { ...shared, ...more, appId, widgetId } as AppLoggerOptions
    return new SuvaroAppLogger(appName ?? `${appId}_${widgetId}`, version, options, reporter)
  }

  /** Of the files that are there now, when there is time for it. */
  reportNetworkAnalysis({ appId }: { appId?: string | undefined } = {}): void {
    // A server asks for other pages too.
    if (this.options.isServerSide) return
    // Taken before the delay: files that load in the meantime stay out, and clearing the browser's
    // list doesn't empty this one.
    const entries = (performance.getEntriesByType?.('resource') ?? []) as PerformanceResourceTiming[]
    setTimeout(() => {
      try {
        const result = analyseNetwork(entries, { reportHost: reportHost(), location: globalThis.location })
        if (result) void this.send('resource', { ...result, ...this.ofApp(appId) })
      } catch (error) {
        // The timer has no caller that could catch the error, so it ends here and costs no more
        // than this one event.
        console.error('[suvaro] Failed to report resource metrics', error)
      }
    }, NETWORK_DELAY)
  }
  clearResourceTimings = (): void => performance.clearResourceTimings?.()
  flush = (): Promise<void> => this.reporter.flush()

  /**
   * An event may go to the persistent endpoint only if both the kind of call and the options allow
   * it. `customParams` is already JSON text, so it passes around `reportableData`. The event's own
   * fields come last and win over the head and the base.
   */
  private send(kind: OperationKind, { customParams, ...fields }: Fields, mayPersist = false): Promise<void> | null {
    const { persistentEndpoint, nonPersistentEndpoint } = this.preset
    const endpoint = mayPersist && this.options.isPersistent ? persistentEndpoint : nonPersistentEndpoint
    const told = { ...(reportableData(fields) as Fields), ...(customParams !== undefined && { customParams }) }
    return this.reporter.report({ ...this.base, ...this.headOf(this.preset[kind].eventId), ...told }, endpoint)
  }
  headOf(evid: number): Fields {
    // It may have happened a while ago.
    const time = Date.now() - Math.round(performance.now() - this.now())
    // The age of the event is taken off the present time. If `now` gives 200 while the page's
    // clock is at 1200, the event is dated 1000 milliseconds back.
    return { src: this.preset.src, evid, session_id: this.firstSessionId, _: time }
  }
  private sendEnd(phase: Phase, more: Fields): void {
    void this.send('loadPhaseFinish', { ...this.endOf(phase), ...more })
  }
  private endOf({ name, start }: Phase): Fields {
    return { name, duration: Math.floor(this.now() - start) }
  }
  private loadContext(appId: string | undefined): Fields {
    const { appId: own, widgetId, isServerSide } = this.options
    return appContext({ appId: appId ?? own, widgetId, isServerSide })
  }
  /**
   * Spread after the overrides, so that an application within this one is told under its own name.
   * Without an `appId` it adds nothing and the name in `base` stays.
   */
  private ofApp(appId: string | null | undefined): Fields {
    return appId ? { appName: this.nameOf(appId) } : {}
  }
  private nameOf(name: string): string {
    return this.options.isServerSide ? `${name}_ssr` : name
  }
  /**
   * Also true if the options name no mode.
   */
  private endsPhasesItself(): boolean {
    return (this.options.phasesConfig ?? phasesConfig.SEND_ON_START) === phasesConfig.SEND_ON_START
  }
  /**
   * Rounded down, so 40.7 becomes 40. Without a known start it is 0, and durations count from the
   * beginning of the page.
   */
  private loadStartOf(key: string): number {
    return Math.floor(this.loadStarts.get(key) ?? sharedRecord()?.apps?.[key]?.startLoadTime ?? 0)
  }
  /**
   * Asking also records the step, so the answer is true once per step and key. Call it just before
   * sending, not as a mere check.
   */
  private isFirst(step: string, key: string): boolean {
    const isFirst = !this.sent.has(`${step} ${key}`)
    this.sent.add(`${step} ${key}`)
    return isFirst
  }
}
