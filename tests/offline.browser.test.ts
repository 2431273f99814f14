// Loses the connection for a moment. What didn't load then must come when the network is back.
import { pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { exampleSite, type Host, linksTo, siteOf, startHost, tryOut } from '../dev-host'
import { kilnWatch } from '../dev-host/site/firing'
import { openingPhoto } from '../dev-host/site/parts'
import { hold, openLive, openPage, phone, serve, takeConsole } from './browser'

/** Pages that open faster than the example's. */
const shortSite = siteOf(
  {
    home: [],
    pots: [openingPhoto('plates.jpg', 'Plates', [0, 80, 540, 460], [20, 48, 280, 250], 'Plates', 'Wide enough')],
    ...pick(exampleSite().pages, ['shelf', 'order']),
  },
  { header: linksTo('home', 'pots') },
)

let host: Host
let short: Host
beforeAll(async () => {
  host = await startHost({ rendersPages: true })
  short = await startHost({ site: shortSite, rendersPages: true })
})
afterAll(() => Promise.all([host.close(), short.close()]))

const visit = (path: string, options = {}): Promise<Page> => openLive(short.address + path, options)
const notice = (page: Page) => page.getByRole('alert').getByText('A part of this page didn’t load')

test.each([
  ['main script', '**/*-main.js'],
  ['viewer', '**/*-viewer.js'],
  ['page documents', '**/site-assets/**'],
])('the page starts late where the connection was lost before its %s arrived', async (_, address) => {
  const page = await openPage()
  const lose = (isLost: boolean) => page.context().setOffline(isLost)
  const isLost = new Promise<void>(resolve => {
    void page.route(address, route => lose(true).then(() => route.abort().then(resolve)), { times: 1 })
  })
  await page.goto(`${short.address}/pots`, { waitUntil: 'commit' })
  await isLost
  await page.waitForTimeout(2500)
  await lose(false)
  await page.waitForFunction('window.APP_LOADED')
  takeConsole()
})

test.each([{}, phone])('a picture that was clicked while offline opens later (%#)', async options => {
  const page = await visit('/pots', { ...options, isFirstVisit: true })
  await page.context().setOffline(true)
  await page.locator('a[href*=lightbox]').first().click()
  await notice(page).waitFor()
  const [around, button] = await Promise.all([
    page.getByRole('alert').boundingBox(),
    page.getByRole('button', { name: 'Try again' }).boundingBox(),
  ])
  expect(button!.x + button!.width).toBeLessThan(around!.x + around!.width)
  await page.context().setOffline(false)
  await page.locator('[role=dialog] img').first().waitFor()
  await notice(page).waitFor({ state: 'detached' })
  expect(takeConsole().join()).toContain('The page goes on without the feature "NonPageItemZoomAspect"')
})

test.each([
  ['picture', '/', 'Pots', 'plates.jpg'],
  ['background', '/pots', 'Home', 'bay.jpg'],
])('a %s that a busy server has refused comes by itself', async (_, from, to, file) => {
  const page = await visit(from)
  const address = `**/media/${file}/**`
  await page.route(address, request => request.fulfill({ status: 503 }))
  const refused = page.waitForResponse(address)
  await page.getByRole('link', { name: to, exact: true }).click()
  await refused
  const isThere = () =>
    page.evaluate(
      name =>
        [...document.images].some(({ src, naturalWidth }) => src.includes(name) && naturalWidth) ||
        document.querySelector(`quv-bg-image[style*="${name}"]`) !== null,
      file,
    )
  expect(await isThere()).toBe(false)
  await page.unroute(address)
  await expect.poll(isThere).toBe(true)
  takeConsole()
})

test('the background of the first page comes by itself, too', async () => {
  const page = await openPage()
  await page.route('**/media/bay.jpg/**', request => request.fulfill({ status: 503 }), { times: 1 })
  const loaded = page.waitForResponse(answer => answer.url().includes('/bay.jpg/') && answer.ok())
  await page.goto(short.address)
  const address = (await loaded).url()
  await expect.poll(() => page.locator(`quv-bg-image[style*="${address}"]`).count()).toBe(1)
  takeConsole()
})

test('a page whose galleries could not be loaded gets them later, with their looks', async () => {
  // Slides that turn by themselves would look different on both pages.
  const still = { reducedMotion: 'reduce' }
  const [page, other] = [await visit('/', still), await visit('/', still)]
  const places = async (of: Page) => {
    for (const id of ['row', 'show', 'slides']) await of.locator(`#shelf-${id} img`).first().waitFor()
    return of.evaluate(() =>
      [...document.querySelectorAll('#shelf [id]')].map(({ id, clientWidth }) => `${id} ${clientWidth}`),
    )
  }
  const openShelf = (of: Page) =>
    of.evaluate(() => (window as any).feskInstance.$call('navigateTo', { pageId: 'shelf' }))
  const code = '**/assets/*.js'
  await page.route(code, request => request.abort())
  await openShelf(page)
  await notice(page).waitFor()
  expect(await page.locator('#shelf img').count()).toBe(0)
  // The page asks again by itself, too, and would take the button away.
  const letCome = await hold(page, code)
  await page.getByRole('button', { name: 'Try again' }).click()
  letCome()
  // Galleries look different under the pointer.
  await page.mouse.move(0, 0)
  await openShelf(other)
  await vi.waitFor(async () => expect(await places(page)).toEqual(await places(other)), 30_000)
  await notice(page).waitFor({ state: 'detached' })
  takeConsole()
})

test('frames whose code could not be loaded start once the network is back', async () => {
  const page = await openPage()
  const code = '**/*-startFrames.js'
  await page.route(code, request => request.abort())
  await page.goto(`${host.address}/wheel`)
  await notice(page).waitFor()
  await page.unroute(code)
  await page.evaluate(`dispatchEvent(new Event('online'))`)
  await page.locator('#SITE_CONTAINER iframe[src^=http]').first().waitFor()
  await notice(page).waitFor({ state: 'detached' })
  takeConsole()
})

test('on phones, the menu opens under a chat whose code could not be loaded', async () => {
  const own = await serve({ site: exampleSite({ hasChat: true }), rendersPages: true })
  const page = await openPage(phone)
  await page.route('**/*-otherProps.js', request => request.abort())
  await page.goto(own.address)
  await notice(page).waitFor()
  await page.locator('#menu-button').tap()
  await page.locator('#menu').getByRole('link', { name: 'Home' }).waitFor()
  takeConsole()
})

test('where the code for drawings could not be loaded, the page that the server drew still stays', async () => {
  const page = await openPage(phone)
  await page.route('**/*-drawings.js', request => request.abort())
  await page.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () =>
      Object.assign(window, { drawn: document.getElementById('SITE_HEADER') }),
    ),
  )
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.evaluate('drawn.isConnected')).toBe(true)
  takeConsole()
})

