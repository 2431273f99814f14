// The facts about a site that the address parser and the link renderer need.
import type {
  DataItem,
  Experiments,
  NavigationInfo,
  ParsedUrl,
  RendererModel,
  RouterRecord,
  ServiceTopology,
  UrlFormat,
} from '../../page/records'
import { experimentValue, isOpenValue } from '../visitor/experiments'

export interface PageItem extends DataItem {
  pageUriSEO?: string
  title?: string
  isPopup?: boolean
  tpaApplicationId?: number
  appPageType?: 'AppBuilderPage' | 'AppPage'
  appPageId?: string
  appInnerID?: string
  tpaPageId?: string
}

export interface ResolvedSiteData {
  primaryPageId?: string | undefined
  urlFormat: UrlFormat
  isUsingSlashUrlFormat?: boolean
  /** Tells external packages that this record is complete. Without it they would build their own. */
  isResolvedSiteData?: true
  mainPageId: string
  /** Protocol, host and base path of every page address. */
  externalBaseUrl: string
  unicodeExternalBaseUrl?: string | undefined
  publicBaseUrl?: string | undefined
  currentUrl: ParsedUrl
  currentUrlPageId?: string | undefined
  isFeedbackEndpoint?: boolean
  isSiteHistoryEndpoint?: boolean
  isViewerMode: boolean
  isVidEziz?: boolean
  isTemplate?: boolean
  /** Whether the site has its own domain. */
  isPremiumDomain?: boolean
  languageCode?: string | undefined
  allPageIds: readonly string[]
  routersConfigMap?: Record<string, RouterRecord> | undefined
  cookie?: string | undefined
  rendererModel: {
    runningExperiments?: Experiments
    customNotFoundPageId?: string | undefined
    urlFormatModel?: Partial<RendererModel['urlFormatModel']>
  }
  serviceTopology: Partial<
    Pick<ServiceTopology, 'basePublicUrl' | 'baseDomain' | 'staticDocsUrl' | 'userFileDomainUrl'>
  >
  /** The items of all pages, and that of the master page. */
  pagesDataItemsMap: Record<string, PageItem | undefined>
  mapFromPageUriSeoToPageId: Record<string, string>
  /** The router's answer for the current address. */
  pageResponseForUrl?: { pageId?: string; title?: string } | undefined
  rootNavigationInfo?: NavigationInfo | undefined
  isPermalink?: (id: string | undefined) => boolean
  getMetaSiteId?: () => string
  getCustomUrlMapping?: () => Record<string, { id: string; title?: string }> | undefined
  /** Set if the page is shown in one of the hosting service's own tools. */
  integration?: 'tu' | 'karma' | undefined
}

export interface UrlOptions {
  /** Whether the address names the page even if it is the home page. */
  forceAddPageInfo?: boolean
  cleanQuery?: boolean
  baseUrl?: string
  urlMapping?: Record<string, { id: string; title?: string }> | undefined
  excludedQueryKeys?: readonly string[]
  ignorePageUriSeo?: boolean
}

/** The functions of an address format. There are two formats: `slashFormat` and `hashBangFormat`. */
export interface AddressFormat {
  isUrlToCurrentSite(site: ResolvedSiteData, address: ParsedUrl): boolean
  parseUrl(site: ResolvedSiteData, address: ParsedUrl): NavigationInfo | null
  getUrl(site: ResolvedSiteData, page: NavigationInfo, options?: UrlOptions): string
}

export const isOpenExperiment = ({ rendererModel }: Pick<ResolvedSiteData, 'rendererModel'>, name: string): boolean =>
  isOpenValue(experimentValue(rendererModel.runningExperiments ?? {}, name))
