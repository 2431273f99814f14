// Tells pictures when to load: once they are less than half a screen away from the visible part of the page. In a row
// that scrolls sideways, the visible pictures and the next ones load.
/** For paper, a picture must be shown before it has loaded: the browser waits for what the page shows. */
type Show = (isForPaper?: boolean) => void
export interface Nearness {
  /**
   * Calls `show` immediately if the box is visible, otherwise once the element comes near. A second call for the same
   * element replaces the first. A printed page shows all pictures.
   */
  whenNear(element: Element, box: DOMRect, show: Show): void
  forget(element: Element): void
}

export function createNearness(): Nearness {
  const waiting = new Map<Element, Show>()
  const observer = new IntersectionObserver(
    entries => {
      for (const { target, isIntersecting } of entries) {
        if (!isIntersecting) continue
        waiting.get(target)?.()
        forget(target)
      }
    },
    // `scrollMargin` is for the rows that scroll sideways. Browsers that don't know it load each picture once it
    // appears.
    { rootMargin: '50%', scrollMargin: '0px 50%' } as IntersectionObserverInit,
  )
  const forget = (element: Element): void => {
    waiting.delete(element)
    observer.unobserve(element)
  }
  addEventListener('beforeprint', () => {
    for (const [element, show] of [...waiting]) {
      show(true)
      forget(element)
    }
  })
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
