// Headers that give room while the visitor reads on: after some way down they go, and after a little way up they are
// back. Others go and come back step by step.
import type { Animator } from './animator'
import { Timeline } from './timeline'

export interface Scroll {
  y: number
  step: number
  /** Since the visitor turned round: below 0 on the way up. */
  distance: number
}
interface Wish {
  name: string
  targetId?: string
  duration?: number
  delay?: number
  params?: object
}
export interface HeaderFollower {
  timeline: Timeline
  element: HTMLElement
  name: string
  isAway: boolean
  follow(scroll: Scroll): void
  /** Somebody has reached one of its links by keyboard. */
  comeBack(): void
}

/** What isn't named here never goes by itself. */
const distances: Readonly<Record<string, number>> = {
  HeaderFadeOut: 200, HeaderFadeOutCustom: 200, HeaderHideToTop: 400, HeaderMoveCustom: 400,
}
const WAY_BACK = 100

/** After a layout the header may be higher. It goes on where it was. */
export function followHeader(
  { name, duration = name.startsWith('HeaderFade') ? 0.5 : 0.25, delay = 0, params }: Wish, element: HTMLElement,
  { isScrubbed, animator, former }: { isScrubbed: boolean; animator: Animator; former: HeaderFollower | undefined },
): () => HeaderFollower {
  const height = element.offsetHeight
  const all = { compMeasures: { height }, ...params }
  const tracks = animator.tracksOf([element], { name, duration, delay, params: all })
  const { progress = 0, direction = 0 } = former?.timeline ?? {}
  return () => {
    const timeline = new Timeline(tracks, {}, true)
    const header: HeaderFollower = {
      timeline, element, name, isAway: former?.isAway ?? false,
      follow: isScrubbed ? ({ step }) => scrub(timeline, step, height) : scroll => turn(header, wayOf(scroll)),
      comeBack: () => (isScrubbed ? timeline.seek(0) : turn(header, -Infinity)),
    }
    if (progress) timeline.seek(progress)
    if (direction > 0) timeline.play()
    else if (direction < 0 && progress) timeline.reverse()
    return header
  }
}

/** At the top of the page everything is back, however little the last way up was. */
const wayOf = ({ y, distance }: Scroll): number => (y ? distance : -Infinity)

function scrub(timeline: Timeline, step: number, height: number): void {
  if (height && step) timeline.seek(timeline.progress + step / height / 2)
}

function turn(header: HeaderFollower, distance: number): void {
  const wayDown = distances[header.name] ?? Infinity
  if (header.isAway ? distance >= -WAY_BACK : distance <= wayDown) return
  header.isAway = !header.isAway
  if (header.isAway) header.timeline.play()
  else header.timeline.reverse()
}
