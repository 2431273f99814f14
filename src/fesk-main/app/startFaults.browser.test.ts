// Checks in a real browser what the visitor sees if one thing fails during the start. Each row is one kind of fault.
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Frame, Page, Route } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import {
  anchor,
  anchorLink,
  button,
  exampleSite,
  type Host,
  pageLink,
  phoneLink,
  photo,
  siteOf,
  startHost,
  text,
  words,
} from '../../../dev-host'
import { documentFile } from '../../../dev-host/siteFolder'
import { openPage, phone, takeConsole } from '../../../tests/browser'

// Some tests load the page three times.
vi.setConfig({ testTimeout: 60_000 })

/** As much of the example site as most tests need. */
const small = siteOf(
  {
    home: [
      text(words('title', 'Made slowly'), [0, 60, 680, 80], [20, 60, 280, 80]),
      button('See the pots', pageLink('pots'), [0, 160, 160, 48], [20, 160, 280, 48]),
      button('+351 555 0142', phoneLink('+351 555 0142'), [200, 160, 160, 48], [20, 220, 280, 48]),
      photo('vases.jpg', 'Three vases', [0, 240, 500, 440], [20, 280, 280, 240]),
      button('Come and visit', anchorLink('home', 'visit'), [400, 160, 160, 48]),
      anchor('visit', 'Visit', 1800, 1800),
    ],
    pots: [text(words('title', 'Pots'), [0, 60, 680, 80])],
    workshop: [button('See the next evenings', pageLink('evenings'), [0, 60, 240, 48])],
    evenings: exampleSite().pages['evenings']!,
  },
  { title: 'Salvenna Pottery' },
)

let host: Host
/** A host that sends pages with finished markup. */
let drawing: Host
/** The same with the whole example site, for what may break any of its parts. */
let whole: Record<'host' | 'drawing', Host>
const hosts = () => [host, drawing, whole.host, whole.drawing]
beforeAll(async () => {
  host = await startHost({ site: small })
  drawing = await startHost({ site: small, rendersPages: true })
  whole = { host: await startHost(), drawing: await startHost({ rendersPages: true }) }
})
beforeEach(() => hosts().forEach(one => one.restore()))
afterAll(() => Promise.all(hosts().map(one => one.close())))

// ---- The faults

type Fault = (page: Page) => Promise<unknown>

const main = /-main\.js/
const viewer = /-viewer\.js/
const adoption = /-adoption\.js/
const elements = /\/elements\.js/

const fails =
  (pattern: RegExp, times = Infinity): Fault =>
  page =>
    page.route(pattern, route => route.abort(), { times })
const answers =
  (pattern: RegExp, body: string): Fault =>
  page =>
    page.route(pattern, route => route.fulfill({ contentType: 'text/javascript', body }))
const hangs =
  (pattern: RegExp): Fault =>
  page =>
    page.route(pattern, () => {})

const isGone =
  (name: string): Fault =>
  page =>
    page.route(new RegExp(name), route => route.fulfill({ status: 404 }))

/** Replaces a part of the text that the server sends. */
const changes =
  (pattern: RegExp, from: string | RegExp, to: string): Fault =>
  page =>
    page.route(pattern, async (route: Route) => {
      const response = await route.fetch()
      const before = await response.text()
      expect(before).toMatch(from)
      await route.fulfill({ response, body: before.replace(from, to) })
    })
const itself = /:\d+\/$/
const record = (name: string, value: string): Fault =>
  changes(itself, '</head>', `<script>${name} = ${value}</script></head>`)
const breaks = (component: string, id = ''): Fault => {
  const hook = `componentWillMount() { if (this.props.id.includes("${id}")) throw new Error("broken") }`
  return changes(viewer, `displayName: "${component}",`, `displayName: "${component}", ${hook},`)
}
/** The hosting service can hide the page until it is laid out. */
const isHidden = changes(
  itself,
  /<\/head>\s*<body/,
  '<style>.prewarmup{visibility:hidden}</style></head><body class="prewarmup"',
)

const isStrict: Fault = page =>
  page.route(itself, async route => {
    const response = await route.fetch()
    const rule = "require-trusted-types-for 'script'; trusted-types quv-page quv-viewer"
    await route.fulfill({ response, headers: { ...response.headers(), 'content-security-policy': rule } })
  })
