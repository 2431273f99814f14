import { describe, expect, test } from 'vitest'
import { exampleSite, type HostOptions, siteOf } from '../../../dev-host'
import { frameParts } from '../../../dev-host/site/master'
import { openPage, phone, serve, takeConsole } from '../../../tests/browser'
import { settings } from '../../helpers/settings'

/** An empty page with the example's bar. */
function siteWithBar(skin?: string) {
  const { phone } = frameParts()
  const site = siteOf([], { phone })
  const bar = site.pages['masterPage']!.data['theme_data']!['quickActions']!
  if (skin) bar['skin'] = `wysiwyg.viewer.skins.quickActionBar.${skin}Skin`
  return site
}

async function open(options: HostOptions, device = phone) {
  const host = await serve({ site: siteWithBar(), ...options })
  const page = await openPage(device)
  // Many phones still have Safari 16, which lacks this.
  await page.addInitScript('delete URL.canParse')
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  return page
}

test('the bar opens over the page, takes in what the chat adds, and closes by a tap beside it', async () => {
  const page = await open({ rendersPages: true })
  const bar = page.locator('#QUICK_ACTION_BAR')
  const actions = bar.locator('[data-quick-action="action"]')
  expect(await actions.first().isVisible()).toBe(false)
  await page.evaluate(`feskInstance.$call('setQuickAction', '${settings.chatApplication}', { notificationCount: 1 })`)
  await page.evaluate(`feskInstance.$call('setQuickAction', '${settings.chatApplication}', { color: '#123456' })`)
  // What comes once the bar is open stands on top.
  await actions.filter({ hasText: 'Chat' }).waitFor({ state: 'attached' })
  await bar.locator('button[aria-expanded]').tap()
  await expect.poll(() => actions.allInnerTexts()).toEqual(['Call us', 'Write to us', 'Find the workshop', 'Chat'])
  expect(await actions.first().getAttribute('href')).toBe('tel:+351%20555%200142')
  await expect.poll(() => actions.last().locator('[data-quick-action="count"]').count()).toBe(1)
  expect(
    await page.evaluate(`(() => {
    try { feskInstance.$call('setQuickAction', 'another', {}) } catch (error) { return error.message }
  })()`),
  ).toBe('failed to add unsupported dynamic actions with app ids: "another"')
  await page.touchscreen.tap(40, 300)
  await expect.poll(() => actions.first().isVisible()).toBe(false)
})

test('what the chat adds while the bar is open moves nothing under the finger', async () => {
  const page = await open({ rendersPages: true })
  const bar = page.locator('#QUICK_ACTION_BAR')
  const actions = bar.locator('[data-quick-action="action"]')
  await bar.locator('button[aria-expanded]').tap()
  const place = () => bar.getByText('Find the workshop').evaluate(action => action.getBoundingClientRect().top)
  const before = await place()
  await page.evaluate(`feskInstance.$call('setQuickAction', '${settings.chatApplication}', {})`)
  await expect.poll(() => actions.allInnerTexts()).toEqual(['Chat', 'Call us', 'Write to us', 'Find the workshop'])
  expect(await place()).toBe(before)
  await page.touchscreen.tap(40, 300)
  await bar.locator('button[aria-expanded]').tap()
  await expect.poll(() => actions.allInnerTexts()).toEqual(['Call us', 'Write to us', 'Find the workshop', 'Chat'])
})

test('an action has its own colour, also one of the theme', async () => {
  const site = siteWithBar()
  site.pages['masterPage']!.data['theme_data']!['quickAction']!['style'].properties.color = 'color_23'
  const page = await open({ site })
  const icon = page.locator('#QUICK_ACTION_BAR [data-quick-action="icon"]').first()
  await expect.poll(() => icon.evaluate(icon => getComputedStyle(icon).backgroundColor)).toBe('rgb(51, 82, 92)')
})

test('all actions are within reach on a phone that is held sideways', async () => {
  const page = await open({}, { ...phone, viewport: { width: 740, height: 340 } })
  const bar = page.locator('#QUICK_ACTION_BAR')
  await bar.locator('button[aria-expanded]').tap()
  const actions = bar.locator('[data-quick-action="action"]')
  for (const action of await actions.all()) {
    await action.scrollIntoViewIfNeeded()
    const { y, height } = (await action.boundingBox())!
    expect([y >= 0, y + height <= 340]).toEqual([true, true])
  }
})

