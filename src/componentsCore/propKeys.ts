// Every value that a component can ask for, by name. A component never fetches site state: its `propTypes` name keys of
// this tree, and the view model computes exactly those.
//
//   propTypes: { compData: keys.Component.compData, isMobileView: keys.isMobileView }

/** A key, and the type that its value has. */
export interface PropKey<T = unknown> {
  readonly id: string
  readonly value?: T
}
const isKind: unique symbol = Symbol('kind')
interface Kind<T> {
  readonly [isKind]: true
  readonly of?: T
}
type KeysOf<T> = { readonly [N in keyof T]: T[N] extends Kind<infer V> ? PropKey<V> : KeysOf<T[N]> }

const kind = <T>(): Kind<T> => ({ [isKind]: true })
const flag = kind<boolean>()
const text = kind<string>()
const number = kind<number>()
const callback = kind<(...args: any[]) => any>()
const record = kind<any>()
const list = kind<any[]>()
const elements = kind<any>()

/** Gives every leaf its id: the names that lead there, joined by dots. Packages add namespaces of their own with a prefix. */
export function createPropKeys<T extends object>(tree: T, prefix = ''): KeysOf<T> {
  const entries = Object.entries(tree).map(([name, node]: [string, object]) => {
    const id = prefix ? `${prefix}.${name}` : name
    return [name, isKind in node ? { id } : createPropKeys(node, id)]
  })
  return Object.fromEntries(entries) as KeysOf<T>
}

export const kinds = { flag, text, number, callback, record, list, elements }

