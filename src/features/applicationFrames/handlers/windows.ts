// Applications open windows over the page, and go full screen on phones.
import { settings } from '../../../helpers/settings'
import { isMobileDevice } from '../../../view-model/input/browser'
import { isOpen } from '../../../view-model/input/experiments'
import { isMobileView } from '../../../view-model/input/inputModel'
import type { AppHandlers } from '.'
import { refusal } from './ways'

export const windows = {
  setFullScreenMobile({ site, frame: { application, component }, data: { isFullScreen = false } }) {
    const isOnPhone = site.$read(isOpen, 'allow_full_screen_on_mobile_devices') ? isMobileDevice : isMobileView
    if (!site.$read(isOnPhone)) return refusal('show full screen is only available in Mobile view')
    if (application?.appDefinitionId !== settings.chatApplication) return Promise.resolve(undefined)
    site.$call(isFullScreen ? 'enterFullScreenMode' : 'exitFullScreenMode')
    site.setSiteRootHiddenState(isFullScreen)
    component.setFullScreen?.(isFullScreen)
    return undefined
  },
} satisfies Partial<AppHandlers>
