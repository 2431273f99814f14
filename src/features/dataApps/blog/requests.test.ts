// @vitest-environment jsdom
// Checks what a blog asks its data service for, and what its parts show when the service is well, slow, wrong or away.
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../../tests/console'
import { isAt, type PartName, results, testBlog } from './testBlog'

const post = (_iid: string, more: object = {}) => ({ _iid, _type: 'TextPost', title: _iid, ...more })
const titles = (posts: { title: string }[]) => posts.map(({ title }) => title)

test('all parts ask at once, and an answer that makes no sense costs only its own part', async () => {
  const { site, asked, show } = testBlog({ FEED: {}, TICKER: {}, ARCHIVE: {}, TAG_CLOUD: {} })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  const [{ url, operations, answer }] = asked as [(typeof asked)[0]]
  expect([url, ...operations.map(({ name }) => name)]).toEqual([
    'https://bakery.example/apps/lists/1/Batch?consistentRead=false',
    ...['Query', 'Query', 'GroupByAndCount', 'GroupByAndCount', 'Query', 'GroupByAndCount'],
  ])
  expect([show('FEED'), site.dataRequirementsState]).toEqual(['loading', false])
  answer(results({ items: [post('rye')] }, { items: 'none' }, { '2014-12': 1, '2015-03': 2 }, { a: 2, b: 8 }))
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  expect(titles(show('FEED'))).toEqual(['rye'])
  expect(show('TICKER')).toBe('error')
  expect(show('ARCHIVE').items.map(({ value }: { value: unknown }) => value)).toEqual([0, '2015-03', '2014-12'])
  expect(show('TAG_CLOUD')).toEqual([
    { key: 'a', count: 2, normalized: 2 },
    { key: 'b', count: 8, normalized: 5 },
  ])
  expect(takeConsole()).toEqual(['Error: The data service answered without items.'])
})

test('a slow service holds the page for a second only. A silent one can be asked again, and its answer still counts', async () => {
  vi.useFakeTimers()
  const { site, asked, show } = testBlog({ FEED: {} })
  await vi.advanceTimersByTimeAsync(900)
  expect(site.dataRequirementsState).toBe(false)
  await vi.advanceTimersByTimeAsync(200)
  expect([site.dataRequirementsState, show('FEED')]).toEqual([true, 'loading'])
  await vi.advanceTimersByTimeAsync(10_000)
  expect(show('FEED')).toBe('error')
  vi.useRealTimers()
  asked[0]!.answer(results({ items: [post('rye')] }, { items: [] }, {}))
  await vi.waitFor(() => expect(titles(show('FEED'))).toEqual(['rye']))
})

test('what failed is asked for again by the visitor, and on the next page', async () => {
  const { site, asked, show, prop } = testBlog({ FEED: {}, TICKER: {} })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  asked[0]!.fail()
  await vi.waitFor(() =>
    expect([show('FEED'), show('TICKER'), site.dataRequirementsState]).toEqual(['error', 'error', true]),
  )
  prop('quvapssClassicsDorvoTypes.refreshRenderedRootsData', 'FEED')()
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  asked[1]!.fail()
  await vi.waitFor(() => expect(show('TICKER')).toBe('error'))
  site.setRootNavigationInfos(isAt('Tag/rye'))
  await vi.waitFor(() => expect(asked).toHaveLength(3))
  expect(asked.map(({ operations }) => operations.length)).toEqual([4, 4, 4])
})

test('each address has its own posts: late answers are ignored, and a page from before is there at once', async () => {
  const { site, asked, show } = testBlog({ FEED: {} })
  const answerLast = (title: string) => asked.at(-1)!.answer(results({ items: [post(title)] }, { items: [] }, {}))
  const wait = (count: number) => vi.waitFor(() => expect(asked).toHaveLength(count))
  await wait(1)
  answerLast('newest')
  await vi.waitFor(() => expect(titles(show('FEED'))).toEqual(['newest']))

  site.setRootNavigationInfos(isAt('Tag/rye'))
  await wait(2)
  const [, late] = asked
  site.setRootNavigationInfos(isAt('Tag/oats'))
  await wait(3)
  late!.answer({ payload: { items: [post('rye')] } })
  await new Promise(resolve => setTimeout(resolve))
  expect(show('FEED')).toBe('loading')
  asked[2]!.answer({ payload: { items: [post('oats')] } })
  await vi.waitFor(() => expect(titles(show('FEED'))).toEqual(['oats']))

  site.setRootNavigationInfos(isAt())
  await vi.waitFor(() => expect(titles(show('FEED'))).toEqual(['newest']))
  expect(asked).toHaveLength(3)

  // Who goes on in a tab from this morning finds what has been written since, once he is online.
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  vi.setSystemTime(Date.now() + 3_600_000)
  site.setRootNavigationInfos(isAt('Tag/oats'))
  await vi.waitFor(() => expect(titles(show('FEED'))).toEqual(['oats']))
  onLine.mockRestore()
  site.setRootNavigationInfos(isAt())
  vi.useRealTimers()
  await wait(4)
  expect(show('FEED')).toBe('loading')
})

