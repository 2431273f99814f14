// Site code leads the visitor: to pages, popups, places and languages.
import { given, linkFields } from '../../../frames/protocol'
import { encodedRoute, joinURL } from '../../../helpers/addresses/address'
import { getDocumentLink, getEmailLink, getPhoneLink, getWhatsAppLink } from '../../../helpers/addresses/linkAddresses'
import { findRouter } from '../../../helpers/addresses/pages'
import { openWindow, redirectTo } from '../../../helpers/addresses/safeAddress'
import type { ResolvedSiteData } from '../../../helpers/addresses/site'
import { isFilled, own } from '../../../helpers/records'
import { type Source, value } from '../../../model-runtime'
import type { NavigationInfo } from '../../../page/records'
import { windowObject } from '../../../view-model/input/browser'
import { input, kept, rendererModel, type ViewerSite, viewerModel } from '../../../view-model/input/inputModel'
import { resolvedSiteData } from '../../../view-model/site/addresses'
import { mainPageId, mapFromPageUriSeoToPageId, pageDataItemsById } from '../../../view-model/site/pages'
import { effectiveRenderFlags } from '../../../view-model/site/renderFlags'
import { currentNavigationInfo, pageOnly, popupPageId, primaryPage, primaryPageId } from '../../../view-model/site/site'
import { structure } from '../../../view-model/structure/structure'
import type { Caller, SiteApi } from '.'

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

