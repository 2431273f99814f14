// Records that can change several times before the model is updated. Their latest value can be read at once.
import { isAlike } from '../../model-runtime'
import type { ViewerSite } from '../../view-model/input/inputModel'

/** Records by id. Changes without new values are ignored. */
export class Records<T extends object> {
  private readonly bySite = new WeakMap<ViewerSite, Map<string, T>>()
  constructor(private readonly write: (site: ViewerSite, id: string, next: T | undefined) => void) {}

  get(site: ViewerSite, id: string): T | undefined {
    return this.bySite.get(site)?.get(id)
  }
  update(site: ViewerSite, id: string, changes: T): void {
    const before = this.get(site, id)
    if (before && Object.entries(changes).every(([field, value]) => isAlike(value, before[field as keyof T]))) return
    const all = this.bySite.get(site) ?? new Map<string, T>()
    const next = { ...before, ...changes }
    this.bySite.set(site, all.set(id, next))
    this.write(site, id, next)
  }
  remove(site: ViewerSite, id: string): void {
    this.bySite.get(site)?.delete(id)
    this.write(site, id, undefined)
  }
}
