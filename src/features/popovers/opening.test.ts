import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { CLOSE_POPOVER_TIMEOUT, leave, type PopoverOptions, stay } from './opening'

const opened = (closeMethod: PopoverOptions['closeMethod']) => {
  const popoverData = {
    tip: { targetBounds: { top: 0, left: 0, width: 1, height: 1 }, modeId: undefined, options: { closeMethod } },
  }
  const site = testSite({ PopoverAspect: { popoverData, popoverCloseTimeout: {} } })
  return { site, isOpen: () => Boolean(site.$model.PopoverAspect.popoverData['tip']) }
}

test('a popover stays while the pointer comes back in time, however often it left', () => {
  vi.useFakeTimers()
  vi.stubGlobal('document', { getElementById: () => null })
  const { site, isOpen } = opened('mouseOut')
  leave(site, 'tip')
  leave(site, 'tip')
  stay(site, 'tip')
  vi.advanceTimersByTime(2 * CLOSE_POPOVER_TIMEOUT)
  expect(isOpen()).toBe(true)
  leave(site, 'tip')
  vi.advanceTimersByTime(CLOSE_POPOVER_TIMEOUT)
  expect(isOpen()).toBe(false)

  const other = opened('outerClick')
  leave(other.site, 'tip')
  vi.advanceTimersByTime(2 * CLOSE_POPOVER_TIMEOUT)
  expect(other.isOpen()).toBe(true)
  vi.useRealTimers()
  vi.unstubAllGlobals()
})
