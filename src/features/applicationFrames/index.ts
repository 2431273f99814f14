// Applications in frames: their windows over the page, their hidden frames, and the signed instances that all of them
// prove their identity with.
import { isFilled } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { answersFrom } from '../../view-model/lately'
import { applications } from '../../view-model/site/applications'
import type { Modal, Popup } from './windows'

const windows = input('tpaPostMessageAspect')
const hasWorker = ($: Read): boolean => Object.values($(applications)).some(({ appWorkerUrl }) => appWorkerUrl)

export const applicationFrames = feature({
  /** The windows over the page, by component id. */
  state: { popups: {} as Record<string, Popup>, modals: {} as Record<string, Modal> },
  setters: { setModal: 'modals/*' },
  wanted: ($): boolean => Object.values($(windows)).some(isFilled) || hasWorker($),
  late: () => import('./late'),
  props: () => import('./props'),
})

/** A login waits for the new table, so without this code it goes on with the old one. */
const answers = answersFrom(() => import('./answers'), { reloadClientSpecMap: done => done?.() })
export const instances = feature({
  /** The instances that are newer than those in the table of applications, by application id. */
  state: { appInstanceMap: {} as Record<string, string> },
  setters: { setAppInstance: 'appInstanceMap/*', setInstanceMap: 'appInstanceMap' },
  functions: answers('reloadClientSpecMap'),
})
