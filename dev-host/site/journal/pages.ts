// The pottery's journal: a page with lists of posts, and one for a single post. Both belong to an older blog.
import { blogAppPartNames, blogPageIds } from '../../../src/helpers/blogParts'
import { type Box, type Part, page } from '../document'
import type { ExamplePage } from '../master'
import { line, text, words } from '../parts'

type BlogPart = keyof typeof blogAppPartNames
/** A part of the blog. Its data comes from the data service. */
const blogPart = (name: BlogPart, box: Box, mobile: Box | undefined, more: object = {}): Part => ({
  style: 'appPart',
  id: `journal-${name.toLowerCase().replaceAll('_', '-')}`,
  box,
  mobile,
  data: {
    type: 'AppPart',
    appInnerID: '10',
    appPartName: blogAppPartNames[name],
    viewName: 'Standard',
    appLogicParams: {},
    appLogicCustomizations: [],
    ...more,
  },
})
const perPage = (value: number, format = '') => ({
  fieldId: 'vars',
  key: 'itemsPerPage',
  view: 'Standard',
  format,
  value,
})

export const journal: ExamplePage = {
  id: 'journal',
  title: 'Journal',
  address: 'journal',
  description: 'What happens between two firings.',
  height: 3000,
  mobileHeight: 3580,
  color: 'paper',
  blogPage: blogPageIds.posts,
}
export const post: ExamplePage = {
  id: 'post',
  title: 'A post of the journal',
  address: 'single-post',
  description: 'What happens between two firings.',
  height: 3000,
  mobileHeight: 3580,
  color: 'paper',
  blogPage: blogPageIds.singlePost,
}

const heading = (title: string, [x, y]: [number, number], mobileY: number): Part[] => [
  text(words('headingS', title, { color: 'clay' }), [x, y, 280, 22], [20, mobileY, 280, 22]),
  line([x, y + 28, 280, 5], [20, mobileY + 26, 280, 5]),
]

export const journalPage = page(journal, [
  text(words('page', 'The journal'), [0, 80, 640, 66], [20, 40, 280, 42]),
  blogPart('TICKER', [0, 170, 980, 26], [20, 92, 280, 26]),
  line([0, 210, 980, 5], [20, 130, 280, 5]),
  blogPart('FEED', [0, 250, 620, 2600], [20, 164, 280, 1800], {
    appLogicCustomizations: [perPage(6), perPage(4, 'Mobile')],
  }),
  ...heading('WORTH READING AGAIN', [700, 250], 2000),
  blogPart('FEATURED_POSTS', [700, 294, 280, 180], [20, 2040, 280, 180]),
  ...heading('SUBJECTS', [700, 520], 2260),
  blogPart('CATEGORIES', [700, 564, 280, 220], [20, 2300, 280, 220]),
  ...heading('TAGS', [700, 830], 2560),
  blogPart('TAG_CLOUD', [700, 874, 280, 130], [20, 2600, 280, 130]),
  ...heading('BY MONTH', [700, 1050], 2770),
  blogPart('ARCHIVE', [700, 1094, 280, 720], [20, 2810, 280, 720]),
])

export const postPage = page(post, [
  blogPart('SINGLE_POST', [150, 80, 680, 1500], [20, 40, 280, 1500]),
  ...heading('READ ON', [150, 1640], 1580),
  blogPart('RELATED_POSTS', [150, 1690, 680, 260], [20, 1620, 280, 400]),
])
