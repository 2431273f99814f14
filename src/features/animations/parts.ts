// Turns movements into animations of the browser, one for each property of each element, and sees to it that those of
// several timelines get along.
import { pick } from 'es-toolkit'
import { type Frame, type PropertyName, properties } from './frames'
import { framesOf, type Look, type Segment, withEnds } from './keyframes'
import type { Track } from './timeline'

export interface Run {
  /** The length of one run, in seconds. */
  length: number
  /** The time from which the run goes on. */
  time: number
  /** How it is repeated, or followed by the scroll position. */
  timing: KeyframeAnimationOptions
}
/** The movement of one property. */
export interface Part {
  element: HTMLElement
  property: PropertyName
  frames: Keyframe[]
  /** Works out the frames anew, once `seen` has changed. */
  build(): Keyframe[]
  seen: Frame
  animation: Animation
  /** The element's `transform` without movements. Those in 3D follow it. */
  own: string
  /** What it changes. The property may have other fields. */
  moved: readonly (keyof Frame)[]
}
/** The browser doesn't play animations of no length. */
export const SHORTEST = 0.001

const names = Object.keys(properties) as PropertyName[]
const neutral: Frame = {
  ...{ opacity: 1, x: 0, y: 0, scaleX: 1, scaleY: 1, rotation: 0, rotationX: 0, rotationY: 0, rotationZ: 0 },
  ...{ size: 1, z: 0, skewX: 0, skewY: 0, blur: 0, clipPath: 'none', isHidden: false },
}
const readLook = (style: CSSStyleDeclaration, wanted = names): Frame =>
  Object.assign({}, ...wanted.map(name => style[name] && properties[name].read?.(style[name])))
/** Styles are only computed for those whose beginning isn't given. */
function lookOf(element: HTMLElement, tracks: readonly Track[]): Look {
  const own = { ...neutral, ...readLook(element.style, ['opacity', 'translate', 'scale', 'rotate']) }
  const isGiven = tracks.every(({ from = {}, to = {} }) => Object.keys(to).every(field => field in from))
  const isSized = tracks.some(({ from = {} }) => 'width' in from || 'height' in from)
  return isGiven && !isSized ? { seen: own, own } : { seen: { ...own, ...readLook(getComputedStyle(element)) }, own }
}

/** `looks` holds what is known of the elements since the movements first began. */
export function partsOf(tracks: readonly Track[], looks: Map<Element, Look>, run: Run): Part[] {
  const elements = new Map<HTMLElement, Track[]>()
  for (const track of tracks) {
    const element = track.element as HTMLElement
    elements.set(element, [...(elements.get(element) ?? []), track])
  }
  for (const [element, own] of elements) if (!looks.has(element)) looks.set(element, lookOf(element, own))
  return [...elements].flatMap(([element, own]) => {
    const segments = withEnds(own, looks.get(element)!)
    return names.flatMap(property => {
      const { fields } = properties[property]
      const moving = segments.filter(({ from, to }) => fields.some(field => field in from || field in to))
      return moving.length && 'animate' in element
        ? [partOf(element, property, { segments: moving, seen: looks.get(element)!.seen, run })]
        : []
    })
  })
}

interface Moving {
  segments: readonly Segment[]
  seen: Frame
  run: Run
}
function partOf(element: HTMLElement, property: PropertyName, { segments, seen, run }: Moving): Part {
  const { fields, css } = properties[property]
  const { start, from } = segments[0]!
  const hasBegun = run.time > start
  const isGiven = fields.some(field => field in from)
  // Until it begins, a movement shows only the beginning that it names. Repeated ones would wait only once.
  const isHeld = isGiven || hasBegun || run.timing.iterations !== 1 || Boolean(run.timing.timeline)
  const wait = isHeld ? 0 : start
  const length = Math.max(run.length - wait, SHORTEST)
  const own = property === 'transform' ? ownTransform(element) : ''
  const placed = wait ? segments.map(one => ({ ...one, start: one.start - wait })) : segments
  const styleOf = (frame: Frame): Keyframe => ({ [property]: `${own} ${css(frame)}`.trim() })
  const build = (): Keyframe[] => framesOf(placed, { length, fields, styleOf, seen: pick(seen, [...fields]) })
  const frames = build()
  // What can be seen then is known only to the browser.
  const isUnknown = (): boolean =>
    property === 'transform' ? isTurning(element) || Boolean(turnedBefore(element)) : wait > 0
  if (!isGiven && !hasBegun && isUnknown()) delete frames[0]![property]
  const timing: KeyframeAnimationOptions = {
    ...run.timing,
    duration: length * 1000,
    delay: wait * 1000,
    fill: isHeld ? 'both' : 'forwards',
  }
  const moved = fields.filter(field => segments.some(({ from, to }) => field in from || field in to))
  const animation = element.animate(frames, timing)
  const part = { element, property, frames, build, seen, animation, own, moved }
  if (!run.timing.timeline) takeOver(part, wait > 0 || property === 'transform')
  return part
}

