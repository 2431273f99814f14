// Types of the records that the hosting server writes into the page. Optional fields are absent on many pages.
import type { SvgShape } from '../helpers/markup/svg'
import type { OutsideScript } from '../helpers/outsideServices'

/** The records by their names on the window. */
export interface PageRecords {
  serviceTopology: ServiceTopology
  rendererModel: RendererModel
  publicModel?: PublicModel
  commonConfig: CommonConfig
  /** Whether the server has drawn the page, so that its markup came with it. */
  isStreaming: boolean
  /** The address of the viewer's files. */
  feskBase: string
  feskVersion: string
  dorvoBase: string
  /** Where errors are reported, with the key that the error service wants. */
  errorServiceAddress?: string
  renderFlags?: Record<string, unknown>
  googleAnalytics?: string
  googleRemarketing?: string
  googleTagManager?: string
  facebookRemarketing?: string
  yandexMetrika?: string
  ipAnonymization?: boolean
  /** These come in the body, so they can be missing until the document has loaded. */
  bodyCacheable?: boolean
  clientSideRender?: boolean
  warmupData?: WarmupData
  timeSpentInSSR?: number
  ssrInfo?: SsrInfo
}

/** The site record. */
export interface RendererModel {
  metaSiteId: string
  siteInfo: {
    documentType: 'UGC' | 'VidEziz' | 'Template'
    applicationType: 'HtmlWeb' | 'HtmlFacebook'
    siteId: string
    siteTitleSEO: string
  }
  /** The application table, by application id as decimal text. */
  clientSpecMap: ClientSpecMap
  premiumFeatures: string[]
  geo: string
  languageCode: string
  /** Whether this is the editor's preview. */
  previewMode: boolean
  userId: string
  siteMetaData: SiteMetaData
  runningExperiments: Experiments
  urlFormatModel: {
    format: UrlFormat
    forbiddenPageUriSEOs: string[]
    pageIdToResolvedUriSEO: Record<string, { curr: string }>
  }
  passwordProtectedPages: string[]
  useSandboxInHTMLComp: boolean
  siteMediaToken: string
  /** The keys of applications by page id or "masterPage". The main entry turns it into pages by application. */
  pagesPlatformApplications: Record<string, string[]> | Record<string, Record<string, true>>
  sitePropertiesInfo: SiteProperties
  /** Whether the page is drawn for search engines, without animations. */
  seo: boolean
  pageList: PageList
  landingPageId: string
  dacVersionOverrides?: Record<string, string>
  consentPolicy?: ConsentCategories
  routers?: { configMap: Record<string, RouterRecord> }
  quvCodeModel?: { appData: { codeAppId: string } }
  platformControllersOnPage?: Record<string, Record<string, unknown>>
  siteOwnerCoBranding?: { accountName: string; websiteUrl: string; accountLogo: string }
  customNotFoundPageId?: string
  locale?: string
  mediaAuthToken?: string
}

export type UrlFormat = 'slash' | 'hashBang'
/** Experiments are open, except for the values "old", "false" and "". */
export type Experiments = Record<string, string>
export type ConsentCategory = 'essential' | 'functional' | 'analytics' | 'advertising' | 'dataToThirdParty'
/** What a visitor allows. A category that is missing is refused. */
export type ConsentCategories = Partial<Record<ConsentCategory, boolean>>

export interface RouterRecord {
  prefix: string
  appDefinitionId: string
  pages: Record<string, string>
  config?: string
  hide?: boolean
}

interface SiteProperties {
  siteDisplayName: string
  language: string
  businessName: string
  categories: { primary: string }
  address?: unknown
  currency?: string
  description?: string
  locale?: string
  logo?: string
  timeZone?: string
  multilingualInfo?: MultilingualInfo
}

export interface MultilingualInfo {
  originalLanguage: SiteLanguage
  translationLanguages: SiteLanguage[]
}
export interface SiteLanguage {
  languageCode: string
  locale: string
  countryCode?: string
  name?: string
  localizedName?: string
  resolutionMethod?: 'Subdomain' | 'Subdirectory' | 'QueryParam'
  status?: 'Active' | 'Inactive' | 'Deleted'
}

export interface SiteMetaData {
  preloader: { uri: string; enabled: boolean }
  adaptiveMobileOn: boolean
  quickActions: {
    socialLinks: unknown[]
    colorScheme: string
    configuration: Record<
      | 'quickActionsMenuEnabled'
      | 'navigationMenuEnabled'
      | 'phoneEnabled'
      | 'emailEnabled'
      | 'addressEnabled'
      | 'socialLinksEnabled',
      boolean
    >
  }
  contactInfo: Record<'companyName' | 'phone' | 'fax' | 'email' | 'address', string>
  /** What the page contains, counted when the site was published. Without it, a page may contain anything. */
  renderHints?: {
    containsTPA: boolean
    isMeshReady: boolean
    containsAppPart: boolean
    containsAppPart2: boolean
    componentsCount: Record<string, number>
    applications: Record<string, { widgetsCount: Record<string, number> }>
    containsInteractions: boolean
    containsBPVariantsData: boolean
  }
  isResponsive?: boolean
}

