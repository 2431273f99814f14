// Places a tip above its element, or below if there is no room above. It doesn't stick out of the window's right side.

interface Place {
  top: number
  left: number
}

/** `caller` is the element's place in the window, `view` the visible part of the page. */
export function tipPlace(
  caller: Place,
  tip: { width: number; height: number },
  view: Place & { height: number; width: number },
): Place {
  const [callerTop, callerLeft] = [caller.top + view.top, caller.left + view.left]
  const left = callerLeft - tip.width / 2
  const lastLeft = Math.max(view.left, view.left + view.width - tip.width)
  return { top: topOf(callerTop, tip.height, view), left: Math.min(left < 0 ? callerLeft : left, lastLeft) }
}

function topOf(callerTop: number, height: number, view: Place & { height: number }): number {
  const above = callerTop - height
  if (above >= view.top) return above
  const below = callerTop + height
  const isOutside = below > view.height + view.top + height
  return Math.max(0, isOutside ? (callerTop < 0 ? callerTop : view.top) : below)
}
