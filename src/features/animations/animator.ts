// Plays animations by their names. What can't be played, moves nothing and hides nothing: whoever waits for its end is
// told.
import { own } from '../../helpers/records'
import { definitionsFor, transitions } from './definitions'
import { withDefaults, type AnimationProperties, type Schema } from './definitions/definition'
import { presets } from './presets'
import { placeFor, Timeline, type Callbacks, type Repeats, type Track } from './timeline'
import { mismatches } from './validate'

export interface Wish {
  name: string
  /** In seconds. */
  duration?: number | undefined
  delay?: number | undefined
  params?: Record<string, unknown> | undefined
}
export interface PlayOptions extends Callbacks {
  isPaused?: boolean
}
export interface Step {
  wish: Wish
  elements: readonly HTMLElement[]
  /** Those that come while the others go. */
  coming?: readonly HTMLElement[] | undefined
  /** Seconds from the beginning, or from the end of the steps before it: "-=0.5". */
  position?: number | string | undefined
}

function isPlayable(
  name: string,
  known: { properties: AnimationProperties } | undefined,
  values: Record<string, unknown>,
): boolean {
  if (!known) {
    console.error(`No such animation "${name}"`)
    return false
  }
  const wrong = mismatches(known.properties.schema ?? ({} as Schema), values)
  for (const { key, value, expected } of wrong)
    console.error(`The animation "${name}" can't use ${key} ${value}. It takes`, expected)
  return !wrong.length
}

export class Animator {
  constructor(private readonly isMobileView: boolean) {}

  /** Starts at once, unless it shall wait or follow the scroll. */
  animate(elements: readonly HTMLElement[], wish: Wish, { isPaused, ...callbacks }: PlayOptions = {}): Timeline {
    return new Timeline(this.tracksOf(elements, wish), callbacks, isPaused)
  }

  tracksOf(elements: readonly HTMLElement[], { name, duration = 0, delay = 0, params = {} }: Wish): Track[] {
    const definition = own(definitionsFor(this.isMobileView), name)
    if (!isPlayable(name, definition, { duration, delay, ...params })) return []
    const completed = withDefaults(definition!.properties.schema, params)
    return elements.flatMap(element =>
      definition!
        .movements({ element, duration, delay, params: completed })
        .map(movement => ({ element, ...movement })),
    )
  }

  /** The first elements go, the others come. */
  transition(
    source: readonly HTMLElement[],
    destination: readonly HTMLElement[],
    wish: Wish,
    callbacks: Callbacks = {},
  ): Timeline {
    return new Timeline(this.tracksOfChange(source, destination, wish), callbacks)
  }

  /** Without any tracks whoever waits for the end hears of it at once. */
  private tracksOfChange(
    source: readonly HTMLElement[],
    destination: readonly HTMLElement[],
    { name, duration = 0, delay = 0, params = {} }: Wish,
  ): readonly Track[] {
    const change = own(transitions, name)
    if (!isPlayable(name, change, { duration, delay, ...params })) return []
    const completed = withDefaults(change!.properties.schema, params)
    return change!.tracks({ source, destination, duration, delay, params: completed })
  }

  /** Several animations as one, each after the others unless it says when. */
  sequence(steps: readonly Step[], { isPaused, repeat, repeatDelay, yoyo, ...callbacks }: PlayOptions & Repeats = {}) {
    const tracks: Track[] = []
    for (const { wish, elements, coming, position } of steps) {
      const start = placeFor(tracks, position)
      const added = coming ? this.tracksOfChange(elements, coming, wish) : this.tracksOf(elements, wish)
      tracks.push(...added.map(track => ({ ...track, start: start + track.start })))
    }
    return new Timeline(tracks, callbacks, isPaused, { repeat, repeatDelay, yoyo })
  }
}

/** With what the editor would have set. */
export function completed({ name, duration, delay, params = {} }: Wish): Wish {
  const { duration: usual, delay: wait, ...others } = own(presets, name) ?? { duration: 0, delay: 0 }
  return { name, duration: duration ?? usual, delay: delay ?? wait, params: { ...others, ...params } }
}
