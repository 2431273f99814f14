// The banner of free sites: which one stands above the page, and what it shows.
import { record, value } from '../../model-runtime'
import { isOpen } from '../input/experiments'
import { callback, input, isMobileView, rendererModel } from '../input/inputModel'
import { textsOf, visitorLanguage, visitorLanguageDirection } from '../site/languages'
import { effectiveRenderFlags } from '../site/renderFlags'
import { isPreview, isResponsive, queryValue } from '../site/site'
import { ownedBy } from './aspectComponents'
import { layoutOf } from './component'
import { originalStructure } from './structure'

const ID = 'QUV_ADS'

/** Agencies may show a brand of their own. */
const brand = value($ => {
  const { accountName: brandName, websiteUrl: brandSiteUrl, accountLogo: brandLogoUrl } = $(rendererModel).siteOwnerCoBranding ?? {}
  return { brandName, brandSiteUrl, brandLogoUrl }
})
const componentType = value($ => {
  const { brandName, brandLogoUrl } = $(brand)
  const hasBrand = $(isOpen, 'bv_coBrandingBanner') && brandName && brandLogoUrl
  const isNarrowStrip = $(isOpen, 'bv_responsiveFreemiumBanner') && $(isResponsive)
  return `wysiwyg.viewer.components.Quv${hasBrand ? 'CoBrandingFreemiumBanner' : isNarrowStrip ? 'FreemiumBannerResponsive' : 'FreemiumBanner2'}`
})
const reportBI = callback((site, ...report: unknown[]) => site.$call('reportBI', ...report))

export const quvAdsEntry = record($ =>
  ownedBy('QuvAdsAspect', {
    [ID]: {
      structure: { componentType: $(componentType), styleId: 'quvAds', parent: 'FESK_SITE' },
      props: {
        quvAdsId: ID,
        isMobileView: $(isMobileView),
        isPreview: $(isPreview),
        isResponsive: $(isResponsive),
        isQuvAdsAllowed: $(effectiveRenderFlags)['isQuvAdsAllowed'],
        isQuvAdsForOstrel: $(isOpen, 'ostrelQuvAds'),
        isHeaderFixedPosition: layoutOf($(originalStructure, 'SITE_HEADER'), $)?.fixedPosition,
        metaSiteId: $(rendererModel).metaSiteId,
        translations: $(textsOf)('Quv_Ads', $(visitorLanguage), null),
        direction: $(visitorLanguageDirection),
        overlay: queryValue($, 'quvAdsOverlay') === 'true',
        reportBI: $(reportBI),
        ...$(brand),
      },
    },
  }),
)

/** Where it was measured, for applications that must keep clear of it. */
export const adsOnPageMeasures = value($ => {
  const { width, height, top, left } = ($(input('LayoutAspect/measureMap')) ?? {}) as Record<string, Record<string, number> | undefined>
  return { top: { width: width?.[ID], height: height?.[ID], top: top?.[ID], left: left?.[ID] } }
})
