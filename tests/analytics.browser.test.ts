// Checks that the services that the owner has connected only learn what the visitor allows, and only after he has
// allowed it.
import { pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, type Host, type Site, siteOf, startHost, text, words } from '../dev-host'
import { frameParts } from '../dev-host/site/master'
import { toUrl } from '../src/helpers/addresses/address'
import type { ConsentCategories } from '../src/page/records'
import { openLive, openPage, serve } from './browser'

/** The example with its menu, and with hardly anything on its pages. */
function smallSite(): Site {
  const heading = { ...text(words('page', 'Slowly made'), [0, 96, 460, 66], [20, 78, 280, 42]), id: 'home-2' }
  const contents = { home: [heading], pots: [], workshop: [] }
  return { ...exampleSite(), pages: siteOf(contents, { header: frameParts().header }).pages }
}

/** The owner has embedded this markup. */
function serveWith(position: 'head' | 'bodyEnd', html: string): Promise<Host> {
  const site = smallSite()
  const embed = { id: 'own', position, embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { ...site.records, publicModel: { htmlEmbeds: [embed] } }
  return serve({ site, rendersPages: true, hasReports: true })
}

let host: Host
beforeAll(async () => void (host = await startHost({ site: smallSite(), rendersPages: true, hasReports: true })))
afterAll(() => host.close())

const told = (service: string): unknown[][] =>
  host.received(`/analytics/${service}/told`).map(({ body }) => JSON.parse(body))
const choose = (page: Page, policy: ConsentCategories): Promise<void> =>
  page.evaluate(
    wish =>
      new Promise<void>((resolve, reject) => {
        const { consentPolicyManager: manager } = window
        manager!.setConsentPolicy({ essential: true, functional: true, ...wish }, () => resolve(), reject)
      }),
    policy,
  )
/** The services that were loaded or called between the last two choices. */
const heardBefore = (): string[] => {
  const all = host.received(/consent-policies|\/analytics\//).map(({ path }) => path)
  const choices = all.flatMap((path, index) => (path.includes('consent-policies') ? [index] : []))
  return all.slice((choices.at(-2) ?? -1) + 1, choices.at(-1))
}

test("services follow the visitor's choice, and the choice that he makes later", async () => {
  const page = await openPage()
  const refused = encodeURIComponent('{"func":1,"anl":0,"adv":0,"dt3":0,"ess":1}')
  await page.context().addCookies([{ name: 'consent-policy', value: refused, url: host.address }])
  await page.goto(`${host.address}/?color=red`)
  await expect
    .poll(() => host.received('/bi/bt').some(({ query }) => query['et'] === '33'), { timeout: 60_000 })
    .toBe(true)

  await choose(page, { analytics: true })
  await expect
    .poll(() => told('googleAnalytics'))
    .toEqual([
      ['create', 'UA-10000001-1', 'auto'],
      ['send', 'pageview', { page: '/?color=red' }],
    ])
  await expect.poll(() => told('yandexMetrika')).toEqual([['hit', 10_000_001, '/']])
  expect(heardBefore()).toEqual([])

  await choose(page, { analytics: true, advertising: true })
  await expect
    .poll(() => told('facebookPixel'))
    .toEqual([
      ['init', '100000000000001'],
      ['track', 'PageView'],
    ])
  await expect.poll(() => told('googleRemarketing')).toHaveLength(1)
  await expect.poll(() => told('googleTagManager')).toHaveLength(2)
  // An installed application counts visits by a picture.
  await expect
    .poll(() => host.received('/analytics/visitCounter/told').map(({ query }) => [query['instance'], query['page']]))
    .toEqual([['signed-for-the-counter', `${host.address}?color=red`]])
  expect(heardBefore().filter(path => /facebook|Remarketing|TagManager/.test(path))).toEqual([])

  await choose(page, { analytics: false, advertising: false })
  await page.click('nav a[href*="/pots"]')
  await expect.poll(() => host.received('/bi/bt').some(({ query }) => query['et'] === '103')).toBe(true)
  await page.evaluate(() => (window as Window & { ga?(...command: unknown[]): void }).ga!('send', 'pageview'))
  await choose(page, { analytics: true, advertising: true })
  await expect
    .poll(() => told('googleTagManager').at(-1))
    .toEqual(['Pageview', { event: 'Pageview', url: '/pots?color=red' }])
  expect(heardBefore()).toEqual([])

  await page.click('nav a[href*="/workshop"]')
  await expect.poll(() => host.received('/bi/pa').at(-1)?.query).toMatchObject({ evid: '1109', pid: 'workshop' })
}, 120_000)

test('where the site allows only what must be, nobody learns of the visit before the visitor chose', async () => {
  const site = smallSite()
  const consentPolicy = { essential: true, functional: false, analytics: false, advertising: false }
  site.records = { ...site.records, rendererModel: { ...site.records?.rendererModel, consentPolicy } }
  const own = await serve({ site, rendersPages: true, hasReports: true })
  const page = await openPage()
  await page.goto(own.address)
  await expect
    .poll(() => own.received('/bi/bt').some(({ query }) => query['et'] === '33'), { timeout: 60_000 })
    .toBe(true)
  await page.click('nav a[href*="/pots"]')
  await expect.poll(() => own.received('/bi/bt').some(({ query }) => query['et'] === '103')).toBe(true)
  expect(own.received('/analytics/').map(({ path }) => path)).toEqual([])
  expect(own.received('/bi/').filter(({ query }) => query['vid'] || query['client_id'])).toEqual([])
  expect((await page.context().cookies()).map(({ name }) => name)).toEqual([])
  const shared = await page.evaluate(() => {
    const { feskInstance } = window as unknown as { feskInstance: { $model: { commonConfig: object } } }
    return feskInstance.$model.commonConfig
  })
  expect(shared).toMatchObject({ consentPolicy, bsi: null })
}, 120_000)

test.each([
  ['its list is there for a consent banner', ''],
  [
    'the owner has embedded it, too',
    '<script async src="/analytics/googleTagManager/script.js?id=GTM-EXAMPLE"></script>',
  ],
])(
  'the tag manager is loaded once, and hears of the page, where %s',
  async (_, more) => {
    const own = await serveWith('head', `<script>window.dataLayer = [{ event: 'denied' }]</script>${more}`)
    const page = await openPage()
    await page.goto(own.address)
    const heard = () => own.received('/analytics/googleTagManager/told').map(({ body }) => JSON.parse(body)[0])
    await expect.poll(heard, { timeout: 30_000 }).toContain('Pageview')
    expect(heard()[0]).toBe('denied')
    expect(own.received('/analytics/googleTagManager/script.js')).toHaveLength(1)
  },
  60_000,
)

test('nobody learns of the visit before a slow script at the end of the page has refused for the visitor', async () => {
  const slow = await serveWith('bodyEnd', '<script src="/cookies.js"></script>')
  const page = await openPage()
  let answer = () => {}
  const asked = new Promise<void>(resolve => (answer = resolve))
  await page.route('**/cookies.js', async route => {
    await asked
    const body = 'consentPolicyManager.setConsentPolicy({ analytics: false, advertising: false })'
    await route.fulfill({ contentType: 'text/javascript', body })
  })
  await page.goto(slow.address, { waitUntil: 'commit' })
  await page.waitForFunction('window.feskInstance?.$model.parts.AnalyticsAspect')
  await page.evaluate("feskInstance.$call('trackEvent', 'Lead')")
  // Long enough for a page view to be sent.
  await page.waitForTimeout(1000)
  answer()
  await page.waitForFunction('!consentPolicyManager.getCurrentConsentPolicy().policy.analytics')
  await page.waitForTimeout(2000)
  expect(slow.received('/analytics/')).toEqual([])
}, 60_000)

test('who calls the owner while a script at the end of the page is slow is counted', async () => {
  const own = await serveWith('bodyEnd', '<script src="/slow.js"></script>')
  const page = await openPage()
  await page.route('**/slow.js', () => {})
  await page.goto(own.address, { waitUntil: 'commit' })
  await page.waitForFunction('window.feskInstance?.$model.parts.AnalyticsAspect')
  await page.evaluate(() => Object.assign(document.createElement('a'), { href: 'tel:+123' }).click())
  await expect.poll(() => own.received('/bi/pa').map(({ query }) => query['evid'])).toEqual(['1109'])
}, 60_000)

test('nobody from outside comes near a page whose address opens an account', async () => {
  host.restore()
  const page = await openPage()
  await page.goto(`${host.address}/?forgotPasswordToken=secret`)
  const dialog = page.locator('[role="dialog"]')
  await dialog.waitFor()
  await expect
    .poll(() => host.received('/bi/bt').some(({ query }) => query['et'] === '33'), { timeout: 60_000 })
    .toBe(true)
  // The address no longer contains a secret, so services may load.
  await page.evaluate(() => {
    window.feskInstance.$call('navigateTo', { pageId: 'pots', queryParams: { forgotPasswordToken: undefined } })
  })
  await expect
    .poll(() => told('googleAnalytics').at(-1), { timeout: 30_000 })
    .toEqual(['send', 'pageview', { page: '/pots' }])
  expect(told('yandexMetrika')).toEqual([['hit', 10_000_001, '/pots']])
  const all = host
    .received('/analytics/')
    .map(({ address, body }) => address + body)
    .join()
  expect(all).not.toContain('secret')
}, 120_000)

test('a page counts once while the visitor stays there, by whatever way he came', async () => {
  host.restore()
  const page = await openPage()
  await page.goto(host.address)
  const counted = () =>
    host
      .received('/analytics/visitCounter/told')
      .map(({ query }) => [query['instance'], toUrl(query['page'])?.pathname])
  const pages = () => told('googleAnalytics').flatMap(([, kind, page]) => (kind === 'pageview' ? page : []))
  const viewed = (...paths: string[]) => expect.poll(pages).toEqual(paths.map(page => ({ page })))
  await expect.poll(counted).toHaveLength(1)
  await page.evaluate('feskInstance.setAppInstance("8", "renewed")')
  await page.click('nav a[href*="/pots"]')
  await expect.poll(counted).toEqual([
    ['signed-for-the-counter', '/'],
    ['renewed', '/pots'],
  ])
  await viewed('/', '/pots')
  await page.goBack()
  await expect.poll(counted).toHaveLength(3)
  for (const place of ['#home-2', '']) {
    await page.evaluate(`feskInstance.$call('navigateTo', { href: location.origin + '/${place}' })`)
    await expect.poll(() => page.evaluate('location.hash')).toBe(place)
  }
  await page.click('nav a[href*="/workshop"]')
  const latest = () =>
    counted()
      .slice(2)
      .map(([, path]) => path)
  await expect.poll(latest).toEqual(['/', '/workshop'])
  await viewed('/', '/pots', '/', '/workshop')
  // The browser has kept the page while the visitor was on another site.
  await page.evaluate("void dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))")
  await expect.poll(latest).toEqual(['/', '/workshop', '/workshop'])
  await page.click('nav a[href*="/pots"]')
  await viewed('/', '/pots', '/', '/workshop', '/workshop', '/pots')
}, 120_000)

test('a page that the browser loads in advance counts once the visitor sees it', async () => {
  host.restore()
  const page = await openPage()
  await page.addInitScript("Object.defineProperty(document, 'prerendering', { configurable: true, value: true })")
  await page.goto(host.address)
  await page.waitForFunction('window.feskInstance?.$model.parts.AnalyticsAspect')
  await page.evaluate("feskInstance.$call('trackEvent', 'Lead')")
  // Long enough for a page view to be sent.
  await page.waitForTimeout(2000)
  expect(host.received(/\/analytics\/|\/bi\/pa/)).toEqual([])
  await page.evaluate(`
    Object.defineProperty(document, 'prerendering', { value: false })
    void document.dispatchEvent(new Event('prerenderingchange'))`)
  await expect.poll(() => told('googleAnalytics').map(([, kind]) => kind)).toContain('pageview')
  await expect.poll(() => told('facebookPixel')).toContainEqual(['track', 'PageView'])
}, 60_000)

test('scripts that components and site code ask for come once, and all who wait hear of it', async () => {
  host.restore()
  const page = await openLive(`${host.address}/?lang=fr`)
  const ask = (name: string): Promise<{ fromCache: boolean }> =>
    page.evaluate(
      script =>
        new Promise(resolve => {
          window.feskInstance.$call('loadScript', script, resolve)
          for (const _ of [1, 2]) window.feskInstance.$call('loadExternalScript', '/analytics/lineApi/own.js')
        }),
      name,
    )
  expect([await ask('FACEBOOK'), await ask('FACEBOOK')]).toEqual([{ fromCache: false }, { fromCache: true }])
  await expect
    .poll(() =>
      host
        .received(/\/analytics\/(?:facebookSdk|lineApi)\/.*js/)
        .map(({ path }) => path)
        .sort(),
    )
    .toEqual(['/analytics/facebookSdk/fr_FR/sdk.js', '/analytics/lineApi/own.js'])
}, 120_000)

test("a blog's post counts under its own title, which comes with its text", async () => {
  const site = exampleSite()
  const contents = { home: [], pots: [], ...pick(site.pages, ['journal', 'post']) }
  const { pages } = siteOf(contents, { header: frameParts().header })
  const own = await serve({ site: { ...site, pages }, rendersPages: true, hasReports: true })
  const page = await openLive(`${own.address}/single-post/2019/11/08/the-kiln-has-a-new-door`)
  // The services come last.
  await expect
    .poll(() => own.received('/analytics/googleAnalytics/told').length, { timeout: 30_000 })
    .toBeGreaterThan(1)
  await page.evaluate(`
    titles = []
    quvDevelopersAnalytics.register('mine', (event, { pageTitle }) => titles.push(pageTitle))`)
  const others = page.locator('#PAGES_CONTAINER a[href*="/single-post/"]')
  own.delay('/apps/lists/', 500)
  await others.last().click()
  await expect.poll(() => page.evaluate('titles[0]'), { timeout: 15_000 }).toContain('Forty bowls')

  // Who leaves before the text has come has been there all the same.
  own.delay('/apps/lists/', 2500)
  await others.first().click()
  await page.waitForURL('**/salt-dishes-are-back')
  await page.waitForTimeout(500)
  await page.goBack()
  await expect.poll(() => page.evaluate('titles[1]')).toContain('A post of the journal')

  // Who comes from the list is still on his way when the browser shows the post's address.
  own.restore()
  own.delay('/apps/lists/', 500)
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'journal' })")
  await page.locator('#journal a[href*="/what-the-fire-sounds-like"]').first().click()
  await expect.poll(() => page.evaluate('titles.at(-1)')).toContain('What the fire sounds like')
}, 60_000)
