// Lets the frames of installed applications say what they say in earnest, and checks what they hear back.
import type { Frame, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPage, phone, serve, shared, takeConsole } from '../../../tests/browser'
import { type Host, startHost } from '../../host'
import { cases, events, failedActivity, frameAddressCases, frames, from } from './messages'
import { applications, millWith } from './site'

/**
 * Shared by the tests here except those of frame addresses, which serve a site of their own for
 * each row.
 */
let host: Host
beforeAll(async () => void (host = await startHost({ site: millWith(Object.values(frames)), hasReports: true })))
afterAll(() => host.close())

/** The page in each frame. It says the first texts at once, and keeps what it hears. */
const program = (early: readonly unknown[] = []) => `<!doctype html><script>
  heard = []
  say = texts => texts.forEach(text => parent.postMessage(text, '*'))
  addEventListener('message', ({ data }) => heard.push(JSON.parse(data)))
  say(${JSON.stringify(early)})
</script>`
/**
 * The answer to requests for `/recipes`. `page` is the id that the navigation events tell, and
 * `publicData` is what they carry as `routerData`.
 */
const recipe = {
  result: { status: 200, page: 'recipe', head: { title: 'Cake' }, data: { id: 7 }, publicData: { id: 7 } },
}

interface Mill {
  page: Page
  /** The frame of a component, or of its window. */
  frame(id: string): Promise<Frame>
}
/**
 * The default address is read at each call, so the host must have started by then.
 */
async function openMill(
  early?: { frame: string; sends: readonly unknown[] },
  options = {},
  address = host.address,
): Promise<Mill> {
  const page = await openPage(options)
  // The route has to stand before the page is opened, because frames in its markup load at once.
  await page.route('**://apps.example/**', route => {
    const isRouter = route.request().url().includes('/recipes')
    if (isRouter) return route.fulfill({ json: recipe, headers: { 'Access-Control-Allow-Origin': '*' } })
    // Only the frame whose `compId` is in the request speaks early. The others get the same
    // program with nothing to say.
    const isEarly = new URL(route.request().url()).searchParams.get('compId') === early?.frame
    return route.fulfill({ contentType: 'text/html', body: program(isEarly ? early?.sends : []) })
  })
  await page.goto(address)
  await page.waitForFunction('window.APP_LOADED')
  return millOn(page)
}
function millOn(page: Page): Mill {
  // Names are compared by their beginning, so `tpaPopup` finds a window whose full name has more
  // after it.
  const find = (id: string) =>
    page.frames().find(frame => frame.name().startsWith(id) && frame.url().includes('//apps.example'))
  return {
    page,
    async frame(id) {
      // A frame may come some time after the page, so it is waited for, and then for its program.
      // It is looked up anew each time, in case another frame has taken its place.
      await expect.poll(() => find(id) !== undefined).toBe(true)
      await find(id)!.waitForFunction('window.say')
      return find(id)!
    },
  }
}
/** For frames that only ask, or whose windows close again. */
const sharedPage = shared(async () => (await openMill()).page)
/**
 * Windows of the row before must be gone, or their late answers would land in this row. Then the
 * asking frame forgets what it has heard.
 */
async function sharedMill(asking: string): Promise<Mill> {
  const page = await sharedPage()
  await expect.poll(() => page.locator('[id^=tpaPopup-], [id^=tpaModal-]').count()).toBe(0)
  const mill = millOn(page)
  await (await mill.frame(asking)).evaluate('heard = []')
  return mill
}
/**
 * Tested against the JSON text of a whole row. A row that leaves lasting traces, such as a
 * listener, a new height or another address, gets a fresh page. A new kind of lasting change needs
 * a word here.
 */
const changesPage = /"early"|heightChanged|EventListener|product\/12|goes to/

const say = (frame: Frame, ...texts: unknown[]) => frame.evaluate(texts => (window as any).say(texts), texts)
const heardBy = (frame: Frame) => frame.evaluate<any[]>('heard')
/**
 * The viewer moves by itself here. Loading the address anew would drop the frames and their
 * listeners.
 */
