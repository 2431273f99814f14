// The registry of players. A registered player is told when it becomes visible or hidden, and reports its state for
// the controls.
//
//   site.$read(mediaAspect, id)
//     .registerPlayer(id, { playerType: 'mediaPlayer', mediaData, services: { viewport, visibility } })
import { type Collection, mapValues, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { isMobileDevice, windowObject } from '../../view-model/input/browser'
import {
  callback,
  callbacks,
  input,
  isMobileView,
  items,
  kept,
  type ViewerSite,
} from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'
import { compTypes } from '../../view-model/structure/structure'
import { leaveViewport, type Sight, watchViewport } from '../viewport'
import { Records } from './records'

/** The number of WebGL contexts for a page. Phones allow fewer. */
const webglContextLimit = value($ => ($(isMobileView) || $(isMobileDevice) ? 6 : 14))

/**
 * The state of a player. `previousPlaybackState` is what the owner or the visitor wants, also while the player is
 * paused because it isn't visible.
 */
export interface PlayerState {
  playerType?: string
  videoId?: string | undefined
  duration?: number
  playbackState?: PlaybackState | undefined
  previousPlaybackState?: PlaybackState | undefined
  isInView?: boolean
  /** Whether it is only paused because it isn't visible. */
  playbackPausedByService?: boolean
  mediaReadyState?: '' | 'idle' | 'in_process'
  /** The volume. It is negative after a fade-out, and a fade-in returns to its positive value. */
  volume?: number
  muted?: boolean
  looped?: boolean
  fullscreen?: boolean
  currentTime?: number
  progress?: number
  playbackRate?: number
}
export type PlaybackState =
  | ''
  | 'loading'
  | 'ready'
  | 'playing'
  | 'paused'
  | 'play_ended'
  | 'play_preview'
  | 'stopping'
  | 'stopped'
  | 'seeking'
  | 'seeking_ended'
  | 'seek_playing'
  | 'seek_paused'

/** The callbacks of a player for changes of its visibility. */
interface PlayerServices {
  viewport?: { callback(sight: Sight): void }
  visibility?: { callback(page: { hidden: boolean }): void }
}
interface PlayerOptions {
  playerType?: string
  mediaData?: Partial<DataItem>
  services?: PlayerServices
}

/** What is known about a video's files. The entry "featureDetections" has the browser's abilities instead. */
export interface QualityState {
  readyQualities?: readonly string[]
  error?: string
  fallback?: boolean
  playsInline?: boolean
  hasCSSMask?: boolean
}

const OWNER = 'MediaAspect'

const players = kept(site => new Records<PlayerState>(site.updatePlayerState))
const qualities = kept(site => new Records<QualityState>(site.updateQualityState))

export const playerStates = items('MediaAspect/playbackState')
export const qualityStates = items('MediaAspect/qualityState')
/** Components name the player, as its controls are components of their own. */
export const updatePlayer = callbacks((site, _, id: string, changes: PlayerState): void =>
  site.$read(players).update(id, changes),
)
const updateQuality = callback((site, videoId: string, changes: QualityState): void =>
  site.$read(qualities).update(videoId, changes),
)

const hidden = input('SiteVisibilityAspect/state/hidden')
/** For each player, the function that stops watching the page's visibility. */
const watches = kept(() => new Map<string, () => void>())

export const registerPlayer = callbacks(
  (site, id, _caller: string, { playerType = 'none', mediaData, services = {} }: PlayerOptions = {}): void => {
    if (site.$read(isInSSR)) return
    const { viewport, visibility } = services
    site
      .$read(players)
      .update(id, { playerType, videoId: mediaData?.['videoId'], duration: mediaData?.['duration'] ?? 0 })
    if (viewport)
      watchViewport(site, OWNER, id, sight => {
        site.$read(players).update(id, { isInView: sight.visible })
        viewport.callback(sight)
      })
    if (!visibility) return
    const tell = (): void => visibility.callback({ hidden: site.$read(hidden) })
    site.$read(watches).set(id, site.$watch(hidden, tell))
    // The page may have been opened in a background tab.
    if (site.$read(hidden)) tell()
  },
)
export const unregisterPlayer: Collection<(id: string) => void> = callbacks((site, id, _caller: string): void => {
  site.$read(watches).get(id)?.()
  site.$read(watches).delete(id)
  site.$read(players).remove(id)
  leaveViewport(site, OWNER, id)
})

/** Detects old phones, which only play videos in full screen. */
const detectFeatures = callback((site: ViewerSite): void => {
  const window = site.$read(windowObject)
  if (!window || site.$read(isInSSR) || site.$read(qualities).get('featureDetections')) return
  const video = window.document.createElement('video')
  site
    .$read(qualities)
    .update('featureDetections', {
      playsInline: !/iPhone|iPod/.test(window.navigator.userAgent) || 'playsInline' in video,
      hasCSSMask: 'maskRepeat' in video.style || 'webkitMaskRepeat' in video.style,
    })
})

const getData = callbacks((site, id): PlayerState => site.$read(players).get(id) ?? {})
const shouldPlay = callbacks(
  (site, id): boolean => !site.$read(hidden) && Boolean(site.$read(players).get(id)?.isInView),
)
const nothing = (): void => {}

/** The number of WebGL contexts in use. If there are too many, browsers remove the oldest one. */
const contexts = kept(() => ({ count: 0 }))
const addContext = callback((site): boolean => {
  const inUse = site.$read(contexts)
  if (inUse.count >= site.$read(webglContextLimit)) return false
  inUse.count++
  return true
})
const removeContext = callback((site): void => {
  const inUse = site.$read(contexts)
  inUse.count = Math.max(0, inUse.count - 1)
})
const webglContexts = value($ => ({ add: $(addContext), remove: $(removeContext) }))

/** The functions for components with a player. */
export interface MediaAspect {
  updatePlayerState(id: string, changes: PlayerState): void
  updateQualityState(videoId: string, changes: QualityState): void
  initFeatureDetections(): void
  registerPlayer(id: string, options?: PlayerOptions): void
  unregisterPlayer(id: string): void
  getData(): PlayerState
  /** Whether the player is visible. */
  shouldPlay(): boolean
  updateControlsData(): void
  getPrevPageBackground(): void
  webglContexts: { add(): boolean; remove(): void }
}
export const mediaAspect = mapValues(
  compTypes,
  (_, id, $): MediaAspect => ({
    updatePlayerState: $(updatePlayer, id)!,
    updateQualityState: $(updateQuality),
    initFeatureDetections: $(detectFeatures),
    registerPlayer: $(registerPlayer, id)!,
    unregisterPlayer: $(unregisterPlayer, id)!,
    getData: $(getData, id)!,
    shouldPlay: $(shouldPlay, id)!,
    updateControlsData: nothing,
    getPrevPageBackground: nothing,
    webglContexts: $(webglContexts),
  }),
)
