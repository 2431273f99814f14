import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../dev-host'
import { openLive } from '../../../tests/browser'

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

test('what covers the page holds it still, and lets it go', async () => {
  const page = await openLive(host.address)
  const call = (name: string, options?: object) =>
    page.evaluate(([name, options]) => (window as any).feskInstance.$call(name, options), [name, options] as const)
  const classes = () =>
    page.evaluate(() => [document.body.className, document.documentElement.className].join(' ').trim())
  const scrolled = async () => {
    await page.mouse.wheel(0, 300)
    await page.evaluate(() => new Promise(requestAnimationFrame))
    return page.evaluate(() => scrollY)
  }
  await call('enterFullScreenMode')
  expect(await classes()).toBe('fullScreenMode fullScreenMode-scrollable')
  for (let times = 0; times < 5; times++) expect(await scrolled()).toBe(0)
  await call('exitFullScreenMode')
  await expect.poll(scrolled).toBeGreaterThan(0)

  await call('enterFullScreenMode', { scrollable: false })
  await call('enterMediaZoomMode')
  await call('enterOverflowHiddenMode')
  expect(await classes()).toBe('fullScreenMode overflowHidden media-zoom-mode')
  await call('exitMediaZoomMode')
  await call('exitFullScreenMode')
  expect(await classes()).toBe('overflowHidden')
})
