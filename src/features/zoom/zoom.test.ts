import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'

test('only a picture with its gallery can be zoomed', () => {
  const site = testSite({})
  const zoom = () => site.$model.NonPageItemZoomAspect.nonPageItemZoom
  const image = { id: 'a', type: 'Image' }

  site.$call('setNonPageItemZoom', image, [image])
  expect(zoom()).toEqual({ image, galleryData: [image] })
  for (const args of [[{ id: 'v', type: 'QuvVideo' }, []], [image], []] as const) {
    expect(() => site.$call('setNonPageItemZoom', ...(args as []))).toThrow('only with (imageData, galleryData)')
  }
  expect(zoom()).not.toBeNull()
  site.$call('unsetNonPageItemZoom')
  expect(zoom()).toBeNull()
})
