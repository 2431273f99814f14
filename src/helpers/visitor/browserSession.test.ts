/*
 * Checks when `writeSession` ends a session and what cookie it writes, with a plain object as the
 * document and, where time matters, a clock frozen at a local time.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { writeSession } from './browserSession'

afterEach(() => void vi.useRealTimers())

test.each([
  ['half an hour', [2026, 4, 1, 12, 0], [2026, 4, 1, 12, 30]],
  ['but not over midnight', [2026, 4, 1, 23, 50], [2026, 4, 2, 0, 0]],
  // In Berlin, where tests run, this day has 25 hours. So a day later it is still the same date.
  ['also when clocks go back', [2026, 9, 25, 0, 10], [2026, 9, 25, 0, 40]],
] as const)('a session lasts %s', (_, now, end) => {
  // Months count from 0, so 4 is May and 9 is October.
  const at = ([year, month, ...rest]: readonly number[]) => new Date(year!, month!, ...rest)
  vi.useFakeTimers({ now: at(now) })
  const document = { cookie: '', URL: 'https://a.example/' }
  expect(writeSession(document, 'ann|1')).toBe(+at(end))
  expect(document.cookie).toBe(`bSession=ann|1; expires=${at(end).toUTCString()}; path=/; SameSite=None; Secure`)
})

// The pattern ends right after the path, so a `Secure` behind it would fail.
test('a site without a secure connection keeps its sessions, too', () => {
  const document = { cookie: '', URL: 'http://a.example/' }
  writeSession(document, 'ann|1')
  expect(document.cookie).toMatch(/^bSession=ann\|1; .*path=\/$/)
})
