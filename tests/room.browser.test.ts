// Checks that growing components push those below them, and that everything returns afterwards.
import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, inject, test } from 'vitest'
import { container, type Host, siteOf, startHost, text as textPart, words } from '../dev-host'
import { exampleSite } from '../dev-host/site/example'
import { androidPhone, openLive, openPage, serve, shared } from './browser'

/** A site with a fixed header, and a page that is much shorter than its designed height. */
function siteWithFixedFrame() {
  const site = exampleSite()
  const { structure } = site.pages['masterPage']!
  site.records!.rendererModel!.runningExperiments = { bv_lazyTPAs: 'new' }
  site.pages['shelf']!.data['component_properties']!['shelf-slides-properties']!['autoPlayInterval'] = 2
  const inPortuguese = site.pages['workshop']!.translations!['pt']!.data['document_data']!['workshop-4-data']!
  inPortuguese['text'] = `<p class="font_8">${'Uma tradução muito mais longa. '.repeat(40)}</p>`
  for (const { id, layout } of [...structure.children!, ...structure.mobileComponents!]) {
    if (['SITE_HEADER', 'SITE_FOOTER'].includes(id)) layout!.fixedPosition = true
  }
  return site
}
function siteWithShortPage() {
  const site = exampleSite()
  const { structure, data } = site.pages['pots']!
  structure.components = structure.components!.slice(0, 2)
  structure.mobileComponents = structure.mobileComponents!.slice(0, 2)
  Object.assign(data['component_properties']!['pots']!, { desktop: { minHeight: 300 }, mobile: { minHeight: 200 } })
  return site
}

let hosts: Record<'example' | 'fixed' | 'short', Host>
beforeAll(async () => {
  const [example, fixed, short] = await Promise.all([
    startHost(),
    startHost({ site: siteWithFixedFrame() }),
    startHost({ site: siteWithShortPage() }),
  ])
  hosts = { example, fixed, short }
})
afterAll(() => Promise.all(Object.values(hosts).map(host => host.close())))

const desktop = { viewport: { width: 1440, height: 900 } }
const phone = {
  viewport: { width: 390, height: 800 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X)' +
    ' AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.0 Mobile/15E148 Safari/604.1',
}

const isLaidOut = (): boolean => {
  const { feskInstance, APP_LOADED } = window
  return Boolean(APP_LOADED) && feskInstance.$model.LayoutAspect.layoutCounter > 0 && document.fonts.status === 'loaded'
}
/** What keeps a reader's place comes after the first layout, together with a hidden line that tells the text size. */
const isPlaceKept = (): boolean =>
  [...document.querySelectorAll('body > [aria-hidden]')].some(ruler => ruler.textContent === 'Text')
async function visit(path: string, options: BrowserContextOptions = desktop, host = hosts.example): Promise<Page> {
  const page = await openPage(options)
  await page.goto(host.address + path)
  await page.waitForFunction(isLaidOut)
  await page.waitForFunction(isPlaceKept)
  return page
}

const open = shared(async (path: string, options: BrowserContextOptions, host: keyof typeof hosts) => {
  const page = await visit(path, options, hosts[host])
  await page.evaluate(() => Object.assign(window, { height: document.documentElement.scrollHeight }))
  return page
})
/**
 * For tests that take away what they add. Each begins at the top of the page with its own texts, and awaits no answer to
 * what the one before has pressed.
 */
async function sharedVisit(path: string, options = desktop, host: keyof typeof hosts = 'example'): Promise<Page> {
  const page = await open(path, options, host)
  const popup = page.locator('#evenings')
  if (await popup.count()) await popup.getByText('Close', { exact: true }).click()
  await popup.waitFor({ state: 'detached' })
  await page.evaluate(() => {
    const { feskInstance, kept = {} } = window as Window & { kept?: Record<string, string> }
    for (const [id, text] of Object.entries(kept)) feskInstance.updateDataItemField(id, 'text', text)
    scrollTo({ top: 0, behavior: 'instant' })
    dispatchEvent(new CustomEvent('pageglide', { detail: 'instant' }))
  })
  await page.waitForFunction('!scrollY && document.documentElement.scrollHeight === height')
  return page
}

interface Place {
  parent: string
  left: number
  right: number
  top: number
  bottom: number
}
/** The places of all components on the page. */
const placesOn = (page: Page): Promise<Record<string, Place>> =>
  page.evaluate(async () => {
    await new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done)))
    const frame = document.getElementById('masterPage')!
    const { top: start } = frame.getBoundingClientRect()
    const staysInWindow = (element: Element): boolean =>
      element !== frame &&
      frame.contains(element) &&
      (getComputedStyle(element).position === 'fixed' || staysInWindow(element.parentElement!))
    const places = Object.values(window.feskInstance.structure).flatMap(({ id, parent }) => {
      const element = document.getElementById(id)
      const box = element?.getBoundingClientRect()
      if (!box?.height) return []
      const from = staysInWindow(element!) ? 0 : start
      const [left, right, top, bottom] = [box.left, box.right, box.top - from, box.bottom - from].map(Math.round)
      return [[id, { parent, left, right, top, bottom }]]
    })
    return Object.fromEntries(places)
  })

