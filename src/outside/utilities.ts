// Offers our helpers to external packages, under the names and with the arguments that these packages expect. Our own
// code imports the helpers directly.
import { cloneDeep } from 'es-toolkit'
import { uniqueId } from 'es-toolkit/compat'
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
import { getColor, getColorValue, getHexColor, isThemeColor, normalizeColorStr } from '../helpers/look/colors'
import { fontsMetaData } from '../helpers/look/fontList'
import * as fonts from '../helpers/look/fonts'
import { base64Sha256 } from '../helpers/look/styleId'
import { getCSSMask } from '../helpers/markup/cssMask'
import { filterHtml, type HtmlFilterOptions } from '../helpers/markup/html'
import * as readShape from '../helpers/markup/readShape'
import * as svg from '../helpers/markup/svg'
import { getFilter, getProperties, isFilterExists } from '../helpers/markup/svgFilters'
import { getMask } from '../helpers/markup/svgMask'
import { getShadow } from '../helpers/markup/svgShadow'
import {
  type FittingType,
  getContainerSize,
  getImageComputedProperties,
  type HtmlTag,
  type ImageRequest,
  imageClient,
  type Size,
} from '../helpers/pictures'
import { meetsVersion } from '../helpers/visitor/browser'
import { deleteCookie, parseCookieString } from '../helpers/visitor/cookies'
import { VIEW_MODES } from './dataAccess'
import { fontUtils } from './fontUtils'
import { findCompInStructure } from './layoutHelpers'
import { dorvoTypes, propsSelectorsUtils, staticValue } from './propTypes'
import { createSvgFetchRequest, SVG_ROOT } from './svgRequests'

/** Always returns a text, because external packages also pass other values. */
const filterHtmlString = (markup: unknown, options?: HtmlFilterOptions): string =>
  filterHtml(String(markup ?? ''), options)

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
    isRelativeUrl: (text: string) => !toUrl(text) && !isExternalUrl(text),
  },
  validationUtils: { isValidUrl },
  cookieUtils: {
    parseCookieString,
    deleteCookie: (name: string, domain: string) => deleteCookie(document, name, domain),
  },
  objectUtils: { cloneDeep },
  stringUtils: {
    startsWith: (text: string, prefix: string) => text.startsWith(prefix),
    isTrue: (value: unknown) => value === true || value === 'true',
  },
  guidUtils: { getUniqueId: (prefix = '') => uniqueId(prefix) },
  matrixCalculations: {
    getItemWidth: (margin: number, columns: number, width: number, widthDiff = 0) =>
      getItemSize({ width, height: 0 }, { margin, columns, widthDiff, rows: 1 }).width,
    getItemHeight: (margin: number, height: number, rows: number, heightDiff = 0) =>
      getItemHeight(height, { margin, rows, heightDiff }),
    getItemPosition: (index: number, width: number, height: number, margin: number, columns: number) =>
      getItemPosition(index, { width, height }, { margin, columns }),
    getAvailableRowsNumber: (most: number, columns: number, count: number) =>
      Math.min(most, Math.ceil(count / columns)),
  },
  dataUtils: {
    getChildrenData: ({ mobileComponents, components, children }: Record<string, unknown>, isMobile?: boolean) =>
      (isMobile && mobileComponents) || components || children || [],
    findCompInStructure,
  },
  siteConstants: {
    LAYOUT_MECHANISMS: { ANCHORS: 'anchors', MESH: 'mesh' },
    URL_FORMATS: { SLASH: 'slash', HASH_BANG: 'hashBang' },
    VIEW_MODES,
    SAME_PAGE_SCROLL_ANCHORS: { SCROLL_TO_TOP: 'SCROLL_TO_TOP', SCROLL_TO_BOTTOM: 'SCROLL_TO_BOTTOM' },
    PAGE_ANCHORS: {
      TOP_ANCHOR_ID: 'SCROLL_TO_TOP',
      BOTTOM_ANCHOR_ID: 'SCROLL_TO_BOTTOM',
      TOP_ANCHOR_COMP_ID: 'PAGE_TOP_ANCHOR',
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
  },
  cssUtils: { normalizeColorStr },
  fonts: {
    ...fontUtils,
    getFontsMetaData: () => fontsMetaData,
    getFontFamilyByStyleId: ({ font }: { font?: string[] }, reference: string) =>
      fonts.getFontFamily(fonts.resolveFont(reference, font)),
    isUploadedFontFamily: fonts.isUploadedFontFamily,
    getShortUploadedFontFamily: fonts.getShortUploadedFontFamily,
    getUploadedFontFaceStyles: fonts.getUploadedFontFaceStyles,
  },
  xssUtils: { filterHtmlString },
  hashUtils: { SHA256: { b64_sha256: base64Sha256 } },
  imageClient,
  imageUtils: {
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
  },
  svgFilters: { getFilter, getProperties, getShadow, isFilterExists },
  svgMask: { getMask, getCSSMask },
  /** A separate document for parsing markup. Scripts don't run in it, and pictures don't load. */
  fragment: {
    get document() {
      return (inertDocument ??= document.implementation.createHTMLDocument(''))
    },
  },
}

const own = {
  svg: { createSvgFetchRequest, svgStringToStoreData: readShape.svgStringToStoreData },
  media: {
    getMediaUrl: ({ scriptsDomainUrl }: { scriptsDomainUrl?: string }, path: string) =>
      fonts.getMediaUrl(scriptsDomainUrl, path),
  },
  filterHtmlString,
  dorvoTypes,
  propsSelectorsUtils,
  staticValue,
  colorParser: { isThemeColor, getColor, getHexColor, getColorValue },
  fontUtils,
  versionUtils: { versionGreaterEqual: meetsVersion },
}

/** Creates the module "coreUtils". If several records have the same key, the later one counts. */
export const createCoreUtils = <W extends object, M extends object>(warmupUtils: W, more: M) => ({
  ...sharedUtilities,
  ...warmupUtils,
  ...own,
  ...more,
})
