// Checks the example site as visitors get it.
import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, type Host, siteOf, startHost, text, words } from '../dev-host'
import { frameParts } from '../dev-host/site/master'
import { openLive, openPage, phone, safari, serve, shared, touchByPen } from './browser'

let host: Host
/** The frame of the example site, and hardly more. */
let frame: Host
beforeAll(async () => {
  host = await startHost()
  frame = await startHost({ site: siteOf({ home: [], pots: [], workshop: [] }, frameParts()) })
})
afterAll(() => Promise.all([host.close(), frame.close()]))

const laptop = { hasTouch: true, userAgent: 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/120.0.0.0 Safari/537.36' }
const tablet = { hasTouch: true, userAgent: safari('iPad; CPU OS 17_0') }

async function visit(path: string, options: BrowserContextOptions = {}) {
  const page = await openPage(options)
  const pictures: string[] = []
  page.on('request', request => void (request.url().includes('/media/') && pictures.push(request.url())))
  await page.goto(host.address + path)
  await page.waitForFunction('window.APP_LOADED')
  return { page, pictures }
}
const open = shared(async (path: string) => (await visit(path)).page)
const idOf = (path: string): string => path.slice(1) || 'home'
/**
 * For tests that put back what they change. Each begins at the top of this page of the site, with the pointer and the
 * focus nowhere.
 */
async function sharedVisit(path: string): Promise<Page> {
  const page = await open(path)
  const { pathname } = new URL(page.url())
  if (pathname !== path) {
    await page.evaluate(pageId => window.feskInstance.$call('navigateTo', { pageId } as never), idOf(path))
    await page.locator(`#${idOf(pathname)}`).waitFor({ state: 'hidden' })
  }
  await page.mouse.move(10, 500)
  await page.evaluate(() => {
    ;(document.activeElement as HTMLElement).blur()
    getSelection()!.removeAllRanges()
    scrollTo({ top: 0, behavior: 'instant' })
  })
  return page
}

test.each([
  ['/', {}],
  ['/pots', {}],
  ['/workshop', {}],
  ['/glazes', {}],
  ['/wheel', {}],
  ['/learn/four-cups', {}],
  ['/', phone],
  ['/pots', phone],
  ['/workshop', phone],
  ['/glazes', phone],
])('%s stands, with the pictures near the window and no others (%#)', async (path, options) => {
  const { page, pictures } = await visit(path, options)
  const look = () =>
    page.evaluate(() => {
      const photos = [...document.querySelectorAll('#SITE_CONTAINER img')].map(picture => {
        // A background that stays in place in the window is cut by what is around it, and comes before that does.
        const layer = picture.closest('quv-bg-media')
        const { top, bottom, width } = (layer ?? picture).parentElement!.getBoundingClientRect()
        const { naturalWidth, src } = picture as HTMLImageElement
        const isSharp = Math.abs(naturalWidth - width * devicePixelRatio) <= 2
        return { top, bottom, src, isSharp, mayWait: !layer }
      })
      const missing = photos.filter(({ top, bottom, isSharp }) => bottom > 0 && top < innerHeight && !isSharp)
      // Pictures load when they are less than half a window away.
      const needless = photos.filter(({ top, src, mayWait }) => top > innerHeight * 1.5 && src && mayWait)
      return { missing, needless, isWider: document.documentElement.scrollWidth > innerWidth }
    })
  await expect.poll(look).toEqual({ missing: [], needless: [], isWider: false })
  expect(pictures).toHaveLength(new Set(pictures).size)
})

test('the menu opens by pointer and by keyboard, and says so', async () => {
  const page = await sharedVisit('/')
  const list = page.getByRole('navigation', { name: 'Site' }).getByText('Cups and jugs')
  await page.hover('text=Pots')
  await list.waitFor()
  await page.mouse.move(10, 500)
  await list.waitFor({ state: 'detached' })

  const pots = page.getByRole('link', { name: 'Pots', exact: true })
  await pots.focus()
  await list.waitFor()
  expect([await pots.getAttribute('aria-haspopup'), await pots.getAttribute('aria-expanded')]).toEqual(['true', 'true'])
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('Cups and jugs')
  await page.keyboard.press('Escape')
  await list.waitFor({ state: 'detached' })
})

test('the list of what has no room opens by key again', async () => {
  const page = await sharedVisit('/')
  const size = (width: string) =>
    page.locator('quv-dropdown-menu').evaluate((menu, width) => {
      const { width: before } = menu.style
      menu.style.width = width
      return before
    }, width)
  const before = await size('180px')
  const more = page.getByRole('button', { name: 'More' })
  const list = page.getByRole('link', { name: 'Cups and jugs' })
  await more.focus()
  await list.waitFor()
  await page.keyboard.press('Escape')
  await list.waitFor({ state: 'detached' })
  await page.keyboard.press('Enter')
  await list.waitFor()
  await size(before)
  await more.waitFor({ state: 'hidden' })
})

test.each([
  ['tablet', 'finger', tablet, undefined],
  ['laptop', 'finger', laptop, undefined],
  ['tablet', 'pen', tablet, touchByPen],
])('on a %s a %s opens the list first and follows the link then', async (_, __, device, prepare) => {
  const page = await openPage(device)
  await prepare?.(page)
  await page.goto(frame.address)
  await page.waitForFunction('window.APP_LOADED')
  await page.tap('text=Pots')
  await page.getByRole('navigation', { name: 'Site' }).getByText('Cups and jugs').waitFor()
  expect(new URL(page.url()).pathname).toBe('/')
  await page.tap('text=Pots')
  await page.waitForURL('**/pots')
})

test('after a swipe that began on the menu the keyboard still opens its list', async () => {
  const page = await openLive(frame.address, laptop)
  const pots = page.getByRole('link', { name: 'Pots', exact: true })
  const { x, y } = (await pots.boundingBox())!
  const devtools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...ys: number[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: ys.map(y => ({ x: x + 5, y })) })
  await touch('touchStart', y + 8)
  for (const way of [20, 40, 60]) await touch('touchMove', y + 8 - way)
  await touch('touchEnd')
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(0)
  await pots.focus()
  await page.getByRole('navigation', { name: 'Site' }).getByText('Cups and jugs').waitFor()
})

