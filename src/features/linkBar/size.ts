// Computes the size of a row or column of icons.
export interface BarLook {
  iconSize?: number
  spacing?: number
  orientation?: string
}
const PHONE_WIDTH = 300

export const isRow = ({ orientation }: BarLook): boolean => orientation === 'HORIZ'

/** The size of the bar. On phones a row wraps, and an empty bar keeps a little room, so that its owner can find it. */
export function barSize(count: number, look: BarLook, isMobileView: boolean): { width?: number; height?: number } {
  const { iconSize = 0, spacing = 0 } = look
  if (!count) return isMobileView ? { width: 5, height: iconSize } : {}
  const length = count * (iconSize + spacing) - spacing
  if (!isRow(look)) return { width: iconSize, height: length }
  if (!isMobileView) return { width: length, height: iconSize }
  const perRow = Math.max(1, Math.floor((PHONE_WIDTH + spacing) / (iconSize + spacing)))
  return { width: Math.min(length, PHONE_WIDTH), height: Math.ceil(count / perRow) * iconSize }
}
