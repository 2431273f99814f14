import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { anchorCompId } from './target'

test.each([
  ['by its item', '#top', 'header'],
  ['by the name that site code gave', 'prices', 'table'],
  ['by its own id', 'footer', 'footer'],
])('an anchor names a component %s', (_, anchor, compId) => {
  const role = { connection: { items: [{ type: 'QuvCodeConnectionItem', role: 'prices' }] } }
  const site = testSite({
    nodes: {
      table: { connectionQuery: 'connection' },
      other: { connectionQuery: 'connection', metaData: { pageId: 'shop' } },
    },
    data: { document_data: { top: { type: 'Anchor', compId: 'header' } }, connections_data: role },
  })
  expect(anchorCompId(site.$read, anchor)).toBe(compId)
})
