// Later slides of a slide show, and other states of a box, lie behind the shown one, where browsers count them as in
// view. So what plays or comes in by itself asks here, too.

export const isOnHiddenSlide = (element: Element): boolean => element.closest('[data-slide=hidden]') !== null

/** Lets the observer hear when one of the slides around the element is shown or hidden. */
export function observeSlides(observer: MutationObserver, element: Element): void {
  const slide = element.closest('[data-slide]')
  if (!slide) return
  observer.observe(slide, { attributeFilter: ['data-slide'] })
  observeSlides(observer, slide.parentElement!)
}

/** Acts at once, or as soon as the element's slide is shown. */
export function whenSlideShown(element: Element, act: () => void): void {
  if (!isOnHiddenSlide(element)) return act()
  const observer = new MutationObserver(() => {
    if (isOnHiddenSlide(element)) return
    observer.disconnect()
    if (element.isConnected) act()
  })
  observeSlides(observer, element)
}
