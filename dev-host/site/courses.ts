// The courses of the pottery: a list whose look its owner has designed.
import { page } from './document'
import type { ExamplePage } from './master'
import { line, text, words } from './parts'

export const courses: ExamplePage = {
  id: 'courses',
  title: 'Courses',
  address: 'courses',
  description: 'Four ways to get clay under your nails.',
  height: 1374,
  mobileHeight: 1870,
  color: 'paper',
}

/**
 * The views below read these fields by name, as `name`, `text` or inside expressions, so renaming
 * one here means renaming it there as well. Only `bring` may be missing.
 */
interface Course {
  name: string
  evenings: number
  price: number
  picture: string
  text: string
  bring?: string
}
/**
 * A course's position makes its id, `course-0` for the first. The list of ids and the items are
 * both derived from this array, so adding or moving a course here keeps them in step.
 */
const offered: Course[] = [
  {
    name: 'First bowls',
    evenings: 4,
    price: 160,
    picture: 'wheel.jpg',
    text: 'For people who have never touched a wheel. You go home with two bowls, and with a third that leans.',
    bring: 'An apron, short nails, and something to eat. The kettle is ours.',
  },
  {
    name: 'Cups with handles',
    evenings: 3,
    price: 130,
    picture: 'cups.jpg',
    text: 'A handle is half of a cup. We pull, bend and stick until yours holds a hot coffee and two fingers.',
    bring: 'Your favourite cup. We want to know why it is.',
  },
  {
    name: 'Five glazes',
    evenings: 2,
    price: 95,
    picture: 'vases.jpg',
    text: 'Dip, pour, and wait. Each glaze on three clays, so that you see what the fire makes of it.',
  },
  {
    name: 'A night at the kiln',
    evenings: 1,
    price: 40,
    picture: 'kiln.jpg',
    text: 'Somebody has to look after the fire until six in the morning. It is warm, and there is soup.',
    bring: 'Wool or cotton. Nothing that melts.',
  },
]

const [LIST, COURSE] = ['Array', 'Course']
const label = (data: string, style: string) => ({ data, comp: { name: 'Label', style } })
/**
 * Marks a string as an expression to be worked out for each course, where a plain string in `data`
 * names a field.
 */
const calls = ($expr: string) => ({ $expr })
/**
 * What stands beside or below the picture, shared by the desktop and the phone view. The second
 * label joins evenings and price: "4 evenings · 160 €" for First bowls, but "1 evening · 40 €" for
 * the night at the kiln. The toggle is hidden where `bring` is missing, as with Five glazes.
 */
const facts = [
  label('name', 'Heading M'),
  {
    data: calls('String.concat(evenings, map(evenings, 1, " evening", " evenings"), " · ", price, " €")'),
    comp: { name: 'Label', style: 'Body S' },
  },
  label('text', 'Body M'),
  {
    comp: {
      name: 'Toggle',
      hidden: calls('not(bring)'),
      on: 'Hide what to bring',
      off: 'What to bring',
      items: [label('bring', 'Body M')],
    },
  },
]
/**
 * The width is the only difference between the views: 360 beside the words on desktops, 280 above
 * them on phones, which is the full width of the list's box there.
 */
const picture = (width: number) => ({ data: 'picture', comp: { name: 'Image', width } })
/** The views for desktops, and those for phones, where the picture stands above the words. */
const views = [
  { forType: LIST, name: 'Rows', comp: { name: 'VBox', spacing: 48 } },
  { forType: LIST, name: 'Rows', format: 'Mobile', comp: { name: 'VBox', spacing: 36 } },
  {
    forType: COURSE,
    name: 'Rows',
    comp: { name: 'HBox', spacing: 40, items: [picture(360), { comp: { name: 'VBox', width: 480, items: facts } }] },
  },
  { forType: COURSE, name: 'Rows', format: 'Mobile', comp: { name: 'VBox', items: [picture(280), ...facts] } },
]

/**
 * The names have to agree along the whole chain: the part `courses` points to the selector
 * `offered`, which lists the ids of the items, and the views apply by type and by the name `Rows`.
 * In the items, picture and text are taken out of the course and put back as typed objects, while
 * the other fields stay as they are.
 */
export const courseList = {
  repo: {
    parts: { courses: { type: COURSE, viewName: 'Rows', dataSelector: 'offered' } },
    dataSelectors: [
      {
        id: 'offered',
        logicalTypeName: 'IB.ManualSelectedList',
        forType: COURSE,
        itemIds: offered.map((_, at) => `course-${at}`),
        hiddenItemIds: [],
      },
    ],
    views,
  },
  types: [{ name: COURSE }],
  tags: {},
  version: 1,
  items: offered.map(({ picture, text, ...course }, at) => ({
    ...course,
    _iid: `course-${at}`,
    _type: COURSE,
    picture: { _type: 'quv:Image', src: picture, title: course.name, width: 1500, height: 1000 },
    text: { _type: 'quv:RichText', text: `<p>${text}</p>`, links: [] },
  })),
}

/**
 * `appPartName` must be the key under `parts` in the list above. The list's box has a fixed height
 * and ends 60 above the page's bottom in both layouts: at 1314 of 1374 on desktops, at 1810 of
 * 1870 on phones. Longer content needs new numbers here and in `courses`.
 */
export const coursesPage = page(courses, [
  text(words('page', 'Courses'), [0, 80, 640, 66], [20, 40, 280, 42]),
  line([0, 170, 980, 5], [20, 100, 280, 5]),
  {
    style: 'listPart',
    id: 'courses-list',
    box: [0, 210, 980, 1104],
    mobile: [20, 140, 280, 1670],
    data: { type: 'AppBuilderComponent', appInnerID: '13', appPartName: 'courses' },
  },
])
