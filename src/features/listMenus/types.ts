// The component types of these menus.
export const VERTICAL = 'wysiwyg.common.components.verticalmenu.viewer.VerticalMenu'
export const EXPANDABLE = 'wysiwyg.viewer.components.ExpandableMenu'
export const TINY = 'wysiwyg.viewer.components.mobile.TinyMenu'
/** On phones, a vertical menu is a drop-down list. Some documents have the height of its entries there. */
export const HIGHEST_PAGE_LIST = 60
