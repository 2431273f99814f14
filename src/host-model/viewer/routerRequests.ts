// Builds the requests to routers: which page to show at an address, and which addresses there are.
import { mapValues, omit } from 'es-toolkit'
import { toQueryString, toUrl } from '../../helpers/addresses/address'
import { MEMBERS_AREA, siteExtension } from '../../helpers/addresses/platformApps'
import { isFilled, own } from '../../helpers/records'
import { parseCookieString } from '../../helpers/visitor/cookies'
import type { AppPlatform, NavigationInfo, RouterRecord } from '../../page/records'
import { formFactor } from '../device'
import { type Read, value } from '../kernel'
import { currentUrl, externalBaseUrl } from '../navigation'
import { input, items, rendererModel } from '../state'
import { appsByDefinitionId, routerPathConfig } from './viewerRecord'

/**
 * Turns the router definition of a navigation into a POST request, given back as an address with
 * its fetch options and not sent here. The address joins the router's base, the kind and a query
 * with the signed instance; the body describes the route and the router's pages. The two built-in
 * routers take their base from the router path config and send cookies along, while the others
 * need a service address in their app's entry.
 */
interface RouterRequest {
  url: string
  options: RequestInit
}
type Kind = 'pages' | 'sitemap'
type RouterPlatform = AppPlatform & { routerServiceUrl?: string }

/** The site's base in the protocol that the visitor came with. */
export const externalBaseUrlInCurrentProtocol = value($ => {
  const { protocol } = $(currentUrl)
  // Without a protocol in the current address, the base keeps its own.
  return protocol ? $(externalBaseUrl).replace(/^https?:/, () => protocol) : $(externalBaseUrl)
})

/** Whether a router is one of the two that belong to the hosting service. They answer under the site's own address. */
const isBuiltIn = (id: string): id is 'quv-code' | 'dataBinding' => id === 'quv-code' || id === 'dataBinding'

/**
 * Throws when the app or its service address is missing, and so routerRequest throws too. An
 * absolute service address is used as it stands; a relative one still needs a host.
 */
function baseOf({ appDefinitionId: id }: RouterRecord, $: Read): string {
  if (isBuiltIn(id)) return $(routerPathConfig)[id]
  const app = $(appsByDefinitionId, id)
  const service = (app?.appFields?.platform as RouterPlatform | undefined)?.routerServiceUrl
  if (!service) throw new Error(`The router of ${id} has no "routerServiceUrl" in its entry of clientSpecMap.`)
  if (/^https?:\/\//i.test(service)) return service
  // Only the members area of a published site is put under the site's external base. In the editor
  // the mode isn't 'site', so even its relative address goes to the host of the current page.
  const isOnSite = id === MEMBERS_AREA && $(routerPathConfig).mode === 'site'
  const { protocol, host } = $(currentUrl)
  return (isOnSite ? $(externalBaseUrlInCurrentProtocol) : `${protocol}//${host}`) + service
}

/** The signed instances expire, and then a renewed one counts. */
const renewed = items('appInstanceMap')
/**
 * The renewed instances are keyed by the application id as text. Without an entry there, the
 * instance in the app's own record is used; without an app, the result is undefined.
 */
const instanceOf = ($: Read, app: { applicationId: number; instance: string } | undefined): string | undefined =>
  app && ($(renewed, String(app.applicationId)) ?? app.instance)

/**
 * Built-in routers have no instance of their own here: they get that of the site extension, plus
 * the id of the code app.
 */
function queryOf({ appDefinitionId: id }: RouterRecord, $: Read): string {
  const { clientSpecMap, quvCodeModel } = $(rendererModel)
  const viewMode = $(routerPathConfig).mode
  if (!isBuiltIn(id)) return toQueryString({ viewMode, instance: instanceOf($, $(appsByDefinitionId, id)) })
  const instance = instanceOf($, siteExtension(clientSpecMap))
  return toQueryString({ instance, gridAppId: quvCodeModel?.appData?.codeAppId, viewMode })
}

/** The token proves that a request comes from the visitor's page, so only the site's own server may get it. */
function headersFor(url: string, isOwn: boolean, $: Read): Record<string, string> {
  const token = parseCookieString($(input('requestModel/cookie')))['XSRF-TOKEN']
  const isOwnSite = isOwn || toUrl(url)?.origin === toUrl($(externalBaseUrlInCurrentProtocol))?.origin
  // Without a token in the cookie the header is still sent, but empty.
  return { 'Content-Type': 'application/json', ...(isOwnSite && { 'X-XSRF-TOKEN': token ?? '' }) }
}

const pageTitles = value($ => {
  const told = $(input('pagesDataItemsMap'))
  if (isFilled(told)) return told
  return Object.fromEntries($(rendererModel).pageList.pages.map(page => [page.pageId, page.title]))
})

/**
 * A leading slash in the route doesn't count twice: 'a' and '/a' both give '/a', and a missing
 * route gives '/'.
 */
export const routePathOf = ({ innerRoute = '' }: NavigationInfo): string => `/${innerRoute}`.replace('//', '/')

function bodyOf(info: NavigationInfo, { prefix, pages, config }: RouterRecord, $: Read): string {
  const query = toQueryString(omit(info.queryParams ?? {}, ['lightbox']))
  const suffix = routePathOf(info)
  return JSON.stringify({
    pageRoles: mapValues(pages, id => ({ id, title: own($(pageTitles), id) })),
    fullUrl: `${$(externalBaseUrlInCurrentProtocol)}/${prefix}${suffix}${query && `?${query}`}`,
    routerPrefix: `/${prefix}`,
    routerSuffix: suffix,
    config: parsed(config),
    requestInfo: { formFactor: $(formFactor) },
  })
}

/**
 * A config in JSON text is unpacked, or it would be encoded a second time in the body. Text that
 * isn't JSON is passed on unchanged.
 */
function parsed(config: unknown): unknown {
  try {
    return typeof config === 'string' ? JSON.parse(config) : config
  } catch {
    return config
  }
}

/**
 * The navigation must have a router definition; this isn't checked.
 */
export function routerRequest(kind: Kind, info: NavigationInfo, $: Read): RouterRequest {
  const definition = info.routerDefinition!
  const isOwn = isBuiltIn(definition.appDefinitionId)
  const url = `${baseOf(definition, $)}/${kind}?${queryOf(definition, $)}`
  const request = { method: 'POST', body: bodyOf(info, definition, $), headers: headersFor(url, isOwn, $) }
  return { url, options: isOwn ? { ...request, credentials: 'include', mode: 'cors' } : request }
}
