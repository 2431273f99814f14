// What component packages ask the viewer for. A row is a module, or a record within it, with its members in one text.
// A package reads members while it loads: one name that is missing or spelled otherwise stops the whole package.
import { propKeys } from './propKeys'

/**
 * Each key is a dotted path from a module down to a record, so
 * 'componentsCore.utils.accessibility' is a record two levels inside componentsCore. The value is
 * a list of member names split by any run of whitespace, which lets long lists break over lines in
 * template literals. A dot divides levels, so no module or member name may contain one. A nested
 * row does not add itself to its parent: a record needs its name in the parent's text as well as a
 * row of its own. The loops below fill a copy, so this table keeps only what was written by hand.
 */
const rows: Record<string, string> = {
  // Small modules of the loader.
  experiment: 'getRunningExperiments isOpen getValue isMultiValueExperimentOpen',
  'layout-utils': 'init runLayout registerLayoutFunc createSiteData',
  'image-client': 'getData populateGlobalFeatureSupport fittingTypes alignTypes htmlTag upscaleMethods',
  'image-client.fittingTypes': `
    SCALE_TO_FILL SCALE_TO_FIT STRETCH ORIGINAL_SIZE TILE TILE_HORIZONTAL TILE_VERTICAL FIT_AND_TILE LEGACY_STRIP_TILE
    LEGACY_STRIP_TILE_HORIZONTAL LEGACY_STRIP_TILE_VERTICAL LEGACY_STRIP_SCALE_TO_FILL LEGACY_STRIP_SCALE_TO_FIT
    LEGACY_STRIP_FIT_AND_TILE LEGACY_STRIP_ORIGINAL_SIZE LEGACY_ORIGINAL_SIZE LEGACY_FIT_WIDTH LEGACY_FIT_HEIGHT
    LEGACY_FULL LEGACY_BG_FIT_AND_TILE LEGACY_BG_FIT_AND_TILE_HORIZONTAL LEGACY_BG_FIT_AND_TILE_VERTICAL
    LEGACY_BG_NORMAL
  `,
  'image-client.alignTypes': 'CENTER TOP TOP_LEFT TOP_RIGHT BOTTOM BOTTOM_LEFT BOTTOM_RIGHT LEFT RIGHT',
  'image-client.htmlTag': 'BG IMG SVG',
  'image-client.upscaleMethods': 'AUTO CLASSIC SUPER',
  skinUtils: 'createSkinCss renderParam',
  'quv-dom-sanitizer': 'sanitizeSVG validateSVG',
  'dorvo-animations': 'create animationProperties',
  'dorvo-components-layout': 'siteButtonLayout',
  mobileLayoutUtils: 'translateComponents getSnugLayout splitToFragments sortSiblings getComponentsOrder',
  thirdPartyAnalytics: `
    reportGoogleAnalytics reportBiAnalytics reportPageEvent initFacebookRemarketingUserPixel
    initFacebookRemarketingPixelId fireFacebookRemarketingPixel fireFacebookCustomEvent initGoogleRemarketingPixel
    fireGoogleRemarketingPixel initYandexMetrika reportYandexPageHit reportGoogleTagManager hasAccount
    decorateReporter
  `,

  // Component core.
  componentsCore: `
    dataRequirementsCheckerRegistrar compRegistrar siteAspectsRegistry dorvoTypesFetchersRegistry activityTypes
    activityService mixins utils quvTransitionGroup
  `,
  'componentsCore.dataRequirementsCheckerRegistrar': `
    registerCheckerForCompType getCheckerForCompType registerCheckerForAppDefId getAppDefIdCheckerMap
    registerCheckerForAllCompsOfType getAllCompsOfTypeChecker
  `,
  'componentsCore.compRegistrar': `
    getCompClass getCompReactClass invalidate extend register isRegistered registerExtension
    registerCommonExtensionForAllComponents unregisterExtension unregisterCommonExtensionFromAllComponents
    registerMobxObserver registerQuvHOC keys generateRuntimeState
  `,
  'componentsCore.siteAspectsRegistry': `
    registerSiteAspect getSiteAspectConstructor getAllAspectConstructors registerHostLibsAspect
    getHostLibsAspectConstructor
  `,
  'componentsCore.dorvoTypesFetchersRegistry': 'registerFetchersNamespace getRegisteredFetchers',
  'componentsCore.activityTypes': 'TPAActivity ContactFormActivity DynamicContactFormActivity SubscribeFormActivity',
  'componentsCore.activityService': 'reportActivity',
  'componentsCore.mixins': `
    skinBasedComp customSkinBasedComp skinInfo cyclicTabbingMixin blockOuterScrollMixin uniquePageIdMixin
    galleryImageExpandedActionMixin mobileDropDownMenuMixin mediaZoomWrapperMixin postMessageCompMixin
    createChildComponentMixin
  `,
  'componentsCore.utils': `
    accessibility matrixAnimationManipulation boxSlideShowCommon galleryPagingCalculations fullScreenOverlay
  `,
  'componentsCore.utils.accessibility': 'addFocusRingClass getTabbaleElements keyboardInteractions',
  'componentsCore.utils.accessibility.keyboardInteractions': `
    activateBySpaceButton activateByEnterButton activateBySpaceOrEnterButton
  `,
  'componentsCore.utils.matrixAnimationManipulation': 'getSortedArrayAndStagger',
  'componentsCore.utils.galleryPagingCalculations': `
    getNumberOfDisplayedRows getItemsPerPage getTotalPageCount getNextPageItemIndex getPrevPageItemIndex
    getCounterText getPageItems getPageItemsByStartIndex getLastItemIndex
  `,
  'componentsCore.utils.boxSlideShowCommon': `
    getNextSlideIndex getPrevSlideIndex getSlidesFromChildrenByStructure getShownOnAllSlidesFromChildrenByStructure
    isBoxOrStripSlideShowComponent isBoxOrStripSlideShowSlideComponent getMatchingChildSlideType
  `,
  'componentsCore.utils.fullScreenOverlay': 'createOverlay',
  skins: 'skinsMap skinsRenderer registerRenderPlugin params',
  'skins.skinsMap': 'get addBatch',
  'skins.params': 'renderParam getSkinDefaultParams getSkinExports',

  // Component library.
  'dorvo-components': `
    HOC mixins dorvoTypesDefinitions utils constants components DorvoComponent DorvoComponentHelperMethods
  `,
  'dorvo-components.HOC': 'withHandleAction withBehaviors',
  'dorvo-components.mixins': `
    compStateMixin inputFocusMixin runTimeCompData validatableMixin validatableWithSyncMixin skinBasedComp
    textScaleMixin animatableMixin animationsMixin buttonMixin textCompMixin compActionMixin baseCompMixin
    overflowWrapperMixin inlineContentMixin fixedPositionContainerMixin scrollMixin timersMixins skinInfoMixin
  `,
  'dorvo-components.mixins.inputFocusMixin': 'INPUT_FOCUS_BEHAVIORS',
  'dorvo-components.mixins.validatableMixin': 'validatable getPublicState VALIDATABLE_BEHAVIORS',
  'dorvo-components.mixins.validatableWithSyncMixin': `
    validatableWithSync getPublicState VALIDATABLE_WITH_SYNC_BEHAVIORS
  `,
  'dorvo-components.mixins.timersMixins': 'timeoutsMixin intervalsMixin',
  'dorvo-components.mixins.scrollMixin': 'getMixinSkins',
  'dorvo-components.utils': `
    imageClient createReactElement createDorvoTypesDefinitions dorvoTypesUtils skinsRenderer styleNodeUtils
    collectFontsFromLoadedCompStyles animationsQueueHandler createChildComponentUtils fixInvalidStyles
    textComponentsUtils masterPageUtils pinnedLayerHelper lightboxLayerHelper
  `,
  'dorvo-components.utils.dorvoTypesUtils': `
    getDorvoTypesFromPropTypes getDorvoTypesForChildComponentClass getDorvoTypesByDefinition
    getDorvoPropsSelectorForReactClass resolveComponentProps
  `,
  'dorvo-components.utils.createChildComponentUtils': 'getChildStyleDataFromSkinPart getChildDorvoTypes',
  'dorvo-components.utils.skinsRenderer': 'createSkinCss renderSkinHTML registerRenderPlugin',
  'dorvo-components.utils.styleNodeUtils': 'generateStyleNode',
  'dorvo-components.utils.animationsQueueHandler': 'flushQueue getElementsByRefs',
  'dorvo-components.constants': 'MEDIA SITE',
  'dorvo-components.DorvoComponentHelperMethods': 'getRequiredProps updateData updateProps requiredPropTypes',
  'dorvo-components.DorvoComponentHelperMethods.requiredPropTypes': `
    isTouchDevice isMobileView isMobileDevice isDebugMode isQAMode hideComponentsListForQa structure rootId
    currentUrlPageId styleId skin logger style compProp compData compActions componentPreviewState componentViewMode
    activateModeById deactivateModeById switchModesByIds transformSkinProperties isExperimentOpen
    setCustomClickOccurred renderFixedPosition id className rotationInDegrees siteWidth isCollapsed compBehaviors
    isHorizontallyDocked shouldHideAnimatable isMeshLayoutMechanism isResponsive setRuntimeCompData
    setRuntimeCompProps
  `,
  'dorvo-components.DorvoComponent': 'propTypes',
  'dorvo-components.components': `
    HeaderContainer FooterContainer MasterPage Image ZoomedImage Anchor FiveGridLine VerticalLine ScreenWidthContainer
    PagesContainer PageGroup FeskPageGroup imageCommon Video SiteButton ThemeRenderer FormContainer GroupContainer
    LegacyContainer Container AppWidget WRichText WPhoto ClipArt ThemeRendererWithFonts RefComponent Section
    HeaderSection FooterSection MembersAreaSection
  `,
  'dorvo-components.components.imageCommon': 'imageElements',

  // Layout engine.
  layout: `
    reLayout enforceAndPatch enforceAnchors updateBodyNodeStyle reportPresetIframes registerCustomMeasure
    registerAdditionalMeasureFunction registerShapesMeasureFunction registerCustomLayoutFunction
    registerCustomDomChangesFunction registerPatcher registerPatchers registerRequestToMeasureDom
    registerPureDomWidthMeasure registerPureDomHeightMeasure unregisterPureDomHeightMeasure
    registerRequestToMeasureChildren registerMeasureChildrenFirst registerLayoutInnerCompsFirst singleCompLayout
    createDOMPatchers spaceCalculationsRegardingQuvAds rootLayoutUtils specificComponents
  `,
  'layout.singleCompLayout': `
    measureComponent measureComponentChildren patchComponent isComponentDead componentHasCustomMeasure
    componentHasCustomPatcher registerCustomMeasure registerAdditionalMeasureFunction registerCustomLayoutFunction
    registerCustomDomChangesFunction registerPatcher registerPatchers registerRequestToMeasureDom
    registerPureDomWidthMeasure registerPureDomHeightMeasure unregisterPureDomHeightMeasure
    registerRequestToMeasureChildren
  `,
  'layout.spaceCalculationsRegardingQuvAds': 'getFirstUnoccupiedTopCoordinate getScreenHeightExcludingAds',
  'layout.rootLayoutUtils': 'references measureNodeImage getRootWidth',
  'layout.rootLayoutUtils.references': 'IMAGE_REF SVG_REF RECT_REF PATTERN_REF MASK_SVG_REF MASK_USE_REF',
  'layout.specificComponents': `
    backdropLayout screenWidthContainerLayout matrixGalleryLayout paginatedGridGalleryLayout richtextLayout
    slideShowLayout sliderGalleryLayout wPhotoLayout imageLayout menuLayout
  `,
  'layout.specificComponents.menuLayout': 'dropDown vertical',
  'layout.specificComponents.menuLayout.dropDown': 'measure patch',
  'layout.specificComponents.menuLayout.vertical': 'measure patch',
  'layout.specificComponents.backdropLayout': 'BACKDROP_PATHS_TO_REQUEST_MEASURE measure patch',
  'layout.specificComponents.screenWidthContainerLayout': 'measureContainer measureScreenWidthContainer',
  'layout.specificComponents.wPhotoLayout': 'childImageComponent patchNodePhoto measurePhoto',
  'layout.specificComponents.imageLayout': 'measureNodeImage patchNodeImage layoutChildNodeImages',
  'layout.specificComponents.matrixGalleryLayout': 'measureMatrixGallery getChildrenIdToMeasure patchMatrixGallery',
  'layout.specificComponents.paginatedGridGalleryLayout': `
    patchPaginatedGridGallery getChildrenIdToMeasure customMeasurePaginatedGridGalleryLayout
  `,
  'layout.specificComponents.slideShowLayout': 'measureSlideShow getChildrenIdToMeasure patchSlideShow',
  'layout.specificComponents.sliderGalleryLayout': `
    getChildrenIdToMeasure measureSliderGalleryLayout patchSliderGalleryLayout
  `,
  'layout.specificComponents.richtextLayout': 'richTextCompName measureWRichText patchWRichText',

  // Component packages that others build on.
  components: 'siteButton dropDownMenu backdrop infoTip scriptClass mediaCommon translationRequirementsChecker',
  'components.translationRequirementsChecker': 'registerCommonLanguageRequirement',
  'components.mediaCommon': 'backdrop defaultMediaStyle popupMediaStyle mediaLogicMixins mediaBehaviors',
  'components.mediaCommon.mediaLogicMixins': 'fill mediaPlayer',
  'components.mediaCommon.mediaBehaviors': 'fill mediaPlayer',
  'components.mediaCommon.mediaBehaviors.fill': 'play playPreview pause stop',
  'components.mediaCommon.mediaBehaviors.mediaPlayer': `
    togglePlay play playPreview pause stop setVolume mute unMute seek seekStart seekEnd enterFullScreen exitFullScreen
  `,
  // Some packages take the two as they are, others out of the records that they belong to.
  galleriesCommon: 'utils mixins galleriesHelperFunctions galleryAutoPlayMixin',
  'galleriesCommon.utils': 'galleriesHelperFunctions',
  'galleriesCommon.utils.galleriesHelperFunctions': `
    getSkinHeightDiff getSkinWidthDiff getGalleryHeight getDisplayerHeightDiff getDisplayerWidthDiff
    MIN_GALLERY_HEIGHT
  `,
  'galleriesCommon.mixins': 'galleryAutoPlayMixin',
  imageZoom: 'imageZoom imageZoomDisplayer mediaZoom mobileMediaZoom touchMediaZoom touchMediaZoomItem',
  textCommon: 'textScaleMixin baseTextInput labelUtils',
  'textCommon.labelUtils': `
    measureComponentWithLabel getLabelPadding getLabelFntStyle getLabelStyle hasLabel showRequired
    getBaseInputWithLabelSkinProperties
  `,
  linkBar: 'linkBar linkBarItem',
  mediaContainer: 'hoverBox column mediaContainer mediaContainerFactory',
  quvFreemiumBanner: 'banner banner2 coBrandingBanner',

  // Application frames.
  tpaComponents: `
    tpaWidgetNative tpaWidgetNativeDeadComp nativeCompRequireService widget section multiSection gluedWidget worker
    tpaMixins gluedWidgetMeasuringUtils GluedWidgetPatcher tpaSectionPatcher common services sitePages bi
  `,
  'tpaComponents.nativeCompRequireService': 'requireComponentFromUrl',
  'tpaComponents.tpaMixins': 'tpaUrlBuilder tpaCompApi tpaCompBase',
  'tpaComponents.tpaSectionPatcher': 'patchTPASection',
  'tpaComponents.common': 'metaData TPAUrlBuilder TPABaseUrlBuilder utils supportedSiteEvents',
  'tpaComponents.common.metaData': 'PERF_CATEGORY PERMITTED_GLUED_TPAS_IN_MOBILE PERMITTED_FULL_SCREEN_TPAS_IN_MOBILE',
  'tpaComponents.common.utils': `
    Constants getAppData getAppDataByAppDefinitionId getAppDefId getClientSpecMap stripPubSubPrefix
    addPubSubEventPrefix isTPASection isGluedWidget sdkVersionIsAtLeast getVisitorUuid getInstanceFromAppData
    getInstanceFromClientSpecMap isPageMarkedAsHideFromMenu getDebuggingParamsFromUrl appendProtocolToUrlIfNeeded
    getIFramePermissions getTpaOverrideMap getCacheKiller isBlog isEcom
  `,
  'tpaComponents.common.utils.Constants': `
    TPA_PUB_SUB_PREFIX MULTI_SECTION_DELIMITER TOP_PAGE_ANCHOR_PREFIX ECOM SOCIAL_BLOG
  `,
  'tpaComponents.common.supportedSiteEvents': `
    SCROLL PAGE_NAVIGATION PAGE_NAVIGATION_IN PAGE_NAVIGATION_OUT PAGE_NAVIGATION_CHANGE STATE_CHANGED SESSION_CHANGED
    INSTANCE_CHANGED CONSENT_POLICY_UPDATE COMMON_CONFIG_UPDATE MEMBER_DETAILS_UPDATED SITE_METADATA_CHANGED KEY_DOWN
    KEY_UP
  `,
  'tpaComponents.services': 'tpaPreviewEditorCommunicationService clientSpecMapService pageService',
  'tpaComponents.services.tpaPreviewEditorCommunicationService': 'doPostMessage',
  'tpaComponents.services.clientSpecMapService': `
    getAppDataByAppDefinitionId isSuperAppByCompId isCurrentPageFullResponsive getWidgetDataByTpaPageId isFullPage
    isFullPageDesktopOnly getNativeComponentUrl
  `,
  'tpaComponents.services.pageService': 'mapPageToWidgets',
  'tpaComponents.sitePages': 'getSitePagesInfoData getSitePagesData',
  'tpaComponents.bi': 'errors events',
  'tpaComponents.bi.errors': `
    SDK_SET_HEIGHT_ERROR SDK_PUBSUB_PUBLISH_ERROR SDK_NAVIGATION_TO_SECTION_ERROR ECOM_MISSING_PAGES
    APP_IS_NOT_RESPONSIVE
  `,
  'tpaComponents.bi.events': `
    JS_SDK_FUNCTION_CALL GALLERY_FUNCTION_CALL APP_STATE_CHANGED RELOAD_TPA_CLICK APP_IS_ALIVE_ERROR
  `,

  // Core utilities. The members from `mediaConsts` on come out of the base libraries.
  coreUtils: `
    componentUtils countryCodes svg media filterHtmlString behaviorsService behaviorHandlersFactory animationsService
    dorvoTypes propsSelectorsUtils staticValue styleCollector colorParser integrations triggerTypesConsts linkRenderer
    linkTypes linkUtils menuUtils fontUtils translationsLoader masterPageLayoutUtils originalValuesMapGenerator
    getComponentsAnchorsMetaData layoutAnchors quvUserApi scrollAnchors Store renderUtils scriptsOverridesService
    componentVisibility fileUploadManager externalScriptRegistery fullToDisplayedJson jsonUpdaterRegistrar mobileUtils
    modesUtils structureDimensions stubPageUtil versionUtils quvappsClassicsLogger socialShareHandler
    socialCounterDatabaseAPI getPackagesForComponent allPackages packagesToCallbacks
    getPackagesToCallbacksForComponent getAllPackagesForAllComponents getCallbackForRequiredPackage browserUtils
    mediaConsts imageUtils containerBackgroundUtils svgFilters matrixCalculations matrixScalingCalculations
    mediaZoomCalculations displayedOnlyStructureUtil timersMixins svgMask svgUtils classNames renderDoneMixin
    animationFrame scrollUtils throttleUtils contentAreaUtil domMeasurements anchorTagsGenerator style errorPages
  `,
  'coreUtils.svg': 'createSvgFetchRequest svgStringToStoreData',
  'coreUtils.media': 'getMediaUrl',
  'coreUtils.behaviorsService': 'handleBehaviors behaviorUniqueIdentifier',
  'coreUtils.behaviorHandlersFactory': `
    registerHandler getHandler registerBehaviorPreprocessor getBehaviorPreprocessor
  `,
  'coreUtils.animationsService': `
    playAnimations hideElementsByAnimationType revertHideElementsByAnimations stopAndClearAnimations
    isAnimationPlayable
  `,
  'coreUtils.dorvoTypes': 'shortenStyleId',
  'coreUtils.propsSelectorsUtils': `
    createComponentDorvoType createGlobalDorvoType createComponentDorvoTypeFetcher createGlobalDorvoTypesFetcher
    isComponentDorvoType isGlobalDorvoType isCompareStructuralDorvoType getGlobalId fetch
  `,
  'coreUtils.styleCollector': 'registerClassBasedStyleCollector collectStyleIdsFromFullStructure',
  'coreUtils.colorParser': 'isThemeColor getColor getHexColor getColorValue',
  'coreUtils.integrations': 'storageBridgeWrapper lumbraAnalytics fullStory ravenUtils',
  'coreUtils.integrations.storageBridgeWrapper': 'init',
  'coreUtils.integrations.lumbraAnalytics': 'trackEvent reportPageView',
  'coreUtils.integrations.fullStory': 'start',
  'coreUtils.integrations.ravenUtils': `
    initRavenUtils initSentryUtils createNewInstance createNewSentryInstance start setGlobalTagForErrors
    setGlobalContextForErrors sendInfoMessage setTag uninstall captureError breadcrumb
  `,
  'coreUtils.triggerTypesConsts': `
    DID_LAYOUT SCROLL RESIZE PAGE_CHANGED PAGE_RELOADED SITE_READY TRANSITION_ENDED TRANSITION_STARTED
    MODE_CHANGED_INIT MODE_CHANGED_EXECUTE ACTIONS_ADDED_LAYOUTED ACTIONS_REMOVED
  `,
  'coreUtils.linkRenderer': `
    renderLink renderImageZoomLink renderPageLink isExternalLink isRelativeUrl isEmailLink getLinkUrlFromLinkProps
    CONSTS
  `,
  'coreUtils.linkRenderer.CONSTS': 'LOGIN_TO_QUV_URL',
  'coreUtils.linkTypes': `
    PAGE_LINK EXTERNAL_LINK ANCHOR_LINK LOGIN_TO_QUV_LINK EMAIL_LINK PHONE_LINK WHATSAPP_LINK DOCUMENT_LINK
    SWITCH_MOBILE_VIEW_MODE DYNAMIC_PAGE_LINK ADDRESS_LINK
  `,
  'coreUtils.linkUtils': `
    getEmailLink getPhoneLink getWhatsAppLink getDocumentLink navigateToLink navigateToPage
    getRelevantLinkDataFromMenuItem
  `,
  'coreUtils.menuUtils': `
    getSiteMenuWithRender getSiteMenuWithoutRenderedLinks getMenuById getMenuItems getDropDownWidthIfOk getMaxWidth
    getMinWidth removeAllElementsWithWidthZero getActiveAnchorInPage shouldHighlightAnchorInPage
  `,
  'coreUtils.fontUtils': `
    getMetadata getPageUsedFontsList getPageFontsMetaData getGoogleFontsUrl getCssUrls getQuvStoredFontsCssUrls
    getQuvHelveticaUrl getFontClassName getBrowserFontSupport getStyleWithSpecificFontFaces parseFontStr
    parseStyleFont getFontFamily getFontFallback getFontFamilyWithFallbacks getQuvStoredFontsCssUrlsWithParams
    getCurrentSelectablefontsWithParams getFontsUrlWithParams getThemeFontsCss fontToCSSWithColor
    getFontFamilyPermissions
  `,
  'coreUtils.translationsLoader': `
    getRequest load isLoaded resolveTranslations getTranslationAllKeys getTranslation overrideTranslations
    setToUseOldTranslations filterRequiredLangs TranslationsLoaderFactory
  `,
  'coreUtils.masterPageLayoutUtils': `
    getMasterPageSections getMasterPageChildrenSegregateByIsSection shouldApplyMobileTightLayout MASTER_PAGES_SECTIONS
  `,
  'coreUtils.originalValuesMapGenerator': 'createOriginalValuesMap',
  'coreUtils.layoutAnchors': `
    createPageAnchors createChildrenAnchors createMobileTightMasterPageAnchors createMobileTightSectionsAnchors
    getNonAnchorableHeightForSkin
  `,
  'coreUtils.quvUserApi': `
    getUsername getLanguage getLanguageFromSiteData isSessionValid logout getLanguages getLangDirection
  `,
  'coreUtils.scrollAnchors': `
    getPageTopAnchor getPageAnchors calcAnchorScrollToPosition getActiveAnchor getAnchorsDataSortedByY getAnchor
    getHighestAnchorByStructure normalizeYOffset isSpecialAnchor getSortedAnchorsByY SCROLL_PAGE_TOP_Y_POS
  `,
  'coreUtils.renderUtils': `
    mapInAlphabeticalOrder noAppsOnSite hasPlatformAppOnRenderedRoots isWidgetExcludedFromOOIPreview
  `,
  'coreUtils.scriptsOverridesService': `
    getControllersOverride getWidgetsOverride getUrlOverrideForWidget getUrlOverrideForControllerScript
    getValidScriptOverrides
  `,
  'coreUtils.componentVisibility': 'registerPlugin isComponentVisible',
  'coreUtils.fileUploadManager': 'uploadFile',
  'coreUtils.externalScriptRegistery': 'getScriptDescription',
  'coreUtils.fullToDisplayedJson': 'getDisplayedJson applyModesOnSerializedStructure',
  'coreUtils.jsonUpdaterRegistrar': 'registerPlugin getCompPlugin registerLayouterComp getCompLayouter',
  'coreUtils.mobileUtils': 'getMobileFontSize convertFontSizeToMobile getMinFontSize buildDeepStructure',
  'coreUtils.modesUtils': `
    getActiveModeData getActiveComponentModeIds getModeChanges resolveCompActiveModesRecursive
    getActiveModesForActivationChange isCompVisibleAfterRemovalFromMode
  `,
  'coreUtils.structureDimensions': 'createDimensionsMap',
  'coreUtils.stubPageUtil': 'stubifyPage clearStubifyPageData',
  'coreUtils.versionUtils': 'versionGreaterEqual',
  'coreUtils.quvappsClassicsLogger': `
    events errors reportError reportEvent reportFirstTimeRenderStart reportFirstTimeRenderFinish
    reportAppPartMetadataError
  `,
  'coreUtils.socialShareHandler': 'handleShareRequest shortenURL',
  'coreUtils.socialCounterDatabaseAPI': `
    getAllCountersForPost updateCounter toggleUserLike updateCategoryTagSearchesCounter
  `,
  'coreUtils.browserUtils': 'isFacebookApp isIOS',

  // Warm-up utilities.
  warmupUtils: `
    SiteData SiteDataPrivates siteDataUtils tpaWarmup DALFactory pathValidationUtil observableDataHandlers pointers
    dataResolver dataRefs quvUrlParser pagesUrlUtils routerUtils siteStructureUtils platformAppsUtils
    MobileDeviceAnalyzer ajaxLibrary shouldShowDebugInformation indicator compAlignmentUtils coreTpaUtils
    flatStructureUtil languages mobileUtils maxScrollHandler multilingual sessionFreezer structuresDescription
    svgFeatureDetection touchMediaZoomUtils warmupMenuUtils imageClient layoutUtils measurerUtils positionAndSize
    proxyLayoutRegistrar layoutAPI loggingUtils trackingReporter log
  `,
  'warmupUtils.siteDataUtils': `
    incrementQuvappsRenderCounter setRootNavigationInfo isMobileStructureExists getBrowserFlag getSvgString getSvgInfo
    setSvgShapeStore getMediaStore isEditingMode isQuvAdsAllowed isHeaderFixedPosition getMapFromPageUriSeoToPageId
    getRequestModel getRendererModel setCustomUrlMapping getAllPageIds updateScreenSize isPageLoaded
  `,
  'warmupUtils.tpaWarmup': `
    isTPAComp getComponentFromCurrentAndMasterPage isTpaSupported isTpaSupportedInWarmup reportPerformanceBiEvent
    reportWarmupPerformanceBiEvent getTemplateValuesFromUrl events tpaDataService
  `,
  'warmupUtils.tpaWarmup.tpaDataService': 'getTpaDataContent getValue',
  'warmupUtils.DALFactory': `
    getCacheInstance getInstance getPointersInstance getFullPagesData setObservableDataHandlers
  `,
  'warmupUtils.pathValidationUtil': `
    validatePathExist validatePath validatePathExistsAndCorrect setObservableDataHandlers
  `,
  'warmupUtils.observableDataHandlers': 'setObservableDataHandlers',
  'warmupUtils.pointers': 'pointerGeneratorsRegistry PointersCache DataAccessPointers',
  'warmupUtils.pointers.pointerGeneratorsRegistry': `
    registerDataAccessPointersGenerator registerPointerType getRegularJsonGenerators
    getBothRegularAndFullJsonGenerators getAllTypes
  `,
  'warmupUtils.dataResolver': `
    getDataByQuery getSinglePageDataByQuery getFlatMapOfNestedItem cloneDataItemWithNewRefIdsRecursively
    getDataRefsForDataItems
  `,
  'warmupUtils.dataRefs': 'Data Design Properties Style',
  'warmupUtils.quvUrlParser': 'parseUrl getUrl normalizeProtocolForSameSite utils',
  'warmupUtils.quvUrlParser.utils': 'getResolvedSiteData queryParamsWhitelist',
  'warmupUtils.pagesUrlUtils': `
    ensureUrlFormatModel getMapFromPageUriSeoToPageId getPageURLs getMasterPageURLs getPageJsonFileName
    getMasterPageJsonFileName getPageJsonFileNameFromUrl getJsonUrlFromJsonFileName
  `,
  'warmupUtils.routerUtils': 'isDynamicPage',
  'warmupUtils.siteStructureUtils': 'getPages getApps getRouterPrefixes getAppPrefixes getLightboxes clientSpecMap',
  'warmupUtils.siteStructureUtils.clientSpecMap': 'hasMainSection',
  'warmupUtils.platformAppsUtils': `
    widgetTypes joinURL hasQuvCode getSiteExtensionAppDataIfExist addSiteExtensionsApps
  `,
  'warmupUtils.ajaxLibrary': 'register ajax get',
  'warmupUtils.indicator': 'init updateState updateStateOnClientSide STATES getState',
  'warmupUtils.compAlignmentUtils': 'getLeft getTop',
  'warmupUtils.coreTpaUtils': 'isTpaByAppType',
  'warmupUtils.flatStructureUtil': 'buildDeepStructure getDeepStructureForComp',
  'warmupUtils.mobileUtils': 'isIpadIOS13 isIOS13Device',
  'warmupUtils.maxScrollHandler': 'register unregister reportMaxScroll',
  'warmupUtils.multilingual': `
    getCurrentLanguageCode getOriginalLanguage getTranslationLanguages getTranslationPath generatePageTranslationsData
    setCurrentLanguage PointerOperation EMPTY_TRANSLATION_DATA
  `,
  'warmupUtils.sessionFreezer': 'freeze start',
  'warmupUtils.structuresDescription': `
    getRootDescriptor getInner getOuter getSiteBackground getQuvAds getSiteBackgroundStructure
  `,
  'warmupUtils.svgFeatureDetection': 'flags',
  'warmupUtils.touchMediaZoomUtils': 'createStageData generateTransformString getImageApiData',
  'warmupUtils.warmupMenuUtils': `
    getSiteMenu getMenuById getMenuItems getDropDownWidthIfOk getMaxWidth getMinWidth removeAllElementsWithWidthZero
    getActiveAnchorInPage shouldHighlightAnchorInPage
  `,
  'warmupUtils.imageClient': 'getData populateGlobalFeatureSupport fittingTypes alignTypes htmlTag upscaleMethods',
  'warmupUtils.layoutUtils': 'getLayoutMechanism stretchInCenteredContainer getPageBottomChildEnd getStyle',
  'warmupUtils.measurerUtils': `
    getScreenWidth getSiteMarginBottom isFooterFixedPosition getContainerVerticalMarginFromContent
  `,
  'warmupUtils.positionAndSize': `
    getPositionAndSize getVerbsPositionAndSize getAbsolutePositionAndSize isVerbsLayout getYInPixels getHeightInPixels
    getPositionAndSizeRounded getYInPixelsRounded getHeightInPixelsRounded
  `,
  'warmupUtils.proxyLayoutRegistrar': 'registerCustomMeasure getProxiesToMeasure',
  'warmupUtils.loggingUtils': 'bi suvaroLogger logger performance newrelic imagesBi performanceMetrics',
  'warmupUtils.loggingUtils.bi': 'errors',
  'warmupUtils.loggingUtils.suvaroLogger': `
    init create interactionStarted interactionEnded breadcrumb captureError appLoaded INTERACTIONS
  `,
  'warmupUtils.loggingUtils.logger': `
    register reportBI shouldSendReport getVisitorId extractAdditionalParams sanitizePIIForBi reportBeatEvent
  `,
  'warmupUtils.loggingUtils.performance': `
    mark measure start startOnce finish time getMark getMeasure clearMarks clearMeasures now getResourceSize
    timeOrigin VERBOSE
  `,
  'warmupUtils.loggingUtils.newrelic': 'setCustomAttribute addPageAction finished',
  'warmupUtils.trackingReporter': 'register reportDuration',

  // Base libraries.
  warmupUtilsLib: `
    browserDetection constants siteConstants urlUtils hashUtils stringUtils cookieUtils guidUtils objectUtils
    dataUtils dockUtils layoutUtils biLoggerSanitizer log blogAppPartNames parseValueByPropertyType
    isMoveStyleExperimentOpen displayedOnlyStructureUtil svgFeatureDetection
  `,
  'dorvo-core-utils': `
    urlUtils validationUtils cookieUtils objectUtils dataUtils siteConstants svgUtils fragment cssUtils fonts xssUtils
    hashUtils StoreNew errorPages
  `,

  // Modules that a package may name too. Without members here they must only be there.
  'fesk-components': `
    FeskSite SiteRoot SystemAnchor FeskPageGroup FontsContainer PopupRoot ResponsiveStylesRenderer gallerySeoHOC
    tpaSeoHOC CssContainer PopoverLayer RemoteRefDeadComp GhostRefComp MaxZIndexComponent PinnedRootBeforeHeader
    PinnedRootBeforePagesContainer PinnedRootMain PinnedRootBeforeFooter PinnedRootAfter
  `,
  skinExports: '',
  displayer: '',
  comboBoxInput: '',
}

