import { expect, onTestFinished, test } from 'vitest'
import { container, siteOf, startHost, strip, text, words } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

test('a box is as high as the viewer will make it, whatever its skin draws around the content', async () => {
  const content = [text(words('bodyS', 'Mind the kiln'), [30, 30, 200, 80])]
  const site = siteOf([
    container('card', [0, 0, 400, 140], undefined, content),
    container('linenBox', [0, 200, 400, 140], undefined, content),
    strip('linenStrip', [400, 140], [0, 0], content),
    strip('seaStrip', [580, 60], [0, 0], [text(words('bodyS', 'Mind the kiln'), [30, 10, 200, 40])]),
    text(words('bodyS', 'Below'), [0, 680, 200, 22]),
  ])
  const theme = site.pages['masterPage']!.data['theme_data']!
  theme['card']!['skin'] = 'wysiwyg.viewer.skins.area.BubbleArea'
  theme['linenBox']!['skin'] = 'wysiwyg.viewer.skins.area.RibbonAreaSkin'
  theme['linenStrip']!['skin'] = 'wysiwyg.viewer.skins.screenwidthcontainer.SimpleScreen'
  // It keeps more for itself than this strip has.
  theme['seaStrip']!['skin'] = 'wysiwyg.viewer.skins.screenwidthcontainer.WoodScreen'
  const host = await startHost({ rendersPages: true, site })
  onTestFinished(host.close)
  const places = async (javaScriptEnabled: boolean) => {
    const page = await openPage({ javaScriptEnabled })
    await page.goto(host.address)
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    return page
      .locator('#homeinlineContent > div')
      .evaluateAll(boxes => (boxes as HTMLElement[]).map(({ offsetTop, offsetHeight }) => [offsetTop, offsetHeight]))
  }
  const drawn = await places(false)
  expect(drawn).toHaveLength(5)
  expect(drawn[3]![1]).toBe(60)
  expect(await places(true)).toEqual(drawn)
})
