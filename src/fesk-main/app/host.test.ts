// The host from the page's records to a viewer instance, in a page that is nothing but a few records.
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import type { FetchFunction } from '../../host-model'
import type { FunctionLibrary } from '../../model-runtime'
import type { PageWindow } from '../../page/globals'
import type { NavigationInfos, PageDocument } from '../../page/records'
import { createBatching } from './batching'
import { init } from './init'
import { createQueryReader, flagsOf } from './pageAddress'
import { adjustRecords } from './records'

const origin = 'https://pots.example'
const pageItem = (id: string) => ({ id, type: 'Page', pageUriSEO: id })
const documentOf = (id: string, data = {}, componentType = 'Text') =>
  ({ structure: { id, componentType: 'Box', components: [{ id: `${id}-text`, componentType }] }, data: { document_data: data } }) as unknown as PageDocument
const documents: Record<string, PageDocument> = {
  master: documentOf('masterPage', { masterPage: { id: 'masterPage', type: 'Document', mainPage: '#home' }, home: pageItem('home'), shop: pageItem('shop') }),
  home: documentOf('home'),
  shop: documentOf('shop'),
  gallery: documentOf('gallery', {}, 'wysiwyg.viewer.components.MatrixGallery'),
}

const pageWindow = (path: string): PageWindow =>
  ({
    location: new URL(path, origin),
    document: { readyState: 'complete', cookie: 'XSRF-TOKEN=secret', referrer: '' },
    navigator: { userAgent: '', language: 'en' },
    matchMedia: () => ({ matches: false }),
    screen: {},
    setTimeout: () => 0,
    clearTimeout: () => {},
    addEventListener: () => {},
    history: { replaceState: vi.fn(), pushState: vi.fn() },
    publicModel: { externalBaseUrl: origin, siteRevision: 7 },
    serviceTopology: { siteAssetsServerUrl: `${origin}/assets/pages`, scriptsLocationMap: {}, staticServerUrl: origin },
    rendererModel: {
      siteInfo: { documentType: 'UGC', siteId: 's' },
      siteMetaData: {},
      runningExperiments: {},
      clientSpecMap: { 1: { appDefinitionId: 'events', type: 'public', instance: 'signed', appFields: { platform: { routerServiceUrl: 'https://events.example' } } } },
      pagesPlatformApplications: {},
      premiumFeatures: ['HasDomain'],
      urlFormatModel: { format: 'slash' },
      routers: { configMap: { r1: { prefix: 'events', appDefinitionId: 'events', pages: { event: 'event' } } } },
      pageList: {
        mainPageId: 'home',
        masterPageJsonFileName: 'master.json',
        pages: ['home', 'shop', 'gallery'].map(id => ({ pageId: id, title: id, pageUriSEO: id, pageJsonFileName: `${id}.json` })),
        topology: [{ baseUrl: `${origin}/stored/`, parts: '{filename}?v=3' }],
      },
    },
  }) as unknown as PageWindow