const isOver = (a: Place, b: Place): boolean =>
  a.parent === b.parent && a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom
/** Lists components that overlap only since the change, and those that reach below their parent. */
function faults(before: Record<string, Place>, after: Record<string, Place>): string[] {
  const ids = Object.keys(after).filter(id => before[id])
  const overlaps = ids.flatMap((id, index) =>
    ids
      .slice(index + 1)
      .filter(other => isOver(after[id]!, after[other]!) && !isOver(before[id]!, before[other]!))
      .map(other => `${id} covers ${other}`),
  )
  const outside = (places: Record<string, Place>, id: string): boolean => {
    const parent = places[places[id]!.parent]
    return Boolean(parent && places[id]!.bottom > parent.bottom + 1)
  }
  return [...overlaps, ...ids.filter(id => outside(after, id) && !outside(before, id)).map(id => `${id} reaches out`)]
}

const isInFrame = ({ SITE_FOOTER: footer, SITE_PAGES: pages, masterPage: frame }: Record<string, Place>): boolean =>
  footer!.top === pages!.bottom && frame!.bottom === footer!.bottom

type Change = (page: Page, isUndone: boolean) => Promise<unknown>
const text =
  (id: string, words?: string): Change =>
  (page, isUndone) =>
    page.evaluate(
      ({ id, isUndone, words }) => {
        const { feskInstance, kept = {} } = window as Window & { kept?: Record<string, string> }
        const before = (kept[id] ??= feskInstance.$model.data.document_data![id]!['text'] as string)
        Object.assign(window, { kept })
        const longer = words ?? before.replace(/<\/(?:span|p|h\d)>/, ` ${'and more '.repeat(150)}$&`)
        feskInstance.updateDataItemField(id, 'text', isUndone ? before : longer)
      },
      { id: `${id}-data`, isUndone, words },
    )
const collapse =
  (id: string): Change =>
  (page, isUndone) =>
    page.evaluate(
      ({ id, isUndone }) => {
        const { feskInstance } = window
        feskInstance.pushRuntimeEvent('component_properties', id, { isCollapsed: !isUndone })
      },
      { id, isUndone },
    )
/** Changes the text size, for which browsers send no event. */
const largerText: Change = (page, isUndone) =>
  style(page, isUndone, '.text > * { zoom: 1.5 } body > div { font-size: 24px !important }')
/** Changes the texts alone, as translations and the toolbars of owners do. */
const textsOfOthers: Change = (page, isUndone) => style(page, isUndone, '.text > * { zoom: 1.5 }')
const style = (page: Page, isUndone: boolean, rules: string): Promise<void> =>
  page.evaluate(
    ([rules, isUndone]) => {
      document.getElementById('larger')?.remove()
      if (!isUndone) document.head.insertAdjacentHTML('beforeend', `<style id="larger">${rules}</style>`)
    },
    [rules, isUndone] as const,
  )
const underPopup =
  (change: Change): Change =>
  async (page, isUndone) => {
    if (!isUndone) await page.getByText('See the next evenings').click()
    await page.waitForSelector('#evenings')
    await change(page, isUndone)
  }

