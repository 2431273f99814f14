// Which code the page needs. The viewer is one package with all that an everyday page has. Families of other components
// come when a page shows one of them.
import { own } from '../helpers/records'
import { value, type Read } from './kernel'
import { componentTypes, needsGrids, needsOtherSkins } from './pages'
import { effect, feskInstance, input, rendererModel } from './state'
import { GRIDS, OTHER_PROPS, OTHER_SKINS, packages, VIEWER, viewerPackage } from './viewerPackage'

/** Their classes may ask for any prop. */
const withProps = (names: string[]): string[] => (names.length ? [OTHER_PROPS, ...names] : names)

/** Of component types that nobody brought yet. Some are a package by themselves. */
const familyPackages = value($ => {
  const viewer = $(viewerPackage)
  const missing = viewer ? $(componentTypes).filter(type => !viewer.hasComponent(type)) : []
  return missing.flatMap(type => (own(viewer!.packages, type) ? [type] : viewer!.getPackagesForComponent(type)))
}, [])
/** The server draws everything. */
const comesLater = (name: string, $: Read): boolean => !$(input('ssrModel/isOnServer')) && $(viewerPackage)!.comesLater(name)
const componentPackages = value($ => {
  const names = $(familyPackages).filter(name => !comesLater(name, $))
  return names.every(name => $(viewerPackage)!.bringsProps(name)) ? names : withProps(names)
}, [])
const laterPackages = value($ => ($(input('viewerLoaded')) ? $(familyPackages).filter(name => comesLater(name, $)) : []), [])

/** Tools that change components before the first of them is made. */
const extensions = value($ => withProps([
  ...($(rendererModel).previewMode ? ['componentsPreviewExtensions'] : []),
  ...($(input('isQA')) ? ['qaAutomation'] : []),
]), [])

const missingPackages = value($ => {
  const skins = $(needsOtherSkins) ? [OTHER_SKINS] : []
  const grids = $(needsGrids) && $(viewerPackage) ? [GRIDS] : []
  return [...new Set([VIEWER, ...skins, ...grids, ...$(extensions), ...$(componentPackages)])].filter(name => !$(packages, name))
}, $ => ($(viewerPackage) ? [] : [VIEWER]))
export const loadPackages = effect('loadPackages', $ => [[...$(missingPackages), ...$(laterPackages)]])

/** Nothing is missing that could still come. */
export const finishedLoadingAllPackages = value($ => $(missingPackages).length === 0, true)
export const doneExtendingComps = value($ => $(extensions).every(name => $(packages, name)), true)

/** All at once: a class may build on those of other packages. */
export const giveClasses = effect(
  'giveClasses',
  $ => $(feskInstance) && $(finishedLoadingAllPackages) && [$(feskInstance), $(packages), $(componentTypes)],
)
