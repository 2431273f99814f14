// States, functions and setters of features that aren't written yet, but are already read or called. When you
// write such a feature, remove its entries here.

/** States that don't exist yet. They are all optional, so readers must handle `undefined`. */
export interface PlannedStates {
  AppPartAspect?: { metadata?: Record<string, any>; failedRequests?: object }
  ListBuilderAspect?: {
    metadata?: { items?: Record<string, string> }
    requestFailed?: boolean
    isAfterFetchRegistration?: boolean
  }
  PlatformMessageHandle?: { isReady?: Record<string, boolean>; userWarmup?: Record<string, unknown> }
  platformDSCommunicationAspect?: Record<string, number>
  pinterestWidgetAspect?: { componentsData?: Record<string, object> }
  vkShareAspect?: { sizes?: Record<string, { width?: number }> }
}

type Planned = (...args: any[]) => any
type PlannedNames =
  // Layout
  | 'removeImage'
  // Applications and embedded iframes
  | 'generateNewAppInstance'
  | 'registerToInstanceChanged'
  | 'unRegisterToInstanceChanged'
  | 'registerReloadSpecMapPlugin'
  | 'getComponentProps'
  | 'getAppPageUrl'
  | 'quvAppsSetDataByPath'
  | 'quvAppsGetMeasures'
  | 'quvappsReportFirstTimeRenderStart'
  | 'quvappsReportFirstTimeRenderFinish'
  | 'handleShareRequest'
  | 'setHtmlComponentWindow'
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
  ClientSpecMapAspect: {
    setInstancesExpirationDate: 'instancesExpirationDate'
    setCompToInstanceChangedEvent: 'instanceChangedRegisteredComps/*/*'
    setAppInstanceChangedEvent: 'instanceChangedRegisteredComps/*'
    spliceReloadSpecMapPlugin: 'splice reloadSpecMapPlugins/*'
    setIsDuringClientSpecMapReload: 'isDuringClientSpecMapReload'
    setIsAfterClientSpecMapReload: 'isAfterClientSpecMapReload'
    setInstanceTimeout: 'instanceTimeout'
  }
  NavigationBaseAspect: { savePageInPrevPages: 'splice prevPages/*' }
  WindowScrollAspect: { setDocumentHeight: 'documentHeight'; setWindowHeight: 'windowHeight' }
  StubAspect: { updateComponentToKeep: 'componentsToKeep/*' }
  pinterestWidgetAspect: { setComponentsData: 'componentsData/*' }
  HtmlComponentAspect: {
    setHtmlComponentWindow: 'windows/*'
    addPendingMessageToComp: 'incomingMessages/*'
    addPendingMessageFromComp: 'outgoingMessages/*'
  }
  vkShareAspect: { setSizes: 'sizes/*' }
  ssrModel: { setIsWarmupDone: 'isWarmupDone' }
  QuvappsCoreAspect: {
    setCompInfoToRender: 'compsInfoToRender/*'
    setQuvappsPackage: 'quvapps/*'
    setQuvappsPackageProperty: 'quvapps/*/*'
    setDescriptor: 'quvapps/*/descriptor'
  }
  SeoAspect: { setForceOverride: 'forceOverride/*' }
  AppPartAspect: {
    setQuvappsClassicsModule: 'quvappsClassics'
    setDescriptorMetadata: 'metadata/descriptor/*'
    setItemRequestsMetadata: 'metadata/items/*'
    setItemRequestsStateMetadata: 'metadata/items/*/state'
    setCompFailedRequest: 'failedRequests/*/*'
    setBlogCategoriesLoaded: 'metadata/isCategoriesLoaded'
  }
  ListBuilderAspect: {
    setRequestFailed: 'requestFailed'
    setAppPartItemRequestsMetadata: 'metadata/items/*'
    setAppPartCounter: 'appPartCounters/*'
    setListBuilderFetchFn: 'listBuilderFetchFn'
    setIsAfterFetchRegistration: 'isAfterFetchRegistration'
  }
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
  TPAWidgetNativeAspect: {
    pushControllerPropsUpdate: 'push propsUpdatesEvents/*'
    setPendingControllersPropsUpdates: 'propsUpdatesEvents'
    setControllerProps: 'props/*'
  }
  apiCallsHandler: { setApiCallMessage: 'apiCalls/*' }
  CSSAspect: { setPagesCss: 'pagesCss' }
  codeEmbed: { setCommentNodeStatus: 'commentNodeStatus' }
  NavigateToRenderedLinkAspect: { updateRenderedLinkToNavigate: 'renderedLinkToNavigate' }
}
