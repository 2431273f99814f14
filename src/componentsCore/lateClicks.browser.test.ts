import type { BrowserContextOptions, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { background, button, container, exampleSite, pageLink, type Site, siteOf } from '../../dev-host'
import { frameParts } from '../../dev-host/site/master'
import { moving, player } from '../../dev-host/site/parts'
import { hold, openLive, openPage, phone, serve } from '../../tests/browser'

function site(): Site {
  const { pages, lists } = exampleSite()
  const { header, phone } = frameParts()
  const sound = { type: 'AudioPlayer', uri: 'bowls.wav', title: 'Four bowls', artist: 'Salvenna' }
  const home = [
    { id: 'sound', style: 'sound', box: [0, 20, 480, 76], mobile: undefined, data: sound } as const,
    player('film', moving(background('ink', 'kiln.jpg'), 'kiln', 6), [0, 120, 480, 320], [20, 1600, 280, 187]),
    { ...button('What to bring', undefined, [500, 20, 170, 48]), id: 'bring', toggles: 'what-to-bring' },
    { ...container('popover', [500, 80, 300, 156], undefined, []), id: 'what-to-bring' },
    button('See the next evenings', pageLink('evenings'), [0, 510, 220, 48]),
  ]
  return { ...siteOf({ home, courses: pages['courses']!, evenings: pages['evenings']! }, { header, phone }), lists }
}

test('a double click turns on what a click turns on and off', async () => {
  const host = await serve({ site: site(), rendersPages: true })
  const cases = [
    { path: '', button: '#soundplay', on: '#soundplay[aria-label=Pause]' },
    { path: '', button: '#film [aria-label=Play]', on: '#film [aria-label=Pause]' },
    { path: '', button: '#bring', on: '#what-to-bringbox' },
    { path: 'courses', button: 'text="What to bring"', on: 'text="Hide what to bring"' },
    { path: '', button: '#menu-button', on: '#menu[data-is-open=true]', device: phone },
  ]
  const pages = new Map<BrowserContextOptions | undefined, Page>()
  for (const { path, button, on, device } of cases) {
    const page = pages.get(device) ?? (await openPage(device))
    pages.set(device, page)
    const address = `${host.address}/${path}`
    if (page.url() !== address) await page.goto(address)
    await page.waitForFunction('window.APP_LOADED')
    await page.locator(button).last().dblclick({ delay: 60 })
    await page.locator(on).last().waitFor()
    // The second click would have been answered by then.
    await page.waitForTimeout(300)
    expect(await page.locator(on).last().isVisible(), button).toBe(true)
  }
  // The same before the viewer is there.
  const page = pages.get(phone)!
  const letCome = await hold(page, /\/services\/quv-fesk\//)
  await page.goto(host.address, { waitUntil: 'commit' })
  await page.locator('#menu-button').dblclick({ delay: 60 })
  expect(await page.evaluate('Boolean(window.APP_LOADED)')).toBe(false)
  letCome()
  await page.locator('#menu[data-is-open=true]').waitFor()
}, 120_000)

test('a slow second tap beside the popup that the first one has opened leaves it open, and one elsewhere closes it', async () => {
  const host = await serve({ site: site(), rendersPages: true })
  for (const device of [{ hasTouch: true }, {}]) {
    const page = await openLive(host.address, device)
    const button = page.getByText('See the next evenings')
    // At the window's upper edge, beside the popup's box.
    await button.evaluate(it => scrollBy({ top: it.getBoundingClientRect().top - 2, behavior: 'instant' }))
    const { x, y } = (await button.boundingBox())!
    const press = (left: number) =>
      'hasTouch' in device ? page.touchscreen.tap(left, y + 3) : page.mouse.click(left, y + 3)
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
