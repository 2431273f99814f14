// Addresses of pages in other languages, for sites where each language has its own address.
import { updateQueryStringParameter } from '../../helpers/addresses/address'
import { settings } from '../../helpers/settings'
import type { SiteLanguage } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { mainPagePath } from '../../view-model/site/addresses'
import { originalLanguage } from '../../view-model/site/languages'
import { PARAMETER } from '.'

interface Wanted {
  language: SiteLanguage
  isOriginal: boolean
  /** The site's domain. Undefined for free sites. */
  domain: string | undefined
}

/** The same page in another language. */
export function languageAddress(current: string, { language, isOriginal, domain }: Wanted): string {
  const { languageCode, resolutionMethod = '' } = language
  const hasSubdomain = domain !== undefined && resolutionMethod.toLowerCase() === 'subdomain'
  const address = updateQueryStringParameter(current, PARAMETER, isOriginal || hasSubdomain ? undefined : languageCode)
  const url = new URL(address)
  // On a foreign host, only the parameter changes.
  if (!domain || (url.hostname !== domain && !url.hostname.endsWith(`.${domain}`))) return address
  if (hasSubdomain && !isOriginal) url.hostname = `${languageCode}.${domain}`
  // The original language may also be shown at the bare domain.
  else if (url.hostname !== domain) url.hostname = `www.${domain}`
  return url.href
}

function inSixMonths(): Date {
  const date = new Date()
  date.setMonth(date.getMonth() + 6)
  return date
}

/** Opens a page at its address in this language: the one that a link leads to, or the one that is shown. */
export function openInLanguage(site: ViewerSite, language: SiteLanguage, link?: string, isRedirect = false): void {
  const window = site.$read(windowObject)
  if (!window) return
  const { location } = window
  const given: string | undefined = site.$model.publicModel?.domain || undefined
  const domain = given === settings.freeSiteDomain ? undefined : given
  const isOriginal = language.languageCode === site.$read(originalLanguage)?.languageCode
  const page = link ? new URL(link, location.href).href : location.href
  const address = languageAddress(page, { language, isOriginal, domain })
  if (address === location.href) return
  if (site.$read(isOpen, 'bv_multilingualAutoRedirect')) {
    site.$call('addCookie', {
      name: 'quvLanguage',
      value: language.languageCode,
      time: inSixMonths(),
      domain: given,
      path: site.$read(mainPagePath) || '/',
    })
  }
  if (isRedirect) location.replace(address)
  else location.assign(address)
}
