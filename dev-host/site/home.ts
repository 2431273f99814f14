// The home page, with a picture of the bay as its background.
import { type Part, page } from './document'
import type { ExamplePage } from './master'
import {
  anchor,
  anchorLink,
  anchorsMenu,
  background,
  button,
  container,
  mediaBox,
  pageLink,
  photo,
  pictureStrip,
  strip,
  text,
  words,
} from './parts'
import { pageSize } from './theme'

/**
 * The master page names this id as the main page of the site. The picture serves as background and
 * also as the page's ogImageRef. No opacity is given, so background decides about it.
 */
export const home: ExamplePage = {
  id: 'home',
  title: 'Home',
  address: 'home',
  tabTitle: 'Salvenna Pottery: stoneware from the hill above the bay',
  description: 'Stoneware for every day, made on the hill above the bay.',
  ...pageSize,
  color: 'deep',
  picture: 'bay.jpg',
}

/**
 * These parts lie directly on the page, so their heights count from its top. Those of about, kinds
 * and visit count from the top of their strips. The second button needs the anchor "visit", which
 * homePage sets further down.
 */
const hero: Part[] = [
  text(
    words('headingS', 'STONEWARE FROM THE HILL ABOVE THE BAY', { color: 'cream' }),
    [0, 150, 600, 22],
    [20, 96, 280, 42],
  ),
  text(words('title', 'Made slowly,<br>used every day', { color: 'white' }), [0, 186, 680, 160], [20, 146, 280, 88]),
  text(
    words(
      'bodyL',
      'Bowls, cups and vases with the colours of the coast: slate water, dry grass, and the red clay under it.',
      { color: 'paper' },
    ),
    [0, 372, 480, 96],
    [20, 252, 280, 128],
  ),
  button('See the pots', pageLink('pots'), [0, 500, 160, 48], [20, 404, 280, 48]),
  button('Come and visit', anchorLink('home', 'visit'), [176, 500, 160, 48], [20, 464, 280, 48], 'lineButton'),
]

/**
 * The photo ends at 540 of the strip's 640 on desktop, and at 702 of 768 on phones, where it comes
 * last. Longer text moves what is below it, and then the strip's height in homePage has to grow
 * too.
 */
const about: Part[] = [
  text(words('headingS', 'TWO HANDS, ONE WHEEL', { color: 'clay' }), [0, 130, 400, 22], [20, 64, 280, 22]),
  text(words('headingXL', 'We dig our clay an hour from here'), [0, 164, 420, 108], [20, 94, 280, 76]),
  text(
    words(
      'bodyM',
      'It is red, a little coarse, and turns the brown of toast in the kiln. ' +
        'Each pot is thrown on the wheel, dried for a week, and dipped by hand, so no two glazes end on the same line.',
    ),
    [0, 296, 400, 110],
    [20, 186, 280, 164],
  ),
  button('How we work', pageLink('workshop'), [0, 436, 150, 48], [20, 374, 280, 48]),
  photo(
    'vases.jpg',
    'Three vases on a wooden table in the morning sun',
    [480, 100, 500, 440],
    [20, 462, 280, 240],
    pageLink('workshop'),
  ),
]

/**
 * The last text of a card is the id of an anchor on the page "pots". The const assertion keeps
 * each card a tuple, which card takes apart by position, so the order of the five texts matters.
 */
const cards = [
  [
    'Bowls and plates',
    'From the small salt dish to the wide salad bowl.',
    'bowls.jpg',
    'A blue bowl and a stack of white ones',
    'bowls',
  ],
  ['Cups and jugs', 'Light in the hand, with room for two fingers.', 'cups.jpg', 'Cups in a row on a shelf', 'cups'],
  ['Vases', 'For one branch, or for half the garden.', 'jug.jpg', 'A white jug in low evening light', 'vases'],
] as const
/**
 * Three cards fill the width exactly: the last starts at 2 * 336 = 672 and ends at 980. On phones
 * they stand below each other, the last from 840 to 1160. Each one floats in 0.12 seconds after
 * the one before. A fourth would lie outside the page on desktop and below the strip on phones.
 */
