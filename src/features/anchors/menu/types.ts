// The component types of these menus.
const family = 'wysiwyg.common.components.verticalanchorsmenu.viewer.'
export const MENU = `${family}VerticalAnchorsMenu`
export const ITEM = `${family}VerticalAnchorsMenuItem`
