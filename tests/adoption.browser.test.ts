// Checks that the viewer adopts the server's markup without any visible change.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import {
  anchor,
  anchorLink,
  button,
  type Host,
  photo,
  type Site,
  siteOf,
  startHost,
  strip,
  text,
  words,
} from '../dev-host'
import { frameParts } from '../dev-host/site/master'
import { anchorsMenu, columnsStrip, moving, shaded } from '../dev-host/site/parts'
import type { ComponentLayout, DocumentStructure } from '../src/page/records'
import { androidPhone, hold, openLive, openPage, phone, serve, takeConsole } from './browser'

let host: Host
let shortHost: Host
let oddHost: Host
beforeAll(async () => {
  ;[host, shortHost, oddHost] = await Promise.all([
    startHost({ rendersPages: true }),
    startHost({ rendersPages: true, site: shortSite() }),
    startHost({ rendersPages: true, site: oddSite() }),
  ])
})
afterAll(() => Promise.all([host, shortHost, oddHost].map(host => host.close())))

/** The example's frame around a page with a few texts and links. */
function shortSite(): Site {
  const about = [
    text(words('headingXL', 'We dig our clay an hour from here'), [0, 164, 420, 108], [20, 94, 280, 76]),
    { ...button('All vases', anchorLink('pots', 'vases'), [0, 436, 150, 48], [20, 374, 280, 48]), id: 'vases-button' },
  ]
  const home = [
    { ...text(words('title', 'Made slowly'), [0, 186, 680, 160], [20, 146, 280, 88]), id: 'title' },
    anchor('clay', 'Our clay', 680, 580),
    { ...strip('paperStrip', [680, 640], [580, 768], about), id: 'about' },
    anchorsMenu('places', 'Welcome', 128),
  ]
  const pots = [anchor('vases', 'Vases', 1000, 1000)]
  return siteOf({ home, pots, workshop: [], glazes: [] }, frameParts())
}

/**
 * A site with unusual pages: one without header and footer, an empty one, and one with a strip without columns and
 * components at the edges of the window. The menu has no room for all its entries.
 */
function oddSite(): Site {
  const parts = [
    text(words('page', 'Pots'), [0, 96, 400, 66], [20, 48, 280, 42]),
    photo('jug.jpg', 'A white jug', [0, 200, 400, 300], [20, 104, 280, 200]),
  ]
  const back = moving(shaded('kiln.jpg', 'umber', 0.35), 'kiln', 6)
  const workshopParts = [
    { ...columnsStrip([0, 460], 0, back, []), mobile: [0, 0, 320, 405] as const },
    strip('paperStrip', [460, 640], [405, 812], parts),
  ]
  const site = siteOf({ home: [], pots: parts, glazes: [], workshop: workshopParts }, frameParts())
  const { masterPage, glazes, workshop } = site.pages
  Object.assign(masterPage!.data['document_data']!['pots']!, { isLandingPage: true, isMobileLandingPage: true })
  Object.assign(glazes!.data['component_properties']!['glazes']!, {
    desktop: { minHeight: 300 },
    mobile: { minHeight: 200 },
  })

  const header = masterPage!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  const menu = header.components!.find(({ id }) => id === 'site-menu')!
  menu.layout = { ...menu.layout, x: 750, width: 230 }
  const box = (id: string, layout: ComponentLayout): DocumentStructure => ({
    id,
    type: 'Container',
    componentType: 'mobile.core.components.Container',
    components: [],
    skin: 'wysiwyg.viewer.skins.area.DefaultAreaSkin',
    layout: { x: 800, y: 300, width: 150, height: 42, ...layout },
  })
  workshop!.structure.components!.push(
    box('at-right', { docked: { right: { vw: 0, px: 20 } } }),
    box('in-middle', { docked: { hCenter: { px: 0 } } }),
    box('fixed', { fixedPosition: true }),
  )
  return site
}

