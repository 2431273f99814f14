// Components that come in when the visitor gets to them.
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import type { Animator } from './animator'
import { animationProperties } from './definitions'
import type { Timeline } from './timeline'

export interface Entering {
  id: string
  wishes: readonly AnimationBehavior[]
  /** It stands on every page. */
  isInFrame: boolean
}
/** A mask that hides everything. An animation of the opacity would cost a layer for each component that waits. */
const NOTHING = 'linear-gradient(#0000, #0000)'
interface Waiting extends Entering {
  element: HTMLElement
  /** Keeps it out of sight. It goes with the page's styles untouched, whatever happens. */
  veil: Animation | undefined
  watch: IntersectionObserver | undefined
  timelines: Timeline[]
}

export class Entrances {
  private readonly all = new Map<string, Waiting>()
  /** They come in only once for each visit. */
  private readonly done = new Set<string>()
  constructor() {
    addEventListener('beforeprint', () => this.all.forEach(waiting => settle(waiting)))
  }

  update(next: readonly Entering[], animator: Animator): void {
    const ids = new Set(next.map(({ id }) => id))
    for (const [id, waiting] of this.all) {
      if (ids.has(id) && waiting.element.isConnected) continue
      settle(waiting)
      this.all.delete(id)
    }
    // Measures all components before the first style changes: the browser would compute the layout again for each of
    // them.
    const starts = next.map(entering => (this.all.has(entering.id) ? undefined : this.await(entering, animator)))
    for (const start of starts) start?.()
  }

  private await(entering: Entering, animator: Animator): (() => void) | undefined {
    const element = document.getElementById(entering.id)
    if (!element || this.done.has(entering.id)) return undefined
    const waiting: Waiting = { ...entering, element, veil: undefined, watch: undefined, timelines: [] }
    this.all.set(entering.id, waiting)
    // The visitor has seen it already: the code came late.
    if (isSeen(element)) return undefined
    const threshold =
      element.offsetHeight > innerHeight
        ? 0.01
        : (animationProperties[entering.wishes[0]!.name]?.viewportThreshold ?? 0.01)
    return () => {
      waiting.veil = element.animate({ maskImage: [NOTHING, NOTHING] }, { duration: 1, fill: 'both' })
      waiting.watch = new IntersectionObserver(entries => {
        if (entries.some(({ isIntersecting }) => isIntersecting)) this.play(waiting, animator)
      }, { threshold })
      waiting.watch.observe(element)
    }
  }

  private play(waiting: Waiting, animator: Animator): void {
    const { id, element, wishes, isInFrame } = waiting
    waiting.watch?.disconnect()
    if (isInFrame || wishes.some(({ playOnce }) => playOnce)) this.done.add(id)
    waiting.timelines = wishes.map(wish =>
      animator.animate([element], wish, { onComplete: timeline => timeline.clear() }),
    )
    waiting.veil?.cancel()
  }
}

/** Where it stands, as the page has it. */
function settle({ veil, watch, timelines }: Waiting): void {
  watch?.disconnect()
  veil?.cancel()
  timelines.forEach(timeline => timeline.clear())
}

function isSeen(element: HTMLElement): boolean {
  const { top, bottom } = element.getBoundingClientRect()
  const isInWindow = top < innerHeight && bottom > 0
  return isInWindow && Number(getComputedStyle(element).opacity) > 0 && !element.hasAttribute('data-enters')
}
