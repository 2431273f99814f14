// Makes loggers that share publishers, defaults and context.
import { isRecord, own } from '../../../helpers/records'
import { getCommonConfigValue, shouldMuteByCategory, shouldMuteNonEssentials } from './consent'
import { biLoggerConstants, defined, ok, PublishMethods } from './constants'
import { getCookies, type Scope } from './environment'
import { BiLogger, type OnPublisherFail, type Validator } from './logger'
import { manager } from './manager'
import {
  type Fields,
  getHost,
  getPublisher,
  type Publisher,
  type PublisherOptions,
  type PublishFunctions,
  type SendContext,
  type Transformer,
} from './publishers'

/** What all loggers of one factory share. Defaults that are set later also count for loggers made before. */
class BiLoggerClientFactory {
  /**
   * Loggers receive this array itself, not a copy, so a publisher added later also serves the
   * loggers that exist already. The same holds for the validators.
   */
  private readonly publishers: Publisher[] = []
  private readonly validators: Validator[] = []
  private defaults: Fields = {}
  private events: Record<string, Fields> = {}
  private defaultValueTimeout: number | undefined
  private defaultContinueOnFail: boolean | undefined
  private onPublisherFail: OnPublisherFail | undefined

  addPublisher(publisher: Publisher): this {
    defined(publisher, 'Publisher must be provided')
    ok(typeof publisher === 'function', 'Expected a publisher function')
    this.publishers.push(publisher)
    return this
  }
  addValidator(validator: Validator): this {
    defined(validator, 'Validator must be provided')
    ok(typeof validator === 'object', 'Expected a validator object')
    ok('execute' in validator && 'match' in validator, 'Provided validator does not match the interface')
    this.validators.push(validator)
    return this
  }
  setDefaults(defaults: Fields): this {
    checkRecord(defaults, 'Defaults')
    this.defaults = defaults
    return this
  }
  /**
   * Changes the object in place. Loggers hold a reference to it, which is how a new value reaches
   * those made earlier; assigning a new object here would cut them off.
   */
  updateDefaults(defaults: Fields): this {
    checkRecord(defaults, 'Defaults')
    Object.assign(this.defaults, defaults)
    return this
  }
  setEvents(events: Record<string, Fields>): this {
    checkRecord(events, 'Events')
    this.events = events
    return this
  }
  setDefaultValueTimeout(milliseconds: number): this {
    defined(milliseconds, 'Default Value Timeout must be provided')
    this.defaultValueTimeout = milliseconds
    return this
  }
  setDefaultContinueOnFail(doesContinue: boolean): this {
    defined(doesContinue, 'Default Continue On Fail must be provided')
    this.defaultContinueOnFail = doesContinue
    return this
  }
  setPublisherFailHandler(handler: OnPublisherFail): this {
    defined(handler, 'Publisher Fail Handler must be provided')
    this.onPublisherFail = handler
    return this
  }
  logger(context: SendContext = {}): BiLogger {
    const { publishers, validators, defaults, events, defaultValueTimeout, defaultContinueOnFail, onPublisherFail } =
      this
    const logger = new BiLogger({
      publishers,
      validators,
      defaults,
      events,
      context,
      defaultValueTimeout,
      defaultContinueOnFail,
      onPublisherFail,
    })
    // The handlers run before the caller gets the logger, so what they do to it is in effect for
    // its first event.
    manager.notifyLoggerCreated(logger)
    return logger
  }
}

/**
 * Tells a missing value from one of the wrong type, so that the error message names the actual
 * mistake.
 */
function checkRecord(value: unknown, name: string): void {
  defined(value, `${name} must be provided`)
  ok(isRecord(value), `${name} must be an object`)
}

export interface FactoryLogger {
  log(event: Fields | string, params?: Fields, context?: SendContext): Promise<void>
  flush(): Promise<void>
}

