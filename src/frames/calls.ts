// Calls between windows: answers those of others, and calls others and waits. `protocol.ts` has the lines for it.
import { isRecord, own, parseJson } from '../helpers/records'
import { listen, type Place, tell } from './door'
import { type Given, given, type Line, type Outcome, type Row } from './protocol'

export type DataOf<R extends Row> = Given<R['data'] extends object ? R['data'] : Record<never, never>>
export type ReplyOf<R extends Row> = R extends { reply: infer Reply }
  ? Reply | (undefined extends Reply ? void : never)
  : void

/** What a handler gets: the call's fields, and what `from` has found out about the caller. */
export type Call<L extends Line, R extends Row, Caller> = Given<L['fields']> &
  Caller & {
    data: DataOf<R>
    /** The call as it came. Nobody has checked it. */
    message: Readonly<Record<string, unknown>>
    /** Answers, as often as needed, and hands over ports or buffers. */
    answer(reply: ReplyOf<R>, moved?: readonly Transferable[]): void
  }

/**
 * Handlers by type. What one returns is the answer, unless it has called `answer`. If it returns nothing, there is none;
 * a promise is always answered. A handler refuses a call by rejecting with a text or a record. An error counts as a
 * fault: it is reported, and the caller gets its message.
 */
export type Handlers<L extends Line, Caller> = {
  readonly [Type in keyof L['calls']]: (
    call: Call<L, L['calls'][Type], Caller>,
  ) => ReplyOf<L['calls'][Type]> | Promise<ReplyOf<L['calls'][Type]>> | void
}

interface Answering<L extends Line, Caller> {
  /**
   * Who calls. `null` if he may never do so. If he is still unknown, `undefined` lets the call wait for `offerAgain`,
   * until its window closes. Check `event` with `fromFrame`: the fields could name anybody.
   */
  from(
    event: MessageEvent,
    fields: Given<L['fields']>,
    call: { type: string; data: unknown },
  ): Caller | null | undefined
  handlers: Handlers<L, Caller>
}

/** Answers the calls of a line, until the returned function is called. Calls that came earlier are answered too. */
export function answerCalls<L extends Line, Caller extends object>(
  place: Place,
  line: L,
  { from, handlers }: Answering<L, Caller>,
): () => void {
  const hear = (event: MessageEvent): boolean => {
    const message = read(line, event.data)
    if (!message || !line.intents.includes(String(message['intent']))) return false
    // Somebody else may answer it: two lines can share an intent.
    if (!own(line.calls, String(message['type']))) return false
    const fields = given(line.fields as L['fields'], message)
    const caller = from(event, fields, { type: String(message['type']), data: message['data'] })
    if (caller) void run({ ...fields, ...caller }, message, event)
    return caller !== undefined
  }

  async function run(known: object, message: Readonly<Record<string, unknown>>, event: MessageEvent): Promise<void> {
    const { type, data } = message
    const row = own<Row>(line.calls, type as string)
    const handler = own(handlers as Readonly<Record<string, (call: object) => unknown>>, type as string)
    if (!row || !handler) return
    // A worker or a port is its own sender.
    const sender = 'closed' in place ? (event.source as Window | null) : place
    const send = (outcome: Outcome, moved?: readonly Transferable[]): void => {
      const answer = { intent: line.answers, type, [line.id]: message[line.id], ...line.write(outcome, message) }
      if (sender) tell(sender, written(line, answer), event.origin, moved)
    }
    let isAnswered = false
    const answer = (value: unknown, moved?: readonly Transferable[]): void => {
      isAnswered = true
      send({ value, isRefused: false }, moved)
    }
    try {
      // Older frames put null where there is no data.
      const isShort = row.short && data !== undefined && data !== null && !isRecord(data)
      const fields = given(row.data ?? {}, isShort ? { [row.short!]: data } : data)
      const result = handler({ ...known, data: fields, message, answer })
      const value = await result
      if (result !== undefined && !isAnswered && 'reply' in row) answer(value)
    } catch (reason) {
      const isFault = reason instanceof Error
      if (isFault) reportError(reason)
      send({ value: isFault ? reason.message : reason, isRefused: true })
    }
  }
  return listen(place, hear, 'early')
}

/** Somebody who can be called. */
export interface Partner<L extends Line> {
  line: L
  /** Where his answers arrive: the own window, or else the same worker or port. */
  here: Place
  there: Place
  /** Of the page in his window. "*" if any may get the calls. */
  origin?: string
  /** What all calls to him bear. */
  fields?: Given<L['fields']>
}

let count = 0

/** Calls somebody, and hears each of his answers, until the returned function is called. */
export function call<L extends Line, Type extends keyof L['calls'] & string>(
  { line, here, there, origin, fields }: Partner<L>,
  type: Type,
  data: DataOf<L['calls'][Type]>,
  hear: (outcome: Outcome, ports: readonly MessagePort[]) => void,
): () => void {
  const id = `${type}-${++count}`
  const end = listen(here, event => {
    const isHis = here === there || (event.source === there && (origin === '*' || event.origin === origin))
    const answer = isHis ? read(line, event.data) : undefined
    if (answer?.['intent'] !== line.answers || answer[line.id] !== id) return false
    hear(line.read(answer), event.ports)
    return true
  })
  tell(there, written(line, { intent: line.intents[0], type, [line.id]: id, ...fields, data }), origin)
  return end
}

/** Milliseconds after which an answer isn't expected any more. */
const PATIENCE = 10_000

/** Calls somebody, and resolves with his first answer. Rejects with the reason if he refuses, or if none comes. */
export const ask = <L extends Line, Type extends keyof L['calls'] & string>(
  partner: Partner<L>,
  type: Type,
  data: DataOf<L['calls'][Type]>,
  patience = PATIENCE,
): Promise<ReplyOf<L['calls'][Type]>> =>
  new Promise((resolve, reject) => {
    const settle = (act: () => void): void => {
      clearTimeout(timer)
      end()
      act()
    }
    const timer = setTimeout(
      () => settle(() => reject(new Error(`Nobody has answered "${type}" for ${patience / 1000} seconds.`))),
      patience,
    )
    const end = call(partner, type, data, ({ value, isRefused }) =>
      settle(() => (isRefused ? reject(value) : resolve(value as never))),
    )
  })

function read({ isText }: Line, data: unknown): Readonly<Record<string, unknown>> | undefined {
  const message = isText || typeof data === 'string' ? parseJson(data) : data
  return isRecord(message) ? message : undefined
}
const written = ({ isText }: Line, message: object): unknown => (isText ? JSON.stringify(message) : message)
