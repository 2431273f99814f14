// Applications in frames: their windows over the page, their hidden frames, and the signed instances that all of them
// prove their identity with.
import { type Place, tellFrame } from '../../frames/door'
import type { Line, TopicEvent } from '../../frames/protocol'
import { isFilled, own } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input, rendererModel } from '../../view-model/input/inputModel'
import { answersFrom, latelyFrom } from '../../view-model/lately'
import { applications } from '../../view-model/site/applications'
import { isPageStanding } from '../../view-model/site/site'
import { frameTypes } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'
import type { Modal, Popup, WindowRequest } from './windows'

const windows = ['tpaPostMessageAspect/popups', 'tpaPostMessageAspect/modals'] as const
const hasWindow = ($: Read): boolean => windows.some(path => isFilled($(input(path))))
const hasWorker = ($: Read): boolean => Object.values($(applications)).some(({ appWorkerUrl }) => appWorkerUrl)
const hasFrame = ($: Read): boolean => frameTypes.some(type => $(compIdsByType, type) !== undefined)

const lately = latelyFrom(() => import('./late'))
const forCode = latelyFrom(() => import('./siteCode'))

export const applicationFrames = feature({
  state: {
    /** The windows over the page, by component id. */
    popups: {} as Record<string, Popup>,
    modals: {} as Record<string, Modal>,
    /** What the editor's preview adds to the addresses of frames: `queryParams` by component, and `sharedQueryParams`. */
    tpaCompPreviewData: {} as Record<string, Record<string, any> | undefined>,
  },
  setters: { setModal: 'modals/*', setPopup: 'popups/*', setTpaCompPreviewData: 'tpaCompPreviewData/*' },
  // For components of external packages that have a frame of their own.
  functions: {
    sendPostMessage(component: { getIframe?(): HTMLIFrameElement | null | undefined }, message: object): void {
      const frame = component.getIframe?.()
      if (frame) tellFrame(frame, JSON.stringify(message))
    },
    pubSub_deleteCompListeners: lately(({ forget }, site, appDefinitionId: string, compId: string) =>
      forget(site, appDefinitionId, compId),
    ),
    closeWindow: lately((late, site, id: string) => late.closeWindow(site, id)),
    // For site code: see `siteCode.ts`.
    answerSiteCode: forCode((late, site, place: Place, line: Line, isRedirect?: (message: object) => boolean) =>
      late.answerSiteCode(site, place, line, isRedirect),
    ),
    followTopic: forCode((late, site, app: string, key: string, id: string, hear: (event: TopicEvent) => void) =>
      late.followTopic(site, app, key, id, hear),
    ),
    tellTopic: forCode((late, site, app: string, key: string, data: unknown, id: string, isPersistent?: boolean) =>
      late.tellTopic(site, app, key, data, id, isPersistent),
    ),
    leaveTopic: forCode((late, site, app: string, key: string, id: string) => late.leaveTopic(site, app, key, id)),
    showModal: forCode((late, site, request: WindowRequest) => late.openModal(site, request)),
  },
  // Applications come after the page.
  wanted: ($): boolean => $(isPageStanding) && (hasFrame($) || hasWindow($) || hasWorker($)),
  isMissed: hasFrame,
  packages: ['tpaComponents'],
  withOwnProps: ['tpaComponents'],
  afterFirstRender: ['tpaComponents'],
  late: () => import('./late'),
  props: () => import('./props'),
})

/** A login waits for the new table, so without this code it goes on with the old one. */
const answers = answersFrom(() => import('./answers'), { reloadClientSpecMap: done => done?.() })
export const instances = feature({
  state: {
    /** The instances that are newer than those in the table of applications, by application id. */
    appInstanceMap: {} as Record<string, string>,
    /** When they expire. Empty while those of the table count. */
    instancesExpirationDate: '',
    /** Site code doesn't start while the table of applications is loaded anew: the visitor may be another one then. */
    isDuringClientSpecMapReload: false,
    isAfterClientSpecMapReload: false,
  },
  setters: {
    setAppInstance: 'appInstanceMap/*',
    setInstanceMap: 'appInstanceMap',
    setInstancesExpirationDate: 'instancesExpirationDate',
    setIsDuringClientSpecMapReload: 'isDuringClientSpecMapReload',
    setIsAfterClientSpecMapReload: 'isAfterClientSpecMapReload',
  },
  functions: answers(
    'reloadClientSpecMap',
    'generateNewAppInstance',
    'registerReloadSpecMapPlugin',
    'registerToInstanceChanged',
    'unRegisterToInstanceChanged',
  ),
  wanted: ($): boolean => $(isPageStanding) && own($(rendererModel).clientSpecMap, '-666') !== undefined,
  late: () => import('./renewal'),
})
