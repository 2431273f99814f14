// Watches over the start of the page. Whatever becomes of the viewer's code, nobody sits before an empty window.
import type { PageWindow, StartWatch } from './globals'
import { whenRead } from './quietly'

/** How long a window may stay empty. A page that comes later still takes its place. */
const PATIENCE = 15_000

export function watchStart(window: PageWindow): void {
  const { document, location } = window
  const pathNow = () => location.href.split('#')[0]
  const writtenFor = pathNow()
  let hasGivenUp = false

  // What it does then comes with the page's body.
  const watch = {
    isPageLeft: false,
    pageStands() {
      window.clearTimeout(timer)
      hasGivenUp = false
    },
    giveUp: () =>
      whenRead(document, () => {
        if (watch.isPageLeft) return location.reload()
        hasGivenUp = true
        watch.showWithoutViewer()
      }),
  } as StartWatch
  window.startWatch = watch
  const timer = window.setTimeout(watch.giveUp, PATIENCE)

  // Back and forward lead to another page before anybody else listens.
  window.addEventListener('popstate', () => {
    watch.isPageLeft = pathNow() !== writtenFor
    if (hasGivenUp) watch.giveUp()
  })

  // A script tells of its failure, and of that of its parts, on the way down to itself: this event doesn't climb.
  window.addEventListener('error', ({ target }) => {
    const script = target as HTMLScriptElement
    if (script.dataset?.['needed']) whenRead(document, () => watch.askAgain(script))
  }, true)
}
