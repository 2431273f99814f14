// Checks what a visit reports of its loading: phases, measurements, and the tables in the console.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../../dev-host'
import { openPage } from '../../../../tests/browser'

let host: Host
beforeAll(async () => void (host = await startHost({ rendersPages: true, hasReports: true })))
afterAll(() => host.close())

/**
 * A request body holds a JSON batch: its list `e` wraps the fields of an event in `f`. The
 * requests are read anew with every call, so a poll also sees events that came since the last one.
 */
const events = (): Record<string, any>[] =>
  host.received(/^\/bi\/$/).flatMap(({ body }) => JSON.parse(body).e.map(({ f }: { f: object }) => f))
const told = (evid: number) => events().filter(event => event['src'] === 72 && event['evid'] === evid)

test('phases and measurements arrive, and the console shows them', async () => {
  const page = await openPage()
  const tables: string[] = []
  // `console.table` gives messages of the type `table`. The listener must be there before the page
  // opens, as earlier messages aren't repeated.
  page.on('console', message => void (message.type() === 'table' && tables.push(message.text())))
  // The script is installed before the page's own scripts run, when there is no body yet. So it
  // waits for the parsed document before it adds the template.
  await page.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () => {
      document.body.insertAdjacentHTML(
        'beforeend',
        '<template id="quv-perf-measure" data-resource-debounce="100"></template>',
      )
    }),
  )
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  // The checks below read once, without polling, so they need this wait for event 502.
  await expect.poll(() => told(502)).toHaveLength(1)

  expect(told(22).map(({ name }) => name)).toEqual(['code-parsing-phase', 'mainr_loading', 'serverRenderFlow'])
  expect(told(23)).toEqual([expect.objectContaining({ appName: 'fesk-viewer', duration: expect.any(Number) })])
  const [loaded] = told(502)
  expect(loaded).toMatchObject({
    pageId: 'home',
    isSsr: true,
    countCls: expect.any(Number),
    countScripts: expect.any(Number),
  })
  expect([loaded!['tti'] > 0, loaded!['lcp'] > 0, told(500)[0]!['url']]).toEqual([
    true,
    true,
    `${new URL(host.address).host}/`,
  ])

  await page.evaluate('quvBiSession.info()')
  await expect.poll(() => tables).toHaveLength(5)
  await page.evaluate('quvPerformanceMeasurements.info()')
  await expect.poll(() => tables.join()).toContain('lcpSize')
})

test('who leaves before their logger has come leaves his phases behind', async () => {
  host.restore()
  const page = await openPage()
  // A handler that neither continues nor answers the request leaves it open, so the file doesn't
  // arrive while the page is there.
  await page.route(/viewerOperations/, () => {})
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  // Moving to another page makes the first one unload with its logger still missing. The events
  // expected below must get out nevertheless.
  await page.goto('about:blank')
  await expect
    .poll(() => told(23))
    .toEqual([expect.objectContaining({ appName: 'fesk-viewer', duration: expect.any(Number) })])
  expect(told(22).map(({ name }) => name)).toEqual(['code-parsing-phase', 'mainr_loading', 'serverRenderFlow'])
})
