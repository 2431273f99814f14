// Checks the element in a gallery of an application.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../../dev-host'
import { openPage } from '../../../../tests/browser'

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

test('the pictures get their places, whichever quotes the texts are written in, and follow the size of the gallery', async () => {
  const page = await openPage()
  await page.goto(`${host.address}/?experiments=bv_quvFlowGallery`)
  await page.waitForFunction('customElements.get("quv-flow-gallery")')
  await page.evaluate(() => {
    const items = [
      { width: 100, height: 100, title: "the potter's jug" },
      { width: 100, height: 100 },
    ]
    const gallery = document.createElement('div')
    const pictures = items.map(() => '<div class="gallery-item-container" style="position:absolute"></div>').join('')
    gallery.innerHTML = `${pictures}<quv-flow-gallery style="display:block"></quv-flow-gallery>`
    gallery.id = 'flow'
    gallery.style.cssText = 'position:absolute;top:0;left:0;width:210px'
    const options = "{'isRTL':true,'rowHeight':90,'externalInfoHeight':30}"
    const attributes = { 'parent-id': 'flow', 'observe-resize': '', items: JSON.stringify(items), options }
    for (const [name, value] of Object.entries(attributes))
      gallery.lastElementChild!.setAttribute(`data-${name}`, value)
    document.body.append(gallery)
  })
  const places = () =>
    page.locator('#flow .gallery-item-container').evaluateAll(all =>
      all.map(item => {
        const { left, top, width, height } = item.getBoundingClientRect()
        return [left, top, width, height].map(Math.round)
      }),
    )
  await expect.poll(places).toEqual([
    [120, 0, 90, 120],
    [20, 0, 90, 120],
  ])
  await page.evaluate(() => void (document.getElementById('flow')!.style.width = '110px'))
  await expect.poll(places).toEqual([
    [60, 0, 50, 80],
    [0, 0, 50, 80],
  ])
})