const goTo = (page: Page, path: string) =>
  page.evaluate(href => (window as any).feskInstance.$call('navigateTo', { href }), host.address + path)

const heights = (page: Page, ...ids: string[]) =>
  page.evaluate(ids => ids.map(id => document.getElementById(id)!.offsetHeight), ids)

/**
 * The keys are the exact words of `visitor` in the rows.
 */
const visitors: Record<string, (page: Page) => Promise<unknown>> = {
  'goes to Rooms': page => goTo(page, '/rooms').then(() => page.waitForURL('**/rooms')),
  'goes to /recipes/cake': page => goTo(page, '/recipes/cake').then(() => page.waitForURL('**/cake')),
  'presses Escape': async page => {
    // Pressed before the modal is there, the key would close nothing, and the opener would get no
    // answer.
    await page.locator('[id^=tpaModal-]').first().waitFor()
    await page.keyboard.press('Escape')
  },
}

/** What rows expect in words. */
const checks: Record<string, (page: Page, heard: () => Promise<any[]>) => Promise<unknown>> = {
  'one answer: its res has fonts, siteTextPresets, siteColors, style and isVisualFocusEnabled': (_, heard) =>
    expect
      .poll(async () => Object.keys((await heard())[0]?.res ?? {}))
      .toEqual(['fonts', 'siteTextPresets', 'siteColors', 'style', 'isVisualFocusEnabled']),
  'the frame is 640 pixels high, and hears nothing': page => expect.poll(() => heights(page, 'cart')).toEqual([640]),
  'the chat has no height, and the cart keeps its 60 pixels': page =>
    expect.poll(() => heights(page, 'chat', 'cart')).toEqual([0, 60]),
  'one answer: its res has siteTitle beside pageTitle, url, baseUrl and referer': (_, heard) =>
    expect
      .poll(async () => (await heard())[0]?.res)
      .toMatchObject({
        siteTitle: expect.any(String),
        pageTitle: expect.any(String),
        url: host.address,
        baseUrl: host.address,
        referer: '',
      }),
  'the page has the address /shop/product/12, and the cart hears nothing': page =>
    page.waitForURL('**/shop/product/12'),
}

// The order is fixed: another frame's earlier text, the row's own texts, the later text, the
// window's last call, and then the visitor.
test.each(cases.map(row => [row.claim, row] as const))('%s', async (_, row) => {
  const mill = await (changesPage.test(JSON.stringify(row)) ? openMill(row.early && row) : sharedMill(row.frame))
  const { page } = mill
  const frame = await mill.frame(row.frame)
  if (row.earlier) await say(await mill.frame(row.earlier[0]), row.earlier[1])
  // An early frame has already posted these from its program, and a second time would double the
  // answers.
  if (!row.early) await say(frame, ...row.sends)
  if (row.later) {
    await page.waitForTimeout(50)
    await say(await mill.frame(row.later[0]), row.later[1])
  }
  if (row.window) {
    const window = await mill.frame('tpaPopup')
    // A window speaks under the name of its frame, so its `compId` is read from there.
    await say(window, from(window.name())(row.window.type, row.window.data))
  }
  if (row.visitor) await visitors[row.visitor]!(page)
  const heard = () => heardBy(frame)
  if (typeof row.expects === 'string') {
    await checks[row.expects]!(page, heard)
    // Words that begin with `one answer` stand for exactly one message, and all others for none.
    expect(await heard()).toHaveLength(row.expects.startsWith('one answer') ? 1 : 0)
    return
  }
  const { length } = row.expects
  // Running out of time is swallowed here, so that the comparison below can show what was heard
  // instead.
  await expect
    .poll(async () => (await heard()).length, { timeout: 2000 })
    .toBeGreaterThanOrEqual(length)
    .catch(() => {})
  // Gives surplus messages time to come. For a row that expects none, the poll above ends at once
  // and this is the whole wait.
  await page.waitForTimeout(200)
  // Answers may overtake each other.
  const all = await heard()
  expect(all).toEqual(length > 1 ? expect.arrayContaining(row.expects) : row.expects)
  // `arrayContaining` lets extra messages pass, so the number is checked separately.
  expect(all).toHaveLength(length)
})

