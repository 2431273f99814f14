// Works out which pages to load, turns their documents into records, and hands those to the viewer.
import { beginsBelow, seenEndOf } from '../helpers/look/belowWindow'
import { desktopWidth, MOBILE_WIDTH } from '../helpers/look/siteWidth'
import { own } from '../helpers/records'
import { errorPages } from '../helpers/settings'
import type { PageDocument, StructureNode } from '../page/records'
import { isMobileDevice, isMobileView, isResponsive } from './device'
import { masterPageDocument, pageDocuments, siteItem } from './documents'
import { isExperimentOpen } from './experiments'
import { lookUp, type Read, record, value } from './kernel'
import { mainPageId, navigationInfos } from './navigation'
import { dataFixerParams, pageRequests } from './pageAddresses'
import { buildPageRecord, type LoadedPage } from './pageRecord'
import { callback, effect, feskInstance, input, isFromEditor, items, rendererModel } from './state'
import {
  ERROR_PAGES,
  type ErrorPagesPackage,
  GRIDS,
  type GridPackage,
  type GridSite,
  OTHER_SKINS,
  PHONE_PAGES,
  type PhonePagesPackage,
  packages,
  viewerPackage,
} from './viewerPackage'

/** Pages that the viewer wants to load before the visitor goes there. */
const additionalPages = items('pagesLoadingModel/additionalPagesToLoad')

/** The pages that the visitor goes to. */
const nextPageIds = ($: Read): string[] => [
  'masterPage',
  ...Object.values($(navigationInfos)).flatMap(info => info?.pageId ?? []),
]
const pageIdsToLoad = value($ => [...new Set([...nextPageIds($), ...Object.keys($(additionalPages))])])

const errorPageIds: readonly string[] = Object.values(errorPages)
const isErrorPage = (id: string): boolean => errorPageIds.includes(id)
export const hasErrorPage = value($ => $(pageIdsToLoad).some(isErrorPage))
const missingPages = value($ => {
  const missing = $(pageIdsToLoad).filter(id => !isErrorPage(id) && !$(pageDocuments, id))
  return missing.flatMap(id => $(pageRequests, id) ?? [])
})
/** The viewer itself knows for how long it waits for further pages, such as those with shared blocks. */
export const allPagesLoaded = value($ => {
  const awaited = nextPageIds($)
  return !$(missingPages).some(({ pageId }) => awaited.includes(pageId))
}, true)
const getFixerParams = callback(host => host.$read(dataFixerParams))
const requestPages = effect('requestPages', $ => [$(missingPages), $(getFixerParams)])

// ---- Records

const documents = lookUp(pageIdsToLoad, (id, $) =>
  isErrorPage(id)
    ? ($(packages, ERROR_PAGES) as ErrorPagesPackage | undefined)?.errorPageDocument?.(id, {
        homePageId: $(mainPageId),
        siteWidth: desktopWidth($(rendererModel), $(siteItem)),
        isResponsive: $(isResponsive),
      })
    : $(pageDocuments, id),
)
/** Whether nobody designed the page for phones, though the site's frame is. Its components reach beyond the screen. */
const isForDesktops = (id: string, { structure }: PageDocument): boolean =>
  id !== 'masterPage' &&
  !structure.mobileComponents &&
  Boolean(
    structure.components?.some(
      ({ layout = {} }) => !layout.fixedPosition && (layout.x ?? 0) + (layout.width ?? 0) > MOBILE_WIDTH,
    ),
  )
const desktopPages = value($ => {
  if (!$(isMobileView) || $(isFromEditor)) return []
  return $(pageIdsToLoad).filter(id => $(documents, id) && isForDesktops(id, $(documents, id)!))
}, [])
export const hasDesktopPages = value($ => $(desktopPages).length > 0)
const arrangedPages = lookUp(desktopPages, (id, $): PageDocument | undefined => {
  const document = $(documents, id)!
  const code = $(packages, PHONE_PAGES) as PhonePagesPackage | undefined
  return code && { ...document, structure: code.arrangeForPhones?.(document.structure) ?? document.structure }
})

/**
 * The records of the pages. All wait for the master page, whose data holds the theme and the facts about every page.
 */
const flatPages = lookUp(pageIdsToLoad, (id, $): LoadedPage | undefined => {
  const document = $(masterPageDocument) && $(documents, id)
  // Documents from the editor are flat already.
  if ($(isFromEditor) && !isErrorPage(id)) return document as LoadedPage | undefined
  const shown = $(desktopPages).includes(id) ? $(arrangedPages, id) : document
  return shown && buildPageRecord(id, shown, $(isMobileView))
})

/**
 * Whether the grids of some page must be computed here. The server may have done it, the editor has its own, and
 * responsive sites have styles for them.
 */
export const needsGrids = value(
  $ =>
    !$(isFromEditor) &&
    !$(isResponsive) &&
    isExperimentOpen($, 'bv_meshDataServer') &&
    $(pageIdsToLoad).some(id => $(flatPages, id) && !$(flatPages, id)!.meshResults),
)
const gridSite = value(
  ($): GridSite => ({
    siteWidth: $(isMobileView) ? MOBILE_WIDTH : desktopWidth($(rendererModel), $(siteItem)),
    isMobileView: $(isMobileView),
    isMobileDevice: $(isMobileDevice),
    data: $(masterPageDocument)?.data ?? {},
  }),
)
/** The grids of each page. If computing them fails or its code is missing, the viewer makes them while it draws. */
const grids = lookUp(pageIdsToLoad, (id, $) =>
  ($(packages, GRIDS) as GridPackage | undefined)?.shared?.pageMeshResults($(flatPages, id)!, $(gridSite)),
)
const loadedPageRecords = lookUp(pageIdsToLoad, (id, $): LoadedPage | undefined => {
  const page = $(flatPages, id)
  if (!page || page.meshResults || !$(needsGrids)) return page
  return $(packages, GRIDS) ? { ...page, meshResults: $(grids, id) } : undefined
})

