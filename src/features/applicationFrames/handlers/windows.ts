// Applications open windows over the page, and go full screen on phones.
import { POPUP_HREF, safeAddress } from '../../../helpers/addresses/safeAddress'
import { settings } from '../../../helpers/settings'
import { ASPECT_COMPS_CONTAINER_ID } from '../../../model-runtime/constants'
import { isMobileDevice } from '../../../view-model/input/browser'
import { isOpen } from '../../../view-model/input/experiments'
import { isMobileView } from '../../../view-model/input/inputModel'
import { primaryPage } from '../../../view-model/site/site'
import { FRAMES } from '../../../view-model/structure/componentTypes'
import { compTypes } from '../../../view-model/structure/structure'
import type { Sender } from '../accept'
import { elementOf } from '../frame'
import type { OpenerBox } from '../popupPlace'
import { openModal, openPopup, type WindowRequest } from '../windows'
import type { AppHandlers } from '.'
import { refusal } from './refusal'

type Wanted = Readonly<Record<string, unknown>> & { url?: string; position?: Readonly<Record<string, unknown>> }

/** What the window's frame is told, or nothing if its address could run a script in the site's page. */
function requestOf({ frame: { id, item } }: Sender, wanted: Wanted): WindowRequest | undefined {
  const { url, width, height, theme, title } = wanted
  if (url === POPUP_HREF || !safeAddress(url, ['http:', 'https:'])) return undefined
  const { applicationId, referenceId: externalId, tpaData }: Readonly<Record<string, unknown>> = item ?? {}
  const options = { applicationId, externalId, tpaData, width, height, theme, title }
  return { origCompId: id, url: url!, ...Object.fromEntries(Object.entries(options).filter(isGiven)) }
}
const isGiven = ([, value]: [string, unknown]): boolean => Boolean(value) || value === 0
const badAddress = refusal('A window needs an address that begins with "http" or "https".')

/** For so many milliseconds a window that closes is still heard: it may lead the visitor on. */
const LAST_WORDS = 50

const wholeNumber = (given: unknown): number => Math.trunc(Number.parseFloat(String(given))) || 0

function boxOf({ frame }: Sender): OpenerBox | undefined {
  const box = elementOf(frame)?.getBoundingClientRect()
  if (!box) return undefined
  const { top: actualTop, left: actualLeft, width, height } = box
  // A banner or somebody else's element above the site moves the layer of the windows, too.
  const from = document.getElementById(ASPECT_COMPS_CONTAINER_ID)?.offsetParent?.getBoundingClientRect()
  const { top = -scrollY, left = -scrollX } = from ?? {}
  return { top: actualTop - top, left: actualLeft - left, width, height, actualTop, actualLeft }
}

const opener =
  (persistent: boolean) =>
  ({ data, ...sender }: Sender & { data: Wanted }) => {
    // A modal window is the topmost one.
    if (sender.site.$read(compTypes, sender.frame.id) === `${FRAMES}.TPAModal`) return undefined
    const request = requestOf(sender, data)
    if (!request) return badAddress
    const { origin = 'FIXED', placement = 'CENTER', x, y } = data.position ?? {}
    const position = { origin: String(origin), placement: String(placement), x: wholeNumber(x), y: wholeNumber(y) }
    const answer = openPopup(sender.site, { ...request, origCompStyle: boxOf(sender), position, persistent })
    // One that stays on all pages may be open for the whole visit.
    if (!persistent) sender.frame.component.stayFor?.(answer)
    return answer
  }

export const windows = {
  openPopup: opener(false),
  openPersistentPopup: opener(true),
  openModal({ data, ...sender }) {
    const request = requestOf(sender, data)
    if (!request) return badAddress
    const answer = openModal(sender.site, request)
    sender.frame.component.stayFor?.(answer)
    return answer
  },
  closeWindow({ frame, data }) {
    setTimeout(() => frame.component.hide?.(data), LAST_WORDS)
  },

  setFullScreenMobile({ site, frame: { application, component }, data: { isFullScreen = false } }) {
    const isOnPhone = site.$read(isOpen, 'allow_full_screen_on_mobile_devices') ? isMobileDevice : isMobileView
    if (!site.$read(isOnPhone)) return refusal('show full screen is only available in Mobile view')
    if (application?.appDefinitionId !== settings.chatApplication) return Promise.resolve(undefined)
    component.setFullScreen?.(isFullScreen, site.$read(primaryPage))
    site.$call(isFullScreen ? 'enterFullScreenMode' : 'exitFullScreenMode')
    site.setSiteRootHiddenState(isFullScreen)
    return undefined
  },
} satisfies Partial<AppHandlers>
