import { parseHTML } from 'linkedom'
import { expect, test } from 'vitest'
import { placeRoomStyles } from './placeRoom'

test.each([
  ['below a header that stays in a grid', '', ':target{scroll-margin-top:92px}'],
  ['at the top of the window if that header is collapsed', 'data-collapsed="true"', ''],
])('a place begins %s', (_, state, styles) => {
  const room = '<div id="SITE_HEADER-placeholder" style="height:92px;display:block"></div>'
  const { document } = parseHTML(`<main><header id="SITE_HEADER" ${state}></header>${room}</main>`)
  expect(placeRoomStyles(document.querySelector('main') as unknown as HTMLElement)).toBe(styles)
})
