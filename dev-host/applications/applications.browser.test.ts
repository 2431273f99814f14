// Checks the example's application on the site: two widgets in frames of another origin.
import { pick } from 'es-toolkit'
import type { Frame, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { hold, openLive, openPage, phone, serve, shared, takeConsole } from '../../tests/browser'
import { exampleSite, type Host, type HostOptions, linksTo, type Part, type Site, siteOf, startHost, tryOut } from '..'
import { popupBox } from '../site/parts'

const { pages, records } = exampleSite()
const { sitePropertiesInfo } = records!.rendererModel!
const site = siteOf(
  { home: [], pots: [], ...pick(pages, ['wheel', 'learn', 'stranger']) },
  { title: 'Salvenna Pottery', header: linksTo('home', 'pots') },
)
/** Its page has no frames. */
const siteWithoutFrames = siteOf({
  home: [],
  wheel: [
    {
      id: 'seats-wheels',
      style: 'application',
      box: [0, 300, 980, 60],
      mobile: [20, 300, 280, 130],
      data: { type: 'TPAWidget', applicationId: '10', widgetId: 'wheels', referenceId: 'seats-wheels-1' },
    },
  ],
})
/** Only sites with members have applications. */
const served = (site: Site): HostOptions => ({
  site: { ...site, guards: { seconds: 'members' }, records: { rendererModel: { sitePropertiesInfo } } },
  rendersPages: true,
})

let host: Host
let hostWithoutFrames: Host
beforeAll(async () => {
  ;[host, hostWithoutFrames] = await Promise.all([startHost(served(site)), startHost(served(siteWithoutFrames))])
})
afterAll(() => Promise.all([host.close(), hostWithoutFrames.close()]))

const visit = (path: string, options = {}): Promise<Page> => openLive(host.address + path, options)
/** For tests that put back what they change. */
const sharedVisit = shared(visit)
async function closePopup(page: Page): Promise<void> {
  const popup = page.locator('[id^=tpaPopup-]').first()
  await popup.evaluate(({ id }) => void window.feskInstance.$call('closeWindow', id))
  await popup.waitFor({ state: 'detached' })
}
const days = (page: Page) => page.frameLocator('#seats-daysiframe')
const heights = (page: Page) =>
  page.evaluate(() => [
    document.getElementById('seats-days')!.offsetHeight,
    document.getElementById('wheel')!.offsetHeight,
  ])
/** The frame itself, whose page can be asked to say anything. */
async function frameOf(page: Page, name: string): Promise<Frame> {
  await page.frameLocator(`#seats-${name}iframe`).locator('main').waitFor()
  return page.frame({ name: `seats-${name}` })!
}

test.each([
  ['over the server’s markup', '/wheel', {}],
  ['drawn by the browser', '/wheel?clientSideRender=true', {}],
  ['on a phone', '/wheel', phone],
])('a widget grows with its content, and what is below makes room: %s', async (_, path, options) => {
  const loads = () => host.received('/seats/days?').length
  const before = loads()
  const page = await visit(path, options)
  await days(page).getByText('Thu 15 Oct').click()
  await expect.poll(async () => (await heights(page))[0]).toBeGreaterThan(300)
  const open = await heights(page)
  await days(page).getByText('Thu 15 Oct').click()
  await expect.poll(async () => (await heights(page))[0]).toBeLessThan(250)
  const [widget, whole] = await heights(page)
  expect(open[1]! - whole!).toBeGreaterThan(50)
  expect(widget).toBeGreaterThan(100)
  expect(loads() - before).toBe(1)
})

test('the frames of an application hear each other, and stay as they are while the visitor is on another page', async () => {
  const page = await visit('/wheel')
  await days(page).getByText('Thu 15 Oct').click()
  await days(page).getByRole('button', { name: 'Wheel 7' }).click()
  await page.frameLocator('#seats-seatiframe').getByText('Your seat: wheel 7, Thu 15 Oct').waitFor()
  const size = await heights(page)
  await page.getByRole('link', { name: 'Pots', exact: true }).click()
  await page.waitForURL('**/pots')
  await page.goBack()
  await days(page).getByText('Wheel 7 on Thu 15 Oct is yours.').waitFor()
  expect(await heights(page)).toEqual(size)
})

test('frames load on responsive sites too, which the browser lays out itself', async () => {
  const page = await visit('/wheel?forceResponsive=true')
  await expect.poll(() => page.locator('#seats-daysiframe').getAttribute('src')).toContain('/seats/days?')
})

test('after Back to a page with applications, the way forward is still there', async () => {
  const page = await visit('/wheel', { isHeard: true })
  await frameOf(page, 'days')
  await page.waitForLoadState('networkidle')
  await page.goto(`${host.address}/pots`)
  await page.waitForFunction('window.APP_LOADED')
  const { length } = await page.evaluate(() => ({ length: history.length }))
  // By then the service has signed the application's record anew, so its frame has another address.
  await page.goBack()
  await frameOf(page, 'days')
  await page.waitForLoadState('networkidle')
  expect(await page.evaluate(() => history.length)).toBe(length)
  await page.goForward()
  expect(new URL(page.url()).pathname).toBe('/pots')
})

/** How far its page or popup has scrolled, whenever the application of that frame hears of it. */
async function placesHeardIn(frame: Frame) {
  await frame.evaluate(() => {
    const places: number[] = []
    Object.assign(window, { places })
    addEventListener('message', ({ data }) => {
      const { eventType, params } = JSON.parse(data)
      if (eventType === 'SCROLL') places.push(params.scrollTop)
    })
  })
  return {
    places: () => frame.evaluate(() => (window as unknown as { places: number[] }).places),
    say: (type: string) =>
      frame.evaluate(type => {
        const call = { intent: 'TPA2', callId: 1, compId: 'seats-days', type, data: { eventKey: 'SCROLL' } }
        parent.postMessage(JSON.stringify(call), '*')
      }, type),
  }
}

test('an application hears where it is while the page scrolls, until it has heard enough', async () => {
  const page = await sharedVisit('/wheel')
  const frame = await frameOf(page, 'days')
  const { places, say } = await placesHeardIn(frame)
  await say('registerEventListener')
  await page.evaluate(async () => {
    for (let top = 10; top <= 200; top += 10) {
      scrollTo(0, top)
      await new Promise(requestAnimationFrame)
    }
  })
  await expect.poll(async () => (await places()).at(-1)).toBe(200)
  const { length } = await places()
  expect(length).toBeLessThan(8)
  await say('removeEventListener')
  await page.evaluate(() => scrollTo(0, 0))
  await page.waitForTimeout(400)
  expect(await places()).toHaveLength(length)
})

test('an application in a popup hears when that scrolls', async () => {
  const data = { type: 'TPAWidget', applicationId: '10', widgetId: 'days', referenceId: 'seats-days-1' }
  const [size, box] = [[280, 1900] as const, [20, 100, 240, 200] as const]
  const days: Part = { id: 'seats-days', style: 'application', box, mobile: box, data }
  const { address } = await serve(served(siteOf({ home: [], ask: [popupBox(size, size, [days])] })))
  const page = await openLive(address)
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'ask', isPopup: true })`)
  const { places, say } = await placesHeardIn(await frameOf(page, 'days'))
  await say('registerEventListener')
  const scroll = (top: number) => page.locator('#POPUPS_ROOT').evaluate((popup, top) => popup.scrollTo(0, top), top)
  await expect.poll(async () => (await scroll(299), await scroll(300), (await places()).at(-1))).toBe(300)
})

test('what an application has asked for ends with its frame', async () => {
  const page = await sharedVisit('/wheel')
  const scroll = async () => {
    const frame = await frameOf(page, 'days')
    await frame.evaluate(() => {
      Object.assign(window, { heard: [] })
      addEventListener('message', ({ data }) => (window as any).heard.push(JSON.parse(data).eventType))
    })
    await page.evaluate(async () => {
      scrollTo(0, scrollY + 10)
      await new Promise(resolve => setTimeout(resolve, 400))
    })
    return frame.evaluate(() => (window as any).heard.includes('SCROLL'))
  }
  const first = await frameOf(page, 'days')
  await first.evaluate(
    message => parent.postMessage(message, '*'),
    written({ compId: 'seats-days', type: 'registerEventListener', data: { eventKey: 'SCROLL' } }),
  )
  await expect.poll(scroll).toBe(true)
  await page.evaluate(`feskInstance.$model.ComponentsRenderAspect.compRefs['seats-days'].followAddress()`)
  await expect.poll(() => first.isDetached()).toBe(true)
  expect(await scroll()).toBe(false)
  await page.evaluate(() => scrollTo(0, 0))
})

test('whoever waits for an application sees that it loads, and can try again', async () => {
  const page = await openPage()
  await page.clock.install()
  await page.route('**/seats/days.js', () => {})
  await page.goto(`${host.address}/wheel`)
  const place = page.locator('#seats-days')
  await expect.poll(async () => (await page.clock.runFor(1000), place.locator('.circle-preloader').count())).toBe(1)
  await page.clock.runFor(20_000)
  await page.unroute('**/seats/days.js')
  await place.getByRole('button', { name: 'reload.' }).press('Enter')
  // The page's clock stands still, and frames start with a timer.
  await expect
    .poll(async () => (await page.clock.runFor(100), days(page).getByText('Thu 15 Oct').isVisible()))
    .toBe(true)
  // For this clock, the widget inside the page was late.
  takeConsole()
})

test('in a page that the browser loads in advance, applications have time until the visitor sees it', async () => {
  const page = await openPage()
  await page.clock.install()
  await page.addInitScript("Object.defineProperty(document, 'prerendering', { value: true, configurable: true })")
  await page.route('**/seats/days.js', () => {})
  await page.goto(`${host.address}/wheel`)
  const place = page.locator('#seats-days')
  const preloader = place.locator('.circle-preloader')
  await expect.poll(async () => (await page.clock.runFor(1000), place.locator('iframe[src]').count())).toBe(1)
  await page.clock.runFor(30_000)
  expect(await preloader.count()).toBe(0)
  await page.evaluate("delete document.prerendering; document.dispatchEvent(new Event('prerenderingchange'))")
  await expect.poll(async () => (await page.clock.runFor(1000), preloader.count())).toBe(1)
  // For this clock, the widget inside the page was late.
  takeConsole()
})

test('where an application as small as a basket’s icon doesn’t answer, a tap on its place tries again', async () => {
  const page = await openPage(phone)
  await page.clock.install()
  await page.route('**/seats/seat.js', () => {})
  await page.goto(`${host.address}/wheel`)
  await page.addStyleTag({ content: '#seats-seat{width:44px!important;height:44px!important;min-height:0!important}' })
  const place = page.locator('#seats-seat')
  const button = place.getByRole('button', { name: 'Tap to reload.' })
  await expect.poll(async () => (await page.clock.runFor(1000), button.count()), { timeout: 20_000 }).toBe(1)
  const [room, shown] = [(await place.boundingBox())!, (await button.boundingBox())!]
  expect(shown.y + shown.height).toBeLessThanOrEqual(room.y + room.height + 1)
  await place.tap()
  await button.waitFor({ state: 'detached' })
  // For this clock, the widget inside the page was late.
  takeConsole()
})

/** Calls the page from a frame, and resolves with what that frame hears. It may be gone before. */
const askFrom = (frame: Frame, compId: string, type: string, data = {}) =>
  frame.evaluate(
    message =>
      new Promise<any>(resolve => {
        addEventListener('message', ({ data }) => {
          const { callId, res } = JSON.parse(data)
          if (callId === message.callId) resolve(res)
        })
        parent.postMessage(JSON.stringify(message), '*')
      }),
    { intent: 'TPA2', callId: `${type} by hand`, compId, type, data },
  )
const windowOf = async (page: Page, kind: 'Modal' | 'Popup'): Promise<Frame> => {
  const element = await page.waitForSelector(`[id^=tpa${kind}-] iframe`)
  const frame = (await element.contentFrame())!
  await frame.getByLabel('Your name').waitFor()
  return frame
}
const booking = () => ({ url: `${host.address}/applications/seats/book?seat=7`, width: 400, height: 400 })

test('who logs in from within an application’s windows goes on there, and other frames load anew for him', async () => {
  const page = await visit('/wheel')
  const [frame, other] = [await frameOf(page, 'days'), await frameOf(page, 'seat')]
  const book = async (window: Frame) => window.getByRole('button', { name: 'Book it' }).click()
  const booked = askFrom(frame, 'seats-days', 'openPopup', booking())
  const popup = await windowOf(page, 'Popup')
  await popup.getByLabel('Your name').fill('Ana')
  const bookedToo = askFrom(popup, popup.name(), 'openModal', booking())
  const modal = await windowOf(page, 'Modal')
  await modal.getByLabel('Your name').fill('Rui')
  const member = askFrom(modal, modal.name(), 'smRequestLogin', { mode: 'login' })
  await page.getByLabel('Email').fill(tryOut.email)
  await page.getByRole('textbox', { name: 'Password' }).fill(tryOut.password)
  await page.keyboard.press('Enter')
  expect(await member).toMatchObject({ authResponse: true, data: { email: tryOut.email } })
  await expect.poll(() => other.isDetached()).toBe(true)
  const layerOf = (kind: string) =>
    page
      .locator(`[id^=tpa${kind}-]`)
      .first()
      .evaluate(layer => Number(getComputedStyle(layer).zIndex))
  // What opens a window stands behind it.
  expect(await layerOf('Modal')).toBeGreaterThan(await layerOf('Popup'))
  await book(modal)
  expect(await bookedToo).toEqual({ message: { name: 'Rui' } })
  await book(popup)
  expect(await booked).toEqual({ message: { name: 'Ana' } })
})

test('a window that opens without network can be closed, and shows its application as soon as there is one', async () => {
  const page = await sharedVisit('/wheel', phone)
  const frame = await frameOf(page, 'days')
  const button = page.getByRole('button', { name: 'Close modal' })
  const open = async () => {
    await page.context().setOffline(true)
    // Its application has a button of its own.
    void askFrom(frame, 'seats-days', 'openModal', { ...booking(), theme: 'LIGHT_BOX' }).catch(() => {})
    await button.waitFor()
  }
  await open()
  await button.tap()
  await button.waitFor({ state: 'detached' })
  await open()
  await page.context().setOffline(false)
  await page.frameLocator('[id^=tpaModal-] iframe').getByLabel('Your name').waitFor()
  await button.waitFor({ state: 'hidden' })
  await page.evaluate(`feskInstance.$call('closeWindow', document.querySelector('[id^=tpaModal-]').id)`)
  await page.locator('[id^=tpaModal-]').first().waitFor({ state: 'detached' })
  // The browser notes the failed request itself.
  takeConsole()
})

const native = (page: Page) => page.locator('#seats-wheels')
const broken = `define(['react'], () => ({ default: { component() { throw new Error('Out of clay') } } }))`
test.each([
  ['over the server’s markup', '/wheel', undefined, 'Next evening: Thu 8 Oct'],
  ['drawn by the browser', '/wheel?clientSideRender=true', undefined, 'Next evening: Thu 8 Oct'],
  ['that is broken, with a note in its place', '/wheel', broken, 'Seats at the wheel Didn’t Load'],
  ['that is gone, too', '/wheel', 404, 'Seats at the wheel Didn’t Load'],
])('a widget inside the page %s', async (_, path, code, expected) => {
  const page = await openPage()
  if (code) {
    const answer = typeof code === 'number' ? { status: code } : { contentType: 'text/javascript', body: code }
    await page.route('**/seats/wheels.js', route => route.fulfill(answer))
  }
  await page.goto(host.address + path)
  await page.waitForFunction('window.APP_LOADED')
  await native(page).scrollIntoViewIfNeeded()
  const text = native(page).getByText(expected)
  await text.waitFor()
  // The note has a look of its own.
  if (code) expect(await text.evaluate(node => getComputedStyle(node).color)).toBe('rgb(23, 65, 101)')
  // The rest of the page is alive.
  await days(page).getByText('Thu 15 Oct').click()
  await days(page).getByRole('button', { name: 'Wheel 7' }).waitFor()
  expect(takeConsole().length > 0).toBe(code !== undefined)
})

test.each([
  ['code', /wheels\.js$/],
  ['library', /compat\.js$/],
])('a widget inside the page whose %s is lost on its way comes with the next chance', async (_, file) => {
  const page = await openPage({ isFirstVisit: true })
  await page.route(file, route => route.abort())
  await page.goto(`${host.address}/wheel?clientSideRender=true`)
  await native(page).getByText('Seats at the wheel Didn’t Load').waitFor()
  await page.unroute(file)
  await native(page).getByText('Next evening: Thu 8 Oct').waitFor()
  expect(takeConsole().length).toBeGreaterThan(0)
})

test.each(['/wheel', '/wheel?forceResponsive=true'])('a widget inside the page hears of its size: %s', async path => {
  const page = await openPage()
  const wide = `define(['react'], ({ createElement: h, useState }) => ({ default: { component({ host }) {
    const [width, note] = useState(0)
    useState(() => host.registerToComponentDidLayout(() => note(document.getElementById(host.id).offsetWidth)))
    return h('p', {}, width > 0 ? 'Measured' : 'Not yet')
  } } }))`
  await page.route('**/seats/wheels.js', route => route.fulfill({ contentType: 'text/javascript', body: wide }))
  await page.goto(hostWithoutFrames.address + path)
  await native(page).getByText('Measured').waitFor()
})

test('a widget inside the page that changes with each layout stops nothing else', async () => {
  const page = await openPage()
  const restless = `define(['react'], ({ createElement: h, useState }) => ({ default: { component({ host }) {
    const [runs, note] = useState(0)
    useState(() => host.registerToComponentDidLayout(() => { note(n => n + 1); host.updateLayout() }))
    return h('p', { style: { height: 100 + runs % 2 } }, runs > 100 ? 'Restless' : 'Not yet')
  } } }))`
  await page.route('**/seats/wheels.js', route => route.fulfill({ contentType: 'text/javascript', body: restless }))
  await page.goto(`${host.address}/wheel`)
  await native(page).getByText('Restless').waitFor()
  await days(page).getByText('Thu 15 Oct').click()
  await days(page).getByRole('button', { name: 'Wheel 7' }).waitFor()
})

test('what is below a widget inside the page makes room when it grows', async () => {
  const page = await openPage()
  const tall = `define(['react'], ({ createElement: h, useState }) => ({ default: { component() {
    const [isOpen, open] = useState(false)
    return h('button', { onClick: () => open(true), style: { height: isOpen ? 500 : 40 } }, 'More')
  } } }))`
  await page.route('**/seats/wheels.js', route => route.fulfill({ contentType: 'text/javascript', body: tall }))
  await page.goto(`${host.address}/wheel`)
  const whole = () => page.evaluate(() => document.getElementById('wheel')!.offsetHeight)
  await page.waitForFunction('window.APP_LOADED')
  const before = await whole()
  await native(page).getByText('More').click()
  await expect.poll(whole).toBeGreaterThan(before + 200)
})

/** Lets the widget in the page say something. */
const say = (page: Page, type: string, data: object = {}) =>
  page.evaluate(message => postMessage(message, '*'), written({ compId: 'seats-wheels', type, data }))
const written = (fields: object) => JSON.stringify({ intent: 'TPA2', callId: 1, ...fields })
test('a widget inside the page has a place, and its popups stand beside it', async () => {
  const page = await sharedVisit('/wheel')
  await page.evaluate(() => {
    const notice = document.createElement('div')
    notice.id = 'notice'
    notice.style.height = '50px'
    document.getElementById('SITE_CONTAINER')!.before(notice)
  })
  await native(page).scrollIntoViewIfNeeded()
  const { x, y, width } = (await native(page).boundingBox())!
  const heard = page.evaluate(
    () =>
      new Promise<any>(resolve =>
        addEventListener('message', ({ data }) => String(data).includes('_RESPONSE') && resolve(JSON.parse(data).res)),
      ),
  )
  await say(page, 'boundingRectAndOffsets')
  const { rect, offsets } = await heard
  expect([rect.left, rect.top, rect.width]).toEqual([x, y, width].map(Math.floor))
  expect(offsets.y).toBeCloseTo(y + (await page.evaluate(() => scrollY)))
  const position = { origin: 'RELATIVE', placement: 'TOP_CENTER' }
  await say(page, 'openPopup', { url: `${host.address}/applications/seats/bring`, width: 200, height: 100, position })
  const popup = await page.locator('[id^=tpaPopup-]').first().boundingBox()
  expect(popup!.y + popup!.height).toBeCloseTo(y)
  await closePopup(page)
  await page.evaluate(() => {
    document.getElementById('notice')!.remove()
    scrollTo(0, 0)
  })
})

test('site code changes its widget, and hears what the visitor does in it', async () => {
  const page = await openPage()
  const seat = `define(['react'], ({ createElement: h }) => ({ default: { component: ({ label = 'Free', seat }) =>
    h('button', { onClick: () => seat.take(7) }, label) } }))`
  await page.route('**/seats/wheels.js', route => route.fulfill({ contentType: 'text/javascript', body: seat }))
  await page.goto(`${hostWithoutFrames.address}/wheel`)
  await page.waitForFunction('window.APP_LOADED')
  await native(page).getByText('Free').waitFor()
  await page.evaluate(`(() => {
    window.told = []
    const worker = { sendMessage: message => told.push(message), listen: () => () => {}, onFault() {} }
    feskInstance.setAppApi('code', worker)
    feskInstance.setCurrentContexts({ code: 'code' })
    feskInstance.setHasPlatform(true)
    const say = props => feskInstance.$call('updateControllerProps', 'seats-wheels', props)
    say({ events: { 'seat.take': { callbackId: 'on-take', contextId: 'code' } } })
    say({ quvCodeProps: { label: 'Yours' } })
  })()`)
  await native(page).getByText('Yours').click()
  const event = { intent: 'TPA_NATIVE_EVENT', compId: 'seats-wheels', contextId: 'code', callbackId: 'on-take' }
  await expect.poll(() => page.evaluate('told')).toEqual([{ ...event, eventArgs: [7] }])
})

test.each([
  ['over the server’s markup', '/wheel'],
  ['drawn by the browser', '/wheel?clientSideRender=true'],
])('a widget brings its look, keeps the page still while it scrolls, and reports its errors: %s', async (_, path) => {
  const page = await openPage()
  // It asks for all of this while it is drawn for the first time.
  const list = `define(['react'], ({ createElement: h, useState }) => ({ default: { component({ host }) {
    useState(() => {
      host.blockScroll()
      host.raven.config('the older service').install()
      const reports = new host.LazySentry({ dsn: 'https://key@errors.example/7' })
      reports.configureScope(scope => scope.setTag('evening', 'Thu 15 Oct'))
      reports.captureException(new Error('Out of clay'))
    })
    return h('button', {}, 'Throw a pot')
  }, getCompCss: (id, props, name) => ({ [id]: '.' + name + ' button{color:rgb(1, 2, 3)}' }) } }))`
  await page.route('**/seats/wheels.js', route => route.fulfill({ contentType: 'text/javascript', body: list }))
  await page.route('https://errors.example/**', route => route.fulfill({ json: {} }))
  const report = page.waitForRequest('https://errors.example/**')
  await page.goto(hostWithoutFrames.address + path)
  await page.waitForFunction('window.APP_LOADED')
  const button = native(page).getByText('Throw a pot')
  expect(await button.evaluate(node => getComputedStyle(node).color)).toBe('rgb(1, 2, 3)')
  expect((await report).postData()).toMatch(
    /"evening":"Thu 15 Oct".*"Out of clay"|"Out of clay".*"evening":"Thu 15 Oct"/s,
  )
  const isHeld = await button.evaluate(element => {
    const wheel = new WheelEvent('wheel', { bubbles: true, cancelable: true, deltaY: 300 })
    return !element.dispatchEvent(wheel)
  })
  expect(isHeld).toBe(true)
})

test('the hidden worker of an application remembers the visitor’s seat for his next visit', async () => {
  const { address } = await serve({ ...served(site), hasReports: true })
  const page = await openLive(`${address}/wheel`)
  await days(page).getByText('Thu 15 Oct').click()
  await days(page).getByRole('button', { name: 'Wheel 7' }).click()
  const stored = () => page.evaluate(() => Object.keys(localStorage).some(key => key.endsWith('#seat')))
  await expect.poll(stored).toBe(true)
  await page.reload()
  await page.frameLocator('#seats-seatiframe').getByText('Your seat: wheel 7, Thu 15 Oct').waitFor()
})

test('the start of each frame is reported: whether it has waited, and whether the server’s markup lacked its address', async () => {
  const host = await serve({ ...served(site), hasReports: true })
  await openLive(`${host.address}/wheel?sampleratio=none`, { viewport: { width: 1000, height: 250 } })
  const starts = () =>
    host
      .received('/bi/')
      .filter(({ query }) => ['425', '642'].includes(query['evid']!))
      .map(({ query }) => [query['instance_id'], query['evid'], query['lazy_load']])
      .sort()
  await expect.poll(starts).toEqual([
    ['seats-days', '425', undefined],
    ['seats-days', '642', 'true'],
    ['seats-seat', '425', undefined],
    ['seats-seat', '642', 'true'],
    ['tpaWorker_10', '642', 'false'],
  ])
})

test('a frame stays as it is when its application’s rights are renewed, and hears of them', async () => {
  const page = await sharedVisit('/wheel')
  const frame = await frameOf(page, 'days')
  await frame.evaluate(() => {
    const heard: string[] = []
    Object.assign(window, { heard })
    addEventListener('message', ({ data }) => void heard.push(JSON.parse(data).eventType))
    const call = { intent: 'TPA2', callId: 1, compId: 'seats-days', type: 'registerEventListener' }
    parent.postMessage(JSON.stringify({ ...call, data: { eventKey: 'INSTANCE_CHANGED' } }), '*')
  })
  const heard = () => frame.evaluate(() => (window as unknown as { heard: string[] }).heard)
  await page.evaluate('new Promise(done => feskInstance.$call("reloadClientSpecMap", done))')
  await expect.poll(heard).toContain('INSTANCE_CHANGED')
})

test('applications have valid rights again as soon as the visitor wakes his device after hours', async () => {
  const page = await openPage()
  await page.clock.install()
  await page.goto(`${host.address}/wheel`)
  await page.waitForFunction('window.APP_LOADED')
  await frameOf(page, 'days')
  const renewed = page.waitForRequest('**/dynamicmodel')
  // The time goes on without the timers.
  await page.clock.setSystemTime(Date.now() + 10 * 3_600_000)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  expect((await renewed).headers()).not.toHaveProperty('authorization')
  await expect.poll(() => page.evaluate('feskInstance.$model.ClientSpecMapAspect.appInstanceMap[10]')).toBeTruthy()
})

const courses = (page: Page) => page.frameLocator('#seats-coursesiframe')
test.each([
  ['over the server’s markup', '/learn/four-cups', {}],
  ['drawn by the browser', '/learn/four-cups?clientSideRender=true', {}],
  ['on a phone', '/learn/four-cups', phone],
])('an application’s own page: address, Back, Forward and reload show the same: %s', async (_, path, options) => {
  const page = await visit(path, options)
  const shows = async (name: string, address: string) => {
    await courses(page).getByRole('heading', { name, level: 1 }).waitFor()
    await expect.poll(() => page.title()).toBe(`${name} | Salvenna Pottery`)
    expect(new URL(page.url()).pathname).toBe(address)
  }
  await shows('A set of four cups', '/learn/four-cups')
  const loads = host.received('/seats/courses').length
  await courses(page).getByRole('link', { name: 'All courses' }).press('Enter')
  await page.waitForURL(/\/learn(?:\?|$)/)
  await shows('Courses at the wheel', '/learn')
  // The application has moved by itself, so it wasn't loaded again, and it keeps the focus.
  expect(host.received('/seats/courses')).toHaveLength(loads)
  expect(await page.evaluate(() => document.activeElement?.id)).toBe('seats-coursesiframe')
  await page.goBack()
  await shows('A set of four cups', '/learn/four-cups')
  await page.goForward()
  await shows('Courses at the wheel', '/learn')
  await courses(page).getByRole('link', { name: 'Your first evening' }).click()
  await page.waitForURL(/first-evening/)
  await page.reload()
  await shows('Your first evening', '/learn/first-evening')
})

/**
 * A list of an application, which says how long it is once the browser has drawn it. Before, it shows that it loads.
 * `openCup` leads to a short page.
 */
const longList = `<!doctype html><body style="margin:0"><script>
  const say = (type, data) =>
    parent.postMessage(JSON.stringify({ intent: 'TPA2', callId: 1, compId: 'seats-courses', type, data }), '*')
  const show = height => document.body.style.height = height + 'px'
  show(80)
  setTimeout(() => show(location.pathname.endsWith('cup') ? 300 : 4000), 300)
  new ResizeObserver(() => say('heightChanged', { height: document.body.offsetHeight })).observe(document.body)
  openCup = () => {
    show(300)
    say('appStateChanged', { state: 'cup' })
    say('scrollTo', { x: 0, y: 0 })
  }
</script>`
test.each([
  ['on a desktop', {}, 3000],
  ['on a phone', phone, 3000],
  ['on a phone, where the page reaches as far without the list', phone, 700],
])(
  'who comes back to a long list of an application finds the place where he had left it: %s',
  async (_, options, left) => {
    const page = await openPage(options)
    await page.route('**/seats/courses*', route => route.fulfill({ contentType: 'text/html', body: longList }))
    await page.route('**/seats/courses/cup*', route => route.fulfill({ contentType: 'text/html', body: longList }))
    await page.goto(`${host.address}/learn`)
    await page.waitForFunction('window.APP_LOADED')
    const place = () => page.evaluate(() => scrollY)
    const isWhole = () => page.waitForFunction('document.documentElement.scrollHeight > 4000')
    await isWhole()
    await page.evaluate(y => scrollTo(0, y), left)
    const isNoted = () => page.waitForFunction(y => history.state?.latestScrollY === y, left)
    await isNoted()
    await page.frame({ name: 'seats-courses' })!.evaluate('openCup()')
    await page.waitForURL('**/learn/cup')
    await expect.poll(place).toBe(0)
    await page.goBack()
    await expect.poll(place).toBe(left)
    await isWhole()
    await isNoted()
    await page.reload()
    await expect.poll(place).toBe(left)
    // Phones load a resting tab anew.
    await page.goForward()
    await page.waitForURL('**/learn/cup')
    await page.reload()
    await page.waitForFunction('window.APP_LOADED')
    await page.goBack()
    await expect.poll(place).toBe(left)
  },
)

test('who goes back before the server’s frame has started comes to the list, not to the course that he has left', async () => {
  const page = await visit('/learn')
  await courses(page).getByRole('link', { name: 'A set of four cups' }).press('Enter')
  await page.waitForURL('**/learn/four-cups')
  // On a slow phone, frames wait long for their start.
  await page.addInitScript('requestIdleCallback = IntersectionObserver.prototype.observe = () => 0')
  const letCome = await hold(page, /-frames\.js/)
  await page.reload()
  const leadsTo = (place: string) =>
    page.waitForFunction(place => {
      const { src, dataset } = document.querySelector<HTMLIFrameElement>('#seats-coursesiframe')!
      return !dataset['src'] && (src || dataset['next'])?.includes(`/seats/${place}?`)
    }, place)
  await leadsTo('courses/four-cups')
  await page.goBack()
  letCome()
  await leadsTo('courses')
})

test.each<[way: string, leave: (page: Page) => Promise<unknown>]>([
  ['by Forward', page => page.goForward()],
  ['by a link', page => page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'home' })`)],
  ['by a reload', page => page.reload()],
])('who leaves a long list that still loads after Back doesn’t lose his place in it: %s', async (way, leave) => {
  const page = await openPage({ viewport: { width: 1280, height: 600 } })
  const list = (height: number) => `<!doctype html><script>
    const say = (type, data) =>
      parent.postMessage(JSON.stringify({ intent: 'TPA2', callId: 1, compId: 'seats-courses', type, data }), '*')
    const show = height => say('heightChanged', { height })
    openCup = () => {
      say('appStateChanged', { state: 'cup' })
      say('scrollTo', { x: 0, y: 0 })
    }
    grow = () => show(4000)
    show(${height})
  </script>`
  let height = 4000
  await page.route('**/seats/courses*', route => route.fulfill({ contentType: 'text/html', body: list(height) }))
  await page.route('**/seats/courses/cup*', route => route.fulfill({ contentType: 'text/html', body: list(300) }))
  const inList = (act: string) => page.frame({ name: 'seats-courses' })?.evaluate(act)
  const isNoted = (place: number) => page.waitForFunction(y => history.state?.latestScrollY === y, place)
  await page.goto(`${host.address}/learn`)
  await page.waitForFunction('window.APP_LOADED && document.documentElement.scrollHeight > 4000')
  await page.evaluate(() => scrollTo(0, 3000))
  await isNoted(3000)
  await inList('openCup()')
  await page.waitForURL('**/learn/cup')
  await isNoted(0)
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')

  height = 500
  await page.goBack()
  await page.waitForFunction('scrollY > 0')
  // By then, the entry has noted where the window stands.
  await page.waitForTimeout(300)
  await leave(page)
  if (way !== 'by a reload') {
    await page.waitForFunction('location.pathname !== "/learn"')
    await page.goBack()
  }
  const place = () => page.evaluate(() => scrollY)
  // The frame may still be about to start.
  await expect.poll(async () => (await inList('grow()')?.catch(() => {}), place())).toBe(3000)
})

