import { pick } from 'es-toolkit'
import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  anchor,
  anchorLink,
  button,
  exampleSite,
  field,
  pageLink,
  photo,
  type Site,
  siteOf,
  text,
  words,
} from '../../../dev-host'
import { frameParts } from '../../../dev-host/site/master'
import { documentFile } from '../../../dev-host/siteFolder'
import { hold, openLive, openPage, phone, serve, takeConsole } from '../../../tests/browser'
import type { FeskInstance } from '../../view-model'

declare const feskInstance: FeskInstance

/** Short pages to begin at, with nothing around them, and pages of the example to go to. */
function quickSite(frame = {}): Site {
  const { pages, guards } = exampleSite()
  const others = pick(pages, [
    'pots',
    'shelf',
    'wheel',
    'evenings',
    'recipes',
    'ask',
    'films',
    'order',
    'place',
    'firings',
  ])
  const home = [
    text(words('title', 'Made slowly'), [0, 0, 680, 80]),
    button('Come and visit', anchorLink('home', 'visit'), [0, 100, 160, 48]),
    button('Glaze recipes', pageLink('recipes'), [200, 100, 160, 48]),
    photo('cups.jpg', 'Cups in a row on a shelf', [0, 200, 308, 250], undefined, anchorLink('pots', 'cups')),
    anchor('visit', 'Visit', 2420, 2928),
  ]
  const workshop = [
    button('See the next evenings', pageLink('evenings'), [0, 100, 210, 48]),
    button('Pots', pageLink('pots'), [230, 100, 160, 48]),
  ]
  return { ...siteOf({ home, workshop, ...others }, frame), guards }
}

test.each([
  ['a page opened before a release goes on to a page of the new one', 404, true],
  ['while a file only fails, the page stays', 503, false],
])('%s', async (_, status, isLoadedWhole) => {
  const host = await serve({ site: quickSite({ header: frameParts().header }) })
  const page = await openLive(host.address)
  const loaded: string[] = await page.evaluate(`performance.getEntriesByType('resource').map(({ name }) => name)`)
  let loads = 0
  // Applications in frames load, too.
  page.on('request', request => request.isNavigationRequest() && request.frame() === page.mainFrame() && loads++)
  // The server only has the files of the new release.
  await page.route(/\/assets\/.*\.js$/, route =>
    loads || loaded.includes(route.request().url()) ? route.continue() : route.fulfill({ status }),
  )
  await page.hover('text=Pots')
  await page.click('text=From the shelf')
  await page.waitForFunction('location.pathname === "/shelf"')
  if (isLoadedWhole) await page.locator('main', { hasText: 'Jug for a long table' }).waitFor()
  else await page.getByText('This week’s firing').waitFor()
  expect(loads).toBe(Number(isLoadedWhole))
  takeConsole()
})

test.each([0, 500])('a page whose own code is gone loads as a whole, if the answers take %i ms', async delay => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(host.address, { isHeard: true })
  // All that this page loads for itself is there.
  await page.waitForLoadState('networkidle')
  let isLeft = false
  page.on('request', request => (isLeft ||= request.isNavigationRequest() && request.frame() === page.mainFrame()))
  await page.route(/\/assets\/.*\.js$/, async route => {
    if (isLeft) return route.continue()
    await new Promise(resolve => setTimeout(resolve, delay))
    await gone(route)
  })
  // The viewer asks for the code of this page's parts when it draws them.
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'wheel' })")
  await expect.poll(() => isLeft, { timeout: 8000 }).toBe(true)
  await page.waitForFunction('window.APP_LOADED')
  expect(new URL(page.url()).pathname).toBe('/wheel')
  expect(await page.getByText('A part of this page didn’t load').count()).toBe(0)
  takeConsole()
})