/** Runs in the page before all other scripts. */
function watch(): void {
  const seen = { shifts: 0, first: [] as Element[] }
  Object.assign(window, { seen })
  new PerformanceObserver(list => {
    for (const entry of list.getEntries()) seen.shifts += (entry as unknown as { value: number }).value
  }).observe({ type: 'layout-shift', buffered: true })
  document.addEventListener(
    'DOMContentLoaded',
    () => (seen.first = [...document.querySelectorAll('#SITE_CONTAINER *')]),
  )
}

async function visit(page: Page, path: string, { address } = host) {
  await page.goto(address + path)
  await page.waitForFunction(() => {
    const { APP_LOADED, feskInstance } = window
    const hasFonts = [...document.fonts].every(({ status }) => status === 'loaded')
    return APP_LOADED && feskInstance.$model.LayoutAspect.layoutCounter > 0 && hasFonts
  })
  // The hidden workers of applications come at any time after the page.
  const ids = await page.evaluate(() =>
    Object.keys(window.feskInstance.structure).filter(id => !id.startsWith('tpaWorker_')),
  )
  const places = await placesOf(page, ids)
  const seen = await page.evaluate(() => {
    const { seen } = window as any
    return {
      lost: seen.first.filter((element: Element) => !element.isConnected).length,
      count: seen.first.length,
      shifts: seen.shifts,
    }
  })
  return { places, ...seen }
}

const placesOf = (page: Page, ids: string[]): Promise<Record<string, string>> =>
  page.evaluate(
    ids =>
      Object.fromEntries(
        ids.flatMap(id => {
          const element = document.getElementById(id)
          const { left, top, width, height } = element?.getBoundingClientRect() ?? {}
          return element ? [[id, [left, top, width, height].map(length => Math.round(length!)).join(' ')]] : []
        }),
      ),
    ids,
  )

const wide = { viewport: { width: 1440, height: 900 } }
const narrow = { viewport: { width: 820, height: 1100 } }
test.each([
  ['/', {}],
  ['/pots', wide],
  ['/workshop', narrow],
  ['/glazes', {}],
  ['/', phone],
  ['/pots', phone],
  ['/workshop', phone],
  ['/glazes', phone],
  ['/shelf', {}],
  ['/shelf', phone],
  ['/films', {}],
  ['/wheel', {}],
  ['/wheel', phone],
  ['/learn', {}],
  ['/?layoutMechanism=mesh', {}],
])('%s keeps every element where it was, and stands as the browser would have drawn it (%#)', async (path, options) => {
  const page = await openPage(options)
  await page.addInitScript(watch)
  // This visit comes first, while the browser hasn't cached the fonts: texts that change their font would count as
  // shifts.
  const adopted = await visit(page, path)
  const drawn = await visit(page, `${path}${path.includes('?') ? '&' : '?'}clientSideRender=true`)
  expect(adopted.count).toBeGreaterThan(100)
  expect(adopted).toMatchObject({ lost: 0, shifts: 0 })
  expect(adopted.places).toEqual(drawn.places)
})

test('the picture behind the page waits for no script, and is asked for once', async () => {
  const page = await openPage(phone)
  const asked: string[] = []
  page.on('request', request => request.url().includes('/media/bay.jpg/') && asked.push(request.url()))
  const letCome = await hold(page, /\.js$/)
  await page.goto(shortHost.address, { waitUntil: 'commit' })
  const shown = () => page.evaluate(() => document.getElementById('SITE_BACKGROUNDcurrentImage')?.style.backgroundImage)
  await expect.poll(shown).toContain('bay.jpg')
  letCome()
  await page.waitForFunction('window.APP_LOADED')
  expect(asked).toHaveLength(1)
})

