// Checks how photos are laid out.
import { expect, test } from 'vitest'
import { siteOf, text } from '../../../dev-host'
import { photo } from '../../../dev-host/site/parts'
import { openPage, serve } from '../../../tests/browser'

const whole = photo('bowls.jpg', 'Bowls', [0, 0, 300, 400])
const site = siteOf([
  { ...whole, id: 'whole', properties: { ...whole.properties!, displayMode: 'fitWidthStrict' } },
  { ...text('Below', [0, 420, 300, 40]), id: 'below' },
  { ...whole, id: 'full', box: [0, 480, 300, 400], properties: { ...whole.properties!, displayMode: 'full' } },
  { ...photo('bowls.jpg', 'Bowls', [320, 0, 300, 100]), id: 'filled' },
  { ...text('A text with many words. '.repeat(50), [640, 0, 300, 100]), id: 'beside' },
])
const beside = site.pages['home']!.structure.components!.find(({ id }) => id === 'beside')!
const level = { type: 'BOTTOM_BOTTOM', fromComp: 'beside', targetComponent: 'filled', distance: 0, locked: true }
Object.assign(beside.layout!, { anchors: [level] })

test.each([
  ['with', true],
  ['without', false],
])("%s the server's markup, photos are as high as their pictures or the text beside them", async (_, rendersPages) => {
  const host = await serve({ site, rendersPages })
  const page = await openPage()
  await page.goto(host.address)
  const heightOf = (id: string) => page.evaluate(id => document.getElementById(id)!.offsetHeight, id)
  await page.waitForFunction('window.APP_LOADED')
  expect([await heightOf('whole'), await heightOf('full')]).toEqual([200, 200])
  expect(await page.evaluate(() => document.getElementById('below')!.offsetTop)).toBe(220)
  const height = await heightOf('beside')
  expect(height).toBeGreaterThan(150)
  expect([await heightOf('filled'), await heightOf('filledimg')]).toEqual([height, height])
})
