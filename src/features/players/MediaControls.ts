// The control bar of a video: play, position, time, volume and full screen.
import { type ComponentType, createElement } from 'preact'
import { componentClass, defineComponent, keys } from '../../componentsCore'
import { address } from '../../helpers/addresses/address'
import type { Layouter } from '../../layout/layouter'
import { clock, ownDrag } from './AudioPlayer'
import { playerControls } from './playerControls'
import { Storyboard } from './Storyboard'

const Preview = componentClass(Storyboard) as ComponentType<object>

/** The events after which the time is read from the video. It isn't part of the model, because it changes often. */
const news = ['timeupdate', 'durationchange', 'seeking', 'emptied']

export const MediaControls = defineComponent({
  displayName: 'MediaControls',
  statics: { compType: 'wysiwyg.viewer.components.MediaControls' },
  mixins: [playerControls],
  propTypes: {
    fullscreen: keys.Media.fullscreen,
    volume: keys.Media.volume,
    muted: keys.Media.muted,
    staticVideoUrl: keys.ServiceTopology.staticVideoUrl,
  },
  members: {} as { player?: HTMLElement | null },
  getDefaultSkinName: () => 'skins.viewer.mediaControlsDarkSkin',
  getInitialState: () => ({ time: 0, duration: 0, soughtTime: undefined as number | undefined }),

  componentDidMount() {
    document.addEventListener('keydown', this.onKey)
    this.follow(document.getElementById(this.playerId()))
  },
  componentDidUpdate() {
    this.follow(document.getElementById(this.playerId()))
  },
  componentWillUnmount() {
    document.removeEventListener('keydown', this.onKey)
    this.follow(null)
  },
  fitSize(root: HTMLElement) {
    setSizeClass(root, root.offsetWidth)
  },
  /** In full screen, the space bar pauses the video and lets it go on, also after a click on the picture. */
  onKey(event: KeyboardEvent) {
    if (event.key !== ' ' || !this.props.fullscreen || (event.target as Element).closest('button')) return
    event.preventDefault()
    if (!event.repeat) this.togglePlay()
  },
  /** The events of a video don't bubble, so this listens in the capture phase. */
  follow(player: HTMLElement | null) {
    if (player === (this.player ?? null)) return
    news.forEach(name => this.player?.removeEventListener(name, this.readTime, true))
    news.forEach(name => player?.addEventListener(name, this.readTime, true))
    this.player = player
  },
  readTime({ target }: Event) {
    // Ignores the preview video in the bar itself.
    if (this.refs['']?.contains(target)) return
    const { currentTime: time, duration } = target as HTMLVideoElement
    this.setState({ time, duration: Number.isFinite(duration) ? duration : 0 })
  },

  /** The video is paused while the visitor drags the handle. */
  startSeeking({ target, pointerId }: PointerEvent) {
    ;(target as Element).setPointerCapture(pointerId)
    this.tellPlayer('seekStart')
  },
  seek({ target }: { target: HTMLInputElement }) {
    this.tellPlayer('seek', { time: Number(target.value) })
  },
  endSeeking({ target }: { target: HTMLInputElement }) {
    this.tellPlayer('seekEnd', { time: Number(target.value) })
  },
  /** Shows a preview of the time under the pointer. */
  lookAhead({ currentTarget, clientX }: PointerEvent) {
    const { left, width } = (currentTarget as Element).getBoundingClientRect()
    const share = Math.min(Math.max((clientX - left) / width, 0), 1)
    this.setState({ soughtTime: share * this.state.duration })
  },
  storyboard(): object | 'remove' {
    const {
      controlsData: { storyboardUrl, videoAspectRatio: aspectRatio },
      staticVideoUrl,
    } = this.props
    const { soughtTime: time, duration } = this.state
    if (!storyboardUrl || time === undefined || !duration) return 'remove'
    const picture = { src: address(staticVideoUrl, storyboardUrl.split('/')), time, aspectRatio }
    return { style: { '--share': time / duration }, children: createElement(Preview, picture) }
  },
  setVolume({ target }: { target: HTMLInputElement }) {
    this.tellPlayer('setVolume', { volume: Number(target.value) })
    if (this.props.muted) this.tellPlayer('unMute')
  },
  toggleSound() {
    const { muted, volume } = this.props
    // The visitor may have dragged it to nothing.
    if (volume === 0) this.tellPlayer('setVolume', { volume: 1 })
    this.tellPlayer(muted || volume === 0 ? 'unMute' : 'mute')
  },
  toggleFullScreen({ detail: clicks }: MouseEvent) {
    this.tellPlayer(this.props.fullscreen ? 'exitFullScreen' : 'enterFullScreen')
    // After a click, the space bar would press this button again. Who came by keyboard keeps his place.
    if (clicks) this.refs.play?.focus({ preventScroll: true })
  },

  getSkinProperties() {
    const {
      controlsData: { disableAudio, hasAudio },
      fullscreen,
      muted,
    } = this.props
    const { time, duration } = this.state
    const volume = muted ? 0 : Math.abs(this.props.volume ?? 1)
    const position = `${clock(time)} / ${clock(duration)}`
    const isSilent = disableAudio || !hasAudio
    const share = (part: number): object => ({ '--share': `${part * 100}%` })
    return {
      // The time bar runs to the right in all languages.
      '': { role: 'group', 'aria-label': this.say('Video'), dir: 'ltr' },
      play: this.playButton(),
      progress: {
        ...ownDrag,
        value: time,
        max: duration,
        disabled: !duration,
        'aria-label': this.say('Position'),
        'aria-valuetext': position,
        style: share(duration && time / duration),
        onPointerDown: this.startSeeking,
        onInput: this.seek,
        onLostPointerCapture: this.endSeeking,
        onPointerMove: this.lookAhead,
        onPointerLeave: () => this.setState({ soughtTime: undefined }),
      },
      storyboard: this.storyboard(),
      time: { children: duration > 0 && position },
      sound: isSilent
        ? 'remove'
        : this.button(volume ? 'volume' : 'muted', volume ? 'Sound off' : 'Sound on', this.toggleSound),
      volume: isSilent
        ? 'remove'
        : {
            ...ownDrag,
            value: volume,
            'aria-label': this.say('Volume'),
            style: share(volume),
            onInput: this.setVolume,
          },
      fullscreen: fullscreen
        ? this.button('exitFullscreen', 'Leave full screen', this.toggleFullScreen)
        : this.button('fullscreen', 'Full screen', this.toggleFullScreen),
    }
  },
})

const widths = { minimal: [0, 350], small: [0, 450], normal: [450, 1200], large: [1200, Infinity] } as const
/** Sets a size class, because skins hide some controls in narrow bars. */
function setSizeClass(node: HTMLElement, width: number): void {
  const names = Object.entries(widths).flatMap(([name, [from, to]]) => (from < width && width < to ? name : []))
  node.setAttribute('data-element-query-width', names.join(' '))
}
export const barLayout: Layouter<number | undefined> = {
  types: ['wysiwyg.viewer.components.MediaControls'],
  measure: ({ id, measures }) => measures.width[id],
  patch: ({ node }, width) => width && setSizeClass(node, width),
}
