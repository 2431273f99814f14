// The registry of component types. Packages register their definitions when they are loaded. A class is built when
// it is first needed.
import { type ComponentClass, createElement, type VNode } from 'preact'
import { type BuiltClass, buildClass, type ComponentDefinition } from './defineComponent'
import type { SkinTable } from './skin-utils/format'

/** Makes elements of one class. */
type ComponentFactory = ((props: object, ...children: unknown[]) => VNode) & { type: BuiltClass }
export type ComponentExtension = (component: BuiltClass, type?: string) => BuiltClass
type Definition = ComponentDefinition | BuiltClass
/** One component type in the list that a family of components exports. */
export interface ComponentRegistration {
  type: string
  definition: Definition
  skins?: SkinTable
}
/** The list for definitions that name their type themselves. */
export const rowsOf = (definitions: readonly ComponentDefinition[]): ComponentRegistration[] =>
  definitions.map(definition => ({ type: definition.statics!.compType!, definition }))

/**
 * The classes that were built from the registered definitions. Components that must not share classes with others get
 * their own.
 */
export class CompRegistrarRuntimeState {
  readonly compClasses = new Map<string, BuiltClass>()
  readonly originalCompFactories = new Map<string, ComponentFactory>()
  readonly compFactories = new Map<string, ComponentFactory>()
  readonly compExtensions = new Map<string, ComponentExtension[]>()
}
type Runtime = CompRegistrarRuntimeState | null | undefined
type Observer = (component: BuiltClass) => BuiltClass
type Wrapper = (type: string, component: BuiltClass, observe: Observer) => BuiltClass

const EVERY_TYPE = '*'
const isClass = (definition: Definition): definition is BuiltClass => typeof definition === 'function'
function factoryOf(type: BuiltClass): ComponentFactory {
  const create = (props: object, ...inner: any[]) => createElement(type as ComponentClass, props, ...inner) as VNode
  return Object.assign(create, { type })
}

export function createCompRegistrar() {
  const definitions = new Map<string, Definition>()
  const mixins = new Map<string, ComponentDefinition[]>()
  const pending = new Map<string, ComponentDefinition[]>()
  const shared = new CompRegistrarRuntimeState()
  let wrap: Wrapper | undefined
  let observe: Observer | undefined

  function build(type: string, runtime: CompRegistrarRuntimeState): void {
    const definition = definitions.get(type)
    if (!definition) return console.error('Component not implemented:', type)
    const plain = isClass(definition)
      ? definition
      : buildClass({ displayName: definition.displayName ?? type, mixins: [definition, ...(mixins.get(type) ?? [])] })
    const extensions = [...(runtime.compExtensions.get(type) ?? []), ...(runtime.compExtensions.get(EVERY_TYPE) ?? [])]
    const built = extensions.reduce((component, extend, at) => extend(component, ...(at ? [] : [type])), plain)
    runtime.compClasses.set(type, built)
    const original = factoryOf(built)
    runtime.originalCompFactories.set(type, original)
    if (wrap && observe) runtime.compFactories.set(type, factoryOf(wrap(type, built, observe)))
    // If only one of `wrap` and `observe` is set, nothing is stored, and each request builds the type again.
    else if (!wrap && !observe) runtime.compFactories.set(type, original)
  }

  const registrar = {
    /** The factory of a type. With `isOriginal` it is the one without the wrapper from `registerQuvHOC`. */
    getCompClass(type: string, isOriginal = false, runtime?: Runtime): ComponentFactory | undefined {
      const state = runtime ?? shared
      if (!state.compFactories.has(type)) build(type, state)
      return (isOriginal ? state.originalCompFactories : state.compFactories).get(type)
    },
    getCompReactClass(type: string, isOriginal = false, runtime?: Runtime): BuiltClass | undefined {
      const state = runtime ?? shared
      if (!(isOriginal ? state.originalCompFactories : state.compFactories).has(type)) build(type, state)
      return state.compClasses.get(type)
    },
    /** Makes the next request build the type again. */
    invalidate(type: string, runtime?: Runtime): void {
      ;(runtime ?? shared).compFactories.delete(type)
    },

    register(type: string, definition: Definition) {
      if (!definitions.get(type)?.componentOverride) {
        definitions.set(type, definition)
        mixins.set(type, [])
      }
      const waiting = pending.get(type)
      if (waiting) {
        registrar.extend(type, waiting)
        pending.delete(type)
      }
      return registrar
    },
    isRegistered: (type: string): boolean => definitions.has(type),
    /** All types, in the order of registration. */
    keys: (): string[] => [...definitions.keys()],

    /** Adds mixins to a type. It needn't be registered yet. */
    extend(type: string, added: ComponentDefinition | readonly ComponentDefinition[]): void {
      const list = [added].flat() as ComponentDefinition[]
      const definition = definitions.get(type)
      if (!definition) return void pending.set(type, list)
      if (definition.componentOverride) return
      if (isClass(definition)) throw new Error(`Unable to extend registered react class ${type}`)
      registrar.invalidate(type)
      mixins.set(type, [...new Set([...(mixins.get(type) ?? []), ...list])])
    },

    /** Adds a function that changes the class of a type when it is built. A package may add its own again. */
    registerExtension(type: string, extension: ComponentExtension, runtime?: Runtime): void {
      const { compExtensions } = runtime ?? shared
      compExtensions.set(type, [...new Set([...(compExtensions.get(type) ?? []), extension])])
    },
    unregisterExtension(type: string, extension: ComponentExtension, runtime?: Runtime): void {
      const { compExtensions } = runtime ?? shared
      const others = (compExtensions.get(type) ?? []).filter(other => other !== extension)
      compExtensions.set(type, others)
    },
    registerCommonExtensionForAllComponents: (extension: ComponentExtension, runtime?: Runtime): void =>
      registrar.registerExtension(EVERY_TYPE, extension, runtime),
    unregisterCommonExtensionFromAllComponents: (extension: ComponentExtension, runtime?: Runtime): void =>
      registrar.unregisterExtension(EVERY_TYPE, extension, runtime),

    /** Sets a function that wraps every class that is built from now on. It also gets the observer. */
    registerQuvHOC(wrapper: Wrapper): void {
      wrap = wrapper
    },
    registerMobxObserver(observer: Observer) {
      observe = observer
      return registrar
    },
    generateRuntimeState: (): CompRegistrarRuntimeState => new CompRegistrarRuntimeState(),
  }
  return registrar
}

export const compRegistrar = createCompRegistrar()
