// Checks how components of packages are laid out.
import { expect, onTestFinished, test } from 'vitest'
import { siteOf, startHost, text } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

/** A package whose component is 200 pixels high. */
const tags = `define(['dorvo-components'], ({ mixins }) => {
  const skin = { tagsSkin: { react: [['div', 'list', [], {}]], params: {}, css: { '%list': 'height:200px' } } }
  const component = { displayName: 'Tags', mixins: [mixins.skinBasedComp(skin)], getSkinProperties: () => ({}) }
  return [{ default: { componentType: 'quvui.Tags', component, dorvoComponent: component, skin } }]
})`

test.each([
  ['higher', 40],
  ['lower', 240],
])('a component of a package that is %s than designed moves what stands below it', async (_, height) => {
  const site = siteOf([
    { style: 'progress', id: 'tags', box: [0, 0, 300, height], mobile: undefined },
    { ...text('Below', [0, height + 20, 300, 40]), id: 'below' },
  ])
  const node = Object.values(site.pages)
    .flatMap(page => page.structure.components ?? [])
    .find(({ id }) => id === 'tags')!
  Object.assign(node, { componentType: 'quvui.Tags', skin: 'tagsSkin', styleId: '' })
  const host = await startHost({ site })
  onTestFinished(host.close)
  const page = await openPage()
  await page.route('**/Tags.bundle.min.js', route => route.fulfill({ contentType: 'text/javascript', body: tags }))
  await page.goto(host.address)
  await page.locator('#tagslist').waitFor()
  await expect.poll(() => page.evaluate(() => document.getElementById('below')!.offsetTop)).toBe(220)
})