test('on phones the pages wait in a drawer, and the page behind it rests', async () => {
  const page = await openLive(frame.address, phone)
  const button = page.locator('#menu-button')
  const entry = page.getByRole('dialog').getByRole('link', { name: 'Workshop' })
  await button.tap()
  await entry.waitFor()
  expect(await page.evaluate(() => document.getElementById('SITE_HEADER')!.inert)).toBe(true)
  await page.keyboard.press('Escape')
  await expect.poll(() => entry.isVisible()).toBe(false)
  const after = await page.evaluate(() => [document.activeElement?.id, document.getElementById('SITE_HEADER')!.inert])
  expect(after).toEqual(['menu-button', false])
  // Sooner, the browser would count the second half of a double tap.
  await page.waitForTimeout(500)
  await button.tap()
  await entry.tap()
  await page.waitForURL('**/workshop')
  await expect.poll(() => entry.isVisible()).toBe(false)
})

test('a long drawer begins at its top each time', async () => {
  const page = await openLive(frame.address, { ...phone, viewport: { width: 390, height: 200 } })
  const drawer = page.locator('#menucontainer')
  await page.locator('#menu-button').tap()
  await page.getByRole('dialog').waitFor()
  await drawer.evaluate(box => box.scrollTo(0, 60))
  expect(await drawer.evaluate(box => box.scrollTop)).toBe(60)
  await page.keyboard.press('Escape')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.locator('#menu-button').tap()
  await page.getByRole('dialog').waitFor()
  expect(await drawer.evaluate(box => box.scrollTop)).toBe(0)
})

