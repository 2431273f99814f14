// Sounds by the ids of the components that play them.
import { mapValues, value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { callback, input, kept } from '../../view-model/input/inputModel'
import type { ComponentProps, SiteProps } from '../../view-model/props/rows'
import { isInSSR } from '../../view-model/site/site'
import { compTypes } from '../../view-model/structure/structure'

interface SoundOptions {
  id: string
  url: string
  /** The volume from 0 to 100. */
  volume?: number
  loop?: boolean
}
const sounds = kept(() => new Map<string, HTMLAudioElement>())

/** Creates a component's sound, which replaces its previous one. */
const createSound = callback(
  (site, { id, url, volume = 100, loop = false }: SoundOptions): HTMLAudioElement | false => {
    const document = site.$read(isInSSR) ? undefined : site.$read(windowObject)?.document
    if (!document) return false
    site.$read(sounds).get(id)?.pause()
    const sound = Object.assign(document.createElement('audio'), {
      src: url,
      loop,
      volume: Math.min(Math.max(volume / 100, 0), 1),
    })
    site.$read(sounds).set(id, sound)
    return sound
  },
)

const audio = input('AudioAspect')
const BREATH = 1000
const triedAgain = new WeakSet<HTMLAudioElement>()
/** Loads a failed sound once more, and goes on from where it was. Returns false if that was already tried. */
const loadAgain = callback((site, id: string): boolean => {
  const sound = site.$read(sounds).get(id)
  if (!sound || triedAgain.has(sound)) {
    site.setSoundManagerOnResetup(false)
    console.error(`The sound of the component "${id}" can't be played. Its address: ${sound?.src}`)
    return false
  }
  triedAgain.add(sound)
  site.setSoundManagerOnResetup(true)
  sound.addEventListener('canplay', () => site.setSoundManagerOnResetup(false), { once: true })
  setTimeout(() => {
    const reached = sound.currentTime
    sound.load()
    if (reached) sound.currentTime = reached
    // Failures are reported by the sound's events.
    if (site.$read(audio).currentPlayingComp === id) sound.play().catch(() => {})
  }, BREATH)
  return true
})

export const soundProps = {
  'Audio.updatePlayingComp': callback((site, component?: { props: { id: string } }) =>
    site.updatePlayingComp(component?.props.id ?? ''),
  ),
  'Audio.updatePausingComp': callback(site => site.updatePlayingComp('')),
  'Audio.soundManagerReady': value($ => !$(isInSSR)),
  'Audio.isSoundManagerOnResetup': value($ => $(audio).isSoundManagerOnResetup),
  'Audio.createAudioObj': createSound,
  'Audio.onHTML5ErrorTryToReloadWithFlash': loadAgain,
} satisfies SiteProps
export const soundCompProps = {
  'Audio.isPlaying': mapValues(compTypes, (_, id, $) => $(audio).currentPlayingComp === id),
} satisfies ComponentProps
