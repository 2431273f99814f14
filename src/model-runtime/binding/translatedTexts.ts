// Keeps translated pages up to date. Browsers translate a page by replacing its text nodes with new nodes.
// The component library doesn't know that, and still changes text nodes that are no longer on the page. When
// such a text changes, we put it back in its place, and the browser translates it again.
import { options, type VNode } from 'preact'
import { drawBesideWrappers } from './wrappedElements'

/** What stands in the page for each of our texts as its translation, and the original text of each such node. */
const standIns = new WeakMap<Node, ChildNode[]>()
const originals = new WeakMap<Node, Text>()
/** What the component library has taken away itself. */
const leaving = new WeakSet<Node>()

export function followTranslations(container: Element): void {
  const observer = new MutationObserver(changes => {
    for (const change of changes) {
      const [removed, another] = change.removedNodes
      if (change.type === 'characterData') takePlaceAgain(change.target as Text)
      // Translations come one by one. A thousand entries that a script replaces at once took a quarter of a second.
      else if (removed && !another) remember(removed, change, observer)
    }
    rememberTexts(changes, observer)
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
  replaced(original, [standIn as ChildNode], observer)
}

/**
 * Safari translates with texts alone. It takes those of a paragraph away in any order, and then puts new ones there,
 * one for each line. Extensions that mark a word put texts and an element there. So it is only certain what replaces a
 * text where that was the only one in its element.
 */
function rememberTexts(changes: MutationRecord[], observer: MutationObserver): void {
  const places = new Map<Node, { gone: Set<Text>; come: ChildNode[] }>()
  for (const { target, removedNodes, addedNodes } of changes) {
    const { gone, come } = places.get(target) ?? { gone: new Set(), come: [] }
    for (const node of removedNodes) if (node instanceof Text) gone.add(originals.get(node) ?? node)
    for (const node of addedNodes) come.push(node as ChildNode)
    places.set(target, { gone, come })
  }
  for (const [place, { gone, come }] of places) {
    const [text] = gone
    const standIn = come.filter(node => node.parentNode === place)
    if (text && gone.size === 1 && standIn.length && !text.isConnected && !leaving.has(text))
      replaced(text, standIn, observer)
  }
}

function replaced(text: Text, translation: ChildNode[], observer: MutationObserver): void {
  standIns.set(text, translation)
  for (const node of translation) originals.set(node, text)
  observer.observe(text, { characterData: true })
}

function takePlaceAgain(text: Text): void {
  const [first, ...others] = standIns.get(text) ?? []
  standIns.delete(text)
  if (text.isConnected) return
  first?.replaceWith(text)
  for (const node of others) node.remove()
}

/**
 * Removes the translation of a text that leaves the page. It stays in an element that leaves with it, as the text itself
 * does: a list of a menu closes at a click on an entry, and whoever hears of that click next still looks for the link.
 */
function removeStandIns(): void {
  const { unmount } = options
  options.unmount = (element: VNode & { __e?: Node }) => {
    const { __e: node } = element
    if (node) leaving.add(node)
    for (const standIn of (node && standIns.get(node)) ?? []) if (!leaving.has(standIn.parentNode!)) standIn.remove()
    unmount?.(element)
  }
}
