/*
 * Opens pages that the server has rendered in windows of many sizes, and checks that the running
 * viewer leaves things where the server's markup put them. Several tests load a page twice, first
 * with JavaScript off or the viewer's files blocked, then live, and compare rounded boxes with a
 * tolerance of one pixel. Others stay on a live page, change a text, the body's overflow or the
 * window's size, and poll until the layout follows. Tests that use the shared `host` rely on the
 * parts in `shown`; the rest start a host for a site of their own.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest'
import { type Host, siteOf, startHost } from '../../../../dev-host'
import type { Part } from '../../../../dev-host/site/document'
import { home } from '../../../../dev-host/site/home'
import { background, button, columnsStrip, field, image, photo, text, words } from '../../../../dev-host/site/parts'
import { openLive, openPage, phone, serve, takeConsole } from '../../../../tests/browser'
import type { DocumentStructure } from '../../../page/records'
import type { FeskInstance } from '../../../view-model'

declare const feskInstance: FeskInstance

/** Below each part stands a text, so that one sees what the part takes. */
const shown: Part[] = [
  { ...photo('bay.jpg', 'The bay', [0, 0, 980, 320], [20, 0, 280, 200]), id: 'wide' },
  { ...text(words('bodyM', 'Below the picture'), [0, 340, 300, 28], [20, 210, 280, 28]), id: 'below-picture' },
  { ...field('A label that takes more than one line', '', [0, 400, 160, 100], [20, 260, 280, 60]), id: 'field' },
  { ...text(words('bodyM', 'Below the field'), [0, 510, 300, 28], [20, 330, 280, 28]), id: 'below-field' },
  { ...button('Longer than the original', undefined, [0, 560, 120, 40], [20, 380, 120, 40]), id: 'translated' },
  {
    id: 'cards',
    style: 'repeater',
    box: [0, 620, 980, 220],
    mobile: [20, 440, 280, 580],
    docked: { left: { px: 0 }, right: { px: 0 } },
    data: { type: 'Repeater', items: ['one', 'two', 'three', 'four', 'five', 'six'] },
    properties: { type: 'CardsLayoutProperties', alignment: 'left', gap: { horizontal: 20, vertical: 20 } },
    parts: [{ id: 'card', style: 'repeaterCard', box: [0, 0, 290, 100], mobile: [0, 0, 280, 80], parts: [] }],
  },
  { ...text(words('bodyM', 'Below the cards'), [0, 860, 300, 28], [20, 1040, 280, 28]), id: 'below-cards' },
]
/**
 * Docks the first part to both edges of the window and ties its height to its width, so `parts`
 * must begin with the picture. In a window 1960 pixels wide it is 1960 × 320 / 980 = 640 high.
 */
function hostOf(parts: Part[]): Promise<Host> {
  const site = siteOf(parts)
  const [picture] = site.pages['home']!.structure.components as DocumentStructure[]
  Object.assign(picture!.layout!, { docked: { left: { px: 0 }, right: { px: 0 } }, aspectRatio: 320 / 980 })
  return startHost({ site, rendersPages: true })
}
let host: Host
// This host serves the same site to several tests, so none of them may change it. Tests with other
// parts start their own.
beforeAll(async () => void (host = await hostOf(shown)))
afterAll(() => host.close())

test.each([
  ['a usual window', { viewport: { width: 1440, height: 900 } }],
  ['one with room for another card in each row', { viewport: { width: 1600, height: 900 } }],
  ['a wide one', { viewport: { width: 2200, height: 1100 } }],
  ['one narrower than the site', { viewport: { width: 820, height: 900 } }],
  ['a phone', phone],
  ['a grid', { viewport: { width: 1440, height: 900 } }, '?layoutMechanism=mesh'],
])('in %s everything stands where the server put it', async (_, options, query = '') => {
  // Gives three numbers for each part, in the order of `shown`: top, width and height. Index 7,
  // for example, is the width of `field`.
  const places = async (javaScriptEnabled: boolean) => {
    const page = await openPage({ ...options, javaScriptEnabled })
    await page.goto(`${host.address}/${query}`)
    if (javaScriptEnabled) {
      // Late fonts change the height of texts, so a loaded viewer alone is not enough to measure.
      await page.waitForFunction('window.APP_LOADED && document.fonts.status === "loaded"')
    }
    const boxes = await Promise.all(shown.map(({ id }) => page.locator(`#${id}`).boundingBox()))
    return boxes.flatMap(box => [box!.y, box!.width, box!.height].map(Math.round))
  }
  const [served, live] = [await places(false), await places(true)]
  // The browser rounds each height, and the server their sum.
  expect(served.map((length, at) => Math.abs(length - live[at]!) <= 1)).toEqual(live.map(() => true))
})

