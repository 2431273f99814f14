// Pointers and the registry of their types. A pointer identifies one item in the site record, and its type says how to
// find the item.
import type { Path } from './paths'
import type { BoundCache } from './pointersCache'

export interface Pointer {
  type: string
  id: string
  /** The path inside the item, if the pointer means only a part of it. */
  innerPath?: Path
  /**
   * Reads or writes a translation of the item: into `useLanguage` if it is set, otherwise into the current language.
   */
  multilingual?: 'get' | 'set'
  useLanguage?: string | undefined
  useOriginalLanguage?: boolean
  component?: Pointer
  variants?: unknown
}
export type GetItem = (path: Path) => any
/** Returns the path of the item, or `undefined` if it doesn't exist. */
type Find = (shownPages: readonly string[], getItem: GetItem, pointer: Pointer, onlyThere: boolean) => Path | undefined

export interface PointerType {
  findItemFunction?: Find | undefined
  /** Checks whether the value at a remembered path is still the same item. */
  identityCheckFunction?: ((id: string, value: any) => boolean) | undefined
  isUsingDifferentNameSpaceForFull?: boolean | undefined
  isExistInFullJson?: boolean | undefined
  /** Whether a pointer to a repeater's copy means its template in the full data, which doesn't contain the copies. */
  supportDisplayedOnlySplit?: boolean | undefined
}
/** Creates a pointer or answers a question about one. Callers don't pass the first two arguments, we add them. */
export type Generator = (getItem: GetItem, cache: BoundCache, ...args: any[]) => any
export type GeneratorSet = Readonly<Record<string, Generator>>

const types: Record<string, PointerType> = {}
const regular: Record<string, GeneratorSet> = {}
const forBoth: Record<string, GeneratorSet> = {}

export const pointerGeneratorsRegistry = {
  registerDataAccessPointersGenerator(name: string, generators: GeneratorSet, isForBoth = false): void {
    ;(isForBoth ? forBoth : regular)[name] = generators
  },
  registerPointerType(
    name: string,
    findItemFunction?: Find,
    identityCheckFunction?: PointerType['identityCheckFunction'],
    isUsingDifferentNameSpaceForFull?: boolean,
    isExistInFullJson?: boolean,
    supportDisplayedOnlySplit?: boolean,
  ): void {
    types[name] = {
      findItemFunction,
      identityCheckFunction,
      isUsingDifferentNameSpaceForFull,
      isExistInFullJson,
      supportDisplayedOnlySplit,
    }
  },
  getRegularJsonGenerators: () => regular,
  getBothRegularAndFullJsonGenerators: () => forBoth,
  getAllTypes: () => types,
}
