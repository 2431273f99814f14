import { expect, test } from 'vitest'
import { exampleSite, type Site } from '../../../dev-host'
import { openLive, openPage, serve, takeConsole } from '../../../tests/browser'

/** The example's menu, above the beginning of the home page. So it opens sooner. */
function siteWithMenu(): Site {
  const site = exampleSite()
  const { structure } = site.pages['home']!
  structure.components = structure.components!.slice(0, 2)
  return site
}

test('the list of a menu closes when an entry was followed, though the pointer is still there', async () => {
  const host = await serve()
  const page = await openLive(`${host.address}/pots`)
  const entry = page.getByRole('link', { name: 'Cups and jugs' }).first()
  await page.getByRole('link', { name: 'Pots', exact: true }).hover()
  await entry.click()
  await expect.poll(() => entry.isVisible(), { timeout: 700 }).toBe(false)
})

test('screen readers, which press an entry without a pointer, open its list if it leads nowhere itself', async () => {
  const site = siteWithMenu()
  const entries = Object.values(site.pages['masterPage']!.data['document_data']!)
  delete entries.find(({ type, label }) => type === 'BasicMenuItem' && label === 'Workshop')!['link']
  const host = await serve({ site })
  const page = await openLive(host.address)
  await page
    .getByRole('button', { name: 'Workshop', expanded: false })
    .evaluate((button: HTMLElement) => button.click())
  await page.getByRole('button', { name: 'Workshop', expanded: true }).waitFor()
  await page.getByRole('link', { name: 'The glaze wall' }).first().waitFor()
})

test('the last entry of a list can be reached in a low window, though the header stays in place', async () => {
  const site = exampleSite()
  const header = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  header.layout = { ...header.layout!, fixedPosition: true }
  const host = await serve({ site })
  // The bar below a page that is wider than the window covers no entry either.
  const page = await openLive(`${host.address}/pots`, { viewport: { width: 900, height: 175 }, hasScrollBars: true })
  await page.getByRole('link', { name: 'Workshop', exact: true }).hover()
  await page.getByRole('link', { name: 'The glaze wall' }).first().hover()
  await page.mouse.wheel(0, 400)
  const last = page.getByRole('link', { name: 'Keep me a wheel' }).first()
  const distance = () =>
    last.evaluate(entry => document.documentElement.clientHeight - entry.getBoundingClientRect().bottom)
  await expect.poll(distance).toBeGreaterThan(-1)
  expect(await page.evaluate(() => innerHeight - document.documentElement.clientHeight)).toBeGreaterThan(0)
  // The next list begins with its first entry.
  await page.getByRole('link', { name: 'Pots', exact: true }).hover()
  const list = page.locator('#site-menumoreContainer')
  await list.getByText('Bowls and plates').waitFor()
  expect(
    await list.evaluate(({ scrollTop, scrollHeight, clientHeight }) => [scrollTop, scrollHeight > clientHeight]),
  ).toEqual([0, true])
})

test.each([
  ['the right', { x: 740, y: 28, width: 240 }, 'left'],
  ['the left', { x: 0, y: 28, width: 120 }, 'right'],
  ['the top, above the menu', { x: 300, y: 300, width: 300 }, 'left'],
])('no list reaches beyond the page at %s', async (_, place, alignButtons) => {
  const site = siteWithMenu()
  const { structure, data } = site.pages['masterPage']!
  const header = structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  const menu = header.components!.find(({ id }) => id === 'site-menu')!
  menu.layout = { ...menu.layout!, ...place }
  data['component_properties']!['site-menu-properties']!['alignButtons'] = alignButtons
  const host = await serve({ site })
  const page = await openLive(host.address, { viewport: { width: 980, height: 500 } })
  await page.locator('#site-menu__more__ a').focus()
  const list = page.locator('#site-menumoreContainer')
  await list.getByText('Keep me a wheel').waitFor()
  const { x, y, width } = (await list.boundingBox())!
  expect(Math.min(x, y, 980 - x - width)).toBeGreaterThanOrEqual(0)
})

/** The example with an older look of its menu. */
function siteWithLook(look: string, alignButtons: string, rtl = false) {
  const site = siteWithMenu()
  const { structure, data } = site.pages['masterPage']!
  const header = structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  const menu = header.components!.find(({ id }) => id === 'site-menu')!
  const skin = look.startsWith('wysiwyg.') ? look : `wysiwyg.viewer.skins.${look}`
  data['theme_data']!['old'] = { ...data['theme_data']![menu.styleId!]!, id: 'old', skin }
  Object.assign(menu, { skin, styleId: 'old' })
  Object.assign(data['component_properties']!['site-menu-properties']!, { alignButtons, rtl })
  return site
}

function rename({ pages }: Site, names: Record<string, string>) {
  const items = Object.values(pages['masterPage']!.data['document_data']!)
  for (const [name, longer] of Object.entries(names)) items.find(({ label }) => label === name)!['label'] = longer
}

