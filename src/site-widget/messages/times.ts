// When a message was written, in the visitor's words.

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR
const WEEK = 7 * DAY

/**
 * Midnight in the visitor's own time zone; `setHours` returns the changed time as a number.
 */
const startOfDay = (time: number): number => new Date(time).setHours(0, 0, 0, 0)
/**
 * One hour before today's midnight is in yesterday, however long that day was. Taking off 24 hours
 * would land two days back after a day of 23 hours, when the clocks change. From March 15, 14:30
 * it goes to March 15, 0:00, then March 14, 23:00, then March 14, 0:00.
 */
const isYesterday = (time: number, now: number): boolean => startOfDay(startOfDay(now) - HOUR) === startOfDay(time)
const isThisYear = (time: number, now: number): boolean => new Date(time).getFullYear() === new Date(now).getFullYear()

const formats = new Map<string, Intl.DateTimeFormat>()
/** Making a format is slow, and a long conversation needs few. */
function written(time: number, locale: string, options: Intl.DateTimeFormatOptions): string {
  const key = locale + JSON.stringify(options)
  const format = formats.get(key) ?? new Intl.DateTimeFormat(locale, options)
  formats.set(key, format)
  return format.format(time)
}
const clock = { hour: 'numeric', minute: '2-digit' } as const
const date = { day: 'numeric', month: 'numeric', year: 'numeric' } as const
const monthAndDay = { month: 'short', day: 'numeric' } as const

const minutes = (amount: number, locale: string): string =>
  new Intl.NumberFormat(locale, { style: 'unit', unit: 'minute' }).format(amount)

function relative(amount: number, unit: Intl.RelativeTimeFormatUnit, locale: string): string {
  // With `numeric: 'auto'` the language's own word is used where it has one: 0 seconds give "now"
  // and -1 day "yesterday", not "1 day ago".
  const text = new Intl.RelativeTimeFormat(locale, { numeric: 'auto', style: 'narrow' }).format(amount, unit)
  return text.charAt(0).toLocaleUpperCase(locale) + text.slice(1)
}

/** How old it is, in a word: for lists. */
export function formatMessageAge(time: number, locale: string, now = Date.now()): string {
  const age = now - time
  // A time ahead of the visitor's clock gives a negative age and so ends here too.
  if (age < 3 * MINUTE) return relative(0, 'second', locale)
  // Asked before the day is compared: at 0:05 a message from 23:55 reads "10 min", not
  // "Yesterday".
  if (age < HOUR) return minutes(Math.floor(age / MINUTE), locale)
  if (startOfDay(time) === startOfDay(now)) return written(time, locale, clock)
  if (isYesterday(time, now)) return relative(-1, 'day', locale)
  if (age < WEEK) return written(time, locale, { weekday: 'short' })
  return written(time, locale, isThisYear(time, now) ? monthAndDay : date)
}

/** Day and time, as short as they are clear. */
export function formatMessageTime(time: number, locale: string, now = Date.now()): string {
  const hour = written(time, locale, clock)
  if (startOfDay(time) === startOfDay(now)) return hour
  // Asked before the year, so on January 1 a message of December 31 is still "Yesterday".
  if (isYesterday(time, now)) return `${relative(-1, 'day', locale)}, ${hour}`
  // Day and clock go into one format, so the language decides on their order and on what stands
  // between them.
  return written(time, locale, { ...(isThisYear(time, now) ? monthAndDay : date), ...clock })
}

/** The day above the first message of each. */
export function formatDay(time: number, locale: string, now = Date.now()): string {
  if (startOfDay(time) === startOfDay(now)) return relative(0, 'day', locale)
  if (isYesterday(time, now)) return relative(-1, 'day', locale)
  const year = isThisYear(time, now) ? {} : ({ year: 'numeric' } as const)
  return written(time, locale, { weekday: 'long', month: 'long', day: 'numeric', ...year })
}
