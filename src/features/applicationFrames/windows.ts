// The windows that applications open over the page, and their hidden frames ("workers"). What opens a window is answered
// once, however the window closes.
import type { WindowAnswer } from '../../frames/protocol'
import { isFilled, own } from '../../helpers/records'
import { mapValues, mergeRecords, record, value } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { callbacks, effect, input, isMobileView, items, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { pageBehind } from '../../view-model/props/rows'
import { applications } from '../../view-model/site/applications'
import { currentLanguage } from '../../view-model/site/languages'
import { primaryPage, primaryPageId } from '../../view-model/site/site'
import { type AddedComponent, ownedBy } from '../../view-model/structure/addedComponents'
import { compRootId } from '../../view-model/structure/component'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { tellEach } from '../../view-model/tellEach'
import type { PopupPosition } from './popupPlace'
import { placeKey, placeOf } from './sections'

type Close = (answer: WindowAnswer) => void
export interface Popup {
  structure: StructureNode
  popupData: PopupWindow
  popupOnClose: Close | undefined
}
export interface Modal {
  modalStructure: StructureNode
  modalData: WindowRequest
  modalOnClose: Close | undefined
}

const givenPopups = items('tpaPostMessageAspect/popups')
const popups = mapValues(
  givenPopups,
  ({ structure, popupData, popupOnClose }: Popup, _, $): AddedComponent => ({
    structure,
    props: { compData: popupData, onCloseCallback: popupOnClose, window: $(pageBehind) },
  }),
)
const modals = mapValues(
  items('tpaPostMessageAspect/modals'),
  ({ modalStructure, modalData, modalOnClose }: Modal, _, $): AddedComponent => ({
    structure: modalStructure,
    props: { compData: modalData, onCloseCallback: modalOnClose, key: modalStructure.id, window: $(pageBehind) },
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

/** What an application wants to show, and who it is. */
export interface WindowRequest {
  /** The component that has opened the window. */
  origCompId: string
  applicationId?: unknown
  url: string
  theme?: string | undefined
  /** What the page in the window is told once it has loaded. */
  message?: object
  [option: string]: unknown
}
export interface PopupWindow extends WindowRequest {
  position: PopupPosition
  persistent: boolean
}

let count = 0
const structureOf = (name: 'Modal' | 'Popup'): StructureNode => ({
  id: `tpa${name}-${++count}`,
  type: 'Component',
  componentType: `${FRAMES}.TPA${name}`,
  skin: `wysiwyg.viewer.skins.TPA${name}Skin`,
  styleId: '',
})

/** Opens a popup, and returns its id. Who opens a window hears what its application says when it closes. */
export function showPopup(site: ViewerSite, popupData: PopupWindow, popupOnClose?: Close): string {
  const structure = structureOf('Popup')
  site.setPopup(structure.id, { structure, popupData, popupOnClose })
  return structure.id
}

/** Opens a modal window in place of an earlier one. */
export function showModal(site: ViewerSite, modalData: WindowRequest, modalOnClose?: Close): string {
  const modalStructure = structureOf('Modal')
  Object.keys(site.$model.tpaPostMessageAspect.modals).forEach(id => closeWindow(site, id))
  coverPhone(site, modalData.theme)
  site.setModal(modalStructure.id, { modalStructure, modalData, modalOnClose })
  return modalStructure.id
}

/** The promises resolve with what the window's application says when it closes. */
export const openPopup = (site: ViewerSite, popup: PopupWindow): Promise<WindowAnswer> =>
  new Promise(resolve => void showPopup(site, popup, resolve))
export const openModal = (site: ViewerSite, modal: WindowRequest): Promise<WindowAnswer> =>
  new Promise(resolve => void showModal(site, modal, resolve))

/** On phones a modal window takes the whole screen. */
function coverPhone(site: ViewerSite, theme: string | undefined): void {
  if (!site.$read(isMobileView)) return
  if (theme === 'LIGHT_BOX') site.$call('exitFullScreenMode')
  else site.$call('enterFullScreenMode', { scrollable: false })
}

export function closeWindow(site: ViewerSite, id: string, answer?: WindowAnswer): void {
  const { popups, modals } = site.$model.tpaPostMessageAspect
  const [popup, modal] = [own(popups, id), own(modals, id)]
  if (popup) site.setPopup(id, undefined)
  if (modal) {
    site.setModal(id, undefined)
    if (site.$read(isMobileView)) site.$call('exitFullScreenMode')
  }
  const hearer = popup?.popupOnClose ?? modal?.modalOnClose
  tellEach(site, hearer ? [hearer] : [], hear => hear(answer))
}
export const closeThisWindow = callbacks((site, id, answer: WindowAnswer) => closeWindow(site, id, answer))

const openModals = input('tpaPostMessageAspect/modals')
export const isModalOpen = value($ => isFilled($(openModals)))
/** Who has opened the modal window, and if that is a popup, who has opened that. */
export const modalOpeners = value($ => {
  const openers: string[] = []
  let opener = Object.values($(openModals))[0]?.modalData.origCompId
  while (opener) {
    openers.push(opener)
    opener = $(givenPopups, opener)?.popupData.origCompId
  }
  return openers
})

const languageCode = value($ => $(currentLanguage)?.languageCode)
/** Where the visitor is in an application's own page. */
const place = value($ => placeKey(placeOf($(primaryPage) ?? {})))
const last = kept(site => ({
  pageId: site.$read(primaryPageId),
  language: site.$read(languageCode),
  place: site.$read(place),
}))
/**
 * Windows close with the page of those who have opened them, unless they are meant to stay. In another language, all
 * frames load anew, and nobody would hear what a window answers. So does an application's own page after Back.
 */
export const pageWindows = effect(closeWindowsOfPage, $ => [$(primaryPageId), $(languageCode), $(place)])
function closeWindowsOfPage(
  this: ViewerSite,
  pageId: string | undefined,
  language: string | undefined,
  place: string,
): void {
  const before = this.$read(last)
  const isTranslated = language !== before.language
  const isBack = this.$read(primaryPage)?.restoreScrollTo !== undefined
  const isElsewhere = pageId !== before.pageId || (isBack && place !== before.place)
  Object.assign(before, { pageId, language, place })
  if (!isElsewhere && !isTranslated) return
  const { popups, modals } = this.$model.tpaPostMessageAspect
  // On phones a modal window hides the page, and who goes back would see nothing happen.
  const isHiding = this.$read(isMobileView) && isBack
  const isStaying = ({ origCompId }: WindowRequest): boolean =>
    !isTranslated && !isHiding && compRootId(origCompId, this.$read) === 'masterPage'
  for (const [id, { popupData }] of Object.entries(popups)) if (!popupData.persistent) closeWindow(this, id)
  for (const [id, { modalData }] of Object.entries(modals)) if (!isStaying(modalData)) closeWindow(this, id)
}
