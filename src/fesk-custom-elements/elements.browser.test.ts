// Checks our custom elements in a browser, with pictures that the test delivers itself.
import type { BrowserContextOptions, Page } from 'playwright-core'
import { expect, inject, test } from 'vitest'
import { openPage } from '../../tests/browser'

/**
 * A type import is erased before the test runs, so the module itself is loaded only inside the
 * page, through `run`.
 */
type Elements = typeof import('./elements.testPage')
/**
 * Each picture request is answered with these same bytes, so the tests tell pictures apart by
 * their requested addresses.
 */
const dot = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)

/** Opens a page with the custom elements. `asked` collects the addresses of the requested pictures. */
async function openElements(options?: BrowserContextOptions, delay: Record<string, number> = {}) {
  const page: Page = await openPage(options)
  const asked: string[] = []
  // The route has to be in place before any element is shown. A path is noted before the delay
  // starts, so `asked` has the order of the requests, not of the answers.
  await page.route('**/media/**', async route => {
    const path = new URL(route.request().url()).pathname.replace('/media/', '')
    asked.push(path)
    // The first part of the path is the key for the delay: "slow.jpg/v1/…" looks up "slow.jpg".
    // Pictures without an entry wait 0 milliseconds.
    await new Promise(resolve => setTimeout(resolve, delay[path.split('/')[0]!] ?? 0))
    await route.fulfill({ contentType: 'image/png', body: dot })
  })
  await page.goto(`${inject('modulesAddress')}/blank`)
  // The function travels to the page as text. It can't use variables of the surrounding test, and
  // its result must be something that can be sent back. The page imports the module once and
  // reuses it, so later calls meet the same module state.
  const run = <T>(code: (elements: Elements) => T): Promise<Awaited<T>> =>
    page.evaluate(`import('/src/fesk-custom-elements/elements.testPage.ts').then(${code.toString()})`)
  await run(elements => elements.start())
  return { page, asked, run }
}
/** Waits until `count` pictures were requested, and then a little longer to catch requests that should not happen. */
async function settled(page: Page, asked: readonly string[] = [], count = 0): Promise<void> {
  // With the default count of 0 this passes at once, and only the pause below remains.
  await expect.poll(() => asked.length).toBeGreaterThanOrEqual(count)
  // Longer than the 250 milliseconds that an element rests before it loads a picture for a new
  // size, so that a delayed request is caught, too.
  await page.waitForTimeout(400)
}

test('visible pictures load once, at their size on the screen; others load when they come near', async () => {
  const { page, asked, run } = await openElements({ deviceScaleFactor: 2 })
  await run(({ show, photo }) =>
    show(photo('a.jpg', 'width:300px;height:200px'), photo('b.jpg', 'margin-top:2000px;width:100px;height:50px')),
  )
  await expect.poll(() => asked.length).toBe(1)
  await settled(page)
  expect(asked).toEqual([expect.stringMatching(/^a\.jpg\/v1\/fill\/w_600,h_400,al_c,/)])
  // The screen is 800 pixels high, so it now ends at 2000. The second picture has a margin of 2000
  // pixels above it and is still below the edge: being near is enough.
  await page.evaluate('scrollTo(0, 1200)')
  await settled(page, asked, 2)
  expect(asked.slice(1)).toEqual([expect.stringMatching(/^b\.jpg\/v1\/fill\/w_200,h_100,/)])
})

test('a picture is loaded again after a resize, but not when hidden, and is removed with its data', async () => {
  const { page, asked, run } = await openElements()
  await run(({ show, photo }) => show(photo('a.jpg', 'width:300px;height:200px')))
  await settled(page, asked, 1)
  await page.evaluate(async () => {
    for (const width of [310, 320, 330]) {
      document.getElementById('a.jpg')!.style.width = `${width}px`
      // Gives each width a frame of its own. Without this pause the element would see just the
      // last width, and the test couldn't show that 310 and 320 request nothing.
      await new Promise(requestAnimationFrame)
    }
  })
  await expect.poll(() => run(({ styleOf }) => styleOf('a.jpg', 'img')), { interval: 10 }).toContain('width: 330px')
  await settled(page, asked, 2)
  // Hiding the element changes its size to zero, which also causes a new layout. Neither a request
  // nor a change of the address may follow from it.
  await page.evaluate(`document.getElementById('a.jpg').style.display = 'none'`)
  await settled(page)
  expect(asked.map(path => /w_\d+/.exec(path)![0])).toEqual(['w_300', 'w_330'])
  // Reads the attribute, not the property: a removed attribute gives null, while the `src`
  // property would give an empty text.
  const address = () => page.evaluate(`document.querySelector('img').getAttribute('src')`)
  expect(await address()).toContain('w_330')
  await page.evaluate(`document.querySelector('quv-image').dataset.imageInfo = '{"imageData":{"uri":""}}'`)
  await expect.poll(address).toBeNull()
})

