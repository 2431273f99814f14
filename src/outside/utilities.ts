// Offers our helpers to external packages, under the names and with the arguments that these packages expect. Our own
// code imports the helpers directly.
import { cloneDeep, pickBy } from 'es-toolkit'
import uniqueId from 'es-toolkit/compat/uniqueId'
import { familiesIn } from '../components/text/textStyle'
import { intervalsMixin, timeoutsMixin } from '../componentsCore'
import { getItemHeight, getItemPosition, getItemSize } from '../features/galleries/geometry'
import {
  address,
  decoded,
  encoded,
  encodedPath,
  getBaseUrlWithPath,
  isExternalUrl,
  isSamePlace,
  isValidUrl,
  joinURL,
  parseUrl,
  queryOf,
  setUrlParams,
  toQueryString,
  toUrl,
  updateQueryStringParameter,
  wellFormed,
  withoutProtocol,
} from '../helpers/addresses/address'
import { reportableText } from '../helpers/addresses/reportableText'
import { blogAppPartNames } from '../helpers/blogParts'
import { getColor, getColorValue, getHexColor, isThemeColor, normalizeColorStr } from '../helpers/look/colors'
import { fontsMetaData } from '../helpers/look/fontList'
import * as fonts from '../helpers/look/fonts'
import { base64Sha256 } from '../helpers/look/styleId'
import { themeColorsCss } from '../helpers/look/themeCss'
import { getCSSMask } from '../helpers/markup/cssMask'
import { filterHeadHtml, type HeadFilterOptions } from '../helpers/markup/headHtml'
import { generateAnchorsInHtml, getIncludedPatterns, type Pattern } from '../helpers/markup/impliedLinks'
import * as svg from '../helpers/markup/svg'
import { getFilter, getProperties, isFilterExists } from '../helpers/markup/svgFilters'
import { getMask } from '../helpers/markup/svgMask'
import { getShadow } from '../helpers/markup/svgShadow'
import { newId } from '../helpers/newId'
import {
  type FittingType,
  getContainerSize,
  getImageComputedProperties,
  getMediaFullStaticUrl,
  type HtmlTag,
  type ImageRequest,
  imageClient,
  type Size,
} from '../helpers/pictures'
import { meanBrightness } from '../helpers/pictures/meanBrightness'
import { isRecord, own as ownValue } from '../helpers/records'
import { DEFAULT_PAGE_URI_SEO, errorPages, settings } from '../helpers/settings'
import { sha256 } from '../helpers/sha256'
import { deleteCookie, parseCookieString, writeCookie } from '../helpers/visitor/cookies'
import { LARGEST, SMALLEST } from '../layout/components'
import type { ParsedUrl } from '../page/records'
import { VIEW_MODES } from './dataAccess'
import { STYLES_PER_PAGE_VER } from './dataAccess/constants'
import { type Path, valueAt, write } from './dataAccess/paths'
import { fontUtils } from './fontUtils'
import { findCompInStructure } from './layoutHelpers'
import {
  containerBackgroundUtils,
  galleriesCommonLayout,
  matrixScalingCalculations,
  mediaConsts,
} from './mediaUtilities'
import { pageTools } from './pageTools'
import { dorvoTypes, propsSelectorsUtils, staticValue } from './propTypes'
import { renderDoneMixin } from './renderDone'
import { createSvgFetchRequest, SVG_ROOT, sanitizeSVG, svgStringToStoreData } from './svgRequests'
import { persistentCacheKiller } from './viewer'

interface FullAddress extends Place {
  /**
   * Both parts are used as they are: the path must bring its leading slash and the hash its "#".
   */
  path?: string
  hash?: string
}
/** A name may have several values. */
function buildFullUrl({ path = '', query, hash = '', ...place }: FullAddress): string {
  // A single value and a list are treated alike, and each value makes a pair of its own: a with
  // the values 1 and 2 becomes a=1&a=2.
  const pairs = Object.entries(query ?? {}).flatMap(([name, values]) =>
    [values].flat().map(value => toQueryString({ [name]: value })),
  )
  // Pairs that came out empty are dropped, since they would leave a stray "&". If nothing remains,
  // the question mark is left out too.
  const search = pairs.filter(Boolean).join('&')
  return origin(place as Place) + path + (search && `?${search}`) + hash
}
/** A port follows a host, and nothing that is a protocol. */
export const addProtocolIfMissing = (full: string, protocol: string): string =>
  /^[a-z][\w+.-]*:(?!\d)/i.test(full) ? full : `${protocol}//${full.replace(/^\/\//, '')}`

