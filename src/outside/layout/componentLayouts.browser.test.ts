// Checks how components of packages are laid out.
import { expect, test } from 'vitest'
import { siteOf, text } from '../../../dev-host'
import { openPage, serve } from '../../../tests/browser'

/** A package whose component has this height. */
const packageOf = (name: string, height: number) => `define(['dorvo-components'], ({ mixins }) => {
  const skin = { tagsSkin: { react: [['div', 'list', [], {}]], params: {}, css: { '%list': 'height:${height}px' } } }
  const component = { displayName: '${name}', mixins: [mixins.skinBasedComp(skin)], getSkinProperties: () => ({}) }
  return [{ default: { componentType: 'quvui.${name}', component, dorvoComponent: component, skin } }]
})`

test.each([
  ['higher than designed moves what stands below it', 'Tags', 40, 200, 220],
  ['lower than designed moves what stands below it', 'Tags', 240, 200, 220],
  ['still empty, because another service fills it, keeps its room', 'LineShareButton', 240, 0, 260],
])('a component of a package that is %s', async (_, name, height, drawn, place) => {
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
  const body = packageOf(name, drawn)
  await page.route(`**/${name}.bundle.min.js`, route => route.fulfill({ contentType: 'text/javascript', body }))
  await page.goto(host.address)
  await page.locator('#tagslist').waitFor({ state: 'attached' })
  await expect.poll(() => page.evaluate(() => document.getElementById('below')!.offsetTop)).toBe(place)
})
