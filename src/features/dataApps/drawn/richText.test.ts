// @vitest-environment jsdom
import type { VNode } from 'preact'
import { expect, test, vi } from 'vitest'
import { elementsOf, type RichTextTools } from './richText'

// The narrower of layout and file wins: min(600, 150) is 150. Without a layout the 680 of the text
// stands in, and min(680, 1500) is 680.
test.each([
  ['as its owner has made it', { width: 200 }, 1500, 200],
  ['as a wide blog', { width: 940 }, 1500, 940],
  ['as its file, where that is small', { width: 600 }, 150, 150],
  ['as the text, if nobody says more', undefined, 1500, 680],
])('a photo in a text is as wide %s', (_, layout, width, expected) => {
  vi.stubGlobal('CSS', { supports: () => false })
  const description = { componentType: 'wysiwyg.viewer.components.WPhoto', dataQuery: '#a', layout }
  const refMap = { '#a': { src: 'a.jpg', width, height: width } }
  // `isMobileView` is left out and counts as false, so the limit for phones doesn't cut 940 down
  // to 680.
  const tools = { mayLoadOutside: true, mediaAddress: (path: string) => path } as RichTextTools
  const [photo] = elementsOf({ text: `<img quv-comp='${JSON.stringify(description)}'>`, refMap }, tools)
  expect((photo as VNode<{ width: number }>).props.width).toBe(expected)
})