export class BiLoggerFactory {
  private readonly loggerClientFactory = new BiLoggerClientFactory()
  /**
   * Returning undefined makes getCommonConfigValue fall back to the settings that the page shares.
   */
  private commonConfigGetter: () => Scope | undefined = () => undefined
  private nonEssentialContext: Fields | null = null
  private transformer: Transformer | undefined
  private publishFunctions: PublishFunctions | undefined
  private initialized = false
  private muted = false

  constructor(readonly options: PublisherOptions = {}) {
    const { publishMethod } = options
    const isKnown = publishMethod === undefined || Object.values(PublishMethods).includes(publishMethod)
    ok(isKnown, `Unsupported publish method "${publishMethod}"`)
  }

  /**
   * Takes a function for all ways of publishing, or an object whose postMessage function serves
   * that way alone. It must be set before the first call of logger, because initFactory reads it
   * once, when it builds the publisher.
   */
  withTransformer(transformer: Transformer): this {
    defined(transformer, 'Transformer must be provided')
    const isValid = typeof transformer === 'function' || typeof transformer.postMessage === 'function'
    ok(isValid, 'Valid transformer must be provided')
    this.transformer = transformer
    return this
  }
  /**
   * Like the transformer, this is read once by initFactory, so it must be set before the first
   * logger is made.
   */
  withPublishFunction(functions: PublishFunctions): this {
    defined(functions, 'Publish function must be provided')
    ok(typeof functions.postMessage === 'function', 'Valid publish function must be provided')
    this.publishFunctions = functions
    return this
  }
  withUserContext(context: Fields): this {
    defined(context, 'User context object must be provided')
    return this.updateDefaults(wireFields(context))
  }
  /** Sets the context values of a site's visitor. */
  withUoUContext(context: Fields): this {
    defined(context, 'UoU context object must be provided')
    return this.updateDefaults(wireFields(context))
  }
  /**
   * Adds to the values of earlier calls, and a later value wins for the same key. They stay apart
   * from the defaults because log adds them only while the visitor's policy allows non-essential
   * events.
   */
  withNonEssentialContext(context: Fields): this {
    defined(context, 'Non-essential context object must be provided')
    this.nonEssentialContext = { ...this.nonEssentialContext, ...context }
    return this
  }
  /**
   * The getter is looked up again whenever the brand is needed, so it may still be replaced after
   * loggers have been made.
   */
  withCommonConfigGetter(getter: () => Scope | undefined): this {
    defined(getter, 'Common config getter must be provided')
    ok(typeof getter === 'function', 'Common config getter must be a function')
    this.commonConfigGetter = getter
    return this
  }
  updateDefaults(defaults: Fields): this {
    this.loggerClientFactory.updateDefaults(defaults)
    return this
  }
  /**
   * Read at each call of log, so it also silences and revives loggers made before.
   */
  setMuted(isMuted: boolean): this {
    this.muted = isMuted
    return this
  }
  setEvents(events: Record<string, Fields>): this {
    this.loggerClientFactory.setEvents(events)
    return this
  }
  onError(handler: OnPublisherFail): this {
    this.loggerClientFactory.setPublisherFailHandler(handler)
    return this
  }

