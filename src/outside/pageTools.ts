// Small tools that packages use on the page: where an element is, where its content goes, and when to go on.

type Flags = Readonly<Record<string, unknown>>
/** The names whose flag is set. */
const classNames = (flags: Flags): string =>
  Object.keys(flags)
    .filter(name => flags[name])
    .join(' ')

type Sides = Pick<DOMRect, 'top' | 'left' | 'width' | 'height' | 'bottom' | 'right'>
/** Without another element, the place on the whole page counts. */
function getElementRect(element: Element, from: Element = document.documentElement): Sides {
  const [own, other] = [element.getBoundingClientRect(), from.getBoundingClientRect()]
  const [top, left] = [own.top - other.top, own.left - other.left]
  return { top, left, width: own.width, height: own.height, bottom: top + own.height, right: left + own.width }
}
function getBoundingRect(element: Element): Sides {
  const { top, left, width, height, bottom, right } = element.getBoundingClientRect()
  return { top, left, width, height, bottom, right }
}

/** The margin that moves a component into the site's column. `alignment` is the column's place: 0.5 in the middle. */
const getContentAreaStyle = (width: number, alignment: number) => ({
  marginLeft: `calc((100% - ${width}px) * ${alignment})`,
})
/** What to create the element from that marks the site's column in a preview. */
function getContentAreaMarkingElement({ width, alignment }: { width: number; alignment: number }, id: string) {
  const fills = { position: 'absolute', top: 0, bottom: 0, width, pointerEvents: 'none' }
  const style = { ...fills, ...getContentAreaStyle(width, alignment) }
  return ['div', { id: `${id}-content-area`, key: 'content-area', style }, null] as const
}

/** Calls a function for a few items at a time, with a pause after them. */
function throttledForEach<T>(list: readonly T[], act: (item: T) => unknown, count: number, pause: number): void {
  for (const item of list.slice(0, count)) act(item)
  if (list.length > count) setTimeout(throttledForEach, pause, list.slice(count), act, count, pause)
}

/** How many seconds the way to another place takes. Nobody waits longer for a far one. */
const calcScrollDuration = (from: number, to: number, isMobileView?: boolean): number =>
  Math.min(0.25 + Math.abs(to - from) / 4000, isMobileView ? 0.8 : 1.2)

export const pageTools = {
  classNames,
  domMeasurements: { getBoundingRect, getElementRect },
  contentAreaUtil: { getContentAreaStyle, getContentAreaMarkingElement },
  throttleUtils: { throttledForEach },
  scrollUtils: { calcScrollDuration },
  animationFrame: {
    request: (act: FrameRequestCallback): number => requestAnimationFrame(act),
    cancel: (frame: number): void => cancelAnimationFrame(frame),
  },
}
