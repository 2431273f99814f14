// What the host tells workers, from the records of a small site.
import { beforeEach, expect, test, vi } from 'vitest'
import { createModel } from '../../../host-model/kernel'
import { setters } from '../../../host-model/state'
import * as unpublished from '../../../host-model/viewer/unpublished'
import { backEndOf } from '../backEnd'
import { platformStorage } from '../storage'
import { programsOf } from './applications'
import { contexts, shownContexts } from './contexts'
import { loadMessage } from './startMessages'
import { SiteWorkers } from './workers'

const platform = (viewerScriptUrl: string, more = {}) => ({ appFields: { platform: { viewerScriptUrl, ...more } } })
/**
 * Its appFields are null, so its program can't come from there. As codeAppId is set, the address
 * is that of quv-code-viewer-app in scriptsLocationMap, with /app.js behind it.
 */
const owner = {
  type: 'siteextension',
  applicationId: 1,
  appDefinitionId: 'code',
  instance: 'signed.e30',
  instanceId: 'i1',
  appFields: null,
}
/**
 * The instance here is outdated: appInstanceMap has 'new' under the key 2, the applicationId, and
 * that one wins.
 */
const shop = {
  type: 'public',
  applicationId: 2,
  appDefinitionId: 'shop',
  instance: 'old',
  instanceId: 'shop1',
  ...platform('https://shop.example/v.js'),
  widgets: { cart: { componentFields: { controllerUrl: 'https://shop.example/cart.js' } } },
}

/**
 * Both arguments replace whole fields and merge nothing deeper. A test that passes a
 * navigationModel has to give all of it, while single fields of the renderer model go into the
 * second argument.
 */
function hostOf(more: object = {}, rendererModel: object = {}) {
  const model = {
    rendererModel: {
      metaSiteId: 'm',
      siteInfo: { documentType: 'UGC', siteId: 's' },
      siteMetaData: {},
      clientSpecMap: { 1: owner, 2: shop },
      quvCodeModel: { appData: { codeAppId: 'grid&1' } },
      pagesPlatformApplications: { quvCode: { home: true } },
      pageList: { mainPageId: 'home', pages: [{ pageId: 'home', title: 'Home' }], topology: [] },
      ...rendererModel,
    },
    publicModel: { externalBaseUrl: 'https://a.example', sessionInfo: { svSession: 'v' } },
    serviceTopology: {
      quvCloudBaseDomain: 'code.example',
      scriptsVersionsMap: {},
      scriptsLocationMap: { 'quv-code-viewer-app': 'https://static.example/code' },
    },
    requestModel: { cookie: 'a=1; XSRF-TOKEN=x=y', deviceType: 'desktop' },
    deviceKind: { isMobileDevice: () => false, isTabletDevice: () => false },
    platformModel: { platformContextCounter: 1, quvCode: {} },
    pagesLoadingModel: { sitePagesVersion: 0 },
    navigationModel: { rawUrl: 'https://a.example/', navigationInfos: { primaryPage: { pageId: 'home' } } },
    browser: { referrer: '', language: 'en' },
    pageRawContent: {},
    pagesDataItemsMap: {},
    appInstanceMap: { 2: 'new' },
    isPreview: false,
    unpublished,
    ...more,
  }
  return createModel({ model, setters, published: {} })
}

// Each row has a claim, the page asked for, the arguments of hostOf and the ids of the programs
// expected there, in the order of clientSpecMap.
test.each<[claim: string, pageId: string, site: Parameters<typeof hostOf>, ids: string[]]>([
  ['the owner’s code runs on its page, and applications on all', 'home', [], ['code', 'shop']],
  ['another page has only those', 'pots', [], ['shop']],
  [
    'code of the master page runs everywhere',
    'pots',
    [{}, { pagesPlatformApplications: { quvCode: { masterPage: true } } }],
    ['code', 'shop'],
  ],
  [
    'code that was taken back doesn’t run',
    'home',
    [{}, { clientSpecMap: { 1: { ...owner, permissions: { revoked: true } } } }],
    [],
  ],
  [
    'what is only an addition runs beside others',
    'pots',
    [{}, { clientSpecMap: { 2: { ...shop, ...platform('x', { optionalApplication: true }) } } }],
    [],
  ],
  [
    'on the first page, an application without a widget there rests',
    'home',
    [{}, { landingPageId: 'home', platformControllersOnPage: { home: {} } }],
    ['code'],
  ],
])('%s', (_, pageId, site, ids) => {
  expect(programsOf(hostOf(...site).$read, pageId).map(({ id }) => id)).toEqual(ids)
})

