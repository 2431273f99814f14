// What the parts of the chat on the screen share.
import { createContext } from 'preact'
import { useContext, useEffect, useRef, useState } from 'preact/hooks'
import type { Chat, ChatStore } from '../chat'
import type { ChatState } from '../store/state'

export const ChatContext = createContext<{ chat: Chat; store: ChatStore }>(undefined as never)
export const useChat = () => useContext(ChatContext)

/** What `select` gives for the current state. Draws again only when that changes. */
export function useSelected<Value>(select: (state: ChatState) => Value): Value {
  const { store } = useChat()
  return useChanging(store.subscribe, () => select(store.getState()))
}

/** A value from outside that tells when it changes. New records with the same fields count as the same. */
export function useChanging<Value>(subscribe: (listener: () => void) => () => void, get: () => Value): Value {
  const [, draw] = useState({})
  const current = useRef<{ value: Value; get: () => Value }>(undefined)
  const value = get()
  if (!current.current || !isSame(current.current.value, value)) current.current = { value, get }
  else current.current.get = get
  useEffect(() => {
    const look = (): void => {
      const { value, get } = current.current!
      if (!isSame(value, get())) draw({})
    }
    look()
    return subscribe(look)
  }, [subscribe])
  return current.current.value
}

function isSame(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false
  const keys = Object.keys(one)
  return (
    keys.length === Object.keys(other).length &&
    keys.every(key => isSame((one as Record<string, unknown>)[key], (other as Record<string, unknown>)[key]))
  )
}
