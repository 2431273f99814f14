// Checks how components of packages are laid out.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { type Part, siteOf, text } from '../../../dev-host'
import { openPage, serve } from '../../../tests/browser'

/** A package whose component has this height. */
const packageOf = (name: string, height: number, { root = '{}', layout = '', part = 'list' } = {}) => `
define(['dorvo-components', 'layout'], ({ mixins }, layout) => {
  ${layout}
  const skin = { tagsSkin: { react: [['div', '${part}', [], {}]], params: {}, css: { '%${part}': 'height:${height}px' } } }
  const getSkinProperties = () => ({ '': ${root} })
  const component = { displayName: '${name}', mixins: [mixins.skinBasedComp(skin)], getSkinProperties }
  return [{ default: { componentType: 'quvui.${name}', component, dorvoComponent: component, skin } }]
})`

/** Shows the component of a package, and a text 20 pixels below it. */
async function open(name: string, height: number, body: string, more: Partial<Part> = {}): Promise<Page> {
  // The part "progress" only provides a node with a place and a size. Its type and skin are
  // replaced below. The text starts at `height + 20`, so a shift of the component can be read from
  // it.
  const site = siteOf([
    { style: 'progress', id: 'tags', box: [0, 0, 300, height], mobile: undefined, ...more },
    { ...text('Below', [0, height + 20, 300, 40]), id: 'below' },
  ])
  const node = Object.values(site.pages)
    .flatMap(page => page.structure.components ?? [])
    .find(({ id }) => id === 'tags')!
  // The type must match the one that the package defines, and the skin must be the key in its
  // `skin` object.
  Object.assign(node, { componentType: `quvui.${name}`, skin: 'tagsSkin', styleId: '' })
  const host = await serve({ site })
  const page = await openPage()
  // The route has to exist before the page opens, or the request for the bundle would miss it. For
  // "Tags" it answers "Tags.bundle.min.js".
  await page.route(`**/${name}.bundle.min.js`, route => route.fulfill({ contentType: 'text/javascript', body }))
  await page.goto(`${host.address}/?layoutMechanism=anchors`)
  // Waits until the element is attached, not visible, because a component with a height of 0 does
  // not count as visible.
  await page.locator('#tags > *').first().waitFor({ state: 'attached' })
  return page
}
const placeBelow = (page: Page) => page.evaluate(() => document.getElementById('below')!.offsetTop)

// The numbers are the designed height, the drawn height and the expected top of the text. Designed
// 40 and drawn 200, the text moves from 60 to 200 + 20 = 220. In the last case, the designed 240
// still counts, so it stays at 260.
test.each([
  ['higher than designed moves what stands below it', 'Tags', 40, 200, 220],
  ['lower than designed moves what stands below it', 'Tags', 240, 200, 220],
  ['still empty, because another service fills it, keeps its room', 'LineShareButton', 240, 0, 260],
])('a component of a package that is %s', async (_, name, height, drawn, place) => {
  const page = await open(name, height, packageOf(name, drawn))
  // The layout may run after the component is attached, so the place is polled instead of read
  // once.
  await expect.poll(() => placeBelow(page)).toBe(place)
})

test('a component with the layout of a text grows with it', async () => {
  // This text becomes part of the package and runs when the package loads. The registered type has
  // to equal its `componentType`, or the functions would not apply to it.
  const asText = `const { measureWRichText, patchWRichText } = layout.specificComponents.richtextLayout
    layout.registerRequestToMeasureDom('quvui.Note')
    layout.registerCustomMeasure('quvui.Note', measureWRichText)
    layout.registerPatcher('quvui.Note', patchWRichText)`
  // The automatic height lets the root follow the list inside it, so the later change of the list
  // can reach the layout.
  const root = `{ style: { height: 'auto' }, 'data-packed': true }`
  const page = await open('Note', 40, packageOf('Note', 100, { root, layout: asText }))
  await expect.poll(() => placeBelow(page)).toBe(120)
  await page.evaluate(() => {
    // The id joins the component id "tags" and the part "list". The call after it asks for a new
    // layout of the component, which moves the text to 300 + 20 = 320.
    document.getElementById('tagslist')!.style.height = '300px'
    window.feskInstance!.$call('registerReLayoutPendingForComp', 'tags')
  })
  await expect.poll(() => placeBelow(page)).toBe(320)
})