test('a picture is never drawn in the old size of its element', async () => {
  const { page, asked, run } = await openElements()
  // Starts with a size that differs from both widths below, so that each step of the loop is a
  // real change.
  await run(({ show, photo }) => show(photo('a.jpg', 'width:16px;height:16px')))
  await expect.poll(() => asked.length).toBe(1)
  const drawn = await page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const [element, picture] = [document.querySelector('quv-image')!, document.querySelector('img')!]
    const widths: number[] = []
    for (const width of [300, 200]) {
      await frame()
      element.setAttribute('style', `display:block;width:${width}px;height:100px`)
      // At the start of a frame, everything is as the last one was drawn.
      await frame()
      // A layout that comes a frame too late would leave the previous width here, such as 300 in
      // the second round. The flush in the `ResizeObserver` prevents that.
      widths.push(picture.offsetWidth)
    }
    return widths
  })
  expect(drawn).toEqual([300, 200])
})

test('pictures without spaces between them leave no line there', async () => {
  const { page, asked, run } = await openElements()
  await run(({ show, photo }) => show(photo('a.jpg', 'width:380.25px;height:200.25px')))
  await settled(page, asked, 1)
  // The box keeps its fractions, whereas the request has whole pixels: 380.25 becomes 380.
  expect(await page.locator('img').boundingBox()).toMatchObject({ width: 380.25, height: 200.25 })
  expect(asked).toEqual([expect.stringContaining('/w_380,h_200,')])
})

test('zooming in loads a sharper picture, and zooming out loads nothing', async () => {
  const { page, asked, run } = await openElements()
  await run(({ show, photo }) => show(photo('a.jpg', 'width:300px;height:200px')))
  const session = await page.context().newCDPSession(page)
  for (const deviceScaleFactor of [2, 1]) {
    await settled(page)
    // Imitates the zoom of a browser: at factor 2 the window is 640 CSS pixels wide. The element
    // stays 300 wide, so the pixel ratio alone must cause the request for 600. Back at factor 1,
    // the highest ratio so far is still 2, and nothing is laid out again.
    await session.send('Emulation.setDeviceMetricsOverride', {
      width: 1280 / deviceScaleFactor,
      height: 800,
      deviceScaleFactor,
      mobile: false,
    })
  }
  await settled(page, asked, 2)
  expect(asked.map(path => /w_\d+/.exec(path)![0])).toEqual(['w_300', 'w_600'])
})

test("the server's picture stays if its address is right", async () => {
  const { page, asked, run } = await openElements()
  await run(({ show, photo }) => show(photo('a.jpg', 'width:300px;height:200px')))
  await settled(page, asked, 1)
  // The title carries the address into the next function, which can't see the variables of this
  // test. The assignment also returns the address to the test.
  const address = await page.evaluate(`document.title = document.querySelector('img').getAttribute('src')`)
  await run(({ show, photo }) =>
    show(photo('a.jpg', 'width:300px;height:200px', `<img src="${document.title}">`, 'data-has-ssr-src="true"')),
  )
  // An observer is told of every write to `src`, even one with the same value. Any such write
  // replaces the title.
  await page.evaluate(
    `new MutationObserver(() => document.title = 'changed')
      .observe(document.querySelector('img'), { attributeFilter: ['src'] })`,
  )
  await settled(page)
  expect([await page.title(), asked.length]).toEqual([address, 1])
})

