// Headers that disappear while the visitor scrolls down, and return when he scrolls up: either at once after a certain
// distance, or step by step with each scroll.
import { own } from '../../helpers/records'
import type { Animator } from './animator'
import { headerMoves, WAY_BACK } from './headerMoves'
import { Passage } from './passage'

export interface Scroll {
  y: number
  step: number
  /** The distance since the direction last changed. It is negative on the way up. */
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
  passage: Passage
  element: HTMLElement
  name: string
  isAway: boolean
  follow(scroll: Scroll): void
  /** Shows the header, because one of its elements got the focus. */
  comeBack(): void
}

/** Animations that aren't in this table never start by themselves. */
const moves = {
  ...headerMoves,
  HeaderFadeOutCustom: headerMoves.HeaderFadeOut,
  HeaderMoveCustom: headerMoves.HeaderHideToTop,
}

/** After each layout there is a new follower, as the header's height may change. It takes over the former progress. */
export function followHeader(
  { name, duration = own(moves, name)?.duration ?? 0.25, delay = 0, params }: Wish,
  element: HTMLElement,
  { isScrubbed, animator, former }: { isScrubbed: boolean; animator: Animator; former: HeaderFollower | undefined },
): () => HeaderFollower {
  const height = element.offsetHeight
  const all = { compMeasures: { height }, ...params }
  const tracks = animator.tracksOf([element], { name, duration, delay, params: all })
  const { progress = 0 } = former?.passage ?? {}
  return () => {
    const passage = new Passage(tracks, {}, { isPaused: true })
    const header: HeaderFollower = {
      passage,
      element,
      name,
      isAway: former?.isAway ?? false,
      follow: isScrubbed ? ({ step }) => scrub(header, step, height) : scroll => turn(header, wayOf(scroll)),
      comeBack: () => (isScrubbed ? passage.seek(0) : turn(header, -Infinity)),
    }
    if (progress) passage.seek(progress)
    // The browser reports the direction of an animation one frame late, so the header's own word counts.
    if (isScrubbed) return header
    if (header.isAway && progress < 1) passage.play()
    else if (!header.isAway && progress > 0) passage.reverse()
    return header
  }
}

/** At the top of the page the header always returns, even after a short way up. */
const wayOf = ({ y, distance }: Scroll): number => (y ? distance : -Infinity)

function scrub({ passage, element }: HeaderFollower, step: number, height: number): void {
  if (height && step && !(step > 0 && hasOpenList(element))) passage.seek(passage.progress + step / height / 2)
}

function turn(header: HeaderFollower, distance: number): void {
  const wayDown = own(moves, header.name)?.distance ?? Infinity
  if (header.isAway ? distance >= -WAY_BACK : distance <= wayDown || hasOpenList(header.element)) return
  header.isAway = !header.isAway
  if (header.isAway) header.passage.play()
  else header.passage.reverse()
}

/** The list of a menu, or a popover, would go on hanging into the window, without the header. */
const hasOpenList = (element: HTMLElement): boolean =>
  Boolean(element.querySelector('[aria-expanded="true"],[data-is-open="true"]'))