/**
 * Any truthy result accepts a record, so the function needn't return a boolean.
 */
type Accepts = (record: object) => unknown
/** The records in a record, at any depth. */
const recordsIn = (values: object, accepts: Accepts): object[] =>
  Object.values(values).flatMap(value => {
    // The type of null is also "object", and Object.values would throw on it in the next round.
    if (typeof value !== 'object' || value === null) return []
    // A record comes before those inside it, and the search goes on within it whether or not it
    // was accepted. The outermost value is searched but never listed itself. The data must not
    // contain itself, because only its depth ends the recursion.
    return [...(isRecord(value) && accepts(value) ? [value] : []), ...recordsIn(value, accepts)]
  })

/** Always returns a text, because external packages also pass other values. */
const filterHtmlString = (markup: unknown, options?: HeadFilterOptions): string =>
  filterHeadHtml(String(markup ?? ''), options)

type Place = Pick<ParsedUrl, 'protocol' | 'host' | 'query'>
/**
 * Tells an argument that was left out from one that is false, 0 or empty, which must be kept.
 */
const isGiven = (value: unknown): boolean => value !== undefined
/**
 * Each byte gives exactly two digits, so 10 becomes 0a. Without the padding the length would vary,
 * and nameUUIDFromString, which cuts the text at fixed places, would go wrong.
 */
export const hexSha256 = (text: string): string =>
  Array.from(sha256(text), byte => byte.toString(16).padStart(2, '0')).join('')
/** Stored properties are texts, whatever they mean. */
function parseValueByPropertyType(value: unknown, type: string): unknown {
  // The text "false" has to become false, which a plain conversion to boolean would not do. Apart
  // from true itself, only the exact text "true" counts. The type is matched by its beginning in
  // any case, so Boolean works like bool.
  if (/^bool/i.test(type)) return value === true || value === 'true'
  // An empty text becomes 0 and one that isn't numeric NaN. Values of other types are returned
  // unchanged.
  return /^(number|int|float)/i.test(type) ? Number(value) : value
}

/**
 * The protocol must include its colon, because only the two slashes are added.
 */
const origin = ({ protocol, host }: Place): string => `${protocol}//${host}`

/**
 * Filled on the first use of fragment.document, so that this module can also be loaded where there
 * is no document.
 */
let inertDocument: Document | undefined

