// Checks guarded pages: passwords, log-in, and closing their dialogs.
import { pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import {
  button,
  exampleSite,
  type Host,
  type Mail,
  pageLink,
  type Site,
  siteOf,
  startHost,
  text,
  tryOut,
  words,
} from '../dev-host'
import { openLive, openPage, phone, serve, shared, takeConsole } from './browser'

/** As much of the example site as most tests need, in new documents. */
function small(): Site {
  const { pages, guards } = exampleSite()
  const title = (markup: string) => text(words('title', markup), [0, 60, 680, 80], [20, 60, 280, 80])
  const link = (label: string, id: string, x: number) => button(label, pageLink(id), [x, 20, 200, 48])
  const contents = {
    home: [title('Made slowly')],
    pots: [title('Pots')],
    workshop: [title('Nothing here is in a hurry'), link('See the next evenings', 'evenings', 0)],
    ...pick(pages, ['recipes', 'seconds', 'evenings', 'ask']),
  }
  const header = [link('Home', 'home', 0), link('Pots', 'pots', 220)]
  const footer = [link('Glaze recipes', 'recipes', 0), link('Seconds for members', 'seconds', 220)]
  return { ...siteOf(contents, { header, footer }), guards }
}

let host: Host
beforeAll(async () => void (host = await startHost({ site: small() })))
afterAll(() => host.close())

/** For tests that close their dialogs, and end on the home page. */
const openHome = shared(() => openLive(host.address))

test('a page with a password asks for it by keyboard, keeps the focus, and stays open for this visit', async () => {
  const page = await openLive(host.address)
  const link = page.getByRole('link', { name: 'Glaze recipes' })
  const dialog = page.getByRole('dialog', { name: 'This page has a password' })
  const focus = () =>
    page.evaluate(() => document.activeElement?.getAttribute('name') ?? document.activeElement?.textContent)
  await link.focus()
  const place = await page.evaluate(() => scrollY)
  await page.keyboard.press('Enter')
  await dialog.waitFor()
  expect(await focus()).toBe('password')
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Shift+Tab')
  expect(await focus()).toBe('Open the page')

  // Closing the dialog returns to the previous page.
  await page.keyboard.press('Escape')
  await dialog.waitFor({ state: 'detached' })
  expect([await focus(), await page.evaluate(() => scrollY), new URL(page.url()).pathname]).toEqual([
    'Glaze recipes',
    place,
    '/',
  ])

  await page.keyboard.press('Enter')
  await page.getByRole('textbox', { name: 'Password' }).fill('wrong')
  await page.keyboard.press('Enter')
  await expect.poll(() => dialog.getByRole('alert').textContent()).toBe('Please enter the correct password.')
  // The browser notes the refusal itself.
  expect(takeConsole()).toHaveLength(1)
  expect(await page.getByRole('textbox', { name: 'Password' }).inputValue()).toBe('wrong')
  await page.getByRole('textbox', { name: 'Password' }).fill('celadon')
  await page.keyboard.press('Enter')
  await page.getByText('Six glazes for 1,260 degrees').waitFor()
  await dialog.waitFor({ state: 'detached' })
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(0)

  await page.getByRole('link', { name: 'Home', exact: true }).first().click()
  await expect.poll(() => page.evaluate('feskInstance.$model.NavigationBaseAspect.isduringTransition')).toBe(false)
  await link.click()
  await expect.poll(() => new URL(page.url()).pathname).toBe('/recipes')
  expect(await page.evaluate(() => JSON.stringify(history.state) + location.href)).not.toContain('celadon')
})

test("a members' page opens after the log-in, greets, and closes with the log-out", async () => {
  const host = await serve({ site: small(), hasReports: true })
  const page = await openPage()
  await page.goto(`${host.address}/seconds`)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  host.fail('member/login', 0)
  await fillIn(page)
  await expect.poll(() => page.getByRole('alert').textContent()).toBe('Something went wrong. Try again later.')
  expect(takeConsole()).toHaveLength(1)
  host.restore()
  // As some password managers do. Then there is no event that we could stop.
  await page.getByLabel('Email').evaluate((field: HTMLInputElement) => field.form!.submit())
  await fillIn(page)
  await page.getByText('Hello Ana').waitFor()
  expect(page.url()).toBe(`${host.address}/seconds`)
  expect(await page.evaluate(() => document.cookie)).not.toContain('smSession')
  // The owner's statistics tell members apart.
  await page.getByRole('link', { name: 'Home', exact: true }).first().click()
  await expect.poll(() => host.received('/bi/bt').at(-1)?.query['mid']).toMatch(/^[\w-]{36}$/)
  // The report leaves before the page has its entry in the history.
  await expect.poll(() => new URL(page.url()).pathname).toBe('/')
  await page.goBack()
  await page.reload()
  await page.getByText('Hello Ana').waitFor()
  await clickLogOut(page)
  await page.getByRole('dialog', { name: 'Sign up' }).waitFor()
  expect(await page.getByText('On the shelf this week').count()).toBe(0)
})

async function clickLogOut(page: Page): Promise<void> {
  const button = page.getByRole('button', { name: 'Log out' })
  if (!(await button.isVisible())) await page.getByLabel('My pages').click()
  await button.click()
}

async function fillIn(page: Page): Promise<void> {
  await page.getByLabel('Email').fill(tryOut.email)
  await page.getByRole('textbox', { name: 'Password' }).fill(tryOut.password)
  await page.keyboard.press('Enter')
}
/** Logs in where the page asks for it. */
async function enter(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await fillIn(page)
}
async function logIn(page: Page): Promise<void> {
  await page.goto(`${host.address}/seconds`)
  await enter(page)
  await page.getByText('Hello Ana').waitFor()
}

test("a link to a place on a members' page leads there after the log-in", async () => {
  const page = await openPage()
  await page.goto(`${host.address}/seconds#SITE_FOOTER`)
  await enter(page)
  await page.getByText('Hello Ana').waitFor()
  await expect.poll(() => page.evaluate('scrollY')).toBeGreaterThan(1000)
  expect(new URL(page.url()).hash).toBe('#SITE_FOOTER')
})

test('who logs out leaves nothing behind: not on Back, nor in another tab, nor in a page that the browser kept', async () => {
  const page = await openPage()
  const isClosed = async (tab: Page) => {
    await tab.getByRole('dialog', { name: 'Sign up' }).waitFor()
    expect(await tab.getByText(/Hello Ana|On the shelf this week/).count()).toBe(0)
  }
  await logIn(page)
  const other = await page.context().newPage()
  await other.goto(host.address)
  await other.waitForFunction('window.APP_LOADED')
  await other.evaluate(`feskInstance.$call('logout')`)
  await isClosed(page)

  await enter(page)
  await page.getByText('Hello Ana').waitFor()
  await page.goto(`${host.address}/pots`)
  await page.waitForFunction('window.APP_LOADED')
  await Promise.all([page.waitForEvent('load'), page.evaluate(`feskInstance.$call('logout')`)])
  await page.goBack()
  await isClosed(page)

  // The session has ended on the server alone, while the browser kept the page in its memory.
  await enter(page)
  await page.getByText('Hello Ana').waitFor()
  await page.context().clearCookies()
  await page.evaluate(() => void window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })))
  await isClosed(page)
})

