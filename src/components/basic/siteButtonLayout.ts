// The layout of buttons: a button grows if its label needs more room, and keeps the label's distance from the side.
import { type Layouter, setStyle } from '../../layout/layouter'
import { isStretchedHorizontally } from '../../layout/place'

/** What the last layout run found. */
interface LastRun {
  text: string
  /** The width that the label took. */
  need: number
  width: number
}
export interface ButtonMeasures {
  designed: { width: number; height: number }
  /** The CSS `min-height`, or 0. */
  minHeight: number
  /** Whether the layout must not change the button's width. */
  keepsWidth: boolean
  /** Whether the button is as wide as what is around it. A wider label still makes it wider. */
  isStretched?: boolean
  isFlex: boolean
  align: string
  /** The margin that the owner has set between the label and the side to which it is aligned. */
  margin: number
  label: {
    text: string
    width: number
    height: number
    sideMargins: number
    verticalPadding: number
    /** Beyond this width, it gets another line. */
    room?: number
  }
  last?: LastRun | undefined
}
interface ButtonResult {
  root: Partial<Record<'width' | 'minWidth' | 'height' | 'minHeight', number>>
  label: { lineHeight?: string; marginLeft?: number; marginRight?: number }
  run: LastRun
}

/** The last run of each button, by element. */
export const lastRuns = new WeakMap<HTMLElement, LastRun>()
const pixels = (text: string | undefined): number => Number.parseInt(text ?? '', 10) || 0

export const siteButtonLayout: Layouter<ButtonResult | undefined> = {
  types: ['wysiwyg.viewer.components.SiteButton'],
  parts: ['label'],

  measure({ id, node, layout, part, measures }) {
    const label = part('label')
    if (!label) return undefined
    const result = layOutButton(measureButton(node, label, isStretchedHorizontally(layout)))
    measures.height[id] = result.root.height!
    if (result.root.width !== undefined) measures.width[id] = result.root.width
    measures.minHeight[id] = result.root.minHeight!
    return result
  },

  patch({ node, part }, result) {
    if (!result) return
    setStyle(node, result.root)
    setStyle(part('label'), result.label)
    lastRuns.set(node, result.run)
  },
}

export function measureButton(root: HTMLElement, label: HTMLElement, isStretched = false): ButtonMeasures {
  const { width, height, align = '', margin, shouldUseFlex, shouldPreventWidthMeasurement } = root.dataset
  const { marginLeft, marginRight, paddingTop, paddingBottom } = getComputedStyle(label)
  const room = Number.parseFloat(label.style.maxWidth)
  return {
    designed: { width: isStretched ? root.offsetWidth : pixels(width), height: pixels(height) },
    // The last height of a label with several lines says nothing about the next one.
    minHeight: room ? 0 : pixels(getComputedStyle(root).minHeight),
    keepsWidth: shouldPreventWidthMeasurement !== undefined,
    isStretched,
    isFlex: shouldUseFlex === 'true',
    align,
    margin: pixels(margin),
    label: {
      text: label.innerHTML,
      width: label.offsetWidth,
      height: label.offsetHeight,
      sideMargins: pixels(marginLeft) + pixels(marginRight),
      verticalPadding: pixels(paddingTop) + pixels(paddingBottom),
      room,
    },
    last: lastRuns.get(root),
  }
}

/** The distance between a button's label and the side to which it is aligned. */
export const besideLabel = ({ align, margin = 0 }: Record<string, any>): number => (align === 'center' ? 0 : margin)
/** The most of it that is kept beside several lines. More would leave little room for words. */
export const MOST_BESIDE_LINES = 20

export function layOutButton(measures: ButtonMeasures): ButtonResult {
  const { designed, isFlex, align, keepsWidth, isStretched, label } = measures
  const minHeight = measures.minHeight || label.height
  const height = Math.max(designed.height, minHeight)
  // A label with several lines fills its room. What was left free beside it belongs to the button, too.
  const hasLines = label.width > label.room! - 1
  const beside = hasLines ? Math.min(besideLabel(measures), MOST_BESIDE_LINES) : isFlex ? 0 : label.sideMargins
  const need = label.width + beside
  const width = keepsWidth ? designed.width : shrinks(need, measures) ? need : Math.max(designed.width, need)
  const margin = Math.max(0, Math.min(measures.margin, width - label.width))
  const side = align === 'left' ? { marginLeft: margin } : align === 'right' ? { marginRight: margin } : {}
  return {
    root: { height, minHeight, ...(isStretched ? { minWidth: need } : !keepsWidth && { width }) },
    label: isFlex ? side : { lineHeight: `${height - label.verticalPadding}px`, ...side },
    run: { text: label.text, need, width },
  }
}

/** Whether the button had grown for a longer text, and can now shrink to the new one. */
const shrinks = (need: number, { designed, label, last }: ButtonMeasures): boolean =>
  Boolean(last && label.width && last.width > designed.width) &&
  label.text !== last!.text &&
  need < last!.need &&
  last!.width === last!.need
