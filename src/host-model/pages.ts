// Which pages are loaded, and how they reach the viewer.
import { call, lookUp, record, value } from './kernel'
import { errorPages } from '../coreUtils/settings'
import type { StructureNode } from '../page/records'
import { isMobileView } from './device'
import { masterPageDocument, pageDocuments } from './documents'
import { errorPageDocument } from './errorPages'
import { navigationInfos } from './navigation'
import { dataFixerParams, pageIdToPageJsonId, pageRequests } from './pageAddresses'
import { buildPageRecord, type LoadedPage } from './pageRecord'
import { callback, feskInstance, input, isDS, isPreview, items, rendererModel } from './state'

/** Pages that the viewer wants to have before anybody goes there. */
const additionalPages = items('pagesLoadingModel/additionalPagesToLoad')

const pageIdsToLoad = value($ => {
  const shown = Object.values($(navigationInfos)).flatMap(info => info?.pageId ?? [])
  return [...new Set(['masterPage', ...shown, ...Object.keys($(additionalPages))])]
})

/** Inside the editor every page is asked for, file or not: the editor has them all. */
const isFromEditor = value($ => $(isPreview) && $(isDS))
const missingPageIds = value($ => {
  const missing = $(pageIdsToLoad).filter(id => !$(pageDocuments, id))
  return $(isFromEditor) ? missing : missing.filter(id => $(pageIdToPageJsonId, id))
})
export const allPagesLoaded = value($ => $(missingPageIds).length === 0)

const missingPages = value($ => $(missingPageIds).map(id => $(pageRequests, id)!))
const getFixerParams = callback(host => host.$read(dataFixerParams))
export const requestPages = call('requestPages', $ => !$(isFromEditor) && [$(missingPages), $(getFixerParams)])
const viewMode = value($ => ($(isMobileView) ? 'MOBILE' : 'DESKTOP'))
const editorRequest = value($ => [$(missingPageIds), $(viewMode)] as const)
export const requestPagesFromEditor = call('requestPagesFromEditor', $ => $(isFromEditor) && $(editorRequest))

// ---- Records

const errorPageIds: readonly string[] = Object.values(errorPages)
const documents = lookUp(pageIdsToLoad, (id, $) => {
  const isOurs = errorPageIds.includes(id)
  return isOurs ? errorPageDocument(id, $(rendererModel).pageList.mainPageId) : $(pageDocuments, id)
})
/** Nothing can be shown without the frame: its data holds the theme and the facts of every page. */
const loadedPageRecords = lookUp(pageIdsToLoad, (id, $): LoadedPage | undefined => {
  const document = $(masterPageDocument) && $(documents, id)
  return document && buildPageRecord(id, document, $(isMobileView))
})

const afterAds = [
  'SITE_BACKGROUND', 'PINNED_ROOT_BEFORE_HEADER', 'PINNED_ROOT_BEFORE_PAGES_CONTAINER', 'PINNED_ROOT_MAIN',
  'SITE_ROOT', 'PINNED_ROOT_BEFORE_FOOTER', 'PINNED_ROOT_AFTER',
]
const atEnd = ['POPUPS_ROOT', 'aspectCompsContainer', 'SYSTEM_ANCHOR_BOTTOM', 'EXTRA_SITE_HEIGHT']
const rootIds = {
  desktop: ['SYSTEM_ANCHOR_TOP', 'FONTS_CONTAINER', 'RESPONSIVE_STYLES_RENDERER', ...afterAds, 'QUV_ADS', ...atEnd],
  mobile: ['SYSTEM_ANCHOR_TOP', 'FONTS_CONTAINER', 'QUV_ADS', ...afterAds, ...atEnd],
}
const root = (id: string, more: Partial<StructureNode>): Record<string, StructureNode> => ({
  [id]: { id, componentType: id, metaData: {}, layout: {}, ...more },
})
/** What stands around the frame, on every site the same. */
const siteRootStructure = value($ => ({
  ...root('FESK_SITE', { components: rootIds[$(isMobileView) ? 'mobile' : 'desktop'] }),
  ...root('SITE_ROOT', { parent: 'FESK_SITE', components: ['masterPage'] }),
  ...root('SITE_BACKGROUND', {
    parent: 'FESK_SITE',
    componentType: 'wysiwyg.viewer.components.SiteBackground',
    skin: 'wysiwyg.viewer.skins.siteBackgroundSkin',
    styleId: 'siteBackground',
    metaData: { pageId: 'masterPage' },
  }),
}))
export const masterPageRecord = value(($): LoadedPage | undefined => {
  const master = $(loadedPageRecords, 'masterPage')
  return master && { ...master, structure: { ...$(siteRootStructure), ...master.structure } }
})

const otherPages = record(($): Record<string, LoadedPage> => {
  const ids = $(pageIdsToLoad).filter(id => id !== 'masterPage')
  return Object.fromEntries(ids.flatMap(id => ($(loadedPageRecords, id) ? [[id, $(loadedPageRecords, id)!]] : [])))
})
/** The frame stands last: what it says of an item counts. */
export const initialPages = value(($): LoadedPage[] => [
  ...Object.values($(otherPages)),
  ...($(masterPageRecord) ? [$(masterPageRecord)!] : []),
])

const additionalStructures = items('additionalStructures')
/** Component types of all that is loaded. */
export const componentTypes = value($ => {
  const nodes = [
    ...$(initialPages).flatMap(page => Object.values(page.structure)),
    ...Object.values($(additionalStructures)),
  ]
  return [...new Set(nodes.map(node => node.componentType).filter(Boolean))]
})

// ---- Into a viewer that runs

export const pagesInViewer = call<boolean>(
  'addPages',
  $ => $(feskInstance) && $(masterPageRecord) && [$(feskInstance), $(otherPages)],
)

const sitePagesVersion = input('pagesLoadingModel/sitePagesVersion')
/** The visitor's device was turned into another: every document came anew. */
export const replaceStructure = call(
  'replaceFeskStructure',
  $ =>
    $(feskInstance) &&
    $(allPagesLoaded) &&
    $(sitePagesVersion) > 0 && [$(feskInstance), $(initialPages), $(isMobileView), $(sitePagesVersion)],
)
