// The workshop page: how pots are made, and courses.
import { type Part, page } from './document'
import { firingWidget } from './firing'
import type { ExamplePage } from './master'
import {
  background,
  button,
  choice,
  columnsStrip,
  drawing,
  field,
  line,
  moving,
  pageLink,
  photo,
  shaded,
  strip,
  text,
  words,
} from './parts'
import { pageSize } from './theme'

/**
 * The facts are structured data in the vocabulary of schema.org, with the amount and the currency
 * apart. They repeat the first entry of `courses`: 18 to 21 is three hours, and the price is 45
 * there, too. Change both together.
 */
export const workshop: ExamplePage = {
  id: 'workshop',
  title: 'Workshop',
  address: 'workshop',
  description: 'From the clay pit to the kiln in five weeks, and evenings at the wheel.',
  facts: {
    '@context': 'https://schema.org',
    '@type': 'Course',
    name: 'Your first evening at the wheel',
    description: 'Three hours, two pots, and clay up to the elbows.',
    provider: { '@type': 'Organization', name: 'Salvenna Pottery' },
    offers: { '@type': 'Offer', price: '45', priceCurrency: 'EUR', category: 'Paid' },
  },
  ...pageSize,
  color: 'paper',
}

/**
 * Places are counted from the top of the strip, which is 620 high, or 692 on mobile. The photo
 * ends at 96 + 440 = 536, and so does the firing widget with 444 + 92, which keeps their lower
 * edges level.
 */
const intro: Part[] = [
  text(words('headingS', 'FIVE WEEKS FROM PIT TO TABLE', { color: 'clay' }), [0, 110, 400, 22], [20, 48, 280, 22]),
  text(words('page', 'Nothing here is in a hurry'), [0, 142, 440, 130], [20, 78, 280, 82]),
  text(
    words(
      'bodyL',
      'Clay that dries too fast cracks, and glaze that cools too fast turns grey. ' +
        'So we have learned to wait, and to make the next pot meanwhile.',
    ),
    [0, 292, 400, 126],
    [20, 176, 280, 186],
  ),
  photo('wheel.jpg', 'A wet bowl on the potter’s wheel', [500, 96, 480, 440], [20, 384, 280, 176]),
  firingWidget([0, 444, 400, 92], [20, 580, 280, 84]),
]

/**
 * The order counts: `step` takes both the number and the place from the index. A fifth entry would
 * begin at 190 + 2 * 200 = 590 and its text would end at 720, beyond the strip's 660, so the strip
 * would have to grow and those below it to move.
 */
const steps: [title: string, about: string][] = [
  ['Dig', 'In autumn, when the pit is dry. One cart of red clay lasts a year, and smells of rain until spring.'],
  ['Throw', 'A pound for a bowl, half of it for a cup. The rings that fingers leave are meant to stay.'],
  ['Dip', 'Three seconds in the bucket. The bare foot shows what the pot is made of.'],
  ['Fire', 'Fourteen hours up, two days down. Nobody opens the door before the Sunday, not even we.'],
]
/**
 * Gives a flat list of parts for one step, which `flatMap` joins to those of the others in the
 * strip.
 */
const step = ([title, about]: (typeof steps)[number], index: number): Part[] => {
  // Two columns on the desktop, one on mobile. Index 3 gives x = 510, y = 190 + 200 = 390 and
  // mobileY = 150 + 570 = 720. The right column ends at 510 + 470 = 980, the full width.
  const [x, y, mobileY] = [(index % 2) * 510, 190 + Math.floor(index / 2) * 200, 150 + index * 190]
  return [
    line([x, y, 470, 5], [20, mobileY, 280, 5]),
    text(words('headingL', `${index + 1}`, { color: 'clay' }), [x, y + 24, 40, 42], [20, mobileY + 20, 30, 36]),
    text(words('headingL', title, { tag: 'h3' }), [x + 70, y + 24, 300, 42], [60, mobileY + 20, 240, 36]),
    text(words('bodyM', about, { color: 'stone' }), [x + 70, y + 74, 390, 56], [60, mobileY + 62, 240, 110]),
  ]
}

/**
 * One row each. Four fit above the form: the last name ends at 216 + 192 + 34 = 442, and the
 * address field begins at 490. A fifth would end at 506 and run into it.
 */
const courses: [name: string, when: string, price: string][] = [
  ['Your first evening', 'Thursdays, 18 to 21', '€ 45'],
  ['A set of four cups', 'Two Saturdays, 10 to 16', '€ 160'],
  ['Children and parents', 'Sundays, 10 to 12', '€ 30'],
  ['Günter’s glazes 2027', 'The last Wednesday', '€ 55'],
]
/**
 * Rows are 64 apart on the desktop and 92 on mobile, where the time stands below the name. The
 * price is aligned to the right in a box that ends where the line does, at 980 or 300.
 */
