// Computes which buttons of a horizontal menu fit into its row, and how wide each one becomes. The others move into the
// "more" list.
import { getDropDownWidthIfOk, type RowOptions } from '../helpers/look/menuRow'

/** Returns a width for each button, where 0 means hidden. The last button in both lists is the "more" button. */
export function fitRow(natural: readonly number[], options: RowOptions): { widths: number[]; isMoreShown: boolean } {
  const items = natural.slice(0, -1)
  const more = natural.at(-1) ?? 0
  const maxWidth = Math.max(...items)
  const all = getDropDownWidthIfOk(items, maxWidth, options)
  if (all) return { widths: [...all, 0], isMoreShown: false }
  for (let shown = items.length - 1; shown >= 0; shown--) {
    const widths = getDropDownWidthIfOk([...items.slice(0, shown), more], maxWidth, options)
    if (!widths) continue
    const hidden = items.slice(shown).map(() => 0)
    return { widths: [...widths.slice(0, -1), ...hidden, widths.at(-1)!], isMoreShown: true }
  }
  return { widths: [...items.map(() => 0), more], isMoreShown: true }
}

interface ListRequest {
  align: string | undefined
  /** The position of the list's button in the row: "left", "center" or "right". */
  position: string | undefined
  button: { left: number; width: number }
  listWidth: number
  menu: { left: number; width: number }
  bodyWidth: number
  extra: { left: number; right: number }
}

/** Places the list under its button, but never beyond the edges of the page. The lengths are relative to the menu. */
export function placeList({ align, position, button, listWidth, menu, bodyWidth, extra }: ListRequest): {
  left: string
  right: string
} {
  const both = extra.left + extra.right
  let left: number | undefined
  let right: number | undefined
  if (align === 'left') left = position === 'left' ? 0 : button.left + extra.left
  else if (align === 'right') right = position === 'right' ? 0 : menu.width - button.left - button.width - extra.right
  else if (position === 'left') left = button.left + (button.width + extra.left - listWidth) / 2
  else if (position === 'right') right = (button.width + extra.right - (listWidth + both)) / 2
  else left = extra.left + button.left + (button.width - (listWidth + both)) / 2

  if (left !== undefined && menu.left + Math.trunc(left) < 0) left = 0
  if (right !== undefined && menu.left + menu.width - Math.trunc(right) > bodyWidth) right = 0
  const text = (value: number | undefined): string => (value === undefined ? 'auto' : `${value}px`)
  return { left: text(left), right: text(right) }
}
