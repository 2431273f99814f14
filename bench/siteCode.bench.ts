// Compares a burst of changes by site code with the same changes through setters.
import { codeContexts } from '../src/features/siteWorker/context'
import { applyAll } from '../src/features/siteWorker/messages'
import type { FeskInstance } from '../src/view-model'
import { documentsOf, placesOf } from './documents'
import { type Row, race, ratio } from './measure'
import { showSite } from './site'

const COUNT = 1112
const texts = placesOf(COUNT).filter(({ text }) => text)
const CONTEXT = 'home$$1'
const channel = { sendMessage() {}, listen: () => () => {}, onFault() {} }

function open(platformModel: object): FeskInstance {
  const page = document.body.appendChild(document.createElement('div'))
  return showSite({ ...documentsOf(COUNT), platformModel }, page)
}

export async function measure(): Promise<Row[]> {
  const contexts = {
    hasPlatform: true,
    currentContexts: { [CONTEXT]: 'home' },
    contextsMap: { [CONTEXT]: ['home'] },
    contextsResetMap: {},
    quvCodeAppApi: { [CONTEXT]: channel },
  }
  const [scripted, plain] = [open(contexts), open({ contextsMap: {}, contextsResetMap: {} })]
  const codeOf = () => scripted.$read(codeContexts).byId(CONTEXT)
  while (!codeOf()?.isStarted) await new Promise(resolve => setTimeout(resolve, 10))
  const context = codeOf()!
  scripted.setIsReady(CONTEXT, true)

  let count = 0
  const time = race(10, {
    siteCode() {
      const words = `Code ${++count}`
      const messages = texts.map(({ id }) => {
        const data = { text: words }
        const message = {
          intent: 'QUV_CODE',
          type: 'quv_code_iframe_command',
          command: 'dataChanged',
          compId: id,
          data,
        }
        return { context, event: new MessageEvent('message'), message }
      })
      return () => applyAll(scripted, messages)
    },
    setters() {
      const words = `Hand ${++count}`
      return () =>
        plain.$runInBatch(() => texts.forEach(({ id }) => plain.updateDataItemField(`data-${id}`, 'text', words)))
    },
  })
  const shown = [...document.querySelectorAll(`[id="${texts.at(-1)!.id}label"]`)].map(text => text.textContent)
  if (!shown[0]?.startsWith('Code') || !shown[1]?.startsWith('Hand')) throw new Error(`The page shows ${shown}.`)
  return [
    ratio(
      `${texts.length} changes by site code in one burst, against the same by hand`,
      time.siteCode,
      time.setters,
      2,
    ),
    { what: `${texts.length} changes by site code in one burst`, value: time.siteCode, unit: 'ms' },
  ]
}
