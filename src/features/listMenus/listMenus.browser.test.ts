import { expect, onTestFinished, test } from 'vitest'
import { exampleSite, startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'
import { VERTICAL } from './types'

test.each([
  [1600, 'right'],
  [1000, 'left'],
])('in a window of %i pixels, the lists of a menu at the right edge open to the %s', async (width, side) => {
  const site = exampleSite()
  const header = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  const menu = header.components!.find(({ id }) => id === 'site-menu')!
  Object.assign(menu, { componentType: VERTICAL, layout: { ...menu.layout!, x: 800, width: 180, height: 160 } })
  const style = site.pages['masterPage']!.data['theme_data']![menu.styleId!]!
  style['skin'] = menu.skin = 'wysiwyg.common.components.verticalmenu.viewer.skins.VerticalMenuTextSkin'
  const host = await startHost({ site })
  onTestFinished(host.close)
  const page = await openPage({ viewport: { width, height: 800 } })
  await page.goto(`${host.address}/workshop`)
  await page.waitForFunction('window.APP_LOADED')
  const entry = page.locator('#site-menu').getByRole('link', { name: 'Pots', exact: true })
  await entry.hover()
  const [around, inside] = await Promise.all([
    entry.boundingBox(),
    page.locator('#site-menu').getByRole('link', { name: 'Vases' }).boundingBox(),
  ])
  expect(inside!.x > around!.x ? 'right' : 'left').toBe(side)
})
