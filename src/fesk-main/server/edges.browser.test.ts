/*
 * Compares where components stand, and how high they are, in the server's markup and after the
 * viewer has loaded. Each test builds a small site, often swaps skins in its theme, and hands it
 * to one helper that serves it and measures it twice in a browser. Equal results mean that nothing
 * jumps when the viewer arrives. Fixed numbers beside that comparison catch the case where both
 * are wrong in the same way.
 */
import { expect, test } from 'vitest'
import { button, container, field, line, pageLink, type Site, siteOf, strip, text, words } from '../../../dev-host'
import { linkBar, sharedBlock } from '../../../dev-host/site/parts'
import { androidPhone, openPage, type PageOptions, serve } from '../../../tests/browser'

/** The place and height of each component of the home page, as the server draws it and after the viewer has come. */
async function placesIn(
  site: Site,
  device: PageOptions = {},
  components = '#homeinlineContent > div',
): Promise<{ drawn: number[][]; live: number[][] }> {
  const host = await serve({ rendersPages: true, site })
  const places = async (javaScriptEnabled: boolean) => {
    const page = await openPage({ ...device, javaScriptEnabled })
    await page.goto(`${host.address}/?layoutMechanism=anchors`)
    // Without this wait, the server's boxes could be measured a second time, and the comparison
    // would pass without testing the viewer. With scripts off nothing would set the flag, so that
    // run must skip it.
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    return page
      .locator(components)
      .evaluateAll(boxes => (boxes as HTMLElement[]).map(({ offsetTop, offsetHeight }) => [offsetTop, offsetHeight]))
  }
  return { drawn: await places(false), live: await places(true) }
}

test('a box is as high as the viewer will make it, whatever its skin draws around the content', async () => {
  const content = [text(words('bodyS', 'Mind the kiln'), [30, 30, 200, 80])]
  const site = siteOf([
    container('card', [0, 0, 400, 140], undefined, content),
    container('linenBox', [0, 200, 400, 140], undefined, content),
    strip('linenStrip', [400, 140], [0, 0], content),
    strip('seaStrip', [580, 60], [0, 0], [text(words('bodyS', 'Mind the kiln'), [30, 10, 200, 40])]),
    // Its words need more room than designed, and it comes out higher than its edges.
    strip('linenStrip', [660, 40], [0, 0], [text(words('bodyS', 'Mind the kiln'), [30, 0, 200, 18])]),
    text(words('bodyS', 'Below'), [0, 760, 200, 22]),
  ])
  // Skins belong to the theme, so one entry reaches all components of that style: `linenStrip`
  // changes both the strip 140 high and the one 40 high. This has to happen before the site is
  // served.
  const theme = site.pages['masterPage']!.data['theme_data']!
  theme['card']!['skin'] = 'wysiwyg.viewer.skins.area.BubbleArea'
  theme['linenBox']!['skin'] = 'wysiwyg.viewer.skins.area.RibbonAreaSkin'
  theme['linenStrip']!['skin'] = 'wysiwyg.viewer.skins.screenwidthcontainer.SimpleScreen'
  // It keeps more for itself than this strip has.
  theme['seaStrip']!['skin'] = 'wysiwyg.viewer.skins.screenwidthcontainer.WoodScreen'
  const { drawn, live } = await placesIn(site)
  // Two empty lists would be equal too, so this makes sure that the selector found all the
  // components.
  expect(drawn).toHaveLength(6)
  // The sea strip keeps its designed 60, since edges at least as high as the box add nothing, and
  // its text ends at 10 + 40 = 50.
  expect(drawn[3]![1]).toBe(60)
  expect(live).toEqual(drawn)
})

test('the footer stands where the viewer will put it, whatever the skin of the page keeps below the content', async () => {
  const site = siteOf([text(words('bodyS', 'Mind the kiln'), [0, 3000, 200, 22])])
  site.pages['masterPage']!.data['theme_data']!['plainPage']!['skin'] = 'wysiwyg.viewer.skins.page.BasicPageSkin'
  const { drawn, live } = await placesIn(site, {}, '#SITE_FOOTER')
  // The text ends at 3000 + 22 = 3022.
  expect(drawn[0]![0]).toBe(92 + 3022 + 20)
  expect(live).toEqual(drawn)
})

test('a line, button or field is as high as its look needs', async () => {
  const site = siteOf([
    line([0, 0, 400, 5]),
    button('How we work', pageLink('home'), [0, 60, 180, 40]),
    field('Your address', 'you@example.com', [0, 160, 300, 60], [0, 0, 280, 60]),
    text(words('bodyS', 'Below'), [0, 280, 200, 22]),
  ])
  const theme = site.pages['masterPage']!.data['theme_data']!
  theme['line']!['skin'] = 'wysiwyg.viewer.skins.line.ShadowTopLine'
  theme['clayButton']!['skin'] = 'wysiwyg.viewer.skins.button.BorderButton'
  theme['field']!['skin'] = 'wysiwyg.viewer.skins.appinputs.EcomTextInputSkin'
  const { drawn, live } = await placesIn(site)
  // Designed heights were 5, 40 and 60, so each look adds some. The text's own height is left open
  // here, but must still match below.
  expect(drawn.map(([, height]) => height)).toEqual([29, 51, 65, expect.any(Number)])
  expect(live).toEqual(drawn)
})

test('on phones, icons that need two rows cover nothing below them', async () => {
  const icons = Array(8).fill(['cups.jpg', 'Cups', pageLink('home')])
  const site = siteOf([
    linkBar(40, 10, icons, [0, 0, 390, 40], [10, 0, 300, 40]),
    text(words('bodyS', 'Below'), [0, 60, 200, 22], [10, 60, 200, 22]),
  ])
  const { drawn, live } = await placesIn(site, androidPhone)
  expect(drawn[0]).toEqual([0, 80])
  expect(live).toEqual(drawn)
})

test('a shared block takes the room that it needs, whatever size its reference has stored', async () => {
  const shown = (y: number, height: number) => sharedBlock('pots', 'block', [0, y, 300, height])
  const block = container('card', [0, 0, 300, 100], undefined, [
    text(words('bodyS', 'Mind the kiln'), [10, 10, 200, 22]),
  ])
  const { drawn, live } = await placesIn(
    siteOf({
      home: [shown(0, 40), shown(60, 300), text(words('bodyS', 'Below'), [0, 380, 200, 22])],
      pots: [{ ...block, id: 'block' }],
    }),
  )
  // Both references take the block's 100, whether they stored 40 or 300. The second keeps its
  // designed distance of 60 - 40 = 20 from the first, and so starts at 100 + 20 = 120.
  expect(drawn.slice(0, 2)).toEqual([
    [0, 100],
    [120, 100],
  ])
  expect(live).toEqual(drawn)
})