/** Puts elements of somebody else into the page as soon as it has been read. */
function putForeignElements(): void {
  // The page holds frames too.
  if (window !== top) return
  document.addEventListener('DOMContentLoaded', () => {
    const places: Record<string, InsertPosition> = {
      '#SITE_CONTAINER': 'afterbegin',
      '#SITE_CONTAINER > div:last-child': 'afterend',
      '[data-aid="stylesContainer"] > style': 'afterend',
      '#SITE_HEADERbg': 'afterbegin',
      '#title': 'beforebegin',
      '#vases-buttonlabel': 'beforebegin',
      '#about': 'beforebegin',
      '#homeinlineContent': 'beforeend',
    }
    for (const [selector, position] of Object.entries(places)) {
      const at = document.querySelector(selector)!
      const element = document.createElement(at.localName)
      at.insertAdjacentElement(position, element)
      element.dataset['foreign'] = ''
    }
    const foreign = [...document.querySelectorAll('[data-foreign]')]
    const neighbours = foreign.map(element => [element, element.parentElement, element.nextElementSibling])
    Object.assign(window, { neighbours })
  })
}

test.each([wide, phone])(
  'elements that somebody else put into the page stay there, and move no others (%#)',
  async options => {
    const page = await openPage(options)
    await page.addInitScript(watch)
    const { places } = await visit(page, '/', shortHost)
    await page.addInitScript(putForeignElements)
    expect(await visit(page, '/', shortHost)).toMatchObject({ lost: 0, places })
    const moved = await page.evaluate(() =>
      (window as any).neighbours.filter(
        ([element, parent, next]: Element[]) =>
          element!.parentElement !== parent || element!.nextElementSibling !== next,
      ),
    )
    expect(moved).toEqual([])
  },
)

test('where a content blocker has removed an element, the one beside it stands there once', async () => {
  const page = await openPage()
  await page.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () => document.getElementById('SITE_HEADERbg')?.remove()),
  )
  await page.goto(shortHost.address)
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.locator('#SITE_HEADERinlineContent').count()).toBe(1)
  // The console hears of the element that was drawn anew.
  expect(takeConsole()).toEqual([expect.stringContaining('drawn anew: SITE_HEADERbg.')])
})

/** Replaces the texts as browsers do that translate, as soon as the page has been read. */
function translateAtOnce(): void {
  document.addEventListener('DOMContentLoaded', () => {
    Object.assign(window, { original: [...document.links].map(({ textContent }) => textContent) })
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    const all: Text[] = []
    while (texts.nextNode()) all.push(texts.currentNode as Text)
    for (const text of all) {
      if (!text.data.trim() || text.parentElement!.closest('script, style, noscript')) continue
      const translation = document.createElement('font')
      translation.textContent = text.data
      text.replaceWith(translation)
    }
  })
}

test('texts that the browser has translated before the viewer is there stand there once', async () => {
  const page = await openPage(phone)
  const links = page.locator('a', { hasText: 'Read more' })
  await page.addInitScript(watch)
  await page.addInitScript(translateAtOnce)
  await visit(page, '/journal')
  const original = await page.evaluate<string[]>('original')
  const expected = original.filter(text => text.includes('Read more'))
  expect(expected).not.toEqual([])
  expect(await links.allTextContents()).toEqual(expected)
})

test.each(['/shelf', '/?lang=pt'])('%s stands right down to its end before any code runs', async path => {
  const [still, live] = await Promise.all([
    openPage({ ...androidPhone, javaScriptEnabled: false }),
    openPage(androidPhone),
  ])
  await live.addInitScript(watch)
  const { places } = await visit(live, path)
  await still.goto(host.address + path)
  await still.evaluate(() => document.fonts.ready)
  const drawn = await placesOf(still, Object.keys(places))
  // Some show themselves only when the viewer is there.
  expect(drawn).toEqual(Object.fromEntries(Object.entries(places).filter(([id]) => id in drawn)))
})

test.each([
  ['/pots', 0, {}],
  ['/pots', 0, phone],
  ['/glazes', 92, {}],
  ['/glazes', 72, phone],
  ['/workshop', 72, phone],
  ['/workshop', 92, wide],
  ['/workshop?layoutMechanism=mesh', 92, wide],
])('%s of an odd site begins at %i, and stays where the server put it (%#)', async (path, top, options) => {
  const page = await openPage(options)
  await page.addInitScript(watch)
  const drawn = await visit(page, `${path}${path.includes('?') ? '&' : '?'}clientSideRender=true`, oddHost)
  const adopted = await visit(page, path, oddHost)
  expect(adopted).toMatchObject({ lost: 0, shifts: 0 })
  expect(adopted.places).toEqual(drawn.places)
  expect(adopted.places['SITE_PAGES']!.split(' ')[1]).toBe(String(top))
  if (options !== wide) return
  const lefts = ['at-right', 'in-middle', 'fixed'].map(id => Number(adopted.places[id]!.split(' ')[0]))
  expect(lefts).toEqual([1440 - 20 - 150, (1440 - 150) / 2, (1440 - 980) / 2 + 800])
})