describe.each([
  ['desktop', desktop],
  ['phone', phone],
])('%s', (_, device) => {
  test.each<[claim: string, path: string, change: Change, moved: Record<string, 'up' | 'down'>]>([
    ['a longer text', '/', text('home-11'), { 'home-12': 'down', 'home-16': 'down', SITE_FOOTER: 'down' }],
    ['a longer text in a card', '/', text('home-22'), { 'home-36': 'down', SITE_FOOTER: 'down' }],
    ['a longer text in the footer', '/', text('masterPage-4'), {}],
    ['a part that collapses', '/', collapse('home-10'), { 'home-11': 'up', 'home-12': 'up' }],
    ['a larger text size', '/workshop', largerText, { SITE_FOOTER: 'down' }],
    ['texts that somebody else enlarges', '/workshop', textsOfOthers, { SITE_FOOTER: 'down' }],
    [
      'a longer text under a popup',
      '/workshop',
      underPopup(text('workshop-4')),
      { 'workshop-6': 'down', SITE_FOOTER: 'down' },
    ],
  ])('%s moves what stands below, and all returns', async (_claim, path, change, moved) => {
    const page = await sharedVisit(path, device)
    const before = await placesOn(page)
    expect(isInFrame(before)).toBe(true)

    await change(page, false)
    await expect
      .poll(async () => {
        const after = await placesOn(page)
        return {
          faults: faults(before, after),
          isInFrame: isInFrame(after),
          moved: Object.fromEntries(
            Object.keys(moved).map(id => [id, after[id]!.top > before[id]!.top ? 'down' : 'up']),
          ),
        }
      })
      .toEqual({ faults: [], isInFrame: true, moved })

    await change(page, true)
    await expect.poll(() => placesOn(page)).toMatchObject(before)
  })

  test('a headline that a script rotates moves the page under no reader', async () => {
    const page = await visit('/?layoutMechanism=anchors', device)
    const rotate = (words: string) =>
      page.evaluate(async words => {
        const read = document.getElementById('home-12')!
        const pause = () => new Promise(done => setTimeout(done, 400))
        scrollTo(0, scrollY + read.getBoundingClientRect().top - 200)
        await pause()
        const before = scrollY
        document.querySelector('#home-2 h1')!.textContent = words
        await pause()
        return { inWindow: Math.round(read.getBoundingClientRect().top), isLower: scrollY > before + 20 }
      }, words)
    // What stays in the window says nothing about the page.
    await style(page, false, '#home-11 { position: fixed !important; top: 20px !important }')
    const short = 'Made slowly'
    const long = 'Made slowly, and used every day '.repeat(4)
    // Who has just come back gets to his old place while the texts grow.
    expect((await rotate(long)).isLower).toBe(false)
    await rotate(short)
    await page.keyboard.press('Shift')
    expect(await rotate(long)).toEqual({ inWindow: 200, isLower: true })
  })

  test('what site code changes above the window moves the page under nobody who reads or writes', async () => {
    const page = await sharedVisit('/?layoutMechanism=anchors', device)
    const placeOf = (id: string) =>
      page.evaluate(id => Math.round(document.getElementById(id)!.getBoundingClientRect().top), id)
    const scrollTo = async (id: string) => {
      await page.evaluate(by => scrollBy(0, by), (await placeOf(id)) - 200)
      await page.keyboard.press('Shift')
      // Who scrolls isn't held.
      await page.waitForTimeout(400)
    }
    const changeText = async (isUndone: boolean) => {
      const height = () => page.evaluate(() => document.getElementById('home-2')!.offsetHeight)
      const before = await height()
      await text('home-2')(page, isUndone)
      await expect.poll(height).not.toBe(before)
    }
    await scrollTo('home-12')
    await changeText(false)
    expect(await placeOf('home-12')).toBe(200)
    await changeText(true)
    expect(await placeOf('home-12')).toBe(200)

    // On phones, the closed menu has its place behind this part of the page.
    await page.evaluate(() => window.scrollTo(0, 450))
    await page.waitForTimeout(400)
    const strip = await placeOf('home-8')
    await changeText(false)
    expect(await placeOf('home-8')).toBe(strip)
    await changeText(true)
    await scrollTo('home-12')

    // What replaces something in the window is to be seen there, unless the visitor writes.
    const hide = (...ids: string[]) => style(page, !ids.length, `#${ids.join(',#')} { display: none !important }`)
    const putBack = await page.evaluateHandle(() => {
      const field = document.createElement('input')
      const part = document.getElementById('home-12')!
      const children = [...part.childNodes]
      part.replaceChildren(field)
      field.focus({ preventScroll: true })
      return () => part.replaceChildren(...children)
    })
    const before = await placeOf('home-12')
    await hide('kinds')
    await changeText(false)
    expect(await placeOf('home-12')).toBe(before)
    await page.evaluate(() => (document.activeElement as HTMLElement).blur())
    await hide('kinds', 'home-16')
    await changeText(true)
    expect(await placeOf('home-12')).toBeLessThan(before - 20)
    await hide()
    await putBack.evaluate(undo => undo())
  })

  test('an advertisement that somebody put into a long text moves nobody who reads on below it', async () => {
    const page = await visit('/', device)
    const read = () => page.evaluate(() => Math.round(document.getElementById('read-on')!.getBoundingClientRect().top))
    await page.evaluate(() => {
      const added = '<div id="advertisement"></div><p style="height:1500px"></p><p id="read-on">And then</p>'
      document.getElementById('home-11')!.insertAdjacentHTML('beforeend', added)
    })
    const isPushed = () => document.getElementById('home-12')!.getBoundingClientRect().top > 1500
    await page.waitForFunction(isPushed)
    await page.evaluate(by => scrollBy(0, by - 200), await read())
    // The browser chooses what it keeps once the page is drawn there.
    await page.evaluate(() => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done))))
    const before = await page.evaluate(() => scrollY)
    await page.evaluate(() => document.getElementById('advertisement')!.style.setProperty('height', '250px'))
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(before + 250)
    expect(await read()).toBe(200)
    // The same for one that he allows in a notice over the page.
    await page.evaluate(() => {
      const notice = '<button id="allow" style="position:fixed;bottom:0;left:0;z-index:9999">Allow</button>'
      document.body.insertAdjacentHTML('beforeend', notice)
    })
    await page.click('#allow')
    await page.evaluate(() => document.getElementById('advertisement')!.style.setProperty('height', '500px'))
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(before + 500)
    expect(await read()).toBe(200)
  })

  test('a list that a press puts in another order takes nobody to its other end, also if he scrolls on before', async () => {
    const page = await sharedVisit('/', device)
    await page.evaluate(() => {
      const cards = '<p style="height:120px;margin:0">A card</p>'.repeat(30)
      const list = `<button id="sort">Sort</button><div id="cards">${cards}</div>`
      document.getElementById('home-11')!.insertAdjacentHTML('beforeend', list)
    })
    await page.waitForFunction(() => document.getElementById('home-12')!.getBoundingClientRect().top > 3600)
    await page.evaluate(() => scrollBy(0, document.getElementById('sort')!.getBoundingClientRect().top - 100))
    const way = await page.evaluate(async () => {
      const frames = () => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done)))
      await frames()
      document.getElementById('sort')!.click()
      document.body.dispatchEvent(new WheelEvent('wheel', { bubbles: true }))
      scrollBy({ top: 300, behavior: 'instant' })
      await frames()
      const before = scrollY
      const cards = [...document.getElementById('cards')!.children]
      const first = cards.findIndex(card => card.getBoundingClientRect().top >= 0)
      // The card that he sees stays in the document, and the others change their places around it.
      cards[0]!.before(...cards.slice(first + 1).reverse())
      await frames()
      const way = scrollY - before
      for (const id of ['sort', 'cards']) document.getElementById(id)!.remove()
      return way
    })
    expect(way).toBe(0)
  })

  test('what tells more in the window, or answers a click late, moves the page under nobody', async () => {
    const page = await visit('/', device)
    const scroll = () => page.evaluate(() => Math.round(scrollY))
    const end = () => page.evaluate(() => document.getElementById('home-11')!.getBoundingClientRect().bottom)
    await page.evaluate(by => scrollBy(0, by - 10), await end())
    await page.keyboard.press('Shift')
    // Who scrolls isn't held.
    await page.waitForTimeout(400)
    const [before, endBefore] = [await scroll(), await end()]
    await text('home-11')(page, false)
    await expect.poll(end).toBeGreaterThan(endBefore + 20)
    expect(await scroll()).toBe(before)

    await text('home-11')(page, true)
    await expect.poll(end).toBe(endBefore)
    await page.evaluate(() => {
      document.body.click()
      const later = performance.now() + 5000
      performance.now = () => later
    })
    await text('home-2')(page, false)
    await expect.poll(end).toBeGreaterThan(endBefore + 20)
    expect(await scroll()).toBe(before)

    // Who has read on for so long without scrolling no longer waits for an answer.
    await text('home-2')(page, true)
    await expect.poll(end).toBe(endBefore)
    await page.evaluate(() => {
      const later = performance.now() + 6000
      performance.now = () => later
    })
    await text('home-2')(page, false)
    await expect.poll(scroll).toBeGreaterThan(before + 20)
    expect(Math.abs((await end()) - endBefore)).toBeLessThan(2)
  })

  test('what the visitor presses stays in the window while something above it closes', async () => {
    const page = await sharedVisit('/', device)
    const top = () => page.evaluate(() => Math.round(document.getElementById('home-11')!.getBoundingClientRect().top))
    const start = await page.evaluate(() => document.getElementById('home-2')!.offsetHeight)
    await text('home-2')(page, false)
    await expect.poll(() => page.evaluate(() => document.getElementById('home-2')!.offsetHeight)).not.toBe(start)
    await page.evaluate(by => scrollBy(0, by - 5), await top())
    await page.keyboard.press('Shift')
    await page.waitForTimeout(400)
    await page.evaluate(() => document.getElementById('home-11')!.click())
    await text('home-2')(page, true)
    await expect.poll(() => page.evaluate(() => document.getElementById('home-2')!.offsetHeight)).toBe(start)
    expect(await top()).toBe(5)
    // Whom a press has led to the page's end stays there.
    await page.evaluate(() => scrollTo({ top: 1e6, behavior: 'instant' }))
    const runs = () => page.evaluate(() => window.feskInstance.$model.LayoutAspect.layoutCounter)
    const runsBefore = await runs()
    await text('home-2', '<h1>Short</h1>')(page, false)
    await expect.poll(runs).toBeGreaterThan(runsBefore)
    expect(await top()).toBeLessThan(-300)
  })

  test('what closes slowly above the pressed thing leaves it below a header that stays', async () => {
    const page = await sharedVisit('/', device, 'fixed')
    const boxOf = async (id: string) => (await page.locator(`#${id}`).boundingBox())!
    const say = async (count: number) => {
      const runs = () => page.evaluate(() => window.feskInstance.$model.LayoutAspect.layoutCounter)
      const before = await runs()
      await text('home-2', `<h1>${'One entry '.repeat(count)}</h1>`)(page, false)
      await expect.poll(runs).toBeGreaterThan(before)
    }
    await say(400)
    const { y, height } = await boxOf('SITE_HEADER')
    await page.evaluate(by => scrollBy(0, by), (await boxOf('home-11')).y - 300)
    await page.keyboard.press('Shift')
    await page.waitForTimeout(400)
    await page.evaluate(() => document.getElementById('home-11')!.click())
    for (let count = 390; count > 0; count -= 10) await say(count)
    expect((await boxOf('home-11')).y).toBeGreaterThanOrEqual(y + height)
  })

  test('a list that is emptied until its longer answer has come leaves the visitor where he pressed', async () => {
    const page = await sharedVisit('/', device)
    const [scroll, height] = [
      () => page.evaluate(() => Math.round(scrollY)),
      () => page.evaluate(() => document.getElementById('home-2')!.offsetHeight),
    ]
    const say = (words: string) => text('home-2', `<h1>${words}</h1>`)(page, false)
    await say('One entry '.repeat(900))
    await expect.poll(height).toBeGreaterThan(2000)
    await page.evaluate(() => scrollBy(0, document.getElementById('home-11')!.getBoundingClientRect().top - 300))
    await page.keyboard.press('Shift')
    await page.waitForTimeout(400)
    const before = await scroll()
    await page.evaluate(() => document.getElementById('home-11')!.click())
    await say('Wait')
    await expect.poll(scroll).toBeLessThan(before - 500)
    await say('One entry '.repeat(1200))
    await expect.poll(scroll).toBe(before)
  })

  test.each([
    ['is scrolled away in its own box', (box: HTMLElement): unknown => (box.scrollTop = 300)],
    ['slides out of the window', ({ style }: HTMLElement): unknown => (style.transform = 'translateY(-900px)')],
    ['hides far above the page', ({ style }: HTMLElement): unknown => (style.top = '-9999px')],
  ])('the page stays where what the visitor has pressed %s', async (_, leave) => {
    const page = await sharedVisit('/', device)
    await page.evaluate(() => scrollTo({ top: 1000, behavior: 'instant' }))
    await page.keyboard.press('Shift')
    await page.waitForTimeout(400)
    const box = await page.evaluateHandle(() => {
      const box = document.createElement('div')
      box.style.cssText = 'position:absolute;top:1050px;height:200px;overflow:auto'
      box.innerHTML = '<button>OK</button><p style="height:900px">'
      document.body.append(box)
      box.querySelector('button')!.click()
      return box
    })
    await box.evaluate(leave)
    const runs = () => page.evaluate(() => window.feskInstance.$model.LayoutAspect.layoutCounter)
    const runsBefore = await runs()
    await page.evaluate(() => window.feskInstance.$call('registerReLayoutPendingForComp', 'home-2'))
    await expect.poll(runs).toBeGreaterThan(runsBefore)
    expect(await page.evaluate(() => scrollY)).toBe(1000)
    await box.evaluate(box => box.remove())
  })

  test('a page that glides arrives, whatever changes above the window meanwhile', async () => {
    const page = await sharedVisit('/', device)
    await page.evaluate(() => scrollTo({ top: 2000, behavior: 'instant' }))
    await page.keyboard.press('Shift')
    await page.waitForTimeout(400)
    await Promise.all([
      page.evaluate(() => window.feskInstance.$call('animatedScrollTo', { y: 0 })),
      text('home-2', `<h1>${'Made slowly '.repeat(60)}</h1>`)(page, false),
    ])
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(0)
  })

  test('a slide show that turns behind a header that stays moves nobody who reads below it', async () => {
    const page = await visit('/shelf', device, hosts.fixed)
    const boxOf = async (id: string) => (await page.locator(`#${id}`).boundingBox())!
    const [header, slides] = [await boxOf('SITE_HEADER'), await boxOf('shelf-slides')]
    await page.evaluate(by => scrollBy({ top: by, behavior: 'instant' }), slides.y + slides.height - header.height + 5)
    await page.keyboard.press('Shift')
    const before = await boxOf('shelf-questions')
    await expect.poll(async () => (await boxOf('shelf-slides')).height).toBeGreaterThan(320)
    expect((await boxOf('shelf-questions')).y).toBeCloseTo(before.y, 0)
  })

  test.each(['no-preference', 'reduce'] as const)(
    'whom a link has led to a place stays there, whatever changes above it soon after (motion: %s)',
    async reducedMotion => {
      const page = await sharedVisit('/', device)
      await page.emulateMedia({ reducedMotion })
      const top = () => page.evaluate(() => Math.round(document.getElementById('visit')!.getBoundingClientRect().top))
      await page.getByText('Come and visit').click()
      await expect.poll(async () => Math.abs(await top())).toBeLessThan(2)
      await page.waitForTimeout(400)
      const [before, scrolled] = [await top(), await page.evaluate(() => scrollY)]
      await text('home-2')(page, false)
      await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(scrolled + 20)
      expect(await top()).toBeCloseTo(before)
      await page.emulateMedia({ reducedMotion: null })
    },
  )

  test.each([
    ['a link leads', '/', 'Come and visit'],
    ['the address has led', '/#visit', ''],
  ])(
    'whom %s to a place finds it, also if something above it changes before he does anything',
    async (_, path, link) => {
      const page = await (link ? sharedVisit : visit)(path, device)
      const top = () => page.evaluate(() => Math.round(document.getElementById('visit')!.getBoundingClientRect().top))
      if (link) {
        await page.getByText(link).click()
        await page.waitForFunction('scrollY > 0')
      } else await expect.poll(top).toBeCloseTo(0)
      const height = () => page.evaluate(() => document.documentElement.scrollHeight)
      const before = await height()
      await text('home-2')(page, false)
      await expect.poll(height).toBeGreaterThan(before + 20)
      await expect.poll(top).toBeCloseTo(0)
    },
  )

  test('who has closed a popup stays where he was, whatever changes above it', async () => {
    const page = await sharedVisit('/workshop', device)
    const top = () =>
      page.evaluate(() => Math.round(document.getElementById('workshop-6')!.getBoundingClientRect().top))
    await page.evaluate(by => scrollBy(0, by - 5), await top())
    await page.getByText('See the next evenings').evaluate((button: HTMLElement) => button.click())
    await page.locator('#evenings').getByText('Close', { exact: true }).click()
    await expect.poll(() => page.locator('#evenings').count()).toBe(0)
    await page.waitForTimeout(400)
    const [before, scrolled] = [await top(), await page.evaluate(() => scrollY)]
    await text('workshop-4')(page, false)
    await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(scrolled + 20)
    expect(await top()).toBe(before)
  })

  test('who closes a popup finds what he saw before, whatever has changed above it', async () => {
    const page = await sharedVisit('/workshop', device)
    const top = () =>
      page.evaluate(() => Math.round(document.getElementById('workshop-6')!.getBoundingClientRect().top))
    // What stays in the window says nothing about the page.
    await page.evaluate(() => {
      const bar = '<i id="bar" style="position: sticky; top: 0; display: block; height: 0"></i>'
      document.getElementById('workshop')!.insertAdjacentHTML('afterbegin', bar)
    })
    await page.evaluate(by => scrollBy(0, by - 5), await top())
    await page.waitForTimeout(400)
    await page.getByText('See the next evenings').evaluate((button: HTMLElement) => button.click())
    await page.waitForSelector('#evenings')
    const height = () => page.evaluate(() => document.getElementById('workshop-4')!.offsetHeight)
    const before = await height()
    await text('workshop-4')(page, false)
    await expect.poll(height).toBeGreaterThan(before + 20)
    await page.locator('#evenings').getByText('Close', { exact: true }).click()
    await expect.poll(() => page.locator('#evenings').count()).toBe(0)
    expect(await top()).toBe(5)
    await page.evaluate(() => document.getElementById('bar')!.remove())
  })

  test('a bar that comes above the page behind a popup is there when the visitor closes it at the top', async () => {
    const page = await sharedVisit('/workshop', device)
    await page.getByText('See the next evenings').evaluate((button: HTMLElement) => button.click())
    await page.waitForSelector('#evenings')
    await page.evaluate(() =>
      document.body.insertAdjacentHTML('afterbegin', '<p id="bar" style="height: 60px">Closed today</p>'),
    )
    await page.locator('#evenings').getByText('Close', { exact: true }).click()
    await expect.poll(() => page.locator('#evenings').count()).toBe(0)
    expect(await page.evaluate(() => scrollY)).toBe(0)
    await page.evaluate(() => document.getElementById('bar')!.remove())
  })

  test('fonts that come late leave all where it belongs', async () => {
    const before = await placesOn(await sharedVisit('/workshop', device))
    hosts.example.delay(/fonts/, 1000)
    const late = await visit('/workshop', device)
    await expect.poll(() => placesOn(late)).toEqual(before)
    hosts.example.restore()
  })

  test('a short page has no hole above its footer, also after a long one', async () => {
    const page = await visit('/pots', device, hosts.short)
    const direct = await placesOn(page)
    expect(isInFrame(direct)).toBe(true)
    expect(direct['SITE_FOOTER']!.top).toBeLessThan(500)

    const goTo = (pageId: string) =>
      page.evaluate(pageId => window.feskInstance.$call('navigateTo', { pageId } as never), pageId)
    await goTo('home')
    await page.locator('#pots').waitFor({ state: 'hidden' })
    expect((await placesOn(page))['SITE_FOOTER']!.top).toBeGreaterThan(2500)
    await goTo('pots')
    await expect.poll(() => placesOn(page)).toEqual(direct)
  })

  test('a fixed header keeps its room, and a fixed footer stays in the window', async () => {
    const page = await sharedVisit('/', device, 'fixed')
    const { SITE_HEADER: header, PAGES_CONTAINER: pages } = await placesOn(page)
    expect([header!.top, pages!.top]).toEqual([0, header!.bottom])
    const inWindow = await page.evaluate(() => {
      scrollTo(0, 1000)
      const [top, bottom] = ['SITE_HEADER', 'SITE_FOOTER'].map(id =>
        document.getElementById(id)!.getBoundingClientRect(),
      )
      return [top!.top, Math.round(bottom!.bottom - innerHeight)]
    })
    expect(inWindow).toEqual([0, 0])
  })
})

