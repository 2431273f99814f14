// The hidden worker of the application with the seats. It remembers the visitor's seat for his next visit, in the
// storage that the page keeps for the application.
import { isRecord, parseJson } from '../../../src/helpers/records'
import { page, type Seat } from './frame'

/** Sends a command to the page's storage, and resolves with the answer, or with nothing if the page refuses. */
type Ask = (command: string, ...given: unknown[]) => Promise<unknown>

const openStorage = (): Promise<Ask> =>
  new Promise(resolve => {
    const { port1: port, port2 } = new MessageChannel()
    const answers = new Map<string, (answer: unknown) => void>()
    let count = 0
    const ask: Ask = (command, ...given) =>
      new Promise(answered => {
        const id = String(++count)
        answers.set(id, answered)
        port.postMessage(`${id}|memory|${command}|${JSON.stringify({ data: given })}`)
      })
    port.onmessage = ({ data }: MessageEvent<string>) => {
      if (data === 'connection_success') return resolve(ask)
      const [, id = '', status, rest] = /^(.*?)\|(.*?)\|(.*)$/s.exec(data) ?? []
      const answer = status === 'reject' ? undefined : parseJson(rest)
      answers.get(id)?.(isRecord(answer) ? answer['data'] : undefined)
    }
    parent.postMessage('req_con|storage-bridge', '*', [port2])
  })

const ask = await openStorage()
const seat = (await ask('getItem', 'seat')) as Seat | undefined
if (seat) page.publish('seat', seat, true)
page.subscribe('seat', ({ data }) => void ask('setItem', 'seat', data, { category: 'functional' }))
page.tell('applicationLoaded')
