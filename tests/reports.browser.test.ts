// Checks which reports a visit sends, and that they don't disturb the visitor.
import { chromium, type Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../dev-host'
import { requireChromium } from '../scripts/chromium.mjs'
import { openPage } from './browser'

let host: Host
beforeAll(async () => void (host = await startHost({ rendersPages: true, hasReports: true })))
afterAll(() => host.close())

async function visit(page: Page, path = '/'): Promise<void> {
  await page.goto(host.address + path)
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.biAspect')
}
const reports = () => host.received(/^\/(bi|errors|analytics)\//)

test('a visit is a line in time, and no report tells the secrets of its address', async () => {
  const page = await openPage()
  await visit(page, '/?token=s3cr3t&sampleratio=none')
  await page.getByRole('link', { name: 'Workshop', exact: true }).first().click()
  await expect.poll(() => reports().some(({ query }) => query['et'] === '103')).toBe(true)
  await page.goto(`${host.address}/reports`)
  const expected = [
    'Init (1)',
    'main-r executed (4)',
    'visible (2)',
    'interactive (3)',
    'page interactive (33)',
    'page navigation start (101)',
    'page navigation complete (103)',
    'page left',
  ]
  const titles = async () =>
    (await page.locator('.entry b').allTextContents()).filter(title => expected.includes(title))
  await expect.poll(titles).toEqual(expected)
  await page.getByText('page timings').click()
  expect(await page.getByRole('row', { name: 'page_id home' }).isVisible()).toBe(true)
  expect(reports().filter(({ address, body }) => /s3cr3t/.test(address + body))).toEqual([])
})

test('reports follow the visitor when he changes his mind', async () => {
  const page = await openPage()
  await visit(page, '/?sampleratio=none')
  const report = (word: string) =>
    page.evaluate(`feskInstance.$call('reportBI', { evid: 1 }, { word: '${word}' }).reported`)
  const choose = (policy: object) =>
    page.evaluate(
      policy =>
        new Promise<unknown>((resolve, reject) =>
          (window as any).consentPolicyManager.setConsentPolicy(policy, resolve, reject),
        ),
      policy,
    )
  expect(await report('before')).toBe(true)
  await choose({ essential: true, functional: true, analytics: false })
  expect(await report('refused')).toBe(false)
  await choose({ analytics: true })
  expect(await report('allowed')).toBe(true)
  const words = () => reports().flatMap(({ query }) => query['word'] ?? [])
  await expect.poll(words).toEqual(['before', 'allowed'])
})

test('the reports of responsive sites leave while the visitor is there', async () => {
  const page = await openPage()
  await visit(page, '/?forceResponsive=true&sampleratio=none')
  await page.evaluate(`feskInstance.$call('reportBI', { evid: 1 }, { word: 'responsive' })`)
  await expect.poll(() => reports().some(({ query }) => query['word'] === 'responsive')).toBe(true)
})

test('what waits leaves with the visitor, and the page comes back as he left it', async () => {
  // By default, browsers in tests don't keep pages for Back.
  const browser = await chromium.launch({
    executablePath: requireChromium(),
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
  })
  try {
    const page = await browser.newPage()
    await visit(page, '/?viewerexp=bv_biLoggerUpgrade')
    await page.waitForFunction('feskInstance.$model.biAspect.biLogger')
    // Browsers don't keep pages whose frames are still loading.
    await page.waitForLoadState('networkidle')
    await page.evaluate(() => {
      addEventListener('pageshow', ({ persisted }) => Object.assign(window, { persisted }))
      void (window as any).feskInstance.$model.biAspect.biLogger.log({ name: 'waiting' }, { useBatch: 60_000 })
    })
    await page.goto(`${host.address}/reports`)
    await expect.poll(() => reports().some(({ body }) => body.includes('waiting'))).toBe(true)
    await page.goBack({ waitUntil: 'commit' })
    await expect.poll(() => page.evaluate('window.persisted')).toBe(true)
  } finally {
    await browser.close()
  }
})
