// Site code: what the site's owner has programmed for a page. It runs in a worker, and changes the page by messages.
// The code for it loads only on pages that have scripts.
import { isFilled } from '../../helpers/records'
import { push } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { latelyFrom } from '../../view-model/lately'

export interface WidgetEvent {
  contextId: string
  callbackId: unknown
  eventArgs: unknown
}
/** The shown pages with code. */
const contexts = input('platformModel/contextsMap')
const lately = latelyFrom(() => import('./late'))

export const siteWorker = feature({
  state: {
    /** The contexts whose code has made its first changes. The page waits for them for a while. */
    isReady: {} as Record<string, boolean | undefined>,
    /** What site code keeps from the server's render, by controller. */
    userWarmup: {} as Record<string, unknown>,
  },
  setters: { setIsReady: 'isReady/*', setUserWarmup: 'userWarmup/*' },
  functions: {
    /** Tells site code of an event in a widget that is drawn in the page. */
    sendNativeTpaEventMessage: lately((late, site, compId: string, event: WidgetEvent) =>
      late.tellOfWidget(site, compId, event),
    ),
    /** For the editor: a widget that is being built has other props, or site code starts anew. */
    sendMessageToWorker: lately((late, site, type: string, said: { contextId: string; [field: string]: unknown }) =>
      late.tellOfEditor(site, type, said),
    ),
    /** Tells site code what its reports say about the visit. */
    updateBiData: lately((late, site, updates: object) => late.tellOfReports(site, updates)),
    /** Resolves when all code of the shown pages has made its first changes. */
    waitForSiteCode: lately((late, site) => late.codeIsReady(site)),
  },
  wanted: ($): boolean => Boolean($(input('platformModel/hasPlatform'))),
  isMissed: ($): boolean => isFilled($<object>(contexts)),
  late: () => import('./late'),
})

type Notice = (appDefinitionId: string, data: unknown) => void
/** The editor restarts site code with these counters, and hears what it says. */
export const codeInEditor = feature({
  state: {
    notifyApplicationRequestCallbacks: [] as readonly Notice[],
    platformContextCounter: 0,
    platformInitAndStartContextCounter: 1,
    platformLoadContextCounter: 1,
    livePreviewAppsToRefresh: [] as readonly string[],
    livePreviewControllersToRefresh: [] as readonly string[],
    extraOptionsForInitMessage: { shouldFetchData: null } as Record<string, unknown>,
  },
  setters: {
    addNotifyApplicationRequestCallback: push('notifyApplicationRequestCallbacks'),
    setPlatformEditorPreviewContextCounter: 'platformContextCounter',
    setPlatformInitAndStartContextCounter: 'platformInitAndStartContextCounter',
    setPlatformLoadContextCounter: 'platformLoadContextCounter',
    setLivePreviewAppsToRefresh: 'livePreviewAppsToRefresh',
    setLivePreviewControllersToRefresh: 'livePreviewControllersToRefresh',
    setLivePreviewExtraOptionsForInitMessage: 'extraOptionsForInitMessage/*',
  },
  functions: {
    registerToNotifyApplicationRequestFromViewerWorker(callback: Notice): void {
      this.addNotifyApplicationRequestCallback(callback)
    },
  },
})
