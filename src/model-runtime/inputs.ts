// The typed ends of a model: its inputs and its callbacks. Each generated model makes its own set once.
import { boundCallback, boundCallbacks, define, type Collection, type Source } from './define'
import { inputsOf, instanceOf, type ModelBase } from './model'
import type { SettersOf, SetterTable, ValueAt } from './setters'

type ItemOf<T> = NonNullable<T>[keyof NonNullable<T>]

/** `M` is the shape of the input model, `S` its table of setters. */
export function modelParts<M, S extends SetterTable>() {
  type Site = ModelBase<M> & SettersOf<M, S>
  const site = instanceOf as (scope: Parameters<typeof instanceOf>[0]) => Site
  const places = new Map<string, Source<never>>()
  // One definition for each path: it may be named in passing, inside a value.
  const at = (path: string, isCollection: boolean): Source<never> => {
    let place = places.get(path)
    if (!place) {
      place = define((scope, name) => inputsOf(scope).topicAt(path.split('/'), isCollection, name), () => path)
      places.set(path, place)
    }
    return place
  }
  return {
    /** A place in the input model, by its path. */
    input: <const P extends string>(path: P): Source<ValueAt<M, P>> => at(path, false),
    /** A place that holds many items by id. */
    items: <const P extends string>(path: P): Collection<ItemOf<ValueAt<M, P>>> => at(path, true),
    callback: <A extends unknown[], R>(act: (site: Site, ...args: A) => R) => boundCallback(site, act),
    callbacks: <A extends unknown[], R>(act: (site: Site, key: string, ...args: A) => R) => boundCallbacks(site, act),
  }
}