export interface PageList {
  pages: PageRecord[]
  mainPageId: string
  masterPageJsonFileName: string
  /** The servers with page documents. The others are used if the first doesn't answer. */
  topology: { baseUrl: string; parts: string }[]
  fixedPagePath?: { baseUrl: string; parts: string }
}
export interface PageRecord {
  pageId: string
  title: string
  pageUriSEO: string
  pageJsonFileName?: string
}

/** The owner's own markup, for all pages or some: for statistics, a widget, or to prove that he owns the site. */
export interface HtmlEmbed {
  id: string
  position: 'head' | 'bodyStart' | 'bodyEnd'
  embedType: string
  pages?: string[]
  /** Whether it is only loaded once, and stays during navigations. */
  loadOnce?: boolean
  content: { html: string }
}

/** The published site and its visitor. Absent in the editor's preview. */
export interface PublicModel {
  /** Whether the language changes without a reload, as in the editor's preview. */
  shouldNotFullRedirectOnLanguageChange?: boolean
  domain: string
  /** The base of every page address, without a "/" at its end. */
  externalBaseUrl: string
  unicodeExternalBaseUrl: string
  timeSincePublish: number
  favicon: string
  deviceInfo: { deviceType: string; browserType: string; browserVersion: number }
  siteRevision: number
  siteCacheRevision: number
  sessionInfo: SessionInfo
  metaSiteFlags: string[]
  indexable: boolean
  hasBlogAmp: boolean
  renderTime: number
  siteDisplayName: string
  htmlEmbeds?: HtmlEmbed[] | null
  /** The owner's templates for tags by type of page, as JSON. */
  seoPatterns?: { patternType: string; content: string }[]
  siteAssets: { cacheVersions: { dataFixer: number } }
  siteMeshReady: boolean
  layoutMechanism: string
  requestId: string
  cssGridSupported: boolean
  dynamicModelUrl: string
  cacheable?: boolean
}

export interface SessionInfo {
  hs: number
  svSession: string
  ctToken: string
  isAnonymous: boolean
  visitorId: string
  siteMemberId: string | null
}

/** The addresses of the hosting services. Every one is a setting. */
export interface ServiceTopology {
  staticServerUrl: string
  biServerUrl: string
  mediaRootUrl: string
  basePublicUrl: string
  baseDomain: string
  staticMediaUrl: string
  staticAudioUrl: string
  staticDocsUrl: string
  siteMembersUrl: string
  scriptsLocationMap: Record<string, string>
  staticVideoUrl: string
  scriptsDomainUrl: string
  staticHTMLComponentUrl: string
  quvCloudBaseDomain: string
  staticVideoHeadRequestUrl: string
  protectedPageResolverUrl: string
  siteAssetsServerUrl: string
  adaptiveVideoDomain: string
  userFileDomainUrl: string
  scriptsVersionsMap: Record<string, string>
  publicStaticsUrl: string
  postLoginUrl: string
  serverName?: string
  /**
   * The address of outside video players, each under the name of its host. By default they come from their services.
   */
  videoPlayersUrl?: string
  /** The page that plays our own videos in a frame. */
  framePlayerUrl?: string
  /** Counts how often the posts of older blogs are liked and shared. */
  blogCountersUrl?: string
  /** The domains of the hosting service's pages and of free sites. Subdomains are included. */
  ownDomains?: string[]
  /** The addresses of outside services' scripts, if they don't come from the services. */
  outsideScripts?: Partial<Record<OutsideScript, string>>
}

export interface CommonConfig {
  brand: string
  consentPolicy?: ConsentCategories
  consentPolicyHeader?: { 'consent-policy'?: string }
  /** The browser session: its id, "|", and the count of pages seen in it. */
  bsi?: string | null
  [property: string]: unknown
}

export type ClientSpecMap = Record<string, ClientSpecMapEntry>
export type ClientSpecMapEntry = ApplicationEntry | SiteMembersEntry | MetaSiteEntry | OnboardingEntry

