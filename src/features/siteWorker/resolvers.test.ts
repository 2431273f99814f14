/*
 * Runs data through the registered resolvers, as a component's data would go, and compares the
 * stored form that comes out. The small site has a drawing, a table and a router with the prefix
 * "news". Links and pictures are resolved in one step, while drawings need a fetch whose failure
 * the test triggers by hand.
 */
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { testSite } from '../../view-model/testSite'
import { resolverRegistration } from './resolvers'

const page = (id: string, more = {}) => ({ type: 'Page', pageUriSEO: id, ...more })
function open(fetch = vi.fn()) {
  const site = testSite({
    nodes: {
      home: { components: ['drawing', 'grid'] },
      drawing: { parent: 'home', dataQuery: '#d' },
      grid: { parent: 'home', dataQuery: '#g', propertyQuery: 'gp' },
    },
    data: {
      document_data: {
        masterPage: { type: 'Document', mainPage: '#home', mainPageId: 'home' },
        home: page('start'),
        p2: page('pots'),
        d: { type: 'VectorImage', svgId: 'old' },
        g: { type: 'Grid' },
      },
      component_properties: { gp: { type: 'GridProperties', columns: [{ linkPath: 'shop' }, {}] } },
    },
    rendererModel: { siteInfo: {}, routers: { configMap: { r1: { prefix: 'news', pages: {} } } } },
    platformModel: { contextsMap: { home$$1: ['home'] } },
    library: { fetch },
  })
  site.$startEffects([resolverRegistration])
  // Each resolver gets the result of the one before it, beginning with the raw item.
  const resolve = (item: Record<string, any>, compId = 'home') =>
    site.$model.runtimeDataResolvers.reduce((result, next) => next(compId, result), item)
  return { site, resolve }
}

test.each([
  ['"#" is the main page', '#', { type: 'PageLink', pageId: '#home' }],
  ['a page by its address', 'pots', { type: 'PageLink', pageId: '#p2' }],
  ['an unknown page stays', 'nowhere', { type: 'PageLink', pageId: '#nowhere' }],
  ['a built-in name is no page', 'constructor', { type: 'PageLink', pageId: '#constructor' }],
  [
    'the rest behind a router is its route',
    '#news/2024/may',
    { type: 'DynamicPageLink', routerId: 'r1', innerRoute: '2024/may' },
  ],
  ['without such a router it is a page', 'old/2024', { type: 'PageLink', pageId: '#old/2024' }],
])('links: %s', (_, pageId, expected) => {
  const { resolve } = open()
  const link = { type: 'PageLink', pageId }
  const rest = { text: 'a', size: { width: 1 } }
  // Every case is tried twice: the link as the item itself, then inside link and, two levels down,
  // inside a linkList. The fields around it must survive.
  expect([resolve(link), resolve({ ...rest, link, inner: [{ linkList: [link] }] })]).toEqual([
    expected,
    { ...rest, link: expected, inner: [{ linkList: [expected] }] },
  ])
})

test('pictures without an address get an empty one, and tables have links in some columns', async () => {
  const { site, resolve } = open()
  // Tables read their columns through this interface, which isn't there at once after the start.
  await vi.waitFor(() => expect(site.$model.RuntimeAspect.runtimeDALInstance).toBeDefined())
  const empty = expect.stringMatching(/^data:image\/gif/)
  // The plain text "#c" is no record, so it must pass through untouched.
  expect(resolve({ type: 'ImageList', items: [{ title: 'a' }, { uri: 'b.jpg' }, '#c'] })['items']).toEqual([
    { title: 'a', uri: empty },
    { uri: 'b.jpg' },
    '#c',
  ])
  const link = { type: 'PageLink', pageId: 'pots' }
  // The columns name only "shop" as a link path. So shop_linkObj is resolved, while other_linkObj
  // keeps its address although it looks the same.
  const rows = [{ shop_linkObj: link, other_linkObj: link }]
  expect(resolve({ type: 'Grid', rows }, 'grid')['rows']).toEqual([
    { shop_linkObj: { type: 'PageLink', pageId: '#p2' }, other_linkObj: link },
  ])
})

test('a drawing that failed to load stays empty, and a late one never replaces a newer one', async () => {
  let refuse: (error: unknown) => void = () => {}
  // Keeps the failure callback of the latest request, so the test decides when it fails.
  const fetch = vi.fn((_address, _options, _type, _arrived, failed) => (refuse = failed))
  const { site, resolve } = open(fetch)
  await vi.waitFor(() => expect(site.$model.RuntimeAspect.runtimeDALInstance).toBeDefined())
  const show = (value: string) =>
    site.$model.RuntimeAspect.runtimeDALInstance!.setCompData('drawing', { mediaSrc: { value } })
  const shown = () => site.$model.RuntimeAspect.runtimeDALInstance!.getCompData('drawing')!['svgId']

  // An address of this kind names its media item itself, so id and title are there at once,
  // without a request.
  expect(resolve({ type: 'VectorImage', mediaSrc: { value: 'quv:vector://v1/cup.svg/Cup.svg' } })).toMatchObject({
    svgId: 'cup.svg',
    title: 'Cup.svg',
  })
  show('https://a.example/cup.svg')
  // While the new drawing is on its way, the component goes on showing the old one.
  expect(shown()).toBe('old')
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledOnce())
  // The second request will overwrite refuse, so the callback of the first is kept here.
  const refuseFirst = refuse
  show('https://a.example/jug.svg')
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(2))
  // The first drawing fails after the component has moved on to the second. That must not mark the
  // second as invalid, so the old id is still shown.
  refuseFirst(new Error('offline'))
  await new Promise(resolve => setTimeout(resolve))
  expect(shown()).toBe('old')
  refuse(new Error('offline'))
  await vi.waitFor(() => expect(shown()).toBe('emptySvg'))
  await new Promise(resolve => setTimeout(resolve))
  // Marking the drawing as invalid runs the resolvers again. A third request here would mean that
  // a failure leads to an endless loop.
  expect(fetch).toHaveBeenCalledTimes(2)
  takeConsole()
})
