// A player for sounds, with a button, the title and the progress. Only one sound on the site plays at a time.
import { defineComponent, defineMixin, keys, skinBasedComp } from '../../componentsCore'
import { atFirstClick } from '../../componentsCore/lateClicks'
import { address, isExternalUrl } from '../../helpers/addresses/address'
import { safeFrameAddress } from '../../helpers/addresses/safeAddress'
import { whenSlideShown } from '../../helpers/visitor/slides'

interface Sound {
  /** The sound's file name, or a complete address. */
  uri?: string
  title?: string
  artist?: string
}
/** Formats a time as minutes and seconds. */
export const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`
/**
 * Pauses before a silent live stream is asked for anew, in milliseconds. A recording of unknown length looks like one,
 * and would begin again, so on a slow line it has time to go on. Together the pauses last longer than a tunnel.
 */
const patience = [8000, 16_000, 32_000]
/** For lines with a handle. In a slide show, dragging one would count as a swipe to the next slide. */
export const ownDrag = { onTouchEnd: (event: TouchEvent): void => event.stopPropagation() }

const soundPlayer = defineMixin({
  mixins: [skinBasedComp],
  propTypes: {
    isPlaying: keys.Audio.isPlaying,
    startPlaying: keys.Audio.updatePlayingComp,
    stopPlaying: keys.Audio.updatePausingComp,
    createSound: keys.Audio.createAudioObj,
    loadAgain: keys.Audio.onHTML5ErrorTryToReloadWithFlash,
    isLoadingAgain: keys.Audio.isSoundManagerOnResetup,
    staticAudioUrl: keys.ServiceTopology.staticAudioUrl,
    isPlayingAllowed: keys.RenderFlags.isPlayingAllowed,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
  },
  members: {} as {
    sound?: HTMLAudioElement | undefined
    /** Whether the sound is a radio's: it has no end, and what was missed is gone. */
    isLive?: boolean
    waiting?: ReturnType<typeof setTimeout> | undefined
  },
  getInitialState: () => ({ time: 0, duration: 0, hasFailed: false }),

  componentDidMount() {
    // Sounds also start below the window, as music for the page, but not on a slide that nobody has seen.
    if (this.props.compProp?.autoplay && this.props.isPlayingAllowed)
      whenSlideShown(this.refs[''], () => this.props.startPlaying(this))
  },
  componentDidUpdate(before) {
    const hasOther = before.compData?.['uri'] !== this.props.compData?.['uri']
    if (hasOther) this.forget()
    if (!this.props.isPlaying) this.sound?.pause()
    else if (hasOther || !before.isPlaying) this.play()
  },
  componentWillUnmount() {
    this.release()
    this.rest()
  },

  toggle() {
    if (this.props.isPlaying) this.rest()
    else this.props.startPlaying(this)
  },
  /** Stops this player. If another one is playing by now, that isn't changed. */
  rest() {
    if (this.props.isPlaying) this.props.stopPlaying()
  },
  play() {
    const { hasFailed } = this.state
    const reached = hasFailed && !this.isLive && this.sound?.currentTime
    if (hasFailed) this.forget()
    this.sound ??= this.newSound()
    if (!this.sound) return this.fail()
    if (reached) this.sound.currentTime = reached
    this.sound.play().catch(({ name }: DOMException) => {
      // Browsers don't play sounds before the visitor's first click.
      if (name === 'NotAllowedError') this.rest()
    })
  },
  fail(): void {
    this.setState({ hasFailed: true })
    this.rest()
  },
  /**
   * After a gap in the network, browsers throw away as much of a live stream as they have had before, so it would be
   * silent for as long as it has played. A stream that is loaded anew plays at once.
   */
  awaitLive(sound: HTMLAudioElement, tries = 0) {
    this.waiting ??= setTimeout(() => {
      this.waiting = undefined
      if (sound !== this.sound || !this.props.isPlaying || sound.readyState > sound.HAVE_CURRENT_DATA) return
      if (tries === patience.length - 1) return this.fail()
      sound.load()
      sound.play().catch(() => {})
      this.awaitLive(sound, tries + 1)
    }, patience[tries])
  },
  /** Without an address, the browser stops loading the sound, and no media key can start it again. */
  release() {
    const { sound } = this
    this.sound = undefined
    this.isLive = false
    clearTimeout(this.waiting)
    this.waiting = undefined
    sound?.pause()
    sound?.remove()
    sound?.removeAttribute('src')
    sound?.load()
  },
  forget() {
    this.release()
    this.setState({ time: 0, duration: 0, hasFailed: false })
  },
  newSound(): HTMLAudioElement | undefined {
    const { id, compData, compProp, staticAudioUrl, createSound } = this.props
    const { uri = '' } = (compData ?? {}) as Sound
    const url = isExternalUrl(uri) ? safeFrameAddress(uri) : uri && address(staticAudioUrl, uri.split('/'))
    const sound = url && createSound({ id, url, volume: compProp?.volume, loop: Boolean(compProp?.loop) })
    if (!sound) return undefined
    // A slide show finds it there, and ends it with its slide.
    this.getRootRef()?.append(sound)
    const tell = (): void => {
      if (sound !== this.sound) return
      // It isn't known while a stream is loaded anew, and a recording may tell it late.
      if (!Number.isNaN(sound.duration)) this.isLive = sound.duration === Infinity
      this.setState({ time: sound.currentTime, duration: Number.isFinite(sound.duration) ? sound.duration : 0 })
    }
    for (const name of ['timeupdate', 'durationchange', 'seeking']) sound.addEventListener(name, tell)
    sound.addEventListener('ended', this.rest)
    // Media keys, headphones and calls pause a sound and let it go on without this player.
    sound.addEventListener('pause', () => sound === this.sound && sound.paused && this.rest())
    sound.addEventListener('play', () => {
      if (sound === this.sound && !sound.paused && !this.props.isPlaying) this.props.startPlaying(this)
    })
    sound.addEventListener('waiting', () => sound === this.sound && this.isLive && this.awaitLive(sound))
    sound.addEventListener('error', () => {
      if (sound !== this.sound) return
      if (this.isLive) this.awaitLive(sound)
      else if (!this.props.loadAgain(id)) this.fail()
    })
    return sound
  },
  seek({ target }: { target: HTMLInputElement }) {
    if (this.sound) this.sound.currentTime = Number(target.value)
  },

  getTransformedCssStates() {
    return { $playing: this.props.isPlaying ? 'playing' : 'resting' }
  },

  getSkinProperties() {
    const { compData, isPlaying, isLoadingAgain, getTranslatedAriaLabel } = this.props
    const { time, duration, hasFailed } = this.state
    const { title, artist } = (compData ?? {}) as Sound
    const say = (word: string): string => getTranslatedAriaLabel('AriaLabels', `AudioPlayer_AriaLabel_${word}`, word)
    const position = `${clock(time)} / ${clock(duration)}`
    return {
      '': { role: 'group', 'aria-label': title, 'aria-busy': (isPlaying && isLoadingAgain) || undefined },
      play: { onClick: atFirstClick(this.toggle), 'aria-label': say(isPlaying ? 'Pause' : 'Play') },
      title: { children: title },
      artist: { children: artist },
      time: { children: duration > 0 && position },
      progress: {
        ...ownDrag,
        onInput: this.seek,
        value: time,
        max: duration,
        disabled: !duration,
        'aria-label': say('Position'),
        'aria-valuetext': position,
        // The time bar runs to the right in all languages.
        dir: 'ltr',
        // A message needs the line's place: on phones it is as high as two lines.
        style: { '--heard': `${duration && (time / duration) * 100}%`, ...(hasFailed && { display: 'none' }) },
      },
      message: { children: hasFailed && 'This sound can’t be played just now.' },
    }
  },
})

export const AudioPlayer = defineComponent({
  displayName: 'AudioPlayer',
  statics: { compType: 'wysiwyg.viewer.components.AudioPlayer' },
  mixins: [soundPlayer],
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.AudioPlayerSkin',
})

export const SingleAudioPlayer = defineComponent({
  displayName: 'SingleAudioPlayer',
  statics: { compType: 'wysiwyg.common.components.singleaudioplayer.viewer.SingleAudioPlayer' },
  mixins: [soundPlayer],
  getDefaultSkinName: () => 'wysiwyg.common.components.singleaudioplayer.viewer.skins.SingleAudioPlayerSkin',
})
