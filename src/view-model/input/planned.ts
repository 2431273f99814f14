// States, functions and setters of features that aren't written yet, but are already read or called. When you
// write such a feature, remove its entries here.

/** States that don't exist yet. They are all optional, so readers must handle `undefined`. */
export interface PlannedStates {
  PlatformMessageHandle?: { isReady?: Record<string, boolean>; userWarmup?: Record<string, unknown> }
  platformDSCommunicationAspect?: Record<string, number>
}

type Planned = (...args: any[]) => any
type PlannedNames =
  // Layout
  | 'removeImage'
  // Applications and embedded iframes
  | 'showPopup'
export type PlannedFunctions = Record<PlannedNames, Planned>

/** Setters that don't exist yet, by the state that they will write, each with the path in it. */
export interface PlannedSetters {
  ssrRuntime: { setSsrRuntime: '' }
  structure: { spliceComponents: 'splice */components/*' }
  platformModel: {
    setContextResetMap: 'contextsResetMap'
    setPlatformModel: ''
    setWidgetReady: 'isWidgetReady'
    setShouldResetMasterPageContext: 'shouldResetMasterPageContext'
  }
  activeVariants: { setVariantForComp: '*' }
  sentry: { setSentry: '' }
  NavigationBaseAspect: { savePageInPrevPages: 'splice prevPages/*' }
  WindowScrollAspect: { setDocumentHeight: 'documentHeight'; setWindowHeight: 'windowHeight' }
  ssrModel: { setIsWarmupDone: 'isWarmupDone' }
  SeoAspect: { setForceOverride: 'forceOverride/*' }
  quvCodeMessageChannelAspect: {
    setAppMessageChannel: 'appsMessagesChannel/*'
    setAppsMessageChannel: 'appsMessagesChannel'
  }
  PlatformMessageHandle: {
    setIsReady: 'isReady/*'
    setMaxWait: 'debounceOptions/maxWait'
    setUserWarmup: 'userWarmup/*'
    setResourceToPrefetch: 'splice resourcesToPrefetch/*'
  }
  PageAspect: { setPageClassReplaced: 'isPageClassReplaced' }
  platformDSCommunicationAspect: {
    setNotifyApplicationRequestCb: 'splice notifyApplicationRequestCallbacks/*'
    setPlatformEditorPreviewContextCounter: 'platformContextCounter'
    setPlatformInitAndStartContextCounter: 'platformInitAndStartContextCounter'
    setPlatformLoadContextCounter: 'platformLoadContextCounter'
    setLivePreviewAppsToRefresh: 'livePreviewAppsToRefresh'
    setLivePreviewControllersToRefresh: 'livePreviewControllersToRefresh'
    setLivePreviewExtraOptionsForInitMessage: 'extraOptionsForInitMessage/*'
  }
  PlatformMessageDispatch: { setDidStart: 'didStart/*' }
  SiteMembersAspect: {
    setLogoutState: 'logoutState'
    setDirectAccessRedirect: 'directAccessRedirect'
    setRedirectRestricted: 'redirectRestricted'
  }
  PlatformAspect: {
    setDidHydrate: 'didHydrate'
    setPendingRuntime: '__runtime'
    setInited: 'inited/*'
    setIsHandlingMessage: 'isHandlingMessage'
    setCurrentContextsMap: 'currentContextsMap'
  }
  AnchorAspect: { setAnchorDatItemIdForScrollToAnchor: 'scrollToAnchorDataItemId' }
  CompScrollHandlerAspect: {
    setAnchorDataIdToScrollTo: 'anchorDataIdToScrollTo'
    setScrollToAnchorProgressCallback: 'anchorProgressCallback'
  }
  tpaPostMessageAspect: {
    setModalMessageQueue: 'modalIdToOutstandingMessageQueue/*'
    addMessageToModalMessageQueue: 'push modalIdToOutstandingMessageQueue/*'
  }
  apiCallsHandler: { setApiCallMessage: 'apiCalls/*' }
  CSSAspect: { setPagesCss: 'pagesCss' }
  codeEmbed: { setCommentNodeStatus: 'commentNodeStatus' }
  NavigateToRenderedLinkAspect: { updateRenderedLinkToNavigate: 'renderedLinkToNavigate' }
}
