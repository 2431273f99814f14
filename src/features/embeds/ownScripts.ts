// Reads the owner's markup that comes after the page has loaded, and runs its scripts as the browser does on a new page.
import { trustedMarkup } from '../../helpers/markup/trustedMarkup'

export function nodesOf(document: Document, markup: string): DocumentFragment {
  const template = document.createElement('template')
  template.innerHTML = trustedMarkup(markup)
  // A template has no scripts, so it takes what is for browsers without them as elements. A pixel there would count twice.
  for (const spare of template.content.querySelectorAll('noscript')) spare.textContent = spare.innerHTML
  return document.importNode(template.content, true)
}

/** Scripts from parsed markup don't run, so new elements replace them: one after the other, since each may need others. */
export async function runScripts(elements: readonly Element[]): Promise<void> {
  const scripts = elements.flatMap(element =>
    element.localName === 'script' ? [element] : [...element.querySelectorAll('script')],
  )
  for (const old of scripts) {
    // The visitor may have left the page with this script.
    if (!old.isConnected) continue
    const script = old.ownerDocument.createElement('script')
    for (const { name, value } of old.attributes) script.setAttribute(name, value)
    script.append(old.textContent)
    const loaded = isAwaited(script) && whenLoaded(script)
    const markup = writtenDuring(old.ownerDocument, () => old.replaceWith(script))
    if (markup) await runScripts(addWritten(script, markup))
    if (loaded) await loaded
  }
}

const plainTypes = /^((text|application)\/(x-)?(java|ecma)script)?$/i
/** Scripts of other types may never load. */
const isAwaited = (script: HTMLScriptElement): boolean =>
  script.hasAttribute('src') && !script.hasAttribute('async') && !script.noModule && plainTypes.test(script.type)

const whenLoaded = (script: HTMLScriptElement): Promise<void> =>
  new Promise(resolve => {
    for (const type of ['load', 'error']) script.addEventListener(type, () => resolve(), { once: true })
  })

/** What a script writes with `document.write`. On a page that has loaded, this would replace the whole page. */
function writtenDuring(document: Document, run: () => void): string {
  let markup = ''
  const write = (...texts: string[]): void => void (markup += texts.join(''))
  const before = Object.getOwnPropertyDescriptors(document)
  Object.assign(document, { write, writeln: write })
  try {
    run()
  } finally {
    for (const name of ['write', 'writeln'] as const) {
      const own = before[name]
      if (own) Object.defineProperty(document, name, own)
      else Reflect.deleteProperty(document, name)
    }
  }
  return markup
}

const writtenBy = new WeakMap<Element, ChildNode[]>()
function addWritten(script: Element, markup: string): Element[] {
  const nodes = [...nodesOf(script.ownerDocument, markup).childNodes]
  writtenBy.set(script, nodes)
  script.after(...nodes)
  return nodes.filter(node => node instanceof Element)
}

export function removeWithWritten(element: Element): void {
  for (const node of writtenBy.get(element) ?? []) node.remove()
  element.remove()
}
