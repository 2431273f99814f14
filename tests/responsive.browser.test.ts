// Responsive sites have one structure for all widths, and the browser lays it out by the service's style sheet.
import { expect, onTestFinished, test } from 'vitest'
import { siteOf, startHost } from '../dev-host'
import { openingPhoto } from '../dev-host/site/parts'
import { openPage, phone } from './browser'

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