test('a drawer comes from its own edge, and the button of an Arabic entry is on the left', async () => {
  const site = siteOf({ home: [], pots: [] }, frameParts())
  const { structure, data } = site.pages['masterPage']!
  const edge = { px: 0 }
  structure.mobileComponents!.find(({ id }) => id === 'menu')!.layout!.docked = { top: edge, left: edge, bottom: edge }
  Object.values(data['document_data']!).find(({ label }) => label === 'Pots')!['label'] = 'الأواني'
  const other = await serve({ site })
  const page = await openLive(other.address, phone)
  const box = async (selector: string) => (await page.locator(selector).boundingBox())!
  const drawer = await box('#menucontainer')
  expect(drawer.x).toBe(-drawer.width)
  await page.locator('#menu-button').tap()
  await expect.poll(async () => (await box('#menucontainer')).x).toBe(0)
  expect((await box('#menu li:has-text("الأواني") > button')).x).toBe((await box('#menu li:has-text("الأواني")')).x)
})

test('a menu of buttons is a list to choose from on phones', async () => {
  const site = exampleSite()
  const { children = [], mobileComponents = [] } = site.pages['masterPage']!.structure
  const [header, phoneHeader] = [children, mobileComponents].map(all => all.find(({ id }) => id === 'SITE_HEADER')!)
  phoneHeader!.components!.push(header!.components!.find(({ id }) => id === 'site-menu')!)
  const other = await serve({ site })
  const page = await openLive(other.address, phone)
  // The arrow is hidden from screen readers.
  expect(await page.getByRole('navigation').getByRole('img').count()).toBe(0)
  await page.getByRole('combobox', { name: 'Site' }).selectOption('Workshop')
  await page.waitForURL('**/workshop')
  await page.goto(`${other.address}/members/ana?lang=pt`)
  await expect
    .poll(() => page.getByRole('combobox', { name: 'Site' }).evaluate((list: any) => list.selectedOptions[0].text))
    .toBe('Escolha uma página')
})

test('who follows a link to a place on the page by keyboard goes on from there', async () => {
  const page = await sharedVisit('/')
  const focused = () => page.evaluate(() => document.activeElement?.textContent)
  const goesTo = async (anchor: string) => {
    await page.evaluate(id => window.feskInstance.$call('scrollToAnchor', id), anchor)
    await expect.poll(() => page.evaluate(() => document.activeElement?.id)).toBe(anchor)
    await page.keyboard.press('Tab')
  }
  await goesTo('visit')
  expect(await focused()).toBe('Try the wheel yourself')
  // A strip normally can't be focused. It only gets a tabindex until it loses the focus.
  await goesTo('home-8')
  expect(await focused()).toBe('How we work')
  expect(await page.getAttribute('#home-8', 'tabindex')).toBeNull()
})

test('after Back the focus is on the link that was followed', async () => {
  const page = await sharedVisit('/')
  await page.click('text=See the pots')
  await page.waitForURL('**/pots')
  await page.getByRole('link', { name: 'shop@' }).focus()
  await page.goBack()
  await expect.poll(() => page.evaluate(() => document.activeElement?.id)).toBe('home-4link')
  await page.keyboard.press('Tab')
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('Come and visit')
})

test.each([
  ['a click', false],
  ['a key', true],
])('on a page that was loaded since, Back shows the focus on a link followed by %s: %s', async (way, isSeen) => {
  const { page } = await visit('/')
  if (way === 'a click') await page.click('text=See the pots')
  else await page.locator('#home-4link').press('Enter')
  await page.waitForURL('**/pots')
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')
  await page.goBack()
  await expect.poll(() => page.evaluate(() => document.activeElement?.id)).toBe('home-4link')
  expect(await page.evaluate(() => document.activeElement!.matches(':focus-visible'))).toBe(isSeen)
})

test('a click beside the links and then a key draw no ring around the whole page', async () => {
  const page = await sharedVisit('/')
  await page.mouse.click(400, 720)
  await page.keyboard.press('ArrowDown')
  expect(
    await page.evaluate(() => [
      document.activeElement!.localName,
      getComputedStyle(document.activeElement!).outlineStyle,
    ]),
  ).toEqual(['main', 'none'])
})