test('who goes back after a release finds the page that he left, not the next one again', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(host.address)
  await page.route(/\/assets\/.*\.js$/, gone)
  // The browser keeps the old page as it was when it asked for the next one. Here it never leaves it.
  await page.route('**/shelf', route => route.fulfill({ status: 204 }))
  const isLeaving = page.waitForRequest('**/shelf')
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'shelf' })")
  await isLeaving
  await page.unroute(/\/assets\/.*\.js$/)
  const isLoaded = page.waitForEvent('load')
  await page.evaluate("void dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))")
  await isLoaded
  await page.waitForFunction('window.APP_LOADED')
  await page.getByText('Made slowly').waitFor()
  expect(new URL(page.url()).pathname).toBe('/')
  takeConsole()
})

test('who goes back after a release finds what he had written', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(`${host.address}/ask`)
  await page.locator('[name=name]').fill('Ann Lee')
  await page.route(/\/assets\/.*\.js$/, gone)
  await page.route('**/shelf', route => route.fulfill({ status: 204 }))
  const isLeaving = page.waitForRequest('**/shelf')
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'shelf' })")
  await isLeaving
  let isLoaded = false
  page.on('request', request => (isLoaded ||= request.isNavigationRequest()))
  await page.evaluate("void dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))")
  // A page that loads anew would have asked for itself by now.
  await page.waitForTimeout(500)
  expect([isLoaded, await page.locator('[name=name]').inputValue()]).toEqual([false, 'Ann Lee'])
  takeConsole()
})

test('after a release, guarded pages still open: their dialogs come, and no password is asked for twice', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(host.address)
  const code = /\/assets\/.*\.js$/
  await page.route(code, route => (route.request().frame().url().endsWith('/') ? gone(route) : route.continue()))
  await page.getByRole('link', { name: 'Glaze recipes' }).click()
  await page.waitForURL('**/recipes')
  const password = page.getByRole('textbox', { name: 'Password' })
  await password.waitFor()
  await page.waitForFunction('window.APP_LOADED')
  await page.unroute(code)
  await page.route(code, gone)
  await page.evaluate('feskInstance.setIsNavigationOff(true); window.isSame = true')
  await password.fill('celadon')
  await page.keyboard.press('Enter')
  await page.getByText('Six glazes for 1,260 degrees').waitFor()
  expect(await page.evaluate('window.isSame')).toBe(true)
  takeConsole()
})
const gone = (route: Route): Promise<void> => route.fulfill({ status: 404 })

test('who opens a page that its owner has deleted meanwhile hears that it isn’t there, and can go on', async () => {
  const site = quickSite()
  const host = await serve({ site })
  const page = await openLive(`${host.address}/workshop`)
  delete site.pages['pots']
  delete site.pages['masterPage']!.data['document_data']!['pots']
  await page.getByRole('link', { name: 'Pots', exact: true }).click()
  await page.getByRole('link', { name: 'Go to the home page' }).click()
  await expect.poll(() => page.title()).toContain('stoneware')
  takeConsole()
})

test('a popup that its owner has deleted meanwhile brings the page as it is now, if the visitor tries again', async () => {
  const site = quickSite()
  const host = await serve({ site })
  const page = await openLive(`${host.address}/workshop`)
  delete site.pages['evenings']
  delete site.pages['masterPage']!.data['document_data']!['evenings']
  await page.getByText('See the next evenings').click()
  const loads = page.waitForEvent('load')
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click()
  await loads
  expect(new URL(page.url()).pathname).toBe('/workshop')
  takeConsole()
})

test('the pages of a router open after a release', async () => {
  const host = await serve()
  const page = await openPage({ isHeard: true })
  const code = [/-routeAnswers\.js/, /-laterReports\.js/].map(file => page.waitForResponse(file))
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  // All that this page loads for itself is there. The second file comes last, when nothing else is to be done.
  for (const file of code) await (await file).finished()
  await page.waitForLoadState('networkidle')
  await page.route(/\/assets\/.*\.js$/, gone)
  await page.evaluate("feskInstance.$call('navigateTo', { href: `${location.origin}/members/ana` })")
  await page.getByText('Ana came for one evening').waitFor()
  takeConsole()
})

