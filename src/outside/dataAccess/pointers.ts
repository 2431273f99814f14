// Creates the functions that return pointers, for one site. They are the registered generators, bound to the site's
// cache.
import './componentPointers'
import './dataPointers'
import './generalPointers'
import type { Path } from './paths'
import { type Generator, type GeneratorSet, type Pointer, pointerGeneratorsRegistry } from './pointer'
import { PointersCache } from './pointersCache'

type Call = (...args: any[]) => any
type Calls = Record<string, Call>

const eachOf = (set: GeneratorSet, make: (generator: Generator) => Call): Calls =>
  Object.fromEntries(Object.entries(set).map(([name, generator]) => [name, make(generator)]))

/** The functions that work without a site. */
const utilities = {
  getInnerPointer(pointer: Pointer | undefined, inner: string | Path): Pointer | undefined {
    const added = typeof inner === 'string' ? inner.split('.') : inner
    return pointer && { type: pointer.type, id: pointer.id, innerPath: [...(pointer.innerPath ?? []), ...added] }
  },
  isSamePointer: (one?: Pointer, other?: Pointer): boolean =>
    Boolean(one && other && one.type === other.type && one.id === other.id),
  getInnerPointerPathRoot: ({ innerPath }: Pointer) => innerPath?.[0] ?? null,
  getOriginalPointerFromInner: (pointer?: Pointer): Pointer | undefined =>
    pointer && { type: pointer.type, id: pointer.id },
  getPointerType({ type, innerPath }: Pointer): string {
    if (type !== 'DESKTOP' && type !== 'MOBILE') return type
    return innerPath?.length ? 'componentStructure' : 'component'
  },
  getGeneralTheme: (): void => {},
}
const inner =
  (path: string): Generator =>
  (_, __, pointer) =>
    utilities.getInnerPointer(pointer, path)
pointerGeneratorsRegistry.registerDataAccessPointersGenerator('componentStructure', {
  getModes: inner('modes'),
  getModesDefinitions: inner('modes.definitions'),
  getModesOverrides: inner('modes.overrides'),
})

export class DataAccessPointers {
  readonly full: Record<string, Calls> = {}
  readonly [set: string]: any

  constructor(cache?: PointersCache) {
    Object.assign(this, utilities)
    if (!cache) return
    const displayed = { ...cache.getBoundCacheInstance(false), flat: true }
    const full = { ...cache.getBoundCacheInstance(true), flat: false }
    const sets: Record<string, Calls> = {}
    for (const [name, set] of Object.entries(pointerGeneratorsRegistry.getRegularJsonGenerators())) {
      sets[name] = eachOf(
        set,
        generator =>
          (...args) =>
            generator.call(set, cache.getItemInPath, displayed, ...args),
      )
    }
    for (const [name, set] of Object.entries(pointerGeneratorsRegistry.getBothRegularAndFullJsonGenerators())) {
      // We always run both versions, so that paths are remembered for the displayed data and for the full data.
      const both = (generator: Generator, args: unknown[]) => [
        generator.call(set, cache.getItemInPath, displayed, ...args),
        generator.call(set, cache.fullJsonGetItemInPath, full, ...args),
      ]
      sets[name] = eachOf(
        set,
        generator =>
          (...args) =>
            both(generator, args)[0],
      )
      this.full[name] = eachOf(
        set,
        generator =>
          (...args) =>
            both(generator, args)[1],
      )
    }
    Object.assign(this, sets)
  }
}

export const pointers = { pointerGeneratorsRegistry, PointersCache, DataAccessPointers }
