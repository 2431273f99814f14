// The late code: computes grids for single containers and for whole pages.
import { layers } from '../../components/containers/layered'
import { patiently } from '../../helpers/visitor/patience'
import { windowObject } from '../../view-model/input/browser'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { isInSSR, isPageStanding, isResponsive } from '../../view-model/site/site'
import { screenStyleCss } from '../../view-model/styles/byScreen'
import { startWaitingFrames } from '../../view-model/waitingFrames'
import { renderMeshChildren } from './MeshGrid'
import { pageMeshResults } from './pageResults'

/**
 * The browser lays out responsive sites itself, so no layout run of ours starts their frames, keeps the reader's place,
 * or says that the page can be used.
 */
const standing = effect(followPage, $ => $(isResponsive) && $(isPageStanding) && !$(isInSSR) && [])
function followPage(this: ViewerSite): void {
  const window = this.$read(windowObject)
  if (!window) return
  const { document } = window
  const start = (): void => startWaitingFrames(this, document)
  new MutationObserver(start).observe(document.body, { childList: true, subtree: true })
  start()
  this.$call('reportInteractive', 0)
  void patiently(window, () => import('../../place/reader')).then(({ keepPlace }) => keepPlace(window))
}

export default part({ layers, renderMeshChildren, screenStyleCss, effects: [standing], shared: { pageMeshResults } })
