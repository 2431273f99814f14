/*
 * Checks the address and the height that `pictureElement` gives to a picture from the site's
 * media.
 */
import { expect, test } from 'vitest'
import { pictureElement } from './pictures'

const tools = { mayLoadOutside: true, mediaAddress: (path: string) => `/media/${path}` }
const size = { width: 1500, height: 1000 }

// At a width of 300, a file of 1500 by 1000 is 300 / 1.5 = 200 high.
test.each([
  ['is asked for as large as it is shown', size, {}, [expect.stringMatching(/w_300,h_200/), 200]],
  ['is asked for whole if its size is unknown', {}, {}, ['/media/jug.jpg', undefined]],
  ['keeps the shape of its place even then', {}, { ratio: 1 }, ['/media/jug.jpg', 300]],
])('a picture %s', (_, own, place, expected) => {
  const { src, height } = pictureElement({ src: 'jug.jpg', ...own }, { width: 300, ...place }, tools)!.props as any
  expect([src, height]).toEqual(expected)
})
