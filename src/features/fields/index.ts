// Fields of forms. Their code loads on pages that have one.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const TEXT_INPUT = 'wysiwyg.viewer.components.inputs.TextInput'
const LIST = 'wysiwyg.viewer.components.inputs.ComboBoxInput'

export const fields = feature({
  wanted: ($): boolean => $(compIdsByType, TEXT_INPUT) !== undefined,
  late: () => import('./late'),
  withOwnProps: [TEXT_INPUT],
})

export const lists = feature({
  wanted: ($): boolean => $(compIdsByType, LIST) !== undefined,
  // Phones always load this code, as their menu is such a list.
  async late() {
    const lists = await import('./lists')
    lists.addPhoneCode()
    return lists
  },
  withOwnProps: [LIST, 'core.components.PageList'],
})
