// What happens when scripts don't come: they are asked for once more, and without a viewer the visitor gets a message. This
// stands in the page itself: whatever fails, it is there.
import type { PageWindow, StartWatch } from './globals'

const ASK_AGAIN_AFTER = 1000

export function completeWatch(window: PageWindow): void {
  const { document, location, startWatch } = window
  const parts: Pick<StartWatch, 'askAgain' | 'showWithoutViewer' | 'tellVisitor'> = {
    askAgain: script => void window.setTimeout(askAgain, ASK_AGAIN_AFTER, window, script),
    showWithoutViewer() {
      const { body } = document
      // Some of what the server drew waits for the viewer to be seen.
      body.dataset['jsLoaded'] = ''
      const place = document.getElementById('SITE_CONTAINER') ?? body.appendChild(document.createElement('div'))
      place.id = 'SITE_CONTAINER'
      if (!place.childElementCount) parts.tellVisitor(place)
    },
    tellVisitor(place) {
      const message = document.createElement('p')
      const button = document.createElement('button')
      message.setAttribute('role', 'alert')
      message.style.cssText = 'padding:20vh 10vw;font:20px sans-serif;text-align:center;color:#222;background:#fff'
      button.style.cssText = 'display:block;margin:1em auto;padding:.5em 1.5em;border:1px solid;border-radius:4px'
      button.textContent = 'Try again'
      button.onclick = () => location.reload()
      message.append('This page didn’t load.', button)
      place.append(message)
    },
  }
  Object.assign(startWatch!, parts)
}

/** Strict pages take no plain text for the address of a script, and let each name be used once. */
let policy: { createScriptURL(address: string): string } | undefined

/** Scripts that the page needs say so: with "page" the one without which there is none. */
function askAgain({ document, trustedTypes, startWatch }: PageWindow, failed: HTMLScriptElement): void {
  const { type, crossOrigin, nonce, src, dataset } = failed
  const script = document.createElement('script')
  policy ??= trustedTypes?.createPolicy('quv-page', { createScriptURL: address => address })
  Object.assign(script, { type, crossOrigin, nonce, src: policy?.createScriptURL(src) ?? src })
  if (dataset['needed'] === 'page') script.onerror = startWatch!.giveUp
  document.head.append(script)
}
