/*
 * Uses the list menus in a browser as visitors do: with a mouse, fingers, keys and clicks from
 * scripts. A test takes a site from the dev host, changes its structure and data in memory so that
 * a component becomes a vertical or tiny menu, and only then serves and opens it. The checks read
 * positions, focus and addresses from the page instead of calling the layouters. Hosts started by
 * serveAll stay up until the end, because one page may serve several tests.
 */
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { anchor, exampleSite, type Host, type Site, siteOf, startHost, text } from '../../../dev-host'
import { openLive, openPage, type PageOptions, phone, serve, shared } from '../../../tests/browser'
import { layers } from '../../helpers/look/layers'
import { TINY, VERTICAL } from './types'

const hosts: Host[] = []
// The list is read when the tests are over, so hosts started late are closed too, and the returned
// promise makes the runner wait for them.
afterAll(() => Promise.all(hosts.map(host => host.close())))
/** Serves a site to all tests of this file. */
async function serveAll(site: Site, rendersPages = false): Promise<Host> {
  const host = await startHost({ site, rendersPages })
  hosts.push(host)
  return host
}

/** The example with its menus, but without what stands on two of its pages. So they open sooner. */
function siteWithMenu(): Site {
  const site = exampleSite()
  for (const id of ['home', 'workshop']) {
    Object.assign(site.pages[id]!.structure, { components: [], mobileComponents: [] })
  }
  return site
}

/** Opens a page whose header has a vertical menu at its right edge. */
async function openMenu(options: PageOptions, { y = 28, hasHeading = false } = {}): Promise<Page> {
  const site = siteWithMenu()
  const entries = Object.values(site.pages['masterPage']!.data['document_data']!)
  if (hasHeading) delete entries.find(({ label }) => label === 'Pots')!['link']
  const header = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  const menu = header.components!.find(({ id }) => id === 'site-menu')!
  // The right edge lies at 800 + 180 = 980, which leaves little room beside it in a window of 1000
  // pixels. Layout fields not named here keep their values.
  Object.assign(menu, { componentType: VERTICAL, layout: { ...menu.layout!, x: 800, y, width: 180, height: 160 } })
  const style = site.pages['masterPage']!.data['theme_data']![menu.styleId!]!
  style['skin'] = menu.skin = 'wysiwyg.common.components.verticalmenu.viewer.skins.VerticalMenuTextSkin'
  const host = await serveAll(site)
  // Starts on a page other than Pots, so that following the link of that entry shows in the
  // address.
  return openLive(`${host.address}/workshop`, options)
}
const sharedMenu = shared(openMenu)

test.each([
  [1600, 'right'],
  [1000, 'left'],
])('in a window of %i pixels, the lists of a menu at the right edge open to the %s', async (width, side) => {
  const page = await sharedMenu({})
  // The window changes after the page has loaded, so the lists must turn by a new layout.
  // turnLists leaves the chosen side only if that has less room than needed, here at least 180
  // pixels, and the other side has enough.
  await page.setViewportSize({ width, height: 800 })
  const entry = page.locator('#site-menu').getByRole('link', { name: 'Pots', exact: true })
  await entry.hover()
  const last = page.locator('#site-menu').getByRole('link', { name: 'Vases' })
  const [around, inside] = await Promise.all([entry.boundingBox(), last.boundingBox()])
  expect(inside!.x > around!.x ? 'right' : 'left').toBe(side)
  await page.mouse.move(10, 700)
  await last.waitFor({ state: 'hidden' })
})

test.each([
  ['says', 'touch'],
  ["doesn't say", undefined],
])(
  'a finger opens the list of an entry, and then follows its link, where the click %s that it was one',
  async (_, kind) => {
    const page = await openMenu({ hasTouch: true, isHeard: true })
    await page.evaluate(pointerType => {
      // An own property on the event hides the getter of its prototype, so the code of the page
      // reads the given value. With undefined, the click looks like one from a browser that
      // doesn't name the pointer.
      const tell = (event: Event) => Object.defineProperty(event, 'pointerType', { value: pointerType })
      // Capturing at the window comes before listeners on the elements, so they already see the
      // changed event.
      addEventListener('click', tell, { capture: true })
    }, kind)
    // The code that follows links is there.
    await page.waitForLoadState('networkidle')
    const entry = page.locator('#site-menu').getByRole('link', { name: 'Pots', exact: true })
    await entry.tap()
    await page.locator('#site-menu').getByRole('link', { name: 'Vases' }).waitFor()
    // The next page would need a moment.
    await page.waitForTimeout(1000)
    expect(page.url()).toContain('/workshop')
    await entry.tap()
    await page.waitForURL('**/pots')
  },
)

