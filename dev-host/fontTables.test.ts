import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { fontRoom } from './fontTables'

// What a browser measured of the same letters.
test.each([
  ['cormorant-garamond', { width: 0.386, ascent: 0.924, descent: 0.287, lineGap: 0 }],
  ['work-sans', { width: 0.4922, ascent: 0.93, descent: 0.243, lineGap: 0 }],
])('%s takes the room that its tables tell', (name, expected) => {
  const room = fontRoom(readFileSync(`${import.meta.dirname}/site/fonts/${name}.woff2`))!
  expect({ ...room, width: Number(room.width.toFixed(4)) }).toEqual(expected)
})

test('what is no such file takes no known room', () => expect(fontRoom(Buffer.from('wOFF'))).toBeUndefined())
