/*
 * Drives contact forms in a browser page against small sites that each test serves for itself.
 * Some tests open the form as a popup of shortSite, others place a single form with the id
 * "letter" on a page. The request to the activities address is the hinge: tests answer it
 * themselves, hold it back or act while it is pending, so their routes must be in place before the
 * form is sent. What the page changes in its own time is polled or waited for, and what must
 * already hold is read once.
 */
import { expect, test } from 'vitest'
import { button, type Part, pageLink, siteOf, text, words } from '../../../dev-host'
import { askPage } from '../../../dev-host/site/ask'
import { eveningsPage } from '../../../dev-host/site/evenings'
import { openLive, openPage, serve, takeConsole } from '../../../tests/browser'

/** The example's popups with their forms, and little on the pages below. */
const shortSite = {
  ...siteOf({
    home: [],
    workshop: [button('See the next evenings', pageLink('evenings'), [0, 80, 210, 48], undefined)],
    ask: askPage,
    evenings: eveningsPage,
  }),
  // This service hears of each message.
  records: { facebookRemarketing: '100000000000001' },
}

// Walks one form through its whole life: three marked fields, three failed attempts, one success
// and a second click. The steps build on each other, since the text typed early must survive until
// the message arrives.
test('a visitor hears what is missing, writes, and keeps his text where it could not be sent', async () => {
  const host = await serve({ site: shortSite, hasReports: true })
  const page = await openPage()
  await page.goto(`${host.address}/ask`)
  const [send, status, message] = [
    page.getByRole('button', { name: 'Send' }),
    page.getByRole('status'),
    page.locator('textarea'),
  ]
  await send.click()
  await expect.poll(() => page.getByRole('alert').count()).toBe(3)
  // The first of the marked fields gets the focus, so the visitor can start to type at once.
  expect(await page.evaluate(() => (document.activeElement as HTMLInputElement).name)).toBe('name')
  expect(host.received('activities')).toHaveLength(0)

  // Blanks alone don't count as a name, so all three marks stay.
  await page.locator('input[name=name]').fill('  ')
  await send.click()
  expect(await page.getByRole('alert').count()).toBe(3)

  await page.locator('input[name=name]').fill('Ann Lee')
  // An address without a dot in its domain is still refused. Only the mark of the name goes, which
  // leaves two: email and message.
  await page.locator('input[name=email]').fill('ann@example')
  expect(await page.getByRole('alert').count()).toBe(2)
  await page.locator('input[name=email]').fill('ann@example.com')
  // With one field still marked, the notice stands.
  expect(await status.innerText()).toContain('marked fields')
  await message.fill('A jug, please')
  await expect.poll(() => status.innerText()).toBe('')
  // A network that wants a sign-in first can answer any request with its own page and status 200.
  // The status alone therefore doesn't prove that the message arrived.
  const signInPage = { status: 200, contentType: 'text/html', body: '<p>Welcome to the hotel. Please sign in.' }
  // Three ways to fail: an error status, a page instead of JSON, and JSON that carries an error
  // code. Each must keep the text and ask for another try.
  for (const answer of [{ status: 503 }, signInPage, { status: 200, json: { errorCode: -15 } }]) {
    await page.route('**/activities?*', route => route.fulfill(answer))
    await send.click()
    await expect.poll(() => status.innerText()).toContain('try again')
    expect(await message.inputValue()).toBe('A jug, please')
    // Without this, the last false answer would also meet the attempt with the Enter key below,
    // which has to reach the host.
    await page.unrouteAll()
  }
  takeConsole()
  // Who uses the keyboard can try again at once.
  expect(await send.evaluate(button => button === document.activeElement)).toBe(true)
  // The host keeps what the page told the advertising service. A lead may be told only once a
  // message has arrived: none after the three failures, one after the success.
  const leads = () => host.received('/analytics/facebookPixel/told').filter(({ body }) => body.includes('Lead'))
  expect(leads()).toEqual([])
  await page.keyboard.press('Enter')
  await expect.poll(() => status.innerText()).toContain('on its way')
  // As the second half of a double click does.
  await send.click()
  // The form is empty by now, so a second click taken as a new attempt would mark the fields and
  // replace the answer.
  expect(await status.innerText()).toContain('on its way')
  expect([await message.inputValue(), await page.getByRole('alert').count()]).toEqual(['', 0])
  await expect.poll(() => leads().length).toBe(1)
})

