// The props of parts of blogs and menus.
import { withoutSecrets } from '../../../helpers/addresses/withoutSecrets'
import { blogAppPartNames, blogPageIds } from '../../../helpers/blogParts'
import { blogErrorDefaults, blogEventDefaults } from '../../../helpers/blogReports'
import { own } from '../../../helpers/records'
import { mapValues, type Read, value } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { data } from '../../../view-model/data/data'
import { windowObject } from '../../../view-model/input/browser'
import { callback, callbacks, input } from '../../../view-model/input/inputModel'
import { always, type ComponentProps, handler, nothing, type SiteProps, same } from '../../../view-model/props/rows'
import { addressOptions, resolvedSiteData, urlOf } from '../../../view-model/site/addresses'
import { allPageIds } from '../../../view-model/site/pages'
import { isInSSR, primaryPage } from '../../../view-model/site/site'
import { compData } from '../../../view-model/structure/component'
import { compTypes } from '../../../view-model/structure/structure'
import { reportsWith } from '../core/reporters'
import type { PartState } from '../drawn/part'
import { contentOf, getDataByPath, locationOf, packageOf } from '../packageData'
import { mayAsk } from '../visits'
import { waitsForCategories } from './kinds'
import { like, likesOfPost } from './likes'
import { blogStore, CATEGORIES, isFailed, isLoading, packageOfPart, partsHere, requestContext } from './parts'
import { reportFirstTimeRenderFinish, reportFirstTimeRenderStart } from './reports'
import { partRequests } from './requests'
import { forgetFailures, removePartsLocation } from './visit'

/**
 * The page is found by its type and its id within the application, since its own page id differs
 * between sites. It is undefined if the site has no such page.
 */
const blogPage = value($ =>
  $(allPageIds)
    .map(id => $(data.document_data, id))
    .find(page => page?.['appPageType'] === 'AppPage' && page['appPageId'] === blogPageIds.posts),
)

/**
 * The model is read when the function is called, so a part that was drawn earlier still gets the
 * address of the present page.
 */
const currentAddress = callback((site): string =>
  withoutSecrets(urlOf(site.$read(resolvedSiteData), site.$read(primaryPage), site.$read(addressOptions))),
)

export const siteProps = {
  'quvapssClassicsDorvoTypes.setCustomUrlMapping': handler('setCustomUrlMapping'),
  'quvapssClassicsDorvoTypes.updatePageTitleAndMetaTags': handler('updatePageTitleAndMetaTags'),
  'quvapssClassicsDorvoTypes.reportEvent': reportsWith(blogEventDefaults),
  'quvapssClassicsDorvoTypes.reportError': reportsWith(blogErrorDefaults),
  'quvapssClassicsDorvoTypes.reportFirstTimeRenderStart': callback(reportFirstTimeRenderStart),
  'quvapssClassicsDorvoTypes.reportFirstTimeRenderFinish': callback(reportFirstTimeRenderFinish),
  'quvapssClassicsDorvoTypes.blogAppPage': blogPage,
  'quvapssClassicsDorvoTypes.blogStoreId': blogStore,
  'quvapssClassicsDorvoTypes.compMetadata': always({}),
  'quvapssClassicsDorvoTypes.getCurrentUrl': currentAddress,
  'DataApps.likes': likesOfPost,
  'DataApps.like': like,
  ...same(
    nothing,
    'quvapssClassicsDorvoTypes.reportAppPartMetadataError quvapssClassicsDorvoTypes.hideSelectionSharer',
    'quvapssClassicsDorvoTypes.showSelectionSharer quvapssClassicsDorvoTypes.isSelectionSharerVisible',
  ),
} satisfies SiteProps

/** What a part without data is doing. The server's failures aren't the last word, since the browser asks again. */
function partState(id: string, $: Read): PartState {
  // The order of these checks matters. A part that has a location shows its content even if a
  // later request is running or has failed, and a part that isn't known is left as it is.
  const part = $(partsHere, id)
  if (!part || locationOf($, id)) return 'content'
  const requests = $(partRequests, id)
  if (!requests) return 'error'
  const packageName = packageOfPart(part)
  // A part that waits for the categories needs two entries, and the failure of either is enough
  // for an error.
  const needed = waitsForCategories(part, $(requestContext)) ? [part.item.id, CATEGORIES] : [part.item.id]
  if (needed.some(key => isFailed($, packageName, key))) return $(isInSSR) || !$(mayAsk) ? 'loading' : 'error'
  // Two needed entries mean that the categories are still awaited. With one, the part is loading
  // if its request is running or if there are requests to make. If neither holds, nothing more
  // will come, and it is drawn as it is.
  return needed.length > 1 || isLoading($, part.item.id) || requests.length ? 'loading' : 'content'
}

