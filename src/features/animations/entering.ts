// Entrances: animations that play when a component comes into view for the first time.
import { isOnHiddenSlide, whenSlideShown } from '../../helpers/visitor/slides'
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import type { Animator } from './animator'
import { animationProperties } from './definitions'
import type { Passage } from './passage'

export interface Entering {
  id: string
  wishes: readonly AnimationBehavior[]
  /** Whether the component belongs to the master page, which frames every page. */
  isInFrame: boolean
  /** Hidden and collapsed components have no entrance: when site code shows them, they appear at once. */
  isShown: boolean
}
/** A mask that hides everything. An animation of the opacity would cost a layer for each component that waits. */
const NOTHING = 'linear-gradient(#0000, #0000)'
interface Waiting extends Entering {
  element: HTMLElement
  /** The animation that hides the component until its entrance. Cancelling it leaves no style behind. */
  veil: Animation | undefined
  watch: IntersectionObserver | undefined
  entrance: Passage | undefined
}

export class Entrances {
  private readonly all = new Map<string, Waiting>()
  /** The components whose entrance plays only once for each visit of the site, and has played. */
  private readonly done = new Set<string>()
  /**
   * True until the viewer's first update. This code may load late, and the visitor may have seen components before
   * that. It is there in time for all later ones.
   */
  isLate = true
  constructor() {
    addEventListener('beforeprint', () => this.all.forEach(waiting => settle(waiting)))
  }

  update(next: readonly Entering[], animator: Animator): void {
    const shown = new Map(next.map(({ id, isShown }) => [id, isShown]))
    for (const [id, waiting] of this.all) {
      // The server's markup of a component whose code is still to come keeps this mark, and its entrance goes on.
      if (!shown.has(id) && waiting.element.isConnected && waiting.element.dataset['enters']) continue
      const isReplaced = waiting.veil && !waiting.element.isConnected
      if (!shown.get(id) || isReplaced) settle(waiting)
      if (!shown.has(id) || isReplaced) this.all.delete(id)
    }
    // Measures all components before the first style changes: the browser would compute the layout again for each of
    // them.
    const starts = next.map(entering => (this.all.has(entering.id) ? undefined : this.await(entering, animator)))
    for (const start of starts) start?.()
  }

  private await(entering: Entering, animator: Animator): (() => void) | undefined {
    const element = document.getElementById(entering.id)
    if (!element || this.done.has(entering.id)) return undefined
    const waiting: Waiting = { ...entering, element, veil: undefined, watch: undefined, entrance: undefined }
    this.all.set(entering.id, waiting)
    if (!entering.isShown || (this.isLate && isSeen(element))) return undefined
    const threshold =
      element.offsetHeight > innerHeight
        ? 0.01
        : (animationProperties[entering.wishes[0]!.name]?.viewportThreshold ?? 0.01)
    return () => {
      const nothing = [NOTHING, NOTHING]
      // Chrome before 120 only knows the second name.
      waiting.veil = element.animate({ maskImage: nothing, webkitMaskImage: nothing }, { duration: 1, fill: 'both' })
      const isEnough = (entry: IntersectionObserverEntry): boolean =>
        entry.isIntersecting && (entry.intersectionRatio >= threshold || isCut(entry))
      waiting.watch = new IntersectionObserver(
        entries => {
          if (entries.some(isEnough)) whenShown(waiting, () => this.play(waiting, animator))
        },
        { threshold: [0.01, threshold] },
      )
      waiting.watch.observe(element)
      // The Tab key may reach a component of which less can be seen.
      element.addEventListener('focusin', () => waiting.veil && this.play(waiting, animator), { once: true })
    }
  }

  private play(waiting: Waiting, animator: Animator): void {
    const { id, element, wishes, isInFrame } = waiting
    waiting.watch?.disconnect()
    if (isInFrame || wishes.some(({ playOnce }) => playOnce)) this.done.add(id)
    // This comes first, so that the component is visible even if its animation fails.
    waiting.veil?.cancel()
    waiting.veil = undefined
    // Before the viewer is there, the page's style sheet still hides it, and would do so again after a short
    // animation.
    if (element.dataset['enters'])
      for (const wait of element.getAnimations()) if (wait instanceof CSSAnimation) wait.cancel()
    const tracks = wishes.flatMap(wish => animator.tracksOf([element], wish))
    waiting.entrance = animator.play(tracks, { onComplete: entrance => entrance.clear() })
  }
}

/** What is on a hidden slide waits until that is shown, and must then be in view still. */
function whenShown(waiting: Waiting, play: () => void): void {
  const { element, watch } = waiting
  if (!isOnHiddenSlide(element)) return play()
  watch?.unobserve(element)
  whenSlideShown(element, () => waiting.veil && watch?.observe(element))
}

/** Shows the component in its place at once. */
function settle(waiting: Waiting): void {
  waiting.watch?.disconnect()
  waiting.veil?.cancel()
  waiting.veil = undefined
  waiting.entrance?.clear()
}

/** The page's style sheet hides components that wait for their entrance, but only for some seconds. */
function isSeen(element: HTMLElement): boolean {
  const { top, bottom } = element.getBoundingClientRect()
  const isInWindow = top < innerHeight && bottom > 0 && !isOnHiddenSlide(element)
  return isInWindow && Number(getComputedStyle(element).opacity) > 0
}

/** Whether a component is cut off by the window's side or by a container. Scrolling may never show more of it. */
function isCut({ boundingClientRect: whole, intersectionRect: seen }: IntersectionObserverEntry): boolean {
  const inWindow = Math.min(whole.bottom, innerHeight) - Math.max(whole.top, 0)
  return seen.width < whole.width - 1 || seen.height < inWindow - 1
}