// go() moves the visitor and returns the contexts that follow. The steps build on each other: the
// set of shown contexts decides whether an id is found again or made anew.
test('each page that is shown is a context of its own, until the visitor leaves it', () => {
  const host = hostOf()
  const go = (pageId: string, more: object = {}) => {
    host.setNavigationInfos({ primaryPage: { pageId }, ...more })
    return host.$read(contexts)
  }
  const [home] = host.$read(contexts)
  // The id joins seven parts with $$: the page, an empty inner route, an empty part, no language,
  // the running number, the counter 1 and the version. The version 0 becomes an empty string, so
  // the id ends with $$.
  expect(home).toMatchObject({ id: expect.stringMatching(/^home\$\$\$\$\$\$\$\$context\d+\$\$1\$\$$/), isPopup: false })
  // Opening a popup leaves the page's context as it was and adds a second one behind it.
  expect(go('home', { popupPage: { pageId: 'offer' } })).toMatchObject([home, { pageId: 'offer', isPopup: true }])

  // A page that can't be loaded leads back to the shown one, whose code goes on.
  host.$read(shownContexts).add(home!.id)
  // The id of home is still in the set. On the way back all parts but the running number match, so
  // the known id is used again instead of a new one.
  go('pots')
  expect(go('home')).toEqual([home])
  host.$read(shownContexts).clear()
  // With the set empty no id can match, so the same page gets a higher running number and thereby
  // a new context.
  go('pots')
  expect(go('home')[0]!.id).not.toBe(home!.id)
})

test('the code gets its files and its back end, and every part of an address is encoded', () => {
  const { $read } = hostOf()
  const message = loadMessage($read, $read(contexts)[0]!, '{}')
  // The & in 'grid&1' has to become %26, or it would end the parameter in the query below. The
  // master page is a root of this context too, but has no code in the model and so no entry here.
  expect(message.quvCode).toEqual([
    {
      displayName: 'Home page',
      id: 'home',
      scriptName: 'home.js',
      url: 'https://i1.static.pub.code.example/static/v2/grid%261/i1/pages/home.js?empty-if-missing=true',
    },
  ])
  // The cookie is 'a=1; XSRF-TOKEN=x=y'. Only the first = parts the name from the value, so the
  // header has to be x=y and not x.
  expect(message.vornashArguments).toEqual({
    baseUrl: 'https://a.example/_api/quv-code-public-dispatcher/siteview',
    options: { headers: { 'X-XSRF-TOKEN': 'x=y' } },
    queryParameters: 'gridAppId=grid%261&instance=signed.e30&viewMode=site',
  })
  expect(message.rgi.appsData['shop']).toMatchObject({ instance: 'new' })
})

test('the token with which a visitor resets his password is not for the site’s code', () => {
  const { $read } = hostOf({
    navigationModel: {
      rawUrl: 'https://a.example/?forgotPasswordToken=secret&a=1',
      navigationInfos: { primaryPage: { pageId: 'home' } },
    },
  })
  const message = loadMessage($read, $read(contexts)[0]!, '{}')
  expect(message.rgi.navigation.currentPageFullUrl).toBe('https://a.example/?a=1')
  // The whole message is searched, because the address could also reach the code through another
  // field than the one above.
  expect(JSON.stringify(message)).not.toContain('secret')
})

// Both rows have the same publicUrl. Only isPublished decides whether the code gets to know it.
test.each([
  ['that is published knows its address', { isPublished: true }, 'https://b.example', 'https://b.example?a=1'],
  ['that isn’t gets one that stands for it', {}, '', 'https://www.mysite.example?a=1'],
])('in a preview, the code of a site %s', (_, editor, baseUrl, currentPageFullUrl) => {
  // The undefined publicModel overrides the one that hostOf would fill in.
  const { $read } = hostOf({
    isPreview: true,
    publicModel: undefined,
    documentServicesModel: { publicUrl: 'https://b.example', ...editor },
    navigationModel: {
      rawUrl: 'https://editor.example/html/editor/renderer/render/site/7?a=1',
      navigationInfos: { primaryPage: { pageId: 'home', queryParams: { a: '1' } } },
    },
  })
  expect(loadMessage($read, $read(contexts)[0]!, '{}').rgi.navigation).toMatchObject({ baseUrl, currentPageFullUrl })
})