const card = ([name, about, uri, alt, anchorId]: (typeof cards)[number], index: number): Part => ({
  ...container(
    'card',
    [index * 336, 200, 308, 382],
    [20, 160 + index * 340, 280, 320],
    [
      photo(uri, alt, [0, 0, 308, 250], [0, 0, 280, 200], anchorLink('pots', anchorId)),
      text(words('headingM', name), [24, 272, 260, 34], [20, 216, 240, 32]),
      text(words('bodyS', about, { color: 'stone' }), [24, 310, 260, 48], [20, 250, 240, 50]),
    ],
  ),
  entrance: { name: 'FloatIn', duration: 0.8, delay: index * 0.12, params: { direction: 'bottom' } },
})

/**
 * map hands the index to card as its second argument, which gives each card its place and its
 * delay.
 */
const kinds: Part[] = [
  text(
    words('headingXL', 'For the table, the shelf and the sill', { align: 'center' }),
    [90, 96, 800, 56],
    [20, 60, 280, 76],
  ),
  ...cards.map(card),
]

/**
 * This box counts from the top of the page and lies in the middle of the kiln picture: 2110 to
 * 2310 within 2000 to 2420, and on phones 2648 to 2848 within 2568 to 2928. If that strip moves,
 * this has to move with it.
 */
const saying = mediaBox(
  background('ink', undefined, 0.82),
  [0, 2110, 420, 200],
  [20, 2648, 280, 200],
  [
    text(
      words('headingL', '“At 1,260 degrees the glaze decides for itself.”', { color: 'white' }),
      [36, 36, 350, 84],
      [24, 28, 232, 104],
    ),
    text(
      words('headingS', 'FIRING DAY: LAST FRIDAY OF THE MONTH', { color: 'straw' }),
      [36, 140, 350, 22],
      [24, 140, 232, 42],
    ),
  ],
)

/**
 * On desktop the photo takes the left side and the texts start at 540. On phones everything is
 * stacked, and the button ends at 588 of the strip's 652.
 */
const visit: Part[] = [
  photo('wheel.jpg', 'A wet bowl on the potter’s wheel', [0, 96, 460, 380], [20, 56, 280, 220]),
  text(words('headingS', 'VISIT', { color: 'peach' }), [540, 120, 400, 22], [20, 304, 280, 22]),
  text(
    words('headingXL', 'The door is open when the kiln is not', { color: 'paper' }),
    [540, 152, 440, 108],
    [20, 334, 280, 76],
  ),
  text(
    words('bodyM', 'Wednesday to Sunday, ten to six. Take the path behind the harbour church, and follow the smoke.', {
      color: 'mist',
    }),
    [540, 280, 420, 58],
    [20, 424, 280, 84],
  ),
  button('Try the wheel yourself', pageLink('workshop'), [540, 372, 210, 48], [20, 540, 280, 48], 'lightButton'),
]

/**
 * Each strip starts where the one before ends: 680 + 640 = 1320, then 2000, 2420 and 3000, and on
 * phones 580 + 768 = 1348, then 2568, 2928 and 3580. A strip that grows therefore pushes down all
 * that follow, along with their anchors, which repeat the tops of their strips. The saying comes
 * after the picture strip that it lies on.
 */
export const homePage = page(home, [
  ...hero,
  anchor('clay', 'Our clay', 680, 580),
  strip('paperStrip', [680, 640], [580, 768], about),
  anchor('kinds', 'What we make', 1320, 1348),
  strip('linenStrip', [1320, 680], [1348, 1220], kinds),
  pictureStrip('kiln.jpg', 'Pots glowing in the kiln', [2000, 420], [2568, 360]),
  saying,
  anchor('visit', 'Visit', 2420, 2928),
  strip('seaStrip', [2420, 580], [2928, 652], visit),
  anchorsMenu('places', 'Welcome', 128),
])
