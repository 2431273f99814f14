// Plays the animations that components of external packages request. Each request becomes one timeline.
import type { Animator } from '../../features/animations'
import { clearStyles } from '../../features/animations/clearStyles'
import { Timeline } from '../../features/animations/timeline'
import { elementsOf, partsNamed, type References } from './parts'

type Params = Record<string, unknown>
type Given<T> = T | (() => T)
const resolved = (params: Given<Params> = {}): Params => (typeof params === 'function' ? params() : params)

export interface Entry {
  /** The parts to animate. A transition has those that disappear and those that appear. */
  refNames: References | { readonly sourceRefs: References; readonly destRefs: References }
  animationName: string
  duration?: number | undefined
  delay?: number | undefined
  params?: Given<Params> | undefined
  position?: number | string | undefined
}
/** If the code that plays animations could not be loaded, there is no timeline. */
type Listener = (timeline?: Timeline) => void
export type Listeners = Partial<
  Record<'onInit' | 'onStart' | 'onComplete' | 'onReverseComplete' | 'onInterrupt', Listener | undefined>
>
export interface Request {
  comp: any
  id: string
  animations: readonly Entry[]
  callbacks: Listeners
  params?: Given<Params> | undefined
}

interface Moved extends Entry {
  parts: readonly unknown[]
  coming: readonly unknown[] | undefined
}
function withParts(comp: any, entry: Entry): Moved {
  const { refNames } = entry
  if (!(typeof refNames === 'object' && 'destRefs' in refNames))
    return { ...entry, parts: partsNamed(comp, refNames as References), coming: undefined }
  return { ...entry, parts: partsNamed(comp, refNames.sourceRefs), coming: partsNamed(comp, refNames.destRefs) }
}
/** Parts that are components don't render while they are animated. */
function tell(parts: Iterable<any>, message: 'animationStarted' | 'animationEnded'): void {
  for (const part of parts) if (part.isAnimatable) part[message]()
}

const CLEAR = 'BaseClear'
function clear({ parts, params }: Moved): void {
  const { props, parentProps } = resolved(params) as Record<string, string>
  const elements = elementsOf(parts)
  clearStyles(elements, props)
  clearStyles([...new Set(elements.flatMap(({ parentElement }) => parentElement ?? []))], parentProps)
}

/** The animations that play, by id. */
interface Running {
  set(id: string, timeline: Timeline): unknown
  delete(id: string): unknown
}

/** Whether the visitor prefers less motion. Then only the end of each animation is shown. */
const isCalm = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches

function start(animator: Animator, live: Running, request: Request): void {
  const { comp, id, animations, callbacks } = request
  const {
    suppressReactRendering: isHeld = true,
    forgetSequenceOnComplete: isForgotten = true,
    paused,
    ...repeats
  } = resolved(request.params)
  const moved = animations.map(entry => withParts(comp, entry))
  const held = new Set(isHeld ? moved.flatMap(({ parts, coming = [] }) => [...parts, ...coming]) : [])
  const end =
    (name: keyof Listeners) =>
    (timeline: Timeline): void => {
      if (isForgotten) live.delete(id)
      moved.filter(({ animationName }) => animationName === CLEAR).forEach(clear)
      tell(held, 'animationEnded')
      callbacks[name]?.(timeline)
    }
  const still = isCalm() ? { duration: 0, delay: 0 } : {}
  const listeners = {
    ...(callbacks.onStart && { onStart: callbacks.onStart }),
    onComplete: end('onComplete'),
    onReverseComplete: end('onReverseComplete'),
    onInterrupt: end('onInterrupt'),
  }
  const timeline = new Timeline(listeners, isCalm() ? {} : repeats)
  for (const { parts, coming, animationName: name, duration, delay, params, position } of moved) {
    if (name === CLEAR) continue
    const wish = { name, duration, delay, params: resolved(params), ...still }
    const elements = elementsOf(parts)
    const tracks = coming
      ? animator.tracksOfChange(elements, elementsOf(coming), wish)
      : animator.tracksOf(elements, wish)
    timeline.add(tracks, position)
  }
  if (!paused) timeline.play()
  live.set(id, timeline)
  callbacks.onInit?.(timeline)
  tell(held, 'animationStarted')
}

/** Starts all waiting requests, the last one first. */
export function startAll(
  animator: Animator,
  requests: Request[],
  live: Running,
  { isBusy = () => false, isDebugMode }: { isBusy?: () => boolean; isDebugMode?: boolean | undefined },
): void {
  while (requests.length && !isBusy()) {
    try {
      start(animator, live, requests.pop()!)
    } catch (error) {
      if (isDebugMode) throw error
      reportError(error)
    }
  }
}
