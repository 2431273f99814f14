// Checks popups that open by themselves.
import { pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import {
  anchor,
  anchorLink,
  button,
  exampleSite,
  type Host,
  pageLink,
  page as pageOf,
  type Site,
  siteOf,
  startHost,
  text,
  words,
} from '../../../dev-host'
import { ask } from '../../../dev-host/site/ask'
import { popupBox } from '../../../dev-host/site/parts'
import { openLive, openPage, serve, swipe, takeConsole } from '../../../tests/browser'

/** A small site whose home page opens popups by itself. */
function siteOpening(popups: string[], params: object = {}): Site {
  const links = { home: 'Salvenna', pots: 'Pots', seconds: 'Seconds for members' }
  const header = Object.entries(links).map(([id, label], index) =>
    button(label, pageLink(id), [index * 220, 20, 200, 40]),
  )
  const parts = [
    text(words('headingXL', 'What we make'), [0, 100, 400, 60]),
    button('See the pots', pageLink('pots'), [0, 180, 160, 48]),
    anchor('kinds', 'What we make', 1320, 1348),
  ]
  const popupPages = pick(exampleSite().pages, ['ask', 'evenings'])
  const site = siteOf({ home: parts, pots: [], seconds: [], ...popupPages }, { header })
  const items = popups.map(targetId => ({
    action: { name: 'load', sourceId: 'home' },
    behavior: { type: 'site', name: 'openPopup', targetId, params: { ...params, openInDesktop: true } },
  }))
  const opening = { id: 'opening', type: 'ObsoleteBehaviorsList', items: JSON.stringify(items) }
  const home = site.pages['home']!
  home.structure.behaviorQuery = '#opening'
  home.data['behaviors_data'] = { opening }
  return { ...site, guards: { seconds: 'members' } }
}

let host: Host
/** Its popup opens after two seconds. */
let late: Host
beforeAll(async () => {
  host = await startHost({ site: siteOpening(['ask', 'evenings']) })
  late = await startHost({ site: siteOpening(['ask'], { delay: 2 }) })
})
afterAll(() => Promise.all([host.close(), late.close()]))

test('of two popups for a page’s load, the second opens once the first is closed', async () => {
  const page = await openPage()
  await page.goto(host.address)
  for (const id of ['ask', 'evenings']) {
    await page.locator(`[role=dialog] #${id}`).waitFor()
    expect(await page.getByRole('dialog').count()).toBe(1)
    await page.getByRole('dialog').getByText('Close', { exact: true }).click()
  }
  await page.getByRole('dialog').waitFor({ state: 'detached' })
})

test('who has enlarged the page looks around in a popup with one finger', async () => {
  const page = await openPage({ hasTouch: true })
  await page.goto(host.address)
  await page.locator('[role=dialog] #ask').waitFor()
  await page.waitForFunction('window.APP_LOADED')
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setPageScaleFactor', { pageScaleFactor: 2 })
  await page.waitForFunction(() => visualViewport!.scale === 2)
  await swipe(page, 150, 500, 300, 100)
  await expect.poll(() => page.evaluate(() => visualViewport!.offsetLeft)).toBeGreaterThan(100)
})

/** Lets the page tell when the popup is open. Browsers take what a test asks it for something that the visitor did. */
async function openTellingPage(): Promise<{ page: Page; opening: Promise<unknown> }> {
  const page = await openPage()
  await page.addInitScript(() => {
    const look = (): unknown =>
      document.querySelector('[role=dialog] #ask') ? console.log('open') : setTimeout(look, 20)
    look()
  })
  return { page, opening: page.waitForEvent('console', message => message.text() === 'open') }
}

test('a popup that came by itself closes with the first click beside it', async () => {
  const { page, opening } = await openTellingPage()
  await page.goto(late.address)
  await page.mouse.move(60, 400)
  await opening
  await page.waitForTimeout(200)
  await page.mouse.click(40, 420)
  await page.locator('[role=dialog] #ask').waitFor({ state: 'detached' })
})

test('who is logging in goes on writing, and a popup that opens by itself waits until he has closed the dialog', async () => {
  const page = await openPage()
  await page.goto(late.address)
  await page.getByText('Seconds for members').click()
  const email = page.getByRole('dialog').getByLabel('Email')
  await email.fill('ana@')
  await page.waitForTimeout(3000)
  await page.keyboard.type('example.com')
  expect([await email.inputValue(), await page.getByRole('dialog').count()]).toEqual(['ana@example.com', 1])
  await page.keyboard.press('Escape')
  await page.locator('[role=dialog] #ask').waitFor()
})

test('who fills in a form goes on writing, and the popup comes once he has left its fields', async () => {
  const page = await openLive(late.address)
  await page.evaluate(() => document.getElementById('home')!.prepend(document.createElement('input')))
  const field = page.locator('#home > input')
  await field.fill('An')
  await page.waitForTimeout(3000)
  await page.keyboard.type('a')
  expect([await field.inputValue(), await page.locator('#ask').count()]).toEqual(['Ana', 0])
  await field.blur()
  await page.locator('[role=dialog] #ask').waitFor()
})

test.each([
  ['the frame of an application', '#home', '<quv-iframe><iframe></iframe></quv-iframe>', ''],
  // Browsers leave the focus in a frame, also in these.
  ['the owner’s booking calendar', 'body', '<iframe></iframe>', 'display: none'],
  ['a chat that becomes a button', 'body', '<iframe></iframe>', 'width: 60px'],
])('who writes in %s goes on writing, and the popup comes once he rests', async (_, place, frame, closed) => {
  const { page, opening } = await openTellingPage()
  await page.goto(late.address)
  await page.waitForFunction('window.APP_LOADED')
  const written = await page.evaluateHandle(
    ([place, frame]) => {
      document.querySelector(place)!.insertAdjacentHTML('beforeend', frame)
      const tool = document.querySelector<HTMLIFrameElement>(`${place} > iframe, ${place} > quv-iframe > iframe`)!
      const field = tool.contentDocument!.body.appendChild(document.createElement('input'))
      field.focus()
      return field
    },
    [place, frame] as const,
  )
  await page.keyboard.type('An')
  await page.waitForTimeout(3000)
  await page.keyboard.type('a')
  expect([await written.evaluate(field => field.value), await page.locator('#ask').count()]).toEqual(['Ana', 0])
  await page.evaluate(closed => ((document.activeElement as HTMLElement).style.cssText = closed), closed)
  await opening
})

test('who presses the button of his form slowly still sends it, and the popup comes after that', async () => {
  const page = await openLive(late.address)
  await page.evaluate(() => {
    const button = document.createElement('button')
    button.textContent = 'Send it'
    button.style.cssText = 'position:relative;z-index:9'
    button.onclick = () => button.replaceWith('Thank you')
    document.getElementById('home')!.prepend(document.createElement('input'), button)
  })
  await page.locator('#home > input').fill('Ana')
  await page.waitForTimeout(3000)
  await page.getByRole('button', { name: 'Send it' }).click({ delay: 400 })
  await page.getByText('Thank you').waitFor()
  await page.locator('[role=dialog] #ask').waitFor()
})

test('who writes in an application’s modal window keeps the keyboard, and the popup comes after it', async () => {
  const page = await openLive(late.address)
  const url = `${late.address}/window-of-an-application`
  await page.route(`${url}*`, route => route.fulfill({ contentType: 'text/html', body: '<input>' }))
  await page.evaluate(url => void window.feskInstance!.$call('showModal', { origCompId: '', url }), url)
  const field = page.frameLocator('[id^=tpaModal-] iframe').locator('input')
  await field.fill('An')
  await page.waitForTimeout(3000)
  await page.keyboard.type('a')
  expect([await field.inputValue(), await page.locator('#ask').count()]).toEqual(['Ana', 0])
  await page.getByRole('button', { name: 'Close modal' }).click()
  await page.locator('[role=dialog] #ask').waitFor()
})

test('who watches a film in full screen sees the popup afterwards, and is where he was', async () => {
  const page = await openLive(late.address)
  await page.evaluate(() => {
    const film = document.getElementById('kinds')!
    film.scrollIntoView({ behavior: 'instant' })
    return film.requestFullscreen()
  })
  await page.waitForTimeout(3000)
  expect(await page.getByRole('dialog').count()).toBe(0)
  await page.evaluate(() => document.exitFullscreen())
  await page.locator('[role=dialog] #ask').waitFor()
  await page.getByRole('dialog').getByText('Close', { exact: true }).click()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  expect(await page.evaluate(() => window.scrollY)).toBeGreaterThan(1000)
})

test('a popup that opens by itself leaves the visitor on his way to the next page', async () => {
  const page = await openLive(late.address)
  // The next page is there long after the popup is due.
  await page.route(/singlePage/, async request => {
    await new Promise(resolve => setTimeout(resolve, 3000))
    await request.continue()
  })
  await page.locator('#SITE_HEADER').getByText('Pots', { exact: true }).click()
  await page.waitForURL('**/pots')
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test.each([
  ['at once', '#POPUPS_ROOT', '/'],
  ['at once', '#ask-1, #evenings-1', '/'],
  ['once it is open', '#POPUPS_ROOT', '/'],
  ['once it is open', '#ask-1, #evenings-1', '/'],
  ['once it is open', '#ask-1, #evenings-1', '/?layoutMechanism=mesh'],
])('where a blocker hides a popup %s, by %s, the page can be used: %s', async (when, hidden, path) => {
  const page = await openPage()
  await page.goto(host.address + path)
  if (when !== 'at once') await page.locator('[role=dialog] #ask').waitFor()
  await page.addStyleTag({ content: `${hidden} { display: none !important }` })
  const opened = () =>
    page.evaluate(() => Object.keys(window.feskInstance?.$model.PopupPageAspect.popupOpenedByPageLoad ?? {}))
  await expect.poll(opened).toEqual(['ask', 'evenings'])
  await page.locator('#POPUPS_ROOT').waitFor({ state: 'detached' })
  await page.mouse.wheel(0, 300)
  await expect.poll(() => page.evaluate(() => window.scrollY)).toBeGreaterThan(0)
  await page.locator('#SITE_HEADER a').first().click({ trial: true })
})

test('on responsive sites, a popup may consist of sections, and a click beside it closes it', async () => {
  const site = siteOf({ home: [], ask: exampleSite().pages['ask']! })
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } } }
  site.pages['ask']!.structure.components![0]!.componentType = 'responsive.components.Section'
  const host = await serve({ site })
  const page = await openLive(host.address)
  await page.evaluate(() => window.feskInstance!.$call('navigateTo', { pageId: 'ask' }))
  await page.getByRole('dialog').getByText('Write to us').waitFor()
  await page.addStyleTag({ content: '#askinlineContent > main > * { contain: paint; width: 300px; height: 300px }' })
  await page.mouse.click(800, 400)
  await page.getByRole('dialog').waitFor({ state: 'detached' })
})

