// The menu of phones: a button that opens the list of pages, over the whole window or below the button.

import type { VNode } from 'preact'
import { defineComponent, keys, modalLayerMixin } from '../../componentsCore'
import { atFirstClick } from '../../componentsCore/lateClicks'
import { layers } from '../../helpers/look/layers'
import { listMenuMixin } from './ListMenu'
import { TINY } from './types'

/** The smallest distance between the list and the window's edge. */
const MARGIN = 8
/** Where the skins let the list begin that covers the window. */
const LIST_TOP = 72

export const TinyMenu = defineComponent({
  displayName: 'TinyMenu',
  statics: { compType: TINY },
  mixins: [listMenuMixin, modalLayerMixin],
  propTypes: {
    window: keys.pageBehind,
    isAllowed: keys.RenderFlags.isTinyMenuOpenAllowed,
    isMobileView: keys.isMobileView,
  },
  getInitialState: () => ({ isOpen: false, shift: 0, top: 0 }),
  getDefaultProps: () => ({ closesByBack: true }),
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.mobile.TinyMenuFullScreenSkin',

  componentDidUpdate({ currentUrlPageId }, before: { isOpen?: boolean }): void {
    const { isOpen } = this.state
    // "Back" has led to another page.
    if (isOpen && currentUrlPageId !== this.props.currentUrlPageId) this.close()
    if (isOpen === before.isOpen) return
    if (!isOpen) return this.closeLayer()
    // The button isn't covered, because it also closes the menu.
    this.openLayer([])
    if (this.isClassic()) this.keepInWindow()
    else this.keepBelowButton()
  },
  componentWillUnmount() {
    this.closeLayer()
  },
  onEscapeKey() {
    this.close()
  },
  /** Whether the list opens below the button. */
  isClassic(): boolean {
    return Boolean(this.getSkinExports()?.['isClassic'])
  },
  /** Moves the list into the window: it is wider than its button, which can be at either edge. */
  keepInWindow(): void {
    const { left, right } = this.refs['menuContainer'].getBoundingClientRect()
    const beyond = Math.max(right + MARGIN - document.documentElement.clientWidth, 0)
    const missing = Math.max(MARGIN - left, 0) || -beyond
    if (missing) this.setState({ shift: this.state.shift + missing })
  },
  /** In a high header the button stands lower than the list begins. It would cover the first entries. */
  keepBelowButton(): void {
    const { bottom } = this.refs['menuButton'].getBoundingClientRect()
    const isHigh = bottom < document.documentElement.clientHeight / 2
    this.setState({ top: isHigh && bottom > LIST_TOP ? bottom : 0 })
  },
  close() {
    this.setState({ isOpen: false })
  },
  toggle() {
    this.setState({ isOpen: !this.state.isOpen && this.props.isAllowed !== false })
  },
  /** Links lead away from the menu, and the log-in opens its dialog above the page. */
  closeByLink({ target }: Event) {
    if ((target as Element).closest('a[href], button:not([aria-expanded])')) this.close()
  },

  getSkinProperties() {
    const { id, menuItems = [] } = this.props
    const { isOpen, shift, top } = this.state
    const entries: VNode<any>[] = this.entries(menuItems, true)
    return {
      '': {
        tagName: 'nav',
        'aria-label': this.siteLabel(),
        'data-is-open': isOpen,
        'data-is-expandable': true,
        'data-classic': this.isClassic(),
        ...(isOpen && { onKeyDown: this.preventTabbingOut, style: { zIndex: layers.openBox } }),
      },
      fullScreenOverlay: { onClick: this.close },
      menuButton: {
        'aria-expanded': isOpen,
        'aria-controls': `${id}menuContainer`,
        'aria-label': this.siteLabel(),
        onClick: atFirstClick(this.toggle),
        className: this.classSet({ menuOpen: isOpen }),
      },
      menuContainer: {
        onClick: this.closeByLink,
        style: { ...(shift && { translate: `${shift}px` }), ...(top && { top }) },
      },
      memberSection: { children: this.props.children },
      menuItems: { children: entries },
    }
  },
})
