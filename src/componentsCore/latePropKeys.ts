// Prop keys that everyday components don't use. They aren't part of the page's first code: they come with late parts
// of features and with external packages. The first component that uses a key replaces its loose type by the exact
// one.
import type { Animator } from '../features/animations'
import type { ActivityInfo } from '../features/contactForms/activity'
import type { TargetBounds } from '../features/popovers/opening'
import type { TemplateLayout } from '../features/repeaters/props'
import type { QuickAction } from '../features/quickActions/actions'
import type { MediaAspect, PlaybackState } from '../features/media/players'
import type { ControlsData } from '../features/players/controls'
import type { SoundOptions } from '../features/players/sounds'
import type { IconProps } from '../features/vectorImages/icons'
import type { Sight } from '../features/viewport'
import type { RenderedLink } from '../helpers/addresses/links'
import type { Style } from '../layout/baseStyle'
import { createPropKeys, flag, number, of, text } from './createPropKeys'
import type { FormField } from '../view-model/props/other/contactForm'
import type { PageBehind } from './modalLayer'
import type { TouchEvents } from './propValues'

const callback = of<(...args: any[]) => any>()
const record = of<any>()
const list = of<any[]>()

/** The keys for which the view model has a row. */
export const lateKeys = /* @__PURE__ */ createPropKeys({
  isInSSR: flag, isInSeo: flag, isViewerMode: flag, isTemplate: flag, isPremiumUser: flag, isZoomOpened: flag,
  isFacebookSite: flag, isClientAfterSSR: flag, isFirstRenderAfterSSR: flag, isTpaRenderedInSsr: flag,
  isGoogleBot: flag, isCacheable: flag, hideComponentsListForQa: text, dorvoBase: text, currentUrlPageId: text,
  urlFormat: text, biVisitorId: text, primaryPageId: text, mainPageId: text, pageUrlWithHash: text, pageUrl: text,
  isSinglePostPage: flag, getUniquePageId: callback, viewportStates: of<Sight | undefined>(),
  viewerSessionId: text, getRootIdsWhichShouldBeRendered: callback, getExperimentValue: callback,
  isSiteBusy: callback, getMainPageUrl: callback, getCurrentUrl: callback, getScreenWidth: callback,
  getScreenHeight: callback, getScrollBarWidth: callback, forceBackground: callback,
  disableForcedBackground: callback, scrollToAnchor: callback, navigateToPage: callback, passClickEvent: callback,
  reportBeatEvent: callback, getExistingRootNavigationInfo: callback, getClientSpecMapEntry: callback,
  enterFullScreenMode: callback, exitFullScreenMode: callback, enterOverflowHiddenMode: callback,
  exitOverflowHiddenMode: callback, enterMediaZoomMode: callback, exitMediaZoomMode: callback,
  animations: of<Animator | undefined>(), pageBehind: of<PageBehind>(),
  biData: record, globalImageQuality: record, screenSize: record,
  RendererModel: {
    useSandboxInHTMLComp: flag, geo: text, documentType: text, siteTitleSEO: text, userId: text, metaSiteId: text,
    siteId: text, languageCode: text, siteMediaToken: text, mediaAuthToken: text, currency: text, timeZone: text,
    clientSpecMap: record, premiumFeatures: list,
    multilingual: { isEnabled: flag, originalLanguage: record },
    siteMetaData: {
      contactInfo: record,
      quickActions: { socialLinks: of<readonly unknown[]>(), colorScheme: text, configuration: record },
    },
    multiCurrency: { currentCurrency: text },
  },
  Modes: { triggerFakeModeChange: callback },
  SiteAspects: {
    windowResizeEvent: record, actionsAspect: record, siteScrollingBlocker: record, siteMetadataChangeAspect: record,
    windowFocusEvents: record, windowKeyboardEvent: record, windowTouchEvents: of<TouchEvents>(),
    windowClickEventAspect: record,
    svSessionChangeEvent: record, consentPolicyUpdateEvent: record, commonConfigUpdateEvent: record,
    externalScriptLoader: record, tpaComponentsDomAspect: record, dynamicClientSpecMapAspect: record,
    mediaAspect: of<MediaAspect>(),
  },
  CommonConfig: { getAll: callback },
  Media: {
    canVideoPlayInline: flag, lazyLoad: flag, playbackUrl: text, playbackFormat: text, renderParts: record,
    playbackConfig: record, fullscreen: flag, muted: flag, volume: number, playbackState: of<PlaybackState>(),
    getIsPlaybackPlayIntent: of<() => boolean>(),
    controlsData: of<ControlsData>(), playerPlaybackState: of<PlaybackState>(), mask: of<Style | null>(),
    dropShadow: of<Style | null>(),
    registerPlayer: of<MediaAspect['registerPlayer']>(), unregisterPlayer: of<MediaAspect['unregisterPlayer']>(),
    updatePlayerState: of<MediaAspect['updatePlayerState']>(), enableBackgroundVideo: flag, enableMaskedVideo: flag,
    flipTransformStyle: of<Style>(),
    SiteBackground: { playbackUrl: text, playbackFormat: text, renderParts: record, playbackConfig: record },
    Popup: { playbackUrl: text, playbackFormat: text, renderParts: record, playbackConfig: record },
  },
  NativeComponentDorvoTypes: {
    viewMode: text, formFactor: text, widgetStyle: record, appLoadBI: record, deadComponentTranslations: record,
  },
  Popover: {
    targetPortal: of<Element | null>(), targetBounds: of<TargetBounds | undefined>(),
    open: of<(targetId: string, options?: object) => void>(), close: of<() => void>(),
    onPopoverMouseIn: of<() => void>(),
    onPopoverMouseOut: of<() => void>(), onTargetMouseIn: of<() => void>(), onTargetMouseOut: of<() => void>(),
  },
  InlinePopup: {
    isOpen: flag, isTargetOpen: flag, targetId: text, open: of<(id: string) => void>(), close: of<() => void>(),
  },
  DocumentClickEvent: { registerToDocumentClickEvent: callback, unRegisterToDocumentClickEvent: callback },
  Component: {
    pageStub: flag, refInParent: text, pageId: text, currentUrlPageTitle: text, templateCompId: text,
    trackBehaviorsToExecute: callback, layout: record, transitions: record, transformations: record,
    compStaticBehaviors: list, dimensions: record,
    styleParam: { textAlignment: text, colorScheme: text },
  },
  Theme: { all: record },
  Behaviors: { handleBehavior: callback },
  Layout: { layoutContainerWrapperClassName: text, reLayoutIfPending: callback },
  Device: { isDesktopDevice: callback },
  RenderFlags: {
    allowSiteOverflow: flag, allowShowingFixedComponents: flag, ignoreComponentCollapsedProperty: flag,
    ignoreComponentHiddenProperty: flag, isBackToTopButtonAllowed: flag, isComponentTransitionAllowed: flag,
    isComponentVisible: flag, isSlideShowGalleryClickAllowed: flag, isSocialInteractionAllowed: flag,
    isTinyMenuOpenAllowed: flag, isQuvAdsAllowed: flag, isZoomAllowed: flag, renderFixedPositionBackgrounds: flag,
    renderFixedPositionContainers: flag, shouldBlockGoogleMapInteraction: flag, shouldRenderTPAsIframe: flag,
    shouldResetGalleryToOriginalState: flag, shouldResetSlideShowNextPrevButtonsPosition: flag,
    shouldResetSubscribeFormMinMaxWidth: flag, shouldResetTinyMenuZIndex: flag, showControllers: flag,
    showHiddenComponents: flag, siteScale: number,
  },
  RenderRealtimeConfig: { shouldHideTextComponent: flag, shouldHideComponent: flag, shouldShowComponentOnTop: flag },
  Animations: { animationProperties: record },
  ServiceTopology: {
    scriptsDomainUrl: text, staticVideoUrl: text, staticAudioUrl: text, adaptiveVideoDomain: text,
    staticHTMLComponentUrl: text, serviceTopology: record,
  },
  BrowserFlags: {
    fixedBackgroundColorBackdrop: flag, useDropShadowFilterOnVideo: flag, cssFeatureQueriesSupported: flag,
    cssClipPathSupported: flag, cssVariablesSupported: flag, ios: callback, forceOverflowScroll: callback,
    animateTinyMenuIcon: callback, positionFixedShouldBeAbsoluteAtPageBottom: callback,
    mixBlendModeSupported: callback, webglCrossOriginSupported: callback, webglVideoTextureSupported: callback,
    clipParallaxWithWebkitClipPath: callback,
  },
  __DangerousDorvoTypes: {
    getCustomMeasureMap: callback, getWindowInnerHeight: callback,
    getSliderGalleryMeasures: of<(id: string) => { imagesWidth?: number; itemsContainerWidth?: number }>(),
    getPaginatedGridGalleryMeasures: of<(id: string) => { width?: number; height?: number }>(),
  },
  Repeater: {
    setDisplayedOnlyCompsTemplateId: callback, clearDisplayedOnlyCompsTemplateId: callback,
    templateLayout: of<TemplateLayout>(),
  },
  Link: { renderedLink: record },
  VectorImage: {
    link: of<RenderedLink | null>(), svgId: text, svgString: text, shapeStyle: of<Style>(),
    flipTransformStyle: of<Style>(), overrideColorsAsCss: of<readonly string[]>(), preserveViewBox: flag,
    shouldScaleStroke: flag, strokeWidth: number, svgType: text, svgInfo: record, legacySvgInfo: record,
    svgPropsForMemberLoginIconItems: record,
    svgPropsMapForMediaControls: of<Readonly<Record<string, IconProps>>>(),
  },
  RawSvg: { getRawSVG: text },
  Pinterest: { data: record },
  VK: { size: of<{ width: number; height: number }>() },
  GoogleMap: { locations: of<readonly object[] | null>() },
  QuvUserDorvoTypes: { userLanguage: text, userLanguageDirection: text },
  JsonLd: { renderer: callback },
  Audio: {
    isPlaying: flag, isSoundManagerOnResetup: flag, soundManagerReady: flag,
    createAudioObj: of<(options: SoundOptions) => HTMLAudioElement | false>(),
    onHTML5ErrorTryToReloadWithFlash: of<(id: string) => boolean>(),
    updatePlayingComp: of<(component?: { props: { id: string } }) => void>(), updatePausingComp: of<() => void>(),
  },
  TPA: {
    loadingTranslation: text, seoHtmlContent: of<string | undefined>(), showPopup: callback,
    deleteCompListeners: callback, sendPostMessage: callback, initialClientSpecMap: record,
  },
  SocialShareHandler: { handleShareRequest: callback },
  VerticalAnchorsMenu: {
    updateInformation: callback, updateImageInfo: callback, registerToMeanColor: callback,
    unregisterToMeanColor: callback, getOverlappingBackgroundBrightness: callback, getAnchorLinkItems: callback,
    registerToActiveAnchor: callback, unregisterToActiveAnchor: callback, activeAnchor: record,
  },
  HtmlPostMessage: { registerComponent: callback, unRegisterComponent: callback },
  MemberLogin: {
    isLoggedIn: flag, language: text, memberName: text, memberAvatar: text, memberDefaultAvatar: text, menuItems: list,
    iconItems: list,
  },
  AnchorChange: { activeAnchorId: record },
  Activity: { activityInfo: of<ActivityInfo>() },
  mobile: {
    isAndroidOldBrowser: flag, cannotHideIframeWithinRoundedCorners: callback, isZoomed: callback,
    isZoomedIn: callback, getInvertedZoomRatio: callback, isPortrait: callback, mobileZoomByScreen: callback,
    isLandscape: callback,
  },
  Navigation: { updateUrlIfNeeded: callback },
  MediaPlayerDesign: { containerStyle: of<Style>() },
  Menu: { siteMenuWithRender: list },
  popup: { open: callback },
  NonPageItemZoom: { zoom: callback, unzoom: callback, currentItem: record },
  RequestModel: { cookie: text, language: text },
  PublicModel: { externalBaseUrl: text, siteRevision: number },
  Location: { origin: text },
  ContactFormDorvoTypes: {
    contactFormTranslations: record, siteApiForLumbraAnalytics: record, compMasterPageData: record,
    isDynamicContactForm: flag, errorMessage: of<string | undefined>(),
    validationErrorMessage: of<string | undefined>(), orderedFields: of<readonly FormField[]>(),
  },
  SiteMembersDorvoTypes: {
    isSiteMembersDialogsOpenAllowed: flag, isSiteMembersDialogOpen: flag, isLoggedIn: flag, siteMembersUrl: text,
    forgotPasswordToken: text, dialogToDisplay: text, memberDetails: text, memberDetailsInPreview: text,
    logout: callback, showAuthenticationDialog: callback, getMemberDetails: callback, reportSiteMembersBi: callback,
    registerToMemberDetailsChange: callback, unRegisterMemberDetailsChange: callback, smSettings: record,
  },
  LoginButton: { isReadyToShow: flag, actionTitle: text, memberTitle: text },
  Social: { CurrentPageSocialUrl: text, MainPageSocialUrl: text },
  SlideShow: {
    canAutoPlay: flag, startAutoPlayInViewport: callback, stopAutoPlayInViewport: callback, slideStyle: record,
    slidesIndexes: list,
  },
  Accessibility: { prefersReducedMotion: flag },
  Translations: { getTranslationAllKeys: callback },
  Variants: { hasAnyActiveVariant: flag },
  Responsive: { getBreakpointMediaQuery: callback },
  gallerySeoHOC: { renderLink: callback, renderImageZoomLink: callback },
  RemoteRefDeadComp: { deadCompText: of<{ title: string | null; desc: string | null }>() },
  FeskPageHOC: { key: text, hidePage: callback },
  FeskPageGroup: { registerNextPageTransition: callback },
  QuickActions: { structuredAction: of<QuickAction>(), dynamicActions: of<readonly QuickAction[]>() },
})

