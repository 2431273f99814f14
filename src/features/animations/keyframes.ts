// Turns movements into animations of the browser: one for each property of each element.
import { pick } from 'es-toolkit'
import { easeOf, timingOf } from './eases'
import { type Frame, type Goal, type PropertyName, properties } from './frames'
import type { Track } from './timeline'

interface Segment extends Omit<Track, 'element' | 'to'> {
  from: Frame
  to: Frame
}
/** An element without the movements: as it could be seen when they began, and as its own styles have it. */
export interface Look {
  seen: Frame
  own: Frame
}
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

/** In their order, with the values to which they lead. What only has a beginning ends with the element's own look. */
function withEnds(tracks: readonly Track[], { seen, own }: Look): Segment[] {
  const now: Frame = {}
  return [...tracks]
    .sort((one, other) => one.start - other.start)
    .map(({ element: _, from = {}, to = {}, ...track }) => {
      const fields = Object.keys({ ...from, ...to }) as (keyof Frame)[]
      const endOf = (field: keyof Frame): unknown => {
        const goal = (to as Goal)[field]
        if (typeof goal === 'function') return goal(Number(from[field] ?? now[field] ?? seen[field] ?? 0))
        return goal ?? own[field] ?? seen[field]
      }
      const ends = fields.flatMap(field => {
        const end = endOf(field)
        return end === undefined ? [] : [[field, end]]
      })
      const complete: Frame = Object.fromEntries(ends)
      Object.assign(now, complete)
      return { ...track, from, to: complete }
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
    // Only the browser knows what lies between two frames, or is added to the element's own.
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

interface Shape {
  length: number
  fields: readonly (keyof Frame)[]
  styleOf(frame: Frame): Keyframe
  seen: Frame
}
function framesOf(segments: readonly Segment[], shape: Shape): Keyframe[] {
  const { length: whole, styleOf, seen } = shape
  if (segments.some(({ start }, at) => at > 0 && start < segments[at - 1]!.start + segments[at - 1]!.duration)) {
    return sampled(segments, shape)
  }
  const offset = (time: number): number => Math.min(Math.max(time / whole, 0), 1)
  const frames: Keyframe[] = []
  const around = surroundings(segments)
  // The end of one movement is the start of the next.
  let last = seen
  for (const { from, to, start, duration, ease, easeParams } of segments) {
    const begin: Frame = { ...last, ...from }
    const end: Frame = { ...last, ...to }
    if (!frames.length && start > 0) frames.push({ offset: 0, ...styleOf({ ...around, ...begin }) })
    frames.push({ offset: offset(start), easing: easingOf(ease, easeParams), ...styleOf({ ...around, ...begin }) })
    frames.push({ offset: offset(start + duration), ...styleOf({ ...around, ...end }) })
    last = end
  }
  const final = frames.at(-1)!
  if (final.offset! < 1) frames.push({ ...final, offset: 1 })
  return frames
}

/** Chrome before 113 and Safari before 17.2 would refuse the whole animation. They get a similar ease. */
function easingOf(name = 'none', params?: readonly number[]): string {
  const timing = timingOf(name, params)
  if (CSS.supports('transition-timing-function', timing)) return timing
  return /inout/i.test(name) ? 'ease-in-out' : /\.(?:ease)?in/i.test(name) ? 'ease-in' : 'ease-out'
}

/** The perspective and the pivot hold for all movements of an element, even if only one of them names them. */
function surroundings(segments: readonly Segment[]): Frame {
  const all: Frame = Object.assign({}, ...segments.flatMap(({ from, to }) => [to, from]))
  return pick(all, ['perspective', 'pivotX', 'pivotY', 'pivotZ'])
}

const FRAMES_PER_SECOND = 30

/** Computes the frames one by one. Movements of the same property that overlap can't be keyframes of one animation. */
function sampled(segments: readonly Segment[], { length: whole, fields, styleOf, seen }: Shape): Keyframe[] {
  const count = Math.ceil(whole * FRAMES_PER_SECOND)
  const around = { ...seen, ...surroundings(segments) }
  const valueAt = (field: keyof Frame, time: number): number => {
    const own = segments.filter(({ from, to }) => field in from || field in to)
    let value = Number(own[0]?.from[field] ?? around[field] ?? 0)
    for (const { from, to, start, duration, ease, easeParams } of own) {
      if (time < start) break
      const [begin, end] = [Number(from[field] ?? value), Number(to[field] ?? 0)]
      value = begin + (end - begin) * easeOf(ease, easeParams)(duration ? Math.min((time - start) / duration, 1) : 1)
    }
    return value
  }
  return Array.from({ length: count + 1 }, (_, at) => {
    const time = (at / count) * whole
    const frame = Object.fromEntries(fields.map(field => [field, valueAt(field, time)])) as Frame
    return { offset: at / count, ...styleOf(frame) }
  })
}