/** A page by its id, or by its place in the address. "#" is the main page. */
function pageIdOf(site: ViewerSite, named = ''): string | undefined {
  if (named === '#') return site.$read(mainPageId)
  const id = named.replace(/^#/, '')
  return site.$read(pageDataItemsById, id) ? id : site.$read(mapFromPageUriSeoToPageId, id)
}

/** Links that name no page, or one that is gone, stay on this one. Only their anchor moves the visitor then. */
function placeOf(site: ViewerSite, { pageId: named, routerId, innerRoute, anchorDataId }: Link): NavigationInfo {
  const router = own(site.$read(rendererModel).routers?.configMap, routerId)
  if (router) {
    const pageAdditionalData = innerRoute ? `${router.prefix}/${innerRoute}` : router.prefix
    const routerDefinition = { ...router, routerId: routerId! }
    return { routerDefinition, pageAdditionalData, ...(innerRoute && { innerRoute }) }
  }
  const pageId = pageIdOf(site, named)
  if (pageId) return { pageId }
  if (named) console.warn(`There is no page "${named}".`)
  return { ...pageOnly(site.$read(primaryPage)), ...(!anchorDataId && { shouldDisableScrollToTop: true }) }
}
function infoOf(site: ViewerSite, link: Link): NavigationInfo {
  const { anchorDataId, queryParams, tpaInnerRoute } = link
  return {
    ...placeOf(site, link),
    ...(queryParams && { queryParams: queryParams as Record<string, string> }),
    ...(tpaInnerRoute && { tpaInnerRoute }),
    ...(anchorDataId && { anchorData: anchorDataId.replace(/^#/, '') }),
  }
}

/** The query that was asked for last, and the place from before. */
const askedQuery = kept((): { before?: NavigationInfo | undefined; queryParams?: Record<string, string> } => ({}))

/**
 * The page or the open popup, at the same place and with other query parameters. Code often changes one after the other.
 * The address only follows after that, so the next change begins with what was asked for.
 */
function changeQuery(site: ViewerSite, change: (query: NavigationInfo['queryParams']) => object): void {
  const before = site.$read(currentNavigationInfo)
  // After Back, it also has the place to which the visitor has returned.
  const info = pageOnly(before)
  const asked = site.$read(askedQuery)
  const queryParams = change(asked.before === before ? asked.queryParams : info.queryParams) as Record<string, string>
  Object.assign(asked, { before, queryParams })
  site.$call('navigateTo', { ...info, queryParams, shouldDisableScrollToTop: true, skipHistory: false })
}

/** Links that leave the site, with their addresses. */
const outside: Readonly<Record<string, (link: any, here: ResolvedSiteData) => string>> = {
  DocumentLink: getDocumentLink,
  PhoneLink: getPhoneLink,
  EmailLink: getEmailLink,
  WhatsAppLink: getWhatsAppLink,
  ExternalLink: ({ url = '' }) => url,
}
const isWayOutOpen = value($ => $(effectiveRenderFlags)['isExternalNavigationAllowed'] !== false)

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

/**
 * Whether a page's code leads the visitor on by itself, before it has come to its end. Such a redirect takes the place of
 * its page in the history. Else it would catch the visitor who goes back.
 */
export const isRedirect = ({ site, context }: Caller): boolean =>
  !context.hasRun && !context.acts.size && context.root === site.$read(primaryPageId)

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

const isNavigating = input('NavigationBaseAspect/navigationInteractedStarted')
const failedNavigation = input('NavigationBaseAspect/failedNavigation') as Source<NavigationInfo | null>

/**
 * A lightbox that doesn't load is offered to the visitor once more. Only when he does something else instead, nobody will
 * answer in it any more.
 */
function onceGivenUp(site: ViewerSite, popupId: string, act: () => void): () => void {
  const isOffered = (): boolean => site.$read(failedNavigation)?.pageId === popupId
  let hasFailed = false
  const ends = [
    site.$watch(failedNavigation, () => {
      hasFailed ||= isOffered()
    }),
    site.$watch(isNavigating, () => {
      if (!hasFailed || site.$read(isNavigating) || isOffered()) return
      hasFailed = false
      if (site.$read(popupPageId) === popupId) return
      end()
      act()
    }),
  ]
  const end = (): void => ends.forEach(endWatch => endWatch())
  return end
}

export const ways = {
  navigateTo(call) {
    const { site, data } = call
    follow(site, data.link ? given(linkFields, data.link) : data, isRedirect(call))
  },
  addQueryParams: ({ site, message }) => changeQuery(site, query => ({ ...query, ...(message['data'] as object) })),
  // Addresses keep the query of the page before, but for what is told to be undefined.
  removeQueryParams: ({ site, data: { names = [] } }) =>
    changeQuery(site, query => ({ ...query, ...Object.fromEntries(names.map(name => [name, undefined])) })),
  prefetchPageResources: ({ site, data: { pageIds = [] } }) => prefetchPages(site, pageIds),
  mlSetLanguageCode: call =>
    call.site.$call('navigateToLanguage', call.data.languageCode ?? '', undefined, isRedirect(call)),

  getRoutersSiteMap: ({ site, data: { prefix } }) =>
    new Promise((resolve, reject) => {
      const router = findRouter(site.$read(rendererModel).routers?.configMap, prefix)
      const place = router && joinURL(site.$read(viewerModel).externalBaseUrl, encodedRoute(router.prefix))
      const navInfo = place && site.$call('parseUrl', place)
      if (!navInfo) return reject('no such route')
      const answered = (answer: unknown): void => resolve((answer as { result?: unknown }).result)
      site.$call('hostApi_setQuerySiteMap', joinURL('site', router.prefix), { navInfo, resolve: answered, reject })
    }),
  scrollToComponent: ({ site, compId: named = '', data: { compId = named } }) =>
    new Promise((resolve, reject) => {
      if (!site.$read(structure, compId)) return reject(`There is no component "${compId}" on the page.`)
      site.$call('setCompToScrollTo', compId, { onComplete: () => resolve(null) })
    }),

  openLightbox: ({ site, data: { id = '', context } }) =>
    new Promise((resolve, reject) => {
      if (!site.$read(pageDataItemsById, id)) return reject(`There is no lightbox "${id}".`)
      const end = onceGivenUp(site, id, () => {
        site.setCloseHandler(id, undefined)
        reject(`The lightbox "${id}" could not be loaded.`)
      })
      site.$call('registerCloseHandler', id, answer => {
        end()
        resolve(answer)
      })
      site.$call('navigateTo', { pageId: id, lightboxContext: context })
    }),
  closeLightbox({ site, data }) {
    const close = (): void => void site.$call('closePopupPageIfOpen', data.returnedData)
    const isOpening = isFilled(site.$model.PopupPageAspect.registeredCloseHandlers) && site.$read(isNavigating)
    if (site.$read(popupPageId) || !isOpening) return close()
    const end = site.$watch(isNavigating, () => {
      end()
      close()
    })
  },
} satisfies Partial<SiteApi>
