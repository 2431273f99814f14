// Which code the page needs. The viewer is one package with all that an everyday page has. Families of other components
// come when a page shows one of them.
import { call, value } from './kernel'
import type { FeskInstance } from '../view-model'
import { getPackagesForComponent } from './componentPackages'
import { componentTypes } from './pages'
import { feskInstance, input, items, rendererModel } from './state'

export const VIEWER = 'fesk-main'

/** What the viewer's package offers the host. */
export interface ViewerPackage {
  hasComponent(type: string): boolean
  /** Gives the viewer the classes of all components that these packages brought. */
  loadRegisteredCompClasses(viewer: FeskInstance, packages: Record<string, unknown>): void
}

const packages = items('packages')
export const viewerPackage = value($ => $(packages, VIEWER) as ViewerPackage | undefined)

const ownPackages = input('ownPackages')
/** Component types that nobody brought yet. Some are a package by themselves. */
const componentPackages = value($ => {
  const viewer = $(viewerPackage)
  const missing = viewer ? $(componentTypes).filter(type => !viewer.hasComponent(type)) : []
  return missing.flatMap(type => ($(ownPackages).has(type) ? [type] : getPackagesForComponent(type)))
})

/** Tools that change components before the first of them is made. */
const extensions = value($ => [
  ...($(rendererModel).previewMode ? ['componentsPreviewExtensions'] : []),
  ...($(input('isQA')) ? ['qaAutomation'] : []),
])

const missingPackages = value($ =>
  [...new Set([VIEWER, ...$(extensions), ...$(componentPackages)])].filter(name => !$(packages, name)),
)
export const loadPackages = call('loadPackages', $ => [$(missingPackages)])

/** Nothing is missing that could still come. */
export const finishedLoadingAllPackages = value($ => $(missingPackages).length === 0)
export const doneExtendingComps = value($ => $(extensions).every(name => $(packages, name)))

export const giveClasses = call<boolean>('giveClasses', $ => $(feskInstance) && [$(feskInstance), $(packages)])
