// The records about site and visitor that the hosting server writes into every page.
import { toMerged } from 'es-toolkit'
import { version as feskVersion } from '../package.json'
import type {
  ApplicationEntry,
  ClientSpecMap,
  PageRecords,
  PublicModel,
  RendererModel,
  ServiceTopology,
} from '../src/page/records'
import { scriptPlaces } from './analytics/scripts'
import { metaSite, seats, stranger } from './applications/table'
import { memberPagesApp } from './members/pages'
import { kilnWatch } from './site/firing'
import { codeApplications, codeRecords } from './siteCode'
import { documentFile, type Site, siteItems } from './siteFolder'

/**
 * Stands both in the renderer model and in the metaSite entry of the application table, so the two
 * name the same site.
 */
const metaSiteId = '6f1d2c84-93ab-4e57-b0c6-2d8e7a41f35b'
export const visitorId = '9a30cd57-e1b4-4826-b7f9-3c5d08e6412a'
const siteId = 'c2b7e905-14da-4f6c-8a3e-9b50d1f7a268'

/** "mesh" lays all pages out by grids, as `?layoutMechanism=mesh` does in one address. */
const { LAYOUT } = process.env

/**
 * What can differ between two requests for the same site. An absent memberId means that nobody is
 * signed in, which decides which page files are listed and what the application entries say.
 */
export interface Visit {
  /** Protocol and host that the visitor sees. */
  origin: string
  /**
   * Decides whether the page is made for a search engine and which device it reports. The
   * application table does not depend on it, so applicationTable leaves it out of its parameter.
   */
  userAgent: string
  /** The id of the member who is signed in. */
  memberId?: string | undefined
  /** The chat, if the visitor wants it. */
  chat?: ApplicationEntry | undefined
}

/** Whether the site has members, because some of its pages are guarded. */
const hasMembers = ({ guards = {} }: Site): boolean => Object.keys(guards).length > 0
/** The router of an application whose pages show members to each other. */
const memberPages = {
  prefix: 'members',
  appDefinitionId: memberPagesApp.appDefinitionId,
  pages: {},
  config: JSON.stringify({ type: 'public', patterns: { '/{name}': {} } }),
}
/** The applications whose data is at the data service. */
const olderApplications = (site: Site): ClientSpecMap => {
  // Spread first into both entries, so that an entry can replace a default: 13 sets its own
  // instanceId, while 12 keeps the empty one.
  const older = { instance: '', instanceId: '', widgets: {}, appFields: null }
  // An entry appears only when the site has the matching lists. Spreading undefined adds nothing,
  // so a site without them gets an empty table here.
  return {
    ...(site.lists?.collections['Posts'] && {
      12: {
        ...older,
        type: 'quvapps',
        applicationId: 12,
        appDefinitionId: 'older-blog',
        packageName: 'blog',
        datastoreId: 'blog-store-1',
      },
    }),
    ...(site.lists?.designed && {
      13: {
        ...older,
        type: 'appbuilder',
        applicationId: 13,
        appDefinitionId: 'designed-lists',
        packageName: 'appbuilder',
        instanceId: 'designed-lists-1',
      },
    }),
  }
}

/**
 * Builds the table in two layers: entries that depend on lists, site code and the chat, and then,
 * for a site with guarded pages, the fixed entries for members and their applications. The entry
 * numbers are the keys, so a new application needs a number that no other source uses.
 */
