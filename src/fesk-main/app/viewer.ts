// The viewer package: everything that everyday pages need, and the functions with which the host serves a viewer. It
// is loaded at the same time as the page documents.
import { everydayComponents } from '../../components'
import { type BuiltClass, type ComponentRegistration, compRegistrar, skinsMap } from '../../componentsCore'
import { failedPackage, OTHER_PROPS, OTHER_SKINS, PHONE_PAGES, type ViewerPackage } from '../../host-model'
import { errorPageDocument, getPackagesForComponent, isServedAlone } from '../../host-model/viewer'
import {
  buildInstance,
  createBaseLibrary,
  createEventsManager,
  type Features,
  type FunctionLibrary,
  Latecomer,
  renderClientSide,
  type ViewerLogger,
} from '../../model-runtime'
import { type FeskInstance, feskModelFactory } from '../../view-model'
import type { Part } from '../../view-model/joints'
import { loadAnswers } from '../../view-model/lately'
import { addProps, loadOtherProps } from '../../view-model/props'
import * as features from '../features'
import { hasSkins, loadOtherSkins } from './skins'
import { createViewerLibrary, type LibraryOptions, type ViewerOptions } from './viewerLibrary'

export { picturesReady } from '../../helpers/pictures'

export interface Viewer extends ViewerPackage {
  /** The functions that the host can call once this package is loaded. */
  createLibrary(options: LibraryOptions): FunctionLibrary
  renderClientSide: typeof renderClientSide
  /** Loads the code that only answers the visitor. */
  loadAnswers: typeof loadAnswers
}

/** What a package with components exports: the late part of a feature does, too. */
type ComponentPackage = Pick<Part, 'components' | 'extensions'>

/** A component that the hosting service serves in a file of its own. */
interface ServedComponent {
  componentType: string
  dorvoComponent: ComponentRegistration['definition']
  skin?: ComponentRegistration['skins']
}
type ServedPackage = { default?: Partial<ServedComponent> } | undefined

function componentsOf(module: ComponentPackage | ServedPackage | readonly ServedPackage[]): ComponentPackage {
  const [served] = [module].flat() as ServedPackage[]
  const { componentType: type, dorvoComponent: definition, skin: skins = {} } = served?.default ?? {}
  return type && definition ? { components: [{ type, definition, skins }] } : ((module ?? {}) as ComponentPackage)
}

function registerComponents({ components = [], extensions = {} }: ComponentPackage): void {
  for (const [type, extension] of Object.entries(extensions)) compRegistrar.registerExtension(type, extension)
  for (const { type, definition, skins } of components) {
    if (compRegistrar.isRegistered(type)) continue
    compRegistrar.register(type, definition)
    skinsMap.addBatch(skins)
  }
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
          return { components: done }
        },
      ] as const,
  ),
)

const bringsProps = (name: string): boolean => packagesWithOwnProps.some(([own]) => own === name)

const laterPackages = all.flatMap(({ afterFirstRender = [] }) => afterFirstRender)
const comesLater = (name: string): boolean => laterPackages.includes(name) || isServedAlone(name)

export function openViewer({ captureError }: Pick<ViewerLogger, 'captureError'>): Viewer {
  registerComponents({ components: everydayComponents })
  const reported = new Set(['to.be.removed.by.MobileMerge'])
  let wereSkinsMissing = false
  return {
    packages: {
      [OTHER_PROPS]: () => loadOtherProps(features, captureError),
      [OTHER_SKINS]: loadOtherSkins,
      [PHONE_PAGES]: () => import('../../host-model/viewer/phonePages'),
      ...Object.fromEntries([...featurePackages, ...packagesWithOwnProps]),
    },
    bringsProps,
    comesLater,
    createLibrary: options => createViewerLibrary(options, createFeskInstance),
    errorPageDocument,
    getPackagesForComponent,
    renderClientSide,
    loadAnswers,
    hasComponent: compRegistrar.isRegistered,
    hasSkins,
    loadRegisteredCompClasses(viewer, packages, types) {
      const areSkinsMissing = packages[OTHER_SKINS] === failedPackage
      // Without props and looks, rare components would be empty.
      const areRareUsable = !areSkinsMissing && packages[OTHER_PROPS] !== failedPackage
      const isUsable = (name: string): boolean => areRareUsable || bringsProps(name)
      for (const [name, module] of Object.entries(packages)) {
        if (isUsable(name)) registerComponents(componentsOf(module as ComponentPackage))
      }
      const missing = types.filter(type => !compRegistrar.isRegistered(type))
      const isToCome = (name: string): boolean =>
        packages[name] === failedPackage || !isUsable(name) || (comesLater(name) && !packages[name])
      const toCome = missing.filter(type => [type, ...getPackagesForComponent(type)].some(isToCome))
      // A class that leaves and comes back draws its components and its styles anew.
      if (wereSkinsMissing && !areSkinsMissing) {
        viewer.$runInBatch(() => skinsMap.takeEmptyTypes().forEach(type => viewer.updateCompClass(type, undefined)))
      }
      wereSkinsMissing = areSkinsMissing
      viewer.$runInBatch(() => {
        const added = classesExcept(viewer.$model.compClasses, captureError)
        for (const [type, component] of Object.entries(added)) viewer.updateCompClass(type, component)
        for (const type of toCome) viewer.updateCompClass(type, Latecomer)
      })
      // Asking the registrar for an unknown type makes it report that type. The component and everything in it is left
      // out.
      for (const type of missing) {
        if (reported.has(type) || toCome.includes(type)) continue
        reported.add(type)
        compRegistrar.getCompReactClass(type)
      }
    },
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
    initialModel: { ...model, compClasses: classesExcept({}, logger.captureError) },
    baseLibrary: createBaseLibrary(eventsManager),
    factory: (input, library, batching) =>
      feskModelFactory({ model: input, features, library, strategy: batching, onError: report }),
  })
}

const FALLBACK = 'mobile.core.components.Container'

/**
 * The classes of all registered types except the known ones. If a class can't be built, the component is shown as a
 * plain container.
 */
function classesExcept(
  known: Record<string, unknown>,
  report: ViewerLogger['captureError'],
): Record<string, BuiltClass> {
  const types = compRegistrar.keys().filter(type => !Object.hasOwn(known, type) || known[type] === Latecomer)
  const classOf = (type: string): BuiltClass | undefined => {
    try {
      return compRegistrar.getCompReactClass(type, true)
    } catch (error) {
      report(new Error(`There is no class for components of the type ${type}.`, { cause: error }), {
        tags: { componentType: type },
      })
      return compRegistrar.getCompReactClass(FALLBACK, true)
    }
  }
  return Object.fromEntries(types.map(type => [type, classOf(type)!]))
}