test.each(['in the master page', 'beside it'])(
  'with grids, a fixed header and footer (%s) that site code collapses give their room back',
  async place => {
    const experiments = place === 'beside it' ? '&experiments=bv_pinnedRoot' : ''
    const page = await visit(`/workshop?layoutMechanism=mesh${experiments}`, desktop, hosts.fixed)
    const height = () => page.evaluate(() => document.getElementById('masterPage')!.offsetHeight)
    const before = await height()
    for (const id of ['SITE_HEADER', 'SITE_FOOTER']) await collapse(id)(page, false)
    await expect.poll(height).toBe(before - 92 - 330)
  },
)

test('who changes the language in the middle of a page reads on there', async () => {
  const page = await visit('/workshop', desktop, hosts.fixed)
  const placeOf = (id: string) => page.evaluate(id => document.getElementById(id)!.getBoundingClientRect().top, id)
  const heightAbove = async () => (await placeOf('workshop-6')) - (await placeOf('workshop'))
  await page.mouse.move(700, 400)
  await page.mouse.wheel(0, (await placeOf('workshop-6')) - 100)
  await expect.poll(() => placeOf('workshop-6')).toBeCloseTo(100, 0)
  const before = await heightAbove()
  await page.waitForTimeout(400)
  await page.locator('#languages select').selectOption('pt')
  await expect.poll(heightAbove).toBeGreaterThan(before + 100)
  expect(await placeOf('workshop-6')).toBeCloseTo(100, 0)
})

