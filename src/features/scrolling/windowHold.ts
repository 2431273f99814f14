// Browsers move the window with what grows above it. Who knows better where the visitor should be holds it.
import { kept, type ViewerSite } from '../../view-model/input/inputModel'

const holders = kept(() => new Set<() => void>())

/** What it returns lets the window go, if nobody else holds it. */
export function holdWindow(site: ViewerSite): () => void {
  const { style } = document.documentElement
  const all = site.$read(holders)
  const release = (): void => {
    all.delete(release)
    if (!all.size) style.overflowAnchor = ''
  }
  all.add(release)
  style.overflowAnchor = 'none'
  return release
}
