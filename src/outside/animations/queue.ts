// Plays the animations that components of external packages request. Each request becomes one sequence.
import type { AnimationsInstance } from './instance'
import { elementsOf, partsNamed, type References } from './parts'
import type { Played } from './played'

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
type Listener = (sequence: Played) => void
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

/** The animations that play, by id. */
interface Running {
  set(id: string, sequence: Played): unknown
  delete(id: string): unknown
}

/** Whether the visitor prefers less motion. Then only the end of each animation is shown. */
const isCalm = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches

function start(engine: AnimationsInstance, live: Running, request: Request): void {
  const { comp, id, animations, callbacks } = request
  const {
    suppressReactRendering: isHeld = true,
    forgetSequenceOnComplete: isForgotten = true,
    ...options
  } = resolved(request.params)
  const moved = animations.map(entry => withParts(comp, entry))
  const held = new Set(isHeld ? moved.flatMap(({ parts, coming = [] }) => [...parts, ...coming]) : [])
  const end =
    (name: keyof Listeners): Listener =>
    sequence => {
      if (isForgotten) live.delete(id)
      tell(held, 'animationEnded')
      callbacks[name]?.(sequence)
    }
  const listeners = {
    ...(callbacks.onStart && { onStart: callbacks.onStart }),
    onComplete: end('onComplete'),
    onReverseComplete: end('onReverseComplete'),
    onInterrupt: end('onInterrupt'),
  }
  const whole = engine.sequence({ ...(isCalm() ? { paused: options['paused'] } : options), callbacks: listeners })
  for (const { parts, coming, animationName: name, duration, delay, params, position } of moved) {
    const elements = elementsOf(parts)
    const times = isCalm() ? ([0, 0] as const) : ([duration, delay] as const)
    const animation = coming
      ? engine.transition(name, elements, elementsOf(coming), ...times, resolved(params))
      : engine.animate(name, elements, ...times, resolved(params))
    whole.add(animation, position)
  }
  live.set(id, whole.get())
  callbacks.onInit?.(whole.get())
  tell(held, 'animationStarted')
  // Newcomers must not be seen before they come in.
  whole.get().begin()
}

/** Starts all waiting requests, the last one first. */
export function startAll(
  engine: AnimationsInstance,
  requests: Request[],
  live: Running,
  { isBusy = () => false, isDebugMode }: { isBusy?: () => boolean; isDebugMode?: boolean | undefined },
): void {
  while (requests.length && !isBusy()) {
    try {
      start(engine, live, requests.pop()!)
    } catch (error) {
      if (isDebugMode) throw error
      reportError(error)
    }
  }
}