test.each([
  ['the viewer’s part', /-late\d*\.js$/],
  ['what starts them', /-host\.js$/],
  ['a program that they need', /quvcode-components/],
])('the owner’s scripts answer the visitor once their code has come, however late: %s', async (_, code) => {
  const page = await openPage()
  await page.route(code, request => request.abort())
  await page.goto(`${short.address}/order`)
  await notice(page).waitFor()
  await page.unroute(code)
  await page.locator('#potcollection').selectOption('Water jug')
  await page.getByText('€ 74', { exact: true }).waitFor()
  await notice(page).waitFor({ state: 'detached' })
  takeConsole()
})

test('no notice stands on the page because the script of an application is blocked', async () => {
  const appFields = { platform: { viewerScriptUrl: 'https://letters.example/viewer.js' } }
  const letters = { ...kilnWatch, applicationId: 30, appDefinitionId: 'letters', widgets: {}, appFields }
  const own = await serve({ site: { ...shortSite, records: { rendererModel: { clientSpecMap: { 30: letters } } } } })
  const page = await openPage()
  let tries = 0
  await page.route(letters.appFields.platform.viewerScriptUrl, request => {
    tries++
    return request.abort('blockedbyclient')
  })
  await page.goto(`${own.address}/pots`)
  // The notice would come after the second.
  await expect.poll(() => tries, { timeout: 20_000 }).toBe(3)
  expect(await notice(page).count()).toBe(0)
  takeConsole()
})

test('pictures and backgrounds that were reached while offline come when the network is back', async () => {
  const page = await openLive(host.address)
  const isThere = () =>
    page.evaluate(() => [
      (document.getElementById('masterPage-130imageimageimage') as HTMLImageElement).naturalWidth > 0,
      document.getElementById('home-36bg')!.style.backgroundImage !== '',
    ])
  await page.context().setOffline(true)
  await page.locator('#home-36').scrollIntoViewIfNeeded()
  await page.locator('#SITE_FOOTER').scrollIntoViewIfNeeded()
  await page.waitForFunction(
    () => (document.getElementById('masterPage-130imageimageimage') as HTMLImageElement).complete,
  )
  expect(await isThere()).toEqual([false, false])
  await page.context().setOffline(false)
  await expect.poll(isThere).toEqual([true, true])
  takeConsole()
})

test('a log-in by site code fails at once while offline, and later works', async () => {
  const page = await visit('/', { isFirstVisit: true })
  const logIn = () => page.evaluate(`feskInstance.$call('loginUser', ${JSON.stringify(tryOut)}).catch(String)`)
  await page.context().setOffline(true)
  expect(await logIn()).toBe("The code for members couldn't be loaded.")
  await page.context().setOffline(false)
  expect(await logIn()).toMatch(/^[\w-]{20,}/)
  takeConsole()
})