  /**
   * The first call completes the set-up of the factory. What is read only there, such as the
   * transformer, has to be in place by then.
   */
  logger(options: SendContext = {}): FactoryLogger {
    this.initFactory()
    // Tests for the key, not for a value: { useBatch: undefined } turns batching off for this
    // logger even if the factory has it on, while {} takes over the factory's setting.
    const useBatch = 'useBatch' in options ? options.useBatch : this.options.useBatch
    const logger = this.loggerClientFactory.logger({ ...options, useBatch })
    return {
      log: (...given) => {
        const [key, event, context] = resolveLogArgs(...given)
        // Consent is asked for at each event, since the visitor may change it while the logger
        // lives. The category comes from the event's own context, not from the logger's options. A
        // muted event resolves like a sent one, so callers can't tell the difference.
        if (this.muted || shouldMuteByCategory(context?.category)) return Promise.resolve()
        // Functions are called here, because the logger resolves only those among its defaults,
        // not those among an event's fields. An essential event still goes out without these
        // values when non-essential ones are muted.
        const more =
          this.nonEssentialContext && !shouldMuteNonEssentials()
            ? evaluated(wireFields(this.nonEssentialContext))
            : undefined
        // These values are spread last, so they win over fields of the event with the same name.
        const fields = more ? { ...event, ...more } : event
        // A known event needs its key in front. Otherwise the fields themselves are the first
        // argument and the context moves up to second place.
        return key === null ? logger.log(fields!, context) : logger.log(key, fields, context)
      },
      flush: () => logger.flush(),
    }
  }

  /**
   * Runs at the first logger instead of in the constructor, so that the with... methods can be
   * called in between. The flag keeps later loggers from adding a second publisher, which would
   * send each event twice.
   */
  private initFactory(): void {
    if (this.initialized) return
    this.initialized = true
    // A function, so the brand is read afresh for each event and each address instead of being
    // fixed at set-up.
    const brandId = (): string => String(getCommonConfigValue('brand', this.commonConfigGetter()))
    // As a function, ms gives the time at which each event is logged. These values replace
    // defaults of the same names that were set before the first logger.
    this.updateDefaults(wireFields({ brandId, ms: () => Math.round(performance.now()) }))
    // The second part of the uuid cookie counts: 'a|b' gives 'b'. A cookie without a '|' gives
    // undefined, and getCookies then leaves the field out, so a value that was set by hand stays.
    this.withUserContext(
      getCookies({ clientId: '_quvCIDX', uuid: { name: '_quvUIDX', transform: value => value.split('|')[1] } }),
    )
    // A host in the options wins. Otherwise the function finds the host anew for each address, so
    // that a later setHost or change of brand still counts.
    const options = { ...this.options, host: this.options.host ?? (() => getHost(brandId())) }
    const publish = getPublisher(options, this.transformer, this.publishFunctions)
    // Consent is asked for again at sending, because a batch may leave some time after its events
    // were logged. The function has a name because the logger passes it to the fail handler as
    // publisherName.
    this.loggerClientFactory.addPublisher(function publisher(record, context) {
      return publish(shouldMuteNonEssentials() ? withoutVisitor(record, context) : record, context)
    })
  }
}

/** Essential events are sent without the visitor's ids. In a batch, the ids stand in the shared part `g`. */
const withoutVisitor = ({ _client_id, _uuid, ...record }: Fields, { useBatch }: SendContext): Fields =>
  useBatch && isRecord(record['g']) ? { ...record, g: withoutVisitor(record['g'], {}) } : record

/**
 * Renames context values to their names in an event and keeps unknown keys: { clientId: '7', page:
 * 2 } becomes { _client_id: '7', page: 2 }. A key whose value is null or undefined is not renamed,
 * so it can't overwrite a default already stored under the event name.
 */
const wireFields = (context: Fields): Fields =>
  Object.fromEntries(
    Object.entries(context).map(([key, value]) => [
      (value !== undefined && value !== null && own<string>(biLoggerConstants.EventContextMap, key)) || key,
      value,
    ]),
  )

/**
 * Doesn't wait: if a function returns a promise, the promise itself becomes the value.
 */
const evaluated = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [name, typeof value === 'function' ? value() : value]),
  )

/**
 * A key of null means that the event was given directly; its context is then the second argument
 * of log, not the third.
 */
type LogArgs = [key: string | null, event: Fields | undefined, context: SendContext | undefined]
/** The arguments of `log`: either an event, or the key of a known event with its values. */
export const resolveLogArgs = (event?: Fields | string, params?: Fields, context?: SendContext): LogArgs =>
  typeof event === 'string' ? [event, params, context] : [null, event, params]
