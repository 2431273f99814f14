// The measure map: what a layout run measured and decided, by component id. Parts are stored under id plus name of the
// part.
import { mergeRecords } from '../model-runtime/kernel/dictionary'
import type { Anchor } from './anchors/anchor'

const byId = [
  'height',
  'width',
  'top',
  'left',
  'offsetLeft',
  'zIndex',
  'minHeight',
  'minWidth',
  'containerHeightMargin',
  'fixed',
  'shownInFixed',
  'isDeadComp',
  'collapsed',
  'isHidden',
  'shrinkableContainer',
  'injectedAnchors',
  'custom',
  'relativeToScreenOverrides',
] as const

type Numbers = Record<string, number | undefined>
type Answers = Record<string, boolean | undefined>
export interface MeasureMap {
  /** Heights, also those of the `screen` and the `device`. */
  height: Numbers
  /** Widths, also those of the `screen`, the `site` and the `device`. */
  width: Numbers
  /** The place in the parent. */
  top: Numbers
  left: Numbers
  /** The element's own `offsetLeft`, which includes its margin. */
  offsetLeft: Numbers
  /** The place on the whole page. */
  absoluteTop: Numbers
  absoluteLeft: Numbers
  zIndex: Numbers
  /** The smallest size that anchors may give to a component. */
  minHeight: Numbers
  minWidth: Numbers
  /** The distance between the bottom of a container and that of its content, for borders and shadows. */
  containerHeightMargin: Numbers
  fixed: Answers
  /** Whether the component or one around it stays in place while the page scrolls. */
  shownInFixed: Answers
  /** Whether the component has failed and was replaced by an empty element, which keeps the designed size. */
  isDeadComp: Answers
  collapsed: Answers
  isHidden: Answers
  /** Whether the container shrinks to its content. */
  shrinkableContainer: Answers
  /** Anchors that replace those from the design. */
  injectedAnchors: Record<string, readonly Anchor[] | undefined>
  custom: Record<string, Record<string, any> | undefined>
  relativeToScreenOverrides: Record<string, { x: number } | undefined>

  innerHeight: { screen: number }
  innerWidth: { screen: number }
  availHeight: { device: number }
  availWidth: { device: number }
  /** The width of the body. */
  clientWidth: number
  /** The height of the window. */
  clientHeight: number
  devicePixelRatio: number
  siteOffsetTop: number
  siteMarginBottom: number
}

const noScreen = {
  innerHeight: { screen: 0 },
  innerWidth: { screen: 0 },
  availHeight: { device: 0 },
  availWidth: { device: 0 },
  clientWidth: 0,
  clientHeight: 0,
  devicePixelRatio: 1,
  siteOffsetTop: 0,
  siteMarginBottom: 0,
}
/** A new map with the values of the last one. The last one isn't changed, since others may still read it. */
export const startMeasures = (known?: MeasureMap): MeasureMap => {
  const copies = byId.map(name => [name, mergeRecords<unknown>(known?.[name] ?? {})])
  return {
    ...noScreen,
    absoluteTop: {},
    absoluteLeft: {},
    ...known,
    ...Object.fromEntries(copies),
  } as unknown as MeasureMap
}

/** Sets a yes or no. Only "yes" is stored: most answers are "no", and each run copies all entries. */
export function setAnswer(answers: Answers, id: string, isSo: boolean): void {
  if (isSo) answers[id] = true
  else if (answers[id]) delete answers[id]
}
