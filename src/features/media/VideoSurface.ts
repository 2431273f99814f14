// A video that fills its box, as backgrounds and players show it. Until its first frame nobody sees it: below it lies
// the picture that stands in for it, and that picture stays where the video fails.
import { createElement, Fragment, type VNode } from 'preact'
import { defineComponent } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'
import type { AlignType, FittingType } from '../../helpers/pictures'
import { styleElement } from '../../model-runtime/styleNode'
import { ClearPicture, type Contexts } from './clearPicture'
import type { MediaEvent } from './playback'
import { addressOf, isClear, qualityFor, type VideoItem } from './qualities'

/** What the owner set, on the video itself or on the component that shows it. */
export interface PlaybackSettings {
  autoplay?: boolean
  loop?: boolean
  mute?: boolean
  /** Never makes a sound, whatever anybody asks for. */
  disableAudio?: boolean
  animatePoster?: string
}
export type MediaCommand = 'play' | 'pause' | 'stop' | 'seek' | 'setVolume' | 'mute' | 'unMute' | 'setRate'
export type MediaAPI = (command: MediaCommand, value?: number) => void

export interface VideoProps {
  media: VideoItem
  settings: PlaybackSettings
  fittingType?: FittingType | undefined
  alignType?: AlignType | undefined
  staticVideoUrl: string
  /** The element of the picture that stands in for it. */
  pictureId: string
  contexts: Contexts
  tell(event: MediaEvent): void
  setMediaAPI(command: MediaAPI | null): void
}

/** Some browsers play nothing that is quite invisible. */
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
    // As an attribute it would only count for the first start.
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
    // Else it would go on loading.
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
      // Browsers let no page make a noise by itself. Other failures are told by events, and a pause that comes first
      // is none.
      if ((error as Error).name !== 'NotAllowedError' || video.muted) return
      video.muted = true
      await video.play().catch(() => {})
    }
  },
  /** By its box, once it is to start. What has played stays as it is: another file would begin anew. */
  chooseQuality(): void {
    const { media, fittingType, staticVideoUrl } = this.props
    const video = this.video()
    if (video.played.length && !video.error) return
    const quality = qualityFor(media, { width: video.offsetWidth, height: video.offsetHeight }, fittingType === 'fit')
    const address = quality && addressOf(media, quality, staticVideoUrl)
    if (!address || (video.src === address && !video.error)) return
    video.src = address
    video.defaultPlaybackRate = rateOf(this.props)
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
    // Taking the address away is no failure.
    if (!error) return
    this.setState({ isShown: false })
    this.props.tell({
      type: 'error',
      error: networkState === HTMLMediaElement.NETWORK_NO_SOURCE ? 'noVideoFound' : 'general',
    })
  },

  /** Where it lies in its box, and whether one sees it. */
  look(): Record<string, unknown> {
    const { settings, fittingType, alignType = 'center' } = this.props
    const { isShown } = this.state
    return {
      ...fills, objectFit: fittingType === 'fit' ? 'contain' : 'cover', objectPosition: alignType.replace('_', ' '),
      opacity: isShown ? 1 : UNSEEN,
      ...(isShown && settings.animatePoster === 'fade' && { transition: 'opacity 1.6s ease-out' }),
    }
  },

  /** A video that has left the page still says that it rests now. */
  heard(answer: (video: HTMLVideoElement) => void) {
    return ({ target }: { target: HTMLVideoElement }): void => void (target === this.refs['video'] && answer(target))
  },

  render(): VNode {
    const { id, media, settings, tell, pictureId } = this.props
    const { heard } = this
    const film = createElement('video', {
      id, key: id, ref: refTo(this, 'video'), role: 'presentation', 'aria-label': media.alt || undefined,
      crossOrigin: 'anonymous',
      preload: media.preload ?? 'none', playsInline: true, loop: Boolean(settings.loop), tabIndex: -1,
      style: isClear(media) ? { ...fills, opacity: 0 } : this.look(),
      onLoadStart: heard(() => tell({ type: 'load', playbackState: 'loading' })),
      onDurationChange: heard(({ duration }) => tell({ type: 'load', duration: rounded(duration || 0) })),
      onLoadedData: heard(({ paused }) => tell({ type: 'load', playbackState: paused ? 'ready' : 'playing' })),
      onPlay: heard(this.onPlay), onError: heard(this.onError),
      onPause: heard(() => this.onRest('paused')), onEnded: heard(() => this.onRest('play_ended')),
      onVolumeChange: heard(({ volume, muted }) => tell({ type: 'volume', volume, muted })),
    } as object) as VNode
    if (!isClear(media)) return film
    const canvasProps = { key: 'canvas', ref: refTo(this, 'canvas'), role: 'presentation', style: this.look() }
    // One would see the picture through the video.
    const hidden =
      this.state.isShown && styleElement(`[id=${JSON.stringify(pictureId)}]{opacity:0 !important}`, { key: 'style' })
    return createElement(Fragment, {}, film, createElement('canvas', canvasProps as object), hidden) as VNode
  },
})
