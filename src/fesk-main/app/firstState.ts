// Creates the first state of the host model.
import { createDeviceKind } from '../../helpers/visitor/deviceKind'
import type { HostModel } from '../../host-model'
import type { HostOptions } from './init'

export function firstState({
  window,
  records,
  flags,
  editor,
  unpublished,
  isOnServer = false,
}: HostOptions): HostModel {
  const {
    publicModel,
    serviceTopology,
    quvBiSession,
    feskBase,
    isStreaming = false,
    navigator,
    document,
    location,
  } = window
  const { rendererModel } = records
  const requestModel = {
    userAgent: navigator.userAgent,
    cookie: cookiesOf(document),
    deviceType: publicModel?.deviceInfo?.deviceType ?? 'desktop',
  }
  return {
    rendererModel,
    publicModel,
    unpublished,
    serviceTopology,
    quvBiSession,
    feskBase,
    requestModel,
    ...flags,
    documentServicesModel: editor?.documentServicesModel,
    commonConfig: records.commonConfig,
    forceMobileView: records.forceMobileView,
    isPreview: !publicModel,
    inEditMode: rendererModel.previewMode,
    browser: { referrer: document.referrer, language: navigator.language ?? null },
    deviceKind: createDeviceKind(requestModel, isOnServer ? undefined : window),
    isVisitorKnown: rendererModel.runningExperiments?.['bv_dynamicModelRequest'] !== 'new' || !window.dynamicModel,
    consentReady: false,
    packages: {},
    pageRawContent: {},
    pagesJsonFileName: {},
    pagesLoadingModel: { additionalPagesToLoad: {}, sitePagesVersion: 0 },
    additionalStructures: {},
    pagesDataItemsMap: {},
    appInstanceMap: {},
    navigationModel: {
      rawUrl: location.href,
      prevParsedUrl: null,
      navigationInfos: {},
      pendingDynamicPageInfo: null,
      feskInstanceNavigateCallback: null,
      feskInstanceRetryNavigateCallback: null,
      feskInstanceNavigationErrorCallbacks: [],
    },
    ssrModel: { isOnServer, isStreaming, ssrSucceeded: false, doneWarmup: false, serverMarkup: '', warmupData: null },
    platformModel: {
      disableDataBinding: records.disableDataBinding,
      platformContextCounter: 1,
      platformLoadContextCounter: 1,
      quvCode: { cacheKiller: {} },
      ghostStructure: {},
      ghostControllers: {},
    },
    feskInstance: null,
    dataRequirementsState: false,
    viewerLoaded: false,
    windowHeight: (!isOnServer && window.innerHeight) || Infinity,
  }
}

/** Reads the cookies. In sandboxed iframes the browser refuses that. */
function cookiesOf(document: Document): string {
  try {
    return document.cookie
  } catch (error) {
    console.warn('Unable to get cookie from document. ', error)
    return ''
  }
}
