// A pointer names one item of the site record. Its type says how the item is found.
import type { BoundCache } from './pointersCache'
import type { Path } from './paths'

export interface Pointer {
  type: string
  id: string
  /** Of what stands in the item. */
  innerPath?: Path
  /** Reads or writes the item's translation into the visitor's language, or the one that is named. */
  multilingual?: 'get' | 'set'
  useLanguage?: string | undefined
  useOriginalLanguage?: boolean
  component?: Pointer
  variants?: unknown
}
export type GetItem = (path: Path) => any
/** Where the item is, if it is anywhere. */
type Find = (shownPages: readonly string[], getItem: GetItem, pointer: Pointer, onlyThere: boolean) => Path | undefined

export interface PointerType {
  findItemFunction?: Find | undefined
  /** Whether the value at a known path still is the item. */
  identityCheckFunction?: ((id: string, value: any) => boolean) | undefined
  isUsingDifferentNameSpaceForFull?: boolean | undefined
  isExistInFullJson?: boolean | undefined
  /** In the full data the copies of a repeater stand for their template. */
  supportDisplayedOnlySplit?: boolean | undefined
}
/** The first two arguments are filled in for whoever calls it. */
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
    name: string, findItemFunction?: Find, identityCheckFunction?: PointerType['identityCheckFunction'],
    isUsingDifferentNameSpaceForFull?: boolean, isExistInFullJson?: boolean, supportDisplayedOnlySplit?: boolean,
  ): void {
    types[name] = {
      findItemFunction, identityCheckFunction, isUsingDifferentNameSpaceForFull, isExistInFullJson, supportDisplayedOnlySplit,
    }
  },
  getRegularJsonGenerators: () => regular,
  getBothRegularAndFullJsonGenerators: () => forBoth,
  getAllTypes: () => types,
}