/** The helpers that are part of both "coreUtils" and "warmupUtils". */
export const sharedUtilities = {
  urlUtils: {
    address,
    decoded,
    encoded,
    encodedPath,
    getBaseUrlWithPath,
    isExternalUrl,
    isSamePlace,
    isValidUrl,
    joinURL,
    parseUrl,
    queryOf,
    setUrlParams,
    toQueryString,
    toUrl,
    updateQueryStringParameter,
    wellFormed,
    withoutProtocol,
    isSame: isSamePlace,
    isHostnameYandexWebvisor: (text: string): boolean => text.startsWith(settings.sessionReplayHost),
    // Only the exact text "true" counts as on. A parameter without a value, or with 1, does not.
    isQueryParamOn: ({ query }: Place, name: string): boolean => query[name] === 'true',
    /** Without an address, that of the page counts. */
    isTrue: (name: string): boolean => queryOf(window.location.search)[name] === 'true',
    origin,
    baseUrl: origin,
    // Packages pass the path first, while our helper expects it last.
    getMediaUrlByContext: (path: string, staticMediaUrl: string, mediaRootUrl: string): string =>
      getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path),
    // The value is encoded only on request, and the key never is, so callers must pass a key that
    // can stand in an address.
    toQueryParam: (key: string, value: string, encodes?: boolean): string =>
      `${key}=${encodes ? encoded(value) : value}`,
    /** Shows an address in the browser without loading it. */
    updateUrl: (address: string): void => window.history.pushState(null, '', address),
    buildFullUrl,
    addProtocolIfMissing,
    // The time in milliseconds: two calls within the same millisecond give the same text.
    cacheKiller: (): string => String(Date.now()),
    persistentCacheKiller,
    isRelativeUrl: (text: string) => !toUrl(text) && !isExternalUrl(text),
  },
  validationUtils: { isValidUrl },
  cookieUtils: {
    parseCookieString,
    // Looks at own names only, so asking for a cookie called constructor doesn't return an
    // inherited function.
    getCookie: (name: string) => ownValue(parseCookieString(document.cookie), name),
    // Turns the positional arguments into options and leaves out those that weren't given. A
    // lifetime of 0 or isSecure as false is still passed on.
    setCookie: (name: string, value: string, lifetime?: number, domain?: string, path?: string, isSecure?: boolean) =>
      writeCookie(document, name, value, pickBy({ lifetime, domain, path, isSecure }, isGiven)),
    deleteCookie: (name: string, domain: string) => deleteCookie(document, name, domain),
  },
  objectUtils: {
    cloneDeep,
    resolvePath: valueAt,
    setInPath: write,
    // Writes an empty record only where the value is undefined. Anything else stays, even null,
    // and the result is then false.
    ensurePath: (root: object, path: Path): unknown => valueAt(root, path) === undefined && write(root, path, {}),
    filter: recordsIn,
  },
  ...pageTools,
  renderDoneMixin,
  anchorTagsGenerator: {
    // An empty list is respected and means no patterns. Only null or undefined brings in the
    // default ones for the device.
    getIncludedPatterns: (patterns: readonly Pattern[] | null | undefined, isMobile: boolean): readonly Pattern[] =>
      patterns ?? getIncludedPatterns(isMobile),
    generateAnchorsInHtml,
  },
  stringUtils: {
    startsWith: (text: string, prefix: string) => text.startsWith(prefix),
    isTrue: (value: unknown) => value === true || value === 'true',
  },
  guidUtils: {
    // The number comes from a counter in memory, so such an id is unique only until the page is
    // loaded again.
    getUniqueId: (prefix = '') => uniqueId(prefix),
    getGUID: (): string => newId(),
    /** The same text always gives the same id. */
    nameUUIDFromString: (text: string): string =>
      hexSha256(text).replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12}).*/, '$1-$2-5$3-a$4-$5'),
  },
  mediaConsts,
  containerBackgroundUtils,
  matrixScalingCalculations: { ...matrixScalingCalculations, ...galleriesCommonLayout },
  galleriesCommonLayout,
  matrixCalculations: {
    /** The picture fills the item, and is cut where it is longer. */
    getImageStyle: (itemHeight: number, itemWidth: number, height: number, width: number) => {
      // The larger ratio makes the picture cover the item in both directions. For an item 100 high
      // and 200 wide and a picture of 100 by 100, the scale is 2: the picture becomes 200 by 200,
      // marginTop is -50 and marginLeft 0, so it is cut equally at top and bottom.
      const scale = Math.max(itemHeight / height, itemWidth / width)
      return {
        width: width * scale,
        height: height * scale,
        marginTop: (itemHeight - height * scale) / 2,
        marginLeft: (itemWidth - width * scale) / 2,
      }
    },
    // Only the width is taken from the result. The height of 0 and the single row merely complete
    // the arguments.
    getItemWidth: (margin: number, columns: number, width: number, widthDiff = 0) =>
      getItemSize({ width, height: 0 }, { margin, columns, widthDiff, rows: 1 }).width,
    getItemHeight: (margin: number, height: number, rows: number, heightDiff = 0) =>
      getItemHeight(height, { margin, rows, heightDiff }),
    getItemPosition: (index: number, width: number, height: number, margin: number, columns: number) =>
      getItemPosition(index, { width, height }, { margin, columns }),
    // Seven items in three columns need three rows, as a row begun counts in full. The result
    // never exceeds the given maximum.
    getAvailableRowsNumber: (most: number, columns: number, count: number) =>
      Math.min(most, Math.ceil(count / columns)),
  },
  dataUtils: {
    // The first list that exists wins, and mobileComponents is considered on mobile only. An empty
    // list exists as well, so it is returned instead of the next one.
    getChildrenData: (
      {
        mobileComponents,
        components,
        children,
      }: { mobileComponents?: unknown; components?: unknown; children?: unknown },
      isMobile?: boolean,
    ) => (isMobile && mobileComponents) || components || children || [],
    findCompInStructure,
  },
  parseValueByPropertyType,
  blogAppPartNames,
  errorPages: { ...errorPages, IDS: errorPages },
  timersMixins: { timeoutsMixin, intervalsMixin },
  /** Whether each page keeps its own styles. */
  isMoveStyleExperimentOpen: (site?: { getMasterPageStyleSettings?(): { stylesPerPage?: number } }): boolean =>
    site?.getMasterPageStyleSettings?.().stylesPerPage === STYLES_PER_PAGE_VER,
  StoreNew: Map,
  biLoggerSanitizer: { sanitizePII: reportableText },
  siteConstants: {
    DEFAULT_PAGE_URI_SEO,
    errorPages,
    FREE_DOMAIN: {
      VIDEZIZ: settings.freeSiteDomain,
      BRAMLO: settings.responsiveFreeDomain,
      QUV: settings.mainSiteDomain,
    },
    GLOBAL_IMAGE_QUALITY: 'IMAGE_QUALITY',
    GLOBAL_IMAGE_QUALITY_PROPERTIES: ['quality', 'unsharpMask'],
    ACTION_TYPES: {
      SYNC_VALIDATION_DATA: 'syncValidationData',
      SET_CUSTOM_VALIDITY: 'setCustomValidity',
      UPDATE_VALIDITY_INDICATION: 'updateValidityIndication',
      IMAGE_CHANGED: 'imageChanged',
      ITEM_CLICKED: 'itemClicked',
      IMAGE_EXPANDED: 'imageExpanded',
    },
    COMP_SIZE: { MIN_WIDTH: SMALLEST, MIN_HEIGHT: SMALLEST, MAX_WIDTH: LARGEST, MAX_HEIGHT: LARGEST },
    LAYOUT_MECHANISMS: { ANCHORS: 'anchors', MESH: 'mesh' },
    URL_FORMATS: { SLASH: 'slash', HASH_BANG: 'hashBang' },
    VIEW_MODES,
    SAME_PAGE_SCROLL_ANCHORS: { SCROLL_TO_TOP: 'SCROLL_TO_TOP', SCROLL_TO_BOTTOM: 'SCROLL_TO_BOTTOM' },
    PAGE_ANCHORS: {
      TOP_ANCHOR_ID: 'SCROLL_TO_TOP',
      BOTTOM_ANCHOR_ID: 'SCROLL_TO_BOTTOM',
      TOP_ANCHOR_COMP_ID: 'PAGE_TOP_ANCHOR',
      BOTTOM_ANCHOR_COMP_ID: 'PAGE_BOTTOM_ANCHOR',
    },
    COMP_MODES_TYPES: {
      DEFAULT: 'DEFAULT',
      HOVER: 'HOVER',
      SCROLL: 'SCROLL',
      WIDTH: 'WIDTH',
      APPLICATIVE: 'APPLICATIVE',
    },
  },
  svgUtils: {
    svgIdToUrl: svg.svgIdToUrl,
    SVG_ROOT,
    SVG_STORES: { CONTENT: 'content', INFO: 'info', BOX_BOUNDARIES: 'boxBoundaries' },
    SVG_TYPES: { SHAPE: 'shape', UGC: 'ugc' },
    EMPTY_SHAPE: svg.EMPTY_SHAPE,
    EMPTY_SVG_ID: 'empty',
    svgStringToStoreData,
    sanitizeSVG,
  },
  cssUtils: { normalizeColorStr, getColorsCssString: themeColorsCss },
  fonts: {
    ...fontUtils,
    getFontsMetaData: () => fontsMetaData,
    // A family used several times in the markup is listed once, in the order of its first use.
    // With onlyUploaded, the other families are left out.
    collectFontsFromTextDataArray: (markup: string, { onlyUploaded }: { onlyUploaded?: boolean } = {}): string[] =>
      [...new Set(familiesIn({ text: markup }))].filter(family => !onlyUploaded || fonts.isUploadedFontFamily(family)),
    // The reference is first resolved among the theme's fonts, and the family is then read from
    // the resulting font.
    getFontFamilyByStyleId: ({ font }: { font?: string[] }, reference: string) =>
      fonts.getFontFamily(fonts.resolveFont(reference, font)),
    isUploadedFontFamily: fonts.isUploadedFontFamily,
    getShortUploadedFontFamily: fonts.getShortUploadedFontFamily,
    getUploadedFontFaceStyles: fonts.getUploadedFontFaceStyles,
  },
  xssUtils: { filterHtmlString },
  hashUtils: { SHA256: { b64_sha256: base64Sha256, hex_sha256: hexSha256 } },
  imageClient,
  imageUtils: {
    // Packages still pass a client as the first argument, which isn't used. Of the current address
    // only the query is handed on, and the address itself may be null.
    getImageComputedProperties: (
      _client: unknown,
      request: ImageRequest,
      getMediaFullStaticUrl: (path: string) => string,
      currentUrl: { query?: Record<string, string> } | null | undefined,
      devicePixelRatio: number,
      tag: HtmlTag,
    ) =>
      getImageComputedProperties(request, { getMediaFullStaticUrl, devicePixelRatio, query: currentUrl?.query }, tag),
    getContainerSize: (_client: unknown, box: Size, picture: Size, mode: FittingType) =>
      getContainerSize(box, picture, mode),
    // Offers a promise as two callbacks. onError hears of a failed measurement only, not of an
    // error that onSuccess throws, because both are given to the same then. If it is omitted,
    // failures pass silently.
    getImageMeanBrightness: (
      address: string,
      _size: unknown,
      onSuccess: (brightness: number, alpha: number) => void,
      onError: (error: unknown) => void = () => {},
    ): void =>
      void meanBrightness(document, address).then(({ brightness, alpha }) => onSuccess(brightness, alpha), onError),
  },
  svgFilters: { getFilter, getProperties, getShadow, isFilterExists },
  svgMask: { getMask, getCSSMask },
  /** A separate document for parsing markup. Scripts don't run in it, and pictures don't load. */
  fragment: {
    // As a getter, it creates nothing until a package reads it. Spreading the shared utilities
    // copies just the reference to fragment and doesn't trigger it.
    get document() {
      // Every caller gets the same document, so nodes that one of them leaves attached are there
      // for the next.
      return (inertDocument ??= document.implementation.createHTMLDocument(''))
    },
  },
}

