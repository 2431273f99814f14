// Parts of the chat whose code comes later.
import { useEffect, useRef, useState } from 'preact/hooks'
import { untilDone } from '../start/untilDone'

/** What `load` gives, as soon as it is there and `isWanted` has been true. */
export function useLater<Value>(isWanted: boolean, load: () => Promise<Value>): Value | undefined {
  const [found, setFound] = useState<{ value: Value }>()
  const isAsked = useRef(false)
  useEffect(() => {
    if (!isWanted || isAsked.current) return
    isAsked.current = true
    void untilDone(window, load, reportError).then(value => setFound({ value }))
  }, [isWanted])
  return found?.value
}
