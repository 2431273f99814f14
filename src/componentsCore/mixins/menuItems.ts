// A mixin for menus that are shown as a drop-down list on phones.
import { renderLink } from '../../helpers/addresses/links'
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'

export interface MenuItem {
  id?: string
  label?: string
  link?: { type: string; pageId?: { id: string } | string; innerRoute?: string; [field: string]: any }
  items?: readonly MenuItem[]
  isSelected?: boolean
  displayCount?: number
}
interface ComboBoxItem {
  key: string | undefined
  value: string | undefined
  text: string | undefined
  isSelected: boolean | undefined
  link: unknown
}

export const mobileDropDownMenuMixin = defineMixin({
  propTypes: {
    navigateToRenderedLink: keys.Navigation.navigateToRenderedLink,
    linkRenderInfo: keys.Link.renderInfo,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    previewTooltipCallback: keys.RenderRealtimeConfig.previewTooltipCallback,
  },
  /** All items in one list, each before its sub-items. Items without a link only name a group, and are left out. */
  flattenMenuItems(items: readonly MenuItem[]): MenuItem[] {
    const all = (list: readonly MenuItem[]): MenuItem[] => list.flatMap(item => [item, ...all(item.items ?? [])])
    return all(items).filter(({ link }) => link)
  },
  getMenuItemValue({ link, label }: MenuItem): string | undefined {
    if (link?.type === 'PageLink') return (typeof link.pageId === 'object' ? link.pageId.id : link.pageId) ?? label
    return (link?.type === 'DynamicPageLink' && link.innerRoute) || label
  },
  getItemText({ label, displayCount }: MenuItem, alignment?: string): string | undefined {
    if (typeof displayCount !== 'number') return label
    return alignment === 'right' ? `(${displayCount}) ${label}` : `${label} (${displayCount})`
  },
  convertMenuItemsToComboBoxItems(items: MenuItem[], alignment?: string): ComboBoxItem[] {
    const { linkRenderInfo, rootNavigationInfo } = this.props
    return items.map(item => ({
      isSelected: item.isSelected,
      text: this.getItemText(item, alignment),
      key: item.id,
      value: this.getMenuItemValue(item),
      link: item.link ? renderLink(item.link as any, linkRenderInfo, rootNavigationInfo ?? undefined) : item.label,
    }))
  },
  /**
   * The value of the selected item. An item is also selected if one of its sub-items is, so the last one is the real
   * page.
   */
  getSelectedPage(items: ComboBoxItem[]): string {
    return items.filter(({ isSelected }) => isSelected).at(-1)?.value ?? ''
  },
  onSelectionChange(event: { payload?: { link?: unknown }; target: Element }) {
    const { navigateToRenderedLink, previewTooltipCallback } = this.props
    if (navigateToRenderedLink(event.payload?.link) === false) {
      previewTooltipCallback?.(event.target.getBoundingClientRect(), 'text_editor_inactive_link_on_preview')
    }
  },
})
