// What the chat reads at its start, and how it tells that somebody is there.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Chat } from '../chat'
import { RequestFailure } from '../server/http'
import { initialState } from '../store/state'
import { createChatStore } from '../store/store'
import { languages } from '../texts/languages'
import { loadTexts } from '../texts/texts'
import { createAvailabilityWatch } from './availability'
import { initChatApp } from './init'
import { readLanguageSettings } from './page'
import { createPhases } from './phases'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test.each<[search: string, lang: string, format: string, isPrimary: boolean]>([
  ['?lang=de&dateNumberFormat=de-AT&isPrimaryLanguage=false', 'de', 'de-AT', false],
  ['?lang=pt-BR&locale=pt_BR&isPrimaryLanguage=0', 'pt-BR', 'pt-BR', true],
  ['?lang=sk', 'sk', 'fr', true],
  ['?lang=../../secret&locale=%E6%97%A5', 'en', 'en', true],
  ['?lang=%&host=%', 'en', 'fr', true],
  ['', 'fr', 'fr', true],
])('the languages of "%s"', (search, lang, dateNumberFormat, isPrimaryLanguage) => {
  expect(readLanguageSettings(search, 'fr')).toEqual({ lang, dateNumberFormat, isPrimaryLanguage })
})

test('every language has all texts, and forms for one and for several', async () => {
  vi.useRealTimers()
  for (const language of languages) {
    const translate = await loadTexts(language)
    expect(translate('header.collapseButtonAriaLabel'), language).not.toMatch(
      language === 'en' ? /^$/ : /Minimize Chat/,
    )
    expect(translate('unread.messages.button', { count: 3 }), language).toContain('3')
  }
  const translate = await loadTexts('ru')
  expect([1, 2, 21].map(count => translate('unread.messages.button', { count }))).toEqual([
    '1 новое сообщение',
    'Новых сообщений: 2',
    '21 новое сообщение',
  ])
  expect((await loadTexts('xx'))('input.send')).toBe('Send')
})

test('the status changes with the last period too, and an endless one needs no clock', () => {
  const now = Date.now()
  const told: string[] = []
  const { follow } = createAvailabilityWatch()
  follow({ onlinePeriods: [{ start: now - 1, end: now + 90_000 }] }, status => void told.push(status))
  vi.advanceTimersByTime(200_000)
  expect(told).toEqual(['available', 'away'])
  expect(vi.getTimerCount()).toBe(0)
  follow({ onlinePeriods: [{ start: 0, end: 2 ** 63 }] }, status => void told.push(status))
  expect([told.at(-1), vi.getTimerCount()]).toEqual(['available', 0])
})

test('a server that is silent is asked again, and one that refuses is not', async () => {
  vi.stubGlobal('reportError', () => {})
  const window = Object.assign(new EventTarget(), { setTimeout, clearTimeout })
  const init = vi.fn().mockRejectedValueOnce(new RequestFailure('/init', 0))
  const chat = { server: { init }, window, phases: createPhases(), availability: createAvailabilityWatch() }
  const store = createChatStore(initialState, chat as unknown as Chat)
  const isDone = store.dispatch(initChatApp())
  init.mockResolvedValue({ derivedChatroomId: 'shop' })
  await vi.advanceTimersByTimeAsync(1000)
  await isDone
  expect(store.getState().businessChatRoomId).toBe('shop')
  init.mockRejectedValue(new RequestFailure('/init', 403))
  await expect(store.dispatch(initChatApp())).rejects.toThrow('init')
})