test('a popup that nobody has asked for fails in silence', async () => {
  const page = await openPage()
  const html = await (await fetch(host.address)).text()
  const [, file] = /"pageId":"ask"[^}]*"pageJsonFileName":"(\w+)/.exec(html)!
  await page.route(new RegExp(file!), request => request.abort())
  await page.goto(host.address)
  await page.waitForFunction('window.feskInstance?.$model.NavigationBaseAspect.failedNavigation')
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.getByRole('alert').count()).toBe(0)
  takeConsole()
})

test('who closes a popup that came by itself with a key goes on where he was', async () => {
  const page = await openPage()
  for (const [place, next] of [
    ['', 'Salvenna'],
    ['#PAGES_CONTAINER h2', '#PAGES_CONTAINER'],
  ] as const) {
    await page.goto(late.address)
    if (place)
      await page
        .locator(place)
        .first()
        .evaluate(heading => getSelection()!.collapse(heading, 0))
    await page.locator('[role=dialog] #ask').waitFor()
    await page.keyboard.press('Escape')
    await page.locator('[role=dialog] #ask').waitFor({ state: 'detached' })
    await page.keyboard.press('Tab')
    const focused = page.locator(':focus')
    if (place) expect(await focused.evaluate((link, next) => Boolean(link.closest(next)), next)).toBe(true)
    else expect(await focused.innerText()).toBe(next)
  }
  // Who clicks beside it has a pointer, and needs no focus on the page.
  await page.goto(late.address)
  await page.locator('[role=dialog] #ask').waitFor()
  await page.mouse.click(5, 700)
  await page.locator('[role=dialog] #ask').waitFor({ state: 'detached' })
  expect(await page.evaluate('document.activeElement.tagName')).toBe('BODY')
})

