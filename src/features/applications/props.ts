// The props of applications' components.
import { mapValues, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { data } from '../../view-model/data/data'
import {
  callback,
  callbacks,
  currentUrl,
  input,
  isMobileView,
  rendererModel,
  serviceTopology,
} from '../../view-model/input/inputModel'
import {
  always,
  type ComponentProps,
  getter,
  handler,
  nothing,
  off,
  operations,
  type SiteProps,
  same,
} from '../../view-model/props/rows'
import { isExperimentOpen } from '../../view-model/props/site'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { applications } from '../../view-model/site/applications'
import { allPageIds, primaryPageData } from '../../view-model/site/pages'
import { isPreview, primaryPage, primaryPageId } from '../../view-model/site/site'
import { compData } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'
import type { Frame } from '../searchTags'
import { contentOf, getDataByPath, locationOf, packageOf } from './packageData'
import { getAppPageParams, POST_LIST } from './pageParams'

const session = input('quvBiSession')
const bi = input('biAspect')
/**
 * Reads a single field of the aspect and wraps it twice, so that components receive a function to
 * call and not the number itself.
 */
const biField = (name: 'pageNumber' | 'pageLoadStart' | 'networkPageLoadStart') => getter(value($ => $(bi, name)))
/** The functions with which components report: the page's id, number and times. */
const biFunctions = {
  getPageId: getter(primaryPageId),
  getPageNumber: biField('pageNumber'),
  getTime: handler('getBITimeObject'),
  getPageLoadStart: biField('pageLoadStart'),
  getNetworkPageLoadStart: biField('networkPageLoadStart'),
}

/**
 * The keys are the names that components call, the values are the operations behind them, and the
 * two may differ: getNewAppInstance runs generateNewAppInstance, and updateAppInstance runs
 * setAppInstance, the setter of the instances feature. Renaming an operation means changing the
 * value here and leaving the key.
 */
const instanceOperations = operations({
  reloadClientSpecMap: 'reloadClientSpecMap',
  getNewAppInstance: 'generateNewAppInstance',
  updateAppInstance: 'setAppInstance',
  registerToInstanceChanged: 'registerToInstanceChanged',
  unRegisterToInstanceChanged: 'unRegisterToInstanceChanged',
  registerReloadSpecMapPlugin: 'registerReloadSpecMapPlugin',
})
/**
 * Looks the instance up at the moment of the call, so it sees instances that were set after the
 * props were made. The result is undefined while the aspect or its map is absent, and for an
 * unknown id.
 */
const getAppInstance = callback((site, id: string) => site.$model['ClientSpecMapAspect']?.appInstanceMap?.[id])

const reporters = operations([
  'fireFacebookCustomEvent',
  'reportGoogleAnalytics',
  'reportGoogleTagManager',
  'reportBiAnalytics',
])
/**
 * Components get a function that returns this object. Only scriptsLocationMap is passed on from
 * the topology, not the whole of it.
 */
const analyticsSite = getter(
  value($ => ({
    serviceTopology: { scriptsLocationMap: $(serviceTopology).scriptsLocationMap },
    isViewerMode: !$(isPreview),
    currentUrl: $(currentUrl),
    // The two ids are read when their function is called, whereas the fields around them are read
    // when the object is built.
    getUserId: () => $(rendererModel).userId,
    getMetaSiteId: () => $(rendererModel).metaSiteId,
    quvBiSession: $(session),
  })),
)

/** The default fields for events and errors of older applications. */
const listEvent = { type: 40, adapter: 'lists', category: 2, src: 60 }
/**
 * Without an errorCode, severity or other field of its own, an error is reported with the values
 * given here.
 */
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
 * Builds a reporting function around a set of defaults. The event is spread last, so its fields
 * win: with listError, an event of { errorCode: -5 } goes out with errorCode -5 and still has
 * severity 30. A field that is present but undefined also replaces its default. The merge is
 * shallow, so an event with its own params replaces the whole params object of blogEvent. The
 * values travel as a separate argument and are not merged.
 */
const reportsAs = (defaults: object) =>
  callback((site, event: object, values?: Record<string, unknown>) =>
    site.$call('reportBI', { ...defaults, ...event }, values),
  )

/**
 * The first page, in the order of allPageIds, that is an application page showing the list of
 * posts, or undefined if there is none. The data of a page may be absent, hence the optional
 * access. As map runs before find, the data of all pages is read even when the first one matches.
 */
const blogPage = value($ =>
  $(allPageIds)
    .map(id => $(data.document_data, id))
    .find(page => page?.['appPageType'] === 'AppPage' && page['appPageId'] === POST_LIST),
)
/**
 * The type counts only if packageName is empty or absent. An application with packageName '' and
 * type 'blog' is found; one with packageName 'shop' and type 'blog' is not.
 */
const blog = value($ =>
  Object.values($(applications)).find(({ packageName, type }) => (packageName || type) === 'blog'),
)

/**
 * Each key is the name under which components ask for a prop, so it has to stay exactly as it is.
 * The satisfies clause at the end checks the rows against SiteProps without widening their own
 * types.
 */
export const siteProps = {
  'TPA.initialClientSpecMap': input('initialClientSpecMap'),
  'TPA.deleteCompListeners': handler('pubSub_deleteCompListeners'),
  getClientSpecMapEntry: callback((site, id: string) => site.$model.rendererModel.clientSpecMap?.[id]),
  'SiteAspects.dynamicClientSpecMapAspect': value($ => ({
    ...$(instanceOperations),
    getAppInstance: $(getAppInstance),
  })),
  'JsonLd.renderer': handler('setRunTimeSchemaFromFetcher'),
  biData: value($ =>
    Object.fromEntries(Object.entries(biFunctions).map(([name, source]) => [name, $<unknown>(source)])),
  ),
  'ContactFormDorvoTypes.siteApiForLumbraAnalytics': value($ => ({
    ...$(reporters),
    getSiteData: $(analyticsSite),
    isExperimentOpen: $(isExperimentOpen),
  })),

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
    // The data may be undefined, and then the result is null, the same as for an ordinary page.
    const page = $(primaryPageData) as DataItem | undefined
    // Only application pages have parameters. The additional data comes from the primary page
    // itself and is undefined when that page is not there.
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

/**
 * These names are spliced into the names of operations and props, so they must match them letter
 * for letter: 'SessionChanged' leads to registerToSessionChanged and unRegisterToSessionChanged.
 */
type Notice = 'SiteMetadataChange' | 'CommonConfigUpdated' | 'SessionChanged' | 'ConsentPolicyUpdated'
/** The functions with which an application's frame subscribes to a notice. */
function registration(notice: Notice) {
  // The component's id is put before the frame, so the component passes only its frame and cannot
  // subscribe under another id by mistake.
  const register = callbacks((site, id, frame: Frame) => site.$call(`registerTo${notice}`, id, frame))
  // No frame is needed to unsubscribe; the id alone tells whose subscription ends.
  const unRegister = callbacks((site, id) => site.$call(`unRegisterTo${notice}`, id))
  // Here compTypes serves as the list of components: its value is ignored, and each id gets an
  // object with its own pair of functions.
  return mapValues(compTypes, (_, id, $) => ({
    [`registerTo${notice}`]: $(register, id),
    [`unRegisterTo${notice}`]: $(unRegister, id),
  }))
}

/**
 * The rows come in two forms: functions that compute a prop from a component's id, and the records
 * made by registration, which hold an entry for each component.
 */
export const componentProps = {
  'quvapssClassicsDorvoTypes.partDataLocation': (id, $) => locationOf($, id),
  'quvapssClassicsDorvoTypes.partData': (id, $) => {
    // The location is found first because a part without one has no data to look up; it gets null,
    // and the content of its package is not read.
    const location = locationOf($, id)
    // The package is derived from the component's own data, unlike in the getDataByPath prop
    // above, where the caller names it.
    return location ? getDataByPath(contentOf($, packageOf($, compData(id, $))), location) : null
  },
  'SiteAspects.siteMetadataChangeAspect': registration('SiteMetadataChange'),
  'SiteAspects.commonConfigUpdateEvent': registration('CommonConfigUpdated'),
  'SiteAspects.svSessionChangeEvent': registration('SessionChanged'),
  'SiteAspects.consentPolicyUpdateEvent': registration('ConsentPolicyUpdated'),
} satisfies ComponentProps
