/*
 * Clicks every card of the motion page in a browser, once as on desktops and once as on phones. A
 * card counts as resting while nothing below it is animated.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPage } from '../../tests/browser'
import { type Host, startHost } from '..'

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

/** These animations don't move anything themselves. */
const still = ['BackgroundParallaxZoom', 'BackgroundReveal', 'BaseNone', 'NoTransition']

test.each(['', '?phones'])('every animation%s moves something, and leaves no trace', async view => {
  const page = await openPage()
  await page.goto(`${host.address}/motion${view}`)
  await page.waitForSelector('article')
  const resting = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('article')]
        .filter(card => !card.getAnimations({ subtree: true }).length)
        .map(({ id }) => id),
    )
  const all = await resting()
  expect(all.length).toBeGreaterThan(70)
  await page.evaluate(() => document.querySelectorAll<HTMLElement>('article button').forEach(button => button.click()))
  // Compared in order, so the list above must follow the order of the cards on the page.
  expect(await resting()).toEqual(still)
  // Waits until each animation has ended and been cleared, as styles are counted only then.
  await expect.poll(resting, { timeout: 60_000 }).toEqual(all)
  expect(await page.locator('article [style]').count()).toBe(0)
})