test('an application that adds some room to what it measures is as high as before when its page comes back', async () => {
  const page = await openPage()
  const list = `<!doctype html><body style="margin:0"><div style="height:3000px"></div><script>
    const say = (type, data) =>
      parent.postMessage(JSON.stringify({ intent: 'TPA2', callId: 1, compId: 'seats-courses', type, data }), '*')
    say('appIsAlive', {})
    const tell = () => say('heightChanged', { height: document.body.offsetHeight + 20 })
    tell()
    onmessage = ({ data }) => data === 'measure' && (tell(), say('publish', { eventKey: 'TPA_PUB_SUB_told' }))
  </script>`
  await page.route('**/seats/courses*', route => route.fulfill({ contentType: 'text/html', body: list }))
  await page.goto(`${host.address}/learn`)
  const height = () => page.evaluate(() => document.getElementById('seats-courses')!.style.minHeight)
  await expect.poll(height).toBe('3020px')
  await page.getByRole('link', { name: 'Home' }).click()
  await page.waitForFunction(() => document.getElementById('learn')?.style.display === 'none')
  const heard = page.evaluate(
    () => new Promise(resolve => addEventListener('message', ({ data }) => /told/.test(data) && setTimeout(resolve))),
  )
  await page.evaluate(() =>
    document.querySelector<HTMLIFrameElement>('#seats-courses iframe')!.contentWindow!.postMessage('measure', '*'),
  )
  await heard
  expect(await height()).toBe('3020px')
})

