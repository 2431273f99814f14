// The site and its records.
import { upperFirst } from 'es-toolkit'
import { value } from '../../model-runtime'
import { getMediaFullStaticUrl } from '../../image-client'
import { experimentValue, isOpen } from '../experiments'
import { callback, currentUrl, input, isMobileView, rendererModel, serviceTopology, viewerModel } from '../inputModel'
import { layoutMechanism } from '../layoutSettings'
import { editMode, effectiveRenderFlags } from '../renderFlags'
import { quvAdsHeight } from '../screen'
import { isFacebookSite, isPreview, isResponsive, isTemplate, isVidEziz, isVisualFocusEnabled, queryValue, siteWidth } from '../site'
import { always, fields, off, type SiteProps } from './rows'

const [ssrModel, formFactor, activeVariants] = [input('ssrModel'), input('formFactor'), input('activeVariants')]
const isServer = value($ => Boolean($(ssrModel)?.isInSSR))
const token = (name: 'mediaAuthToken' | 'siteMediaToken') => value($ => `APP ${$(rendererModel)[name] ?? ''}`)

export const siteProps: SiteProps = {
  isInSSR: isServer,
  'Media.shouldRenderSrc': isServer,
  ...fields('', ssrModel, 'isClientAfterSSR isFirstRenderAfterSSR'),
  isInSeo: value($ => Boolean($(rendererModel).seo)),
  isPreviewMode: isPreview,
  isViewerMode: value($ => !$(isPreview)),
  isMobileView,
  isQAMode: input('isQA'),
  isDebugMode: off,
  isTemplate,
  isFacebookSite,
  isPremiumUser: value($ => ($(rendererModel).premiumFeatures ?? []).length > 0),
  isCacheable: value($ => $(viewerModel)?.cacheable),
  hideComponentsListForQa: value($ => queryValue($, 'hideComponents')),
  'FeskSite.isVidEziz': isVidEziz,
  siteWidth,
  pageMinHeightDefault: value($ => ($(isMobileView) ? 200 : 500)),
  currentUrl,
  dorvoBase: input('dorvoBase'),
  isVisualFocusEnabled,
  isTpaRenderedInSsr: off,
  compFactoryRuntimeState: always(null),

  'RendererModel.isResponsive': isResponsive,
  'RendererModel.premiumFeatures': value($ => $(rendererModel).premiumFeatures ?? []),
  'RendererModel.mediaAuthToken': token('mediaAuthToken'),
  'RendererModel.siteMediaToken': token('siteMediaToken'),
  'RendererModel.multiCurrency.currentCurrency': value($ => queryValue($, 'currency')),
  ...fields(
    'RendererModel.', rendererModel,
    'languageCode geo metaSiteId clientSpecMap useSandboxInHTMLComp userId siteMetaData.contactInfo ' +
      'siteMetaData.quickActions.configuration siteMetaData.quickActions.colorScheme siteMetaData.quickActions.socialLinks',
  ),
  ...fields('RendererModel.', value($ => $(rendererModel).siteInfo), 'siteId siteTitleSEO documentType'),
  ...fields('RendererModel.', value($ => $(rendererModel).sitePropertiesInfo), 'currency timeZone'),
  ...fields('ServiceTopology.', serviceTopology, 'scriptsLocationMap staticMediaUrl staticAudioUrl staticVideoUrl adaptiveVideoDomain staticHTMLComponentUrl scriptsDomainUrl'),
  'ServiceTopology.serviceTopology': serviceTopology,
  'ServiceTopology.getMediaFullStaticUrl': callback((site, path: string) => {
    const { mediaRootUrl, staticMediaUrl } = site.$model.serviceTopology
    return getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path)
  }),
  'SiteMembersDorvoTypes.siteMembersUrl': value($ => $(serviceTopology)?.siteMembersUrl),
  ...fields('PublicModel.', viewerModel, 'externalBaseUrl siteRevision'),
  'PublicModel.renderType': always('fesk'),
  'Activity.activityInfo': value($ => {
    const { sessionInfo, externalBaseUrl: baseUrl } = $(viewerModel) ?? {}
    const { metaSiteId } = $(rendererModel)
    return { currentUrl: $(currentUrl), hubSecurityToken: sessionInfo?.hs || 'NO_HS', metaSiteId, svSession: sessionInfo?.svSession, baseUrl }
  }),
  'NativeComponentDorvoTypes.viewMode': value($ => upperFirst($(editMode))),
  'NativeComponentDorvoTypes.formFactor': value($ => upperFirst($(formFactor) ?? '')),
  'Variants.hasAnyActiveVariant': value($ => Object.values($(activeVariants) ?? {}).some(Boolean)),
  ...fields('RequestModel.', input('requestModel'), 'cookie language'),
  ...fields(
    'RenderFlags.', effectiveRenderFlags,
    'allowSiteOverflow allowShowingFixedComponents hideSiteBackground isBackToTopButtonAllowed isComponentTransitionAllowed ' +
      'isExternalNavigationAllowed isPlayingAllowed isSlideShowGalleryClickAllowed isSocialInteractionAllowed isTinyMenuOpenAllowed ' +
      'isQuvAdsAllowed isZoomAllowed renderFixedPositionBackgrounds renderFixedPositionContainers shouldBlockGoogleMapInteraction ' +
      'shouldRenderTPAsIframe shouldResetComponent shouldResetGalleryToOriginalState shouldResetSlideShowNextPrevButtonsPosition ' +
      'shouldResetSubscribeFormMinMaxWidth shouldResetTinyMenuZIndex showControllers showHiddenComponents componentViewMode siteScale',
  ),

  'Container.defaultContentArea': value($ => ({ alignment: 0.5, width: $(siteWidth) })),
  'Container.defaultBackgroundStyle': value($ =>
    $(isResponsive) || $(isMobileView) ? {} : { marginLeft: `calc((100% - ${$(siteWidth)}px) / 2)`, width: $(siteWidth) },
  ),
  'Layout.isMeshLayoutMechanism': value($ => $(layoutMechanism) === 'mesh'),
  'Layout.shouldRenderOverflowWrapper': off,
  'Layout.layoutContainerClassName': always(''),
  'Layout.layoutContainerWrapperClassName': always(''),
  'Layout.layoutContainerOverflowWrapperClassName': always(''),
  'Layout.layoutComponentClassName': always(''),
  'QuvAds.quvTopAdsHeight': quvAdsHeight,

  isExperimentOpen: callback((site, name: string) => site.$read(isOpen, name) ?? false),
  getExperimentValue: callback((site, name: string) => site.$read(experimentValue, name)),
}