const afterAds = [
  'SITE_BACKGROUND',
  'PINNED_ROOT_BEFORE_HEADER',
  'PINNED_ROOT_BEFORE_PAGES_CONTAINER',
  'PINNED_ROOT_MAIN',
  'SITE_ROOT',
  'PINNED_ROOT_BEFORE_FOOTER',
  'PINNED_ROOT_AFTER',
]
const atEnd = ['POPUPS_ROOT', 'aspectCompsContainer', 'SYSTEM_ANCHOR_BOTTOM', 'EXTRA_SITE_HEIGHT']
const rootIds = {
  desktop: ['SYSTEM_ANCHOR_TOP', 'FONTS_CONTAINER', 'RESPONSIVE_STYLES_RENDERER', ...afterAds, 'QUV_ADS', ...atEnd],
  mobile: ['SYSTEM_ANCHOR_TOP', 'FONTS_CONTAINER', 'QUV_ADS', ...afterAds, ...atEnd],
}
const root = (id: string, more: Partial<StructureNode>): Record<string, StructureNode> => ({
  [id]: { id, componentType: id, metaData: {}, layout: {}, ...more },
})
/** The components around the master page. They are the same on every site. */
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
/** All loaded pages. The master page is last, so that its version of an item replaces others. */
export const initialPages = value(($): LoadedPage[] => [
  ...Object.values($(otherPages)),
  ...($(masterPageRecord) ? [$(masterPageRecord)!] : []),
])

export const needsOtherSkins = value($ => $(viewerPackage)?.hasSkins($(initialPages)) === false)
/** The menu on phones needs this component, so its code can be loaded before the page's document is there. */
const LIST = 'wysiwyg.viewer.components.inputs.ComboBoxInput'
/**
 * Whether all needed skins are there. A page waits for them, because its styles are made only once, when it is added.
 */
export const areSkinsThere = value($ => {
  const hasList = !$(isMobileView) || $(packages, LIST) || $(viewerPackage)?.hasComponent(LIST)
  return Boolean(hasList && (!$(needsOtherSkins) || $(packages, OTHER_SKINS)))
}, true)

const additionalStructures = items('additionalStructures')
const nodesAround = value($ => [...Object.values($(siteRootStructure)), ...Object.values($(additionalStructures))])
const typesOf = (nodes: readonly StructureNode[], $: Read): string[] => [
  ...new Set([...($(isMobileView) ? [LIST] : []), ...nodes.map(node => node.componentType).filter(Boolean)]),
]
/** The types of all components on the loaded pages. */
export const componentTypes = value($ => {
  const nodes = $(pageIdsToLoad).flatMap(id => Object.values($(flatPages, id)?.structure ?? {}))
  return typesOf([...nodes, ...$(nodesAround)], $)
}, [])

/** How far down the next page the visitor sees. */
const seenEnd = value($ => {
  const { primaryPage } = $(navigationInfos)
  const { structure: nodes = {}, data } = $(flatPages, primaryPage?.pageId) ?? {}
  if (!primaryPage || !$(input('viewerLoaded'))) return Infinity
  return seenEndOf(primaryPage, {
    nodes,
    windowHeight: $(input('windowHeight')),
    componentOf: anchor => own(data?.document_data, anchor)?.['compId'] ?? anchor,
  })
}, Infinity)
function nodesInWindow({ structure }: LoadedPage, pageId: string, end: number): StructureNode[] {
  const found: StructureNode[] = []
  const add = (id: string): void => {
    const node = own(structure, id)
    if (!node || (node.parent === pageId && beginsBelow(node.layout, end))) return
    found.push(node)
    node.components?.forEach(add)
  }
  add(pageId)
  return found
}
/** The pages that the visitor goes to, and those of which they show blocks. */
function pagesInSight($: Read): Set<string> {
  const ids = new Set(nextPageIds($))
  // The loop also visits the ids that are added on the way.
  for (const id of ids)
    for (const { type, pageId } of Object.values($(flatPages, id)?.data.document_data ?? {}))
      if (type === 'InternalRef') ids.add(pageId)
  return ids
}
/**
 * The types of the components that the visitor waits for. What the viewer itself adds may belong to the page that he is
 * leaving.
 */
export const awaitedTypes = value(
  $ => {
    if ($(seenEnd) === Infinity) return $(componentTypes)
    const nodes = [...pagesInSight($)].flatMap(id => {
      const page = $(flatPages, id)
      return page ? nodesInWindow(page, id, $(seenEnd)) : []
    })
    return typesOf([...nodes, ...Object.values($(siteRootStructure))], $)
  },
  $ => $(componentTypes),
)

// ---- Into a viewer that runs

export const pagesInViewer = effect(
  'addPages',
  $ => $(feskInstance) && $(masterPageRecord) && $(areSkinsThere) && [$(feskInstance), $(otherPages)],
)

const sitePagesVersion = input('pagesLoadingModel/sitePagesVersion')
/** Replaces all pages when the visitor has switched between the mobile and the desktop view. */
const replaceStructure = effect(
  'replaceFeskStructure',
  $ =>
    $(feskInstance) &&
    $(allPagesLoaded) &&
    $(sitePagesVersion) > 0 && [$(feskInstance), $(initialPages), $(isMobileView), $(sitePagesVersion)],
)

export const effects = [requestPages, pagesInViewer, replaceStructure]
