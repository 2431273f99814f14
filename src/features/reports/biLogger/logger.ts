// A logger: adds the factory's defaults to events and hands them to the publishers.
import { attempt, withTimeout } from 'es-toolkit'
import { own } from '../../../helpers/records'
import { BiEventBuffer } from './batch'
import { defined, ok } from './constants'
import type { Fields, Publisher, SendContext } from './publishers'

/**
 * The validators are asked in order, and the first one that matches an event checks it alone. An
 * exception from execute keeps the event from being sent.
 */
export interface Validator {
  match(event: Fields): boolean
  execute(event: Fields): unknown
}
/**
 * Gets each error of a publisher. The logger waits for its result before the promise of log or
 * flush settles.
 */
export type OnPublisherFail = (error: unknown, details: { publisherName: string }) => unknown
interface LoggerParts {
  publishers: readonly Publisher[]
  validators?: readonly Validator[]
  defaults: Fields
  events?: Readonly<Record<string, Fields>>
  context?: SendContext
  /** How long, in milliseconds, an event waits for defaults that are promises. */
  defaultValueTimeout?: number | undefined
  defaultContinueOnFail?: boolean | undefined
  onPublisherFail?: OnPublisherFail | undefined
}

/**
 * Milliseconds, used when useBatch is true. A number in useBatch takes its place.
 */
const BATCH_DELAY = 300

export class BiLogger {
  private buffer: BiEventBuffer | undefined

  constructor(private readonly parts: LoggerParts) {}

  /** Logs an event, or a known event by its key and values. */
  log(event: Fields | string, given?: Fields, last?: SendContext): Promise<void> {
    defined(event, 'Event object or event key must be provided.')
    const isKey = typeof event === 'string'
    // The values given with a key win over those stored for the known event. The spread makes a
    // new object, so the event map stays unchanged.
    const fields = isKey ? { ...this.eventOf(event), ...given } : event
    const context: SendContext = (isKey ? given && last : given) ?? {}
    // The event's own setting comes first, so useBatch: false sends one event at once even from a
    // logger that batches.
    const useBatch = context.useBatch ?? this.parts.context?.useBatch
    return useBatch ? this.feed(fields, context, useBatch) : this.logAlone(fields, context)
  }

  /**
   * Without a buffer no event was ever batched, so there is nothing to wait for.
   */
  flush(): Promise<void> {
    return this.buffer?.flush() ?? Promise.resolve()
  }

  /**
   * An unknown key throws straight out of log instead of rejecting its promise, since log is not
   * an async method.
   */
  private eventOf(key: string): Fields {
    const event = own(this.parts.events, key)
    ok(event, `Event with key '${key}' not found in event map.`)
    return event
  }

  /** Defaults that are functions are resolved for each event when it is logged, not when its batch is sent. */
  private feed(fields: Fields, context: SendContext, useBatch: number | true): Promise<void> {
    // The first batched event creates the buffer and fixes its delay. A different number in a
    // later event's useBatch doesn't change it.
    this.buffer ??= new BiEventBuffer(useBatch === true ? BATCH_DELAY : useBatch).onFlush(batch => {
      // Plain defaults are the same for all events of a batch, so they travel once, in g. They are
      // read when the batch leaves, so updates made until then are included.
      const plain = Object.entries(this.parts.defaults).filter(([, value]) => typeof value !== 'function')
      return this.send({ ...batch, g: Object.fromEntries(plain) }, { useBatch })
    })
    const own = Object.entries(this.parts.defaults).flatMap(([name, value]) =>
      typeof value === 'function' ? [[name, value()]] : [],
    )
    return this.buffer.feed({ ...fields, ...Object.fromEntries(own) }, context)
  }

  private async logAlone(fields: Fields, context: SendContext): Promise<void> {
    const defaults = Object.entries(this.parts.defaults)
    // Only waits if a default is a promise: what isn't sent when the visitor leaves is lost.
    const known = defaults.map(([name, value]) => this.resolve(name, value))
    // Waiting for all together means that slow defaults take as long as the slowest, not their
    // sum.
    const values = known.some(isPromise) ? await Promise.all(known) : known
    // The event is spread last, so its own fields win: a default src of 1 and an event with src 2
    // send 2.
    const event: Fields = { ...Object.fromEntries(defaults.map(([name], index) => [name, values[index]])), ...fields }
    this.validate(event)
    await this.send(event, context)
  }

  /**
   * Handles three ways to fail: a function that throws, a promise that rejects, and a promise that
   * takes longer than the timeout, 5000 milliseconds unless set. All end in fail.
   */
  private resolve(name: string, given: unknown): unknown {
    const [error, value] = attempt(() => (typeof given === 'function' ? given() : given))
    if (error) return this.fail(name, error)
    if (!isPromise(value)) return value
    return withTimeout(() => value, this.parts.defaultValueTimeout ?? 5000).catch(error => this.fail(name, error))
  }

  /**
   * By default the error stops the whole event. With defaultContinueOnFail it is only printed, and
   * the event goes out with null for this value.
   */
  private fail(name: string, cause: unknown): null {
    const error = new Error(`Cannot get default value '${name} for BI Event'`, { cause })
    if (!this.parts.defaultContinueOnFail) throw error
    console.error(error)
    return null
  }

  /**
   * Without validators each event is accepted. As soon as there is one, an event that no validator
   * matches is refused.
   */
  private validate(event: Fields): void {
    const { validators = [] } = this.parts
    if (!validators.length) return
    // The function is taken out of its validator and called alone, so match can't use this. The
    // call of execute below keeps it.
    const validator = validators.find(({ match }) => match(event))
    const number = event['evid'] ?? event['evtId']
    if (!validator) throw new Error(`No validator accepted the event. Source: ${event['src']} Evid: ${number}`)
    validator.execute(event)
  }

  /** A failing publisher never rejects the caller's promise. */
  private async send(record: Fields, context: SendContext): Promise<void> {
    const { publishers, onPublisherFail = (_, { publisherName }) => publisherName } = this.parts
    await Promise.all(
      publishers.map(async publisher => {
        try {
          // Each publisher gets its own copy, because building an address writes the field _ into
          // the record. The event's context wins over the logger's.
          await publisher({ ...record }, { ...this.parts.context, ...context })
        } catch (error) {
          await onPublisherFail(error, { publisherName: publisher.name })
        }
      }),
    )
  }
}

/**
 * Accepts whatever has a then method, so promises of other libraries or frames count too. For null
 * and undefined, the optional access gives false instead of throwing.
 */
const isPromise = (value: unknown): value is Promise<unknown> =>
  typeof (value as Promise<unknown> | undefined)?.then === 'function'
