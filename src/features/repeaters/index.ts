// Repeaters show a card for each item of their data, in rows.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { repeaterNodes } from '../../view-model/structure/repeaters'

export const repeaters = feature({
  state: {
    /** For each repeater whose items share their anchors, the id of the item that was designed. */
    repeaterToTemplateItem: {} as Record<string, string | undefined>,
  },
  setters: { setRepeaterToTemplateItem: 'repeaterToTemplateItem/*' },
  wanted: ($): boolean => isFilled($(repeaterNodes)),
  isAwaited: true,
  late: () => import('./late'),
  props: () => import('./props'),
  packages: ['repeater'],
  withOwnProps: ['repeater'],
})
