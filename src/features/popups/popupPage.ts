// What a page looks like as a popup: its content lies over a backdrop that covers the page below. This comes with
// popups.
import type { VNode } from 'preact'
import type { PopupAlignment } from '../../components/containers/Page'
import type { ById } from '../../componentsCore/propValues'
import { layerHeight } from '../../helpers/look/layers'
import { styleElement } from '../../model-runtime'

export interface PopupPage {
  readonly props: {
    readonly id: string
    readonly closePopupPage: () => void
    readonly componentViewMode: string
    readonly compProp: ById<any>
    readonly isMeshLayoutMechanism: boolean
    readonly isMobileView: boolean
    readonly isResponsive: boolean
    readonly popupAlignment: PopupAlignment | null
    readonly siteWidth: number
  }
  getPageSkinProperties(): { '': object; bg: object; inlineContent: object }
  createFillLayers(backdrop: { bgStyle?: object | false; onClick?: ((event: MouseEvent) => void) | undefined }): VNode
}

export function popupLook(page: PopupPage): object {
  const { id, isResponsive, isMeshLayoutMechanism, siteWidth, componentViewMode, popupAlignment } = page.props
  const { bg, inlineContent, '': root } = page.getPageSkinProperties()
  const { bgStyle, onClick } = backdropOf(page)
  const inWindow = {
    pointerEvents: componentViewMode === 'editor' ? 'auto' : 'none',
    position: 'absolute',
    top: 0,
    left: 0,
    width: '100%',
    height: 'auto',
    minHeight: layerHeight,
  }
  const placed = {
    pointerEvents: 'none',
    minHeight: layerHeight,
    top: 0,
    left: 0,
    position: 'relative',
    // Only a band across the window holds the site's column. A box is docked to the window, however narrow that is. If
    // it is wider, the backdrop must be as wide as the box.
    minWidth: popupAlignment?.alignmentType === 'fullWidth' ? siteWidth : 'min-content',
    ...(isMeshLayoutMechanism && { height: 'auto', display: 'grid' }),
  }
  return {
    '': { ...(!isResponsive && root), 'data-ispopup': true, style: isResponsive ? inWindow : placed },
    // On phones, skins add a margin at the sides, which popups must not have.
    bg: isResponsive
      ? { ...bg, ...(onClick && { onClick, style: { pointerEvents: 'auto' } }) }
      : { style: { left: 0, right: 0 }, children: page.createFillLayers({ bgStyle, onClick }) },
    // Clicks beside the content must reach the layer behind the page, so only the content reacts to the pointer.
    inlineContent: {
      ...inlineContent,
      ...(!isResponsive && { style: { position: 'relative', display: 'flow-root' } }),
      addChildren: styleElement(`#${CSS.escape(id)}inlineContent > * {pointer-events:auto;}`, { key: 'style' }),
    },
  }
}

function backdropOf({ props }: PopupPage) {
  const { isMobileView, siteWidth, closePopupPage, compProp } = props
  const closesOnClick = compProp?.[isMobileView ? 'mobile' : 'desktop']?.popup?.closeOnOverlayClick
  return {
    onClick: closesOnClick ? () => closePopupPage() : undefined,
    // On phones the background belongs to the popup's page and is as high, so that scrolling works on it too.
    bgStyle: isMobileView && { width: `${siteWidth}px`, left: '', right: '' },
  }
}
