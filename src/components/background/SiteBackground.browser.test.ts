import sharp from 'sharp'
import { expect, test } from 'vitest'
import { siteOf } from '../../../dev-host/site/example'
import { container } from '../../../dev-host/site/parts'
import { openLive, serve } from '../../../tests/browser'

test('beside a box that reaches over the edge of the site, a narrow window shows the colour of the page', async () => {
  const site = siteOf([container('clayBox', [800, 300, 400, 100], undefined, [])])
  for (const item of Object.values(site.pages['masterPage']!.data['document_data']!)) delete item['mediaRef']
  const host = await serve({ site })
  const page = await openLive(host.address, { isPainted: true, viewport: { width: 820, height: 500 } })
  await page.evaluate(() => scrollTo(1000, 0))
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(1200)
  const { data } = await sharp(await page.screenshot({ clip: { x: 800, y: 200, width: 1, height: 1 } }))
    .removeAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true })
  const background = await page
    .locator('#SITE_BACKGROUNDcurrent')
    .evaluate(part => getComputedStyle(part).backgroundColor)
  expect(background).toContain([...data].join(', '))
  expect([...data]).not.toEqual([255, 255, 255])
})
