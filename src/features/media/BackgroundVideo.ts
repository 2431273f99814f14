// The video behind a component's content. It only plays while it is visible.
import { defineComponent } from '../../componentsCore'
import { type MediaEvent, stateAfter } from './playback'
import { videoOwner } from './videoOwner'

export const BackgroundVideo = defineComponent({
  displayName: 'BackgroundVideo',
  mixins: [videoOwner],
  playerType: 'mediaContainer',

  componentDidUpdate(before) {
    // Starting needs both mayStart and the autoplay setting. Only a change of that result acts, so
    // updates of other props neither restart nor pause the video.
    const [did, does] = [before, this.props].map(props => props.mayStart && Boolean(props.media.autoplay))
    if (did === does) return
    if (does) this.autoplay()
    else this.command?.('pause')
  },

  followSight(isSeen: boolean) {
    if (!isSeen) return this.command?.('pause')
    // A video that was playing goes on, and one that is still loading or ready may start by
    // itself. One in another state, such as paused, is left alone.
    const { previousPlaybackState, playbackState = 'loading' } = this.props.aspect.getData()
    if (previousPlaybackState === 'playing') this.command?.('play')
    else if (playbackState === 'loading' || playbackState === 'ready') this.autoplay()
  },
  autoplay() {
    if (this.isSeen() && this.props.mayStart && this.props.media.autoplay) this.play()
  },
  play() {
    const { aspect, ownerId } = this.props
    aspect.updatePlayerState(ownerId, { previousPlaybackState: 'playing' })
    this.command?.('play')
  },

  // playPreview sends the command without recording 'playing', so unlike play it doesn't itself
  // ask followSight to resume the video later.
  behave(name: string) {
    if (name === 'play') this.play()
    else if (name === 'playPreview') this.command?.('play')
    else if (name === 'pause' || name === 'stop') this.command?.(name)
  },
  tell(event: MediaEvent) {
    const { aspect, ownerId } = this.props
    aspect.updatePlayerState(ownerId, stateAfter(event))
  },
})
