// @vitest-environment jsdom
// Checks what belongs to a blog besides its posts: films, likes, tags for search engines, and counts of months.
import { expect, test, vi } from 'vitest'
import { startMeasures } from '../../../layout/measures'
import { aspectCompProps } from '../../../view-model/structure/structure'
import { seo } from '../../searchTags/tags'
import { siteProps as core } from '../core/props'
import { siteProps } from './props'
import { isAt, results, testBlog } from './testBlog'

/**
 * Gives the blog an empty record of categories, which counts as arrived with none, so nothing
 * waits for them. The fields in `more` come last and win over these.
 */
const content = (more: object) => ({ quvappsCore: {}, quvapps: { blog: { categories: {}, tagNames: [], ...more } } })

test('films get their pictures from the service that has them, or one that says there is none', async () => {
  const film = (videoId: string, videoType = 'VIMEO') => ({ videoId, videoType })
  const Posts = {
    fire: { _type: 'VideoPost', video: film('1') },
    clay: { _type: 'MediaPost', mediaText: { videoList: [film('2'), film('3', 'YOUTUBE'), film('1')] } },
    elsewhere: { _type: 'VideoPost', video: film('4') },
  }
  // The post `elsewhere` is stored but not listed here, so its film 4 must not be asked for.
  const shown = [
    ['Posts', 'fire'],
    ['Posts', 'clay'],
  ]
  const QuvappsCoreAspect = content({ items: { Posts }, TICKER: shown })
  const { site, asked, show } = testBlog({ TICKER: {} }, { QuvappsCoreAspect })
  // Film 1 stands in both posts but is asked for once, and film 3 is on YouTube, so just the ids 1
  // and 2 lead to requests.
  await vi.waitFor(() =>
    expect(asked.map(({ url }) => url)).toEqual([1, 2].map(id => `https://vimeo.com/api/v2/video/${id}.json`)),
  )
  asked[0]!.answer([{ id: 1, thumbnail_large: 'fire.jpg' }])
  // An empty answer means that the service doesn't know film 2, which then gets the not-found
  // picture.
  asked[1]!.answer([])
  const none = expect.stringMatching(/video\/not-found\.png$/)
  const withPictures = [
    { video: { imageSrc: 'fire.jpg' } },
    { mediaText: { videoList: [{ imageSrc: none }, { videoId: '3' }, { imageSrc: 'fire.jpg' }] } },
  ]
  expect(show('TICKER')).toMatchObject(withPictures)
  // The next list brings the same posts again, as the service has them.
  site.setQuvappsPackage('blog', QuvappsCoreAspect.quvapps.blog)
  await vi.waitFor(() => expect(show('TICKER')).toMatchObject(withPictures))
  // Still the two requests from the beginning: the pictures were put back into the fresh posts
  // without asking again.
  expect(asked).toHaveLength(2)
})
test('nobody asks an outside service for pictures before the visitor allows it', async () => {
  const Posts = { fire: { _type: 'VideoPost', video: { videoId: '1', videoType: 'VIMEO' } } }
  const QuvappsCoreAspect = content({ items: { Posts }, TICKER: [['Posts', 'fire']] })
  const commonConfig = { consentPolicy: { essential: true } }
  const { site, asked } = testBlog({ TICKER: {} }, { QuvappsCoreAspect, commonConfig })
  // Waits until the site has settled. Checked earlier, the empty list of requests would prove
  // nothing.
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  expect(asked).toEqual([])
  site.updateCommonConfigProperty('consentPolicy', { essential: true, dataToThirdParty: true })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
})

/**
 * Reading finds nothing and writing throws, so the second run shows that a like gets by without
 * being remembered.
 */
