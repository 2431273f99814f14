// Three pages that their owner has programmed: an order with its price, the firings of the year, and a place at the wheel
// for a friend whom the page knows by name. Their scripts are in the folder "code".
import { type Part, page } from './document'
import type { ExamplePage } from './master'
import { background, button, choice, field, line, photo, strip, text, words } from './parts'

/**
 * Both heights are repeated in the page's only strip, so change them together. On phones the photo
 * comes last and ends at 584 + 260 = 844 of 900.
 */
export const order: ExamplePage = {
  id: 'order',
  title: 'Thrown for you',
  address: 'order',
  description: 'Choose a pot and its glaze, and see what it costs.',
  height: 740,
  mobileHeight: 900,
  color: 'paper',
}
/**
 * The strip repeats these heights. The list ends at 336 + 389 = 725 on desktops and at 250 + 780 =
 * 1030 on phones.
 */
export const firings: ExamplePage = {
  id: 'firings',
  title: 'Lit on a Friday',
  address: 'firings',
  description: 'The next firings, and what goes in.',
  height: 820,
  mobileHeight: 1110,
  color: 'paper',
}
/**
 * The photo sets the length on phones: it ends at 564 + 220 = 784 of 840.
 */
export const place: ExamplePage = {
  id: 'place',
  title: 'Keep me a wheel',
  address: 'place',
  description: 'A place at the wheel, for tonight or later.',
  height: 740,
  mobileHeight: 840,
  color: 'paper',
}

/**
 * The name replaces an id that the part already had, because it comes after the spread. The part
 * that was passed in stays as it was.
 */
const named = (code: string, part: Part): Part => ({ ...part, id: code, code })
/**
 * The order of the three parts is fixed, since placePage takes them apart by position. The lead
 * ends at 214 + 94 = 308, and what follows on these pages begins at 336. On phones it ends at 232,
 * and the firings begin at 250.
 */
const opening = (over: string, title: string, lead: string): Part[] => [
  text(words('headingS', over, { color: 'clay' }), [0, 96, 420, 22], [20, 48, 280, 22]),
  text(words('page', title), [0, 128, 460, 66], [20, 78, 280, 42]),
  text(words('bodyL', lead), [0, 214, 420, 94], [20, 138, 280, 94]),
]

/**
 * The text about the glaze starts as a space, and its box keeps the room free above the photo on
 * phones. The price is aligned right and ends with the line above it, at 200 + 220 = 420, or at
 * 300 on phones.
 */
export const orderPage = page(order, [
  strip(
    'paperStrip',
    [0, 740],
    [0, 900],
    [
      ...opening(
        'ONE OF A KIND',
        'Thrown for you',
        'Tell us what you need, and in which glaze. It leaves the kiln within five weeks.',
      ),
      named(
        'pot',
        choice(
          'The pot',
          'Choose one',
          ['Breakfast bowl', 'Water jug', 'Round vase'],
          [0, 336, 200, 66],
          [20, 264, 280, 68],
        ),
      ),
      named(
        'glaze',
        choice(
          'Its glaze',
          'Choose one',
          ['Milk', 'Harbour', 'Celadon', '志野 Shino'],
          [220, 336, 200, 66],
          [20, 348, 280, 68],
        ),
      ),
      line([0, 436, 420, 5], [20, 444, 280, 5]),
      text(words('bodyM', 'What it costs', { color: 'stone' }), [0, 460, 200, 27], [20, 466, 160, 27]),
      named(
        'price',
        text(words('headingXL', 'from € 26', { align: 'right' }), [200, 448, 220, 56], [140, 456, 160, 40]),
      ),
      named('about-glaze', text(words('bodyS', ' ', { color: 'stone' }), [0, 520, 420, 48], [20, 514, 280, 48])),
      photo('bowls.jpg', 'Bowls in a stack', [500, 96, 480, 540], [20, 584, 280, 260]),
    ],
  ),
])

/**
 * The prefix goes into both id and code, so "day" is known as "firing-day" outside this page's
 * definition.
 */
const card = (name: string, part: Part): Part => named(`firing-${name}`, part)
/**
 * The list starts with one item and a card without copies, unlike the questions in shelf.ts. Three
 * cards fill a row, as 3 * 310 + 2 * 25 = 980, and the box has room for two rows, 172 + 25 + 172 =
 * 369 of 389. On phones four cards take 723 of 780.
 */
export const firingsPage = page(firings, [
  strip(
    'paperStrip',
    [0, 820],
    [0, 1110],
    [
      ...opening('THE YEAR AT THE KILN', 'Lit on a Friday', 'Bring your own pots until the evening before.'),
      named('firings-list', {
        style: 'repeater',
        box: [0, 336, 980, 389],
        mobile: [20, 250, 280, 780],
        data: { type: 'Repeater', items: ['first'] },
        properties: {
          type: 'CardsLayoutProperties',
          alignment: 'left',
          direction: 'ltr',
          gap: { horizontal: 25, vertical: 25 },
        },
        parts: [
          card('card', {
            style: 'repeaterCard',
            box: [0, 0, 310, 172],
            mobile: [0, 0, 280, 162],
            design: { type: 'MediaContainerDesignData', background: background('linen') },
            parts: [
              card('day', text(words('headingM', 'Soon', { tag: 'h2' }), [24, 22, 262, 34], [20, 18, 240, 32])),
              card('what', text(words('bodyM', 'Ask us', { color: 'stone' }), [24, 62, 262, 54], [20, 56, 240, 54])),
              card('heat', text(words('bodyS', ' ', { color: 'clay' }), [24, 124, 262, 24], [20, 118, 240, 24])),
            ],
          }),
        ],
      }),
    ],
  ),
])

/**
 * Taken apart here because the title needs a name of its own before it goes into the page. The
 * other two pages spread the opening as it is.
 */
const [over, title, lead] = opening(
  'EIGHT WHEELS',
  'Keep me a wheel',
  'Write your name, and how many evenings you would like to come.',
)
/**
 * The marks after over, title and lead hold as long as opening returns three parts. The answer
 * stands to the right of the button on desktops, from 190 to 480 and so clear of the photo at 500.
 * On phones it is below the button, from 494 to 548.
 */
export const placePage = page(place, [
  strip(
    'paperStrip',
    [0, 740],
    [0, 840],
    [
      over!,
      named('greeting', title!),
      lead!,
      named('visitor', field('Your name', 'Ana', [0, 336, 420, 66], [20, 254, 280, 68])),
      named('evenings-wanted', field('Evenings', '1', [0, 422, 200, 66], [20, 338, 280, 68])),
      named('keep', button('Keep it', undefined, [0, 516, 170, 48], [20, 430, 280, 48])),
      named('answer', text(words('bodyM', ' ', { color: 'clay' }), [190, 526, 290, 54], [20, 494, 280, 54])),
      photo('wheel.jpg', 'A wet bowl on the potter’s wheel', [500, 96, 480, 540], [20, 564, 280, 220]),
    ],
  ),
])
