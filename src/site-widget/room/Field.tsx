// The field for a text: it grows with it, Enter sends it, and files can be pasted.
import type { Ref } from 'preact'
import { useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'preact/hooks'
import { isComposing } from '../../helpers/visitor/composing'
import { writingLook } from '../view/writingLook'
import { pastedFiles } from './files'

interface Props {
  ref: Ref<HTMLTextAreaElement>
  text: string
  label: string
  onWrite(text: string): void
  onSend(): void
  onFiles(files: File[]): void
}

export function Field({ ref, text, label, onWrite, onSend, onFiles }: Props) {
  const field = useRef<HTMLTextAreaElement>(null)
  useImperativeHandle(ref, () => field.current!)
  useEffect(() => {
    const { current } = field
    if (!current) return
    current.style.height = ''
    current.style.height = `${Math.min(120, Math.max(36, current.scrollHeight))}px`
  }, [text])
  // Before the next key: a letter typed between drawing and an effect would be lost with the earlier field.
  useLayoutEffect(takeFocus, [])

  /**
   * The chat has opened before this field was there, or a form has stood in its place. The page around it stays where
   * it is: Safari might scroll it.
   */
  function takeFocus(): void {
    const { activeElement } = document
    const isMouse = matchMedia('(hover: hover)').matches
    const isWriting = activeElement?.matches('[data-hook="first-words"]')
    // A visitor who writes on the page around keeps his focus there.
    const isWaiting = isMouse && document.hasFocus() && activeElement?.matches('body,[role=dialog]')
    if (!isWriting && !isWaiting) return
    field.current!.focus({ preventScroll: true })
    field.current!.setSelectionRange(text.length, text.length)
  }
  return (
    <textarea
      ref={field}
      class={writingLook.field}
      data-hook="message-input"
      // An empty field follows the language of the chat.
      dir={text ? 'auto' : undefined}
      rows={1}
      value={text}
      placeholder={label}
      aria-label={label}
      enterkeyhint="send"
      onInput={({ currentTarget }) => onWrite(currentTarget.value)}
      onKeyDown={event => {
        if (event.key !== 'Enter' || event.shiftKey || isComposing(event)) return
        event.preventDefault()
        onSend()
      }}
      onPaste={event => {
        const files = pastedFiles(event.clipboardData)
        if (!files.length) return
        event.preventDefault()
        onFiles(files)
      }}
    />
  )
}
