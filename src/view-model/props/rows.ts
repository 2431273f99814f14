// The form of the tables that say where a component's props come from, and what their rows are made of.
import type { PropValues } from '../../componentsCore/propKeys'
import { value, type Collection, type Read, type Source } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { callback } from '../input/inputModel'
import type { Library } from '../input/library'

/** What a row gives where its key says what it holds. For undefined components get null, and handlers take whatever comes. */
type Given<V> = V extends Function ? (...args: any[]) => unknown : null extends V ? V | undefined : V
type Typed = keyof PropValues
/** The same for every component. */
export type SiteProps = { readonly [K in Typed]?: Source<Given<PropValues[K]>> } & Readonly<Record<string, Source<any>>>

/**
 * One value for each component. A function that only reads may stand here as it is; what builds a record or a list is a
 * collection, so that an unchanged result keeps its identity.
 */
export type ComponentProp = ComponentPropOf<any>
type ComponentPropOf<V> = ((id: string, $: Read, node: StructureNode | undefined) => V | undefined) | Collection<V>
/** What few pages have. On all others the components of a class share one value, and none of them is asked. */
export interface RareProp<V = any> {
  (id: string, $: Read, node: StructureNode | undefined): V
  readonly isOnPage: Source<boolean>
  readonly otherwise: V
}
export const rarely = <V>(
  isOnPage: Source<boolean>, read: (id: string, $: Read, node: StructureNode | undefined) => V, otherwise: V,
): RareProp<V> => Object.assign((id: string, $: Read, node: StructureNode | undefined) => read(id, $, node), { isOnPage, otherwise })

export type ComponentProps =
  & { readonly [K in Typed]?: ComponentPropOf<Given<PropValues[K]>> }
  & Readonly<Record<string, ComponentProp>>

export const always = <T>(constant: T): Source<T> => value(() => constant)
export const off = always(false)
/** For what only the editor offers. */
export const nothing = callback(() => undefined)

type LibraryName = keyof Library & string
/** Components hand over whatever they have. */
type AnyCall = (name: string, ...args: unknown[]) => unknown

export interface PropTables {
  siteProps: SiteProps
  componentProps: ComponentProps
}

/** Calls a function of the library. A feature that is not there does nothing. */
export const handler = (name: LibraryName, ...first: unknown[]): Source<(...args: unknown[]) => unknown> =>
  callback((site, ...args: unknown[]) => (site.$offers(name) ? (site.$call as AnyCall)(name, ...first, ...args) : undefined))
/** Gives the value as it is at the moment of the call. */
export const getter = <T>(source: Source<T>): Source<() => T> => callback(site => site.$read(source))

/** Library functions in a record, by the names that a component calls them. A list serves where these are the same. */
export function operations<N extends string>(names: readonly (N & LibraryName)[] | Readonly<Record<N, LibraryName>>) {
  const entries = Array.isArray(names) ? names.map(name => [name, name] as const) : Object.entries(names as Record<string, LibraryName>)
  const bound = entries.map(([name, libraryName]) => [name, handler(libraryName)] as const)
  return value($ => Object.fromEntries(bound.map(([name, call]) => [name, $(call)])) as Record<N, (...args: unknown[]) => unknown>)
}

/** One value under several keys. */
export const same = (source: Source<any>, keys: string): SiteProps => Object.fromEntries(keys.split(' ').map(key => [key, source]))

/** Several keys that hold fields of one record: "a b.c" gives `prefix` + "a" and `prefix` + "b.c". */
export const fields = (prefix: string, source: Source<any>, names: string): SiteProps =>
  Object.fromEntries(
    names.split(' ').map(
      name => [`${prefix}${name}`, value($ => name.split('.').reduce((found, step) => found?.[step], $(source)))],
    ),
  )
/** The same, each as a function that gives it. */
export const getters = (prefix: string, source: Source<any>, names: string): SiteProps =>
  Object.fromEntries(names.split(' ').map(name => [`${prefix}${name}`, getter(value($ => $(source)?.[name]))]))

/** What layers over the page ask of it. */
export const pageBehind = operations(['registerToEscapeKey', 'unRegisterKeys', 'setSiteScrollingBlocked'])
