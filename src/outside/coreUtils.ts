// The module "coreUtils" for external packages. It offers our functions under the names and with the arguments that
// these packages expect.
import {
  getDocumentLink,
  getEmailLink,
  getLoginLink,
  getPhoneLink,
  getWhatsAppLink,
} from '../helpers/addresses/linkAddresses'
import { renderImageZoomLink, renderLink, renderPageLink, SAME_PAGE_SCROLL_ANCHORS } from '../helpers/addresses/links'
import * as renderedLinks from '../helpers/addresses/renderedLinks'
import { scriptOverrides } from '../helpers/addresses/scriptOverrides'
import type { PageItem, ResolvedSiteData } from '../helpers/addresses/site'
import { getDropDownWidthIfOk } from '../helpers/look/menuRow'
import { convertFontSizeToMobile } from '../helpers/look/mobileFonts'
import { own } from '../helpers/records'
import { settings } from '../helpers/settings'
import * as visitor from '../helpers/visitor/languages'
import { isFacebookApp, isIOS, logout, visitorLanguage } from '../helpers/visitor/visitorLanguage'
import type { DataItem, NavigationInfo, ParsedUrl } from '../page/records'
import { type AnySite, getResolvedSiteData } from './addresses'
import {
  getComponentsAnchorsMetaData,
  layoutAnchors,
  masterPageLayoutUtils,
  originalValuesMapGenerator,
} from './anchors'
import { animationsService } from './animationsService'
import { createBehaviorServices, triggerTypesConsts } from './behaviorServices'
import { componentPackages } from './componentPackages'
import { countryCodes } from './countries'
import {
  createFullToDisplayedJson,
  createJsonUpdaterRegistrar,
  structureDimensions,
  stubPageUtil,
} from './displayedStructure'
import { fullStory, lumbraAnalytics, quvappsClassicsLogger, ravenUtils, storageBridgeWrapper } from './integrations'
import * as navigation from './linkNavigation'
import { modesUtils } from './modes'
import { scrollAnchors } from './scrollAnchors'
import * as menus from './siteMenu'
import { externalScriptRegistery, fileUploadManager, socialCounterDatabaseAPI, socialShareHandler } from './social'
import { registerPlugins } from './structurePlugins'
import { collectStylesOfDrawing, createComponentVisibility, createStyleCollector, renderUtils } from './structureTools'
import { createTranslationsLoader } from './translationsLoader'
import { createCoreUtils } from './utilities'
import { warmupUtils as utilities } from './warmupUtils'
import { mediaZoomCalculations } from './zoomCalculations'

const linkTypes = {
  PAGE_LINK: 'PageLink',
  EXTERNAL_LINK: 'ExternalLink',
  ANCHOR_LINK: 'AnchorLink',
  LOGIN_TO_QUV_LINK: 'LoginToQuvLink',
  EMAIL_LINK: 'EmailLink',
  PHONE_LINK: 'PhoneLink',
  WHATSAPP_LINK: 'WhatsAppLink',
  DOCUMENT_LINK: 'DocumentLink',
  SWITCH_MOBILE_VIEW_MODE: 'SwitchMobileViewMode',
  DYNAMIC_PAGE_LINK: 'DynamicPageLink',
  ADDRESS_LINK: 'AddressLink',
} as const

type Id = string | null
const linkRenderer = {
  ...renderedLinks,
  SAME_PAGE_SCROLL_ANCHORS,
  isExternalLink: (site: AnySite, address: string | undefined) =>
    renderedLinks.isExternalLink(getResolvedSiteData(site), address),
  renderLink: (link: DataItem | undefined, site: AnySite, root: NavigationInfo | undefined) =>
    link ? renderLink(link, getResolvedSiteData(site), root) : {},
  renderPageLink: (page: PageItem, site: AnySite) => renderPageLink(page, getResolvedSiteData(site)),
  renderImageZoomLink: (
    site: AnySite,
    info: NavigationInfo,
    image: { id: string; title?: string },
    galleryId?: Id,
    propertyQuery?: Id,
    galleryCompId?: Id,
  ) => renderImageZoomLink(getResolvedSiteData(site), info, image, { galleryId, propertyQuery, galleryCompId }),
  CONSTS: { LOGIN_TO_QUV_URL: settings.signInPage },
}

type OnError = (failure: { error: { message: string } }) => void
const linkUtils = {
  getDocumentLink,
  getEmailLink,
  getLoginLink,
  getPhoneLink,
  getWhatsAppLink,
  getRelevantLinkDataFromMenuItem: navigation.getRelevantLinkDataFromMenuItem,
  navigateToLink: (site: navigation.SiteNavigation, link: DataItem | undefined, onError?: OnError) =>
    navigation.navigateToLink(site, link, { window, onError }),
  navigateToPage: (
    site: navigation.SiteNavigation,
    pageId: string,
    pageIds: readonly string[] | undefined,
    noTransition: boolean,
    anchorData?: string,
    onComplete?: () => void,
    onError?: OnError,
  ) =>
    navigation.navigateToPage(site, pageId, {
      pageIds,
      noTransition,
      anchorData,
      onError,
      ...(onComplete && { onComplete }),
    }),
}

