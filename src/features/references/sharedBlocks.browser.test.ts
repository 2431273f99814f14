// Checks that nobody waits long for a block whose page is slow.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { siteOf, text } from '../../../dev-host'
import type { Box, Part } from '../../../dev-host/site/document'
import { container, image, sharedBlock } from '../../../dev-host/site/parts'
import { documentFile } from '../../../dev-host/siteFolder'
import { hold, holdCode, openLive, openPage, serve, takeConsole } from '../../../tests/browser'

const box = (y: number, height = 40): Box => [0, y, 280, height]
const gallery: Part = {
  style: 'gridGallery',
  box: box(40, 150),
  mobile: undefined,
  data: { type: 'ImageList', items: [image('jug.jpg', 'A jug')] },
  properties: { type: 'PaginatedGridGalleryProperties', numCols: 1, maxRows: 1 },
}
const pots: Part[] = [
  { ...container('card', box(0, 200), undefined, [text('<p>In the block</p>', box(0)), gallery]), id: 'block' },
]
/** The document that holds the block. */
const document = `**/*${documentFile('pots').replace('.json', '')}*`

test.each([
  ['in the window', 40, (page: Page) => hold(page, document)],
  ['below the window', 2000, (page: Page) => hold(page, document)],
  ['with slow code', 40, (page: Page) => holdCode(page, 'PaginatedGridGallery')],
])("who goes on needn't wait for a block %s of the page that he leaves", async (_, y, holdBack) => {
  const place = [text('<p>Order</p>', box(0)), sharedBlock('pots', 'block', box(y, 200))]
  const site = siteOf({ home: [], place, pots, workshop: [text('<p>Workshop</p>', box(0))] })
  const page = await openLive((await serve({ site })).address, { isFirstVisit: true })
  await holdBack(page)
  const go = (pageId: string) =>
    page.evaluate(`feskInstance.$call('navigateTo', { pageId: '${pageId}', anchorData: 'SCROLL_TO_TOP' })`)
  await go('place')
  await page.waitForTimeout(700)
  await go('workshop')
  await page.locator('#workshop').getByText('Workshop').waitFor({ timeout: 2500 })
  takeConsole()
})

test('a page that the browser draws comes without a block whose page is never answered', async () => {
  const home = [text('<p>Home</p>', box(0)), sharedBlock('pots', 'block', box(60, 200))]
  const { address } = await serve({ site: siteOf({ home, pots }) })
  const page = await openPage()
  await hold(page, document)
  await page.goto(address)
  await page.locator('#home').getByText('Home').waitFor({ timeout: 12_000 })
  expect(await page.getByText(/didn.t load/).count()).toBe(0)
  takeConsole()
})
