// Timelines of the browser that follow the scroll position, so that an animation needs no script. Older browsers have
// none.
export type Clock = Pick<KeyframeAnimationOptions, 'timeline' | 'rangeStart' | 'rangeEnd'>

/** Runs from the top of the page, over `travel` pixels. */
export function pageScroll(travel: number): Clock | undefined {
  if (typeof ScrollTimeline === 'undefined') return undefined
  const timeline = new ScrollTimeline({ source: document.documentElement })
  return { timeline, rangeStart: CSS.px(0), rangeEnd: CSS.px(travel) }
}

/** Runs from the moment when the subject enters at the window's bottom, over `travel` pixels. */
export function wayThroughWindow(subject: HTMLElement, travel: number): Clock | undefined {
  if (typeof ViewTimeline === 'undefined') return undefined
  const timeline = new ViewTimeline({ subject })
  // The timeline stands still when the subject is fixed, or lies in an element that hides its overflow.
  if (timeline.source !== document.scrollingElement || timeline.currentTime === null) return undefined
  return {
    timeline,
    rangeStart: { rangeName: 'cover', offset: CSS.px(0) },
    rangeEnd: { rangeName: 'cover', offset: CSS.px(travel) },
  }
}
