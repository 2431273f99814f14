// Checks what covers the page where the visitor doesn't see just the browser's "100vh": on tablets that say they are
// desktops and zoom out until the whole width of the page is visible, and on phones that show their address bar.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../dev-host'
import { openLive, phone } from './browser'

let host: Host
beforeAll(async () => void (host = await startHost({ rendersPages: true })))
afterAll(() => host.close())

async function visit(path: string): Promise<Page> {
  const page = await openLive(host.address + path, {
    hasTouch: true,
    isMobile: true,
    viewport: { width: 600, height: 900 },
  })
  expect(await page.evaluate(() => [innerWidth, document.documentElement.clientWidth])).toEqual([980, 600])
  return page
}

test.each(['/ask', '/ask?layoutMechanism=mesh'])('%s: a popup in the middle, a backdrop over all', async path => {
  const page = await visit(path)
  const shares = () =>
    page.evaluate(() => {
      const [backdrop, box] = ['ask', 'ask-1'].map(id => document.getElementById(id)!.getBoundingClientRect())
      return [backdrop!.bottom, box!.top + box!.height / 2].map(y => (y / innerHeight).toFixed(2))
    })
  await expect.poll(shares).toEqual(['1.00', '0.50'])
})

test('while a phone shows its address bar, a popup stands in the middle of what is visible', async () => {
  const page = await openLive(`${host.address}/ask`, { ...phone, viewport: { width: 390, height: 1000 } })
  // The bar takes its room from what is fixed in the window, but not from "100vh".
  await page.addStyleTag({ content: '.POPUPS_ROOT { height: calc(100% - 80px) }' })
  const fromMiddle = () =>
    page.evaluate(() => {
      const [layer, box] = ['POPUPS_ROOT', 'ask-1'].map(id => document.getElementById(id)!.getBoundingClientRect())
      return Math.abs(box!.top + box!.bottom - layer!.top - layer!.bottom) / 2
    })
  await expect.poll(fromMiddle).toBeLessThan(2)
})

test('an open photo stands in the middle', async () => {
  const page = await visit('/pots')
  await page.locator('a[href*=lightbox]').first().click()
  const photo = page.locator('[role=dialog] img').first()
  const middle = () =>
    photo.evaluate(element => {
      const { left, width } = element.getBoundingClientRect()
      return ((left + width / 2) / innerWidth).toFixed(2)
    })
  await expect.poll(middle).toBe('0.50')
})