test('an advertisement that grows in a text whose end is behind a header that stays moves nobody', async () => {
  const site = siteOf([
    textPart(words('bodyM', 'A long text'), [0, 20, 400, 60]),
    textPart(words('bodyM', 'What is read'), [0, 120, 400, 60]),
  ])
  const header = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  header.layout!.fixedPosition = true
  const [long, read] = site.pages['home']!.structure.components!.map(({ id }) => id)
  const host = await serve({ site })
  const page = await visit('/', desktop, host)
  const top = () => page.evaluate(id => Math.round(document.getElementById(id)!.getBoundingClientRect().top), read!)
  await page.evaluate(
    ([long, read]) => {
      const added = '<div id="advertisement"></div><p style="height:1500px">And more</p>'
      document.getElementById(long!)!.insertAdjacentHTML('beforeend', added)
      document.getElementById(read!)!.insertAdjacentHTML('beforeend', '<p style="height:1500px">And more</p>')
    },
    [long, read],
  )
  await expect.poll(top).toBeGreaterThan(1500)
  await page.evaluate(by => scrollBy({ top: by, behavior: 'instant' }), (await top()) - 70)
  await page.keyboard.press('Shift')
  // Who scrolls isn't held.
  await page.waitForTimeout(400)
  const [before, scrolled] = [await top(), await page.evaluate(() => scrollY)]
  await page.evaluate(() => {
    const advertisement = document.getElementById('advertisement')!
    advertisement.style.height = '250px'
    // Who asks for a place lets the browser lay out the page, long before our layout comes.
    advertisement.getBoundingClientRect()
  })
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(scrolled + 200)
  await expect.poll(top).toBe(before)
})

