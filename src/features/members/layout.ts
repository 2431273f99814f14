// The layout of the log-in bar.
import { type Layouter, setStyle } from '../../layout/layouter'
import { LoginSocialBar } from './LoginSocialBar'

const NAME_ROOM = 60
/** The width from the bar's first element to its last. The member's name may be cut, but keeps some room. */
function neededWidth(bar: HTMLElement | undefined): number {
  const boxes = [...(bar?.children ?? [])].map(element => element.getBoundingClientRect())
  if (!boxes.length) return 0
  const name = bar!.querySelector('span')
  const cut = name && name.scrollWidth > name.offsetWidth ? Math.max(0, NAME_ROOM - name.offsetWidth) : 0
  return Math.ceil(Math.max(...boxes.map(({ right }) => right)) - Math.min(...boxes.map(({ left }) => left))) + cut
}
/** Keeps the log-in bar as wide as its content. */
export const barLayout: Layouter<number> = {
  types: [LoginSocialBar.statics!.compType!],
  measure({ id, part, measures }) {
    const needed = neededWidth(part('bar'))
    measures.minWidth[id] = needed
    measures.width[id] = Math.max(needed, measures.width[id] ?? 0)
    return needed
  },
  patch: ({ node }, needed) => setStyle(node, { minWidth: needed || '' }),
}
