// Records that can change several times before the model is updated. Their latest value can be read at once.
import { isAlike } from '../../model-runtime'

/** Records by id. Changes without new values are ignored. */
export class Records<T extends object> {
  private readonly byId = new Map<string, T>()
  constructor(private readonly write: (id: string, next: T | undefined) => void) {}

  get(id: string): T | undefined {
    return this.byId.get(id)
  }
  update(id: string, changes: T): void {
    const before = this.get(id)
    if (before && Object.entries(changes).every(([field, value]) => isAlike(value, before[field as keyof T]))) return
    const next = { ...before, ...changes }
    this.byId.set(id, next)
    this.write(id, next)
  }
  remove(id: string): void {
    this.byId.delete(id)
    this.write(id, undefined)
  }
}