const logInBar = { type: 'LoginSocialBar', language: 'en', showLoggedInText: true, loggedInText: 'Hello' }
const siteWithBar = (): Site => ({
  ...siteOf([{ style: 'loginBar', box: [0, 0, 300, 40], mobile: undefined, data: logInBar }]),
  guards: { club: 'members' },
})

test('a log-in bar with text only has no picture of the member', async () => {
  const bars = [logInBar, { ...logInBar, loggedInMember: 'textOnly' }].map((data, at) => ({
    ...{ id: `bar-${at}-`, style: 'loginBar' as const, mobile: undefined, data },
    box: [0, at * 60, 300, 40] as const,
  }))
  const own = await serve({ site: { ...siteOf(bars), guards: { club: 'members' } } })
  const page = await openPage()
  await page.goto(own.address)
  await page.getByRole('button', { name: 'Log in' }).first().click()
  await fillIn(page)
  await page.getByText('Hello Ana').last().waitFor()
  const barsWithPicture = async () => {
    // The service may still be answering who he is, without a picture.
    await page.evaluate("feskInstance.setMemberDetails({ attributes: { imageUrl: '/media/bay.jpg' } })")
    return page.locator('img').evaluateAll(all => all.map(image => image.parentElement!.id))
  }
  await expect.poll(barsWithPicture).toEqual(['bar-0-bar'])
})