/** `answer` may fail or answer for an address; everything else is answered as on a day when all is well. */
type Answer = (address: string, options?: RequestInit | null) => unknown
async function open(path: string, answer: Answer = () => undefined, load = async (_: string): Promise<unknown> => undefined) {
  const window = pageWindow(path)
  const asked: string[] = []
  const fetch: FetchFunction = async (address, options) => {
    asked.push(address)
    const name = /pageId=(\w+)/.exec(address)?.[1] ?? /stored\/(\w+)/.exec(address)?.[1] ?? ''
    return (await answer(address, options)) ?? structuredClone(documents[name]) ?? Promise.reject(new Error(`No answer for ${address}`))
  }
  const shown: NavigationInfos[] = []
  let hostApi: FunctionLibrary = {}
  const viewerCode = {
    hasComponent: (type: string) => !type.includes('Gallery'),
    loadRegisteredCompClasses: () => {},
    createFeskInstance(options: { model: object; hostApi: FunctionLibrary }) {
      hostApi = options.hostApi
      const navigate = (infos: NavigationInfos) => void shown.push((viewer.$model['navigationInfos'] = infos))
      const setters = {
        updateComponent: (id: string, node: unknown) => void ((viewer.$model['structure'] as Record<string, unknown>)[id] = node),
        replaceStructure: (structure: object) => void (viewer.$model['structure'] = { ...structure, isNew: true }),
      }
      const viewer = { $model: options.model as Record<string, unknown>, $runInBatch: (act: () => void) => act(), ...setters }
      hostApi['hostApi_setFeskInstanceNavigateCallback']!(navigate as never)
      hostApi['hostApi_setDataRequirementsState']!(true as never)
      return new Proxy(viewer, { get: (target, name) => Reflect.get(target, name) ?? (() => {}) })
    },
  }
  const query = createQueryReader(window.location.href)
  const logger = new Proxy({}, { get: (_, name) => (name === 'captureError' ? (error: unknown) => console.error(String(error)) : () => {}) })
  const done = await init({
    window, fetch, logger: logger as never, flags: flagsOf(query), records: adjustRecords(window, query), ownPackages: new Set(),
    loader: { load: async name => (await load(name)) ?? (name === 'fesk-main' ? viewerCode : {}), loaded: () => undefined, addressOf: () => undefined },
    reportBeatEvent: () => {},
    batching: createBatching(task => void setTimeout(task)),
    wait: time => (time > 1000 ? new Promise(() => {}) : Promise.resolve()),
    openAddress: address => void asked.push(`left for ${address}`),
  })
  const follow = (infos: object) => hostApi['hostApi_setNextNavigationInfo']!(...([(next: NavigationInfos) => shown.push(next), null, [], infos] as never[]))
  return { ...done, window, asked, shown, follow, hostApi: () => hostApi }
}

test.each([
  ['the root is the home page', '/', 'home'],
  ['a page by its segment', '/shop', 'shop'],
  ['a query changes nothing', '/shop?a=%E0&lang=', 'shop'],
  ['an unknown address has its error page', '/nowhere', '__404__dp'],
  ['so has a broken one', '/%E0', '__404__dp'],
  ['and one with a built-in name', '/constructor', '__404__dp'],
])('%s', async (_, path, pageId) => {
  const { feskInstance, host } = await open(path)
  expect(feskInstance.$model.navigationInfos.primaryPage?.pageId).toBe(pageId)
  expect(feskInstance.$model.structure).toMatchObject({ [pageId]: {}, masterPage: {}, SITE_ROOT: { components: ['masterPage'] } })
  expect(host.missingConditions).toEqual([])
})

test('the first pass asks for both documents and for the viewer\'s code', async () => {
  const asked: string[] = []
  const never = new Promise(() => {})
  void open('/shop', address => { asked.push(/pageId=(\w+)/.exec(address)![1]!); return never }, async () => { asked.push('code'); return never })
  await Promise.resolve()
  expect(asked.sort()).toEqual(['code', 'master', 'shop'])
})

test('a gallery brings its packages. One that fails holds nobody back', async () => {
  const loaded: string[] = []
  await open('/gallery', undefined, async name => {
    loaded.push(name)
    if (name === 'imageZoom') throw new Error('down')
  })
  expect(loaded).toEqual(['fesk-main', 'matrixGallery', 'imageZoom', 'imageZoom'])
  expect(takeConsole()).toEqual(['Error: down'])
})

test('turned into a phone, the site comes anew', async () => {
  const { host, hostApi, asked } = await open('/shop')
  host.setViewerLoaded(true)
  hostApi()['hostApi_setMobileView']!(true as never)
  await vi.waitFor(() => expect(host.$model.feskInstance!.$model.structure).toHaveProperty('isNew'))
  expect(asked.filter(address => address.includes('viewMode=mobile'))).toHaveLength(2)
})

const failing = (pattern: RegExp, times = Infinity): Answer => address => {
  if (pattern.test(address) && times-- > 0) throw new Error('down')
}

test('without the site-assets service the pages come as they were stored', async () => {
  const { feskInstance, asked } = await open('/shop', failing(/assets/))
  expect(feskInstance.$model.navigationInfos.primaryPage?.pageId).toBe('shop')
  expect(asked.filter(address => address.includes('stored'))).toHaveLength(2)
  expect(takeConsole()).toHaveLength(2)
})