test('who returns to a list and scrolls to its top while it grows stays there', async () => {
  const page = await openPage({ viewport: { width: 1440, height: 1250 } })
  const list = (height: number) => `<!doctype html><body style="margin:0"><script>
    const say = (type, data) =>
      parent.postMessage(JSON.stringify({ intent: 'TPA2', callId: 1, compId: 'seats-courses', type, data }), '*')
    show = height => say('heightChanged', { height })
    say('appIsAlive', {})
    show(${height})
  </script>`
  let height = 4000
  await page.route('**/seats/courses*', route => route.fulfill({ contentType: 'text/html', body: list(height) }))
  await page.goto(`${host.address}/learn`)
  const isHigh = (least: number) => page.waitForFunction(`document.documentElement.scrollHeight > ${least}`)
  await isHigh(4000)
  await page.evaluate(() => scrollTo(0, 3000))
  await page.waitForFunction(() => history.state?.latestScrollY === 3000)
  height = 80
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')
  const show = (next: number) => page.frame({ name: 'seats-courses' })?.evaluate(`show(${next})`)
  const place = () => page.evaluate(() => scrollY)
  // The frame may still be about to start.
  await expect.poll(async () => (await show(1500)?.catch(() => {}), place())).toBeGreaterThan(500)
  await page.mouse.move(20, 300)
  await page.mouse.wheel(0, -5000)
  await expect.poll(place).toBe(0)
  await show(4000)
  await isHigh(4000)
  await page.waitForTimeout(300)
  expect(await place()).toBe(0)
})

