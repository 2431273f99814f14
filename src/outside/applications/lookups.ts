// What external packages ask about applications: they hand over their site record, and get entries of its table.

import { PERMISSIONS } from '../../features/applicationFrames/frameApi'
import { isPhonePage } from '../../features/applicationFrames/looks'
import { isSectionType } from '../../features/applicationFrames/sections'
import { visitorIdIn } from '../../features/applicationFrames/usage'
import { TOPIC } from '../../frames/protocol'
import { widgetOfPage } from '../../helpers/addresses/menuEntries'
import { scriptOverrides } from '../../helpers/addresses/scriptOverrides'
import { rareSettings } from '../../helpers/rareSettings'
import { own } from '../../helpers/records'
import { settings } from '../../helpers/settings'
import { meetsVersion } from '../../helpers/visitor/browser'
import { readInstance } from '../../helpers/visitor/instance'
import type { ApplicationEntry, AppWidgetEntry, ParsedUrl, StructureNode } from '../../page/records'
import { FRAMES } from '../../view-model/structure/componentTypes'
import type { SiteData } from '../siteData'
import { addProtocolIfMissing } from '../utilities'
import { persistentCacheKiller } from '../viewer'

/**
 * Keyed by application id, so a search by `appDefinitionId` has to go through the values.
 */
type Table = Readonly<Record<string, ApplicationEntry>>
interface Widget {
  applicationId?: string | number
  widgetId?: string
}
/** The site, as the older host gives it to packages. */
interface Site {
  getSiteData(): SiteData
  getComponentById(id: string): { props: { compData?: Widget } } | undefined
}
/** A component, or its node. */
interface Component {
  /**
   * Read after `props.structure.componentType`, which wins when both are there.
   */
  componentType?: string
  props?: { structure?: StructureNode }
  getAppData?(): Partial<ApplicationEntry>
}

/**
 * Destructured once so that `metaData`, `Constants` and `isEcom` compare with the same ids.
 */
const [chat, shop] = [settings.chatApplication, rareSettings.shopApplication]
export const metaData = {
  PERF_CATEGORY: { category: 'tpa' },
  PERMITTED_GLUED_TPAS_IN_MOBILE: [chat],
  PERMITTED_FULL_SCREEN_TPAS_IN_MOBILE: [chat],
}
const Constants = {
  TPA_PUB_SUB_PREFIX: TOPIC,
  MULTI_SECTION_DELIMITER: '$TPA$',
  TOP_PAGE_ANCHOR_PREFIX: 'TOP_PAGE_',
  ECOM: {
    APP_DEF_ID: shop,
    PRODUCT_PAGE_WIDGET_ID: '1a6d8f27-c94e-4b03-a6f1-d85c2b7e093f',
    GALLERY_WIDGET_ID: 'e7c20b94-4f1a-48d6-9c3e-b2a5f06d71c8',
    GRID_GALLERY_WIDGET_ID: '5d93a1e6-f72c-4e08-b4a9-6c1f3e8d25b0',
    CART_ICON_WIDGET_ID: 'b2f7e05c-8a3d-4169-ad47-f0c6e91b38a2',
  },
  SOCIAL_BLOG: {
    APP_DEF_ID: '63a8d2f1-0e5b-4c97-82fa-9d4b7c1e06f5',
    SOCIAL_BLOG_WIDGET_ID: 'cf41b96a-27d3-4e8c-b0a5-18e6f3d92c74',
    CUSTOM_FEED_WIDGET_ID: '0e7b5c39-d6a2-4f81-9c0e-a3f84b2d1e67',
  },
}

/**
 * An object with neither type gives '' and not undefined, so callers can compare or pass on a text
 * without a check.
 */
const typeOf = ({ componentType, props }: Component): string => props?.structure?.componentType ?? componentType ?? ''
/**
 * Without a `getAppData` method the left side is undefined, which differs from any real id, so the
 * answer is false. A method that is there has to return an object, because its result is read
 * without a check.
 */
