// Code that comes when a page needs it, by package name, or by component type where a component is a package by itself.
// The viewer comes first, and knows all others.
import { VIEWER } from '../../host-model'
import type { ViewerLogger } from '../../model-runtime'
import type { OwnPackages } from './modules'

export function createOwnPackages(logger: ViewerLogger): OwnPackages {
  const packages: Record<string, () => Promise<unknown>> = {
    async [VIEWER]() {
      const viewer = (await import('./viewer')).openViewer(logger)
      Object.assign(packages, viewer.packages)
      return viewer
    },
  }
  return packages
}
