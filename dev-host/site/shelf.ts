// A page with galleries of each kind.
import { type Box, type Item, type Part, page } from './document'
import type { ExamplePage } from './master'
import { background, button, image, pageLink, photo, type Span, text, words } from './parts'
import type { Color, StyleId } from './theme'

/**
 * There are no strips here, and parts have fixed positions, so one that grows means moving all
 * below it and raising both heights. The questions come last and end at 2906 + 389 = 3295 on
 * desktops and at 2400 + 1060 = 3460 on phones.
 */
export const shelf: ExamplePage = {
  id: 'shelf',
  title: 'From the shelf',
  address: 'shelf',
  description: 'What left the kiln this year, to look at from near.',
  height: 3390,
  mobileHeight: 3560,
  color: 'paper',
}

/**
 * These are pictures for the galleries, not the page record that pots.ts exports under the same
 * name. The file has no ending, because pictures adds ".jpg". The order matters too: galleries
 * choose their first picture by its index.
 */
const pots: [file: string, title: string, about: string][] = [
  ['jug', 'Jug for a long table', 'Holds two litres.\nThe handle was pulled, not cut.'],
  ['bowls', 'Bowls in a stack', 'Six that fit into each other.'],
  ['cups', 'Cups without handles', 'For tea that is not too hot.'],
  ['plates', 'Plates with an iron rim', 'The rim comes from the clay itself.'],
  ['vases', 'Three vases', 'One for each branch.'],
  ['kiln', 'The kiln on a Sunday', 'Two days after the fire went out.'],
  ['wheel', 'At the wheel', 'The first minute decides.'],
  ['bay', 'The bay below the studio', 'Where the sand in the glaze comes from.'],
]
/**
 * Turns the list round without losing a picture: from 2 gives cups to bay, then jug and bowls. A
 * start of 8 or more leaves the order as it is. Title and description come after the spread, so
 * they win over what image sets. The items are new on each call, so a gallery can change its own.
 */
const pictures = (from = 0): Item[] =>
  [...pots.slice(from), ...pots.slice(0, from)].map(([file, title, description]) => ({
    ...image(`${file}.jpg`, title),
    title,
    description,
    link: pageLink('pots'),
  }))

/**
 * The style and the type in the properties are given separately, so a caller has to keep them a
 * pair, such as "slideShow" with "SlideShowGalleryProperties". Without items, a gallery gets all
 * the pictures in their usual order.
 */
const gallery = (id: string, style: StyleId, box: Box, mobile: Box, properties: Item, items = pictures()): Part => ({
  id,
  style,
  box,
  mobile,
  properties,
  data: { type: 'ImageList', items },
})
/**
 * On desktops the two texts stand side by side, the second 8 lower. On phones they are stacked and
 * end 40 + 54 = 94 below mobileY. What follows begins 66 below y on desktops, and on phones 100
 * below mobileY, or 90 for the slide show.
 */
const heading = (title: string, about: string, y: number, mobileY: number): Part[] => [
  text(words('headingL', title, { tag: 'h2' }), [0, y, 460, 42], [20, mobileY, 280, 36]),
  text(words('bodyM', about, { color: 'stone' }), [500, y + 8, 480, 27], [20, mobileY + 40, 280, 54]),
]

/** A slide of a slide show, or a state of a box. It is as large as its container. */
const leaf = (
  id: string,
  style: StyleId,
  color: Color,
  [width, height]: Span,
  [mobileWidth, mobileHeight]: Span,
  title: string,
  about: string,
  left = 40,
  parts: Part[] = [],
): Part => ({
  id,
  style,
  box: [0, 0, width, height],
  mobile: [0, 0, mobileWidth, mobileHeight],
  design: { type: 'MediaContainerDesignData', background: background(color) },
  parts: [
    text(words('headingL', title, { color: 'white', tag: 'h3' }), [left, 50, 230, 42], [56, 36, mobileWidth - 108, 36]),
    text(words('bodyM', about, { color: 'white' }), [left, 104, 230, 81], [60, 84, mobileWidth - 120, 81]),
    ...parts,
  ],
})
/**
 * The sizes repeat the box of "shelf-slides", so change them together. With 80 free on the left,
 * the text runs from 80 to 310 and the photo from 340 to 560, which leaves 80 on the right as
 * well. The photo is given no box for phones.
 */
