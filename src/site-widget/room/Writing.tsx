// Where one writes: the field, files and emojis.

import type { Ref } from 'preact'
import { type ComponentType } from 'preact'
import { useEffect, useImperativeHandle, useRef, useState } from 'preact/hooks'
import { classes, when } from '../look/sheets'
import { fromFile, fromText, type MediaFile } from '../messages/message'
import { moreIcons } from '../view/moreIcons'
import type { ConversationProps } from './Conversation'

/** How a file has come: chosen, dropped, or pasted. */
export type FileSource = 'input' | 'drop' | 'clipboard'

const style = classes(
  'writing',
  ['bar', 'field', 'tool', 'send', 'problem'],
  `
  .bar{position:relative;flex:none;display:flex;align-items:flex-end;gap:2px;padding:8px 10px;
    border-top:1px solid $D10-10;background:$D80}
  .field{flex:1;min-width:0;height:36px;max-height:120px;box-sizing:border-box;padding:8px 6px;border:0;resize:none;
    background:none;color:inherit;font:inherit;outline:none}
  /* Phones zoom in on smaller letters. */
  @media (hover:none){.field{font-size:16px}}
  .field::placeholder{color:var(--faint);opacity:1;white-space:nowrap;overflow:hidden;text-overflow:ellipsis}
  .bar:focus-within{border-top-color:var(--accent)}
  .tool{all:unset;flex:none;width:36px;height:36px;display:grid;place-items:center;border-radius:50%;cursor:pointer;
    color:var(--text);opacity:.7}
  .tool:hover,.tool:focus-visible{background:$D10-10;opacity:1}
  .tool:focus-visible{outline:2px solid var(--accent)}
  .tool.send{color:var(--accent);opacity:1}
  .tool.send:disabled{color:$D50;cursor:default;background:none}
  [dir=rtl] .send svg{scale:-1 1}
  .problem{flex:none;display:flex;justify-content:space-between;gap:10px;padding:8px 14px;background:$R50;font-size:13px}
  .problem button{all:unset;cursor:pointer;text-decoration:underline}
`,
)

const LARGEST = 15 * 1024 * 1024
/** Programs and pages can do harm, so nobody can send them. */
const accepted =
  /^(?:image\/(?!svg)|video\/|audio\/|text\/(?:plain|csv)$|application\/(?:pdf$|msword$|zip$|vnd\.(?:ms-|openxml|oasis)))/

interface Props extends ConversationProps {
  ref: Ref<{ attach(files: Iterable<File>, source: FileSource): void }>
  onSent(): void
}

