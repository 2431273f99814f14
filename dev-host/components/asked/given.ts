// What a package's own code is given: methods on `this` from a mixin, and records that come as arguments and props.

/** Mixin -> the methods that a component with this mixin calls on itself. */
export const methods: Record<string, string> = {
  'componentsCore.mixins.skinBasedComp': `
    render renderHelper getSkinExports classSet getRootRef getComponentPreviewState updateRootRefDataStyles
    shouldComponentUpdate registerReLayout handleAction animationStarted animationEnded setStateDeferred
    shouldComponentUpdateAnimatable registerOnAnimationEnd unregisterOnAnimationEnd callAfterRenderDone
  `,
  'componentsCore.mixins.skinInfo': `
    getParams getParamFromDefaultSkin getParamFromSkin getSumParamValue getFromExports getStyleData
  `,
  'componentsCore.mixins.createChildComponentMixin': 'createChildComponent',
  'componentsCore.mixins.cyclicTabbingMixin': 'preventTabbingOut',
  'componentsCore.mixins.uniquePageIdMixin': 'getUniquePageId',
  'componentsCore.mixins.postMessageCompMixin': `
    setPostMessageHandler setPostMessageHandlerNamed clearPostMessageHandlerNamed
  `,
  'componentsCore.mixins.blockOuterScrollMixin': 'blockOuterScroll',
  'componentsCore.mixins.galleryImageExpandedActionMixin': 'handleImageExpandedAction',
  'componentsCore.mixins.mobileDropDownMenuMixin': `
    flattenMenuItems getMenuItemValue getItemText convertMenuItemsToComboBoxItems getSelectedPage onSelectionChange
  `,
  'componentsCore.mixins.mediaZoomWrapperMixin': `
    createChildComponent closeMediaZoom onEscapeKey onArrowLeftKey onArrowRightKey onWindowTouchMove getSkinProperties
    callAfterRenderDone
  `,
  'dorvo-components.mixins.compActionMixin': 'handleAction',
  'dorvo-components.mixins.baseCompMixin': `
    updateRootRefDataStyles shouldComponentUpdate registerReLayout handleAction callAfterRenderDone
  `,
  'coreUtils.renderDoneMixin': 'callAfterRenderDone',
  'dorvo-components.mixins.animationsMixin': `
    sequence animate transition executeAnimationsWhenPossible getSequence stopSequence reverseSequence
    easeStartSequence easeStopSequence clearAnimationsQueue isBusy getAnimationProperties addTickerEvent
    removeTickerEvent getAnimations componentDidLayoutAnimations
  `,
  'dorvo-components.mixins.inlineContentMixin': 'ignoreDimensions getChildrenRenderer',
  'dorvo-components.mixins.overflowWrapperMixin': 'getInlineContent',
  'dorvo-components.mixins.fixedPositionContainerMixin': 'getRootStyle',
  'dorvo-components.mixins.scrollMixin': 'onScroll',
  'dorvo-components.mixins.textCompMixin': `
    updateHTML isPacked isVerticalText getRootStyle getRootProps getResponsiveRootProps getA11yProps getSkinProperties
    callAfterRenderDone
  `,
  'dorvo-components.mixins.inputFocusMixin': 'requestFocus requestBlur',
  'dorvo-components.mixins.runTimeCompData': 'updateData updateProps',
  'dorvo-components.mixins.validatableMixin.validatable': `
    requestSetCustomValidity updateValidityIndication showValidityIndication hideValidityIndication
    shouldShowValidityIndication
  `,
  'dorvo-components.mixins.validatableWithSyncMixin.validatableWithSync': `
    isValid getValidity syncValidationData resetValidity updateValidityIndication showValidityIndication
    hideValidityIndication shouldShowValidityIndication
  `,
  'dorvo-components.mixins.timersMixins.timeoutsMixin': 'setTimeout setTimeoutNamed clearTimeout clearTimeoutNamed',
  'dorvo-components.mixins.timersMixins.intervalsMixin': `
    setInterval setIntervalNamed clearInterval clearIntervalNamed
  `,
  'textCommon.textScaleMixin': 'fontGetter getFontSize getDesktopFontSize',
  'textCommon.baseTextInput':
    'getBaseTextInputSkinProperties setCustomValidity updateData requestSetCustomValidity callAfterRenderDone',
  'galleriesCommon.mixins.galleryAutoPlayMixin': `
    shouldShowAutoPlay toggleAutoPlay updateAutoplayState autoplayCallback getAutoplayInterval
  `,
  'components.mediaCommon.mediaLogicMixins.fill': `
    createFillLayers mediaCommandsLogic playPreview playMedia pauseMedia stopMedia
  `,
  'tpaComponents.tpaMixins.tpaCompBase': `
    setAppIsAlive enterFullScreen exitFullScreen getSkinProperties getCompRootStyle onKeyDown onKeyUp
    isUnderMobileView isNotWorker isCompInClientSpecMap getWidgetId getTPAOverrideUrl getEcomParams
    reportPerformanceBiEvent showUnresponsiveOverlay startTPAPendingPhase checkIfNeedToSendMemberData
    componentSpecificShouldUpdate getCompHeight getCompWidth getCommonStyle getIframeDimensions allowScrolling
    shouldRenderIframe shouldRenderIframeWithSrc isTPASupportedInSSRWarmup createChildComponent onScroll onResize
  `,
  'tpaComponents.tpaMixins.tpaUrlBuilder': 'buildUrl getViewMode',
  'tpaComponents.tpaMixins.tpaCompApi': `
    getAppData getDeviceType isEventSupported isCompListensTo startListen stopListen sendPostMessage getIframe
    setSiteMemberDataState hasOrigComponent getPageId
  `,
}

