// The log-in bar in the menu of phones. The menu's data names the bar that it stands for.
import { pickItems, record } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { input } from '../../view-model/input/inputModel'
import { type AddedComponents, ownedBy } from '../../view-model/structure/addedComponents'
import { originalStructure } from '../../view-model/structure/structure'
import { TINY } from '../listMenus'
import { SECTION } from './LoginSocialBar'

const menus = record($ => pickItems($(originalStructure), ({ componentType }) => componentType === TINY))

const node = {
  type: 'Component' as const,
  componentType: SECTION,
  skin: 'wysiwyg.viewer.skins.mobile.TinyMenuMemberSectionSkin',
  styleId: 'tinyMenuMemberSection',
  layout: {},
}
function withSection(menu: StructureNode, barId: string): AddedComponents {
  const id = `${menu.id}tinyMenuMemberSection`
  const section = { ...node, parent: menu.id, dataQuery: `#${barId}` }
  return {
    [menu.id]: { structure: { ...menu, components: [...(menu.components ?? []), id] } },
    ...ownedBy('SiteMembersAspect', { [id]: { structure: section } }),
  }
}

/** The menus that have a log-in bar, with the bar in them. The server doesn't know who comes, so it draws none. */
export const menuSections = record(($): AddedComponents => {
  if (!$(input('afterFirstClientRender'))) return {}
  return Object.assign(
    {},
    ...Object.values($(menus)).map(menu => {
      const barId = itemOf($, 'document_data', menu.dataQuery)?.['loginSocialBarRef']?.id as string | undefined
      return barId && withSection(menu, barId)
    }),
  )
})