test.each(['SeparateArrowDownMenuNSkin', 'ForkedRibbonMenuSkin', 'ArrowsMenuNSkin'])(
  'with the older look %s, too, the list opens below its entry, and stays on the way over the page',
  async look => {
    const site = siteWithLook(`dropmenu.${look}`, 'left')
    const host = await serve({ site })
    const page = await openLive(host.address)
    const entry = (await page.locator('#site-menu2').boundingBox())!
    const x = entry.x + entry.width / 2
    await page.mouse.move(x, entry.y + entry.height / 2)
    const second = page.locator('#site-menumoreContainer').getByText('Courses')
    await second.waitFor()
    const { y, height } = (await second.boundingBox())!
    await page.mouse.move(x, y + height / 2, { steps: 10 })
    const pointed = await page.evaluate(() => document.querySelector('#site-menumoreContainer a:hover')?.textContent)
    expect(pointed).toBe('Courses')
  },
)

test('in older looks, entries of several words stay in one line, though their buttons have whole pixels', async () => {
  const site = siteWithLook('dropmenu.ForkedRibbonMenuSkin', 'right')
  rename(site, { Pots: 'Wide strips', Workshop: 'On the hill', Visit: 'To us' })
  const host = await serve({ site })
  const page = await openLive(host.address)
  const labels = page.locator('#site-menuitemsContainer [aria-hidden="false"] p')
  const heights = await labels.evaluateAll(shown => shown.map(label => label.clientHeight))
  expect([heights.length > 2, new Set(heights).size]).toEqual([true, 1])
})

test.each([
  ['dropmenu.SlantedMenuNSkin', 'right', 'Pots, bowls and dishes'],
  ['menu.CirclesMenuSkin', 'left', 'Pots of all kinds'],
  ['dropmenu.SlantedMenuNSkin', 'left', 'Pots', true],
  ['dropmenu.SlantedMenuNSkin', 'right', 'Pots', true],
  ['wysiwyg.common.components.dropdownmenu.viewer.skins.ArrowRightMenuButtonSkin', 'right', 'Pots', true],
])(
  'in the older look %s, whose buttons overlap, no entry is cut off or covered',
  async (look, alignButtons, longer, rtl?: boolean) => {
    const site = siteWithLook(look, alignButtons, rtl)
    rename(site, { Pots: longer })
    const host = await serve({ site })
    const page = await openLive(host.address)
    const labels = page.locator('#site-menuitemsContainer [aria-hidden="false"] p')
    const areWhole = await labels.evaluateAll(shown =>
      shown.map(label => {
        const words = document.createRange()
        words.selectNodeContents(label)
        const { left, right, top, height } = words.getBoundingClientRect()
        const button = label.closest('[data-listposition]')!
        return [left + 1, right - 1].every(x => button.contains(document.elementFromPoint(x, top + height / 2)))
      }),
    )
    expect([areWhole.length > 1, new Set(areWhole)]).toEqual([true, new Set([true])])
  },
)

test('the entries stand where they will stay before any script has come', async () => {
  const host = await serve({ site: siteWithLook('dropmenu.ForkedRibbonMenuSkin', 'left'), rendersPages: true })
  const placesWith = async (javaScriptEnabled: boolean) => {
    const page = await openPage({ javaScriptEnabled })
    await page.goto(host.address)
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    const labels = await page.locator('#site-menuitemsContainer p:visible').all()
    const boxes = await Promise.all(labels.map(label => label.boundingBox()))
    return boxes.slice(0, 2).map(box => [Math.round(box!.y), Math.round(box!.height)])
  }
  const served = await placesWith(false)
  expect(served).toHaveLength(2)
  expect(served).toEqual(await placesWith(true))
})

test('the menu is seen where something keeps scripts from running', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  await page.route(`${host.address}/`, async route => {
    const response = await route.fetch()
    const headers = { ...response.headers(), 'content-security-policy': "script-src 'none'" }
    await route.fulfill({ response, headers })
  })
  await page.goto(host.address)
  const isSeen = () =>
    page
      .locator('#site-menu')
      .evaluate(menu => menu.checkVisibility({ opacityProperty: true, visibilityProperty: true }))
  await expect.poll(isSeen).toBe(true)
  takeConsole()
})

test('after "back", the entry that has the focus again opens its list only when a key reaches it', async () => {
  const host = await serve()
  const page = await openLive(`${host.address}/glazes`)
  const entry = page.locator('#site-menu').getByRole('link', { name: 'Pots', exact: true })
  const isLit = () => entry.evaluate(link => /\bover\b/.test(link.closest('li')!.dataset['state']!))
  await entry.click()
  await page.waitForURL('**/pots')
  await page.mouse.move(300, 600)
  await expect.poll(isLit).toBe(false)
  // From now on the browser takes the visitor for one who uses keys.
  await page.keyboard.press('PageDown')
  await page.goBack()
  await expect.poll(() => entry.evaluate(link => link === document.activeElement)).toBe(true)
  expect(await isLit()).toBe(false)
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Tab')
  await expect.poll(isLit).toBe(true)
})

test('in a narrow language menu, a long name ends before the arrow', async () => {
  const host = await serve({ site: siteWithMenu() })
  const page = await openLive(host.address, { isPainted: true })
  const menu = page.locator('#languages')
  const pictureOfArrow = async (name: string) => {
    await menu.locator('option:checked').evaluate((option, name) => (option.textContent = name), name)
    const { x, y, width, height } = (await menu.boundingBox())!
    return page.screenshot({ clip: { x: x + width - 18, y, width: 18, height } })
  }
  expect(await pictureOfArrow('Português (Brasil)')).toEqual(await pictureOfArrow('P'))
})
