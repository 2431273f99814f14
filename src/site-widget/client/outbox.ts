// What the visitor has written in a conversation, and the server doesn't have yet. It is sent one by one, in order, and
// outlives the page. Texts don't wait for files, which may take minutes to upload.
import type { ChatMessage } from '../messages/message'
import type { Desk } from './desk'
import { createWorker } from './worker'

/** A message, and what must happen before it can be sent: its file is uploaded. */
export interface Letter {
  message: ChatMessage
  prepare?: () => Promise<ChatMessage>
}
interface Options {
  chatroomId: string
  /** The server keeps a message once, however often it gets it. */
  send(message: ChatMessage): Promise<ChatMessage>
  onSent(message: ChatMessage): void
  /** The server refuses the message, so it isn't sent again without the visitor. */
  onRefused(message: ChatMessage, reason: unknown): void
  desk: Desk
}

export type Outbox = ReturnType<typeof createOutbox>

export function createOutbox({ chatroomId, send, onSent, onRefused, desk }: Options) {
  // Letters that were refused on an earlier page get another try too.
  let letters: Letter[] = desk.letters(chatroomId).map(message => ({ message }))
  let refused: Letter[] = []
  const isHere = (letter: Letter): boolean => letters.includes(letter)
  const take = (letter: Letter): void => {
    letters = letters.filter(other => other !== letter)
  }
  function refuse(letter: Letter, reason: unknown): void {
    // Another outbox has it now.
    if (!isHere(letter)) return
    take(letter)
    refused.push(letter)
    onRefused(letter.message, reason)
  }

  const sending = createWorker<Letter>({
    next: () => letters.find(({ prepare }) => !prepare),
    async act(letter) {
      const sent = await send(letter.message)
      if (!isHere(letter)) return
      take(letter)
      desk.forgetLetter(letter.message)
      onSent(sent)
    },
    refuse,
  })
  const uploading = createWorker<Letter>({
    next: () => letters.find(({ prepare }) => prepare),
    async act(letter) {
      const ready = await letter.prepare!()
      if (!isHere(letter)) return
      letter.message = ready
      delete letter.prepare
      desk.keepLetter(ready)
      desk.forgetFileName(ready)
      void sending.work()
    },
    refuse,
  })
  function post(letter: Letter): void {
    letters.push(letter)
    // A file can't be kept here. Its message is, as soon as the file is with the server.
    if (letter.prepare) desk.keepFileName(letter.message)
    else desk.keepLetter(letter.message)
    void (letter.prepare ? uploading : sending).work()
  }
  const stop = (): void => {
    sending.stop()
    uploading.stop()
  }
  return {
    letters: (): readonly Letter[] => letters,
    post,
    /** Sends a refused letter again, and returns its message. */
    resend(id: string): ChatMessage | undefined {
      const letter = refused.find(({ message }) => message.id === id)
      if (!letter) return undefined
      refused = refused.filter(other => other !== letter)
      post(letter)
      return letter.message
    },
    /** The line may be back: tries again at once. */
    hurry(): void {
      sending.hurry()
      uploading.hurry()
    },
    stop,
    /** Another outbox finds the letters on the desk. Those with files aren't there, so they are returned. */
    end(): readonly Letter[] {
      stop()
      const left = [...refused, ...letters].filter(({ prepare }) => prepare)
      refused = letters = []
      return left
    },
  }
}
