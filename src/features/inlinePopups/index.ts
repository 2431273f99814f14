// Boxes that open over the page, such as the drawer with a phone's menu. Only one can be open.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const types = ['MenuContainer', 'MenuToggle', 'InlinePopup', 'InlinePopupToggle'].map(
  name => `wysiwyg.viewer.components.${name}`,
)

export const inlinePopups = feature({
  state: { openedId: null as string | null },
  setters: { updateOpenedInlinePopupId: 'openedId' },
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  props: () => import('./props'),
  packages: ['inlinePopup'],
  withOwnProps: ['inlinePopup'],
})
