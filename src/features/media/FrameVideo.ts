// A video that is played by a page in an iframe. The page loads with the first start, and a picture is shown until the
// video plays.
import { createElement, type VNode } from 'preact'
import { defineComponent, keyboardInteractions, keys, required, skinBasedComp } from '../../componentsCore'
import { safeFrameAddress } from '../../helpers/addresses/safeAddress'
import { getImageComputedProperties, type StoredImage } from '../../helpers/pictures'
import { eventOf, FramePlayer, type News } from './framePlayer'
import { stateAfter } from './playback'
import { addressOf, qualityFor, type VideoItem } from './qualities'

const fills = { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%', border: 0 }
const time = { name: 'time', defaultValue: 0 }
/**
 * No speed, or 0, counts as 1, and a negative one becomes 0: -2 gives 0, while 0.5 stays 0.5.
 */
const rateOf = ({ playbackSpeed }: VideoItem): number => Math.max(0, playbackSpeed || 1)
/** A mark on the picture that shows that it is a video. */
const playMark = (): VNode =>
  createElement(
    'svg',
    {
      viewBox: '0 0 48 48',
      'aria-hidden': true,
      style: { position: 'absolute', inset: 0, margin: 'auto', width: 72, maxWidth: '40%' },
    } as object,
    createElement('circle', { cx: 24, cy: 24, r: 24, fill: '#000', 'fill-opacity': 0.55 }),
    createElement('path', { d: 'M19 14v20l16-10z', fill: '#fff' }),
  ) as VNode
/**
 * visibility changes only when its delay of 1.6 seconds is over, so the picture can be seen while
 * it fades and then takes no more clicks.
 */
const fading = { opacity: 0, visibility: 'hidden', transition: 'opacity 1.6s ease-out, visibility 0s 1.6s' }

/**
 * play records the wish in the aspect's state and, without a player yet, sets loadVideo, which
 * renders the iframe. Its load event calls connect, which creates the FramePlayer and hands it the
 * address. News from there comes to hear, which stores the state and hides the picture once the
 * video moves. previousPlaybackState holds what should happen while the video is visible, so
 * followSight can pause it out of sight and let it go on later.
 */
export const FrameVideo = defineComponent({
  displayName: 'iframeVideo',
  statics: {
    compType: 'wysiwyg.viewer.components.background.iframeVideo',
    behaviors: {
      play: { methodName: 'play' },
      pause: { methodName: 'pause' },
      stop: { methodName: 'stop' },
      seek: { methodName: 'seek', params: [time] },
      setVolume: { methodName: 'setVolume', params: ['volume'] },
      mute: { methodName: 'mute' },
      unMute: { methodName: 'unMute' },
    },
  },
  mixins: [skinBasedComp],
  propTypes: {
    compData: required(keys.Component.compData),
    isPlayingAllowed: keys.RenderFlags.isPlayingAllowed,
    serviceTopology: keys.ServiceTopology.serviceTopology,
    aspect: keys.SiteAspects.mediaAspect,
    getMediaFullStaticUrl: keys.ServiceTopology.getMediaFullStaticUrl,
    prefersReducedMotion: keys.Accessibility.prefersReducedMotion,
  },
  members: {} as { player?: FramePlayer | undefined },
  getDefaultSkinName: () => 'skins.viewer.bgVideo.iframeVideoSkin',
  getInitialState: () => ({ loadVideo: false, showVideo: false }),

  componentDidMount() {
    // Both services call the same method, because it asks the aspect whether the video should play
    // now, and not which of the two has changed.
    this.props.aspect.registerPlayer(this.props.id, {
      playerType: 'iframeVideo',
      mediaData: this.media(),
      services: { viewport: { callback: this.followSight }, visibility: { callback: this.followSight } },
    })
  },
  componentDidUpdate(before) {
    const rate = rateOf(this.media())
    if (rate !== rateOf(before.compData as VideoItem)) this.player?.call('setRate', rate)
  },
  componentWillUnmount() {
    this.player?.end()
    this.props.aspect.unregisterPlayer(this.props.id)
  },
  media(): VideoItem {
    return this.props.compData as VideoItem
  },

  /** Pauses the video while it isn't visible. */
  followSight() {
    const { aspect, compProp, isPlayingAllowed, prefersReducedMotion } = this.props
    // Only before the first player exists can the video start by itself. Later the recorded state
    // decides, so one that the visitor has paused doesn't start again on scrolling back.
    const startsAlone = !this.player && compProp?.['autoplay'] && isPlayingAllowed && !prefersReducedMotion
    if (!aspect.shouldPlay()) this.player?.call('pause')
    else if (aspect.getData().previousPlaybackState === 'playing' || startsAlone) this.play()
  },
  play() {
    // The wish is stored before the iframe exists, since connect reads it after loading to decide
    // whether to pause.
    this.props.aspect.updatePlayerState(this.props.id, { previousPlaybackState: 'playing' })
    if (this.player) this.player.call('play')
    else this.setState({ loadVideo: true })
  },
  pause() {
    this.props.aspect.updatePlayerState(this.props.id, { previousPlaybackState: 'paused' })
    this.player?.call('pause')
  },
  stop() {
    // Pausing comes first because it records 'paused'. hear looks for 'playing' before it hides
    // the picture, so a late report of the time can't take the picture away again.
    this.pause()
    this.seek(0)
    this.setState({ showVideo: false })
  },
  seek(seconds: number) {
    this.player?.call('seek', seconds)
  },
  setVolume(volume: number) {
    this.player?.call('setVolume', volume)
  },
  mute() {
    this.player?.call('setMute', true)
  },
  unMute() {
    this.player?.call('setMute', false)
  },

  hear(news: News) {
    const { aspect, id } = this.props
    const event = eventOf(news)
    // If the video is visible, the visitor himself has started or paused it in the iframe.
    const isWish = (news.type === 'play' || news.type === 'pause') && aspect.shouldPlay()
    // A pause out of sight, such as the one from followSight, isn't a wish. Then the event's state
    // isn't copied to previousPlaybackState here.
    if (event)
      aspect.updatePlayerState(id, {
        ...stateAfter(event),
        ...(isWish && { previousPlaybackState: event.playbackState }),
      })
    // A stopped video still sends its last time.
    const isMoving = news.type === 'timeupdate' && news.currentTime
    // A time of 0 doesn't count as moving, so the picture stays until the video has really begun.
    if (isMoving && aspect.getData().previousPlaybackState === 'playing' && !this.state.showVideo) {
      // The picture goes, and the focus of who has started the video by a key would go with it.
      if (this.refs.poster === document.activeElement) this.refs.video?.querySelector('iframe')?.focus()
      this.setState({ showVideo: true })
    }
  },
  /** Each time the iframe has loaded, it contains a new page to connect to. */
  connect({ target }: { target: HTMLIFrameElement }) {
    const { compProp, serviceTopology } = this.props
    const media = this.media()
    const { offsetWidth: width, offsetHeight: height } = target
    const quality = qualityFor(media, { width, height }, false)
    if (!quality) return
    // The old player belongs to a page that is gone, so it is ended before another one takes its
    // place.
    this.player?.end()
    this.player = new FramePlayer(target, this.hear)
    // The sound is off if the setting says so or the media states that it has none. If hasAudio is
    // missing, the setting alone decides.
    this.player.call('load', addressOf(media, quality, serviceTopology.staticVideoUrl), {
      loop: Boolean(compProp?.['loop']),
      mute: Boolean(compProp?.['mute']) || media.hasAudio === false,
      rate: rateOf(media),
      preload: media.preload ?? 'none',
    })
    // The two functions are called without their object, so the aspect's versions must not depend
    // on this.
    const { getData, shouldPlay } = this.props.aspect
    // Meanwhile, the visitor may have paused the video or scrolled on.
    if (getData().previousPlaybackState !== 'playing' || !shouldPlay()) this.player.call('pause')
  },

  poster(devicePixelRatio: number): string {
    const { getMediaFullStaticUrl, style } = this.props
    const imageData = this.media()['posterImageRef'] as StoredImage | undefined
    if (!imageData) return ''
    // A frame that depends on the window has no size yet. Then the picture has its own.
    const [width, height] = [Number(style?.width), Number(style?.height)]
    // Number turns a width such as '100%' into NaN, which is falsy, as is 0. Both sides must have
    // a size, or the stored image's own is used.
    const size = width && height ? { width, height } : imageData
    const request = { imageData, containerWidth: size.width ?? 0, containerHeight: size.height ?? 0 }
    return getImageComputedProperties(request, { getMediaFullStaticUrl, devicePixelRatio }, 'img').uri
  },
  getSkinProperties() {
    const { loadVideo, showVideo } = this.state
    const src = safeFrameAddress(this.props.serviceTopology?.framePlayerUrl)
    const title = this.media().alt || 'Video'
    const gone = this.props.compProp?.['animatePoster'] === 'fade' ? fading : { display: 'none' }
    const frame = { src, title, allow: 'autoplay; fullscreen', style: fills, onLoad: this.connect }
    // Both addresses can be equal, for example when there is no picture and both are empty. Then
    // srcset is left out.
    const [src1, src2] = [this.poster(1), this.poster(2)]
    const poster = createElement('img', {
      src: src1,
      ...(src2 !== src1 && { srcset: `${src1} 1x, ${src2} 2x` }),
      alt: '',
      style: { ...fills, objectFit: 'cover' },
    } as object)
    return {
      '': { 'data-player-type': 'iframe' },
      video: { children: loadVideo && src ? createElement('iframe', frame as object) : null },
      poster: {
        role: 'button',
        tabIndex: 0,
        'aria-label': `Play: ${title}`,
        onClick: this.play,
        onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
        children: [poster, playMark()],
        style: { ...fills, cursor: 'pointer', ...(showVideo && gone) },
      },
    }
  },
})
