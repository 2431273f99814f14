// Plays animations by name. An unknown name or wrong parameters move and hide nothing, and the callbacks are called at
// once.
import { own } from '../../helpers/records'
import { definitionsFor, transitions } from './definitions'
import { type AnimationProperties, type Definition, type Schema, withDefaults } from './definitions/definition'
import { presets } from './presets'
import { clipSides } from './sides'
import { type Callbacks, type Playing, placeFor, Timeline, type Track } from './timeline'
import { mismatches } from './validate'

export interface Wish {
  name: string
  /** Times are in seconds. */
  duration?: number | undefined
  delay?: number | undefined
  params?: Record<string, unknown> | undefined
}
export type PlayOptions = Callbacks & Playing
interface Step {
  wish: Wish
  elements: readonly HTMLElement[]
  /** For a transition, the elements that appear while `elements` disappear. */
  coming?: readonly HTMLElement[] | undefined
  /** When the step starts: a time in seconds, or a distance from the end of the steps before it, like "-=0.5". */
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
  constructor(
    private readonly isMobileView: boolean,
    /** Definitions besides the usual ones. */
    private readonly more: Readonly<Record<string, Definition>> = {},
  ) {}

  /** Plays an animation at once, unless `isPaused` is set. */
  animate(elements: readonly HTMLElement[], wish: Wish, options: PlayOptions = {}): Timeline {
    const tracks = this.tracksOf(elements, wish)
    if (options.isPaused) return new Timeline(tracks, options, options)
    const release = clipSides()
    try {
      const timeline = new Timeline(tracks, options, options)
      void timeline.settled.then(release)
      return timeline
    } catch (error) {
      release()
      throw error
    }
  }

  tracksOf(elements: readonly HTMLElement[], { name, duration = 0, delay = 0, params = {} }: Wish): Track[] {
    const definition = own(definitionsFor(this.isMobileView), name) ?? own(this.more, name)
    if (!isPlayable(name, definition, { duration, delay, ...params })) return []
    const completed = withDefaults(definition!.properties.schema, params)
    return elements.flatMap(element =>
      definition!
        .movements({ element, duration, delay, params: completed })
        .map(movement => ({ element, ...movement })),
    )
  }

  /** Plays a transition in which the first elements disappear and the others appear. */
  transition(
    source: readonly HTMLElement[],
    destination: readonly HTMLElement[],
    wish: Wish,
    callbacks: Callbacks = {},
  ): Timeline {
    return new Timeline(this.tracksOfChange(source, destination, wish), callbacks)
  }

  tracksOfChange(
    source: readonly HTMLElement[],
    destination: readonly HTMLElement[],
    { name, duration = 0, delay = 0, params = {} }: Wish,
  ): readonly Track[] {
    const change = own(transitions, name)
    if (!isPlayable(name, change, { duration, delay, ...params })) return []
    const completed = withDefaults(change!.properties.schema, params)
    return change!.tracks({ source, destination, duration, delay, params: completed })
  }

  /** Plays several animations as one timeline. Each starts at the end of the others, unless it has a position. */
  sequence(steps: readonly Step[], options: PlayOptions = {}): Timeline {
    const tracks: Track[] = []
    for (const { wish, elements, coming, position } of steps) {
      const start = placeFor(tracks, position)
      const added = coming ? this.tracksOfChange(elements, coming, wish) : this.tracksOf(elements, wish)
      tracks.push(...added.map(track => ({ ...track, start: start + track.start })))
    }
    return new Timeline(tracks, options, options)
  }
}

/** Adds the editor's usual parameters where the wish has none. */
export function completed({ name, duration, delay, params = {} }: Wish): Wish {
  const { duration: usual, delay: wait, ...others } = own(presets, name) ?? { duration: 0, delay: 0 }
  return { name, duration: duration ?? usual, delay: delay ?? wait, params: { ...others, ...params } }
}
