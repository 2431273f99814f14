// The prop keys that a component may name in its propTypes. A package takes them from the tree
// `dorvoTypesDefinitions`: `Component.compData.isRequired`, `isMobileView`. The empty row is the tree's root.
export const propKeys: Record<string, string> = {
  '': `
    isInSSR isInSeo isMobileView isVisualFocusEnabled isDebugMode isQAMode isPreviewMode isCurrentPageLandingPage
    isViewerMode isTemplate isPremiumUser isZoomOpened isFacebookSite isSinglePostPage viewportStates isClientAfterSSR
    isFirstRenderAfterSSR isTpaRenderedInSsr isGoogleBot isCacheable shouldEnableMobileAnimations
    hideComponentsListForQa rootWidth dorvoBase currentUrlPageId urlFormat biVisitorId currentPopupId primaryPageId
    mainPageId pageUrl pageUrlWithHash viewerSessionId siteWidth pageMinHeightDefault getRootIdsWhichShouldBeRendered
    isExperimentOpen getExperimentValue setCustomClickOccurred reportBI isSiteBusy getMainPageUrl getCurrentUrl
    getScreenWidth getScreenHeight getScrollBarWidth forceBackground disableForcedBackground scrollToAnchor
    navigateToPage passClickEvent getPrimaryPageId reportBeatEvent getExistingRootNavigationInfo getClientSpecMapEntry
    enterFullScreenMode exitFullScreenMode enterOverflowHiddenMode exitOverflowHiddenMode enterMediaZoomMode
    exitMediaZoomMode getUniquePageId resetCustomClickOccurred animations biData globalImageQuality screenSize
    rootPageTitle compFactoryRuntimeState currentUrl RendererModel Modes Scrollable SiteAspects CommonConfig Media
    MediaPlatform NativeComponentDorvoTypes ColumnsContainer Fonts Popover InlinePopup DocumentClickEvent Container
    RefComponent Component Theme Behaviors Layout Utils Device Mobile RenderFlags RenderRealtimeConfig RawSvg
    Animations ServiceTopology Browser BrowserFlags Images __DangerousDorvoTypes DAL PageGroup Repeater SiteButton
    Tags ImageX WPhoto WRichText Link VectorImage GoogleMap QuvAds QuvUserDorvoTypes JsonLd Audio TPA AspectComponent
    SocialShareHandler VerticalAnchorsMenu HtmlPostMessage Pinterest MemberLogin AnchorChange AppController Activity
    mobile Navigation CompDesign MediaPlayerDesign Menu popupPage popup NonPageItemZoom RequestModel PublicModel
    Location ContactFormDorvoTypes SiteMembersDorvoTypes StoreDorvoTypes QuickActions Page LoginButton Social VK
    SlideShow Accessibility Translations Variants Responsive HeaderContainer CustomElements
  `,
  RendererModel: `
    multilingual useSandboxInHTMLComp isResponsive geo siteMetaData documentType siteTitleSEO userId metaSiteId siteId
    languageCode siteMediaToken mediaAuthToken currency timeZone multiCurrency clientSpecMap premiumFeatures
  `,
  'RendererModel.multilingual': 'isEnabled setCurrentLanguageCode languages currentLanguage originalLanguage',
  'RendererModel.siteMetaData': 'quickActions contactInfo',
  'RendererModel.siteMetaData.quickActions': 'socialLinks colorScheme configuration',
  'RendererModel.multiCurrency': 'currentCurrency',
  Modes: 'getActiveModes activateModeById deactivateModeById switchModesByIds triggerFakeModeChange',
  Scrollable: 'registerToInnerScroll unregisterInnerScroll',
  SiteAspects: `
    windowScrollEvent windowResizeEvent actionsAspect siteMembers siteScrollingBlocker svSessionChangeEvent
    consentPolicyUpdateEvent commonConfigUpdateEvent siteMetadataChangeAspect windowFocusEvents windowKeyboardEvent
    windowTouchEvents windowClickEventAspect viewportChangeAspect anchorChangeEvent externalScriptLoader mediaAspect
    designDataChangeAspect tpaComponentsDomAspect tpaPageNavigationAspect dynamicClientSpecMapAspect fontsLoaderAspect
  `,
  CommonConfig: 'getAll',
  Media: `
    shouldRenderSrc canVideoPlayInline fullscreen muted enableBackgroundVideo enableMaskedVideo lazyLoad playbackUrl
    playbackFormat playerPlaybackState playbackState SiteBackground Popup volume registerPlayer unregisterPlayer
    updatePlayerState getIsPlaybackPlayIntent imageUrlPreMeasureParams globalImageQuality renderParts
    flipTransformStyle playbackConfig controlsData mask dropShadow maskPosterFallback
  `,
  'Media.SiteBackground': 'mediaQuality playbackUrl playbackFormat data renderParts playbackConfig',
  'Media.Popup': 'mediaQuality playbackUrl playbackFormat data renderParts playbackConfig',
  MediaPlatform: 'uploadFile',
  NativeComponentDorvoTypes: `
    instance viewMode formFactor deviceType resizeComponent getComponent loadFonts registerToSiteReady handleEvent
    publicData widgetStyle appLoadBI deadComponentTranslations sectionUrls
  `,
  ColumnsContainer: 'childrenData',
  Fonts: 'fontsMap',
  Popover: `
    open close onPopoverMouseIn onPopoverMouseOut onTargetMouseIn onTargetMouseOut rootContentStyle targetBounds
    targetPortal
  `,
  InlinePopup: 'isOpen isTargetOpen open close',
  DocumentClickEvent: 'registerToDocumentClickEvent unRegisterToDocumentClickEvent',
  Container: 'defaultBackgroundStyle defaultContentArea',
  RefComponent: 'refCompChildType',
  Component: `
    isParentRefComponent isCollapsed isHorizontallyDocked pageStub renderFixedPosition isHiddenOnStart
    shouldHideAnimatable id refInParent rootId pageId styleParam currentUrlPageId styleId skin flip
    currentUrlPageTitle templateCompId rotationInDegrees scale getStyleData trackBehaviorsToExecute compActions
    childrenLayout childrenStyle pinnedChildrenIDs compProp compData compDesign layout meshParams theme transitions
    transformations fixedChildrenIDs compStaticBehaviors compBehaviors structure rootNavigationInfo style dimensions
  `,
  'Component.styleParam': 'textAlignment colorScheme',
  Theme: 'all THEME_DATA colors colorsMap',
  Behaviors: 'handleAction registerBehaviors setBehaviorsForActions convertBehaviors handleBehavior',
  Layout: `
    shouldRenderOverflowWrapper isMeshLayoutMechanism responsiveContainerClassName layoutContainerClassName
    layoutContainerWrapperClassName layoutContainerOverflowWrapperClassName layoutComponentClassName reLayoutIfPending
    registerReLayoutPending registerLayoutFunc
  `,
  Utils: 'logging logger',
  'Utils.logging': 'performance',
  'Utils.logging.performance': 'now',
  Device: 'isTouchDevice isMobileDevice devicePixelRatio isTabletDevice isDesktopDevice',
  Mobile: 'cannotHideIframeWithinRoundedCorners siteZoomRatio invertedZoomRatio orientationZoomFix mobileZoom',
  RenderFlags: `
    allowSiteOverflow allowShowingFixedComponents hideSiteBackground ignoreComponentCollapsedProperty
    ignoreComponentHiddenProperty isBackToTopButtonAllowed isComponentTransitionAllowed isComponentVisible
    isExternalNavigationAllowed isPlayingAllowed isSlideShowGalleryClickAllowed isSocialInteractionAllowed
    isTinyMenuOpenAllowed isQuvAdsAllowed isZoomAllowed renderFixedPositionBackgrounds renderFixedPositionContainers
    shouldBlockGoogleMapInteraction shouldRenderTPAsIframe shouldResetComponent shouldResetGalleryToOriginalState
    shouldResetSlideShowNextPrevButtonsPosition shouldResetSubscribeFormMinMaxWidth shouldResetTinyMenuZIndex
    showControllers showHiddenComponents componentPreviewState componentViewMode siteScale all
  `,
  RenderRealtimeConfig: `
    shouldHideTextComponent shouldHideComponent shouldShowComponentOnTop componentOpacity previewTooltipCallback
  `,
  RawSvg: 'getRawSVG',
  Animations: 'animationProperties',
  ServiceTopology: `
    scriptsDomainUrl staticMediaUrl staticVideoUrl staticAudioUrl adaptiveVideoDomain getStaticHTMLComponentUrl
    staticHTMLComponentUrl getMediaFullStaticUrl scriptsLocationMap serviceTopology
  `,
  Browser: 'browser',
  BrowserFlags: `
    cssFiltersSupported fixedBackgroundColorBackdrop fixedSiteBackground useDropShadowFilterOnVideo
    cssFeatureQueriesSupported cssClipPathSupported cssVariablesSupported ios forceOverflowScroll animateTinyMenuIcon
    highlightAnchorsInMenu positionFixedShouldBeAbsoluteAtPageBottom mixBlendModeSupported webglCrossOriginSupported
    webglVideoTextureSupported clipParallaxWithWebkitClipPath
  `,
  Images: 'onImageUnmount',
  __DangerousDorvoTypes: `
    getRenderedMasterPageHeight getWindowSize getSliderGalleryMeasures getPaginatedGridGalleryMeasures
    getCustomMeasureMap getWindowInnerHeight
  `,
  DAL: 'setCompState setCompData setCompProps removeCompState',
  PageGroup: 'createPageProps stubifyPage pagesToRender',
  Repeater: 'setDisplayedOnlyCompsTemplateId clearDisplayedOnlyCompsTemplateId templateLayout',
  SiteButton: 'link impliedLink',
  Tags: 'tagList',
  ImageX: 'ssrPreMeasureParams sortedScopedData',
  WPhoto: 'Link',
  WRichText: 'Links',
  Link: 'renderedLink renderInfo',
  VectorImage: `
    preserveViewBox shouldScaleStroke svgId svgString svgStringFromCropData legacySvgString svgType strokeWidth link
    svgInfo legacySvgInfo shapeStyle svgPropsForMemberLoginIconItems svgPropsMapForMediaControls flipTransformStyle
    overrideColorsAsCss
  `,
  GoogleMap: 'imageId imageBaseUrl language locations',
  QuvAds: 'quvTopAdsHeight',
  QuvUserDorvoTypes: 'userLanguage userLanguageDirection',
  JsonLd: 'renderer',
  Audio: `
    isPlaying isSoundManagerOnResetup soundManagerReady createAudioObj updatePlayingComp updatePausingComp
    onHTML5ErrorTryToReloadWithFlash
  `,
  TPA: `
    seoHtmlContent loadingTranslation showModal removeModal showPopup removePopup removeAllPopups deleteCompListeners
    publish subscribe unsubscribe handleTPAMessage sendPostMessage callHandler initialClientSpecMap data
  `,
  AspectComponent: 'addComponent deleteComponent',
  SocialShareHandler: 'handleShareRequest shortenURL',
  VerticalAnchorsMenu: `
    updateInformation updateImageInfo registerToMeanColor unregisterToMeanColor getOverlappingBackgroundBrightness
    getAnchorLinkItems registerToActiveAnchor unregisterToActiveAnchor activeAnchor
  `,
  HtmlPostMessage: 'registerComponent unRegisterComponent',
  Pinterest: 'data',
  MemberLogin: `
    isLoggedIn isConnectedToLoginData language memberName memberAvatar memberDefaultAvatar menuItems iconItems
  `,
  AnchorChange: 'activeAnchorData activeAnchorId',
  AppController: 'isVisible applicativeUIData',
  Activity: 'activityInfo',
  mobile: `
    isAndroidOldBrowser cannotHideIframeWithinRoundedCorners isZoomed isZoomedIn getInvertedZoomRatio isPortrait
    mobileZoomByScreen isLandscape
  `,
  Navigation: 'updateUrlIfNeeded href navigateToRenderedLink',
  CompDesign: 'containerStyle',
  MediaPlayerDesign: 'containerStyle',
  Menu: 'siteMenuWithRenderForTinyMenu siteMenuWithRender menuItems',
  popupPage: 'close',
  popup: 'open',
  NonPageItemZoom: 'zoom unzoom currentItem',
  RequestModel: 'cookie language',
  PublicModel: 'externalBaseUrl renderType siteRevision',
  Location: 'origin',
  ContactFormDorvoTypes: `
    compMasterPageData isDynamicContactForm errorMessage validationErrorMessage contactFormTranslations
    siteApiForLumbraAnalytics orderedFields
  `,
  SiteMembersDorvoTypes: `
    isSiteMembersDialogsOpenAllowed isSiteMembersDialogOpen isLoggedIn siteMembersUrl forgotPasswordToken
    dialogToDisplay memberDetails memberDetailsInPreview logout showAuthenticationDialog getMemberDetails
    reportSiteMembersBi registerToMemberDetailsChange unRegisterMemberDetailsChange smSettings
  `,
  StoreDorvoTypes: 'loadBatch',
  QuickActions: 'structuredAction dynamicActions',
  Page: 'isPopupPage markVisitedPage popupAlignment pageComponentTypes',
  LoginButton: 'isReadyToShow language actionTitle memberTitle',
  Social: 'CurrentPageSocialUrl MainPageSocialUrl',
  VK: 'size',
  SlideShow: 'canAutoPlay startAutoPlayInViewport stopAutoPlayInViewport slideStyle slidesIndexes',
  Accessibility: 'prefersReducedMotion languageCodeForAriaLabel getTranslatedAriaLabel',
  Translations: 'getTranslationAllKeys',
  Variants: 'hasAnyActiveVariant activeVariant',
  Responsive: 'getBreakpointMediaQuery componentStyleBreakpointsData',
  HeaderContainer: 'isAfterScroll',
  CustomElements: 'previewUrl',
}
