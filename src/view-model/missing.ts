// What the page needs and does not have yet is asked for once. What fails is settled too: the page goes on without it.
import { call, type ModelBase, type Read, type Source } from '../model-runtime'
import type { ViewerModel, ViewerSetters } from './inputModel'

export type ViewerSite = ModelBase<ViewerModel> & ViewerSetters

export interface Resource {
  name: string
  missing: Source<readonly string[]>
  address(id: string, $: Read): string
  type: 'text' | 'json'
  /** Both must store something, or the page waits for it until the time limit. */
  arrived(site: ViewerSite, id: string, answer: any): void
  failed(site: ViewerSite, id: string, error: unknown): void
}

/** The effect that asks for what is missing, whenever that changes. */
export const fetchMissing = (resource: Resource) =>
  call(requestMissing, $ => {
    const ids = $(resource.missing)
    return ids.length > 0 && [resource, ids]
  })

const askedBy = new WeakMap<ViewerSite, Set<string>>()

function requestMissing(this: ViewerSite, { name, address, type, arrived, failed }: Resource, ids: readonly string[]): void {
  const asked = askedBy.get(this) ?? new Set()
  askedBy.set(this, asked)
  for (const id of ids) {
    const key = `${name} ${id}`
    if (asked.has(key)) continue
    asked.add(key)
    const answered = (answer: unknown): void => arrived(this, id, answer)
    const refused = (error: unknown): void => failed(this, id, error)
    this.$call('fetch', address(id, this.$read), undefined, type, answered, refused)
  }
}