test('fingers, keys and screen readers open the list of an entry that leads nowhere itself', async () => {
  const page = await openMenu({ hasTouch: true }, { hasHeading: true })
  const first = page.locator('#site-menu').getByRole('link', { name: 'Bowls and plates' })
  await page.locator('#site-menu').getByRole('link', { name: 'Home' }).focus()
  await page.keyboard.press('Tab')
  await first.waitFor()
  await page.evaluate(() => (document.activeElement as HTMLElement).blur())
  await first.waitFor({ state: 'hidden' })
  await page.locator('#site-menu').getByText('Pots', { exact: true }).tap()
  await first.waitFor()
  // Some browsers only let a finger hover for a moment. The focus stays.
  expect(await page.evaluate(() => document.activeElement!.textContent)).toBe('Pots')
  await page.locator('#site-menu').getByText('Pots', { exact: true }).click()
  await page.mouse.move(10, 700)
  await first.waitFor({ state: 'hidden' })
  // A click called from a script has no pointer events before it, much as when a screen reader
  // activates an entry. It must open the list alone.
  await page
    .locator('#site-menu')
    .getByText('Pots', { exact: true })
    .evaluate((entry: HTMLElement) => entry.click())
  await first.waitFor()
})

test('phones show the whole name of an entry', async () => {
  const site = siteWithMenu()
  const entries = Object.values(site.pages['masterPage']!.data['document_data']!)
  entries.find(({ label }) => label === 'Visit')!['label'] = 'Visit us in the workshop by the harbour'
  const host = await serve({ site })
  const page = await openLive(host.address, phone)
  await page.locator('#menu-button').tap()
  const entry = page.locator('#menu').getByRole('link', { name: 'by the harbour' })
  await entry.waitFor()
  // Nothing is cut at the side if the content isn't wider than its box. More than 50 pixels of
  // height shows that the name goes on in another line.
  expect(await entry.evaluate(link => link.scrollWidth <= link.clientWidth && link.clientHeight > 50)).toBe(true)
})

test('the lists of responsive sites open inside the window', async () => {
  const data = { type: 'CustomMenuDataRef', menuRef: '#CUSTOM_MAIN_MENU' }
  const site = siteOf([{ id: 'list', style: 'menu', box: [0, 0, 300, 176], mobile: undefined, data }])
  const menu = site.pages['home']!.structure.components![0]!
  menu.componentType = VERTICAL
  menu.skin = 'wysiwyg.common.components.verticalmenu.viewer.skins.VerticalMenuTextSkin'
  site.pages['masterPage']!.data['theme_data']![menu.styleId!]!['skin'] = menu.skin
  // Pushes the menu, 300 pixels wide, to the right edge of its container, so a list that always
  // opened to the right would leave the window.
  const html = '<style>#list { position: relative; width: 300px; margin-left: calc(100% - 300px) }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
  for (const options of [phone, {}]) {
    const page = await openLive(host.address, options)
    const pots = page.locator('#list').getByText('Pots', { exact: true })
    await (options === phone ? pots.tap() : pots.hover())
    const entry = page.locator('#list').getByText('Vases')
    await entry.waitFor()
    const { x, width } = (await entry.boundingBox())!
    expect(x).toBeGreaterThanOrEqual(0)
    expect(x + width).toBeLessThanOrEqual(page.viewportSize()!.width)
  }
})