// Records of the base libraries, the same wherever a module has a member of that name.
const sharedRecords: Record<string, string> = {
  constants: `
    COMP_IDS VIEW_MODES PAGE_DATA_DATA_TYPES DATA_TYPES LANDING_PAGES_COMP_IDS STYLES_PER_PAGE_VER
    BODY_NOT_RENDERED_ERR COMP_LAYOUT_OPTIONS
  `,
  'constants.COMP_LAYOUT_OPTIONS': 'REPEATER',
  'constants.COMP_LAYOUT_OPTIONS.REPEATER': 'ALIGNMENTS',
  'constants.COMP_LAYOUT_OPTIONS.REPEATER.ALIGNMENTS': 'LEFT RIGHT CENTER JUSTIFY',
  'constants.VIEW_MODES': 'MOBILE DESKTOP',
  siteConstants: `
    URL_FORMATS GLOBAL_IMAGE_QUALITY GLOBAL_IMAGE_QUALITY_PROPERTIES SAME_PAGE_SCROLL_ANCHORS PAGE_ANCHORS
    COMP_MODES_TYPES DEFAULT_PAGE_URI_SEO FREE_DOMAIN LAYOUT_MECHANISMS COMP_SIZE errorPages
    ACTION_TYPES
  `,
  'siteConstants.URL_FORMATS': 'SLASH HASH_BANG',
  'siteConstants.PAGE_ANCHORS': 'TOP_ANCHOR_ID BOTTOM_ANCHOR_ID TOP_ANCHOR_COMP_ID BOTTOM_ANCHOR_COMP_ID',
  'siteConstants.ACTION_TYPES': `
    SYNC_VALIDATION_DATA SET_CUSTOM_VALIDITY UPDATE_VALIDITY_INDICATION IMAGE_CHANGED ITEM_CLICKED IMAGE_EXPANDED
  `,
  'siteConstants.COMP_MODES_TYPES': 'DEFAULT HOVER SCROLL WIDTH APPLICATIVE',
  'siteConstants.FREE_DOMAIN': 'VIDEZIZ BRAMLO QUV',
  'siteConstants.errorPages': 'NOT_FOUND',
  errorPages: 'IDS',
  'errorPages.IDS': 'NOT_FOUND',
  mediaConsts: `
    backdropConsts eventTypes playbackTypes errorTypes playback availabilityReadyStates supportedParentProps
    defaultMediaStyle popupMediaStyle ACTION_TYPES
  `,
  'mediaConsts.ACTION_TYPES': 'MUTE UN_MUTE',
  'mediaConsts.availabilityReadyStates': 'IDLE IN_PROCESS',
  'mediaConsts.backdropConsts': `
    BACKDROP MEDIA MEDIA_PADDING IMAGE VIDEO POSTER WEBGL CANVAS OVERLAY UNDERLAY BG_COLOR BG_IMAGE COLOR_BG_PARAMS
    MEDIA_PARAMS OVERLAY_PARAMS MEDIA_PADDING_PARAMS IMAGE_PARAMS IMAGE_BG_PARAMS VIDEO_PARAMS WEBGL_PARAMS
    IFRAME_VIDEO_PARAMS
  `,
  'mediaConsts.eventTypes': 'MOUNT LOAD PLAYSTATE ERROR VOLUME RATE TIME_UPDATE PROGRESS',
  'mediaConsts.playbackTypes': `
    LOADING READY PLAYING PAUSED PLAY_ENDED SEEKING SEEKING_ENDED SEEK_PLAYING SEEK_PAUSED PLAY_PREVIEW STOPPING STOPPED
  `,
  'mediaConsts.errorTypes': 'NO_HLS_VIDEO NO_VIDEO_FOUND VIDEO_GENERAL_ERROR WEBGL_ERROR',
  'mediaConsts.playback': 'SUPPORTED_MEDIA_ATTRIBUTES',
  urlUtils: `
    parseUrl toQueryString toQueryParam joinURL isExternalUrl isRelativeUrl setUrlParams updateUrl isQueryParamOn
    isTrue origin baseUrl getBaseUrlWithPath getMediaUrlByContext isSame isHostnameYandexWebvisor
    buildFullUrl addProtocolIfMissing cacheKiller persistentCacheKiller
  `,
  cookieUtils: 'parseCookieString getCookie setCookie deleteCookie',
  stringUtils: 'isTrue startsWith',
  guidUtils: 'getGUID getUniqueId nameUUIDFromString',
  objectUtils: 'cloneDeep ensurePath setInPath resolvePath filter',
  dataUtils: 'getChildrenData findCompInStructure',
  hashUtils: 'SHA256',
  'hashUtils.SHA256': 'hex_sha256 b64_sha256',
  biLoggerSanitizer: 'sanitizePII',
  log: 'error warn verbose info',
  blogAppPartNames: `
    ARCHIVE CUSTOM_FEED POSTS_GALLERY TICKER FEATURED_POSTS POSTS_LIST FEED TAG_CLOUD SINGLE_POST RELATED_POSTS
  `,
  displayedOnlyStructureUtil: 'getRepeaterTemplateId getRepeaterItemId getUniqueDisplayedId getUniqueStructure',
  matrixCalculations: 'getItemWidth getItemHeight getItemPosition getAvailableRowsNumber getImageStyle',
  matrixScalingCalculations: `
    getSizeAfterScaling getContainerSize updateImageWrapperSizes measureFlexibleHeightGallery
  `,
  mediaZoomCalculations: 'getDesktopViewDimensions getNonOptimizedViewDimensions getMobileViewDimensions',
  containerBackgroundUtils: 'getBgEffectName convertStyleToDimensions getImageUrlPreMeasureParams',
  imageUtils: 'getImageComputedProperties getContainerSize getImageMeanBrightness',
  svgFilters: 'isFilterExists getProperties getFilter getShadow',
  svgMask: 'getMask getCSSMask',
  validationUtils: 'isValidUrl',
  svgUtils: 'svgIdToUrl SVG_ROOT SVG_STORES SVG_TYPES EMPTY_SHAPE EMPTY_SVG_ID svgStringToStoreData sanitizeSVG',
  'svgUtils.SVG_STORES': 'CONTENT INFO BOX_BOUNDARIES',
  'svgUtils.SVG_TYPES': 'SHAPE UGC',
  fragment: 'document',
  cssUtils: 'normalizeColorStr getColorsCssString',
  fonts: `
    getFontsMetaData getFontFamilyByStyleId parseFontStr parseStyleFont getFontFamily getFontFallback
    getFontFamilyWithFallbacks getQuvStoredFontsCssUrlsWithParams getCurrentSelectablefontsWithParams
    getFontsUrlWithParams getThemeFontsCss fontToCSSWithColor getFontFamilyPermissions collectFontsFromTextDataArray
    isUploadedFontFamily getShortUploadedFontFamily getUploadedFontFaceStyles
  `,
  xssUtils: 'filterHtmlString',
  timersMixins: 'timeoutsMixin intervalsMixin',
  animationFrame: 'request cancel',
  scrollUtils: 'calcScrollDuration',
  throttleUtils: 'throttledForEach',
  contentAreaUtil: 'getContentAreaStyle getContentAreaMarkingElement',
  domMeasurements: 'getBoundingRect getElementRect',
  anchorTagsGenerator: 'getIncludedPatterns generateAnchorsInHtml',
  style: 'assignStyle prefix',
}

