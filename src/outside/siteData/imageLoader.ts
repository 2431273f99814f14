// Decides when the pictures of external components load. Visible pictures load immediately, the others once those have
// loaded or failed.
import { debounce } from 'es-toolkit'

interface Patchers {
  events(elementId: string, handlers: { onload: (event?: unknown) => void; onerror: (failure: unknown) => void }): void
  attr(elementId: string, values: Record<string, string>): void
  attrNS(elementId: string, values: { ns: string; attribute: string; value: string }[]): void
}
interface LoadableImage {
  id: string
  src?: string
  /** The address of the picture that the element shows now. */
  currentSrc?: string
  isSvg?: boolean
  patchers: Patchers
  height: number
  /** The distance from the top of the page. */
  absoluteTop: number
}
/**
 * What the loader remembers about a picture between calls. `oldSrc` is the address that the caller
 * last reported as shown, and `promise` exists once loading has started.
 */
interface Entry extends Omit<LoadableImage, 'currentSrc'> {
  oldSrc?: string | undefined
  rank: number
  isOnLoadEventSupported: boolean | undefined
  promise?: Promise<unknown>
  cancel?: () => void
  resizeHandler?: ReturnType<typeof debounce<() => void>>
}
interface ImageView {
  startIndex: number
  endIndex: number
  isInCurrentViewPort: boolean
  imageData: Entry
}
interface Size {
  width: number
  height: number
}
type Ranker = (image: ImageView, view: { index: number; size: Size }) => number

const XLINK = 'http://www.w3.org/1999/xlink'
/**
 * While the window is resized, addresses change often. We wait this many milliseconds and then load only the last one.
 */
const RESIZE_PAUSE = 250
/**
 * Also the lower limit for the later batches, which take ranks above it. A ranker must therefore
 * return more than -1 for a picture that is to wait for its turn.
 */
const IMMEDIATE_LOAD_RANK = -1

const inViewFirst: Ranker = ({ isInCurrentViewPort }) => (isInCurrentViewPort ? IMMEDIATE_LOAD_RANK : 1)

