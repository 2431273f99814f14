// The late code of applications in frames.
import { componentClass, rowsOf } from '../../componentsCore'
import { appFrameSkins } from '../../skins/applications/frames'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { TPAGluedWidget, TPAWidget, TPAWorker } from './AppFrame'
import { answers, lateAnswers } from './answering'
import { frameLayouts } from './layout'
import { TPAPreloaderOverlay, TPAUnavailableMessageOverlay } from './overlays'
import { addedComponents } from './windows'

const components = rowsOf([TPAWidget, TPAGluedWidget, TPAPreloaderOverlay, TPAUnavailableMessageOverlay]).map(row => ({
  ...row,
  skins: appFrameSkins,
}))

/** Workers are in no page document, so nobody else asks for their class. */
const workerClass = effect(
  function (this: ViewerSite): void {
    this.updateCompClass(TPAWorker.statics!.compType!, componentClass(TPAWorker))
  },
  () => [],
)

export default part({
  components,
  addedComponents,
  layouters: frameLayouts,
  effects: [workerClass, answers, lateAnswers],
})
