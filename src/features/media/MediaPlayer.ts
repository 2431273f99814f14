// A video with its own controls. It is a box whose background is the video and whose content are the controls.
import { mediaContainer } from '../../components/containers/mediaContainers'
import { defineComponent, keys } from '../../componentsCore'
import { addProps, addStyle, type SkinProperties } from '../../componentsCore/renderSkin'

export const MediaPlayer = defineComponent({
  displayName: 'MediaPlayer',
  statics: {
    compType: 'wysiwyg.viewer.components.MediaPlayer',
    behaviors: { enterFullScreen: { methodName: 'enterFullscreen' }, exitFullScreen: { methodName: 'exitFullscreen' } },
  },
  mixins: [mediaContainer('MediaPlayer')],
  propTypes: {
    containerStyle: keys.MediaPlayerDesign.containerStyle,
    mask: keys.Media.mask,
    dropShadow: keys.Media.dropShadow,
    updatePlayerState: keys.Media.updatePlayerState,
  },
  getDefaultSkinName: () => 'skins.viewer.mediaPlayerDefaultSkin',

  componentDidMount() {
    document.addEventListener('fullscreenchange', this.onFullscreenChange)
  },
  componentWillUnmount() {
    document.removeEventListener('fullscreenchange', this.onFullscreenChange)
  },
  onFullscreenChange() {
    this.props.updatePlayerState(this.props.id, { fullscreen: document.fullscreenElement === this.refs[''] })
  },
  enterFullscreen() {
    const root: HTMLElement = this.refs['']
    const video = root.querySelector('video') as (HTMLVideoElement & { webkitEnterFullscreen?(): void }) | null
    // Some phones only show videos in full screen, with their own controls.
    if (root.requestFullscreen) root.requestFullscreen().catch(() => {})
    else video?.webkitEnterFullscreen?.()
  },
  exitFullscreen() {
    if (document.fullscreenElement) document.exitFullscreen().catch(() => {})
  },

  transformRefData(parts: SkinProperties) {
    const { mask, dropShadow, style, isResponsive, isMeshLayoutMechanism: isMesh, compDesign } = this.props
    // On responsive sites, boxes have no layers, because the service's style sheet draws their backgrounds. A film needs one.
    if (isResponsive) addProps(parts, 'background', { children: this.createFillLayers() })
    // In grids, the layer of other boxes holds their content. This one stands beside it, and would have no room there.
    if (isMesh) addStyle(parts, 'container', { position: undefined, width: undefined, height: undefined })
    if (mask) {
      // Borders and box shadows don't follow the mask, so they are replaced.
      addProps(parts, 'container', { style: { ...dropShadow } })
      addProps(parts, 'background', { style: { position: 'absolute', inset: 0, ...mask } })
    }
    const { width, height } = isResponsive ? { width: '100%', height: '100%' } : style
    addStyle(parts, 'inlineContentParent', { width, height })
    const shown = isResponsive ? (compDesign?.background?.mediaRef?.posterImageRef ?? {}) : style
    const [across, down] = [shown.width, shown.height].map(side => Number.parseFloat(`${side}`))
    addStyle(parts, 'container', { '--shape': across! / down! })
  },
})
