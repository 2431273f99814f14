import { once } from 'es-toolkit'

/** Resolves with the time of the event, or with 0 if it had already happened. */
export const whenDocumentReady = (): Promise<number> =>
  document.readyState === 'loading'
    ? new Promise(resolve => onReady(document, ({ timeStamp }) => resolve(timeStamp)))
    : Promise.resolve(0)
export const whenLoaded = (): Promise<number> =>
  document.readyState === 'complete'
    ? Promise.resolve(0)
    : new Promise(resolve => window.addEventListener('load', ({ timeStamp }) => resolve(timeStamp), true))

function onReady(document: Document, act: (event: Event) => void): void {
  const goOn = once(act)
  document.addEventListener('DOMContentLoaded', goOn, true)
  // Some browsers stop reading the document when the visitor calls or writes to the owner, and leave out that event.
  document.addEventListener('readystatechange', event => document.readyState === 'complete' && goOn(event))
}

/**
 * Acts once the owner's scripts in the document have run, and have heard that it is ready. The page may be live long
 * before. What they listen for, or leave on the window for us, would be lost earlier.
 */
export function afterOwnScripts(document: Document, act: () => void): void {
  if (haveOwnScriptsRun(document)) return act()
  onReady(document, () => setTimeout(act))
}

export function haveOwnScriptsRun({ readyState }: Document): boolean {
  if (readyState !== 'interactive') return readyState !== 'loading'
  // Those with `defer` run between the end of the document and its event.
  const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return !start || start.domContentLoadedEventStart > 0
}
