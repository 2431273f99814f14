// Owners, shops, applications and visitors use ordinary words. On each road they must arrive as they were said, while
// secrets stay behind. To try other words: WORDS="a b|c" npx vitest run --project browser --retry 0 tests/words
import { mapValues, omit, pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { exampleSite, type Host, linksTo, type Site, siteOf } from '../dev-host'
import { OWNER } from '../dev-host/chat/chats'
import { hook, sent, talk, visit, say as write } from '../dev-host/chat/testTalk'
import { signed } from '../dev-host/chat/tokens'
import { memberPagesApp } from '../dev-host/members/pages'
import { frameParts } from '../dev-host/site/master'
import { decoded, encoded } from '../src/helpers/addresses/address'
import { rareSettings } from '../src/helpers/rareSettings'
import { fromText } from '../src/site-widget/messages/message'
import { openLive, openPage, serve } from './browser'

const words = process.env['WORDS']?.split('|') ?? ['grün & blau 2025-2026', '204812345678', 'C++ 100% יוצרים']
/** The same as names in addresses. */
const names = words.map(word => word.replace(/[^\p{L}\p{N}]+/gu, '-').replace(/^-|-$/g, ''))
const secrets = 'email=s3cr3t%40mail.example&token=s3cr3t&instance=s3cr3t&forgotPasswordToken=s3cr3t'

/** Sends each word along a road, and shows what arrives there beside what was said. */
async function travel(road: (word: string, at: number) => Promise<unknown[]>): Promise<void> {
  const arrived: string[] = []
  for (const [at, word] of words.entries()) arrived.push(`${word}: ${[...new Set(await road(word, at))].join(', ')}`)
  expect(arrived).toEqual(words.map(word => `${word}: ${word}`))
}

/** A small site with the pages of an application. Only sites with members have applications. */
function siteWith(rendererModel: object = {}, frame: Parameters<typeof siteOf>[1] = {}): Site {
  const { pages, records } = exampleSite()
  const small = siteOf(
    { home: [], pots: [], workshop: [], ...pick(pages, ['wheel', 'learn', 'ana', 'order']) },
    { header: linksTo('home', 'workshop'), ...frame },
  )
  return { ...small, guards: { seconds: 'members' }, records: { ...records, rendererModel } }
}

/** The calls that an outside service has got. */
const told = (host: Host, service: string): any[][] =>
  host.received(`/analytics/${service}/told`).map(({ body }) => JSON.parse(body))
/** The addresses of page views, as the hosting service and the owner's statistics hear them. */
const viewsOf = (host: Host) => ({
  service: host.received('/bi/pa').map(({ query }) => query['url']!),
  owner: told(host, 'googleAnalytics').flatMap(([, kind, fields]) => (kind === 'pageview' ? [fields.page] : [])),
})
const expectNoSecrets = (said: unknown): void => expect(JSON.stringify(said).match(/.{0,40}s3cr3t/g)).toBeNull()
const reports = /^\/(?:analytics|bi)\//

const urlOf = (address: string): URL => new URL(address, 'http://site.example')
/** The route on the application's page "learn", or in its frame. */
const routeOf = (address: string): string => decoded(urlOf(address).pathname.replace(/.*\/(?:learn|courses)\/?/, ''))

/** The title of the page to which the visitor comes from the home page. */
async function nextTitle(page: Page): Promise<string> {
  const title = await page.waitForFunction(
    () => (window as any).APP_LOADED && /^(?!Salvenna)./.test(document.title) && document.title,
  )
  return String(await title.jsonValue()).replace(/ \| Test$/, '')
}

/** Lets an application's frame say something to the page. */
async function say(page: Page, name: string, type: string, data: object): Promise<void> {
  await page.frameLocator(`#${name} iframe`).locator('body').waitFor({ state: 'attached' })
  const message = JSON.stringify({ intent: 'TPA2', callId: 1, compId: name, type, data })
  await page.frame({ name })!.evaluate(message => parent.postMessage(message, '*'), message)
}

test('a shop’s event, to the owner’s statistics and pixel', async () => {
  const host = await serve({ site: siteWith(), hasReports: true })
  const page = await openLive(host.address, { until: 'window.quvDevelopersAnalytics' })
  await page.evaluate(
    ([words, secrets]) => {
      const tell = (window as any).quvDevelopersAnalytics.triggerEvent
      tell('CustomEvent', { event: 'Signed up', ...Object.fromEntries(new URLSearchParams(secrets)) })
      for (const name of words) tell('AddToCart', { name, variant: name, category: name, coupon: name })
    },
    [words, secrets] as const,
  )
  const heard = () => [...told(host, 'googleAnalytics'), ...told(host, 'facebookPixel')]
  const ends = ['ec:addProduct', 'Add to Cart', 'AddToCart']
  const products = () => ends.map(name => heard().flatMap(call => (call.includes(name) ? [call.at(-1)] : [])))
  await expect.poll(() => products().map(({ length }) => length)).toEqual(ends.map(() => words.length))
  expect(JSON.stringify(heard())).toContain('Signed up')
  expectNoSecrets(host.received(reports))
  const textsOf = (said: string | object) =>
    typeof said === 'string' ? [said] : Object.values(omit(said as any, ['content_ids', 'content_type', 'value']))
  await travel(async (_, at) => products().flatMap(all => textsOf(all[at])))
})

test('a page’s address and its campaign, to all statistics', async () => {
  const host = await serve({ site: siteWith(), hasReports: true })
  const page = await openPage()
  // The owner's own code listens, too.
  await page.addInitScript(() => {
    const hear = (_: string, { pagePath }: any) => Object.assign(window, { heard: pagePath })
    const register = () => (window as any).quvDevelopersAnalytics.register('own', hear)
    Object.assign(window, { onQuvDevelopersAnalyticsReady: register })
  })
  const open = async (path: string, listeners: number) => {
    host.restore()
    await page.goto(host.address + path)
    await expect.poll(() => Object.values(viewsOf(host)).flat().length).toBe(listeners)
  }
  await travel(async word => {
    await open(`/learn/${encoded(word)}?utm_campaign=${encoded(word)}`, 2)
    const byCode = await page.waitForFunction(() => (window as any).heard as string)
    const addresses = [...Object.values(viewsOf(host)).flat(), await byCode.jsonValue()]
    return addresses.flatMap(address => [routeOf(address), urlOf(address).searchParams.get('utm_campaign')])
  })
  await open(`/learn?${secrets}`, 1)
  expectNoSecrets(host.received(reports))
})

test('a visit, to those who count it', async () => {
  const host = await serve({ site: siteWith(), hasReports: true })
  for (const path of ['/pots?headphones=wireless', '/workshop?Phone+Model=x', `/wheel?${secrets}`])
    await openLive(host.address + path)
  await expect
    .poll(() => mapValues(viewsOf(host), views => views.map(address => urlOf(address).pathname).sort()))
    .toEqual({ service: ['/pots', '/wheel', '/workshop'], owner: ['/pots', '/workshop'] })
  expectNoSecrets(host.received(reports))
})

test('an application’s route, to its frame and the page’s address', async () => {
  const host = await serve({ site: siteWith() })
  const page = await openPage()
  const frameIn = async (page: Page) =>
    routeOf((await page.locator('#seats-courses iframe[src^=http]').getAttribute('src'))!)
  /** The application goes there. Then the visitor reloads the page. */
  const goTo = async (state: string): Promise<string> => {
    const before = page.url()
    await say(page, 'seats-courses', 'appStateChanged', { state })
    await page.waitForURL(({ href }) => href !== before)
    const address = page.url()
    await page.reload()
    await page.waitForFunction('window.APP_LOADED')
    return address
  }
  await travel(async word => {
    const seen: string[] = []
    for (const state of new Set([word, encoded(word)])) {
      await page.goto(`${host.address}/learn`)
      const address = await goTo(state)
      const look = async (page: Page) => seen.push(await frameIn(page), page.url().replace(address, word))
      await look(page)
      await goTo('elsewhere')
      await page.goBack()
      await expect.poll(() => frameIn(page)).not.toBe('elsewhere')
      await look(page)
      await look(await openLive(address))
    }
    return seen
  })
}, 180_000)

test('an application’s own query, to its widget and its popup', async () => {
  const own = new URLSearchParams({ lang: 'de', currency: 'EUR', pageId: '7', height: '300' })
  for (const word of words) own.append('word', word)
  const widgetUrl = `https://seats.example/days?${own}`
  const host = await serve({ site: siteWith({ clientSpecMap: { 10: { widgets: { days: { widgetUrl } } } } }) })
  const page = await openPage()
  await page.route('https://seats.example/**', route => route.fulfill({ contentType: 'text/html', body: 'Seats' }))
  await page.goto(`${host.address}/wheel`)
  await say(page, 'seats-days', 'openPopup', { url: widgetUrl, width: 200, height: 100 })
  const queries = await Promise.all(
    ['#seats-days iframe', '[id^=tpaPopup-] iframe'].map(async place => {
      const address = await page.locator(`${place}[src^=http]`).first().getAttribute('src')
      return new URL(address!).searchParams
    }),
  )
  for (const query of queries)
    expect(['lang', 'currency', 'pageId', 'height'].map(name => query.get(name))).toEqual(['de', 'EUR', '7', '300'])
  await travel(async (_, at) => queries.map(query => query.getAll('word')[at]))
})

test('a router’s name and its routes, to its page, the menu and site code', async () => {
  const page = await openPage()
  const menu = frameParts().header.find(({ id }) => id === 'site-menu')!
  const litEntry = async () => {
    const title = await nextTitle(page)
    const entry = page.locator('[data-state~=selected]')
    return title.startsWith('Ana') ? entry.innerText({ timeout: 3000 }).catch(() => 'no entry') : title
  }
  await page.route('**/sitemap?*', route => {
    const { routerPrefix } = route.request().postDataJSON()
    return route.fulfill({ json: { result: [{ url: `${routerPrefix}/all` }] } })
  })
  await travel(async (word, at) => {
    const prefix = names[at]!
    const pages = { [prefix]: 'ana', [encoded(prefix)]: 'ana' }
    const link = { type: 'DynamicPageLink', routerId: 'own', innerRoute: prefix }
    const items = [{ type: 'BasicMenuItem', label: word, isVisible: true, link, items: [] }]
    const data = { type: 'CustomMenuDataRef', menuRef: { type: 'CustomMenu', name: 'Routes', items } }
    const router = { prefix, appDefinitionId: memberPagesApp.appDefinitionId, pages, config: '{}' }
    const site = siteWith({ routers: { configMap: { own: router } } }, { header: [{ ...menu, data }] })
    const host = await serve({ site })
    await page.goto(`${host.address}/${prefix}/${prefix}`)
    const first = await litEntry()
    await page.goto(host.address)
    await page.getByRole('link', { name: word, exact: true }).click()
    const next = await litEntry()

    const question = `site.ask('getRoutersSiteMap', { prefix: '${prefix}' })`
    const body = `find('price').text = await ${question}.then(([{ url }]) => url, () => 'no site map')`
    await page.route('**/pages/order.js', route => route.fulfill({ contentType: 'text/javascript', body }))
    await page.goto(`${host.address}/order`)
    const answer = page.locator('#price').getByText(/^(?:all|no site map)$/)
    return [first, next, (await answer.innerText()).replace('all', word)]
  })
}, 180_000)

test('a name that two pages wanted, to the one that has another now', async () => {
  const page = await openPage()
  await travel(async (word, at) => {
    const site = siteWith({ urlFormatModel: { pageIdToResolvedUriSEO: { workshop: { curr: `${names[at]}-1` } } } })
    const { pots, workshop } = site.pages['masterPage']!.data['document_data']!
    Object.assign(pots!, { pageUriSEO: names[at], title: 'The other' })
    Object.assign(workshop!, { pageUriSEO: names[at], title: word })
    const host = await serve({ site })
    const seen: string[] = []
    for (const go of [
      () => page.getByRole('link', { name: 'Workshop' }).click(),
      () => page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'workshop' })`),
    ]) {
      await page.goto(host.address)
      await page.waitForFunction('window.APP_LOADED')
      await go()
      seen.push(await nextTitle(page))
      await page.reload()
      seen.push(await nextTitle(page))
    }
    return seen
  })
}, 180_000)

test('the page of a booking, to the history of the owner’s contacts', async () => {
  const host = await serve({ site: siteWith() })
  const page = await openPage()
  const book = async (path: string): Promise<string> => {
    host.restore()
    await page.goto(host.address + path)
    await say(page, 'seats-courses', 'postActivity', { activity: { type: 'seats/booked', details: {}, info: {} } })
    const posted = () => host.received('app-integration-bus-web')
    await expect.poll(() => posted().length).toBe(1)
    return JSON.parse(posted()[0]!.body).activityLocationUrl
  }
  expectNoSecrets(await book(`/learn?${secrets}`))
  await travel(async word => {
    const address = await book(`/learn/${encoded(word)}?color=${encoded(word)}`)
    return [routeOf(address), urlOf(address).searchParams.get('color')]
  })
})

test('the address of an application’s page, to search engines', async () => {
  const widgets = { courses: { componentFields: { useSsrSeo: true } } }
  const host = await serve({ site: siteWith({ clientSpecMap: { 10: { widgets } } }), rendersPages: true })
  const page = await openPage({ userAgent: 'Googlebot/2.1' })
  await travel(async word => {
    // A page that was drawn before is kept, and nobody asks for its tags again.
    await page.goto(`${host.address}/learn/${encoded(word)}?${Date.now()}`)
    const canonical = await page.locator('link[rel=canonical]').getAttribute('href')
    const { canonicalUrl, deepLink } = JSON.parse(host.received('/_api/application-tags').at(-1)!.body)
    return [canonical!, `${canonicalUrl}/${deepLink}`].map(address =>
      decoded(address.replace(`${host.address}/learn/`, '')),
    )
  })
})

test('a product, by a button in the chat', async () => {
  const shop = { appDefinitionId: rareSettings.shopApplication }
  const site = siteWith({ clientSpecMap: { 10: shop } } as object, { hasChat: true })
  Object.assign(site.pages['masterPage']!.data['document_data']!['learn']!, { tpaPageId: 'product_page' })
  const host = await serve({ site, rendersPages: true })
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await write(chat, 'Hello')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello'))
  const headers = { authorization: signed({ userId: OWNER }), connection: 'close' }
  const address = `${host.address}/_api/chat-web/v1/chatrooms`
  const { rooms } = (await (await fetch(address, { headers })).json()) as { rooms: { id: string }[] }
  const chatroomId = rooms[0]!.id
  await travel(async word => {
    const cta = { text: word, url: `${host.address}/product-page/${encoded(word)}` }
    const message = { ...fromText({ chatroomId, text: word }), data: [{ mimeType: 'button', data: { cta } }] }
    await fetch(`${address}/${chatroomId}/messages`, { method: 'POST', headers, body: JSON.stringify(message) })
    const before = page.url()
    await hook(chat, 'call-to-action').filter({ hasText: word }).click()
    await page.waitForURL(({ href }) => href !== before)
    return [routeOf(page.url())]
  })
})
