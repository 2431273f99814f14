// Under these names pages ask for them.
const family = 'wysiwyg.common.components.verticalanchorsmenu.viewer.'
export const MENU = `${family}VerticalAnchorsMenu`
export const ITEM = `${family}VerticalAnchorsMenuItem`
