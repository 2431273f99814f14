// Checks open pictures on the example site, with pointer, keyboard and touch.
import { type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, siteOf, startHost } from '../../../dev-host'
import { openingPhoto } from '../../../dev-host/site/parts'
import { androidPhone, openLive, openPage, phone, safari, serve, shared, swipe } from '../../../tests/browser'

let host: Awaited<ReturnType<typeof startHost>>
beforeAll(async () => {
  const site = exampleSite()
  const items = site.pages['pots']!.data['document_data']!
  const photos = Object.values(items).filter(({ type, title }) => type === 'Image' && title)
  items['pot-photos'] = { id: 'pot-photos', type: 'ImageList', items: photos.map(({ id }) => `#${id}`) }
  // A gallery in a popup, on a free site.
  const { ask, shelf } = site.pages as Record<string, any>
  for (const list of ['components', 'mobileComponents'])
    ask.structure[list][0].components.push(shelf.structure[list].find(({ id }: { id: string }) => id === 'shelf-row'))
  for (const [name, map] of Object.entries<object>(shelf.data)) ask.data[name] = { ...map, ...ask.data[name] }
  host = await startHost({ site: { ...site, records: { ...site.records, renderFlags: { isQuvAdsAllowed: true } } } })
})
afterAll(() => host.close())

const photo = 'a[href*=lightbox]'
const placeOf = (page: Page) => page.evaluate(() => scrollY)
const isOpen = (page: Page) => page.locator('[role=dialog]').count()
async function close(page: Page): Promise<void> {
  await page.keyboard.press('Escape')
  await expect.poll(() => isOpen(page)).toBe(0)
  await page.waitForFunction('!location.search')
}

const visitPots = (options: BrowserContextOptions) => openLive(`${host.address}/pots`, options)
const visitSharedPots = shared(visitPots)
/** Shows the first photo. Who shares the page closes what he opens. */
async function openPots(options: BrowserContextOptions = {}, visit = visitSharedPots) {
  const page = await visit(options)
  // The links of galleries have this attribute.
  await page
    .locator(photo)
    .first()
    .evaluate(link => {
      link.setAttribute('data-page-item-context', 'galleryId:pot-photos')
      link.scrollIntoView()
    })
  return page
}

test('a click opens a photo; keys and buttons lead on, and Back closes it where it was opened', async () => {
  const page = await openPots()
  const [before, place] = [page.url(), await placeOf(page)]
  await page.locator(photo).first().click()
  const title = page.locator('[role=dialog] h3')
  await expect.poll(() => title.textContent()).toBe('Bowls and plates')
  // The page behind the dialog keeps its scroll position.
  expect([place > 50, await placeOf(page)]).toEqual([true, place])
  // Nor do screen readers find what is on it.
  const isResting = () =>
    page
      .locator(photo)
      .first()
      .evaluate(link => link.closest('[inert]') !== null)
  expect(await isResting()).toBe(true)
  const first = page.url()
  expect(first).toContain('lightbox=')
  await page.keyboard.press('ArrowRight')
  await expect.poll(() => title.textContent()).toBe('Cups and jugs')
  expect(page.url()).not.toBe(first)
  const focused = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'))
  // Screen readers say which picture has come.
  await expect.poll(focused).toBe('Cups and jugs')
  // The focus stays inside the dialog.
  const names: unknown[] = []
  for (let step = 0; step < 4; step++) {
    await page.keyboard.press('Tab')
    names.push(await focused())
  }
  expect(names).toEqual(['close', 'next', 'previous', 'close'])
  await expect
    .poll(async () => {
      await page.getByRole('button', { name: 'previous' }).press('Enter')
      return title.textContent()
    })
    .toBe('Bowls and plates')
  await page.goBack()
  await expect.poll(() => isOpen(page)).toBe(0)
  expect(page.url()).toBe(before)
  expect(await isResting()).toBe(false)
  expect(await page.evaluate(selector => document.activeElement === document.querySelector(selector), photo)).toBe(true)

  // Closing the dialog also goes back in the history, so that the page isn't in it twice.
  await page.locator(photo).first().click()
  await expect.poll(() => isOpen(page)).toBe(1)
  await page.keyboard.press('Escape')
  await expect.poll(() => page.url()).toBe(before)
  await page.goForward()
  await expect.poll(() => isOpen(page)).toBe(1)
  await close(page)
})

