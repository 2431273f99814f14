// Derived lists and records that choose among the items of others, or put them under other keys.
import { type Collection, map, mapValues, type Read, record, type Source, textOf, value } from './define'
import { dictionary, pickItems } from './dictionary'

/** The items of a list that pass, in their order. */
/* @__NO_SIDE_EFFECTS__ */
export function filter<S>(
  source: Source<readonly S[]>,
  test: (item: S, index: number, $: Read) => unknown,
): Source<S[]> {
  const passes = map(source, (item, index, $) => Boolean(test(item, index, $)))
  return named(
    test,
    value($ => $(source).filter((_, index) => $(passes)[index])),
  )
}

/** The items of a record that pass. */
/* @__NO_SIDE_EFFECTS__ */
export function filterBy<S>(source: Collection<S>, test: (item: S, key: string, $: Read) => unknown): Collection<S> {
  // A test that doesn't use `$` depends on the items alone, and needs no cell for each of them.
  if (test.length < 3)
    return named(
      test,
      record($ => pickItems($(source), test as (item: S, key: string) => unknown)),
    )
  const passes = mapValues(source, (item, key, $) => Boolean(test(item, key, $)))
  return named(
    test,
    record($ => {
      const [items, isKept] = [$(source), $(passes)]
      return collect(
        Object.keys(items).filter(key => isKept[key]),
        key => [key, items[key]!],
      )
    }),
  )
}

/** A list's items under the key that the step gives. Of two with the same key the later one stays. */
/* @__NO_SIDE_EFFECTS__ */
export function keyBy<S>(
  source: Source<readonly S[]>,
  step: (item: S, index: number, $: Read) => string,
): Collection<S> {
  const keys = map(source, step)
  return named(
    step,
    record($ => collect($(source), (item, index) => [$(keys)[index]!, item])),
  )
}

/** The items of a record under new keys. */
/* @__NO_SIDE_EFFECTS__ */
export function mapKeys<S>(source: Collection<S>, step: (item: S, key: string, $: Read) => string): Collection<S> {
  const keys = mapValues(source, step)
  return named(
    step,
    record($ => collect(Object.entries($(source)), ([key, item]) => [$(keys)[key]!, item])),
  )
}

/** Records of items by the group that the step names. */
/* @__NO_SIDE_EFFECTS__ */
export function groupBy<S>(
  source: Collection<S>,
  step: (item: S, key: string, $: Read) => string,
): Collection<Record<string, S>> {
  const groups = mapValues(source, step)
  return named(
    step,
    record($ => {
      if (Array.isArray($(source))) throw new Error('groupBy only works on objects')
      const result = dictionary<Record<string, S>>()
      for (const [key, item] of Object.entries($(source))) (result[$(groups)[key]!] ??= {})[key] = item
      return result
    }),
  )
}

/** Whether an item of the list passes. Items after the first that does are not tested. */
/* @__NO_SIDE_EFFECTS__ */
export function any<S>(
  source: Source<readonly S[]>,
  test: (item: S, index: number, $: Read) => unknown,
): Source<boolean> {
  const passes = map(source, (item, index, $) => Boolean(test(item, index, $)))
  return named(
    test,
    value($ => $(source).some((_, index) => $(passes, index))),
  )
}

const named = <T>(step: Function, source: Source<T>): Source<T> => ({ ...source, name: textOf(step) })

const collect = <S, T>(items: readonly S[], entry: (item: S, index: number) => [string, T]): Record<string, T> =>
  dictionary(items.map(entry))
