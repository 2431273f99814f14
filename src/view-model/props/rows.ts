// The types of the prop tables, whose rows say where each prop comes from, and helpers for writing such rows.
import type { PropValues } from '../../componentsCore/propKeys'
import { type Collection, type Read, type Source, value } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { callback } from '../input/inputModel'
import type { Library } from '../input/library'

/**
 * What a row may give for a key with a known type. Components get null instead of `undefined`. Handlers take any
 * arguments.
 */
type Given<V> = V extends Function ? (...args: any[]) => unknown : null extends V ? V | undefined : V
type Typed = keyof PropValues
/** Props that are the same for every component. */
export type SiteProps = { readonly [K in Typed]?: Source<Given<PropValues[K]>> } & Readonly<Record<string, Source<any>>>

/**
 * A prop with its own value for each component. If it builds a record or a list it must be a collection, so that an
 * unchanged result keeps its identity. Otherwise a plain function is enough.
 */
export type ComponentProp = ComponentPropOf<any>
type ComponentPropOf<V> = ((id: string, $: Read, node: StructureNode | undefined) => V | undefined) | Collection<V>
/** A prop that matters only on few pages. On all others it isn't computed: all components get `otherwise`. */
export interface RareProp<V = any> {
  (id: string, $: Read, node: StructureNode | undefined): V
  readonly isOnPage: Source<boolean>
  readonly otherwise: V
}
export const rarely = <V>(
  isOnPage: Source<boolean>,
  read: (id: string, $: Read, node: StructureNode | undefined) => V,
  otherwise: V,
): RareProp<V> =>
  Object.assign((id: string, $: Read, node: StructureNode | undefined) => read(id, $, node), { isOnPage, otherwise })

export type ComponentProps = { readonly [K in Typed]?: ComponentPropOf<Given<PropValues[K]>> } & Readonly<
  Record<string, ComponentProp>
>

export const always = <T>(constant: T): Source<T> => value(() => constant)
export const off = always(false)
/** A function that does nothing, for functions that only the editor offers. */
export const nothing = callback(() => undefined)

type LibraryName = keyof Library & string
/** The type of a call whose arguments come from a component and aren't checked. */
type AnyCall = (name: string, ...args: unknown[]) => unknown

export interface PropTables {
  siteProps: SiteProps
  componentProps: ComponentProps
}

/** A function that calls one of the library. It does nothing if no feature offers that. */
export const handler = (name: LibraryName, ...first: unknown[]): Source<(...args: unknown[]) => unknown> =>
  callback((site, ...args: unknown[]) =>
    site.$offers(name) ? (site.$call as AnyCall)(name, ...first, ...args) : undefined,
  )
/** A function that returns the value at the time of the call. */
export const getter = <T>(source: Source<T>): Source<() => T> => callback(site => site.$read(source))

/**
 * A record of library functions, under the names that a component uses. A list is enough where the names are the same.
 */
export function operations<N extends string>(names: readonly (N & LibraryName)[] | Readonly<Record<N, LibraryName>>) {
  const entries = Array.isArray(names)
    ? names.map(name => [name, name] as const)
    : Object.entries(names as Record<string, LibraryName>)
  const bound = entries.map(([name, libraryName]) => [name, handler(libraryName)] as const)
  return value(
    $ => Object.fromEntries(bound.map(([name, call]) => [name, $(call)])) as Record<N, (...args: unknown[]) => unknown>,
  )
}

/** The single names in "a b". With them the compiler knows every row: see `fesk-main/everyRow.ts`. */
type Words<Text extends string> = Text extends `${infer First} ${infer Rest}` ? First | Words<Rest> : Text
type Rows<Prefix extends string, Names extends string, Row> = { readonly [Key in `${Prefix}${Words<Names>}`]: Row }
const rows = <P extends string, N extends string, Row>(
  prefix: P,
  names: readonly N[],
  rowOf: (name: string) => Row,
): Rows<P, N, Row> =>
  Object.fromEntries(names.flatMap(line => line.split(' ')).map(name => [prefix + name, rowOf(name)])) as Rows<
    P,
    N,
    Row
  >

/** One value under several keys. */
export const same = <S extends Source<any>, N extends string>(source: S, ...keys: N[]): Rows<'', N, S> =>
  rows('', keys, () => source)

/** Several keys that hold fields of one record: "a b.c" gives `prefix` + "a" and `prefix` + "b.c". */
export const fields = <P extends string, N extends string>(
  prefix: P,
  source: Source<any>,
  ...names: N[]
): Rows<P, N, Source<any>> =>
  rows(prefix, names, name => value($ => name.split('.').reduce((found, step) => found?.[step], $(source))))
/** Several keys whose values are functions that return the fields of one record. */
export const getters = <P extends string, N extends string>(
  prefix: P,
  source: Source<any>,
  ...names: N[]
): Rows<P, N, Source<() => any>> => rows(prefix, names, name => getter(value($ => $(source)?.[name])))
/** Several keys whose values call the library functions of the same names. */
export const handlers = <P extends string, N extends LibraryName>(
  prefix: P,
  ...names: N[]
): Rows<P, N, ReturnType<typeof handler>> => rows(prefix, names, name => handler(name as N))

/** What layers over the page, such as popups and the zoomed picture, need from the page below. */
export const pageBehind = operations(['registerToEscapeKey', 'unRegisterKeys', 'setSiteScrollingBlocked'])
