/** Resolves with the time of the event, or with 0 if it had already happened. */
export const whenDocumentReady = (): Promise<number> =>
  document.readyState === 'loading' ? nextTime(document, 'DOMContentLoaded') : Promise.resolve(0)
export const whenLoaded = (): Promise<number> =>
  document.readyState === 'complete' ? Promise.resolve(0) : nextTime(window, 'load')

const nextTime = (target: EventTarget, name: string): Promise<number> =>
  new Promise(resolve =>
    target.addEventListener(name, ({ timeStamp }) => resolve(timeStamp), { once: true, capture: true, passive: true }),
  )
