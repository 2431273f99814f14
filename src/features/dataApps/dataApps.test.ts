/*
 * Puts parts of older applications into small test sites and checks what they wait for, which data
 * they show and when they are drawn again. Each test writes the nodes, the data records and the
 * state of the aspects by hand, so the case under test is there from the start. Requests go to
 * functions given through `library`, which fail or answer as the test needs. What depends on later
 * work is awaited with `vi.waitFor`, and single values are then read from the site's view model.
 */
import { expect, test, vi } from 'vitest'
import { startMeasures } from '../../layout/measures'
import { aspectCompProps } from '../../view-model/structure/structure'
import { testSite } from '../../view-model/testSite'
import { componentProps, siteProps } from './props'

const PART = 'quvapps.integration.components.AppPart'

/**
 * The number 9 is the `appInnerID` of the parts below, which leads them to the package `blog`.
 * That name is also the key under `descriptor` and `quvapps`.
 */
const clientSpecMap = { 9: { type: 'appbuilder', applicationId: 9, appDefinitionId: 'blog', packageName: 'blog' } }
const rendererModel = { siteInfo: {}, clientSpecMap }

// Each row gives the state of the requests and whether the part lets the page go on. An error
// counts as an answer, or the page would wait for ever. Loaded posts alone are not enough for a
// blog: `isCategoriesLoaded` has to be true as well.
test.each([
  ['waits for its first request', {}, false],
  ['waits for requests under way', { items: { posts: { state: 'loading' } } }, false],
  [
    'goes on without those that failed',
    { items: { posts: { state: 'error' } }, videoThumbnails: { film: 'error' } },
    true,
  ],
  ['asks for nothing where its package failed', { descriptor: { blog: 'error' } }, true],
  [
    'waits for the categories of a blog',
    { descriptor: { blog: 'loaded' }, items: { posts: { state: 'loaded' } } },
    false,
  ],
  [
    'is ready with them',
    { descriptor: { blog: 'loaded' }, items: { posts: { state: 'loaded' } }, isCategoriesLoaded: true },
    true,
  ],
])('a part of an older application %s', async (_, metadata, isReady) => {
  const site = testSite({
    nodes: { feed: { componentType: PART, parent: 'home', dataQuery: '#feed' } },
    data: { document_data: { feed: { type: 'AppPart', appInnerID: 9 } } },
    types: [PART],
    rendererModel,
    AppPartAspect: { metadata },
    QuvappsCoreAspect: { quvappsCore: {}, shouldReRenderSinglePostCompCounter: 4 },
  })
  // This checker turns true in every row and so shows that the site has got going. Without the
  // wait, rows that expect `false` could pass before anything had been worked out.
  await vi.waitFor(() => expect(site.dataRequirementCheckers['NavigationAspect']).toBe(true))
  expect(site.dataRequirementCheckers['AppPartAspect']).toBe(isReady)
  expect(site.structure['feed']!.metaData).toEqual({ pageId: 'home', customStyleByCompId: true })
})

test('the code that older applications share is asked for once, and a page without it goes on', async () => {
  // The third argument is the callback for failure. Calling it at once means that the shared code
  // never arrives.
  const requireFn = vi.fn((_name: string, _arrived: unknown, failed: () => void) => failed())
  const site = testSite({ nodes: { feed: { componentType: PART } }, types: [PART], library: { requireFn } })
  await vi.waitFor(() => expect(requireFn).toHaveBeenCalledTimes(1))
  expect(site.dataRequirementsState).toBe(true)
})