export const applicationTable = (site: Site, { origin, memberId, chat }: Omit<Visit, 'userAgent'>): ClientSpecMap => {
  // Later spreads win when numbers meet: an entry of the site's code replaces an older one, and
  // the chat takes 15 whatever stood there.
  const older = { ...olderApplications(site), ...codeApplications(site), ...(chat && { 15: chat }) }
  if (!hasMembers(site)) return older
  // The fixed entries follow the spread and so keep their numbers. The written order does not
  // matter to readers: JavaScript lists integer keys in ascending order, so 10 comes before 11,
  // and -666, which is not such a key, comes after them.
  return {
    ...older,
    7: {
      type: 'sitemembers',
      applicationId: 7,
      collectionType: 'Open',
      collectionFormFace: 'Register',
      collectionExposure: 'Public',
      smcollectionId: 'b87e51d0-2f64-4c19-9a3d-60c7e1f5a824',
      // The token only identifies the member. Without the session cookie it opens nothing.
      ...(memberId && { smtoken: memberId }),
    },
    8: {
      type: 'public',
      applicationId: 8,
      appDefinitionId: 'visit-counter',
      instance: 'signed-for-the-counter',
      instanceId: 'visit-counter-1',
      widgets: {},
      appFields: null,
      permissions: { revoked: false },
      pixelUrl: '/analytics/visitCounter/told',
    },
    9: kilnWatch,
    11: memberPagesApp,
    10: seats(origin, memberId),
    14: stranger(origin),
    '-666': metaSite(metaSiteId, memberId),
  }
}
/**
 * A page without a guard is open to everyone, and one guarded by members is open to whoever has a
 * memberId. Any other guard value gives false even for a member; rendererModel lists those pages
 * as passwordProtectedPages. The test for own keys keeps a page id such as constructor from
 * counting as guarded.
 */
export const mayOpen = ({ guards = {} }: Site, pageId: string, memberId?: string): boolean =>
  !Object.hasOwn(guards, pageId) || (guards[pageId] === 'members' && memberId !== undefined)

/**
 * Lays three layers over each other: the defaults made here, the records of the site's code, and
 * the site's own records. The last one wins, so a site can override any default.
 */
export function pageRecords(site: Site, visit: Visit): PageRecords {
  const { origin } = visit
  // One value goes to the service topology, feskBase and dorvoBase, so the scripts of a page come
  // from a single version, the one in package.json.
  const feskBase = `${origin}/services/quv-fesk/${feskVersion}`
  const records: PageRecords = {
    serviceTopology: serviceTopology(origin, feskBase),
    isStreaming: false,
    rendererModel: rendererModel(site, visit),
    publicModel: publicModel(site, visit),
    googleAnalytics: '',
    googleRemarketing: '',
    googleTagManager: '',
    facebookRemarketing: '',
    yandexMetrika: '',
    ipAnonymization: false,
    commonConfig: { brand: 'quv' },
    // The owner pays for the site, so it has no banner.
    renderFlags: { isQuvAdsAllowed: false, ...(LAYOUT && { layoutMechanism: LAYOUT }) },
    dorvoBase: `${feskBase}/node_modules/quv-dorvo`,
    feskBase,
    feskVersion,
    errorServiceAddress: origin.replace('//', '//5e0d7c91a2b84f36@') + '/errors/1',
  }
  // The code's records are wrapped because they belong to the renderer model alone. The merge is
  // deep, so the model's other fields stay.
  const withCode = toMerged(records, { rendererModel: codeRecords(site) })
  return toMerged(withCode, site.records ?? {}) as PageRecords
}

/** Lets pages tell nobody of their visitors: neither our reports, nor outside services, nor the applications' servers. */
export function silence(records: PageRecords): PageRecords {
  // Changes the entries of the given records in place. The keys remain with the value undefined,
  // and JSON.stringify leaves such keys out.
  for (const application of Object.values(records.rendererModel.clientSpecMap))
    Object.assign(application, { pixelUrl: undefined, appWorkerUrl: undefined })
  // Returns the object it was given, not a copy. It must run on finished records: merging the
  // site's own records afterwards could bring back the tags that are emptied here.
  return Object.assign(records, {
    quvBiSession: { suppressbi: true },
    googleAnalytics: '',
    googleRemarketing: '',
    googleTagManager: '',
    facebookRemarketing: '',
    yandexMetrika: '',
  })
}

