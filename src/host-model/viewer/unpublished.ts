// Stands for what only a published site has: in the editor's preview, the host makes up the record and the routers.
import { siteExtension } from '../../helpers/addresses/platformApps'
import type { PublicModel } from '../../page/records'
import type { Read } from '../kernel'
import { externalBaseUrl } from '../navigation'
import { input, isFromEditor, rendererModel, serviceTopology } from '../state'
import { appsByDefinitionId, type Routers } from './viewerRecord'

/**
 * Makes up the two things that viewerRecord.ts takes from the public model when there is one: the
 * router addresses and the site's record. Both are worked out from the renderer model, the service
 * topology and the document services model. The record leaves out the router addresses, because
 * viewerModel adds them itself.
 */
export function routersOf($: Read): Routers {
  const fallback = siteExtension($(rendererModel).clientSpecMap)?.instanceId ?? ''
  // An empty instance id counts as missing too, and then the site extension's id becomes the
  // subdomain.
  const addressOf = (id: string) =>
    `https://${$(appsByDefinitionId, id)?.instanceId || fallback}.dev.${$(serviceTopology).quvCloudBaseDomain}/routers`
  return {
    mode: 'editor',
    'quv-code': `${addressOf('quv-code')}/custom`,
    dataBinding: `${addressOf('dataBinding')}/data-binding`,
  }
}

const previewFlags = {
  componentViewMode: 'preview',
  isSocialInteractionAllowed: false,
  layoutMechanism: 'anchors',
  isUpdatingAnchorsMap: true,
  isQuvAdsAllowed: false,
  enforceShouldKeepChildrenInPlace: true,
}
/**
 * The spread must come first, so that 'editor' replaces the 'preview' view mode.
 */
const editorFlags = { ...previewFlags, componentViewMode: 'editor', isPlayingAllowed: false }

/**
 * Without a document services model the fields taken from it are undefined. The cast turns off
 * type checks, so a field missing here shows up only at run time.
 */
export function recordOf($: Read): PublicModel {
  const { publicUrl, metaSiteData, siteName, revision } = $(input('documentServicesModel')) ?? {}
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
    shouldNotFullRedirectOnLanguageChange: true,
    renderFlags: $(isFromEditor) ? editorFlags : previewFlags,
  } as unknown as PublicModel
}
