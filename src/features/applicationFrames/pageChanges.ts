// Tells applications where the visitor goes.
import type { PageChange } from '../../frames/protocol'
import type { NavigationInfo } from '../../page/records'
import { primaryPage } from '../../view-model/site/site'
import { tellEvent } from '../frameNotices'
import type { Sender } from './accept'

/** Which changes a frame wants to hear: all, or those to its page, or away from it. */
const wanted = {
  PAGE_NAVIGATION: () => true,
  PAGE_NAVIGATION_CHANGE: () => true,
  PAGE_NAVIGATION_IN: ({ isAppOnPage }: PageChange) => isAppOnPage,
  PAGE_NAVIGATION_OUT: ({ wasAppOnPage }: PageChange) => wasAppOnPage,
}
export type ChangeKind = keyof typeof wanted

type Info = NavigationInfo | undefined
const languageOf = (info: Info): string | undefined => info?.query?.['lang'] ?? info?.queryParams?.['lang']

/** Whether the visitor is somewhere else now. */
export function isPageChange(from: Info, to: Info): boolean {
  const [before, now] = [from?.routerDefinition, to?.routerDefinition]
  return (
    from?.pageId !== to?.pageId ||
    languageOf(from) !== languageOf(to) ||
    from?.innerRoute !== to?.innerRoute ||
    before?.prefix !== now?.prefix ||
    // The router may have sent something new for the same route.
    JSON.stringify(from?.routerPublicData) !== JSON.stringify(to?.routerPublicData)
  )
}

/** What a way means for a component on this page. */
export function pageChange(from: Info, to: Info, ownPageId: string | null): PageChange {
  const [fromPage, toPage] = [from?.pageId ?? '', to?.pageId ?? '']
  return {
    toPage,
    fromPage,
    isAppOnPage: ownPageId === toPage,
    wasAppOnPage: ownPageId === fromPage,
    didDynamicPageChange:
      Boolean(from?.routerDefinition ?? to?.routerDefinition) || from?.innerRoute !== to?.innerRoute,
    didLanguageChange: languageOf(from) !== languageOf(to),
    ...(to?.routerPublicData !== undefined && { routerData: to.routerPublicData }),
  }
}

export function hearPageChanges({ site, frame: { component, pageId } }: Sender, eventType: ChangeKind): () => void {
  const tell = (from: Info, to: Info): void => {
    const params = pageChange(from, to, pageId)
    if (wanted[eventType](params)) tellEvent(component, eventType, params)
  }
  // On the page of a router, applications wait for what it sends them: when they begin to listen, and once the page is
  // the current one.
  const tellOfRouter = (page: Info): void => void (page?.routerDefinition && tell(page, page))
  let before = site.$read(primaryPage)
  tellOfRouter(before)
  return site.$watch(primaryPage, () => {
    const [from, to] = [before, site.$read(primaryPage)]
    before = to
    if (!isPageChange(from, to)) return
    tell(from, to)
    tellOfRouter(to)
  })
}