/**
 * Most addresses are built from the origin of the visit, so the page asks this host for scripts,
 * media and services. Some end in a slash and others do not, as mediaRootUrl and staticMediaUrl
 * show; whoever joins paths to them relies on that difference.
 */
function serviceTopology(origin: string, feskBase: string): ServiceTopology {
  const services = `${origin}/services`
  return {
    staticServerUrl: `${origin}/`,
    biServerUrl: `${origin}/bi/`,
    mediaRootUrl: `${origin}/media/`,
    basePublicUrl: 'https://www.quv.example/',
    baseDomain: 'quv.example',
    staticMediaUrl: `${origin}/media`,
    staticAudioUrl: `${origin}/media/audio`,
    staticDocsUrl: `${origin}/media/documents`,
    siteMembersUrl: `${origin}/_api/quv-sm-webapp`,
    scriptsLocationMap: {
      'quv-fesk': feskBase,
      'dorvo-langs': `${services}/dorvo-langs/1.0.0`,
      skins: `${services}/skins/1.0.0`,
      'quv-ui-dorvo': `${services}/quv-ui-dorvo/1.0.0`,
      'quv-code-viewer-app': `${services}/quv-code-viewer-app/1.0.0`,
      'quvcode-namespaces': `${services}/quvcode-namespaces/1.0.0`,
      'quv-code-platform': `${services}/quv-code-platform/1.0.0`,
    },
    staticVideoUrl: `${origin}/media/video/`,
    scriptsDomainUrl: `${origin}/`,
    staticHTMLComponentUrl: `${origin}/html-component/`,
    quvCloudBaseDomain: 'code.quv.example',
    staticVideoHeadRequestUrl: `${origin}/media/video`,
    protectedPageResolverUrl: `${origin}/_api/protected-pages`,
    siteAssetsServerUrl: `${origin}/site-assets/pages`,
    adaptiveVideoDomain: `${origin}/media/video/`,
    userFileDomainUrl: 'files.quv.example',
    scriptsVersionsMap: { 'dorvo-data-fixer': '1.0.0' },
    publicStaticsUrl: `${origin}/static`,
    postLoginUrl: `${origin}/`,
    ownDomains: ['quv.example'],
    outsideScripts: scriptPlaces(origin),
    videoPlayersUrl: `${origin}/players`,
    framePlayerUrl: `${origin}/players/framed`,
    blogCountersUrl: `${origin}/_api/blog-social-counters/`,
  }
}

/** Search engines get pages without animations, and with markup in place of applications. */
const isSearchEngine = (userAgent: string): boolean => /bot\b|crawler|spider/i.test(userAgent)