const refusesStorage: Fault = page =>
  page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('Refused.', 'SecurityError')
    }
    Object.defineProperty(document, 'cookie', { get: refuse, set: refuse })
    for (const name of ['localStorage', 'sessionStorage']) Object.defineProperty(window, name, { get: refuse })
  })
/** As in Safari 14, Chrome 91 and Firefox 91. */
const isOfThePast: Fault = page =>
  page.addInitScript(() => {
    Reflect.deleteProperty(window, 'structuredClone')
    for (const name of ['at', 'findLast', 'findLastIndex']) Reflect.deleteProperty(Array.prototype, name)
    Reflect.deleteProperty(Object, 'hasOwn')
  })
const all =
  (...faults: Fault[]): Fault =>
  async page => {
    for (const fault of faults) await fault(page)
  }

// ---- What the visitor sees

type Sight = (page: Page | Frame) => Promise<unknown>

const thePage: Sight = async page => {
  await page.getByText('See the pots').waitFor()
  // Pictures are requested only by the page's own elements, so these must work.
  await expect.poll(() => hosts().flatMap(one => one.received('/media/')).length).toBeGreaterThan(0)
  // `waitForFunction` doesn't work on pages with strict rules for scripts.
  await expect.poll(() => page.evaluate('window.APP_LOADED')).toBe(true)
}
const theMessage: Sight = async page => {
  await page.getByText('This page didn’t load').waitFor()
  expect(await page.getByRole('button', { name: 'Try again' }).isVisible()).toBe(true)
  expect(await page.evaluate('window.APP_LOADED')).toBeUndefined()
}
const whatTheServerDrew: Sight = async page => {
  // We must wait until the viewer has failed, because before that the server's markup is there in any case.
  await page.waitForFunction('document.body?.dataset.jsLoaded === ""')
  expect(await page.getByText('Made slowly').isVisible()).toBe(true)
  expect(await page.getByText('This page didn’t load').count()).toBe(0)
  expect(await page.evaluate('window.APP_LOADED')).toBeUndefined()
  // The links in the markup still work.
  await page.getByText('See the pots').click()
  await page.waitForFunction('location.pathname === "/pots"')
}

test.each<[string, Fault, Sight, 'whole'?]>([
  ['the main script fails once', fails(main, 1), thePage],
  ['the script of the page elements fails once', fails(elements, 1), thePage],
  ['the script of the page elements never comes', fails(elements), thePage],
  ['the script of the page elements is cut off', answers(elements, 'export const getData = (id'), thePage],
  ['the script of the page elements never answers', hangs(elements), thePage],
  ['the browser has no ResizeObserver', page => page.addInitScript('delete window.ResizeObserver'), thePage, 'whole'],
  ['the code of the viewer fails once', fails(viewer, 1), thePage],
  ['the main script never comes', fails(main), theMessage],
  [
    'the main script never comes, and somebody else has put something into the page',
    all(fails(main), changes(itself, '<div id="SITE_CONTAINER">', '<div id="SITE_CONTAINER"><div>ad</div>')),
    theMessage,
  ],
  ['the code of the viewer is replaced by a login page', answers(viewer, 'Sign in to (this network'), theMessage],
  ['the visitor refuses cookies and storage', refusesStorage, thePage, 'whole'],
  ['a record for reports is missing', record('commonConfig', 'undefined'), thePage, 'whole'],
  ['a record of the site is missing', record('rendererModel.siteInfo', 'null'), thePage],
  ['the record of an application is missing', record('rendererModel.clientSpecMap.broken', 'null'), thePage],
  ['a script of the owner adds a method to all records', record('Object.prototype.each', '() => {}'), thePage, 'whole'],
  ['the page forbids plain markup', isStrict, thePage, 'whole'],
  ['the page waits to be shown', isHidden, thePage],
  [
    'the page forbids plain markup, and both scripts fail once',
    all(isStrict, fails(main, 1), fails(elements, 1)),
    thePage,
  ],
  ['the outermost component breaks', breaks('FeskSite'), theMessage],
  ['the root of the site breaks', breaks('SiteRoot'), theMessage],
  ['the master page breaks', breaks('QuvMasterPage'), theMessage],
])('the visitor sees the right thing when %s', async (_, fault, sight, size) => {
  const page = await openPage()
  await fault(page)
  await page.goto((size ? whole.host : host).address, { waitUntil: 'commit' })
  await sight(page)
  takeConsole()
})

