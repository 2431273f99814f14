// Parts of the chat whose code comes later.
import { useEffect, useState } from 'preact/hooks'

/** Milliseconds until a file is asked for again that hasn't come. Each pause is twice as long as the one before. */
const PAUSE = 2000

/** What `load` gives, as soon as it is there and `isWanted` has been true. */
export function useLater<Value>(isWanted: boolean, load: () => Promise<Value>): Value | undefined {
  const [found, setFound] = useState<{ value: Value }>()
  useEffect(() => {
    if (!isWanted || found) return
    let timer: ReturnType<typeof setTimeout> | undefined
    let isHere = true
    const ask = (pause: number): void =>
      void load().then(
        value => isHere && setFound({ value }),
        (error: unknown) => {
          if (pause === PAUSE) reportError(error)
          if (isHere) timer = setTimeout(ask, pause, pause * 2)
        },
      )
    ask(PAUSE)
    return () => {
      isHere = false
      clearTimeout(timer)
    }
  }, [isWanted])
  return found?.value
}
