// Storage that belongs to the page around the frame. Each command is a line of text on a message port.
import { listen, tell } from '../../frames/door'
import { newId } from '../../helpers/newId'
import { isRecord, parseJson } from '../../helpers/records'

/** How the page refuses. Whoever gets one of these can compare it. */
export const storageErrors = {
  NOT_FOUND: new Error('Key was not found in storage'),
  SERVER_ERROR: new Error('Failed to perform operarion on server'),
  LOCAL_STORAGE_UNSUPPORTED: new Error('LocalStorage is not supported'),
  COOKIE_CONSENT_DISALLOWED: new Error(
    'The item cannot be set because the user has not approved the category it belongs to',
  ),
}
/**
 * A known message gives the shared object itself, not a copy, so `===` works: the visit count
 * tells a missing record from other failures that way. An unknown message becomes a new error with
 * the same text.
 */
const toError = (message: string): Error =>
  Object.values(storageErrors).find(error => error.message === message) ?? new Error(message)

const categories = ['essential', 'functional', 'analytics', 'advertising'] as const
interface Options {
  namespace: string
  category?: (typeof categories)[number]
}

const CONNECTION_MAX_TIMEOUT = 7000
const MESSAGE_MAX_TIMEOUT = 8000

type Send = (payload: string) => Promise<string>

const expired = (milliseconds: number): Error => new Error(`max timeout of ${milliseconds}ms exceeded`)

/** Hands one end of a channel to the page. If the page knows it, commands can be sent. */
function openHostChannel(parent: Window): Promise<Send> {
  const { port1, port2 } = new MessageChannel()
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      port1.close()
      reject(expired(CONNECTION_MAX_TIMEOUT))
    }, CONNECTION_MAX_TIMEOUT)
    // The first message decides, whatever it is: only the exact text `connection_success` opens
    // the channel. Listening starts before `port2` is handed over, so the answer finds a listener.
    const end = listen(port1, ({ data }) => {
      end()
      clearTimeout(timer)
      if (data === 'connection_success') resolve(payload => send(port1, payload))
      else reject(new Error('connection could not establise'))
      return true
    })
    tell(parent, 'req_con|storage-bridge', '*', [port2])
  })
}

function send(port: MessagePort, payload: string): Promise<string> {
  // All commands share one port, and answers may come in another order. The id at the start of the
  // line ties an answer to its command.
  const id = newId()
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      end()
      reject(expired(MESSAGE_MAX_TIMEOUT))
    }, MESSAGE_MAX_TIMEOUT)
    const end = listen(port, ({ data }) => {
      const [answered, rest] = split(String(data))
      // The answer to another command. This one goes on listening, and its timer keeps running.
      if (answered !== id) return false
      end()
      clearTimeout(timer)
      resolve(rest)
      return true
    })
    tell(port, `${id}|${payload}`)
  })
}

/** The text before the first "|", and the rest. */
const split = (text: string): [string, string] => {
  const place = text.indexOf('|')
  // Cuts at the first bar only, so bars in the data survive: `resolve|{"data":"a|b"}` gives
  // `resolve` and `{"data":"a|b"}`. Without a bar, the whole text is the rest.
  return place < 0 ? ['', text] : [text.slice(0, place), text.slice(place + 1)]
}

/** `token` names the frame's component. The page keeps the records of each application apart. */
export function createStorageBridge(parent: Window, token: string) {
  // Opened by the first command and then shared. It holds the promise, not the result, so commands
  // that come during the connecting wait for the same channel instead of opening more.
  let channel: Promise<Send> | undefined
  async function command(name: string, values: readonly unknown[], { namespace, category }: Options): Promise<unknown> {
    // Wrong options are refused before a channel is opened or anything is sent.
    if (!namespace) throw new Error('namespace is required')
    if (category && !categories.includes(category))
      throw new Error(`category must be one of ${categories.map(known => `'${known}'`).join(', ')}`)
    // After a failure the field is emptied, so the next command tries to connect again. Those
    // already waiting all get the error.
    channel ??= openHostChannel(parent).catch(error => {
      channel = undefined
      throw error
    })
    const options = { namespace, ...(category && { category }) }
    // With the token `comp-1`, setting `key` to `x|y` gives
    // `comp-1|setItem|{"data":["key","x|y",{"namespace":"quv"}]}`. The options come last in the
    // list, and `send` puts the id in front.
    const line = `${token}|${name}|${JSON.stringify({ data: [...values, options] })}`
    // The two waits have separate limits, 7000 ms for the channel and 8000 for the answer, so a
    // first command can take almost 15 seconds to fail.
    const [status, rest] = split(await (await channel)(line))
    if (status === 'reject') throw toError(rest)
    const answer = parseJson(rest)
    if (!isRecord(answer)) throw new Error(`The page has answered "${name}" with no record.`)
    return answer['data']
  }
  return {
    setItem: (key: string, value: unknown, options: Options) => command('setItem', [key, value], options),
    getItem: (key: string, options: Options) => command('getItem', [key], options),
    removeItem: (key: string, options: Options) => command('removeItem', [key], options),
    getAllItems: (options: Options) => command('getAllItems', [], options),
  }
}
export type StorageBridge = ReturnType<typeof createStorageBridge>
