// The packages that are loaded when a page needs them. Some contain a single component and are named after its type.
// The viewer is loaded first, and adds all others.
import { VIEWER } from '../../host-model'
import type { ViewerLogger } from '../../model-runtime'
import type { OwnPackages } from './modules'

export function createOwnPackages(logger: ViewerLogger): OwnPackages {
  const packages: Record<string, () => Promise<unknown>> = {
    async [VIEWER]() {
      const { openViewer, picturesReady } = await import('./viewer')
      await picturesReady
      const viewer = openViewer(logger)
      Object.assign(packages, viewer.packages)
      return viewer
    },
  }
  return packages
}