test('what a visitor does before the viewer is there stays done', async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/services/quv-fesk/**')
  await page.goto(shortHost.address, { waitUntil: 'commit' })
  const text = page.getByText('We dig our clay')
  await text.selectText()
  const selected = () => page.evaluate(() => String(getSelection()))
  const before = await selected()
  letCome()
  await page.waitForFunction('window.APP_LOADED')
  expect([before.slice(0, 15), await selected()]).toEqual(['We dig our clay', before])

  const bringViewer = await hold(page, '**/services/quv-fesk/**')
  await page.goto(host.address, { waitUntil: 'commit' })
  await page.getByRole('link', { name: 'See the pots' }).click()
  await page.waitForURL('**/pots', { waitUntil: 'commit' })

  await page.goto(host.address, { waitUntil: 'commit' })
  await page.getByRole('combobox', { name: 'Language' }).selectOption('pt')
  bringViewer()
  await page.waitForURL('**/?lang=pt', { waitUntil: 'commit' })
})

test('a link to a place on another page leads there, also before the viewer is there', async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/services/quv-fesk/**')
  await page.goto(shortHost.address, { waitUntil: 'commit' })
  await page.getByRole('link', { name: 'All vases' }).evaluate((link: HTMLElement) => link.click())
  await page.waitForURL('**/pots#*', { waitUntil: 'commit' })
  letCome()
  await page.waitForFunction(() => location.pathname === '/pots' && scrollY > 500)
  // The viewer's own links don't write the place into the address.
  expect(page.url()).toContain('/pots#')
})

test('the menu on phones opens for who has tapped its button too early', async () => {
  const page = await openPage(phone)
  const letCome = await hold(page, '**/services/quv-fesk/**')
  await page.goto(shortHost.address, { waitUntil: 'commit' })
  await page.getByRole('button', { name: 'Menu' }).tap()
  expect(await page.evaluate('window.feskInstance')).toBeUndefined()
  letCome()
  await page.getByRole('dialog').getByRole('link', { name: 'Workshop' }).waitFor()
})

