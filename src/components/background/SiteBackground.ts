// The background behind every page: a colour, a picture, and an overlay. The one before stays while the next fades in.
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { getColor } from '../../coreUtils/colors'
import { cssUrl } from '../../coreUtils/css'
import { joinURL } from '../../coreUtils/address'
import type { TiledImageInfo } from '../../fesk-custom-elements'
import { fillBehaviors } from './fillLayers'

interface Background {
  id?: string
  color?: string
  colorOverlay?: string
  colorOverlayOpacity?: number
  imageOverlay?: { uri: string }
  alignType?: TiledImageInfo['alignType']
  fittingType?: TiledImageInfo['fittingType']
  scrollType?: 'scroll' | 'fixed' | 'parallax'
  mediaRef?: { type: string; uri?: string; width?: number; height?: number; opacity?: number }
}
const covers = { position: 'absolute', top: 0, width: '100%', height: '100%' }

export const SiteBackground = defineComponent({
  displayName: 'SiteBackground',
  statics: { compType: 'wysiwyg.viewer.components.SiteBackground', behaviors: fillBehaviors },
  mixins: [skinBasedComp],
  propTypes: {
    compData: keys.Media.SiteBackground.data, isMobileView: keys.isMobileView, colorsMap: keys.Theme.colorsMap, staticMediaUrl: keys.ServiceTopology.staticMediaUrl,
    hideSiteBackground: keys.RenderFlags.hideSiteBackground, fixedSiteBackground: keys.BrowserFlags.fixedSiteBackground, style: keys.Component.style,
  },
  getInitialState: () => ({ isAriaHidden: false }),
  setAriaHiddenState(isAriaHidden: boolean) {
    this.setState({ isAriaHidden })
  },

  /** Some browsers, and phones without a background made for their window, can only scroll it. */
  scrollTypeOf({ mediaRef, scrollType = 'scroll' }: Background): string {
    const { compData, isMobileView, fixedSiteBackground } = this.props
    const canStay = isMobileView ? compData?.mediaSizing === 'viewport' : fixedSiteBackground
    return canStay && (mediaRef?.type === 'Image' || mediaRef?.type === 'QuvVideo') ? scrollType : 'scroll'
  },

  getSkinProperties() {
    const { id, compData, hideSiteBackground, style = {} } = this.props
    const background: Background = compData?.background ?? {}
    const key = background.id ?? ''
    return {
      '': {
        style: { height: '100%', top: style.top, minHeight: style.minHeight },
        'aria-hidden': this.state.isAriaHidden,
        ...(hideSiteBackground && { 'data-dead-comp': true }),
      },
      current: { key: `${key}${this.scrollTypeOf(background)}`, 'data-position': this.slotStyle(background).position, style: this.slotStyle(background) },
      currentImage: this.imageProps(background),
      currentOverlay: { style: this.overlayStyle(background) },
      previous: { id: `${id}_previous_noPrev` },
    }
  },

  slotStyle(background: Background): Record<string, unknown> {
    const { colorsMap = [], isMobileView, style = {} } = this.props
    const stays = this.scrollTypeOf(background) !== 'scroll' || background.mediaRef?.type === 'QuvVideo'
    return {
      ...covers,
      ...(background.color && { backgroundColor: getColor(colorsMap, background.color) }),
      ...(stays && { position: 'fixed', ...(isMobileView ? { willChange: 'transform' } : { top: style.top }) }),
    }
  },

  /** The element asks for the picture at the size that it covers. */
  imageProps({ mediaRef, fittingType, alignType }: Background): Record<string, unknown> {
    if (mediaRef?.type !== 'Image' || !mediaRef.uri) return { style: covers }
    const { uri, width = 0, height = 0, opacity } = mediaRef
    const info: TiledImageInfo = { imageData: { uri, width, height, displayMode: fittingType }, alignType, fittingType }
    return { parentConst: 'quv-bg-image', 'data-tiled-image-info': JSON.stringify(info), 'data-type': 'bgimage', style: { ...covers, display: 'block', opacity } }
  },

  overlayStyle({ colorOverlay, colorOverlayOpacity, imageOverlay }: Background): Record<string, unknown> {
    const { colorsMap = [], staticMediaUrl = '' } = this.props
    return {
      ...covers,
      ...(colorOverlay && { backgroundColor: getColor(colorsMap, colorOverlay, colorOverlayOpacity) }),
      ...(imageOverlay && { backgroundImage: cssUrl(joinURL(staticMediaUrl, imageOverlay.uri)) }),
    }
  },
})

/** An older strip. Its picture is painted when the strip has its size. */
export const BgImageStrip = defineComponent({
  displayName: 'BgImageStrip',
  statics: { compType: 'wysiwyg.viewer.components.BgImageStrip' },
  mixins: [skinBasedComp],
  getDefaultSkinName: () => 'skins.viewer.bgimagestrip.BgImageStripSkin',
  getSkinProperties() {
    const { alignType, fittingType } = this.props.compProp ?? {}
    return {
      bg: { style: {}, ...(alignType && { 'data-align-type': alignType }), ...(fittingType && { 'data-fitting-type': fittingType }), 'data-type': 'bgimage' },
    }
  },
})
