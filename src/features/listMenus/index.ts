// Menus in the form of lists: on the page, in the drawer of a phone, and behind its menu button.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'
import { EXPANDABLE, TINY, VERTICAL } from './types'

export { TINY }

const types = [VERTICAL, EXPANDABLE, TINY]

export const listMenus = feature({
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  packages: types,
  withOwnProps: [VERTICAL, EXPANDABLE],
})