export function Writing({ client, chatroomId, translate, upload, onAttachmentClick, onSent, isForShow, ref }: Props) {
  const field = useRef<HTMLTextAreaElement>(null)
  const chooser = useRef<HTMLInputElement>(null)
  const [text, setText] = useState(() => client.draft(chatroomId))
  const [problem, setProblem] = useState<string>()
  const [Emojis, setEmojis] = useState<ComponentType<{ onChoose(emoji: string): void; onClose(): void }>>()

  const write = (next: string): void => {
    setText(next)
    client.keepDraft(chatroomId, next)
    client.reportTyping(chatroomId, next !== '')
  }
  const send = (): void => {
    const words = text.trim()
    if (!words) return
    client.sendMessage(fromText({ text: words, chatroomId, userId: client.userId() }))
    write('')
    setProblem(undefined)
    onSent()
    field.current?.focus()
  }
  const attach = async (files: Iterable<File>, source: FileSource): Promise<void> => {
    setProblem(undefined)
    for (const file of [...files]) {
      if (file.size > LARGEST) setProblem(translate('error.file.too.large'))
      else if (!accepted.test(file.type)) setProblem(translate('error.unsupported.file.format'))
      // One after the other, so that they stay in their order.
      else await sendFile(file, source)
    }
  }
  async function sendFile(file: File, source: FileSource): Promise<void> {
    const isPicture = file.type.startsWith('image/')
    const preview = URL.createObjectURL(file)
    const facts = { fileName: file.name, fileSize: file.size, ...(!isPicture && { type: file.type }) }
    const summary = translate(isPicture ? 'message.sent.photo' : 'message.sent.file')
    const given = { chatroomId, userId: client.userId(), summary }
    const shown = fromFile({ ...given, file: { uri: preview, ...facts, ...(isPicture && (await sizeOf(preview))) } })
    client.sendMessage(shown, async () => {
      const stored: MediaFile = await upload(file, source)
      return { ...shown, data: fromFile({ ...given, file: { ...facts, ...stored } }).data }
    })
    onSent()
  }
  useImperativeHandle(ref, () => ({ attach: (...files) => void attach(...files) }))

  // The field is as high as its text.
  useEffect(() => {
    const { current } = field
    if (!current) return
    current.style.height = ''
    current.style.height = `${Math.min(120, Math.max(36, current.scrollHeight))}px`
  }, [text])
  useEffect(() => {
    // The chat has opened before this field was there.
    const isMouse = matchMedia('(hover: hover)').matches
    if (isMouse && document.activeElement?.matches('[data-hook="collapse-button"]')) field.current?.focus()
  }, [])
  useEffect(() => () => client.reportTyping(chatroomId, false), [client, chatroomId])

  return (
    <>
      {problem && (
        <div class={style.problem} role="alert" data-hook="file-problem">
          {problem}
          <button type="button" onClick={() => chooser.current?.click()}>
            {translate('error.choose.another.file')}
          </button>
        </div>
      )}
      {Emojis && (
        <Emojis
          onChoose={emoji => {
            const { selectionStart, selectionEnd } = field.current!
            field.current!.setRangeText(emoji, selectionStart, selectionEnd, 'end')
            write(field.current!.value)
          }}
          onClose={() => {
            setEmojis(undefined)
            field.current?.focus()
          }}
        />
      )}
      <form
        class={style.bar}
        inert={isForShow}
        onSubmit={event => {
          event.preventDefault()
          send()
        }}
      >
        <textarea
          ref={field}
          class={style.field}
          data-hook="message-input"
          // An empty field follows the language of the chat.
          dir={text ? 'auto' : undefined}
          rows={1}
          value={text}
          placeholder={translate('input.placeholder')}
          aria-label={translate('input.placeholder')}
          enterkeyhint="send"
          onInput={({ currentTarget }) => write(currentTarget.value)}
          onKeyDown={event => {
            // Enter may also choose a word that is being composed.
            if (event.key !== 'Enter' || event.shiftKey || event.isComposing) return
            event.preventDefault()
            send()
          }}
          onPaste={event => {
            const files = [...(event.clipboardData?.files ?? [])]
            if (!files.length) return
            event.preventDefault()
            void attach(files, 'clipboard')
          }}
        />
        <button
          type="button"
          class={style.tool}
          data-hook="emoji-button"
          title={translate(Emojis ? 'input.buttons.tooltip.close' : 'input.buttons.tooltip.emoji')}
          aria-label={translate('input.buttons.tooltip.emoji')}
          aria-expanded={Boolean(Emojis)}
          onClick={() =>
            Emojis
              ? setEmojis(undefined)
              : void import('./Emojis').then(found => setEmojis(() => found.Emojis), reportError)
          }
        >
          <moreIcons.smile size={20} />
        </button>
        <button
          type="button"
          class={style.tool}
          data-hook="attach-button"
          title={translate('input.buttons.tooltip.attach')}
          aria-label={translate('input.attachment.button.aria-label')}
          onClick={() => {
            onAttachmentClick?.()
            chooser.current?.click()
          }}
        >
          <moreIcons.fileIcon size={20} />
        </button>
        <input
          ref={chooser}
          type="file"
          hidden
          multiple
          data-hook="file-input"
          onChange={({ currentTarget }) => {
            void attach([...(currentTarget.files ?? [])], 'input')
            // The same file can be chosen again.
            currentTarget.value = ''
          }}
        />
        <button
          type="submit"
          class={when({ [style.tool]: true, [style.send]: true })}
          data-hook="send-button"
          aria-label={translate('input.send')}
          disabled={!text.trim()}
        >
          <moreIcons.send size={20} />
        </button>
      </form>
    </>
  )
}

/** The size of a picture, so that its place in the list is right before it is drawn. */
const sizeOf = (address: string): Promise<{ width?: number; height?: number }> =>
  new Promise(resolve => {
    const picture = new Image()
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight })
    picture.onerror = () => resolve({})
    picture.src = address
  })
