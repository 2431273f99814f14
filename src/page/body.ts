// The script at the start of the page's body, in an element with the id "quv-first-paint".
import { attempt } from './attempt'
import { clearPlace, completeSession, followWidth, keepClicks, reportStart, signalFirstPaint } from './bodyScripts'
import { watchStart } from './startWatch'

for (const script of [
  watchStart,
  followWidth,
  clearPlace,
  keepClicks,
  completeSession,
  signalFirstPaint,
  reportStart,
]) {
  attempt(() => script(window), console.error)
}