/** Record -> its members. Layout functions get the first four, the others are values of prop keys. */
export const given: Record<string, string> = {
  structureInfo: 'id structure rootId type layout dataItem designDataItem',
  patchers: 'css attr attrNS data events',
  measureMap: `
    height width top left absoluteTop absoluteLeft fixed shownInFixed zIndex isDeadComp collapsed isHidden minHeight
    minWidth containerHeightMargin shrinkableContainer injectedAnchors custom innerHeight innerWidth availHeight
    availWidth clientWidth
  `,
  layoutAPI: `
    measure mutate getAllRenderedRootIds isSiteBusyIncludingTransition isMesh getLayoutMechanism isExperimentOpen
    measureMap isMobileZoomed devicePixelRatio siteWidth siteX pageMinHeight primaryPageBackground siteId dataTypes
    documentType renderFixedPositionBackgrounds browser os biData quvBiSession renderFlags tpasRenderedInSsr
    currentUrl anchorsMap imageResizeHandlers imageLoader loadImage originalValuesMap pagesData pagesDataRaw routers
    QUV_ADS_ID MASTER_PAGE_ID forceBI prefersReducedMotion _forceMobileView showmobileview rendererModel requestModel
    serviceTopology ssr mobile getMenuById getZoomedImageId getZoomedImageCompData getViewMode isMobileView
    isMobileDevice isViewerMode isTouchDevice isTabletDevice getClientSpecMap getPrimaryPageId getDataByQuery
    getClientSpecMapEntry getMediaFullStaticUrl getSiteMemberDetails getStructureCompId isMobileOptimizedOn
    isFacebookSite getScreenWidth getSiteStructure getCurrentUrlPageId getCurrentPopupId isPageLandingPage
    getExistingRootNavigationInfo shouldShowQuvAds getRootNavigationInfo browserFlags getSiteWidth isQaMode
    isFirstRenderAfterSSR getStaticMediaUrl getMediaRichTextInnerComponents getNonPageItemZoomData getFocusedRootId
    getUrlFormat getPagesDataItems getExternalBaseUrl isPermalink getMainPageId getCustomUrlMapping getPublicBaseUrl
    isUsingUrlFormat isFeedbackEndpoint isSiteHistoryEndpoint isPremiumDomain getServiceTopologyProperty isVidEziz
    isTemplate getUnicodeExternalBaseUrl getLanguageCode getSiteX getRequestedLayoutMechanism
    getMasterPageLayoutSettings getCookie getGlobalImageQuality getBodyClientWidth getQuvTopAdHeight isDebugMode
    getLayoutFunc getPageMargins getAllPossiblyRenderedRoots getMetaSiteId getPageData isClientAfterSSR
  `,
  'layoutAPI.mobile': 'getDevicePixelRatio getScreenDimensions isAndroidMobileDevice',
  biData: 'getPageId getPageNumber getTime getPageLoadStart getNetworkPageLoadStart',
  'SiteAspects.windowClickEventAspect': 'registerToDocumentClickEvent unRegisterToDocumentClickEvent',
  'SiteAspects.windowFocusEvents': 'registerToFocusEvent unregisterFromFocusEvent',
  'SiteAspects.windowTouchEvents': 'registerToWindowTouchEvent unregisterFromWindowTouchEvent',
  'SiteAspects.windowResizeEvent': `
    registerToResize unregisterToResize registerToOrientationChange unregisterToOrientationChange
  `,
  'SiteAspects.windowScrollEvent': 'registerToScroll unregisterToScroll',
  'SiteAspects.windowKeyboardEvent': `
    registerToKeyDown registerToKeyUp registerToEscapeKey registerToArrowLeftKey registerToArrowRightKey
    registerToKeyDownWithFocus propagateKeyDownSpecificKeyEvent propagateKeyboardEvent unRegisterKeys
    unRegisterKeyDown unRegisterKeyUp unRegisterAll
  `,
  'SiteAspects.anchorChangeEvent': 'registerToAnchorChange unregisterToAnchorChange',
  'SiteAspects.actionsAspect': 'registerNextBGPageTransition registerBehaviors unRegisterBehaviors',
  'SiteAspects.dynamicClientSpecMapAspect': `
    reloadClientSpecMap getNewAppInstance updateAppInstance getAppInstance registerToInstanceChanged
    unRegisterToInstanceChanged registerReloadSpecMapPlugin
  `,
  'SiteAspects.tpaComponentsDomAspect': 'markComponentIsAlive',
}
