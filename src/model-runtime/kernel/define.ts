// How derived values are written. A definition has no state. Each model instance creates cells for it on the first
// read.
//
//   export const shownName = value($ => $(visitor).name ?? $(siteTitle))
//   export const links = mapValues(components, (node, id, $) => renderLink($(documentData, node.dataQuery)))
//
// `$` reads an input, another value, or a single item of either. The value then depends on exactly that.
//
// The marks `@__NO_SIDE_EFFECTS__` tell the bundler that making a definition does nothing else, so it leaves out
// unused ones.
import { mergeRecords } from './dictionary'
import type { Cell } from './graph'
import {
  type Host,
  type Items,
  KeptTopic,
  type MappedOptions,
  MappedTopic,
  RecordTopic,
  type Topic,
  ValueTopic,
} from './topics'

declare const held: unique symbol

/** Something that `$` can read. */
export interface Source<T> {
  readonly [held]?: T
  readonly index: number
  readonly open: (scope: Scope) => Topic
  readonly name: () => string
}
/** Items by id. A collection changes in place, key by key: read the item that you need, not the whole. */
export type Collection<T> = Source<Record<string, T>>

export interface Read {
  <T>(source: Source<T>): T
  <T>(source: Source<readonly T[]>, index: number): T | undefined
  <T>(source: Source<Record<string, T>>, key: string | undefined): T | undefined
  <T extends object, K extends keyof T & string>(source: Source<T>, key: K): T[K]
}

/** A model instance, as definitions see it. */
export interface Scope extends Host {
  readonly read: Read
  topic(source: Source<unknown>): Topic
  /** Calls a function, or one of the library by name, with the instance as receiver. */
  call(act: string | Action, args: readonly unknown[]): unknown
}

export type Action = (this: any, ...args: any[]) => unknown
type ItemsOf<T> = T extends readonly (infer I)[] ? I : T extends Record<string, infer I> ? I : never

let definitions = 0

export function define<T>(open: (scope: Scope, name: () => string) => Topic, name: () => string): Source<T> {
  return { index: definitions++, open: scope => open(scope, name), name }
}

/** Values have no names at run time: messages quote the start of their code instead. */
export const textOf = (step: Function) => () => `“${String(step).replace(/\s+/g, ' ').slice(0, 90)}”`

/**
 * The result of a value whose computing fails, so that one fault doesn't break all values that read it. A plain value
 * is used until there is a good result; later failures keep the last good one. A function computes a result in another
 * way.
 */
type Instead<T> = T | (($: Read) => T)

/** One computed result. The old result stays, with its identity, while the new one holds the same items. */
/* @__NO_SIDE_EFFECTS__ */
export const value = <T>(compute: ($: Read) => T, instead?: Instead<NoInfer<T>>): Source<T> =>
  define(
    (scope, name) => new ValueTopic(scope, () => compute(scope.read), name, insteadIn(scope, instead)),
    textOf(compute),
  )

const insteadIn = (scope: Scope, instead: unknown) => {
  if (typeof instead === 'function') return () => instead(scope.read)
  return instead === undefined ? undefined : (cell: Cell) => (cell.ranAt ? cell.value : instead)
}

/**
 * A record that is computed as a whole, but whose readers are only updated when the items that they have read change.
 * It is empty if the first computation fails.
 */
/* @__NO_SIDE_EFFECTS__ */
export const record = <T>(
  assemble: ($: Read) => Record<string, T>,
  instead?: ($: Read) => Record<string, NoInfer<T>>,
): Collection<T> =>
  define(
    (scope, name) => new RecordTopic(scope, () => assemble(scope.read), name, instead && (() => instead(scope.read))),
    textOf(assemble),
  )

/**
 * Computes a result for each item. The step runs again only for items whose inputs changed. An item whose step fails
 * is left out, unless `instead` says what takes its place.
 */
/* @__NO_SIDE_EFFECTS__ */
export const mapValues = <S, T>(
  source: Source<Record<string, S>>,
  step: (item: S, key: string, $: Read) => T,
  instead?: NoInfer<T>,
): Collection<T> => stepwise(source, step, { ...(instead && { instead }) }) as Collection<T>

/** Computes a result for each item of a list, like `mapValues`. */
/* @__NO_SIDE_EFFECTS__ */
export const map = <S, T>(source: Source<readonly S[]>, step: (item: S, index: number, $: Read) => T): Source<T[]> =>
  stepwise<S, T>(source, (item, key, $) => step(item, Number(key), $), { isList: true, named: step }) as Source<T[]>

/**
 * Items by key, each computed on its first read. The step can combine several sources into an item. `depth` is the
 * number of levels at which a new item is compared with the old one, for items that contain small records.
 */
/* @__NO_SIDE_EFFECTS__ */
export const lookUp = <T>(
  keysOf: Source<readonly string[]>,
  step: (key: string, $: Read) => T,
  depth?: number,
): Collection<T> =>
  define(
    (scope, name) => new MappedTopic(scope, scope.topic(keysOf).whole, key => step(key, scope.read), name, { depth }),
    textOf(step),
  )

const stepwise = <S, T>(
  source: Source<any>,
  step: (item: S, key: string, $: Read) => T,
  { named = step, ...options }: MappedOptions & { named?: Function },
) =>
  define((scope, name) => {
    const from = scope.topic(source)
    const run = (key: string): T | undefined => {
      const item = scope.graph.read(from.item(key)) as S | undefined
      return item === undefined ? undefined : step(item, key, scope.read)
    }
    return new MappedTopic(scope, from.keys, run, name, options)
  }, textOf(named))

