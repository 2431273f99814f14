// When something has happened, or when nothing has for a while.

/** With its time, or 0 when it was before. */
export const whenDocumentReady = (): Promise<number> =>
  document.readyState === 'loading' ? nextTime(document, 'DOMContentLoaded') : Promise.resolve(0)
export const whenLoaded = (): Promise<number> =>
  document.readyState === 'complete' ? Promise.resolve(0) : nextTime(window, 'load')

const nextTime = (target: EventTarget, name: string): Promise<number> =>
  new Promise(resolve =>
    target.addEventListener(name, ({ timeStamp }) => resolve(timeStamp), { once: true, capture: true, passive: true }),
  )

/** Calls once the time has passed without a further `restart`. */
export function quietTimer(delay: number, act: () => void): { restart(): void; stop(): void } {
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = (): void => clearTimeout(timer)
  return {
    stop,
    restart() {
      stop()
      timer = setTimeout(act, delay)
    },
  }
}
