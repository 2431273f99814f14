// The layer that contains popups. While one is open, the focus stays in it, and the page behind it can't be used.
import { createElement, type VNode } from 'preact'
import { defineComponent, keys, modalLayerMixin } from '../../componentsCore'
import { markNew } from '../../componentsCore/lateClicks'
import { refTo } from '../../componentsCore/renderSkin'
import { layers } from '../../helpers/look/layers'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'

interface PopupLayer {
  label?: string
  allowSiteOverflow?: boolean
  onScrollHandler?(event: Event): void
}

export const PopupRoot = defineComponent({
  displayName: 'QuvPopupRoot',
  statics: { compType: 'PopupRoot' },
  mixins: [modalLayerMixin],
  propTypes: {
    currentPopupId: keys.currentPopupId,
    isMobileView: keys.isMobileView,
    isMesh: keys.Layout.isMeshLayoutMechanism,
    siteWidth: keys.siteWidth,
    isResponsive: keys.RendererModel.isResponsive,
    componentViewMode: keys.RenderFlags.componentViewMode,
    closePopupPage: keys.popupPage.close,
  },
  given: {} as PopupLayer,
  members: {} as { sizes?: ResizeObserver },
  getDefaultProps: () => ({ closesByBack: true }),

  componentDidMount(): void {
    this.followHeight()
    // While the page is being edited, the focus isn't changed.
    if (this.props.componentViewMode === 'editor') return
    if (this.isHidden()) return this.props.closePopupPage()
    this.followBoxes()
    const layer: HTMLElement = this.refs['']
    // This container has dialogs that can open above the popup, so it stays usable.
    this.openLayer(
      [...(layer.parentElement?.children ?? [])].filter(
        element => element !== layer && element.id !== ASPECT_COMPS_CONTAINER_ID,
      ),
    )
    layer.focus({ preventScroll: true })
  },
  componentDidUpdate(before): void {
    const layer: HTMLElement = this.refs['']
    // Another popup has opened from this one.
    if (!this.wakePage || before.currentPopupId === this.props.currentPopupId) return
    if (this.isHidden()) return this.props.closePopupPage()
    this.followBoxes()
    markNew(layer)
    layer.scrollTop = 0
    layer.focus({ preventScroll: true })
  },
  componentWillUnmount() {
    this.sizes?.disconnect()
    this.closeLayer()
  },
  /** Tells the popup how high its layer is: see `layerHeight`. */
  followHeight() {
    const layer: HTMLElement = this.refs['']
    const tell = () => layer.style.setProperty('--layer-height', `${layer.clientHeight}px`)
    tell()
    if (!('ResizeObserver' in window)) return
    this.sizes = new ResizeObserver(() => {
      tell()
      if (this.wakePage && this.isHidden()) this.props.closePopupPage()
    })
    this.sizes.observe(layer)
  },
  /** Many blockers look for what is new on a page, and hide a popup only when it is open. So do visitors, by hand. */
  followBoxes() {
    for (const box of this.boxes()) this.sizes?.observe(box)
  },
  boxes(): Element[] {
    const content = `#${CSS.escape(this.props.currentPopupId ?? '')}inlineContent >`
    // On responsive sites, sections are in a `main` without a box of its own. With grids, the box is in a layer.
    const around = 'main, [id$="-layer"]'
    const boxes = `${content} :not(style, ${around}), ${content} :is(${around}) > :not(style)`
    return [...(this.refs[''] as HTMLElement).querySelectorAll(boxes)]
  },
  /** Blockers of advertisements hide popups. The page behind one that nobody sees would seem dead. */
  isHidden(): boolean {
    const boxes = this.boxes()
    const isUnseen = (box: Element) => !box.getClientRects().length && getComputedStyle(box).display !== 'contents'
    return boxes.length > 0 && boxes.every(isUnseen)
  },
  onEscapeKey() {
    this.props.closePopupPage()
  },

  render(): VNode<any> {
    const {
      id,
      label,
      isMobileView,
      isMesh,
      siteWidth,
      isResponsive,
      allowSiteOverflow,
      onScrollHandler: onScroll,
      children,
    } = this.props
    const className = `POPUPS_ROOT${isMobileView ? ' mobile' : ''}${isResponsive ? ' responsive' : ''}`
    // The layer is only as wide as the page without its scroll bar, so that the popup's own scroll bar is visible.
    const style = {
      width: '100%',
      zIndex: layers.popups,
      outline: 'none',
      overscrollBehavior: 'contain',
      overflow: allowSiteOverflow ? 'auto' : 'hidden',
    }
    const inside = { margin: '0 auto', width: isMobileView ? siteWidth : 'auto', ...(!isMesh && { minHeight: '100%' }) }
    const dialog = {
      role: 'dialog',
      'aria-modal': true,
      'aria-label': label,
      tabIndex: -1,
      onKeyDown: this.preventTabbingOut,
    }
    const wrapper = {
      id: 'POPUPS_WRAPPER',
      className: 'POPUPS_WRAPPER',
      onScroll,
      ...(!isResponsive && { style: inside }),
    }
    return createElement(
      'div',
      { id, className, style, ref: refTo(this, ''), onScroll, ...dialog } as object,
      createElement('div', wrapper as object, children),
    )
  },
})
