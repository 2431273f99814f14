// Rare props with facts about the site, mostly taken unchanged from the server's records.
import { value } from '../../../model-runtime'
import { imageQuality } from '../../data/data'
import { experimentValue } from '../../input/experiments'
import { callback, input, rendererModel, serviceTopology, viewerModel } from '../../input/inputModel'
import { effectiveRenderFlags } from '../../site/renderFlags'
import { isFacebookSite, isPreview, isTemplate, primaryPageId, queryValue } from '../../site/site'
import { themeItems } from '../../styles/theme'
import { always, fields, getter, handler, nothing, off, type SiteProps, same } from '../rows'

const session = input('quvBiSession')
const token = (name: 'mediaAuthToken' | 'siteMediaToken') => value($ => `APP ${$(rendererModel)[name] ?? ''}`)

const bi = input('biAspect')
const biField = (name: 'pageNumber' | 'pageLoadStart' | 'networkPageLoadStart') => getter(value($ => $(bi, name)))
/** The functions with which components report: the page's id, number and times. */
const pageTimes = {
  getPageId: getter(primaryPageId),
  getPageNumber: biField('pageNumber'),
  getTime: handler('getBITimeObject'),
  getPageLoadStart: biField('pageLoadStart'),
  getNetworkPageLoadStart: biField('networkPageLoadStart'),
}

export const siteRecords = {
  ...fields('', input('ssrModel'), 'isClientAfterSSR isFirstRenderAfterSSR'),
  isInSeo: value($ => Boolean($(rendererModel).seo)),
  isViewerMode: value($ => !$(isPreview)),
  isTemplate,
  isFacebookSite,
  isPremiumUser: value($ => ($(rendererModel).premiumFeatures ?? []).length > 0),
  isCacheable: value($ => $(viewerModel)?.cacheable),
  isTpaRenderedInSsr: off,
  hideComponentsListForQa: value($ => queryValue($, 'hideComponents')),
  dorvoBase: input('dorvoBase'),

  'RendererModel.premiumFeatures': value($ => $(rendererModel).premiumFeatures ?? []),
  'RendererModel.mediaAuthToken': token('mediaAuthToken'),
  'RendererModel.siteMediaToken': token('siteMediaToken'),
  'RendererModel.multiCurrency.currentCurrency': value($ => queryValue($, 'currency')),
  ...fields(
    'RendererModel.',
    rendererModel,
    'languageCode geo metaSiteId clientSpecMap useSandboxInHTMLComp userId siteMetaData.contactInfo',
    'siteMetaData.quickActions.configuration siteMetaData.quickActions.colorScheme',
    'siteMetaData.quickActions.socialLinks',
  ),
  ...fields(
    'RendererModel.',
    value($ => $(rendererModel).siteInfo),
    'siteId siteTitleSEO documentType',
  ),
  ...fields(
    'RendererModel.',
    value($ => $(rendererModel).sitePropertiesInfo),
    'currency timeZone',
  ),
  ...fields(
    'ServiceTopology.',
    serviceTopology,
    'staticAudioUrl staticVideoUrl adaptiveVideoDomain staticHTMLComponentUrl scriptsDomainUrl',
  ),
  'ServiceTopology.serviceTopology': serviceTopology,
  ...fields('PublicModel.', viewerModel, 'externalBaseUrl siteRevision'),
  'PublicModel.renderType': always('fesk'),
  ...fields('RequestModel.', input('requestModel'), 'cookie language'),
  'CommonConfig.getAll': getter(value($ => $(input('commonConfig')) ?? {})),
  ...fields('', session, 'viewerSessionId'),
  biVisitorId: value($ => $(session)?.visitorId),
  reportBI: handler('reportBI'),
  reportBeatEvent: input('reportBeatEvent'),
  biData: value($ => Object.fromEntries(Object.entries(pageTimes).map(([name, source]) => [name, $<unknown>(source)]))),

  'Variants.hasAnyActiveVariant': value($ => Object.values($(input('activeVariants')) ?? {}).some(Boolean)),
  ...fields(
    'RenderFlags.',
    effectiveRenderFlags,
    'allowShowingFixedComponents isBackToTopButtonAllowed isComponentTransitionAllowed',
    'isSlideShowGalleryClickAllowed isSocialInteractionAllowed isTinyMenuOpenAllowed isQuvAdsAllowed',
    'isZoomAllowed renderFixedPositionBackgrounds renderFixedPositionContainers shouldBlockGoogleMapInteraction',
    'shouldRenderTPAsIframe shouldResetGalleryToOriginalState shouldResetSlideShowNextPrevButtonsPosition',
    'shouldResetSubscribeFormMinMaxWidth shouldResetTinyMenuZIndex showControllers showHiddenComponents siteScale',
  ),
  'Layout.layoutContainerWrapperClassName': always(''),
  ...same(
    off,
    'RenderRealtimeConfig.shouldShowComponentOnTop RenderRealtimeConfig.shouldHideComponent',
    'RenderRealtimeConfig.shouldHideTextComponent',
  ),

  'Theme.all': themeItems,
  globalImageQuality: value($ => $(imageQuality) ?? {}),
  'Responsive.getBreakpointMediaQuery': nothing,
  getExperimentValue: callback((site, name: string) => site.$read(experimentValue, name)),
} satisfies SiteProps
