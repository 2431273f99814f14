import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

test('the list of a menu closes when an entry was followed, though the pointer is still there', async () => {
  const host = await startHost()
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(`${host.address}/pots`)
  await page.waitForFunction('window.APP_LOADED')
  const entry = page.getByRole('link', { name: 'Cups and jugs' }).first()
  await page.getByRole('link', { name: 'Pots', exact: true }).hover()
  await entry.click()
  await expect.poll(() => entry.isVisible(), { timeout: 700 }).toBe(false)
})