/**
 * The keys whose feature isn't written yet. External packages can name them, and get null. The type hides them from our
 * own components.
 */
export const plannedKeys: object = /* @__PURE__ */ createPropKeys({
  shouldEnableMobileAnimations: flag, rootWidth: text, getPrimaryPageId: callback,
  rootPageTitle: record,
  Modes: { getActiveModes: callback },
  SiteAspects: {
    siteMembers: record, viewportChangeAspect: record,
    designDataChangeAspect: record, tpaPageNavigationAspect: record, fontsLoaderAspect: record,
  },
  Media: {
    globalImageQuality: record, maskPosterFallback: record,
    SiteBackground: { mediaQuality: text },
    Popup: { mediaQuality: text },
  },
  MediaPlatform: { uploadFile: callback },
  NativeComponentDorvoTypes: {
    instance: text, deviceType: text, resizeComponent: callback, getComponent: callback, loadFonts: callback,
    registerToSiteReady: callback, handleEvent: callback, publicData: record, sectionUrls: record,
  },
  Popover: { rootContentStyle: record },
  Component: { isHiddenOnStart: flag, flip: text, childrenStyle: record },
  Behaviors: { registerBehaviors: callback, setBehaviorsForActions: callback, convertBehaviors: callback },
  Layout: { responsiveContainerClassName: text },
  Mobile: { cannotHideIframeWithinRoundedCorners: flag },
  RenderFlags: { all: record },
  RenderRealtimeConfig: { componentOpacity: number },
  ServiceTopology: { getStaticHTMLComponentUrl: text },
  __DangerousDorvoTypes: {
    getRenderedMasterPageHeight: callback, getWindowSize: callback,
  },
  PageGroup: { createPageProps: callback, stubifyPage: callback, pagesToRender: list },
  Tags: { tagList: list },
  ImageX: { ssrPreMeasureParams: record, sortedScopedData: list },
  GoogleMap: { imageId: text, imageBaseUrl: text, language: text },
  TPA: {
    showModal: callback, removeModal: callback, removePopup: callback,
    removeAllPopups: callback, publish: callback, subscribe: callback, unsubscribe: callback,
    handleTPAMessage: callback, callHandler: callback, data: record,
  },
  AspectComponent: { addComponent: callback, deleteComponent: callback },
  SocialShareHandler: { shortenURL: callback },
  MemberLogin: { isConnectedToLoginData: flag },
  AnchorChange: { activeAnchorData: record },
  AppController: { isVisible: flag, applicativeUIData: record },
  Navigation: { href: callback },
  Menu: { siteMenuWithRenderForTinyMenu: list },
  StoreDorvoTypes: { loadBatch: callback },
  LoginButton: { language: text },
  Accessibility: { languageCodeForAriaLabel: text },
  CustomElements: { previewUrl: text },
  FeskPageGroup: { id: text, children: list },
  ModesTransitionGroupHOC: {
    handleModesInOutBehaviors: callback, handleModesTransitionBehaviors: callback, compActiveMode: text,
    modeChildrenMeasures: record,
  },
})
