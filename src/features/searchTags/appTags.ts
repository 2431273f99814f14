// Asks a service for the tags of applications that run in frames. Only the server asks, when it draws a page for search
// engines.
import { address, encodedRoute } from '../../helpers/addresses/address'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import { isRecord, own } from '../../helpers/records'
import { type Read, value } from '../../model-runtime'
import type { DataItem, StructureNode } from '../../page/records'
import { isOpen } from '../../view-model/input/experiments'
import {
  currentUrl,
  effect,
  input,
  rendererModel,
  type ViewerSite,
  viewerModel,
} from '../../view-model/input/inputModel'
import { part, parts } from '../../view-model/joints'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { appOfItem } from '../../view-model/site/applications'
import { currentLanguage, siteLanguageCode } from '../../view-model/site/languages'
import { isPrimaryPageAllowed, mainPageId } from '../../view-model/site/pages'
import { isPreview, primaryPage, primaryPageId } from '../../view-model/site/site'
import { mainAndPrimaryPageSummaries } from '../../view-model/site/siteMap'
import { compData, compTheme } from '../../view-model/structure/component'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { structure } from '../../view-model/structure/structure'
import { isOriginalLanguage } from './context'
import { isDebugging, pushToDebug } from './debug'
import { ownApplications } from './rules/settings'
import { canonicalUrl, pageTitle } from './tags'

/**
 * Goes to 'FETCHING' when the request leaves and to 'DONE' when it has succeeded or failed. After
 * 'DONE', `isToCome` is false, so neither a second request nor further waiting follows.
 */
const progress = input('SeoAspect/fetchTpaDataStatus')

// Which applications are asked

const types = ['TPA', 'TPAWidget', 'TPAMultiSection']

/**
 * A `widgetId` decides alone, even if the application has no such widget. Without one, the only
 * widget counts, or among several the first that has a `default` field.
 */
function isAsked({ id, componentType }: StructureNode, $: Read): boolean {
  const item = compData(id, $)
  const widgets = appOfItem($, item)?.widgets ?? {}
  const all = Object.values(widgets)
  const widget = item?.['widgetId']
    ? own(widgets, item['widgetId'])
    : all.length === 1
      ? all[0]
      : all.find(one => 'default' in one)
  const { useSsrSeo, componentUrl } = widget?.componentFields ?? {}
  // A component with a `componentUrl` and a type that contains `FRAMES` is left out, even where
  // the experiment would admit all components.
  const isNative = componentType.includes(FRAMES) && Boolean(componentUrl)
  return types.includes(item?.type ?? '') && Boolean($(isOpen, 'sv_seoSsrWhitelistAllComps') || useSsrSeo) && !isNative
}
/** Components that share an item are asked about only once. */
const askedNodes = value($ => {
  // A map keeps the last value of a key, so going backwards leaves the first component of each
  // item. It stands where the last one stood: a, b and c with the items 1, 2 and 1 become b, a.
  // `filter` has made a new array, so reversing it leaves the structure as it was.
  const nodes = Object.values($(structure)).filter(node => isAsked(node, $))
  return [...new Map(nodes.reverse().map(node => [node.dataQuery, node])).values()].reverse()
})

/**
 * Until the page's structure has arrived, nobody can tell which components to ask about.
 * `isToCome` stays true for that time if the other conditions hold, and the request waits.
 */
const isPageThere = value($ => $(structure, $(primaryPageId)) !== undefined)
const service = input('tpaSeoInfoServiceUrl')
const isToCome = value($ => {
  const mayAsk = $(rendererModel).seo && !$(isPreview) && $(isPrimaryPageAllowed) && Boolean($(service))
  return mayAsk && $(progress) !== 'DONE' && (!$(isPageThere) || $(askedNodes).length > 0)
})
/** The server waits for the answers before it writes the page's tags. */
export const awaited = { SeoAspect: value($ => ($(parts, 'SeoAspect') !== undefined && !$(isToCome) ? [] : ['tags'])) }

// The request

/** What a player shows: its style names a channel or an album. */
const contents: Record<string, (style: DataItem['style']) => string | undefined> = {
  // An id without hyphens is cut to 32 characters and gets its four hyphens: 8 characters, three
  // times 4, then the rest. One with fewer than 20 characters doesn't match the pattern and stays
  // as it is. Text that isn't JSON throws, which `requestOf` catches.
  [ownApplications.video.name](style) {
    const given = style?.properties?.['param_font_channelId']
    if (given === undefined) return ownApplications.video.defaultChannel
    const id = String(JSON.parse(given))
    return id.includes('-') ? id : id.slice(0, 32).replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
  },
  // The setting is a JSON object with values by source, and `propertiesSource` names the one that
  // counts: `{"x":"7"}` with the source `x` gives `7`.
  [ownApplications.music.name](style) {
    const name = 'param_font_music::albumId'
    const given = style?.properties?.[name]
    return given === undefined ? ownApplications.music.defaultAlbum : JSON.parse(given)[style?.propertiesSource?.[name]]
  },
}

/**
 * The item's own `referenceId` goes first. Only if it is missing or empty is the style read.
 */
function requestOf({ id, componentType }: StructureNode, site: ViewerSite): object {
  const { id: itemId, applicationId, type, widgetId, referenceId }: Partial<DataItem> = compData(id, site.$read) ?? {}
  const contentOf = own(contents, appOfItem(site.$read, compData(id, site.$read))?.appDefinitionName)
  const ofStyle = (): string | undefined => {
    try {
      return contentOf?.(compTheme(id, site.$read)?.['style'])
    } catch (error) {
      // Unreadable settings of one component are reported and cost it only its `referenceId`,
      // which JSON then leaves out. The request for the others still goes out.
      site.$call('captureError', error)
      return undefined
    }
  }
  return {
    component: { id, type: componentType },
    dataNode: { id: itemId, applicationId, type, widgetId, referenceId: referenceId || ofStyle() },
  }
}

