/*
 * Checks how messages pass between site code and the frames of components, in both directions, and
 * how a share button's frame reports its size. The page is a bare event target with one findable
 * component, and messages are dispatched on it as a browser would. What arrives is read from the
 * mocked postMessage or from the site's model. Tests in which a frame speaks must first wait for
 * the late part, since its listener hears nothing sent earlier.
 */
import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'

const BUTTON = 'wysiwyg.viewer.components.VKShareButton'
function pageWith(more = {}) {
  const page = new EventTarget() as EventTarget & { document: unknown }
  const frame = { postMessage: vi.fn() }
  const found = { contentWindow: frame }
  const inside = { querySelector: () => found, querySelectorAll: () => [found] }
  // Only "share" can be found in the document. The component "markup" is therefore known by
  // nothing but the window that a test hands over.
  page.document = { getElementById: (id: string) => (id === 'share' ? inside : null) }
  const site = testSite({ getWindowObject: () => page, ...more })
  // Listeners run during the dispatch, so what they do at once can be checked right after this
  // call. The source decides whose message it is; by default, it is the frame inside "share".
  const say = (data: unknown, source: unknown = frame): void =>
    void page.dispatchEvent(Object.assign(new Event('message'), { data, source, origin: 'https://any.example' }))
  return { site, frame, say }
}
const ready = (site: ReturnType<typeof testSite>) =>
  vi.waitFor(() => expect(site.$model.parts['HtmlComponentAspect']).toBeDefined())

test('messages of site code wait for the frame, and come in their order', async () => {
  const { site, frame } = pageWith()
  for (const message of [1, 2]) await site.$call('postMessageToHtmlComponent', 'markup', message)
  expect(frame.postMessage).not.toHaveBeenCalled()
  // Naming the window sends the two waiting messages at once. The third then finds a window and
  // goes out directly, behind them.
  await site.$call('setHtmlComponentWindow', 'markup', frame as never)
  await site.$call('postMessageToHtmlComponent', 'markup', 3)
  expect(frame.postMessage.mock.calls.map(([message]) => message)).toEqual([1, 2, 3])
})

test('messages of the frame wait for the code that hears them, but not more than a hundred', async () => {
  const { site, frame, say } = pageWith({ nodes: { markup: {} } })
  await site.$call('setHtmlComponentWindow', 'markup', frame as never)
  await ready(site)
  // The limit is 100. The 101st message makes the list too long, and the oldest, 1, is dropped,
  // which leaves 2 to 101.
  for (let count = 1; count <= 101; count++) say(count)
  // Its source is no known window and its text is no size report, so it must not turn up among the
  // messages heard.
  say('from a stranger', {})
  const heard = (): unknown[] =>
    Object.values(site.$model.BehaviorsAspect.behaviorsToExecute).map(({ event }) => (event as MessageEvent).data)
  expect(heard()).toEqual([])
  const hearer = { name: 'onMessage', type: 'quvCode', targetId: 'code' }
  site.pushRuntimeEvent('behaviors_data', 'markup', {
    action: { name: 'message', sourceId: 'markup' },
    behavior: hearer,
  })
  await vi.waitFor(() => expect(heard()).toEqual(Array.from({ length: 100 }, (_, index) => index + 2)))
})

test('a frame that starts after its component has named it has a new window, and both sides still hear each other', async () => {
  const { site, frame, say } = pageWith({ nodes: { share: {} } })
  // The first window counts as closed, so the next message makes the code look for the iframe
  // inside "share" and use its window instead.
  await site.$call('setHtmlComponentWindow', 'share', { postMessage: vi.fn(), closed: true } as never)
  await ready(site)
  await site.$call('postMessageToHtmlComponent', 'share', 'hello')
  expect(frame.postMessage.mock.calls).toEqual([['hello', '*']])
  say('and back')
  const action = { name: 'message', sourceId: 'share' }
  site.pushRuntimeEvent('behaviors_data', 'share', {
    action,
    behavior: { name: 'onMessage', type: 'quvCode', targetId: 'code' },
  })
  await vi.waitFor(() => expect(Object.keys(site.$model.BehaviorsAspect.behaviorsToExecute)).toHaveLength(1))
})

test.each([
  ['its size', { id: 'share', width: 120 }, { share: { id: 'share', width: 120 } }],
  ['no width', { id: 'share' }, {}],
  ['the size of another component', { id: 'other', width: 120 }, {}],
])('a share button’s frame tells %s', async (_, message, expected) => {
  // The type ends with ".VKShareButton", which is enough for the late part to be wanted. No window
  // is registered here, so the message is taken as a possible size report.
  const { site, say } = pageWith({ types: [BUTTON], nodes: { share: { componentType: BUTTON } } })
  await ready(site)
  say(JSON.stringify(message))
  expect(site.$model.vkShareAspect.sizes).toEqual(expected)
})