test('the page is shown when a part of the main script fails once', async () => {
  const [, part] = /rel="modulepreload"[^>]*href="([^"]+)"/.exec(await (await fetch(host.address)).text())!
  const page = await openPage()
  await fails(new RegExp(part!.split('/').at(-1)!), 1)(page)
  await page.goto(host.address)
  await thePage(page)
  takeConsole()
})

test('if only one page breaks, the menu still opens the others', async () => {
  const page = await openPage()
  await breaks('QuvPage', 'home')(page)
  await page.goto(whole.host.address)
  await theMessage(page)
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await page.getByText('This page didn’t load').waitFor({ state: 'detached' })
  await page.getByText('Nothing here is in a hurry').waitFor()
  takeConsole()
})

test.each<[string, RegExp, string, 'whole'?]>([
  ['that answers the visitor', /-answers\.js/, '/pots'],
  ['that asks routers', /-routeAnswers\.js/, '/members/ana', 'whole'],
])('links lead on when the code %s never arrives', async (_, code, path, size) => {
  const page = await openPage()
  await hangs(code)(page)
  await page.goto((size ? whole.host : host).address)
  await page.waitForFunction('window.feskInstance?.$model.afterFirstClientRender')
  await page.getByText('See the pots').evaluate((text, path) => {
    const link = text.closest('a')!
    link.href = location.origin + path
    link.click()
  }, path)
  await page.waitForURL(`**${path}`, { timeout: 10_000 })
  takeConsole()
})

test('links lead to places on the page when the code that answers the visitor never arrives', async () => {
  const page = await openPage()
  await fails(/-answers\.js/)(page)
  await page.goto(host.address)
  await page.waitForFunction('window.feskInstance?.$model.afterFirstClientRender')
  await page.getByRole('link', { name: 'Come and visit' }).click()
  await page.waitForFunction('document.getElementById("visit").getBoundingClientRect().top < innerHeight / 2')
  takeConsole()
})

test('while the code that answers the visitor is missing, a notice says so, and then popups open', async () => {
  const page = await openPage()
  const code = /-answers\.js/
  await fails(code)(page)
  await page.goto(`${host.address}/workshop`)
  const notice = page.getByRole('alert').getByText('A part of this page didn’t load')
  await notice.waitFor()
  await page.unroute(code)
  await notice.waitFor({ state: 'detached' })
  await page.getByText('See the next evenings').click()
  await page.getByRole('dialog').waitFor()
  takeConsole()
})

test('on phones the menu opens when the code that answers the visitor never arrives', async () => {
  const page = await openPage(phone)
  await fails(/-answers\.js/)(page)
  await page.goto(whole.drawing.address)
  await page.waitForFunction('window.APP_LOADED')
  await page.getByRole('button', { name: 'Menu' }).first().tap()
  await page.getByRole('link', { name: 'Workshop', exact: true }).waitFor()
  takeConsole()
})

test.each<[string, Fault, 'whole'?]>([
  ['the main script fails once', fails(main, 1)],
  ['the code that adopts it fails once', fails(adoption, 1)],
  ['the visitor refuses cookies and storage', refusesStorage, 'whole'],
  ['the page forbids plain markup', isStrict, 'whole'],
  ['the page waits to be shown', isHidden],
  [
    'the record about it is a script, as older services write it',
    changes(
      itself,
      /<script type="application\/json" id="quv-warmup">([^]*?)<\/script>\s*(.*?=)JSON\.parse.*?;/,
      '$2$1;',
    ),
  ],
  [
    'the browser is some years old, and an empty record was left out',
    all(isOfThePast, record('rendererModel.passwordProtectedPages', 'undefined')),
    'whole',
  ],
])("the viewer adopts the server's markup when %s", async (_, fault, size) => {
  const page = await openPage()
  await fault(page)
  await page.goto((size ? whole.drawing : drawing).address)
  await thePage(page)
  expect(await page.evaluate('hostInstance.$model.renderPhase')).toBe('hydrate')
  takeConsole()
})

