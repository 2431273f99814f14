// Plays animations by their names. What can't be played, moves nothing and hides nothing: whoever waits for its end is
// told.
import { own } from '../../helpers/records'
import { definitionsFor, transitions } from './definitions'
import { withDefaults, type AnimationProperties, type Schema } from './definitions/definition'
import { presets } from './presets'
import { Timeline, type Callbacks, type Track } from './timeline'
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
    { name, duration = 0, delay = 0, params = {} }: Wish,
    callbacks: Callbacks = {},
  ): Timeline {
    const known = own(transitions, name)
    const isKnown = isPlayable(name, known, { duration, delay, ...params })
    // Whoever waits for the end hears of it at once.
    const tracks = isKnown
      ? known!.tracks({ source, destination, duration, delay, params: withDefaults(known!.properties.schema, params) })
      : []
    return new Timeline(tracks, callbacks)
  }
}

/** With what the editor would have set. */
export function completed({ name, duration, delay, params = {} }: Wish): Wish {
  const { duration: usual, delay: wait, ...others } = own(presets, name) ?? { duration: 0, delay: 0 }
  return { name, duration: duration ?? usual, delay: delay ?? wait, params: { ...others, ...params } }
}
