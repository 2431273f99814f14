// Site code leads the visitor: to pages, popups, places and languages.
import { address, joinURL } from '../../../helpers/addresses/address'
import { getDocumentLink, getEmailLink, getPhoneLink } from '../../../helpers/addresses/linkAddresses'
import { openWindow, redirectTo } from '../../../helpers/addresses/safeAddress'
import type { ResolvedSiteData } from '../../../helpers/addresses/site'
import { own } from '../../../helpers/records'
import { type Source, value } from '../../../model-runtime'
import type { NavigationInfo } from '../../../page/records'
import { windowObject } from '../../../view-model/input/browser'
import { input, rendererModel, type ViewerSite, viewerModel } from '../../../view-model/input/inputModel'
import { resolvedSiteData } from '../../../view-model/site/addresses'
import { mainPageId, mapFromPageUriSeoToPageId, pageDataItemsById } from '../../../view-model/site/pages'
import { effectiveRenderFlags } from '../../../view-model/site/renderFlags'
import { currentNavigationInfo, primaryPageId } from '../../../view-model/site/site'
import { structure } from '../../../view-model/structure/structure'
import type { CodeContext } from '../context'
import type { SiteApi } from '.'

export interface Link {
  type?: string
  url?: string
  pageId?: string
  anchorDataId?: string
  queryParams?: Readonly<Record<string, unknown>>
  tpaInnerRoute?: string
  routerId?: string
  innerRoute?: string
}

