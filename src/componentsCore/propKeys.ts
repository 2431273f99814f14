// The prop keys of everyday components and popups. A component never reads the site's state itself: its `propTypes`
// name keys of this tree, and the view model computes exactly those.
//
//   propTypes: { compData: keys.Component.compData, isMobileView: keys.isMobileView }
//
// Each key has the type of its value, which the rows of the view model must match. All other keys have the types of
// their rows: see `keys.ts`.
import type { VNode } from 'preact'
import type { Layers } from '../components/containers/layered'
import type { PopupAlignment } from '../components/containers/Page'
import type { PreMeasureParams } from '../components/media/imageElements'
import type { PopupPage } from '../features/popups/popupPage'
import type { RenderedLink } from '../helpers/addresses/links'
import type { ResolvedSiteData } from '../helpers/addresses/site'
import type { ImpliedLink } from '../helpers/markup/impliedLinks'
import type { Style } from '../layout/baseStyle'
import type {
  ComponentLayout,
  DataItem,
  NavigationInfo,
  NavigationInfos,
  ParsedUrl,
  SiteLanguage,
  StructureNode,
} from '../page/records'
import type { Style as StyleItem } from './compStyles'
import { createPropKeys, flag, number, of, text, type ValuesById } from './createPropKeys'
import type { ContentArea, MeshRenderer } from './inlineContent'
import type { MenuItem } from './mixins/menuItems'
import type {
  Action,
  AnchorEvents,
  ById,
  ChangeItem,
  ColumnData,
  FillDesign,
  MeshParams,
  ScrollEvents,
  SiteBackgroundData,
  SwitchMode,
} from './propValues'
import type { CompRegistrarRuntimeState } from './registrar'
import type { ThemeData } from './skin-utils/compile'

/**
 * Declares the tree of keys through which components ask for values, and derives `PropValues` from
 * it. The constants up here are value types that several keys share, while types needed once are
 * written in place in the tree. A type given to `of` exists only for the compiler, so a wrong one
 * shows up in type checks and not while the page runs. This one is for texts that can be absent,
 * such as `currentPopupId` or `Component.skin`. Readers must handle null, which keys declared with
 * plain `text` don't have.
 */
const textOrNull = of<string | null>()
/**
 * Lists are readonly, so a component that wants another order or more entries has to copy them
 * first. `Fonts.fontsMap` is such a list too, although `fontGetter` reads it by a slot taken from
 * a text, which is why it needs a cast there.
 */
const texts = of<readonly string[]>()
/**
 * Shared by `compData`, `compDesign` and `theme`. Each can be null on its own, so a component with
 * data may still lack a design or a theme. `getStyleData` in the skin mixin therefore reads the
 * theme with optional chaining and falls back to an empty style.
 */
const dataItem = of<DataItem | null>()
/**
 * A single link, or null if there is none. It serves `SiteButton.link` and `WPhoto.Link`, whose
 * names differ in case, so a key can't be copied from one to the other. The links of a rich text
 * are a record by id instead.
 */
const link = of<RenderedLink | null>()
/**
 * For functions that take nothing and whose result nobody should use. The value of the prop is the
 * function itself, so reading the prop does nothing until it is called.
 */
const action = of<() => void>()
/**
 * For calls about one thing, named by its id. The type accepts any text, so the compiler won't
 * notice if the id of a page is given where that of a component belongs, as in `markVisitedPage`
 * and `removeCompState`.
 */
const actionById = of<(id: string) => void>()
/**
 * Unlike a `flag`, the answer comes from a call. The two kinds stand side by side in `Device`:
 * `isTouchDevice` is a boolean, but `isTabletDevice` must be called, since the function itself
 * counts as true in a condition.
 */
const question = of<() => boolean>()

