// Watches over the start of the page. Scripts that fail to load are requested once more, and without a viewer the
// visitor gets a message. This script is part of the page itself, so it always runs.
import type { StartWatch, StrictWindow } from './globals'
import { holdForms } from './heldForms'

/** Milliseconds until the message appears. A page that comes later still replaces it. */
const PATIENCE = 15_000
const ASK_AGAIN_AFTER = 1000
/** With these classes the hosting service hides what has no place yet. */
const hiding = ['prewarmup', 'hiddenTillReady', 'quv-menu-enabled']

export function watchStart(window: Window): void {
  const { document, location, earlyFaults = [] } = window
  // The server can write the message in the page's language.
  const { failed = 'This page didn’t load.', again = 'Try again' } = document.currentScript?.dataset ?? {}
  const pathNow = () => location.href.split('#')[0]
  const writtenFor = pathNow()
  let hasGivenUp = false
  /** The last file that the viewer lacked. */
  let missing: string | undefined
  const sendHeldForm = holdForms(document)

  const watch: StartWatch = {
    // The visitor may have gone back or forward before this script ran.
    isPageLeft: earlyFaults.some(({ type }) => type === 'popstate'),
    reveal() {
      for (const name of hiding) document.querySelectorAll(`.${name}`).forEach(part => part.classList.remove(name))
    },
    pageStands() {
      window.clearTimeout(timer)
      hasGivenUp = false
      watch.reveal()
      sendHeldForm()
    },
    giveUp: () =>
      whenRead(document, () => {
        if (watch.isPageLeft) return location.reload()
        hasGivenUp = true
        watch.reveal()
        showWithoutViewer(window, watch.tellVisitor)
        if (missing) startAnew(window, missing)
      }),
    tellVisitor(place) {
      const message = document.createElement('p')
      const button = document.createElement('button')
      message.setAttribute('role', 'alert')
      message.style.cssText = 'padding:20vh 10vw;font:20px sans-serif;text-align:center;color:#222;background:#fff'
      button.style.cssText = 'display:block;margin:1em auto;padding:.5em 1.5em;border:1px solid;border-radius:4px'
      button.textContent = again
      button.onclick = () => location.reload()
      message.append(failed, button)
      place.append(message)
    },
  }
  window.startWatch = watch
  // While the page is blank, or where the browser hasn't brought him back yet, a finger scrolls nothing.
  const noteScroll = () => void (watch.hasScrolled ||= window.scrollY > 0)
  for (const type of ['wheel', 'touchmove']) window.addEventListener(type, noteScroll, { passive: true })
  const timer = window.setTimeout(watch.giveUp, PATIENCE)

  window.addEventListener('popstate', () => {
    watch.isPageLeft = pathNow() !== writtenFor
    if (hasGivenUp) watch.giveUp()
  })

  // Safari also keeps a page for Back that is still loading, but what was on its way never comes, and often no event says
  // so. Firefox loads such a page anew, and Chrome goes on with it. Without a connection, he keeps what is there.
  const resume = () => (window.APP_LOADED ? window.dispatchEvent(new Event('quv-cut-off')) : location.reload())
  window.addEventListener('pageshow', ({ persisted }) => {
    if (persisted && navigator.vendor.startsWith('Apple')) whenOnline(window, resume)
  })

  // Error events of scripts don't bubble, so this listens in the capture phase.
  const hear = ({ target }: Event): void => {
    const script = target as HTMLScriptElement
    const needed = script.dataset?.['needed']
    if (needed === 'page') missing = script.src
    if (needed) window.setTimeout(whenOnline, ASK_AGAIN_AFTER, window, () => askAgain(window, script))
  }
  earlyFaults.forEach(hear)
  window.addEventListener('error', hear, true)
  window.addEventListener('quv-code-missing', ({ detail }: CustomEventInit<string>) => (missing = detail))
  resumeAfterCall(window)
}

/**
 * Whoever calls or writes to the owner stays on the page. But some browsers stop reading it, as for any other link. The
 * rest of the page is lost then, and no script that waits for its end ever runs, so the page loads anew.
 */
function resumeAfterCall(window: Window): void {
  const { document, location } = window
  const reload = () => location.reload()
  let isRead = false
  document.addEventListener('DOMContentLoaded', () => (isRead = true))
  document.addEventListener('readystatechange', () => {
    if (isRead || document.readyState !== 'complete') return
    const target = window.earlyClicks?.at(-1)?.target as Element | undefined
    if (!target?.closest('[href*=":"]:not([href^=http])')) return
    // The call has to begin first. While it lasts, many phones have no connection.
    window.setTimeout(() => {
      if (document.hidden) document.addEventListener('visibilitychange', reload)
      else reload()
    }, ASK_AGAIN_AFTER)
  })
}

const whenOnline = (window: Window, act: () => void): void =>
  navigator.onLine ? act() : window.addEventListener('online', act, { once: true })

/** Calls `act` once the whole document has been read, because the server's markup comes after this script. */
function whenRead(document: Document, act: () => void): void {
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', act)
  else act()
}

function showWithoutViewer(
  { document, isStreaming, warmupData }: Window,
  tellVisitor: StartWatch['tellVisitor'],
): void {
  const { body } = document
  // Some parts of the server's markup are hidden until this attribute is set.
  body.dataset['jsLoaded'] = ''
  const place = document.getElementById('SITE_CONTAINER') ?? body.appendChild(document.createElement('div'))
  place.id = 'SITE_CONTAINER'
  // Other elements in there can belong to somebody else.
  const isDrawn = document.getElementById('SITE_ROOT')
  // This record comes after the server's markup. Without it, the page breaks off somewhere.
  const isCutOff = isDrawn && isStreaming && !warmupData
  if ((isDrawn && !isCutOff) || place.querySelector('[role=alert]')) return
  tellVisitor(place)
  // The lost part has left its room, so the end of the page is far below.
  if (isCutOff)
    (place.lastElementChild as HTMLElement).style.cssText += ';position:fixed;inset:auto 0 0;padding:3vh 10vw;margin:0'
}

/**
 * Firefox never loads a module that has failed once, until the page itself loads anew. A page that the browser has kept
 * since before a release asks for files that are gone. Each page loads anew only once.
 */
function startAnew({ location, performance }: Window, missing: string): void {
  if (performance.navigation.type === 1) return
  fetch(missing, { cache: 'reload' }).then(
    ({ ok, status }) => (status === 404 || (ok && 'mozInnerScreenX' in window)) && location.reload(),
    () => {},
  )
}

/** Strict pages only accept script addresses from a policy. Each policy name can be used only once. */
let policy: { createScriptURL(address: string): string } | undefined

/** Requests a failed script once more. Needed scripts are marked, with "page" if the page can't start without them. */
async function askAgain({ document, trustedTypes, startWatch }: Window & StrictWindow, failed: HTMLScriptElement) {
  const { type, crossOrigin, nonce, src, dataset } = failed
  const script = document.createElement('script')
  policy ??= trustedTypes?.createPolicy('quv-page', { createScriptURL: address => address })
  Object.assign(script, { type, crossOrigin, nonce, src: policy?.createScriptURL(src) ?? src })
  if (dataset['needed'] === 'page') script.onerror = startWatch!.giveUp
  // A hotel's login page may have come in its place, and browsers can keep that for days.
  await fetch(src, { cache: 'reload' }).catch(() => {})
  document.head.append(script)
}
