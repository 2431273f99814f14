// The button over a paused video. A click anywhere on the video does the same.
import { defineComponent } from '../../componentsCore'
import { atFirstClick } from '../../componentsCore/lateClicks'
import { type Layouter, setStyle } from '../../layout/layouter'
import { playerControls } from './playerControls'

export const MediaOverlayControls = defineComponent({
  displayName: 'MediaOverlayControls',
  statics: { compType: 'wysiwyg.viewer.components.MediaOverlayControls' },
  mixins: [playerControls],
  getDefaultSkinName: () => 'skins.viewer.mediaOverlayControlsDefaultSkin',

  clickVideo() {
    const {
      controlsData: { canPause, allowReplay },
      playbackState,
    } = this.props
    if (this.isPlaying() ? canPause : allowReplay || playbackState !== 'play_ended') this.togglePlay()
  },
  fitSize(root: HTMLElement) {
    setStyle(this.refs['catcher'], { ...areaOf(root) })
  },
  getTransformedCssStates() {
    const { playerInHoverInteraction } = this.props.controlsData
    return { $playing: this.isPlaying() ? 'playing' : 'resting', $rollIn: playerInHoverInteraction ? 'previews' : '' }
  },
  getSkinProperties() {
    return {
      '': { 'data-player-id': this.playerId() },
      catcher: { onClick: atFirstClick(this.clickVideo) },
      play: this.playButton(),
    }
  },
})

interface Box {
  top: number
  left: number
  width: number
  height: number
}
/** Where the video is, seen from its button. */
function areaOf(node: HTMLElement): Box | undefined {
  const player = node.ownerDocument.getElementById(node.dataset['playerId'] ?? '')
  // In full screen, the skin places it, and afterwards it must fit the page again.
  if (!player || player === player.ownerDocument.fullscreenElement) return undefined
  const [own, whole] = [node.getBoundingClientRect(), player.getBoundingClientRect()]
  return {
    top: whole.top - own.top,
    left: whole.left - own.left,
    width: player.offsetWidth,
    height: player.offsetHeight,
  }
}
/** Makes the clickable area as large as the video, wherever the button is. */
export const catcherLayout: Layouter<Box | undefined> = {
  types: ['wysiwyg.viewer.components.MediaOverlayControls'],
  measure: ({ node }) => areaOf(node),
  patch: ({ part }, box) => setStyle(part('catcher'), { ...box }),
}
