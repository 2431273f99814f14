// Checks the way from the server's records to a viewer instance, and from page to page.
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { parseUrl } from '../../helpers/addresses/address'
import type { PageDocument } from '../../page/records'
import { type Circumstances, members, openSite, origin } from './testSite'

type Site = Awaited<ReturnType<typeof openSite>>
const shownIn = ({ feskInstance }: Site) => feskInstance.$model.navigationInfos.primaryPage

test.each([
  ['the root address shows the home page', '/', 'home'],
  ['a page is found by its part of the address', '/shop', 'shop'],
  ["a query doesn't change which page is shown", '/shop?a=%E0&lang=', 'shop'],
  ['an unknown address shows the error page for missing pages', '/nowhere', '__404__dp'],
  ['a broken address shows the same error page', '/%E0', '__404__dp'],
  ['an address with a built-in name of JavaScript shows it too', '/constructor', '__404__dp'],
])('%s', async (_, path, pageId) => {
  const site = await openSite(path)
  expect(shownIn(site)?.pageId).toBe(pageId)
  const master = { masterPage: {}, SITE_ROOT: { components: ['masterPage'] } }
  expect(site.feskInstance.$model.structure).toMatchObject({ ...master, [pageId]: {} })
  expect(site.host.missingConditions).toEqual([])
})

const documentWith = (id: string, items: object): object => ({
  structure: { id, componentType: 'Box' },
  data: { document_data: { masterPage: { id: 'masterPage', mainPage: '#home' }, ...items } },
})

test('an error page is in the middle of the site at any width', async () => {
  const site = { id: 'masterPage', type: 'Document', mainPage: '#home', renderModifiers: { siteWidth: 1200 } }
  const master = documentWith('masterPage', { masterPage: site, home: { id: 'home', type: 'Page' } })
  const { feskInstance } = await openSite('/nowhere', {
    answer: address => (address.includes('master') ? master : undefined),
  })
  const { x, width } = feskInstance.$model.structure['__404__dp-text']!.layout as { x: number; width: number }
  expect(x + width / 2).toBe(600)
})

test("an item in two documents is merged, and for the same field the master page's value counts", async () => {
  const background = { color: 'red', media: { uri: 'bay.jpg', width: 900 } }
  const ofPage = { id: 'home', type: 'Page', title: 'Old', background, pages: ['a', 'b'] }
  const ofMaster = { id: 'home', type: 'Page', title: 'Home', background: { media: { width: 2000 } }, pages: ['c'] }
  const answer = (address: string) =>
    documentWith(address.includes('master') ? 'masterPage' : 'home', {
      home: address.includes('master') ? ofMaster : ofPage,
    })
  const { feskInstance } = await openSite('/', { answer })
  expect(feskInstance.$model.data.document_data['home']).toMatchObject({
    title: 'Home',
    background: { color: 'red', media: { uri: 'bay.jpg', width: 2000 } },
    pages: ['c'],
  })
})

test("at the start both documents, the texts and the viewer's code are requested at once", async () => {
  const asked: string[] = []
  const never = (name: string) => {
    asked.push(/pageId=(\w+)|(\w+).json$/.exec(name)?.slice(1).find(Boolean) ?? name)
    return new Promise(() => {})
  }
  void openSite('/shop', { answer: never, load: never, window: { navigator: { userAgent: '', language: 'fr-CA' } } })
  await Promise.resolve()
  expect(asked).toEqual(['master', 'shop', 'dorvo_viewer_fr', 'fesk-main'])
})

// ---- Failures

const failing =
  (pattern: RegExp): Circumstances['answer'] =>
  address => {
    if (pattern.test(address)) throw new Error('down')
  }
const fail = () => {
  throw new Error('down')
}

test('without the site-assets service the stored pages are loaded', async () => {
  const site = await openSite('/shop', { answer: failing(/assets/) })
  expect(shownIn(site)?.pageId).toBe('shop')
  expect(site.asked.filter(address => address.includes('stored'))).toHaveLength(2)
  expect(takeConsole()).toHaveLength(2)
})

test('a page that fails everywhere is requested twice, and then an error page is shown', async () => {
  const site = await openSite('/shop', { answer: failing(/shop/) })
  expect(shownIn(site)).toMatchObject({ pageId: '__500__dp', address: `${origin}/shop` })
  expect(site.asked.filter(address => address.includes('shop'))).toHaveLength(4)
  expect(takeConsole().join()).toContain('down')
})

test('a popup that fails leaves the page below, also for who came by its address', async () => {
  const popup = { shop: { id: 'shop', type: 'Page', pageUriSEO: 'shop', isPopup: true } }
  const home = { home: { id: 'home', type: 'Page' } }
  const answer = (address: string) =>
    address.includes('master') ? documentWith('masterPage', { ...home, ...popup }) : failing(/shop/)!(address)
  expect((await openSite('/shop', { answer })).host.navigationInfos).toEqual({ primaryPage: { pageId: 'home' } })
  takeConsole()
})

