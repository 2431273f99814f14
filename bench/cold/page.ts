// What a page contains before our code runs: the records, and the server's markup if there is some.
import type { Place } from '../documents'

declare global {
  /** Written into the page by "npm run bench". */
  var documents: Record<string, unknown>
  var places: Place[]
}
export const page = document.getElementById('page')!
export const isWritten = page.childElementCount > 0