test('a router’s page that is refused to a page from long ago comes with a new one, if the visitor tries again', async () => {
  const host = await serve()
  const page = await openLive(host.address)
  await page.route('**/_api/member-pages/**', route => route.fulfill({ status: 403 }))
  await page.evaluate("feskInstance.$call('navigateTo', { href: `${location.origin}/members/ana` })")
  const tryAgain = page.getByRole('alert').getByRole('button', { name: 'Try again' })
  await tryAgain.waitFor()
  await page.context().setOffline(true)
  await tryAgain.click()
  await page.context().setOffline(false)
  const isLeaving = page.waitForEvent('framenavigated')
  await tryAgain.click()
  await isLeaving
  // Refused to the new one, too, he can go on trying.
  await tryAgain.waitFor()
  await page.unroute('**/_api/member-pages/**')
  await tryAgain.click()
  await page.getByText('Ana came for one evening').waitFor()
  takeConsole()
})

test.each([
  ['a photo', '/pots', 'a[href*=lightbox]', false],
  ['a popup', '/workshop', 'text=See the next evenings', true],
])('who opens %s after a release gets it with the new one', async (_, path, link, opensAgain) => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(host.address + path)
  const code = /\/assets\/.*\.js$/
  await page.route(code, route => route.fulfill({ status: 404 }))
  await page.locator(link).first().click()
  const tryAgain = page.getByRole('alert').getByRole('button', { name: 'Try again' })
  await tryAgain.waitFor()
  await page.context().setOffline(true)
  await tryAgain.click()
  await tryAgain.waitFor()
  await page.context().setOffline(false)
  // The page asks again by itself, too, and would take the button away.
  const letCome = await hold(page, code)
  const loads = page.waitForEvent('load')
  await tryAgain.click()
  letCome()
  await loads
  if (opensAgain) await page.locator(link).first().click()
  await page.getByRole('dialog').waitFor()
  takeConsole()
})

test('who goes on to pages with scripts after a release gets them with the new one, and none without its code', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openPage()
  await page.goto(`${host.address}/order`)
  // The worker for the next page has its program.
  await page.waitForFunction('window.APP_LOADED')
  await expect.poll(() => page.workers().length).toBe(2)
  await page.route('**/*-worker.js', gone)
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'place' })")
  await page.getByText('Keep it').waitFor()
  await page.waitForFunction('feskInstance.$model.NavigationBaseAspect.isOff')
  await page.unroute('**/*-worker.js')
  const loads = page.waitForEvent('load')
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'firings' })")
  await loads
  await page.getByText('Friday, 9 October').waitFor()
  takeConsole()
})

test('links to places on the page lead there after a release, without loading the page anew', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(host.address)
  await page.evaluate('feskInstance.setIsNavigationOff(true); window.isSame = true')
  await page.getByRole('link', { name: 'Come and visit' }).click()
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(2000)
  expect(await page.evaluate('window.isSame')).toBe(true)
})

test('popups open and close after a release without loading the page anew', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(`${host.address}/workshop`)
  await page.evaluate('feskInstance.setIsNavigationOff(true); window.isSame = true')
  await page.getByText('See the next evenings').click()
  await page.getByRole('dialog').getByText('Close', { exact: true }).click()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  expect(await page.evaluate('window.isSame')).toBe(true)
})

