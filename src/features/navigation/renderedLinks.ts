// Follows links of components that aren't link elements, such as a picture's button.
import { openWindow, safeAddress } from '../../helpers/addresses/safeAddress'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'

type RenderedLink = Record<string, string | undefined> | null | undefined

/**
 * Follows a rendered link. Returns false if it would leave the editor's preview, so that the caller can explain why
 * nothing happens.
 */
export function navigateToRenderedLink(this: ViewerSite, link: RenderedLink): boolean | void {
  const address = safeAddress(link?.['href'])
  if (!link || (!address && !link['data-no-physical-url'])) return
  const isOutside = !link['data-no-physical-url'] && !parseSiteUrl(this.$read(resolvedSiteData), address!)
  const type = link['data-type'] ?? ''
  const target = ['phone', 'mail'].includes(type) ? '_self' : (link['target'] ?? '_self')
  if (isOutside || ['phone', 'mail', 'document', 'external'].includes(type)) {
    const mayLeave = this.$read(effectiveRenderFlags)['isExternalNavigationAllowed'] !== false
    if (!mayLeave && (target === '_self' || type === 'mail')) return false
    const window = this.$read(windowObject)
    if (window) openWindow(window, address ?? '', target)
    return
  }
  this.$call('navigateTo', {
    href: address,
    target,
    noUrlChangeAttr: link['data-no-physical-url'],
    anchorData: link['data-anchor'],
    pageItemAdditionalData: link['data-page-item-context'],
  })
}
