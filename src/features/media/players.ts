// The registry of players. Whoever plays something for a component registers here: he hears when the visitor sees it
// and when he doesn't, and tells what the player does, so that its controls can show it.
//
//   site.$read(mediaAspect, id).registerPlayer({ playerType: 'mediaPlayer', mediaData, services: { viewport,
// visibility } })
import { mapValues, value, type Collection } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { isMobileDevice, windowObject } from '../../view-model/input/browser'
import { callback, callbacks, input, isMobileView, items, type ViewerSite } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'
import { compTypes } from '../../view-model/structure/structure'
import { leaveViewport, watchViewport, type Sight } from '../viewport'
import { Records } from './records'

/** Graphics contexts are scarce on phones. */
const webglContextLimit = value($ => ($(isMobileView) || $(isMobileDevice) ? 6 : 14))

/**
 * What a player does. `previousPlaybackState` is what its owner or the visitor wants, also while it rests out of
 * sight.
 */
export interface PlayerState {
  playerType?: string
  videoId?: string | undefined
  duration?: number
  playbackState?: PlaybackState | undefined
  previousPlaybackState?: PlaybackState | undefined
  isInView?: boolean
  /** It rests because nobody can see it. */
  playbackPausedByService?: boolean
  mediaReadyState?: '' | 'idle' | 'in_process'
  /** Below 0 while a fade holds it down: then it comes back to this much. */
  volume?: number
  muted?: boolean
  looped?: boolean
  fullscreen?: boolean
  currentTime?: number
  progress?: number
  playbackRate?: number
}
export type PlaybackState =
  | '' | 'loading' | 'ready' | 'playing' | 'paused' | 'play_ended' | 'play_preview' | 'stopping' | 'stopped'
  | 'seeking' | 'seeking_ended' | 'seek_playing' | 'seek_paused'

/** Whom a player wants to hear from. */
export interface PlayerServices {
  viewport?: { callback(sight: Sight): void }
  visibility?: { callback(page: { hidden: boolean }): void }
}
export interface PlayerOptions {
  playerType?: string
  mediaData?: Partial<DataItem>
  services?: PlayerServices
}

/** By video. The entry "featureDetections" says what the browser can do. */
export interface QualityState {
  readyQualities?: readonly string[]
  error?: string
  fallback?: boolean
  playsInline?: boolean
  hasCSSMask?: boolean
}

const OWNER = 'MediaAspect'

const players = new Records<PlayerState>((site, id, next) => site.updatePlayerState(id, next))
const qualities = new Records<QualityState>((site, videoId, next) => site.updateQualityState(videoId, next))

export const playerStates = items('MediaAspect/playbackState')
export const qualityStates = items('MediaAspect/qualityState')
export const updatePlayer = callbacks((site, id, changes: PlayerState): void => players.update(site, id, changes))
const updateQuality = callback((site, videoId: string, changes: QualityState): void =>
  qualities.update(site, videoId, changes),
)

const hidden = input('SiteVisibilityAspect/state/hidden')
/** By player: what ends its watch over the page's visibility. */
const watches = new WeakMap<MediaAspect['unregisterPlayer'], () => void>()

export const registerPlayer = callbacks(
  (site, id, { playerType = 'none', mediaData, services = {} }: PlayerOptions = {}): void => {
    if (site.$read(isInSSR)) return
    const { viewport, visibility } = services
    players.update(site, id, { playerType, videoId: mediaData?.['videoId'], duration: mediaData?.['duration'] ?? 0 })
    if (viewport)
      watchViewport(site, OWNER, id, sight => {
        players.update(site, id, { isInView: sight.visible })
        viewport.callback(sight)
      })
    if (!visibility) return
    const tell = (): void => visibility.callback({ hidden: site.$read(hidden) })
    watches.set(site.$read(unregisterPlayer, id)!, site.$watch(hidden, tell))
    // The visitor may have opened the page in another tab, for later.
    if (site.$read(hidden)) tell()
  },
)
export const unregisterPlayer: Collection<() => void> = callbacks((site, id): void => {
  watches.get(site.$read(unregisterPlayer, id)!)?.()
  players.remove(site, id)
  leaveViewport(site, OWNER, id)
})

/** Old phones show every video in a window of its own. */
const detectFeatures = callback((site: ViewerSite): void => {
  const window = site.$read(windowObject)
  if (!window || site.$read(isInSSR) || qualities.get(site, 'featureDetections')) return
  const video = window.document.createElement('video')
  qualities.update(site, 'featureDetections', {
    playsInline: !/iPhone|iPod/.test(window.navigator.userAgent) || 'playsInline' in video,
    hasCSSMask: 'maskRepeat' in video.style || 'webkitMaskRepeat' in video.style,
  })
})

const getData = callbacks((site, id): PlayerState => players.get(site, id) ?? {})
const shouldPlay = callbacks((site, id): boolean => !site.$read(hidden) && Boolean(players.get(site, id)?.isInView))
const nothing = (): void => {}

/** Browsers take the oldest graphics context away when a page has too many. */
const contexts = new WeakMap<ViewerSite, number>()
const addContext = callback((site): boolean => {
  const count = contexts.get(site) ?? 0
  if (count >= site.$read(webglContextLimit)) return false
  contexts.set(site, count + 1)
  return true
})
const removeContext = callback((site): void => void contexts.set(site, Math.max(0, (contexts.get(site) ?? 0) - 1)))
const webglContexts = value($ => ({ add: $(addContext), remove: $(removeContext) }))

/** All that a component needs to have a player. */
export interface MediaAspect {
  updatePlayerState(changes: PlayerState): void
  updateQualityState(videoId: string, changes: QualityState): void
  initFeatureDetections(): void
  registerPlayer(options?: PlayerOptions): void
  unregisterPlayer(): void
  getData(): PlayerState
  /** Whether the visitor can see it. */
  shouldPlay(): boolean
  updateControlsData(): void
  getPrevPageBackground(): void
  webglContexts: { add(): boolean; remove(): void }
}
export const mediaAspect = mapValues(compTypes, (_, id, $): MediaAspect => ({
  updatePlayerState: $(updatePlayer, id)!, updateQualityState: $(updateQuality),
  initFeatureDetections: $(detectFeatures),
  registerPlayer: $(registerPlayer, id)!, unregisterPlayer: $(unregisterPlayer, id)!,
  getData: $(getData, id)!, shouldPlay: $(shouldPlay, id)!, updateControlsData: nothing, getPrevPageBackground: nothing,
  webglContexts: $(webglContexts),
}))
