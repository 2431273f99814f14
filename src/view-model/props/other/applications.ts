// What the components of installed applications ask for: their windows, their tokens, their reports, their data.
import { mapValues, value } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { getAppPageParams, POST_LIST } from '../../apps/pageParams'
import { data } from '../../data/data'
import { callback, callbacks, currentUrl, input, isMobileView, rendererModel, serviceTopology } from '../../input/inputModel'
import { resolvedSiteData } from '../../site/addresses'
import { applications } from '../../site/applications'
import { allPageIds, primaryPageData } from '../../site/pages'
import { isPreview, primaryPage, primaryPageId } from '../../site/site'
import { compTypes } from '../../structure/structure'
import { fontsRecord } from '../../styles/fontSheets'
import { compStyleParams } from '../../styles/styleParams'
import { namedSiteColors, siteTextPresets } from '../../styles/themePresets'
import { always, calls, getter, nothing, off, operations, same, type ComponentProps, type SiteProps } from '../rows'
import { isExperimentOpen } from '../site'

/**
 * Connects the components of installed applications to the site. The rows of applicationProps are
 * values for the whole site, while those of applicationCompProps are worked out for one component
 * id at a time. Many rows just name a site function to call, and the others are derived from model
 * values read with `$`. Event reports share one path: reportsAs lays the caller's event over the
 * defaults of its family and passes the result to the site's reportBI.
 */
const session = input('quvBiSession')
const bi = input('biAspect')
/**
 * For example, biField('pageNumber') gives a function that returns pageNumber from the biAspect
 * input, or undefined if that input is missing.
 */
const biField = (name: string) => getter(value($ => $(bi)?.[name]))
/** When the page was asked for, and which of the visit's pages it is. */
const biFunctions = {
  getPageId: getter(primaryPageId), getPageNumber: biField('pageNumber'), getTime: calls('getBITimeObject'),
  getPageLoadStart: biField('pageLoadStart'), getNetworkPageLoadStart: biField('networkPageLoadStart'),
}

/**
 * The left names are what components call, and the right ones are the site's own. They differ in
 * two places: getNewAppInstance leads to generateNewAppInstance, and updateAppInstance to
 * setAppInstance.
 */
const instanceOperations = operations({
  reloadClientSpecMap: 'reloadClientSpecMap', getNewAppInstance: 'generateNewAppInstance', updateAppInstance: 'setAppInstance',
  registerToInstanceChanged: 'registerToInstanceChanged', unRegisterToInstanceChanged: 'unRegisterToInstanceChanged',
  registerReloadSpecMapPlugin: 'registerReloadSpecMapPlugin',
})
/**
 * Looks in the site's model at the time of the call. Without the aspect, without its map or with
 * an unknown id, the result is undefined.
 */
const getAppInstance = callback((site, id: string) => site.$model['ClientSpecMapAspect']?.appInstanceMap?.[id])

const reporters = operations('fireFacebookCustomEvent reportGoogleAnalytics reportGoogleTagManager')
/**
 * Reporters get only the scriptsLocationMap of the topology. isViewerMode is the opposite of
 * isPreview, so it is false in a preview.
 */
const analyticsSite = getter(value($ => ({
  serviceTopology: { scriptsLocationMap: $(serviceTopology).scriptsLocationMap }, isViewerMode: !$(isPreview), currentUrl: $(currentUrl),
  // The two ids are functions, so they are looked up when a reporter calls them, whereas
  // quvBiSession is read when this object is built.
  getUserId: () => $(rendererModel).userId, getMetaSiteId: () => $(rendererModel).metaSiteId, quvBiSession: $(session),
})))

/** Older applications leave most of an event to these. */
const listEvent = { type: 40, adapter: 'lists', category: 2, src: 60 }
/**
 * An error that brings no details goes out with this description and code. Unlike listEvent, these
 * defaults name no adapter.
 */
const listError = { desc: 'QuvApps unspecified error', errorCode: -20000, type: 10, issue: 0, severity: 30, category: 2, src: 60 }
/**
 * The merge in reportsAs is shallow, so an event with its own params replaces the empty object
 * here as a whole.
 */
const blogEvent = { type: 40, adapter: 'blog-ugc', category: 2, reportType: 'event', packageName: 'blog', params: {}, src: 12 }
const blogError = {
  desc: 'classics unspecified error', errorCode: -20000, type: 10, issue: 4, severity: 30, category: 2, reportType: 'error', packageName: 'blog', src: 12,
}
/**
 * The event is spread last, so its fields win. With listEvent as defaults, an event { src: 5 } is
 * sent with type 40, adapter 'lists', category 2 and src 5. A field that is present but undefined
 * also replaces its default.
 */
const reportsAs = (defaults: object) =>
  callback((site, event: object, values?: object) => site.$call('reportBI', { ...defaults, ...event }, values))

/**
 * Gives the data item of the first matching page, not its id, and undefined if the site has none.
 * The `?.` covers page ids that have no data item.
 */
const blogPage = value($ => $(allPageIds).map(id => $(data.document_data, id)).find(page => page?.['appPageType'] === 'AppPage' && page['appPageId'] === POST_LIST))
/**
 * The type counts only when packageName is missing or empty: an application with another
 * packageName and the type 'blog' is passed over. The result is the application's whole entry.
 */
