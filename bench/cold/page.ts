// What a page brings along before any code of ours runs: its records, and its markup where the server wrote some.
import type { Place } from '../documents'

declare global {
  /** Written into the page by "npm run bench". */
  var documents: Record<string, unknown>
  var places: Place[]
}
export const page = document.getElementById('page')!
export const isWritten = page.childElementCount > 0
