// Measures the visitor's first input, the slowest one, and when the page was hidden.
import { observe } from '../pageLoad/observe'
import { closestId, type Fields, type Part } from './records'
import type { PerfMeasureSettings } from './settings'

type Entry = PerformanceEventTiming

/**
 * Stays pending as long as the visitor gives no input.
 */
export const firstInput = (settings: PerfMeasureSettings): Part =>
  new Promise(resolve => {
    const observer = observe<Entry>('first-input', ([entry], stop) => {
      stop()
      resolve(inputFields(entry!))
    })
    // Only where the browser can't observe such entries are the events themselves watched.
    if (!observer) watchInputs(settings, resolve)
  })

/**
 * delay is the wait before the first handler ran: an input at 1000 handled from 1016.4 on has a
 * delay of 16. duration also covers the handlers and the next paint.
 */
const inputFields = ({ name, startTime, processingStart, duration, target }: Entry): Fields => ({
  action: name,
  startTime: Math.round(startTime),
  delay: Math.round(processingStart - startTime),
  duration: Math.round(duration),
  ...closestId(target),
})

/**
 * After a press, pointerup makes it an input. With pointercancel the browser has taken the finger
 * over for scrolling, and the press is dropped.
 */
const gestureEnds = ['pointerup', 'pointercancel']
const gestures = ['pointerdown', 'click', 'mousedown', 'keydown', 'touchstart']

/** For browsers without these entries. Scrolling with a finger doesn't count as an input. */
function watchInputs({ eventDelta }: PerfMeasureSettings, found: (input: Fields) => void): void {
  // Capturing hears an event even if the page stops it on its way, and passive listeners don't
  // hold up scrolling. Removal needs the same capture flag, hence the shared object.
  const options = { capture: true, passive: true }
  let last = -Infinity
  function tell(action: string, delay: number): void {
    // Ends the watch before telling. A press still waiting for its pointerup may tell again, but
    // found is the resolve of a promise, which ignores a second call.
    for (const name of gestures) window.removeEventListener(name, hear, options)
    found({ action, startTime: Math.round(performance.now() - delay), delay: Math.round(delay) })
  }
  function hear({ type, cancelable, timeStamp }: Event): void {
    const now = performance.now()
    // Skips events too close to the last one that counted. With an eventDelta of 50, one at 1030
    // after one at 1000 is ignored and doesn't move last. The first passes because last starts at
    // -Infinity.
    if (!cancelable || now - last < eventDelta) return
    last = now
    // In older browsers an event's time counts from 1970.
    const delay = Math.max(0, (timeStamp > 1e12 ? Date.now() : now) - timeStamp)
    if (type !== 'pointerdown') return tell(type, delay)
    const end = ({ type: how }: Event): void => {
      for (const name of gestureEnds) window.removeEventListener(name, end, options)
      if (how === 'pointerup') tell(type, delay)
    }
    for (const name of gestureEnds) window.addEventListener(name, end, options)
  }
  for (const name of gestures) window.addEventListener(name, hear, options)
}

/** Resolves when the page is left or hidden. */
export const slowestInput = (): Part =>
  new Promise(resolve => {
    let slowest: Entry | undefined
    const keep = (entries: Entry[]): void => {
      // Events outside an interaction, such as mere pointer moves, have no interactionId. Of
      // equally slow ones, the first is kept.
      for (const entry of entries) if (entry.interactionId && entry.duration > (slowest?.duration ?? 0)) slowest = entry
    }
    const observer = observe<Entry>('event', keep)
    void visibility().then(() => {
      // Entries not yet delivered must be taken before disconnect, which throws them away.
      keep((observer?.takeRecords() ?? []) as Entry[])
      observer?.disconnect()
      // Without a slow input the promise stays pending for good, so those who await it must not
      // rely on an answer.
      if (slowest) resolve(inputFields(slowest))
    })
  })

export const visibility = (): Part =>
  new Promise(resolve => {
    // A page that starts hidden sends no event for it, so the start itself counts as the moment.
    if (document.hidden) return resolve({ type: 'visibilitychange', startTime: 0 })
    const tell =
      (type: string) =>
      ({ timeStamp }: Event): void =>
        resolve({ type, startTime: Math.round(timeStamp) })
    const options = { once: true, capture: true, passive: true }
    // Both events may come when the page is left. The promise keeps the first.
    document.addEventListener('visibilitychange', tell('visibilitychange'), options)
    // A listener for "unload" would keep the browser from restoring the page at once.
    window.addEventListener('pagehide', tell('unload'), options)
  })
