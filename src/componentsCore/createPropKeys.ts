// Makes the tree of prop keys: see `propKeys.ts`.

declare const isKey: unique symbol
/** A prop key. `idOf` gives its id. `value` only carries the type of the prop's value, and is never set. */
export interface PropKey<T = unknown> {
  readonly [isKey]: true
  readonly value?: T
}
const isLeaf: unique symbol = Symbol('leaf')
interface Leaf<T> {
  readonly [isLeaf]: true
  readonly of?: T
}
type KeysOf<T> = { readonly [N in keyof T]: T[N] extends Leaf<infer V> ? PropKey<V> : KeysOf<T[N]> }

const leaf = { [isLeaf]: true } as const
/** Declares a key whose value has this type. If the view model has no value, components get null. */
export const of = <T>(): Leaf<T> => leaf
export const flag = of<boolean>()
export const text = of<string>()
export const number = of<number>()

/** Gives each key its id: the names that lead to it, joined by dots. Packages use a prefix for their own keys. */
export function createPropKeys<T extends object>(tree: T, prefix = ''): KeysOf<T> {
  const entries = Object.entries(tree).map(([name, node]: [string, object]) => {
    const id = prefix ? `${prefix}.${name}` : name
    return [name, isLeaf in node ? { id } : createPropKeys(node, id)]
  })
  return Object.fromEntries(entries) as KeysOf<T>
}

/**
 * The same key without null in its type, for values that a component always has: `compData:
 * required(keys.Component.compData)`
 */
export const required = <T>(key: PropKey<T>): PropKey<NonNullable<T>> => key as PropKey<NonNullable<T>>

/** The ids of all keys of a tree. */
export const idsIn = (tree: object): string[] =>
  Object.values(tree).flatMap((node: object) => ('id' in node && typeof node.id === 'string' ? [node.id] : idsIn(node)))

/** The types of all values of a tree, by the ids of their keys. */
export type ValuesById<Tree, Prefix extends string = ''> = {
  [N in keyof Tree & string]: (
    found: Tree[N] extends PropKey<infer V> ? { [Id in `${Prefix}${N}`]: V } : ValuesById<Tree[N], `${Prefix}${N}.`>,
  ) => void
}[keyof Tree & string] extends (found: infer All) => void
  ? All
  : never
