// The state of the host model, from which it works out which pages and code to load. Only the setters here write it.
import type { DeviceKind } from '../helpers/visitor/deviceKind'
import type { ConsentDetails, ConsentHeader, QuvBiSession } from '../page/globals'
import type {
  CommonConfig,
  NavigationInfo,
  NavigationInfos,
  PageDocument,
  ParsedUrl,
  PublicModel,
  RendererModel,
  ServiceTopology,
  StructureNode,
  WarmupData,
} from '../page/records'
import type { FeskInstance } from '../view-model'
import { type ModelBase, modelParts, type SettersOf, set, value } from './kernel'
import type { HostLibrary } from './library'

export interface HostModel {
  /** The page's records. The viewer gets the same ones. */
  rendererModel: RendererModel
  /** Absent in the editor's preview. */
  publicModel: PublicModel | undefined
  /** Makes up what only published sites have. It is there where `publicModel` isn't. */
  unpublished: typeof import('./viewer/unpublished') | undefined
  /** The editor's own record of the site. */
  documentServicesModel: DocumentServicesModel | undefined
  serviceTopology: ServiceTopology
  commonConfig: CommonConfig
  requestModel: RequestModel
  quvBiSession: QuvBiSession | undefined

  isPreview: boolean
  /** The preview is inside the editor, which delivers the pages itself. */
  isDS: boolean
  inEditMode: boolean
  isQA: boolean
  isDebug: boolean
  feskBase: string

  /** What the browser said when the page started. */
  browser: { referrer: string; language: string | null }
  deviceKind: DeviceKind

  forceMobileView: boolean
  formFactorOverride?: string
  consentReady: boolean
  nativeConsentPolicyDetails?: ConsentDetails
  nativeConsentPolicyHeaderObject?: ConsentHeader
  /** The server's facts about this visitor have been put into the records, or will not come. */
  isVisitorKnown: boolean

  /** Loaded packages by name. A package that failed to load is an empty record. */
  packages: Record<string, unknown>
  /** Page documents as they arrived. */
  pageRawContent: Record<string, PageDocument>
  /** The file names of protected pages. The server sends one when the visitor may see the page. */
  pagesJsonFileName: Record<string, string>
  pagesLoadingModel: { additionalPagesToLoad: Record<string, PageRequestOptions>; sitePagesVersion: number }
  /** Components that the viewer adds to those of the page documents. */
  additionalStructures: Record<string, StructureNode>
  /** Titles of the pages in the visitor's language. */
  pagesDataItemsMap: Record<string, string>
  appInstanceMap: Record<string, string>

  navigationModel: {
    rawUrl: string
    prevParsedUrl: ParsedUrl | null
    navigationInfos: HostNavigationInfos
    pendingDynamicPageInfo: HostNavigationInfos | null
    feskInstanceNavigateCallback: NavigateCallback | null
    feskInstanceRetryNavigateCallback: ((info: NavigationInfo) => void) | null
    feskInstanceNavigationErrorCallbacks: ((report: RouteErrorReport) => void)[]
  }
  ssrModel: {
    /** Whether this code runs on the server. */
    isOnServer: boolean
    isStreaming: boolean
    ssrSucceeded: boolean
    doneWarmup: boolean
    serverMarkup: string
    warmupData: WarmupData | EmptyWarmup | null
  }
  platformModel: Record<string, any>

  feskInstance: FeskInstance | null
  dataRequirementsState: boolean
  viewerLoaded: boolean
  /** In pixels. On the server, every page fits into the window. */
  windowHeight: number
  renderPhase?: 'hydrate' | 'render'
}

export interface RequestModel {
  userAgent: string
  cookie: string
  deviceType: string
}
interface DocumentServicesModel {
  publicUrl?: string
  isPublished?: boolean
  siteName?: string
  revision?: number
  metaSiteData?: { indexable?: boolean }
}
/** The callbacks for a page that the viewer loads before the visitor goes there. */
export interface PageRequestOptions {
  successCallback?: (document: PageDocument) => void
  errCallback?: (error: unknown) => void
}
/** Where a navigation leads. `address` is set for error pages, which are shown under the address that was asked for. */
export interface HostNavigationInfo extends NavigationInfo {
  address?: string
}
export interface HostNavigationInfos extends NavigationInfos {
  primaryPage?: HostNavigationInfo
}
export type NavigateCallback = (infos: NavigationInfos) => void
export interface RouteErrorReport {
  statusCode: number
  routerUrl: string
  publicUrl: string
}
/** Replaces the warm-up record if the server hasn't sent one. */
export interface EmptyWarmup {
  runtime: 'EMPTY'
}