export const keys = createPropKeys({
  isInSSR: flag, isInSeo: flag, isMobileView: flag, isVisualFocusEnabled: flag, isDebugMode: flag, isQAMode: flag,
  isPreviewMode: flag, isCurrentPageLandingPage: flag, isViewerMode: flag, isTemplate: flag, isPremiumUser: flag,
  isZoomOpened: flag, isFacebookSite: flag, isSinglePostPage: flag, viewportStates: flag, isClientAfterSSR: flag,
  isFirstRenderAfterSSR: flag, isTpaRenderedInSsr: flag, isGoogleBot: flag, isCacheable: flag,
  shouldEnableMobileAnimations: flag, hideComponentsListForQa: text, rootWidth: text, dorvoBase: text,
  currentUrlPageId: text, urlFormat: text, biVisitorId: text, currentPopupId: text, primaryPageId: text,
  mainPageId: text, pageUrl: text, pageUrlWithHash: text, viewerSessionId: text, siteWidth: number,
  pageMinHeightDefault: number, getRootIdsWhichShouldBeRendered: callback, isExperimentOpen: callback,
  getExperimentValue: callback, setCustomClickOccurred: callback, reportBI: callback, isSiteBusy: callback,
  getMainPageUrl: callback, getCurrentUrl: callback, getScreenWidth: callback, getScreenHeight: callback,
  getScrollBarWidth: callback, forceBackground: callback, disableForcedBackground: callback,
  scrollToAnchor: callback, navigateToPage: callback, passClickEvent: callback, getPrimaryPageId: callback,
  reportBeatEvent: callback, getExistingRootNavigationInfo: callback, getClientSpecMapEntry: callback,
  enterFullScreenMode: callback, exitFullScreenMode: callback, enterOverflowHiddenMode: callback,
  exitOverflowHiddenMode: callback, enterMediaZoomMode: callback, exitMediaZoomMode: callback,
  getUniquePageId: callback, resetCustomClickOccurred: callback, animations: record, biData: record,
  globalImageQuality: record, screenSize: record, rootPageTitle: record, compFactoryRuntimeState: record,
  currentUrl: record,
  RendererModel: {
    useSandboxInHTMLComp: flag, isResponsive: flag, geo: text, documentType: text, siteTitleSEO: text, userId: text,
    metaSiteId: text, siteId: text, languageCode: text, siteMediaToken: text, mediaAuthToken: text, currency: text,
    timeZone: text, clientSpecMap: record, premiumFeatures: list,
    multilingual: {
      isEnabled: flag, setCurrentLanguageCode: callback, languages: record, currentLanguage: record,
      originalLanguage: record,
    },
    siteMetaData: {
      contactInfo: record,
      quickActions: { socialLinks: text, colorScheme: text, configuration: record },
    },
    multiCurrency: { currentCurrency: text },
  },
  Modes: {
    getActiveModes: callback, activateModeById: callback, deactivateModeById: callback, switchModesByIds: callback,
    triggerFakeModeChange: callback,
  },
  Scrollable: { registerToInnerScroll: callback, unregisterInnerScroll: callback },
  SiteAspects: {
    windowScrollEvent: record, windowResizeEvent: record, actionsAspect: record, siteMembers: record,
    siteScrollingBlocker: record, svSessionChangeEvent: record, consentPolicyUpdateEvent: record,
    commonConfigUpdateEvent: record, siteMetadataChangeAspect: record, windowFocusEvents: record,
    windowKeyboardEvent: record, windowTouchEvents: record, windowClickEventAspect: record,
    viewportChangeAspect: record, anchorChangeEvent: record, externalScriptLoader: record, mediaAspect: record,
    designDataChangeAspect: record, tpaComponentsDomAspect: record, tpaPageNavigationAspect: record,
    dynamicClientSpecMapAspect: record, fontsLoaderAspect: record,
  },
  CommonConfig: { getAll: callback },
  Media: {
    shouldRenderSrc: flag, canVideoPlayInline: flag, fullscreen: flag, muted: flag, enableBackgroundVideo: flag,
    enableMaskedVideo: flag, lazyLoad: flag, playbackUrl: text, playbackFormat: text, playerPlaybackState: text,
    playbackState: text, volume: number, registerPlayer: callback, unregisterPlayer: callback,
    updatePlayerState: callback, getIsPlaybackPlayIntent: callback, imageUrlPreMeasureParams: record,
    globalImageQuality: record, renderParts: record, flipTransformStyle: record, playbackConfig: record,
    controlsData: record, mask: record, dropShadow: record, maskPosterFallback: record,
    SiteBackground: {
      mediaQuality: text, playbackUrl: text, playbackFormat: text, data: record, renderParts: record,
      playbackConfig: record,
    },
    Popup: {
      mediaQuality: text, playbackUrl: text, playbackFormat: text, data: record, renderParts: record,
      playbackConfig: record,
    },
  },
  MediaPlatform: { uploadFile: callback },
  NativeComponentDorvoTypes: {
    instance: text, viewMode: text, formFactor: text, deviceType: text, resizeComponent: callback,
    getComponent: callback, loadFonts: callback, registerToSiteReady: callback, handleEvent: callback,
    publicData: record, widgetStyle: record, appLoadBI: record, deadComponentTranslations: record,
    sectionUrls: record,
  },
  ColumnsContainer: { childrenData: record },
  Fonts: { fontsMap: list },
  Popover: {
    open: callback, close: callback, onPopoverMouseIn: callback, onPopoverMouseOut: callback,
    onTargetMouseIn: callback, onTargetMouseOut: callback, rootContentStyle: record, targetBounds: record,
    targetPortal: record,
  },
  InlinePopup: { isOpen: flag, isTargetOpen: flag, open: callback, close: callback },
  DocumentClickEvent: { registerToDocumentClickEvent: callback, unRegisterToDocumentClickEvent: callback },
  Container: { defaultBackgroundStyle: record, defaultContentArea: record },
  RefComponent: { refCompChildType: text },
  Component: {
    isParentRefComponent: flag, isCollapsed: flag, isHorizontallyDocked: flag, pageStub: flag,
    renderFixedPosition: flag, isHiddenOnStart: flag, shouldHideAnimatable: flag, id: text, refInParent: text,
    rootId: text, pageId: text, currentUrlPageId: text, styleId: text, skin: text, flip: text,
    currentUrlPageTitle: text, templateCompId: text, rotationInDegrees: number, scale: number,
    getStyleData: callback, trackBehaviorsToExecute: callback, compActions: record, childrenLayout: record,
    childrenStyle: record, pinnedChildrenIDs: record, compProp: record, compData: record, compDesign: record,
    layout: record, meshParams: record, theme: record, transitions: record, transformations: record,
    fixedChildrenIDs: list, compStaticBehaviors: list, compBehaviors: list, structure: record,
    rootNavigationInfo: record, style: record, dimensions: record,
    styleParam: { textAlignment: text, colorScheme: text },
  },
  Theme: { all: record, THEME_DATA: record, colors: list, colorsMap: list },
  Behaviors: {
    handleAction: callback, registerBehaviors: callback, setBehaviorsForActions: callback,
    convertBehaviors: callback, handleBehavior: callback,
  },
  Layout: {
    shouldRenderOverflowWrapper: flag, isMeshLayoutMechanism: flag, responsiveContainerClassName: text,
    layoutContainerClassName: text, layoutContainerWrapperClassName: text,
    layoutContainerOverflowWrapperClassName: text, layoutComponentClassName: text, reLayoutIfPending: callback,
    registerReLayoutPending: callback, registerLayoutFunc: callback,
  },
  Utils: {
    logger: record,
    logging: { performance: { now: callback } },
  },
  Device: {
    isTouchDevice: flag, isMobileDevice: flag, devicePixelRatio: number, isTabletDevice: callback,
    isDesktopDevice: callback,
  },
  Mobile: {
    cannotHideIframeWithinRoundedCorners: flag, siteZoomRatio: number, invertedZoomRatio: number,
    orientationZoomFix: number, mobileZoom: number,
  },
  RenderFlags: {
    allowSiteOverflow: flag, allowShowingFixedComponents: flag, hideSiteBackground: flag,
    ignoreComponentCollapsedProperty: flag, ignoreComponentHiddenProperty: flag, isBackToTopButtonAllowed: flag,
    isComponentTransitionAllowed: flag, isComponentVisible: flag, isExternalNavigationAllowed: flag,
    isPlayingAllowed: flag, isSlideShowGalleryClickAllowed: flag, isSocialInteractionAllowed: flag,
    isTinyMenuOpenAllowed: flag, isQuvAdsAllowed: flag, isZoomAllowed: flag, renderFixedPositionBackgrounds: flag,
    renderFixedPositionContainers: flag, shouldBlockGoogleMapInteraction: flag, shouldRenderTPAsIframe: flag,
    shouldResetComponent: flag, shouldResetGalleryToOriginalState: flag,
    shouldResetSlideShowNextPrevButtonsPosition: flag, shouldResetSubscribeFormMinMaxWidth: flag,
    shouldResetTinyMenuZIndex: flag, showControllers: flag, showHiddenComponents: flag, componentPreviewState: text,
    componentViewMode: text, siteScale: number, all: record,
  },
  RenderRealtimeConfig: {
    shouldHideTextComponent: flag, shouldHideComponent: flag, shouldShowComponentOnTop: flag,
    componentOpacity: number, previewTooltipCallback: callback,
  },
  RawSvg: { getRawSVG: text },
  Animations: { animationProperties: record },
  ServiceTopology: {
    scriptsDomainUrl: text, staticMediaUrl: text, staticVideoUrl: text, staticAudioUrl: text,
    adaptiveVideoDomain: text, getStaticHTMLComponentUrl: text, staticHTMLComponentUrl: text,
    getMediaFullStaticUrl: callback, scriptsLocationMap: record, serviceTopology: record,
  },
  Browser: { browser: record },
  BrowserFlags: {
    cssFiltersSupported: flag, fixedBackgroundColorBackdrop: flag, fixedSiteBackground: flag,
    useDropShadowFilterOnVideo: flag, cssFeatureQueriesSupported: flag, cssClipPathSupported: flag,
    cssVariablesSupported: flag, ios: callback, forceOverflowScroll: callback, animateTinyMenuIcon: callback,
    highlightAnchorsInMenu: callback, positionFixedShouldBeAbsoluteAtPageBottom: callback,
    mixBlendModeSupported: callback, webglCrossOriginSupported: callback, webglVideoTextureSupported: callback,
    clipParallaxWithWebkitClipPath: callback,
  },
  Images: { onImageUnmount: callback },
  __DangerousDorvoTypes: {
    getRenderedMasterPageHeight: callback, getWindowSize: callback, getSliderGalleryMeasures: callback,
    getPaginatedGridGalleryMeasures: callback, getCustomMeasureMap: callback, getWindowInnerHeight: callback,
  },
  DAL: { setCompState: callback, setCompData: callback, setCompProps: callback, removeCompState: callback },
  PageGroup: { createPageProps: callback, stubifyPage: callback, pagesToRender: list },
  Repeater: {
    setDisplayedOnlyCompsTemplateId: callback, clearDisplayedOnlyCompsTemplateId: callback, templateLayout: record,
  },
  SiteButton: { link: record, impliedLink: record },
  Tags: { tagList: list },
  ImageX: { ssrPreMeasureParams: record, sortedScopedData: list },
  WPhoto: { Link: record },
  WRichText: { Links: record },
  Link: { renderedLink: record, renderInfo: record },
  VectorImage: {
    preserveViewBox: flag, shouldScaleStroke: flag, svgId: text, svgString: text, svgStringFromCropData: text,
    legacySvgString: text, svgType: text, strokeWidth: number, link: record, svgInfo: record, legacySvgInfo: record,
    shapeStyle: record, svgPropsForMemberLoginIconItems: record, svgPropsMapForMediaControls: record,
    flipTransformStyle: record, overrideColorsAsCss: list,
  },
  GoogleMap: { imageId: text, imageBaseUrl: text, language: text, locations: list },
  QuvAds: { quvTopAdsHeight: number },
  QuvUserDorvoTypes: { userLanguage: text, userLanguageDirection: text },
  JsonLd: { renderer: callback },
  Audio: {
    isPlaying: flag, isSoundManagerOnResetup: flag, soundManagerReady: flag, createAudioObj: callback,
    updatePlayingComp: callback, updatePausingComp: callback, onHTML5ErrorTryToReloadWithFlash: callback,
  },
  TPA: {
    seoHtmlContent: text, loadingTranslation: text, showModal: callback, removeModal: callback, showPopup: callback,
    removePopup: callback, removeAllPopups: callback, deleteCompListeners: callback, publish: callback,
    subscribe: callback, unsubscribe: callback, handleTPAMessage: callback, sendPostMessage: callback,
    callHandler: callback, initialClientSpecMap: record, data: record,
  },
  AspectComponent: { addComponent: callback, deleteComponent: callback },
  SocialShareHandler: { handleShareRequest: callback, shortenURL: callback },
  VerticalAnchorsMenu: {
    updateInformation: callback, updateImageInfo: callback, registerToMeanColor: callback,
    unregisterToMeanColor: callback, getOverlappingBackgroundBrightness: callback, getAnchorLinkItems: callback,
    registerToActiveAnchor: callback, unregisterToActiveAnchor: callback, activeAnchor: record,
  },
  HtmlPostMessage: { registerComponent: callback, unRegisterComponent: callback },
  Pinterest: { data: record },
  MemberLogin: {
    isLoggedIn: flag, isConnectedToLoginData: flag, language: text, memberName: text, memberAvatar: text,
    memberDefaultAvatar: text, menuItems: list, iconItems: list,
  },
  AnchorChange: { activeAnchorData: record, activeAnchorId: record },
  AppController: { isVisible: flag, applicativeUIData: record },
  Activity: { activityInfo: record },
  mobile: {
    isAndroidOldBrowser: flag, cannotHideIframeWithinRoundedCorners: callback, isZoomed: callback,
    isZoomedIn: callback, getInvertedZoomRatio: callback, isPortrait: callback, mobileZoomByScreen: callback,
    isLandscape: callback,
  },
  Navigation: { updateUrlIfNeeded: callback, href: callback, navigateToRenderedLink: callback },
  CompDesign: { containerStyle: record },
  MediaPlayerDesign: { containerStyle: record },
  Menu: { siteMenuWithRenderForTinyMenu: list, siteMenuWithRender: list, menuItems: list },
  popupPage: { close: callback },
  popup: { open: callback },
  NonPageItemZoom: { zoom: callback, unzoom: callback, currentItem: record },
  RequestModel: { cookie: text, language: text },
  PublicModel: { externalBaseUrl: text, renderType: text, siteRevision: number },
  Location: { origin: text },
  ContactFormDorvoTypes: {
    compMasterPageData: flag, isDynamicContactForm: flag, errorMessage: text, validationErrorMessage: text,
    contactFormTranslations: record, siteApiForLumbraAnalytics: record, orderedFields: list,
  },
  SiteMembersDorvoTypes: {
    isSiteMembersDialogsOpenAllowed: flag, isSiteMembersDialogOpen: flag, isLoggedIn: flag, siteMembersUrl: text,
    forgotPasswordToken: text, dialogToDisplay: text, memberDetails: text, memberDetailsInPreview: text,
    logout: callback, showAuthenticationDialog: callback, getMemberDetails: callback, reportSiteMembersBi: callback,
    registerToMemberDetailsChange: callback, unRegisterMemberDetailsChange: callback, smSettings: record,
  },
  StoreDorvoTypes: { loadBatch: callback },
  QuickActions: { structuredAction: record, dynamicActions: list },
  Page: { isPopupPage: flag, markVisitedPage: callback, popupAlignment: record, pageComponentTypes: record },
  LoginButton: { isReadyToShow: flag, language: text, actionTitle: text, memberTitle: text },
  Social: { CurrentPageSocialUrl: text, MainPageSocialUrl: text },
  VK: { size: record },
  SlideShow: {
    canAutoPlay: flag, startAutoPlayInViewport: callback, stopAutoPlayInViewport: callback, slideStyle: record,
    slidesIndexes: list,
  },
  Accessibility: { prefersReducedMotion: flag, languageCodeForAriaLabel: text, getTranslatedAriaLabel: callback },
  Translations: { getTranslationAllKeys: callback },
  Variants: { hasAnyActiveVariant: flag, activeVariant: text },
  Responsive: { getBreakpointMediaQuery: callback, componentStyleBreakpointsData: record },
  HeaderContainer: { isAfterScroll: flag },
  CustomElements: { previewUrl: text },
  FeskSite: {
    isVidEziz: flag, navigateTo: callback, parseNavInfo: callback, navigateToLanguage: callback,
    shouldShowAllFeskSiteContainerChildren: flag, getPrimaryRootNavigationInfo: callback,
    getCustomClickOccurred: callback,
  },
  SiteRoot: { siteRootStyle: record, siteRootAriaHidden: flag },
  FeskPageGroup: { id: text, registerNextPageTransition: callback, children: elements },
  ResponsiveStylesRenderer: { layoutCss: list, layoutDsOverrides: list },
  gallerySeoHOC: { renderLink: callback, renderImageZoomLink: callback },
  RemoteRefDeadComp: { deadCompText: text },
  PinnedRootBeforeHeader: { zIndex: number },
  PinnedRootBeforePagesContainer: { zIndex: number },
  PinnedRootBeforeFooter: { zIndex: number },
  PinnedRootAfter: { zIndex: number },
  FeskPageHOC: { key: text, hidePage: callback },
  ModesTransitionGroupHOC: {
    handleModesInOutBehaviors: callback, handleModesTransitionBehaviors: callback, compActiveMode: text,
    modeChildrenMeasures: record,
  },
})