test('videos of a blog get their pictures from the service that has them, or one that says there is none', async () => {
  // Film 1 stands in two posts, 2 has no picture, 3 belongs to another service, and 4 is in a post
  // that `feed` doesn't list.
  const video = (videoId: string, videoType = 'VIMEO') => ({ videoId, videoType })
  const blog = {
    items: {
      Posts: {
        fire: { _type: 'VideoPost', video: video('1') },
        clay: { _type: 'MediaPost', mediaText: { videoList: [video('2'), video('3', 'YOUTUBE'), video('1')] } },
        elsewhere: { _type: 'VideoPost', video: video('4') },
      },
    },
    feed: [
      ['Posts', 'fire'],
      ['Posts', 'clay'],
    ],
  }
  const answers: Record<string, unknown> = { 1: [{ id: 1, thumbnail_large: 'fire.jpg' }], 2: [] }
  const fetch = vi.fn(async (from: string, _options: unknown, _type: string, arrived: (answer: unknown) => void) => {
    // Puts the answer off until the caller has gone on, as a real request would.
    await null
    arrived(answers[/(\d+)\.json/.exec(from)![1]!])
  })
  const site = testSite({
    nodes: { feed: { componentType: PART, parent: 'home', dataQuery: '#feed' } },
    data: { document_data: { feed: { type: 'AppPart', appInnerID: 9 } } },
    types: [PART],
    library: { fetch },
    rendererModel,
    AppPartAspect: { metadata: { items: { posts: 'loaded' } } },
    QuvappsCoreAspect: { quvappsCore: {}, quvapps: { blog } },
  })
  const data = () => site.$read(componentProps['quvapssClassicsDorvoTypes.partData'], 'feed')
  // Two requests for four films: 1 is asked for once although two posts show it, 2 once, and 3 and
  // 4 not at all.
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(2))
  expect(fetch.mock.calls[0]![0]).toBe('https://vimeo.com/api/v2/video/1.json')
  const none = expect.stringMatching(/video\/not-found\.png$/)
  // Only the fields named here are compared, but the lists must have the same length, so the post
  // `elsewhere` may not turn up.
  await vi.waitFor(() =>
    expect(data()).toMatchObject([
      { video: { imageSrc: 'fire.jpg' } },
      { mediaText: { videoList: [{ imageSrc: none }, { videoId: '3' }, { imageSrc: 'fire.jpg' }] } },
    ]),
  )
})

test('a single post draws itself again once its page has been measured, and others do not', async () => {
  const part = (appPartName: string) => ({ type: 'AppPart', appPartName })
  const site = testSite({
    nodes: { post: { componentType: PART, dataQuery: '#1' }, feed: { componentType: PART, dataQuery: '#2' } },
    data: { document_data: { 1: part('8b5f3d1a-6c2e-49a7-ae1d-c47b09e3f256'), 2: part('feed') } },
    types: [PART],
    QuvappsCoreAspect: { quvappsCore: {}, shouldReRenderSinglePostCompCounter: 1 },
  })
  const counters = () =>
    ['post', 'feed'].map(id => site.$read(aspectCompProps, id)?.['shouldReRenderSinglePostCompCounter'])
  await vi.waitFor(() => expect(counters()).toEqual([1, 1]))
  // The first height raises the counter from 1 to 2, and the second leaves it there. The part
  // `feed` stays at 1 throughout.
  for (const height of [400, 500]) site.setMeasureMap({ ...startMeasures(), height: { home: height } })
  expect(counters()).toEqual([2, 1])
})

test('a blog page shows the posts that its address asks for, and patterns in the address are escaped', () => {
  // Names and values take turns, except for `Featured`, which has no value. Names may begin with a
  // capital or not. `constructor` is a name that every plain object inherits, and it must leave no
  // trace in the result.
  const pageAdditionalData = 'Featured/tag/rye-bread/Category/cakes/date/2024.*/Page/2/constructor/1'
  const site = testSite({
    data: { document_data: { home: { type: 'AppPage', appPageId: 'e0b3d7a9-4c62-4f1e-9a5d-71c8e2b6f049' } } },
    navigationInfos: { primaryPage: { pageId: 'home', pageAdditionalData } },
  })
  // A hyphen may stand for a space, so both spellings of the tag are looked for. The dot and the
  // star of `2024.*` are escaped and match only themselves.
  expect(site.$read(siteProps['quvappsCoreDorvoTypes.appPageParams'])).toEqual({
    filter: { featured: true, tags: { $in: ['rye-bread', 'rye bread'] }, 'date.iso': { $regex: '^2024\\.\\*' } },
    categoryNames: '["cakes","cakes"]',
    page: '2',
  })
})

test('the archive of a blog marks the month that the address names', () => {
  const months = { type: 'Archive', items: [{ value: '2019/05' }, { value: '2019/06' }] }
  const site = testSite({
    nodes: { months: { componentType: PART, dataQuery: '#months' } },
    data: {
      document_data: {
        months: { type: 'AppPart', appInnerID: 9, appPartName: '56de6ze4-95va-4391-9337-6702v8e77011' },
      },
    },
    types: [PART],
    rendererModel,
    navigationInfos: { primaryPage: { pageId: 'home', pageAdditionalData: 'Date/2019/05' } },
    QuvappsCoreAspect: { quvappsCore: {}, quvapps: { blog: { items: { months }, months: ['months'] } } },
  })
  // The month `2019/05` contains a slash itself, so it takes up two steps of the address after
  // `Date`. The other months get an explicit `false`.
  expect(site.$read(componentProps['quvapssClassicsDorvoTypes.partData'], 'months')).toEqual({
    type: 'Archive',
    items: [
      { value: '2019/05', selected: true },
      { value: '2019/06', selected: false },
    ],
  })
})
