// A page with about a thousand components, for measuring: a wall of test tiles.
import { type Part, page } from './document'
import type { ExamplePage } from './master'
import { anchor, anchorLink, container, line, text, topLink, words } from './parts'
import { type Color, pageSize } from './theme'

/**
 * The id is also written as text elsewhere: in the links of this page, in the site's menu, and in
 * the group of pages with the offer in master.ts. A new id has to go there too.
 */
export const glazes: ExamplePage = {
  id: 'glazes',
  title: 'The glaze wall',
  address: 'glazes',
  description: 'Two hundred and fifty test tiles, from the first firing to the last.',
  ...pageSize,
  color: 'paper',
}

/**
 * This fills 25 rows of ten on desktop and 50 rows of five on phones. The last link of the page
 * stands at fixed heights below them, 2936 and 3522, so another number of tiles means moving it by
 * hand.
 */
const TILES = 250
/**
 * The order and the length both count, because colorOf picks by position. With 16 colours, a step
 * of 7 to the next tile never lands on the same one: tile 0 is sea, tile 1 is straw, and tile 10,
 * below the first, is 73 % 16 = 9, amber. With seven colours, a whole row would look alike.
 */
const glazeColors: Color[] = [
  'sea',
  'haze',
  'deep',
  'mist',
  'moss',
  'sage',
  'fern',
  'straw',
  'honey',
  'amber',
  'clay',
  'peach',
  'rust',
  'linen',
  'sand',
  'stone',
]
/**
 * Seven words here and six below have no common divisor, so the pairs repeat only after 42 tiles.
 */
const first = ['Slate', 'Reed', 'Salt', 'Ash', 'Moss', 'Rust', 'Fog']
const second = ['one', 'milk', 'deep', 'dry', 'rain', 'bark']

/** The colour of a tile. Neighbours have different colours. */
const colorOf = (number: number): Color => glazeColors[(number * 7 + Math.floor(number / 10) * 3) % glazeColors.length]!

/**
 * A new dark colour has to be added here as well, or its tiles get ink for their text.
 */
const isDark = (color: Color): boolean => ['sea', 'deep', 'fern', 'amber', 'clay', 'rust', 'stone'].includes(color)

/**
 * Counts from 0, while the label counts from 1. For 213 the label is 214, the colour is 1554 % 16
 * = 2, deep, with white text, and the name is "Ash dry". The line and the name have no box for
 * phones, where a tile shows just its number.
 */
const tile = (number: number): Part => {
  const [column, row] = [number % 10, Math.floor(number / 10)]
  // Five columns end at 20 + 4 * 57 + 52 = 300, which leaves the same margin of 20 on both sides
  // of a phone's 320.
  const [mobileColumn, mobileRow] = [number % 5, Math.floor(number / 5)]
  const color = isDark(colorOf(number)) ? 'white' : 'ink'
  return container(
    `${colorOf(number)}Box`,
    [column * 98 + 4, 320 + row * 104, 90, 96],
    [20 + mobileColumn * 57, 256 + mobileRow * 65, 52, 61],
    [
      text(words('bodyXS', `${number + 1}`, { color }), [8, 8, 74, 18], [6, 6, 44, 20]),
      line([8, 66, 74, 5], undefined, 'darkLine'),
      text(
        words('bodyXS', `${first[number % first.length]} ${second[number % second.length]}`, { color }),
        [8, 72, 78, 18],
      ),
    ],
  )
}

/** Tiles that have links at the top of the page. */
const steps = [51, 101, 151, 201]
/**
 * Each dataquery has to match the id of a link in the list that glazesPage passes along with this
 * text.
 */
const stepLinks = steps.map(number => `<a dataquery="#to-tile-${number}">${number}</a>`).join(' &nbsp;·&nbsp; ')

/**
 * The anchors repeat the arithmetic of tile, a little higher, so that a tile doesn't stick to the
 * edge of the window. Tile 51 starts row 5 at 320 + 520 = 840, and its anchor is at 824; on phones
 * it is 906 and 898. This needs steps that start a row, such as 51 or 101, else the division
 * leaves a fraction.
 */
export const glazesPage = page(glazes, [
  text(words('page', 'The glaze wall'), [4, 96, 600, 66], [20, 48, 280, 42]),
  text(
    words('bodyL', 'One tile for each recipe. Take the number with you when you order.'),
    [4, 176, 760, 32],
    [20, 104, 280, 94],
  ),
  text(
    words('bodyM', `Go to tile &nbsp;${stepLinks}`, { color: 'clay' }),
    [4, 244, 760, 27],
    [20, 208, 280, 27],
    steps.map(number => ({ id: `to-tile-${number}`, ...anchorLink('glazes', `tile-${number}`) })),
  ),
  ...Array.from({ length: TILES }, (_, number) => tile(number)),
  ...steps.map(number =>
    anchor(`tile-${number}`, `Tile ${number}`, 304 + ((number - 1) / 10) * 104, 248 + ((number - 1) / 5) * 65),
  ),
  text(
    words('bodyM', '<a dataquery="#glazes-top">Back to the top</a>', { color: 'clay' }),
    [4, 2936, 400, 27],
    [20, 3522, 280, 27],
    [{ id: 'glazes-top', ...topLink('glazes') }],
  ),
])