test('what moves only where there is no room for it stands right in every window', async () => {
  const far = { ...text(words('bodyM', 'Far below'), [0, 1040, 300, 28]), id: 'far' }
  // The picture reaches it only in windows a little wider than 1300 pixels.
  const near = { ...text(words('bodyM', 'Beside the field'), [700, 440, 200, 28]), id: 'near' }
  const own = await hostOf([...shown, far, near])
  // Registered right after the start, so the host also closes when an expectation fails.
  onTestFinished(own.close)
  const placesWith = async (javaScriptEnabled: boolean) => {
    const page = await openPage({ javaScriptEnabled })
    const places: number[] = []
    // In the last one, the cards need fewer rows.
    for (const width of [1280, 1366, 1536, 1905]) {
      // The size is set before the page loads, so each width is tested as a first visit and not as
      // a resize.
      await page.setViewportSize({ width, height: 900 })
      await page.goto(own.address)
      if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED && document.fonts.status === "loaded"')
      for (const id of ['below-cards', 'far', 'near']) places.push((await page.locator(`#${id}`).boundingBox())!.y)
    }
    return places
  }
  const [served, live] = [await placesWith(false), await placesWith(true)]
  // A pair that differs stays in the list as its two numbers, so the failure shows both places.
  // There are three for each width: index 7 is `far` at 1536 pixels.
  expect(served.map((top, at) => Math.abs(top - live[at]!) <= 1 || [top, live[at]])).toEqual(live.map(() => true))
})

const openWithScrollBars = (height: number): Promise<Page> =>
  openPage({ viewport: { width: 1440, height }, hasScrollBars: true })

test('a scroll bar takes its part of the window, also before there is a viewer', async () => {
  const page = await openWithScrollBars(700)
  const places = () =>
    page.evaluate(() =>
      ['wide', 'below-picture', 'below-cards'].map(id => {
        const { width, bottom } = document.getElementById(id)!.getBoundingClientRect()
        // Adding `scrollY` turns the distance from the window's top into a place on the page,
        // which does not depend on scrolling.
        return [width, bottom + scrollY].map(Math.round)
      }),
    )
  // JavaScript stays on, but the script files under `/services/` do not arrive. Scripts within the
  // page itself still run.
  await page.route(/\/services\/.*\.js/, route => route.abort())
  await page.goto(host.address)
  // The property appears without those files, and the places are measured only once it is there.
  await page.waitForFunction("document.documentElement.style.getPropertyValue('--window-width')")
  const served = await places()
  // Makes sure that a scroll bar really takes room here. Without one, the comparison below would
  // say nothing about it.
  expect(served[0]![0]).toBeLessThan(1440)
  // The browser notes the missing files itself.
  takeConsole()
  await page.unrouteAll()
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED && document.fonts.status === "loaded"')
  const live = await places()
  served.flat().forEach((length, at) => void expect(Math.abs(length - live.flat()[at]!)).toBeLessThanOrEqual(1))
})

test.each([
  ['grows out of the window', 40],
  ['pushes what is below it out of the window', 6],
])('a page has room for its new scroll bar when a text %s', async (_, lines) => {
  const wide: Part = {
    id: 'pictures',
    style: 'matrixGallery',
    box: [0, 0, 980, 200],
    mobile: undefined,
    docked: { left: { px: 0 }, right: { px: 0 } },
    data: { type: 'ImageList', items: ['jug', 'cups', 'bowls'].map(name => image(`${name}.jpg`, name)) },
    properties: { type: 'GalleryProperties', numCols: 3, maxRows: 1, margin: 10 },
  }
  // The text starts 40 pixels above the end of the page's usual height, so a few more lines are
  // enough to make the page longer.
  const site = siteOf([wide, { ...text(words('bodyM', 'Short'), [0, home.height - 40, 300, 28]), id: 'text' }])
  const own = await serve({ site, rendersPages: true })
  // The window is higher than the page at first, so the footer's lower edge is measured without a
  // scroll bar.
  const page = await openWithScrollBars(home.height + 500)
  const open = async () => {
    await page.goto(own.address)
    await page.waitForFunction('window.APP_LOADED && document.fonts.status === "loaded"')
    // The counter is above zero once the viewer has laid out the page.
    await page.waitForFunction(() => feskInstance.$model.LayoutAspect.layoutCounter > 0)
  }
  await open()
  const bottom = await page.evaluate(() => document.getElementById('SITE_FOOTER')!.getBoundingClientRect().bottom)
  // Now the window ends where the footer does. The page just fits, and any growth calls for a
  // scroll bar.
  await page.setViewportSize({ width: 1440, height: Math.ceil(bottom) })
  // Some time after a resize, everything is laid out anew. That would hide the fault.
  await open()
  const widths = () =>
    page.evaluate(() => {
      const { clientWidth, scrollWidth } = document.documentElement
      return { clientWidth, scrollWidth }
    })
  // The starting point: no scroll bar, and nothing wider than the window.
  expect(await widths()).toEqual({ clientWidth: 1440, scrollWidth: 1440 })
  const longer = words('bodyM', 'A line<br>'.repeat(lines))
  await page.evaluate(text => feskInstance.pushRuntimeEvent('document_data', 'text', { text }), longer)
  // `clientWidth` leaves out the scroll bar, so it falls below 1440 as soon as there is one. This
  // has to come first, because the difference checked next is zero before the text grows, too.
  await expect.poll(async () => (await widths()).clientWidth).toBeLessThan(1440)
  // Zero means that nothing sticks out sideways: the docked gallery has become narrower along with
  // the window's free width.
  await expect.poll(async () => (({ clientWidth, scrollWidth }) => scrollWidth - clientWidth)(await widths())).toBe(0)
})

