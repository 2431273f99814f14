/*
 * Plays the part of site code against a test site, over the two ways it has to reach applications.
 * The first test sends four messages through a fake worker and looks at what is posted back. The
 * second calls the topic functions directly and follows which events a hearer gets before, during
 * and after it listens.
 */
import { expect, test, vi } from 'vitest'
import type { Place } from '../../frames/door'
import type { Line } from '../../frames/protocol'
import { testSite } from '../../view-model/testSite'

const line: Line = {
  intents: ['CODE'],
  answers: 'CODE_ANSWER',
  id: 'callbackId',
  fields: { compId: 'text', appDefId: 'text' },
  calls: { navigateTo: {} },
  isText: false,
  // The answer carries the value as `result` next to `isRefused`, the same fields that the
  // expected answer below has.
  write: ({ value, isRefused }) => ({ result: value, isRefused }),
  read: ({ result }) => ({ value: result, isRefused: false }),
}

test('site code asks what applications ask, for its application, but not what it answers itself', async () => {
  const site = testSite({
    rendererModel: {
      siteInfo: {},
      clientSpecMap: { 7: { applicationId: 7, appDefinitionId: 'seats', appFields: { plan: 'all' }, widgets: {} } },
    },
  })
  // A bare EventTarget is enough of a worker here: dispatched messages come in through it, and the
  // mock catches the answers.
  const worker = new EventTarget() as EventTarget & { postMessage: (message: object) => void }
  worker.postMessage = vi.fn()
  await site.$call('answerSiteCode', worker as unknown as Place, line)
  const say = (type: string, data: object): void =>
    void worker.dispatchEvent(
      new MessageEvent('message', {
        data: { intent: 'CODE', callbackId: type, type, data, compId: '', appDefId: 'seats' },
      }),
    )
  say('navigateTo', {})
  say('registerEventListener', { eventKey: 'PAGE_NAVIGATION' })
  say('getComponentInfo', {})
  say('getApplicationFields', { appDefinitionId: 'seats' })
  // Four messages bring two answers. `navigateTo` stands in `line.calls`, so `answerSiteCode`
  // takes it out of the shared calls, and registering a listener posts nothing by itself.
  await vi.waitFor(() => expect(worker.postMessage).toHaveBeenCalledTimes(2))
  expect(vi.mocked(worker.postMessage).mock.calls.map(([answer]) => answer)).toEqual([
    expect.objectContaining({ type: 'getComponentInfo' }),
    {
      intent: 'CODE_ANSWER',
      type: 'getApplicationFields',
      callbackId: 'getApplicationFields',
      result: { plan: 'all' },
      isRefused: false,
    },
  ])
})

test('site code and the frames of its application hear each other', async () => {
  const site = testSite({})
  const heard = vi.fn()
  // Told with the prefix and followed without it, this is one topic, since `placeOf` cuts the
  // prefix off. Being persistent, 3 is returned to the later follower, and `heard` isn't called
  // for it.
  await site.$call('tellTopic', 'seats', 'TPA_PUB_SUB_seat', 3, 'code', true)
  expect(await site.$call('followTopic', 'seats', 'seat', 'page', heard)).toEqual([
    { data: 3, name: 'seat', origin: 'code' },
  ])
  // Only 4 reaches `heard`: 5 belongs to another application's topic of the same name, and 6 comes
  // after leaving.
  await site.$call('tellTopic', 'seats', 'seat', 4, 'code')
  await site.$call('tellTopic', 'other', 'seat', 5, 'code')
  await site.$call('leaveTopic', 'seats', 'seat', 'page')
  await site.$call('tellTopic', 'seats', 'seat', 6, 'code')
  expect(heard.mock.calls).toEqual([[{ data: 4, name: 'seat', origin: 'code' }]])
})
