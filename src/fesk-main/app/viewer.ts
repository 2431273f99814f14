// The viewer package: everything that everyday pages need, and the functions with which the host serves a viewer. It
// is loaded at the same time as the page documents.
import { attempt } from 'es-toolkit'
import { everydayComponents } from '../../components'
import { hasSkins } from '../../components/skinsThere'
import { type ComponentRegistration, compRegistrar, skinsMap } from '../../componentsCore'
import { nextTask } from '../../frames/nextTask'
import { ERROR_PAGES, OTHER_PROPS, OTHER_SKINS, PHONE_PAGES, type ViewerPackage } from '../../host-model'
import { getPackagesForComponent } from '../../host-model/viewer'
import {
  buildInstance,
  createBaseLibrary,
  createEventsManager,
  type Features,
  type FunctionLibrary,
  renderClientSide,
  type ViewerLogger,
} from '../../model-runtime'
import { type FeskInstance, feskModelFactory } from '../../view-model'
import { partsWith } from '../../view-model/joints'
import { loadAnswers } from '../../view-model/lately'
import { addProps, loadOtherProps } from '../../view-model/props'
import { hasLostGrids, layoutMechanism } from '../../view-model/site/layoutSettings'
import { drawnPageIds } from '../../view-model/structure/pageNodes'
import * as features from '../features'
import { createClassGiver, firstClasses, registerComponents } from './componentClasses'
import { createViewerLibrary, type LibraryOptions, type ViewerOptions } from './viewerLibrary'

export { picturesReady } from '../../helpers/pictures'

export interface Viewer extends ViewerPackage {
  /** The functions that the host can call once this package is loaded. */
  createLibrary(options: LibraryOptions): FunctionLibrary
  prepareAdoption(site: FeskInstance): Promise<void>
  renderClientSide: typeof renderClientSide
  /** Loads the code that only answers the visitor. */
  loadAnswers: typeof loadAnswers
}

const all = Object.values(features as Features)
/** Rare components are in the late part of their feature. */
const featurePackages = all.flatMap(({ packages = [], late }) =>
  packages.map(name => [name, async () => (await late!()).default] as const),
)
/**
 * Packages that bring the props for some of their components. Only those components are added with them, and the
 * others later, together with all other props.
 */
const packagesWithOwnProps = all.flatMap(({ withOwnProps = [], late, props }) =>
  withOwnProps.map(
    name =>
      [
        name,
        async () => {
          const [{ default: part }, table] = await Promise.all([late!(), props?.()])
          if (table) addProps(table)
          const isDone = ({ type }: ComponentRegistration) =>
            [type, ...getPackagesForComponent(type)].some(own => withOwnProps.includes(own))
          const done = (part.components ?? []).filter(isDone)
          // The menu on phones uses the skin of its list, and gets its style before the list gets its class.
          for (const { skins } of done) skinsMap.addBatch(skins)
          return { components: done, layouters: part.layouters ?? [] }
        },
      ] as const,
  ),
)

const bringsProps = (name: string): boolean => packagesWithOwnProps.some(([own]) => own === name)

const laterPackages = all.flatMap(({ afterFirstRender = [] }) => afterFirstRender)
export function openViewer({ captureError }: Pick<ViewerLogger, 'captureError'>): Viewer {
  registerComponents({ components: everydayComponents })
  const packages: ViewerPackage['packages'] = {
    [OTHER_PROPS]: () => loadOtherProps(features, captureError),
    [OTHER_SKINS]: async () => skinsMap.addBatch((await import('../../skins/others')).otherSkins),
    [ERROR_PAGES]: () => import('../../host-model/viewer/errorPages'),
    [PHONE_PAGES]: () => import('../../host-model/viewer/phonePages'),
    ...Object.fromEntries([...featurePackages, ...packagesWithOwnProps]),
  }
  // The hosting service delivers all other packages. The page doesn't wait for them.
  const comesLater = (name: string): boolean => laterPackages.includes(name) || !Object.hasOwn(packages, name)
  return {
    packages,
    bringsProps,
    comesLater,
    createLibrary(options) {
      if (!mayChangeClasses(options)) void buildClasses()
      return createViewerLibrary(options, createFeskInstance)
    },
    getPackagesForComponent,
    prepareAdoption,
    // Markup that is adopted keeps its styles. Those of grids would be wrong without their code.
    renderClientSide: (site, { adopt, ...options }) =>
      renderClientSide(site, { ...options, adopt: site.$read(hasLostGrids) ? undefined : adopt }),
    loadAnswers,
    hasComponent: compRegistrar.isRegistered,
    hasSkins,
    loadRegisteredCompClasses: createClassGiver({ packages, bringsProps }, captureError),
  }
}

/** Works out the style sheets and anchors in a task each. The model keeps them for the adoption and the first layout. */
async function prepareAdoption({ $read, renderModel }: FeskInstance): Promise<void> {
  $read(renderModel.content)
  await nextTask()
  const [anchors] = $read(layoutMechanism) === 'anchors' ? partsWith($read, 'anchorsByPage') : []
  if (!anchors) return
  for (const id of $read(drawnPageIds)) $read(anchors, id)
  await nextTask()
}

/** Whether tools, which change the classes before they are built, are still to come. The server gains nothing. */
const mayChangeClasses = ({ records, flags, isOnServer }: LibraryOptions): boolean =>
  Boolean(isOnServer || flags.isQA || records.rendererModel.previewMode)

/**
 * Builds the component classes in small tasks, while the page's documents are on their way. What isn't built when they
 * arrive, or fails, is built then.
 */
async function buildClasses(): Promise<void> {
  for (const [at, type] of compRegistrar.keys().entries()) {
    if (at % 10 === 0) await nextTask()
    attempt(() => compRegistrar.getCompReactClass(type, true))
  }
}

function createFeskInstance({ model, hostApi, hostFunctions, logger, strategy }: ViewerOptions): FeskInstance {
  const report = (error: unknown, where: string): void => logger.captureError(error, { tags: { where } })
  const eventsManager = createEventsManager(report)
  return buildInstance<FeskInstance>({
    features,
    eventsManager,
    hostApi,
    hostFunctions,
    logger,
    strategy,
    initialModel: { ...model, compClasses: firstClasses(logger.captureError) },
    baseLibrary: createBaseLibrary(eventsManager),
    factory: (input, library, batching) =>
      feskModelFactory({
        ...{ model: input, features, library, strategy: batching, onError: report },
        later: start => void nextTask().then(start),
      }),
  })
}
