import { expect, test, vi } from 'vitest'
import { returnToScroll } from './scrollPlace'

test.each([
  ['the entry remembers where the page stands', undefined, 300],
  ['who has gone back meanwhile finds the other page where he had left it', { latestScrollY: 1400 }, 1400],
])('%s', (_, other, expected) => {
  vi.useFakeTimers()
  const window = Object.assign(new EventTarget(), {
    history: {
      state: { latestScrollY: 1400 },
      replaceState(state: { latestScrollY: number }) {
        this.state = state
      },
    },
    location: { hash: '#' },
    document: { getElementById: () => null, querySelector: () => null, documentElement: {} },
    scrollY: 300,
    setTimeout,
  })
  returnToScroll(window as unknown as Window, () => {})
  window.dispatchEvent(new Event('scroll'))
  if (other) window.history.state = other
  vi.runAllTimers()
  vi.useRealTimers()
  expect(window.history.state.latestScrollY).toBe(expected)
})

test.each([
  ['a page is where the visitor had left it', '', 1400],
  ['so is one that an older address names', '#!pots/c1dmp', 1400],
  ['a place in the address comes first', '#cups', 0],
])('after a reload, %s', (_, hash, expected) => {
  const window = Object.assign(new EventTarget(), {
    history: { state: { latestScrollY: 1400 } },
    location: { hash },
    document: { getElementById: () => null, querySelector: () => null, documentElement: {} },
    scrollY: 0,
    scrollTo({ top }: { top: number }) {
      this.scrollY = top
    },
  })
  returnToScroll(window as unknown as Window, () => {})
  expect(window.scrollY).toBe(expected)
})
