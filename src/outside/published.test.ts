// Asks for every name that packages from outside may rely on.
import { expect, test, vi } from 'vitest'

vi.stubGlobal('window', globalThis)
const { packages } = await import('./packages')

/** The names in each module, and in the records in it. */
const published: Readonly<Record<string, string>> = {
  coreUtils:
    'countryCodes svg media filterHtmlString behaviorsService behaviorHandlersFactory animationsService ' +
    'dorvoTypes propsSelectorsUtils staticValue styleCollector colorParser integrations triggerTypesConsts ' +
    'linkRenderer linkTypes linkUtils menuUtils fontUtils translationsLoader masterPageLayoutUtils ' +
    'originalValuesMapGenerator getComponentsAnchorsMetaData layoutAnchors quvUserApi scrollAnchors renderUtils ' +
    'scriptsOverridesService componentVisibility fileUploadManager externalScriptRegistery fullToDisplayedJson ' +
    'jsonUpdaterRegistrar mobileUtils modesUtils structureDimensions stubPageUtil versionUtils ' +
    'quvappsClassicsLogger socialShareHandler socialCounterDatabaseAPI getPackagesForComponent allPackages ' +
    'packagesToCallbacks getPackagesToCallbacksForComponent getAllPackagesForAllComponents ' +
    'getCallbackForRequiredPackage browserUtils urlUtils cookieUtils stringUtils guidUtils siteConstants ' +
    'constants imageUtils svgFilters matrixCalculations mediaConsts containerBackgroundUtils ' +
    'matrixScalingCalculations mediaZoomCalculations displayedOnlyStructureUtil validationUtils objectUtils ' +
    'dataUtils svgUtils fragment cssUtils fonts xssUtils hashUtils',
  'coreUtils.linkRenderer':
    'renderLink renderImageZoomLink renderPageLink isExternalLink isRelativeUrl isEmailLink getLinkUrlFromLinkProps ' +
    'CONSTS',
  'coreUtils.mobileUtils': 'getMobileFontSize convertFontSizeToMobile getMinFontSize buildDeepStructure',
  'coreUtils.layoutAnchors':
    'createPageAnchors createChildrenAnchors createMobileTightMasterPageAnchors createMobileTightSectionsAnchors',
  'coreUtils.masterPageLayoutUtils':
    'MASTER_PAGES_SECTIONS getMasterPageSections getMasterPageChildrenSegregateByIsSection ' +
    'shouldApplyMobileTightLayout',
  'coreUtils.integrations': 'storageBridgeWrapper lumbraAnalytics fullStory ravenUtils',
  warmupUtils:
    'SiteData SiteDataPrivates siteDataUtils tpaWarmup DALFactory observableDataHandlers pathValidationUtil ' +
    'pointers dataResolver dataRefs quvUrlParser pagesUrlUtils routerUtils siteStructureUtils platformAppsUtils ' +
    'MobileDeviceAnalyzer ajaxLibrary shouldShowDebugInformation indicator compAlignmentUtils coreTpaUtils ' +
    'flatStructureUtil languages mobileUtils maxScrollHandler multilingual sessionFreezer structuresDescription ' +
    'svgFeatureDetection touchMediaZoomUtils warmupMenuUtils imageClient layoutUtils measurerUtils ' +
    'positionAndSize proxyLayoutRegistrar layoutAPI loggingUtils trackingReporter log browserDetection ' +
    'blogAppPartNames biLoggerSanitizer',
  'warmupUtils.quvUrlParser.utils': 'getResolvedSiteData queryParamsWhitelist',
  'warmupUtils.urlUtils': 'parseUrl updateUrl isQueryParamOn getMediaUrlByContext',
  'warmupUtils.siteConstants': 'URL_FORMATS FREE_DOMAIN errorPages DEFAULT_PAGE_URI_SEO',
  'warmupUtils.tpaWarmup':
    'isTPAComp getComponentFromCurrentAndMasterPage isTpaSupported isTpaSupportedInWarmup ' +
    'reportPerformanceBiEvent reportWarmupPerformanceBiEvent getTemplateValuesFromUrl events tpaDataService',
  thirdPartyAnalytics:
    'reportGoogleAnalytics reportBiAnalytics reportPageEvent initFacebookRemarketingUserPixel ' +
    'initFacebookRemarketingPixelId fireFacebookRemarketingPixel fireFacebookCustomEvent ' +
    'initGoogleRemarketingPixel fireGoogleRemarketingPixel initYandexMetrika reportYandexPageHit ' +
    'reportGoogleTagManager hasAccount decorateReporter',
  'quv-dom-sanitizer': 'sanitizeSVG validateSVG',
  components: 'siteButton dropDownMenu infoTip scriptClass mediaCommon translationRequirementsChecker',
  'fesk-components':
    'FeskSite SiteRoot SystemAnchor FeskPageGroup FontsContainer PopupRoot ResponsiveStylesRenderer gallerySeoHOC ' +
    'tpaSeoHOC CssContainer PopoverLayer RemoteRefDeadComp GhostRefComp MaxZIndexComponent PinnedRootBeforeHeader ' +
    'PinnedRootBeforePagesContainer PinnedRootMain PinnedRootBeforeFooter PinnedRootAfter',
  componentsCore:
    'dataRequirementsCheckerRegistrar compRegistrar siteAspectsRegistry dorvoTypesFetchersRegistry activityTypes ' +
    'activityService mixins utils quvTransitionGroup',
  'componentsCore.mixins':
    'skinBasedComp customSkinBasedComp skinInfo cyclicTabbingMixin blockOuterScrollMixin uniquePageIdMixin ' +
    'galleryImageExpandedActionMixin mobileDropDownMenuMixin mediaZoomWrapperMixin postMessageCompMixin ' +
    'createChildComponentMixin',
  'componentsCore.utils':
    'accessibility matrixAnimationManipulation boxSlideShowCommon galleryPagingCalculations fullScreenOverlay',
  'dorvo-components':
    'mixins HOC dorvoTypesDefinitions utils constants components DorvoComponent DorvoComponentHelperMethods',
  'dorvo-components.HOC': 'withHandleAction withBehaviors',
  'dorvo-components.DorvoComponentHelperMethods': 'getRequiredProps updateData updateProps requiredPropTypes',
  'dorvo-components.utils.dorvoTypesUtils':
    'getDorvoTypesFromPropTypes getDorvoTypesForChildComponentClass getDorvoTypesByDefinition',
  'dorvo-components.mixins':
    'compStateMixin inputFocusMixin runTimeCompData validatableMixin validatableWithSyncMixin skinBasedComp ' +
    'textScaleMixin animatableMixin animationsMixin buttonMixin textCompMixin compActionMixin baseCompMixin ' +
    'overflowWrapperMixin inlineContentMixin fixedPositionContainerMixin scrollMixin timersMixins skinInfoMixin',
  'dorvo-components.utils':
    'imageClient createReactElement createDorvoTypesDefinitions dorvoTypesUtils skinsRenderer styleNodeUtils ' +
    'collectFontsFromLoadedCompStyles createChildComponentUtils fixInvalidStyles animationsQueueHandler ' +
    'textComponentsUtils masterPageUtils pinnedLayerHelper lightboxLayerHelper',
  'dorvo-components.constants': 'SITE MEDIA',
  'dorvo-components.components':
    'HeaderContainer FooterContainer MasterPage Image Anchor FiveGridLine ScreenWidthContainer PagesContainer ' +
    'SiteButton GroupContainer Container WRichText WPhoto ClipArt',
  layout:
    'reLayout enforceAndPatch enforceAnchors updateBodyNodeStyle reportPresetIframes singleCompLayout ' +
    'createDOMPatchers spaceCalculationsRegardingQuvAds rootLayoutUtils specificComponents registerCustomMeasure ' +
    'registerAdditionalMeasureFunction registerShapesMeasureFunction registerCustomLayoutFunction ' +
    'registerCustomDomChangesFunction registerPatcher registerPatchers registerRequestToMeasureDom ' +
    'registerPureDomWidthMeasure registerPureDomHeightMeasure unregisterPureDomHeightMeasure ' +
    'registerRequestToMeasureChildren registerMeasureChildrenFirst registerLayoutInnerCompsFirst',
  'layout.singleCompLayout':
    'measureComponent measureComponentChildren patchComponent isComponentDead componentHasCustomMeasure ' +
    'componentHasCustomPatcher',
  'layout.specificComponents':
    'backdropLayout screenWidthContainerLayout matrixGalleryLayout paginatedGridGalleryLayout richtextLayout ' +
    'slideShowLayout sliderGalleryLayout wPhotoLayout imageLayout menuLayout',
  'layout-utils': 'init runLayout registerLayoutFunc createSiteData',
  mobileLayoutUtils: 'translateComponents getSnugLayout splitToFragments sortSiblings getComponentsOrder',
  imageZoom: 'imageZoom imageZoomDisplayer mediaZoom mobileMediaZoom touchMediaZoom touchMediaZoomItem',
  textCommon: 'textScaleMixin baseTextInput labelUtils',
  'textCommon.labelUtils':
    'measureComponentWithLabel getLabelPadding getLabelFntStyle getLabelStyle hasLabel showRequired ' +
    'getBaseInputWithLabelSkinProperties',
  galleriesCommon: 'galleriesHelperFunctions galleryAutoPlayMixin',
  'galleriesCommon.galleriesHelperFunctions':
    'getSkinHeightDiff getSkinWidthDiff getGalleryHeight getDisplayerHeightDiff getDisplayerWidthDiff ' +
    'MIN_GALLERY_HEIGHT',
  displayer: 'displayName',
  comboBoxInput: 'displayName',
  linkBar: 'LinkBar LinkBarItem',
  quvFreemiumBanner: '',
  skins: 'skinsMap skinsRenderer registerRenderPlugin params',
  'skins.skinsRenderer': 'createSkinCss renderSkinHTML registerRenderPlugin',
  'skins.params': 'renderParam getSkinDefaultParams getSkinExports',
  skinExports: '',
  skinUtils: 'createSkinCss renderParam clampFontSize chooseByFlag colorWithAlpha',
  'dorvo-animations': 'create animationProperties',
  'dorvo-animations.animationProperties':
    'BaseSequence BaseNone BaseFade BasePosition BaseScale BaseRotate BaseRotate3D BaseSkew BaseDimensions ' +
    'BaseAttribute BaseObjectProps BaseScroll BaseClipPath BaseClear ClearSequence TimelineAnimation BaseBgFade ' +
    'BaseBgPositionX BaseBgPositionY BaseBgParallaxY BaseBgRotate BaseBgScale BaseBgSkew BaseBgZoom ' +
    'BaseBgClipPath',
  'image-client': 'getData populateGlobalFeatureSupport fittingTypes alignTypes htmlTag upscaleMethods',
  imageClientLib: 'getData',
  'dorvo-core-utils': 'urlUtils',
  coreUtilsLib: 'urlUtils',
  warmupUtilsLib: 'urlUtils browserDetection constants',
  'lumbra-analytics-adapter': 'api channelNames listeners',
  'suvaro-logger': 'phasesConfig create reportAppLoadStarted',
  tpaComponents:
    'widget section multiSection gluedWidget worker tpaWidgetNative tpaWidgetNativeDeadComp nativeCompRequireService ' +
    'tpaMixins gluedWidgetMeasuringUtils GluedWidgetPatcher tpaSectionPatcher common services sitePages bi',
  'tpaComponents.tpaMixins': 'tpaUrlBuilder tpaCompApi tpaCompBase',
  'tpaComponents.common': 'metaData TPAUrlBuilder TPABaseUrlBuilder utils supportedSiteEvents',
  'tpaComponents.common.utils':
    'Constants getAppData getAppDataByAppDefinitionId getAppDefId getClientSpecMap stripPubSubPrefix ' +
    'addPubSubEventPrefix isTPASection isGluedWidget sdkVersionIsAtLeast getVisitorUuid getInstanceFromAppData ' +
    'getInstanceFromClientSpecMap isPageMarkedAsHideFromMenu getDebuggingParamsFromUrl appendProtocolToUrlIfNeeded ' +
    'getIFramePermissions getTpaOverrideMap getCacheKiller isBlog isEcom',
  'tpaComponents.services': 'tpaPreviewEditorCommunicationService clientSpecMapService pageService',
  'tpaComponents.services.clientSpecMapService':
    'getAppDataByAppDefinitionId isSuperAppByCompId isCurrentPageFullResponsive getWidgetDataByTpaPageId isFullPage ' +
    'isFullPageDesktopOnly getNativeComponentUrl',
  'fesk-main': 'constants aspectNames defineExtension defineCoreExtension withActions forwardRefHOC',
}

test.each(Object.entries(published))('%s', (path, names) => {
  const steps = path.split('.')
  const found = steps.reduce<any>((record, name) => record[name], packages)
  expect(found).toBeTypeOf('object')
  expect(names.split(' ').filter(name => name && found[name] === undefined)).toEqual([])
})