/** A page for phones with a vertical menu, and a text 15 pixels below it. */
async function hostPageList(look: string, height: number) {
  const data = { type: 'CustomMenuDataRef', menuRef: '#CUSTOM_MAIN_MENU' }
  // The text is placed from the designed height, so with 240 it begins at 255. When the layout
  // shortens the menu to 60, the text has to move up to 75 to keep its gap of 15.
  const site = siteOf([
    { id: 'list', style: 'menu', box: undefined, mobile: [20, 0, 280, height], data },
    { ...text('<p>Below</p>', [0, 0, 280, 20], [20, height + 15, 280, 20]), id: 'below' },
    anchor('visit', 'Visit', 0, 1500),
  ])
  const menu = site.pages['home']!.structure.mobileComponents![0]!
  menu.componentType = VERTICAL
  menu.skin = `wysiwyg.common.components.verticalmenu.viewer.skins.VerticalMenu${look}Skin`
  site.pages['masterPage']!.data['theme_data']![menu.styleId!]!['skin'] = menu.skin
  return serveAll(site, true)
}
const sharedPageList = shared(async () => openLive((await hostPageList('Text', 45)).address, phone))

// The smaller of the designed height and HIGHEST_PAGE_LIST counts: 45 stays 45, and 240 becomes
// 60. Gaps between entries, which these skins have, add nothing, since on phones the list is a
// single select.
test.each([
  ['as designed', 'Ribbons', 45, 45, 'anchors'],
  ["not as high as its entries, which phones don't show", 'TextWithSeparators', 240, 60, 'anchors'],
  ['no higher on pages with grids', 'TextWithSeparators', 240, 60, 'mesh'],
])(
  'on phones, a vertical menu is %s, and what is below stands still when the viewer arrives',
  async (_, look, designed, expected, mechanism) => {
    const host = await hostPageList(look, designed)
    const places = async (javaScriptEnabled: boolean) => {
      const page = await openPage({ ...phone, javaScriptEnabled })
      await page.goto(`${host.address}/?layoutMechanism=${mechanism}`)
      // Without scripts nothing sets this mark, so waiting for it would never end.
      if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
      const [list, below] = await Promise.all(['#list select', '#below'].map(id => page.locator(id).boundingBox()))
      return { height: list!.height, gap: below!.y - list!.y - list!.height }
    }
    // The page as the host rendered it must already have the final heights. The same numbers after
    // the viewer has started mean that nothing has jumped.
    expect(await places(false)).toEqual({ height: expected, gap: 15 })
    expect(await places(true)).toEqual({ height: expected, gap: 15 })
  },
)

test('on phones, a vertical menu leads to a place on the page as often as one likes', async () => {
  const page = await sharedPageList()
  const list = page.locator('#list select')
  // Selecting makes the list show Visit. It has to return to Home afterwards, so that choosing
  // Visit again is a change that the browser reports.
  await list.selectOption({ label: 'Visit' })
  // The anchor lies 1500 pixels down, so a jump to it gets well past 500. Polling allows for
  // scrolling that takes time.
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(500)
  // Browsers don't say when somebody chooses what a list already shows.
  expect(await list.evaluate((select: HTMLSelectElement) => select.selectedOptions[0]!.text)).toBe('Home')
})

test('on phones, the letters of a vertical menu without a background have its font, and stand on the page', async () => {
  const page = await sharedPageList()
  const look = await page.locator('#list select').evaluate(select => {
    const { fontSize, backgroundColor } = getComputedStyle(select)
    return { fontSize, backgroundColor }
  })
  expect(look).toEqual({ fontSize: '15px', backgroundColor: 'rgba(0, 0, 0, 0)' })
})

test('lists open downwards at the top of the window, wherever the menu was before the visitor scrolled', async () => {
  // Placed 600 pixels down the header, the menu begins below the middle of the window, floor(800 /
  // 2) = 400, so its lists would open upwards before scrolling.
  const page = await openMenu({ viewport: { width: 1280, height: 800 } }, { y: 600 })
  const entry = page.locator('#site-menu').getByRole('link', { name: 'Pots', exact: true })
  // What still arrives would start a layout.
  await page.waitForTimeout(1500)
  await page.evaluate(() => scrollTo(0, 580))
  // The page stands above the header.
  await entry.dispatchEvent('pointerenter')
  await entry.focus()
  const first = page.locator('#site-menu').getByRole('link', { name: 'Bowls and plates' })
  await expect.poll(async () => (await first.boundingBox())!.y).toBeGreaterThan((await entry.boundingBox())!.y - 5)
})