test("the editor's preview, which has no record of the published site, loads the stored pages", async () => {
  const site = await openSite('/editor/a/b/c/d/e/f/shop', { window: { publicModel: undefined } })
  expect(shownIn(site)?.pageId).toBe('shop')
  expect(site.asked.every(address => address.includes('/stored/'))).toBe(true)
  // Information about the session doesn't turn the preview into a published site.
  site.call('hostApi_setSessionInfoProperty', 'svSession', 'x')
  site.navigate({ primaryPage: { pageId: 'home' } })
  await vi.waitFor(() => expect(site.shown).toHaveLength(1))
})

test('inside the editor each page is requested once, from the editor', async () => {
  const flat = (id: string, items = {}) =>
    ({ structure: { [id]: { id, componentType: 'Box' } }, data: { document_data: items } }) as unknown as PageDocument
  const fetchPage = vi.fn(async (id: string) =>
    flat(id, id === 'masterPage' ? { shop: { id: 'shop', type: 'Page' } } : {}),
  )
  const site = await openSite('/editor/a/b/c/d/e/f/shop?ds=true', { window: { publicModel: undefined }, fetchPage })
  expect(site.feskInstance.$model.structure).toMatchObject({ masterPage: {}, shop: { id: 'shop' } })
  expect(fetchPage.mock.calls).toEqual([
    ['masterPage', 'DESKTOP'],
    ['shop', 'DESKTOP'],
  ])
})

test.each<[string, Circumstances]>([
  ['the master page', { answer: failing(/master/) }],
  ["the viewer's code", { load: fail }],
])('without %s the start fails, and the caller gets the reason', async (_, circumstances) => {
  await expect(openSite('/', circumstances)).rejects.toThrow('down')
  takeConsole()
})

test('the packages of a player are added together, even if one of them fails', async () => {
  const load = vi.fn((name: string) => (name === 'audioCommon' ? fail() : undefined))
  const { given } = await openSite('/music', { load })
  expect(load.mock.calls.flat()).toEqual(['fesk-main', 'otherProps', 'audioPlayer', 'audioCommon', 'audioCommon'])
  expect(given).toEqual([['fesk-main', 'otherProps', 'audioPlayer', 'audioCommon']])
  expect(takeConsole()).toEqual(['Error: down'])
})

const silent = (pattern: RegExp) => (name: string) => (pattern.test(name) ? new Promise(() => {}) : undefined)

test.each<[string, string, Circumstances, string]>([
  ['a package', '/music', { load: silent(/audioCommon/) }, 'music'],
  ['the site-assets service', '/shop', { answer: silent(/assets/) }, 'shop'],
  ['a router', '/events', { answer: silent(/events/) }, '__500__dp'],
])('the page is shown even if %s never answers', async (_, path, circumstances, pageId) => {
  expect(shownIn(await openSite(path, { ...circumstances, isLate: true }))?.pageId).toBe(pageId)
  expect(takeConsole().join()).toContain('no answer')
})

test.each([
  [
    'the viewer gets new app instances, and forgets who has logged out since',
    { clientSpecMap: { 1: { instance: 'fresh' } } },
    'fresh',
    undefined,
  ],
  ['an error instead of the instances changes nothing', { error: 500 }, 'signed', 'ann'],
])('on a cached page, %s', async (_, dynamicModel, instance, smtoken) => {
  const { feskInstance } = await openSite('/?experiments=bv_dynamicModelRequest', { window: { dynamicModel } })
  const { 1: events, 2: members } = feskInstance.$model.rendererModel.clientSpecMap
  expect(events).toMatchObject({ instance, appDefinitionId: 'events' })
  expect(members).toEqual({ type: 'sitemembers', ...(smtoken && { smtoken }) })
  takeConsole()
})

// ---- Navigation

test('the viewer gets the next page once it is loaded, and its address is added to the history', async () => {
  const pushState = vi.fn()
  const history = { pushState, replaceState() {} }
  const { navigate, shown, feskInstance } = await openSite('/', { window: { history } })
  navigate({ primaryPage: { pageId: 'shop', title: 'Shop' } })
  await vi.waitFor(() => expect(shown).toEqual([{ primaryPage: { pageId: 'shop', title: 'Shop' } }]))
  expect(pushState).toHaveBeenCalledWith({ latestScrollY: 0 }, 'Shop', `${origin}/shop`)
  expect(feskInstance.$model.structure).toHaveProperty('shop-text')
})