test('new cards at the start of a list move nobody who reads further down in it', async () => {
  const site = siteOf({ home: [], firings: exampleSite().pages['firings']! })
  const strip = site.pages['firings']!.structure.mobileComponents![0]!
  const below = [1060, 2000].map(y => ({ ...strip.components![0]!, id: `text-${y}`, layout: { x: 20, y, height: 22 } }))
  strip.components!.push(...below)
  const host = await serve({ site })
  const page = await visit('/firings', phone, host)
  const read = page.locator('[id="firing-day__jan"]')
  await read.waitFor()
  const top = () => read.evaluate(card => Math.round(card.getBoundingClientRect().top))
  await page.evaluate(by => scrollBy(0, by - 200), await top())
  await page.keyboard.press('Shift')
  // Who scrolls isn't held.
  await page.waitForTimeout(400)
  const before = await page.evaluate(() => scrollY)
  await page.evaluate(() => {
    const items = ['sep', 'aug', 'oct', 'nov', 'dec', 'jan']
    window.feskInstance.pushRuntimeEvent('document_data', 'firings-list', { items })
  })
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(before + 300)
  await expect.poll(top).toBe(200)
})

test('an application whose next step is much shorter stays in the window', async () => {
  const page = await visit('/wheel', phone)
  const frame = page.locator('iframe[src*="seats/days"]')
  const box = () => frame.evaluate(element => element.getBoundingClientRect().toJSON() as DOMRect)
  await frame.scrollIntoViewIfNeeded()
  await page.keyboard.press('Shift')
  await frame.contentFrame().getByRole('button').nth(2).click()
  await expect.poll(async () => (await box()).height).toBeGreaterThan(350)
  await page.evaluate(by => scrollBy(0, by - 100), (await box()).bottom)
  // Who scrolls isn't held.
  await page.waitForTimeout(400)
  await frame
    .contentFrame()
    .locator('body')
    .evaluate(body => {
      body.textContent = 'Done'
      body.style.cssText = 'height:120px;min-height:0;overflow:hidden'
    })
  await expect.poll(async () => (await box()).height).toBeLessThan(150)
  expect((await box()).bottom).toBeGreaterThan(50)
})

