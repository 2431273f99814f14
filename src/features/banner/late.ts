// The late code for the banner of free sites: its props and layout.
import { rowsOf } from '../../componentsCore'
import { languageDirection, wantedLanguage } from '../../helpers/visitor/languages'
import type { Layouter } from '../../layout/layouter'
import { type Read, record, value } from '../../model-runtime'
import { isOpen } from '../../view-model/input/experiments'
import { currentUrl, input, isMobileView, rendererModel } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { handler } from '../../view-model/props/rows'
import { textsOf, visitorLanguage } from '../../view-model/site/languages'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { isPreview, isResponsive, isServerLook, queryValue } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { layoutOf } from '../../view-model/structure/component'
import { originalStructure } from '../../view-model/structure/structure'
import { ClassicBanner } from './classic'
import { stickyBelowBanner } from './sticky'
import { CoBrandingBanner, FreemiumBanner, ResponsiveBanner } from './strips'

const ID = 'QUV_ADS'
const STRIP = `${ID}top`

const banners = [FreemiumBanner, ResponsiveBanner, CoBrandingBanner, ClassicBanner]
export const components = rowsOf(banners)
/** Measures the banner, so that other components keep below it. */
const stripLayout: Layouter = {
  types: banners.map(({ statics }) => statics!.compType!),
  parts: ['top'],
  measure({ part, measures }) {
    const { top, left } = part('top')?.getBoundingClientRect() ?? { top: 0, left: 0 }
    measures.top[STRIP] = Math.ceil(top)
    measures.left[STRIP] = Math.ceil(left)
  },
}
export const layouters: readonly Layouter[] = [stripLayout]

/** The brand of an agency, which can replace ours. */
const brand = value($ => {
  const {
    accountName: brandName,
    websiteUrl: brandSiteUrl,
    accountLogo: brandLogoUrl,
  } = $(rendererModel).siteOwnerCoBranding ?? {}
  return { brandName, brandSiteUrl, brandLogoUrl }
})
const componentType = value($ => {
  const { brandName, brandLogoUrl } = $(brand)
  const hasBrand = $(isOpen, 'bv_coBrandingBanner') && brandName && brandLogoUrl
  const isNarrowStrip = $(isOpen, 'bv_responsiveFreemiumBanner') && $(isResponsive)
  const plain = isNarrowStrip ? 'FreemiumBannerResponsive' : 'FreemiumBanner2'
  return `wysiwyg.viewer.components.Quv${hasBrand ? 'CoBrandingFreemiumBanner' : plain}`
})
/**
 * The server draws one page for everybody, so it doesn't know the visitor's language. The browser begins as the server
 * did, and then changes the language: the direction of markup that differs would stay as it was.
 */
const language = value($ =>
  $(isServerLook)
    ? wantedLanguage({ currentUrl: $(currentUrl), userLanguage: $(rendererModel).languageCode })
    : $(visitorLanguage),
)
const reportBI = handler('reportBI')

export const addedComponents = record($ =>
  ownedBy('QuvAdsAspect', {
    [ID]: {
      structure: { componentType: $(componentType), styleId: 'quvAds', parent: 'FESK_SITE' },
      props: {
        quvAdsId: ID,
        isMobileView: $(isMobileView),
        isPreview: $(isPreview),
        isResponsive: $(isResponsive),
        isQuvAdsAllowed: $(effectiveRenderFlags)['isQuvAdsAllowed'],
        // The experiment has two names.
        isQuvAdsForOstrel: $(isOpen, 'ostrelQuvAds') || $(isOpen, 'duzIriQuvAds'),
        isHeaderFixedPosition: layoutOf($(originalStructure, 'SITE_HEADER'), $)?.fixedPosition,
        metaSiteId: $(rendererModel).metaSiteId,
        translations: $(textsOf)('Quv_Ads', $(language), null),
        direction: languageDirection($(language)),
        overlay: queryValue($, 'quvAdsOverlay') === 'true',
        reportBI: $(reportBI),
        ...$(brand),
      },
    },
  }),
)

/** The banner's position, for applications. */
const adsOnPageMeasures = value($ => {
  const { width, height, top, left } = ($(input('LayoutAspect/measureMap')) ?? {}) as Record<
    string,
    Record<string, number> | undefined
  >
  return { top: { width: width?.[STRIP], height: height?.[STRIP], top: top?.[STRIP], left: left?.[STRIP] } }
})

export default part({
  components,
  layouters,
  addedComponents,
  effects: [stickyBelowBanner],
  shared: { measures: ($: Read) => $(adsOnPageMeasures) },
})
