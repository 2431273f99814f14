// A video of an outside service, played in an iframe.
import { createElement } from 'preact'
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { safeFrameAddress } from '../../helpers/addresses/safeAddress'
import { type FrameSize, frameSize, playerAddress, playerTitle, type VideoItem } from '../../helpers/videoPlayers'
import { whenSlideShown } from '../../helpers/visitor/slides'

/** Without these permissions, browsers don't let the iframe start a video with sound. */
const permissions = 'autoplay; encrypted-media; picture-in-picture'

export const Video = defineComponent({
  displayName: 'Video',
  statics: { compType: 'wysiwyg.viewer.components.Video' },
  mixins: [skinBasedComp],
  propTypes: {
    isPlayingAllowed: keys.RenderFlags.isPlayingAllowed,
    compData: keys.Component.compData,
    serviceTopology: keys.ServiceTopology.serviceTopology,
  },
  given: {} as { addItemProp?: boolean },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.VideoSkin',

  componentDidMount() {
    this.load()
  },
  componentDidUpdate() {
    this.load()
  },

  /** The video's data, which is empty if none was chosen. */
  video(): VideoItem {
    return (this.props.compData ?? {}) as VideoItem
  },
  size(): FrameSize {
    const { compProp, style } = this.props
    return frameSize(this.video(), compProp ?? {}, style ?? {})
  },
  address(): string | undefined {
    const { compProp, isPlayingAllowed, serviceTopology } = this.props
    return safeFrameAddress(
      playerAddress(this.video(), compProp ?? {}, {
        isPlayingAllowed,
        size: this.size(),
        playersUrl: serviceTopology?.videoPlayersUrl,
      }),
    )
  },
  /**
   * Loads the player after the page was laid out, so that the page's own content comes first. On a later slide, it
   * waits until that is shown.
   */
  load() {
    const frame: HTMLIFrameElement | null | undefined = this.refs.videoFrame?.querySelector('iframe')
    const address = this.address()
    const isMissing = (): boolean => frame?.getAttribute('src') !== address
    if (!frame || !address || !isMissing()) return
    const start = (): void => void (frame.isConnected && isMissing() && (frame.src = address))
    setTimeout(() => whenSlideShown(frame, start))
  },

  getSkinProperties() {
    const title = playerTitle(this.video())
    const address = this.address()
    const frame = {
      // A new address gets a new iframe. In the old one, it would add an entry to the browser's history.
      key: address,
      'data-src': address,
      title,
      'aria-label': title,
      allow: permissions,
      allowFullScreen: true,
      loading: 'lazy',
      frameBorder: '0',
      width: '100%',
      height: '100%',
      ...(this.props.addItemProp && { itemProp: 'image' }),
    }
    return {
      '': { style: this.size() },
      videoFrame: { children: createElement('iframe', frame as object) },
      preview: { style: { display: 'none' } },
    }
  },
})
