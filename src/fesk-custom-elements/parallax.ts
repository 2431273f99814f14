// Moves pictures that scroll slower than the page. Such a picture is higher than its element, which shows a different
// part of it as the page scrolls.
import { addSheet } from '../helpers/look/addSheet'
import type { Scheduler } from './scheduler'
import { setStyle } from './styling'

const IN_VIEW = 'scroll-css-var--scrollEffect'
/**
 * While the element crosses the screen, the picture moves down by the difference between their heights. The variables
 * have no units, because `calc` can only divide by plain numbers.
 */
const rule = `@media (prefers-reduced-motion: no-preference) {
  quv-image.${IN_VIEW} img {
    --way: calc((var(--compH) + var(--top) - var(--scroll)) / (var(--compH) + var(--screenH_val)));
    transform: translateY(calc(1px * (var(--compH) - var(--imgH)) * var(--way)));
  }
}`

export interface Parallax {
  follow(element: HTMLElement): void
  forget(element: HTMLElement): void
}

export function createParallax(scheduler: Scheduler): Parallax {
  const moving = new Set<HTMLElement>()
  const move = (): void => {
    // What stands above a picture may have grown since its layout.
    const places = [...moving].map(element => {
      const top = Math.ceil(element.getBoundingClientRect().top) + scrollY
      return [element, { '--top': top, '--scroll': scrollY }] as const
    })
    scheduler.mutate(() => places.forEach(place => setStyle(...place)))
  }
  const mark = ({ target, isIntersecting }: IntersectionObserverEntry): void => {
    moving[isIntersecting ? 'add' : 'delete'](target as HTMLElement)
    scheduler.mutate(() => target.classList.toggle(IN_VIEW, isIntersecting))
  }
  /** Runs only when the first such picture appears, since few pages have one. */
  const start = (): IntersectionObserver => {
    addSheet(document, rule)
    const onScroll = (): void => scheduler.measure(move)
    addEventListener('scroll', onScroll, { passive: true })
    const onCrossing = (entries: IntersectionObserverEntry[]): void => {
      entries.forEach(mark)
      onScroll()
    }
    return new IntersectionObserver(onCrossing, { rootMargin: '10% 0px' })
  }
  let observer: IntersectionObserver | undefined
  return {
    follow: element => (observer ??= start()).observe(element),
    forget(element) {
      moving.delete(element)
      observer?.unobserve(element)
      element.classList.remove(IN_VIEW)
    },
  }
}
