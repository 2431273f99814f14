// Finds out what has changed in a record since the last call. The record is changed in place, so we keep a copy to
// compare.
type AnyRecord = Record<string, unknown>

const snapshots = new WeakMap<object, AnyRecord>()

/** Returns the changes since the last call for this object: `next` has the new values, `previous` the old ones. */
export function objectDiff(object: AnyRecord): { next: AnyRecord; previous: AnyRecord } {
  const known = snapshots.get(object)
  if (!known) {
    snapshots.set(object, { ...object })
    return { next: { ...object }, previous: {} }
  }
  const [next, previous]: AnyRecord[] = [{}, {}] as [AnyRecord, AnyRecord]
  for (const key of new Set([...Object.keys(known), ...Object.keys(object)])) {
    if (Object.is(known[key], object[key])) continue
    if (Object.hasOwn(known, key)) previous![key] = known[key]
    if (Object.hasOwn(object, key)) known[key] = next![key] = object[key]
    else delete known[key]
  }
  return { next: next!, previous: previous! }
}