const slide = (id: string, color: Color, title: string, about: string, picture: string): Part =>
  leaf(id, 'slide', color, [640, 300], [280, 260], title, about, 80, [photo(picture, title, [340, 50, 220, 200])])
/**
 * The name is both the title and the end of the id, capital letter included. The buttons and
 * currentSlide refer to that id, as in "state-Dry", so a new name has to reach them too. The sizes
 * repeat the box of "shelf-states".
 */
const state = (name: string, color: Color, about: string): Part =>
  leaf(`state-${name}`, 'boxState', color, [310, 240], [280, 220], name, about)

/**
 * The first word is a key: it names the repeater's item and the copy of each text for that item.
 * It has to be unique, because of two copies with the same key only the later would remain. The
 * order here is the order of the items.
 */
const answers: [name: string, question: string, answer: string][] = [
  ['oven', 'May it go into the oven?', 'Yes, and into the freezer. Just not from one into the other.'],
  ['order', 'Can I order twenty of the same?', 'Twenty alike, yes. The same, no: each one is thrown by hand.'],
  [
    'crack',
    'The glaze has fine cracks. Is it broken?',
    'No. It cools faster than the clay under it, and sings while it does. Tea will draw the lines.',
  ],
  ['post', 'How do you send them?', 'In straw, on Tuesdays.'],
  ['colour', 'Why is my bowl darker than the picture?', 'It stood further back in the kiln.'],
]
/** A part of a repeater's card. The copies have their own texts. */
const copied = (part: Part, wordsOf: (answer: (typeof answers)[number]) => string): Part => ({
  ...part,
  copies: Object.fromEntries(answers.map(answer => [answer[0], { ...part.data!, text: wordsOf(answer) }])),
})
/**
 * The text of the card itself. In the copies, copied puts each question in its place and keeps the
 * rest of the part's data.
 */
const question = words('headingM', 'What people ask', { tag: 'h3' })
/**
 * The boxes are measured for five answers. Three cards fill a row of 3 * 310 + 2 * 25 = 980, so
 * two rows need 182 + 25 + 182 = 389. On phones the cards are stacked: 5 * 192 + 4 * 25 = 1060.
 * With a sixth answer desktops stay the same, but phones need 217 more, and so does the page's
 * mobileHeight.
 */
const questions: Part = {
  id: 'shelf-questions',
  style: 'repeater',
  box: [0, 2906, 980, 389],
  mobile: [20, 2400, 280, 1060],
  data: { type: 'Repeater', items: answers.map(([name]) => name) },
  properties: {
    type: 'CardsLayoutProperties',
    alignment: 'left',
    direction: 'ltr',
    gap: { horizontal: 25, vertical: 25 },
  },
  parts: [
    {
      id: 'shelf-question',
      style: 'repeaterCard',
      box: [0, 0, 310, 182],
      mobile: [0, 0, 280, 192],
      design: { type: 'MediaContainerDesignData', background: background('linen') },
      parts: [
        copied(text(question, [24, 20, 262, 32], [20, 18, 240, 32]), ([, asked]) => words('headingM', asked)),
        copied(text(words('bodyS', ''), [24, 66, 262, 66], [20, 62, 240, 72]), ([, , answer]) =>
          words('bodyS', answer, { color: 'stone' }),
        ),
      ],
    },
  ],
}

/**
 * The galleries start at 0, 2, 4 and 7, so each opens with another picture: jug, cups, vases, bay.
 * The grid shows 3 * 2 = 6 of the eight at a time, and the matrix begins with four, so one more
 * row brings the rest. The slide show blanks the descriptions in copies of its items. Each state
 * button gets its id after the spread and steers "shelf-states" to the state of the same name. The
 * three stand 105 apart and end at 670 + 210 + 100 = 980, in line with the box below.
 */
