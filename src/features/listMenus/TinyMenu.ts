// The menu of phones: a button, and the site's pages over all of the window or below the button.
import type { VNode } from 'preact'
import { defineComponent, keys, modalLayerMixin } from '../../componentsCore'
import { lateKeys } from '../../componentsCore/latePropKeys'
import { listMenuMixin } from './ListMenu'
import { TINY } from './types'

export const TinyMenu = defineComponent({
  displayName: 'TinyMenu',
  statics: { compType: TINY },
  mixins: [listMenuMixin, modalLayerMixin],
  propTypes: { window: lateKeys.pageBehind, isAllowed: lateKeys.RenderFlags.isTinyMenuOpenAllowed, isMobileView: keys.isMobileView },
  getInitialState: () => ({ isOpen: false }),
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.mobile.TinyMenuFullScreenSkin',

  componentDidUpdate(_: unknown, before: { isOpen?: boolean }) {
    const { isOpen } = this.state
    if (isOpen === before.isOpen) return
    // The button stays within reach: it closes the menu.
    if (isOpen) this.openLayer([])
    else this.closeLayer()
  },
  componentWillUnmount() {
    this.closeLayer()
  },
  onEscapeKey() {
    this.close()
  },
  close() {
    this.setState({ isOpen: false })
  },
  toggle() {
    this.setState({ isOpen: !this.state.isOpen && this.props.isAllowed !== false })
  },
  closeByLink({ target }: Event) {
    if ((target as Element).closest('a[href]')) this.close()
  },

  getSkinProperties() {
    const { id, menuItems = [] } = this.props
    const { isOpen } = this.state
    const entries: VNode<any>[] = this.entries(menuItems, true)
    return {
      '': {
        tagName: 'nav', 'aria-label': this.siteLabel(), 'data-is-open': isOpen, 'data-is-expandable': true,
        'data-classic': Boolean(this.getSkinExports()?.['isClassic']),
        ...(isOpen && { onKeyDown: this.preventTabbingOut, style: { zIndex: 1002 } }),
      },
      fullScreenOverlay: { onClick: this.close },
      menuButton: {
        'aria-expanded': isOpen, 'aria-controls': `${id}menuContainer`, 'aria-label': this.siteLabel(), onClick: this.toggle,
        className: this.classSet({ menuOpen: isOpen }),
      },
      menuContainer: { onClick: this.closeByLink },
      menuItems: { children: entries },
    }
  },
})
