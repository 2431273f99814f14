// Responsive sites have one structure for all widths, and the browser lays it out by the service's style sheet.
import { expect, onTestFinished, test } from 'vitest'
import { exampleSite, siteOf, startHost } from '../dev-host'
import { openingPhoto } from '../dev-host/site/parts'
import type { FeskInstance } from '../src/view-model'
import { openPage, phone } from './browser'

declare const feskInstance: FeskInstance

test('on phones, a photo fills its frame from the first moment, and opens in the size of the screen', async () => {
  const photo = openingPhoto('jug.jpg', 'A jug', [0, 500, 90, 90], [0, 500, 90, 90], 'The tall jug', 'For water.')
  const site = siteOf([{ ...photo, id: 'jug', style: 'photo' }])
  const html = '<style>#jug { position: relative; width: 300px; height: 300px }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await startHost({ site, rendersPages: true })
  onTestFinished(host.close)
  for (const javaScriptEnabled of [false, true]) {
    const page = await openPage({ ...phone, javaScriptEnabled })
    await page.goto(host.address)
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    const picture = page.locator('#jug quv-image')
    expect(await picture.boundingBox()).toEqual({ x: 0, y: 0, width: 300, height: 300 })
    if (!javaScriptEnabled) continue
    await picture.tap()
    const title = page.locator('[role=dialog]').getByText('The tall jug').first()
    await title.waitFor()
    expect((await title.boundingBox())!.height).toBeLessThan(30)
  }
})

test('the next page lies over the one that is left, and nothing of that one stays', async () => {
  const site = exampleSite()
  site.records!.rendererModel!.siteMetaData = { isResponsive: true }
  const host = await startHost({ site })
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  await page.evaluate(() => {
    const distances = new Set<number>()
    const note = () => {
      const [next, all] = ['glazes', 'SITE_PAGES'].map(id => document.getElementById(id)?.getBoundingClientRect().top)
      if (next !== undefined) distances.add(next - all!)
      requestAnimationFrame(note)
    }
    note()
    Object.assign(window, { distances })
  })
  await page.evaluate(() => feskInstance.$call('navigateTo', { pageId: 'glazes' }))
  await page.waitForFunction(() => document.getElementById('home')?.style.display === 'none')
  expect(await page.evaluate(() => [...(window as any).distances])).toEqual([0])
})
