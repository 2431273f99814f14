// Addresses that an application answers for: which page it shows there, and which addresses it has.
import { call, value, type Read } from './kernel'
import { toQueryString, toUrl } from '../coreUtils/address'
import { parseCookieString } from '../coreUtils/cookies'
import { own } from '../coreUtils/records'
import { siteExtension } from '../warmupUtils/platformApps'
import type { NavigationInfo, RouterRecord } from '../page/records'
import { formFactor } from './device'
import { currentUrl, externalBaseUrlInCurrentProtocol, isSiteKnown, primaryPage } from './navigation'
import { hostSettings } from './settings'
import { input, rendererModel, type HostNavigationInfo } from './state'
import { appsByDefinitionId, routerPathConfig } from './viewerRecord'

export interface RouterRequest {
  url: string
  options: RequestInit
}
type Kind = 'pages' | 'sitemap'

/** Two routers belong to the hosting service, and stand on the site's own address. */
const isBuiltIn = (id: string): id is 'quv-code' | 'dataBinding' => id === 'quv-code' || id === 'dataBinding'

function baseOf({ appDefinitionId: id }: RouterRecord, $: Read): string {
  if (isBuiltIn(id)) return $(routerPathConfig)[id]
  const app = $(appsByDefinitionId, id)
  const service = app?.appFields?.platform?.['routerServiceUrl' as 'viewerScriptUrl']
  if (!service) throw new Error(`The application ${id} has a router, and no "routerServiceUrl" in its entry of clientSpecMap.`)
  if (/^https?:\/\//i.test(service)) return service
  if (id === hostSettings.membersAreaId && $(routerPathConfig).mode === 'site') return $(externalBaseUrlInCurrentProtocol) + service
  const { protocol, host } = $(currentUrl)
  return `${protocol}//${host}${service}`
}

function queryOf({ appDefinitionId: id }: RouterRecord, $: Read): string {
  const { clientSpecMap, quvCodeModel } = $(rendererModel)
  const viewMode = $(routerPathConfig).mode
  if (!isBuiltIn(id)) return toQueryString({ viewMode, instance: $(appsByDefinitionId, id)?.instance })
  return toQueryString({ instance: siteExtension(clientSpecMap)?.instance, gridAppId: quvCodeModel?.appData?.codeAppId, viewMode })
}

/** The token proves that a request comes from the visitor's page. Nobody else's server may see it. */
function headersFor(url: string, isOwn: boolean, $: Read): Record<string, string> {
  const token = parseCookieString($(input('requestModel/cookie')))['XSRF-TOKEN']
  const isOwnSite = isOwn || toUrl(url)?.origin === toUrl($(externalBaseUrlInCurrentProtocol))?.origin
  return { 'Content-Type': 'application/json', ...(isOwnSite && { 'X-XSRF-TOKEN': token ?? '' }) }
}

const pageTitles = value($ => {
  const told = $(input('pagesDataItemsMap'))
  return Object.keys(told).length ? told : Object.fromEntries($(rendererModel).pageList.pages.map(page => [page.pageId, page.title]))
})

export const routePathOf = ({ innerRoute = '' }: NavigationInfo): string => `/${innerRoute}`.replace('//', '/')

function bodyOf(info: NavigationInfo, { prefix, pages, config }: RouterRecord, $: Read): string {
  const { lightbox: _, ...queryParams } = info.queryParams ?? {}
  const query = toQueryString(queryParams)
  const suffix = routePathOf(info)
  return JSON.stringify({
    pageRoles: Object.fromEntries(Object.entries(pages).map(([role, id]) => [role, { id, title: own($(pageTitles), id) }])),
    fullUrl: `${$(externalBaseUrlInCurrentProtocol)}/${prefix}${suffix}${query && `?${query}`}`,
    routerPrefix: `/${prefix}`,
    routerSuffix: suffix,
    config: parsed(config),
    requestInfo: { formFactor: $(formFactor) },
  })
}

function parsed(config: unknown): unknown {
  try {
    return typeof config === 'string' ? JSON.parse(config) : config
  } catch {
    return config
  }
}

export function routerRequest(kind: Kind, info: NavigationInfo, $: Read): RouterRequest {
  const definition = info.routerDefinition!
  const isOwn = isBuiltIn(definition.appDefinitionId)
  const url = `${baseOf(definition, $)}/${kind}?${queryOf(definition, $)}`
  return {
    url,
    options: {
      method: 'POST',
      body: bodyOf(info, definition, $),
      headers: headersFor(url, isOwn, $),
      ...(isOwn && { credentials: 'include', mode: 'cors' }),
    },
  }
}

const pending = input('navigationModel/pendingDynamicPageInfo')
/** The address whose router has yet to name a page. */
export const pendingRoute = value(($): HostNavigationInfo | null => {
  const waiting = $(pending)?.primaryPage
  const page = $(primaryPage)
  return waiting ?? (page?.routerDefinition && !page.pageId ? page : null)
})
export const askRouter = call('askRouter', $ => $(isSiteKnown) && $(pendingRoute) && [$(pendingRoute)])