test('a popup opens and closes by keyboard, and the page waits behind it', async () => {
  const page = await sharedVisit('/workshop')
  const button = page.getByRole('button', { name: 'See the next evenings' })
  const dialog = page.getByRole('dialog', { name: 'The next evenings at the wheel' })
  await button.focus()
  const place = () => page.evaluate(() => [scrollY, location.pathname, history.length])
  const before = await place()
  await page.keyboard.press('Enter')
  await dialog.waitFor()

  const stops = []
  for (const key of ['Tab', 'Tab', 'Tab', 'Tab', 'Shift+Tab']) {
    await page.keyboard.press(key)
    stops.push(await page.evaluate(() => document.activeElement!.textContent))
  }
  expect(stops).toEqual(['Choose a seat', 'Ask for a place', 'Close', 'Choose a seat', 'Close'])
  await page.mouse.move(20, 20)
  await page.mouse.wheel(0, 500)
  await page.evaluate(() => document.querySelector<HTMLElement>('#site-menu a')!.focus())
  expect(await dialog.evaluate(element => element.contains(document.activeElement))).toBe(true)

  await page.keyboard.press('Escape')
  await dialog.waitFor({ state: 'detached' })
  expect(await button.evaluate(element => element === document.activeElement)).toBe(true)
  expect(await place()).toEqual(before)
})

test.each(['its button', 'a click beside it', '"back"'])('%s closes a popup', async way => {
  const page = await sharedVisit('/')
  await page.click('text=Workshop')
  await page.getByText('See the next evenings').click()
  const dialog = page.getByRole('dialog')
  await dialog.waitFor()
  if (way === 'its button') await dialog.getByText('Close').click()
  else if (way === '"back"') await page.goBack()
  else await page.mouse.click(20, 400)
  await dialog.waitFor({ state: 'detached' })
  expect(new URL(page.url()).pathname).toBe(way === '"back"' ? '/' : '/workshop')
})

test('all of a popup can be reached in a window that is lower', async () => {
  const page = await sharedVisit('/workshop')
  await page.setViewportSize({ width: 1280, height: 300 })
  await page.getByText('See the next evenings').click()
  await page.getByRole('dialog').waitFor()
  await page.mouse.move(20, 20)
  await page.mouse.wheel(0, 500)
  await expect
    .poll(() => page.getByText('Ask for a place').evaluate(button => button.getBoundingClientRect().bottom))
    .toBeLessThan(300)
  await page.keyboard.press('Escape')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.setViewportSize({ width: 1280, height: 800 })
})

test('what site code changes shows on the page', async () => {
  const { address } = await serve({ site: siteOf([text(words('bodyM', 'Open'), [0, 20, 200, 30])]) })
  const page = await openLive(address)
  const id = await page.evaluate(() => {
    const { feskInstance } = window
    const { id } = Object.values(feskInstance.structure).find(
      node => node.componentType === 'wysiwyg.viewer.components.WRichText',
    )!
    feskInstance.pushRuntimeEvent('document_data', id, { text: '<p>Closed on Monday</p>' })
    return id
  })
  await page.locator(`#${id}`, { hasText: 'Closed on Monday' }).waitFor()
})

test('what the frame shows on some pages only comes and goes with them', async () => {
  const page = await sharedVisit('/')
  const offer = page.getByText('Buy five')
  expect(await offer.count()).toBe(0)
  await page.click('text=Pots')
  await offer.waitFor()
  await page.click('text=Workshop')
  await offer.waitFor({ state: 'detached' })
})

test('a page with one text loads no code of what it lacks', async () => {
  const site = siteOf([text(words('bodyM', 'A text'), [0, 20, 400, 60])], { transition: 'none' })
  // Grids have more code, and so have pages whose address asks for anchors.
  site.records = { ...site.records, renderFlags: { layoutMechanism: 'anchors' } }
  const { address } = await serve({ site, rendersPages: true })
  const page = await openPage()
  const files: string[] = []
  page.on('request', request => void files.push(/-(\w+)\.js$/.exec(request.url())?.[1] ?? ''))
  await page.goto(address)
  // The last of all.
  await expect.poll(() => files).toContain('laterReports')
  const own = 'main viewer adoption notices answers common services shared firstReports laterReports'.split(' ')
  expect(files.filter(name => name && !own.includes(name))).toEqual([])
})

