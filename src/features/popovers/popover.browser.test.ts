import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

test('a popover opens beside its button, and a click beside it or a key closes it', async () => {
  const host = await startHost()
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(`${host.address}/workshop`)
  await page.waitForFunction('window.APP_LOADED')
  const [button, box] = [page.locator('#bring'), page.locator('#what-to-bringbox')]
  const open = async () => {
    await button.click()
    await box.getByText('Nothing, really').waitFor()
  }
  await open()
  const [above, below] = [await button.boundingBox(), await box.boundingBox()]
  const isBeside = below!.y > above!.y + above!.height || below!.y + below!.height < above!.y
  expect([isBeside, Math.abs(below!.x + below!.width / 2 - above!.x - above!.width / 2) < 2]).toEqual([true, true])
  await page.keyboard.press('Escape')
  await expect.poll(() => box.count()).toBe(0)
  await open()
  await page.mouse.click(20, 20)
  await expect.poll(() => box.count()).toBe(0)
  await open()
  await button.click()
  await expect.poll(() => box.count()).toBe(0)

  // For the keyboard it has the name of its button, and its place behind it.
  await open()
  await page.getByRole('dialog', { name: 'What to bring' }).and(page.locator(':focus')).waitFor()
  await page.keyboard.press('Tab')
  await page.getByRole('textbox', { name: 'Your address' }).and(page.locator(':focus')).waitFor()
  expect(await box.count()).toBe(0)
})

test('a popup that opens from a popover covers it', async () => {
  const host = await startHost()
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(`${host.address}/workshop`)
  await page.waitForFunction('window.APP_LOADED')
  await page.click('#bring')
  const { x, y } = (await page.locator('#what-to-bringbox').boundingBox())!
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'ask' })`)
  const isCovered = `Boolean(document.elementFromPoint(${x + 5}, ${y + 5}).closest('#POPUPS_ROOT'))`
  await expect.poll(() => page.evaluate(isCovered)).toBe(true)
})
