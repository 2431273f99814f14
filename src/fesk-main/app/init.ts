// The start-up host: puts the host's first state together and lets the host model run, until the page is done.
import { createAnalyticsLibrary, type ReportBeatEvent } from '../../analytics'
import {
  createHostLibrary, createHostModel, missingConditions, VIEWER, type HostInstance, type HostModel, type HostModelInstance, type HostServices,
} from '../../host-model'
import type { PageWindow } from '../../page/globals'
import type { FeskInstance } from '../../view-model'
import { createMobileDeviceAnalyzer } from '../../warmupUtils/mobileDeviceAnalyzer'
import type { createBatching } from './batching'
import { createFeskInstance } from './createViewer'
import type { EditorModels } from './editing'
import { createHistoryLibrary } from './history'
import type { flagsOf } from './pageAddress'
import { createPlatformStorage } from './platformStorage'
import type { AdjustedRecords } from './records'
import type { Viewer } from './viewer'
import { applyDynamicModelOverrides } from './visitor'

export interface HostOptions extends HostServices {
  window: PageWindow
  records: AdjustedRecords
  flags: ReturnType<typeof flagsOf>
  ownPackages: ReadonlySet<string>
  batching: ReturnType<typeof createBatching>
  reportBeatEvent: ReportBeatEvent
  editor?: EditorModels | undefined
}

export interface Done {
  host: HostModelInstance
  viewer: Viewer
  feskInstance: FeskInstance
  /** The server's markup of this page stands in the container, ready to be adopted. */
  isHydrating: boolean
}

/** How long nobody wonders. */
const PATIENCE = 5000

export function init(options: HostOptions): Promise<Done> {
  const { window, records, batching, logger, reportBeatEvent, wait, editor } = options
  return new Promise((resolve, reject) => {
    let isSettled = false
    const storage = createPlatformStorage(window)
    const settings = { window, logger, reportBeatEvent, storage, strategy: batching.viewer, initialClientSpecMap: records.initialClientSpecMap }
    const viewerOf = (host: HostInstance): Viewer => host.$model.packages[VIEWER] as Viewer

    const library = {
      ...createHostLibrary({ ...options, onFatal: reject, fetchPageFromDs: editor?.fetchPage }),
      ...createAnalyticsLibrary(window),
      ...createHistoryLibrary(window),
      createFeskInstance(this: HostInstance): void {
        try {
          this.setFeskInstance(createFeskInstance(this, library, viewerOf(this), settings))
        } catch (error) {
          reject(error)
        }
      },
      /** The server's markup is not adopted yet: the page renders itself. */
      warmup(this: HostInstance): void {
        this.setDoneWarmup(true)
      },
      done(this: HostModelInstance): void {
        isSettled = true
        resolve({ host: this, viewer: viewerOf(this), feskInstance: this.$model.feskInstance!, isHydrating: this.$model.ssrModel.ssrSucceeded })
      },
    }

    const host = createHostModel(firstState(options), library as never, batching.host)
    Object.assign(window, { hostInstance: host })
    whenReady(window.document, () => feedWarmupData(host, window))
    if (!host.$model.isVisitorKnown) void learnVisitor(host, options)
    void wait(PATIENCE).then(() => {
      if (!isSettled) console.warn(`This page is still on its way. It waits for: ${host.$read(missingConditions).join(', ')}.`)
    })
  })
}

function firstState({ window, records, flags, ownPackages, editor }: HostOptions): HostModel {
  const { publicModel, serviceTopology, quvBiSession, feskBase, isStreaming = false, navigator, document, location } = window
  const rendererModel = editor?.rendererModel ?? window.rendererModel
  const requestModel = { userAgent: navigator.userAgent, cookie: cookiesOf(document), deviceType: publicModel?.deviceInfo?.deviceType ?? 'desktop' }
  return {
    rendererModel, publicModel, serviceTopology, quvBiSession, feskBase, requestModel, ownPackages,
    ...flags,
    documentServicesModel: editor?.documentServicesModel,
    commonConfig: records.commonConfig,
    forceMobileView: records.forceMobileView,
    isPreview: !publicModel,
    inEditMode: rendererModel.previewMode,
    browser: {
      referrer: document.referrer,
      language: navigator.language ?? null,
      prefersReducedMotion: window.matchMedia('(prefers-reduced-motion: reduce)').matches,
    },
    mobileDeviceAnalyzer: createMobileDeviceAnalyzer(requestModel, window),
    isVisitorKnown: rendererModel.runningExperiments['bv_dynamicModelRequest'] !== 'new' || !window.dynamicModel,
    consentReady: false,
    packages: {},
    pageRawContent: {},
    pagesJsonFileName: {},
    pagesLoadingModel: { additionalPagesToLoad: {}, sitePagesVersion: 0 },
    additionalStructures: {},
    pagesDataItemsMap: {},
    appInstanceMap: {},
    navigationModel: {
      rawUrl: location.href, prevParsedUrl: null, navigationInfos: {}, pendingDynamicPageInfo: null, feskInstanceNavigateCallback: null,
      feskInstanceRetryNavigateCallback: null, feskInstanceNavigationErrorCallbacks: [],
    },
    ssrModel: { isStreaming, ssrSucceeded: false, doneWarmup: false, serverMarkup: '', warmupData: null },
    platformModel: {
      disableDataBinding: records.disableDataBinding, platformContextCounter: 1, platformLoadContextCounter: 1, quvCode: { cacheKiller: {} },
      ghostStructure: {}, ghostControllers: {},
    },
    feskInstance: null,
    dataRequirementsState: false,
    viewerLoaded: false,
  }
}

/** Closed frames may not read cookies. */
function cookiesOf(document: Document): string {
  try {
    return document.cookie
  } catch (error) {
    console.warn('Unable to get cookie from document. ', error)
    return ''
  }
}

function whenReady(document: Document, act: () => void): void {
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', act, { once: true })
  else act()
}

/** The server's record stands behind its markup. Of a router's page it knows more than the address tells. */
function feedWarmupData(host: HostModelInstance, { isStreaming, warmupData }: PageWindow): void {
  if (!isStreaming || !warmupData) return host.setWarmupData({ runtime: 'EMPTY' })
  const { currentUrl, rootNavigationInfo } = warmupData
  const infos = host.navigationInfos
  host.setParsedUrl(currentUrl)
  if (rootNavigationInfo && !infos.primaryPage?.pageId) host.setNavigationInfos({ ...infos, primaryPage: rootNavigationInfo })
  host.setWarmupData(warmupData)
}

async function learnVisitor(host: HostInstance, { window, logger, wait }: HostOptions): Promise<void> {
  try {
    const late = wait(PATIENCE).then(() => { throw new Error('The dynamic model is late. The page goes on without it.') })
    applyDynamicModelOverrides(host, await Promise.race([window.dynamicModel, late]))
  } catch (error) {
    logger.captureError(error, { level: 'warning' })
  }
  host.setVisitorKnown(true)
}
