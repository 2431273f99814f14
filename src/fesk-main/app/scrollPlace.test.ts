import { expect, test, vi } from 'vitest'
import { returnToScroll } from './scrollPlace'

test.each([
  ['the entry remembers where the page stands', '/pots', 300],
  ['who has gone back meanwhile finds the other page where he had left it', '/workshop', 1400],
])('%s', (_, href, expected) => {
  vi.useFakeTimers()
  const window = Object.assign(new EventTarget(), {
    history: {
      state: { latestScrollY: 1400 },
      replaceState(state: { latestScrollY: number }) {
        this.state = state
      },
    },
    location: { href: '/pots', hash: '#' },
    document: { getElementById: () => null },
    scrollY: 300,
    setTimeout,
  })
  returnToScroll(window as unknown as Window, () => {})
  window.dispatchEvent(new Event('scroll'))
  window.location.href = href
  vi.runAllTimers()
  vi.useRealTimers()
  expect(window.history.state.latestScrollY).toBe(expected)
})
