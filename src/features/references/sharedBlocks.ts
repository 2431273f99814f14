// Blocks that pages share: a reference shows a block of another page, which is loaded for it.
import { compact } from 'es-toolkit'
import { own } from '../../helpers/records'
import { type Collection, mapValues, record, value } from '../../model-runtime'
import { filterBy } from '../../model-runtime/kernel/groups'
import type { DataItem } from '../../page/records'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { askForMissing } from '../../view-model/missing'
import { compData } from '../../view-model/structure/component'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { compIdsByType, structure } from '../../view-model/structure/structure'

/** The data items of all references, by component. Their type says what each shows. */
export const references = record($ => {
  const ids = $(compIdsByType, REFERENCE) ?? []
  return Object.fromEntries(ids.map(id => [id, compData(id, $)]))
}) as Collection<DataItem>

const sharedBlocks = filterBy(references, item => item?.type === 'InternalRef')
const blockRoots = mapValues(sharedBlocks, item => item['rootCompId'] as string)
const bound = input('templatesRefs')
export const bindBlocks = effect(bindReferences, $ => [$(blockRoots)])
function bindReferences(this: ViewerSite, roots: Readonly<Record<string, string>>): void {
  const known = this.$model.templatesRefs
  for (const id in roots) if (own(known, id) !== roots[id]) this.setTemplateRef(id, roots[id])
}

const pageRequests = items('PagesRequestsAspect/pagesRequests')
/** The page that must still load for each block. One that failed to load is left out. */
const missingPages = mapValues(sharedBlocks, (item, _, $): string | undefined => {
  const id = item['pageId'] as string | undefined
  return id && !$(structure, id) && !$(pageRequests, id)?.error ? id : undefined
})
const missingBlockPages = value($ => compact(Object.values($(missingPages))))
/** The references whose blocks are still on their way. */
export const blocksToCome = value($ =>
  Object.keys($(sharedBlocks)).filter(id => $(missingPages, id) || own($(bound), id) !== $(blockRoots, id)),
)
export const blockPageRequests = askForMissing(missingBlockPages, requestPage)
function requestPage(site: ViewerSite, pageId: string): void {
  const errCallback = (): void => site.setPageRequestStatus(pageId, { error: true })
  site.$call('hostApi_setPagesToLoad', pageId, { errCallback })
}
