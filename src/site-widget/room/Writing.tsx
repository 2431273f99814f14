// Where one writes: the field (`Field`), what stands beside it (`tools`), and what is sent from here.
import type { Ref } from 'preact'
import { useEffect, useImperativeHandle, useRef, useState } from 'preact/hooks'
import { classes } from '../look/sheets'
import { fromText } from '../messages/message'
import type { TextKey } from '../texts/texts'
import { writingLook } from '../view/writingLook'
import type { ConversationProps } from './Conversation'
import { useDraft } from './draft'
import { Field } from './Field'
import { type FileSource, problemWith, sendFile } from './files'
import { FilesButton, SendButton, useEmojis } from './tools'

const style = classes(
  'problem',
  ['problem'],
  `
  .problem{flex:none;display:flex;justify-content:space-between;gap:10px;padding:8px 14px;background:$R50;font-size:13px}
  .problem button{all:unset;cursor:pointer;text-decoration:underline}
`,
)

interface Props extends ConversationProps {
  ref: Ref<{ attach(files: Iterable<File>, source: FileSource): void }>
  onSent(): void
}

export function Writing({ ref, onSent, ...room }: Props) {
  const { client, chatroomId, translate, firstWords } = room
  const field = useRef<HTMLTextAreaElement>(null)
  // Shared with FilesButton, so that the button in the problem notice opens the same file dialog.
  const chooser = useRef<HTMLInputElement>(null)
  const [text, setText] = useDraft(client, chatroomId, firstWords)
  const { problem, setProblem, attach } = useFiles(room, onSent)

  // Typing, emojis and clearing after sending go through here, so that the field, the kept draft
  // and the typing report agree. An empty text reports that the visitor has stopped.
  const write = (next: string): void => {
    setText(next)
    client.reportTyping(chatroomId, next !== '')
  }
  const send = (): void => {
    // A tool that types for the visitor may send at once, before the text is drawn again.
    const words = field.current!.value.trim()
    // Spaces alone aren't sent, and they stay in the field.
    if (!words) return
    client.sendMessage(fromText({ text: words, chatroomId, userId: client.userId() }))
    // Clears the kept draft too; otherwise the sent text would be back on the next page.
    write('')
    setProblem(undefined)
    onSent()
    field.current?.focus()
  }
  const emojis = useEmojis(field, translate, write)
  useImperativeHandle(ref, () => ({ attach }))
  useEffect(() => {
    // By now the field is mounted and holds the first words, because useDraft starts with them, so
    // send can read them there.
    if (firstWords?.isSent) send()
    // Leaving the conversation ends the typing report for it, even with text still in the field.
    return () => client.reportTyping(chatroomId, false)
  }, [client, chatroomId])

  return (
    <>
      {problem && (
        <div class={style.problem} role="alert" data-hook="file-problem">
          {translate(problem)}
          <button type="button" onClick={() => chooser.current?.click()}>
            {translate('error.choose.another.file')}
          </button>
        </div>
      )}
      {emojis.panel}
      <form
        class={writingLook.bar}
        inert={room.isForShow}
        onKeyDown={emojis.closeOnEscape}
        onSubmit={event => {
          // The browser would otherwise submit the form itself and load a page.
          event.preventDefault()
          send()
        }}
      >
        <Field
          ref={field}
          text={text}
          label={translate('input.placeholder')}
          onWrite={write}
          onSend={send}
          onFiles={files => attach(files, 'clipboard')}
        />
        {emojis.button}
        <FilesButton
          chooser={chooser}
          translate={translate}
          onOpen={() => room.onAttachmentClick?.()}
          onChoose={files => attach(files, 'input')}
        />
        <SendButton label={translate('input.send')} isReady={text.trim() !== ''} />
      </form>
    </>
  )
}

function useFiles(room: ConversationProps, onSent: () => void) {
  const [problem, setProblem] = useState<TextKey>()
  async function send(files: readonly File[], source: FileSource): Promise<void> {
    // One after the other, so that they stay in their order.
    for (const file of files) {
      // Each file is awaited before the next begins, and onSent follows each one rather than the
      // whole batch.
      await sendFile(file, source, room)
      onSent()
    }
  }
  // Sends what it can and shows the first problem. If the second of three files has one, its
  // notice appears while the first and third are sent.
  const attach = (files: Iterable<File>, source: FileSource): void => {
    // The files are gone through twice below, which an iterable that can be read only once
    // wouldn't allow.
    const all = [...files]
    // With no problem among them this is undefined, which also removes an earlier notice.
    setProblem(all.map(problemWith).find(Boolean))
    void send(
      all.filter(file => !problemWith(file)),
      source,
    )
  }
  return { problem, setProblem, attach }
}
