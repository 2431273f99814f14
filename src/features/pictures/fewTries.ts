/** In milliseconds. A busy server refuses a file for a moment. One that is gone is asked for so many times. */
const PAUSES = [2000, 6000, 18_000]

/** Returns what is called after each failure: it asks again, after a longer pause each time. */
export function fewTries(ask: () => void): () => void {
  let tries = 0
  let isWaiting = false
  return () => {
    if (isWaiting || tries === PAUSES.length) return
    isWaiting = true
    setTimeout(() => {
      isWaiting = false
      ask()
    }, PAUSES[tries++])
  }
}
