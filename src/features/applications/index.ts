// Installed applications: their components, their windows, and references to shared blocks.
import { isFilled } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { applications as installed } from '../../view-model/site/applications'
import { APP_PART, frameTypes, LIST_PART, REFERENCE } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'
import type { RemoteWidget } from './remoteWidgets'
import { reloadClientSpecMap } from './tableReload'

/**
 * One component of one of these types on the site is enough to make the feature wanted. REFERENCE
 * belongs here because the late code also binds blocks and widgets that are shown by reference.
 */
const types = [...frameTypes, APP_PART, LIST_PART, REFERENCE]

export const applications = feature({
  setters: {
    setQuvappsCoreModule: 'quvappsCore',
    setQuvapps: 'quvapps',
    setShouldReRenderSinglePostCompCounter: 'shouldReRenderSinglePostCompCounter',
  },
  // Tests whether the entry of a type is truthy, so an empty array of ids would count as present.
  wanted: ($): boolean => types.some(type => $(compIdsByType, type)),
  isAwaited: true,
  // A dynamic import, so the late modules are not pulled in together with this one. For the same
  // reason remoteWidgets is imported above for its type only; importing a value from it would load
  // its code here at once.
  late: () => import('./late'),
  props: () => import('./props'),
})
export const appParts = feature({
  setters: { setQuvappsClassicsWarmupData: '', setVideoThumbnailRequestMetadata: 'metadata/videoThumbnails/*' },
})
export const lists = feature({ setters: { setListBuilderWarmupData: '' } })
export const nativeWidgets = feature({
  setters: { setNativeComponentData: 'data/*', setTPAWidgetNativeCompPropsInitData: 'props' },
})
/** Pages that are loaded because another page shows a block of them. */
export const blockPages = feature({ setters: { setPageRequestStatus: 'pagesRequests/*' } })
/** Widgets from an application's studio, by the address of their components. */
export const remoteWidgets = feature({
  state: { remoteStructures: {} as Record<string, RemoteWidget | undefined> },
  setters: { setRemoteStructures: 'remoteStructures/*' },
})
export const instances = feature({
  setters: { setAppInstance: 'appInstanceMap/*' },
  functions: { reloadClientSpecMap },
})

const opened = [input('tpaPostMessageAspect/popups'), input('tpaPostMessageAspect/modals')]
/**
 * One application with a non-empty appWorkerUrl is enough, even if it has no component or window
 * on the page.
 */
const hasWorker = ($: Read): boolean => Object.values($(installed)).some(({ appWorkerUrl }) => appWorkerUrl)
/** The windows and hidden frames ("workers") of applications. */
export const appWindows = feature({
  setters: { setModal: 'modals/*' },
  // The workers are looked at only when neither popups nor modals are filled. Either input may
  // still be undefined, which isFilled has to accept.
  wanted: ($): boolean => opened.some(windows => isFilled($<object | undefined>(windows))) || hasWorker($),
  late: () => import('./windows'),
})
