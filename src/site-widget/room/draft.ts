// The text that the visitor is writing. He finds it again on the next page.
import { useLayoutEffect, useState } from 'preact/hooks'
import type { FirstWords } from '../chat'
import type { ChatClient } from '../client/client'

export function useDraft(client: ChatClient, chatroomId: string, firstWords?: FirstWords) {
  // He may have begun before the conversation was there.
  const [text, setText] = useState(() => [client.draft(chatroomId), firstWords?.text].filter(Boolean).join(' '))
  const write = (next: string): void => {
    setText(next)
    client.keepDraft(chatroomId, next)
  }
  useLayoutEffect(() => {
    if (!firstWords?.text) return
    write(text)
    firstWords.text = ''
  }, [])
  // Another window may have sent it, or the form that was here before.
  useLayoutEffect(
    () => client.conversation(chatroomId).subscribe(() => setText(client.draft(chatroomId))),
    [client, chatroomId],
  )
  return [text, write] as const
}
