// Blocks that pages share: a reference shows a block of another page, which is loaded for it.
import { own } from '../../helpers/records'
import { type Collection, mapValues, type Read, record, value } from '../../model-runtime'
import { filterBy } from '../../model-runtime/kernel/groups'
import type { DataItem } from '../../page/records'
import { effect, items, type ViewerSite } from '../../view-model/input/inputModel'
import { askForMissing } from '../../view-model/missing'
import { awaitedIdsByType } from '../../view-model/structure/belowWindow'
import { compData } from '../../view-model/structure/component'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { compIdsByType, structure } from '../../view-model/structure/structure'

/** The data items of all references, by component. Their type says what each shows. */
export const references = record($ => {
  const ids = $(compIdsByType, REFERENCE) ?? []
  return Object.fromEntries(ids.map(id => [id, compData(id, $)]))
}) as Collection<DataItem>

/** Those that the page waits for. */
export const awaitedReferences = value($ => $(awaitedIdsByType, REFERENCE) ?? [])

const sharedBlocks = filterBy(references, item => item?.type === 'InternalRef')
const blockRoots = mapValues(sharedBlocks, item => item['rootCompId'] as string)
export const bindBlocks = effect(bindReferences, $ => [$(blockRoots)])
function bindReferences(this: ViewerSite, roots: Readonly<Record<string, string>>): void {
  const known = this.$model.templatesRefs
  for (const id in roots) if (own(known, id) !== roots[id]) this.setTemplateRef(id, roots[id])
}

const pageRequests = items('PagesRequestsAspect/pagesRequests')
/** The pages that must load because of these blocks. Those that failed to load are left out. */
function missingPages(blocks: readonly (DataItem | undefined)[], $: Read): string[] {
  const pages = blocks.map(item => item?.['pageId'] as string | undefined)
  return [...new Set(pages)].filter(
    (id): id is string => Boolean(id) && !$(structure, id) && !$(pageRequests, id)?.error,
  )
}
const missingBlockPages = value($ => missingPages(Object.values($(sharedBlocks)), $))
export const awaitedBlockPages = value($ =>
  missingPages(
    $(awaitedReferences).map(id => $(sharedBlocks, id)),
    $,
  ),
)
export const blockPageRequests = askForMissing(missingBlockPages, requestPage)
function requestPage(site: ViewerSite, pageId: string): void {
  const errCallback = (): void => site.setPageRequestStatus(pageId, { error: true })
  site.$call('hostApi_setPagesToLoad', pageId, { errCallback })
}