const blog = value($ => Object.values($(applications)).find(({ packageName, type }) => (packageName || type) === 'blog'))

/**
 * The lists given to `same` are split into keys at the spaces, so a list spread over several
 * strings needs the space at the end of each part, or two keys would run together.
 */
export const applicationProps: SiteProps = {
  'TPA.initialClientSpecMap': input('initialClientSpecMap'),
  'TPA.deleteCompListeners': calls('pubSub_deleteCompListeners'),
  getClientSpecMapEntry: callback((site, id: string) => site.$model.rendererModel.clientSpecMap?.[id]),
  'SiteAspects.dynamicClientSpecMapAspect': value($ => ({ ...$(instanceOperations), getAppInstance: $(getAppInstance) })),
  'JsonLd.renderer': calls('setRunTimeSchemaFromFetcher'),
  biData: value($ => Object.fromEntries(Object.entries(biFunctions).map(([name, source]) => [name, $<unknown>(source)]))),
  'ContactFormDorvoTypes.siteApiForLumbraAnalytics': value($ => ({
    ...$(reporters), getSiteData: $(analyticsSite), isExperimentOpen: $(isExperimentOpen),
  })),

  'quvappsCoreDorvoTypes.getComponentProps': calls('getComponentProps'),
  'quvappsCoreDorvoTypes.getAppPageUrl': calls('getAppPageUrl'),
  'quvappsCoreDorvoTypes.Data.getDataByPath': calls('quvAppsGetDataByPath'),
  'quvappsCoreDorvoTypes.Data.setDataByPath': calls('quvAppsSetDataByPath'),
  'quvappsCoreDorvoTypes.__DangerousDorvoTypes.getMeasures': calls('quvAppsGetMeasures'),
  'quvappsCoreDorvoTypes.setPageTitle': calls('setPageTitle'),
  'quvappsCoreDorvoTypes.reportEvent': reportsAs(listEvent),
  'quvappsCoreDorvoTypes.reportError': reportsAs(listError),
  'quvappsCoreDorvoTypes.appPageParams': value($ => {
    const page = $(primaryPageData) as DataItem | undefined
    // Pages of other types, and a primary page whose data is absent, give null, so components can
    // tell "not an application's page" from real parameters.
    return page?.type === 'AppPage' ? getAppPageParams(page['appPageId'], $(primaryPage)?.pageAdditionalData) : null
  }),
  'quvappsCoreDorvoTypes.formatName': value($ => ($(isMobileView) ? 'Mobile' : '')),
  'quvappsProxyDorvoTypes.linkRenderInfo': resolvedSiteData,

  'quvapssClassicsDorvoTypes.setCustomUrlMapping': calls('setCustomUrlMapping'),
  'quvapssClassicsDorvoTypes.updatePageTitleAndMetaTags': calls('updatePageTitleAndMetaTags'),
  'quvapssClassicsDorvoTypes.reportEvent': reportsAs(blogEvent),
  'quvapssClassicsDorvoTypes.reportError': reportsAs(blogError),
  'quvapssClassicsDorvoTypes.reportFirstTimeRenderStart': calls('quvappsReportFirstTimeRenderStart'),
  'quvapssClassicsDorvoTypes.reportFirstTimeRenderFinish': calls('quvappsReportFirstTimeRenderFinish'),
  'quvapssClassicsDorvoTypes.blogAppPage': blogPage,
  'quvapssClassicsDorvoTypes.blogStoreId': blog,

  'listBuilderDorvoTypes.didPackageHadRequestsTimeoutInSSR': off,
  'listBuilderDorvoTypes.isRequestSent': always(true),
  ...same(always({}), 'quvappsCoreDorvoTypes.packageMetadata quvapssClassicsDorvoTypes.compMetadata'),
  ...same(
    nothing,
    'quvappsCoreDorvoTypes.getAppPartZoomUrl quvappsCoreDorvoTypes.__DangerousDorvoTypes.forceUpdate ' +
      'quvapssClassicsDorvoTypes.reportAppPartMetadataError quvapssClassicsDorvoTypes.hideSelectionSharer ' +
      'quvapssClassicsDorvoTypes.showSelectionSharer quvapssClassicsDorvoTypes.isSelectionSharerVisible',
  ),
}

/**
 * The id is filled in where the table below reads `$(registerToSiteMetadataChange, id)`, so a
 * component passes only the second argument.
 */
const registerToSiteMetadataChange = callbacks((site, id, component: unknown) => site.$call('registerToSiteMetadataChange', id, component))
const unRegisterToSiteMetadataChange = callbacks((site, id) => site.$call('unRegisterToSiteMetadataChange', id))

/**
 * Within widgetStyle only styleParams depends on the component. The fonts, colors and text presets
 * are the same site values for every id.
 */
export const applicationCompProps: ComponentProps = {
  'SiteAspects.siteMetadataChangeAspect': mapValues(compTypes, (_, id, $) => ({
    registerToSiteMetadataChange: $(registerToSiteMetadataChange, id), unRegisterToSiteMetadataChange: $(unRegisterToSiteMetadataChange, id),
  })),
  'NativeComponentDorvoTypes.widgetStyle': mapValues(compTypes, (_, id, $) => ({
    fonts: $(fontsRecord), styleParams: $(compStyleParams, id), siteColors: $(namedSiteColors), siteTextPresets: $(siteTextPresets),
  })),
}