test('who calls the owner before the page is live finds it live afterwards', async () => {
  const page = await openPage(phone)
  let answer = () => {}
  const late = new Promise<void>(resolve => (answer = resolve))
  await page.route(main, route => late.then(() => route.continue()))
  await page.goto(drawing.address, { waitUntil: 'commit' })
  await page.waitForFunction('document.readyState === "interactive"')
  await page.getByRole('link', { name: '+351 555 0142' }).tap()
  answer()
  await thePage(page)
  expect(await page.evaluate('hostInstance.$model.renderPhase')).toBe('hydrate')
  takeConsole()
})

test('who calls the owner while half of the page is there finds it whole afterwards', async () => {
  const page = await openPage(phone)
  await changes(/anchors$/, '<footer', '<script src="/held.js"></script><footer')(page)
  await page.route(/held\.js/, () => {}, { times: 1 })
  // With grids, half a page isn't shown.
  await page.goto(`${drawing.address}/?layoutMechanism=anchors`, { waitUntil: 'commit' })
  const call = '<a href="tel:+3515550142" id="call" style="position:fixed;inset:0;z-index:9999">Call</a>'
  await page.getByText('See the pots').waitFor()
  await page.evaluate(call => document.body.insertAdjacentHTML('afterbegin', call), call)
  await page.locator('#call').tap()
  await page.locator('footer').waitFor()
  await thePage(page)
  takeConsole()
})

test.each([
  [
    'none',
    /var warmupData=[^]*?;var timeSpent/,
    'var warmupData=[];var timeSpent',
    'invalid parts, which are ignored: warmupData',
  ],
  ['lost', /<script type="application\/json" id="quv-warmup">[^]*?<\/script>/, '', 'TypeError'],
])('the page is drawn anew at once when the record about the server’s markup is %s', async (_, from, to, said) => {
  const page = await openPage()
  await changes(itself, from, to)(page)
  await page.goto(drawing.address)
  await page.waitForFunction('window.APP_LOADED', undefined, { timeout: 10_000 })
  expect(await page.getByText('Made slowly').isVisible()).toBe(true)
  expect(takeConsole().join()).toContain(said)
})

test("without the code that adopts the server's markup, the page is drawn anew", async () => {
  const page = await openPage()
  await fails(adoption)(page)
  await page.goto(drawing.address)
  await thePage(page)
  expect(await page.evaluate('hostInstance.$model.renderPhase')).toBe('render')
  takeConsole()
})

test.each<[string, Fault]>([
  ['the main script never comes', fails(main)],
  ['the page waits to be shown, and no script comes', all(isHidden, fails(main))],
  ['no page document comes', fails(/site-assets|storage|page-service/)],
  ['its own document is gone, though not the site’s', isGone(documentFile('home').replace('.json', ''))],
  ['the master page breaks', breaks('QuvMasterPage')],
])("the server's markup stays when %s", async (_, fault) => {
  const page = await openPage()
  await fault(page)
  await page.goto(drawing.address, { waitUntil: 'commit' })
  await whatTheServerDrew(page)
  takeConsole()
})

test('phones scroll the page when their browser is too old for any of its scripts', async () => {
  const page = await openPage(phone)
  await all(isOfThePast, fails(main), changes(itself, '<script>(function', '<script>too new (function'))(page)
  await page.goto(drawing.address)
  // They don't know "clip", which the page prefers.
  await page.addStyleTag({ content: 'body {overflow-x: hidden !important}' })
  await page.evaluate('scrollTo(0, 500)')
  expect(await page.evaluate('scrollY')).toBe(500)
  takeConsole()
})

test('the page works in a sandboxed iframe', async () => {
  const page = await openPage()
  const body = '<iframe sandbox="allow-scripts" src="/" width="1200" height="700">'
  await page.route(/\/closed$/, route => route.fulfill({ contentType: 'text/html', body }))
  await page.goto(`${whole.host.address}/closed`)
  await thePage(page.frames()[1]!)
  takeConsole()
})

