import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CommonConfig } from '../../page/records'
import type { Policy } from './browserSession'
import { createAnalyticsLibrary } from './hostLibrary'

const MINUTE = 60_000
const all = { analytics: true, functional: true }
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 1, 12) }))
afterEach(() => vi.useRealTimers())

/** A page load whose one cookie keeps its expiry as browsers do. */
function load({ cookie = '', hasCookies = true, policy = all as Policy } = {}) {
  const jar = { text: cookie, expires: Infinity }
  const document = {
    get cookie() {
      return Date.now() < jar.expires ? jar.text : ''
    },
    set cookie(text: string) {
      const [pair = '', expires = ''] = text.split('; expires=')
      if (hasCookies) Object.assign(jar, { text: pair, expires: Date.parse(expires.split(';')[0]!) })
    },
  }
  const config: CommonConfig = { brand: 'quv' }
  const window = { document, setTimeout, clearTimeout } as unknown as Window
  const { createMasterBsiManager } = createAnalyticsLibrary(window)
  const wrapper = createMasterBsiManager(
    policy,
    () => config,
    (key, value) => void (config[key] = value),
  )!
  return { ...wrapper.instance, wrapper, config, jar }
}

test('pages are counted on from the last load', () => {
  const { getBsi, jar } = load({ cookie: 'bSession=ann|5' })
  expect([getBsi(), getBsi(3)]).toEqual(['ann|5', 'ann|7'])
  expect(jar).toEqual({ text: 'bSession=ann|7', expires: Date.now() + 30 * MINUTE })
  expect(load({ cookie: 'bSession=bob' }).getBsi()).toBe('bob|1')
})

test('half an hour without a page starts a new session, and so does midnight', () => {
  const { getBsi, config, jar } = load()
  const first = getBsi(4)!
  expect(first).toMatch(/^[^|]+\|4$/)
  vi.advanceTimersByTime(30 * MINUTE)
  expect(config.bsi).toMatch(/\|1$/)
  expect(config.bsi!.split('|')[0]).not.toBe(first.split('|')[0])
  expect(getBsi(5)).toMatch(/\|2$/)

  vi.setSystemTime(new Date(2024, 4, 1, 23, 50))
  getBsi()
  expect(jar.expires).toBe(+new Date(2024, 4, 2))
})

test('without cookies the session lasts as long as the page', () => {
  const { getBsi } = load({ hasCookies: false })
  expect(getBsi(2)!.split('|')[0]).toBe(getBsi(3)!.split('|')[0])
})

test.each([
  ['a policy', { analytics: true, functional: false }],
  ['the record around it', { policy: { analytics: false, functional: true } }],
])('no consent, no session: %s', (_, policy) => {
  const { getBsi, config, jar } = load({ cookie: 'bSession=ann|5', policy })
  expect([getBsi(), config.bsi, jar.expires, vi.getTimerCount()]).toEqual([null, null, 0, 0])
})

test('a consent that is withdrawn ends the session, and every listener hears it', () => {
  const { getBsi, config, wrapper } = load()
  const heard: unknown[] = []
  wrapper.registerToBsiChanges(bsi => heard.push(['a', bsi]))
  wrapper.registerToBsiChanges(bsi => heard.push(['b', bsi]))
  config.consentPolicy = { essential: true }
  getBsi(2)
  expect([heard, vi.getTimerCount()]).toEqual([
    [
      ['a', null],
      ['b', null],
    ],
    0,
  ])
})
