// The component types of these menus.
export const VERTICAL = 'wysiwyg.common.components.verticalmenu.viewer.VerticalMenu'
export const EXPANDABLE = 'wysiwyg.viewer.components.ExpandableMenu'
export const TINY = 'wysiwyg.viewer.components.mobile.TinyMenu'
