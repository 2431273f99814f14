// Reads the owner's markup that comes after the page has loaded, and runs its scripts as the browser does on a new page.
import { trustedMarkup } from '../../helpers/markup/trustedMarkup'
import { own } from '../../helpers/records'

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
  const late = new EventTarget()
  for (const old of scripts) {
    // The visitor may have left the page with this script.
    if (!old.isConnected) continue
    const script = copyOf(old, old.textContent)
    const loaded = isAwaited(script) && whenLoaded(script)
    const markup = writtenDuring(old.ownerDocument, () => hearLate(late, () => start(old, script)))
    if (markup) await runScripts(addWritten(script, markup))
    if (loaded) await loaded
  }
  for (const type of startEvents) late.dispatchEvent(new Event(type))
}

function copyOf(old: Element, text: string): HTMLScriptElement {
  const script = old.ownerDocument.createElement('script')
  for (const { name, value } of old.attributes) script.setAttribute(name, value)
  // An empty text would make it another element than the owner's, so nobody would remove it with its page.
  if (text) script.append(text)
  return script
}

/**
 * What a script declares with `const` is still there from an earlier visit to its page, so the browser refuses to run it
 * again. In a block, the same names can be declared anew.
 */
function start(old: Element, script: HTMLScriptElement): void {
  let isRefused = false
  const hear = (event: ErrorEvent): void => {
    if (!(event.error instanceof SyntaxError) || !/declar|duplicate/i.test(event.message)) return
    isRefused = true
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('error', hear, true)
  old.replaceWith(script)
  window.removeEventListener('error', hear, true)
  if (!isRefused) return
  // The page keeps the script as the owner wrote it, by which it is found again.
  const again = copyOf(script, `{\n${script.textContent}\n}`)
  script.after(again)
  again.remove()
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
  replacedDuring(document, { write, writeln: write }, run)
  return markup
}

const startEvents = ['DOMContentLoaded', 'load'] as const
/** Many scripts begin once the page has loaded. After that, the browser would never call them. */
function hearLate(late: EventTarget, run: () => void): void {
  const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const isOver = { DOMContentLoaded: start?.domContentLoadedEventEnd, load: start?.loadEventEnd }
  const hearing = (target: Document | Window) => ({
    addEventListener(...[type, listener, options]: Parameters<EventTarget['addEventListener']>): void {
      if (!own(isOver, type)) return EventTarget.prototype.addEventListener.call(target, type, listener, options)
      late.addEventListener(type, typeof listener === 'function' ? event => listener.call(target, event) : listener)
    },
  })
  const { onload } = window
  replacedDuring(document, hearing(document), () => replacedDuring(window, hearing(window), run))
  if (isOver.load && window.onload !== onload) late.addEventListener('load', event => window.onload?.(event))
}

function replacedDuring(target: object, functions: object, run: () => void): void {
  const before = Object.keys(functions).map(name => [name, Object.getOwnPropertyDescriptor(target, name)] as const)
  Object.assign(target, functions)
  try {
    run()
  } finally {
    for (const [name, own] of before) {
      if (own) Object.defineProperty(target, name, own)
      else Reflect.deleteProperty(target, name)
    }
  }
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
