/*
 * Builds small sites with `testSite` and follows how parts of applications get their code, data
 * and pages. Mocks in `library` take the place of the page's loaders; a test catches the callbacks
 * handed to them and answers, or fails, by calling these. Whether the page still waits shows in
 * `dataRequirementsState` for the whole and in `dataRequirementCheckers` by feature. Requests and
 * changes of structure may come after the site is made, hence the many `vi.waitFor`. The last test
 * needs no loader and only reads what is derived for site code.
 */
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { startMeasures } from '../../layout/measures'
import { aspectCompProps } from '../../view-model/structure/structure'
import { testSite } from '../../view-model/testSite'
import { componentProps } from './props'
import { widgetControllers } from './widgetControllers'

/**
 * A widget starts as FRAME in its node and is turned into NATIVE when its application names a
 * component address for it.
 */
const FRAME = 'wysiwyg.viewer.components.tpapps.TPAWidget'
const NATIVE = 'wysiwyg.viewer.components.tpapps.TPAWidgetNative'
const REFERENCE = 'wysiwyg.viewer.components.RefComponent'
const PART = 'quvapps.integration.components.AppPart'

/**
 * Of the shop's widgets only `cart` has a `componentUrl`, so `old` shows what stays in a frame.
 * The blog's `packageName` is what `missingPartData` compares with "blog" before it waits for
 * categories.
 */
const clientSpecMap = {
  7: {
    type: 'public',
    applicationId: 7,
    appDefinitionId: 'shop',
    widgets: { cart: { componentFields: { componentUrl: 'https://code.example/cart.js' } }, old: {} },
  },
  9: { type: 'appbuilder', applicationId: 9, appDefinitionId: 'blog', packageName: 'blog', widgets: {} },
}
const rendererModel = { siteInfo: {}, clientSpecMap }

// The columns are the title, what the loader answers, what is then stored for `cart`, and how many
// console messages that leaves.
test.each([
  ['that arrives', { default: { component: 'Cart', getCompCss: 'css' } }, { component: 'Cart', getCompCss: 'css' }, 0],
  ['that fails', new Error('offline'), { component: undefined, getCompCss: undefined }, 1],
])(
  'a widget with a component of its own leaves its frame, and the page waits for code %s',
  async (_, answer, expected, warnings) => {
    const requireTPANativeCode = vi.fn()
    const widget = (widgetId: string) => ({ type: 'TPAWidget', applicationId: 7, widgetId })
    const site = testSite({
      nodes: {
        home: { components: ['cart', 'old'] },
        cart: { componentType: FRAME, parent: 'home', dataQuery: '#1' },
        old: { componentType: FRAME, parent: 'home', dataQuery: '#2' },
      },
      data: { document_data: { 1: widget('cart'), 2: widget('old') } },
      types: [FRAME, NATIVE],
      library: { requireTPANativeCode },
      rendererModel,
    })
    // Right after the site is made, the cart is still a frame and the page already counts as not
    // ready.
    expect([site.dataRequirementsState, site.structure['cart']!.componentType]).toEqual([false, FRAME])
    await vi.waitFor(() => expect(site.structure['cart']!.componentType).toBe(NATIVE))
    // Only the type of `cart` changes. `old` keeps its frame, and both keep their order in the
    // page.
    expect([site.structure['old']!.componentType, site.structure['home']!.components]).toEqual([FRAME, ['cart', 'old']])
    expect(site.dataRequirementCheckers).toMatchObject({ NavigationAspect: true, TPAWidgetNativeAspect: false })
    // The loader gets the address and one callback, which takes either the module or the error.
    const [[address, answered]] = requireTPANativeCode.mock.calls as [any[]]
    expect(address).toBe('https://code.example/cart.js')
    answered(answer)
    // After a failure there is still an entry, with both fields undefined. It marks the code as
    // answered, so the page goes on and doesn't ask a second time.
    expect(site.$model.TPAWidgetNativeAspect?.data?.['cart']).toEqual(expected)
    expect([site.dataRequirementsState, requireTPANativeCode.mock.calls.length, takeConsole().length]).toEqual([
      true,
      1,
      warnings,
    ])
  },
)

