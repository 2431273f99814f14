// The pottery's journal: a page with lists of posts, and one for a single post. Both belong to an older blog.
import { blogAppPartNames, blogPageIds } from '../../../src/helpers/blogParts'
import { type Box, type Part, page } from '../document'
import type { ExamplePage } from '../master'
import { line, text, words } from '../parts'

/**
 * Taken from the keys of the table of names, so a misspelt part doesn't compile. The key also
 * gives the component its id: FEATURED_POSTS becomes "journal-featured-posts".
 */
type BlogPart = keyof typeof blogAppPartNames
/** A part of the blog. Its data comes from the data service. */
const blogPart = (name: BlogPart, box: Box, mobile: Box | undefined, more: object = {}): Part => ({
  style: 'appPart',
  id: `journal-${name.toLowerCase().replaceAll('_', '-')}`,
  box,
  mobile,
  data: {
    type: 'AppPart',
    appInnerID: '12',
    appPartName: blogAppPartNames[name],
    viewName: 'Standard',
    appLogicParams: {},
    appLogicCustomizations: [],
    ...more,
  },
})
/**
 * One setting for the feed. The journal passes it twice, 6 posts without a format and 4 for
 * "Mobile", so its twenty stories need four pages or five.
 */
const perPage = (value: number, format = '') => ({
  fieldId: 'vars',
  key: 'itemsPerPage',
  view: 'Standard',
  format,
  value,
})

/**
 * The heights follow from the parts below: the archive ends at 1125 + 936 = 2061, and 60 more make
 * 2121. On phones the space at 4071 is 50 high, which makes 4121. With blogPage, pageItem writes
 * an AppPage instead of a plain page.
 */
export const journal: ExamplePage = {
  id: 'journal',
  title: 'Journal',
  address: 'journal',
  description: 'What happens between two firings.',
  height: 2121,
  mobileHeight: 4121,
  color: 'paper',
  blogPage: blogPageIds.posts,
}
/**
 * Counted like the journal: 1070 + 208 + 60 = 1338, and 1462 + 50 = 1512 on phones.
 */
export const post: ExamplePage = {
  id: 'post',
  title: 'A post of the journal',
  address: 'single-post',
  description: 'What happens between two firings.',
  height: 1338,
  mobileHeight: 1512,
  color: 'paper',
  blogPage: blogPageIds.singlePost,
}

/** On phones, only a component keeps the end of a growing page apart from the footer. */
const space = (mobileY: number): Part => ({ ...text('', [0, 0, 0, 0], [20, mobileY, 280, 50]), box: undefined })

/**
 * The desktop place is free, but on phones a heading always starts at 20, in the single column. It
 * returns two parts, so callers have to spread it.
 */
const heading = (title: string, [x, y]: [number, number], mobileY: number): Part[] => [
  text(words('headingS', title, { color: 'clay' }), [x, y, 280, 22], [20, mobileY, 280, 22]),
  line([x, y + 28, 280, 5], [20, mobileY + 26, 280, 5]),
]

/**
 * On phones each part starts 40 below its heading, and the next heading 40 below the part: the
 * feed ends at 164 + 2080 = 2244, so the heading is at 2284 and the featured posts at 2324.
 * Another height for one part shifts everything after it, down to the space and the page's
 * mobileHeight.
 */
export const journalPage = page(journal, [
  text(words('page', 'The journal'), [0, 80, 640, 66], [20, 40, 280, 42]),
  blogPart('TICKER', [0, 170, 980, 22], [20, 92, 280, 22]),
  line([0, 210, 980, 5], [20, 130, 280, 5]),
  blogPart('FEED', [0, 250, 620, 1670], [20, 164, 280, 2080], {
    appLogicCustomizations: [perPage(6), perPage(4, 'Mobile')],
  }),
  ...heading('WORTH READING AGAIN', [700, 250], 2284),
  blogPart('FEATURED_POSTS', [700, 294, 280, 200], [20, 2324, 280, 200]),
  ...heading('SUBJECTS', [700, 540], 2564),
  blogPart('CATEGORIES', [700, 584, 280, 225], [20, 2604, 280, 225]),
  ...heading('TAGS', [700, 855], 2869),
  blogPart('TAG_CLOUD', [700, 899, 280, 136], [20, 2909, 280, 136]),
  ...heading('BY MONTH', [700, 1081], 3085),
  blogPart('ARCHIVE', [700, 1125, 280, 936], [20, 3125, 280, 936]),
  space(4071),
])

/**
 * The post's box ends at 970, and at 992 on phones; the heading follows 50 below in both.
 */
export const postPage = page(post, [
  blogPart('SINGLE_POST', [150, 80, 680, 890], [20, 40, 280, 952]),
  ...heading('READ ON', [150, 1020], 1042),
  blogPart('RELATED_POSTS', [150, 1070, 680, 208], [20, 1092, 280, 360]),
  space(1462),
])