test('an application’s own page loads anew for other parameters, and for who comes back to another place', async () => {
  const page = await visit('/learn/four-cups')
  const frame = await frameOf(page, 'courses')
  const address = () => page.locator('#seats-coursesiframe').getAttribute('src')
  // It tells where it is, as many applications do when they start.
  await frame.evaluate(() => {
    const call = { intent: 'TPA2', callId: 1, compId: 'seats-courses', type: 'appStateChanged', data: 'four-cups' }
    parent.postMessage(JSON.stringify(call), '*')
  })
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'learn', tpaInnerRoute: 'four-cups',
    queryParams: { appSectionParams: '{"size":"L"}' }, hasAppSectionParams: true })`)
  await expect.poll(address).toContain('size=L')

  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'wheel' })`)
  await native(page).waitFor()
  const sectionIdentifier = { sectionId: 'courses', state: 'first-evening', shouldRefreshIframe: false }
  await say(page, 'navigateToSectionPage', { sectionIdentifier })
  await courses(page).getByRole('heading', { name: 'Your first evening', level: 1 }).waitFor()
})

test('a window that closes itself can still lead the visitor on', async () => {
  const page = await sharedVisit('/wheel')
  void askFrom(await frameOf(page, 'days'), 'seats-days', 'openModal', booking()).catch(() => {})
  const inside = page.frameLocator('iframe[id^=tpaModal-]')
  await inside.getByLabel('Your name').evaluate(() => {
    const compId = new URLSearchParams(location.search).get('compId')
    const say = (call: object) => parent.postMessage(JSON.stringify({ intent: 'TPA2', compId, ...call }), '*')
    say({ type: 'closeWindow', callId: 901 })
    say({ type: 'navigateToPage', callId: 902, data: { pageId: 'pots' } })
  })
  await page.waitForURL('**/pots')
  await page.locator('[id^=tpaModal-]').first().waitFor({ state: 'detached' })
  await page.goBack()
  await native(page).waitFor()
})

