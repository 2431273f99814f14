// The types of component definitions, and the types that follow from a definition and its mixins: those of its props,
// its state and `this`.
import type { VNode } from 'preact'
import type { PropKey } from './createPropKeys'

/** A key that is in no tree can be a record with its id. */
export type PropTypes = Readonly<Record<string, PropKey<any> | { readonly id: string }>>

/** Returns the CSS of a style, by style id. `cssTypes` names the props that the function needs. */
export type CompCss = ((
  styleId: string,
  props: Record<string, any>,
  className?: string,
) => Record<string, string> | undefined) & { cssTypes?: PropTypes }
export type CompFonts = ((styleIds: string[], props: Record<string, any>) => string[]) & { fontsTypes?: PropTypes }

export interface Statics {
  /** The component type, as structure nodes name it. */
  compType?: string
  getCompCss?: CompCss
  getCompFonts?: CompFonts
  /** Methods that site code can call. */
  behaviors?: object
  /** Returns the state that site code can read. */
  publicState?(state: any, data: { props: any; data: any }): unknown
  /** Whether the component's children can lie in a mesh grid. */
  meshContainer?: boolean
  /** Whether it draws several elements side by side. Only one could wait for its adoption. */
  drawsSeveral?: boolean
}

export interface Hooks<Props = any, State = any> {
  componentWillMount?(): void
  componentDidMount?(): void
  componentWillReceiveProps?(next: Props): void
  componentWillUpdate?(next: Props, state: State): void
  componentDidUpdate?(before: Props, state: State): void
  componentWillUnmount?(): void
  componentDidLayout?(): void
}

interface Description {
  displayName?: string
  statics?: Statics
  getDefaultProps?(): object
  /** Whether later registrations must not replace or extend this component. */
  componentOverride?: boolean
}
/** Any component definition. Its methods are next to these fields. */
export interface ComponentDefinition extends Description, Hooks {
  mixins?: readonly ComponentDefinition[]
  propTypes?: PropTypes
  getInitialState?(): object
}
declare const record: unique symbol
/** A definition whose type also contains its own record `D`. */
export interface Defined<D> extends ComponentDefinition {
  readonly [record]: D
}

type Field<D, N extends string> = D extends { readonly [K in N]: infer T } ? T : {}
/** The records of a definition's mixins. */
type MixinOf<D> = D extends { readonly mixins: readonly (infer M)[] } ? RecordOf<M> : never
type RecordOf<M> = M extends Defined<infer D> ? D : never
/** Combines the parameter types of several functions into one type (an intersection). */
type Taken<F> = [F] extends [(one: infer T) => void] ? T : never

/** The prop keys of a definition and its mixins. */
export type KeysOf<D> = Field<D, 'propTypes'> & KeysOfAll<MixinOf<D>>
type KeysOfAll<M> = Taken<M extends unknown ? (one: KeysOf<M>) => void : never>

/** The props that the render tree gives to every component. */
interface Drawn {
  readonly id: string
  readonly children?: VNode<any>[] | null
}
/** The types of the values for a record of prop keys. */
export type ValuesOf<P> = { readonly [N in keyof P]: NonNullable<P[N]> extends PropKey<infer V> ? V : unknown }
/** All props of a component: the values of its keys, and those that parents pass. */
type PropsOf<D> = Props<Field<D, 'propTypes'>, Field<D, 'given'>, MixinOf<D>>
type Props<P, G, M> = Drawn & ValuesOf<P> & Readonly<G> & Taken<M extends unknown ? (one: PropsOf<M>) => void : never>

type StateOf<D> = (D extends { getInitialState(): infer S } ? S : {}) & StateOfAll<MixinOf<D>>
type StateOfAll<M> = Taken<M extends unknown ? (one: StateOf<M>) => void : never>

type MembersOf<D> = Omit<D, keyof Definition<any, any, any>> & Field<D, 'members'> & MembersOfAll<MixinOf<D>>
type MembersOfAll<M> = Taken<M extends unknown ? (one: MembersOf<M>) => void : never>

/** The fields of a definition besides its methods. `P` are its prop keys, `G` its given props, `M` its mixins. */
export interface Definition<P, G, M> extends Description, Hooks<Props<P, G, RecordOf<M>>> {
  propTypes?: P
  /** The types of props without a key, which the creator of the component passes: `given: {} as { label: string }` */
  given?: G
  mixins?: readonly M[]
  /**
   * The types of fields on the instance, and of methods that users of a mixin may add: `members: {} as { isOpen?:
   * boolean }`
   */
  members?: object
  getInitialState?: unknown
}

interface Instance<D> {
  readonly props: PropsOf<D>
  readonly state: StateOf<D>
  /** The element or component of each skin part, by name. The root is `''`. */
  readonly refs: Record<string, any>
  setState(change: Partial<StateOf<D>> | ((state: StateOf<D>) => Partial<StateOf<D>> | null), done?: () => void): void
  forceUpdate(): void
}
/** `this` in the methods of a definition. */
export type This<D> = Instance<D> & MembersOf<D>