function rendererModel(site: Site, { origin, userAgent, memberId, chat }: Visit): RendererModel {
  const items = siteItems(site)
  // These defaults replace only undefined, so an empty title stays empty.
  const { title = 'My site', languageCode = 'en', contactInfo = {}, mainPage } = items.site
  // The main page is stored as a reference: #home becomes home, the form in which pageList and
  // landingPageId name pages.
  const mainPageId = String(mainPage).replace('#', '')
  // Each page is listed with its title and name, but one that this visitor may not open lacks its
  // pageJsonFileName. The list therefore depends on memberId, and records made for a member do not
  // fit another visitor.
  return {
    metaSiteId,
    siteInfo: { documentType: 'UGC', applicationType: 'HtmlWeb', siteId, siteTitleSEO: title },
    clientSpecMap: applicationTable(site, { origin, memberId, chat }),
    ...(hasMembers(site) && { routers: { configMap: { members: memberPages } } }),
    premiumFeatures: ['HasDomain', 'AdsFree'],
    geo: 'PRT',
    languageCode,
    previewMode: false,
    userId: '0b94e6d2-7c15-4a83-9fe1-5d62c0a8b371',
    siteMetaData: {
      preloader: { uri: '', enabled: false },
      adaptiveMobileOn: true,
      quickActions: {
        socialLinks: [],
        colorScheme: 'dark',
        configuration: {
          quickActionsMenuEnabled: false,
          navigationMenuEnabled: false,
          phoneEnabled: false,
          emailEnabled: false,
          addressEnabled: false,
          socialLinksEnabled: false,
        },
      },
      contactInfo: { companyName: title, phone: '', fax: '', email: '', address: '', ...contactInfo },
    },
    runningExperiments: {},
    urlFormatModel: {
      format: 'slash',
      forbiddenPageUriSEOs: ['app', 'apps', '_api', 'robots.txt', 'sitemap.xml', 'feed.xml', 'sites'],
      pageIdToResolvedUriSEO: {},
    },
    passwordProtectedPages: Object.keys(site.guards ?? {}).filter(id => site.guards![id] !== 'members'),
    useSandboxInHTMLComp: true,
    siteMediaToken: '',
    pagesPlatformApplications: {},
    sitePropertiesInfo: {
      siteDisplayName: title,
      language: languageCode,
      businessName: title,
      categories: { primary: 'business' },
    },
    seo: isSearchEngine(userAgent),
    pageList: {
      pages: items.pages.map(({ id: pageId, title, pageUriSEO }) => ({
        pageId,
        title,
        pageUriSEO,
        ...(mayOpen(site, pageId, memberId) && { pageJsonFileName: documentFile(pageId, site) }),
      })),
      mainPageId,
      masterPageJsonFileName: documentFile('masterPage', site),
      topology: [
        { baseUrl: `${origin}/storage/`, parts: 'sites/{filename}.z?v=3' },
        { baseUrl: `${origin}/storage-origin/`, parts: 'sites/{filename}.z?v=3' },
        { baseUrl: `${origin}/`, parts: 'page-service/page/{filename}' },
      ],
    },
    landingPageId: mainPageId,
  }
}

/**
 * One time for all pages, as if they came from the service's cache: so a reload gets the same page, and the browser can
 * keep it.
 */
const now = Date.now()

/**
 * Takes only the origin and user agent from the visit, so siteMemberId is null even for a
 * signed-in member, whose id is in the application table instead.
 */
function publicModel(site: Site, { origin, userAgent }: Visit): PublicModel {
  const { title = 'My site' } = siteItems(site).site
  // The device is tested in order: iPad, Tablet, or Android without Mobi is a tablet; any other
  // agent with Mobi is a smartphone; the rest are desktops. The browser version is the number
  // after Chrome/, such as 120 from Chrome/120.0, and 0 when there is none.
  return {
    domain: new URL(origin).hostname,
    externalBaseUrl: origin,
    unicodeExternalBaseUrl: origin,
    timeSincePublish: 86_400_000,
    favicon: '',
    deviceInfo: {
      deviceType: /iPad|Tablet|^(?!.*Mobi).*Android/.test(userAgent)
        ? 'Tablet'
        : /Mobi/.test(userAgent)
          ? 'Smartphone'
          : 'Desktop',
      browserType: 'Chrome',
      browserVersion: Number(/Chrome\/(\d+)/.exec(userAgent)?.[1] ?? 0),
    },
    siteRevision: 17,
    siteCacheRevision: now,
    sessionInfo: {
      hs: 1_204_857,
      svSession: '4e'.repeat(96),
      ctToken: 'QUJD'.repeat(70),
      isAnonymous: false,
      visitorId,
      siteMemberId: null,
    },
    metaSiteFlags: [],
    indexable: true,
    hasBlogAmp: false,
    renderTime: now,
    siteDisplayName: title,
    siteAssets: { cacheVersions: { dataFixer: 3 } },
    siteMeshReady: false,
    layoutMechanism: 'ANCHORS',
    // Drawn pages are kept for all visitors.
    cacheable: true,
    requestId: `${Math.floor(now / 1000)}.${String(now).padStart(20, '0')}`,
    cssGridSupported: true,
    dynamicModelUrl: `${origin}/_api/v2/dynamicmodel`,
  }
}
