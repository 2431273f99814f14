// The site record: all data about the site, with functions that read it. External packages and their layout functions
// use it. The functions call each other through the record. So if a package replaces one of them, the others use the
// new one.
import { renderFlags } from '../../features/site'
import { pageIdsBySegment } from '../../helpers/addresses/pages'
import { isOpenExperiment } from '../../helpers/addresses/site'
import { detectBrowser } from '../../helpers/visitor/browser'
import { getBrowserFlags } from '../../helpers/visitor/browserFlags'
import { knownSize } from '../../helpers/visitor/knownDevices'
import { createMobileDeviceAnalyzer } from '../../helpers/visitor/mobileDeviceAnalyzer'
import { copyDeep, DATA_MAPS } from '../../model-runtime'
import { COMP_IDS } from '../dataAccess'
import { type Path, valueAt } from '../dataAccess/paths'
import { imagesBi } from '../logging/images'
import { ensureUrlFormatModel } from '../pageFiles'
import { addresses } from './addresses'
import { nativeComponentRegistrarFactory, PageBiData } from './companions'
import { environment, isQueryParamOn } from './environment'
import { createRankedImageLoader } from './imageLoader'
import { lookups } from './lookups'
import { navigation } from './navigation'
import { pageFacts } from './pageFacts'
import { siteCodeFacts } from './siteCodeFacts'

type Getter = (path: Path, fallback?: unknown, isPassedThrough?: boolean) => any
/**
 * `this: void` makes sure that an operation does not rely on how it is called. It has to use the
 * record given to its factory, so callers may take it off the record or pass it on.
 */
export type Operations = Readonly<Record<string, (this: void, ...args: any[]) => any>>

const constants = {
  MASTER_PAGE_ID: 'masterPage',
  QUV_ADS_ID: COMP_IDS.QUV_ADS,
  dataTypes: {
    PROPERTIES: DATA_MAPS.PROPERTIES,
    DATA: DATA_MAPS.DATA,
    THEME: DATA_MAPS.STYLE,
    DESIGN: DATA_MAPS.DESIGN,
    BEHAVIORS: DATA_MAPS.BEHAVIORS,
    CONNECTIONS: DATA_MAPS.CONNECTIONS,
    MOBILE_HINTS: DATA_MAPS.MOBILE_HINTS,
  },
}

/** Empty stores that the given site model can replace. */
const emptyStores = () => ({
  currentUrl: {},
  screenSize: { width: null, height: null },
  quvBiSession: {},
  svgShapes: {},
  fixedPagesUrls: {},
  ssr: {},
  pagesData: {},
  clonedDataItemsIdsMap: {},
  dynamicPages: {},
  urlFormatModel: undefined as unknown,
})
/** Stores that are always empty at the start. External packages keep their own data in them. */
const startStores = () => ({
  _currentRootInfos: {},
  _currentPageIds: { primaryPage: null, popupPage: null },
  customUrlMapping: {},
  pageStubComponents: {},
  nativeComponents: {},
  resolvedDataMaps: {},
  anchorsMap: {},
  textRuntimeLayout: { overallBorders: {} },
  dockedRuntimeLayout: {},
  deletedPagesMap: {},
  orphanPermanentDataNodes: [],
  mobileConversionHeuristicStrategy: 'default',
  layoutAdjustment: {},
  activeModes: {},
  prefetchPages: [],
  reLayoutedCompsMap: {},
  platformWidgetsState: {},
  compStates: {},
  globalComputedMap: {},
  popoversLayer: null,
  customClickOccurred: false,
  enforceAndPatchRequested: false,
  saveInvalidationCount: 0,
  failedRequests: [],
  _svQueue: [],
  imageCssCache: {},
  quvappsRenderCounters: {},
  mediaStore: {},
  mediaQualityStore: {},
  pageIdToJsonLd: {},
  pageLinkTag: {},
  visitedPages: [],
  siteAspectsData: {},
  compBehavioursMap: {},
  postUpdateOperationsRenders: {},
  noEnforceAnchors: false,
  mediaRichTextInnerComponents: {},
  displayedOnlyComponents: { componentTemplateId: {} },
  layoutFunctions: new WeakMap(),
  multilingual: { currentLanguageCode: null },
})

/**
 * The default flags for a record, computed after the site model was assigned, because some depend
 * on it. Without a publicModel, ads, page protection and initQuvCode are off. Entries after the
 * spread win over the shared state, and the result is a new object, so completing the flags of one
 * record does not write into that state.
 */
const flagsOf = ({ publicModel, currentUrl }: SiteData) => ({
  ...copyDeep(renderFlags.state),
  siteTransformScale: 1,
  shouldStubifyComponents: true,
  shouldFetchDynamicPageInnerRoutes: true,
  blockingLayer: null,
  blockingPopupLayer: null,
  enforceShouldKeepChildrenInPlace: true,
  preserveCompLayoutOnReparent: false,
  isQuvAdsAllowed: Boolean(publicModel),
  isPageProtectionEnabled: Boolean(publicModel),
  initQuvCode: Boolean(publicModel),
  isSiteMembersDialogsOpenAllowed: true,
  renderMobileActionMenu: !isQueryParamOn(currentUrl, 'hideMobileActionBar'),
})

/**
 * The constructor puts constants, operations and stores on the record as its own properties, where
 * outside code can replace them. Operations must therefore call each other through the record, not
 * through a local reference, or a replacement would go unnoticed. Without a site model the record
 * has just the constants and operations: no stores, device data or companions.
 */
