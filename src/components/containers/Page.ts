// The component for a page of the site or a popup.
import {
  createChildComponentMixin,
  defineComponent,
  inlineContentMixin,
  keys,
  scrollMixin,
  skinBasedComp,
} from '../../componentsCore'
import { fillLayersMixin } from '../background/fillLayers'

export interface PopupAlignment {
  alignmentType: 'nineGrid' | 'fullHeight' | 'fullWidth'
  horizontalAlignment: 'left' | 'right' | 'center'
  verticalAlignment: 'top' | 'bottom' | 'center'
  horizontalOffset: number
  verticalOffset: number
}

export const QuvPage = defineComponent({
  displayName: 'QuvPage',
  mixins: [fillLayersMixin, skinBasedComp, scrollMixin, createChildComponentMixin, inlineContentMixin],
  propTypes: {
    // Each page of a router is a new component, so that nothing typed on the last one stays.
    key: keys.FeskPageHOC.key,
    compDesign: keys.Media.Popup.data,
    defaultBackgroundStyle: keys.Container.defaultBackgroundStyle,
    defaultContentArea: keys.Container.defaultContentArea,
    isMobileDevice: keys.Device.isMobileDevice,
    layoutContainerClassName: keys.Layout.layoutContainerClassName,
    closePopupPage: keys.popupPage.close,
    siteWidth: keys.siteWidth,
    markVisitedPage: keys.Page.markVisitedPage,
    pageMinHeightDefault: keys.pageMinHeightDefault,
    pinnedChildrenIDs: keys.Component.pinnedChildrenIDs,
    isPopupPage: keys.Page.isPopupPage,
    popupAlignment: keys.Page.popupAlignment,
    quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight,
    componentViewMode: keys.RenderFlags.componentViewMode,
    pageComponentTypes: keys.Page.pageComponentTypes,
    layers: keys.Layout.layers,
    popupLook: keys.Page.popupLook,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.page.TransparentPageSkin',

  componentDidMount() {
    this.props.markVisitedPage?.(this.props.id)
  },

  isMobile(): boolean {
    return Boolean(this.props.isMobileView || this.props.isMobileDevice)
  },
  getPageMinHeight(): number {
    return this.props.compProp?.[this.isMobile() ? 'mobile' : 'desktop']?.minHeight || this.props.pageMinHeightDefault
  },
  /** The grid's settings for a page: as high as its content, but not lower than designed. */
  getMeshOverridesParams() {
    const fitToContentPadding = Number.parseInt(String(this.getSkinExports()?.paddingBottom), 10) || 0
    return {
      minHeight: this.getPageMinHeight(),
      fitToContentHeight: true,
      fitToContentPadding,
      width: this.props.siteWidth,
    }
  },

  getSkinProperties() {
    const { isPopupPage, popupLook } = this.props
    return isPopupPage && popupLook ? popupLook(this) : this.getPageSkinProperties()
  },

  getPageSkinProperties() {
    const {
      isMeshLayoutMechanism,
      isResponsive,
      structure,
      siteWidth,
      defaultBackgroundStyle,
      layoutContainerClassName,
      style,
    } = this.props
    // While a page is being left, its style has `position: absolute`, so that the next page can lie over it. "100%"
    // would then be the next page's height.
    const inMesh = style?.position ? { width: '100%', left: 0 } : { height: '100%', left: 0, position: 'relative' }
    // A page is as wide as the window, for its strips. Other components are placed in the site's column.
    const placed = {
      height: structure?.layout?.height,
      left: 0,
      width: '100%',
      minWidth: siteWidth,
      minHeight: this.getPageMinHeight(),
    }
    return {
      '': {
        'data-ismobile': this.isMobile(),
        'data-is-mesh-layout': Boolean(isMeshLayoutMechanism),
        style: isResponsive ? { ...style } : isMeshLayoutMechanism ? inMesh : placed,
      },
      bg: { style: defaultBackgroundStyle },
      inlineContent: { className: layoutContainerClassName, children: this.getPageInlineContentChildren() },
    }
  },

  getPageInlineContentChildren(): unknown {
    const { isResponsive, isMeshLayoutMechanism, layers, defaultContentArea } = this.props
    if (layers && (isResponsive || isMeshLayoutMechanism)) return layers.ofPage(this)
    return this.getChildrenRenderer({ contentArea: defaultContentArea, overrides: this.getMeshOverridesParams() })
  },
})
