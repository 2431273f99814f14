// Places a tip above its element, or below if there is no room above.

interface Place {
  top: number
  left: number
}

/** `caller` is the element's place in the window, `view` the visible part of the page. */
export function tipPlace(
  caller: Place,
  tip: { width: number; height: number },
  view: Place & { height: number },
): Place {
  const [callerTop, callerLeft] = [caller.top + view.top, caller.left + view.left]
  const left = callerLeft - tip.width / 2
  return { top: topOf(callerTop, tip.height, view), left: left < 0 ? callerLeft : left }
}

function topOf(callerTop: number, height: number, view: Place & { height: number }): number {
  const above = callerTop - height
  if (above >= view.top) return above
  const below = callerTop + height
  const isOutside = below > view.height + view.top + height
  return Math.max(0, isOutside ? (callerTop < 0 ? callerTop : view.top) : below)
}
