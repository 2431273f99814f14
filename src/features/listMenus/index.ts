// Menus that are lists: beside the page, in the drawer of a phone, and behind its menu button.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

export const VERTICAL = 'wysiwyg.common.components.verticalmenu.viewer.VerticalMenu'
export const EXPANDABLE = 'wysiwyg.viewer.components.ExpandableMenu'
export const TINY = 'wysiwyg.viewer.components.mobile.TinyMenu'

export const listMenus = feature({
  wanted: ($): boolean => [VERTICAL, EXPANDABLE, TINY].some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  packages: ['verticalMenu', 'expandableMenu', 'tinyMenu'],
})
