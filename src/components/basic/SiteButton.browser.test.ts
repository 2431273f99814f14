import { expect, test } from 'vitest'
import { siteOf } from '../../../dev-host'
import { button, container, popupBox } from '../../../dev-host/site/parts'
import { androidPhone, openLive, openPage, type PageOptions, phone, serve } from '../../../tests/browser'

const long = 'Reserve your place in our weekend course now'

test('on phones, a label that fits into the window has one line, and a longer one stays inside', async () => {
  const aside = { type: 'SiteButtonProperties', align: 'left', margin: 20, padding: '' }
  const site = siteOf([
    {
      ...button('Reserve a whole evening', undefined, [0, 0, 1, 1], [180, 340, 140, 40]),
      id: 'aside',
      properties: aside,
    },
    { ...button('A label that fits there', undefined, [0, 0, 300, 40], [60, 20, 100, 40]), id: 'fits' },
    { ...button(long, undefined, [0, 60, 400, 40], [20, 80, 280, 40]), id: 'long' },
    { ...button(long, undefined, [0, 120, 400, 40], [180, 140, 120, 40]), id: 'narrow' },
    { ...button('Kontaktformularbestätigung', undefined, [500, 120, 400, 40], [180, 200, 120, 40]), id: 'word' },
    container(
      'linenBox',
      [0, 200, 500, 80],
      [20, 240, 280, 80],
      [{ ...button(long, undefined, [0, 20, 400, 40], [20, 20, 240, 40]), id: 'boxed' }],
    ),
    popupBox(
      [500, 100],
      [260, 100],
      [{ ...button(long, undefined, [0, 20, 400, 40], [20, 20, 200, 40]), id: 'inPopup' }],
    ),
  ])
  const host = await serve({ site, rendersPages: true })
  const page = await openLive(host.address, phone)
  const found = (id: string) =>
    page.evaluate(id => {
      const [button, label] = [id, `${id}label`].map(name => document.getElementById(name)!)
      const { width } = button!.getBoundingClientRect()
      const lines = Math.round(label!.offsetHeight / Number.parseFloat(getComputedStyle(label!).lineHeight))
      return { lines, width: Math.round(width), hasRoom: button!.offsetHeight >= label!.offsetHeight }
    }, id)
  const fits = await found('fits')
  expect(fits.lines).toBe(1)
  expect(fits.width).toBeGreaterThan(140)
  expect(await found('long')).toEqual({ lines: 2, width: 280, hasRoom: true })
  expect(await found('narrow')).toEqual({ lines: 4, width: 120, hasRoom: true })
  expect(await found('word')).toEqual({ lines: 2, width: 120, hasRoom: true })
  expect(await found('boxed')).toEqual({ lines: 2, width: 260, hasRoom: true })
  expect(await found('inPopup')).toEqual({ lines: 2, width: 220, hasRoom: true })
  // Lines that are shorter than their room keep their distance from the side, as the server has drawn them.
  const margin = await page
    .locator('#asidelabel')
    .evaluate(label => Number.parseFloat(getComputedStyle(label).marginLeft))
  expect(margin).toBeGreaterThan(15)
  await page.evaluate(`feskInstance.updateDataItemField('narrow-data', 'label', 'Buy')`)
  await expect.poll(() => found('narrow')).toEqual({ lines: 1, width: 120, hasRoom: true })
})

