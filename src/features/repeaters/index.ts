// Repeaters show a card for each item of their data, in rows.
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import { feature } from '../../view-model/feature'
import { traits } from '../../view-model/structure/pageStructure'

export const repeaters = feature({
  state: {
    /** For each repeater whose items share their anchors, the id of the item that was designed. */
    repeaterToTemplateItem: {} as Record<string, string | undefined>,
  },
  setters: { setRepeaterToTemplateItem: 'repeaterToTemplateItem/*' },
  wanted: ($): boolean => $(traits).types.has(REPEATER_COMP_TYPE),
  isAwaited: true,
  late: () => import('./late'),
  props: () => import('./props'),
  packages: ['repeater'],
  withOwnProps: ['repeater'],
})