type Menu = menus.MenuSite
type Entries = Parameters<typeof menus.getMenuItems>[0]
const menuUtils = {
  getSiteMenu: (site: Menu, withoutRender?: boolean, root?: NavigationInfo, includesHidden?: boolean) =>
    menus.getSiteMenu(site, { root, includesHidden, rendersLinks: !withoutRender }),
  getSiteMenuWithRender: (site: Menu, root: NavigationInfo, includesHidden?: boolean) =>
    menus.getSiteMenu(site, { root, includesHidden, rendersLinks: true }),
  getSiteMenuWithoutRenderedLinks: (site: Menu, includesHidden?: boolean) =>
    menus.getSiteMenu(site, { includesHidden }),
  getMenuById: (id: string, site: Menu, withoutRender?: boolean, root?: NavigationInfo, includesHidden?: boolean) =>
    menus.getMenuById(id, site, { root, includesHidden, rendersLinks: !withoutRender }),
  getMenuItems: (
    items: Entries,
    site: Menu,
    rendersLinks?: boolean,
    root?: NavigationInfo,
    includesHidden?: boolean,
    resolved?: ResolvedSiteData,
  ) => menus.getMenuItems(items, site, { root, includesHidden, rendersLinks }, resolved),
  getDropDownWidthIfOk(
    menuWidth: number,
    sameWidth: boolean,
    stretch: boolean,
    widths: number[],
    margin: number,
    maxWidth: number,
    marginForAll: boolean,
    { left = 0, right = 0 }: { left?: number; right?: number } = {},
  ): number[] | null {
    // External packages read the result from the list that they passed, so we change that list itself.
    if (sameWidth) widths.fill(maxWidth)
    const options = { menuWidth, sameWidth, stretch, margin, marginForAll, extra: left + right }
    return getDropDownWidthIfOk(widths, maxWidth, options) ?? null
  },
  getMaxWidth: (widths: number[]) => Math.max(...widths),
  getMinWidth: (widths: number[]) => (widths.length ? Math.min(...widths) : undefined),
  removeAllElementsWithWidthZero: (widths: number[]) => widths.filter(width => width !== 0),
  getActiveAnchorInPage: menus.getActiveAnchorInPage,
  shouldHighlightAnchorInPage: (site: { browserFlags(): { highlightAnchorsInMenu?: boolean } }) =>
    site.browserFlags().highlightAnchorsInMenu,
}

interface VisitorSite {
  requestModel: { cookie?: string }
  currentUrl: ParsedUrl
  getUserLanguageFromModel(): string | undefined
}
const getLanguage = (cookies: string | undefined, currentUrl: ParsedUrl, userLanguage?: string): string =>
  visitorLanguage({ cookies, currentUrl, userLanguage, navigator })
const quvUserApi = {
  getUsername: ({ requestModel }: VisitorSite) => visitor.visitorIdentity(requestModel.cookie)?.userName ?? null,
  getLanguage,
  getLanguageFromSiteData: (site: VisitorSite) =>
    getLanguage(site.requestModel.cookie, site.currentUrl, site.getUserLanguageFromModel()),
  isSessionValid: visitor.isSessionValid,
  logout({ requestModel }: VisitorSite): void {
    logout(document)
    requestModel.cookie = document.cookie
  },
  getLanguages: () => visitor.viewerLanguages,
  getLangDirection: visitor.languageDirection,
}
const browserUtils = { isFacebookApp: () => isFacebookApp(navigator), isIOS: () => isIOS(navigator) }

type Query = Record<string, string>
const overrides = (text: string | undefined, base?: string) => scriptOverrides(text, [base], console.debug)
const overrideFor = (id: string, text: string | undefined, base?: string) => own(overrides(text, base), id)
const scriptsOverridesService = {
  getControllersOverride: ({ controllersUrlOverride }: Query) => controllersUrlOverride,
  getWidgetsOverride: ({ widgetsUrlOverride }: Query) => widgetsUrlOverride,
  getUrlOverrideForWidget: overrideFor,
  getUrlOverrideForControllerScript: overrideFor,
  getValidScriptOverrides: overrides,
}

const jsonUpdaterRegistrar = createJsonUpdaterRegistrar(utilities.sessionFreezer.freeze)
registerPlugins(jsonUpdaterRegistrar, overrideFor)

const styleCollector = createStyleCollector(utilities.sessionFreezer.freeze)
for (const name of ['svgshape.SvgShape', 'PopupCloseIconButton'])
  styleCollector.registerClassBasedStyleCollector(`wysiwyg.viewer.components.${name}`, collectStylesOfDrawing)

/** The sizes of texts on phones, and the page with all components in each other. */
const mobileUtils = {
  getMobileFontSize: (size: number) => convertFontSizeToMobile(size, 1),
  convertFontSizeToMobile,
  getMinFontSize: () => 12,
  buildDeepStructure: utilities.flatStructureUtil.buildDeepStructure,
}

export const warmupUtils = { ...utilities, warmupMenuUtils: menuUtils }
export const coreUtils = createCoreUtils(warmupUtils, {
  linkTypes,
  linkRenderer,
  linkUtils,
  menuUtils,
  quvUserApi,
  browserUtils,
  scriptsOverridesService,
  mediaZoomCalculations,
  ...createBehaviorServices(utilities.sessionFreezer.freeze),
  triggerTypesConsts,
  animationsService,
  scrollAnchors,
  jsonUpdaterRegistrar,
  fullToDisplayedJson: createFullToDisplayedJson(jsonUpdaterRegistrar),
  structureDimensions,
  mobileUtils,
  layoutAnchors,
  masterPageLayoutUtils,
  originalValuesMapGenerator,
  getComponentsAnchorsMetaData,
  styleCollector,
  componentVisibility: createComponentVisibility(),
  renderUtils,
  countryCodes,
  ...componentPackages,
  ...{ socialShareHandler, socialCounterDatabaseAPI, fileUploadManager, externalScriptRegistery },
  stubPageUtil,
  modesUtils,
  translationsLoader: createTranslationsLoader(utilities.ajaxLibrary.ajax),
  quvappsClassicsLogger,
  integrations: { ravenUtils, lumbraAnalytics, fullStory, storageBridgeWrapper },
})
