// The pots for sale, in three groups. The menu has links to them.
import { type Part, page } from './document'
import type { ExamplePage } from './master'
import { anchor, background, columnsStrip, hoverBox, line, mailLink, openingPhoto, strip, text, words } from './parts'
import { colors, pageSize } from './theme'

/**
 * The size comes from the theme's pageSize, where the pages in scripted.ts and shelf.ts give a
 * height of their own. The last strip of this page ends at 2560 + 440 = 3000 on desktops, so check
 * the size when strips change.
 */
export const pots: ExamplePage = {
  id: 'pots',
  title: 'Pots',
  address: 'pots',
  description: 'Bowls, plates, cups, jugs and vases from our own clay.',
  ...pageSize,
  color: 'paper',
}

/**
 * A price is a text and not a number, so that "ask us" can stand where the others have an amount.
 * The title and the about text are used twice, in the opening photo and beside it.
 */
interface Group {
  title: string
  about: string
  uri: string
  alt: string
  prices: [name: string, price: string][]
}

/**
 * The step from one price to the next, on desktops and on phones alike. The fifth row's text ends
 * at 301 + 4 * 46 + 27 = 512 of the strip's 620. On phones a sixth would end at 746 of 760, and a
 * seventh would begin below the strip, at 765.
 */
const ROW = 46

/** A group of pots. On desktops, pictures are on the left and on the right in turn. */
const group = ({ title, about, uri, alt, prices }: Group, isLeft: boolean): Part[] => {
  // Both layouts fill a width of 980 with a gap of 60: 540 + 60 + 380, or 380 + 60 + 540. Phones
  // have one column, so there the side makes no difference.
  const [picture, column] = isLeft ? [0, 600] : [440, 0]
  return [
    openingPhoto(uri, alt, [picture, 80, 540, 460], [20, 48, 280, 250], title, about),
    text(words('headingXL', title), [column, 80, 380, 56], [20, 326, 280, 40]),
    text(words('bodyM', about, { color: 'stone' }), [column, 148, 380, 84], [20, 374, 280, 84]),
    ...prices.flatMap(([name, price], row) => [
      line([column, 290 + row * ROW, 380, 5], [20, 478 + row * ROW, 280, 5]),
      text(words('bodyM', name), [column, 301 + row * ROW, 280, 27], [20, 489 + row * ROW, 200, 27]),
      text(
        words('bodyM', price, { align: 'right' }),
        [column + 280, 301 + row * ROW, 100, 27],
        [220, 489 + row * ROW, 80, 27],
      ),
    ]),
  ]
}

/**
 * The order counts, because potsPage takes the groups by index and repeats their titles in its
 * anchors. Translations are found by the exact text, so a text that changes here needs its phrase
 * changed too. The order page writes "from € 26", the price of the breakfast bowl, by hand.
 */
const groups: Group[] = [
  {
    title: 'Bowls and plates',
    about: 'Wide enough for soup and bread at once. The glaze takes the oven, the freezer and the dishwasher.',
    uri: 'plates.jpg',
    alt: 'A table laid with plates and a blue bowl',
    prices: [
      ['Salt dish', '€ 9'],
      ['Breakfast bowl', '€ 26'],
      ['Dinner plate', '€ 32'],
      ['Salad bowl', '€ 68'],
      ['Set for two', '€ 140'],
    ],
  },
  {
    title: 'Cups and jugs',
    about: 'Thin at the lip, heavy at the foot. The handle is pulled, not pressed, and bends a little with every pot.',
    uri: 'cups.jpg',
    alt: 'Cups in a row on a shelf',
    prices: [
      ['Espresso cup', '€ 16'],
      ['Cup with handle', '€ 24'],
      ['Beaker', '€ 18'],
      ['Water jug', '€ 74'],
      ['Milk jug', '€ 38'],
    ],
  },
  {
    title: 'Vases',
    about: 'Narrow necks that hold one branch upright, and round ones that let tulips fall as they like.',
    uri: 'vases.jpg',
    alt: 'Three vases in the morning sun',
    prices: [
      ['Bud vase', '€ 28'],
      ['Round vase', '€ 58'],
      ['Bottle vase', '€ 72'],
      ['Floor vase', '€ 190'],
      ['To your drawing', 'ask us'],
    ],
  },
]

