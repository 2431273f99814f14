// Browsers move the window with what grows above it. Who knows better where the visitor should be holds it.

const holders = new WeakMap<Document, Set<() => void>>()

/** What it returns lets the window go, if nobody else holds it. */
export function holdWindow(document: Document): () => void {
  const { style } = document.documentElement
  const all = holders.get(document) ?? new Set()
  holders.set(document, all)
  const release = (): void => {
    all.delete(release)
    if (!all.size) style.overflowAnchor = ''
  }
  all.add(release)
  style.overflowAnchor = 'none'
  return release
}

/** Whether somebody holds it, other than who has got this `release`. */
export const isHeldByOthers = (document: Document, release?: () => void): boolean =>
  [...(holders.get(document) ?? [])].some(one => one !== release)
