// Keeps translated pages up to date. Browsers translate a page by replacing its text nodes with new elements.
// The component library doesn't know that, and still changes text nodes that are no longer on the page. When
// such a text changes, we put it back in its place, and the browser translates it again.
import { options, type VNode } from 'preact'
import { drawBesideWrappers } from './wrappedElements'

/** The translation that replaces each of our texts, and the original text of each translation. */
const standIns = new WeakMap<Node, ChildNode>()
const originals = new WeakMap<Node, Text>()

export function followTranslations(container: Element): void {
  const observer = new MutationObserver(changes => {
    for (const change of changes) {
      if (change.type === 'characterData') takePlaceAgain(change.target as Text)
      else for (const node of change.removedNodes) remember(node, change, observer)
    }
  })
  observer.observe(container, { childList: true, subtree: true })
  if (isListening) return
  isListening = true
  removeStandIns()
  // This belongs here, since other scripts change the page just as translations do.
  drawBesideWrappers()
}
let isListening = false

const isTranslation = (node: Node | null | undefined): boolean => node?.nodeName === 'FONT'

/**
 * Remembers which node took the place of a text. When the visitor switches back to the original, that may be a new
 * text node in place of the translation.
 */
function remember(
  removed: Node,
  { addedNodes, previousSibling, nextSibling }: MutationRecord,
  observer: MutationObserver,
): void {
  const original = originals.get(removed) ?? (removed instanceof Text ? removed : undefined)
  const around = [...addedNodes, previousSibling, nextSibling]
  const standIn = around.find(node => isTranslation(node) || (isTranslation(removed) && node instanceof Text))
  if (!original || !standIn) return
  if (standIn === original) return void standIns.delete(original)
  standIns.set(original, standIn as ChildNode)
  originals.set(standIn, original)
  observer.observe(original, { characterData: true })
}

function takePlaceAgain(text: Text): void {
  const standIn = standIns.get(text)
  standIns.delete(text)
  if (!text.isConnected) standIn?.replaceWith(text)
}

/** Removes the translation of a text when the text leaves the page. */
function removeStandIns(): void {
  const { unmount } = options
  options.unmount = (element: VNode & { __e?: Node }) => {
    const text = element.type === null ? element.__e : undefined
    if (text) standIns.get(text)?.remove()
    unmount?.(element)
  }
}