// These modules hand on every member of other modules. Their own members come first.
const handsOn: Record<string, string[]> = {
  coreUtilsLib: ['dorvo-core-utils'],
  warmupUtils: ['warmupUtilsLib'],
  coreUtils: ['warmupUtils', 'dorvo-core-utils'],
}

/** What packages ask for, by module or record. */
export const names: Record<string, string> = { ...rows }

// The records under dorvoTypesDefinitions are kept apart in propKeys, keyed by their path below
// that member, and are joined to the table here. In the table above, the member
// dorvoTypesDefinitions is only named in the 'dorvo-components' row and has no row of its own, so
// its contents come from this loop alone. The position among the loops is free as long as it runs
// before the last one, because no module in handsOn takes members from 'dorvo-components' and the
// final pass must still tidy these texts.
for (const [path, members] of Object.entries(propKeys)) {
  // The filter drops an empty path before joining. An entry with an empty key therefore describes
  // dorvoTypesDefinitions itself and lands on 'dorvo-components.dorvoTypesDefinitions', while a
  // key of one segment lands one level below it. Without the filter the first case would end in a
  // stray dot and become a different key, one that no lookup by the plain path would find. This is
  // a plain assignment, so an entry from propKeys replaces a row with the same path, unlike the
  // later loops that use ??= and leave existing rows alone.
  names[['dorvo-components.dorvoTypesDefinitions', path].filter(Boolean).join('.')] = members
}