test('who came by an older address, whose page the server could not know, leaves his secrets behind', async () => {
  const written: string[] = []
  const history = {
    pushState: (_state: object, _title: string, address: string) => void written.push(address),
    replaceState() {},
  }
  // The server took it for the home page.
  const warmupData = { currentUrl: parseUrl(`${origin}/?token=x&a=1`), rootNavigationInfo: { pageId: 'home' } }
  const window = { history, warmupData, isStreaming: true }
  const { navigate } = await openSite('/?token=x&a=1#!shop/shop', { window })
  navigate({ primaryPage: { pageId: 'home' } })
  await vi.waitFor(() => expect(written).toEqual([`${origin}?a=1`]))
})

test('after a change to the mobile view the whole site is loaded again', async () => {
  const { host, call, asked, feskInstance } = await openSite('/shop')
  host.setViewerLoaded(true)
  call('hostApi_setMobileView', true)
  await vi.waitFor(() => expect(feskInstance.$model.structure).toHaveProperty('isNew'))
  expect(asked.filter(address => address.includes('viewMode=mobile'))).toHaveLength(2)
})

test('who turns back to the desktop view gets it, also when the documents for phones arrive last', async () => {
  let arrive = () => {}
  const late = new Promise<void>(resolve => (arrive = resolve))
  const forPhones = (id: string) => late.then(() => ({ structure: { id, componentType: 'Phone' }, data: {} }))
  const answer = (address: string) =>
    address.includes('viewMode=mobile') ? forPhones(address.includes('master') ? 'masterPage' : 'shop') : undefined
  const { host, call, feskInstance } = await openSite('/shop', { answer })
  host.setViewerLoaded(true)
  call('hostApi_setMobileView', true)
  await new Promise(resolve => setTimeout(resolve, 20))
  call('hostApi_setMobileView', false)
  await vi.waitFor(() => expect(feskInstance.$model.structure).toHaveProperty('isNew'))
  arrive()
  await new Promise(resolve => setTimeout(resolve, 20))
  const types = ['masterPage', 'shop'].map(id => feskInstance.$model.structure[id]?.componentType)
  expect([types, Object.values(host.$model.pageRawContent).map(({ structure }) => structure.componentType)]).toEqual([
    ['Box', 'Box'],
    ['Box', 'Box'],
  ])
})

// ---- Addresses of an application's router

const byRouter =
  (answer: object): Circumstances['answer'] =>
  address =>
    address.includes('events.example') ? answer : undefined

test("a router decides which page is shown, and doesn't get the visitor's token", async () => {
  const answer = vi.fn(byRouter({ result: { page: 'home', head: { title: 'May' }, data: 5 } })!)
  const site = await openSite('/events/may?q=1', { answer })
  expect(shownIn(site)).toMatchObject({ pageId: 'home', title: 'May', routerData: 5 })
  const [[address, options] = [], ...more] = answer.mock.calls.filter(([asked]) => asked.includes('events.example'))
  expect([address, more]).toEqual(['https://events.example/pages?viewMode=site&instance=signed', []])
  expect(options!.headers).toEqual({ 'Content-Type': 'application/json' })
  const body = { fullUrl: `${origin}/events/may?q=1`, routerPrefix: '/events', routerSuffix: '/may' }
  expect(JSON.parse(options!.body as string)).toMatchObject(body)
})

test("the members' area of a free site answers below the site's own address", async () => {
  const publicModel = { externalBaseUrl: `${origin}/pottery` }
  const { navigate, asked } = await openSite('/pottery', { window: { publicModel } })
  const names = { routerId: 'members', prefix: 'members', pages: {} }
  navigate({ primaryPage: { routerDefinition: { ...names, appDefinitionId: members.appDefinitionId } } })
  const address = `${origin}/pottery/_api/members/pages?viewMode=site&instance=signed`
  await vi.waitFor(() => expect(asked).toContain(address))
})

test.each([
  ['an error', { exception: 'x' }, '__500__dp'],
  ['"no permission"', { result: { status: 403, page: 'home' } }, '__403__dp'],
  ['"not found"', { result: { status: 404 } }, '__404__dp'],
  ['no page', { result: {} }, '__uknown_error__dp'],
  ['a redirect to a page', { result: { redirectUrl: '/shop' } }, 'shop'],
  ['endless redirects', { result: { redirectUrl: '/events/more' } }, '__500__dp'],
])('if a router answers with %s, the right page is shown', async (_, answer, pageId) => {
  const site = await openSite('/events', { answer: byRouter(answer) })
  expect(shownIn(site)?.pageId).toBe(pageId)
  expect(site.asked.filter(address => address.includes('events.example')).length).toBeLessThan(6)
  takeConsole()
})

