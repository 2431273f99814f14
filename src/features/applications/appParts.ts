// Parts of older applications: blogs, lists, menus. Their content comes in requests of its own, and the page waits for
// it.
import { isFilled, own } from '../../helpers/records'
import { mapValues, pickItems, record, value, type Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { itemOf, mergedData } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import type { AddedComponent } from '../../view-model/joints'
import { askForMissing } from '../../view-model/missing'
import { applications } from '../../view-model/site/applications'
import { isInSSR, primaryPageId } from '../../view-model/site/site'
import { compData, compMeasures } from '../../view-model/structure/component'
import { APP_PART, LIST_PART } from '../../view-model/structure/componentTypes'
import { compIdsByType, originalStructure, structure } from '../../view-model/structure/structure'

/** Renders again when its page has been measured. */
const SINGLE_POST = '8b5f3d1a-6c2e-49a7-ae1d-c47b09e3f256'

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
        isSinglePost && !$(isInSSR) ? $(core)?.shouldReRenderSinglePostCompCounter : 1,
    },
  }
})
/** With the components that parts draw inside themselves. */
export const appPartEntries = record($ => ({ ...$(partEntries), ...$(core)?.compsInfoToRender }))

const isPageMeasured = value($ => Object.values($(compMeasures, $(primaryPageId)) ?? {}).some(Boolean))
/** The post then learns its size. */
export const postUpdate = effect(
  countPostUpdate,
  $ => $(isPageMeasured) && $(compIdsByType, APP_PART) && [$(primaryPageId)],
)
function countPostUpdate(this: ViewerSite): void {
  this.setShouldReRenderSinglePostCompCounter((this.$read(core)?.shouldReRenderSinglePostCompCounter ?? 1) + 1)
}

const hasParts = value($ => [APP_PART, LIST_PART].some(type => $(compIdsByType, type)))
/** The code that all parts share. Null stands for code that could not be loaded. */
export const missingCore = value($ => ($(hasParts) && $(core)?.quvappsCore === undefined ? ['quvappsCore'] : []))
export const coreRequest = askForMissing(missingCore, (site, name) =>
  site.$call('requireFn', name, site.setQuvappsCoreModule, () => site.setQuvappsCoreModule(null)),
)

interface PartsMetadata {
  /** By package, by request and by address: "loading", "loaded" or how it failed. */
  descriptor?: Record<string, State>
  items?: Record<string, State>
  videoThumbnails?: Record<string, State>
  isCategoriesLoaded?: boolean
}
/** Nothing as long as their feature is not there: then nobody loads anything. */
const metadata = value($ => $(input('AppPartAspect/metadata')) as PartsMetadata | undefined)
const partsHere = value($ =>
  ($(compIdsByType, APP_PART) ?? []).filter(id =>
    ['masterPage', $(primaryPageId)].includes($(structure, id)?.metaData?.pageId),
  ),
)
const packageOf = ($: Read, item: DataItem | null): string | undefined => {
  const application = $(applications, item ? String(item['appInnerID']) : undefined)
  return application?.packageName || application?.type
}
type State = string | { state?: string }
const stateOf = (entry: State): string | undefined => (typeof entry === 'string' ? entry : entry.state)
const loadingIn = (states: Readonly<Record<string, State>> = {}): string[] => Object.keys(states).filter(
  name => stateOf(states[name]!) === 'loading',
)

/** What the older parts of this page and of its frame wait for. Where a package failed, nobody asks for items. */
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
      { metadata?: { items?: Record<string, string> }; isAfterFetchRegistration?: boolean } | undefined,
)
/** Lists load once their feature has started, and over markup from the server not before that lives. */
const mayLoadLists = value($ => {
  if (!$(listBuilder)) return false
  const { isInSSR, isClientAfterSSR, isWarmupDone } = $(ssrModel) ?? {}
  const isClientSide = ($(windowObject) as { clientSideRender?: boolean } | undefined)?.clientSideRender === true
  return Boolean(($(listBuilder)!.isAfterFetchRegistration || !isClientSide) && (
    isInSSR || isClientSide || (isClientAfterSSR && isWarmupDone)
  ))
})
const listNames = record($ => {
  const items = Object.values(pickItems($(mergedData.document_data), item => item.type === 'AppBuilderComponent'))
  return Object.fromEntries(items.map(item => [item['appPartName'] as string, true]))
})
/** Lists that nobody has asked for yet, and those under way. */
export const missingLists = value($ => {
  const states = $(listBuilder)?.metadata?.items
  const unasked = $(mayLoadLists) ? Object.keys($(listNames)).filter(name => own(states, name) === undefined) : []
  return [...unasked, ...loadingIn(states)]
})
