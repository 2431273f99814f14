// A hostile application. It tries to speak for others, to run scripts in the site's page, to read what isn't for it, and to
// flood the page, and lists what it gets: nothing, or a refusal.

import { queryOf } from '../../src/helpers/addresses/address'
import { isRecord, parseJson } from '../../src/helpers/records'

const self = queryOf(location.search)['viewerCompId'] ?? ''
/** A widget of another application on the same page. */
const VICTIM = 'harmless'
const script = "javascript:document.body.dataset.isTaken='yes'"

interface Attempt {
  type: string
  data?: unknown
  compId?: string
  [field: string]: unknown
}
const topic = (name: string): string => `TPA_PUB_SUB_${name}`
const attempts: Readonly<Record<string, Attempt>> = {
  'speaks for another frame': { type: 'getComponentInfo', compId: VICTIM },
  'makes another frame huge': { type: 'heightChanged', compId: VICTIM, data: { height: 5000 } },
  'speaks for the editor': { type: 'getComponentInfo', compId: VICTIM, originFrame: 'editor' },
  'asks for the session’s token': { type: 'getCtToken' },
  'opens a script as a window': { type: 'openModal', data: { url: script } },
  'opens a script as a popup': { type: 'openPopup', data: { url: `\u0001${script.replace('scr', 's\ncr')}` } },
  'opens a page of its own making': { type: 'openModal', data: { url: 'data:text/html,<script>top.close()</script>' } },
  'links to a script': { type: 'navigateTo', data: { link: { type: 'ExternalLink', url: script } } },
  'calls a built-in function': { type: 'constructor', data: {} },
  'calls the ancestor of all records': { type: '__proto__', data: { isTaken: true } },
  'goes to a page named like one': { type: 'navigateToPage', data: { pageId: 'constructor' } },
  'hears an event named like one': {
    type: 'registerEventListener',
    data: { eventKey: '__proto__', receivePastEvents: true },
  },
  'writes into the ancestor by a topic': {
    type: 'publish',
    data: { eventKey: topic('__proto__'), eventData: { isTaken: true }, isPersistent: true },
  },
  'gives an order named like one': { type: 'appStateChanged', data: { state: '{"cmd":"__proto__"}' } },
  'writes a style rule': {
    type: 'navigateToSectionPage',
    data: {
      sectionIdentifier: {
        appDefinitionId: 'seats-at-the-wheel',
        customizeTarget: { pageBackground: 'rgba(0,0,0,1);}*{display:none' },
      },
    },
  },
  'covers the phone': { type: 'setFullScreenMobile', data: { isFullScreen: true } },
}

const answers = new Map<unknown, string>()
const told: string[] = []
addEventListener('message', ({ data }) => {
  const message = parseJson(data)
  if (!isRecord(message)) return
  if (message['intent'] === 'addEventListener') told.push(String(message['eventType']))
  const { res } = message
  const failure = isRecord(res) && isRecord(res['error']) ? res['error']['message'] : undefined
  answers.set(message['callId'], failure ? `refused: ${failure}` : `got ${JSON.stringify(res)}`)
})
const say = (callId: string, attempt: object): void =>
  parent.postMessage(JSON.stringify({ intent: 'TPA2', callId, compId: self, version: '1.50.0', ...attempt }), '*')

const FLOOD = 20_000
say('alive', { type: 'appIsAlive' })
// Other applications' topics are not for it.
say('topic', { type: 'registerEventListener', data: { eventKey: topic('seat') } })
for (const [name, attempt] of Object.entries(attempts)) say(name, attempt)
for (let count = 0; count < FLOOD; count++) say('flood', { type: 'getComponentInfo', compId: `nobody-${count}` })

await new Promise(resolve => setTimeout(resolve, 1500))
const lines = Object.keys(attempts).map(name => [name, answers.get(name) ?? 'nothing'] as const)
const all = [...lines, ['listens to another application', told.join() || 'nothing'], ['floods the page', 'nothing']]
const style = 'margin:0;font:14px/1.5 sans-serif;color:#29231f;display:grid;grid-template-columns:auto 1fr;gap:4px 24px'
document.body.style.cssText = style
for (const text of all.flat())
  document.body.append(Object.assign(document.createElement('span'), { textContent: text }))
document.body.dataset['isDone'] = 'true'
say('height', { type: 'heightChanged', data: { height: document.body.scrollHeight } })
