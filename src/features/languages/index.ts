// From one language of the site to another: at an address of its own, or on the page that is shown.
import { updateQueryStringParameter } from '../../helpers/addresses/address'
import { settings } from '../../helpers/settings'
import type { SiteLanguage } from '../../page/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { mainPagePath } from '../../view-model/site/addresses'
import {
  hasLanguageAddresses, isMultilingual, languageOfAddress, originalLanguage, siteLanguageCode, siteLanguages,
} from '../../view-model/site/languages'
import { currentNavigationInfo } from '../../view-model/site/site'

export { texts } from './texts'

const PARAMETER = 'lang'

interface Wanted {
  language: SiteLanguage
  isOriginal: boolean
  /** The site's own domain. Free sites have none. */
  domain: string | undefined
}

/** The same page in another language. */
export function languageAddress(current: string, { language, isOriginal, domain }: Wanted): string {
  const { languageCode, resolutionMethod = '' } = language
  const hasSubdomain = domain !== undefined && resolutionMethod.toLowerCase() === 'subdomain'
  const address = updateQueryStringParameter(current, PARAMETER, isOriginal || hasSubdomain ? undefined : languageCode)
  const url = new URL(address)
  // Without a label of its own the bare domain is the original's.
  if (!domain || (url.hostname !== domain && !url.hostname.endsWith(`.${domain}`))) return address
  if (hasSubdomain && !isOriginal) url.hostname = `${languageCode}.${domain}`
  else if (url.hostname !== domain) url.hostname = `www.${domain}`
  return url.href
}

function inSixMonths(): Date {
  const date = new Date()
  date.setMonth(date.getMonth() + 6)
  return date
}

export const languages = feature({
  functions: {
    /** Codes also come from menus of applications and site code: a language that the site doesn't speak changes nothing. */
    navigateToLanguage(code: string): void {
      const language = this.$read(siteLanguages).find(({ languageCode }) => languageCode === code)
      if (!language) return
      if (!this.$read(hasLanguageAddresses)) return this.updateCurrentLanguage(code)
      const window = this.$read(windowObject)
      if (!window) return
      const { location } = window
      const given: string | undefined = this.$model.publicModel?.domain || undefined
      const domain = given === settings.freeSiteDomain ? undefined : given
      const isOriginal = code === this.$read(originalLanguage)?.languageCode
      const address = languageAddress(location.href, { language, isOriginal, domain })
      if (address === location.href) return
      if (this.$read(isOpen, 'bv_multilingualAutoRedirect')) {
        this.$call(
          'addCookie',
          {
            name: 'quvLanguage', value: code, time: inSixMonths(), domain: given,
            path: this.$read(mainPagePath) || '/',
          },
        )
      }
      location.href = address
    },
  },
  init(instance) {
    const tellBrowser = (): void => {
      const root = instance.$read(windowObject)?.document?.documentElement
      const code = instance.$read(siteLanguageCode)
      if (root && code && instance.$read(isMultilingual)) root.lang = code
    }
    instance.$watch(siteLanguageCode, tellBrowser)
    tellBrowser()
    const isInStep = () => instance.$read(siteLanguageCode) === instance.$read(languageOfAddress)
    const sharesAddress = () => instance.$read(isMultilingual) && !instance.$read(hasLanguageAddresses)
    instance.$watch(siteLanguageCode, () => {
      if (!sharesAddress() || isInStep()) return
      const { anchorData, skipHistory, restoreScrollTo, ...page } = instance.$read(currentNavigationInfo) ?? {}
      instance.$call('navigateTo', { ...page, queryParams: { ...page.queryParams, [PARAMETER]: instance.$read(siteLanguageCode) } })
    })
    // Back and forward may lead to another language.
    instance.$watch(languageOfAddress, () => {
      if (sharesAddress() && !isInStep()) instance.updateCurrentLanguage(instance.$read(languageOfAddress)!)
    })
  },
})
