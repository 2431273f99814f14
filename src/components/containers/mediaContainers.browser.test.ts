import { expect, test } from 'vitest'
import { button, container, siteOf } from '../../../dev-host'
import { openLive, serve } from '../../../tests/browser'

test('what is docked to the right of a stretched box keeps its distance from there', async () => {
  const inside = { ...button('Ask', undefined, [0, 10, 100, 40]), id: 'ask', docked: { right: { px: 10 } } }
  const box = container('mediaBox', [0, 0, 500, 100], undefined, [inside])
  const site = siteOf([{ ...box, docked: { left: { px: 100 }, right: { px: 200 } } }])
  const { address } = await serve({ site })
  const page = await openLive(address)
  expect(await page.locator('#ask').boundingBox()).toMatchObject({ x: 1280 - 200 - 10 - 100, width: 100 })
})
