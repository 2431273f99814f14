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

/** What has changed for a component on this page. Nothing if page, route and language are the same. */
export function pageChange(from: Info, to: Info, ownPageId: string | null): PageChange | undefined {
  const [fromPage, toPage] = [from?.pageId ?? '', to?.pageId ?? '']
  const [before, now] = [from?.routerDefinition, to?.routerDefinition]
  const didLanguageChange = languageOf(from) !== languageOf(to)
  const isOtherRoute =
    from?.innerRoute !== to?.innerRoute ||
    before?.prefix !== now?.prefix ||
    // The router may have sent something new for the same route.
    JSON.stringify(from?.routerPublicData) !== JSON.stringify(to?.routerPublicData)
  if (fromPage === toPage && !isOtherRoute && !didLanguageChange) return undefined
  return {
    toPage,
    fromPage,
    isAppOnPage: ownPageId === toPage,
    wasAppOnPage: ownPageId === fromPage,
    didDynamicPageChange: isOtherRoute || (before !== undefined && now !== undefined),
    didLanguageChange,
    ...(to?.routerPublicData !== undefined && { routerData: to.routerPublicData }),
  }
}

export function hearPageChanges({ site, frame: { component, pageId } }: Sender, eventType: ChangeKind): () => void {
  let before = site.$read(primaryPage)
  return site.$watch(primaryPage, () => {
    const now = site.$read(primaryPage)
    const params = pageChange(before, now, pageId)
    before = now
    if (params && wanted[eventType](params)) tellEvent(component, eventType, params)
  })
}
