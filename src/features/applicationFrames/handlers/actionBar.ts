// Applications change their action in the bar of phones.
import { parseColor } from '../../../helpers/look/colors'
import { isFilled } from '../../../helpers/records'
import type { AppHandlers } from '.'
import { refusal } from './refusal'

export const actionBar = {
  setMobileActionBarButton({ site, frame, data: { visible, notifications, color } }) {
    const name = frame.application?.appDefinitionId
    if (!name) return refusal(`No matching app definition found for comp id ${frame.id}`)
    const change = {
      ...(visible !== undefined && { enabled: visible }),
      ...(notifications !== undefined && { notificationCount: notifications ? 1 : 0 }),
      ...(color !== undefined && parseColor(color) && { color }),
    }
    if (!isFilled(change)) return false
    try {
      site.$call('setQuickAction', name, change)
    } catch (error) {
      // Only some applications may have one. That is no fault of the page.
      throw (error as Error).message
    }
    return Promise.resolve(undefined)
  },
} satisfies Partial<AppHandlers>
