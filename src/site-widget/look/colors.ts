// Colours from the owner's settings. They go into drawings and styles, so only what is a colour gets through.
import { parseColor, toHex } from '../../helpers/look/colors'

/** The colour with this opacity, or "" if the text is none. */
export function getRgbA(color: string | undefined, alpha = 1): string {
  const known = parseColor(color ?? '')
  return known ? `rgba(${[known.red, known.green, known.blue].map(Math.round).join(',')},${alpha})` : ''
}

/** Whether it is written as white. "#fff" doesn't count: designers choose it on purpose. */
function isWhite(color: string): boolean {
  const known = /^rgb/i.test(color) ? parseColor(color) : undefined
  return (known ? toHex(known) : color).toUpperCase() === '#FFFFFF'
}

interface Choices {
  userChoice?: string | undefined
  addPanelColor?: string | undefined
  defaultColor?: string | undefined
  color1?: string | undefined
}

/** What the owner has chosen. Else a colour of the site, but none that can't be seen on white. */
export function colorationDecision({ userChoice, addPanelColor, defaultColor, color1 }: Choices): string {
  const other = addPanelColor || defaultColor || ''
  return userChoice || (isWhite(other) ? color1 : other) || ''
}
