// The late code: computes grids for single containers and for whole pages.
import { layers } from '../../components/containers/layered'
import { windowObject } from '../../view-model/input/browser'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { isInSSR, isPageStanding, isResponsive } from '../../view-model/site/site'
import { screenStyleCss } from '../../view-model/styles/byScreen'
import { startWaitingFrames } from '../../view-model/waitingFrames'
import { renderMeshChildren } from './MeshGrid'
import { pageMeshResults } from './pageResults'

/** The browser lays out responsive sites itself, so no layout run of ours starts their frames. */
const frames = effect(followFrames, $ => $(isResponsive) && $(isPageStanding) && !$(isInSSR) && [])
function followFrames(this: ViewerSite): void {
  const { document } = this.$read(windowObject) ?? {}
  if (!document) return
  const start = (): void => startWaitingFrames(this, document)
  new MutationObserver(start).observe(document.body, { childList: true, subtree: true })
  start()
}

export default part({ layers, renderMeshChildren, screenStyleCss, effects: [frames], shared: { pageMeshResults } })
