// The props of parts of older applications.
import { mapValues, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { data } from '../../view-model/data/data'
import { callback, isMobileView } from '../../view-model/input/inputModel'
import { always, type ComponentProps, handler, nothing, off, type SiteProps, same } from '../../view-model/props/rows'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { applications } from '../../view-model/site/applications'
import { allPageIds, primaryPageData } from '../../view-model/site/pages'
import { primaryPage } from '../../view-model/site/site'
import { compData } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'
import { contentOf, getDataByPath, locationOf, packageOf } from './packageData'
import { getAppPageParams, POST_LIST } from './pageParams'

/** The default fields for events and errors. */
const listEvent = { type: 40, adapter: 'lists', category: 2, src: 60 }
const listError = {
  desc: 'QuvApps unspecified error',
  errorCode: -20000,
  type: 10,
  issue: 0,
  severity: 30,
  category: 2,
  src: 60,
}
const blogEvent = {
  type: 40,
  adapter: 'blog-ugc',
  category: 2,
  reportType: 'event',
  packageName: 'blog',
  params: {},
  src: 12,
}
const blogError = {
  desc: 'classics unspecified error',
  errorCode: -20000,
  type: 10,
  issue: 4,
  severity: 30,
  category: 2,
  reportType: 'error',
  packageName: 'blog',
  src: 12,
}
/**
 * The defaults are spread first, so a field that the caller sends wins: `{ errorCode: 5 }` sent
 * over `listError` goes out with errorCode 5, still with issue 0 and severity 30. A field sent as
 * an explicit undefined replaces its default, too. `values` go along as a separate argument and
 * are not merged.
 */
const reportsAs = (defaults: object) =>
  callback((site, event: object, values?: Record<string, unknown>) =>
    site.$call('reportBI', { ...defaults, ...event }, values),
  )

/**
 * The first page in the order of `allPageIds` that is the list of posts, or undefined where a site
 * has none. Ids without data are passed over.
 */
const blogPage = value($ =>
  $(allPageIds)
    .map(id => $(data.document_data, id))
    .find(page => page?.['appPageType'] === 'AppPage' && page['appPageId'] === POST_LIST),
)
/**
 * The whole record of the application, not only an id. `type` counts only where `packageName` is
 * empty: `{ packageName: '', type: 'blog' }` is found, `{ packageName: 'shop', type: 'blog' }` is
 * not.
 */
const blog = value($ =>
  Object.values($(applications)).find(({ packageName, type }) => (packageName || type) === 'blog'),
)

/**
 * The keys are the exact names under which parts ask for their props. One string given to `same`
 * can hold several names, divided by spaces. `satisfies` checks the entries but keeps the literal
 * keys in the type.
 */
export const siteProps = {
  'quvappsCoreDorvoTypes.getComponentProps': handler('getComponentProps'),
  'quvappsCoreDorvoTypes.getAppPageUrl': handler('getAppPageUrl'),
  'quvappsCoreDorvoTypes.Data.getDataByPath': callback((site, name: string, path: unknown) =>
    getDataByPath(contentOf(site.$read, name), path),
  ),
  'quvappsCoreDorvoTypes.Data.setDataByPath': handler('quvAppsSetDataByPath'),
  'quvappsCoreDorvoTypes.__DangerousDorvoTypes.getMeasures': handler('quvAppsGetMeasures'),
  'quvappsCoreDorvoTypes.setPageTitle': handler('setPageTitle'),
  'quvappsCoreDorvoTypes.reportEvent': reportsAs(listEvent),
  'quvappsCoreDorvoTypes.reportError': reportsAs(listError),
  'quvappsCoreDorvoTypes.appPageParams': value($ => {
    const page = $(primaryPageData) as DataItem | undefined
    return page?.type === 'AppPage' ? getAppPageParams(page['appPageId'], $(primaryPage)?.pageAdditionalData) : null
  }),
  'quvappsCoreDorvoTypes.formatName': value($ => ($(isMobileView) ? 'Mobile' : '')),
  'quvappsProxyDorvoTypes.linkRenderInfo': resolvedSiteData,

  'quvapssClassicsDorvoTypes.setCustomUrlMapping': handler('setCustomUrlMapping'),
  'quvapssClassicsDorvoTypes.updatePageTitleAndMetaTags': handler('updatePageTitleAndMetaTags'),
  'quvapssClassicsDorvoTypes.reportEvent': reportsAs(blogEvent),
  'quvapssClassicsDorvoTypes.reportError': reportsAs(blogError),
  'quvapssClassicsDorvoTypes.reportFirstTimeRenderStart': handler('quvappsReportFirstTimeRenderStart'),
  'quvapssClassicsDorvoTypes.reportFirstTimeRenderFinish': handler('quvappsReportFirstTimeRenderFinish'),
  'quvapssClassicsDorvoTypes.blogAppPage': blogPage,
  'quvapssClassicsDorvoTypes.blogStoreId': blog,

  'listBuilderDorvoTypes.didPackageHadRequestsTimeoutInSSR': off,
  'listBuilderDorvoTypes.isRequestSent': always(true),
  ...same(always({}), 'quvappsCoreDorvoTypes.packageMetadata quvapssClassicsDorvoTypes.compMetadata'),
  ...same(
    nothing,
    'quvappsCoreDorvoTypes.getAppPartZoomUrl quvappsCoreDorvoTypes.__DangerousDorvoTypes.forceUpdate',
    'quvapssClassicsDorvoTypes.reportAppPartMetadataError quvapssClassicsDorvoTypes.hideSelectionSharer',
    'quvapssClassicsDorvoTypes.showSelectionSharer quvapssClassicsDorvoTypes.isSelectionSharerVisible',
  ),
} satisfies SiteProps

/** The part that lists the months in which a blog has posts. */
const ARCHIVE = '56de6ze4-95va-4391-9337-6702v8e77011'

/**
 * The location comes from the component, the package from the component's data, and together they
 * lead to the part's own data.
 */
const partData = mapValues(compTypes, (_, id, $): unknown => {
  const [item, location] = [compData(id, $), locationOf($, id)]
  // Without a location there is no path to follow, so the part gets null and its package isn't
  // read.
  if (!location) return null
  const found = getDataByPath(contentOf($, packageOf($, item)), location)
  // The empty default lets `startsWith` below work before there is a primary page and on pages
  // whose address has no further part.
  const { pageAdditionalData: address = '' } = $(primaryPage) ?? {}
  // Other parts, and the archive on other addresses, get the very object that the package holds.
  // Only the marked archive is a copy.
  return item?.['appPartName'] === ARCHIVE && address.startsWith('Date/') ? withChosenMonth(found, address) : found
})
/** Marks the month that the page's address names, for example "Date/2019/05". */
function withChosenMonth(archive: unknown, address: string): object {
  // An archive that hasn't arrived yet becomes one with an empty list, so the result has `items`
  // in that case, too.
  const { items = [], ...others } = (archive ?? {}) as { items?: readonly { value: string }[] }
  // For "Date/2019/05" the item "2019/05" gets `selected: true` and "2019/04" gets false. An
  // address that goes on to a day, such as "Date/2019/05/12", selects neither. Items are copied,
  // so the package's data stays as it was.
  return { ...others, items: items.map(item => ({ ...item, selected: address.endsWith(item.value) })) }
}

/**
 * Both props take the location from `locationOf`, so a part's data and the place it is said to
 * come from agree.
 */
export const componentProps = {
  'quvapssClassicsDorvoTypes.partDataLocation': (id, $) => locationOf($, id),
  'quvapssClassicsDorvoTypes.partData': partData,
} satisfies ComponentProps