test("a menu's list opens for whose mouse was there too early, once it moves", async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/services/quv-fesk/**')
  await page.goto(shortHost.address, { waitUntil: 'commit' })
  const { x, y } = (await page.getByRole('link', { name: 'Workshop', exact: true }).boundingBox())!
  await page.mouse.move(x + 10, y + 10)
  letCome()
  await page.waitForFunction('window.APP_LOADED')
  const entry = page.getByRole('link', { name: 'The glaze wall' })
  expect(await entry.isVisible()).toBe(false)
  await page.mouse.move(x + 12, y + 10)
  await entry.waitFor()
  await page.mouse.move(x + 12, y + 400)
  await entry.waitFor({ state: 'hidden' })
})

test('buttons named after a mail address or a phone number are adopted, and lead there', async () => {
  const labels = ['me@kiln.example', '+351 282 000 111']
  const parts = labels.map((label, index) =>
    button(label, undefined, [40, 60 * index, 280, 48], [20, 60 * index, 280, 48]),
  )
  const buttons = await serve({ rendersPages: true, site: siteOf(parts) })
  const page = await openPage(phone)
  await page.goto(buttons.address)
  const links = () =>
    page.evaluate(() => [...document.querySelectorAll<HTMLAnchorElement>('#home a')].map(({ href }) => href))
  await expect.poll(links).toEqual(['mailto:me@kiln.example', 'tel:+351282000111'])
  await page.waitForFunction('window.APP_LOADED')
})

test('a form that he fills meanwhile keeps his texts and his place, and is sent when he is done', async () => {
  const fields = ['name', 'message'].map(name => ({ name, displayLabel: name, required: true }))
  const formHost = await serve({
    rendersPages: true,
    site: siteOf([
      {
        id: 'letter',
        style: 'contactForm',
        box: [40, 40, 440, 440],
        mobile: undefined,
        data: { type: 'ContactForm', submitButtonLabel: 'Send', dynamicFields: fields },
      },
    ]),
  })
  const page = await openPage()
  const begin = async () => {
    const letCome = await hold(page, '**/services/quv-fesk/**')
    await page.goto(formHost.address, { waitUntil: 'commit' })
    await page.getByLabel('name').fill('Mara')
    await page.getByLabel('name').press('Enter')
    await page.getByLabel('message').pressSequentially('A bowl, plese')
    return letCome
  }
  const sent = () => formHost.received('activities').map(({ body }) => /A bowl, \w+/.exec(body)?.[0])

  let bringViewer = await begin()
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.press('ArrowLeft')
  bringViewer()
  await page.waitForFunction('window.APP_LOADED')
  expect(sent()).toEqual([])
  await page.keyboard.type('a')
  await page.getByRole('button', { name: 'Send' }).click()
  await expect.poll(sent).toEqual(['A bowl, please'])

  bringViewer = await begin()
  await page.getByRole('button', { name: 'Send' }).click()
  bringViewer()
  await expect.poll(sent).toEqual(['A bowl, please', 'A bowl, plese'])
  expect(page.url()).toBe(`${formHost.address}/`)

  bringViewer = await begin()
  await page.evaluate(() => Reflect.deleteProperty(HTMLFormElement.prototype, 'requestSubmit'))
  await page.getByRole('button', { name: 'Send' }).click()
  bringViewer()
  await expect.poll(() => sent().length).toBe(3)
})

test('without scripts the page is there, with its menu and first pictures, and links lead on', async () => {
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto(`${host.address}/workshop`)
  const photo = page.getByRole('img', { name: 'A wet bowl on the potter’s wheel' })
  await expect.poll(() => photo.evaluate(({ naturalWidth }: HTMLImageElement) => naturalWidth)).toBeGreaterThan(0)
  const background = page.locator('section [id$=backdropmediaimage]')
  expect(await background.evaluate(element => getComputedStyle(element).backgroundImage)).toContain('kiln.jpg')
  expect(await page.getByText('More', { exact: true }).isVisible()).toBe(false)
  await page.getByRole('navigation').getByRole('link', { name: 'Pots', exact: true }).click()
  await page.waitForURL('**/pots')
  expect(await page.getByRole('heading', { level: 1 }).isVisible()).toBe(true)
})

test.each([
  ['takes over what the server drew', '/', true],
  ['comes into the room that was kept for it', '/?clientSideRender=true', false],
])('a menu whose code comes after the first render %s', async (_, path, isDrawn) => {
  const page = await openPage()
  const letCome = await hold(page, /anchorsMenu/)
  await page.goto(shortHost.address + path)
  await page.waitForFunction('window.APP_LOADED')
  const boxOf = () => page.locator('#places').boundingBox()
  const [room, first] = [await boxOf(), await page.locator('#places').elementHandle()]
  expect((await page.locator('#places a').count()) > 0).toBe(isDrawn)
  letCome()
  // The menu only has this attribute once it is adopted.
  await page.locator('#places[data-behind] a').first().waitFor()
  expect(await first!.evaluate(element => element.isConnected)).toBe(isDrawn)
  expect(await boxOf()).toEqual(room)
})

