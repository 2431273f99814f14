/*
 * Checks that two holds on one document end independently.
 */
import { expect, test } from 'vitest'
import { holdWindow } from './holders'

test('the window is held until the last one who asked for it lets go', () => {
  const style = { overflowAnchor: '' }
  const document = { documentElement: { style } } as Document
  const [first, second] = [holdWindow(document), holdWindow(document)]
  first()
  // Releasing twice deletes nothing more from the set, so the second hold still counts.
  first()
  expect(style.overflowAnchor).toBe('none')
  second()
  expect(style.overflowAnchor).toBe('')
})
