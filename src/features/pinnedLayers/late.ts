// Layers for components that are pinned to the window. They are placed between header, pages and footer, so that
// components cover each other correctly without a z-index.
import {
  type ChildrenGroup,
  getMasterPageChildrenGroups,
  inVisualOrder,
} from '../../components/containers/masterPageGroups'
import { pickItems, record, value } from '../../model-runtime'
import type { ComponentLayout } from '../../page/records'
import { isOpen } from '../../view-model/input/experiments'
import { isMobileView } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { type AddedComponent, ownedBy } from '../../view-model/structure/addedComponents'
import { originalStructure } from '../../view-model/structure/structure'

const frameIds = value($ => $(originalStructure, 'masterPage')?.components ?? [])
const frameLayouts = record($ =>
  Object.fromEntries($(frameIds).map((id): [string, ComponentLayout] => [id, $(originalStructure, id)?.layout ?? {}])),
)
const groups = value(($): ChildrenGroup[] => {
  const inOrder = getMasterPageChildrenGroups($(frameIds), $(frameLayouts), $(isMobileView))
  return $(isOpen, 'bv_masterPageDomOrder') ? inVisualOrder(inOrder, $(frameLayouts)).groups : inOrder
})

/** The pinned components of the shown pages. */
const pinnedInPages = value($ => {
  const frame = new Set($(frameIds))
  return Object.keys(
    pickItems($(originalStructure), ({ id, layout }) => layout?.fixedPosition && layout.docked && !frame.has(id)),
  ).sort()
})

const layer = (id: string, components: readonly string[], zIndex?: number): Record<string, AddedComponent> => ({
  [id]: {
    structure: { componentType: id, layout: {}, parent: 'FESK_SITE', components: [...components] },
    ...(zIndex !== undefined && { props: { zIndex } }),
  },
})

export const addedComponents = record($ => {
  const all = $(groups)
  const pinned = (place: string): Partial<ChildrenGroup> =>
    all.find(({ type, id }) => type === 'PINNED' && id!.startsWith(`pinned${place}`)) ?? {}
  const isFixed = (id: string): boolean => $(frameLayouts, id)?.fixedPosition === true
  const [header, pages] = [pinned('BeforeSITE_HEADER'), pinned('BeforePAGES_CONTAINER')]
  const [footer, after] = [pinned('BeforeSITE_FOOTER'), pinned('After')]
  const aboveFooter = ['BACK_TO_TOP_BUTTON', 'QUICK_ACTION_BAR'].filter(id => $(frameIds).includes(id))
  const fixedAlone = all.flatMap(({ type, components }) => (type === 'OTHER' ? components : []))
  return ownedBy('PinnedRootAspect', {
    ...layer(
      'PINNED_ROOT_BEFORE_HEADER',
      [...(header.components ?? []), ...['SITE_HEADER'].filter(isFixed)],
      header.zIndex,
    ),
    ...layer('PINNED_ROOT_BEFORE_PAGES_CONTAINER', pages.components ?? [], pages.zIndex),
    ...layer('PINNED_ROOT_MAIN', $(pinnedInPages)),
    ...layer(
      'PINNED_ROOT_BEFORE_FOOTER',
      [...(footer.components ?? []), ...['SITE_FOOTER'].filter(isFixed), ...aboveFooter],
      footer.zIndex,
    ),
    ...layer('PINNED_ROOT_AFTER', [...(after.components ?? []), ...fixedAlone], after.zIndex),
  })
})

export default part({ addedComponents })
