// Makes the typed `input`, `items`, `effect` and `callback` of one model. Each model calls `modelParts` once.
import {
  boundCallback,
  boundCallbacks,
  type Collection,
  define,
  type Effect,
  effect,
  kept,
  type Read,
  type Source,
} from './define'
import { type ArgumentsOf, inputsOf, instanceOf, type LibraryOf, type ResultOf } from './model'
import type { ValueAt } from './setters'

type ItemOf<T> = NonNullable<T>[keyof NonNullable<T>]

type Falsy = false | null | undefined
/**
 * The arguments of an effect. They may be null or undefined for the types: the effect's condition has tested for that.
 * Additional ones, which the function doesn't take, make the effect run again when they change.
 */
type Causes<A extends readonly unknown[]> = readonly [...{ [I in keyof A]: A[I] | null | undefined }, ...unknown[]]
interface MakeEffect<Site> {
  <N extends keyof LibraryOf<Site> & string>(
    name: N,
    args: ($: Read) => Causes<ArgumentsOf<LibraryOf<Site>[N]>> | Falsy,
  ): Effect<ResultOf<LibraryOf<Site>[N]>>
  <A extends unknown[], R>(act: (this: Site, ...args: A) => R, args: ($: Read) => Causes<A> | Falsy): Effect<R>
}

/** `M` is the shape of the input model, `Site` what its instances offer. */
export function modelParts<M, Site>() {
  const site = instanceOf as (scope: Parameters<typeof instanceOf>[0]) => Site
  const places = new Map<string, Source<never>>()
  // Each path has one definition, so that `input('…')` may also be written inside a value that runs often.
  const at = (path: string, isCollection: boolean): Source<never> => {
    let place = places.get(path)
    if (!place) {
      place = define(
        (scope, name) => inputsOf(scope).topicAt(path.split('/'), isCollection, name),
        () => path,
      )
      places.set(path, place)
    }
    return place
  }
  return {
    /** The `effect` of `define.ts`, typed with the functions of this model's library. */
    effect: effect as MakeEffect<Site>,
    /** A value in the input model, by its path. */
    input: <const P extends string>(path: P): Source<ValueAt<M, P>> => at(path, false),
    /** A record in the input model that holds many items by id. */
    items: <const P extends string>(path: P): Collection<ItemOf<ValueAt<M, P>>> => at(path, true),
    /** Something that each instance keeps for its whole life. See `kept` in `define.ts`. */
    kept: <T>(make: (site: Site) => T) => kept(site, make),
    callback: <A extends unknown[], R>(act: (site: Site, ...args: A) => R) => boundCallback(site, act),
    callbacks: <A extends unknown[], R>(act: (site: Site, key: string, ...args: A) => R) => boundCallbacks(site, act),
  }
}