test('a page printed at its top has all its pictures and backgrounds', async () => {
  const { page } = await visit('/')
  const missing = () =>
    page.evaluate(
      () =>
        [...document.querySelectorAll<HTMLImageElement>('main img')].filter(({ naturalWidth }) => !naturalWidth).length,
    )
  expect(await missing()).toBeGreaterThan(0)
  await page.pdf()
  expect(await missing()).toBe(0)
})

test('the tab and the tags for search engines follow the visitor', async () => {
  const { page } = await visit('/')
  const read = () =>
    page.evaluate(() => {
      const all = (selector: string) =>
        [...document.head.querySelectorAll(selector)].map(
          tag => tag.getAttribute('content') ?? tag.getAttribute('href') ?? tag.textContent,
        )
      const facts = all('script[type="application/ld+json"]').map(text => JSON.parse(text!)['@type'])
      return {
        title: document.title,
        description: all('[name=description]'),
        canonical: all('[rel=canonical]'),
        shared: all('[property="og:title"]'),
        facts,
      }
    })
  const home = {
    title: 'Salvenna Pottery: stoneware from the hill above the bay',
    description: ['Stoneware for every day, made on the hill above the bay.'],
    canonical: [host.address],
    shared: ['Salvenna Pottery: stoneware from the hill above the bay'],
    facts: [],
  }
  await expect.poll(read).toEqual(home)
  const titled = (start: string) => page.waitForFunction(start => document.title.startsWith(start), start)
  await page.click('text=Workshop')
  await titled('Workshop')
  expect(await read()).toEqual({
    title: 'Workshop | Salvenna Pottery',
    description: ['From the clay pit to the kiln in five weeks, and evenings at the wheel.'],
    canonical: [`${host.address}/workshop`],
    shared: ['Workshop | Salvenna Pottery'],
    facts: ['Course'],
  })
  await page.goBack()
  await titled('Salvenna')
  await expect.poll(read).toEqual(home)
  expect(await page.evaluate(() => document.querySelectorAll('meta[name=viewport], link[rel=icon]').length)).toBe(2)
})

test('a page that came without tags gets them', async () => {
  const page = await openPage()
  await page.route('**/pots', async route => {
    const response = await route.fetch()
    const body = (await response.text()).replace(/<title>[^]*?<link rel="icon"/, '<link rel="icon"')
    await route.fulfill({ response, body })
  })
  await page.goto(`${host.address}/pots`)
  await page.waitForFunction(() => document.title === 'Pots | Salvenna Pottery')
  expect(await page.getAttribute('link[rel=canonical]', 'href')).toBe(`${host.address}/pots`)
})

test('site code may name the first page before anybody has left it', async () => {
  const { page } = await visit('/pots')
  await page.evaluate(`feskInstance.$call('setRunTimePageTitle', { value: 'Sale <today>', source: 'LANTRY' })`)
  await page.waitForFunction(() => document.title === 'Sale <today>')
  expect(await page.getAttribute('meta[property="og:title"]', 'content')).toBe('Sale <today>')
})

test("the document hears all clicks, those on the site's own links too", async () => {
  const { page } = await visit('/pots')
  await page.evaluate(() => {
    const clicks: string[] = []
    Object.assign(window, { clicks })
    document.addEventListener('click', ({ target }) => clicks.push((target as Element).closest('[id]')!.id))
  })
  await page.locator('a[href*=lightbox]').first().click()
  await page.getByRole('button', { name: 'close' }).click()
  await page.locator('[role=dialog]').waitFor({ state: 'detached' })
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await page.waitForFunction('location.pathname === "/workshop"')
  expect(await page.evaluate('clicks.length')).toBe(3)
})