/** A package hands its menu to these functions of ours. */
const laidOutAs = (kind: string, type: string) => `
  const { measure, patch } = layout.specificComponents.menuLayout.${kind}
  layout.registerRequestToMeasureChildren('${type}', [['menuContainer']])
  layout.registerCustomMeasure('${type}', (...given) => measure(window, ...given))
  layout.registerPatcher('${type}', patch)`

test('a vertical menu that a package draws is as high as its entries, and knows where its lists open', async () => {
  const layout = laidOutAs('vertical', 'quvui.Side')
  // The part must be called "menuContainer", because `laidOutAs` asks for the child of that name
  // to be measured.
  const page = await open('Side', 40, packageOf('Side', 200, { layout, part: 'menuContainer' }))
  await expect.poll(() => placeBelow(page)).toBe(220)
  // The package does not set this attribute itself, so it shows that the layout has reached the
  // element.
  expect(await page.locator('#tags').getAttribute('data-open-direction')).toBe('subMenuOpenDir-down')
})

/** Its buttons are 200 pixels wide. The list with those that have no room is open. */
const menu = `
define(['dorvo-components', 'layout', 'react'], (library, layout, { createElement }) => {
  ${laidOutAs('dropDown', 'quvui.Row')}
  const { mixins, dorvoTypesDefinitions: { Component } } = library
  const inline = 'display:inline-block;vertical-align:top;'
  const skin = { tagsSkin: {
    react: [['div', 'itemsContainer', [], {}], ['div', 'dropWrapper', [], {}, ['div', 'moreContainer', [], {}]]],
    css: { '%itemsContainer': 'white-space:nowrap', '%itemsContainer > *': inline, 'p': 'width:200px' },
  } }
  const getSkinProperties = function () {
    const { id, compProp: { labels } } = this.props
    const entry = part => label =>
      createElement('div', { key: label, id: id + part + label, 'data-data-id': label }, createElement('p', {}, label))
    return {
      '': { 'data-num-items': labels.length, style: { overflowX: 'hidden' } },
      itemsContainer: { children: [...labels, '__more__'].map(entry('')) },
      moreContainer: { 'data-hover': '__more__', children: labels.map(entry('moreContainer')) },
    }
  }
  const propTypes = { id: Component.id, compProp: Component.compProp }
  const component = { displayName: 'Row', mixins: [mixins.skinBasedComp(skin)], propTypes, getSkinProperties }
  return [{ default: { componentType: 'quvui.Row', component, dorvoComponent: component, skin } }]
})`

test('a horizontal menu that a package draws shows the buttons that have room, and lists the others', async () => {
  const labels = [...'ABCDEFGH']
  // Docked to both sides, the menu follows the width of the window, which the resize below depends
  // on.
  const page = await open('Row', 40, menu, {
    docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } },
    properties: { type: 'Menu', labels },
  })
  /** The entries that are in sight. */
  const seen = () =>
    page.evaluate(() =>
      ['items', 'more'].map(part =>
        [...document.querySelectorAll(`#tags${part}Container > *`)]
          .filter(entry => {
            // An entry counts as seen when its middle is the topmost element at that point.
            // Entries that are cut off or covered fail this, and outside the window no element is
            // found, which `contains` answers with false.
            const { x, y, width, height } = entry.getBoundingClientRect()
            return entry.contains(document.elementFromPoint(x + width / 2, y + height / 2))
          })
          .map(({ textContent }) => textContent)
          .join(' '),
      ),
    )
  // The package draws all labels in both containers, so what is missing in either was hidden by
  // the layout. Five labels and the "__more__" button take 6 × 200 = 1200 pixels.
  await expect.poll(seen).toEqual(['A B C D E __more__', 'F G H'])
  // Eight buttons need 1600 pixels and now fit, so neither the "__more__" button nor the list is
  // needed.
  await page.setViewportSize({ width: 1700, height: 800 })
  await expect.poll(seen).toEqual(['A B C D E F G H', ''])
  // Nine buttons would need 1800 of the 1700 pixels. Seven labels and "__more__" take 1600, so "H"
  // and "I" move to the list. The change comes through the viewer, so the menu must be measured
  // again without a resize.
  await page.evaluate(
    labels => window.feskInstance!.pushRuntimeEvent('component_properties', 'tags', { labels }),
    [...labels, 'I'],
  )
  await expect.poll(seen).toEqual(['A B C D E F G __more__', 'H I'])
})