const chosen = (values: Record<string, unknown>) => ({
  appLogicParams: Object.fromEntries(Object.entries(values).map(([name, value]) => [name, { value }])),
})
const perPage = (value: number, format = '') => ({
  appLogicCustomizations: [{ fieldId: 'vars', key: 'itemsPerPage', view: 'Standard', format, value }],
})
test.each<[claim: string, name: PartName, item: object, address: string | undefined, expected: object]>([
  ['the third page skips two', 'FEED', perPage(8), 'Page/2', { skip: 16, limit: 8, getTotalCount: true }],
  ['a limit that is no number is none', 'TICKER', chosen({ limit: 'abc' }), undefined, { limit: null, skip: 0 }],
  [
    'drafts and planned posts stay hidden',
    'FEATURED_POSTS',
    {},
    undefined,
    { filter: { featured: true, draft: false, 'scheduled.iso': { $not: { $gt: '$now' } }, deleted: { $ne: true } } },
  ],
  [
    'the owner can choose a filter, stored as JSON',
    'POSTS_LIST',
    chosen({ filter: '{"tags":"rye"}' }),
    undefined,
    { filter: expect.objectContaining({ tags: 'rye' }), limit: 10 },
  ],
])('%s', async (_, name, item, address, expected) => {
  const { asked } = testBlog({ [name]: item }, { navigationInfos: isAt(address) })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  expect(asked[0]!.operations[0]!.params).toMatchObject(expected)
})

test('the featured posts of a category are those of both', async () => {
  const { asked } = testBlog({ FEATURED_POSTS: chosen({ categoryNames: '["bread"]' }) })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  asked[0]!.answer(results({ items: [{ _iid: 'categories', categories: [{ id: 'b', name: 'bread' }] }] }, {}))
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  expect(asked[1]!.body.filter).toMatchObject({ featured: true, categoryIds: { $in: ['b'] } })
})

test('settings that can not be read cost only their own part', async () => {
  const { asked, show } = testBlog({ TICKER: chosen({ filter: '{broken' }), POSTS_LIST: {} })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  asked[0]!.answer(results({ items: [post('rye')] }, { items: [] }, {}))
  await vi.waitFor(() => expect(titles(show('POSTS_LIST'))).toEqual(['rye']))
  expect(show('TICKER')).toBe('error')
  expect(takeConsole()).toEqual([expect.stringContaining('appPartDataRequirementsChecker Error')])
})

test('the posts of a category are asked for once the categories are known, with those inside it', async () => {
  const { asked, show } = testBlog({ FEED: {}, CATEGORIES: {} }, { navigationInfos: isAt('Category/bread') })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  const rye = { id: 'r', name: 'rye' }
  const categories = [{ id: 'b', name: 'bread', subcategories: [rye] }]
  asked[0]!.answer(results({ items: [{ _iid: 'categories', categories }] }, {}))
  await vi.waitFor(() => expect(asked).toHaveLength(3))
  const [, feed, counts] = asked
  expect(feed!.body.filter.categoryIds).toEqual({ $in: ['b', 'r'] })
  expect(counts!.operations.map(({ params }) => params.filter.categoryIds.$in.length)).toEqual([2, 1])
  counts!.answer(results({ totalCount: 5 }, { totalCount: 2 }))
  await vi.waitFor(() =>
    expect(show('CATEGORIES')).toMatchObject([{ name: 'bread', postCount: 5, subcategories: [{ postCount: 2 }] }]),
  )
})
