// The tags that search engines and social services read. The code that computes them loads late.
import { push, type Read } from '../../model-runtime'
import type { SeoTag } from '../../page/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { siteLanguageCode } from '../../view-model/site/languages'
import { isFirstPage, isInSSR, primaryPageId, queryValue } from '../../view-model/site/site'
import type { FrameComponent, Frames } from '../frameNotices'
import type { seoChanges } from './changes'
import type { Source } from './layers'
import type { RuntimeTag, SeoItemPayload } from './rules'

type Change = (this: ViewerSite, ...said: unknown[]) => Promise<unknown>

/** Functions for applications and site code that wait for the late code. */
const later = <N extends keyof typeof seoChanges>(...names: N[]): Record<N, Change> =>
  Object.fromEntries(
    names.map((name): [N, Change] => [
      name,
      async function (...said) {
        // The change is for the page that is shown now, even if the visitor has left it when the code arrives.
        const pageId = this.$read(primaryPageId)
        await this.$load(searchTags)
        const change = sharedBy(this.$read, 'SeoAspect')?.seoChanges[name] as
          | ((...all: unknown[]) => unknown)
          | undefined
        return change?.(this, pageId, ...said)
      },
    ]),
  ) as Record<N, Change>

const isOnTheWay = input('NavigationBaseAspect/navigationInteractedStarted')

/**
 * Whether the browser must compute the tags. On the first page it only does if the server wrote none, or hasn't drawn what
 * they tell of, if they changed, or if site code may read them. The code for it comes after the next page, which the
 * visitor waits for.
 */
function needsTags($: Read): boolean {
  const window = $(windowObject)
  const isWithout = $(input('afterFirstClientRender')) && (window?.clientSideRender || window?.document.title === '')
  return (
    $(isInSSR) ||
    !($(isFirstPage) || $(isOnTheWay)) ||
    isWithout ||
    $(input('platformModel/hasPlatform')) === true ||
    $(input('SeoAspect/ssrData')) === null ||
    queryValue($, 'seoDebug') === 'true'
  )
}

export const searchTags = feature({
  state: {
    /** Changes by source, tag and page id. */
    overrides: {} as Partial<Record<Source, Partial<Record<RuntimeTag, Record<string, unknown>>>>>,
    payload: {} as Record<string, Omit<SeoItemPayload, 'asNewPage'>>,
    asNewPage: {} as Record<string, boolean>,
    siteMetadataChangedRegisteredComps: {} as Frames,
    tpaData: {} as Record<string, any>,
    fetchTpaDataStatus: 'INITIAL',
    seoReturnedStatusCode: null as number | null,
    ssrData: {} as { tags?: readonly SeoTag[] } | null,
    debugInfo: {} as Record<string, unknown[]>,
  },
  setters: {
    pushToDebugInfo: push('debugInfo/*'),
    setSeoSsrData: 'ssrData',
    setOverride: 'overrides/*/*/*',
    setPayload: 'payload/*',
    setAsNewPage: 'asNewPage/*',
    setMetadataChangedRegisteredComp: 'siteMetadataChangedRegisteredComps/*',
    setTpaData: 'tpaData',
    setSeoReturnedStatusCode: 'seoReturnedStatusCode',
    setFetchTpaDataStatus: 'fetchTpaDataStatus',
  },
  functions: {
    ...later(
      'setPageTitle',
      'updatePageTitleAndMetaTags',
      'setRunTimePageTitle',
      'setRunTimePageDescription',
      'setRunTimeCanonical',
      'setRunTimeIndexable',
      'setRunTimeMetaTags',
      'setRunTimeLinks',
      'setRunTimeSchema',
      'setRunTimeSchemaFromFetcher',
      'setRunTimeSeoTags',
      'resetRunTimeSeoTags',
    ),
    registerToSiteMetadataChange(id: string, component: FrameComponent): void {
      this.setMetadataChangedRegisteredComp(id, component)
    },
    unRegisterToSiteMetadataChange(id: string): void {
      this.setMetadataChangedRegisteredComp(id, undefined)
    },
  },
  wanted: ($): boolean => needsTags($),
  late: () => import('./late'),
  init(site) {
    // The server wrote the tags in the page's first language, so they don't count in another one.
    site.$watch(siteLanguageCode, () => site.setSeoSsrData(null))
  },
})

/** Replaces applications by plain markup on pages for search engines. */
export const plainForms = feature({
  packages: ['plainForms'],
  late: () => import('./plainForms'),
  props: () => import('./props'),
})
export const appTags = feature({ wanted: ($): boolean => $(isInSSR), late: () => import('./appTags') })