test('on responsive sites, a long label stays near its button, and a short one has one line', async () => {
  const site = siteOf([
    { ...button(`${long}, and tell your friends`, undefined, [0, 0, 400, 40], [0, 0, 280, 40]), id: 'long' },
    { ...button('Read more', undefined, [0, 0, 400, 40], [0, 0, 280, 40]), id: 'short' },
    { ...button('See all of our rooms', undefined, [0, 0, 400, 40], [0, 0, 280, 40]), id: 'narrow' },
    { ...button(long, undefined, [0, 0, 400, 40], [0, 0, 280, 40]), id: 'tall' },
    { ...button('See all of our rooms', undefined, [0, 0, 400, 40], [0, 0, 280, 40], 'lightButton'), id: 'bare' },
  ])
  const bare = 'wysiwyg.viewer.skins.button.TextOnlyButtonSkin'
  site.pages['home']!.structure.components!.find(({ id }) => id === 'bare')!.skin = bare
  site.pages['masterPage']!.data['theme_data']!['lightButton']!['skin'] = bare
  const rules = '#long, #short, #narrow, #tall, #bare { position: relative; height: 50px }'
  const html = `<style>${rules} #short { width: 50px } #narrow, #tall, #bare { width: 100px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
  const page = await openLive(host.address, phone)
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390)
  const heights = ['long', 'short', 'narrow', 'bare'].map(id =>
    page.locator(`#${id}label`).evaluate(label => (label as HTMLElement).offsetHeight),
  )
  expect(await Promise.all(heights)).toEqual([42, 21, 42, 21])
  // Three lines are higher than the button. Letters outside its colour could not be read.
  const isInside = await page.locator('#tall').evaluate(tall => {
    const [frame, label] = ['link', 'label'].map(part =>
      document.getElementById(tall.id + part)!.getBoundingClientRect(),
    )
    return label!.top >= frame!.top && label!.bottom <= frame!.bottom
  })
  expect(isInside).toBe(true)
})

test.each([
  ['in the window', {}, 1180],
  ['on phones, which know no margins there', androidPhone, 320],
])('a button that is stretched over the window stays so: %s', async (_, device, width) => {
  const docked = { left: { px: 0, vw: 0 }, right: { px: 100, vw: 0 } }
  const site = siteOf([{ ...button('Book a place', undefined, [0, 0, 980, 40], [0, 0, 320, 40]), id: 'wide', docked }])
  const { address } = await serve({ site, rendersPages: true })
  const page = await openLive(address, device)
  expect(await page.locator('#wide').boundingBox()).toMatchObject({ x: 0, width })
})

test('a label beside one side of its button stands in the colour, before and after the viewer comes', async () => {
  const aside = (align: string, margin: number) => ({
    properties: { type: 'SiteButtonProperties', align, margin, padding: '' },
  })
  const site = siteOf([
    { ...button('Reserve a whole evening', undefined, [0, 0, 100, 40], [20, 0, 100, 40]), ...aside('left', 20) },
    { ...button('Reserve a whole evening', undefined, [0, 60, 100, 40], [20, 60, 100, 40]), ...aside('right', 20) },
    { ...button(long, undefined, [0, 120, 200, 40], [20, 120, 200, 40]), ...aside('left', 20) },
    // Its words need more room than so large a margin would leave.
    { ...button(long, undefined, [0, 200, 120, 40], [180, 200, 120, 40]), ...aside('right', 90) },
  ])
  const { address } = await serve({ site, rendersPages: true })
  const labelsIn = async (device: PageOptions) => {
    const page = await openPage(device)
    await page.goto(address)
    if (device.javaScriptEnabled !== false) await page.waitForFunction('window.APP_LOADED')
    return page.locator('[data-align]').evaluateAll(buttons =>
      buttons.map(button => {
        const [frame, label] = [button, button.querySelector('span')!].map(part => part.getBoundingClientRect())
        return [label!.left - frame!.left, frame!.right - label!.right].map(Math.round)
      }),
    )
  }
  // Its frame has the colour, too, and is a pixel wide. Several lines keep their distance from the side.
  for (const [device, lines] of [[{}, 1] as const, [androidPhone, 21] as const]) {
    const live = await labelsIn(device)
    expect(live).toEqual([
      [1, -1],
      [-1, 1],
      [lines, -1],
      [-1, lines],
    ])
    expect(await labelsIn({ ...device, javaScriptEnabled: false })).toEqual(live)
  }
})
