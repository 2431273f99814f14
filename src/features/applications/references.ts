// Components that show something from elsewhere: a block of another page, or a widget that was built in an application.
import { type Collection, mapValues, record, value } from '../../model-runtime'
import { filterBy } from '../../model-runtime/kernel/groups'
import type { DataItem } from '../../page/records'
import { effect, items, type ViewerSite } from '../../view-model/input/inputModel'
import { askForMissing } from '../../view-model/missing'
import { compData } from '../../view-model/structure/component'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { compIdsByType, structure } from '../../view-model/structure/structure'

/**
 * Blocks and widgets are both filtered from this one record. The cast hides that a reference may
 * have no data yet, which is why the filters use item?.type.
 */
const references = record($ => {
  // A site without references gives an empty record, and everything derived from it is then empty
  // as well.
  const ids = $(compIdsByType, REFERENCE) ?? []
  return Object.fromEntries(ids.map(id => [id, compData(id, $)]))
}) as Collection<DataItem>

const sharedBlocks = filterBy(references, item => item?.type === 'InternalRef')
/**
 * Narrows each block to the id of its root, the only thing that bindBlocks needs.
 */
const blockRoots = mapValues(sharedBlocks, item => item['rootCompId'] as string)
export const bindBlocks = effect(bindReferences, $ => [$(blockRoots)])
function bindReferences(this: ViewerSite, roots: Readonly<Record<string, string>>): void {
  const known = this.$model['templatesRefs'] as Record<string, string> | undefined
  // Writes only what differs. With roots { a: 'r1', b: 'r2' } and known { a: 'r1' }, only b is
  // set. If nothing is known yet, all are set.
  for (const id in roots) if (known?.[id] !== roots[id]) this.setTemplateRef(id, roots[id])
}

const pageRequests = items('PagesRequestsAspect/pagesRequests') as Collection<{ error?: boolean }>
/** The pages that must load because of their blocks. Those that failed to load are left out. */
export const missingBlockPages = value($ => {
  const pages = Object.values($(sharedBlocks)).map(item => item['pageId'] as string | undefined)
  // Several blocks may come from one page, so the set keeps it from being listed twice. If blocks
  // name p1, p1, p2 and p3, where p2 has its structure and p3 failed, the result is ['p1'].
  return [...new Set(pages)].filter(
    (id): id is string => Boolean(id) && !$(structure, id) && !$(pageRequests, id)?.error,
  )
})
/**
 * A failure is recorded as the page's status, which missingBlockPages reads. The page then leaves
 * the list, so nothing goes on waiting for it or asks for it again.
 */
export const blockPageRequests = askForMissing(missingBlockPages, (site, pageId) => {
  const errCallback = (): void => site.setPageRequestStatus(pageId, { error: true })
  site.$call('hostApi_setPagesToLoad', pageId, { errCallback })
})

export const widgetReferences = filterBy(references, item => item?.type === 'WidgetRef')