/** What happens on the site, by the event that tells of it. */
const happenings: Record<string, (page: Page) => Promise<unknown>> = {
  // The entries run in this order, so the key goes down before it comes up.
  KEY_DOWN: page => page.keyboard.down('Escape'),
  KEY_UP: page => page.keyboard.up('Escape'),
  SESSION_CHANGED: page => page.evaluate(`feskInstance.updateSessionInfoProperty('svSession', 'f00d')`),
  INSTANCE_CHANGED: page => page.evaluate(`feskInstance.setAppInstance('14', '${applications.shop.instance}')`),
  COMMON_CONFIG_UPDATE: page => page.evaluate(`feskInstance.updateCommonConfigProperty('bsi', 'b51|1')`),
  CONSENT_POLICY_UPDATE: page =>
    page.evaluate(`consentPolicyManager.setConsentPolicy({ essential: true, functional: true, analytics: false,
      advertising: false, dataToThirdParty: false })`),
}
test('frames hear of what happens on the site', async () => {
  const { page, frame } = await openMill()
  const cart = await frame('cart')
  // Another one counts until then.
  await page.evaluate(`feskInstance.setAppInstance('14', 'older')`)
  await say(cart, ...Object.keys(happenings).map(eventKey => from('cart')('registerEventListener', { eventKey })))
  await page.waitForTimeout(100)
  for (const [eventType, happen] of Object.entries(happenings)) {
    await happen(page)
    // An event may be told more than once, so the latest of its type is compared until it fits.
    const told = async () => (await heardBy(cart)).filter(event => event.eventType === eventType).at(-1)
    await expect.poll(told).toMatchObject(events.find(event => event.eventType === eventType)!)
  }
})

test(failedActivity.claim, async () => {
  const { page, frame } = await sharedMill(failedActivity.frame)
  const { status, responseText: body } = failedActivity.server
  await page.route('**/_api/app-integration-bus*/**', route => route.fulfill({ status, body }))
  const cart = await frame(failedActivity.frame)
  await say(cart, ...failedActivity.sends)
  await expect.poll(() => heardBy(cart)).toEqual(failedActivity.expects)
  // The page is shared, and with this route in place later calls would still be refused.
  await page.unroute('**/_api/app-integration-bus*/**')
  takeConsole()
})

test.each(frameAddressCases.map(row => [row.claim, row] as const))('the address of a frame: %s', async (_, row) => {
  const { frame, expects, visitor = 'goes to /' } = row
  const site = millWith(Object.values(frames))
  const records = row.table && { rendererModel: { clientSpecMap: row.table } }
  // Servers leave gaps in addresses, for what only the browser knows.
  const own = await serve({ site: { ...site, ...(records && { records }) }, rendersPages: true })
  // `goes to ` has 8 characters, so the rest of the text is the path. Without a visitor it is `/`.
  const { page, frame: find } = await openMill(undefined, row.phone ? phone : {}, own.address + visitor.slice(8))
  if (!expects) {
    expect(await page.locator(`#${frame} iframe`).count()).toBe(0)
    expect((await page.locator(`#${frame}`).innerText()).trim()).toBe('')
    return
  }
  const address = new URL((await find(frame)).url())
  // The test site is served by http and frames follow its protocol, while the rows are written
  // with https.
  expect(address.origin.replace('http:', 'https:') + address.pathname).toBe(expects.address)
  const query = Object.fromEntries(address.searchParams)
  // The section's own address begins with the site's, which here is that of the test server.
  const expected = JSON.stringify(expects.query).replace('https://www.old-mill.example', own.address)
  expect(query).toMatchObject(JSON.parse(expected))
  // These keys must be there with a text that isn't empty, while those in `absent` must not be
  // there even with an empty one.
  expect(expects.present.filter(name => !query[name])).toEqual([])
  expect(expects.absent.filter(name => name in query)).toEqual([])
})