/** Whether a version is at least the other one. Parts that are missing count as 0: 1.2 is less than 1.2.1. */
function versionGreaterEqual(version = '', other: string): boolean {
  // Parts are compared as numbers, so 1.10 is newer than 1.9, which a comparison of texts would
  // get wrong. A part that doesn't start with a digit counts as 0, and so does an undefined
  // version.
  const [has, wants] = [version, other].map(text => text.split('.').map(part => Number.parseInt(part, 10) || 0))
  // Walks the longer list, so that extra parts on either side are compared too.
  const longer = has!.length > wants!.length ? has! : wants!
  const differences = longer.map((_, index) => (has![index] ?? 0) - (wants![index] ?? 0))
  // The first difference that isn't 0 decides. For 1.3.0 against 1.2.9 the differences are 0, 1
  // and -9, so the answer is true. Equal versions have none, and 0 stands in, which also gives
  // true.
  return (differences.find(Boolean) ?? 0) >= 0
}

/**
 * These are spread after the shared helpers and warmupUtils in createCoreUtils, so they replace
 * groups of the same name as a whole. A group such as svg is not merged with an earlier one.
 */
const own = {
  svg: { createSvgFetchRequest, svgStringToStoreData },
  media: {
    // Takes the record that packages pass and hands on its scriptsDomainUrl alone, which may be
    // undefined.
    getMediaUrl: ({ scriptsDomainUrl }: { scriptsDomainUrl?: string }, path: string) =>
      fonts.getMediaUrl(scriptsDomainUrl, path),
  },
  filterHtmlString,
  dorvoTypes,
  propsSelectorsUtils,
  staticValue,
  colorParser: { isThemeColor, getColor, getHexColor, getColorValue },
  fontUtils,
  versionUtils: { versionGreaterEqual },
}

/** Creates the module "coreUtils". If several records have the same key, the later one counts. */
export const createCoreUtils = <W extends object, M extends object>(warmupUtils: W, more: M) => ({
  ...sharedUtilities,
  ...warmupUtils,
  Store: Map,
  componentUtils: {},
  ...own,
  ...more,
})
