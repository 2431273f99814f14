// Checks values from parts of the view model that load later.
import { expect, test, vi } from 'vitest'
import { fromPart } from './joints'
import { testSite } from './testSite'

test('a part of the view model loads on first use, and then provides its values', async () => {
  const site = testSite({ SeoAspect: { seoReturnedStatusCode: 403 } })
  const status = fromPart(part => part.seo)
  expect(site.$read(status)).toBeUndefined()
  site.setServersPageLeft(true)
  await vi.waitFor(() => expect(site.$read(status)).toMatchObject({ status: 403 }))
})
