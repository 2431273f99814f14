// What the hosting service's worker program says to the page. The stand-in worker speaks so, and tests do.

export interface Message {
  intent?: string
  type?: string
  [field: string]: unknown
}
/** Fields without a value aren't sent at all. */
const filled = (fields: object): object =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined))

type StorageArea = 'localStorage' | 'sessionStorage' | 'memoryStorage'

/** The voice of a page's worker. It names its page by the plain id: the page's own, longer ids never appear here. */
export function voiceOf(page: string) {
  const say = (intent: string, type: string, more: object = {}): Message => ({
    intent,
    type,
    contextId: page,
    ...filled(more),
  })
  /** Asks the page for something. `about` names a component, which isn't among the arguments. */
  const call = (type: string, data?: unknown, callbackId = 'call-1', about?: string): Message =>
    say('QUV_CODE_SITE_API', type, { callbackId, data, compId: about })
  const notice = (type: string, more?: object): Message => say('QUV_CODE', type, more)
  const command = (name: string, compId?: string, data?: unknown, callbackId?: string): Message =>
    notice('quv_code_iframe_command', { command: name, compId, data, callbackId })

  return {
    call,
    /** Topics belong to an application, and have their arguments elsewhere. */
    topic(appDefId: string, name: string) {
      const topicCall = (type: string, more: object = {}): Message =>
        say('QUV_CODE_SITE_API', type, { appDefId, msgData: { eventKey: `TPA_PUB_SUB_${name}`, ...more } })
      return {
        subscribe: (more?: { callbackId: string; receivePastEvents?: true }) => topicCall('subscribePubSubEvent', more),
        publish: (more?: { eventData: unknown; isPersistent?: true }) => topicCall('publishPubSubEvent', more),
        unsubscribe: () => topicCall('unsubscribePubSubEvent'),
      }
    },
    /** Changes one component. With a `callbackId`, the worker waits until the change is on the screen. */
    command,
    /** Changes many components at once: component id -> kind of change -> value. */
    batch: (data: Readonly<Record<string, object>>): Message => command('executeBatch', undefined, data),
    /** What the worker reports without waiting for an answer. */
    notice,
    ready: (): Message => notice('widget_ready'),
    console: (data?: unknown): Message => notice('console', { data }),
    /** An application offers its interface to other windows. This message has no `contextId`. */
    offer: (appDefId: string): Message => ({ intent: 'QUV_CODE', type: 'REQUEST_API', appDefId, workerId: page }),
    store: (area: StorageArea, key: string, value: unknown): Message =>
      say('BROWSER_API', 'setToStorage', { data: { type: area, key, value } }),
  }
}
/** A call in the form that applications in frames use, for a widget that has no frame of its own. */
export const frameCall = (type: string, compId: string, data?: unknown): Message => ({
  intent: 'TPA2',
  type,
  compId,
  callId: 1,
  ...filled({ data }),
})

/** The page's answer to a call. `error` only exists after a failure. */
export const answerTo = ({ type, callbackId, ...call }: Message, result: unknown, error?: string): Message => ({
  intent: 'QUV_CODE_RESPONSE',
  type,
  callbackId,
  ...('contextId' in call && { contextId: call['contextId'] }),
  result,
  ...(error && { error }),
})
