// Turns component definitions, which are records, into classes of the component library.
//
//   export const SiteButton = defineComponent({
//     displayName: 'SiteButton',
//     mixins: [skinBasedComp],
//     propTypes: { compData: keys.Component.compData },
//     given: {} as { onClick?(): void },
//     getSkinProperties() {
//       return { '': { onClick: this.props.onClick }, label: { children: this.props.compData?.label } }
//     },
//   })
//
// `propTypes` names the props that the view model computes, `given` those that a parent passes.
//
// The hooks of all mixins run in order, each mixin's once, and the component's own last. If several define the same
// method or prop, the component's own wins, then that of the earlier mixin. Initial states are merged.
import { Component, type ComponentClass } from 'preact'
import { canWait, Waiting, waitingProps } from '../model-runtime/binding/waiting'
import type { ComponentDefinition, Defined, Definition, Hooks, PropTypes, Statics, This } from './definition'

export type { CompCss, CompFonts, ComponentDefinition, Defined, PropTypes, Statics, ValuesOf } from './definition'

const hookNames = [
  'componentWillMount',
  'componentDidMount',
  'componentWillReceiveProps',
  'componentWillUpdate',
  'componentDidUpdate',
  'componentWillUnmount',
  'componentDidLayout',
] as const satisfies readonly (keyof Hooks)[]

/** Defines a component. This only gives the record its types, because the class is built when it is first needed. */
/* @__NO_SIDE_EFFECTS__ */
export const defineComponent = <D extends object, P extends PropTypes = {}, G = {}, M extends Defined<any> = never>(
  definition: D & Definition<P, G, M> & ThisType<This<D>>,
): Defined<D> => definition as object as Defined<D>

/** Defines a mixin. It is the same kind of record as a component. */
/* @__NO_SIDE_EFFECTS__ */
export const defineMixin = defineComponent

/**
 * Lists the definition and all its mixins once. If several have the same member, the first one in this list counts.
 * Mixins come after the definitions that use them, level by level.
 */
export function layersOf(definition: ComponentDefinition): ComponentDefinition[] {
  const layers = new Set([definition])
  // The loop also visits the mixins that are added to the set on the way.
  for (const layer of layers) layer.mixins?.forEach(mixin => layers.add(mixin))
  return [...layers]
}

/** The order in which hooks run: those of a mixin run before those of the definition that uses it. */
function runOrder(definition: ComponentDefinition, done = new Set<ComponentDefinition>()): ComponentDefinition[] {
  definition.mixins?.forEach(mixin => done.has(mixin) || runOrder(mixin, done))
  return [...done.add(definition)]
}

export type BuiltClass = ComponentClass<any, any> &
  Statics & {
    propTypes: PropTypes
    displayName: string
    /** If this class wraps another one, the name of that one. */
    baseDisplayName?: string
    componentOverride?: boolean
  }

const classes = new WeakMap<ComponentDefinition, BuiltClass>()

/** The class of a definition. It is built once. */
export function componentClass(definition: ComponentDefinition): BuiltClass {
  let known = classes.get(definition)
  if (!known) classes.set(definition, (known = buildClass(definition)))
  return known
}

export function buildClass(definition: ComponentDefinition): BuiltClass {
  const running = runOrder(definition)
  const lightFirst = layersOf(definition).reverse()
  const members: Record<string, unknown> = Object.assign({}, ...lightFirst.map(withoutSpecials))
  const withState = running.filter(layer => layer.getInitialState)

  class Built extends Component<any, any> {
    refs: Record<string, unknown> = {};
    [bound] = {}
    constructor(props: object, context: unknown) {
      if (props === waitingProps) return new Waiting(props, context) as never
      super(props, context)
      if (withState.length) this.state = Object.assign({}, ...withState.map(layer => layer.getInitialState!.call(this)))
    }
    override render(): any {
      return null
    }
  }
  canWait.add(Built)
  for (const [name, member] of Object.entries(members)) {
    if (typeof member === 'function' && !calledOnly.has(name)) bindOnFirstUse(Built.prototype, name, member)
    else (Built.prototype as any)[name] = member
  }
  for (const name of hookNames) {
    const hooks = running.flatMap(layer => layer[name] ?? [])
    if (hooks.length) (Built.prototype as any)[name] = joined(hooks)
  }
  const defaults = lightFirst.flatMap(layer => layer.getDefaultProps?.() ?? [])
  return Object.assign(Built, ...lightFirst.map(layer => layer.statics), {
    displayName: definition.displayName ?? 'Component',
    propTypes: Object.assign({}, ...lightFirst.map(layer => layer.propTypes)),
    // Only set if there are any: with default props, every element copies all its props, which took a sixth of the
    // first render.
    ...(defaults.length && { defaultProps: Object.assign({}, ...defaults) }),
  }) as unknown as BuiltClass
}

/** The record of an instance's bound methods. Separate properties on the instance took four times as long. */
const bound = Symbol('bound')
interface WithMethods {
  [bound]: Record<string, unknown>
}

/**
 * Binds a method when an instance first uses it. Methods are passed as event handlers, so they must be bound, but most
 * are never used: binding all of them for each new instance takes too long.
 */
function bindOnFirstUse(prototype: object, name: string, method: Function): void {
  Object.defineProperty(prototype, name, {
    configurable: true,
    get(this: WithMethods) {
      return this === prototype ? method : (this[bound][name] ??= method.bind(this))
    },
    set(this: WithMethods, value: unknown) {
      this[bound][name] = value
    },
  })
}

const specials = new Set<string>([
  'displayName',
  'mixins',
  'propTypes',
  'statics',
  'getDefaultProps',
  'getInitialState',
  'componentOverride',
  ...hookNames,
])
const withoutSpecials = (layer: ComponentDefinition): object =>
  Object.fromEntries(Object.entries(layer).filter(([name]) => !specials.has(name)))

/**
 * Methods that are only called on the component itself, never passed on. They needn't be bound, which saves time in
 * every render.
 */
const calledOnly = new Set([
  'render',
  'shouldComponentUpdate',
  'componentDidCatch',
  'renderHelper',
  'findSkin',
  'getSkinProperties',
  'updateRootRefDataStyles',
  'getComponentPreviewState',
  'shouldComponentUpdateAnimatable',
])

const joined = (hooks: Function[]) =>
  function (this: unknown, ...args: unknown[]): void {
    for (let i = 0; i < hooks.length; i++) hooks[i]!.apply(this, args)
  }
