// Of a page that was left, only its document stays. Back draws the page anew from that.
import { forgetPlaces } from '../../model-runtime/binding/leftPlaces'
import { forget } from '../../model-runtime/kernel/forget'
import type { StructureNode } from '../../page/records'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { nodesByPage } from '../../view-model/structure/pageStructure'
import { structure } from '../../view-model/structure/structure'

const last = kept(() => ({ pageId: undefined as string | undefined }))

/** Called once a page has left. It is kept whole until the next one leaves, because most visitors go back at once. */
export function forgetPages(site: ViewerSite, leftId: string): void {
  const state = site.$read(last)
  const { pageId } = state
  state.pageId = leftId
  if (pageId === undefined || pageId === leftId) return
  const shown = site.$read(structure)
  const ids = site.$read(nodesByPage).pages.get(pageId) ?? []
  const gone = ids.filter(id => !Object.hasOwn(shown, id))
  forget(site, new Set(gone.flatMap(id => [id, ...itemsOf(site.$model.structure[id]!)])))
  forgetPlaces(site, ids)
}

/** The ids of the data items that a component refers to. */
const itemsOf = (node: StructureNode): string[] =>
  Object.entries(node).flatMap(([name, id]) =>
    name.endsWith('Query') && typeof id === 'string' ? id.replace('#', '') : [],
  )
