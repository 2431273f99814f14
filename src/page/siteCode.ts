// The script in the head of pages for which the site's owner or an application has code. It starts the worker long before
// the viewer is there. What the worker says until then is kept, as the page does it with its own messages.
import { attempt } from './attempt'
import type { BeforeCode, EarlyAct, EarlyWorker } from './globals'

// If this fails, the viewer starts the worker itself.
attempt(() => {
  const { feskVersion, publicModel } = window
  const { browserType, browserVersion } = publicModel?.deviceInfo ?? {}
  // The viewer only takes a worker with the program that it would choose itself: see `features/siteWorker/host`.
  const name = browserType === 'Chrome' && Number(browserVersion) >= 60 ? 'fesk-worker' : 'quvcode-worker'
  const program = `/_partials/quv-fesk/${feskVersion}/node_modules/viewer-platform-worker/dist/${name}.js`
  const worker: EarlyWorker = new Worker(program)
  worker.program = program
  worker.messageBuffer = []
  worker.messageHandler = message => worker.messageBuffer!.push(message)
  worker.addEventListener('message', worker.messageHandler)
  worker.onerror = () => delete window.precreatedFeskWorker
  window.precreatedFeskWorker = worker
})

// Until the code has made its first changes, it answers nobody: see `features/siteWorker/firstChanges.ts`.
attempt(() => {
  const acts: EarlyAct[] = []
  const hear = (act: Event) => acts.push(Object.assign(act, { around: act.composedPath() }))
  const early: BeforeCode = { acts, hear, scrollY: window.history.state?.latestScrollY }
  window.beforeCode = early
  for (const type of ['click', 'keydown', 'input', 'change']) window.addEventListener(type, hear, true)
  const stay = () => delete early.scrollY
  for (const type of ['pointerdown', 'wheel', 'keydown'])
    window.addEventListener(type, stay, { capture: true, once: true, passive: true })
})