/**
 * Positions count from the column's own edge, not from the page's. On phones the last text ends at
 * 156 + 110 = 266, within the column's height of 320.
 */
const care: Part[] = [
  text(words('headingXL', 'Sent with care, or kept for you', { color: 'paper' }), [0, 88, 420, 108], [20, 64, 280, 76]),
  text(
    words(
      'bodyM',
      'We pack in straw and old newspapers. If a pot breaks on its way, we make another one. Orders leave on Tuesdays.',
      { color: 'mist' },
    ),
    [0, 212, 400, 84],
    [20, 156, 280, 110],
  ),
]
/**
 * The link in the text finds its target by id: "#orders-mail" in dataquery belongs to the entry
 * "orders-mail" in the list after the boxes. Rename both together. The address is also written
 * twice, once to be read and once for the link.
 */
const orders: Part[] = [
  text(words('headingS', 'ORDERS', { color: 'peach' }), [80, 100, 380, 22], [20, 64, 280, 22]),
  text(
    words('headingL', '<a dataquery="#orders-mail">shop@salvenna.example</a>', { color: 'paper' }),
    [80, 128, 380, 42],
    [20, 92, 280, 36],
    [{ id: 'orders-mail', ...mailLink('shop@salvenna.example') }],
  ),
  text(
    words('bodyS', 'Tell us the name, the number and the glaze from the wall. We answer in the evening.', {
      color: 'mist',
    }),
    [80, 182, 340, 48],
    [20, 140, 280, 74],
  ),
]

/**
 * Each strip begins where the one before it ends: 260 + 620 = 880 on desktops, 240 + 760 = 1000 on
 * phones. A strip that grows moves everything below it, and the anchors repeat the tops of their
 * groups. The strip with the jug has an empty column, because the hover box is a part of the page
 * and is only placed over it: 2220 to 2460 lies within 2120 to 2560.
 */
export const potsPage = page(pots, [
  text(words('page', 'Pots'), [0, 96, 400, 66], [20, 48, 280, 42]),
  text(
    words(
      'bodyL',
      'What stands on the shelf today is gone on Sunday. If you have missed something, write to us: we throw it again.',
    ),
    [0, 176, 600, 64],
    [20, 104, 280, 124],
  ),
  strip('paperStrip', [260, 620], [240, 760], group(groups[0]!, true)),
  strip('linenStrip', [880, 620], [1000, 760], group(groups[1]!, false)),
  strip('paperStrip', [1500, 620], [1760, 760], group(groups[2]!, true)),
  anchor('bowls', 'Bowls and plates', 260, 240),
  anchor('cups', 'Cups and jugs', 880, 1000),
  anchor('vases', 'Vases', 1500, 1760),
  {
    ...columnsStrip([2120, 440], 2520, { ...background('umber', 'jug.jpg'), scrollType: 'scroll' }, [
      { width: 980, mobileHeight: 420, parts: [] },
    ]),
    entrance: { action: 'bgScrub', name: 'BgParallax', duration: 1 },
  },
  hoverBox(
    'cracked',
    {
      ...background('ink', 'vases.jpg'),
      scrollType: 'none',
      showOverlayForMediaType: 'all',
      colorOverlay: `{color_${colors.ink}}`,
      colorOverlayOpacity: 0.72,
    },
    [0, 2220, 340, 240],
    [20, 2600, 280, 240],
    [
      text(
        words('headingL', 'What becomes of those that crack?', { color: 'white' }),
        [32, 72, 276, 84],
        [24, 60, 232, 108],
      ),
    ],
    [
      text(
        words(
          'bodyL',
          'They stand along the garden wall, and lizards move in. Come and choose one: they cost nothing.',
          { color: 'paper' },
        ),
        [32, 48, 276, 126],
        [24, 32, 232, 156],
      ),
    ],
  ),
  columnsStrip([2560, 440], 2940, background('deep'), [
    { width: 490, mobileHeight: 320, alignment: 100, back: background('night', undefined, 0.4), parts: care },
    { width: 490, mobileHeight: 320, alignment: 0, parts: orders },
  ]),
])
