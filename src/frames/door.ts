// The one door for messages between windows: all that arrive come in here, and all that leave go out here.
// `protocol.ts` says who may say what, and `calls.ts` answers calls and makes them.
import { toUrl } from '../helpers/addresses/address'
import type { ToParent } from './protocol'
import { Turns } from './turns'

/** Where messages arrive, and where they can be sent. A window hears many senders, a worker or a port only one. */
export type Place = Window | Worker | MessagePort

/** Returns whether the message was for this hearer. */
type Hearer = (event: MessageEvent) => boolean

interface Door {
  /** Those with `true` also want the messages that came before them. */
  hearers: Map<Hearer, boolean>
  /** What nobody has taken yet, in its order. */
  waiting: Set<MessageEvent>
}

/** So many messages of one window can wait. Workers and ports, which the page has made itself, may say more. */
const LIMIT = 100

const doors = new WeakMap<Place, Door>()
const turns = new WeakMap<MessageEventSource, Turns>()

/**
 * Hears the messages that arrive at a place, until the returned function is called. With "early", it soon gets those
 * too that nobody has taken so far.
 */
export function listen(place: Place, hear: Hearer, when?: 'early'): () => void {
  const { hearers } = doorOf(place)
  hearers.set(hear, Boolean(when))
  if (when) offerAgain(place)
  return () => void hearers.delete(hear)
}

/** Offers what waits once more, before any new message: call it when the frame has come that a message may name. */
export function offerAgain(place: Place): void {
  const { hearers, waiting } = doorOf(place)
  queueMicrotask(() => {
    for (const event of waiting) {
      const patient = [...hearers].flatMap(([hear, isPatient]) => (isPatient ? hear : []))
      if (hasLeft(event) || isTaken(event, hearers, patient)) waiting.delete(event)
    }
  })
}

function doorOf(place: Place): Door {
  const known = doors.get(place)
  if (known) return known
  const door: Door = { hearers: new Map(), waiting: new Set() }
  doors.set(place, door)
  const receive = (event: Event): void => {
    const { source } = event as MessageEvent
    const act = (): void => {
      if (!isTaken(event as MessageEvent, door.hearers)) keep(event as MessageEvent, door.waiting)
    }
    // The page itself, its workers and its ports needn't be held back.
    if (!source || source === place) return act()
    const known = turns.get(source) ?? new Turns()
    turns.set(source, known)
    known.take(act)
  }
  place.addEventListener('message', receive)
  if (place instanceof MessagePort) place.start()
  // A script in the page's head has kept what came before the viewer.
  const { messageBuffer = [], messageHandler } = place as Window
  if (messageHandler) place.removeEventListener('message', messageHandler as EventListener)
  messageBuffer.forEach(receive)
  return door
}

/** Each hearer gets the message, whatever the others do. */
function isTaken(event: MessageEvent, all: Door['hearers'], asked = [...all.keys()]): boolean {
  // Hearers that left meanwhile don't count. Those that came meanwhile aren't asked.
  const takers = asked.filter(hear => {
    try {
      return all.has(hear) && hear(event)
    } catch (error) {
      reportError(error)
      return true
    }
  })
  return takers.length > 0
}

function keep(event: MessageEvent, waiting: Door['waiting']): void {
  waiting.add(event)
  const ofWindow = event.source ? [...waiting].filter(({ source }) => source === event.source) : []
  if (ofWindow.length > LIMIT) waiting.delete(ofWindow[0]!)
  for (const old of waiting) if (hasLeft(old)) waiting.delete(old)
}

/** The window of a frame that was removed counts as closed. */
const hasLeft = ({ source }: MessageEvent): boolean => Boolean((source as Window | null)?.closed)

/** Sends a message. A window gets it only while it shows a page of that origin. Workers and ports have no origin. */
export function tell(place: Place, message: unknown, origin?: string, moved?: readonly Transferable[]): void {
  const post = place.postMessage as (message: unknown, ...rest: unknown[]) => void
  post.call(place, message, ...[origin, moved].filter(Boolean))
}

/** Tells the page around the site. Any page may be there, so nothing of this is secret. */
export const tellParent = ({ parent }: Pick<Window, 'parent'>, message: ToParent): void => tell(parent, message, '*')

type Frame = Pick<HTMLIFrameElement, 'contentWindow' | 'src'>

export function tellFrame({ contentWindow, src }: Frame, message: unknown, moved?: readonly Transferable[]): void {
  const origin = toUrl(src)?.origin
  if (contentWindow && origin) tell(contentWindow, message, origin, moved)
}

/** Whether a message really comes from this frame: from its window, and from the origin of its address. */
export function fromFrame(event: Pick<MessageEvent, 'source' | 'origin'>, frame: Frame | null | undefined): boolean {
  if (!frame?.contentWindow) return false
  return event.source === frame.contentWindow && event.origin === toUrl(frame.src)?.origin
}
