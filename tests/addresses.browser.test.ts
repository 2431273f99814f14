// Who comes by a mailed link has a secret in his address. The page needs it, and outside services must not get it.
import { expect, test } from 'vitest'
import { exampleSite, type Site } from '../dev-host'
import { openLive, serve, takeConsole } from './browser'

function siteWith(format: 'slash' | 'hashBang'): Site {
  const site = exampleSite()
  const rendererModel = { ...site.records!.rendererModel, urlFormatModel: { format } }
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

test('who came by a newsletter stays at its address while he stays on the page', async () => {
  const { address } = await serve({ site: siteWith('slash') })
  const page = await openLive(`${address}/?email=ann%40mail.example&x=1`)
  const before = await page.evaluate(() => history.length)
  await page.getByText('Come and visit').first().click()
  await page.waitForFunction('scrollY > 100')
  expect([new URL(page.url()).search, (await page.evaluate(() => history.length)) - before]).toEqual([
    '?email=ann%40mail.example&x=1',
    0,
  ])
})