const isOf = (component: Component, appDefinitionId: string): boolean =>
  component.getAppData?.().appDefinitionId === appDefinitionId
/**
 * The first match wins if two entries share a definition id. Keys that are whole numbers come
 * first and in rising order, so an entry under '3' is found before one under '12', whatever the
 * order of insertion.
 */
const byDefinition = (table: Table, id: string): ApplicationEntry | undefined =>
  Object.values(table).find(({ appDefinitionId }) => appDefinitionId === id)
/**
 * `site` may be left out; the list of hosts then holds a single undefined. `getNativeComponentUrl`
 * passes the site, and outside packages reach this function as `getTpaOverrideMap`.
 */
const overridesIn = ({ query }: Pick<ParsedUrl, 'query'>, name: string, site?: SiteData): Record<string, string> =>
  scriptOverrides(query[name], [site?.['serviceTopology'].staticServerUrl], console.warn)
/**
 * An unknown component, or one without data or an application id, ends here with undefined, and
 * the table isn't asked. The test is for undefined and not for falsy values, so an id of 0 is
 * still looked up.
 */
function getAppData(site: Site, compId: string): ApplicationEntry | undefined {
  const id = site.getComponentById(compId)?.props.compData?.applicationId
  return id === undefined ? undefined : site.getSiteData()['getClientSpecMapEntry'](id)
}

/**
 * Exactly three groups of digits: '1.41.0' passes, while '1.41' and '1.41.0-beta' don't.
 */
const THREE_PARTS = /^\d+\.\d+\.\d+$/
export const utils = {
  Constants,
  getAppData,
  // Callers get null, not undefined, whether the component, its application or the definition id
  // is missing.
  getAppDefId: (site: Site, compId: string) => getAppData(site, compId)?.appDefinitionId ?? null,
  // Goes through the name `utils` and not `this`, so the function still works when a package takes
  // it off the object.
  getAppDataByAppDefinitionId: (site: Site, id: string) => byDefinition(utils.getClientSpecMap(site), id),
  getClientSpecMap: (site: Site): Table => site.getSiteData()['getClientSpecMap'](),
  // Removes one prefix at the start and leaves other names alone. `addPubSubEventPrefix` doesn't
  // look for a prefix that is already there, so adding twice needs stripping twice.
  stripPubSubPrefix: (name: string) => (name.startsWith(TOPIC) ? name.slice(TOPIC.length) : name),
  addPubSubEventPrefix: (name: string) => TOPIC + name,
  isTPASection: (component: Component) => isSectionType(typeOf(component)),
  isGluedWidget: (component: Component) => typeOf(component) === `${FRAMES}.TPAGluedWidget`,
  // Both texts must have three parts before they are compared. A version of '1.41' therefore gives
  // false even against the default '1.41.0', and a version left out counts as '0.0.0'.
  sdkVersionIsAtLeast: (version = '0.0.0', smallest = '1.41.0') =>
    [version, smallest].every(one => THREE_PARTS.test(one)) && meetsVersion(version, smallest),
  getVisitorUuid: ({ cookieUtils }: { cookieUtils: { getCookie(name: string): string | undefined } }) =>
    visitorIdIn(cookieUtils.getCookie('_quvUIDX')),
  getInstanceFromAppData: (application?: ApplicationEntry) => readInstance(application?.instance),
  // Ids can be numbers while the keys of a record are texts, hence `String(id)`. An id that isn't
  // in the table passes undefined to `readInstance`, as does an entry without an instance.
  getInstanceFromClientSpecMap: (table: Table, id: string | number) => readInstance(own(table, String(id))?.instance),
  // An application without such a page, or a page without the mark, counts as shown in the menu.
  isPageMarkedAsHideFromMenu: (application: ApplicationEntry | undefined, pageId: string | undefined): boolean =>
    Boolean(widgetOfPage(application, pageId)?.appPage?.hideFromMenu),
  // Parameters that are missing or empty leave no key behind, so `{ debugApp: 'x', lang: 'pt' }`
  // gives `{ debugApp: 'x' }`.
  getDebuggingParamsFromUrl: ({ query }: Pick<ParsedUrl, 'query'>) =>
    Object.fromEntries(['murtal_ovr', 'debugApp'].flatMap(name => (query[name] ? [[name, query[name]]] : []))),
  // A page address with an empty protocol falls back to 'http:'.
  appendProtocolToUrlIfNeeded: (address: string, { protocol }: Pick<ParsedUrl, 'protocol'>): string =>
    addProtocolIfMissing(address, protocol || 'http:'),
  getIFramePermissions: () => PERMISSIONS,
  getTpaOverrideMap: overridesIn,
  getCacheKiller: persistentCacheKiller,
  isBlog: (component: Component) => isOf(component, Constants.SOCIAL_BLOG.APP_DEF_ID),
  isEcom: (component: Component) => isOf(component, shop),
}

