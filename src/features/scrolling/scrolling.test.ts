/*
 * Checks that an event which arrives while the site is held changes nothing until the hold is
 * released, and that its value is stored afterwards. The fake window runs a requested frame at
 * once, so a scroll gets as far as its wait within `emit`.
 */
import { expect, test, vi } from 'vitest'
import { createEventsManager } from '../../model-runtime'
import { testSite } from '../../view-model/testSite'
import { pageLayout } from '../pageLayout'
import { scrolling } from '.'

test.each([
  ['scrolling', 'windowScroll', 'WindowScrollAspect.position.y', 40],
  ['a font that arrives', 'fontLoad', 'LayoutAspect.fontLoaded', true],
])('%s leaves the adoption of the markup its small tasks, and counts after it', async (_, event, path, expected) => {
  const document = { body: {}, documentElement: { style: { getPropertyValue: () => '' } } }
  const window = { scrollX: 0, scrollY: 40, document, requestAnimationFrame: (act: () => void) => act() }
  const site = testSite({})
  const eventsManager = createEventsManager(console.error)
  for (const { init } of [scrolling, pageLayout]) init!(site, { eventsManager, logger: console as never })
  const read = () => path.split('.').reduce((at: any, key) => at[key], site.$model)
  const endNow = vi.fn()
  const release = site.$hold(endNow)
  eventsManager.emit(event, window)
  // One turn of the microtask queue lets work that is already due run before `endNow` is checked.
  await Promise.resolve()
  expect(endNow).not.toHaveBeenCalled()
  release()
  await vi.waitFor(() => expect(read()).toBe(expected))
})