/**
 * The mark in front of the call lets a bundler drop the tree where nothing uses it, so the call
 * must have no side effects that others rely on. `PropValues` is computed from this constant: a
 * key that is added, renamed or given another type here changes that interface too. Absence isn't
 * expressed in one way throughout. Many keys use null, but `layers`, `popupLook` and
 * `notFoundPage` use undefined, so a strict comparison has to match the key. For
 * `compFactoryRuntimeState`, null is a useful value, because the registrar then takes its shared
 * state.
 */
export const everydayKeys = /* @__PURE__ */ createPropKeys({
  isMobileView: flag,
  isVisualFocusEnabled: flag,
  isDebugMode: flag,
  isQAMode: flag,
  isPreviewMode: flag,
  isCurrentPageLandingPage: flag,
  currentPopupId: textOrNull,
  siteWidth: number,
  pageMinHeightDefault: number,
  currentUrl: of<ParsedUrl>(),
  compFactoryRuntimeState: of<CompRegistrarRuntimeState | null>(),
  isExperimentOpen: of<(name: string) => boolean>(),
  setCustomClickOccurred: action,
  resetCustomClickOccurred: action,
  Component: {
    id: text,
    rootId: textOrNull,
    styleId: textOrNull,
    skin: textOrNull,
    currentUrlPageId: textOrNull,
    isParentRefComponent: flag,
    isCollapsed: flag,
    isHorizontallyDocked: flag,
    renderFixedPosition: flag,
    shouldHideAnimatable: flag,
    rotationInDegrees: number,
    scale: number,
    compData: dataItem,
    compDesign: dataItem,
    theme: dataItem,
    compProp: of<ById<any>>(),
    structure: of<StructureNode>(),
    style: of<Style>(),
    meshParams: of<MeshParams | null>(),
    childrenLayout: of<ById<ComponentLayout>>(),
    fixedChildrenIDs: texts,
    pinnedChildrenIDs: of<ById<boolean>>(),
    compActions: of<ById<Action>>(),
    compBehaviors: of<readonly object[]>(),
    rootNavigationInfo: of<NavigationInfo | null>(),
    getStyleData: of<(styleId: string, skin?: string) => StyleItem | undefined>(),
  },
  RendererModel: {
    isResponsive: flag,
    multilingual: {
      currentLanguage: of<SiteLanguage | null>(),
      languages: of<readonly SiteLanguage[]>(),
      setCurrentLanguageCode: of<(code: string) => void>(),
    },
  },
  Modes: {
    activateModeById: of<SwitchMode>(),
    deactivateModeById: of<SwitchMode>(),
    switchModesByIds: of<SwitchMode>(),
  },
  Scrollable: {
    registerToInnerScroll: of<(id: string, selector: string) => void>(),
    unregisterInnerScroll: actionById,
  },
  SiteAspects: { windowScrollEvent: of<ScrollEvents>(), anchorChangeEvent: of<AnchorEvents>() },
  Media: {
    shouldRenderSrc: flag,
    imageUrlPreMeasureParams: of<PreMeasureParams>(),
    backgroundVideo: of<VNode | null>(),
    windowEffect: of<string>(),
    SiteBackground: { data: of<SiteBackgroundData>() },
    Popup: { data: of<FillDesign | null>() },
  },
  Fonts: { fontsMap: texts },
  Theme: { colors: texts, colorsMap: texts, THEME_DATA: of<Partial<ThemeData>>() },
  CompDesign: { containerStyle: of<Style>() },
  ColumnsContainer: { childrenData: of<ById<ColumnData>>() },
  Container: { defaultBackgroundStyle: of<object>(), defaultContentArea: of<ContentArea>() },
  RefComponent: { refCompChildType: textOrNull },
  Behaviors: { handleAction: of<(action: Action, event: object) => void>() },
  Layout: {
    shouldRenderOverflowWrapper: flag,
    isMeshLayoutMechanism: flag,
    layoutContainerClassName: text,
    layoutContainerOverflowWrapperClassName: text,
    layoutComponentClassName: text,
    registerReLayoutPending: actionById,
    renderMeshChildren: of<MeshRenderer | undefined>(),
    layers: of<Layers | undefined>(),
    registerLayoutFunc: of<(root: HTMLElement, measure: (root: HTMLElement) => void) => void>(),
  },
  Utils: {
    logger: of<{ error(message: string, ...details: unknown[]): void } | null>(),
    logging: { performance: { now: of<() => number>() } },
  },
  Device: { isTouchDevice: flag, isMobileDevice: flag, isTabletDevice: question, devicePixelRatio: number },
  Mobile: {
    siteZoomRatio: number,
    invertedZoomRatio: number,
    orientationZoomFix: number,
    mobileZoom: of<number | null>(),
  },
  RenderFlags: {
    hideSiteBackground: flag,
    isExternalNavigationAllowed: flag,
    isPlayingAllowed: flag,
    shouldResetComponent: flag,
    componentPreviewState: textOrNull,
    componentViewMode: text,
  },
  RenderRealtimeConfig: { previewTooltipCallback: of<(place: DOMRect, textKey: string) => void>() },
  ServiceTopology: {
    staticMediaUrl: text,
    getMediaFullStaticUrl: of<(path: string) => string>(),
    scriptsLocationMap: of<ById<string>>(),
  },
  BrowserFlags: { cssFiltersSupported: flag, fixedSiteBackground: flag, highlightAnchorsInMenu: question },
  Images: { onImageUnmount: actionById },
  DAL: {
    setCompData: of<ChangeItem>(),
    setCompProps: of<ChangeItem>(),
    removeCompState: actionById,
    setCompState: of<(id: string, state: unknown) => void>(),
  },
  SiteButton: { link, impliedLink: of<ImpliedLink | null>(), labelRoom: of<number | string>() },
  WPhoto: { Link: link },
  WRichText: { Links: of<ById<RenderedLink> | null>() },
  Link: { renderInfo: of<ResolvedSiteData>() },
  VectorImage: { svgStringFromCropData: textOrNull, legacySvgString: textOrNull },
  QuvAds: { quvTopAdsHeight: number },
  Navigation: { navigateToRenderedLink: of<(link: unknown) => unknown>() },
  Menu: { menuItems: of<readonly MenuItem[]>() },
  popupPage: { close: action },
  FeskPageHOC: { key: text },
  Page: {
    isPopupPage: flag,
    markVisitedPage: actionById,
    popupAlignment: of<PopupAlignment | null>(),
    popupLook: of<((page: PopupPage) => object) | undefined>(),
    pageComponentTypes: of<ById<string | null | undefined>>(),
  },
  Accessibility: { getTranslatedAriaLabel: of<(namespace: string, key: string, fallback: string) => string>() },
  Variants: { activeVariant: of<unknown>() },
  Responsive: { componentStyleBreakpointsData: of<ById<object>>() },
  HeaderContainer: { isAfterScroll: flag },
  FeskSite: {
    isVidEziz: flag,
    shouldShowAllFeskSiteContainerChildren: flag,
    getCustomClickOccurred: question,
    navigateTo: of<(link: object) => void>(),
    navigateToLanguage: of<(languageCode: string, link?: string) => void>(),
    notFoundPage: of<string | undefined>(),
    parseNavInfo: of<(address: string) => NavigationInfo | undefined>(),
    getPrimaryRootNavigationInfo: of<() => NavigationInfos>(),
  },
  SiteRoot: { siteRootStyle: of<object>(), siteRootAriaHidden: flag },
  ResponsiveStylesRenderer: { layoutCss: texts, layoutDsOverrides: texts },
  PinnedRootBeforeHeader: { zIndex: number },
  PinnedRootBeforePagesContainer: { zIndex: number },
  PinnedRootBeforeFooter: { zIndex: number },
  PinnedRootAfter: { zIndex: number },
})

/** The type of the value that the view model gives for each key. */
export interface PropValues extends ValuesById<typeof everydayKeys> {}
