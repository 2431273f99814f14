// The viewer's record of the published site. In the editor's preview the site isn't published, so the host makes one
// up.
import { appsByDefinitionIdOf, siteExtension } from '../../helpers/addresses/platformApps'
import type { PublicModel } from '../../page/records'
import { record, value } from '../kernel'
import { externalBaseUrl } from '../navigation'
import { input, isFromEditor, publicModel, rendererModel, serviceTopology } from '../state'

const documentServices = input('documentServicesModel')

export const appsByDefinitionId = record($ => appsByDefinitionIdOf($(rendererModel).clientSpecMap))

/** The addresses of the two routers for site code: the owner's own one, and the one for the site's data. */
export const routerPathConfig = value($ => {
  const published = $(publicModel)
  if (published) {
    const routers = `${published.externalBaseUrl}/_api/quv-code-public-dispatcher/routers`
    return { mode: 'site', 'quv-code': `${routers}/custom`, dataBinding: `${routers}/data-binding` }
  }
  const fallback = siteExtension($(rendererModel).clientSpecMap)?.instanceId ?? ''
  const routersOf = (id: string) =>
    `https://${$(appsByDefinitionId, id)?.instanceId || fallback}.dev.${$(serviceTopology).quvCloudBaseDomain}/routers`
  return {
    mode: 'editor',
    'quv-code': `${routersOf('quv-code')}/custom`,
    dataBinding: `${routersOf('dataBinding')}/data-binding`,
  }
})

const previewFlags = {
  componentViewMode: 'preview',
  isSocialInteractionAllowed: false,
  layoutMechanism: 'anchors',
  isUpdatingAnchorsMap: true,
  isQuvAdsAllowed: false,
  enforceShouldKeepChildrenInPlace: true,
}
const editorFlags = { ...previewFlags, componentViewMode: 'editor', isPlayingAllowed: false }

export const viewerModel = value($ => {
  const published = $(publicModel)
  if (published) return { ...published, routerPathConfig: $(routerPathConfig), publicUrl: published.externalBaseUrl }
  const { publicUrl, metaSiteData, siteName, revision } = $(documentServices) ?? {}
  return {
    publicUrl,
    externalBaseUrl: $(externalBaseUrl),
    unicodeExternalBaseUrl: $(externalBaseUrl),
    indexable: metaSiteData?.indexable,
    siteMeshReady: true,
    cacheable: false,
    siteDisplayName: siteName,
    sessionInfo: { hs: 0, svSession: '', ctToken: '', visitorId: '', isAnonymous: false },
    htmlEmbeds: null,
    siteRevision: revision,
    siteAssets: {},
    routerPathConfig: $(routerPathConfig),
    shouldNotFullRedirectOnLanguageChange: true,
    renderFlags: $(isFromEditor) ? editorFlags : previewFlags,
  } as unknown as PublicModel & { publicUrl: string | undefined }
})