const noStorage = { localStorage: { getItem: () => null, setItem: () => expect.fail('No storage') } }
test.each([
  ['', window],
  [', also without a storage', noStorage],
])('a like counts at once, is told to the service, and can be taken back%s', async (_, window) => {
  // The storage is shared by the tests of this file, so a like left there could change where this
  // one starts.
  localStorage.clear()
  const QuvappsCoreAspect = content({ items: { Posts: { rye: { _iid: 'rye' } } }, SINGLE_POST: ['Posts', 'rye'] })
  const getWindowObject = () => window
  const { site, asked } = testBlog({ SINGLE_POST: {} }, { QuvappsCoreAspect, getWindowObject })
  await vi.waitFor(() => expect(asked[0]?.url).toContain('query-post/?storeId=store&postId=rye'))
  asked[0]!.answer([{ counterType: 'likes', counterValue: 7 }])
  // Both clicks are read back at once, with no answer from the service in between: 7 becomes 8
  // with the visitor's like, and the second click returns it to 7.
  const seen = [8, 7].map(() => {
    site.$read(siteProps['DataApps.like'])()
    return site.$read(siteProps['DataApps.likes'])
  })
  expect(seen).toEqual([
    { count: 8, isMine: true },
    { count: 7, isMine: false },
  ])
  // The first request only read the counter. The service is told the change, 1 or -1, and not the
  // new total.
  expect(asked.slice(1).map(({ body }) => body)).toMatchObject([{ counterValue: 1 }, { counterValue: -1 }])
})

test('search engines learn what a post is about, and which posts a list shows', async () => {
  const viewerModel = { externalBaseUrl: 'https://bakery.example/', siteDisplayName: 'Bakery' }
  const more = { viewerModel, ssrModel: { isInSSR: true }, publicModel: {}, requestModel: {} }
  const told = (site: any) => site.$model.SeoAspect.overrides.TPA
  // Pages count from 0 in the address and from 1 in the title, so `Page/1` is shown as (2).
  const list = testBlog({ FEED: {} }, { ...more, navigationInfos: isAt('Tag/rye/Page/1') })
  await vi.waitFor(() => expect(told(list.site)?.TITLE.home).toBe('rye | (2) | Bakery'))
  // The title is as exact as the date in the address: a year, a month or a day. These addresses
  // name no page, so no number follows.
  for (const [date, title] of [
    ['2019', '2019'],
    ['2019-05', 'May 2019'],
    ['2019-05-03', 'May 3, 2019'],
  ]) {
    list.site.setRootNavigationInfos(isAt(`Date/${date}`))
    await vi.waitFor(() => expect(told(list.site).TITLE.home).toBe(`${title} | Bakery`))
  }

  const film = { componentType: 'wysiwyg.viewer.components.Video', dataQuery: '#f' }
  // The attribute stands in single quotes because the JSON inside is full of double ones.
  const mediaText = {
    text: `<img quv-comp='${JSON.stringify(film)}'>`,
    videoList: [{ videoType: 'YOUTUBE', videoId: 'loaf' }],
  }
  // The description joins the two paragraphs with a space. Without it, the words would run
  // together as "Dark,and sour."
  const text = { text: '<p>Dark,</p><p>and sour.</p>' }
  const post = { _iid: 'rye', _type: 'MediaPost', title: 'Rye', text, mediaText }
  const blog = testBlog({ SINGLE_POST: {} }, { ...more, navigationInfos: isAt('rye') })
  await vi.waitFor(() => expect(blog.asked).toHaveLength(1))
  blog.asked[0]!.answer(results({ items: [post] }, { items: [] }, {}))
  await vi.waitFor(() => expect(told(blog.site)?.TITLE.home).toBe('Rye | Bakery'))
  expect(told(blog.site).DESCRIPTION.home).toBe('Dark, and sour.')
  // The post has no photo, so its picture for sharing is made from the id of its YouTube film.
  expect(told(blog.site).META_TAGS.home).toContainEqual({
    property: 'og:image',
    content: 'https://img.youtube.com/vi/loaf/0.jpg',
  })
  expect(blog.site.$read(seo).status).toBeNull()

  // An address whose post doesn't exist ends in status 404 and without structured data, while the
  // found post above leaves the status null.
  const none = testBlog({ SINGLE_POST: {} }, { ...more, navigationInfos: isAt('oats') })
  await vi.waitFor(() => expect(none.asked).toHaveLength(1))
  none.asked[0]!.answer(results({ items: [] }, { items: [] }, {}))
  await vi.waitFor(() => expect(none.site.$read(seo).status).toBe(404))
  expect(told(none.site).STRUCTURED_DATA?.home).toBeUndefined()
})

