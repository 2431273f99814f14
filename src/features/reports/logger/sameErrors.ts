// Recognizes repeated errors, so that one in a loop is reported once.

/** The most errors to report in a page load. Texts with changing numbers in them would all count as new. */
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

/** The first cause. The errors around it name components, so their texts differ. */
const rootOf = (error: unknown): unknown =>
  error instanceof Error && error.cause instanceof Error ? rootOf(error.cause) : error

function textOf(error: unknown): string {
  try {
    return String(error)
  } catch {
    return 'an object without a text'
  }
}

/** The place where it was thrown and that of its caller. Further up, the same fault can have many callers. */
const placeOf = (error: unknown): string =>
  (String((error as Error | undefined)?.stack).match(/^.*:\d+:\d+\)?$/gm) ?? []).slice(0, 2).join()