test('a page saved as a file keeps its content, and its links lead to the site', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'saved-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  const file = join(folder, 'pots.html')
  await writeFile(file, await (await fetch(`${whole.drawing.address}/pots`)).text())
  const page = await openPage()
  await page.goto(pathToFileURL(file).href)
  await page.locator('body[data-js-loaded]').waitFor()
  expect(await page.getByRole('heading', { level: 1 }).textContent()).toBe('Pots')
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await page.waitForURL(`${whole.drawing.address}/workshop`)
})

describe('after 15 seconds', () => {
  const visit = async (fault: Fault, server = host) => {
    const page = await openPage()
    await page.clock.install()
    await fault(page)
    await page.goto(server.address, { waitUntil: 'commit' })
    await page.waitForFunction('document.readyState !== "loading"')
    return page
  }

  test('an empty window shows the message, and the page replaces it if it still comes', async () => {
    let answer = () => {}
    const late = new Promise<void>(resolve => (answer = resolve))
    const page = await visit(page => page.route(main, async route => route.continue(await late.then(() => ({})))))
    await page.clock.fastForward(15_000)
    await theMessage(page)
    answer()
    await thePage(page)
    expect(await page.getByText('This page didn’t load').count()).toBe(0)
    takeConsole()
  })

  test.each<[string, Fault]>([
    ['the code of the viewer never answers', hangs(viewer)],
    ['a record is of another type', record('rendererModel.pageList', '"none"')],
    ['the main script has an error', answers(main, 'throw new Error("broken")')],
  ])('the message is shown when %s', async (_, fault) => {
    const page = await visit(fault)
    await page.clock.fastForward(15_000)
    await theMessage(page)
    takeConsole()
  })

  test.each([
    ['', /<[^<]+See the pots[^]*/],
    [' in the record about its markup', /"rootNavigationInfo"[^]*/],
  ])('the message stands over a page that breaks off%s', async (_, rest) => {
    const page = await visit(changes(itself, rest, ''), drawing)
    await page.clock.fastForward(15_000)
    await theMessage(page)
    expect(await page.getByText('Made slowly').isVisible()).toBe(true)
    // It is in the window.
    await page.getByRole('button', { name: 'Try again' }).click({ trial: true })
    expect(await page.evaluate(() => scrollY)).toBe(0)
    takeConsole()
  })

  test('the stored page documents are loaded if the prepared ones never come', async () => {
    const page = await visit(hangs(/site-assets/))
    await page.waitForFunction('window.hostInstance && hostInstance.missingConditions[0] === "masterPage"')
    await page.clock.fastForward(10_000)
    await thePage(page)
    takeConsole()
  })
})

describe('the "back" button shows the page before', () => {
  const standsAt = (page: Page) =>
    page.evaluate(() => [
      location.pathname,
      document.title,
      (document.querySelector('main a, main p, h1') as HTMLElement | null)?.innerText,
    ])
  const openSecondPage = async () => {
    const page = await openPage()
    await page.goto(drawing.address)
    await thePage(page)
    const home = await standsAt(page)
    await page.click('text=See the pots')
    await expect.poll(() => standsAt(page)).not.toEqual(home)
    await expect.poll(() => page.title()).toContain('Pots')
    return { page, home }
  }

  test('after a reload', async () => {
    const { page, home } = await openSecondPage()
    await page.reload()
    await page.waitForFunction('window.APP_LOADED')
    await page.goBack()
    await expect.poll(() => standsAt(page)).toEqual(home)
    takeConsole()
  })

  test.each([
    ['the main script', main],
    ['the viewer', viewer],
    ['the page documents', /site-assets/],
  ])('while the page waits for %s', async (_, pattern) => {
    const { page, home } = await openSecondPage()
    let answer = () => {}
    const late = new Promise<void>(resolve => (answer = resolve))
    let isAsked = false
    await page.route(pattern, async route => {
      isAsked = true
      await late
      await route.continue()
    })
    await page.reload({ waitUntil: 'commit' })
    await expect.poll(() => isAsked).toBe(true)
    await page.evaluate('history.back()')
    await page.waitForFunction('location.pathname === "/"')
    answer()
    await expect.poll(() => standsAt(page)).toEqual(home)
    takeConsole()
  })
})