test.each([wide, phone])('whom a link has led to a text finds it there while something above changes', async device => {
  const page = await openLive(`${shortHost.address}/#:~:text=We%20dig%20our%20clay`, { ...device, isHeard: true })
  // What holds the place comes right after the page.
  await page.waitForLoadState('networkidle')
  const top = async () => Math.round((await page.getByText('We dig our clay').boundingBox())!.y)
  const [before, scrollY] = [await top(), await page.evaluate(() => window.scrollY)]
  expect(scrollY).toBeGreaterThan(0)
  await page.evaluate(
    () => (document.querySelector('#title h1')!.textContent = 'Made slowly, used every day '.repeat(9)),
  )
  await expect.poll(() => page.evaluate(() => window.scrollY)).toBeGreaterThan(scrollY + 100)
  expect(await top()).toBe(before)
})

test('a menu of places knows where the page stands after a reload, and what colour is behind it', async () => {
  const places = anchorsMenu('list', 'Top', 120)
  const site = siteOf([places, anchor('middle', 'Middle', 900, 900), text(words('bodyM', 'End'), [0, 3000, 400, 40])])
  const own = await serve({ rendersPages: true, site })
  const page = await openLive(own.address)
  const current = page.locator('#list[data-behind=bright] [aria-current]')
  await expect.poll(() => current.allInnerTexts()).toEqual(['Top'])
  await page.evaluate(() => scrollTo(0, 1500))
  await expect.poll(() => current.allInnerTexts()).toEqual(['Middle'])
  await page.reload()
  await expect.poll(() => current.allInnerTexts()).toEqual(['Middle'])
})

const highSite = () => siteOf([text(words('bodyM', 'End'), [0, 3000, 400, 40])])

test('who scrolls up after a reload, before the viewer is there, stays where he has gone', async () => {
  const drawn = await serve({ rendersPages: true, site: highSite() })
  const page = await openLive(drawn.address)
  await page.evaluate(() => scrollTo(0, 1200))
  await page.waitForFunction('history.state?.latestScrollY === 1200')
  const letCome = await hold(page, '**/assets/*.js')
  await page.reload({ waitUntil: 'commit' })
  await page.waitForFunction('scrollY === 1200')
  await page.mouse.move(600, 400)
  await page.mouse.wheel(0, -700)
  await page.waitForFunction('scrollY === 500')
  letCome()
  await page.waitForFunction('window.APP_LOADED && history.state.latestScrollY !== 1200')
  expect(await page.evaluate(() => scrollY)).toBe(500)
})

test('who turns the wheel after a reload, while the page is still blank, comes back to his place', async () => {
  const blank = await serve({ site: highSite() })
  const page = await openLive(blank.address)
  await page.evaluate(() => scrollTo(0, 1200))
  await page.waitForFunction('history.state?.latestScrollY === 1200')
  const letCome = await hold(page, '**/assets/*.js')
  await page.reload({ waitUntil: 'commit' })
  await page.waitForFunction('window.startWatch')
  await page.evaluate(() => addEventListener('wheel', () => Object.assign(window, { isTurned: true })))
  await page.mouse.move(600, 400)
  await page.mouse.wheel(0, 300)
  await page.waitForFunction('window.isTurned')
  letCome()
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(1200)
})

test.each([true, false])('a photo is cut to its shape. The server has drawn it: %s', async rendersPages => {
  const bowl = photo('bowls.jpg', 'A bowl', [20, 20, 300, 200])
  const cut = { ...bowl, data: { ...bowl.data!, crop: { svgId: 'jug.svg' } } }
  const own = await serve({ rendersPages, site: siteOf([cut]) })
  own.delay('-drawings.js', 1000)
  const page = await openLive(own.address, { isFirstVisit: true })
  expect(await page.evaluate('hostInstance.$model.renderPhase')).toBe(rendersPages ? 'hydrate' : 'render')
  expect(await page.locator('#home image[mask]').count()).toBe(1)
})

test('the elements around the site have ids, or Firefox makes the page anew for screen readers once they get listeners', async () => {
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto(shortHost.address)
  const around = await page.locator('#SITE_ROOT').evaluate(site => {
    const ids: string[] = []
    for (let each = site.parentElement!; each !== document.body; each = each.parentElement!) ids.push(each.id)
    return ids
  })
  expect(around).toEqual([expect.stringMatching(/./), 'SITE_CONTAINER'])
})
