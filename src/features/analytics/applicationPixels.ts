// Counts visits for installed applications: requests an invisible picture from each of them on every page.
import { setUrlParams, toUrl } from '../../helpers/addresses/address'
import { value } from '../../model-runtime'
import type { ApplicationEntry } from '../../page/records'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import { instanceOf } from '../../view-model/site/applicationData'
import { applications } from '../../view-model/site/applications'
import { soon } from '../reports'
import { mayHear } from './accounts'
import { countedAddress, pageAddress } from './pageAddress'
import { isSuppressed, visitOf } from './visit'

const counting = value($ =>
  Object.values($(applications)).filter(
    ({ pixelUrl, permissions }) => typeof pixelUrl === 'string' && permissions && !permissions.revoked,
  ),
)
/** The milliseconds between two requests, so that the page's own requests come first. */
const PAUSE = 100

export function askForPixels(this: ViewerSite, address: string, entries: readonly ApplicationEntry[]): void {
  const { window, isEdited } = visitOf(this)
  if (isEdited || isSuppressed(this)) return
  const [{ location }, page] = [window, pageAddress(address)]
  const pictures = entries.flatMap(entry => {
    const url = toUrl(entry.pixelUrl, location.href)
    if (!url || !/^https?:$/.test(url.protocol)) return []
    // The address contains the application's signed record, so it must be as safe as the page's own.
    url.protocol = location.protocol
    return setUrlParams(url.href, { instance: instanceOf(this.$read, entry), page, ck: Date.now() })
  })
  pictures.forEach((src, at) =>
    soon(window, at * PAUSE, () => {
      if (mayHear(this.$read, 'applicationPixels')) Object.assign(window.document.createElement('img'), { src })
    }),
  )
}

export const pixelRequests = effect(
  askForPixels,
  $ => mayHear($, 'applicationPixels') && [$(countedAddress), $(counting), $(input('AnalyticsAspect/returns'))],
)
