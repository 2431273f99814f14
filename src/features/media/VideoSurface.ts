// The video element of backgrounds and players, which fills its box. It is invisible until its first frame. A picture
// below it is shown before that, and if the video fails.
import { createElement, Fragment, type VNode } from 'preact'
import { defineComponent } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'
import type { AlignType, FittingType } from '../../helpers/pictures'
import { styleElement } from '../../model-runtime/binding/styleNode'
import { ClearPicture, type Contexts } from './clearPicture'
import type { MediaEvent } from './playback'
import { addressOf, isClear, qualityFor, type VideoItem } from './qualities'

/** The owner's settings, from the video or from the component. */
export interface PlaybackSettings {
  autoplay?: boolean
  loop?: boolean
  mute?: boolean
  /** Whether the video always stays silent. */
  disableAudio?: boolean
  animatePoster?: string
}
type MediaCommand = 'play' | 'pause' | 'stop' | 'seek' | 'setVolume' | 'mute' | 'unMute' | 'setRate'
export type MediaAPI = (command: MediaCommand, value?: number) => void

export interface VideoProps {
  media: VideoItem
  settings: PlaybackSettings
  fittingType?: FittingType | undefined
  alignType?: AlignType | undefined
  staticVideoUrl: string
  /** The id of the picture that is shown before the video. */
  pictureId: string
  contexts: Contexts
  tell(event: MediaEvent): void
  setMediaAPI(command: MediaAPI | null): void
}

