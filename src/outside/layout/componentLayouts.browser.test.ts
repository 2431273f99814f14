// Checks how components of packages are laid out.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { siteOf, text } from '../../../dev-host'
import { openPage, serve } from '../../../tests/browser'

/** A package whose component has this height. */
const packageOf = (name: string, height: number, { root = '{}', layout = '' } = {}) => `
define(['dorvo-components', 'layout'], ({ mixins }, layout) => {
  ${layout}
  const skin = { tagsSkin: { react: [['div', 'list', [], {}]], params: {}, css: { '%list': 'height:${height}px' } } }
  const getSkinProperties = () => ({ '': ${root} })
  const component = { displayName: '${name}', mixins: [mixins.skinBasedComp(skin)], getSkinProperties }
  return [{ default: { componentType: 'quvui.${name}', component, dorvoComponent: component, skin } }]
})`

/** Shows the component of a package, and a text 20 pixels below it. */
async function open(name: string, height: number, body: string): Promise<Page> {
  const site = siteOf([
    { style: 'progress', id: 'tags', box: [0, 0, 300, height], mobile: undefined },
    { ...text('Below', [0, height + 20, 300, 40]), id: 'below' },
  ])
  const node = Object.values(site.pages)
    .flatMap(page => page.structure.components ?? [])
    .find(({ id }) => id === 'tags')!
  Object.assign(node, { componentType: `quvui.${name}`, skin: 'tagsSkin', styleId: '' })
  const host = await serve({ site })
  const page = await openPage()
  await page.route(`**/${name}.bundle.min.js`, route => route.fulfill({ contentType: 'text/javascript', body }))
  await page.goto(host.address)
  await page.locator('#tagslist').waitFor({ state: 'attached' })
  return page
}
const placeBelow = (page: Page) => page.evaluate(() => document.getElementById('below')!.offsetTop)

test.each([
  ['higher than designed moves what stands below it', 'Tags', 40, 200, 220],
  ['lower than designed moves what stands below it', 'Tags', 240, 200, 220],
  ['still empty, because another service fills it, keeps its room', 'LineShareButton', 240, 0, 260],
])('a component of a package that is %s', async (_, name, height, drawn, place) => {
  const page = await open(name, height, packageOf(name, drawn))
  await expect.poll(() => placeBelow(page)).toBe(place)
})

test('a component with the layout of a text grows with it', async () => {
  const asText = `const { measureWRichText, patchWRichText } = layout.specificComponents.richtextLayout
    layout.registerRequestToMeasureDom('quvui.Note')
    layout.registerCustomMeasure('quvui.Note', measureWRichText)
    layout.registerPatcher('quvui.Note', patchWRichText)`
  const root = `{ style: { height: 'auto' }, 'data-packed': true }`
  const page = await open('Note', 40, packageOf('Note', 100, { root, layout: asText }))
  await expect.poll(() => placeBelow(page)).toBe(120)
  await page.evaluate(() => {
    document.getElementById('tagslist')!.style.height = '300px'
    window.feskInstance!.$call('registerReLayoutPendingForComp', 'tags')
  })
  await expect.poll(() => placeBelow(page)).toBe(320)
})