/** Setters that the viewer may call. Four operations that do more are in `viewer/hostApi.ts`. */
export const operations = {
  hostApi_setPageJsonFileName: set('pagesJsonFileName/*'),
  hostApi_setDataRequirementsState: set('dataRequirementsState'),
  hostApi_setFeskInstanceNavigateCallback: set('navigationModel/feskInstanceNavigateCallback'),
  hostApi_setQuvBiSessionProperty: set('quvBiSession/*'),
  hostApi_setSessionInfoProperty: set('publicModel/sessionInfo/*'),
  hostApi_setClientSpecMap: set('rendererModel/clientSpecMap'),
  hostApi_setRoutersMap: set('rendererModel/routers'),
  hostApi_setAppInstanceMap: set('appInstanceMap'),
  hostApi_setAdditionalStructures: set('additionalStructures/*'),
  hostApi_setPlatformContextCounter: set('platformModel/platformContextCounter'),
  hostApi_setPlatformLoadContextCounter: set('platformModel/platformLoadContextCounter'),
  hostApi_setQuvCodeCacheKiller: set('platformModel/quvCode/cacheKiller'),
  hostApi_setQuvCodeModel: set('rendererModel/quvCodeModel'),
  hostApi_setPagePlatformApplications: set('rendererModel/pagesPlatformApplications'),
  hostApi_setFormFactorOverride: set('formFactorOverride'),
  hostApi_setInEditMode: set('inEditMode'),
  hostApi_setPagesDataItemsMap: set('pagesDataItemsMap'),
  hostApi_setMultilingualInfo: set('rendererModel/sitePropertiesInfo/multilingualInfo'),
  hostApi_setIsPublished: set('documentServicesModel/isPublished'),
  hostApi_setPublicUrl: set('documentServicesModel/publicUrl'),
  hostApi_setGhostStructure: set('platformModel/ghostStructure'),
  hostApi_setGhostControllers: set('platformModel/ghostControllers'),
  hostApi_setSitePropertiesInfo: set('rendererModel/sitePropertiesInfo'),
}

export const setters = {
  setRawUrl: set('navigationModel/rawUrl'),
  setParsedUrl: set('navigationModel/prevParsedUrl'),
  setNavigationInfos: set('navigationModel/navigationInfos'),
  setPendingDynamicPageInfo: set('navigationModel/pendingDynamicPageInfo'),
  setFeskInstanceRetryNavigateCallback: set('navigationModel/feskInstanceRetryNavigateCallback'),
  setFeskInstanceNavigationErrorCallbacks: set('navigationModel/feskInstanceNavigationErrorCallbacks'),
  setWarmupData: set('ssrModel/warmupData'),
  setSsrSucceeded: set('ssrModel/ssrSucceeded'),
  setServerMarkup: set('ssrModel/serverMarkup'),
  setDoneWarmup: set('ssrModel/doneWarmup'),
  setRenderPhase: set('renderPhase'),
  setViewerLoaded: set('viewerLoaded'),
  setFeskInstance: set('feskInstance'),
  setPackage: set('packages/*'),
  setPageRawContent: set('pageRawContent/*'),
  setAllPageRawContent: set('pageRawContent'),
  setAdditionalPageToLoad: set('pagesLoadingModel/additionalPagesToLoad/*'),
  setSitePagesVersion: set('pagesLoadingModel/sitePagesVersion'),
  setForceMobileView: set('forceMobileView'),
  setCommonConfigValue: set('commonConfig/*'),
  setConsentReady: set('consentReady'),
  setNativeConsentPolicyDetails: set('nativeConsentPolicyDetails'),
  setNativeConsentPolicyHeaderObject: set('nativeConsentPolicyHeaderObject'),
  setVisitorKnown: set('isVisitorKnown'),
  ...operations,
}

type HostSetters = SettersOf<HostModel, typeof setters>
export interface HostInstance extends ModelBase<HostModel, HostLibrary>, HostSetters {}

export const { input, items, kept, callback, effect } = modelParts<HostModel, HostInstance>()

export const rendererModel = input('rendererModel')
export const serviceTopology = input('serviceTopology')
export const isPreview = input('isPreview')
const published = input('publicModel')
/** The record of the published site. A preview has none, even though the viewer writes facts of the visit there too. */
export const publicModel = value($ => ($(isPreview) ? undefined : $(published)))
const isDS = input('isDS')
/** Whether the page is a preview inside the editor, which delivers the documents itself. */
export const isFromEditor = value($ => $(isPreview) && $(isDS))
export const feskInstance = input('feskInstance')
