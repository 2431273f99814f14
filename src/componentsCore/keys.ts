// The prop keys of everyday components and popups: see `propKeys.ts`, which says what each value is.
//
// The names that lead to a key are its id. So the page's first code needs no table of keys.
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
export const keys = keysBelow('') as typeof everydayKeys

/** The id of a key, of this tree or any other. Props that parents set by hand have none. */
export const idOf = (key: PropTypes[string] | undefined): string | undefined => {
  const node = key as Node | undefined
  return (node?.[idHere] ?? node?.['id']) as string | undefined
}