/** The keys of a record, in its order. Readers are only updated when a key is added or removed. */
/* @__NO_SIDE_EFFECTS__ */
export const keyList = (source: Source<any>): Source<readonly string[]> =>
  define((scope, name) => new ValueTopic(scope, () => scope.graph.read(scope.topic(source).keys), name), source.name)

/**
 * The keys of the items that pass a test, in their order. Items are tested when a key comes or goes, not when an item
 * changes: so test only what never changes, like an item's type.
 */
/* @__NO_SIDE_EFFECTS__ */
export const keysWhere = <S>(
  source: Collection<S>,
  test: (item: S, key: string) => unknown,
): Source<readonly string[]> =>
  define((scope, name) => {
    const { whole, keys } = scope.topic(source)
    return new ValueTopic(
      scope,
      () => {
        const known = scope.graph.read(keys) as readonly string[]
        const items = scope.graph.untracked(() => scope.graph.read(whole)) as Record<string, S>
        return known.filter(key => test(items[key]!, key))
      },
      name,
    )
  }, textOf(test))

/** The keys of a record in stable places: a new one takes the place of one that left. */
/* @__NO_SIDE_EFFECTS__ */
export const keys = (source: Collection<unknown>): Source<string[]> => {
  const list = keyList(source)
  return define((scope, name) => {
    let places: string[] = []
    return new ValueTopic(scope, () => (places = keptInPlace(places, scope.read(list))), name)
  }, source.name)
}

/** All items of a record, in stable places like those of `keys`. */
/* @__NO_SIDE_EFFECTS__ */
export function values<T>(source: Collection<T>): Source<T[]> {
  const places = keys(source)
  return value($ => $(places).map(key => $(source)[key]!))
}

/* @__NO_SIDE_EFFECTS__ */
export const flatten = <T>(source: Source<readonly (readonly T[])[]>): Source<T[]> =>
  value($ => $(source).flat() as T[])

/** Several records as one. Later ones win. */
/* @__NO_SIDE_EFFECTS__ */
export const assign = <T>(source: Source<readonly Record<string, T>[]>): Collection<T> =>
  record($ => mergeRecords(...$(source)))

/** Several records as one. Earlier ones win. */
/* @__NO_SIDE_EFFECTS__ */
export const defaults = <T>(source: Source<readonly Record<string, T>[]>): Collection<T> =>
  record($ => mergeRecords(...[...$(source)].reverse()))

/* @__NO_SIDE_EFFECTS__ */
export const sum = (source: Source<readonly number[]>): Source<number> =>
  value($ => $(source).reduce((total, item) => total + item, 0))

/**
 * What a model instance keeps for its whole life: an object of a class, timers, elements. It is made by the first
 * reader. Nobody hears of changes inside it, so what others must follow belongs into the input model.
 */
/* @__NO_SIDE_EFFECTS__ */
export const kept = <T, M>(instanceOf: (scope: Scope) => M, make: (model: M) => T): Source<T> =>
  define((scope, name) => new KeptTopic(() => scope.graph.untracked(() => make(instanceOf(scope))), name), textOf(make))

/** A function that keeps its identity. It reads the model when it is called, and may call setters. */
/* @__NO_SIDE_EFFECTS__ */
export const boundCallback = <A extends unknown[], R, M>(
  instanceOf: (scope: Scope) => M,
  act: (model: M, ...args: A) => R,
): Source<(...args: A) => R> =>
  define(
    (scope, name) =>
      new KeptTopic(
        () =>
          (...args: A) =>
            scope.graph.untracked(() => act(instanceOf(scope), ...args)),
        name,
      ),
    textOf(act),
  )

/** Functions that keep their identity, one for each key: `$(closePopup, id)`. */
/* @__NO_SIDE_EFFECTS__ */
export const boundCallbacks = <A extends unknown[], R, M>(
  instanceOf: (scope: Scope) => M,
  act: (model: M, key: string, ...args: A) => R,
): Collection<(...args: A) => R> =>
  define(
    (scope, name) =>
      new KeptTopic(
        key =>
          (...args: A) =>
            scope.graph.untracked(() => act(instanceOf(scope), key!, ...args)),
        name,
      ),
    textOf(act),
  )

type Arguments = readonly unknown[] | false | null | undefined

/**
 * Calls a function, or one of the library by name: once, and again whenever an argument changed. While `args` returns a
 * falsy value, nothing is called.
 */
/* @__NO_SIDE_EFFECTS__ */
export const effect = <R = unknown>(act: string | Action, args: ($: Read) => Arguments): Effect<R> => ({
  ...define<R | undefined>(
    (scope, text) => {
      let before: readonly unknown[] | undefined
      let result: unknown
      const topic: ValueTopic = new ValueTopic(
        scope,
        () => {
          const next = args(scope.read) || undefined
          const isSame = next && before && scope.graph.keep(before, next, topic.whole.ranAt)
          before = next
          if (next && !isSame) result = scope.graph.untracked(() => scope.call(act, next))
          return next && result
        },
        text,
      )
      return topic
    },
    () => (typeof act === 'string' ? act : act.name),
  ),
  isEffect: true,
})

export interface Effect<R> extends Source<R | undefined> {
  readonly isEffect: true
}

function keptInPlace(before: readonly string[], next: readonly string[]): string[] {
  const isWanted = new Set(next)
  const isKnown = new Set(before)
  const added = next.filter(key => !isKnown.has(key))
  const places: (string | undefined)[] = before.map(key => (isWanted.has(key) ? key : added.shift()))
  const late = places.slice(next.length).filter(key => key !== undefined)
  return [...places.slice(0, next.length).map(key => key ?? late.shift()!), ...added]
}

export type { Items, ItemsOf }