const course = ([name, when, price]: (typeof courses)[number], row: number): Part[] => [
  line([0, 200 + row * 64, 980, 5], [20, 150 + row * 92, 280, 5]),
  text(words('headingM', name), [0, 216 + row * 64, 400, 34], [20, 164 + row * 92, 220, 32]),
  text(words('bodyM', when, { color: 'stone' }), [440, 220 + row * 64, 340, 27], [20, 200 + row * 92, 220, 27]),
  text(words('bodyM', price, { align: 'right' }), [880, 220 + row * 64, 100, 27], [240, 167 + row * 92, 60, 27]),
]

/**
 * Three columns of 316 take 948 of the 980. On mobile they are stacked, 360 in all, and the next
 * strip begins 420 below this one. A fourth has no room in either.
 */
const figures: [figure: string, about: string][] = [
  ['1,260°', 'and the glaze decides'],
  ['14 hours', 'up, and two days down'],
  ['8 wheels', 'and one teacher, every Thursday'],
]
/** A translucent column with a number and its text. */
const figure = ([value, about]: (typeof figures)[number]) => ({
  width: 316,
  mobileHeight: 120,
  back: background('ink', undefined, 0.6),
  parts: [
    text(words('headingXL', value, { color: 'cream', align: 'center' }), [20, 150, 276, 56], [20, 20, 280, 40]),
    text(words('bodyM', about, { color: 'paper', align: 'center' }), [20, 214, 276, 58], [20, 68, 280, 27]),
  ],
})

/**
 * Each strip begins where the one before ends: 0 + 620, 620 + 660 = 1280, 1280 + 460 = 1740, and
 * on mobile 692 + 972 = 1664. Whoever changes a height must move all strips below it. The button
 * "What to bring" finds its popover by `toggles`, which must equal the popover's id; both have no
 * mobile box.
 */
export const workshopPage = page(workshop, [
  strip('paperStrip', [0, 620], [0, 692], intro),
  strip(
    'linenStrip',
    [620, 660],
    [692, 972],
    [
      text(words('headingXL', 'Four things to do, and a lot of waiting'), [0, 90, 700, 56], [20, 56, 280, 76]),
      ...steps.flatMap(step),
    ],
  ),
  columnsStrip([1280, 460], 1664, moving(shaded('kiln.jpg', 'umber', 0.35), 'kiln', 6), figures.map(figure), 15),
  strip(
    'paperStrip',
    [1740, 640],
    [2084, 812],
    [
      text(words('headingXL', 'Try it yourself'), [0, 90, 600, 56], [20, 60, 280, 40]),
      drawing(
        'jug.svg',
        'A jug, half dipped into its glaze',
        ['clay', 'sea', 'stone'],
        [860, 70, 120, 110],
        [220, 44, 80, 76],
      ),
      ...courses.flatMap(course),
      button('See the next evenings', pageLink('evenings'), [0, 510, 220, 48], [20, 722, 280, 48]),
      {
        ...button('What to bring', undefined, [236, 510, 170, 48], undefined, 'lightButton'),
        id: 'bring',
        toggles: 'what-to-bring',
      },
      {
        style: 'popover',
        id: 'what-to-bring',
        box: [236, 566, 300, 156],
        mobile: undefined,
        parts: [
          text(words('headingM', 'Nothing, really'), [24, 20, 250, 34]),
          text(
            words('bodyS', 'Short nails, clothes that may turn grey, and an hour more than you had planned.', {
              color: 'stone',
            }),
            [24, 60, 252, 70],
          ),
        ],
      },
      {
        ...field('Your address', 'you@example.com', [440, 490, 260, 66], [20, 528, 280, 68], { textType: 'email' }),
        id: 'visitor-address',
      },
      choice(
        'What you would like to make',
        'Choose one',
        ['A bowl', 'A cup', 'A vase'],
        [720, 490, 260, 66],
        [20, 626, 280, 68],
      ),
    ],
  ),
  strip(
    'seaStrip',
    [2380, 620],
    [2896, 728],
    [
      photo('jug.jpg', 'A white jug in low evening light', [0, 100, 460, 420], [20, 44, 280, 260]),
      text(
        words('headingXL', 'Two hundred and fifty glazes, one wall', { color: 'paper' }),
        [540, 130, 440, 108],
        [20, 336, 280, 76],
      ),
      text(
        words(
          'bodyM',
          'Every test tile since the first firing hangs by the door. Most were mistakes, and a few of those became our best colours.',
          { color: 'mist' },
        ),
        [540, 258, 400, 84],
        [20, 432, 280, 136],
      ),
      button('See the glaze wall', pageLink('glazes'), [540, 376, 180, 48], [20, 596, 280, 48], 'lightButton'),
    ],
  ),
])