test('who has logged in in one tab needs no dialog in the others, and stays logged in while he scrolls', async () => {
  const own = await serve({ site: siteWithBar() })
  const page = await openPage()
  const [asking, quiet] = [await page.context().newPage(), await page.context().newPage()]
  for (const tab of [page, asking, quiet]) {
    await tab.goto(own.address)
    if (tab !== quiet) await tab.getByRole('button', { name: 'Log in' }).click()
  }
  await fillIn(page)
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.keyboard.press('Space')
  await asking.getByRole('dialog').waitFor({ state: 'detached' })
  await quiet.getByRole('button', { name: 'Log in' }).click()
  for (const tab of [asking, quiet, page]) await tab.getByText('Hello Ana').waitFor()
  expect(await quiet.getByRole('dialog').count()).toBe(0)
})

test('who comes back to a page that the browser has kept from before his log-in is still logged in', async () => {
  const own = await serve({ site: siteWithBar() })
  const page = await openPage()
  await page.goto(own.address)
  await page.getByRole('button', { name: 'Log in' }).click()
  await fillIn(page)
  await page.getByText('Hello Ana').waitFor()
  await page.goto(`${host.address}/pots`)
  const before = own.received(/^\/$/).length
  await page.goBack()
  await page.getByText('Hello Ana').waitFor()
  expect(own.received(/^\/$/)).toHaveLength(before)
})

test('a member is greeted once his name is known, or after a while without it', async () => {
  const page = await openPage()
  await logIn(page)
  const answers: (() => void)[] = []
  await page.route('**/quv-sm-webapp/member/*', async route => {
    await new Promise<void>(resolve => answers.push(resolve))
    await route.continue()
  })
  await page.reload({ waitUntil: 'commit' })
  const greeting = page.locator('#login-bar span')
  await greeting.waitFor({ state: 'attached' })
  expect(await greeting.isVisible()).toBe(false)
  await greeting.waitFor()
  expect(await greeting.textContent()).toBe('Hello ')
  await expect.poll(() => answers.length).toBeGreaterThan(0)
  for (const answer of answers) answer()
  await page.getByText('Hello Ana').waitFor()
})

test("a members' page that a cache has kept for everybody opens for a member, also by a quick click", async () => {
  const page = await openPage()
  await logIn(page)
  const query = '?experiments=bv_dynamicModelRequest'
  for (const path of ['/seconds', '/']) {
    const body = await (await fetch(host.address + path + query)).text()
    await page.route(host.address + path + query, route => route.fulfill({ body, contentType: 'text/html' }))
  }
  host.delay('/authorize/', 500)
  await page.goto(`${host.address}/seconds${query}`)
  await page.getByText('On the shelf this week').waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
  await page.goto(`${host.address}/${query}`)
  await page.getByRole('link', { name: 'Seconds for members' }).click()
  await page.getByText('On the shelf this week').waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
  host.restore()
})

test('a popup for members asks for the log-in, by a click and by its address, and then opens', async () => {
  const site = small()
  const items = site.pages['masterPage']!.data['document_data']!
  Object.assign(items['evenings']!, { pageSecurity: { requireLogin: true } })
  const own = await serve({ site: { ...site, guards: { evenings: 'members' } } })
  const page = await openPage()
  const door = page.getByRole('dialog', { name: 'Sign up' })
  await page.goto(`${own.address}/workshop`)
  await page.getByRole('button', { name: 'See the next evenings' }).click()
  await door.waitFor()
  await page.keyboard.press('Escape')
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
  expect(new URL(page.url()).pathname).toBe('/workshop')
  await page.goto(`${own.address}/evenings`)
  await door.waitFor()
  expect(await page.getByRole('dialog').count()).toBe(1)
  await enter(page)
  await page.getByRole('dialog').getByText('The next evenings').waitFor()
})

