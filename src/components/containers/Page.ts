// The component for a page of the site or a popup.
import {
  createChildComponentMixin, defineComponent, inlineContentMixin, keys, scrollMixin, skinBasedComp,
} from '../../componentsCore'
import { styleElement } from '../../model-runtime'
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
    compDesign: keys.Media.Popup.data, defaultBackgroundStyle: keys.Container.defaultBackgroundStyle,
    defaultContentArea: keys.Container.defaultContentArea, isMobileDevice: keys.Device.isMobileDevice,
    layoutContainerClassName: keys.Layout.layoutContainerClassName, closePopupPage: keys.popupPage.close,
    siteWidth: keys.siteWidth,
    markVisitedPage: keys.Page.markVisitedPage, pageMinHeightDefault: keys.pageMinHeightDefault,
    pinnedChildrenIDs: keys.Component.pinnedChildrenIDs, isPopupPage: keys.Page.isPopupPage,
    popupAlignment: keys.Page.popupAlignment, quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight,
    componentViewMode: keys.RenderFlags.componentViewMode, pageComponentTypes: keys.Page.pageComponentTypes,
    layers: keys.Layout.layers,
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
  shouldCloseOverlay(view: 'mobile' | 'desktop'): boolean {
    return Boolean(this.props.compProp?.[view]?.popup?.closeOnOverlayClick)
  },

  getSkinProperties() {
    return this.props.isPopupPage ? this.getPopupPageSkinProperties() : this.getPageSkinProperties()
  },

  getPageSkinProperties() {
    const {
      isMeshLayoutMechanism, isResponsive, structure, siteWidth, defaultBackgroundStyle, layoutContainerClassName,
      style,
    } = this.props
    // While a page is being left, its style has `position: absolute`, so that the next page can lie over it.
    const inMesh = { height: '100%', left: 0, position: style?.position ?? 'relative' }
    // A page is as wide as the window, for its strips. Other components are placed in the site's column.
    const placed = {
      height: structure?.layout?.height, left: 0, width: '100%', minWidth: siteWidth,
      minHeight: this.getPageMinHeight(),
    }
    return {
      '': {
        'data-ismobile': this.isMobile(),
        'data-is-mesh-layout': Boolean(isMeshLayoutMechanism),
        style: isResponsive ? {} : isMeshLayoutMechanism ? inMesh : placed,
      },
      bg: { style: defaultBackgroundStyle },
      inlineContent: { className: layoutContainerClassName, children: this.getPageInlineContentChildren() },
    }
  },

  getPopupPageSkinProperties() {
    const { id, isResponsive, isMeshLayoutMechanism, siteWidth, isPopupPage, componentViewMode } = this.props
    const { bg, inlineContent, '': root } = this.getPageSkinProperties()
    const inWindow = {
      pointerEvents: componentViewMode === 'editor' ? 'auto' : 'none', position: 'absolute', top: 0, left: 0,
      width: '100%', height: 'auto', minHeight: '100vh',
    }
    const placed = {
      pointerEvents: 'none', minHeight: '100vh', minWidth: siteWidth, top: 0, left: 0, position: 'relative',
      ...(isMeshLayoutMechanism && { height: 'auto', display: 'grid' }),
    }
    return {
      '': { ...(!isResponsive && root), 'data-ispopup': Boolean(isPopupPage), style: isResponsive ? inWindow : placed },
      // On phones, skins add a margin at the sides, which popups must not have.
      bg: isResponsive
        ? bg
        : { style: { left: 0, right: 0 }, children: this.createFillLayers(this.getBackdropProps()) },
      // Clicks beside the content must reach the layer behind the page, so only the content reacts to the pointer.
      inlineContent: {
        ...inlineContent,
        ...(!isResponsive && { style: { position: 'relative', display: 'flow-root' } }),
        addChildren: styleElement(`#${CSS.escape(id)}inlineContent > * {pointer-events:auto;}`, { key: 'style' }),
      },
    }
  },

  getBackdropProps() {
    const { isMobileView, siteWidth, closePopupPage } = this.props
    return {
      onClick: this.shouldCloseOverlay(isMobileView ? 'mobile' : 'desktop') ? closePopupPage : undefined,
      // On phones the background belongs to the popup's page and is as high, so that scrolling works on it too.
      bgStyle: isMobileView && { width: `${siteWidth}px`, left: '', right: '' },
    }
  },

  getPageInlineContentChildren(): unknown {
    const { isResponsive, isMeshLayoutMechanism, layers, defaultContentArea } = this.props
    if (layers && (isResponsive || isMeshLayoutMechanism)) return layers.ofPage(this)
    return this.getChildrenRenderer({ contentArea: defaultContentArea, overrides: this.getMeshOverridesParams() })
  },
})