// The order of the keys in handsOn matters, because a module takes its source as it stands at that
// moment and is not updated later. warmupUtils comes before coreUtils, so by the time coreUtils
// copies it, the text of warmupUtils already includes the members of warmupUtilsLib. That is how
// stringUtils and guidUtils reach coreUtils, which lists neither itself. With the two entries
// swapped, coreUtils would miss them. A new module that hands on another one from this table must
// be placed after it.
for (const [module, sources] of Object.entries(handsOn)) {
  // Sources are taken from left to right, and the order decides who wins. When two sources have a
  // nested record of the same name, the first one fills it and the later one finds it taken. For
  // coreUtils that means warmupUtils goes ahead of 'dorvo-core-utils'. The base libraries have no
  // nested rows yet at this stage, so 'warmupUtilsLib' and 'dorvo-core-utils' give only their
  // member lists here. Their records follow in the next loop, which works from the merged lists.
  for (const source of sources) {
    // The module's own text stays in front and the source's text is appended, so own members keep
    // the first places once repeats are dropped at the end. coreUtilsLib has no row in the table,
    // and the fallback to an empty text lets it start from nothing and end up with just the
    // members of 'dorvo-core-utils'. The space between the two parts keeps the last name of one
    // and the first of the other from running together. A source needs a row by now: a missing one
    // would add the word undefined as a member instead of failing.
    names[module] = `${names[module] ?? ''} ${names[source]}`
    // The dot at the end of the prefix limits the match to records inside the source. Without it,
    // 'warmupUtils' would also match 'warmupUtilsLib', and a key such as 'coreUtilsLib' would be
    // made or filled from the wrong module. Records at any depth match, so 'warmupUtils.tpaWarmup'
    // and 'warmupUtils.tpaWarmup.tpaDataService' are both carried over. Object.keys returns an
    // array made before the loop body runs, so the keys added in the body do not extend the
    // iteration.
    for (const path of Object.keys(names).filter(path => path.startsWith(`${source}.`))) {
      // Cutting off the source name leaves the rest of the path with its leading dot, which is
      // then hung on the new module: 'warmupUtils.tpaWarmup.tpaDataService' becomes
      // 'coreUtils.tpaWarmup.tpaDataService'. A row that the module already has is kept whole, and
      // the two texts are not merged as the member lists are. So coreUtils.mobileUtils keeps its
      // own four members and takes nothing from warmupUtils.mobileUtils. To give such a record
      // members from both sides, they have to be written in the module's own row. An empty text
      // also counts as a row, since ??= replaces only null and undefined.
      names[module + path.slice(source.length)] ??= names[path]!
    }
  }
}

