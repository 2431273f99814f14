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

const putByScripts = new WeakSet<Element>()
/** Whether a script has put this element beside itself, and its service has yet to fill it, as with many forms. */
export const isToBeFilled = (element: Element): boolean => putByScripts.has(element) && !element.hasChildNodes()

/** Scripts from parsed markup don't run, so new elements replace them: one after the other, since each may need others. */
export async function runScripts(elements: readonly Element[]): Promise<void> {
  const scripts = elements.flatMap(element =>
    element.localName === 'script' ? [element] : [...element.querySelectorAll('script')],
  )
  const late = new EventTarget()
  /** They run whenever they arrive. */
  const asides: { script: HTMLScriptElement; loaded: Promise<void> }[] = []
  for (const old of scripts) {
    // The visitor may have left the page with this script.
    if (!old.isConnected) continue
    const script = copyOf(old, old.textContent)
    const place = old.parentElement!
    const before = new Set([...place.children, script])
    const loaded = willLoad(script) && whenLoaded(script)
    if (loaded && script.hasAttribute('async')) asides.push({ script, loaded })
    const heard = hear(script, late)
    start(old, script)
    heard.stopStart()
    if (loaded && !script.hasAttribute('async')) await loaded
    const markup = heard.end()
    for (const element of place.children) if (!before.has(element)) putByScripts.add(element)
    if (markup) await runScripts(addWritten(script, markup))
  }
  late.dispatchEvent(new Event('DOMContentLoaded'))
  // As on a new page, "load" also waits for these: badges and calendars are started by it. The visitor may have left then.
  void Promise.all(asides.map(({ loaded }) => loaded)).then(() => {
    if (!asides.length || asides.some(({ script }) => script.isConnected)) late.dispatchEvent(new Event('load'))
  })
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
  const noticeRefusal = (event: ErrorEvent): void => {
    if (!(event.error instanceof SyntaxError) || !/declar|duplicate/i.test(event.message)) return
    isRefused = true
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('error', noticeRefusal, true)
  old.replaceWith(script)
  window.removeEventListener('error', noticeRefusal, true)
  if (!isRefused) return
  // The page keeps the script as the owner wrote it, by which it is found again.
  const again = copyOf(script, `{\n${script.textContent}\n}`)
  script.after(again)
  again.remove()
}

const plainTypes = /^((text|application)\/(x-)?(java|ecma)script)?$/i
/** Scripts of other types may never load. */
const willLoad = (script: HTMLScriptElement): boolean =>
  script.hasAttribute('src') && !script.noModule && plainTypes.test(script.type)

const whenLoaded = (script: HTMLScriptElement): Promise<void> =>
  new Promise(resolve => {
    for (const type of ['load', 'error']) script.addEventListener(type, () => resolve(), { once: true })
  })

function isOver(type: string): boolean {
  const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const ends = { DOMContentLoaded: start?.domContentLoadedEventEnd, load: start?.loadEventEnd }
  return Boolean(own(ends, type))
}

/**
 * Takes what a script writes with `document.write`, and its listeners for the end of loading. On a page that has loaded,
 * the browser would ignore both, or replace the whole page.
 */
function hear(script: HTMLScriptElement, late: EventTarget) {
  const document = script.ownerDocument
  let isStarting = true
  let markup = ''
  // Scripts with an address run later, among those of others. The visitor may have left their page by then.
  const isRunning = (): boolean => isStarting || (script.isConnected && document.currentScript === script)
  const writing = (usual: Document['write']) =>
    function (this: Document, ...texts: string[]): void {
      if (isRunning()) markup += texts.join('')
      else usual.apply(this, texts)
    }
  const listening = (target: Document | Window) => (usual: EventTarget['addEventListener']) =>
    function (this: EventTarget | undefined, ...given: Parameters<EventTarget['addEventListener']>): void {
      const [type, listener] = given
      const on = this ?? target
      if (on !== target || !isRunning() || !isOver(type)) return usual.apply(on, given)
      late.addEventListener(type, typeof listener === 'function' ? event => listener.call(target, event) : listener)
    }
  const { onload } = window
  const undo = [
    replace(document, 'write', writing),
    replace(document, 'writeln', writing),
    replace(document, 'addEventListener', listening(document)),
    replace(window, 'addEventListener', listening(window)),
  ]
  return {
    stopStart: () => void (isStarting = false),
    /** Returns what the script has written. */
    end(): string {
      for (const restore of undo) restore()
      if (isOver('load') && window.onload !== onload) late.addEventListener('load', event => window.onload?.(event))
      return markup
    },
  }
}

/** Returns the function that restores the usual one. */
function replace(target: any, name: string, make: (usual: any) => unknown): () => void {
  const before = Object.getOwnPropertyDescriptor(target, name)
  const replaced = make(target[name])
  target[name] = replaced
  return () => {
    // Others have put theirs around it, and go on calling it.
    if (target[name] !== replaced) return
    if (before) Object.defineProperty(target, name, before)
    else Reflect.deleteProperty(target, name)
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
