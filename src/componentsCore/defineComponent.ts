// The class maker. A component is a record; this turns it into a class of the component library.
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
// `propTypes` names what the view model computes, `given` what a parent hands over.
//
// Hooks of all mixins run in order, each mixin once, and the component's own come last. Of other methods and of prop
// keys the component's own wins, then the earlier mixin. Initial states merge.
import { Component, type ComponentClass } from 'preact'
import { canWait, Waiting, waitingProps } from '../model-runtime/waiting'
import type { ComponentDefinition, Defined, Definition, Hooks, PropTypes, Statics, This } from './definition'

export type { CompCss, CompFonts, ComponentDefinition, Defined, PropTypes, Statics, ValuesOf } from './definition'

const hookNames = [
  'componentWillMount', 'componentDidMount', 'componentWillReceiveProps', 'componentWillUpdate', 'componentDidUpdate',
  'componentWillUnmount', 'componentDidLayout',
] as const satisfies readonly (keyof Hooks)[]

/** Gives the record its types. It becomes a class when somebody first asks for one. */
/* @__NO_SIDE_EFFECTS__ */
export const defineComponent = <D extends object, P extends PropTypes = {}, G = {}, M extends Defined<any> = never>(
  definition: D & Definition<P, G, M> & ThisType<This<D>>,
): Defined<D> => definition as object as Defined<D>

/** A mixin is the same kind of record. */
/* @__NO_SIDE_EFFECTS__ */
export const defineMixin = defineComponent

/** The definition and its mixins, each once, the heavier before the lighter: a level after the one that names it. */
export function layersOf(definition: ComponentDefinition): ComponentDefinition[] {
  const layers = new Set([definition])
  // A set that grows while it is walked is walked to its end.
  for (const layer of layers) layer.mixins?.forEach(mixin => layers.add(mixin))
  return [...layers]
}

/** The order in which hooks run: what a layer builds on runs before it. */
function runOrder(definition: ComponentDefinition, done = new Set<ComponentDefinition>()): ComponentDefinition[] {
  definition.mixins?.forEach(mixin => done.has(mixin) || runOrder(mixin, done))
  return [...done.add(definition)]
}

export type BuiltClass = ComponentClass<any, any> & Statics & {
  propTypes: PropTypes
  displayName: string
  /** Of the class within, where another is built around it. */
  baseDisplayName?: string
  componentOverride?: boolean
}

const classes = new WeakMap<ComponentDefinition, BuiltClass>()

/** The definition's class: always the same one. */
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
    // For a class that has some, every element copies all its props: a sixth of the first render.
    ...(defaults.length && { defaultProps: Object.assign({}, ...defaults) }),
  }) as unknown as BuiltClass
}

/** An instance's own methods. They stand in a record: properties of their own on the instance took four times as long. */
const bound = Symbol('bound')
interface WithMethods {
  [bound]: Record<string, unknown>
}

/** Methods travel as event handlers, so each instance has its own. Most are never asked for: binding all at birth is dear. */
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
  'displayName', 'mixins', 'propTypes', 'statics', 'getDefaultProps', 'getInitialState', 'componentOverride',
  ...hookNames,
])
const withoutSpecials = (layer: ComponentDefinition): object =>
  Object.fromEntries(Object.entries(layer).filter(([name]) => !specials.has(name)))

/** Called with the right receiver, by the component library or at every render: binding them would cost each component a lot. */
const calledOnly = new Set([
  'render', 'shouldComponentUpdate', 'componentDidCatch', 'renderHelper', 'findSkin', 'getSkinProperties', 'updateRootRefDataStyles',
  'getComponentPreviewState', 'shouldComponentUpdateAnimatable',
])

const joined = (hooks: Function[]) =>
  function (this: unknown, ...args: unknown[]): void {
    for (let i = 0; i < hooks.length; i++) hooks[i]!.apply(this, args)
  }
