// The background behind every page: a colour, a picture or video, and an overlay.
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { joinURL } from '../../helpers/addresses/address'
import { getColor } from '../../helpers/look/colors'
import { cssUrl } from '../../helpers/look/css'
import { type Background, covers, pictureProps } from './picture'

/** The longest side of pictures that don't take the window's size, in pixels. */
const LONGEST = 1920
const LONGEST_ON_PHONES = 1000

const atTop = (alignType: Background['alignType']) =>
  alignType?.includes('left') ? 'top_left' : alignType?.includes('right') ? 'top_right' : 'top'

export const SiteBackground = defineComponent({
  displayName: 'SiteBackground',
  statics: { compType: 'wysiwyg.viewer.components.SiteBackground' },
  mixins: [skinBasedComp],
  propTypes: {
    compData: keys.Media.SiteBackground.data,
    isMobileView: keys.isMobileView,
    colorsMap: keys.Theme.colorsMap,
    staticMediaUrl: keys.ServiceTopology.staticMediaUrl,
    hideSiteBackground: keys.RenderFlags.hideSiteBackground,
    fixedSiteBackground: keys.BrowserFlags.fixedSiteBackground,
    style: keys.Component.style,
    video: keys.Media.backgroundVideo,
  },
  getInitialState: () => ({ isAriaHidden: false }),
  setAriaHiddenState(isAriaHidden: boolean) {
    this.setState({ isAriaHidden })
  },

  /** Whether the picture stays in place while the page scrolls. Some browsers and phones can't do that. */
  staysOnScreen({ mediaRef, scrollType }: Background): boolean {
    const { compData, isMobileView, fixedSiteBackground } = this.props
    const canStay = isMobileView ? compData?.mediaSizing === 'viewport' : fixedSiteBackground
    const isPicture = mediaRef?.type === 'Image' || mediaRef?.type === 'QuvVideo'
    return Boolean(canStay && isPicture && (scrollType === 'fixed' || scrollType === 'parallax'))
  },

  getSkinProperties() {
    const { compData, hideSiteBackground, style = {}, siteWidth, isResponsive } = this.props
    const background: Background = compData?.background ?? {}
    const slot = this.slotStyle(background)
    return {
      '': {
        // In a window narrower than the site the page scrolls sideways, so the background must be as wide as the site.
        style: {
          height: '100%',
          top: style.top,
          minHeight: style.minHeight,
          ...(!isResponsive && { minWidth: siteWidth }),
          // The browser may paint a fixed layer late, and tools that check the contrast of texts don't see it.
          ...(slot.position === 'fixed' && { backgroundColor: slot.backgroundColor }),
        },
        'aria-hidden': this.state.isAriaHidden,
        ...(hideSiteBackground && { 'data-dead-comp': true }),
      },
      current: { 'data-position': slot.position, style: slot },
      currentImage: this.pictureOf(background),
      currentVideo: { children: this.props.video },
      currentOverlay: { style: this.overlayStyle(background) },
    }
  },

  pictureOf(background: Background): Record<string, unknown> {
    const { compData, isMobileView } = this.props
    const { mediaRef, fittingType, alignType } = background
    const stays = this.staysOnScreen(background)
    const isScreenful = isMobileView && compData?.mediaSizing === 'viewport'
    const isFilled = fittingType === 'fill'
    const place = { fittingType, alignType: isScreenful && !isFilled ? atTop(alignType) : alignType }
    // The pictures of older sites have their own size, wherever they are.
    const fitsWindow = (isScreenful || stays) && !fittingType?.startsWith('legacy')
    const longest = isMobileView ? LONGEST_ON_PHONES : LONGEST
    const picture = pictureProps(mediaRef, place, fitsWindow ? undefined : longest)
    const moves = !isMobileView && stays && background.scrollType === 'parallax'
    // "100vh" doesn't change when a phone's browser shows and hides its bars. With another height the picture would
    // jump.
    const height = isScreenful && isFilled ? { height: '100vh' } : moves ? { height: '120%' } : {}
    return { ...picture, style: { ...covers, ...picture?.style, ...height } }
  },

  slotStyle(background: Background): Record<string, unknown> {
    const { colorsMap = [], isMobileView, style = {} } = this.props
    const stays = this.staysOnScreen(background) || background.mediaRef?.type === 'QuvVideo'
    const backgroundColor = background.color && getColor(colorsMap, background.color)
    return {
      ...covers,
      // A component may reach over the site's right edge. The shadow colours the page there, without making it wider.
      ...(backgroundColor && { backgroundColor, boxShadow: `100vw 0 ${backgroundColor}` }),
      ...(stays && { position: 'fixed', ...(isMobileView ? { willChange: 'transform' } : { top: style.top }) }),
    }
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

/** An older component: one picture across the whole screen. */
export const BgImageStrip = defineComponent({
  displayName: 'BgImageStrip',
  statics: { compType: 'wysiwyg.viewer.components.BgImageStrip' },
  mixins: [skinBasedComp],
  getDefaultSkinName: () => 'skins.viewer.bgimagestrip.BgImageStripSkin',
  isScreenWidth: () => true,
  getSkinProperties() {
    const { compData, compProp } = this.props
    const { alignType, fittingType } = compProp ?? {}
    return {
      bg: {
        'data-align-type': alignType,
        'data-fitting-type': fittingType,
        'data-type': 'bgimage',
        ...pictureProps(compData, { alignType, fittingType }),
      },
    }
  },
})
