// What a cleaned shape gets before a component shows it. Its markup stays text: little more than the first tag changes.
import { escapeText } from './escape'
import type { SvgShape } from './svg'

const rootTag = /<svg\b[^>]*/i

/** On the shape's own element, in place of what stood there. */
export const withAttributes = (markup: string, attributes: Readonly<Record<string, string>>): string =>
  markup.replace(rootTag, tag => {
    const names = Object.keys(attributes).join('|')
    const others = tag.slice(4).replace(new RegExp(`\\s(?:${names})=("[^"]*"|'[^']*')`, 'gi'), '')
    return `<svg${Object.entries(attributes).map(([name, value]) => ` ${name}="${escapeText(value)}"`).join('')}${others}`
  })

export interface Frame {
  width?: number
  height?: number
  /** In pixels: the drawing becomes smaller by as much. */
  strokeWidth?: number
  isStretched?: boolean
  preserveViewBox?: boolean
}
const numbersIn = (box: string): number[] | undefined => {
  const numbers = box.trim().split(/\s+/).map(Number)
  return numbers.length === 4 && numbers.every(Number.isFinite) ? numbers : undefined
}

/** The part of the drawing to show. Those of owners are shown as they came, all others close around what is drawn. */
export function viewBoxOf({ svgType, viewBox, bbox }: SvgShape['info'], frame: Frame): string | undefined {
  const { width = 0, height = 0, strokeWidth = 0, isStretched, preserveViewBox } = frame
  const box = numbersIn(bbox)
  if (svgType === 'ugc' || preserveViewBox || !box) return undefined
  const [x, y, drawnWidth, drawnHeight] = box as [number, number, number, number]
  const across = (width - strokeWidth) / drawnWidth
  const down = (height - strokeWidth) / drawnHeight
  // A stroke that fills the whole component leaves no room to fit anything into.
  if (!strokeWidth || !(across > 0 && down > 0)) return box.join(' ')
  const scale = Math.min(across, down)
  const [shownWidth, shownHeight] = [width / (isStretched ? across : scale), height / (isStretched ? down : scale)]
  return [x - (shownWidth - drawnWidth) / 2, y - (shownHeight - drawnHeight) / 2, shownWidth, shownHeight].join(' ')
}