// The form is 400 high and the window only 330, so the answer below the last field is out of sight
// unless the page scrolls to it.
test('who sends a form by the keyboard from its first field sees the answer below the last one', async () => {
  const host = await serve({
    site: siteOf([
      { id: 'letter', style: 'contactForm', box: [0, 0, 400, 400], mobile: undefined, data: { type: 'ContactForm' } },
    ]),
  })
  // As high as what an open keyboard leaves of a phone's screen.
  const page = await openLive(host.address, { viewport: { width: 390, height: 330 } })
  const fields = page.locator('#letter input, #letter textarea')
  // One text serves for all fields, because it is also a valid email address.
  for (const field of await fields.all()) await field.fill('ann@example.com')
  await fields.first().press('Enter')
  const answer = page.getByText('on its way')
  await answer.waitFor()
  const { y, height } = (await answer.boundingBox())!
  // The whole line must be in the window: with a top of 300 and a height of 24 it ends at 324 and
  // passes, with a top of 310 it ends at 334 and fails.
  expect(y >= 0 && y + height <= 330).toBe(true)
})

test('what a visitor has written is still there when he opens the popup again', async () => {
  const host = await serve({ site: shortSite })
  const page = await openPage()
  await page.goto(`${host.address}/workshop`)
  const open = async () => {
    await page.getByText('See the next evenings').click()
    await page.getByText('Ask for a place').click()
  }
  await open()
  await page.locator('textarea').fill('A jug, please')
  await page.getByText('Close', { exact: true }).click()
  // The old field must be gone first. Otherwise the last check could read the popup that is just
  // closing, which proves nothing about the new one.
  await page.locator('textarea').waitFor({ state: 'detached' })
  await open()
  expect(await page.locator('textarea').inputValue()).toBe('A jug, please')
})

test('who leaves while his message is on its way hears the answer when he comes back', async () => {
  const host = await serve({ site: shortSite })
  const page = await openLive(`${host.address}/ask`)
  const dialog = page.getByRole('dialog')
  const message = dialog.locator('textarea')
  for (const field of await dialog.locator('input, textarea').all()) await field.fill('ann@example.com')
  let answer = () => {}
  // A promise runs its function at once, so answer already releases the held request when it is
  // called further down.
  const isAnswered = new Promise<void>(resolve => {
    answer = resolve
  })
  await page.route('**/activities?*', async route => {
    await isAnswered
    await route.continue()
  })
  // The wait starts before the click, as a request sent in between would be missed. The wait for
  // the response below is set up early for the same reason.
  const asked = page.waitForRequest('**/activities?*')
  await dialog.getByRole('button', { name: 'Send' }).click()
  await asked
  await dialog.getByText('Close', { exact: true }).click()
  await message.waitFor({ state: 'detached' })
  const answered = page.waitForResponse('**/activities?*')
  answer()
  await answered
  // Moves within the running page. Loading the address anew would discard the state in which the
  // form keeps its pending message.
  await page.evaluate(() => void window.feskInstance.$call('navigateTo', { href: `${location.origin}/ask` }))
  await dialog.getByText('on its way').waitFor()
  // The text was sent successfully, so it is cleared even though its form was closed when the
  // answer came.
  expect(await message.inputValue()).toBe('')
})

