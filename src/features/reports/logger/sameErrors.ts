// A fault in a loop is one fault. Nobody is told of it a thousand times.

/** Faults whose texts have a number in them all look new. */
const MOST = 50

/** Tells of each error whether it is the first of its kind on this page load. */
export function createErrorFilter(): (error: unknown) => boolean {
  const known = new Set<string>()
  return given => {
    const error = rootOf(given)
    const kind = `${textOf(error)} ${placeOf(error)}`
    if (known.has(kind) || known.size >= MOST) return false
    known.add(kind)
    return true
  }
}

/** What went on without it has a text for each component. */
const rootOf = (error: unknown): unknown =>
  error instanceof Error && error.cause instanceof Error ? rootOf(error.cause) : error

function textOf(error: unknown): string {
  try {
    return String(error)
  } catch {
    return 'an object without a text'
  }
}

/** Where it was thrown, and who called: further up, the ways to one fault part. */
const placeOf = (error: unknown): string =>
  (String((error as Error | undefined)?.stack).match(/^.*:\d+:\d+\)?$/gm) ?? []).slice(0, 2).join()
