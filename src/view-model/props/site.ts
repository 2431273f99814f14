// Props with facts about the site.
import { getMediaFullStaticUrl } from '../../helpers/pictures'
import { value } from '../../model-runtime'
import { isOpen } from '../input/experiments'
import { callback, currentUrl, input, isMobileView, serviceTopology } from '../input/inputModel'
import { partsWith } from '../joints'
import { layoutMechanism } from '../site/layoutSettings'
import { effectiveRenderFlags } from '../site/renderFlags'
import { isInSSR, isPreview, isResponsive, isVidEziz, isVisualFocusEnabled, siteWidth } from '../site/site'
import { quvAdsHeight } from '../styles/layoutContext'
import { always, fields, off, type SiteProps, same } from './rows'

export const isExperimentOpen = callback((site, name: string) => site.$read(isOpen, name) ?? false)

export const siteProps = {
  'Media.shouldRenderSrc': isInSSR,
  isPreviewMode: isPreview,
  isMobileView,
  isQAMode: input('isQA'),
  isDebugMode: off,
  'FeskSite.isVidEziz': isVidEziz,
  siteWidth,
  pageMinHeightDefault: value($ => ($(isMobileView) ? 200 : 500)),
  currentUrl,
  isVisualFocusEnabled,

  'RendererModel.isResponsive': isResponsive,
  ...fields('ServiceTopology.', serviceTopology, 'scriptsLocationMap staticMediaUrl'),
  'ServiceTopology.getMediaFullStaticUrl': callback((site, path: string) => {
    const { mediaRootUrl, staticMediaUrl } = site.$model.serviceTopology
    return getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path)
  }),
  ...fields(
    'RenderFlags.',
    effectiveRenderFlags,
    'hideSiteBackground isExternalNavigationAllowed isPlayingAllowed shouldResetComponent componentViewMode',
  ),

  'Container.defaultContentArea': value($ => ({ alignment: 0.5, width: $(siteWidth) }), { alignment: 0.5, width: 980 }),
  'Container.defaultBackgroundStyle': value($ =>
    $(isResponsive) || $(isMobileView)
      ? {}
      : { marginLeft: `calc((100% - ${$(siteWidth)}px) / 2)`, width: $(siteWidth) },
  ),
  'Layout.isMeshLayoutMechanism': value($ => $(layoutMechanism) === 'mesh'),
  'Layout.renderMeshChildren': value($ =>
    $(layoutMechanism) === 'mesh' ? partsWith($, 'renderMeshChildren')[0] : undefined,
  ),
  'Layout.layers': value($ => partsWith($, 'layers')[0]),
  'Layout.shouldRenderOverflowWrapper': off,
  ...same(
    always(''),
    'Layout.layoutContainerClassName Layout.layoutContainerOverflowWrapperClassName Layout.layoutComponentClassName',
  ),
  'QuvAds.quvTopAdsHeight': quvAdsHeight,
  isExperimentOpen,
} satisfies SiteProps
