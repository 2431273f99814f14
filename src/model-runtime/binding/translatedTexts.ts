// Keeps translated pages up to date. Browsers translate a page by taking out its texts and putting others there: Chrome
// an element for each text, Safari a text for each line of a paragraph. The component library doesn't know that, and
// still changes the texts that it has made. When one of them changes, its element gets all its own texts back, and the
// browser translates them again.
import { createPortal, options, type VNode } from 'preact'
import { drawBesideWrappers } from './wrappedElements'

/** An element with two fields of the component library: its node in the page, and what it has drawn inside. */
type Drawn = VNode & { __e?: Node | null; __k?: (Drawn | null)[] | null }
const portal = createPortal(null, null as never).type

/** The element from which each text was taken. */
const homes = new WeakMap<Node, Node>()

export function followTranslations(container: Element & { __k?: Drawn }): void {
  const observer = new MutationObserver(changes => {
    const outdated = new Set<Node>()
    for (const { type, target, removedNodes } of changes) {
      if (type === 'characterData' && !target.parentNode) outdated.add(homes.get(target)!)
      for (const text of removedNodes) {
        if (!(text instanceof Text)) continue
        homes.set(text, target)
        observer.observe(text, { characterData: true })
      }
    }
    if (outdated.size) renew(container.__k!, outdated)
  })
  observer.observe(container, { childList: true, subtree: true })
  if (isListening) return
  isListening = true
  noticeLeaving()
  // This belongs here, since other scripts change the page just as translations do.
  drawBesideWrappers()
}
let isListening = false

/** The library removes a text that leaves the page, but not its translation. So such a text counts as changed. */
function noticeLeaving(): void {
  const { unmount } = options
  options.unmount = (element: Drawn) => {
    const { type, __e: text } = element
    if (type === null && text && !text.parentNode) (text as Text).data = ''
    unmount?.(element)
  }
}

/** Elements that have left the page keep their translation: whoever hears of a click next may still look for its link. */
function renew(drawn: Drawn, outdated: ReadonlySet<Node>): void {
  const { type, __e: element, __k: parts } = drawn
  // Ready-made content has no parts.
  if (typeof type === 'string' && parts?.length && outdated.has(element!))
    giveTextsBack(element as Element, nodesIn(drawn))
  for (const part of parts ?? []) if (part) renew(part, outdated)
}

/** The nodes that stand directly in an element. Those of a portal stand elsewhere. */
const nodesIn = ({ __k: parts }: Drawn): Node[] =>
  (parts ?? []).flatMap(part => {
    if (!part || part.type === portal) return []
    return typeof part.type === 'function' ? nodesIn(part) : (part.__e ?? [])
  })

function giveTextsBack(element: Element, own: Node[]): void {
  for (const node of [...element.childNodes])
    if ((node instanceof Text || node.nodeName === 'FONT') && !own.includes(node)) node.remove()
  let next: Node | null = null
  for (const node of own.reverse()) {
    if (node instanceof Text && !node.parentNode) element.insertBefore(node, next)
    // Somebody else may have removed an element.
    if (node.parentNode) next = node
  }
}
