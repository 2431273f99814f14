// Tells which components have changed since the last run over the whole page. A font that arrives, or the viewer that
// adopts the server's markup, mostly changes none.
import type { Layouter } from './layouter'
import { atOnce, type LayoutRequest, type LayoutResult, layOut, layOutInSteps, type Steps } from './run'
import { typeOf } from './surroundings'

interface WholeRun {
  /** The boxes before the run, by element. A new element has none, so it gets all its styles. */
  boxes: Map<Element | null, string>
  screen: string
  result: LayoutResult
}
const lastRuns = new WeakMap<Document, WholeRun>()

interface WholeRequest extends Omit<LayoutRequest, 'only'> {
  /** The components of the page, and those that are known to have changed. */
  ids: readonly string[]
  changed?: readonly string[]
  /** Layouters that depend on nothing but the boxes of their components and parts. */
  plain: readonly Layouter[]
  /** Whether a run must measure all, whatever they look like. */
  isForced?: boolean
}

/** Whether the last such run found this element. Otherwise it was drawn since. */
export const wasThere = (element: Element): boolean => lastRuns.get(element.ownerDocument)?.boxes.has(element) ?? false

/** Lays out all components that look different than before the last such run, which may have been before the viewer. */
export const layOutChanged = (request: WholeRequest): LayoutResult => atOnce(layOutChangedInSteps(request))

export function* layOutChangedInSteps({
  ids,
  changed = [],
  plain,
  isForced,
  ...request
}: WholeRequest): Steps<LayoutResult> {
  const { document } = request
  const before = isForced ? undefined : lastRuns.get(document)
  const screen = screenOf(document)
  const boxes = yield* boxesOf(request, ids, new Set(plain))
  const isChanged = (id: string): boolean => {
    const element = document.getElementById(id)
    return !boxes.has(element) || boxes.get(element) !== before!.boxes.get(element)
  }
  const only = before?.screen === screen ? [...changed, ...ids.filter(isChanged)] : undefined
  const result = yield* layOutInSteps({ ...request, only, last: only && (request.last ?? before!.result.measures) })
  lastRuns.set(document, { boxes, screen, result })
  return { ...result, laidOut: { ...(only && before!.result.laidOut), ...result.laidOut } }
}

/** Lays out some components. The next whole run measures them again. */
export function layOutSome(request: LayoutRequest): LayoutResult {
  const boxes = lastRuns.get(request.document)?.boxes
  for (const id of request.only ?? []) boxes?.delete(request.document.getElementById(id))
  return layOut(request)
}

const screenOf = ({ documentElement: { clientWidth, clientHeight } }: Document): string =>
  `${clientWidth} ${clientHeight}`

const boxOf = ({ offsetLeft, offsetTop, offsetWidth, offsetHeight, scrollHeight }: HTMLElement): string =>
  `${offsetLeft} ${offsetTop} ${offsetWidth} ${offsetHeight} ${scrollHeight}`

/** Components that can't be compared by their boxes have none here. */
function* boxesOf(
  { site, layouters, document, measuresItself }: LayoutRequest,
  ids: readonly string[],
  plain: ReadonlySet<Layouter>,
): Steps<WholeRun['boxes']> {
  const boxes: WholeRun['boxes'] = new Map()
  for (const id of ids) {
    const node = site.node(id)
    const own = node && layouters.get(typeOf(node))
    const element = document.getElementById(id)
    if (!element || !own?.every(layouter => plain.has(layouter)) || measuresItself?.(element)) continue
    const parts = own.flatMap(({ parts = [] }) => (typeof parts === 'function' ? [] : parts))
    const elements = [element, ...parts.flatMap(part => document.getElementById(id + part) ?? [])]
    boxes.set(element, elements.map(boxOf).join())
    yield
  }
  return boxes
}
