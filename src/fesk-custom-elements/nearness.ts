// Pictures load when they come near: within half a screen of what the visitor sees.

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
    { rootMargin: '50% 0px' },
  )
  const forget = (element: Element): void => {
    waiting.delete(element)
    observer.unobserve(element)
  }
  return {
    forget,
    whenNear(element, { top, bottom }, show) {
      forget(element)
      if (bottom >= 0 && top <= document.documentElement.clientHeight) return show()
      waiting.set(element, show)
      observer.observe(element)
    },
  }
}
