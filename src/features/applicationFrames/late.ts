// The late code of applications in frames.
import { rowsOf } from '../../componentsCore'
import { appFrameSkins } from '../../skins/applications/frames'
import { part } from '../../view-model/joints'
import { TPAGluedWidget, TPAWidget, TPAWorker } from './AppFrame'
import { answers, lateAnswers } from './answering'
import { storage } from './frameStorage'
import { frameLayouts } from './layout'
import { TPAPreloaderOverlay, TPAUnavailableMessageOverlay } from './overlays'
import { TPAMultiSection, TPASection } from './SectionFrame'
import { TPAModal, TPAPopup } from './WindowFrames'
import { addedComponents, pageWindows } from './windows'

export { forget } from './topics'
export { closeWindow } from './windows'

/**
 * All rows share one table of skins. Each is copied with it, so the rows that rowsOf returns stay
 * as they were.
 */
const components = rowsOf([
  TPAWidget,
  TPAGluedWidget,
  TPAWorker,
  TPASection,
  TPAModal,
  TPAPopup,
  TPAMultiSection,
  TPAPreloaderOverlay,
  TPAUnavailableMessageOverlay,
]).map(row => ({ ...row, skins: appFrameSkins }))

/**
 * The feature in `index.ts` loads this module as its late code. The named exports above belong to
 * that contract too: its functions `pubSub_deleteCompListeners` and `closeWindow` call `forget`
 * and `closeWindow` from here.
 */
export default part({
  components,
  addedComponents,
  layouters: frameLayouts,
  effects: [answers, lateAnswers, pageWindows, storage],
})
