// Checks photos in a browser, with pictures that the test delivers itself.
import type { BrowserContextOptions } from 'playwright-core'
import { expect, inject, test } from 'vitest'
import { openPage, phone } from '../../../tests/browser'
import type { Photo } from './media.testPage'

type Media = typeof import('./media.testPage')
const polaroid = 'wysiwyg.viewer.skins.photo.NewPolaroidPhoto'
const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="800"/>'

async function openPhotos(options?: BrowserContextOptions) {
  const page = await openPage(options)
  const asked: string[] = []
  await page.route(
    address => address.pathname.startsWith('/pictures/'),
    route => {
      asked.push(new URL(route.request().url()).pathname.replace('/pictures/', ''))
      return route.fulfill({ contentType: 'image/svg+xml', body: svg })
    },
  )
  await page.goto(`${inject('modulesAddress')}/blank`)
  const run = <T, A>(code: (media: Media, given: A) => T, given?: A): Promise<Awaited<T>> =>
    page.evaluate(
      `import('/src/components/media/media.testPage.ts')` +
        `.then(media => (${code.toString()})(media, ${JSON.stringify(given)}))`,
    )
  await run(media => media.start())
  return { page, asked, run }
}

const shape = '<svg viewBox="0 0 9 9" preserveAspectRatio="xMidYMid meet" data-id="x" id="abc"><circle r="4"/></svg>'

const shown: [claim: string, photo: Photo, markup: (string | RegExp)[]][] = [
  ['a photo contains a single image', {}, [/<quv-image [^>]*><img id="pimgimage"[^>]*alt="A bowl"[^>]*><\/quv-image>/]],
  [
    'a skin with a border makes the picture smaller, and fits around it',
    { skin: polaroid, style: { width: 220, height: 300 }, compProp: { displayMode: 'fitWidthStrict' } },
    ['data-display-mode="fitWidthStrict"', 'data-exact-height="203.3', 'style="width: 220px; height: 203px;"'],
  ],
  [
    'a photo whose width depends on the window keeps that width',
    { style: { width: 'calc(100% - 40px)', height: 300 } },
    ['style="width: calc(100% - 40px); height: 300px;"'],
  ],
  [
    'on responsive sites the picture fills the space inside the border, or has its own shape there',
    { isResponsive: true, style: {} },
    ['data-is-responsive="true"', 'height: 100%; width: 100%; aspect-ratio: '],
  ],
  ['a photo without a picture is still there, but empty', { compData: null }, [/^(?!.*data-dead-comp).*<quv-image /s]],
  ['a photo with an address is a link', { link: { href: '/shop' } }, ['<a href="/shop" id="plink"']],
  [
    'a filter is applied to the image',
    { compProp: { filterEffect: { effectType: 'blurred' } } },
    ['<svg id="svgblurred-pimg"', 'filter: url(&quot;#blurred-pimg&quot;)'],
  ],
  [
    'a shape is stretched to the size of the picture',
    { svgString: shape, data: { crop: { flip: 'xy' } }, compProp: { displayMode: 'fit' } },
    [
      '<svg id="mask-pimg-svg" preserveAspectRatio="none" viewBox="0 0 9 9" data-id="x">',
      'transform="translate(400 267) scale(-1 -1)"',
      'mask="url(#mask-pimg)"',
      'data-is-svg="true"',
    ],
  ],
]
test('photos have the markup for their settings', async () => {
  const { run } = await openPhotos()
  const markups = await run(
    ({ show }, photos) => photos!.map(show),
    shown.map(([, photo]) => photo),
  )
  shown.forEach(([claim, , parts], at) => parts.forEach(part => expect(markups[at], claim).toMatch(part)))
})

test("ids and values from a database can't add markup to the drawing", async () => {
  const { page, run } = await openPhotos()
  const hostile = '"><img src="x" onerror="alert(1)">'
  const compProp = { filterEffect: { effectType: 'blurred', blur: hostile } }
  await run(({ show }, photo) => show(photo), { id: hostile, svgString: shape, compProp })
  expect(await page.locator('img').count()).toBe(0)
})

test('a photo requests its picture once, at its size on the screen', async () => {
  const { page, asked, run } = await openPhotos({ deviceScaleFactor: 2 })
  await run(({ show }) => show())
  await expect.poll(() => asked).toHaveLength(1)
  await run(({ show }) => show({ title: 'again' }))
  await page.waitForTimeout(400)
  expect(asked).toEqual([expect.stringContaining('/fill/w_800,h_600,')])
})

test('a click zooms in, the pointer moves the picture, and leaving the photo zooms out', async () => {
  const { page, asked, run } = await openPhotos()
  await run(({ show }) => show({ compProp: { onClickBehavior: 'zoomAndPanMode' } }))
  await expect.poll(() => asked).toHaveLength(1)
  await page.mouse.click(210, 160)
  await expect.poll(() => run(({ boxOf }) => boxOf('pimgimage'))).toEqual([-400, -250, 1200, 800])
  await page.mouse.move(409, 11)
  await expect.poll(() => run(({ boxOf }) => boxOf('pimgimage').map(Math.round))).toEqual([-798, -2, 1200, 800])
  await page.mouse.move(600, 500)
  await page.mouse.move(210, 160)
  await page.waitForTimeout(1300)
  expect(asked).toEqual([expect.stringContaining('w_400,h_300'), expect.stringContaining('w_1200,h_800')])
  await page.mouse.move(600, 500)
  await expect.poll(() => run(({ boxOf }) => boxOf('pimgimage'))).toEqual([0, 0, 400, 300])
})

test('a cropped photo is zoomed without what was cut off', async () => {
  const { page, run } = await openPhotos()
  const data = { crop: { x: 600, y: 0, width: 500, height: 800 } }
  await run(({ show }, data) => show({ data, compProp: { onClickBehavior: 'zoomAndPanMode' } }), data)
  await page.mouse.click(210, 160)
  await expect.poll(() => run(({ boxOf }) => boxOf('pimgimage'))).toEqual([-50, -250, 500, 800])
})

test('after a tap, a photo stays zoomed until the next one', async () => {
  const { page, run } = await openPhotos(phone)
  await run(({ show }) => show({ compProp: { onClickBehavior: 'zoomAndPanMode' } }))
  await page.touchscreen.tap(210, 160)
  const zoomed = page.locator('[data-image-zoomed]')
  await zoomed.waitFor()
  await page.waitForTimeout(1400)
  expect(await zoomed.count()).toBe(1)
  await page.touchscreen.tap(210, 160)
  await expect.poll(() => zoomed.count()).toBe(0)
})

test('a small picture is not zoomed', async () => {
  const { page, run } = await openPhotos()
  await run(({ show }) => show({ data: { width: 200, height: 200 }, compProp: { onClickBehavior: 'zoomAndPanMode' } }))
  await page.mouse.click(210, 160)
  expect(await page.locator('[data-image-zoomed]').count()).toBe(0)
})

test('a picture from another server reports its size once it has loaded', async () => {
  const { run } = await openPhotos()
  const uri = `${inject('modulesAddress')}/pictures/far.svg`
  await run(({ show }, data) => show({ data }), { uri, width: 100, height: 100 })
  await expect.poll(() => run(({ changes }) => changes())).toEqual([['p', { width: 1200, height: 800 }]])
})