// The second case turns JavaScript off in the page, so the server's markup and styles alone must
// make the room.
test.each([
  ['though its code comes late', {}],
  ['before there is any code', { rendersPages: true }],
])('what lies below a form makes room for its fields, %s', async (_, options) => {
  const form: Part = {
    id: 'letter',
    style: 'contactForm',
    box: [0, 0, 400, 100],
    mobile: undefined,
    data: { type: 'ContactForm' },
  }
  const host = await serve({
    ...options,
    site: siteOf([form, { ...text(words('bodyM', 'Or call us.'), [0, 120, 400, 30]), id: 'below' }]),
  })
  const page = await openPage({ javaScriptEnabled: !('rendersPages' in options) })
  await page.goto(host.address)
  const gap = () =>
    page.evaluate(() => {
      // While either element is missing, the gap counts as -1, so the poll goes on instead of
      // failing on null.
      const [send, below] = [document.querySelector('#letter button'), document.getElementById('below')]
      return send && below ? below.getBoundingClientRect().top - send.getBoundingClientRect().bottom : -1
    })
  await expect.poll(gap).toBeGreaterThan(0)
  if ('rendersPages' in options) return
  // As who pulls at the corner of the field does.
  await page.locator('textarea').evaluate(field => (field.style.height = '400px'))
  await expect.poll(gap).toBeGreaterThan(0)
})

test('the answer finds its line below the fields free, so nothing twitches while the form is sent', async () => {
  const form: Part = {
    id: 'letter',
    style: 'contactForm',
    box: [0, 0, 240, 200],
    mobile: undefined,
    data: { type: 'ContactForm', successMessage: 'Sent.' },
  }
  const host = await serve({ site: siteOf([form]) })
  const page = await openLive(host.address)
  // The button moves if anything above it changes its height. Its offset while the request is
  // pending must equal the one after the answer is shown.
  const place = () => page.evaluate(() => document.querySelector<HTMLElement>('#letter button')!.offsetTop)
  for (const input of await page.locator('#letter input, #letter textarea').all()) await input.fill('ann@example.com')
  let meanwhile = 0
  await page.route('**/activities?*', async route => {
    meanwhile = await place()
    await route.continue()
  })
  await page.getByRole('button', { name: 'Send' }).click()
  await page.getByText('Sent.').waitFor()
  expect(await place()).toBe(meanwhile)
  // What is written in white fields may be dark, and so may the page around them.
  const colorOf = (part: string) =>
    page
      .locator(`#letter ${part}`)
      .first()
      .evaluate(one => getComputedStyle(one).color)
  expect(await colorOf('[role=status]')).toBe(await colorOf('label'))
})

test('a form reads in the direction of its labels, and keeps what was written before there was a viewer', async () => {
  const form: Part = {
    id: 'letter',
    style: 'contactForm',
    box: [0, 0, 400, 200],
    mobile: undefined,
    data: { type: 'ContactForm', dynamicFields: [{ name: 'name', displayLabel: 'שם' }] },
  }
  const site = siteOf([form])
  const host = await serve({ site, rendersPages: true })
  const page = await openPage()
  let start = () => {}
  const isRead = new Promise<void>(resolve => {
    start = resolve
  })
  // Holds back the scripts until start is called, so that the name is typed into the server's
  // markup before any code runs.
  await page.route(/\.[jt]s(\?|$)|@/, async route => {
    await isRead
    await route.continue()
  })
  // Waiting for the load event would never end here, since the scripts are held until after the
  // field is filled.
  await page.goto(host.address, { waitUntil: 'commit' })
  const field = page.locator('#letter input')
  await field.fill('Ann')
  start()
  await page.waitForFunction('window.APP_LOADED')
  // The written name is in Latin letters, so the direction can only come from the Hebrew label.
  expect(await field.evaluate(input => getComputedStyle(input).direction)).toBe('rtl')
  const written = () => page.evaluate(() => (window.feskInstance.compProps['letter'] as any).compData.written)
  await expect.poll(written).toEqual(['Ann'])
})

