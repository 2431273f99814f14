import type { BrowserContextOptions, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openLive, openPage, phone, serve } from '../../tests/browser'

test('a double click turns on what a click turns on and off', async () => {
  const host = await serve({ rendersPages: true })
  const cases = [
    { path: 'films', button: '#sound-bowlsplay', on: '#sound-bowlsplay[aria-label=Pause]' },
    { path: 'films', button: '#film-kiln [aria-label=Play]', on: '#film-kiln [aria-label=Pause]' },
    { path: 'courses', button: 'text="What to bring"', on: 'text="Hide what to bring"' },
    { path: 'workshop', button: '#bring', on: '#what-to-bringbox' },
    { path: '', button: '#menu-button', on: '#menu[data-is-open=true]', device: phone },
  ]
  const pages = new Map<BrowserContextOptions | undefined, Page>()
  for (const { path, button, on, device } of cases) {
    const page = pages.get(device) ?? (await openPage(device))
    pages.set(device, page)
    await page.goto(`${host.address}/${path}`)
    await page.waitForFunction('window.APP_LOADED')
    await page.locator(button).last().dblclick({ delay: 60 })
    await page.locator(on).last().waitFor()
    // The second click would have been answered by then.
    await page.waitForTimeout(300)
    expect(await page.locator(on).last().isVisible(), button).toBe(true)
  }
  // The same before the viewer is there.
  host.delay('/services/quv-fesk/', 1000)
  const page = pages.get(phone)!
  await page.goto(host.address, { waitUntil: 'commit' })
  await page.locator('#menu-button').dblclick({ delay: 60 })
  expect(await page.evaluate('Boolean(window.APP_LOADED)')).toBe(false)
  await page.locator('#menu[data-is-open=true]').waitFor()
}, 120_000)

test('a slow second tap beside the popup that the first one has opened leaves it open, and one elsewhere closes it', async () => {
  const host = await serve({ rendersPages: true })
  for (const hasTouch of [true, false]) {
    const page = await openLive(`${host.address}/workshop`, { hasTouch })
    const button = page.getByText('See the next evenings')
    // At the window's upper edge, beside the popup's box.
    await button.evaluate(it => scrollBy({ top: it.getBoundingClientRect().top - 2, behavior: 'instant' }))
    const { x, y } = (await button.boundingBox())!
    const press = (left: number) => (hasTouch ? page.touchscreen.tap(left, y + 3) : page.mouse.click(left, y + 3))
    await press(x + 4)
    const popup = page.locator('[role=dialog] #evenings')
    await popup.waitFor()
    const isBeside = () =>
      page.evaluate(
        ([x, y]) => !document.elementFromPoint(x!, y!)?.closest('#eveningsinlineContent > *'),
        [x + 4, y + 3],
      )
    expect(await isBeside()).toBe(true)
    await page.waitForTimeout(550)
    await press(x + 6)
    await page.waitForTimeout(300)
    expect(await popup.isVisible()).toBe(true)
    await page.waitForTimeout(300)
    await press(x + 6)
    await popup.waitFor({ state: 'detached' })
  }
})