// Each row gives the metadata and whether the part is ready. With `{}` there are neither items nor
// a failed package, so `missingPartData` lists "items". A state may be a plain string or an object
// with `state`; the rows use both forms.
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
  // `appInnerID` 9 leads to the blog in `clientSpecMap`, so the rows about categories apply to
  // this part. `quvappsCore` is given, so the shared code isn't missing as well.
  const site = testSite({
    nodes: { feed: { componentType: PART, parent: 'home', dataQuery: '#feed' } },
    data: { document_data: { feed: { type: 'AppPart', appInnerID: 9 } } },
    types: [PART],
    rendererModel,
    AppPartAspect: { metadata },
    QuvappsCoreAspect: { quvappsCore: {}, shouldReRenderSinglePostCompCounter: 4 },
  })
  // The navigation check turning true is the sign that the checks have run. The part's own check
  // is read only after it, as false would otherwise prove nothing.
  await vi.waitFor(() => expect(site.dataRequirementCheckers['NavigationAspect']).toBe(true))
  expect(site.dataRequirementCheckers['AppPartAspect']).toBe(isReady)
  // The mark for custom styles is added to the node's `metaData`, and `pageId` survives beside it.
  expect(site.structure['feed']!.metaData).toEqual({ pageId: 'home', customStyleByCompId: true })
})

test('the code that older applications share is asked for once, and a page without it goes on', async () => {
  // Fails at once, which stores null as the core module. `missingCore` looks for undefined only,
  // so null ends the wait and isn't asked for again.
  const requireFn = vi.fn((_name: string, _arrived: unknown, failed: () => void) => failed())
  const site = testSite({ nodes: { feed: { componentType: PART } }, types: [PART], library: { requireFn } })
  await vi.waitFor(() => expect(requireFn).toHaveBeenCalledTimes(1))
  expect(site.dataRequirementsState).toBe(true)
})

test('videos of a blog get their pictures from the service that has them, or one that says there is none', async () => {
  const video = (videoId: string, videoType = 'VIMEO') => ({ videoId, videoType })
  // Video 1 occurs twice, 3 is of another type, and 4 belongs to a post that the feed doesn't
  // show. That leaves 1 and 2 to be asked for.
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
  // The empty list for video 2 stands for a service that knows no such video.
  const answers: Record<string, unknown> = { 1: [{ id: 1, thumbnail_large: 'fire.jpg' }], 2: [] }
  // The wait puts the answer off until `fetch` has returned, as with a real request. The number in
  // the address picks the answer.
  const fetch = vi.fn(async (from: string, _options: unknown, _type: string, arrived: (answer: unknown) => void) => {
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
  const data = () => componentProps['quvapssClassicsDorvoTypes.partData']('feed', site.$read)
  // Two requests for three places that show videos of this type: video 1 is asked for once, though
  // a post and a list both hold it.
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(2))
  expect(fetch.mock.calls[0]![0]).toBe('https://vimeo.com/api/v2/video/1.json')
  // Video 2 gets this picture in place of a thumbnail, while video 3 is matched by its id alone.
  const none = expect.stringMatching(/video\/not-found\.png$/)
  await vi.waitFor(() =>
    expect(data()).toMatchObject([
      { video: { imageSrc: 'fire.jpg' } },
      { mediaText: { videoList: [{ imageSrc: none }, { videoId: '3' }, { imageSrc: 'fire.jpg' }] } },
    ]),
  )
})

// Only the part whose `appPartName` is the single post's id follows the shared counter.
// `partEntries` gives the other a constant 1.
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
  // The first measure makes the page count as measured and raises the counter from 1 to 2. At the
  // second, neither that nor the page id changes, so the effect doesn't run again.
  for (const height of [400, 500]) site.setMeasureMap({ ...startMeasures(), height: { home: height } })
  expect(counters()).toEqual([2, 1])
})

