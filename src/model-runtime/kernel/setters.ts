// Setters are a table: a name, and the path that it writes. A star in the path is an argument of the call.
//
//   const setters = { setPageNumber: set('biAspect/pageNumber'), setCompRef: set('ComponentsRenderAspect/compRefs/*') }
import type { InputModel, Key } from './paths'

type Kind = 'set' | 'assign' | 'splice' | 'push'
export interface Setter<K extends Kind = Kind, P extends string = string> {
  readonly kind: K
  readonly path: P
  readonly steps: readonly string[]
}
export type SetterTable = Record<string, Setter>

const setter = <const K extends Kind, const P extends string>(kind: K, path: P): Setter<K, P> => ({
  kind,
  path,
  steps: path.split('/'),
})
/** Sets the value at the path. */
export const set = <const P extends string>(path: P): Setter<'set', P> => setter('set', path)
/** Sets many items of one record at once. */
export const assign = <const P extends string>(path: P): Setter<'assign', P> => setter('assign', path)
/** Splices a list. The last star is the start index. */
export const splice = <const P extends string>(path: P): Setter<'splice', P> => setter('splice', path)
/** Adds an item at the end of a list. */
export const push = <const P extends string>(path: P): Setter<'push', P> => setter('push', path)

/** The type of the value at a path of the model, or `unknown` if the model's type doesn't say. */
export type ValueAt<M, P extends string> =
  IsAny<M> extends true ? any : P extends `${infer Step}/${infer Rest}` ? ValueAt<Below<M, Step>, Rest> : Below<M, P>
type IsAny<T> = 0 extends 1 & T ? true : false
type Below<M, Step extends string> = M extends readonly (infer I)[]
  ? I
  : Step extends keyof NonNullable<M>
    ? NonNullable<M>[Step]
    : string extends keyof NonNullable<M>
      ? NonNullable<M>[keyof NonNullable<M>]
      : unknown

type Stars<P extends string> = P extends `${infer Step}/${infer Rest}`
  ? Step extends '*'
    ? [key: Key, ...Stars<Rest>]
    : Stars<Rest>
  : P extends '*'
    ? [key: Key]
    : []

type SetterFunction<M, S extends Setter> =
  S extends Setter<'set', infer P>
    ? (...args: [...Stars<P>, value: ValueAt<M, P> | undefined]) => void
    : S extends Setter<'assign', infer P>
      ? (...args: [...Stars<P>, items: Partial<ValueAt<M, P>>]) => void
      : S extends Setter<'push', infer P>
        ? (...args: [...Stars<P>, item: Below<ValueAt<M, P>, '*'>]) => void
        : S extends Setter<'splice', infer P>
          ? (...args: [...Stars<P>, deleteCount: number, ...items: ValueAt<M, P>[]]) => void
          : never

export type SettersOf<M, T extends SetterTable> = { [N in keyof T]: SetterFunction<M, T[N]> }

/** Writes what a call of this setter asks for. */
export function applySetter(model: InputModel, { kind, steps }: Setter, args: readonly unknown[]): void {
  let used = 0
  const keys = steps.map(step => (step === '*' ? (args[used++] as Key) : step))
  // Writing under this name would change what all objects inherit.
  if (keys.includes('__proto__')) return
  if (kind === 'set') model.set(keys, args[used])
  else if (kind === 'assign') model.assign(keys, args[used] as Record<string, unknown>)
  else if (kind === 'push') model.push(keys, args[used])
  else model.splice(keys, args[used] as number, args.slice(used + 1))
}