// This must follow the loop above. The text of coreUtilsLib is first made there, so an earlier run
// would call split on undefined and throw, and warmupUtils and coreUtils would not yet show the
// members they get from the base libraries. The two base libraries are named by hand because they
// are sources in handsOn, not keys. Within this list the order is free, as each module reads only
// its own member text and writes only below its own name. Modules outside the list get nothing:
// 'dorvo-components' has a member called constants too, but that one keeps its separate row.
for (const module of ['warmupUtilsLib', 'dorvo-core-utils', ...Object.keys(handsOn)]) {
  // Splitting into whole names matters for the test below, where includes on an array compares
  // complete entries. On the raw text the same call would search for a substring and take
  // styleCollector for style. A text that begins with a line break or a space gives an empty first
  // entry, and repeats from the merging are still present. Neither does harm here, because each
  // shared path starts with a real name and the test only asks whether that name occurs. The
  // cleaning is left to the last loop.
  const members = names[module]!.split(/\s+/)
  // Shared records are written once, without a module in front, and are copied into each module
  // that lists them. The path may go several levels deep, and parents and children are separate
  // entries. One pass over all of them is therefore enough to bring in a whole tree:
  // warmupUtilsLib lists constants, so it gets 'constants', 'constants.VIEW_MODES' and the chain
  // down to 'constants.COMP_LAYOUT_OPTIONS.REPEATER.ALIGNMENTS', in whatever order they stand.
  for (const [path, record] of Object.entries(sharedRecords)) {
    // Only the first segment of the path is checked against the module's members, so a nested
    // record comes along with the member it belongs to. For 'dorvo-core-utils' and
    // 'siteConstants.URL_FORMATS' the test looks for siteConstants, finds it, and sets
    // 'dorvo-core-utils.siteConstants.URL_FORMATS' to 'SLASH HASH_BANG'. The same library does not
    // list constants, so 'constants.VIEW_MODES' is skipped for it. A row already there under the
    // full path wins, which leaves room for a module whose record differs from the shared one.
    // Such a row replaces the shared text for that path only, while deeper paths are still filled.
    if (members.includes(path.split('.')[0]!)) names[`${module}.${path}`] ??= record
  }
}

