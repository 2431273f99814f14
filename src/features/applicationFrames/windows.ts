// The windows that applications open over the page, and their hidden frames ("workers").
import { mapValues, mergeRecords, record } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { items } from '../../view-model/input/inputModel'
import { applications } from '../../view-model/site/applications'
import { type AddedComponent, ownedBy } from '../../view-model/structure/addedComponents'

type Close = (...args: unknown[]) => void
export interface Popup {
  structure: StructureNode
  popupData: object
  popupOnClose?: Close
}
export interface Modal {
  modalStructure: StructureNode
  modalData: object
  modalOnClose?: Close
}

const popups = mapValues(
  items('tpaPostMessageAspect/popups'),
  ({ structure, popupData, popupOnClose }: Popup): AddedComponent => ({
    structure,
    props: { compData: popupData, onCloseCallback: popupOnClose },
  }),
)
const modals = mapValues(
  items('tpaPostMessageAspect/modals'),
  ({ modalStructure, modalData, modalOnClose }: Modal): AddedComponent => ({
    structure: modalStructure,
    props: { compData: modalData, onCloseCallback: modalOnClose, key: modalStructure.id },
  }),
)

const workers = record(($): Record<string, AddedComponent> => {
  const worker = {
    componentType: 'tpa.viewer.classes.TPAWorker',
    skin: 'wysiwyg.viewer.skins.TPAWidgetSkin',
    type: 'Component',
  }
  return Object.fromEntries(
    Object.values($(applications))
      .filter(({ appWorkerUrl, permissions }) => appWorkerUrl && !permissions?.revoked)
      .map(application => [
        `tpaWorker_${application.applicationId}`,
        { structure: worker, props: { compData: application } },
      ]),
  )
})

export const addedComponents = record($ =>
  ownedBy('tpaPostMessageAspect', mergeRecords($(popups), $(modals), $(workers))),
)
