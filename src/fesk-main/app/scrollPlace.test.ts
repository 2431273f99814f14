import { expect, test, vi } from 'vitest'
import { notePlace } from './historyEntries'
import { returnToScroll } from './scrollPlace'

test.each([
  ['the entry remembers where the page stands', undefined, 300],
  ['who has gone back meanwhile finds the other page where he had left it', { latestScrollY: 1400 }, 1400],
])('%s', (_, other, expected) => {
  expect(
    notedBy('#', 1400, window => {
      window.dispatchEvent(new Event('scroll'))
      if (other) window.history.state = other
    }),
  ).toBe(expected)
})

test.each([
  ['is noted, though nobody has scrolled since', 0, 300],
  ['isn’t, while the browser still returns to where the visitor has been', 1400, 1400],
])('the place that an address names %s', (_, before, expected) => {
  expect(notedBy('#cups', before, () => {})).toBe(expected)
})

/** What the entry remembers after `act`, on a page that stands at 300. */
function notedBy(
  hash: string,
  latestScrollY: number,
  act: (window: EventTarget & { history: { state: object } }) => void,
) {
  vi.useFakeTimers()
  const history = {
    state: { latestScrollY },
    replaceState(state: { latestScrollY: number }) {
      this.state = state
    },
  }
  const window = Object.assign(new EventTarget(), {
    history,
    location: { hash },
    document: { getElementById: () => null, querySelector: () => null, documentElement: {} },
    scrollY: 300,
    setTimeout,
  })
  notePlace(window as unknown as Window)
  act(window)
  vi.runAllTimers()
  vi.useRealTimers()
  return history.state.latestScrollY
}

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

test.each([
  ['on a page that is still too short', 900, 1],
  ['where the browser has led him there already: more may grow above', 1400, 1],
  ['but not if he has gone on meanwhile', 2000, 0],
])('after a reload, the visitor is kept at his place %s', (_, scrollY, times) => {
  const window = Object.assign(new EventTarget(), {
    history: { state: { latestScrollY: 1400 } },
    location: { hash: '' },
    document: { getElementById: () => null, querySelector: () => null, documentElement: {} },
    scrollY,
  })
  const goOn = vi.fn()
  returnToScroll(window as unknown as Window, goOn)
  expect(goOn).toHaveBeenCalledTimes(times)
})
