/*
 * Checks that media items survive being written as text and read back, and that bad input gives an
 * error record instead of an exception. The second table holds texts that are only read, such as
 * the older image form and a video with a slash before its "#".
 */
import { expect, test } from 'vitest'
import { createMediaItemUri, isValidMediaItemUri, type MediaItem, parseMediaItemUri } from './mediaItems'

// Each item must hold exactly the fields that reading returns. That is why the picture has an
// empty title: it is written as "_.jpg" and read back as "".
test.each<[claim: string, item: MediaItem, uri: string]>([
  [
    'a picture without a title',
    { type: 'image', mediaId: 'abc.jpg', title: '', width: 100, height: 80 },
    'quv:image://v1/abc.jpg/_.jpg#originWidth=100&originHeight=80',
  ],
  [
    'a title with a slash, a hash and half an escape',
    { type: 'document', mediaId: 'a.pdf', title: 'May/June #1 %2F.pdf' },
    'quv:document://v1/a.pdf/May%2FJune%20%231%20%252F.pdf',
  ],
  [
    'a video with its poster',
    { type: 'video', mediaId: 'v1', posterId: 'p.jpg', width: 4, height: 3, title: 'Kiln' },
    'quv:video://v1/v1/Kiln#posterUri=p.jpg&posterWidth=4&posterHeight=3',
  ],
  [
    'a sound',
    { type: 'audio', mediaId: 'a.mp3', title: 'Fire.mp3', duration: 7 },
    'quv:audio://v1/a.mp3/Fire.mp3#duration=7',
  ],
])('%s is written and read back', (_, item, uri) => {
  expect(createMediaItemUri(item)).toEqual({ item: uri })
  expect(parseMediaItemUri(uri)).toEqual(item)
  // "constructor" is inherited by every object, so a plain lookup would find something that is not
  // a list of patterns.
  expect([isValidMediaItemUri(uri, item.type), isValidMediaItemUri(uri, 'constructor')]).toEqual([true, false])
})

test.each([
  [7, { error: 'non_string_media_id' }],
  ['quv:image://v1/a.jpg/b.jpg', { error: 'bad_media_id' }],
  ['quv:cup://v1/a/b', { error: 'unknown_media_type' }],
  ['image://v1/a.jpg/100_80/b.jpg', { type: 'image', mediaId: 'a.jpg', title: 'b.jpg', width: 100, height: 80 }],
  [
    'quv:video://v1/v/Kiln/#posterUri=p&posterWidth=4&posterHeight=3',
    { type: 'video', mediaId: 'v', title: 'Kiln', posterId: 'p', width: 4, height: 3 },
  ],
])('%s is read as %o', (text, expected) => expect(parseMediaItemUri(text)).toEqual(expected))

test('a video needs an id, a poster and a size', () => {
  const errorOf = (item: object) => createMediaItemUri({ type: 'video', ...item } as MediaItem)
  // Each item adds one field, which fixes the order of the checks: id, poster, then size.
  expect([errorOf({}), errorOf({ mediaId: 'v' }), errorOf({ mediaId: 'v', posterId: 'p' })]).toEqual([
    { error: 'empty_media_id' },
    { error: 'empty_poster_id' },
    { error: 'missing_width_height' },
  ])
})
