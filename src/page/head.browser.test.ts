// Checks the scripts of head and body, bundled as visitors get them.
import { brotliCompressSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { build, type Rolldown } from 'vite'
import { beforeAll, expect, test } from 'vitest'
import { openPage } from '../../tests/browser'

const SITE = 'https://www.bakery.example/shop'
const records = {
  serviceTopology: { baseDomain: 'quv.example', biServerUrl: `${SITE}/bi/` },
  rendererModel: {
    metaSiteId: 'site',
    premiumFeatures: ['HasDomain'],
    siteInfo: { documentType: 'UGC' },
    clientSpecMap: {},
  },
  publicModel: { requestId: '17.1', dynamicModelUrl: `${SITE}/_api/v2/dynamicmodel` },
  commonConfig: { brand: 'quv' },
  isStreaming: true,
  feskVersion: '1.2.3',
  quvBiSession: { sessionId: 'server', dc: 'north', renderType: 'fesk', siteRevision: '7', siteCacheRevision: '8' },
}

let head: string
let consent: string
let body: string
let siteCode: string
beforeAll(async () => {
  const bundle = async (name: string) => {
    const lib = { entry: `src/page/${name}.ts`, formats: ['iife' as const], name }
    const bundles = await build({ configFile: false, logLevel: 'error', build: { write: false, lib } })
    return (bundles as Rolldown.RolldownOutput[])[0]!.output[0].code
  }
  ;[head, consent] = [await bundle('head'), await bundle('consent')]
  ;[body, siteCode] = [await bundle('body'), await bundle('siteCode')]
})

interface Visit {
  cookies?: Record<string, string>
  changes?: object
  /** Runs before the page's own scripts. */
  prepare?: () => void
  /** The owner's own script. */
  inHead?: string
}

async function visit({
  cookies = {},
  changes = {},
  prepare = () => {},
  inHead = '',
}: Visit = {}): Promise<{ page: Page; reports: URL[] }> {
  const page = await openPage()
  const reports: URL[] = []
  const place = { domain: '.bakery.example', path: '/shop' }
  await page.context().addCookies(Object.entries(cookies).map(([name, value]) => ({ name, value, ...place })))
  await page.addInitScript(prepare)
  await page.route('**/*', route => {
    const { pathname } = new URL(route.request().url())
    if (pathname.endsWith('/dynamicmodel')) return route.fulfill({ json: { visitorId: 'ann' } })
    if (pathname.endsWith('.js')) return route.fulfill({ contentType: 'text/javascript', body: '' })
    if (pathname !== '/shop/bread') return route.fulfill({ status: 204 })
    const globals = Object.entries({ ...records, ...changes, bodyCacheable: true })
    const written = globals.map(([name, value]) => `var ${name} = ${JSON.stringify(value)};`).join('')
    const scripts = [written, head, siteCode, consent, inHead].map(script => `<script>${script}</script>`).join('')
    const start = `<!doctype html><link rel="icon" href="data:,">${scripts}`
    return route.fulfill({ contentType: 'text/html', body: `${start}<body><script>${body}</script>bread` })
  })
  page.on('request', request => void (request.url().includes('/bi/') && reports.push(new URL(request.url()))))
  await page.goto(`${SITE}/bread?coupon=spring&token=secret`)
  return { page, reports }
}

test('the head is so small that nothing waits for it', () => {
  expect(brotliCompressSync(head).length).toBeLessThanOrEqual(2048)
})

test('the head keeps what must not be lost', async () => {
  const { page, reports } = await visit({ cookies: { 'ssr-caching': 'cache#desc=hit#varnish=miss#dc#desc=edge4' } })
  await expect.poll(() => reports.map(({ pathname }) => pathname)).toEqual(['/shop/bi/bt', '/shop/bi/fesk-performance'])
  expect(Object.fromEntries(reports[0]!.searchParams)).toMatchObject({
    src: '29',
    evid: '3',
    msid: 'site',
    isp: '1',
    st: '2',
    iss: '1',
    et: '1',
    event_name: 'Init',
    ts: '0',
    rid: '17.1',
    pn: '1',
    url: 'bakery.example/shop/bread?coupon=spring&',
    wr: '1280x800',
    ita: '1',
    siterev: '7-8',
    caching: 'hit,miss',
    is_cached: '1',
  })

  await page.evaluate(() => window.postMessage('early'))
  const found = await page.evaluate(async () => {
    const { messageBuffer, quvBiSession, precreatedFeskWorker, dynamicModel } = window
    await dynamicModel
    const { visitorId, microPop } = quvBiSession!
    const messages = messageBuffer!.map(({ data }) => data)
    return { messages, visitorId, microPop, hasWorker: precreatedFeskWorker instanceof Worker }
  })
  expect(found).toEqual({ messages: ['early'], visitorId: 'ann', microPop: 'edge4', hasWorker: true })
})

test('without consent a beat tells nothing of the visitor', async () => {
  const choice = encodeURIComponent(JSON.stringify({ func: 1, anl: 0, adv: 0, dt3: 0, ess: 1 }))
  const { page, reports } = await visit({ cookies: { 'consent-policy': choice, _quvCIDX: 'ann' } })
  await expect.poll(() => reports.length).toBeGreaterThan(0)
  const { searchParams } = reports[0]!
  const keys = [...searchParams.keys()]
  expect(searchParams.get('url')).toBe('bakery.example/shop/bread')
  expect(keys.slice(keys.indexOf('url') + 1)).toEqual(['pn', 'siterev', 'caching', 'is_cached'])

  // The cookie was set for the parent domain and the site's path.
  const reset = await page.evaluate(site => {
    const { consentPolicyManager: manager } = window
    manager!.init(site)
    return [manager!.resetPolicy(), manager!.getCurrentConsentPolicy().defaultPolicy]
  }, SITE)
  expect(reset).toEqual([true, true])
})

test('a page that reports nothing, whose visitor stays unknown, starts all the same', async () => {
  const changes = { quvBiSession: { suppressbi: true }, publicModel: { dynamicModelUrl: `${SITE}/nothing` } }
  const { page, reports } = await visit({ changes })
  const marks = await page.evaluate(() => performance.getEntriesByType('mark').map(({ name }) => name))
  expect([reports, marks]).toEqual([[], ['Init (beat 1)']])
})

test('a browser that does not tell when it painted gets a signal', async () => {
  const prepare = () => void Object.defineProperty(PerformanceObserver, 'supportedEntryTypes', { value: [] })
  const firstPaint = (page: Page) => page.evaluate(() => window.quvFirstPaint)
  const { page } = await visit({ prepare })
  await expect.poll(() => firstPaint(page)).toBeGreaterThan(0)
  expect(await firstPaint((await visit()).page)).toBeUndefined()
})

test("the owner's code in the head can ask for the consent, and change it", async () => {
  const { page } = await visit({
    inHead: `
      const manager = consentPolicyManager
      manager.init({ baseUrl: '${SITE}/', consentPolicy: { advertising: false } })
      var told = [
        manager.getCurrentConsentPolicy().policy.advertising,
        manager.getValidPolicy({ functional: false }).functional,
        manager.shouldTriggerConsentPolicyChanged({ consentPolicy: {} }),
        decodeURIComponent(manager._getConsentPolicyHeader()['consent-policy']),
        manager.resetPolicy(),
      ]
      manager.setConsentPolicy({ analytics: false })`,
  })
  const header = '{"func":1,"anl":1,"adv":0,"dt3":1,"ess":1}'
  expect(await page.evaluate('told')).toEqual([false, false, true, header, false])
  const sent = () =>
    page.evaluate(
      () => performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('/consent-policies')).length,
    )
  await expect.poll(sent).toBe(1)
})