test('what a visitor writes while his message is on its way stays, though the looks of other parts never come', async () => {
  const parts: Part[] = [
    { style: 'contactForm', id: 'letter', box: [0, 0, 400, 400], mobile: undefined, data: { type: 'ContactForm' } },
    { style: 'table', box: [0, 500, 400, 100], mobile: undefined, data: { type: 'Table' } },
  ]
  const host = await serve({ site: siteOf(parts), rendersPages: true })
  const page = await openPage()
  await page.route('**/*-others.js', request => request.abort())
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const message = page.locator('#letter textarea')
  for (const input of await page.locator('#letter input, #letter textarea').all()) await input.fill('ann@example.com')
  await page.route('**/activities?*', async route => {
    // Changes the message after it was sent but before it is answered. Success may clear only what
    // was really sent, not this newer text.
    await message.fill('And a jug, please')
    await route.continue()
  })
  await page.getByRole('button', { name: 'Send' }).click()
  await page.getByText('on its way').waitFor()
  expect(await message.inputValue()).toBe('And a jug, please')
  takeConsole()
})

test.each([
  ['contactform.VerticalForm', 'font_8', 'anchors'],
  ['contactform.FullWidthButtonSkin', 'font_8', 'anchors'],
  ['contactform.VerticalForm', 'font_6', 'anchors'],
  ['contactform.VerticalForm', 'font_6', 'mesh'],
  // The server doesn't have this font.
  ['contactform.VerticalForm', 'normal normal normal 13px/1.3em arial', 'anchors'],
])('what lies below a form has its place before there is a viewer (%s, %s, %s)', async (skin, fnt, mechanism) => {
  const box = [0, 0, 280, 300] as const
  const dynamicFields = ['Name', 'Message'].map(name => ({ name: name.toLowerCase(), displayLabel: name }))
  const data = { type: 'ContactForm', submitButtonLabel: 'Send it now, and hear from us soon', dynamicFields }
  const site = siteOf([{ id: 'letter', style: 'contactForm', box, mobile: undefined, data }])
  const { structure } = site.pages['home']!
  const [letter] = structure.components!
  // The orders in props.ts know this skin by its long name and the full-width one by its short
  // name.
  letter!.skin = skin === 'contactform.VerticalForm' ? `wysiwyg.viewer.skins.${skin}` : skin
  const { style } = site.pages['masterPage']!.data['theme_data']![letter!.styleId!] as any
  style.properties.fnt = fnt
  const host = await serve({ site, rendersPages: true })
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto(`${host.address}/?layoutMechanism=${mechanism}`)
  const heightOf = async (id: string) => (await page.locator(id).boundingBox())!.height
  // The outer height is what the page reserves, the wrapper's is what the fields really take. The
  // estimate may be off by less than 4 pixels: 402 against 399 passes, 404 against 400 doesn't.
  expect(Math.abs((await heightOf('#letter')) - (await heightOf('#letterwrapper')))).toBeLessThan(4)
})

test('the button can be read on a light accent colour', async () => {
  const box = [0, 0, 400, 400] as const
  const data = { type: 'ContactForm' }
  const site = siteOf([{ id: 'letter', style: 'contactForm', box, mobile: undefined, data }])
  const theme = site.pages['masterPage']!.data['theme_data']!['THEME_DATA'] as unknown as { color: string[] }
  // Replaces this one colour and leaves the others of the theme as they are. It must happen before
  // the site is served.
  Object.assign(theme.color, { 18: '#FFE08A' })
  const host = await serve({ site })
  const page = await openPage()
  await page.goto(host.address)
  const button = page.getByRole('button', { name: 'Send' })
  // This is black in the notation that the browser reports, the readable choice on a light yellow.
  expect(await button.evaluate(one => getComputedStyle(one).color)).toBe('lab(0 0 0)')
})