test.each([
  [
    'after a link, a redirect leads to the top of a page with an entry of its own',
    { anchorData: 'SCROLL_TO_TOP' },
    { anchorData: 'SCROLL_TO_TOP' },
    ['pushState'],
  ],
  [
    'after "back", the top of that page takes the place of the address that redirects',
    { skipHistory: true, restoreScrollTo: 700 },
    { restoreScrollTo: 0 },
    ['replaceState'],
  ],
])('%s', async (_, more, place, expected) => {
  const written: string[] = []
  const write = (name: string) => (_state: unknown, _title: string, address?: string) =>
    void (address && written.push(name))
  const history = { pushState: write('pushState'), replaceState: write('replaceState') }
  const redirect = byRouter({ result: { redirectUrl: '/shop' } })
  const { navigate, shown } = await openSite('/', { answer: redirect, window: { history } })
  const routerDefinition = { routerId: 'r1', prefix: 'events', appDefinitionId: 'events', pages: {} }
  navigate({ primaryPage: { innerRoute: 'may', routerDefinition, ...more } })
  await vi.waitFor(() => expect(shown).toMatchObject([{ primaryPage: { pageId: 'shop', ...place } }]))
  expect(written).toEqual(expected)
})

test('a redirect to another site replaces only an address that the history has already', async () => {
  const answer = byRouter({ result: { redirectUrl: 'https://kilns.example/' } })
  const { navigate, asked } = await openSite('/', { answer })
  const routerDefinition = { routerId: 'r1', prefix: 'events', appDefinitionId: 'events', pages: {} }
  navigate({ primaryPage: { innerRoute: 'may', routerDefinition } })
  await vi.waitFor(() => expect(asked.at(-1)).toBe('left for https://kilns.example/'))
  navigate({ primaryPage: { innerRoute: 'june', routerDefinition, skipHistory: true } })
  await vi.waitFor(() => expect(asked.at(-1)).toBe('led on to https://kilns.example/'))
})

test('in the preview, a failing router of the first page is asked only once', async () => {
  const circumstances = { answer: byRouter({ exception: 'x' }), window: { publicModel: undefined } }
  const site = await openSite('/editor/a/b/c/d/e/f/events', circumstances)
  expect(shownIn(site)?.pageId).toBe('__500__dp')
  expect(site.asked.filter(address => address.includes('events.example'))).toHaveLength(1)
})

test('"back" and "forward" ask the router again, but a jump within the page doesn\'t', async () => {
  const location = new URL('/events/may', origin)
  let changed = (_: object): void => {}
  const addEventListener = (type: string, listener: typeof changed): void => {
    if (type === 'popstate') changed = listener
  }
  const window = { location, addEventListener, scrollTo() {} }
  const site = await openSite('', { answer: byRouter({ result: { page: 'home' } }), window })
  const visit = async (path: string) => {
    location.href = origin + path
    changed({})
    await new Promise(resolve => setTimeout(resolve, 20))
    return site.asked.filter(address => address.includes('events.example')).length
  }
  expect([await visit('/events/may#top'), await visit('/events/june')]).toEqual([1, 2])
})

test("a router's late answer is ignored if the visitor has opened another page since", async () => {
  let answerLate = (_: object): void => {}
  const late = new Promise<object>(resolve => (answerLate = resolve))
  const { navigate, shown, asked } = await openSite('/', { answer: byRouter(late) })
  const routerDefinition = { routerId: 'r1', prefix: 'events', appDefinitionId: 'events', pages: {} }
  navigate({ primaryPage: { innerRoute: 'may', routerDefinition } })
  await vi.waitFor(() => expect(asked.at(-1)).toContain('events.example'))
  navigate({ primaryPage: { pageId: 'shop' } })
  await vi.waitFor(() => expect(shown).toHaveLength(1))
  answerLate({ result: { page: 'home' } })
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(shown).toEqual([{ primaryPage: { pageId: 'shop' } }])
})

test('the site map of a router has addresses relative to the router', async () => {
  const entries = ['/events/may', '/events', '/events/'].map(path => ({ url: origin + path }))
  const { call } = await openSite('/', { answer: byRouter({ result: entries }) })
  const navInfo = { routerDefinition: { prefix: 'events', appDefinitionId: 'events', pages: {} } }
  const ask = (resolve: unknown, reject: unknown) => call('hostApi_setQuerySiteMap', 'q', { navInfo, resolve, reject })
  const answer = await new Promise(ask)
  expect(answer).toEqual({ result: [{ url: 'may' }, { url: '' }, { url: '/' }] })
})

test("a request for a page that doesn't exist fails at once", async () => {
  const site = await openSite('/')
  const failed: string[] = []
  for (const id of ['deleted', 'constructor', 'shop'])
    site.call('hostApi_setPagesToLoad', id, { errCallback: () => failed.push(id) })
  expect(failed).toEqual(['deleted', 'constructor'])
})