/** The page's address without the part that an application has added. */
export function withoutInnerRoute(full: string, route: string): string {
  // Without a route the address comes back whole, with its query. Otherwise the query goes too:
  // after the host, `/shop/cups?x=1` with the route `cups` becomes `/shop`.
  if (!route) return full
  const [place = ''] = full.split('?')
  // The first slash after the host. A match has to lie behind it, so a host name that contains the
  // route isn't cut, and neither is an address without the route, where `at` is -1.
  const start = place.indexOf('/', place.indexOf('//') + 2)
  const written = place.includes(route) ? route : encodedRoute(route)
  const at = place.lastIndexOf(written)
  const rest = start >= 0 && at > start ? place.slice(0, at) + place.slice(at + written.length) : place
  return rest.replace(/\/$/, '')
}

/**
 * The inner route goes into one of two fields: `tpaInnerRoute` if a router serves the address,
 * else `deepLink`. What navigation says comes before what the address says, even if it is an empty
 * string. `routerData` is JSON text within the JSON of the request.
 */
const body = value($ => {
  const { tpaInnerRoute, routerPublicData } = $(primaryPage) ?? {}
  const parsed = parseSiteUrl($(resolvedSiteData), $(currentUrl).full)
  const isRouted = parsed?.routerDefinition !== undefined
  const innerRoute = tpaInnerRoute ?? parsed?.tpaInnerRoute ?? ''
  const { userAgent, deviceType } = $(input('requestModel')) ?? {}
  return {
    siteId: $(rendererModel).siteInfo.siteId,
    baseUri: $(viewerModel)?.externalBaseUrl,
    isRequestedUrlMigrated: true,
    isUrlMigrated: true,
    canonicalUrl: withoutInnerRoute($(canonicalUrl) ?? '', innerRoute),
    mainPageId: $(mainPageId),
    pageId: $(primaryPageId),
    deepLink: isRouted ? '' : innerRoute,
    userAgent,
    deviceType,
    routerData: JSON.stringify(routerPublicData),
    pagesData: $(mainAndPrimaryPageSummaries),
    dateNumberFormat: $(currentLanguage)?.locale,
    language: $(siteLanguageCode),
    isPrimaryLanguage: $(isOriginalLanguage),
    pageTitle: $(pageTitle),
    ...(isRouted && { tpaInnerRoute: innerRoute }),
  }
})

// The answer

/** Asks once for each page that the server draws. If the service fails, the page keeps the tags that it has. */
export const appTagsRequest = effect(
  askApplications,
  $ => $(isToCome) && $(isPageThere) && $(progress) !== 'FETCHING' && [],
)

/**
 * Gathers the request, marks it as under way and hands it to `fetch` with two callbacks. Both end
 * in 'DONE', since the page's tags wait for that.
 */
function askApplications(this: ViewerSite): void {
  const debug = (step: string, details: object): void => {
    if (this.$read(isDebugging)) pushToDebug(this, [{ method: `fetchData - ${step}`, arguments: details }])
  }
  const request = { ...this.$read(body), tpaDataRequests: this.$read(askedNodes).map(node => requestOf(node, this)) }
  const json = 'application/json; charset=UTF-8'
  const options = { method: 'POST', body: JSON.stringify(request), headers: { 'Content-Type': json, Accept: json } }
  const arrived = (text: unknown): void => {
    try {
      storeAnswer(this, JSON.parse(String(text)))
      debug('onSuccess', { fetchRequestResponse: text })
    } catch (error) {
      this.$call('captureError', error)
    }
    // Comes after the answer is stored, so that the tags are written with it. It stands outside
    // the `try`, because an answer that can't be read has to end the wait as well.
    this.setFetchTpaDataStatus('DONE')
  }
  const failed = (error: unknown): void => {
    // Set before the reports, so that an error in one of them can't keep the page waiting.
    this.setFetchTpaDataStatus('DONE')
    this.$call('captureError', new Error('Failed to fetch TPA SEO Endpoint data.', { cause: error }))
    debug('onError', { error })
  }
  // Has to precede the call. The effect's condition turns false with it, and a callback that came
  // at once would otherwise have its 'DONE' overwritten.
  this.setFetchTpaDataStatus('FETCHING')
  debug('onFetch', { fetchRequestBody: request })
  this.$call(
    'fetch',
    address(this.$read(service)!, [], { metaSiteId: this.$read(rendererModel).metaSiteId }),
    options,
    'text',
    arrived,
    failed,
  )
}

/**
 * An answer that isn't a record counts as an empty one, and then an empty set of data is stored.
 */
function storeAnswer(site: ViewerSite, answer: unknown): void {
  const { applicationsSeoData = {}, status } = (isRecord(answer) ? answer : {}) as {
    applicationsSeoData?: Record<string, any>
    status?: unknown
  }
  const entries = Object.entries(applicationsSeoData).map(([key, entry]) => {
    // Empty texts are dropped: `{ title: 'Cups', description: '' }` is stored as `{ title: 'Cups'
    // }`. The entry's other fields stay.
    const meta = Object.entries(entry?.compData?.meta ?? {}).filter(([, text]) => text)
    return [key, { ...entry, compData: { ...entry?.compData, meta: Object.fromEntries(meta) } }]
  })
  // Data and status change together. A status that isn't a number, such as the text '404', is
  // ignored.
  site.$runInBatch(() => {
    site.setTpaData(Object.fromEntries(entries))
    if (typeof status === 'number') site.setSeoReturnedStatusCode(status)
  })
}

export default part({ awaited, effects: [appTagsRequest] })
