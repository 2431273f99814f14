/*
 * Compares the wordings for list, message and day heading with fixed texts. Each call gets the
 * same `now`, so the results don't depend on the day the tests run.
 */
import { expect, test } from 'vitest'
import { formatDay, formatMessageAge, formatMessageTime } from './times'

/** A Sunday. */
const now = new Date(2026, 2, 15, 14, 30).getTime()
const MINUTE = 60_000
/**
 * Months count from 0, so 2 is March. The parts are local time, as in the code under test, so the
 * time zone of the machine doesn't matter.
 */
const at = (year: number, month: number, day: number, hour = 0, minute = 0) =>
  new Date(year, month, day, hour, minute).getTime()

test.each<[claim: string, time: number, age: string, full: string]>([
  ['just now', now - 2 * MINUTE, 'Now', '2:28 PM'],
  ['some minutes ago', now - 5 * MINUTE, '5 min', '2:25 PM'],
  ['earlier today', at(2026, 2, 15, 9, 5), '9:05 AM', '9:05 AM'],
  ['yesterday, less than a day ago', at(2026, 2, 14, 20, 0), 'Yesterday', 'Yesterday, 8:00 PM'],
  ['yesterday, more than a day ago', at(2026, 2, 14, 9, 0), 'Yesterday', 'Yesterday, 9:00 AM'],
  ['this week', at(2026, 2, 11, 9, 0), 'Wed', 'Mar 11, 9:00 AM'],
  ['this year', at(2026, 0, 5, 9, 0), 'Jan 5', 'Jan 5, 9:00 AM'],
  ['before', at(2025, 11, 30, 9, 0), '12/30/2025', '12/30/2025, 9:00 AM'],
])('%s', (_, time, age, full) => {
  // Some versions of the language data put a narrow no-break space before AM and PM.
  const plain = (text: string) => text.replace(/\u202f/g, ' ')
  expect([formatMessageAge(time, 'en', now), formatMessageTime(time, 'en', now)].map(plain)).toEqual([age, full])
})

test('days have names in every language', () => {
  expect(formatDay(now, 'de', now)).toBe('Heute')
  expect(formatDay(at(2026, 2, 11), 'fr', now)).toBe('mercredi 11 mars')
})
