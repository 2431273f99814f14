/*
 * Checks that a value picked from a late part reads undefined at first and, after a page change,
 * appears once the part has loaded.
 */
import { expect, test, vi } from 'vitest'
import { fromPart } from './lateParts'
import { testSite } from './testSite'

test('a part comes when a page first wants it, and its values speak from then on', async () => {
  const site = testSite({ SeoAspect: { seoReturnedStatusCode: 403 } })
  const status = fromPart('seo', part => part.seo)
  expect(site.$read(status)).toBeUndefined()
  site.setPageNumber(2)
  await vi.waitFor(() => expect(site.$read(status)?.status).toBe(403))
})
