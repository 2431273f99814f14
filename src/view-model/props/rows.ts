// The form of the tables that say where a component's props come from, and what their rows are made of.
import { value, type Collection, type Read, type Source } from '../../model-runtime'
import { callback } from '../input/inputModel'
import type { Library } from '../input/library'

/** The same for every component. */
export type SiteProps = Readonly<Record<string, Source<any>>>

/**
 * One value for each component. A function that only reads may stand here as it is; what builds a record or a list is a
 * collection, so that an unchanged result keeps its identity.
 */
export type ComponentProp = ((id: string, $: Read, type: string) => unknown) | Collection<any>
export type ComponentProps = Readonly<Record<string, ComponentProp>>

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
export function operations(
  names: readonly LibraryName[] | Readonly<Record<string, LibraryName>>,
): Source<Record<string, (...args: unknown[]) => unknown>> {
  const entries = Array.isArray(names) ? names.map(name => [name, name] as const) : Object.entries(names as Record<string, LibraryName>)
  const bound = entries.map(([name, libraryName]) => [name, handler(libraryName)] as const)
  return value($ => Object.fromEntries(bound.map(([name, call]) => [name, $(call)])))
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
