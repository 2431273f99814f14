/*
 * Exercises the reports without a network, a page or a host: plain objects stand in for them and
 * collect what would have been sent or written. Errors go straight through the last step before
 * sending, and events through a logger whose beacon fills an array. The clock is faked around each
 * test, since a session sets a timer that would otherwise outlive it.
 */
import type { ErrorEvent } from '@sentry/browser'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBiLogger } from './bi'
import { prepared } from './errors'
import { versionOf } from './errorWatch'
import { createSession } from './session'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const event = (value: string) => ({ exception: { values: [{ value }] } }) as unknown as ErrorEvent
/**
 * Must stay the same, letter for letter, as the text that errors.ts looks for, which isn't
 * exported.
 */
const network = 'A network error (such as timeout, interrupted connection or unreachable host) has occurred.'

test.each<[claim: string, error: Error, marks: string[] | undefined]>([
  [
    'files that do not come are one fault',
    Object.assign(new Error('x'), { name: 'ChunkLoadError' }),
    ['ChunkLoadError'],
  ],
  ['so is a line that breaks', Object.assign(new Error(network), { name: 'ChunkLoadError' }), ['NetworkError']],
  ['others are told apart by the service', new Error('x'), undefined],
])('%s', (_, originalException, marks) => {
  const sent = prepared(event('https://a.example/chat-widget/1.2.3/x.js failed'), { originalException }, '1.2.3')
  expect(sent.fingerprint).toEqual(marks)
  expect(sent.exception!.values![0]!.value).toContain('{version}')
})

test('the version stands at the end of the address of our files', () => {
  // Slashes at either end leave empty pieces, which don't count. A lone host is one piece and
  // therefore no version.
  expect(['//a.example/chat-widget/1.2.3/', '//a.example', ''].map(versionOf)).toEqual(['1.2.3', undefined, undefined])
})

function hostWith(policy: object | undefined) {
  const ask = (key: string) => (key === 'bsi' ? 'session|1' : undefined)
  const own = { getCommonConfig: ask, getConsent: () => policy, onCommonConfigChanged: () => () => {} }
  // Any method not named above answers x, so a logger can be built without listing the whole
  // bridge.
  return new Proxy(own, { get: (record, name) => record[name as keyof typeof record] ?? (() => 'x') }) as never
}

test('the session is kept for half an hour, but not over midnight, and never without consent', () => {
  vi.setSystemTime(new Date(2026, 2, 15, 23, 50))
  const written: string[] = []
  const document = Object.defineProperty({}, 'cookie', { get: () => '', set: text => void written.push(text) })
  createSession(document as Document, hostWith(undefined))
  const midnight = new Date(2026, 2, 16).toUTCString()
  expect(written).toEqual([`bSession=session|1; expires=${midnight}; path=/; SameSite=None; Secure`])
  // With the end at midnight, the first timer takes 600000 - 1000 = 599000 ms and writes again at
  // 23:59:59. The lower limit of 1000 ms then puts the next one at midnight, just out of reach.
  vi.advanceTimersByTime(10 * 60_000 - 1)
  // The last second before midnight needs no more than one cookie.
  expect(written.length).toBeLessThan(4)
  const refused = { functional: false, analytics: true }
  expect(createSession(document as Document, hostWith(refused)).getBsi()).toBeUndefined()
  expect(written.at(-1)).toMatch(/^bSession=; expires=Thu, 01 Jan 1970/)
})

test('events are sent if the visitor allows them', () => {
  const sent: string[] = []
  // The new length is above 0, so the beacon counts as accepted and no picture is needed, which
  // this document couldn't make.
  const window = { document: { cookie: '' }, navigator: { sendBeacon: (to: string) => sent.push(to) > 0 } }
  const flags = { isSocial: false, isBusiness: true }
  createBiLogger(window as never, hostWith({ functional: true }), flags).log('SEND_MESSAGE', {})
  expect(sent).toEqual([])
  createBiLogger(window as never, hostWith(undefined), flags).log('SEND_MESSAGE', { widget_sub_type: 'Quv' })
  // The order matters here: the caller's fields come directly before the version.
  expect(sent[0]).toMatch(/\/tolvik\?.*src=5.*evid=524.*widget_sub_type=Quv&_lv=2\.0\.875/)
})
