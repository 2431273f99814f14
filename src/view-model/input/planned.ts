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
  | 'pubSub_deleteCompListeners'
  | 'getComponentProps'
  | 'getAppPageUrl'
  | 'quvAppsSetDataByPath'
  | 'quvAppsGetMeasures'
  | 'quvappsReportFirstTimeRenderStart'
  | 'quvappsReportFirstTimeRenderFinish'
  | 'showPopup'
  | 'sendPostMessage'
  | 'handleShareRequest'
  // Site code asks the same things as applications in frames, and hears their topics.
  | 'answerSiteCode'
  | 'followTopic'
  | 'tellTopic'
  | 'leaveTopic'
  | 'postMessageToHtmlComponent'
  | 'setHtmlComponentWindow'
export type PlannedFunctions = Record<PlannedNames, Planned>

/** Setters that don't exist yet, by the state that they will write, each with the path in it. */
export interface PlannedSetters {
  structure: { spliceComponents: 'splice */components/*' }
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
  FullScreenAspect: { addBodyClass: 'splice bodyClasses/*'; addHtmlClass: 'splice htmlClasses/*' }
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
  PageAspect: { setPageClassReplaced: 'isPageClassReplaced' }
  SiteMembersAspect: {
    setLogoutState: 'logoutState'
    setDirectAccessRedirect: 'directAccessRedirect'
    setRedirectRestricted: 'redirectRestricted'
  }
  AnchorAspect: { setAnchorDatItemIdForScrollToAnchor: 'scrollToAnchorDataItemId' }
  CompScrollHandlerAspect: {
    setAnchorDataIdToScrollTo: 'anchorDataIdToScrollTo'
    setScrollToAnchorProgressCallback: 'anchorProgressCallback'
  }
  SiteRootAspect: { setSiteRootHiddenState: 'siteRootHidden'; setSiteRootAriaHiddenState: 'siteRootAriaHidden' }
  tpaPostMessageAspect: {
    pubSub_setAppEventListener: 'pubSub/hub/*/*/listeners/*'
    pubSub_pushEventData: 'push pubSub/hub/*/*/data'
    pubSub_setMessageHandled: 'pubSub/messageHandled/*'
    setCompListeners: 'pageNavigation/listeners/*'
    spliceCompListener: 'splice pageNavigation/listeners/*/*'
    setCurrentPageId: 'pageNavigation/currentPageId'
    setCurrentNavigationInfos: 'pageNavigation/currentNavigationInfos'
    setPopup: 'popups/*'
    setModalMessageQueue: 'modalIdToOutstandingMessageQueue/*'
    addMessageToModalMessageQueue: 'push modalIdToOutstandingMessageQueue/*'
    setTpaCompPreviewData: 'tpaCompPreviewData/*'
    setMessage: 'events/*'
    setAppBiEvents: 'biEventsMap/*'
    setBiEvent: 'biEventsMap/*/*'
  }
  TPAWidgetNativeAspect: {
    pushControllerPropsUpdate: 'push propsUpdatesEvents/*'
    setPendingControllersPropsUpdates: 'propsUpdatesEvents'
  }
  CSSAspect: { setPagesCss: 'pagesCss' }
  codeEmbed: { setCommentNodeStatus: 'commentNodeStatus' }
  NavigateToRenderedLinkAspect: { updateRenderedLinkToNavigate: 'renderedLinkToNavigate' }
}
