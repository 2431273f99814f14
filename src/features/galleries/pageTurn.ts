// Plays the transition between two pages of a gallery.
import type { Size } from '../../helpers/pictures'
import type { Animator } from '../animations'
import { getSortedArrayAndStagger } from './matrixTransitions'

interface PageTurn {
  animator: Animator | undefined
  transition: string
  /** The duration for one group, in seconds. */
  duration: number
  source: readonly HTMLElement[]
  destination: readonly HTMLElement[]
  rows: number
  columns: number
  timingIndex: number
  isBackwards: boolean
  /** Resolved when the visitor can't wait. */
  interrupted?: Promise<void>
  /** The sizes by which items shrink and the grid slides. */
  item: Size
  grid: Size
}

interface Turned {
  /** Removes the animations. */
  clear(): void
  timingIndex: number
}

/** Resolves when the last group has ended. Without the code for animations, it resolves at once. */
export async function turnPage({
  animator,
  transition,
  duration,
  isBackwards,
  interrupted,
  item,
  grid,
  ...request
}: PageTurn): Promise<Turned> {
  const change = getSortedArrayAndStagger({ type: transition, ...request })
  const timingIndex = change.timingFunctionIndex + 1
  if (!animator || transition === 'none' || !duration) return { timingIndex, clear() {} }
  const { transName: name, stagger, sporadicallyRandom, sourceNodesArrSorted: from, destNodesArrSorted: to } = change
  const isStaggered = name === 'Shrink' || name === 'CrossFade'
  const size = name === 'Shrink' ? item : grid
  const groups = Array.from({ length: Math.max(from.length, to.length) }, (_, at) => [from[at], to[at]].map(present))
  const timelines: { clear(): void }[] = []
  const turned = Promise.all(
    groups.map(
      ([source = [], destination = []], at) =>
        new Promise<void>(resolve => {
          const reverse = sporadicallyRandom && groups.length > 1 ? Math.random() < 0.5 : isBackwards
          const params = isStaggered
            ? { stagger }
            : { reverse, ...(name === 'SlideVertical' ? { height: size.height } : { width: size.width }) }
          const wish = { name, duration, delay: isStaggered ? 0 : at * stagger, params }
          timelines.push(
            animator.transition(source, destination, wish, {
              onComplete: () => resolve(),
              onInterrupt: () => resolve(),
            }),
          )
        }),
    ),
  )
  await Promise.race([turned, interrupted ?? turned])
  return { timingIndex, clear: () => timelines.forEach(timeline => timeline.clear()) }
}

const present = (group: HTMLElement | undefined | (HTMLElement | undefined)[]): HTMLElement[] =>
  [group].flat().filter(element => element !== undefined)
