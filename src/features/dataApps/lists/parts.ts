// The designed lists on the page, and the requests for their data. All of them are asked for at once.
import { joinURL } from '../../../helpers/addresses/address'
import { isRecord, own } from '../../../helpers/records'
import { keysWhere, type Read, value } from '../../../model-runtime'
import { siteData } from '../../../view-model/data/data'
import { effect, input, kept, type ViewerSite, viewerModel } from '../../../view-model/input/inputModel'
import { applications } from '../../../view-model/site/applications'
import { primaryPage } from '../../../view-model/site/site'
import { compData } from '../../../view-model/structure/component'
import { listsReportError, listsReportEvent } from '../core/reporters'
import { contentOf, getDataByPath, type ItemPath, packageOf } from '../packageData'
import { afterSilence, askService, mayAsk, place } from '../visits'
import {
  BY_ADDRESS,
  BY_HAND,
  type DataSelector,
  type PartDefinition,
  type Reports,
  type Repository,
  selectorOf,
  withLists,
} from './repository'

/**
 * Finds the list components in the page data, asks in one request for the part names that have no
 * state yet, and stores the answer in the package. The state per name in the aspect's metadata
 * drives this: a name without one is due, any state keeps it from being asked for, and clearing it
 * asks again. The functions at the end read the stored descriptor to find a part's definition, its
 * selector and the paths of its items.
 */
const PACKAGE = 'appbuilder'
const aspect = input('ListBuilderAspect')

const itemIds = keysWhere(siteData.document_data, ({ type }) => type === 'AppBuilderComponent')
const listItems = value($ => $(itemIds).map(id => $(siteData.document_data, id)!))
const partNames = value($ => $(listItems).map(item => String(item['appPartName'])))
const stateOf = ($: Read, name: string) => own($(aspect).metadata.items, name)

/**
 * Several components can show the same part, so names are made unique: with a, b, a and b already
 * 'loaded', only a is due. 'error' is a state too, so a failed list is not asked for in a loop.
 */
const due = value($ => ($(mayAsk) ? [...new Set($(partNames))].filter(name => !stateOf($, name)) : []))
/** Whether lists are on their way, or about to be asked for. */
export const isLoading = value($ => $(due).length > 0 || $(partNames).some(name => stateOf($, name) === 'loading'))

/** The last request for each list. */
const lastRequests = kept(() => new Map<string, object>())

export const listRequests = effect(fetchListBuilderData, $ => $(due).length > 0 && [$(due)])
function fetchListBuilderData(this: ViewerSite, names: readonly string[]): void {
  const { $read } = this
  // The application of the first list item answers for all names. That item exists, since the
  // effect runs only when at least one name is due.
  const { type, instanceId: applicationInstanceId } =
    $read(applications, String($read(listItems)[0]!['appInnerID'])) ?? {}
  const shownItem = $read(primaryPage)?.pageAdditionalData
  const data = { applicationInstanceId, appPartIds: names, itemIds: shownItem ? [shownItem] : [] }
  const url = joinURL(new URL($read(viewerModel).externalBaseUrl).origin, 'apps/appBuilder/1/viewer/GetAppPartData')
  const marked = (state: 'loading' | 'loaded' | 'error'): void =>
    names.forEach(name => this.setAppPartItemRequestsMetadata(name, state))

  const failed = (): void => this.$runInBatch(() => marked('error'))
  const arrived = (reply: unknown): void => {
    // What was there before stays, also where the service says that it has nothing.
    if (!isRecord(reply) || reply['success'] === false || !isRecord(reply['payload'])) return failed()
    const before = contentOf($read, PACKAGE) ?? {}
    // Passes the names of all lists, not just those asked for here: withLists builds the views
    // anew from these names and would drop those of lists loaded earlier.
    const content = withLists(before, reply['payload'], $read(partNames), reportsOf(this))
    // Content and state change in one batch, so that no list counts as 'loaded' before its data is
    // there.
    this.$runInBatch(() => {
      this.setQuvappsPackage(PACKAGE, content)
      marked('loaded')
    })
  }
  // Has to come before the check of `type`, since a later 'loading' would overwrite the 'error'
  // set there.
  marked('loading')
  if (!type) return failed()
  const options = { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(data) }
  const [last, request] = [$read(lastRequests), {}]
  for (const name of names) last.set(name, request)
  // The answer is wanted while at least one name has this as its last request and is not loaded.
  // 'error' is included, so an answer that comes after the silence was taken for a failure still
  // counts.
  const isWanted = (): boolean =>
    names.some(name => last.get(name) === request && ['loading', 'error'].includes(stateOf($read, name) ?? ''))
  askService(this, { url, options, isWanted, arrived, failed })
  afterSilence(this, () => names.some(name => stateOf($read, name) === 'loading') && failed())
}
const reportsOf = (site: ViewerSite): Reports => ({
  captureError: error => site.$call('captureError', error),
  reportError: definition => site.$read(listsReportError)(definition),
  reportEvent: (definition, values) => site.$read(listsReportEvent)(definition, values),
})

/** On the next page, lists that could not be loaded are asked for again, and so is the item that its address names. */
export const visits = effect(forgetFailures, $ => $(mayAsk) && [$(place)])
function forgetFailures(this: ViewerSite): void {
  this.$runInBatch(() => {
    for (const [name, state] of Object.entries(this.$model.ListBuilderAspect.metadata.items)) {
      // Without a state the name is due again, and the next request carries the item of the new
      // page.
      if (state === 'error' || lacksItem(this.$read, name)) this.setAppPartItemRequestsMetadata(name, undefined)
    }
  })
}
function lacksItem($: Read, name: string): boolean {
  const lists = contentOf($, PACKAGE)
  const descriptor = lists?.descriptor as Repository | undefined
  const part = own(descriptor?.parts, name)
  const selector = part && selectorOf(descriptor!, part)
  if (selector?.logicalTypeName !== BY_ADDRESS) return false
  return locationsIn($, selector)!.some(path => getDataByPath(lists, path) == null)
}

// ---- What a part shows

export const partDefinitionOf = ($: Read, compId: string): PartDefinition | null | undefined => {
  const item = compData(compId, $)
  const descriptor = contentOf($, packageOf($, item))?.descriptor as Repository | undefined
  // Null means that there is no descriptor yet, undefined that the descriptor has no part of this
  // name.
  if (!descriptor || !Object.keys(descriptor).length) return null
  return own(descriptor.parts, item?.['appPartName'])
}
export function getAppPartDataSelectorDef($: Read, compId: string): DataSelector | null | undefined {
  const part = partDefinitionOf($, compId)
  const descriptor = contentOf($, packageOf($, compData(compId, $)))?.descriptor as Repository | undefined
  return part && descriptor ? selectorOf(descriptor, part) : null
}

/** The paths of the items that a selector finds. Undefined for a selector of an unknown kind. */
export function locationsIn($: Read, selector: DataSelector): readonly ItemPath[] | undefined {
  const { logicalTypeName, forType = '', itemIds = [] } = selector
  if (logicalTypeName === BY_ADDRESS) {
    // The id is the piece before the first slash: 'abc/my-post' gives [[forType, 'abc']]. The path
    // is returned even if that item is not stored, which is how lacksItem notices the gap.
    const id = $(primaryPage)?.pageAdditionalData?.split('/')[0]
    return id ? [[forType, id]] : []
  }
  if (logicalTypeName !== BY_HAND) return undefined
  const lists = contentOf($, PACKAGE)
  // Chosen items that are not stored are left out, and the rest keep their order.
  return itemIds.map(id => [forType, String(id)]).filter(path => getDataByPath(lists, path) != null)
}