/** An installed application. */
export interface ApplicationEntry {
  type: 'public' | 'siteextension' | 'quvapps' | 'appbuilder'
  applicationId: number
  appDefinitionId: string
  appDefinitionName?: string
  /** Older applications only. */
  packageName?: string
  /** Where the data of an older application is kept. */
  datastoreId?: string
  /** The signed instance. It is passed on unchanged, and only some fields of its second half are read. */
  instance: string
  instanceId: string
  sectionPublished?: boolean
  sectionMobilePublished?: boolean
  widgets: Record<string, AppWidgetEntry>
  isQuvTPA?: boolean
  permissions?: { revoked: boolean }
  appFields: { platform?: AppPlatform; [field: string]: unknown } | null
  sectionUrl?: string
  sectionMobileUrl?: string
  sectionDefaultPage?: string
  appWorkerUrl?: string
  /** The address of the picture with which the application counts visits. */
  pixelUrl?: string
}
export interface AppPlatform {
  viewerScriptUrl?: string
  editorScriptUrl?: string
  baseUrls?: Record<string, string>
  optionalApplication?: boolean
  hasDashboardComponent?: boolean
}
export interface AppWidgetEntry {
  widgetUrl: string
  widgetId: string
  mobileUrl?: string
  gluedOptions?: { placement: string; verticalMargin: number; horizontalMargin: number } | null
  published?: boolean
  dorvoEditorPublished?: boolean
  mobilePublished?: boolean
  shouldBeStretchedByDefault?: boolean
  shouldBeStretchedByDefaultMobile?: boolean
  componentFields?: Record<string, unknown>
  tpaWidgetId?: string
  default?: boolean
  appPage?: {
    id: string
    name: string
    defaultPage: string
    hidden: boolean
    hideFromMenu?: boolean
    fullPage?: boolean
    landingPageInMobile?: boolean
  }
}
export interface SiteMembersEntry {
  type: 'sitemembers'
  applicationId: number
  collectionType: 'Open' | 'ApplyForMembership'
  collectionFormFace: string
  collectionExposure: string
  smcollectionId: string
  /** The token of the member who is signed in. */
  smtoken?: string
}
/** The site account itself, always under the key "-666". */
export interface MetaSiteEntry {
  type: 'metasite'
  applicationId: number
  metaSiteId: string
  appDefId: string
  appDefinitionId: string
  instance: string
  expirationDate?: string
}
interface OnboardingEntry {
  type: 'onboarding'
  applicationId: number
  storyId: string
  inUse: boolean
}

/** What the server used to draw the first page. With it, the markup can be laid out before page documents arrive. */
export interface WarmupData {
  layoutData: {
    displayedPagesData: Record<string, { structure: Record<string, Record<string, StructureNode>>; data: DataMaps }>
    anchorsMap: Record<string, Record<string, unknown>> | null
    ssr: { shouldRenderPage: boolean; aspectsComponentStructures: Record<string, Partial<StructureNode>> }
    currentUrl: ParsedUrl
    isMobileView: boolean
    siteMemberDetails: unknown
    isPageAllowed: boolean
    browserFlags: Record<string, boolean>
  }
  svgShapes: Record<string, SvgShape>
  /** The entrances of components that are shown. */
  animationData: Record<string, { screenIn: readonly Record<string, unknown>[] }>
  rootNavigationInfo: NavigationInfo
  currentUrl: ParsedUrl
  userWarmup: unknown
  runtime: unknown
  quvappsCoreWarmup?: Record<string, object>
  quvappsClassicsWarmup?: object
  listBuilderWarmup?: object
  tpaWidgetNativeInitData: unknown
  externalScripts?: Record<string, unknown>
  seoDebugInfo?: Record<string, unknown>
  seoSsrData?: { tags?: readonly SeoTag[] } | null
  /** What of the site's own tags also counts for the next pages, which no server draws. */
  siteTags?: Pick<RawSeoTags, 'metaTags' | 'ogImageUrl' | 'facebookAdminId'>
  cssData: unknown
  tpaCompIdToAppId?: Record<string, string>
}

/** Tags for search engines that only the server knows. */
export interface SiteTags {
  rawSeoTags?: RawSeoTags
  /** Where to ask for the tags of applications in iframes. */
  tpaSeoInfoServiceUrl?: string
}
/** The tags that count for the whole site. */
export interface RawSeoTags {
  /** Attributes of meta tags, like `{ name: 'author', content: 'Ana' }`. */
  metaTags?: readonly Record<string, string>[]
  ogImageUrl?: string
  ogTitle?: string
  ogContentType?: string
  ogDescription?: string
  prevLink?: string
  nextLink?: string
  facebookAdminId?: string
}

/** How the server's render went. */
interface SsrInfo {
  timeSpentInSSR: number
  sessionId: string
  cacheExclusionReason: string
  [unread: string]: unknown
}

