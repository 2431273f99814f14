// The props of the boxes and their buttons.
import { callback, input } from '../../view-model/input/inputModel'
import { type ComponentProps, pageBehind, type SiteProps } from '../../view-model/props/rows'
import { compBehaviors } from '../../view-model/structure/behaviors'

const openedId = input('InlinePopupAspect/openedId')

export const siteProps = {
  pageBehind,
  'InlinePopup.open': callback((site, id: string) => site.updateOpenedInlinePopupId(id)),
  'InlinePopup.close': callback(site => site.updateOpenedInlinePopupId(null)),
} satisfies SiteProps

export const componentProps = {
  'InlinePopup.isOpen': (id, $) => $(openedId) === id,
  'InlinePopup.targetId': (id, $) =>
    compBehaviors(id, $).find(({ behavior }) => behavior?.name === 'toggle')?.behavior?.targetId,
  'InlinePopup.isTargetOpen': (id, $) => {
    const toggle = compBehaviors(id, $).find(({ behavior }) => behavior?.name === 'toggle')
    return toggle !== undefined && $(openedId) === toggle.behavior?.targetId
  },
} satisfies ComponentProps
