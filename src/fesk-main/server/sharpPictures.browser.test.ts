import { expect, test } from 'vitest'
import { photo, siteOf } from '../../../dev-host'
import { openLive, openPage, phone, serve } from '../../../tests/browser'

test.each([
  ['a phone', phone, 'w_560,h_400'],
  ['a laptop', { deviceScaleFactor: 1.5 }, 'w_600,h_450'],
])('on the sharp screen of %s, a cropped photo is loaded once, and sharp', async (_, device, size) => {
  const jug = photo('jug.jpg', 'A jug', [0, 0, 400, 300], [20, 20, 280, 200])
  const crop = { x: 100, y: 0, width: 1200, height: 1000 }
  const site = siteOf([{ ...jug, data: { ...jug.data!, crop } }])
  const host = await serve({ rendersPages: true, site })
  const page = await openPage(device)
  const loaded: string[] = []
  page.on('request', request => loaded.push(...(/(?<=jug.*fill\/)w_\d+,h_\d+/.exec(request.url()) ?? [])))
  await page.goto(host.address)
  // The element has set the address for this screen.
  await page.locator(`img[src*="${size}"]`).waitFor()
  await page.waitForLoadState('networkidle')
  expect(loaded).toEqual([size])
})

test.each([true, false])(
  'a browser that may not know WebP shows photos as JPEG: drawn by the server: %s',
  async rendersPages => {
    const site = siteOf([photo('jug.jpg', 'A jug', [0, 0, 400, 300], [20, 20, 280, 200])])
    const host = await serve({ rendersPages, site })
    const page = await openPage()
    // Safari 15 says so, also on systems without WebP.
    await page.addInitScript(() => {
      const { supports } = CSS
      CSS.supports = (...given: string[]) => !given[0]!.includes('container') && supports(...(given as [string]))
    })
    await page.goto(host.address)
    const shown = () => page.locator('quv-image img').evaluate((img: HTMLImageElement) => img.currentSrc)
    await expect.poll(shown).toMatch(/jug\.jpg$/)
  },
)

test('a picture that the site removes is gone, also on screens for which the server has written its address', async () => {
  const site = siteOf([photo('jug.jpg', 'A jug', [0, 0, 400, 300], [20, 20, 280, 200])])
  const host = await serve({ rendersPages: true, site })
  const page = await openLive(host.address, { until: 'document.querySelector("quv-image img").currentSrc' })
  await page.evaluate(() => {
    const { dataset } = document.querySelector('quv-image') as HTMLElement
    dataset['imageInfo'] = dataset['imageInfo']!.replace('jug.jpg', '')
  })
  // Browsers would show one of those for sharp screens, if they stayed.
  await page.locator('quv-image img:not([src], [srcset])').waitFor({ state: 'attached', timeout: 10_000 })
})

test('on a sharp screen, a picture from outside that takes the place of a photo has its own size', async () => {
  const site = siteOf([{ ...photo('jug.jpg', 'A jug', [0, 0, 400, 300], [20, 20, 280, 200]), id: 'jug' }])
  const host = await serve({ rendersPages: true, site })
  const page = await openLive(host.address, { deviceScaleFactor: 2 })
  const width = () => page.locator('#jug img').evaluate((img: HTMLImageElement) => img.naturalWidth)
  await expect.poll(width).toBeGreaterThan(0)
  const uri = `${host.address}/media/cups.jpg`
  await page.evaluate(uri => window.feskInstance.pushRuntimeEvent('document_data', 'jug', { uri }), uri)
  await expect.poll(width).toBe(1500)
})