// Half of the window is 360 pixels, so y = 250 makes lists open downwards and y = 380 upwards. If
// a row takes 44 pixels, 12 rows take 528, and a list from 250 would end past 720 unless it is
// moved.
test.each([
  ['in the upper half', 250, 12],
  ['in the lower half', 380, 12],
  ['longer than the window', 380, 25],
])('in a menu that stays in the window, every entry of a long list can be reached: %s', async (_, y, count) => {
  const data = { type: 'CustomMenuDataRef', menuRef: '#CUSTOM_MAIN_MENU' }
  // A fixed menu doesn't move with the page, so scrolling the page can't bring an entry into view
  // that lies outside the window.
  const site = siteOf([{ id: 'list', style: 'menu', box: [0, y, 180, 176], mobile: undefined, data, isFixed: true }])
  const entries = Object.values(site.pages['masterPage']!.data['document_data']!)
  const pots = entries.find(({ label }) => label === 'Pots')!
  // The entries are copies of one, so they share a name and are told apart by their place. The
  // callback still reads the old items, because the new array is assigned after it is built.
  pots['items'] = Array.from({ length: count }, () => pots['items'][0])
  const menu = site.pages['home']!.structure.components![0]!
  menu.componentType = VERTICAL
  menu.skin = 'wysiwyg.common.components.verticalmenu.viewer.skins.VerticalMenuTextSkin'
  site.pages['masterPage']!.data['theme_data']![menu.styleId!]!['skin'] = menu.skin
  const { address } = await serve({ site })
  const page = await openLive(address, { viewport: { width: 1366, height: 720 } })
  await page.locator('#list').getByText('Pots', { exact: true }).hover()
  const list = page.locator('#list').getByText('Bowls and plates')
  // hover checks that the entry itself receives the pointer, and fails after two seconds if it
  // can't. Going from the first to the last also shows that the list stays open on the way.
  for (const entry of [list.first(), list.last()]) await entry.hover({ timeout: 2000 })
})

/** Opens the menu of phones, from a button in the header. */
async function openPhoneMenu(
  change: { y?: number; isFixed?: boolean; isPinned?: boolean; skin?: string },
  query = '',
): Promise<Page> {
  const site = siteWithMenu()
  const header = site.pages['masterPage']!.structure.mobileComponents!.find(({ id }) => id === 'SITE_HEADER')!
  header.layout = { ...header.layout!, fixedPosition: Boolean(change.isFixed) }
  const menu = header.components!.find(({ id }) => id === 'menu-button')!
  const skin = `wysiwyg.viewer.skins.mobile.${change.skin ?? 'TinyMenuFullScreenSkin'}`
  // Without a behavior, the button no longer opens the drawer of the example. The tiny menu opens
  // its own list, with the entries of the main menu.
  Object.assign(menu, { componentType: TINY, skin, dataQuery: '#CUSTOM_MAIN_MENU', behaviorQuery: undefined })
  menu.layout = { ...menu.layout!, y: change.y ?? 16 }
  site.pages['masterPage']!.data['theme_data']![menu.styleId!]!['skin'] = skin
  if (change.isPinned) {
    // A pinned button leaves the header and becomes a component of masterPage itself, otherwise it
    // would still belong to the header's box.
    header.components!.splice(header.components!.indexOf(menu), 1)
    menu.layout = { ...menu.layout!, fixedPosition: true, docked: { top: { px: 16 }, right: { px: 12 } } }
    site.pages['masterPage']!.structure.mobileComponents!.push(menu)
  }
  const host = await serveAll(site)
  const page = await openLive(`${host.address}/?layoutMechanism=${change.isPinned ? 'mesh' : 'anchors'}${query}`, phone)
  await page.locator('#menu-buttonmenuButton').tap()
  await page.locator('#menu-button').getByRole('link', { name: 'Home' }).waitFor()
  return page
}
const sharedPhoneMenu = shared(openPhoneMenu)

