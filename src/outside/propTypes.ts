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

type Types = Readonly<Record<string, Marks & { id?: string }>>
interface FetchState {
  fetchDorvoType: (type: Marks, state: unknown, props: unknown) => unknown
}
/** The props that the viewer provides, each fetched by its own type, or else by the state. */
const fetchAll = (types: Types, state: FetchState, props: unknown): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(types)
      .filter(([, type]) => type.id || type.fetch)
      .map(([name, type]) => [name, type.fetch ? type.fetch(state, props) : state.fetchDorvoType(type, state, props)]),
  )
interface Host {
  siteData: { getFocusedRootId(): string; getExistingRootNavigationInfo(id: string): unknown }
  siteAPI: { getDorvoFetcher(type: Marks): Fetch }
  loadedStyles?: unknown
  [prop: string]: unknown
}
export const propSelectors = {
  getDorvoPropsSelectorForReactClass:
    ({ propTypes = {} }: { propTypes?: Types }) =>
    (state: FetchState, props: unknown) =>
      fetchAll(propTypes, state, props),
  /** The props of one component on an older host. Given ones replace those that would be fetched. */
  resolveComponentProps(types: Types, { siteData, siteAPI, loadedStyles: stylesMap, ...given }: Host) {
    const fetchDorvoType: FetchState['fetchDorvoType'] = (type, state, props) =>
      (type.fetch ?? siteAPI.getDorvoFetcher(type))(state, props)
    const { structure, hardcodedSkin, id, rootId, compData } = given
    const rootNavigationInfo = siteData.getExistingRootNavigationInfo(siteData.getFocusedRootId())
    const props = { structure, hardcodedSkin, id, rootId, rootNavigationInfo, compData }
    const fetched = fetchAll(types, { fetchDorvoType, stylesMap, siteData, siteAPI } as FetchState, props)
    const replaced = Object.entries(given).filter(([name]) => Object.hasOwn(types, name))
    return { ...fetched, ...Object.fromEntries(replaced) }
  },
}

export const staticValue = (validator: PropType, value: unknown): PropType =>
  createComponentDorvoType(validator, () => value)
export const dorvoTypes = { shortenStyleId }