// The component library has the media and the site constants under names of its own.
const constants: Record<string, string> = { mediaConsts: 'MEDIA', siteConstants: 'SITE' }
// The previous loop cannot do this job, because it keeps the record's name and hangs it directly
// on a module, while here the name changes and the record sits one level deeper. Both loops read
// the same sharedRecords, so a member added to mediaConsts or siteConstants there shows up in the
// component library as well and needs no second edit. The MEDIA and SITE members themselves come
// from the row 'dorvo-components.constants', and a further renamed record would need its new name
// in that row too.
for (const [path, members] of Object.entries(sharedRecords)) {
  // The first segment picks the record and the rest is kept to rebuild the path below the new
  // name. 'mediaConsts.eventTypes' gives mediaConsts and a rest of one segment, and plain
  // 'mediaConsts' gives an empty rest. The default for record is there for the type checker: split
  // with a dot returns at least one entry for any string, so the first element is present at run
  // time.
  const [record = '', ...rest] = path.split('.')
  // The lookup also serves as the filter: a record without an entry in constants gives undefined
  // and is passed over, and that includes the shared record that is itself called constants. The
  // others are renamed, so 'mediaConsts.eventTypes' turns into
  // 'dorvo-components.constants.MEDIA.eventTypes' and 'siteConstants' into
  // 'dorvo-components.constants.SITE'. With an empty rest the spread adds nothing, so no dot is
  // left at the end. The assignment is unconditional, so a row written by hand under one of these
  // paths would be overwritten.
  if (constants[record]) names[['dorvo-components.constants', constants[record], ...rest].join('.')] = members
}

// This pass has to stay last. It covers the rows written by hand along with those the loops added,
// and a text put into names after it would keep its line breaks, indentation and repeats. It
// changes values under existing keys and adds none. Everything here runs while the module loads,
// so a module that imports names without an import cycle sees the finished table and not a
// half-merged one.
for (const path of Object.keys(names)) {
  // The text is cut at whitespace, empty pieces are dropped, and the Set removes repeats while
  // keeping the place of the first occurrence. In warmupUtils, layoutUtils, log and
  // svgFeatureDetection occur in its own row and again in the text from warmupUtilsLib, and each
  // stays once, where its own row has it. The result has single spaces and none at the ends. A row
  // without members, such as skinExports, stays an empty string and keeps its key. Splitting that
  // on a space gives one empty name and not an empty list, so a reader of names has to allow for
  // it.
  names[path] = [...new Set(names[path]!.split(/\s+/).filter(Boolean))].join(' ')
}
