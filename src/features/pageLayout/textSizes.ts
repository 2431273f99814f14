// Notices when texts change their size and nobody has told the layout: the visitor changes the browser's text size, a
// translation is longer, or a toolbar of the owner enlarges the letters. The same for the page's room, which a scroll bar
// takes.
import { keepPlace } from '../../place/reader'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { compIdsByType } from '../../view-model/structure/structure'

const watches = new WeakMap<Document, (texts: Set<HTMLElement>) => void>()

/** Lays the page out anew when the height of a text has changed. Called after each run, for new texts. */
export function watchTexts(site: ViewerSite): void {
  if (!('ResizeObserver' in window)) return
  const watch = watches.get(document) ?? watchFirst(site, document)
  const ids = site.$read(compIdsByType, 'wysiwyg.viewer.components.WRichText') ?? []
  watch(new Set(ids.flatMap(id => document.getElementById(id) ?? [])))
}

function watchFirst(site: ViewerSite, document: Document): (texts: Set<HTMLElement>) => void {
  const measureAnew = (): void => site.setFontLoaded(true)
  const heights = new WeakMap<Element, number>()
  const isOther = (text: HTMLElement): boolean => {
    const { id, offsetHeight } = text
    // Hidden texts have no height.
    if (!offsetHeight) return false
    const before = heights.get(text)
    heights.set(text, offsetHeight)
    // The layout has made room for at least the text that it has seen, which may be this one.
    const room = site.$model.LayoutAspect.measureMap?.height[id] ?? offsetHeight
    if (before === undefined) return offsetHeight > room + 1
    return offsetHeight !== before && Math.abs(offsetHeight - room) > 1
  }
  const sizes = new ResizeObserver(changes => {
    // Each text is asked, so that all heights are kept.
    if (changes.filter(({ target }) => isOther(target as HTMLElement)).length) measureAnew()
  })
  /**
   * WebKit ends the page's process if a text whose change it is about to report has been cleared from memory. So the
   * texts of a page that has left are kept until they are no longer observed.
   */
  let known = new Set<HTMLElement>()
  const watch = (texts: Set<HTMLElement>): void => {
    for (const text of known) if (!texts.has(text)) sizes.unobserve(text)
    for (const text of texts) if (!known.has(text)) sizes.observe(text)
    known = texts
  }
  watches.set(document, watch)
  const settle = keepPlace(window)
  // The page is drawn anew with the measures first.
  site.$watch(input('LayoutAspect/layoutCounter'), () => queueMicrotask(settle))
  watchRuler(document, measureAnew)
  watchScrollBar(site, document, measureAnew)
  return watch
}

/**
 * A cookie wall of the owner may have held the page without its scroll bar, and in another width. A bar that goes is left
 * alone, since the page might need it again once it is wider.
 */
function watchScrollBar(site: ViewerSite, { documentElement, body }: Document, onNewBar: () => void): void {
  let [whole, last] = [innerWidth, innerWidth]
  new ResizeObserver(() => {
    const { clientWidth } = documentElement
    const isNewBar = clientWidth < last && innerWidth === whole
    whole = innerWidth
    last = clientWidth
    if (isNewBar && body.clientWidth !== site.$model.LayoutAspect.measureMap?.clientWidth) onNewBar()
  }).observe(documentElement)
}

/** Calls `onChange` when the size of a hidden line of text has changed. */
function watchRuler(document: Document, onChange: () => void): void {
  const ruler = document.createElement('div')
  ruler.setAttribute('aria-hidden', 'true')
  ruler.style.cssText =
    'position:absolute;top:0;visibility:hidden;pointer-events:none;white-space:nowrap;font:16px/1.5 sans-serif'
  ruler.textContent = 'Text'
  document.body.append(ruler)
  let before = ''
  new ResizeObserver(() => {
    const size = `${ruler.offsetWidth} ${ruler.offsetHeight}`
    if (before && size !== before) onChange()
    before = size
  }).observe(ruler)
}
