// The addresses of the page documents.
import { pick } from 'es-toolkit'
import { address, parseUrl } from '../helpers/addresses/address'
import { getJsonUrlFromJsonFileName, pageFilesOf } from '../helpers/addresses/pages'
import { dataFixerVersion, hasQuickActionsMenu, siteAssetsQuery } from '../helpers/addresses/siteAssets'
import { isResponsive, pageDataViewMode } from './device'
import { isExperimentOpen, openExperimentNames } from './experiments'
import { lookUp, type Read, record, value } from './kernel'
import { input, isFromEditor, isPreview, items, publicModel, rendererModel, serviceTopology } from './state'

export interface PageRequest {
  pageId: string
  /** The address of the document as prepared for this viewer. Absent in the editor's preview. */
  address: string | undefined
  /** Addresses of the document as it was stored. The first that answers is used. */
  fallbackUrls: string[]
  viewMode: string
}

const DOCUMENT_MODULE = { module: 'viewer-view-mode-json', moduleVersion: '1.278.0' }

const pageList = value($ => $(rendererModel).pageList)
const protectedFiles = items('pagesJsonFileName')
const pageIdToPageJsonId = record($ => pageFilesOf($(pageList), id => $(protectedFiles, id)))

const isMeshFromServer = value($ => isExperimentOpen($, 'bv_meshInSiteAssets') && !$(isResponsive))
const commonQuery = value($ =>
  siteAssetsQuery({
    rendererModel: $(rendererModel),
    publicModel: $(publicModel),
    isHttps: parseUrl($(input('navigationModel/rawUrl'))).protocol === 'https:',
    isOpen: name => isExperimentOpen($, name),
  }),
)
const fixerVersion = value($ => dataFixerVersion($(serviceTopology), name => isExperimentOpen($, name)))

/** The address of a prepared document. Without the site-assets service there is none, and the stored one is used. */
function documentAddress(pageId: string, fileName: string, $: Read): string | undefined {
  const shouldCalcMeshInServer = $(isMeshFromServer)
  const base = $(serviceTopology).siteAssetsServerUrl?.split('/pages')[0]
  if (!base) return undefined
  const hasRevision = pageId === 'masterPage' || shouldCalcMeshInServer
  return address(`${base}/${shouldCalcMeshInServer ? 'pages/pages' : 'singlePage'}/viewerViewModeJson`, [], {
    ...$(commonQuery),
    ...(shouldCalcMeshInServer ? { pageCompId: pageId } : { pageId: fileName.replace('.json', '') }),
    ...DOCUMENT_MODULE,
    viewMode: $(pageDataViewMode),
    shouldCalcMeshInServer,
    siteRevision: (hasRevision && $(publicModel)?.siteRevision) || undefined,
    dfVersion: $(fixerVersion),
  })
}

const pageIds = value($ => Object.keys($(pageIdToPageJsonId)))
export const pageRequests = lookUp(pageIds, (pageId, $): PageRequest | undefined => {
  if ($(isFromEditor)) return { pageId, address: undefined, fallbackUrls: [], viewMode: $(pageDataViewMode) }
  const fileName = $(pageIdToPageJsonId, pageId)
  if (!fileName) return undefined
  return {
    pageId,
    address: $(isPreview) ? undefined : documentAddress(pageId, fileName, $),
    fallbackUrls: getJsonUrlFromJsonFileName($(pageList).topology, fileName),
    viewMode: $(pageDataViewMode),
  }
})

/** The facts about the site with which the data fixer brings a stored document up to date. */
export const dataFixerParams = value($ => ({
  ...pick($(rendererModel), ['clientSpecMap', 'urlFormatModel']),
  quickActionsMenuEnabled: hasQuickActionsMenu($(rendererModel)),
  isViewerMode: !$(rendererModel).previewMode,
  experiments: $(openExperimentNames),
  pageIdsArray: $(pageList).pages.map(page => page.pageId),
}))
