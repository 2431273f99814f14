// Parts of older applications, such as blogs, lists and menus. Their content is requested separately, and the page
// waits for it.
import { isFilled, own } from '../../helpers/records'
import { mapValues, pickItems, record, value } from '../../model-runtime'
import { itemOf, mergedData } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import type { AddedComponent } from '../../view-model/joints'
import { askForMissing } from '../../view-model/missing'
import { isInSSR, primaryPageId } from '../../view-model/site/site'
import { compData, compMeasures } from '../../view-model/structure/component'
import { APP_PART, LIST_PART } from '../../view-model/structure/componentTypes'
import { compIdsByType, originalStructure, structure } from '../../view-model/structure/structure'
import { hasParts } from '.'
import { packageOf } from './packageData'

/** The part that shows a single post. It is drawn again once its page has been measured. */
export const SINGLE_POST = '8b5f3d1a-6c2e-49a7-ae1d-c47b09e3f256'

const [core, ssrModel] = [input('QuvappsCoreAspect'), input('ssrModel')]

const partNodes = record($ =>
  pickItems($(originalStructure), ({ componentType: type }) => type === APP_PART || type === LIST_PART),
)
const partEntries = mapValues(partNodes, (node, _, $): AddedComponent => {
  const isSinglePost = itemOf($, 'document_data', node.dataQuery)?.['appPartName'] === SINGLE_POST
  return {
    structure: { ...node, metaData: { ...node.metaData, customStyleByCompId: true } },
    props: {
      shouldReRenderSinglePostCompCounter:
        isSinglePost && !$(isInSSR) ? $(core).shouldReRenderSinglePostCompCounter : 1,
    },
  }
})
/** The parts, and the components that they draw inside themselves. */
export const appPartEntries = record($ => ({ ...$(partEntries), ...$(core).compsInfoToRender }))

const isPageMeasured = value($ => Object.values($(compMeasures, $(primaryPageId)) ?? {}).some(Boolean))
/** Lets the post be drawn again, so that it can use its measured size. */
export const postUpdate = effect(
  countPostUpdate,
  $ => $(isPageMeasured) && $(compIdsByType, APP_PART) && [$(primaryPageId)],
)
function countPostUpdate(this: ViewerSite): void {
  this.setShouldReRenderSinglePostCompCounter(this.$read(core).shouldReRenderSinglePostCompCounter + 1)
}

/** Whether the code that all parts share is missing. It is null if it failed to load. */
export const missingCore = value($ => ($(hasParts) && $(core).quvappsCore === undefined ? ['quvappsCore'] : []))
export const coreRequest = askForMissing(missingCore, requestCore)
function requestCore(site: ViewerSite, name: string): void {
  site.$call('requireFn', name, site.setQuvappsCoreModule, () => site.setQuvappsCoreModule(null))
}

interface PartsMetadata {
  /** What was requested: "loading", "loaded" or the failure, by package, request or address. */
  descriptor?: Record<string, State>
  items?: Record<string, State>
  videoThumbnails?: Record<string, State>
  isCategoriesLoaded?: boolean
}
/** What the parts have requested. Undefined without their feature, and nothing is loaded then. */
export const metadata = value($ => $(input('AppPartAspect/metadata')) as PartsMetadata | undefined)
/** The parts on this page and in its frame. */
export const partsHere = value($ =>
  ($(compIdsByType, APP_PART) ?? []).filter(id =>
    ['masterPage', $(primaryPageId)].includes($(structure, id)?.metaData?.pageId),
  ),
)
type State = string | { state?: string }
const stateOf = (entry: State): string | undefined => (typeof entry === 'string' ? entry : entry.state)
const loadingIn = (states: Readonly<Record<string, State>> = {}): string[] =>
  Object.keys(states).filter(name => stateOf(states[name]!) === 'loading')

/**
 * The packages and items that parts on this page and its master page still need. If a package failed, its items aren't
 * requested.
 */
export const missingPartData = value($ => {
  const known = $(metadata)
  if (!known || !$(partsHere).length) return []
  const { descriptor = {}, items = {}, videoThumbnails, isCategoriesLoaded } = known
  const hasItems = isFilled(items) || Object.values(descriptor).some(state => state !== 'loading' && state !== 'loaded')
  const isBlogKnown =
    descriptor['blog'] === 'loaded' && $(partsHere).some(id => packageOf($, compData(id, $)) === 'blog')
  return [
    ...[descriptor, items, videoThumbnails].flatMap(loadingIn),
    ...(hasItems ? [] : ['items']),
    ...(isBlogKnown && !isCategoriesLoaded ? ['categories'] : []),
  ]
})

const listBuilder = value(
  $ =>
    $(input('ListBuilderAspect')) as
      | { metadata?: { items?: Record<string, string> }; isAfterFetchRegistration?: boolean }
      | undefined,
)
/** Whether lists may load. Their feature must have started, and the server's markup must have been adopted. */
const mayLoadLists = value($ => {
  if (!$(listBuilder)) return false
  const { isInSSR, isClientAfterSSR, isWarmupDone } = $(ssrModel) ?? {}
  const isClientSide = ($(windowObject) as { clientSideRender?: boolean } | undefined)?.clientSideRender === true
  return Boolean(
    ($(listBuilder)!.isAfterFetchRegistration || !isClientSide) &&
      (isInSSR || isClientSide || (isClientAfterSSR && isWarmupDone)),
  )
})
const listNames = record($ => {
  const items = Object.values(pickItems($(mergedData.document_data), item => item.type === 'AppBuilderComponent'))
  return Object.fromEntries(items.map(item => [item['appPartName'] as string, true]))
})
/** The lists that aren't requested yet, and those that are loading. */
export const missingLists = value($ => {
  const states = $(listBuilder)?.metadata?.items
  const unasked = $(mayLoadLists) ? Object.keys($(listNames)).filter(name => own(states, name) === undefined) : []
  return [...unasked, ...loadingIn(states)]
})
