// The video of a player. The visitor starts and pauses it by controls, by a click, or by pointing at it. It pauses
// while it isn't visible.
import { defineComponent } from '../../componentsCore'
import { isUnderWay, type MediaEvent, stateAfter } from './playback'
import type { PlaybackState, PlayerState } from './players'
import { videoOwner } from './videoOwner'
import { VolumeFade } from './volumeFade'

export interface Interaction {
  /** With "none", there is no silent preview on hover. */
  rollIn?: string
  /** "toggle": a click also pauses. */
  click?: string
  allowReplay?: boolean
}

/** The states in which the player itself has paused the video, and not the visitor. */
const busy: readonly PlaybackState[] = ['seek_playing', 'seek_paused', 'stopped', 'ready']

export const PlayerVideo = defineComponent({
  displayName: 'PlayerVideo',
  mixins: [videoOwner],
  given: {} as { interaction?: Interaction | undefined; isPreviewed?: boolean },
  members: {} as { fade?: VolumeFade },
  playerType: 'mediaPlayer',

  componentDidMount() {
    const owner = this.owner()
    owner?.addEventListener('pointerenter', this.preview)
    owner?.addEventListener('pointerleave', this.endPreview)
  },
  componentWillUnmount() {
    const owner = this.owner()
    owner?.removeEventListener('pointerenter', this.preview)
    owner?.removeEventListener('pointerleave', this.endPreview)
    this.fade?.stop()
  },
  owner(): HTMLElement | null {
    return document.getElementById(this.props.ownerId)
  },

  now(): PlayerState {
    return this.props.aspect.getData()
  },
  isNow(state: PlaybackState): boolean {
    return this.now().playbackState === state
  },
  set(changes: PlayerState) {
    const { aspect, ownerId } = this.props
    aspect.updatePlayerState(ownerId, changes)
  },
  tell(event: MediaEvent) {
    if (event.type === 'volume' && this.isFaded()) return
    const { playbackState = '' } = this.now()
    if (playbackState === 'play_preview') {
      // The preview repeats while the pointer is over the video.
      if (event.playbackState === 'play_ended') this.command?.('play')
      return
    }
    const isPause = event.type === 'playstate' && event.playbackState === 'paused'
    if (isPause && busy.includes(playbackState)) return
    // While it is in sight and can be heard, only the visitor pauses it: also by a media key, or by leaving its slide.
    const isWish = isPause && this.isSeen() && !this.now().muted
    this.set({ ...stateAfter(event), ...(isWish && { previousPlaybackState: 'paused' }) })
  },

  followSight(isSeen: boolean) {
    const { previousPlaybackState, playbackState = '' } = this.now()
    if (previousPlaybackState === 'playing') {
      this.set({ playbackPausedByService: !isSeen })
      this.command?.(isSeen ? 'play' : 'pause')
    } else if (!isSeen) this.endPreview()
    else if (
      // The visitor may have paused the video before it had loaded.
      !previousPlaybackState &&
      ['', 'loading', 'ready'].includes(playbackState) &&
      this.props.settings.autoplay &&
      this.props.mayStart
    )
      this.play()
  },

  play(time = -1) {
    const hasEnded = this.isNow('play_ended')
    if (hasEnded && this.props.interaction?.allowReplay === false) return
    const isPreviewed = this.isNow('play_preview')
    this.set({ previousPlaybackState: 'playing', ...(isPreviewed && { playbackState: 'playing' }) })
    // The preview has muted the video, so the chosen sound is restored.
    if (isPreviewed && !this.now().muted) this.command?.('unMute')
    if (time >= 0 || hasEnded) this.command?.('seek', Math.max(0, time))
    this.command?.('play')
  },
  pause(time = -1) {
    this.set({ previousPlaybackState: 'paused' })
    this.command?.('pause')
    if (time >= 0) this.command?.('seek', time)
  },
  stop() {
    this.set({ previousPlaybackState: 'stopped', playbackState: 'stopped' })
    this.command?.('stop')
  },

  preview({ pointerType }: { pointerType?: string } = {}) {
    const { previousPlaybackState } = this.now()
    if (!this.props.isPreviewed || pointerType === 'touch' || previousPlaybackState) return
    this.set({ playbackState: 'play_preview' })
    this.command?.('mute')
    this.command?.('play')
  },
  endPreview() {
    if (!this.isNow('play_preview')) return
    this.command?.('stop')
    this.set({ playbackState: 'ready' })
  },

  startSeeking() {
    const { playbackState = '' } = this.now()
    if (playbackState.startsWith('seek')) return
    const isPlaying = isUnderWay(this.now())
    this.set({ playbackState: isPlaying ? 'seek_playing' : 'seek_paused' })
    if (isPlaying) this.command?.('pause')
  },
  endSeeking(time: number) {
    this.command?.('seek', time)
    if (this.now().previousPlaybackState === 'playing') this.command?.('play')
    else this.set({ playbackState: 'paused' })
  },

  /** Whether a fade changes the volume. The video's volume isn't the visitor's choice then. */
  isFaded(): boolean {
    return this.fade?.value !== undefined || (this.now().volume ?? 1) < 0
  },
  sendVolume(volume: number) {
    this.command?.('setVolume', volume)
  },
  fadeVolume(isOut: boolean, seconds = 0) {
    const { muted, volume = 1 } = this.now()
    if (muted || !this.command) return
    const chosen = Math.abs(volume)
    this.fade ??= new VolumeFade(this.sendVolume)
    this.fade.start(isOut ? Math.max(0, volume) : 0, isOut ? 0 : chosen, seconds)
    this.set({ volume: isOut ? -chosen : chosen })
  },
  /** Sets the volume, and ends a running fade. */
  setVolume(volume: number) {
    if (this.isFaded()) {
      this.fade?.stop()
      this.set({ volume })
    }
    this.sendVolume(volume)
  },
  setSound(command: 'mute' | 'unMute') {
    if (this.isFaded()) this.setVolume(Math.abs(this.now().volume ?? 1))
    this.command?.(command)
  },

  behave(name: string, { time, volume, duration }: { time?: number; volume?: number; duration?: number }) {
    const behaviors: Record<string, () => void> = {
      play: () => this.play(time),
      pause: () => this.pause(time),
      togglePlay: () => (isUnderWay(this.now()) ? this.pause() : this.play()),
      stop: this.stop,
      playPreview: () => this.preview(),
      seek: () => this.command?.('seek', time),
      seekStart: this.startSeeking,
      seekEnd: () => this.endSeeking(time ?? 0),
      setVolume: () => this.setVolume(volume ?? 0),
      volumeFadeOut: () => this.fadeVolume(true, duration),
      volumeFadeIn: () => this.fadeVolume(false, duration),
      mute: () => this.setSound('mute'),
      unMute: () => this.setSound('unMute'),
    }
    if (Object.hasOwn(behaviors, name)) behaviors[name]!()
  },
})
