/*
 * Plays the embedding page with a fake window and checks who gets a port. Requests are sent as
 * message events, and whatever the site posts back lands in one list, ports after their message. A
 * real MessageChannel then shows that both ends belong together.
 */
import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { channelFor, parentCalls } from './parentChannel'

/** The site's window in a frame, and the page around it. */
function framed() {
  const told: unknown[] = []
  const parent = { postMessage: (message: unknown, _: string, ports: MessagePort[]) => told.push(message, ...ports) }
  const window = Object.assign(new EventTarget(), { parent, closed: false })
  // The source can be replaced, to imitate a message from a window that isn't the parent.
  const ask = (origin: string, source: unknown = parent): void => {
    const call = { intent: 'DORVO_APPLICATION_CHANNEL_MESSAGE', type: 'openMessageChannel', callbackId: 1 }
    const data = { ...call, appDefinitionId: 'shop' }
    window.dispatchEvent(Object.assign(new Event('message'), { source, origin, data }))
  }
  return { window, told, ask }
}

test('the page around the site and its code get the ends of one channel, if that page may speak', async () => {
  const { window, told, ask } = framed()
  const site = testSite({
    getWindowObject: () => window,
    serviceTopology: { baseDomain: 'quv.example', scriptsLocationMap: {} },
  })
  site.$startEffects([parentCalls])
  ask('https://evil.example')
  // This host ends with "quv.example" but not with ".quv.example", so it is no subdomain and gets
  // no answer.
  ask('https://evilquv.example')
  ask('https://editor.quv.example', {})
  const ofCode = channelFor(site, 'shop', 'code')!
  ask('https://editor.quv.example')
  await new Promise(resolve => setTimeout(resolve))
  // The list must hold one message and one port. Anything in more would mean that one of the first
  // three requests was answered.
  const [answer, ofParent, ...more] = told as [object, MessagePort]
  expect([answer, more]).toEqual([
    expect.objectContaining({ type: 'openMessageChannel', appDefinitionId: 'shop', error: null }),
    [],
  ])

  const heard = new Promise(resolve => (ofCode.onmessage = ({ data }) => resolve(data)))
  ofParent.postMessage('hello')
  expect(await heard).toBe('hello')
  ofCode.close()
})

test('a site that is in no frame has no such channel', () => {
  expect(channelFor(testSite({}), 'shop', 'code')).toBeUndefined()
})
