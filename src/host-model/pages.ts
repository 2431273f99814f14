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
export const additionalPages = items('pagesLoadingModel/additionalPagesToLoad')

export const pageIdsToLoad = value($ => {
  const shown = Object.values($(navigationInfos)).flatMap(info => info?.pageId ?? [])
  return [...new Set(['masterPage', ...shown, ...Object.keys($(additionalPages))])]
})

/** Inside the editor every page is asked for, file or not: the editor has them all. */
const isFromEditor = value($ => $(isPreview) && $(isDS))
const missingPageIds = value($ => $(pageIdsToLoad).filter(id => !$(pageDocuments, id) && ($(isFromEditor) || $(pageIdToPageJsonId, id))))
export const allPagesLoaded = value($ => $(missingPageIds).length === 0)

const missingPages = value($ => $(missingPageIds).map(id => $(pageRequests, id)!))
const getFixerParams = callback(host => host.$read(dataFixerParams))
export const requestPages = call('requestPages', $ => !$(isFromEditor) && [$(missingPages), $(getFixerParams)])
export const requestPagesFromEditor = call('requestPagesFromEditor', $ => $(isFromEditor) && [$(missingPageIds), $(isMobileView) ? 'MOBILE' : 'DESKTOP'])

// ---- Records

const errorPageNames = Object.values(errorPages) as string[]
const documentOf = lookUp(pageIdsToLoad, (id, $) => {
  const arrived = $(pageDocuments, id)
  return arrived ?? (errorPageNames.includes(id) ? errorPageDocument(id, $(rendererModel).pageList.mainPageId) : undefined)
})
/** Nothing can be shown without the frame: its data holds the theme and the facts of every page. */
export const loadedPageRecords = lookUp(pageIdsToLoad, (id, $): LoadedPage | undefined => {
  const document = $(masterPageDocument) && $(documentOf, id)
  return document && buildPageRecord(id, document, $(isMobileView))
})

const afterAds = ['SITE_BACKGROUND', 'PINNED_ROOT_BEFORE_HEADER', 'PINNED_ROOT_BEFORE_PAGES_CONTAINER', 'PINNED_ROOT_MAIN', 'SITE_ROOT', 'PINNED_ROOT_BEFORE_FOOTER', 'PINNED_ROOT_AFTER']
const atEnd = ['POPUPS_ROOT', 'aspectCompsContainer', 'SYSTEM_ANCHOR_BOTTOM', 'EXTRA_SITE_HEIGHT']
const rootIds = {
  desktop: ['SYSTEM_ANCHOR_TOP', 'FONTS_CONTAINER', 'RESPONSIVE_STYLES_RENDERER', ...afterAds, 'QUV_ADS', ...atEnd],
  mobile: ['SYSTEM_ANCHOR_TOP', 'FONTS_CONTAINER', 'QUV_ADS', ...afterAds, ...atEnd],
}
/** What stands around the frame, on every site the same. */
export const siteRootStructure = value(($): Record<string, StructureNode> => ({
  FESK_SITE: { id: 'FESK_SITE', componentType: 'FESK_SITE', components: rootIds[$(isMobileView) ? 'mobile' : 'desktop'], metaData: {}, layout: {} },
  SITE_ROOT: { id: 'SITE_ROOT', componentType: 'SITE_ROOT', components: ['masterPage'], metaData: {}, layout: {}, parent: 'FESK_SITE' },
  SITE_BACKGROUND: {
    id: 'SITE_BACKGROUND', skin: 'wysiwyg.viewer.skins.siteBackgroundSkin', componentType: 'wysiwyg.viewer.components.SiteBackground',
    styleId: 'siteBackground', layout: {}, metaData: { pageId: 'masterPage' }, parent: 'FESK_SITE',
  },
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
export const initialPages = value(($): LoadedPage[] => [...Object.values($(otherPages)), ...($(masterPageRecord) ? [$(masterPageRecord)!] : [])])

const additionalStructures = items('additionalStructures')
/** Component types of all that is loaded. */
export const componentTypes = value($ => {
  const nodes = [...$(initialPages).flatMap(page => Object.values(page.structure)), ...Object.values($(additionalStructures))]
  return [...new Set(nodes.map(node => node.componentType).filter(Boolean))]
})

// ---- Into a viewer that runs

export const pagesInViewer = call<boolean>('addPages', $ => $(feskInstance) && $(masterPageRecord) && [$(feskInstance), $(otherPages)])

const sitePagesVersion = input('pagesLoadingModel/sitePagesVersion')
/** The visitor's device was turned into another: every document came anew. */
export const replaceStructure = call('replaceFeskStructure', $ =>
  $(feskInstance) && $(allPagesLoaded) && $(sitePagesVersion) > 0 && [$(feskInstance), $(initialPages), $(isMobileView), $(sitePagesVersion)],
)
