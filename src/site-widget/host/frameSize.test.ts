/*
 * Checks how a state of the chat becomes a frame size, and when that size is sent to the page.
 * `wantedSize` depends on its argument alone, so a table of states is enough for it.
 * `createFrameSize` works with timers, so its tests run on a fake clock and pass in a `resize` of
 * their own, which either notes the heights or never settles.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ChatState, initialState } from '../store/state'
import type { Size } from './bridge'
import { createFrameSize, wantedSize } from './frameSize'

const shown: ChatState = {
  ...initialState,
  chatOnPage: true,
  visibilitySettings: { publicVisibility: true, chatOnboarded: true },
}
const phone = { deviceType: 'mobile', isResponsive: true }

test.each<[claim: string, state: Partial<ChatState>, size: unknown]>([
  ['closed, it is a bar', {}, [376, 70]],
  ['or a round button', { editorSettingsLayout: { collapsedAsRounded: true } }, [100, 90]],
  ['a card needs room above it', { isNotificationShown: true }, [376, 310]],
  ['open', { widgetExpanded: true }, [376, 549]],
  [
    'a card of another conversation stands above the open chat',
    { widgetExpanded: true, isNotificationShown: true },
    [376, 647],
  ],
  ['on phones it fills the window', { ...phone, widgetExpanded: true }, ['100%', '100%']],
  ['and is round when closed', phone, [100, 90]],
  ['on other phones the page decides', { deviceType: 'mobile', widgetExpanded: true }, undefined],
  ['on pages without chat it covers nothing, even if it was open', { chatOnPage: false, widgetExpanded: true }, [0, 0]],
])('%s', (_, state, size) => {
  const wanted = wantedSize({ ...shown, ...state })
  // Where the page decides, `wanted` is `undefined` and goes through as it is, so that row expects
  // no pair.
  expect(wanted && [wanted.width, wanted.height]).toEqual(size)
})

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a frame shrinks when the chat has closed, but not if it has opened again', async () => {
  const heights: unknown[] = []
  const frame = createFrameSize(async ({ height }: Size) => void heights.push(height))
  const open = { ...shown, widgetExpanded: true }
  await frame.fit(open)
  void frame.fit(shown, 'afterClosing')
  vi.advanceTimersByTime(300)
  // Comes 300 ms into the wait of 600, so `fit` clears the waiting timer. The size is also the
  // last one sent, so `resize` isn't called a second time and 549 stays alone in the list.
  await frame.fit(open)
  vi.advanceTimersByTime(1000)
  expect(heights).toEqual([549])
  void frame.fit(shown, 'afterClosing')
  vi.advanceTimersByTime(1000)
  expect(heights).toEqual([549, 70])
})

test('a page that answers no call holds nothing up', async () => {
  const frame = createFrameSize(() => new Promise(() => {}))
  const isDone = vi.fn()
  void frame.fit(shown).then(isDone)
  // One millisecond past the patience of 1000. The async variant lets promise callbacks run as
  // well; `isDone` hangs on one.
  await vi.advanceTimersByTimeAsync(1001)
  expect(isDone).toHaveBeenCalled()
})