test('in a high header, the button that closes the menu of phones covers none of its entries', async () => {
  const page = await sharedPhoneMenu({ y: 100 })
  const { y, height } = (await page.locator('#menu-buttonmenuButton').boundingBox())!
  const first = page.locator('#menu-button').getByRole('link', { name: 'Home' })
  expect((await first.boundingBox())!.y).toBeGreaterThanOrEqual(y + height)
})

test('the button of the menu of phones is as high as designed, so nothing below it moves', async () => {
  const page = await sharedPhoneMenu({ y: 100 })
  const button = page.locator('#menu-buttonmenuButton')
  expect(await button.evaluate(({ offsetHeight }: HTMLElement) => offsetHeight)).toBe(40)
})

test('the list below the button begins with its first entry, also on free sites', async () => {
  const page = await openPhoneMenu({ skin: 'TinyMenuSkin' }, '&freeSite=true')
  const topOf = (part: string) =>
    page.locator(`#menu-button${part}`).evaluate(element => element.getBoundingClientRect().top)
  await page.locator('#QUV_ADS').waitFor()
  // Equal tops mean that no padding stands above the first entry. The layouter adds the banner's
  // height only where the menu is marked as not classic, because such a list covers the window.
  expect(await topOf('menuItems')).toBe(await topOf('menuContainer'))
})

test.each([
  ['in a header that stays in the window', { isFixed: true }],
  ['pinned to the window on a page with grids', { isPinned: true }],
])('%s, the menu of phones covers the quick actions', async (_, change) => {
  const page = await openPhoneMenu(change)
  const bar = page.locator('#QUICK_ACTION_BAR')
  await bar.waitFor()
  // Runs inside the page, so it can use nothing from this scope. What lies on top at the middle of
  // the bar must belong to the menu. If no element is found there, the bar counts as not covered.
  const isCovered = (element: Element) => {
    const { left, top, width, height } = element.getBoundingClientRect()
    return Boolean(document.elementFromPoint(left + width / 2, top + height / 2)?.closest('#menu-button'))
  }
  expect(await bar.evaluate(isCovered)).toBe(true)
})

test('a drawer in a header that stays in the window covers the chat and pinned buttons', async () => {
  const site = siteWithMenu()
  const parts = site.pages['masterPage']!.structure.mobileComponents!
  const header = parts.find(({ id }) => id === 'SITE_HEADER')!
  header.layout = { ...header.layout!, fixedPosition: true }
  const at = parts.findIndex(({ id }) => id === 'menu')
  header.components!.push(...parts.splice(at, 1))
  const host = await serve({ site })
  const page = await openLive(host.address, phone)
  await page.locator('#menu-button').tap()
  await page.locator('#menu').getByRole('link', { name: 'Home' }).waitFor()
  // What stands behind the drawer is inert, so the browser wouldn't find it at any point.
  const layer = await page.locator('#SITE_HEADER').evaluate(element => Number(getComputedStyle(element).zIndex))
  // As the drawer is now inside the header, the header's layer decides. An automatic z-index would
  // become NaN and fail the comparison.
  expect(layer).toBeGreaterThan(layers.gluedWidgets)
})

test.each(['anchors', 'mesh'])(
  'below a header that stays, the drawer of a free site leaves room for the banner only once: %s',
  async mechanism => {
    const site = siteWithMenu()
    const header = site.pages['masterPage']!.structure.mobileComponents!.find(({ id }) => id === 'SITE_HEADER')!
    header.layout = { ...header.layout!, fixedPosition: true }
    const host = await serve({ site })
    const page = await openLive(`${host.address}/?freeSite=true&layoutMechanism=${mechanism}`, phone)
    await page.locator('#menu-button').tap()
    const top = (selector: string) => page.locator(selector).evaluate(element => element.getBoundingClientRect().top)
    // If both the header and the drawer left room, the content would begin lower than 38. Polling
    // waits out the opening and the layout.
    await expect.poll(() => top('#menuinlineContent')).toBe(38)
  },
)
