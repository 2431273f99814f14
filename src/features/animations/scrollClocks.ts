// The browser's own clocks that run with the scroll, for animations that then need no script. Nothing where it has none.

export type Clock = Pick<KeyframeAnimationOptions, 'timeline' | 'rangeStart' | 'rangeEnd'>

/** From the top of the page on, over so many pixels. */
export function pageScroll(travel: number): Clock | undefined {
  if (typeof ScrollTimeline === 'undefined') return undefined
  const timeline = new ScrollTimeline({ source: document.documentElement })
  return { timeline, rangeStart: CSS.px(0), rangeEnd: CSS.px(travel) }
}

/** From the moment when this comes in at the window's bottom, over so many pixels. */
export function wayThroughWindow(subject: HTMLElement, travel: number): Clock | undefined {
  if (typeof ViewTimeline === 'undefined') return undefined
  const timeline = new ViewTimeline({ subject })
  // Where something around it is cut off, or it stays in the window, this clock stands still.
  if (timeline.source !== document.scrollingElement || timeline.currentTime === null) return undefined
  return { timeline, rangeStart: { rangeName: 'cover', offset: CSS.px(0) }, rangeEnd: { rangeName: 'cover', offset: CSS.px(travel) } }
}
