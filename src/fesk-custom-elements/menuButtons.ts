// Fits the buttons of a horizontal menu into its row: measures them, and returns what to write.
import { fitRow } from './menuFit'
import { setAttributes, setStyle } from './styling'

export const number = (text: string | undefined): number => Number.parseFloat(text ?? '') || 0
export const labelOf = (button: Element): HTMLElement | null => button.querySelector('p')
const isTrue = (text: string | undefined): boolean => text === 'true'

const hidden = { height: 0, overflow: 'hidden', position: 'absolute', visibility: 'hidden' }
const unhidden = { overflow: 'visible', position: 'relative', visibility: undefined, boxSizing: 'border-box' }

/** The width, also while the menu comes in small, large or turned. */
export function widthOf(element: HTMLElement | null): number {
  if (!element) return 0
  const { width } = element.getBoundingClientRect()
  const { offsetWidth } = element
  if (Math.abs(width - offsetWidth) < 1) return width
  // Only this one is exact. It may lack borders and padding, which mostly have no fractions.
  const inner = number(getComputedStyle(element).width)
  return inner + Math.round(offsetWidth - inner)
}

/** The total height that the given parts of the menu's skin need. */
export const heightOf = ({ dataset }: HTMLElement, ...parts: string[]): number =>
  parts.reduce((sum, part) => sum + number(dataset[part]), 0)

/** The width of each button, 0 for those without room, and a function that writes them. The last one is "more". */
export function fitButtons(
  menu: HTMLElement,
  row: HTMLElement,
  buttons: readonly HTMLElement[],
): { widths: readonly number[]; write(): void } {
  const measured = buttons.map(button => {
    const width = widthOf(button)
    const labelWidth = widthOf(labelOf(button))
    // We store the first gap, because it can't be measured any more once we have set the button's width.
    const stored = button.dataset['originalGapBetweenTextAndBtn']
    const gap = stored === undefined ? width - labelWidth : number(stored)
    return { gap, natural: width ? Math.floor(labelWidth + gap) : 0 }
  })
  const stretch = isTrue(menu.dataset['stretchButtonsToMenuWidth'])
  // Some skins give no margin to the button at the left end.
  const rightmost = buttons.at(menu.dir === 'rtl' ? 0 : -1)
  const margins = rightmost && getComputedStyle(rightmost)
  const extra = edges(row)
  const { widths } = fitRow(
    measured.map(({ natural }) => natural),
    {
      menuWidth: menu.offsetWidth,
      sameWidth: isTrue(menu.dataset['sameWidthButtons']),
      stretch,
      margin: Math.trunc(number(margins?.marginLeft)) + Math.trunc(number(margins?.marginRight)),
      marginForAll: !(stretch && row.dataset['marginallchildren'] === 'false'),
      extra: extra.left + extra.right,
    },
  )
  const height = menu.offsetHeight - extra.top - extra.bottom
  const skinHeight = heightOf(menu, 'menuborderY', 'labelPad', 'ribbonEls', 'menubtnBorder', 'ribbonExtra')
  const lineHeight = `${menu.offsetHeight - skinHeight}px`

  const write = (): void =>
    buttons.forEach((button, at) => {
      const width = widths[at]
      if (measured[at]!.natural) button.dataset['originalGapBetweenTextAndBtn'] = String(measured[at]!.gap)
      setAttributes(button, { 'aria-hidden': String(!width) })
      setStyle(button, width ? { ...unhidden, width, height } : hidden)
      const label = width ? labelOf(button) : null
      if (label) setStyle(label, { lineHeight })
    })
  return { widths, write }
}

/** The sum of border, padding and margin on each side of the element. */
export function edges(element: HTMLElement): Record<'top' | 'right' | 'bottom' | 'left', number> {
  const style = getComputedStyle(element)
  const side = (name: 'Top' | 'Right' | 'Bottom' | 'Left'): number =>
    number(style[`border${name}Width`]) + number(style[`padding${name}`]) + number(style[`margin${name}`])
  return { top: side('Top'), right: side('Right'), bottom: side('Bottom'), left: side('Left') }
}