test('where one reads from right to left, a dialog begins at its right side', async () => {
  const page = await openHome()
  await page.evaluate(`feskInstance.$call('showAuthenticationDialog', { language: 'he' })`)
  const sideOf = async (tag: string) => {
    const { x, width } = (await page.locator(`[role=dialog] ${tag}`).first().boundingBox())!
    return x + width
  }
  expect(await sideOf('h2')).toBe(await sideOf('form'))
  await page.keyboard.press('Escape')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
})

test('where another member comes after the session of the first has expired, no tab shows the first any more', async () => {
  const page = await openPage()
  await logIn(page)
  await page.context().clearCookies()
  const other = await page.context().newPage()
  await other.goto(`${host.address}/seconds`)
  await other.getByLabel('Email').fill('bea@example.com')
  for (const name of ['Password', 'Type it again']) await other.getByRole('textbox', { name }).fill('red clay')
  await other.keyboard.press('Enter')
  await other.getByText('Hello bea').waitFor()
  await page.getByText('Hello bea').waitFor()
})

test('who goes on in a tab whose session has expired long ago finds nothing of the member', async () => {
  const page = await openPage()
  await logIn(page)
  await page.context().clearCookies()
  await page.evaluate(() => {
    const { now } = Date
    Date.now = () => now() + 3_600_000
  })
  const isLoaded = page.waitForEvent('load')
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'pots' })`)
  await isLoaded
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.getByText('Hello Ana').count()).toBe(0)
  expect(new URL(page.url()).pathname).toBe('/pots')
})

test('a log-out that fails says so', async () => {
  const page = await openPage()
  await logIn(page)
  host.fail('tokens/logout', 0)
  await clickLogOut(page)
  const dialog = page.getByRole('dialog', { name: 'You are still logged in' })
  await dialog.getByRole('button', { name: 'OK' }).click()
  await dialog.waitFor({ state: 'detached' })
  expect(takeConsole()).toHaveLength(1)
  host.restore()
  await clickLogOut(page)
  await page.getByRole('dialog', { name: 'Sign up' }).waitFor()
})

test("a new password for a members' page takes its token out of the address", async () => {
  const mails: Mail[] = []
  const own = await serve({ site: small(), onMail: mail => mails.push(mail) })
  const page = await openPage()
  await page.goto(`${own.address}/seconds`)
  // What he has typed into one dialog is in the next.
  await page.getByLabel('Email').fill(tryOut.email)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await expect.poll(() => page.evaluate(() => document.activeElement?.getAttribute('name'))).toBe('password')
  await page.getByRole('button', { name: 'Forgot your password?' }).click()
  await page.getByRole('dialog', { name: 'New password' }).getByLabel('Email').press('Enter')
  await expect.poll(() => mails.length).toBe(1)
  // A link that has expired leads to the next one.
  await page.goto(`${own.address}/seconds?forgotPasswordToken=old&forgotPasswordLang=en`)
  await page.getByRole('button', { name: 'Send me a new link' }).click()
  await expect.poll(() => page.url()).toBe(`${own.address}/seconds`)
  await page.getByLabel('Email').fill(tryOut.email)
  await page.keyboard.press('Enter')
  await expect.poll(() => mails.length).toBe(2)
  await page.goto(mails[1]!.link)
  for (const name of ['New password', 'Type it again']) await page.getByRole('textbox', { name }).fill('more clay')
  await page.keyboard.press('Enter')
  await page.getByRole('dialog', { name: 'Your password has changed' }).waitFor()
  await expect.poll(() => page.url()).toBe(`${own.address}/seconds`)
  await page.reload()
  await page.getByRole('dialog', { name: 'Sign up' }).waitFor()
})

test('on sites with older addresses, the mailed link leads back to the page, also where links leave out the query', async () => {
  const mails: Mail[] = []
  const rendererModel = {
    urlFormatModel: { format: 'hashBang' as const },
    runningExperiments: { removeQueryParams: 'new' },
  }
  const own = await serve({ site: { ...small(), records: { rendererModel } }, onMail: mail => mails.push(mail) })
  const page = await openPage()
  await page.goto(`${own.address}/#!seconds/seconds`)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await page.getByRole('button', { name: 'Forgot your password?' }).click()
  await page.getByLabel('Email').fill(tryOut.email)
  await page.keyboard.press('Enter')
  await expect.poll(() => mails[0]?.link).toMatch(/#!seconds\/seconds$/)
  await page.goto('about:blank')
  await page.goto(mails[0]!.link)
  for (const name of ['New password', 'Type it again']) await page.getByRole('textbox', { name }).fill('more clay')
  await page.keyboard.press('Enter')
  await page.getByRole('dialog', { name: 'Your password has changed' }).waitFor()
  await expect.poll(() => page.url()).toBe(`${own.address}/#!seconds/seconds`)
  takeConsole()
})

