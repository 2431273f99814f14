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
