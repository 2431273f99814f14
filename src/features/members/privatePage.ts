// Until somebody asks for a password or signs members in, a private page says that it is one.
import { errorPages } from '../../helpers/settings'
import { value } from '../../model-runtime'
import type { NavigationInfo } from '../../page/records'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import { resolvedSiteData, urlOf } from '../../view-model/site/addresses'
import { isPrimaryPageAllowed } from '../../view-model/site/pages'
import { primaryPage } from '../../view-model/site/site'

/** Some feature brings the dialogs. */
const isAnybodyAsking = value($ => Object.values($(input('features'))).some(({ packages }) => packages?.includes('dialogs')), false)
const waitingNavigation = input('NavigationBaseAspect/nextNavigationInfoForSM')

export const privatePage = effect(sayThatItIsPrivate, $ => {
  const wanted = $(waitingNavigation) ?? ($(isPrimaryPageAllowed) ? undefined : $(primaryPage))
  return wanted && !$(isAnybodyAsking) && [wanted]
})

/** At its own address: a member may come back to it. */
function sayThatItIsPrivate(this: ViewerSite, wanted: NavigationInfo): void {
  const address = urlOf(this.$read(resolvedSiteData), wanted)
  this.$call('startNavigationProcess', { ...wanted, pageId: errorPages.FORBIDDEN, address } as NavigationInfo)
}
