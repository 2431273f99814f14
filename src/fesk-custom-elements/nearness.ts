// Pictures load when they come near: within half a screen of what the visitor sees. Of a row that glides behind a frame, those
// in the frame do, and the next ones.

export interface Nearness {
  /** Calls back at once when the box is in view, otherwise when it comes near. An element's last callback counts. */
  whenNear(element: Element, box: DOMRect, show: () => void): void
  forget(element: Element): void
}

export function createNearness(): Nearness {
  const waiting = new Map<Element, () => void>()
  const observer = new IntersectionObserver(
    entries => {
      for (const { target, isIntersecting } of entries) {
        if (!isIntersecting) continue
        waiting.get(target)?.()
        forget(target)
      }
    },
    // Browsers that don't know the second margin load a picture of a row when its edge appears.
    { rootMargin: '50%', scrollMargin: '0px 50%' } as IntersectionObserverInit,
  )
  const forget = (element: Element): void => {
    waiting.delete(element)
    observer.unobserve(element)
  }
  return {
    forget,
    whenNear(element, { top, right, bottom, left }, show) {
      forget(element)
      const { clientWidth, clientHeight } = document.documentElement
      if (bottom >= 0 && top <= clientHeight && right >= 0 && left <= clientWidth) return show()
      waiting.set(element, show)
      observer.observe(element)
    },
  }
}
