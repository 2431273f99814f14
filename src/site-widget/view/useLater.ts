// Parts of the chat whose code comes later.
import { useEffect, useState } from 'preact/hooks'

/**
 * What `load` gives, as soon as it is there and `isWanted` has been true. A file that doesn't come is asked for again
 * when the chat is next wanted.
 */
export function useLater<Value>(isWanted: boolean, load: () => Promise<Value>): Value | undefined {
  const [found, setFound] = useState<{ value: Value }>()
  useEffect(() => {
    if (!isWanted || found) return
    let isHere = true
    load().then(
      value => isHere && setFound({ value }),
      (error: unknown) => reportError(error),
    )
    return () => {
      isHere = false
    }
  }, [isWanted])
  return found?.value
}
