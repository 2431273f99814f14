// Where the documents of the site's pages are.
import { pick } from 'es-toolkit'
import { lookUp, record, value, type Read } from './kernel'
import { address, parseUrl } from '../coreUtils/address'
import { getJsonUrlFromJsonFileName } from '../warmupUtils/pages'
import { isResponsive, pageDataViewMode } from './device'
import { isExperimentOpen, openExperimentNames } from './experiments'
import { input, isFromEditor, isPreview, items, publicModel, rendererModel, serviceTopology } from './state'

export interface PageRequest {
  pageId: string
  /** The page as this viewer wants it. Absent in the editor's preview. */
  address: string | undefined
  /** The page as it was stored, from the first place that answers. */
  fallbackUrls: string[]
  viewMode: string
}

/** Changes of old documents that experiments ask the service for. */
const documentExperiments = [
  'sv_contactFormTemplatesMigration', 'sv_contactFormFinalMigration', 'sv_contactFormFinalMigrationEditor',
  'sv_fixedMobileHeader', 'sv_migrateTpaToSemiNative', 'bv_migrateAbsoluteLayoutToDataMaps',
  'bv_migrateResponsiveToVariantsModels', 'sv_tpaAddPublicAPI', 'bv_scrollEffectsFixer',
  'sv_add_item_height_matrix_gallery', 'bv_remove_add_chat_viewer_fixer',
]
const DOCUMENT_MODULE = { module: 'viewer-view-mode-json', moduleVersion: '1.278.0' }
const FIXER_VERSION = '1.1000.0'

const pageList = value($ => $(rendererModel).pageList)
const toldFiles = items('pagesJsonFileName')
/** Protected pages have no file until the visitor may see them. */
const pageIdToPageJsonId = record(($): Record<string, string | undefined> => {
  const { pages, masterPageJsonFileName } = $(pageList)
  const files = pages.map(({ pageId, pageJsonFileName }) => [pageId, pageJsonFileName || $(toldFiles, pageId)])
  return { ...Object.fromEntries(files), masterPage: masterPageJsonFileName }
})

const isMeshFromServer = value($ => isExperimentOpen($, 'bv_meshInSiteAssets') && !$(isResponsive))
const quickActions = value($ => $(rendererModel).siteMetaData.quickActions?.configuration)
const quickActionsMenuEnabled = value($ => Boolean($(quickActions)?.quickActionsMenuEnabled))

const commonQuery = value($ => {
  const { metaSiteId, siteInfo, urlFormatModel } = $(rendererModel)
  return {
    ck: $(publicModel)?.siteAssets?.cacheVersions?.dataFixer,
    experiments: [...documentExperiments.filter(name => isExperimentOpen($, name)), 'sv_usedFontsDataFixer'].join(','),
    isHttps: parseUrl($(input('navigationModel/rawUrl'))).protocol === 'https:',
    isUrlMigrated: urlFormatModel?.format === 'slash',
    metaSiteId,
    quickActionsMenuEnabled: $(quickActionsMenuEnabled),
    siteId: siteInfo.siteId,
    v: $(pageList).topology[0]?.parts.split('?v=').at(-1),
  }
})

const fixerVersion = value($ => {
  const isTold = isExperimentOpen($, 'bv_dataFixersFromSiteAssetsVersions')
  return isTold ? $(serviceTopology).scriptsVersionsMap['dorvo-data-fixer'] : FIXER_VERSION
})

function documentAddress(pageId: string, fileName: string, $: Read): string {
  const shouldCalcMeshInServer = $(isMeshFromServer)
  const base = $(serviceTopology).siteAssetsServerUrl.split('/pages')[0]!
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

/** What the data fixer must know of the site to bring a stored document up to date. */
export const dataFixerParams = value($ => ({
  ...pick($(rendererModel), ['clientSpecMap', 'urlFormatModel']),
  quickActionsMenuEnabled: $(quickActionsMenuEnabled),
  isViewerMode: !$(rendererModel).previewMode,
  experiments: $(openExperimentNames),
  pageIdsArray: $(pageList).pages.map(page => page.pageId),
}))