test('a page that fails everywhere is asked for twice. Then an error page stands at its address', async () => {
  const { feskInstance, asked } = await open('/shop', failing(/shop/))
  expect(feskInstance.$model.navigationInfos.primaryPage).toMatchObject({ pageId: '__500__dp', address: `${origin}/shop` })
  expect(asked.filter(address => address.includes('shop'))).toHaveLength(4)
  expect(takeConsole().join()).toContain('down')
})

test.each([
  ['the frame', failing(/master/), undefined],
  ['the viewer\'s code', undefined, async () => { throw new Error('down') }],
])('without %s there is no page, and the caller knows why', async (_, answer, load) => {
  await expect(open('/', answer, load)).rejects.toThrow('down')
  takeConsole()
})

test('the viewer gets the next page when all of it is there, and the history its address', async () => {
  const { follow, shown, window, host } = await open('/')
  follow({ primaryPage: { pageId: 'shop', title: 'Shop' } })
  await vi.waitFor(() => expect(shown).toEqual([{ primaryPage: { pageId: 'shop', title: 'Shop' } }]))
  expect(window.history.pushState).toHaveBeenCalledWith(null, 'Shop', `${origin}/shop`)
  expect(host.$model.feskInstance!.$model.structure).toHaveProperty('shop-text')
})

const route = (innerRoute: string) => ({ primaryPage: { innerRoute, routerDefinition: { routerId: 'r1', prefix: 'events', appDefinitionId: 'events', pages: {} } } })

test('a page that a router names. Its token stays on the site', async () => {
  const requests: [string, RequestInit][] = []
  const { feskInstance } = await open('/events/may?q=1', (address, options) => {
    if (!address.includes('events.example')) return undefined
    requests.push([address, options!])
    return { result: { page: 'home', head: { title: 'May' }, data: 5 } }
  })
  expect(feskInstance.$model.navigationInfos.primaryPage).toMatchObject({ pageId: 'home', title: 'May', routerData: 5 })
  expect(requests).toHaveLength(1)
  expect(requests[0]![0]).toBe('https://events.example/pages?viewMode=site&instance=signed')
  expect(requests[0]![1].headers).toEqual({ 'Content-Type': 'application/json' })
  expect(JSON.parse(requests[0]![1].body as string)).toMatchObject({ fullUrl: `${origin}/events/may?q=1`, routerPrefix: '/events', routerSuffix: '/may' })
})

test('a router\'s late answer does not take the visitor away from where he went since', async () => {
  let answerRouter: (answer: object) => void = () => {}
  const { follow, shown } = await open('/', address => (address.includes('events.example') ? new Promise(resolve => (answerRouter = resolve)) : undefined))
  follow(route('may'))
  await vi.waitFor(() => expect(answerRouter.length).toBe(1))
  follow({ primaryPage: { pageId: 'shop' } })
  await vi.waitFor(() => expect(shown).toHaveLength(1))
  answerRouter({ result: { page: 'home' } })
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(shown).toEqual([{ primaryPage: { pageId: 'shop' } }])
})

test.each([
  ['a failure', { exception: 'x' }, '__500__dp'],
  ['no permission', { result: { status: 403, page: 'home' } }, '__403__dp'],
  ['nothing there', { result: { status: 404 } }, '__404__dp'],
  ['no page named', { result: {} }, '__uknown_error__dp'],
  ['a redirect to a page', { result: { redirectUrl: '/shop' } }, 'shop'],
  ['redirects without end', { result: { redirectUrl: '/events/more' } }, '__500__dp'],
])('a router answers with %s', async (_, answer, pageId) => {
  const { feskInstance, asked } = await open('/events', address => (address.includes('events.example') ? answer : undefined))
  expect(feskInstance.$model.navigationInfos.primaryPage?.pageId).toBe(pageId)
  expect(asked.filter(address => address.includes('events.example')).length).toBeLessThan(6)
  takeConsole()
})
