// A menu with nested entries. On the page they open on hover, in drawers by a button. On phones, the one that stands on
// the page is a drop-down list.
import type { VNode } from 'preact'
import { phoneMenuMixin } from '../../components/menu/phoneMenu'
import {
  type ComponentDefinition,
  defineComponent,
  defineMixin,
  endClick,
  keys,
  type MenuItem,
  skinBasedComp,
} from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { atFirstClick } from '../../componentsCore/lateClicks'
import { aroundMenu, keepInWindow, turnLists } from './layout'
import { EXPANDABLE, HIGHEST_PAGE_LIST, VERTICAL } from './types'

const arrow = (): VNode<any> =>
  element('svg', { viewBox: '0 0 12 12', 'aria-hidden': true }, element('path', { d: 'M2 4l4 4 4-4' }))

export const listMenuMixin = defineMixin({
  mixins: [skinBasedComp],
  propTypes: {
    menuItems: keys.Menu.menuItems,
    currentUrlPageId: keys.Component.currentUrlPageId,
    translate: keys.Accessibility.getTranslatedAriaLabel,
  },
  /** The keys of the opened entries. */
  getInitialState: () => ({ openKeys: [] as readonly string[] }),

  siteLabel(): string {
    return this.props.translate('AriaLabels', 'dropDownMenu_AriaLabel_TopLevel_SiteNavigation', 'Site')
  },
  toggleEntry(key: string) {
    const { openKeys } = this.state
    this.setState({ openKeys: openKeys.includes(key) ? openKeys.filter(open => open !== key) : [...openKeys, key] })
  },

  entries(items: readonly MenuItem[], isExpandable: boolean, parent = ''): VNode<any>[] {
    return items.map((item, at) => {
      const key = `${parent}${at}`
      const below = item.items ?? []
      const { parentConstType, ...link } = item.link?.['render'] ?? {}
      const isOpen = this.state.openKeys.includes(key)
      const toggle = atFirstClick(() => this.toggleEntry(key))
      const opens = isExpandable && below.length > 0
      // Lists beside their entry are open while it has the focus, which keys and fingers only give to what can take it.
      // Screen readers may press it without that.
      const focus = ({ currentTarget }: MouseEvent): void => (currentTarget as HTMLElement).focus()
      const heading = below.length > 0 ? { tabIndex: 0, role: 'button', 'aria-haspopup': true, onClick: focus } : {}
      const name = link.href
        ? element('a', { ...link, ...(item.isSelected && { 'aria-current': 'page' }) }, item.label)
        : // An entry without a link opens its nested entries, like the button beside it.
          element('span', opens ? { onClick: toggle } : heading, item.label)
      const label = this.props.translate('AriaLabels', 'ListMenu_AriaLabel_More', `More of ${item.label}`)
      const button =
        opens &&
        element('button', { type: 'button', 'aria-expanded': isOpen, 'aria-label': label, onClick: toggle }, arrow())
      return element(
        'li',
        // Its button stands behind the label, which is on the left of Arabic ones.
        { key, dir: 'auto', 'data-is-open': isOpen, 'data-has-more': below.length > 0 },
        name,
        button,
        below.length > 0 && element('ul', {}, this.entries(below, isExpandable, `${key}-`)),
      )
    })
  },
})

const listMenu = (type: string, displayName: string, skin: string): ComponentDefinition =>
  defineComponent({
    displayName,
    statics: { compType: type },
    mixins: [listMenuMixin, phoneMenuMixin],
    propTypes: { isResponsive: keys.RendererModel.isResponsive, isMobileDevice: keys.Device.isMobileDevice },
    getDefaultSkinName: () => skin,
    /** Whether the pointer has just followed an entry. Its list would cover the place that it led to. */
    getInitialState: () => ({ isFollowed: false }),
    members: {} as { wasOpen?: boolean },
    /** Since the last layout the visitor may have scrolled, and the lists open where the window has room. */
    placeList({ target }: Event) {
      const list = (target as Element).closest('li')?.querySelector('ul')
      if (!list) return
      const root: HTMLElement = this.refs['']
      turnLists(root, aroundMenu(root))
      keepInWindow(list)
    },
    /** Only this event tells in all browsers that it is a finger or pen: clicks don't in older ones, as on many iPads. */
    notice({ target, pointerType }: PointerEvent) {
      const list = pointerType !== 'mouse' && (target as Element).closest('li')?.querySelector('ul')
      this.wasOpen = !list || getComputedStyle(list).visibility === 'visible'
    },
    /**
     * A finger can't hover, nor can many pens: the first tap on an entry opens the list there, and the second follows the
     * link.
     */
    followEntry(event: MouseEvent) {
      const { target, detail } = event
      if (detail && this.wasOpen === false) return endClick(event)
      // A pointer keeps the list open by itself. With the focus there, it would stay open once the pointer has left.
      if (detail) (target as Element).closest<HTMLElement>('span')?.blur()
      const link = (target as Element).closest<HTMLElement>('li li > a[href]')
      if (!link || !detail) return
      link.blur()
      this.setState({ isFollowed: true })
    },
    getSkinProperties() {
      const { menuItems = [], compProp, isMobileView, isResponsive, isMobileDevice, structure } = this.props
      if (type === VERTICAL && isMobileView) {
        const list = this.getMobileSkinProperties('menuContainer', compProp?.['itemsAlignment'])
        return { ...list, '': { ...list[''], style: { maxHeight: HIGHEST_PAGE_LIST } } }
      }
      // Responsive sites have no view for phones, but there, too, the window has no room beside the menu.
      const isExpandable = type === EXPANDABLE || Boolean(isResponsive && isMobileDevice)
      const rowHeight = isExpandable ? 0 : Math.floor((structure?.layout?.height ?? 0) / Math.max(1, menuItems.length))
      return {
        '': {
          tagName: 'nav',
          'aria-label': this.siteLabel(),
          'data-is-expandable': isExpandable,
          ...(!isExpandable && {
            'data-is-followed': this.state.isFollowed,
            onClick: this.followEntry,
            onMouseLeave: () => this.state.isFollowed && this.setState({ isFollowed: false }),
            onPointerDown: this.notice,
            onPointerOver: this.placeList,
            onFocusCapture: this.placeList,
          }),
          'data-open-side': compProp?.['subMenuOpenSide'] ?? 'right',
          style: { textAlign: compProp?.['itemsAlignment'], ...(rowHeight > 0 && { '--row': `${rowHeight}px` }) },
        },
        menuContainer: { children: this.entries(menuItems, isExpandable) },
      }
    },
  })

export const listMenuComponents = [
  listMenu(VERTICAL, 'VerticalMenu', 'wysiwyg.common.components.verticalmenu.viewer.skins.VerticalMenuSolidColorSkin'),
  listMenu(EXPANDABLE, 'ExpandableMenu', 'wysiwyg.viewer.skins.ExpandableMenuSkin'),
]