export const shelfPage = page(shelf, [
  text(words('page', 'From the shelf'), [0, 80, 700, 70], [20, 40, 280, 50]),
  text(words('bodyS', 'In the kiln now: day two of three', { color: 'stone' }), [700, 96, 280, 23], undefined),
  {
    id: 'shelf-kiln',
    style: 'progress',
    box: [700, 126, 280, 8],
    mobile: undefined,
    data: { type: 'ProgressBar', label: 'In the kiln now' },
    properties: { type: 'ProgressBarProperties', value: 2, maxValue: 3 },
  },
  ...heading('This week’s firing', 'Rest at either end, and the row glides on.', 190, 120),
  gallery('shelf-row', 'sliderGallery', [0, 256, 980, 240], [20, 220, 280, 150], {
    type: 'SliderGalleryProperties',
    margin: 16,
    loop: true,
    maxSpeed: 4,
    imageMode: 'clipImage',
    aspectRatio: 1.3,
    galleryImageOnClickAction: 'zoomMode',
  }),
  ...heading('The whole year', 'Six at a time. They turn by themselves until you look closer.', 580, 430),
  gallery(
    'shelf-pages',
    'gridGallery',
    [0, 646, 980, 500],
    [20, 530, 280, 330],
    {
      type: 'PaginatedGridGalleryProperties',
      numCols: 3,
      maxRows: 2,
      margin: 14,
      transition: 'seq_crossFade_All',
      transDuration: 0.8,
      autoplay: true,
      autoplayInterval: 4,
      galleryImageOnClickAction: 'zoomMode',
      goToLinkText: 'See all pots',
    },
    pictures(2),
  ),
  ...heading('Side by side', 'Four now, and the rest when you ask for it.', 1230, 910),
  gallery(
    'shelf-grid',
    'matrixGallery',
    [0, 1296, 980, 240],
    [20, 1010, 280, 110],
    {
      type: 'MatrixGalleryProperties',
      numCols: 4,
      maxRows: 1,
      incRows: 1,
      margin: 14,
      galleryImageOnClickAction: 'goToLink',
      alignText: 'left',
    },
    pictures(4),
  ),
  ...heading('One at a time', 'As large as the page allows.', 1620, 1170),
  gallery(
    'shelf-show',
    'slideShow',
    [0, 1686, 980, 600],
    [20, 1260, 280, 250],
    {
      type: 'SlideShowGalleryProperties',
      galleryImageOnClickAction: 'zoomMode',
      autoplay: false,
      showAutoplay: false,
      transDuration: 0.8,
    },
    pictures(7).map(picture => ({ ...picture, description: '' })),
  ),
  ...heading('How it comes to be', 'Three steps, and three states of a pot.', 2350, 1570),
  {
    id: 'shelf-slides',
    style: 'slides',
    box: [0, 2416, 640, 300],
    mobile: [20, 1670, 280, 260],
    properties: {
      type: 'BoxSlideShowProperties',
      autoPlay: true,
      autoPlayInterval: 5,
      transition: 'SlideHorizontal',
      transDuration: 0.6,
      navigationButtonMargin: 6,
    },
    parts: [
      slide('slide-clay', 'deep', 'First the clay', 'It rests for a month.', 'wheel.jpg'),
      slide(
        'slide-work',
        'rust',
        'Then the work',
        'It is cut from the block, beaten flat, rolled up and beaten again, until no air is left in it. Then it is thrown, dried, ' +
          'turned, dried again, and glazed with the ash of the last fire. Whatever breaks on the way goes back into the water.',
        'bowls.jpg',
      ),
      slide('slide-fire', 'umber', 'And the fire', 'Fourteen hours, and two days of waiting.', 'kiln.jpg'),
    ],
  },
  ...['Wet', 'Dry', 'Fired'].map(
    (name, at): Part => ({
      ...button(name, undefined, [670 + at * 105, 2416, 100, 44], [20 + at * 95, 1960, 90, 44]),
      id: `show-${name}`,
      steers: { targetId: 'shelf-states', name: 'moveToSlide', params: { slide: `state-${name}` } },
    }),
  ),
  {
    id: 'shelf-states',
    style: 'stateBox',
    box: [670, 2476, 310, 240],
    mobile: [20, 2020, 280, 220],
    properties: { type: 'StateBoxProperties', currentSlide: 'state-Dry', transition: 'CrossFade', transDuration: 0.3 },
    parts: [
      state('Wet', 'night', 'Dark and heavy.'),
      state('Dry', 'stone', 'Pale, and it breaks at a touch.'),
      state('Fired', 'clay', 'It rings.'),
    ],
  },
  ...heading('What people ask', 'And what we say, every Sunday.', 2840, 2300),
  questions,
])
