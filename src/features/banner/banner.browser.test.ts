import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { exampleSite, siteOf } from '../../../dev-host/site/example'
import { openPage, phone } from '../../../tests/browser'

test('a free site begins below its banner, also where the server drew it. Its background ends with it', async () => {
  const free = { ...exampleSite(), records: { renderFlags: { isQuvAdsAllowed: true } } }
  const places = []
  for (const [options, device] of [
    [{ site: free }, {}],
    [{ site: free, rendersPages: true }, phone],
    [{}, {}],
  ] as const) {
    const host = await startHost(options)
    onTestFinished(host.close)
    const page = await openPage(device)
    await page.goto(host.address)
    await page.waitForFunction('window.APP_LOADED')
    places.push(
      await page.evaluate(() => [
        document.querySelectorAll('#QUV_ADStop').length,
        document.getElementById('SITE_HEADER')!.getBoundingClientRect().top,
        document.documentElement.scrollHeight -
          document.getElementById('SITE_BACKGROUND')!.getBoundingClientRect().bottom,
      ]),
    )
  }
  expect(places).toEqual([
    [1, 50, 0],
    [1, 38, 0],
    [0, 0, 0],
  ])
})

test('on phones, the banner of a responsive site is no wider than the window', async () => {
  const site = siteOf([])
  site.records = { renderFlags: { isQuvAdsAllowed: true }, rendererModel: { siteMetaData: { isResponsive: true } } }
  const host = await startHost({ site })
  onTestFinished(host.close)
  const page = await openPage(phone)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const { x, width, height } = (await page.locator('#QUV_ADS .contents').boundingBox())!
  expect(x).toBeGreaterThanOrEqual(0)
  expect(x + width).toBeLessThanOrEqual(390)
  expect(height).toBeLessThan(50)
})