test.each([
  ['on a desktop', {}, 2],
  // A finger is wider than the sign.
  ['on a phone', phone, -12],
])(
  'a modal window keeps the focus, answers once however it closes, and gives the focus back: %s',
  async (_, options, besideSign) => {
    const page = await visit('/wheel', options)
    const modal = page.locator('[id^=tpaModal-]').first()
    const inside = page.frameLocator('iframe[id^=tpaModal-]')
    const focused = () => page.evaluate(() => document.activeElement?.id)
    const scrolled = () => page.evaluate(() => scrollY)
    await days(page).getByText('Thu 15 Oct').click()
    await days(page).getByRole('button', { name: 'Wheel 7' }).click()
    const open = async () => {
      await days(page).getByRole('button', { name: 'Book it' }).press('Enter')
      await inside.getByLabel('Your name').waitFor()
      await expect.poll(focused).toMatch(/^tpaModal/)
    }
    await open()
    expect(await page.evaluate(() => document.getElementById('SITE_ROOT')!.inert)).toBe(true)
    await inside.getByLabel('Your name').press('Escape')
    await modal.waitFor({ state: 'detached' })
    await open()
    await modal.getByRole('button', { name: 'Close modal' }).press('Escape')
    await modal.waitFor({ state: 'detached' })
    const place = await scrolled()
    await open()
    const { x, y } = (await modal.getByRole('button', { name: 'Close modal' }).boundingBox())!
    await page.mouse.click(x + besideSign, y + 10)
    await modal.waitFor({ state: 'detached' })
    expect([await focused(), await scrolled()]).toEqual(['seats-daysiframe', place])
    await open()
    await inside.getByLabel('Your name').fill('Ana')
    await inside.getByLabel('Your name').press('Enter')
    await days(page).getByText('Booked for Ana.').waitFor()
    expect(await page.evaluate(() => document.getElementById('SITE_ROOT')!.inert)).toBe(false)
    // In another language its opener loads anew, and wouldn't hear what the visitor does here.
    await days(page).getByRole('button', { name: 'Wheel 2' }).click()
    await open()
    await page.evaluate(`feskInstance.$call('navigateTo', { href: location.origin + '/wheel?lang=pt' })`)
    await modal.waitFor({ state: 'detached' })
  },
)

