// Who comes by a mailed link has a secret in his address. The page needs it, and outside services must not get it.
import { expect, test } from 'vitest'
import { exampleSite, type Site } from '../dev-host'
import { openLive, serve, takeConsole } from './browser'

function siteWith(format: 'slash' | 'hashBang', runningExperiments = {}): Site {
  const site = exampleSite()
  const rendererModel = { ...site.records!.rendererModel, urlFormatModel: { format }, runningExperiments }
  return { ...site, records: { ...site.records, rendererModel } }
}

test.each([
  ['slash', '/?forgotPasswordToken=s3cr3t#!seconds/seconds'],
  ['hashBang', '/?forgotPasswordToken=s3cr3t'],
] as const)('%s: %s opens the dialog for a new password, and no outside service comes', async (format, path) => {
  const host = await serve({ site: siteWith(format), hasReports: true })
  const page = await openLive(host.address + path)
  await page.getByRole('textbox', { name: 'New password' }).waitFor()
  // Whoever may come has come by then.
  await expect.poll(() => host.received('/bi/bt').some(({ query }) => query['et'] === '33')).toBe(true)
  expect(host.received(/^\/analytics\/.*script/)).toEqual([])
  takeConsole()
})

test.each([
  ['slash', undefined],
  ['slash', 'bv_removeQueryParams'],
  ['hashBang', 'removeQueryParams'],
] as const)(
  '%s, %s: who came by a newsletter stays at its address while he stays on the page',
  async (format, rule) => {
    const { address } = await serve({ site: siteWith(format, rule && { [rule]: 'new' }) })
    const page = await openLive(`${address}/?email=ann%40mail.example&x=1`)
    const before = await page.evaluate(() => history.length)
    await page.getByText('Come and visit').first().click()
    await page.waitForFunction('scrollY > 100')
    await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'ask' })")
    await page.waitForFunction('feskInstance.$model.navigationInfos.popupPage')
    // A link in the popup leads to a place on the page behind it.
    await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'home', anchorData: 'SCROLL_TO_TOP' })")
    await page.waitForFunction('!feskInstance.$model.navigationInfos.popupPage')
    // Who counts visits reads the second.
    const addresses = [page.url(), await page.evaluate<string>('feskInstance.$model.currentUrl.full')]
    const query = '?email=ann%40mail.example&x=1'
    expect(addresses.map(address => new URL(address).search)).toEqual([query, query])
    expect((await page.evaluate(() => history.length)) - before).toBe(0)
  },
)

test('in another language, too, a link to the page that is open leaves its code alone on sites with older addresses', async () => {
  const { address } = await serve({ site: siteWith('hashBang') })
  const here = `${address}/?lang=pt#!order/order`
  const page = await openLive(here)
  const contexts = () => page.evaluate('Object.keys(feskInstance.$model.platformModel.currentContexts)')
  const before = await contexts()
  // Site code and applications name the page alone.
  for (const link of [{ href: here }, { pageId: 'order' }]) {
    await page.evaluate(`feskInstance.$call('navigateTo', ${JSON.stringify(link)})`)
    await page.waitForFunction('!feskInstance.$model.NavigationBaseAspect.navigationInteractedStarted')
  }
  expect(await contexts()).toEqual(before)
  takeConsole()
})