/** The opacity before the first frame. Some browsers don't play completely invisible videos. */
const UNSEEN = 0.01
const fills = { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' }

const isMuted = ({ media, settings }: VideoProps): boolean =>
  Boolean(settings.disableAudio || (settings.mute ?? media.mute) || media.hasAudio === false)
const rateOf = ({ media }: VideoProps): number => Math.max(0, media.playbackSpeed || 1)
const rounded = (seconds: number): number => Math.trunc(seconds * 100) / 100

export const VideoSurface = defineComponent({
  displayName: 'html5Video',
  given: {} as VideoProps,
  members: {} as { picture?: ClearPicture },
  getInitialState: () => ({ isShown: false }),

  video(): HTMLVideoElement {
    return this.refs['video']
  },

  componentDidMount() {
    const { media, setMediaAPI, tell, contexts } = this.props
    const video = this.video()
    // It is set as a property, because the attribute only counts for the first start.
    video.muted = isMuted(this.props)
    tell({ type: 'mount', duration: media.duration ?? 0, muted: video.muted, playbackState: 'loading' })
    setMediaAPI(this.command)
    if (isClear(media)) this.picture = new ClearPicture(this.refs['canvas'], video, contexts)
  },
  componentDidUpdate(before) {
    const video = this.video()
    if (isMuted(before) !== isMuted(this.props)) video.muted = isMuted(this.props)
    if (rateOf(before) !== rateOf(this.props)) video.playbackRate = rateOf(this.props)
  },
  componentWillUnmount() {
    this.props.setMediaAPI(null)
    this.picture?.end()
    // Without an address, the browser stops loading the video.
    const video = this.video()
    video.pause()
    video.removeAttribute('src')
    video.load()
  },

  command(command: MediaCommand, value = 0): void {
    const video = this.video()
    const { settings, media } = this.props
    const commands: Record<MediaCommand, () => void> = {
      play: () => void this.play(),
      pause: () => video.pause(),
      stop() {
        video.pause()
        video.currentTime = 0
      },
      seek: () => void (video.currentTime = Math.max(0, Math.min(value, video.duration || media.duration || 0))),
      setVolume: () => void (video.volume = Math.max(0, Math.min(value, 1))),
      mute: () => void (video.muted = true),
      unMute: () => void (video.muted = Boolean(settings.disableAudio)),
      setRate: () => void (video.playbackRate = Math.max(0, value)),
    }
    commands[command]()
  },

  async play(): Promise<void> {
    const video = this.video()
    this.chooseQuality()
    try {
      await video.play()
    } catch (error) {
      // Browsers don't start sound without a click, so the video starts muted then. Other failures are reported by
      // events.
      if ((error as Error).name !== 'NotAllowedError' || video.muted) return
      video.muted = true
      await video.play().catch(() => {})
    }
  },
  /**
   * Chooses the file that fits the box, when the video first starts. Later it isn't changed, because another file would
   * start from the beginning.
   */
  chooseQuality(): void {
    const { media, fittingType, staticVideoUrl } = this.props
    const video = this.video()
    if (video.played.length && !video.error) return
    const quality = qualityFor(media, { width: video.offsetWidth, height: video.offsetHeight }, fittingType === 'fit')
    const address = quality && addressOf(media, quality, staticVideoUrl)
    if (!address || (video.src === address && !video.error)) return
    const reached = video.currentTime
    // A new address starts at this rate.
    video.defaultPlaybackRate = rateOf(this.props)
    video.src = address
    // After a gap in the network, it goes on from where it was.
    if (reached) video.currentTime = reached
  },

  onPlay(video: HTMLVideoElement) {
    if (this.picture && !this.picture.start()) {
      video.pause()
      return this.props.tell({ type: 'error', error: 'webgl' })
    }
    this.props.tell({ type: 'playstate', playbackState: 'playing' })
    if (this.state.isShown) return
    const show = (): void => this.setState({ isShown: true })
    if ('requestVideoFrameCallback' in video) video.requestVideoFrameCallback(show)
    else (video as HTMLVideoElement).addEventListener('timeupdate', show, { once: true })
  },
  onRest(playbackState: 'paused' | 'play_ended') {
    this.picture?.stop()
    this.props.tell({ type: 'playstate', playbackState })
  },
  onError({ error, networkState }: HTMLVideoElement) {
    // This event also comes when the address is removed, without an error.
    if (!error) return
    this.setState({ isShown: false })
    this.props.tell({
      type: 'error',
      error: networkState === HTMLMediaElement.NETWORK_NO_SOURCE ? 'noVideoFound' : 'general',
    })
  },

  /** The styles for the video's position and visibility. */
  look(): Record<string, unknown> {
    const { settings, fittingType, alignType = 'center' } = this.props
    const { isShown } = this.state
    return {
      ...fills,
      objectFit: fittingType === 'fit' ? 'contain' : 'cover',
      objectPosition: alignType.replace('_', ' '),
      opacity: isShown ? 1 : UNSEEN,
      ...(isShown && settings.animatePoster === 'fade' && { transition: 'opacity 1.6s ease-out' }),
    }
  },

  /** Makes an event handler. It ignores events from a video that was already removed. */
  heard(answer: (video: HTMLVideoElement) => void) {
    return ({ target }: { target: HTMLVideoElement }): void => void (target === this.refs['video'] && answer(target))
  },

  render(): VNode {
    const { id, media, settings, tell, pictureId } = this.props
    const { heard } = this
    const film = createElement('video', {
      id,
      key: id,
      ref: refTo(this, 'video'),
      role: 'presentation',
      'aria-label': media.alt || undefined,
      // Browsers don't accept this role for videos, so a video that only decorates would be read as a nameless one.
      'aria-hidden': media.alt ? undefined : true,
      crossOrigin: 'anonymous',
      preload: media.preload ?? 'none',
      playsInline: true,
      loop: Boolean(settings.loop),
      tabIndex: -1,
      style: isClear(media) ? { ...fills, opacity: 0 } : this.look(),
      onLoadStart: heard(() => tell({ type: 'load', playbackState: 'loading' })),
      onDurationChange: heard(({ duration }) => tell({ type: 'load', duration: rounded(duration || 0) })),
      onLoadedData: heard(({ paused }) => tell({ type: 'load', playbackState: paused ? 'ready' : 'playing' })),
      onPlay: heard(this.onPlay),
      onError: heard(this.onError),
      onPause: heard(() => this.onRest('paused')),
      onEnded: heard(() => this.onRest('play_ended')),
      onVolumeChange: heard(({ volume, muted }) => tell({ type: 'volume', volume, muted })),
    } as object) as VNode
    if (!isClear(media)) return film
    const canvasProps = { key: 'canvas', ref: refTo(this, 'canvas'), role: 'presentation', style: this.look() }
    // The picture would be visible through the transparent video, so it is hidden.
    const hidden =
      this.state.isShown && styleElement(`[id=${JSON.stringify(pictureId)}]{opacity:0 !important}`, { key: 'style' })
    return createElement(Fragment, {}, film, createElement('canvas', canvasProps as object), hidden) as VNode
  },
})