test('a popup leads the Tab key in a circle, closes by key, and with its page unless it is meant to stay', async () => {
  const page = await visit('/learn/four-cups')
  const popup = page.locator('[id^=tpaPopup-]').first()
  const open = () => courses(page).getByRole('button', { name: 'What to bring' }).press('Enter')
  await open()
  // Chromium passes over another site’s frame in which nothing takes the focus.
  const text = page.frameLocator('iframe[id^=tpaPopup-]').getByText('Short nails')
  await text.evaluate(element => (element.tabIndex = 0))
  const seen = new Set<string>()
  for (let times = 0; times < 8; times++) {
    await page.keyboard.press('Tab')
    seen.add(await page.evaluate(() => document.activeElement!.id.replace(/^tpaPopup-\d+/, '')))
  }
  expect([...seen].sort()).toEqual(['closeButton', 'frameWrap', 'iframe'])
  await popup.getByRole('button', { name: 'Close' }).press('Escape')
  await popup.waitFor({ state: 'detached' })
  expect(await page.evaluate(() => document.activeElement?.id)).toBe('seats-coursesiframe')
  await open()
  await popup.waitFor()
  const url = `${host.address}/applications/seats/bring`
  await frameOf(page, 'courses').then(frame =>
    frame.evaluate(
      message => parent.postMessage(message, '*'),
      written({ compId: 'seats-courses', type: 'openPersistentPopup', data: { url, width: 200, height: 100 } }),
    ),
  )
  const popups = page.locator('[id^=tpaPopup-] iframe')
  await expect.poll(() => popups.count()).toBe(2)
  await page.getByRole('link', { name: 'Home', exact: true }).click()
  // The other one is meant to stay.
  await expect.poll(() => popups.count()).toBe(1)
})