/** Shows another page of a part that lists posts without an address of their own. */
const turnTo = callbacks((site, id, page: number) => {
  const part = site.$read(partsHere, id)
  if (!part) return
  // Both changes go in one batch, so that nothing is computed from the new page number with the
  // old page's data. Once its location is gone, the part no longer counts as having content.
  site.$runInBatch(() => {
    site.setPartPageNumber(part.item.id, page)
    removePartsLocation(site, [{ packageName: packageOfPart(part), dataId: part.item.id }])
  })
  // The button was at the end of the list, and has left with it.
  const window = site.$read(windowObject)
  // The top is negative when the beginning of the part lies above the window. At -300 the page
  // scrolls up to the part, and at 40 only the focus moves, without scrolling. Without a window or
  // an element the value is 0, which also moves only the focus.
  const isAbove = (window?.document.getElementById(id)?.getBoundingClientRect().top ?? 0) < 0
  if (isAbove) site.$call('scrollToAnchor', id)
  else site.$call('focusElement', window, { preventScroll: true }, id)
})

/**
 * Without a location the data is null. An archive gets its month marked only if the page's address
 * begins with "Date/", in exactly this spelling.
 */
const partData = mapValues(compTypes, (_, id, $): unknown => {
  const [item, location] = [compData(id, $), locationOf($, id)]
  if (!location) return null
  const found = getDataByPath(contentOf($, packageOf($, item)), location)
  const { pageAdditionalData: address = '' } = $(primaryPage) ?? {}
  const isArchive = item?.['appPartName'] === blogAppPartNames.ARCHIVE
  return isArchive && address.startsWith('Date/') ? withChosenMonth(found, address) : found
})
/** Marks the month that the page's address names, for example "Date/2019-05/Page/1". */
function withChosenMonth(archive: unknown, address: string): object {
  // "Date/2019-05/Page/1" is cut to "Date/2019-05", which ends with "/2019-05", so the item with
  // that value is selected. The slash keeps a value from matching just the tail of a longer one.
  // Items are copied, so the stored archive stays unmarked, and a missing archive gives an empty
  // list.
  const { items = [], ...others } = (archive ?? {}) as { items?: readonly { value: string | 0 }[] }
  const [month = ''] = address.split(/\/page\//i)
  return { ...others, items: items.map(item => ({ ...item, selected: month.endsWith(`/${item.value}`) })) }
}

interface Described {
  parts?: Readonly<Record<string, { id?: string } | undefined>>
}
/** What the package says about the part. An address of an item stands for that item. */
function partDefinition($: Read, item: DataItem | null): object | null | undefined {
  // Null means that the package has no descriptor or an empty one. Undefined means that there is a
  // descriptor, but it doesn't list this part.
  const descriptor = contentOf($, packageOf($, item))?.descriptor as Described | undefined
  if (!descriptor || !Object.keys(descriptor).length) return null
  // A PermaLink carries no part name of its own for this search, so the item that it refers to is
  // used.
  const shown: DataItem | null = item?.type === 'PermaLink' ? item['dataItemRef'] : item
  return Object.values(descriptor.parts ?? {}).find(part => part?.id === shown?.['appPartName'])
}

/** Lets a part ask for its data again. If it has failed, all others that failed do the same. */
const refresh = callbacks((site, id) => {
  const part = site.$read(partsHere, id)
  if (!part) return
  // isDue holds back an entry that has failed or is already there. So both the failures and the
  // part's location have to go before its data can be due again, and the batch keeps the state in
  // between from being seen.
  site.$runInBatch(() => {
    forgetFailures(site)
    removePartsLocation(site, [{ packageName: packageOfPart(part), dataId: part.item.id }])
  })
})
/**
 * These failures are read apart from the current ones that isFailed looks at.
 */
const failedOnServer = input('AppPartAspect/warmup')
/**
 * The numbers are kept by the id of the data item, not of the component. A part without an entry
 * is on page 1.
 */
const pageNumbers = input('AppPartAspect/pageNumbers')

export const componentProps = {
  'quvapssClassicsDorvoTypes.partDataLocation': (id, $) => locationOf($, id),
  'quvapssClassicsDorvoTypes.partData': partData,
  'quvapssClassicsDorvoTypes.partDefinition': (id, $) => partDefinition($, compData(id, $)),
  'quvapssClassicsDorvoTypes.refreshRenderedRootsData': (id, $) => $(refresh, id),
  'quvapssClassicsDorvoTypes.didCompRequestFailedInSSR': (id, $) => {
    // Failures are grouped by package and then by data item. If either level has no entry, the
    // answer is false.
    const item = compData(id, $)
    return own(own($(failedOnServer)?.failedRequests, packageOf($, item)), item?.id) ?? false
  },
  'DataApps.partState': partState,
  'DataApps.turnTo': (id, $) => $(turnTo, id),
  'DataApps.pageNumber': (id, $) => own($(pageNumbers), compData(id, $)?.id) ?? 1,
} satisfies ComponentProps
