// Plays animations by name. An unknown name or wrong parameters move and hide nothing, and the callbacks are called at
// once.
import { own } from '../../helpers/records'
import { definitionsFor, transitions } from './definitions'
import { type AnimationProperties, type Definition, type Schema, withDefaults } from './definitions/definition'
import { Passage, type PassageCallbacks } from './passage'
import { presets } from './presets'
import { clipSides } from './sides'
import type { Track } from './tracks'
import { mismatches } from './validate'

export interface Wish {
  name: string
  /** Times are in seconds. */
  duration?: number | undefined
  delay?: number | undefined
  params?: Record<string, unknown> | undefined
}
export type PlayOptions = PassageCallbacks & { isPaused?: boolean }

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
  animate(elements: readonly HTMLElement[], wish: Wish, options: PlayOptions = {}): Passage {
    return this.play(this.tracksOf(elements, wish), options)
  }
  play(tracks: readonly Track[], options: PlayOptions = {}): Passage {
    if (options.isPaused) return new Passage(tracks, options, options)
    const release = clipSides()
    try {
      const passage = new Passage(tracks, options)
      void passage.settled.then(release)
      return passage
    } catch (error) {
      release()
      throw error
    }
  }

  tracksOf(elements: readonly HTMLElement[], { name, duration = 0, delay = 0, params = {} }: Wish): Track[] {
    const definition = own(definitionsFor(this.isMobileView), name) ?? own(this.more, name)
    if (!isPlayable(name, definition, { duration, delay, ...params })) return []
    const { schema, groups = [] } = definition!.properties
    const passes = groups.includes('entrance')
    return elements.flatMap(element =>
      definition!
        .movements({ element, duration, delay, params: withDefaults(schema, params) })
        .map(movement => ({ element, passes, ...movement })),
    )
  }

  /** Plays a transition in which the first elements disappear and the others appear. */
  transition(
    source: readonly HTMLElement[],
    destination: readonly HTMLElement[],
    wish: Wish,
    callbacks: PassageCallbacks = {},
  ): Passage {
    return new Passage(this.tracksOfChange(source, destination, wish), callbacks)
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
}

/** Adds the editor's usual parameters where the wish has none. */
export function completed({ name, duration, delay, params = {} }: Wish): Wish {
  const { duration: usual, delay: wait, ...others } = own(presets, name) ?? { duration: 0, delay: 0 }
  return { name, duration: duration ?? usual, delay: delay ?? wait, params: { ...others, ...params } }
}