test('what a window has become too low for can be scrolled into view in a popup', async () => {
  const page = await sharedVisit('/wheel')
  const body = '<!doctype html><p style="height:500px">A letter a month</p><button>Subscribe</button>'
  await page.route('**/seats/bring*', route => route.fulfill({ contentType: 'text/html', body }))
  const url = `${host.address}/applications/seats/bring`
  await say(page, 'openPopup', { url, width: 400, height: 600, theme: 'BARE' })
  const letter = page.frameLocator('iframe[id^=tpaPopup-]')
  await letter.getByText('A letter').waitFor()
  const turn = async () => {
    await page.mouse.move(page.viewportSize()!.width / 2, 150)
    await page.mouse.wheel(0, 50)
    return letter.locator('html').evaluate(() => scrollY)
  }
  const size = page.viewportSize()!
  await page.setViewportSize({ width: 800, height: 300 })
  await expect.poll(turn).toBeGreaterThan(0)
  await closePopup(page)
  await page.unroute('**/seats/bring*')
  await page.setViewportSize(size)
})

test('a popup that comes by itself leaves the focus to who writes in the page, or in the frame of another application', async () => {
  const page = await visit('/stranger')
  await page.evaluate(() => document.getElementById('stranger')!.append(document.createElement('textarea')))
  const url = `${host.address}/applications/seats/bring`
  const popups = page.locator('[id^=tpaPopup-] iframe')
  const focusAfter = async (place: string, opener: string) => {
    const count = await popups.count()
    await page.locator(place).focus()
    const call = { compId: opener, type: 'openPopup', data: { url, width: 200, height: 100 } }
    await page.evaluate(message => postMessage(message, '*'), written(call))
    await expect.poll(() => popups.count()).toBe(count + 1)
    return page.evaluate(() => document.activeElement!.id || document.activeElement!.localName)
  }
  expect(await focusAfter('textarea', 'stranger-widget')).toBe('textarea')
  expect(await focusAfter('#harmlessiframe', 'stranger-widget')).toBe('harmlessiframe')
  expect(await focusAfter('#harmlessiframe', 'harmless')).toMatch(/^tpaPopup/)
})

test('on phones, a window makes way for the place in the application that Back leads to', async () => {
  const page = await visit('/learn', phone)
  await courses(page).getByRole('link', { name: 'A set of four cups' }).click()
  await page.waitForURL('**/four-cups')
  const url = `${host.address}/applications/seats/bring`
  await frameOf(page, 'courses').then(frame =>
    frame.evaluate(
      message => parent.postMessage(message, '*'),
      written({ compId: 'seats-courses', type: 'openModal', data: { url } }),
    ),
  )
  const modal = page.locator('[id^=tpaModal-]').first()
  await modal.waitFor()
  await page.goBack()
  await modal.waitFor({ state: 'detached' })
  await courses(page).getByRole('heading', { name: 'Courses at the wheel' }).waitFor()
})

