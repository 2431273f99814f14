// Safari keeps a page for Back, but never brings what was on its way when the visitor left. Here he never leaves.
import { pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { exampleSite, siteOf } from '../dev-host'
import { openPage, serve, takeConsole } from './browser'

const serveSite = () => {
  const example = exampleSite()
  const { pages } = siteOf({ home: [], ...pick(example.pages, ['pots', 'ask', 'order', 'wheel']) })
  return serve({ site: { ...example, pages }, rendersPages: true })
}
async function openSafari(): Promise<Page> {
  const page = await openPage()
  await page.addInitScript(() => Object.defineProperty(navigator, 'vendor', { value: 'Apple Computer, Inc.' }))
  return page
}
const comeBack = (page: Page): Promise<void> =>
  page.evaluate(() => {
    for (const type of ['pagehide', 'pageshow']) dispatchEvent(new PageTransitionEvent(type, { persisted: true }))
  })
/** The page gets a picture that doesn't come the first time. */
async function holdPicture(page: Page): Promise<void> {
  await page.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () =>
      document.body.append(Object.assign(new Image(), { src: '/held.svg' })),
    ),
  )
  await page.route('**/held.svg', route => route.fulfill({ contentType: 'image/svg+xml', body: '<svg/>' }))
  await page.route('**/held.svg', () => {}, { times: 1 })
}

test.each([
  ['the viewer', '/pots', '**/*-viewer.js', 'document.readyState !== "loading"'],
  ['the code of its owner', '/order', '**/pages/order.js', 'window.APP_LOADED'],
])('who comes back to a page while %s was on its way finds it whole', async (_, path, file, isLeft) => {
  const { address } = await serveSite()
  const page = await openSafari()
  await page.route(file, () => {}, { times: 1 })
  const isAsked = page.waitForRequest(file)
  await page.goto(address + path, { waitUntil: 'commit' })
  await isAsked
  await page.waitForFunction(isLeft)
  const isAskedAgain = page.waitForRequest(file)
  await comeBack(page)
  await isAskedAgain
})

test('who comes back without a connection keeps what is there of a page, until it can come', async () => {
  const { address } = await serveSite()
  const page = await openSafari()
  await page.route('**/*-viewer.js', () => {}, { times: 1 })
  const isAsked = page.waitForRequest('**/*-viewer.js')
  await page.goto(`${address}/pots`, { waitUntil: 'commit' })
  await isAsked
  await page.waitForFunction('document.readyState !== "loading"')
  await page.evaluate("Object.defineProperty(navigator, 'onLine', { value: false, configurable: true })")
  await comeBack(page)
  await page.waitForTimeout(300)
  expect(await page.evaluate('navigator.onLine')).toBe(false)
  const isAskedAgain = page.waitForRequest('**/*-viewer.js')
  await page.evaluate("delete navigator.onLine; dispatchEvent(new Event('online'))")
  await isAskedAgain
})

test('who comes back to a page while its pictures were on their way finds them, and the same page', async () => {
  const { address } = await serveSite()
  const page = await openSafari()
  // No event tells of those that are lost.
  await page.addInitScript(() => addEventListener('error', event => event.stopImmediatePropagation(), true))
  await page.route('**/*.webp', route => route.abort())
  await page.goto(`${address}/pots`)
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.pictures')
  await page.evaluate('window.isSame = true')
  const isThere = () =>
    page
      .locator('#pots img')
      .first()
      .evaluate((picture: HTMLImageElement) => picture.naturalWidth > 0)
  expect(await isThere()).toBe(false)
  await page.unroute('**/*.webp')
  await comeBack(page)
  await expect.poll(isThere).toBe(true)
  expect(await page.evaluate('window.isSame')).toBe(true)
  takeConsole()
})

test('an application that was on its way comes when the visitor is back, and the page stays', async () => {
  const { address } = await serveSite()
  const page = await openSafari()
  await page.goto(address)
  await page.waitForFunction('window.APP_LOADED')
  await page.route('**/seats/days.js', () => {}, { times: 1 })
  const isAsked = page.waitForRequest('**/seats/days.js')
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'wheel' })")
  await isAsked
  await comeBack(page)
  await page.frameLocator('#seats-days iframe').getByText('Thu 15 Oct').waitFor()
  expect(new URL(page.url()).pathname).toBe('/wheel')
})

const codeGivenUp = 'Object.values(feskInstance.$model.PlatformMessageHandle.isReady).includes(true)'
test.each([
  ['rests, though its code never ends,', openSafari, async () => {}, codeGivenUp],
  ['is still loading, in a browser that goes on with it,', openPage, holdPicture, 'true'],
])('who comes back to a page that %s finds it as it was', async (_, open, prepare, isLeft) => {
  const { address } = await serveSite()
  const page = await open()
  await prepare(page)
  await page.route('**/pages/order.js', route => route.fulfill({ body: 'await new Promise(() => {})' }))
  await page.goto(`${address}/order`, { waitUntil: 'commit' })
  await page.waitForFunction(`window.APP_LOADED && ${isLeft}`)
  await page.evaluate('window.isSame = true')
  await comeBack(page)
  await page.waitForTimeout(500)
  expect(await page.evaluate('window.isSame')).toBe(true)
  // The page has said that its code takes too long.
  takeConsole()
})