test('pictures cut into a shape are shown, and so are pictures that are added after their element', async () => {
  const { page, asked, run } = await openElements()
  await run(({ show, photo }) =>
    show(
      photo(
        'a.jpg',
        'width:300px;height:200px',
        `<svg>
           <defs style="display:none"><mask><svg data-type="shape"><rect x="5" y="6" width="70" height="80"/></svg></mask></defs>
           <image/>
         </svg>`,
        'data-is-svg="true" data-is-svg-mask="true"',
      ),
      photo('b.jpg', 'width:100px;height:100px', ''),
    ),
  )
  await settled(page, asked, 1)
  expect(asked).toHaveLength(1)
  // The view box is the box of the shape: x 5, y 6, width 70 and height 80 from the `rect`.
  await expect.poll(() => page.locator('mask svg').getAttribute('viewBox')).toBe('5 6 70 80')
  // Until now the second element had no picture to fill, so it requested nothing. The added child
  // makes it lay itself out again.
  await page.evaluate(`document.getElementById('b.jpg').append(new Image())`)
  await expect.poll(() => asked.length).toBe(2)
})

test('a picture can change on narrow screens, and can scroll slower than the page', async () => {
  const { page, asked, run } = await openElements()
  await run(({ show }) => {
    const info = {
      imageData: { uri: 'a.jpg', width: 2000, height: 1000, scrollEffect: 'parallax' },
      sourceSets: [{ mediaQuery: '(max-width: 600px)', displayMode: 'fit' }],
    }
    show(
      `<quv-image style="display:block;margin-top:400px;height:200px" data-image-info='${JSON.stringify(info)}'>
         <picture><source media="(max-width: 600px)"><img></picture>
       </quv-image>
       <div style="height:3000px"></div>`,
    )
  })
  await settled(page, asked, 1)
  expect(asked).toEqual([expect.stringContaining('w_1280,h_300,')])
  // In the matrix, `f` is the vertical shift in pixels. It is 0 without a transform.
  const shift = () => page.evaluate(`new DOMMatrix(getComputedStyle(document.querySelector('img')).transform).f`)
  // The box travels 1000 pixels while it crosses the screen: its own 200 and the screen's 800. It has 600 of them
  // ahead. The picture is 100 pixels higher than the box, so it is moved up by 60% of that.
  await expect.poll(shift).toBeCloseTo(-60)
  await page.evaluate('scrollTo(0, 300)')
  await expect.poll(shift).toBeCloseTo(-30)
  // It goes on from where it is now, also when something above it has grown.
  await page.evaluate(() => {
    document.querySelector('quv-image')!.insertAdjacentHTML('beforebegin', '<div style="height:200px"></div>')
    // The box now begins at 400 + 200 - 400 = 200 on the screen. With its own height it has 400 of
    // 1000 pixels ahead, so the shift is 40% of 100.
    scrollTo(0, 400)
  })
  await expect.poll(shift).toBeCloseTo(-40)
  await page.setViewportSize({ width: 500, height: 800 })
  // The `source` for narrow screens applies, with "fit": a picture of 2000 by 1000 in a box of 500
  // by 200 becomes 400 by 200.
  await expect.poll(() => asked.at(-1)).toContain('w_400,h_200,')
  // Here it fills its box, and stays.
  await expect.poll(shift).toBe(0)
  await page.setViewportSize({ width: 1280, height: 800 })
  await expect.poll(shift).toBeCloseTo(-40)
})