test("in a preview, the back end is another server, which doesn't get the visitor's token", () => {
  const site = {
    isPreview: true,
    instance: 's',
    instanceId: 'i1',
    codeAppId: 'g',
    cloudDomain: 'code.example',
    externalBaseUrl: 'https://a.example',
    origin: 'https://a.example',
    cookies: 'XSRF-TOKEN=secret',
  }
  // The instance id becomes part of the server's name. The headers stay empty although the cookies
  // hold a token.
  expect(backEndOf(site)).toMatchObject({ baseUrl: '//i1.dev.code.example', options: { headers: {} } })
})

test.each<[claim: string, storage: () => object, local: object]>([
  [
    'that the browser has closed',
    () => {
      // Reading window.localStorage itself throws here, before any method of it is called. The
      // value 4 can then only be kept outside the browser's storage.
      throw new Error('closed')
    },
    { size: '4' },
  ],
  ['that is full', () => ({ platform_app_basket: 'a bowl', getItem: () => 'a bowl' }), { basket: 'a bowl', size: '4' }],
])('site code keeps its values, also in a storage %s', (_, open, local) => {
  // The getter calls open at each access. The full storage has no setItem, so writing to it
  // throws, while its old entry platform_app_basket still has to be read, as basket without the
  // prefix.
  const window = Object.defineProperty({}, 'localStorage', { get: open }) as Window
  // One object writes and another, made from the same window, reads. The value must therefore
  // outlast the first object. The number 4 comes back as the text '4'.
  platformStorage(window).setItem('localStorage', 'size', 4)
  expect(JSON.parse(platformStorage(window).serialize())).toEqual({ local, session: {}, memory: {} })
})

// ---- Workers

const started: FakeWorker[] = []
/**
 * Stands in for the browser's Worker and notes what it is told. Each new one joins the started
 * list, so a test finds them there in the order in which they began.
 */
class FakeWorker extends EventTarget {
  told: any[] = []
  onerror: (() => void) | undefined
  constructor(readonly program?: string) {
    super()
    started.push(this)
  }
  postMessage(message: unknown, moved: Transferable[] = []): void {
    // Cloning with a transfer empties the moved buffers, as a real worker's postMessage does. Code
    // that moved its only copy of a script would be left with zero bytes.
    this.told.push(structuredClone(message, { transfer: moved }))
  }
  terminate = vi.fn()
}
beforeEach(() => {
  // Setting the length empties the same array that the constructor pushes to.
  started.length = 0
  vi.stubGlobal('Worker', FakeWorker)
})
const types = ({ told }: FakeWorker) => told.map(({ type }) => type)

// The calls come in a mixed order on purpose of the check: a script and 'start' are there before
// the bootstrap, which is asked for twice.
test('a worker gets its first messages once and in their order, whoever speaks first', () => {
  const workers = new SiteWorkers({} as Window, 'worker.js')
  const bytes = new Uint8Array([1, 2]).buffer
  workers.addScript('a.js', bytes)
  // This starts the worker, but the message has to wait until the load message is out.
  workers.connectionTo('home').sendMessage({ type: 'start' })
  const write = (type: string) => () => ({ type })
  workers.sendOnce('home', 'quv_code_worker_bootstrap', write('bootstrap'))
  workers.sendOnce('home', 'quv_code_worker_bootstrap', write('bootstrap'))
  workers.addScript('b.js', bytes)
  workers.sendOnce('home', 'quv_code_worker_load', write('load'))
  workers.connectionTo('home').sendMessage({ type: 'update' })
  // The editor can have the code loaded once more.
  for (const round of [2, 2]) workers.sendOnce('home', 'quv_code_worker_load', write('again'), round)
  const script = 'script_import_message'
  // Bootstrap comes first, then the scripts, then load, and only then what the viewer said.
  // 'start' was sent before all of them and yet stands fifth.
  expect(types(started[0]!)).toEqual(['bootstrap', script, script, 'load', 'start', 'update', 'again'])
  // The bytes stay here for the next worker.
  expect([started[0]!.told[1].script.byteLength, bytes.byteLength]).toEqual([2, 2])
})