/** A page by its id, or by its place in the address. */
function pageIdOf(site: ViewerSite, named = ''): string | undefined {
  const id = named.replace(/^#/, '')
  if (!id) return site.$read(mainPageId)
  if (site.$read(pageDataItemsById, id)) return id
  return site.$read(mapFromPageUriSeoToPageId, id) ?? site.$read(primaryPageId)
}

function infoOf(site: ViewerSite, link: Link): NavigationInfo {
  const { anchorDataId, queryParams, tpaInnerRoute, routerId, innerRoute } = link
  const router = own(site.$read(rendererModel).routers?.configMap, routerId)
  const shared = {
    ...(queryParams && { queryParams: queryParams as Record<string, string> }),
    ...(tpaInnerRoute && { tpaInnerRoute }),
    ...(anchorDataId && { anchorData: anchorDataId.replace(/^#/, '') }),
  }
  if (!router) {
    const pageId = pageIdOf(site, link.pageId)
    return { ...shared, ...(pageId && { pageId }) }
  }
  const pageAdditionalData = innerRoute ? `${router.prefix}/${innerRoute}` : router.prefix
  return {
    ...shared,
    routerDefinition: { ...router, routerId: routerId! },
    pageAdditionalData,
    ...(innerRoute && { innerRoute }),
  }
}

/** The page or the open popup, at the same place and with other query parameters. */
function changeQuery(site: ViewerSite, change: (query: NavigationInfo['queryParams']) => object): void {
  const { anchorData, ...info } = site.$read(currentNavigationInfo) ?? {}
  const queryParams = change(info.queryParams) as Record<string, string>
  site.$call('navigateTo', { ...info, queryParams, shouldDisableScrollToTop: true, skipHistory: false })
}

/** Links that leave the site, with their addresses. */
const outside: Readonly<Record<string, (link: any, here: ResolvedSiteData) => string>> = {
  DocumentLink: getDocumentLink,
  PhoneLink: getPhoneLink,
  EmailLink: getEmailLink,
  ExternalLink: ({ url = '' }) => url,
}
const isWayOutOpen = value($ => $(effectiveRenderFlags)['isExternalNavigationAllowed'] !== false)

/**
 * Whether code leads on without having waited for the visitor. Then the next address takes the place of its page in the
 * history. Else it would catch the visitor who goes back.
 */
const isRedirect = (site: ViewerSite, { hasRun, root }: CodeContext): boolean =>
  !hasRun && root === site.$read(primaryPageId)

/** Follows a link as site code writes it. */
export function follow(site: ViewerSite, link: Link, replaceHistory = false): void {
  const window = site.$read(windowObject)
  if (!window) return
  const href = own(outside, link.type)?.(link, site.$read(resolvedSiteData))
  if (href === undefined)
    return site.$call('navigateTo', { ...infoOf(site, link), ...(replaceHistory && { replaceHistory }) })
  // In the editor, visitors' ways out of the site are closed.
  const isOpen = link.type === 'DocumentLink' || link.type === 'PhoneLink' || site.$read(isWayOutOpen)
  if (!isOpen) return
  if (replaceHistory && link.type === 'ExternalLink') redirectTo(window, href)
  else openWindow(window, href, link.type === 'DocumentLink' ? '_blank' : '_self')
}

/** Lets the browser load the documents of pages to which the visitor may go next. */
function prefetchPages(site: ViewerSite, pageIds: readonly unknown[]): void {
  const document = site.$read(windowObject)?.document
  for (const pageId of pageIds) {
    const href = site.$call('hostApi_getPageAddress', String(pageId))
    if (!document || !href || document.head.querySelector(`link[href="${CSS.escape(href)}"]`)) continue
    document.head.append(
      Object.assign(document.createElement('link'), { rel: 'prefetch', as: 'fetch', crossOrigin: 'anonymous', href }),
    )
  }
}

const failedNavigation = input('NavigationBaseAspect/failedNavigation') as Source<NavigationInfo | null>

export const ways = {
  navigateTo: ({ site, context, data }) => follow(site, data, isRedirect(site, context)),
  addQueryParams: ({ site, message }) => changeQuery(site, query => ({ ...query, ...(message['data'] as object) })),
  // Addresses keep the query of the page before, but for what is told to be undefined.
  removeQueryParams: ({ site, data: { names = [] } }) =>
    changeQuery(site, query => ({ ...query, ...Object.fromEntries(names.map(name => [name, undefined])) })),
  prefetchPageResources: ({ site, data: { pageIds = [] } }) => prefetchPages(site, pageIds),
  mlSetLanguageCode: ({ site, context, data: { languageCode = '' } }) =>
    site.$call('navigateToLanguage', languageCode, undefined, isRedirect(site, context)),

  getRoutersSiteMap: ({ site, data: { prefix } }) =>
    new Promise((resolve, reject) => {
      const routers = Object.values(site.$read(rendererModel).routers?.configMap ?? {})
      if (!routers.some(router => router.prefix === prefix)) return reject('no such route')
      const navInfo = site.$call('parseUrl', address(site.$read(viewerModel).externalBaseUrl, [prefix!]))
      if (!navInfo) return reject('no such route')
      const answered = (answer: unknown): void => resolve((answer as { result?: unknown }).result)
      site.$call('hostApi_setQuerySiteMap', joinURL('site', prefix!), { navInfo, resolve: answered, reject })
    }),
  scrollToComponent: ({ site, compId = '' }) =>
    new Promise((resolve, reject) => {
      if (!site.$read(structure, compId)) return reject(`There is no component "${compId}" on the page.`)
      site.$call('setCompToScrollTo', compId, { onComplete: () => resolve(null) })
    }),

  openLightbox: ({ site, data: { id = '', context } }) =>
    new Promise((resolve, reject) => {
      if (!site.$read(pageDataItemsById, id)) return reject(`There is no lightbox "${id}".`)
      const end = site.$watch(failedNavigation, () => {
        if (site.$read(failedNavigation)?.pageId !== id) return
        end()
        reject(`The lightbox "${id}" could not be loaded.`)
      })
      site.$call('registerCloseHandler', id, answer => {
        end()
        resolve(answer)
      })
      site.$call('navigateTo', { pageId: id, lightboxContext: context })
    }),
  closeLightbox: ({ site, data }) => site.$call('closePopupPageIfOpen', data.returnedData),
} satisfies Partial<SiteApi>