/** The parts that move each element. */
const moving = new WeakMap<Element, readonly Part[]>()
/** Whether another movement has taken a part's place. */
export const hasGivenWay = ({ animation }: Part): boolean => !(animation.effect as KeyframeEffect | null)?.target
/**
 * Who was asked last has the last word: an earlier movement that takes longer would undo what this one leaves. It goes on
 * without the element, so its timeline ends in time. One that is still needed, for what can be seen, stays.
 */
function takeOver(part: Part, isNeeded: boolean): void {
  const earlier = (moving.get(part.element) ?? []).filter(
    one => one.animation.playState !== 'idle' && !hasGivenWay(one),
  )
  moving.set(part.element, [...earlier, part])
  if (isNeeded) return
  for (const { property, moved, animation } of earlier) {
    if (property !== part.property || !moved.some(field => part.moved.includes(field))) continue
    const effect = animation.effect as KeyframeEffect
    effect.target = null
  }
}

/** One may move an element sideways, and another one up and down. What still goes on keeps what the other one has left. */
function keepBeside({ element, property, moved }: Part): void {
  if (!properties[property].read) return
  const left = pick({ ...neutral, ...readLook(element.style, [property]) }, [...moved])
  for (const other of moving.get(element) ?? []) {
    const isBeside = other.property === property && !other.moved.some(field => moved.includes(field))
    if (!isBeside || hasGivenWay(other) || other.animation.playState === 'idle') continue
    Object.assign(other.seen, left)
    other.frames = other.build()
    const effect = other.animation.effect as KeyframeEffect
    effect.setKeyframes(other.frames)
  }
}

/** What movements in 3D have left on elements, and the `transform` that these had before. */
const turned = new WeakMap<Element, { left: string; own: string }>()
const turnedBefore = (element: HTMLElement) => {
  const known = turned.get(element)
  return known?.left && known.left === element.style.transform ? known : undefined
}
function ownTransform(element: HTMLElement): string {
  const { transform } = isTurning(element) ? element.style : getComputedStyle(element)
  return (turnedBefore(element)?.own ?? transform).replace('none', '')
}

/** From a standing component, a movement in 3D is another one if the browser finds its beginning. */
const isTurning = (element: HTMLElement): boolean =>
  element.getAnimations().some(({ effect }) => (effect as KeyframeEffect).getKeyframes().some(one => one['transform']))

/** Leaves what can be seen of a movement as a style of the element. */
export function leaveLook(part: Part): void {
  if (hasGivenWay(part)) return
  const { element, property, frames, animation, own } = part
  const { style } = element
  const { progress } = animation.effect!.getComputedTiming()
  if (typeof progress !== 'number') return
  const last = frames.findLast(({ offset }) => offset! <= progress + 1e-6)!
  const isBetween = last !== frames.at(-1) && last.offset! < progress - 1e-6
  try {
    // Only the browser knows what lies between two frames, or after the element's own `transform`.
    if (isBetween || property === 'transform') animation.commitStyles()
    else style[property] = String(last[property] ?? style[property])
  } catch {
    // It knows nothing of elements that aren't drawn.
    style[property] = String(last[property] ?? style[property])
  }
  const { none } = properties[property]
  if (style[property] === none || style[property] === 'inherit') style[property] = ''
  if (property === 'transform') turned.set(element, { left: style.transform, own })
  keepBeside(part)
}
