// What stands beside the field: buttons, with what they open.
import type { RefObject } from 'preact'
import { useState } from 'preact/hooks'
import { classes, when } from '../look/sheets'
import type { Translate } from '../texts/texts'
import type { Icon } from '../view/icons'
import { moreIcons } from '../view/moreIcons'
import { Emojis } from './Emojis'

const style = classes(
  'tools',
  ['tool', 'send'],
  `
  .tool{all:unset;flex:none;width:36px;height:36px;display:grid;place-items:center;border-radius:50%;cursor:pointer;
    color:var(--text);opacity:.7}
  .tool:hover,.tool:focus-visible{background:$D10-10;opacity:1}
  .tool:focus-visible{outline:2px solid var(--accent)}
  .tool.send{color:var(--accent);opacity:1}
  .tool.send:disabled{color:$D50;cursor:default;background:none}
  [dir=rtl] .send svg{scale:-1 1}
`,
)

interface ToolProps {
  hook: string
  icon: Icon
  label: string
  title: string
  isOpen?: boolean
  onClick(event: MouseEvent): void
}
const Tool = ({ hook, icon: Drawing, label, title, isOpen, onClick }: ToolProps) => (
  <button
    type="button"
    class={style.tool}
    data-hook={hook}
    title={title}
    aria-label={label}
    aria-expanded={isOpen}
    onClick={onClick}
  >
    <Drawing size={20} />
  </button>
)

export const SendButton = ({ label, isReady }: { label: string; isReady: boolean }) => (
  <button
    type="submit"
    class={when({ [style.tool]: true, [style.send]: true })}
    data-hook="send-button"
    aria-label={label}
    disabled={!isReady}
  >
    <moreIcons.send size={20} />
  </button>
)

interface FilesProps {
  chooser: RefObject<HTMLInputElement | null>
  translate: Translate
  onOpen(): void
  onChoose(files: File[]): void
}
export const FilesButton = ({ chooser, translate, onOpen, onChoose }: FilesProps) => (
  <>
    <Tool
      hook="attach-button"
      icon={moreIcons.fileIcon}
      title={translate('input.buttons.tooltip.attach')}
      label={translate('input.attachment.button.aria-label')}
      onClick={() => {
        onOpen()
        chooser.current?.click()
      }}
    />
    <input
      ref={chooser}
      type="file"
      hidden
      multiple
      data-hook="file-input"
      onChange={({ currentTarget }) => {
        onChoose([...(currentTarget.files ?? [])])
        // The same file can be chosen again.
        currentTarget.value = ''
      }}
    />
  </>
)

/** A finger in the field would bring up the keyboard, and keys first move among the emojis. */
const isMouse = ({ detail }: MouseEvent): boolean => detail > 0 && matchMedia('(hover:hover)').matches

/** The emojis that go into a field, with the button that opens them. Who uses a mouse goes on typing between them. */
export function useEmojis(
  field: RefObject<HTMLTextAreaElement | null>,
  translate: Translate,
  write: (text: string) => void,
) {
  const [isOpen, setOpen] = useState(false)
  const [takesFocus, setTakesFocus] = useState(false)
  const open = (event: MouseEvent): void => {
    setTakesFocus(!isMouse(event))
    if (isMouse(event)) field.current?.focus()
    setOpen(true)
  }
  const choose = (emoji: string, event: MouseEvent): void => {
    const { selectionStart, selectionEnd } = field.current!
    if (isMouse(event)) {
      field.current!.focus()
      // As if it were typed, so that the browser can undo it. Otherwise Ctrl+Z would mix up the letters around it.
      if (document.execCommand('insertText', false, emoji)) return
    }
    field.current!.setRangeText(emoji, selectionStart, selectionEnd, 'end')
    write(field.current!.value)
  }
  const close = (): void => {
    setOpen(false)
    field.current?.focus()
  }
  return {
    /** For the field and what stands beside it. The chat itself stays open. */
    closeOnEscape(event: KeyboardEvent): void {
      if (!isOpen || event.key !== 'Escape') return
      event.stopPropagation()
      close()
    },
    panel: isOpen && <Emojis takesFocus={takesFocus} onChoose={choose} onClose={close} />,
    button: (
      <Tool
        hook="emoji-button"
        icon={moreIcons.smile}
        title={translate(isOpen ? 'input.buttons.tooltip.close' : 'input.buttons.tooltip.emoji')}
        label={translate('input.buttons.tooltip.emoji')}
        isOpen={isOpen}
        onClick={event => (isOpen ? setOpen(false) : open(event))}
      />
    ),
  }
}