test('on desktops the next picture is there before its turn, though its texts leave it more room', async () => {
  const page = await openLive(`${host.address}/shelf`)
  const asked: string[] = []
  page.on('request', request => request.resourceType() === 'image' && asked.push(request.url()))
  await page.locator('#shelf-row a[href*=lightbox]').first().click()
  await expect.poll(() => asked.filter(address => address.includes('bowls'))).toHaveLength(1)
  const [next] = asked.filter(address => address.includes('bowls'))
  await page.keyboard.press('ArrowRight')
  await expect.poll(() => page.locator('[role=dialog] img').getAttribute('src')).toBe(next)
  await expect.poll(() => asked.filter(address => address.includes('cups'))).toHaveLength(1)
  expect(asked.filter(address => address.includes('bowls'))).toEqual([next])
})

test('on desktops a photo can be saved from anywhere on it, and a click on its left leads back', async () => {
  const page = await openPots()
  await page.locator(photo).nth(1).click()
  const title = page.locator('[role=dialog] h3')
  await expect.poll(() => title.textContent()).toBe('Cups and jugs')
  const picture = page.locator('[role=dialog] img')
  const { width, height } = (await picture.boundingBox())!
  const places = [10, width / 2, width - 10].map(x => ({ x, y: height / 2 }))
  // Something above the picture would take the click, and its menu couldn't save the picture.
  for (const position of places) await picture.click({ button: 'right', position, timeout: 5000 })
  await picture.click({ position: places[0]! })
  await expect.poll(() => title.textContent()).toBe('Bowls and plates')
  await picture.click({ position: places[2]! })
  await expect.poll(() => title.textContent()).toBe('Cups and jugs')
  // In a low window, it is narrower than its texts, and a click beside it leads on, too.
  await page.setViewportSize({ width: 1280, height: 400 })
  await expect.poll(async () => (await picture.boundingBox())!.width).toBeLessThan(450)
  const beside = (await picture.boundingBox())!
  await page.mouse.click(beside.x + beside.width + 10, beside.y + 20)
  await expect.poll(() => title.textContent()).toBe('Vases')
  await page.setViewportSize({ width: 1280, height: 800 })
  await close(page)
})

