// What a layout run found and decided: numbers and answers by component id, or by id and part name for a part of one.
import { mergeRecords } from '../model-runtime/dictionary'
import type { Anchor } from './anchors/anchor'

const byId = [
  'height', 'width', 'top', 'left', 'offsetLeft', 'zIndex', 'minHeight', 'minWidth', 'containerHeightMargin', 'fixed',
  'shownInFixed', 'isDeadComp', 'collapsed', 'isHidden', 'shrinkableContainer', 'injectedAnchors', 'custom',
  'relativeToScreenOverrides',
] as const

type Numbers = Record<string, number | undefined>
type Answers = Record<string, boolean | undefined>
export interface MeasureMap {
  /** Also of the `screen` and the `device`. */
  height: Numbers
  /** Also of the `screen`, the `site` and the `device`. */
  width: Numbers
  /** Within the parent. */
  top: Numbers
  left: Numbers
  /** Of the element, with its margin. */
  offsetLeft: Numbers
  /** On the page. */
  absoluteTop: Numbers
  absoluteLeft: Numbers
  zIndex: Numbers
  /** No anchor makes it smaller. */
  minHeight: Numbers
  minWidth: Numbers
  /** What lies between the bottom of a container and that of its content. */
  containerHeightMargin: Numbers
  fixed: Answers
  /** It or a parent stays where it is while the page scrolls. */
  shownInFixed: Answers
  /** It keeps its designed size: its code could not be loaded. */
  isDeadComp: Answers
  collapsed: Answers
  isHidden: Answers
  /** It fits its content exactly. */
  shrinkableContainer: Answers
  /** In place of those that follow from the design. */
  injectedAnchors: Record<string, readonly Anchor[] | undefined>
  custom: Record<string, Record<string, any> | undefined>
  relativeToScreenOverrides: Record<string, { x: number } | undefined>

  innerHeight: { screen: number }
  innerWidth: { screen: number }
  availHeight: { device: number }
  availWidth: { device: number }
  /** Of the body. */
  clientWidth: number
  /** Of the page's window. */
  clientHeight: number
  devicePixelRatio: number
  siteOffsetTop: number
  siteMarginBottom: number
}

const noScreen = {
  innerHeight: { screen: 0 }, innerWidth: { screen: 0 }, availHeight: { device: 0 }, availWidth: { device: 0 },
  clientWidth: 0, clientHeight: 0, devicePixelRatio: 1, siteOffsetTop: 0, siteMarginBottom: 0,
}
/** A new map that starts with what is known. Whoever reads the old one keeps it as it was. */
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

/** Most answers are no, and take no room: each run copies all of them. */
export function setAnswer(answers: Answers, id: string, isSo: boolean): void {
  if (isSo) answers[id] = true
  else if (answers[id]) delete answers[id]
}
