// Turns movements that pass into animations of the browser, one for each property of each element.
import { pick } from 'es-toolkit'
import { type Frame, type PropertyName, properties } from './frames'
import { framesOf, type Segment, withEnds } from './keyframes'
import type { Clock } from './scrollClocks'
import { lengthOf, SHORTEST, type Track } from './tracks'

interface Whole {
  /** In seconds. */
  length: number
  clock: Clock | undefined
}

const names = Object.keys(properties) as PropertyName[]
const neutral: Frame = {
  ...{ opacity: 1, x: 0, y: 0, scaleX: 1, scaleY: 1, rotation: 0, rotationX: 0, rotationY: 0, rotationZ: 0 },
  ...{ size: 1, z: 0, skewX: 0, skewY: 0, blur: 0, clipPath: 'none', isHidden: false },
}

export function partsOf(tracks: readonly Track[], whole: Whole): Animation[] {
  const elements = new Map<HTMLElement, Track[]>()
  for (const track of tracks) {
    const element = track.element as HTMLElement
    elements.set(element, [...(elements.get(element) ?? []), track])
  }
  // All elements are read before the first one moves. Otherwise, the browser would compute styles again for each of them.
  const starts = [...elements].flatMap(([element, own]) => {
    const segments = withEnds(own, neutral)
    return names.flatMap(name => {
      const moving = segments.filter(({ from, to }) =>
        properties[name].fields.some(field => field in from || field in to),
      )
      return moving.length && 'animate' in element ? [partOf(element, name, moving, whole)] : []
    })
  })
  return starts.map(start => start())
}

function partOf(
  element: HTMLElement,
  name: PropertyName,
  segments: readonly Segment[],
  { length, clock }: Whole,
): () => Animation {
  const { fields, css } = properties[name]
  const moved = fields.filter(field => segments.some(({ from, to }) => field in from || field in to))
  const others = passing(element, name)
  const own = name === 'transform' ? ownTransform(element, others.length > 0) : ''
  const isGiven = moved.some(field => field in segments[0]!.from)

  const start = clock ? 0 : segments[0]!.start
  const duration = (clock ? length : lengthOf(segments)) - start || SHORTEST
  const frames = framesOf(
    segments.map(one => ({ ...one, start: one.start - start })),
    { length: duration, fields: moved, styleOf: frame => ({ [name]: css(frame, own) }), atRest: pick(neutral, moved) },
  )
  const [first, last] = [frames[0]!, frames.at(-1)!]
  // Firefox and Safari forget the ease of a frame that says nothing else. So a single movement has it as a whole.
  const { easing = 'linear' } = frames.length === 2 ? first : {}
  if (frames.length === 2) delete first.easing
  // Where a frame says nothing, the browser takes what it finds there: the opacity that a timeline gives meanwhile, or
  // the look of a movement that this one follows.
  if (isWhole(first) || (!isGiven && (name !== 'transform' || others.length))) delete first[name]
  if (isWhole(last)) delete last[name]
  const end: Frame = Object.assign({}, ...segments.map(({ to }) => to))
  const isAtRest = moved.every(field => !(field in neutral) || end[field] === neutral[field])
  const stays = !isAtRest || (!isGiven && others.length > 0)
  const timing: KeyframeAnimationOptions = {
    id: name,
    easing,
    delay: start * 1000,
    duration: duration * 1000,
    endDelay: Math.max(0, length - start - duration) * 1000,
    fill: clock || (isGiven && stays) ? 'both' : isGiven ? 'backwards' : stays ? 'forwards' : 'none',
    ...clock,
  }
  return () => {
    // What says where it begins has no use for the others. They end in their time.
    if (isGiven && !clock) for (const { effect } of others) (effect as KeyframeEffect).target = null
    return element.animate(frames, timing)
  }
}
const isWhole = ({ opacity }: Keyframe): boolean => opacity === '1'

/** What passes over an element by this property, or has left its last look there. What rests, such as a header, stays. */
const passing = (element: Element, name: PropertyName): Animation[] =>
  element.getAnimations().filter(({ id, playState }) => id === name && playState !== 'paused')
/** Rules of the page may turn a component. What the browser computes also has what passes over it. */
const ownTransform = (element: HTMLElement, isMoving: boolean): string =>
  (isMoving ? element.style : getComputedStyle(element)).transform.replace('none', '')