test('the Tab key reaches a form that a popup holds in a frame, and the buttons of a player', async () => {
  const page = await openLive(late.address)
  await page.locator('[role=dialog] #ask').waitFor()
  await page.evaluate(() =>
    document
      .getElementById('ask')!
      .insertAdjacentHTML('beforeend', '<iframe srcdoc="<input>"></iframe><audio controls></audio>'),
  )
  await page.frameLocator('#ask iframe').locator('input').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).focus()
  const reached: string[] = []
  for (let press = 0; press < 3; press++) {
    await page.keyboard.press('Tab')
    reached.push(await page.evaluate(() => document.activeElement!.tagName))
  }
  expect(reached).toEqual(['IFRAME', 'AUDIO', 'AUDIO'])
})

test('a link to a place in a popup opens it there, also for who reads on by keyboard', async () => {
  const place = anchor('prices', 'Prices', 1500, 1500)
  const popup = pageOf(ask, [popupBox([520, 3000], [280, 3000], [place])])
  const home = [button('Prices', anchorLink('ask', 'prices'), [0, 100, 200, 40])]
  const page = await openLive((await serve({ site: siteOf({ home, ask: popup }) })).address)
  await page.getByText('Prices').click()
  const top = () =>
    page.locator('#prices').evaluate(place => place.matches(':focus') && place.getBoundingClientRect().top)
  await expect.poll(top).toBe(0)
})