export function createRankedImageLoader(
  getScreenSize: () => Size,
  startScrollTop = 0,
  getBrowserFlags: () => { svgImageOnLoadEvent?: boolean } = () => ({}),
  /** Is called with the pictures that are visible without scrolling. */
  report: (images: readonly Entry[]) => void = () => {},
) {
  // Has no prototype, so an id such as 'constructor' doesn't find an inherited value.
  const images: Record<string, Entry> = Object.create(null)
  let [nextId, lastReRankId, scrollTop, ranker] = [0, 0, startScrollTop, inViewFirst]

  // Positions are also given in screen heights: with a height of 800, a picture from 1700 to 2500
  // has the indexes 2 and 3. Touching an edge of the screen counts as visible.
  function rankOf(image: Entry): number {
    const size = getScreenSize()
    const [top, bottom, end] = [image.absoluteTop, image.absoluteTop + image.height, scrollTop + size.height]
    const view = {
      startIndex: Math.floor(top / size.height),
      endIndex: Math.floor(bottom / size.height),
      isInCurrentViewPort: top <= end && bottom >= scrollTop,
      imageData: image,
    }
    return ranker(view, { index: Math.floor(scrollTop / size.height), size })
  }

  // Writes the address to the element and stores a promise that settles when the picture has
  // loaded, failed or been canceled. The batches wait for this promise.
  function apply(entry: Entry): void {
    const { src = '', oldSrc, isSvg, patchers, isOnLoadEventSupported } = entry
    // The element already shows this address, so no new load event would come. A settled promise
    // marks the picture as done.
    if (src === oldSrc) return void (entry.promise ??= Promise.resolve())
    // Whoever still waits for the previous address is released, because its handlers are about to
    // be replaced.
    entry.cancel?.()
    const element = `${entry.id}image`
    entry.promise = new Promise((resolve, reject) => {
      entry.cancel = () => resolve({ canceled: true })
      // The handlers must be in place before the address is written, or a quick load could go
      // unnoticed.
      if (src) patchers.events(element, { onload: resolve, onerror: reject })
      if (isSvg) patchers.attrNS(element, [{ ns: XLINK, attribute: 'xlink:href', value: src }])
      else patchers.attr(element, { src })
      // No load event is expected for an empty address or for an SVG picture without support for
      // the event. Waiting for one would hold up all later batches.
      if (!src || (isSvg && !isOnLoadEventSupported)) resolve(undefined)
    })
    // Without this line, the browser would report an error for each failed picture that nobody waits for.
    entry.promise.catch(() => {})
  }
  // The first start writes the address immediately and prepares the delayed variant for later
  // changes.
  function start(entry: Entry): void {
    // A change of a picture that is already shown, or its removal, waits for the pause. An element
    // that shows nothing yet gets its address without delay.
    if (entry.resizeHandler && (!entry.src || entry.oldSrc)) return entry.resizeHandler()
    entry.resizeHandler?.cancel()
    entry.resizeHandler = debounce(() => apply(entry), RESIZE_PAUSE)
    apply(entry)
  }

  // Failed pictures count as finished too, so one bad address doesn't stop the rest. An entry
  // without a promise doesn't delay anything.
  const waitFor = (entries: readonly Entry[]) => Promise.allSettled(entries.map(({ promise }) => promise))
  // Starts the pictures with the lowest rank above `lastRank`, waits for them and goes on with the
  // next rank. With the ranks 1, 1 and 3 and `ranksLeft` 1, both pictures of rank 1 start and the
  // one of rank 3 doesn't.
  async function loadNextBatch(ranksLeft: number, rankingId: number, lastRank: number): Promise<void> {
    const waiting = Object.values(images).filter(({ rank }) => rank > lastRank)
    if (!waiting.length || ranksLeft <= 0) return
    const next = Math.min(...waiting.map(({ rank }) => rank))
    const batch = waiting.filter(({ rank }) => rank === next)
    batch.forEach(start)
    await waitFor(batch)
    // A newer ranking has its own chain of batches, so the older chain ends here.
    if (rankingId === lastReRankId) await loadNextBatch(ranksLeft - 1, rankingId, next)
  }

  const loader = {
    images,
    loadNextBatch,
    numberOfRanksToLoad: 1,
    getNextRankingId: (): number => nextId++,
    // Registers a picture or updates the one with the same id. Visible pictures start here, the
    // others wait for `loadAllImages` or `forceReRank`.
    loadImage({ currentSrc: oldSrc, ...image }: LoadableImage): void {
      if (!image.src && !oldSrc) return
      // An existing entry is changed in place, which keeps its promise, its cancel function and
      // its delayed variant. The delayed function also holds this very object and so sees the
      // latest address.
      const entry: Entry = Object.assign(images[image.id] ?? {}, {
        ...image,
        oldSrc,
        rank: 0,
        isOnLoadEventSupported: getBrowserFlags().svgImageOnLoadEvent,
      })
      images[image.id] = entry
      entry.rank = rankOf(entry)
      if (entry.rank === IMMEDIATE_LOAD_RANK) start(entry)
    },
    // Canceling resolves the promise, so a batch that waits for this picture can go on. The
    // delayed variant is stopped as well, or it would write to an element that may be gone.
    removeImage(id: string): void {
      images[id]?.cancel?.()
      images[id]?.resizeHandler?.cancel()
      delete images[id]
    },
    // Taking a new ranking id comes first, because it ends the batches of earlier calls. The
    // batches with higher ranks follow after the visible pictures have settled.
    async loadAllImages(): Promise<void> {
      const id = (lastReRankId = loader.getNextRankingId())
      const inView = Object.values(images).filter(({ rank }) => rank === IMMEDIATE_LOAD_RANK)
      // Some pictures may only have become visible by scrolling, so they haven't started to load yet.
      inView.filter(({ promise }) => !promise).forEach(start)
      // Runs after the visible pictures have started, since a picture without a promise isn't
      // reported.
      report(
        Object.values(images).filter(({ absoluteTop, promise }) => promise && absoluteTop < getScreenSize().height),
      )
      await waitFor(inView)
      await loadNextBatch(loader.numberOfRanksToLoad, id, IMMEDIATE_LOAD_RANK)
    },
    // Ranks all known pictures again and loads them in the new order. Without a new scroll
    // position, the last one still applies.
    forceReRank(_site: unknown, newRanker: Ranker, newScrollTop = scrollTop): Promise<void> {
      ranker = newRanker
      scrollTop = newScrollTop
      for (const entry of Object.values(images)) entry.rank = rankOf(entry)
      return loader.loadAllImages()
    },
  }
  return loader
}