test('on phones the menu has the log-in, and makes room for its dialog', async () => {
  const data = { type: 'TinyMenu', menuRef: '#CUSTOM_MAIN_MENU', loginSocialBarRef: logInBar }
  const site = siteOf([{ id: 'menu', style: 'loginBar', box: undefined, mobile: [260, 20, 40, 40], data }])
  const skin = 'wysiwyg.viewer.skins.mobile.TinyMenuFullScreenSkin'
  const menu = { componentType: 'wysiwyg.viewer.components.mobile.TinyMenu', skin, styleId: '' }
  Object.assign(site.pages['home']!.structure.mobileComponents![0]!, menu)
  const own = await serve({ site: { ...site, guards: { club: 'members' } } })
  const page = await openPage(phone)
  await page.goto(own.address)
  const open = page.locator('#menumenuButton')
  await open.click()
  await page.locator('#menu').getByRole('button', { name: 'Log in' }).click()
  await fillIn(page)
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await open.click()
  await page.locator('#menu').getByText('Hello Ana').waitFor()
})

test('where the theme is dark, one can read dialogs, languages, who is logged in, and that a page isn’t there', async () => {
  const site = exampleSite()
  const theme = site.pages['masterPage']!.data['theme_data']!['THEME_DATA'] as unknown as { color: string[] }
  Object.assign(theme.color, { 11: '#111111', 15: '#EEEEEE', 18: '#FFFFFF' })
  const dark = await serve({ site })
  const page = await openPage()
  await page.goto(`${dark.address}/recipes`)
  const colors = await page.getByRole('dialog').evaluate(one => {
    const { color, backgroundColor } = getComputedStyle(one)
    return [color, backgroundColor]
  })
  expect(colors).toEqual(['rgb(238, 238, 238)', 'rgb(17, 17, 17)'])
  const button = page.getByRole('button', { name: 'Open the page' })
  expect(await button.evaluate(one => getComputedStyle(one).color)).toBe('lab(0 0 0)')
  await page.goto(`${dark.address}/seconds`)
  await enter(page)
  const picture = page.locator('#login-bar path')
  await expect.poll(() => picture.evaluate(one => getComputedStyle(one).fill)).toBe('rgb(238, 238, 238)')
  await page.goto(`${dark.address}/gone`)
  const behind = () =>
    page
      .locator('#SITE_BACKGROUND, #SITE_BACKGROUND *')
      .evaluateAll(layers => layers.map(one => getComputedStyle(one).backgroundColor))
  await expect.poll(behind).toContain('rgb(17, 17, 17)')
  // Without colours of its own, the browser's list has the light text of the header, on white.
  const language = await page
    .locator('#languages option')
    .first()
    .evaluate(one => {
      const { color, backgroundColor } = getComputedStyle(one)
      return [color, backgroundColor]
    })
  expect(language).toEqual(['rgb(0, 0, 0)', 'rgb(255, 255, 255)'])
  // The browser notes the refused and the missing page.
  takeConsole()
})

test('on phones, a long email address stays within the notice that names it', async () => {
  const clientSpecMap = { 7: { type: 'sitemembers', collectionType: 'ApplyForMembership' } } as const
  const own = await serve({ site: { ...small(), records: { rendererModel: { clientSpecMap } } } })
  const page = await openPage(phone)
  await page.goto(`${own.address}/seconds`)
  await page.getByLabel('Email').fill('margarida.vasconcelos@ceramics.example')
  await page.getByRole('textbox', { name: 'Password' }).fill('secret')
  await page.getByRole('textbox', { name: 'Type it again' }).fill('secret')
  await page.keyboard.press('Enter')
  await page.getByText('The site owner will look at your request').waitFor()
  const over = await page.getByRole('dialog').evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
  expect(over).toBe(0)
})

