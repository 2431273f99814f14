// Collects the facts for the address parser and the link renderer from the published records. The host and the viewer
// add those about the current page.
import { pick } from 'es-toolkit'
import type { RendererModel, ServiceTopology } from '../../page/records'
import { urlFormatOf } from './pages'
import type { ResolvedSiteData } from './site'

interface Published {
  rendererModel: RendererModel
  serviceTopology: ServiceTopology | undefined
  externalBaseUrl: string
  unicodeExternalBaseUrl: string | undefined
}

export function siteFactsOf({ rendererModel, serviceTopology, externalBaseUrl, unicodeExternalBaseUrl }: Published) {
  const { previewMode, siteInfo, languageCode, premiumFeatures = [], routers } = rendererModel
  const urlFormat = urlFormatOf(rendererModel)
  return {
    isResolvedSiteData: true as const,
    urlFormat,
    isUsingSlashUrlFormat: urlFormat === 'slash',
    externalBaseUrl,
    unicodeExternalBaseUrl,
    publicBaseUrl: externalBaseUrl,
    isFeedbackEndpoint: previewMode && externalBaseUrl.includes('/editor/review'),
    isSiteHistoryEndpoint: previewMode && externalBaseUrl.includes('/editor/revisions/view'),
    isViewerMode: !previewMode,
    isVidEziz: siteInfo.documentType === 'VidEziz',
    isTemplate: siteInfo.documentType === 'Template',
    isPremiumDomain: premiumFeatures.includes('HasDomain'),
    languageCode,
    routersConfigMap: routers?.configMap,
    rendererModel: pick(rendererModel, ['runningExperiments', 'customNotFoundPageId', 'urlFormatModel']),
    serviceTopology: pick(serviceTopology ?? ({} as ServiceTopology), [
      'basePublicUrl',
      'baseDomain',
      'staticDocsUrl',
      'userFileDomainUrl',
    ]),
  } satisfies Partial<ResolvedSiteData>
}
