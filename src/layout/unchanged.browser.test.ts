/*
 * Checks in a real browser that a layout run with anchors follows changed font sizes. One hosted
 * page serves the test, which notes two tops, injects styles, emits a font event and compares. The
 * steps build on each other, since added styles stay on the page.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { button, type Host, siteOf, startHost, text, words } from '../../dev-host'
import { openLive } from '../../tests/browser'

let host: Host
beforeAll(async () => {
  const site = siteOf([
    { ...text(words('bodyM', 'A text of the page'), [0, 0, 120, 28], [20, 0, 120, 28]), id: 'above' },
    { ...text(words('bodyM', 'Below it'), [0, 40, 300, 28], [20, 40, 280, 28]), id: 'below' },
    { ...button('Visit us', undefined, [400, 0, 100, 40], [20, 80, 100, 40]), id: 'visit' },
    { ...text(words('bodyM', 'Beside it'), [400, 50, 300, 28], [20, 130, 280, 28]), id: 'beside' },
  ])
  host = await startHost({ site, rendersPages: true })
})
afterAll(() => host.close())

test('a new font moves what is below a text that grows, and buttons grow with their label', async () => {
  const page = await openLive(`${host.address}/?layoutMechanism=anchors`, {
    until: 'document.fonts.status === "loaded"',
  })
  const tops = () =>
    page.evaluate(() => ['below', 'beside'].map(id => document.getElementById(id)!.getBoundingClientRect().top))
  const load = (css: string) =>
    page.evaluate(async css => {
      document.head.append(Object.assign(document.createElement('style'), { textContent: css }))
      // Must be read before the event: if the run had already raised the counter, the loop below
      // would wait for yet another run.
      const count = window.feskInstance.$model.LayoutAspect.layoutCounter
      window.feskInstance.$call('emitEvent', 'fontLoad')
      while (window.feskInstance.$model.LayoutAspect.layoutCounter === count) await new Promise(requestAnimationFrame)
    }, css)
  const [below, beside] = (await tops()) as [number, number]
  await load('')
  expect(await tops()).toEqual([below, beside])
  await load('#above * { font-size: 40px !important; line-height: 60px !important }')
  const [lower, same] = (await tops()) as [number, number]
  // One line of 60px adds just 32 to the designed 28, so passing 50 takes wrapping within the
  // width of 120. The other text starts at x 400, clear of that column, and must stay.
  expect([lower > below + 50, same]).toEqual([true, beside])
  await load('#visitlabel { font-size: 40px !important }')
  expect(await page.locator('#visit').evaluate(({ clientWidth }) => clientWidth)).toBeGreaterThan(120)
})