test('a single post draws itself again once its page has been measured, and others do not', async () => {
  const { site } = testBlog({ SINGLE_POST: {}, TICKER: {} })
  const counters = () =>
    ['SINGLE_POST', 'TICKER'].map(id => site.$read(aspectCompProps, id)?.['shouldReRenderSinglePostCompCounter'])
  await vi.waitFor(() => expect(counters()).toEqual([1, 1]))
  // Two measurements with different heights raise the counter of the single post once, from 1 to
  // 2. If each raised it, drawing and measuring could keep setting each other off.
  for (const height of [400, 500]) site.setMeasureMap({ ...startMeasures(), height: { home: height } })
  expect(counters()).toEqual([2, 1])
})

test('a page shows the posts that its address asks for, and patterns in the address are escaped', () => {
  // Names come in either case, and `Featured` takes no value. `constructor` is a name that every
  // plain object inherits, so it must not pass for a known one. `%E0` is no valid encoding and
  // makes `decodeURIComponent` throw, so it is kept as it stands.
  const address = 'Featured/tag/rye-bread/Category/cakes/date/2024.*/Page/2/constructor/1/author/%E0'
  const { site } = testBlog({}, { navigationInfos: isAt(address) })
  // A tag is looked for with its hyphens and with spaces. In the date, the dot and the star are
  // escaped, so they match only themselves. The category comes twice, which does no harm where
  // `inCategories` drops repeated names. The page stays a string.
  expect(site.$read(core['quvappsCoreDorvoTypes.appPageParams'])).toEqual({
    filter: {
      featured: true,
      tags: { $in: ['rye-bread', 'rye bread'] },
      author: '%E0',
      'date.iso': { $regex: '^2024\\.\\*' },
    },
    categoryNames: '["cakes","cakes"]',
    page: '2',
  })
})

test('the archive marks the month that the address names', () => {
  const months = { items: [{ value: 0 }, { value: '2019-10' }, { value: '2019-11' }] }
  const QuvappsCoreAspect = content({ items: { months }, ARCHIVE: ['months'] })
  // The page after the month must not disturb the match. The first item, with the value 0, stands
  // for all months and isn't selected once a month is named.
  const { show } = testBlog({ ARCHIVE: {} }, { QuvappsCoreAspect, navigationInfos: isAt('Date/2019-10/Page/1') })
  expect(show('ARCHIVE').items).toMatchObject([{ selected: false }, { selected: true }, { selected: false }])
})

test('each part tells once how long it took to appear', () => {
  const reportBI = vi.fn()
  const { site } = testBlog(
    { FEED: {} },
    { library: { reportBI }, rendererModel: { siteInfo: { siteId: 's' }, clientSpecMap: {} } },
  )
  const start = site.$read(siteProps['quvapssClassicsDorvoTypes.reportFirstTimeRenderStart'])
  const finish = site.$read(siteProps['quvapssClassicsDorvoTypes.reportFirstTimeRenderFinish'])
  // A finish comes before any start, and both are repeated. Of these five calls, just two lead to
  // a report.
  for (let i = 0; i < 2; i++) {
    finish('feed', 'FEED', 'content', 9, 2)
    start('feed', 'FEED')
  }
  finish('feed', 'FEED', 'content', 9, 2)
  expect(reportBI.mock.calls.map(([{ eventId }]) => eventId)).toEqual([516, 517])
})
