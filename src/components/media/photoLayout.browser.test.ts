// Checks how photos are laid out.
import { expect, test } from 'vitest'
import { siteOf, text } from '../../../dev-host'
import { photo } from '../../../dev-host/site/parts'
import { openPage, serve } from '../../../tests/browser'

const whole = photo('bowls.jpg', 'Bowls', [0, 0, 300, 400])
const full = { ...whole, properties: { ...whole.properties!, displayMode: 'full' } }
const site = siteOf([
  { ...whole, id: 'whole', properties: { ...whole.properties!, displayMode: 'fitWidthStrict' } },
  { ...text('Below', [0, 420, 300, 40]), id: 'below' },
  { ...full, id: 'full', box: [0, 480, 300, 400] },
  { ...full, id: 'wide', box: [0, 900, 980, 98], docked: { left: { px: 0 }, right: { px: 0 } } },
  { ...photo('bowls.jpg', 'Bowls', [320, 0, 300, 100]), id: 'filled' },
  { ...text('A text with many words. '.repeat(50), [640, 0, 300, 100]), id: 'beside' },
])
const layoutOf = (name: string) => site.pages['home']!.structure.components!.find(({ id }) => id === name)!.layout!
const level = { type: 'BOTTOM_BOTTOM', fromComp: 'beside', targetComponent: 'filled', distance: 0, locked: true }
Object.assign(layoutOf('beside'), { anchors: [level] })
// It keeps its shape, and grows with the window.
layoutOf('wide').aspectRatio = 0.1

test.each([
  ['with', true],
  ['without', false],
])("%s the server's markup, photos are as high as their pictures or the text beside them", async (_, rendersPages) => {
  const host = await serve({ site, rendersPages })
  const page = await openPage()
  await page.goto(`${host.address}/?layoutMechanism=anchors`)
  const heightOf = (id: string) => page.evaluate(id => document.getElementById(id)!.offsetHeight, id)
  await page.waitForFunction('window.APP_LOADED')
  expect([await heightOf('whole'), await heightOf('full'), await heightOf('wide')]).toEqual([200, 200, 128])
  expect(await page.evaluate(() => document.getElementById('below')!.offsetTop)).toBe(220)
  const height = await heightOf('beside')
  expect(height).toBeGreaterThan(150)
  expect([await heightOf('filled'), await heightOf('filledimg')]).toEqual([height, height])
})