test('a background drops pictures that arrive too late, and loads only one picture after a resize', async () => {
  const { page, asked, run } = await openElements({}, { 'slow.jpg': 300 })
  await run(({ show, infoOf }) => {
    const info = infoOf('slow.jpg', { displayMode: 'tile' })
    show(`<quv-bg-image id="bg" style="display:block;height:200px" data-tiled-image-info="${info}"></quv-bg-image>`)
  })
  // Long enough for the slow request to start, but shorter than its delay of 300, so the data
  // changes while that picture is still on its way.
  await page.waitForTimeout(100)
  await page.evaluate(`bg.dataset.tiledImageInfo = bg.dataset.tiledImageInfo.replace('slow', 'quick')`)
  // The slow picture has arrived by now, after the quick one. If it weren't dropped, it would be
  // the background here.
  await page.waitForTimeout(600)
  expect(await run(({ styleOf }) => styleOf('bg'))).toMatch(/repeat.*url\("\/media\/quick\.jpg/)
  await page.evaluate(async () => {
    for (const width of [1100, 1000, 900]) {
      document.getElementById('bg')!.style.width = `${width}px`
      await new Promise(requestAnimationFrame)
    }
  })
  await page.waitForTimeout(600)
  // Shortens each path to its name and width, such as "quick w_900". The widths 1100 and 1000 are
  // missing because they didn't last 250 milliseconds.
  expect(asked.map(path => /^\w+|w_\d+/g[Symbol.match](path)!.join(' '))).toEqual([
    'slow w_1280',
    'quick w_1280',
    'quick w_900',
  ])
})

test('a fixed background covers its container and the screen', async () => {
  const { page, run } = await openElements()
  // No element has the id "none", so the layer itself stands in for the page. The width comes from
  // the box, and the height is the larger of 300 and the screen's 800.
  await run(({ show }) =>
    show(
      `<div id="box" style="margin-left:40px;width:1000px;height:300px">
         <quv-bg-media id="layer" style="position:fixed" data-container-id="box" data-page-id="none"></quv-bg-media>
       </div>`,
    ),
  )
  await expect.poll(() => run(({ styleOf }) => styleOf('layer'))).toContain('width: 1000px; height: 800px')
  // Neither the box nor the layer changes its size by itself here, so the layer must follow the
  // window.
  await page.setViewportSize({ width: 1280, height: 900 })
  await expect.poll(() => run(({ styleOf }) => styleOf('layer'))).toContain('height: 900px')
})

test('iframes load once their element is defined, and reports wait for the viewer', async () => {
  const { page, run } = await openElements()
  await run(({ show, infoOf }) =>
    show(
      `<quv-iframe data-src="x" data-is-tpa="true">
         <iframe name="comp-1" data-src="/blank?frame"></iframe>
       </quv-iframe>`,
      `<quv-iframe data-src="x">
         <iframe name="comp-2" data-src="javascript:parent.document.title=1"></iframe>
       </quv-iframe>`,
      // The viewer has to fill this one first.
      '<quv-iframe><iframe data-src="/blank?instance=${7.instance}"></iframe></quv-iframe>',
      `<quv-image style="display:block;width:300px;height:200px"
         data-image-info="${infoOf('a.jpg', { width: 250, height: 170 })}"><img></quv-image>`,
    ),
  )
  await settled(page)
  const addresses = () =>
    page.evaluate(`[...document.querySelectorAll('iframe')].map(frame => frame.getAttribute('src'))`)
  expect(await addresses()).toEqual([null, null, null])
  await run(({ defineFrames }) => defineFrames())
  // The second frame has a `javascript:` address and the third still has its placeholder, which is
  // plain text here, as single quotes insert nothing. Both stay without an address.
  await expect.poll(addresses).toEqual(['/blank?frame', null, null])
  // The picture is 250 wide but shown at 300, hence the first report. Of the frames, just the one
  // marked with `data-is-tpa` is reported.
  expect(await run(({ report }) => report())).toEqual([
    { eventId: 348, upscaleMethod: 'classic', targetWidth: 300 },
    { eventId: 642, compId: 'comp-1', pageId: 'home' },
  ])
})

test('a menu fits its buttons once all are there, and stays hidden while its container is hidden', async () => {
  const { page, run } = await openElements()
  const places = () => run(({ placesInMenu }) => placesInMenu('menu'))
  await run(({ show }) =>
    show(
      `<div id="box">
         <quv-dropdown-menu id="menu" style="display:block;width:250px;height:30px"></quv-dropdown-menu>
       </div>`,
    ),
  )
  // Lets a frame pass while the menu is still empty, so that it has to notice the buttons that are
  // added afterwards.
  await page.evaluate('new Promise(requestAnimationFrame)')
  await run(({ fillMenu }) => fillMenu('menu', [100, 120, 80, 60]))
  // The first three buttons need 300 pixels, but there are 250. The last one, 60 wide, takes the
  // place of those that don't fit: 100 + 60 fits, while 100 + 120 + 60 doesn't.
  await expect.poll(places).toEqual(['center 100', 'center 60'])
  await page.evaluate(`menu.style.width = '90px'`)
  await expect.poll(places).toEqual(['lonely 60'])
  // Menus can be measured while they come in.
  await page.evaluate(`Object.assign(menu.style, { width: '300px', transform: 'rotate(80deg) scale(.3)' })`)
  await expect.poll(places).toEqual(['center 100', 'center 120', 'center 80'])
  await page.evaluate(`box.style.visibility = 'hidden'`)
  // Read at once, without polling: the menu inherits its visibility, so it needs no new layout to
  // disappear with its container.
  expect(await places()).toEqual([])
})