test('a double click on the log-in opens it, and a click beside the dialog closes it', async () => {
  const page = await openHome()
  // As the button of the log-in bar does.
  await page.evaluate("document.onclick = () => feskInstance.$call('showAuthenticationDialog')")
  await page.mouse.move(5, 300)
  await page.mouse.down()
  await page.mouse.up()
  const dialog = page.getByRole('dialog')
  await dialog.waitFor()
  await page.evaluate('document.onclick = null')
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  await page.waitForTimeout(300)
  expect(await dialog.count()).toBe(1)
  await page.mouse.click(5, 300)
  await dialog.waitFor({ state: 'detached' })
})

test('a log-in bar that was designed too narrow makes room, and its list stays on the page', async () => {
  const site = small()
  const bar = site.pages['seconds']!.structure.components![0]!.components!.find(({ id }) => id === 'login-bar')!
  Object.assign(bar.layout!, { x: 0, width: 10 })
  const own = await serve({ site })
  const page = await openPage({ viewport: { width: 980, height: 800 } })
  await page.goto(`${own.address}/seconds`)
  await enter(page)
  await page.getByText('Hello Ana').click()
  await expect.poll(async () => (await page.locator('#login-bar ul').boundingBox())!.x).toBe(0)
  expect((await page.locator('#login-bar span').boundingBox())!.width).toBeGreaterThanOrEqual(50)
  // The name stands in a second line, where nothing cuts it off.
  const isNameThere = await page.locator('#login-bar span').evaluate(greeting => {
    const name = document.createRange()
    name.setStart(greeting.firstChild!, 'Hello '.length)
    name.setEndAfter(greeting.firstChild!)
    const [text, box] = [name, greeting].map(one => one.getBoundingClientRect())
    return text!.right <= box!.right && text!.bottom <= box!.bottom + 1
  })
  expect(isNameThere).toBe(true)
  await page.keyboard.press('Escape')
  await expect.poll(() => page.locator('#login-bar ul').isVisible()).toBe(false)
})

test('"back" asks for the password as a link does, and who gives up is where he was', async () => {
  const page = await openPage()
  await page.goto(`${host.address}/recipes`)
  const dialog = page.getByRole('dialog', { name: 'This page has a password' })
  const giveUp = async () => {
    await dialog.waitFor()
    await page.keyboard.press('Escape')
    await dialog.waitFor({ state: 'detached' })
    await expect.poll(() => new URL(page.url()).pathname).toBe('/')
    await page.getByText('Made slowly').waitFor()
  }
  await giveUp()
  await page.goBack()
  await giveUp()
  expect(await page.getByText('Six glazes for 1,260 degrees').count()).toBe(0)
})

test('"back" and "forward" lead to a router’s page with a password, as often as one likes', async () => {
  const routers = { configMap: { members: { pages: { ana: 'recipes' } } } }
  const { address } = await serve({ site: { ...small(), records: { rendererModel: { routers } } } })
  const page = await openLive(address)
  await page.evaluate(`feskInstance.$call('navigateTo', { href: '${address}/members/ana' })`)
  await page.getByRole('textbox', { name: 'Password' }).fill('celadon')
  await page.keyboard.press('Enter')
  const recipes = page.getByText('Six glazes for 1,260 degrees')
  for (let trip = 0; trip < 2; trip++) {
    await recipes.waitFor()
    await page.goBack()
    await recipes.waitFor({ state: 'hidden' })
    await page.goForward()
  }
  await recipes.waitFor()
})