const widgetOf = (application: ApplicationEntry | undefined, { widgetId }: Widget): AppWidgetEntry | undefined =>
  own(application?.widgets, widgetId)
/**
 * Where `utils` takes the site and asks it for its data, the functions here that need a site take
 * the site data directly. `isSuperAppByCompId` is the exception, as it has to find a component
 * first.
 */
export const clientSpecMapService = {
  getAppDataByAppDefinitionId: (site: SiteData, id: string) => byDefinition(site['getClientSpecMap'](), id),
  // Gives undefined, not false, when the component has no application.
  isSuperAppByCompId: (site: Site, compId: string) => getAppData(site, compId)?.isQuvTPA,
  // True for a page that belongs to an application and that `isPhonePage` accepts, and just while
  // a mobile device shows the mobile view.
  isCurrentPageFullResponsive(site: SiteData): boolean {
    // Both are needed: a phone that shows the desktop view stops here, before any page data is
    // read.
    if (!site['isMobileDevice']() || !site['isMobileView']()) return false
    const { type, tpaApplicationId, tpaPageId } = site['getDataByQuery'](site['getCurrentUrlPageId']()) ?? {}
    // For an ordinary page `tpaApplicationId` is undefined, and `undefined > 0` is false, so the
    // table isn't asked for an application that doesn't exist.
    return (
      type === 'Page' && tpaApplicationId > 0 && isPhonePage(site['getClientSpecMapEntry'](tpaApplicationId), tpaPageId)
    )
  },
  getWidgetDataByTpaPageId: widgetOfPage,
  isFullPage: (data: Widget, application?: ApplicationEntry): boolean =>
    Boolean(widgetOf(application, data)?.appPage?.fullPage),
  isFullPageDesktopOnly: (data: Widget, application?: ApplicationEntry): boolean =>
    Boolean(widgetOf(application, data)?.componentFields?.['fullPageDesktopOnly']),
  // An override from the page's address comes first, then the address in the widget's own fields,
  // then null.
  getNativeComponentUrl(site: SiteData, applicationId: string | number, widgetId: string): string | null {
    // `overridesIn` expects a parsed address, so the bare parameters are wrapped as its `query`.
    // What it finds for the widget is returned as it stands, without the '.js' treatment below.
    const tried = own(overridesIn({ query: site['getQueryParams']() }, 'widgetsUrlOverride', site), widgetId)
    const widget = widgetOf(site['getClientSpecMapEntry'](applicationId), { widgetId })
    const address = widget?.componentFields?.['componentUrl'] as string | undefined
    // The optional group makes the ending appear exactly once: 'a/widget' becomes 'a/widget.js',
    // and 'a/widget.js' stays the same. A missing or empty address gives null.
    return tried ?? (address ? address.replace(/(\.js)?$/, '.js') : null)
  },
}
