/*
 * Compares where the browser shows things before scripts run with where they end up. One host
 * serves a page of a window-wide picture and a label, each with a text below it, and the first
 * test measures these four parts with scripts off and then on, in several windows. The second test
 * starts a host of its own and cuts its markup short, to see columns while later ones haven't
 * arrived.
 */
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest'
import { type Host, siteOf, startHost } from '../../dev-host'
import type { Part } from '../../dev-host/site/document'
import { background, columnsStrip, field, photo, text, words } from '../../dev-host/site/parts'
import { openPage, phone } from '../../tests/browser'
import type { DocumentStructure } from '../page/records'

/** Below each part stands a text, so that one sees what the part takes. */
const shown: Part[] = [
  { ...photo('bay.jpg', 'The bay', [0, 0, 980, 320], [20, 0, 280, 200]), id: 'wide' },
  { ...text(words('bodyM', 'Below the picture'), [0, 340, 300, 28], [20, 210, 280, 28]), id: 'below-picture' },
  { ...field('A label that takes more than one line', '', [0, 400, 160, 100], [20, 260, 280, 60]), id: 'field' },
  { ...text(words('bodyM', 'Below the field'), [0, 510, 300, 28], [20, 330, 280, 28]), id: 'below-field' },
]
let host: Host
beforeAll(async () => {
  const site = siteOf(shown)
  const [picture] = site.pages['home']!.structure.components as DocumentStructure[]
  // Docked at both sides and with an aspect ratio, the picture grows with the window, which is
  // what `layOutForAnyWindow` looks for. In a window of 1440 pixels it is about 1440 × 320 / 980 =
  // 470 high, so the text below must move down too.
  Object.assign(picture!.layout!, { docked: { left: { vw: 0 }, right: { vw: 0 } }, aspectRatio: 320 / 980 })
  host = await startHost({ site, rendersPages: true })
})
afterAll(() => host.close())

test.each([
  ['a usual window', { viewport: { width: 1440, height: 900 } }],
  ['a wide one', { viewport: { width: 2200, height: 1100 } }],
  ['one narrower than the site', { viewport: { width: 820, height: 900 } }],
  ['a phone', phone],
  ['a grid', { viewport: { width: 1440, height: 900 } }, '?layoutMechanism=mesh'],
])('in %s everything stands where the server put it', async (_, options, query = '') => {
  // Gives top and height of each part in turn, so four parts make eight numbers. A part without a
  // box makes it throw.
  const places = async (javaScriptEnabled: boolean) => {
    const page = await openPage({ ...options, javaScriptEnabled })
    await page.goto(`${host.address}/${query}`)
    if (javaScriptEnabled) {
      await page.waitForFunction('window.APP_LOADED && document.fonts.status === "loaded"')
    }
    const boxes = await Promise.all(shown.map(({ id }) => page.locator(`#${id}`).boundingBox()))
    return boxes.flatMap(box => [Math.round(box!.y), Math.round(box!.height)])
  }
  const [served, live] = [await places(false), await places(true)]
  // The browser rounds each height, and the server their sum.
  expect(served.map((length, at) => Math.abs(length - live[at]!) <= 1)).toEqual(live.map(() => true))
})

test('on a slow line, columns that are there keep the place that they will have beside the others', async () => {
  const back = background('deep')
  const columns = [200, 300, 480].map(width => ({ width, mobileHeight: 200, back, parts: [] }))
  const host = await startHost({ site: siteOf([columnsStrip([0, 400], 0, back, columns, 10)]), rendersPages: true })
  onTestFinished(host.close)
  const page = await openPage({ viewport: { width: 1440, height: 900 }, javaScriptEnabled: false })
  const markup = await (await fetch(host.address)).text()
  // Where each column's tag begins in the markup.
  const starts = [...markup.matchAll(/<div [^>]*class="column"/g)].map(({ index }) => index)
  expect(starts).toHaveLength(3)
  const placesIn = async (arrived: string) => {
    // The route added last wins, so each call shows its own markup although earlier routes stay.
    await page.route(`${host.address}/`, route => route.fulfill({ contentType: 'text/html', body: arrived }))
    await page.goto(`${host.address}/`)
    const columns = await page.locator('.column').all()
    return Promise.all(columns.map(async column => (await column.boundingBox())!))
  }
  const whole = await placesIn(markup)
  for (const count of [1, 2]) {
    const places = await placesIn(markup.slice(0, starts[count]))
    // Cuts just before the column at index `count`: with 1, only the first has arrived. Its place
    // must not depend on those still to come.
    expect(places).toHaveLength(count)
    places.forEach(({ x, width }, at) => {
      // With 0 digits, the difference must be below half a pixel.
      expect(x).toBeCloseTo(whole[at]!.x, 0)
      expect(width).toBeCloseTo(whole[at]!.width, 0)
    })
  }
})