test('a page’s password dialog closes when site code leads to another page', async () => {
  const page = await openHome()
  for (const [target, heading] of [
    ['workshop', 'Nothing here is in a hurry'],
    ['home', 'Made slowly'],
  ] as const) {
    await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'recipes' })`)
    await page.getByRole('dialog', { name: 'This page has a password' }).waitFor()
    await page.evaluate(`feskInstance.$call('navigateTo', { pageId: '${target}' })`)
    await page.getByText(heading).waitFor()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
})

test('"back" closes a log-in, also one that an application has asked for', async () => {
  const page = await openHome()
  await page.getByRole('link', { name: 'Pots', exact: true }).first().click()
  await expect.poll(() => new URL(page.url()).pathname).toBe('/pots')
  await page.evaluate(
    `feskInstance.$call('showAuthenticationDialog', { cancelCallback: () => document.body.append('Nobody came.') })`,
  )
  await page.getByRole('dialog').waitFor()
  await page.goBack()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.getByText('Nobody came.').waitFor()
  await page.getByRole('link', { name: 'Home', exact: true }).click()
  await page.getByText('Made slowly').waitFor()
})

test('who has an account elsewhere comes in through its window, or closes it and stays where he was', async () => {
  const page = await openPage()
  await page.goto(`${host.address}/seconds`)
  const open = async () => {
    const [popup] = await Promise.all([
      page.waitForEvent('popup'),
      page.getByRole('button', { name: 'Continue with Google' }).click(),
    ])
    return popup
  }
  await (await open()).close()
  const popup = await open()
  await popup.getByRole('button', { name: 'Go on as Ana' }).click()
  await page.getByText('Hello Ana').waitFor()
  await expect.poll(() => popup.isClosed()).toBe(true)
  const { body } = host.received('social/token/handle')[0]!
  expect(JSON.parse(body)).toMatchObject({
    provider: 'google',
    mode: 'signUpDialog',
    lang: 'en',
    privacyStatus: 'PRIVATE',
  })
})

test('where the whole site is for members, the way back from a forgotten password leads to the same door', async () => {
  const site = small()
  Object.assign(site.pages['masterPage']!.data.document_data!['home']!, { pageSecurity: { requireLogin: true } })
  const own = await serve({ site: { ...site, guards: { home: 'members', seconds: 'members' } } })
  const page = await openPage()
  await page.goto(`${own.address}/seconds`)
  const door = page.getByRole('dialog', { name: 'Sign up' })
  await door.waitFor()
  expect(await page.getByRole('button', { name: 'Close' }).count()).toBe(0)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await page.getByRole('button', { name: 'Forgot your password?' }).click()
  await page.getByRole('button', { name: 'Close' }).click()
  await door.waitFor()
  expect(new URL(page.url()).pathname).toBe('/seconds')
})

test("the site's own sign-up page stands for the dialog, for who gives up as for who comes in", async () => {
  const site = small()
  Object.assign(site.pages['masterPage']!.data.document_data!['masterPage']!['smSettings'], {
    customSignUpPageId: 'ask',
  })
  const own = await serve({ site })
  const page = await openPage()
  const options = () => page.evaluate('feskInstance.$model.SiteMembersAspect.dialogOptions')
  await page.goto(`${own.address}/seconds`)
  await page.getByText('Write to us').waitFor()
  await page.keyboard.press('Escape')
  await expect.poll(() => new URL(page.url()).pathname).toBe('/')
  expect(await options()).toBe(null)
  await page.getByRole('link', { name: 'Seconds for members' }).click()
  await page.getByText('Write to us').waitFor()
  await page.evaluate(`feskInstance.$call('loginUser', ${JSON.stringify(tryOut)})`)
  await page.getByText('On the shelf this week').waitFor()
  expect(await options()).toBe(null)
})

test('who taps "Send the link" again and again gets one mail', async () => {
  const mails: Mail[] = []
  const own = await serve({ site: small(), onMail: mail => mails.push(mail) })
  const page = await openPage()
  await page.goto(`${own.address}/seconds`)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await page.getByRole('button', { name: 'Forgot your password?' }).click()
  const dialog = page.getByRole('dialog', { name: 'New password' })
  await dialog.getByLabel('Email').fill(tryOut.email)
  await dialog.locator('button:not([type=button])').evaluate((button: HTMLElement) => {
    for (let times = 0; times < 12; times++) button.click()
  })
  await dialog.waitFor({ state: 'detached' })
  expect(mails).toHaveLength(1)
})
