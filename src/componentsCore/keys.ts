// The prop keys. A component never reads the site's state itself: its `propTypes` name keys of this tree, and the view
// model computes exactly those.
//
//   propTypes: { compData: keys.Component.compData, isMobileView: keys.isMobileView }
//
// The names that lead to a key are its id, so the page's first code needs no table of keys. Nothing can list the keys of
// a family: a component must name each one. Keys of everyday components have their types in `propKeys.ts`. All others
// exist because a table of the view model or of a feature has a row for them, and have the type of that row.
import type { LateValues } from '../fesk-main/everyRow'
import type { PropKey } from './createPropKeys'
import type { PropTypes } from './definition'
import type { everydayKeys } from './propKeys'

const idHere = Symbol('id')
type Node = Record<string | symbol, unknown>

const keysBelow = (id: string): object =>
  new Proxy<Node>(
    { [idHere]: id },
    {
      get: (known, name) =>
        typeof name === 'symbol' ? known[name] : (known[name] ??= keysBelow(id ? `${id}.${name}` : name)),
    },
  )

/** The part of each id up to its first dot. */
type First<Id> = Id extends `${infer Name}.${string}` ? Name : Id
type Below<Values, Name extends string> = {
  [Id in keyof Values as Id extends `${Name}.${infer Rest}` ? Rest : never]: Values[Id]
}
type TreeOf<Values> = {
  readonly [Name in First<keyof Values> & string]: Name extends keyof Values
    ? PropKey<Values[Name]>
    : TreeOf<Below<Values, Name>>
}
interface LateKeys extends TreeOf<LateValues> {}
export const keys = keysBelow('') as typeof everydayKeys & LateKeys

/** The id of a key. Props that parents set by hand have none. */
export const idOf = (key: PropTypes[string] | undefined): string | undefined => {
  const node = key as Node | undefined
  return (node?.[idHere] ?? node?.['id']) as string | undefined
}