test.each([
  ['a film plays', '/films', (page: Page) => page.locator('#films-11play').click(), '#films-11play[aria-label=Pause]'],
  ['a form is sent', '/ask', sendLetter, 'text=Thank you. Your message is on its way.'],
  ['the menu of phones opens', '/', openMenu, 'role=link[name="Workshop"]', phone],
])('%s after a release, and no notice says that something is missing', async (_, path, use, sign, device = {}) => {
  const host = await serve({ site: quickSite(frameParts()) })
  const page = await openPage(device)
  await page.goto(host.address + path)
  // What carries out changes of components is there before the visitor needs it.
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.RuntimeAspect')
  await page.route(/\/assets\/.*\.js$/, route => route.fulfill({ status: 404 }))
  await use(page)
  await page.locator(sign).waitFor()
  expect(await page.getByText('A part of this page didn’t load').count()).toBe(0)
  takeConsole()
})
async function sendLetter(page: Page): Promise<void> {
  for (const field of await page.locator('#letter :is(input, textarea)').all()) await field.fill('ana@example.com')
  await page.getByRole('button', { name: 'Send' }).click()
}
async function openMenu(page: Page): Promise<void> {
  await page.getByRole('button', { name: /menu/i }).first().click()
}

test.each(['masterPage', 'home'])('after Back, a page whose document "%s" is gone loads as it is now', async id => {
  const host = await serve({
    site: siteOf([field('Your name', '', [0, 40, 300, 80], [20, 40, 280, 80])]),
    rendersPages: true,
  })
  const page = await openLive(host.address)
  await page.getByRole('textbox').fill('Ann Lee')
  await page.goto(`${host.address}/reports`)
  // The browser has kept the page, and asks for the new one after it.
  const loads = await changeDocument(page, id, 2)
  await page.goBack()
  await page.waitForFunction('window.APP_LOADED')
  expect([await page.getByRole('textbox').inputValue(), loads()]).toEqual(['Ann Lee', 2])
  takeConsole()
})

test('a page from before a release that finds none of its scripts loads anew, but only once', async () => {
  const host = await serve({ site: quickSite(), rendersPages: true })
  const page = await openPage()
  let loads = 0
  page.on('request', request => request.isNavigationRequest() && request.frame() === page.mainFrame() && loads++)
  await page.route(/\/assets\/.*\.js$/, gone)
  await page.goto(host.address)
  await expect.poll(() => loads, { timeout: 15_000 }).toBe(2)
  await page.waitForFunction('performance.navigation.type === 1 && document.body?.dataset.jsLoaded === ""')
  // A page that loads anew would have asked for itself by now.
  await page.waitForTimeout(500)
  expect(loads).toBe(2)
  await page.unroute(/\/assets\/.*\.js$/)
  takeConsole()
})

test('a link to a place on a page that its owner has changed meanwhile leads there', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(host.address)
  const loads = await changeDocument(page, 'pots', 1)
  await page.getByRole('link', { name: 'Cups in a row on a shelf' }).click()
  await expect.poll(loads).toBe(1)
  await page.waitForFunction('window.APP_LOADED')
  await expect.poll(() => page.locator('#cups').evaluate(place => place.getBoundingClientRect().top)).toBe(0)
  takeConsole()
})

test('who follows another link while a changed page is on its way stays there', async () => {
  const host = await serve({ site: quickSite() })
  const page = await openLive(host.address)
  await changeDocument(page, 'pots', 1)
  host.delay(/^\/pots$/, 3000)
  const nextLoad = page.waitForRequest(request => request.isNavigationRequest() && /workshop$/.test(request.url()))
  await page.evaluate(() => {
    const goTo = (pageId: string) => feskInstance.$call('navigateTo', { pageId })
    addEventListener('beforeunload', () => setTimeout(goTo, 0, 'workshop'), { once: true })
    goTo('pots')
  })
  await nextLoad
  await expect.poll(() => new URL(page.url()).pathname).toBe('/workshop')
  takeConsole()
})

/** The owner's changes have given a document another address. Pages know it from this load on. */
async function changeDocument(page: Page, id: string, firstNew: number): Promise<() => number> {
  let loads = 0
  page.on('request', request => request.isNavigationRequest() && request.frame() === page.mainFrame() && loads++)
  await page.route(
    url => url.href.includes(documentFile(id).replace('.json', '')),
    route => (loads < firstNew ? gone(route) : route.continue()),
  )
  return () => loads
}
