// Loads things until they are there. A moment without network must not end a feature for the whole visit.
const FIRST_PAUSE = 1000
/** After this many pauses, each twice as long as the last, we wait for the visitor or the browser. */
const PAUSES = 9

/** Those who wait for another chance, in each window. */
const waiting = new WeakMap<Window, Set<() => void>>()

/** Resolves when something that failed to load may succeed: the browser is online again, or some time has passed. */
export const nextChance = (window: Window, tries: number): Promise<void> =>
  new Promise(resolve => {
    const all = waiting.get(window) ?? new Set()
    waiting.set(window, all)
    const take = (): void => {
      all.delete(take)
      window.clearTimeout(timer)
      window.removeEventListener('online', take)
      resolve()
    }
    all.add(take)
    const timer = tries < PAUSES ? window.setTimeout(take, FIRST_PAUSE * 2 ** tries) : undefined
    window.addEventListener('online', take)
  })

/** Lets everybody who waits try again: the visitor asks for it, or needs something that is missing. */
export const askAgain = (window: Window): void => waiting.get(window)?.forEach(take => take())

/** So many milliseconds a visitor waits for the code that answers his click. */
const CLICK_PATIENCE = 3000
/** Resolves with the code, or with nothing when it is late. Then the browser can follow the link itself. */
export const whileVisitorWaits = <T>(code: Promise<T>): Promise<T | undefined> =>
  Promise.race([code, new Promise<undefined>(resolve => setTimeout(resolve, CLICK_PATIENCE))])

interface Patience {
  /** Called once, after the second try. The page can go on without the thing then. */
  failed?(error: unknown): void
  /** Whether the visitor misses the thing by now. He gets a notice until it is there. */
  readonly isMissed?: boolean | undefined
  /** Whether its place on the page is empty until it comes. It is asked for again and again, without a notice. */
  readonly isSeen?: boolean
}

/** Asks until it succeeds, and never rejects. The server has no window, and asks twice. */
export async function patiently<T>(
  window: Window | undefined,
  ask: () => Promise<T>,
  patience: Patience = {},
): Promise<T> {
  let isTold = false
  // The notice comes right after the first render. Where it is missing too, each further try tells again.
  const tell = (isMissing: boolean): void => {
    isTold = isMissing
    import('./notice').then(({ tellOfMissingPart }) => tellOfMissingPart(window!, ask, isMissing)).catch(() => {})
  }
  for (let tries = 0; ; tries++) {
    try {
      const result = await ask()
      if (isTold) tell(false)
      return result
    } catch (error) {
      // The server has nothing there, and asking again wouldn't change that.
      const isFinal = error instanceof Response && error.status < 500
      if (isFinal || tries === 1) patience.failed?.(error)
      if (isFinal || (tries && !window)) return new Promise(() => {})
      const { isMissed, isSeen } = patience
      if (tries && isMissed) tell(true)
      // Nobody waits for other things, so they take their chance with the next page.
      if (window) await nextChance(window, tries && !isMissed && !isSeen ? PAUSES : tries)
    }
  }
}

/**
 * Asks once more when the browser is back online. Only the start waits like this, because nothing can be shown without
 * an answer. Later the visitor is told, and may go elsewhere.
 */
export async function evenOffline<T>(window: Window | undefined, ask: () => Promise<T>): Promise<T> {
  try {
    return await ask()
  } catch (error) {
    if (window?.navigator.onLine !== false) throw error
    await nextChance(window, PAUSES)
    return ask()
  }
}
