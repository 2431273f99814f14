// Draws pages in a worker thread, with a small document that is enough to write markup. It gets one page after the other,
// because the viewer's code uses the thread's globals.
import { parentPort, workerData } from 'node:worker_threads'
import { openDocument } from './document.mjs'
import { openFonts } from './fonts.mjs'

const nothing = () => {}
const observer = class {
  observe() {}
  unobserve() {}
  disconnect() {}
}

/** Creates a window for drawing. It is as wide as the designed page. */
function openWindow({ address, userAgent, records }, report) {
  const { window, document } = openDocument()
  const location = new URL(address)
  // With this interface, the viewer doesn't add elements to notice when fonts have loaded.
  document.fonts = { addEventListener: nothing }
  const own = {
    document,
    location,
    fetch,
    URL,
    URLSearchParams,
    setTimeout,
    clearTimeout,
    queueMicrotask,
    performance,
    navigator: { userAgent, language: records.rendererModel.languageCode, languages: [] },
    history: { state: null, pushState: nothing, replaceState: nothing },
    screen: { width: 1280, height: 800, availWidth: 1280, availHeight: 800 },
    innerWidth: 1280,
    innerHeight: 800,
    scrollY: 0,
    scrollX: 0,
    devicePixelRatio: 1,
    matchMedia: () => ({ matches: false, addEventListener: nothing, removeEventListener: nothing }),
    addEventListener: nothing,
    removeEventListener: nothing,
    scrollTo: nothing,
    requestAnimationFrame: nothing,
    cancelAnimationFrame: nothing,
    ResizeObserver: observer,
    MutationObserver: observer,
    IntersectionObserver: observer,
    NodeFilter: { SHOW_ELEMENT: 1, SHOW_TEXT: 4, SHOW_COMMENT: 128 },
    // The viewer's reports are passed to the host.
    postMessage: report,
    CSS: {
      escape: text =>
        String(text)
          .replace(/^(\d)/, '\\3$1 ')
          .replace(/[^\w\s\\\u0080-\uffff-]/g, '\\$&'),
      supports: () => true,
    },
    ...Object.fromEntries(['DOMParser', 'Node', 'Element', 'HTMLElement'].map(name => [name, window[name]])),
    ...records,
  }
  own.parent = own.top = own.self = own.window = own
  for (const [name, value] of Object.entries(own)) {
    if (
      name in globalThis &&
      ['fetch', 'URL', 'URLSearchParams', 'setTimeout', 'clearTimeout', 'queueMicrotask', 'performance'].includes(name)
    )
      continue
    Object.defineProperty(globalThis, name, { value, configurable: true, writable: true })
  }
  return own
}

/** The fonts by their folder. */
const fonts = new Map()
function fontsOf(folder) {
  if (!fonts.has(folder)) fonts.set(folder, openFonts(folder))
  return fonts.get(folder)
}

parentPort.on('message', async ({ id, task }) => {
  try {
    const { renderPage } = await import(workerData.code)
    const fonts = await fontsOf(task.fonts)
    const render = more => {
      // The viewer adjusts its records.
      const records = { ...structuredClone(task.records), ...more }
      const window = openWindow({ ...task, records }, report => parentPort.postMessage({ id, report }))
      return renderPage(window, { ...task.siteTags, fonts })
    }
    let rendered = await render()
    // The viewer doesn't run scripts here, but it draws a page with what they have changed.
    const runtime = task.changes?.[rendered.warmupData?.rootNavigationInfo.pageId]
    if (runtime) rendered = await render({ isStreaming: true, warmupData: { ...rendered.warmupData, runtime } })
    parentPort.postMessage({ id, rendered: JSON.stringify(rendered) })
  } catch (error) {
    parentPort.postMessage({ id, error: error?.stack ?? String(error) })
  }
})