test('on phones, a page to which an application leads below its window begins at its top', async () => {
  const page = await sharedVisit('/wheel', phone)
  await page.evaluate(() => scrollTo(0, 500))
  const hold = (isHeld: boolean) => page.evaluate(`feskInstance.$call('setSiteScrollingBlocked', 'window', ${isHeld})`)
  const topOfSite = () => page.evaluate(() => document.getElementById('SITE_CONTAINER')!.getBoundingClientRect().top)
  await hold(true)
  await expect.poll(topOfSite).toBe(-500)
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'pots' })`)
  await page.locator('#pots').waitFor()
  await hold(false)
  expect(await topOfSite()).toBe(0)
  await page.goBack()
  await native(page).waitFor()
  await page.evaluate(() => scrollTo(0, 0))
})

test('a popup over a modal window can be used, and both keep the page behind them at rest', async () => {
  const page = await sharedVisit('/wheel')
  const [popup, modal] = ['tpaPopup', 'tpaModal'].map(name => page.locator(`[id^=${name}-]`).first()) as [any, any]
  const url = `${host.address}/applications/seats/bring`
  await say(page, 'openPopup', { url, width: 300, height: 200, position: { placement: 'TOP_LEFT' } })
  await popup.waitFor()
  await say(page, 'openModal', { url, width: '50%', height: 300 })
  await modal.waitFor()
  expect((await modal.getByRole('dialog').boundingBox())!.width).toBe(page.viewportSize()!.width / 2)
  await popup.getByRole('button', { name: 'Close' }).click()
  await popup.waitFor({ state: 'detached' })

  const seen = new Set<string>()
  const focused = () => page.evaluate(() => document.activeElement!.id.replace(/^tpaModal-\d+/, ''))
  for (const key of ['Tab', 'Tab', 'Tab', 'Tab', 'Shift+Tab', 'Shift+Tab', 'Shift+Tab', 'Shift+Tab']) {
    await page.keyboard.press(key)
    seen.add(await focused())
  }
  expect([...seen].sort()).toEqual(['dialog', 'iframe', 'xButton'])

  const isAtRest = () => page.evaluate(() => document.getElementById('SITE_ROOT')!.inert)
  await page.evaluate(`feskInstance.$call('showAuthenticationDialog', { showLoginDialog: true })`)
  await page.getByRole('dialog', { name: 'Log In' }).waitFor()
  await page.evaluate(`feskInstance.$call('closeWindow', document.querySelector('[id^=tpaModal-]').id)`)
  await modal.waitFor({ state: 'detached' })
  expect(await isAtRest()).toBe(true)
  await page.keyboard.press('Escape')
  await expect.poll(isAtRest).toBe(false)
})

test('a hostile application gets nowhere, and the page goes on', async () => {
  const page = await visit('/stranger')
  const hostile = page.frameLocator('#stranger-widgetiframe')
  await hostile.locator('[data-is-done]').waitFor()
  const lines = await hostile.locator('span:nth-child(even)').allInnerTexts()
  expect(lines.length).toBeGreaterThan(15)
  expect(lines.filter(line => line !== 'nothing' && !line.startsWith('refused: '))).toEqual([])
  const harm = await page.evaluate(() => [
    'isTaken' in {},
    'isTaken' in document.body.dataset,
    document.querySelectorAll('[id^=tpaModal], [id^=tpaPopup]').length,
    document.getElementById('harmless')!.offsetHeight > 100,
  ])
  expect(harm).toEqual([false, false, 0, false])
  await page.getByRole('link', { name: 'Pots', exact: true }).click()
  await page.waitForURL('**/pots')
})

test('an application that never stops talking doesn’t keep the visitor from his next page', async () => {
  const host = await serve({ ...served(site), hasReports: true })
  const page = await openLive(`${host.address}/wheel`)
  const frame = await frameOf(page, 'days')
  const requests = () => ['/_api/', '/bi/'].map(path => host.received(path).length)
  const before = requests()
  await frame.evaluate(() => {
    const types = ['heightChanged', 'appIsAlive', 'revalidateSession', 'postActivity', 'applicationLoaded']
    let callId = 0
    // Without any pause, a frame with a process of its own outruns even an empty page.
    setInterval(() => {
      for (let count = 0; count < 100; count++) {
        const call = { intent: 'TPA2', callId: ++callId, compId: 'seats-days', type: types[callId % types.length] }
        parent.postMessage(JSON.stringify({ ...call, data: { height: 200 + (callId % 2) * 100 } }), '*')
      }
    })
  })
  await page.waitForTimeout(1000)
  await page.getByRole('link', { name: 'Pots', exact: true }).first().dispatchEvent('click')
  await page.waitForURL('**/pots', { timeout: 15_000 })
  requests().forEach((count, index) => expect(count - before[index]!).toBeLessThan(500))
})

test('the page with the messages shows answers, and events', async () => {
  const page = await openPage({ viewport: { width: 1440, height: 900 } })
  await page.goto(`${host.address}/applications`)
  await page.locator('summary', { hasText: 'applicationLoaded' }).first().waitFor()
  await page.getByRole('button', { name: 'getComponentInfo' }).click()
  await page.locator('summary', { hasText: '"pageId":"wheel"' }).waitFor()
  await page.getByRole('button', { name: 'registerEventListener' }).click()
  await page.frameLocator('iframe[title="The site"]').getByRole('link', { name: 'Home' }).click()
  await page.locator('summary', { hasText: 'PAGE_NAVIGATION' }).locator('text=told to').waitFor()
})

test('the visitor hears that frames lack their code only on pages where he would see one', async () => {
  const { address } = await serve({ ...served(site), hasReports: true })
  const page = await openPage()
  await page.route(/-startFrames\.js$/, route => route.abort())
  await page.goto(address)
  const failures = () => takeConsole().filter(text => text.includes('could not be loaded')).length
  await expect.poll(failures, { timeout: 20_000 }).toBe(1)
  const notice = page.getByText('A part of this page didn’t load')
  // The notice would come right after the failure.
  await page.waitForTimeout(500)
  expect(await notice.count()).toBe(0)
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'wheel' })`)
  await notice.waitFor()
  await page.unroute(/-startFrames\.js$/)
  await page.getByRole('button', { name: 'Try again' }).click()
  await days(page).getByText('Thu 15 Oct').waitFor()
  takeConsole()
})

test('an application is heard as soon as the code for it is there again, without a click', async () => {
  const page = await openPage()
  await page.route(/-frames\.js$/, route => route.abort())
  await page.goto(`${host.address}/learn`)
  await page.getByText('A part of this page didn’t load').waitFor()
  await page.unroute(/-frames\.js$/)
  // It says how high it is.
  const frame = page.locator('#seats-coursesiframe')
  await expect.poll(async () => (await frame.boundingBox())!.height).toBeLessThan(600)
  takeConsole()
})