test('an Android phone opens street addresses in its maps', async () => {
  const page = await visit('/', androidPhone, await serve({ site: siteOf([]) }))
  const href = () => page.evaluate(() => document.querySelector('[data-content$="#2"]')!.getAttribute('href'))
  await page.evaluate(() => {
    const link = '<a data-type="address" data-content="4 Kiln Lane #2" href="https://maps.example">Here</a>'
    document.body.insertAdjacentHTML('beforeend', link)
    window.feskInstance.setFontLoaded(true)
  })
  await expect.poll(href).toBe('geo:0,0?q=4%20Kiln%20Lane%20%232')
})

test('frames start when the page has been laid out, those out of sight when the visitor comes near', async () => {
  const page = await sharedVisit('/', desktop, 'fixed')
  const started = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('iframe[title]:not([name])')].map(frame => frame.hasAttribute('src')),
    )
  await page.evaluate(() => {
    const { feskInstance } = window
    const frame = (title: string, top: number, address = '/page-service/page/home') =>
      `<iframe title="${title}" data-src="${address}" style="position:absolute;top:${top}px;width:90px;height:90px"></iframe>`
    document
      .getElementById('SITE_CONTAINER')!
      .insertAdjacentHTML(
        'beforeend',
        [
          frame('near', 100),
          frame('far', 2900),
          frame('Our cookies', 2900),
          frame('bad', 100, 'javascript:parent.wasRun=1'),
        ].join(''),
      )
    feskInstance.setFontLoaded(true)
  })
  await expect.poll(started).toEqual([true, false, true, false])
  await page.evaluate(() => scrollTo(0, 2500))
  await expect.poll(started).toEqual([true, true, true, false])
  await page.evaluate(() => {
    for (const frame of document.querySelectorAll('iframe[title]:not([name])')) frame.remove()
  })
})