/** A tag of the document's head for search engines and social services. */
export interface SeoTag {
  type: 'title' | 'meta' | 'link' | 'script'
  /** Attributes. Only texts are written. */
  props?: Record<string, unknown>
  /** The text of a title, or structured data as JSON. */
  children?: string
  /** The site's owner added it. */
  custom?: boolean
  /** Whether several tags of its kind can be there. */
  allowMultiple?: boolean
  /** Disabled tags are kept but not written. An empty value and "false" mean that the tag is enabled. */
  disabled?: boolean | string
  /** The size of the picture. */
  meta?: { width?: unknown; height?: unknown }
}

export interface ParsedUrl {
  full: string
  protocol: string
  host: string
  hostname: string
  port: string
  path: string
  search: string
  hash: string
  query: Record<string, string>
}

/** Where a visitor wants to go. */
export interface NavigationInfo {
  format?: UrlFormat
  pageId?: string
  /** The page's address segment, or in hash-bang addresses its readable title. */
  title?: string
  /** An item shown on the page, such as a zoomed picture. */
  pageItemId?: string
  imageZoom?: boolean
  pageAdditionalData?: string
  tpaInnerRoute?: string
  /** Path under a router's prefix; "/" is its root. */
  innerRoute?: string
  routerDefinition?: RouterRecord & { routerId: string }
  routerId?: string
  /** Keys with the value `undefined` are removed from the address. */
  queryParams?: Record<string, string | undefined>
  query?: Record<string, string>
  ignorePageUriSeo?: boolean
  hasAppSectionParams?: boolean
  transition?: string
  pageBackgroundColorOverride?: string
  isPopup?: boolean
  /** Whether the popup opens by itself. */
  isUnasked?: boolean
  anchorData?: string
  /** The fragment of a link's address, which names a place on the page. */
  fragment?: string
  shouldDisableScrollToTop?: boolean
  /** Where the page was scrolled to when something on it went on. Its next content may be shorter. */
  leftAt?: number
  navigationTime?: number
  pageItemAdditionalData?: unknown
  skipHistory?: boolean
  restoreScrollTo?: number
  restoreFocusTo?: string
  /** The key of the history entry to which "back" or "forward" could not lead, because its page didn't load. */
  historyEntry?: string
  /** The server has no such page any more, or refuses it to this one. It may come with a page that is loaded anew. */
  isGone?: boolean
  /** The page that could not be loaded, if this is the error page in its place. */
  failedPage?: NavigationInfo
  replaceHistory?: boolean
  relativeRedirectCounter?: number
  routerData?: unknown
  routerPublicData?: unknown
  pageHeadData?: Record<string, any>
  lightboxContext?: unknown
  isLanguageChange?: boolean
}
export interface NavigationInfos {
  primaryPage?: NavigationInfo
  popupPage?: NavigationInfo
}

/** The document of one page, as the site-assets service sends it. */
export interface PageDocument {
  structure: DocumentStructure
  data: DataMaps
  translations?: Record<string, { data: { document_data: Record<string, DataItem> } }>
  title?: string
  pageUriSEO?: string
}
/** The structure as it is stored: components contain their children. */
export interface DocumentStructure extends Omit<StructureNode, 'components' | 'parent'> {
  components?: DocumentStructure[]
  mobileComponents?: DocumentStructure[]
  children?: DocumentStructure[]
}
export type DataMaps = Record<string, Record<string, DataItem>>
export interface DataItem {
  id: string
  type: string
  metaData?: Record<string, unknown>
  [field: string]: any
}

/** A component of the page, as the viewer uses it: with the ids of its children. */
export interface StructureNode {
  id: string
  type?: string
  componentType: string
  skin?: string
  styleId?: string
  layout?: ComponentLayout
  dataQuery?: string
  propertyQuery?: string
  designQuery?: string
  behaviorQuery?: string
  connectionQuery?: string
  layoutQuery?: string
  breakpointsQuery?: string
  anchorQuery?: string
  transformationQuery?: string
  transitionQuery?: string
  mobileHintsQuery?: string
  modes?: { definitions?: unknown[]; overrides?: unknown[]; isHiddenByModes?: boolean }
  parent?: string
  metaData?: { pageId?: string; [field: string]: unknown }
  originCompId?: string
  templateCompId?: string
  components?: string[]
}

/** A distance, which is the sum of its values. "vw" and "vh" are parts of the window, "pct" is a part of the parent. */
export type DockingValue = Partial<Record<'px' | 'pct' | 'vw' | 'vh', number>>
export interface ComponentLayout {
  x?: number
  y?: number
  width?: number
  height?: number
  scale?: number
  rotationInDegrees?: number
  fixedPosition?: boolean
  zIndex?: number
  aspectRatio?: number
  docked?: Partial<Record<'left' | 'right' | 'top' | 'bottom' | 'hCenter' | 'vCenter', DockingValue>>
  anchors?: unknown[]
  overflow?: string
  [field: string]: unknown
}
