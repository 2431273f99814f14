// What changed in a record since somebody last asked. Records keep their identity while their values change in place.
type AnyRecord = Record<string, unknown>

const snapshots = new WeakMap<object, AnyRecord>()

/** What changed in this object since it was last asked about: the new values, and the ones that they replaced. */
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
