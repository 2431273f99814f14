/*
 * Hands the page's own window to the cleaner and the reader for the tests.
 */
import { loadSvgPurifier, svgStringToStoreData } from './svg'

export async function clean(markup: string) {
  const purify = await loadSvgPurifier(window)
  return purify(markup)
}
export const read = (markup: string) => svgStringToStoreData(markup, window)