test('a page has room for its scroll bar again when a cookie wall no longer holds it', async () => {
  const page = await openWithScrollBars(700)
  const placeBelow = () => page.evaluate(() => document.getElementById('below-picture')!.offsetTop)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED && document.fonts.status === "loaded"')
  await page.waitForFunction(() => feskInstance.$model.LayoutAspect.layoutCounter > 0)
  const before = await placeBelow()
  await page.evaluate(() => {
    // Hiding the overflow takes the scroll bar away, as a cookie wall does.
    document.body.style.overflow = 'hidden'
    feskInstance.setFontLoaded(true)
  })
  // Without the scroll bar the picture gets wider and, by its fixed ratio, higher. That pushes the
  // text below it down.
  await expect.poll(placeBelow).toBeGreaterThan(before)
  // Nobody answers a cookie wall within a frame.
  await page.evaluate(async () => {
    await new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done)))
    document.body.style.overflow = ''
  })
  // The old place has to come back exactly, without a tolerance.
  await expect.poll(placeBelow).toBe(before)
})

test('a wide picture becomes lower again in a narrower window', async () => {
  const page = await openLive(host.address, { viewport: { width: 1440, height: 900 } })
  const places = () => Promise.all(['wide', 'below-picture'].map(async id => page.locator(`#${id}`).boundingBox()))
  const before = await places()
  await page.setViewportSize({ width: 1960, height: 900 })
  // 1960 × 320 / 980 = 640. Waiting for this height proves that the picture has grown before the
  // window shrinks again.
  await expect.poll(async () => (await places())[0]!.height).toBe(640)
  await page.setViewportSize({ width: 1440, height: 900 })
  await expect.poll(places).toEqual(before)
})

test.each([
  ['', 1440],
  ['', 2400],
  ['?layoutMechanism=mesh', 1920],
])('galleries that are as wide as the window fill it before there is a viewer: %s %i', async (query, width) => {
  const items = ['jug', 'cups', 'bowls', 'vases'].map(name => image(`${name}.jpg`, name))
  // The id joins style and image mode, since the two slide shows would otherwise share one.
  const gallery = (style: 'matrixGallery' | 'gridGallery' | 'slideShow', y: number, imageMode = 'clipImage'): Part => ({
    id: `${style}-${imageMode}`,
    style,
    box: [0, y, 980, 300],
    mobile: undefined,
    docked: { left: { px: 0, vw: 5 }, right: { px: 0, vw: 5 } },
    data: { type: 'ImageList', items },
    properties: { type: 'GalleryProperties', numCols: 4, maxRows: 1, margin: 10, imageMode },
  })
  const galleries = [
    gallery('matrixGallery', 0),
    gallery('gridGallery', 320),
    gallery('slideShow', 640),
    gallery('slideShow', 960, 'flexibleHeight'),
    // These grow only until they are as high as their frames, so their places in very wide windows are approximate.
    ...(width < 2000 ? [gallery('matrixGallery', 1280, 'flexibleWidthFixed')] : []),
  ]
  const site = siteOf(galleries)
  const withArrowsOutside = 'wysiwyg.viewer.skins.paginatedgrid.PaginatedGridArrowsOutside'
  // Changes the skin in the theme data of the master page, before the host starts with this site.
  site.pages['masterPage']!.data['theme_data']!['gridGallery']!['skin'] = withArrowsOutside
  const host = await serve({ site, rendersPages: true })
  const placesWith = async (javaScriptEnabled: boolean) => {
    const page = await openPage({ viewport: { width, height: 1000 }, javaScriptEnabled })
    await page.goto(`${host.address}/${query}`)
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    // Takes both the frames and the pictures within them, so a picture that is cut or placed
    // differently in an equal frame is noticed too.
    return page.locator('quv-image, quv-image img').evaluateAll(pictures =>
      pictures.map(picture => {
        const { left, top, width, height } = picture.getBoundingClientRect()
        return [left, top, width, height].map(Math.round)
      }),
    )
  }
  const [served, live] = [await placesWith(false), await placesWith(true)]
  // The loop below would pass with an empty list, so there must be enough boxes to compare.
  expect(served.length).toBeGreaterThan(8)
  served.forEach((box, at) => {
    for (const [side, length] of box.entries()) expect(Math.abs(length - live[at]![side]!)).toBeLessThanOrEqual(1)
  })
})

