// The module "warmupUtils" for external packages: the site record, functions that read it, and helpers for layout
// functions.
import { isDynamicPage } from '../helpers/addresses/pages'
import { imageClient } from '../helpers/pictures'
import { createAjaxLibrary } from '../helpers/requests'
import { detectBrowser } from '../helpers/visitor/browser'
import { knownSize } from '../helpers/visitor/knownDevices'
import { viewerLanguages } from '../helpers/visitor/languages'
import { createMobileDeviceAnalyzer, isIOS13Device, isIpadIOS13 } from '../helpers/visitor/mobileDeviceAnalyzer'
import { pagesUrlUtils, platformAppsUtils, quvUrlParser, siteStructureUtils } from './addresses'
import { constants, DALFactory, observableDataHandlers, pathValidationUtil, pointers } from './dataAccess'
import { indicator, shouldShowDebugInformation } from './debugInfo'
import { layoutAPI } from './layout/layoutApi'
import { layoutHelpers } from './layoutHelpers'
import { loggingUtils, maxScrollHandler, trackingReporter } from './logging'
import { multilingual } from './multilingual'
import { compAlignmentUtils, measurerUtils, positionAndSize, touchMediaZoomUtils } from './placement'
import { dataRefs, dataResolver, flatStructureUtil, SiteData, siteDataUtils, structuresDescription } from './siteData'
import { tpaWarmup } from './tpaWarmup'
import { sharedUtilities } from './utilities'

/** Objects that packages want to protect from changes. They are frozen together when `start` is called. */
const frozenLater: object[] = []
/**
 * Freezing takes two steps: `freeze` only queues an object, and `start` freezes all that are
 * queued by then. An object queued later stays writable until `start` runs again.
 */
const sessionFreezer = {
  freeze: (table: object): void => void frozenLater.push(table),
  // `forEach` also passes an index and the array, which `Object.freeze` ignores. The freeze is
  // shallow: objects nested inside a table can still be changed. Freezing one twice does no harm.
  start: (): void => frozenLater.forEach(Object.freeze),
}

const { getRegularJsonGenerators, getBothRegularAndFullJsonGenerators, getAllTypes } =
  pointers.pointerGeneratorsRegistry
// The three functions are called without their registry as `this`, so they must not depend on it.
// Their results are queued while this module loads.
for (const tableOf of [getRegularJsonGenerators, getBothRegularAndFullJsonGenerators, getAllTypes])
  sessionFreezer.freeze(tableOf())

type Measure = (...args: any[]) => unknown
/**
 * Keyed by component type. A second registration for the same type replaces the first.
 */
const proxies: Record<string, Measure> = {}
/** Measures of components that stand for others until those have loaded. */
const proxyLayoutRegistrar = {
  registerCustomMeasure: (type: string, measure: Measure): void => void (proxies[type] = measure),
  // Hands out the record itself, not a copy, so a caller also sees measures that are registered
  // later, and its changes would reach everyone.
  getProxiesToMeasure: () => proxies,
}

class MobileDeviceAnalyzer {
  constructor(request: Parameters<typeof createMobileDeviceAnalyzer>[0]) {
    // Packages create this with `new`, while the helper is a plain function, so its result's own
    // properties are copied onto the instance. The `typeof` test keeps the constructor from
    // throwing where no `window` exists.
    Object.assign(
      this,
      createMobileDeviceAnalyzer(request, typeof window === 'undefined' ? undefined : window, knownSize),
    )
  }
}

/**
 * Entries further down replace those of the same name from the two spreads. Functions that need
 * `window` or `CSS` are wrapped, so these are read at the call and not while the module loads.
 */
export const warmupUtils = {
  ...sharedUtilities,
  ...layoutHelpers,
  SiteData,
  siteDataUtils,
  DALFactory,
  observableDataHandlers,
  pathValidationUtil,
  pointers,
  dataResolver,
  dataRefs,
  quvUrlParser,
  pagesUrlUtils,
  siteStructureUtils,
  platformAppsUtils,
  flatStructureUtil,
  structuresDescription,
  compAlignmentUtils,
  touchMediaZoomUtils,
  positionAndSize,
  measurerUtils,
  layoutAPI,
  proxyLayoutRegistrar,
  tpaWarmup,
  sessionFreezer,
  multilingual,
  MobileDeviceAnalyzer,
  imageClient,
  loggingUtils,
  maxScrollHandler,
  trackingReporter,
  SiteDataPrivates: WeakMap,
  languages: viewerLanguages,
  routerUtils: { isDynamicPage },
  coreTpaUtils: { isTpaByAppType: (type: string): boolean => type !== 'quvapps' && type !== 'appbuilder' },
  mobileUtils: { isIpadIOS13: () => isIpadIOS13(window), isIOS13Device: () => isIOS13Device(window) },
  ajaxLibrary: createAjaxLibrary(),
  // The default address is read anew at each call. Inside the arrow function, the name means the
  // imported function, not this property, so it doesn't call itself.
  shouldShowDebugInformation: (address = window.location.href): boolean => shouldShowDebugInformation(address),
  indicator,
  svgFeatureDetection: { flags: () => ({ isVectorEffect: CSS.supports('vector-effect', 'non-scaling-stroke') }) },
  browserDetection: detectBrowser,
  constants: { ...constants },
  log: { error: console.error, warn: console.warn, info: console.info, verbose: console.debug },
}
