import { expect, onTestFinished, test } from 'vitest'
import { openPage } from '../tests/browser'
import { startHost } from '.'

test('the scripts in the page run without the viewer, and its first beat arrives', async () => {
  const host = await startHost()
  onTestFinished(host.close)
  const page = await openPage()
  await page.route(/\/assets\/.*\.js$/, route => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await page.goto(`${host.address}/workshop`)
  await expect.poll(() => host.received('/bi/bt')).toMatchObject([{ query: { et: '1' } }])
  expect(await page.title()).toBe('Workshop | Salvenna Pottery')
})

test('texts stand where they will, before their fonts are there', async () => {
  const host = await startHost({ rendersPages: true })
  onTestFinished(host.close)
  const page = await openPage()
  let release = (): void => undefined
  const isReleased = new Promise<void>(resolve => (release = resolve))
  await page.route(/\.woff2$/, route => isReleased.then(() => route.continue()))
  await page.route(/\/assets\/.*\.js$/, route => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await page.goto(`${host.address}/workshop`, { waitUntil: 'domcontentloaded' })
  const places = () => page.evaluate(() => [...document.querySelectorAll('#SITE_CONTAINER :is(h1, h2, p)')].map(text => {
    const range = document.createRange()
    range.selectNodeContents(text)
    const { top, height } = range.getBoundingClientRect()
    return [Math.round(top), Math.round(height)]
  }))
  const early = await places()
  expect(await page.evaluate(() => document.fonts.status)).toBe('loading')
  release()
  await page.waitForFunction(() => document.fonts.status === 'loaded')
  expect(early.length).toBeGreaterThan(5)
  const late = await places()
  // Less than that is rounding.
  expect(early.flat().filter((length, index) => Math.abs(length - late.flat()[index]!) > 1)).toEqual([])
})
