/*
 * Double-clicks controls that switch something on and off, and expects each to end up on, as after
 * a single click. The first part runs in a loaded app, one fresh page for each case. The second
 * clicks before `APP_LOADED` is set and waits for the menu to open afterwards.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../dev-host'
import { openPage, phone } from '../../tests/browser'

test('a double click turns on what a click turns on and off', async () => {
  const host = await startHost({ rendersPages: true })
  onTestFinished(host.close)
  const cases = [
    { path: 'films', button: '#sound-bowlsplay', on: '#sound-bowlsplay[aria-label=Pause]' },
    { path: 'films', button: '#film-kiln [aria-label=Play]', on: '#film-kiln [aria-label=Pause]' },
    { path: 'courses', button: 'text="What to bring"', on: 'text="Hide what to bring"' },
    { path: 'workshop', button: '#bring', on: '#what-to-bringbox' },
    { path: '', button: '#menu-button', on: '#menu[data-is-open=true]', options: phone },
  ]
  for (const { path, button, on, options } of cases) {
    const page = await openPage(options)
    await page.goto(`${host.address}/${path}`)
    await page.waitForFunction('window.APP_LOADED')
    await page.locator(button).last().dblclick({ delay: 60 })
    // The second click would have been answered by then.
    await page.waitForTimeout(300)
    expect(await page.locator(on).last().isVisible(), button).toBe(true)
  }
  // The same before the viewer is there.
  host.delay('/services/quv-fesk/', 1000)
  const page = await openPage(phone)
  // With `commit`, `goto` returns as soon as the document starts to arrive, so the double click
  // comes before the app has loaded.
  await page.goto(host.address, { waitUntil: 'commit' })
  await page.locator('#menu-button').dblclick({ delay: 60 })
  // Proves that the click came early. Otherwise this part would only repeat the menu case above.
  expect(await page.evaluate('Boolean(window.APP_LOADED)')).toBe(false)
  await page.locator('#menu[data-is-open=true]').waitFor()
})