test('before there is a viewer, wide galleries show the same part of each picture as later', async () => {
  const gallery = (style: 'matrixGallery' | 'gridGallery', y: number): Part => ({
    style,
    box: [0, y, 980, 300],
    mobile: undefined,
    docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } },
    data: { type: 'ImageList', items: [image('jug.jpg', ''), image('cups.jpg', '')] },
    properties: { type: 'GalleryProperties', numCols: 4, maxRows: 1, margin: 0, imageMode: 'clipImage' },
  })
  const site = siteOf([gallery('matrixGallery', 0), gallery('gridGallery', 300)])
  const host = await serve({ site, rendersPages: true })
  // Without JavaScript, the addresses are those that the server wrote.
  const page = await openPage({ viewport: { width: 1920, height: 1000 }, javaScriptEnabled: false })
  await page.goto(host.address)
  const pictures = page.locator('quv-image img[src*="jug.jpg"], quv-image img[src*="cups.jpg"]')
  // Two galleries with two pictures each.
  expect(await pictures.count()).toBe(4)
  // The files have the shape of the whole picture, and the browser cuts them to their frames.
  for (const address of await pictures.evaluateAll(all => all.map(picture => (picture as HTMLImageElement).src))) {
    // The first entry of the match is the whole text and is skipped. An address with `w_960,h_640`
    // gives 960 / 640 = 1.5, and the check allows a difference below 0.05.
    const [, width, height] = /w_(\d+),h_(\d+)/.exec(address)!.map(Number)
    expect(width! / height!).toBeCloseTo(1.5, 1)
  }
})

test('on a slow line, columns that are there keep the place that they will have beside the others', async () => {
  const back = background('deep')
  // The widths add up to 980, the width of the site.
  const columns = [200, 300, 480].map(width => ({ width, mobileHeight: 200, back, parts: [] }))
  const host = await serve({ site: siteOf([columnsStrip([0, 400], 0, back, columns, 10)]), rendersPages: true })
  const page = await openPage({ viewport: { width: 1440, height: 900 }, javaScriptEnabled: false })
  const markup = await (await fetch(host.address)).text()
  // The places in the markup where each column's opening tag begins.
  const starts = [...markup.matchAll(/<div [^>]*class="column"/g)].map(({ index }) => index)
  expect(starts).toHaveLength(3)
  // Answers the page's address with the given markup. When this runs again, the newest route wins,
  // so earlier ones need not be removed.
  const placesIn = async (arrived: string) => {
    await page.route(`${host.address}/`, route => route.fulfill({ contentType: 'text/html', body: arrived }))
    await page.goto(`${host.address}/`)
    const columns = await page.locator('.column').all()
    return Promise.all(columns.map(async column => (await column.boundingBox())!))
  }
  const whole = await placesIn(markup)
  for (const count of [1, 2]) {
    // Cuts the markup right before the next column's tag: with a count of 1 it ends before the
    // second column, with 2 before the third.
    const places = await placesIn(markup.slice(0, starts[count]))
    expect(places).toHaveLength(count)
    places.forEach(({ x, width }, at) => {
      // With zero digits, `toBeCloseTo` accepts a difference of less than half a pixel.
      expect(x).toBeCloseTo(whole[at]!.x, 0)
      expect(width).toBeCloseTo(whole[at]!.width, 0)
    })
  }
  // With grids, the browser misses the page's end.
  takeConsole()
})
