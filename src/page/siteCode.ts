// The script in the head of pages for which the site's owner or an application has code. It starts the worker long before
// the viewer is there. What the worker says until then is kept, as the page does it with its own messages.
import { attempt } from './attempt'
import type { EarlyWorker } from './globals'

// If this fails, the viewer starts the worker itself.
attempt(() => {
  const { feskVersion, publicModel } = window
  const { browserType, browserVersion } = publicModel?.deviceInfo ?? {}
  // `features/siteWorker/host` chooses the program by the same rule.
  const program = browserType === 'Chrome' && Number(browserVersion) >= 60 ? 'fesk-worker' : 'quvcode-worker'
  const folder = `/_partials/quv-fesk/${feskVersion}/node_modules/viewer-platform-worker/dist`
  const worker: EarlyWorker = new Worker(`${folder}/${program}.js`)
  worker.messageBuffer = []
  worker.messageHandler = message => worker.messageBuffer!.push(message)
  worker.addEventListener('message', worker.messageHandler)
  worker.onerror = () => delete window.precreatedFeskWorker
  window.precreatedFeskWorker = worker
})