test('with a scroll bar, too, the page below an open photo stays as wide as it was', async () => {
  const page = await openLive(`${host.address}/pots`, { hasScrollBars: true })
  const width = () => page.evaluate(() => document.body.clientWidth)
  const before = await width()
  expect(before).toBeLessThan(1280)
  // Where the address opens the photo, the mode that hides the bar can come first.
  const hold = (isHeld: boolean) =>
    page.evaluate(isHeld => {
      const { feskInstance: site } = window as any
      site.$call(isHeld ? 'enterFullScreenMode' : 'exitFullScreenMode')
      site.$call('setSiteScrollingBlocked', document.body, isHeld)
    }, isHeld)
  await hold(true)
  expect(await width()).toBe(before)
  await hold(false)
  await page.locator(photo).first().click()
  await page.locator('[role=dialog] img').waitFor()
  expect(await width()).toBe(before)
  // The bar's room is as dark as the layer around the photo.
  const color = () => page.evaluate(() => getComputedStyle(document.documentElement).backgroundColor)
  await expect.poll(color).toBe('rgb(25, 25, 24)')
  // So it is beside a popup that has a bar of its own, since it is higher than the window.
  await close(page)
  await page.setViewportSize({ width: 1280, height: 400 })
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'workshop' })`)
  await page.getByText('See the next evenings').click()
  await expect.poll(color).toBe('rgb(84, 95, 97)')
  // A page that needs no scroll bar gets none.
  await page.setViewportSize({ width: 1280, height: 4000 })
  await page.goto(`${host.address}/pots`)
  await page.waitForFunction('window.APP_LOADED')
  await page.locator(photo).first().click()
  await page.locator('[role=dialog] img').waitFor()
  expect(await width()).toBe(1280)
})

test('an address opens the photo that it names, and Escape leads to the page', async () => {
  const address = await (await openPots()).locator(photo).nth(1).getAttribute('href')
  const page = await openPage()
  await page.goto(address!)
  await expect.poll(() => page.locator('[role=dialog] h3').textContent()).toBe('Cups and jugs')
  // While the page still starts, a key may come too early.
  await expect
    .poll(async () => {
      await page.keyboard.press('Escape')
      return isOpen(page)
    })
    .toBe(0)
  expect(page.url()).toBe(`${host.address}/pots`)
})

test('who came by the address of a picture far down finds its gallery when he closes it', async () => {
  const { structure, data } = exampleSite().pages['shelf']!
  const { dataQuery } = structure.components!.find(({ id }) => id === 'shelf-pages')!
  const { items } = data['document_data']![dataQuery!.slice(1)] as unknown as { items: string[] }
  for (const options of [{}, phone]) {
    const page = await openLive(`${host.address}/shelf?lightbox=${items[0]!.slice(1)}`, {
      ...options,
      viewport: { width: options === phone ? 390 : 1280, height: 500 },
    })
    await expect.poll(() => isOpen(page)).toBe(1)
    await page.keyboard.press('Escape')
    await expect.poll(() => isOpen(page)).toBe(0)
    const top = () => page.locator('#shelf-pages').evaluate(gallery => Math.round(gallery.getBoundingClientRect().top))
    await expect.poll(top).toBeLessThan(200)
    expect(await top()).toBeGreaterThan(-200)
  }
})

test('on phones the whole photo is shown; it follows the finger, and the next one comes', async () => {
  const page = await openPots(phone)
  const place = await placeOf(page)
  expect(place).toBeGreaterThan(50)
  await page.locator(photo).first().tap()
  const shown = page.locator('[role=dialog] [id$=stage_CENTERtitle]')
  await expect.poll(() => shown.textContent()).toBe('Bowls and plates')
  const picture = page.locator('[role=dialog] [id$=stage_CENTERhirRes]')
  const { x, y, width, height } = (await picture.boundingBox())!
  // A long press saves it, unless something lies above it.
  const pressed = (at: number[]) => document.elementFromPoint(at[0]!, at[1]!)?.id
  expect(await page.evaluate(pressed, [x + width / 2, y + height / 2])).toMatch(/hirRes$/)
  expect([x, x + width].map(side => Math.abs(Math.round(side)))).toEqual([0, await page.evaluate(() => innerWidth)])
  const devtools = await page.context().newCDPSession(page)
  await swipe(page, 300, 300, 260, 200, 140)
  await expect.poll(() => shown.textContent()).toBe('Cups and jugs')
  // Swipes from the edge of the screen belong to the browser.
  await swipe(page, 300, 10, 100, 300)
  expect(await shown.textContent()).toBe('Cups and jugs')

  // Screen readers take the swipes for themselves.
  await page.getByRole('button', { name: 'previous' }).evaluate((button: HTMLElement) => button.click())
  await expect.poll(() => shown.textContent()).toBe('Bowls and plates')
  await page.getByRole('button', { name: 'next' }).evaluate((button: HTMLElement) => button.click())
  await expect.poll(() => shown.textContent()).toBe('Cups and jugs')

  // Once it is enlarged, by whatever gesture, the finger moves the photo and not the stage.
  const close = page.getByRole('button', { name: 'close' })
  const scale = await page.evaluate(() => visualViewport!.scale)
  await devtools.send('Emulation.setPageScaleFactor', { pageScaleFactor: 2 * scale })
  await close.waitFor({ state: 'hidden' })
  await swipe(page, 300, 300, 260, 200, 140)
  await devtools.send('Emulation.setPageScaleFactor', { pageScaleFactor: scale })
  await close.waitFor()
  expect(await shown.textContent()).toBe('Cups and jugs')
  await close.tap()
  await expect.poll(() => isOpen(page)).toBe(0)
  expect(await placeOf(page)).toBe(place)
})

test('on tablets the photo is as wide as the window, and a tap hides the buttons', async () => {
  // On a page with galleries, the dialog would find their props.
  const site = siteOf([openingPhoto('jug.jpg', 'A jug', [0, 0, 480, 320], [20, 0, 280, 200], 'The jug', 'Two litres.')])
  const own = await serve({ site })
  const page = await openPage({
    ...phone,
    viewport: { width: 820, height: 1180 },
    userAgent: safari('iPad; CPU OS 17_0'),
  })
  await page.goto(own.address)
  await page.waitForFunction('window.APP_LOADED')
  await page.locator(photo).tap()
  const picture = page.locator('[role=dialog] img')
  await expect.poll(() => picture.evaluate(picture => picture.getBoundingClientRect().left)).toBe(0)
  await picture.tap()
  await page.locator('[role=dialog][data-state~=hideButtons]').waitFor()
})

test('a double tap shows the place under the finger close up, and another one the whole photo', async () => {
  const page = await openPots(phone)
  await page.locator(photo).first().tap()
  const picture = page.locator('[role=dialog] [id$=stage_CENTERhirRes]')
  await picture.waitFor()
  const finger = { x: 100, y: 380 }
  /** The photo's width, and the finger's position in it in percent. A low photo stays vertically centred. */
  const view = async (): Promise<number[]> => {
    const { x, width } = (await picture.boundingBox())!
    return [width, (100 * (finger.x - x)) / width].map(Math.round)
  }
  const doubleTap = async (): Promise<void> => {
    const devtools = await page.context().newCDPSession(page)
    const start = Date.now() / 1000
    for (const at of [0, 1, 2, 3]) {
      const isUp = at % 2 > 0
      await devtools.send('Input.dispatchTouchEvent', {
        type: isUp ? 'touchEnd' : 'touchStart',
        touchPoints: isUp ? [] : [finger],
        timestamp: start + at * 0.04,
      })
    }
  }
  const [width, place] = await view()
  await doubleTap()
  await expect.poll(view).toEqual([width! * 2.5, place])
  await doubleTap()
  await expect.poll(view).toEqual([width, place])
  expect(await page.locator('[role=dialog] [id$=stage_CENTERtitle]').isVisible()).toBe(true)

  // Whoever turns the phone still sees the place that was in the middle.
  const middle = () =>
    picture.evaluate(element => {
      const { x, y, width, height } = element.getBoundingClientRect()
      return [(innerWidth / 2 - x) / width, (innerHeight / 2 - y) / height].map(part => Math.round(part * 20) / 20)
    })
  await doubleTap()
  await expect.poll(view).toEqual([width! * 2.5, place])
  const before = await middle()
  await page.setViewportSize({ width: 800, height: 390 })
  await page.waitForFunction('innerWidth > innerHeight')
  await expect.poll(middle).toEqual(before)
  await page.setViewportSize(phone.viewport!)
  await close(page)
})

test('a picture that came in another language while it was open closes onto the page in that language', async () => {
  const page = await openPots({}, visitPots)
  await page.locator(photo).first().click()
  await page.locator('[role=dialog]').waitFor()
  await page.evaluate(`feskInstance.$call('navigateToLanguage', 'pt')`)
  await expect.poll(() => page.url()).toContain('lang=pt')
  await page.keyboard.press('Escape')
  await expect.poll(() => isOpen(page)).toBe(0)
  expect(page.url()).toBe(`${host.address}/pots?lang=pt`)
})

test.each([
  ['phones', phone],
  ['desktops', {}],
])('on %s a picture of a popup opens above it and above the banner, and can be closed', async (_, device) => {
  const page = await openPage(device)
  await page.goto(`${host.address}/ask`)
  await page.locator('#shelf-row [id$=displayer0link]').click()
  const close = page.getByRole('button', { name: 'close', exact: true })
  await close.waitFor()
  const { x, y, width, height } = (await close.boundingBox())!
  await page.mouse.click(x + width / 2, y + height / 2)
  await close.waitFor({ state: 'detached' })
  expect(await page.locator('#POPUPS_ROOT').isVisible()).toBe(true)
})

test('on Android, Back closes a popup’s picture, the popup, and a menu, but no picture with an address', async () => {
  const page = await openPage(androidPhone)
  // Browsers treat Escape like Android's Back where the page doesn't hear the key.
  await page.addInitScript(() => addEventListener('keydown', event => event.stopImmediatePropagation(), true))
  const goBack = () => page.keyboard.press('Escape')
  await page.goto(`${host.address}/ask`)
  const [popup, picture] = [page.locator('#POPUPS_ROOT'), page.locator('#imageZoomComp')]
  await page.locator('#shelf-row [id$=displayer0link]').click()
  await picture.waitFor()
  await goBack()
  await picture.waitFor({ state: 'detached' })
  expect(await popup.isVisible()).toBe(true)
  await goBack()
  await popup.waitFor({ state: 'detached' })

  const menu = page.locator('#menu')
  await page.locator('#menu-button').tap()
  await expect.poll(() => menu.getAttribute('data-is-open')).toBe('true')
  await goBack()
  await expect.poll(() => menu.getAttribute('data-is-open')).toBe('false')

  await page.goto(`${host.address}/pots`)
  await page.locator(photo).first().click()
  await picture.waitFor()
  await goBack()
  expect(await picture.isVisible()).toBe(true)
})