// Here prepareNext() starts a spare worker that belongs to no context. The first new context,
// pots, takes it over together with what it has already said.
test('what a worker says before the viewer is there is kept, also by the one that waits for the next page', () => {
  const workers = new SiteWorkers({} as Window, 'worker.js')
  const say = (worker: FakeWorker, data: string) => worker.dispatchEvent(new MessageEvent('message', { data }))
  const heardFrom = (contextId: string) => {
    const heard: string[] = []
    workers.connectionTo(contextId).listen(({ data }) => heard.push(data))
    return heard
  }
  workers.channelOf('home')
  workers.prepareNext()
  const [first, spare] = started
  for (const worker of [first!, spare!]) say(worker, 'early')
  const heard = heardFrom('home')
  say(first!, 'late')
  expect([heard, heardFrom('pots')]).toEqual([['early', 'late'], ['early']])
})

test('of all that the page’s first worker has said before, nothing is lost', async () => {
  const [early, said] = [new FakeWorker('worker.js'), Array.from({ length: 150 }, (_, data) => data)]
  const messageBuffer = said.map(data => new MessageEvent('message', { data }))
  // The worker that the page started itself brings its own buffer and handler. SiteWorkers has to
  // take over what gathered there, all 150 messages from 0 to 149 in order.
  Object.assign(early, { messageBuffer, messageHandler: () => {} })
  const workers = new SiteWorkers({ precreatedFeskWorker: early } as unknown as Window, 'worker.js')
  const heard: number[] = []
  workers.connectionTo('home').listen(({ data }) => heard.push(data))
  // The kept messages may arrive one step later than the call of listen.
  await Promise.resolve()
  expect(heard).toEqual(said)
})

test('a developer’s own program runs in place of the one that the page has started', async () => {
  // The stub hands back the blob itself instead of an address, so the fake worker holds it as its
  // program and the test can read its text.
  vi.stubGlobal('URL', { createObjectURL: (blob: Blob) => blob })
  const early = new FakeWorker('worker.js')
  const window = { precreatedFeskWorker: early } as unknown as Window
  new SiteWorkers(window, 'http://localhost:3000/a.js').channelOf('home')
  // This also takes away the fake Worker, so no worker may be started below. beforeEach sets it
  // again for the next test.
  vi.unstubAllGlobals()
  const program = started[1]!.program as unknown as Blob
  // A worker's first script has to come from the page's own origin, while importScripts may load
  // from another. A small program of one line therefore loads the developer's.
  expect(await program.text()).toBe('importScripts("http://localhost:3000/a.js")')
  expect(early.terminate).toHaveBeenCalled()
})

test('two contexts never share a worker, and those of pages that were left end within a second', async () => {
  // The fake clock has to run before any worker is stopped, or the timeout below would be a real
  // one.
  vi.useFakeTimers()
  const early = new FakeWorker('worker.js')
  const window = { precreatedFeskWorker: early } as unknown as Window
  const workers = new SiteWorkers(window, 'worker.js')
  workers.channelOf('home')
  workers.prepareNext()
  // pots takes the spare worker and offer starts a third one. The page's own worker went to home
  // and is removed from the window, so nobody can take it twice.
  for (const id of ['pots', 'offer']) workers.channelOf(id)
  const [, spare, other] = started
  expect([started.length, window.precreatedFeskWorker]).toEqual([3, undefined])

  workers.keepOnly(['pots'])
  expect([early, spare!, other!].map(types)).toEqual([['stop'], [], ['stop']])
  // What was asked before may be answered only now.
  workers.connectionTo('home').sendMessage({ type: 'answer' })
  // A message to a context that has ended must not start a new worker for it.
  expect(started.length).toBe(3)
  vi.advanceTimersByTime(1000)
  // Workers that were told to stop get up to a second for their last work and are then terminated
  // once. The one of pots goes on untouched.
  expect([early, spare!, other!].map(({ terminate }) => terminate.mock.calls.length)).toEqual([1, 0, 1])
  vi.useRealTimers()
})
