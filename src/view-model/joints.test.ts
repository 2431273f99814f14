import { expect, test, vi } from 'vitest'
import { fromPart } from './joints'
import { testSite } from './testSite'

test('a part comes when a page first wants it, and its values speak from then on', async () => {
  const site = testSite({ SeoAspect: { seoReturnedStatusCode: 403 } })
  const status = fromPart(part => part.seo)
  expect(site.$read(status)).toBeUndefined()
  site.setPageNumber(2)
  await vi.waitFor(() => expect(site.$read(status)).toMatchObject({ status: 403 }))
})
