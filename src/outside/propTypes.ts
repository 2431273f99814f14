// The prop types that external packages define for their components. Each one is a validator that also contains a
// function to fetch the value. Our own components use prop keys instead.
import { shortenStyleId } from '../helpers/look/styleId'

type Validator = (...args: unknown[]) => unknown
type Fetch = (state: unknown, props: unknown) => unknown
interface Marks {
  fetch?: Fetch
  /** Set if the value is the same for all components. */
  globalId?: string
  /** Whether a new record with equal values counts as unchanged. */
  isCompareStructuralDorvoType?: boolean | undefined
}
type PropType = Validator & Marks & { isRequired?: Validator & Marks }

/** Copies the validator and adds the marks to the copy, so that the original doesn't change. */
const copied = (validator: Validator, marks: Marks): Validator & Marks =>
  Object.assign((...args: unknown[]) => validator(...args), marks)

function withMarks(validator: PropType, marks: Marks, isCompareStructuralDorvoType: boolean): PropType {
  const type: PropType = copied(validator, { ...marks, isCompareStructuralDorvoType })
  if (validator.isRequired) type.isRequired = copied(validator.isRequired, marks)
  return type
}

function checkStructural(isStructural: unknown): void {
  if (isStructural !== undefined && typeof isStructural !== 'boolean') {
    throw new Error('is structural parameter must be a boolean')
  }
}
function checkGlobalId(globalId: unknown): void {
  if (!globalId || typeof globalId !== 'string') throw new Error('global dorvo type must define id')
}

function createComponentDorvoType(validator: PropType, fetch: Fetch, isStructural?: boolean): PropType {
  checkStructural(isStructural)
  return withMarks(validator, { fetch }, isStructural === true)
}

export const propsSelectorsUtils = {
  createComponentDorvoType,
  createGlobalDorvoType(validator: PropType, fetch: Fetch, globalId: string): PropType {
    checkGlobalId(globalId)
    return withMarks(validator, { fetch, globalId }, false)
  },
  createComponentDorvoTypeFetcher<F extends Fetch>(fetcher: F, isStructural?: boolean): F & Marks {
    checkStructural(isStructural)
    return Object.assign(fetcher, { isCompareStructuralDorvoType: isStructural })
  },
  createGlobalDorvoTypesFetcher<F extends Fetch>(fetcher: F, globalId: string): F & Marks {
    checkGlobalId(globalId)
    return Object.assign(fetcher, { globalId })
  },
  isComponentDorvoType: (type: Marks): boolean => !type.globalId,
  isGlobalDorvoType: (type: Marks): boolean => Boolean(type.globalId),
  isCompareStructuralDorvoType: (type: Marks): boolean => Boolean(type.isCompareStructuralDorvoType),
  getGlobalId: (type: Marks): string | null => type.globalId || null,
  fetch: (type: Required<Pick<Marks, 'fetch'>>, state: unknown, props: unknown): unknown => type.fetch(state, props),
}

export const staticValue = (validator: PropType, value: unknown): PropType =>
  createComponentDorvoType(validator, () => value)
export const dorvoTypes = { shortenStyleId }