test.each(['anchors', 'mesh'])('a page that holds the site in a frame hears how high it is: %s', async mechanism => {
  const page = await openPage()
  await page.goto(`${inject('modulesAddress')}/blank`)
  await page.evaluate(address => {
    addEventListener('message', ({ data }) => data?.siteHeight && Object.assign(window, { told: data.siteHeight }))
    document.body.innerHTML = `<iframe src="${address}" width="1000" height="600"></iframe>`
  }, `${hosts.short.address}/pots?layoutMechanism=${mechanism}`)
  const told = () => page.evaluate('window.told')
  await expect.poll(told).toBe(722)
  const site = page.frames().at(-1)!
  await site.evaluate(() => {
    const text = `<p>${'Made slowly. '.repeat(500)}</p>`
    window.feskInstance.updateDataItemField('pots-2-data', 'text', text)
  })
  await expect.poll(told).toBeGreaterThan(1000)
  expect(await told()).toBe(await site.evaluate(() => document.documentElement.scrollHeight))
})

test('a box with an edge of its own keeps its designed height, and the edge when it grows', async () => {
  const site = siteOf([
    container('linenBox', [0, 20, 400, 120], undefined, [textPart(words('bodyM', 'Inside'), [20, 20, 360, 60])]),
  ])
  const [ribbon] = site.pages['home']!.structure.components!
  Object.assign(ribbon!, { id: 'ribbon', skin: 'wysiwyg.viewer.skins.area.RibbonAreaSkin', styleId: '' })
  const host = await serve({ site })
  const page = await visit('/', desktop, host)
  const height = () => page.evaluate(() => document.getElementById('ribbon')!.offsetHeight)
  const designed = await height()
  await page.evaluate(() => {
    const { feskInstance } = window
    const [id] = feskInstance.structure['ribbon']!.components!
    const markup = '<p style="font-size:20px;line-height:200px">High</p>'
    feskInstance.updateDataItemField(`${id}-data`, 'text', markup)
  })
  await expect.poll(height).toBe(120 + 200 - 60)
  expect(designed).toBe(120)
})

test('a run that finds all as it was writes nothing', async () => {
  const page = await sharedVisit('/')
  const writtenInOneRun = () =>
    page.evaluate(async () => {
      const { feskInstance } = window
      const runs = () => feskInstance.$model.LayoutAspect.layoutCounter
      const [before, written] = [runs(), [] as string[]]
      new MutationObserver(records => written.push(...records.map(({ target }) => (target as Element).id))).observe(
        document.body,
        { subtree: true, attributeFilter: ['style'] },
      )
      feskInstance.setFontLoaded(true)
      while (runs() === before) await new Promise(done => setTimeout(done))
      return written
    })
  // The menu and the pictures change their elements a little later.
  await expect.poll(writtenInOneRun).toEqual([])
})

test('a form has its height as soon as it is drawn, also where the rest of its code joins later', async () => {
  const { address } = await serve({ site: siteOf({ home: [], ask: exampleSite().pages['ask']! }) })
  const page = await openLive(address, desktop)
  await page.evaluate(`{
    const { setPart } = feskInstance
    feskInstance.setPart = (...part) => {
      if (part[0] === 'contactForms') join = () => setPart(...part)
      else setPart(...part)
    }
    feskInstance.$call('navigateTo', { pageId: 'ask', isPopup: true })
  }`)
  const form = page.locator('[role=dialog] #letter')
  await form.waitFor()
  await page.waitForFunction('window.join')
  const place = await form.boundingBox()
  await page.evaluate('join()')
  await page.waitForTimeout(300)
  expect(await form.boundingBox()).toEqual(place)
})
