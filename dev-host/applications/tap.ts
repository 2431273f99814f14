// Runs in the page of each application. While "/applications" shows the site, it tells that page what arrives here, and
// calls the site for it.
import { queryOf } from '../../src/helpers/addresses/address'

/** To "/applications": what has arrived in an application's frame. */
export interface Heard {
  heard: string
  compId: string
}
/** From "/applications": a call to make. */
export interface Say {
  say: { type: string; data: unknown; callId: string }
}

const compId = queryOf(location.search)['viewerCompId'] ?? ''
const { top, parent } = window
if (top && top !== parent) {
  addEventListener('message', ({ source, data }: MessageEvent<string | Say>) => {
    if (source === parent) top.postMessage({ heard: String(data), compId } satisfies Heard, '*')
    else if (source === top && typeof data === 'object')
      parent.postMessage(
        JSON.stringify({ intent: 'TPA2', compId, version: '1.50.0', namespace: 'Quv', ...data.say }),
        '*',
      )
  })
  top.postMessage({ heard: '{}', compId } satisfies Heard, '*')
}
