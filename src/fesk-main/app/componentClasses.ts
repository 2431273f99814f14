// Gives the viewer a class for each component type of its pages. Types whose package is missing get a stand-in.
import { partition } from 'es-toolkit'
import { type BuiltClass, type ComponentRegistration, compRegistrar, skinsMap } from '../../componentsCore'
import { nextTask } from '../../frames/nextTask'
import { failedPackage, OTHER_PROPS, OTHER_SKINS, type ViewerPackage } from '../../host-model'
import { getPackagesForComponent } from '../../host-model/viewer'
import { addLayouters } from '../../layout/added'
import { isStandIn, Latecomer, type ViewerLogger, WithoutClass } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import type { Part } from '../../view-model/joints'

/** What a package with components exports: the late part of a feature does, too. */
type ComponentPackage = Pick<Part, 'components' | 'extensions' | 'layouters'>

/** A component that the hosting service serves in a file of its own. */
interface ServedComponent {
  componentType: string
  dorvoComponent: ComponentRegistration['definition']
}
type ServedPackage = { default?: Partial<ServedComponent> } | undefined

/** Packages of the older line register their components themselves. What they export is for other packages. */
function servedComponents(module: ServedPackage | readonly ServedPackage[]): ComponentPackage {
  const [served] = [module].flat() as ServedPackage[]
  const { componentType: type, dorvoComponent: definition } = served?.default ?? {}
  return type && definition ? { components: [{ type, definition }] } : {}
}

/** Components get their layouters together with their classes. If those came later, the page would jump. */
export function registerComponents({ components = [], extensions = {}, layouters = [] }: ComponentPackage): void {
  addLayouters(...layouters)
  for (const [type, extension] of Object.entries(extensions)) compRegistrar.registerExtension(type, extension)
  for (const { type, definition, skins } of components) {
    if (compRegistrar.isRegistered(type)) continue
    compRegistrar.register(type, definition)
    skinsMap.addBatch(skins)
  }
}

const FALLBACK = 'mobile.core.components.Container'

/** The class of a registered type. If it can't be built, the component is shown as a plain container. */
function classOf(type: string, report: ViewerLogger['captureError']): BuiltClass {
  try {
    return compRegistrar.getCompReactClass(type, true)!
  } catch (error) {
    report(new Error(`There is no class for components of the type ${type}.`, { cause: error }), {
      tags: { componentType: type },
    })
    return compRegistrar.getCompReactClass(FALLBACK, true)!
  }
}

/** The classes of all types that the viewer's own code brings. */
export const firstClasses = (report: ViewerLogger['captureError']): Record<string, BuiltClass> =>
  Object.fromEntries(compRegistrar.keys().map(type => [type, classOf(type, report)]))

type Packages = Readonly<Record<string, unknown>>
type Ours = Pick<ViewerPackage, 'packages' | 'bringsProps'>

export function createClassGiver(
  { packages: ours, bringsProps }: Ours,
  report: ViewerLogger['captureError'],
): ViewerPackage['loadRegisteredCompClasses'] {
  const reported = new Set<string>()
  let wereSkinsMissing = false

  /** Without props and looks, rare components would be empty. */
  const isUsable = (name: string, packages: Packages): boolean =>
    bringsProps(name) ||
    (packages[OTHER_SKINS] !== failedPackage &&
      Boolean(packages[OTHER_PROPS]) &&
      packages[OTHER_PROPS] !== failedPackage)

  const packagesOf = (type: string): readonly string[] =>
    Object.hasOwn(ours, type) ? [type] : getPackagesForComponent(type)
  /** The name of a package that still has to come for this type. */
  const awaitedFor = (type: string, packages: Packages): string | undefined =>
    packagesOf(type).find(name => packages[name] === failedPackage || !isUsable(name, packages) || !packages[name])

  function standInFor(type: string, packages: Packages): typeof WithoutClass {
    const name = awaitedFor(type, packages)
    // Our own components know where their children belong. Until they are there, their room stays empty.
    if (name && Object.hasOwn(ours, name)) return Latecomer
    // An unknown package is empty, and the loader has reported it.
    const isReported = packagesOf(type).some(own => !Object.keys(Object(packages[own])).length)
    if (!name && !isReported && !reported.has(type)) {
      reported.add(type)
      // Asking for an unknown type makes the registrar report it.
      compRegistrar.getCompReactClass(type)
    }
    return WithoutClass
  }

  /** Gives the classes in small tasks. Those on the page come one by one, because each draws its components. */
  async function giveLater(viewer: FeskInstance, added: readonly string[], shown: readonly string[]): Promise<void> {
    const [drawn, others] = partition(added, type => shown.includes(type))
    const groups = drawn.map(type => [type])
    while (others.length) groups.push(others.splice(0, 20))
    for (const group of groups) {
      await nextTask()
      viewer.$runInBatch(() => {
        for (const type of group) if (isMissing(viewer, type)) viewer.updateCompClass(type, classOf(type, report))
      })
    }
  }

  return (viewer, packages, types, isAwaited) => {
    for (const [name, module] of Object.entries(packages)) {
      if (!isUsable(name, packages)) continue
      registerComponents(Object.hasOwn(ours, name) ? (module as ComponentPackage) : servedComponents(module as never))
    }
    const areSkinsMissing = packages[OTHER_SKINS] === failedPackage
    if (wereSkinsMissing && !areSkinsMissing) redrawEmptyComponents(viewer)
    wereSkinsMissing = areSkinsMissing
    const { afterFirstClientRender: isDrawn, compClasses } = viewer.$model
    const added = compRegistrar.keys().filter(type => isMissing(viewer, type))
    const [needed, others] = partition(added, type => isAwaited && (!isDrawn || types.includes(type)))
    viewer.$runInBatch(() => {
      for (const type of needed) viewer.updateCompClass(type, classOf(type, report))
      for (const type of types) {
        if (compRegistrar.isRegistered(type) || type === MERGED) continue
        const standIn = standInFor(type, packages)
        if (compClasses[type] !== standIn) viewer.updateCompClass(type, standIn)
      }
    })
    void giveLater(viewer, others, types)
  }
}
const isMissing = ({ $model: { compClasses } }: FeskInstance, type: string): boolean =>
  !Object.hasOwn(compClasses, type) || isStandIn(compClasses[type])

/** Old page documents mark components with this type that are gone. */
const MERGED = 'to.be.removed.by.MobileMerge'

/** A class that leaves and comes back draws its components and their styles anew. */
function redrawEmptyComponents(viewer: FeskInstance): void {
  viewer.$runInBatch(() => {
    for (const type of skinsMap.takeEmptyTypes()) viewer.updateCompClass(type, undefined)
  })
}
