// Checks the order in which pictures of external components load.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createRankedImageLoader } from './imageLoader'

// The pause before a changed address is applied runs on a timer, so the second test can step over
// those 250 ms without waiting.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function setUp(flags = {}) {
  const written: string[] = []
  const handlers: Record<string, { onload(): void; onerror(failure: unknown): void }> = {}
  const patchers = {
    // Keeps the handlers by element id, so that a test decides itself when a picture has loaded or
    // failed.
    events: (id: string, given: (typeof handlers)[string]) => void (handlers[id] = given),
    attr: (id: string, { src }: Record<string, string>) => void written.push(`${id} ${src}`),
    attrNS: (id: string, [{ value }]: any) => void written.push(`${id} ${value}`),
  }
  const loader = createRankedImageLoader(
    () => ({ width: 1000, height: 800 }),
    0,
    () => flags,
  )
  const load = (id: string, absoluteTop: number, more: object = {}) =>
    loader.loadImage({ id, src: `${id}.jpg`, height: 100, absoluteTop, patchers, ...more })
  return { written, handlers, loader, load }
}

test('visible pictures load first, and the others once those have loaded or failed', async () => {
  const { written, handlers, loader, load } = setUp()
  // The screen shows 0 to 800. A top of 800 still touches it, 801 doesn't, and a picture from -100
  // to 4900 covers it.
  load('edge', 800)
  load('below', 801)
  load('tall', -100, { height: 5000, isSvg: true })
  expect(written).toEqual(['edgeimage edge.jpg', 'tallimage tall.jpg'])
  const all = loader.loadAllImages()
  await vi.advanceTimersByTimeAsync(0)
  // The SVG picture counts as done at once because no flag promises a load event for it. The batch
  // still waits for 'edge'.
  expect(written).toHaveLength(2)
  handlers['edgeimage']!.onerror(new Error('gone'))
  await vi.advanceTimersByTimeAsync(0)
  expect(written[2]).toBe('belowimage below.jpg')
  // Removing a picture settles its promise. Otherwise `all` would stay pending, as nobody calls
  // the handlers of 'below'.
  loader.removeImage('below')
  await all
})

test('a picture whose address changes several times loads only the last one', () => {
  const { written, load } = setUp()
  load('a', 0)
  for (const src of ['2.jpg', '3.jpg', '4.jpg']) load('a', 0, { src, currentSrc: 'a.jpg' })
  expect(written).toHaveLength(1)
  vi.advanceTimersByTime(250)
  expect(written).toEqual(['aimage a.jpg', 'aimage 4.jpg'])
})
