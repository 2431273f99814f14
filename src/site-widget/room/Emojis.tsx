// Emojis to choose from. Arrow keys move among them.
import { useEffect, useRef } from 'preact/hooks'
import { classes } from '../look/sheets'

const style = classes(
  'emojis',
  ['panel', 'emoji'],
  `
  .panel{flex:0 1 168px;min-height:0;overflow:auto;display:grid;padding:8px;
    grid-template-columns:repeat(auto-fill,minmax(38px,1fr));border-top:1px solid var(--accent);background:linear-gradient($D10-05,$D10-05),$D80}
  .emoji{all:unset;height:36px;display:grid;place-items:center;border-radius:8px;font-size:22px;line-height:1;
    cursor:pointer}
  .emoji:hover{background:$D10-10}
  .emoji:focus-visible{outline:2px solid var(--accent);outline-offset:-2px}
`,
)

/**
 * Splitting at spaces rather than characters keeps emojis of several code units whole. Exactly one
 * space may stand between two, or an empty button appears, and none may occur twice, since each is
 * also its button's key.
 */
const emojis = [
  '😀 😃 😄 😁 😆 😅 😂 🤣 😊 🙂 🙃 😉 😌 😍 🥰 😘 😋 😛 😜 🤪 🤔 🤗 🤭 🤫 😐 😏 🙄 😬 😔 😴 😷 🤒 🥵 🥶 🤯 🥳 😎 🤓 😕 😟',
  '😮 😲 😳 🥺 😢 😭 😱 😩 😤 😡 👍 👎 👌 ✌️ 🤞 🤝 👏 🙌 🙏 💪 👋 👀 ❤️ 🧡 💛 💚 💙 💜 🖤 💔 💯 ✨ ⭐ 🔥 🎉 🎁 🎂 🍀 🌹 🌞',
  '🌧️ ⛄ 🐶 🐱 🐻 🦊 🍎 🍓 🍕 🍰 ☕ 🍷 🏠 🚗 ✈️ ⏰ 📷 📞 📎 📦 💡 🔑 🛒 💳 ✅ ❌ ❓ ❗',
].flatMap(line => line.split(' '))

const steps: Readonly<Record<string, number>> = { ArrowRight: 1, ArrowLeft: -1 }

interface EmojisProps {
  takesFocus: boolean
  onChoose(emoji: string, event: MouseEvent): void
  onClose(): void
}

/**
 * The first button alone is a tab stop, so Tab doesn't walk through the whole list; the arrow keys
 * reach the others.
 */
export function Emojis({ takesFocus, onChoose, onClose }: EmojisProps) {
  const panel = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // Read once, when the panel appears; a later change of takesFocus moves nothing.
    if (takesFocus) (panel.current?.firstElementChild as HTMLElement | null)?.focus()
  }, [])
  return (
    <div
      ref={panel}
      class={style.panel}
      data-hook="emoji-panel"
      onKeyDown={event => {
        if (event.key === 'Escape') {
          // The chat itself stays open.
          event.stopPropagation()
          onClose()
          return
        }
        const { children } = event.currentTarget
        const place = [...children].indexOf(document.activeElement!)
        // The computed value lists the real widths, such as "40px 40px 40px", so its parts count
        // the columns that auto-fill has made. With three, ArrowDown goes from place 4 to 7.
        const columns = getComputedStyle(event.currentTarget).gridTemplateColumns.split(' ').length
        const step = { ...steps, ArrowDown: columns, ArrowUp: -columns }[event.key]
        // Other keys, such as Tab and Enter, keep their usual effect.
        if (!step) return
        // Otherwise the arrow would scroll the panel too. Beyond either end there is no child, and
        // the focus stays where it is.
        event.preventDefault()
        ;(children[place + step] as HTMLElement | undefined)?.focus()
      }}
    >
      {emojis.map((emoji, index) => (
        <button
          key={emoji}
          type="button"
          class={style.emoji}
          tabIndex={index ? -1 : 0}
          onClick={event => onChoose(emoji, event)}
        >
          {emoji}
        </button>
      ))}
    </div>
  )
}
