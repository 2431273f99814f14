// Browsers translate a page by putting elements of their own in the place of its texts. The component library knows nothing of
// it, and goes on writing into texts that are no longer on the page. Here a text that changes takes its place again, and the
// browser translates it anew.
import { options, type VNode } from 'preact'

/** By the text that we write, what stands in its place, and the other way round. */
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
  removeStandIns()
}

const isTranslation = (node: Node | null | undefined): boolean => node?.nodeName === 'FONT'

/** When the visitor wants the original back, another text may come in the place of the translation. */
function remember(removed: Node, { addedNodes, previousSibling, nextSibling }: MutationRecord, observer: MutationObserver): void {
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

let isListening = false
/** A text that leaves the page takes its translation with it. */
function removeStandIns(): void {
  if (isListening) return
  isListening = true
  const { unmount } = options
  options.unmount = (element: VNode & { __e?: Node }) => {
    const text = element.type === null ? element.__e : undefined
    if (text) standIns.get(text)?.remove()
    unmount?.(element)
  }
}
