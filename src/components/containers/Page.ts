// The component for a page of the site or a popup.
import { cloneElement, createElement, type VNode } from 'preact'
import {
  createChildComponentMixin, defineComponent, inlineContentMixin, keys, scrollMixin, skinBasedComp,
} from '../../componentsCore'
import { styleElement } from '../../model-runtime'
import { fillLayersMixin } from '../background/fillLayers'
import { createLayer, type LayerChild } from '../layers'
import { groupChildren, reorderDOMForA11y } from './sections'

const horizontal = { left: 'left', right: 'right', center: 'hCenter' } as const
const vertical = { top: 'top', bottom: 'bottom', center: 'vCenter' } as const
export interface PopupAlignment {
  alignmentType: 'nineGrid' | 'fullHeight' | 'fullWidth'
  horizontalAlignment: keyof typeof horizontal
  verticalAlignment: keyof typeof vertical
  horizontalOffset: number
  verticalOffset: number
}

const inMiddle = { hCenter: { px: 0 }, vCenter: { px: 0 } }

/** Translates a popup's alignment in the window into a docking record. */
export function popupDocking(alignment: PopupAlignment | null): LayerChild['docked'] {
  if (!alignment) return undefined
  const [x, y] = [horizontal[alignment.horizontalAlignment], vertical[alignment.verticalAlignment]]
  const none = { px: 0 }
  const places = {
    nineGrid: { [x]: { px: alignment.horizontalOffset }, [y]: { px: alignment.verticalOffset } },
    fullHeight: { top: none, bottom: none, [x]: none },
    fullWidth: { left: none, right: none, [y]: none },
  }
  return places[alignment.alignmentType]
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
    const { isResponsive, isMeshLayoutMechanism, isPopupPage, popupAlignment, meshParams, id, defaultContentArea } =
      this.props
    if (isResponsive) return this.getResponsiveChildrenRenderer()
    if (!isMeshLayoutMechanism) return this.getChildrenRenderer({
      contentArea: defaultContentArea, overrides: this.getMeshOverridesParams(),
    })
    const children: VNode<any>[] = [this.props.children ?? []].flat()
    if (isPopupPage) {
      const [first] = meshParams?.components ?? []
      const docked = popupDocking(popupAlignment) ?? first?.docked ?? inMiddle
      return createLayer({
        id: `${id}-layer`, children, childrenMeshParams: first ? [{ ...first, docked }] : [], isFixedLayer: false,
      })
    }
    return this.renderChildrenForMesh(children)
  },

  renderChildrenForMesh(children: VNode<any>[]): unknown {
    const { id, pinnedChildrenIDs = {}, meshParams, quvTopAdsHeight, defaultContentArea, isExperimentOpen } = this.props
    const isPinned = (child: VNode<any>): boolean => Boolean(pinnedChildrenIDs[child.props.id])
    const rest = this.getChildrenRenderer({
      children: children.filter(child => !isPinned(child)), contentArea: defaultContentArea,
      overrides: this.getMeshOverridesParams(),
    })
    if (isExperimentOpen?.('bv_pinnedRoot')) return rest
    const fixed = (meshParams?.components ?? []).filter(({ isFixed, docked }: LayerChild) => isFixed === true && docked)
    return [
      createLayer({
        id: `${id}-pinned-layer`,
        children: children.filter(isPinned),
        childrenMeshParams: fixed,
        quvTopAdsHeight,
      }),
      ...rest,
    ]
  },

  getResponsiveChildrenRenderer(): unknown {
    const { children, fixedChildrenIDs = [], pageComponentTypes = {}, quvTopAdsHeight } = this.props
    return reorderDOMForA11y(groupChildren(children ?? [], fixedChildrenIDs, pageComponentTypes)).map(group => {
      if (group.type === 'MAIN') {
        return createElement(
          'main', { key: 'main', style: { display: 'contents' } } as object,
          (group.comp as { comp: VNode }[]).map(({ comp }) => comp),
        )
      }
      const comp = group.comp as VNode<any>
      if (group.type === 'PINNED') return createLayer({
        id: `${comp.props.id}-pinned-layer`, children: [comp], quvTopAdsHeight, zIndex: group.zIndex,
      })
      return group.zIndex === undefined ? comp : cloneElement(comp, { zIndex: group.zIndex })
    })
  },
})
