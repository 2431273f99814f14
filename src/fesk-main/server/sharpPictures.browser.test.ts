import { expect, onTestFinished, test } from 'vitest'
import { photo, siteOf, startHost } from '../../../dev-host'
import { openPage, phone } from '../../../tests/browser'

test.each([
  ['a phone', phone, 'w_560,h_400'],
  ['a laptop', { deviceScaleFactor: 1.5 }, 'w_600,h_450'],
])('on the sharp screen of %s, a photo is loaded once, and sharp', async (_, device, size) => {
  const site = siteOf([photo('jug.jpg', 'A jug', [0, 0, 400, 300], [20, 20, 280, 200])])
  const host = await startHost({ rendersPages: true, site })
  onTestFinished(host.close)
  const page = await openPage(device)
  const loaded: string[] = []
  page.on('request', request => loaded.push(...(/(?<=jug.*)w_\d+,h_\d+/.exec(request.url()) ?? [])))
  await page.goto(host.address)
  // The element has set the address for this screen.
  await page.locator(`img[src*="${size}"]`).waitFor()
  await page.waitForLoadState('networkidle')
  expect(loaded).toEqual([size])
})
