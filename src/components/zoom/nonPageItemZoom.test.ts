/*
 * Checks that opening a zoom stores the picture together with its gallery, and that closing it
 * stores null.
 */
import { expect, test } from 'vitest'
import { nonPageItemZoomAspect } from './nonPageItemZoom'

test('only a picture with its gallery can be zoomed', () => {
  let zoom: unknown = null
  const site = { setNonPageItemZoom: (next: unknown) => void (zoom = next) }
  const { setNonPageItemZoom: open, unsetNonPageItemZoom: close } = nonPageItemZoomAspect.functionLibrary!
  const image = { id: 'a', type: 'Image' }

  open!.call(site, image, [image])
  expect(zoom).toEqual({ image, galleryData: [image] })
  // A wrong type, a missing gallery and missing arguments are all refused, and the zoom that is
  // already open stays.
  for (const args of [[{ type: 'QuvVideo' }, []], [image], []]) expect(() => open!.call(site, ...args)).toThrow('only with (imageData, galleryData)')
  expect(zoom).not.toBeNull()
  close!.call(site)
  expect(zoom).toBeNull()
})
