// Works out which code packages the page needs. The viewer's package has all that an everyday page needs. Other
// components have their own packages, which are loaded when a page shows one of them.
import { own } from '../helpers/records'
import { type Read, type Source, value } from './kernel'
import { awaitedTypes, componentTypes, hasDesktopPages, hasErrorPage, needsGrids, needsOtherSkins } from './pages'
import { effect, feskInstance, input, rendererModel } from './state'
import {
  ERROR_PAGES,
  GRIDS,
  OTHER_PROPS,
  OTHER_SKINS,
  PHONE_PAGES,
  packages,
  VIEWER,
  viewerPackage,
} from './viewerPackage'

/** Adds the package of rare props to component packages, since their classes may ask for any prop. */
const withProps = (names: string[]): string[] => (names.length ? [OTHER_PROPS, ...names] : names)

/** The packages for component types that have no class yet. Some types are a package by themselves. */
const packagesFor = (types: Source<readonly string[]>) =>
  value($ => {
    const viewer = $(viewerPackage)
    const missing = viewer ? $(types).filter(type => !viewer.hasComponent(type)) : []
    return missing.flatMap(type => (own(viewer!.packages, type) ? [type] : viewer!.getPackagesForComponent(type)))
  }, [])
const familyPackages = packagesFor(componentTypes)
const awaitedPackages = packagesFor(awaitedTypes)
const isOnServer = input('ssrModel/isOnServer')
/** Whether a package can wait until after the first render. The server waits for all the code that it can load. */
const comesLater = (name: string, $: Read): boolean =>
  $(viewerPackage)!.comesLater(name) && (!$(isOnServer) || !own($(viewerPackage)!.packages, name))
const componentPackages = value($ => {
  const names = $(awaitedPackages).filter(name => !comesLater(name, $))
  return names.every(name => $(viewerPackage)!.bringsProps(name)) ? names : withProps(names)
}, [])
const laterPackages = value($ => {
  const names = $(input('viewerLoaded'))
    ? $(familyPackages).filter(name => comesLater(name, $) || !$(componentPackages).includes(name))
    : []
  return names.every(name => $(viewerPackage)!.bringsProps(name)) ? names : withProps(names)
}, [])

/** Tools that change component classes, and so must be there before the first component is created. */
const tools = value(
  $ => [
    ...($(rendererModel).previewMode ? ['componentsPreviewExtensions'] : []),
    ...($(input('isQA')) ? ['qaAutomation'] : []),
  ],
  [],
)
/** The viewer brings what it does so itself, and the props. Before it is there nobody could provide them. */
const extensions = value(
  $ => ($(viewerPackage) ? withProps([...$(tools), ...($(rendererModel).seo ? ['plainForms'] : [])]) : $(tools)),
  [],
)

const missingPackages = value(
  $ => {
    const skins = $(needsOtherSkins) ? [OTHER_SKINS] : []
    const hasLayers = $(needsGrids) || $(rendererModel).siteMetaData.isResponsive
    const grids = hasLayers && $(viewerPackage) ? [GRIDS] : []
    const forPhones = $(hasDesktopPages) && $(viewerPackage) ? [PHONE_PAGES] : []
    const errors = $(hasErrorPage) && $(viewerPackage) ? [ERROR_PAGES] : []
    const needed = new Set([
      VIEWER,
      ...skins,
      ...grids,
      ...forPhones,
      ...errors,
      ...$(extensions),
      ...$(componentPackages),
    ])
    return [...needed].filter(name => !$(packages, name))
  },
  $ => ($(viewerPackage) ? [] : [VIEWER]),
)
const loadPackages = effect('loadPackages', $ => [[...$(missingPackages), ...$(laterPackages)]])

/** Whether every package has arrived or failed. */
export const finishedLoadingAllPackages = value($ => $(missingPackages).length === 0, true)
export const doneExtendingComps = value($ => $(extensions).every(name => $(packages, name)), true)

/** Gives the viewer all classes at once, because a class may extend those of other packages. */
export const giveClasses = effect(
  'giveClasses',
  $ => $(feskInstance) && $(finishedLoadingAllPackages) && [$(feskInstance), $(packages), $(componentTypes)],
)

export const effects = [loadPackages, giveClasses]