// Both references point to the same page, so a single request must serve the two.
test('a shared block brings its page, once for all that refer to it', async () => {
  const hostApi_setPagesToLoad = vi.fn()
  const block = { type: 'InternalRef', pageId: 'blocks', rootCompId: 'banner' }
  const site = testSite({
    nodes: { one: { componentType: REFERENCE, dataQuery: '#1' }, two: { componentType: REFERENCE, dataQuery: '#2' } },
    data: { document_data: { 1: block, 2: block } },
    types: [REFERENCE],
    library: { hostApi_setPagesToLoad },
  })
  // The references are known from the data alone, before the page with the block has come.
  await vi.waitFor(() => expect(site.templatesRefs).toEqual({ one: 'banner', two: 'banner' }))
  expect([site.dataRequirementCheckers['SharedBlocksRefsAspect'], hostApi_setPagesToLoad.mock.calls.length]).toEqual([
    false,
    1,
  ])
  const [[pageId, { errCallback }]] = hostApi_setPagesToLoad.mock.calls as [[string, { errCallback(): void }]]
  expect(pageId).toBe('blocks')
  // A page that can't be loaded also ends the wait, so a missing block doesn't hold up the rest.
  errCallback()
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
})

// The `inner` reference inside `banner` points to the block whose root is `banner`, so following
// it without end would never finish.
test('a shared block that holds itself ends there', async () => {
  const site = testSite({
    nodes: {
      one: { componentType: REFERENCE, dataQuery: '#block' },
      banner: { metaData: { pageId: 'blocks' }, components: ['inner'] },
      inner: { componentType: REFERENCE, parent: 'banner', dataQuery: '#block' },
    },
    data: { document_data: { block: { type: 'InternalRef', rootCompId: 'banner' } } },
    types: [REFERENCE],
  })
  await vi.waitFor(() => expect(site.structure['one_r_inner']).toBeDefined())
  // The copies are named after the reference they come from. The exact list shows that `inner` is
  // copied once and not opened again.
  expect(Object.keys(site.structure).filter(id => id.startsWith('one_'))).toEqual(['one_r_banner', 'one_r_inner'])
})

test('site code is told of the widgets whose application has code there, with what their designer chose', () => {
  // The shop names a `viewerScriptUrl` and the blog has null for `appFields`, so only the cart is
  // to be told of.
  const apps = {
    7: {
      applicationId: 7,
      appDefinitionId: 'shop',
      appFields: { platform: { viewerScriptUrl: 'https://code.example/shop.js' } },
      widgets: { cart: { tpaWidgetId: 'Cart' } },
    },
    9: { applicationId: 9, appDefinitionId: 'blog', appFields: null, widgets: {} },
  }
  const site = testSite({
    nodes: {
      cart: { componentType: NATIVE, dataQuery: '#1', styleId: 'look' },
      feed: { componentType: NATIVE, dataQuery: '#2' },
    },
    data: {
      document_data: {
        1: { type: 'TPAWidget', applicationId: 7, appDefinitionId: 'shop', widgetId: 'cart', referenceId: 'r' },
        2: { type: 'TPAWidget', applicationId: 9, appDefinitionId: 'blog' },
        'tpaData-7': { type: 'TPAGlobalData', content: '{"currency":"EUR"}' },
      },
      theme_data: { look: { type: 'ComponentStyle', style: { properties: { param_number_rows: '3' } } } },
    },
    types: [NATIVE],
    rendererModel: { siteInfo: {}, clientSpecMap: apps },
  })
  // `applicationId` here is the definition id "shop", not 7, and `id` is that of the data item.
  // The style's `param_number_rows` of "3" becomes the number `rows: 3`, and the JSON text in
  // `tpaData-7` arrives parsed under `APP`. The widget has no data of its own, so `COMPONENT` is
  // null.
  expect(site.$read(widgetControllers)).toEqual({
    cart: expect.objectContaining({
      controllerType: 'cart',
      controllerName: 'Cart',
      applicationId: 'shop',
      id: '1',
      settings: {
        externalId: 'r',
        style: { styleParams: expect.objectContaining({ numbers: { rows: 3 } }) },
        publicData: { APP: { currency: 'EUR' }, COMPONENT: null },
      },
    }),
  })
})
