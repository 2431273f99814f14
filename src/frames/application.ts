// For programs in frames: the way to the page around them.
//
//   const page = connect(window)
//   const look = await page.ask('appIsAlive')
//   page.tell('heightChanged', { height: 300 })
//   const end = page.hear('PAGE_NAVIGATION', ({ toPage }) => …)
//
// A call that the page doesn't answer, or an event that it doesn't know, doesn't compile.
import { queryOf } from '../helpers/addresses/address'
import { isRecord, parseJson } from '../helpers/records'
import { ask, call, type DataOf, type ReplyOf } from './calls'
import { listen } from './door'
import { fromApplications as line, type Row, TOPIC, type ToApplications, type TopicEvent } from './protocol'

type Calls = (typeof line)['calls']
type CallName = keyof Calls & string
type SiteEvent = Exclude<keyof ToApplications, `${typeof TOPIC}${string}`>

export interface Page {
  /** Rejects if the page refuses, or doesn't answer in time. */
  ask<Type extends CallName>(type: Type, data?: DataOf<Calls[Type]>): Promise<ReplyOf<Calls[Type]>>
  /** For calls whose answer doesn't matter. */
  tell<Type extends CallName>(type: Type, data?: DataOf<Calls[Type]>): void
  /** Hears an event of the site, until the returned function is called. */
  hear<Type extends SiteEvent>(type: Type, act: (params: ToApplications[Type]) => void): () => void
  /** Tells the application's other frames of something, and with `isPersistent` also those that come later. */
  publish(topic: string, data: unknown, isPersistent?: boolean): void
  /**
   * Hears what other frames of the application publish, and unless told otherwise what they have published before.
   * Those past events come with their place among them.
   */
  subscribe(topic: string, act: (event: TopicEvent, place?: number) => void, withPast?: boolean): () => void
}

/** The longest time that timers know, in milliseconds. */
const LONGEST = 2 ** 31 - 1
const VERSION = '1.50.0'

export function connect(window: Window): Page {
  const address = queryOf(window.location.search)
  const fields = { compId: address['viewerCompId'] ?? '', version: VERSION, namespace: 'Quv' }
  // Any page may be around the frame, so applications tell it nothing that is secret.
  const partner = { line, here: window, there: window.parent, origin: '*', fields }

  const tell: Page['tell'] = (type, data) => call(partner, type, data ?? {}, () => {})()
  function hear(eventKey: string, act: (params: any) => void): () => void {
    const end = listen(window, ({ source, data }) => {
      const event = source === window.parent ? parseJson(data) : undefined
      if (!isRecord(event) || event['intent'] !== 'addEventListener' || event['eventType'] !== eventKey) return false
      act(event['params'])
      return true
    })
    return () => {
      end()
      tell('removeEventListener', { eventKey })
    }
  }
  return {
    ask: (type, data) => ask(partner, type, data ?? {}, (line.calls[type] as Row).mayTakeLong && LONGEST),
    tell,
    hear(eventKey, act) {
      const end = hear(eventKey, act)
      tell('registerEventListener', { eventKey })
      return end
    },
    publish: (topic, eventData, isPersistent = false) =>
      tell('publish', { eventKey: TOPIC + topic, eventData, isPersistent }),
    subscribe(topic, act, withPast = true) {
      const eventKey = TOPIC + topic
      const end = hear(eventKey, act)
      if (withPast)
        void ask(partner, 'registerEventListener', { eventKey, receivePastEvents: true }).then(past =>
          past?.data.forEach((event, place) => act(event, place)),
        )
      else tell('registerEventListener', { eventKey })
      return end
    },
  }
}