export class SiteData {
  // External packages add their own fields and functions.
  [name: string]: any

  constructor(siteModel?: Record<string, any>, getter?: Getter) {
    // The factories receive the record while it is still empty, so they can read its data only
    // when an operation is called. If two of them use the same name, the later one wins.
    const operations: Operations = {
      ...environment(this),
      ...navigation(this),
      ...pageFacts(this),
      ...lookups(this),
      ...addresses(this),
      ...siteCodeFacts(this),
      setStore: store => (this['store'] = store),
    }
    Object.assign(this, constants, operations)
    if (!siteModel) return
    // Reads from the record at the time of the call. Because of `??`, a stored null gives the
    // fallback as well, while false, 0 and '' are returned as they are.
    this['getter'] = getter ?? ((path: Path, fallback: unknown) => valueAt(this, path) ?? fallback)
    // The order decides who wins. The site model can override the empty stores, and also constants
    // and operations assigned earlier. The start stores come last, so values of the model under
    // those names are discarded.
    Object.assign(this, emptyStores(), siteModel, startStores())
    ensureUrlFormatModel(siteModel)
    // The assignment above took the value from before ensureUrlFormatModel ran, so it is read
    // again from the model. addCompanions needs it for the map of page segments.
    this['urlFormatModel'] = siteModel['urlFormatModel']
    this.detectDevice()
    this.addCompanions()
    // We complete the given flags in place, because others may refer to the same object.
    const given = this['renderFlags'] ?? {}
    // `??=` fills in flags that are null or undefined. A given false stays: `isZoomAllowed: false`
    // is kept even if the default is true.
    for (const [flag, value] of Object.entries(flagsOf(this))) given[flag] ??= value
    this['renderFlags'] = given
    // We bind the functions of the site model, so that they can also be called without the record.
    for (const name of Object.keys(siteModel)) if (isPlainFunction(this[name])) this[name] = this[name].bind(this)
  }

  /**
   * Derives browser, device and rendering facts from the request and the page, and stores them on
   * the record. It must run after the site model was assigned, since it reads requestModel,
   * publicModel and currentUrl from there.
   */
  private detectDevice(): void {
    const { userAgent } = this['requestModel'] ?? {}
    const page = typeof window === 'undefined' ? undefined : window
    const detected = this['browserDetection'] ?? detectBrowser(userAgent)
    // A given detection is input for this method alone. Its browser and os are stored separately
    // below, and the original is removed from the record.
    delete this['browserDetection']
    const { browser, os } = detected
    // The device info is spread after the user agent, so a user agent inside it takes precedence
    // over that of the request.
    const mobile = createMobileDeviceAnalyzer({ userAgent, ...this['publicModel']?.deviceInfo }, page, knownSize)
    const isOnClient = Boolean((page as { clientSideRender?: boolean } | undefined)?.clientSideRender)
    // Matches the parameter name in any case and takes the first match. The field is added to the
    // record only if the parameter exists, and then even an empty value is kept.
    const view = Object.entries<string>(this['currentUrl'].query ?? {}).find(
      ([name]) => name.toLowerCase() === 'showmobileview',
    )
    // On the server only `_isInSSR` is true of the last four flags. In a page with
    // `clientSideRender` only `_isAfterSSSRSuccess` is true, and in other pages the two flags
    // between them are.
    Object.assign(this, {
      browser,
      os,
      mobile,
      ...(view && { showmobileview: view[1] }),
      isPortrait: mobile.isPortrait(),
      _forceMobileView: this['forceMobileView'],
      _isMobileDevice: mobile.isMobileDevice(),
      _isTabletDevice: Boolean((os.tablet && !browser.ie) || mobile.isTabletDevice()),
      _browserFlags: getBrowserFlags(detected, {
        sv_tpaMobileViewportFix: isOpenExperiment(
          { rendererModel: this['rendererModel'] ?? {} },
          'sv_tpaMobileViewportFix',
        ),
      }),
      _isInSSR: !page,
      _isClientAfterSSR: Boolean(page && !isOnClient),
      _isFirstRenderAfterSSR: Boolean(page && !isOnClient),
      _isAfterSSSRSuccess: isOnClient,
    })
  }

  /**
   * The companions get callbacks instead of values, so they see the current page, the current
   * screen size and replaced functions each time they ask.
   */
  private addCompanions(): void {
    const { rendererModel } = this
    Object.assign(this, {
      siteId: this['siteId'] ?? rendererModel?.siteInfo?.siteId,
      biData: new PageBiData(this['quvBiSession'], () => this['getPrimaryPageId']()),
      nativeComponentRegistrar: nativeComponentRegistrarFactory.init(this),
      imageLoader: createRankedImageLoader(
        () => this['getScreenSize'](),
        0,
        () => this['browserFlags'](),
        images => void imagesBi(this, images),
      ),
      initialClientSpecMap: copyDeep(rendererModel?.clientSpecMap),
      mapFromPageUriSeoToPageId: pageIdsBySegment(rendererModel?.pageList?.pages ?? [], this['urlFormatModel']),
    })
    // setRootNavigationInfo counts up from here. A site model that brings its own dynamicPages
    // also starts again at 0.
    this['dynamicPages'].routersRendererIndex = 0
  }
}

/**
 * Classes are left out, because a bound class would lose its own static members. The word boundary
 * matters: a method written as `classify() {}` still counts as a plain function.
 */
const isPlainFunction = (value: unknown): value is (...args: unknown[]) => unknown =>
  typeof value === 'function' && !/^class\b/.test(String(value))
