// What the record of a component may say, and what follows from it: the types of its props, its state and `this`, with all
// that its mixins bring. Types only.
import type { VNode } from 'preact'
import type { PropKey } from './createPropKeys'

export type PropTypes = Readonly<Record<string, PropKey<any>>>

/** Style texts by style id. `cssTypes` names the values that it needs besides the component's props. */
export type CompCss = ((
  styleId: string,
  props: Record<string, any>,
  className?: string,
) => Record<string, string> | undefined) & { cssTypes?: PropTypes }
export type CompFonts = ((styleIds: string[], props: Record<string, any>) => string[]) & { fontsTypes?: PropTypes }

export interface Statics {
  /** The dotted name under which structure nodes ask for it. */
  compType?: string
  getCompCss?: CompCss
  getCompFonts?: CompFonts
  /** What site code may have it do. */
  behaviors?: object
  /** What site code can see of it. */
  publicState?(state: any, data: { props: any; data: any }): unknown
  /** Its children lie in a mesh grid. */
  meshContainer?: boolean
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
  /** Never replaced or extended by a later registration. */
  componentOverride?: boolean
}
/** Any definition. Its methods stand beside these fields. */
export interface ComponentDefinition extends Description, Hooks {
  mixins?: readonly ComponentDefinition[]
  propTypes?: PropTypes
  getInitialState?(): object
}
declare const record: unique symbol
/** One that knows its own record `D`. */
export interface Defined<D> extends ComponentDefinition {
  readonly [record]: D
}

type Field<D, N extends string> = D extends { readonly [K in N]: infer T } ? T : {}
/** The records of its mixins. */
type MixinOf<D> = D extends { readonly mixins: readonly (infer M)[] } ? RecordOf<M> : never
type RecordOf<M> = M extends Defined<infer D> ? D : never
/** What each of several functions takes, in one. */
type Taken<F> = [F] extends [(one: infer T) => void] ? T : never

/** The prop keys of a definition and its mixins. */
export type KeysOf<D> = Field<D, 'propTypes'> & KeysOfAll<MixinOf<D>>
type KeysOfAll<M> = Taken<M extends unknown ? (one: KeysOf<M>) => void : never>

/** The render tree gives these to every component. */
interface Drawn {
  readonly id: string
  readonly children?: VNode<any>[] | null
}
/** The values behind a record of prop keys. */
export type ValuesOf<P> = { readonly [N in keyof P]: NonNullable<P[N]> extends PropKey<infer V> ? V : never }
/** What the keys stand for, and what parents hand over. */
export type PropsOf<D> = Props<Field<D, 'propTypes'>, Field<D, 'given'>, MixinOf<D>>
type Props<P, G, M> = Drawn & ValuesOf<P> & Readonly<G> & Taken<M extends unknown ? (one: PropsOf<M>) => void : never>

type StateOf<D> = (D extends { getInitialState(): infer S } ? S : {}) & StateOfAll<MixinOf<D>>
type StateOfAll<M> = Taken<M extends unknown ? (one: StateOf<M>) => void : never>

type MembersOf<D> = Omit<D, keyof Definition<any, any, any>> & Field<D, 'members'> & MembersOfAll<MixinOf<D>>
type MembersOfAll<M> = Taken<M extends unknown ? (one: MembersOf<M>) => void : never>

/** What a record may say besides its methods. Its prop keys `P`, given props `G` and mixins `M` tell hooks what they get. */
export interface Definition<P, G, M> extends Description, Hooks<Props<P, G, RecordOf<M>>> {
  propTypes?: P
  /** Props without a key: whoever creates the component hands them over. `given: {} as { label: string }` */
  given?: G
  mixins?: readonly M[]
  /** What an instance keeps, and what those who mix this in may bring. `members: {} as { isOpen?: boolean }` */
  members?: object
  getInitialState?: unknown
}

interface Instance<D> {
  readonly props: PropsOf<D>
  readonly state: StateOf<D>
  /** By part; the root is `''`. A part is an element, or a component where one stands there. */
  readonly refs: Record<string, any>
  setState(change: Partial<StateOf<D>> | ((state: StateOf<D>) => Partial<StateOf<D>> | null), done?: () => void): void
  forceUpdate(): void
}
/** `this` in the methods of a definition. */
export type This<D> = Instance<D> & MembersOf<D>
