// The form of the tables that say where a component's props come from, and what their rows are made of.
import { value, type Collection, type Read, type Source } from '../../model-runtime'
import { callback } from '../inputModel'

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
/** For what this viewer doesn't offer, and for features that are not there yet. */
export const nothing = callback(() => undefined)

/** Calls a function of the library. */
export const calls = (name: string, ...first: unknown[]): Source<(...args: unknown[]) => unknown> =>
  callback((site, ...args: unknown[]) => site.$call(name, ...first, ...args))
/** Gives the value as it is at the moment of the call. */
export const getter = <T>(source: Source<T>): Source<() => T> => callback(site => site.$read(source))

/** Library functions by the names that a component calls them. */
export function operations<N extends string>(names: Readonly<Record<N, string>>): Source<Record<N, (...args: unknown[]) => unknown>> {
  const bound = Object.entries(names).map(([name, libraryName]) => [name, calls(libraryName as string)] as const)
  return value($ => Object.fromEntries(bound.map(([name, call]) => [name, $(call)])) as Record<N, (...args: unknown[]) => unknown>)
}

/** Several keys that hold fields of one record: "a b.c" gives `prefix` + "a" and `prefix` + "b.c". */
export const fields = (prefix: string, source: Source<any>, names: string): SiteProps =>
  Object.fromEntries(names.split(' ').map(name => [`${prefix}${name}`, value($ => name.split('.').reduce((found, step) => found?.[step], $(source)))]))
/** The same, each as a function that gives it. */
export const getters = (prefix: string, source: Source<any>, names: string): SiteProps =>
  Object.fromEntries(names.split(' ').map(name => [`${prefix}${name}`, getter(value($ => $(source)?.[name]))]))