describe.each(['anchored', 'rect', 'oval'])('the %s bar', skin => {
  const openWith = (device: typeof phone) => open({ site: siteWithBar(skin) }, device)

  test('leaves room for the page on a phone that is held sideways', async () => {
    const page = await openWith({ ...phone, viewport: { width: 740, height: 340 } })
    const top = await page.locator('#QUICK_ACTION_BAR').evaluate(bar => bar.getBoundingClientRect().top / innerHeight)
    expect(top).toBeGreaterThan(0.7)
  })

  test("doesn't cover the last lines of the page", async () => {
    const page = await openWith(phone)
    const space = page.locator('#QUICK_ACTION_BAR[data-has-actions=true]').evaluate(bar => {
      scrollTo({ top: document.documentElement.scrollHeight, behavior: 'instant' })
      const footer = document.getElementById('SITE_FOOTER')!
      return bar.getBoundingClientRect().top - footer.getBoundingClientRect().bottom
    })
    expect(await space).toBeGreaterThanOrEqual(0)
  })
})

test('the bar does not cover what the keyboard reaches', async () => {
  const { pages, ...site } = exampleSite()
  pages['masterPage']!.data['theme_data']!['quickActions']!['skin'] = 'wysiwyg.viewer.skins.quickActionBar.anchoredSkin'
  // A part that is still floating in has another place when the browser scrolls to it.
  const page = await open({ site: { ...site, pages } }, { ...phone, reducedMotion: 'reduce' })
  const bar = page.locator('#QUICK_ACTION_BAR[data-has-actions=true]')
  await bar.waitFor()
  const limit = await bar.evaluate(element => element.getBoundingClientRect().top)
  const ends: number[] = []
  for (let step = 0; step < 12; step++) {
    await page.keyboard.press('Tab')
    ends.push(await page.evaluate(() => document.activeElement!.getBoundingClientRect().bottom))
  }
  expect(Math.max(...ends)).toBeLessThanOrEqual(limit)
})

test('a site without a bar has one of its contacts, where its owner wants that', async () => {
  const socialLinks = [{ url: 'https://www.photos.example/salvenna' }, { url: 'javascript:alert(1)', name: 'Bad' }]
  const configuration = {
    quickActionsMenuEnabled: true,
    phoneEnabled: true,
    addressEnabled: true,
    socialLinksEnabled: true,
  }
  const quickActions = { colorScheme: 'dark', socialLinks, configuration }
  const page = await open({ site: { ...siteOf([]), records: { rendererModel: { siteMetaData: { quickActions } } } } })
  const actions = page.locator('#MOBILE_ACTIONS_MENU [data-quick-action="action"]')
  await expect.poll(() => actions.allInnerTexts()).toEqual(['Call', 'Find us', 'photos.example'])
})

test('the open bar shows whole names', async () => {
  const page = await open({})
  const name = 'Find the workshop above the bay'
  const id = await page.locator('#QUICK_ACTION_BAR [data-quick-action="action"]').last().getAttribute('id')
  await page.evaluate(`feskInstance.updateDataItemField('${id}-data', 'text', '${name}')`)
  await page.locator('#QUICK_ACTION_BAR button[aria-expanded]').tap()
  const text = page.locator('#QUICK_ACTION_BAR').getByText(name)
  await text.waitFor()
  expect(await text.evaluate(text => text.scrollWidth <= text.clientWidth)).toBe(true)
})

test('the closed bar has whole names and icons in one row, and no notice covers it', async () => {
  const site = exampleSite()
  const theme = site.pages['masterPage']!.data['theme_data']!
  theme['quickActions']!['skin'] = 'wysiwyg.viewer.skins.quickActionBar.anchoredSkin'
  const items = Object.values(site.pages['masterPage']!.data['document_data']!)
  items.find(({ text }) => text === 'Write to us')!['text'] = 'Reservierungsanfragen'
  const host = await serve({ site })
  host.fail(/-lists\.js/, 0)
  const page = await openPage({ ...phone, isFirstVisit: true })
  await page.goto(host.address)
  const bar = page.locator('#QUICK_ACTION_BAR')
  const notice = page.locator('#quv-missing-part')
  await notice.waitFor()
  const texts = bar.locator('[data-quick-action="text"]')
  const whole = () => texts.evaluateAll(all => all.map(text => text.scrollWidth <= text.clientWidth))
  await expect.poll(whole).toEqual([true, true, true])
  const icons = bar.locator('[data-quick-action="icon"]')
  expect(new Set(await icons.evaluateAll(all => all.map(icon => icon.getBoundingClientRect().top))).size).toBe(1)
  const [above, below] = [(await notice.boundingBox())!, (await bar.boundingBox())!]
  expect(above.y + above.height).toBeLessThanOrEqual(below.y)
  takeConsole()
})
