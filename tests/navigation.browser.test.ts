// Checks navigation between pages.
import { pick } from 'es-toolkit'
import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import {
  anchor,
  button,
  exampleSite,
  field,
  type Host,
  linksTo,
  pageLink,
  siteOf,
  startHost,
  text,
  words,
} from '../dev-host'
import { drawing } from '../dev-host/site/parts'
import { hold, openLive, openPage, phone, serve, shared, stopLimits, takeConsole } from './browser'

/** Short pages with the names of the example's. They open faster where a test needs a visit of its own. */
const shortSite = siteOf(
  {
    home: [
      text(words('title', 'Made slowly'), [0, 40, 600, 80], [20, 40, 280, 80]),
      text(words('bodyM', 'We dig our clay an hour from here'), [0, 160, 600, 40], [20, 160, 280, 60]),
      button('How we work', pageLink('workshop'), [0, 1000, 160, 48], [20, 1000, 280, 48]),
      anchor('visit', 'Visit', 1600, 1600),
    ],
    pots: [text(words('page', 'Pots'), [0, 40, 400, 66], [20, 40, 280, 42]), anchor('cups', 'Cups and jugs', 880, 880)],
    workshop: [
      text(words('page', 'Nothing here is in a hurry'), [0, 40, 600, 80], [20, 40, 280, 82]),
      button('See the next evenings', pageLink('evenings'), [0, 200, 220, 48], [20, 200, 280, 48]),
      drawing('jug.svg', 'A jug', [], [0, 2000, 120, 110], [20, 2000, 80, 76]),
      field('Your address', 'you@example.com', [0, 2200, 260, 66], [20, 2200, 280, 68]),
    ],
    ...pick(exampleSite().pages, ['ask', 'evenings']),
  },
  { title: 'Salvenna Pottery', header: linksTo('home', 'pots', 'workshop') },
)

let host: Host
let short: Host
beforeAll(async () => {
  const site = exampleSite()
  // Documents may bring their grids. Those that are missing are made by the viewer.
  Object.assign(site.pages['workshop']!, { meshResults: {} })
  ;[host, short] = await Promise.all([startHost({ site }), startHost({ site: shortSite })])
})
afterAll(() => Promise.all([host.close(), short.close()]))

const isChanging = 'feskInstance.$model.NavigationBaseAspect.isduringTransition'
const sharedPage = shared((device: BrowserContextOptions) =>
  openLive(host.address, { ...device, until: 'feskInstance.$model.parts.AnimationAspect' }),
)
/** The top of a page, in a window where the visitor may have seen others before. */
async function begin(pageId: string, device: BrowserContextOptions = {}): Promise<Page> {
  const page = await sharedPage(device)
  await page.mouse.move(-9, -9)
  await page.evaluate(`feskInstance.$call("navigateTo", { pageId: "${pageId}" })`)
  await page.waitForFunction(`document.getElementById("${pageId}")?.clientHeight && !${isChanging}`)
  await page.evaluate(() => scrollTo(0, 0))
  return page
}

test('the old page gives way to the new one, and three quick clicks end on the third', async () => {
  const page = await begin('home')
  await page.mouse.wheel(0, 900)
  const opacityOf = (id: string) =>
    page.evaluate(id => Number(getComputedStyle(document.getElementById(id) ?? document.body).opacity), id)
  await page.evaluate(() => {
    const fading = new Set<string>()
    const { animate } = Element.prototype
    Element.prototype.animate = function (...given) {
      if (this.matches('#SITE_BACKGROUND > [inert]')) fading.add('its background')
      if (this.id === 'home')
        fading.add((this as HTMLElement).innerText.includes('We dig our clay') ? 'the page' : 'an empty page')
      return animate.apply(this, given)
    }
    Object.assign(window, { fading, animate })
  })
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await expect.poll(() => page.evaluate('[...fading]')).toEqual(['the page', 'its background'])
  await expect.poll(() => page.evaluate(isChanging)).toBe(false)
  expect([await opacityOf('workshop'), await page.evaluate(() => scrollY), await page.title()]).toEqual([
    1,
    0,
    'Workshop | Salvenna Pottery',
  ])
  expect(await page.locator('#SITE_BACKGROUND > [inert]').count()).toBe(0)
  await page.evaluate('void (Element.prototype.animate = animate)')

  for (const name of ['Pots', 'Home', 'Workshop']) await page.getByRole('link', { name, exact: true }).first().click()
  const shown = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('#SITE_PAGES > div')]
        .filter(element => element.getClientRects().length)
        .map(({ id }) => id),
    )
  await expect.poll(shown).toEqual(['workshop'])
  await expect.poll(() => page.evaluate(isChanging)).toBe(false)
  expect(new URL(page.url()).pathname).toBe('/workshop')
})

test('a link that a script of the owner answers leads nowhere else', async () => {
  const page = await begin('home')
  await page.evaluate(() => {
    const [link] = document.querySelectorAll<HTMLAnchorElement>('#SITE_PAGES a[href$="/pots"]')
    link!.addEventListener('click', event => event.preventDefault())
    link!.click()
  })
  expect(await page.evaluate('feskInstance.$model.NavigationBaseAspect.navigationInteractedStarted')).toBeFalsy()
  await page.evaluate(() => document.querySelectorAll<HTMLAnchorElement>('#SITE_PAGES a[href$="/pots"]')[1]!.click())
  await page.waitForURL('**/pots')
})

test('who scrolls the next page while it is still coming stays where he is', async () => {
  const page = await begin('home')
  await page.evaluate(() => scrollTo(0, 900))
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "workshop" })')
  await page.waitForFunction(() => {
    const isComing = document.getElementById('workshop')?.clientHeight && scrollY === 0
    if (isComing) scrollTo(0, 300)
    return isComing
  })
  await expect.poll(() => page.evaluate(isChanging)).toBe(false)
  expect(await page.evaluate(() => scrollY)).toBe(300)
})

test('a click while the old page still fades above the next one reaches the next one', async () => {
  const page = await begin('home')
  const { x, y } = (await page.getByRole('link', { name: 'See the pots' }).boundingBox())!
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "workshop" })')
  await page.waitForFunction(`document.getElementById("workshop")?.clientHeight && !${isChanging}`)
  // The old page comes later in the document than the one to which Back leads.
  const hit = await page.evaluate(
    ([x, y]) =>
      new Promise(resolve => {
        const look = () => {
          const isFading = document.getElementById('workshop')?.getAnimations().length
          if (isFading) resolve(document.elementFromPoint(x!, y!)?.closest('a')?.textContent.trim())
          else requestAnimationFrame(look)
        }
        history.back()
        look()
      }),
    [x + 20, y + 20],
  )
  expect(hit).toBe('See the pots')
  await expect.poll(() => page.evaluate(isChanging)).toBe(false)
})

test('a double click follows its link, and opens nothing that has come to its place since', async () => {
  const page = await begin('home', phone)
  /** Tells whether pressing the button there may select a word. */
  const clickAgain = () =>
    page.evaluate(() => {
      const [mayPress] = ['mousedown', 'click'].map(type => {
        const event = new MouseEvent(type, { bubbles: true, cancelable: true, detail: 2 })
        return document.elementFromPoint(160, 480)!.dispatchEvent(event)
      })
      return mayPress
    })
  // On phones, a picture of the next page comes to the place of this link.
  await page.getByRole('link', { name: 'See the pots' }).evaluate(link => {
    const { top, height } = link.getBoundingClientRect()
    scrollTo(0, top + height / 2 - 480)
  })
  await page.mouse.click(160, 480)
  await page.waitForFunction(() => document.elementFromPoint(160, 480)?.closest('#pots a'))
  expect(await clickAgain()).toBe(false)
  await page.waitForTimeout(300)
  expect(new URL(page.url()).search).toBe('')
  expect(await clickAgain()).toBe(true)
  await expect.poll(() => new URL(page.url()).search).toContain('lightbox')
})

test('a tap from before the next page was shown opens nothing on it', async () => {
  const page = await begin('home', phone)
  await page.getByRole('link', { name: 'See the pots' }).evaluate(link => {
    const { top, height } = link.getBoundingClientRect()
    scrollTo(0, top + height / 2 - 480)
    // A slow phone needs a second to draw the next page.
    new MutationObserver((_, observer) => {
      if (!document.querySelector('#pots a')) return
      observer.disconnect()
      console.log('drawing')
      for (const start = performance.now(); performance.now() - start < 1000; );
    }).observe(document.body, { childList: true, subtree: true })
  })
  const drawing = page.waitForEvent('console', message => message.text() === 'drawing')
  await page.touchscreen.tap(160, 480)
  await drawing
  // This tap is no double click any more.
  await page.waitForTimeout(500)
  await page.touchscreen.tap(160, 480)
  await page.waitForTimeout(500)
  expect(new URL(page.url()).search).toBe('')
  await page.touchscreen.tap(160, 480)
  await expect.poll(() => new URL(page.url()).search).toContain('lightbox')
})

test('who types into the next page while it is still coming goes on typing', async () => {
  const page = await begin('home')
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "place" })')
  // The transition is short, so the page itself takes the first moment in which the field is there.
  await page.waitForFunction(`(() => {
    document.querySelector('#visitor input')?.focus()
    return document.activeElement.id === 'visitorinput'
      && ${isChanging}
  })()`)
  await expect.poll(() => page.evaluate(isChanging)).toBe(false)
  // The focus would move in a later task.
  await page.waitForTimeout(100)
  expect(await page.evaluate('document.activeElement.id')).toBe('visitorinput')
})

test.each([
  ['a field beside the page', '<input id="say">'],
  ['a chat', '<iframe id="say"></iframe>'],
])('who has begun to write in %s while the next page comes goes on there', async (_, markup) => {
  const page = await begin('home')
  await page.evaluate(markup => document.body.insertAdjacentHTML('beforeend', markup), markup)
  const focusAfter = async (way: string, pageId: string): Promise<unknown> => {
    await page.evaluate(way)
    await page.waitForFunction(`document.getElementById("${pageId}")?.clientHeight && !${isChanging}`)
    // The focus would move in a later task.
    await page.waitForTimeout(100)
    return page.evaluate('document.activeElement.id')
  }
  const follow = (pageId: string) => `feskInstance.$call("navigateTo", { pageId: "${pageId}" })`
  const write = 'document.getElementById("say").focus()'
  expect(await focusAfter(`${follow('workshop')}; ${write}`, 'workshop')).toBe('say')
  // Who goes on from the field itself, as from a search, is done with it.
  expect(await focusAfter('history.back()', 'home')).toBe('SCROLL_TO_TOP')
  const writeThen = `addEventListener("popstate", () => ${write}, { once: true })`
  expect(await focusAfter(`${writeThen}; history.forward()`, 'workshop')).toBe('say')
  expect(await focusAfter(follow('home'), 'home')).toBe('SCROLL_TO_TOP')
  await focusAfter(follow('workshop'), 'workshop')
  // After Back, he still has before him what keeps its place in the window.
  await page.evaluate(() => document.getElementById('say')!.style.setProperty('position', 'fixed'))
  expect(await focusAfter(`${write}; history.back()`, 'home')).toBe('say')
  await page.evaluate(() => document.getElementById('say')!.remove())
})

test.each([
  ['a page', '', '/workshop', 0, /jug\.svg|TextInput/],
  ['a page in a grid', '/?layoutMechanism=mesh', '/workshop', 0, /jug\.svg|\.js/],
  ['a place on a page', '', '/workshop#workshop-6', 712, /jug\.svg|TextInput/],
])('%s opens before what is below the window has come, and that follows', async (_, first, address, top, late) => {
  const page = await openLive(host.address + first, { viewport: { width: 1280, height: 600 } })
  const letCome = await hold(page, late)
  await stopLimits(page)
  await page.evaluate(`feskInstance.$call("navigateTo", { href: "${host.address}${address}" })`)
  await page.getByText('Nothing here is in a hurry').first().waitFor()
  const drawing = page.locator('#workshop svg path').first()
  expect(await drawing.count()).toBe(0)
  letCome()
  await drawing.waitFor()
  await page.locator('#workshop input[type=text], #workshop input[type=email]').first().waitFor()
  expect(await page.evaluate(() => scrollY)).toBe(top)
})

test('who goes on at once doesn’t wait for what is still missing on the page', async () => {
  const page = await openLive(short.address)
  await hold(page, /jug\.svg|TextInput/)
  await stopLimits(page)
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await page.getByText('See the next evenings').click()
  const dialog = page.getByRole('dialog')
  await dialog.getByText('Close').click()
  await dialog.waitFor({ state: 'detached' })
  await page.getByRole('link', { name: 'Pots', exact: true }).click()
  await page.waitForFunction('location.pathname === "/pots"')
})

test('who goes on before a page was drawn doesn’t wait for its scripts', async () => {
  const page = await openLive(host.address)
  await hold(page, /pages\/order\.js/)
  await stopLimits(page)
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'order' })`)
  await page.waitForURL('**/order')
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await page.locator('#workshop').waitFor()
  expect(await page.locator('#order').count()).toBe(0)
})

test('a page that doesn’t come leaves the visitor where he is, and comes when he asks again', async () => {
  const page = await openLive(`${short.address}/workshop`)
  short.fail(/site-assets|storage|page-service/)
  await page.getByRole('link', { name: 'Pots', exact: true }).click()
  await page.getByRole('alert').getByText('This page didn’t load').waitFor()
  expect([new URL(page.url()).pathname, await page.getByText('Nothing here is in a hurry').isVisible()]).toEqual([
    '/workshop',
    true,
  ])
  short.restore()
  await page.getByRole('button', { name: 'Try again' }).click()
  // The announcement for screen readers.
  await page.getByRole('status').getByText('Pots | Salvenna Pottery').waitFor({ state: 'attached' })
  expect([new URL(page.url()).pathname, await page.getByRole('alert').count()]).toEqual(['/pots', 0])
  takeConsole()
})

test('who goes back instead of trying again is left alone', async () => {
  const page = await openLive(`${short.address}/workshop`)
  await page.getByRole('link', { name: 'Home', exact: true }).click()
  await expect.poll(() => page.title()).toContain('stoneware')
  short.fail(/site-assets|storage|page-service/)
  await page.getByRole('link', { name: 'Pots', exact: true }).click()
  await page.getByRole('alert').getByText('This page didn’t load').waitFor()
  await page.goBack()
  await page.getByText('Nothing here is in a hurry').waitFor()
  await page.getByRole('alert').waitFor({ state: 'detached' })
  short.restore()
  takeConsole()
})

test.each([
  ['stays where he is, and his next try leads there', 'workshop', true],
  // Older browsers can't return to the entry of the page that is shown.
  ['finds an error page in an older browser, and his next try leads there', '__500__dp', false],
])('who goes back to a page that doesn’t come %s', async (_, shownId, isNew) => {
  const page = await openLive(`${short.address}/pots`)
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "workshop" })')
  await expect.poll(() => page.title()).toContain('Workshop')
  if (!isNew) await page.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }))
  // Now only the second page's file is there.
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')
  const state = () =>
    page.evaluate(() => [
      location.pathname,
      [...document.querySelectorAll('#SITE_PAGES > div')].find(({ clientHeight }) => clientHeight)?.id,
      history.length,
      document.querySelectorAll('[role=alert]').length,
    ])
  const length = await page.evaluate(() => history.length)
  const failed = [isNew ? '/workshop' : '/pots', shownId, length, 1]
  short.fail(/site-assets|storage|page-service/)
  await page.goBack()
  await expect.poll(state).toEqual(failed)
  short.restore()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(state).toEqual(['/pots', 'pots', length, 0])
  await page.goForward()
  await expect.poll(state).toEqual(['/workshop', 'workshop', length, 0])
  takeConsole()
})

test('a page is on its way before the finger has left the link', async () => {
  const page = await openLive(short.address)
  const documents: string[] = []
  page.on('request', request => request.url().includes('viewerViewModeJson') && documents.push(request.url()))
  const link = page.getByRole('link', { name: 'Pots', exact: true }).first()
  await link.dispatchEvent('pointerdown')
  await expect.poll(() => documents.length).toBe(1)
  await link.click()
  await expect.poll(() => page.title()).toContain('Pots')
  expect(documents).toHaveLength(1)
})

test('who turns back while a link’s page is slow doesn’t wait for it', async () => {
  const page = await openLive(short.address)
  await page.getByRole('link', { name: 'Pots', exact: true }).first().click()
  await page.waitForFunction('document.title.startsWith("Pots")')
  await page.route(/singlePage/, () => {})
  await page.getByRole('link', { name: 'Workshop', exact: true }).first().click()
  const start = Date.now()
  await page.getByRole('link', { name: 'Home', exact: true }).first().click()
  await page.waitForURL(`${short.address}/`)
  // The touch of a link counts for three seconds.
  expect(Date.now() - start).toBeLessThan(2000)
})

test('a page first draws what the window shows, and soon all of it', async () => {
  const page = await openLive(host.address)
  await page.evaluate(() => {
    const rooms = new Set<number>()
    const count = () => rooms.add(document.querySelectorAll('#workshop > * [data-is-to-come]').length)
    new MutationObserver(count).observe(document.body, { childList: true, subtree: true })
    Object.assign(window, { rooms })
  })
  await page.getByRole('link', { name: 'Workshop', exact: true }).first().click()
  await page.locator('#workshop form, #workshop input').first().waitFor({ state: 'attached' })
  await expect.poll(() => page.locator('#workshop [data-is-to-come]').count()).toBe(0)
  expect(await page.evaluate('Math.max(...rooms)')).toBeGreaterThan(1)
})

test('on phones, the first frame of the next page comes before the last one is taken apart', async () => {
  const page = await openLive(short.address, phone)
  await page.evaluate(() => {
    const look = (): void => {
      if (!document.getElementById('pots')?.clientHeight) return void requestAnimationFrame(look)
      const last = document.getElementById('home')!
      Object.assign(window, { seen: [last.clientHeight, last.textContent.includes('We dig our clay')] })
    }
    look()
    // Where frames are late, a timer stands in for them. Here a busy machine must not matter.
    const start = window.setTimeout
    window.setTimeout = ((act: () => void, delay = 0) => start(act, delay === 100 ? 5000 : delay)) as typeof setTimeout
  })
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "pots" })')
  await expect.poll(() => page.evaluate('window.seen')).toEqual([0, true])
  await expect.poll(() => page.locator('#home p').count()).toBe(0)
  // Who returns finds it again.
  await page.goBack()
  await page.getByText('We dig our clay').first().waitFor()
})

test('who returns before the last page was taken apart sees it at once', async () => {
  const page = await openLive(short.address, phone)
  // A slow phone is busy, and its frames are late.
  await page.evaluate(() => {
    const [start, frame] = [window.setTimeout, window.requestAnimationFrame]
    window.setTimeout = ((act: () => void, delay = 0) => start(act, delay === 100 ? 5000 : delay)) as typeof setTimeout
    window.requestAnimationFrame = act => start(() => frame(act), 5000)
  })
  const heightOf = (id: string) => page.evaluate(id => document.getElementById(id)?.clientHeight, id)
  const height = await heightOf('home')
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "pots" })')
  await expect.poll(() => heightOf('home')).toBe(0)
  await page.goBack()
  await expect.poll(() => heightOf('pots')).toBe(0)
  expect(await heightOf('home')).toBe(height)
})

test('the way to the next page draws no text of the last one again, nor of the header and footer', async () => {
  const page = await begin('home')
  const texts = await page.evaluate(() => {
    type Drawn = { props: { id: string }; render(...given: unknown[]): unknown }
    const { compRefs } = window.feskInstance.$model.ComponentsRenderAspect as { compRefs: Record<string, Drawn> }
    const drawn: string[] = []
    const components = [...document.querySelectorAll('[id]')].flatMap(({ id }) => compRefs[id] ?? [])
    const texts = components.filter(
      ({ constructor }) => 'displayName' in constructor && constructor.displayName === 'WRichText',
    )
    // This goes on listening when the test has ended, and changes nothing.
    for (const text of texts) {
      const { render } = text
      text.render = (...given) => (drawn.push(text.props.id), render.apply(text, given))
    }
    Object.assign(window, { drawn })
    return texts.length
  })
  expect(texts).toBeGreaterThan(5)
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "pots" })')
  await page.locator('#pots p').first().waitFor()
  expect(await page.evaluate('drawn')).toEqual([])
})

/** A page of the second entry. After "back", the first entry's page takes a second to load. */
async function goBackSlowly() {
  const page = await openPage()
  const go = (pageId: string) => page.evaluate(`feskInstance.$call("navigateTo", { pageId: "${pageId}" })`)
  await page.goto(short.address)
  await page.waitForFunction('window.APP_LOADED')
  await go('pots')
  await expect.poll(() => page.title()).toContain('Pots')
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')
  short.delay(/site-assets|storage|page-service/, 1000)
  await page.evaluate(() => history.back())
  await page.waitForFunction('location.pathname === "/"')
  return { page, go }
}

test('who turns round while Back still loads stays on his page', async () => {
  const { page } = await goBackSlowly()
  await page.evaluate(() => history.forward())
  // The other page's document is there by now.
  await page.waitForFunction('hostInstance.$model.pageRawContent.home')
  short.restore()
  expect([new URL(page.url()).pathname, await page.title()]).toEqual(['/pots', 'Pots | Salvenna Pottery'])
  expect(await page.locator('#home').count()).toBe(0)
})

test('who follows a link while Back still loads finds all his pages in the history', async () => {
  const { page, go } = await goBackSlowly()
  await go('workshop')
  await expect.poll(() => page.title()).toContain('Workshop')
  short.restore()
  await expect.poll(() => entries(page)).toEqual(['/', '/pots', '/workshop'])
})

const entries = (page: Page): Promise<string[]> =>
  page.evaluate(() => navigation.entries().map(({ url }) => url!.slice(location.origin.length)))

test.each(['/workshop/', '/workshop#place', '/workshop?b&a=%C3%A9'])(
  'a popup closes onto %s without a second entry for the page',
  async path => {
    const page = await openLive(short.address + path)
    await page.getByText('See the next evenings').click()
    const dialog = page.getByRole('dialog')
    await dialog.getByText('Close').click()
    await dialog.waitFor({ state: 'detached' })
    expect(await entries(page)).toEqual([path])
  },
)

test.each([
  ['a desktop', {}],
  ['a phone', phone],
])(
  'on %s, the page behind popups stays in its place, also for who follows their links and comes back',
  async (_, options) => {
    const page = await begin('workshop', options)
    const open = async (popup: string) => {
      await page.evaluate(`feskInstance.$call("navigateTo", { pageId: "${popup}" })`)
      await page.locator(`[role=dialog] #${popup}`).waitFor()
    }
    const isHeld = () =>
      [getComputedStyle(document.body)].some(({ position, overflow }) => position === 'fixed' || overflow === 'hidden')
    // Who has come back scrolls on, and does the same again.
    for (const place of [600, 900]) {
      await page.evaluate(place => scrollTo(0, place), place)
      await page.waitForFunction(`history.state?.latestScrollY === ${place}`)
      await open('ask')
      await open('evenings')
      expect(await page.evaluate(isHeld)).toBe(true)
      await page.getByText('Choose a seat').click()
      await expect.poll(() => page.title()).toContain('wheel')
      await page.goBack()
      await expect.poll(() => page.evaluate(() => [location.pathname, scrollY])).toEqual(['/workshop', place])
      await expect.poll(() => page.evaluate(isChanging)).toBe(false)
    }
  },
)

test('"back" closes a phone’s open menu, and leads to the place on the page before', async () => {
  const page = await begin('home', phone)
  await page.evaluate(() => scrollTo(0, 500))
  await page.waitForFunction('history.state?.latestScrollY === 500')
  await page.evaluate('feskInstance.$call("navigateTo", { pageId: "workshop" })')
  await expect.poll(() => page.title()).toContain('Workshop')
  await page.getByRole('button', { name: 'Menu' }).click()
  const menu = page.getByRole('dialog')
  await menu.waitFor()
  await page.goBack()
  await menu.waitFor({ state: 'detached' })
  await expect.poll(() => page.evaluate(() => [location.pathname, scrollY])).toEqual(['/', 500])
})

test('a link leads to the place that its address names, after an entry that somebody else’s script has added', async () => {
  const page = await openLive(`${host.address}/workshop`)
  await page.evaluate(() => history.pushState(null, '', '?tab=2'))
  await page.evaluate('feskInstance.$call("navigateTo", { href: `${location.origin}/pots#cups` })')
  await expect.poll(() => page.evaluate(() => document.activeElement!.textContent)).toBe('Cups and jugs')
  expect(await page.evaluate(() => document.getElementById('cups')!.getBoundingClientRect().top)).toBe(0)
  expect(await entries(page)).toEqual(['/workshop', '/workshop?tab=2', '/pots#cups'])
})

test.each(['replaceState', 'pushState'] as const)(
  'a link to a place leads there after somebody else’s %s has changed the query',
  async change => {
    const page = await openLive(`${short.address}/?utm_source=news`)
    await page.evaluate(change => {
      history[change](null, '', '/')
      document.body.insertAdjacentHTML('beforeend', '<a href="#visit" style="position:fixed;top:0">Contents</a>')
    }, change)
    await page.getByText('Contents').click()
    const top = () => page.evaluate(() => document.getElementById('visit')!.getBoundingClientRect().top)
    await expect.poll(top).toBeCloseTo(0, 0)
    // The page would be taken to its top a little later.
    await page.waitForTimeout(500)
    expect(await top()).toBeCloseTo(0, 0)
  },
)

test('with older addresses, a link of the owner to a place leads there, and not to the home page', async () => {
  const records = { rendererModel: { urlFormatModel: { format: 'hashBang' as const } } }
  const own = await serve({ site: { ...shortSite, records } })
  const page = await openLive(`${own.address}/#!pots/pots`)
  await page.evaluate(() =>
    document.body.insertAdjacentHTML('beforeend', '<a href="#cups" style="position:fixed;top:0">Contents</a>'),
  )
  await page.getByText('Contents').click()
  // The home page would come a little later.
  await page.waitForTimeout(500)
  expect(await page.title()).toContain('Pots')
  expect(await page.evaluate(() => document.getElementById('cups')!.getBoundingClientRect().top)).toBeCloseTo(0, 0)
  // Such addresses are reported.
  takeConsole()
})

test('"back" from an entry that somebody else’s script has added leaves the page as it is', async () => {
  const page = await openLive(`${short.address}/workshop`)
  await page.evaluate(() => scrollTo(0, 600))
  await page.waitForFunction('history.state?.latestScrollY === 600')
  // A layer for photos or bookings closes with "back". Such scripts replace what the entry has remembered.
  await page.evaluate(() => {
    document.body.insertAdjacentHTML('beforeend', '<div id="layer" style="position:fixed;inset:0;z-index:99999"></div>')
    history.replaceState({ photo: 0 }, '')
    history.pushState({ photo: 3 }, '', '?photo=3')
    addEventListener('popstate', () => document.getElementById('layer')!.remove())
  })
  await page.goBack()
  // The page would be loaded anew, or taken to its top, a little later.
  await page.waitForTimeout(500)
  const now = () => [performance.getEntriesByType('navigation')[0]!.toJSON().type, scrollY]
  expect(await page.evaluate(now)).toEqual(['navigate', 600])
})

test('a site that is open under another of its names goes on under it', async () => {
  const page = await openPage()
  const published = `"externalBaseUrl":"${short.address}`
  await page.route(`${short.address}/`, async route => {
    const response = await route.fetch()
    await route.fulfill({
      response,
      body: (await response.text()).replaceAll(published, published.replace('127.0.0.1', 'localhost')),
    })
  })
  await page.goto(short.address)
  await page.waitForFunction('window.APP_LOADED && publicModel.externalBaseUrl.includes("localhost")')
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await expect.poll(() => page.title()).toBe('Workshop | Salvenna Pottery')
  expect(page.url()).toBe(`${short.address}/workshop`)
  await page.goBack()
  await expect.poll(() => page.title()).toMatch(/^Salvenna Pottery/)
})

test.each(['What the fire sounds like', 'Older posts →'])('Back leads to the link of a list: %s', async name => {
  const page = await begin('journal')
  await page.locator('#journal-feed').getByRole('link', { name, exact: true }).press('Enter')
  await expect.poll(() => page.evaluate(() => document.activeElement?.id)).toBe('SCROLL_TO_TOP')
  await page.goBack()
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe(name)
})

test('who writes beside a list, as in a chat, goes on after Back to another list in the same page', async () => {
  const page = await begin('journal')
  const list = page.locator('#journal-feed')
  const first = await list.innerText()
  await list.getByRole('link', { name: 'Older posts →' }).press('Enter')
  await expect.poll(() => list.innerText()).not.toBe(first)
  const field = '<input id="say" style="position:fixed;bottom:0">'
  await page.evaluate(field => document.body.insertAdjacentHTML('beforeend', field), field)
  await page.locator('#say').press('a')
  await page.goBack()
  await expect.poll(() => list.innerText()).toBe(first)
  await page.keyboard.type('b')
  expect(await page.locator('#say').inputValue()).toBe('ab')
})

test.each([
  ['scrolls for who had clicked', 'click', '/'],
  ['follows the link for who had used the keyboard', 'press', '/workshop'],
] as const)('after Back, the space key %s', async (_, act, path) => {
  const page = await begin('home')
  // What has the focus already would keep it as it was: unseen, for who had clicked.
  await page.evaluate(() => (document.activeElement as HTMLElement).blur())
  const link = page.getByRole('link', { name: 'Workshop', exact: true })
  await (act === 'press' ? link.press('Enter') : link.click())
  await expect.poll(() => page.evaluate(() => document.activeElement?.id)).toBe('SCROLL_TO_TOP')
  await page.goBack()
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe('Workshop')
  await page.keyboard.press('Space')
  const place = () => page.evaluate(() => [location.pathname, scrollY > 0])
  await expect.poll(place).toEqual([path, path === '/'])
})

test('the next page begins at its top in a browser that knows only older selectors', async () => {
  const page = await openPage(phone)
  await page.addInitScript(() => {
    const older: ProxyHandler<any> = {
      apply: (ask, self, [selector]: string[]) => ask.call(self, selector!.replace('focus-visible', 'unknown')),
    }
    Element.prototype.matches = new Proxy(Element.prototype.matches, older)
    CSS.supports = new Proxy(CSS.supports, older)
  })
  await page.goto(short.address)
  await page.waitForFunction('window.APP_LOADED')
  await page.getByRole('link', { name: 'How we work' }).click()
  await page.locator('#workshop').waitFor()
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(0)
})

test('the site speaks the language that its visitor chooses, on every page, until he goes back', async () => {
  const page = await openLive(host.address)
  const heading = () => page.evaluate(() => [document.documentElement.lang, document.querySelector('h1')?.textContent])
  const menu = page.getByRole('combobox', { name: 'Language' })
  await menu.focus()
  await menu.selectOption('pt')
  await expect.poll(heading).toEqual(['pt', 'Feito devagar,usado cada dia'])
  // It is the same page: who reads it or uses the keyboard stays where he was.
  await expect.poll(() => page.url()).toBe(`${host.address}/?lang=pt`)
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('SELECT')
  await page.getByRole('link', { name: 'Oficina', exact: true }).click()
  await expect.poll(() => page.title()).toBe('Oficina | Salvenna Pottery')
  expect(page.url()).toBe(`${host.address}/workshop?lang=pt`)
  await page.reload()
  await page.getByRole('link', { name: 'Peças', exact: true }).waitFor()
  await expect.poll(() => page.title()).toBe('Oficina | Salvenna Pottery')
  await page.goBack()
  await expect.poll(heading).toEqual(['pt', 'Feito devagar,usado cada dia'])
  await page.goBack()
  await expect.poll(heading).toEqual(['en', 'Made slowly,used every day'])
  await page.goto(`${host.address}/?lang=xx`)
  await expect.poll(heading).toEqual(['en', 'Made slowly,used every day'])
})

test('where the other language has a page of its own, the menu of a page that was left shows its own language', async () => {
  const page = await openLive(`${host.address}/?experiments=sv_multilingualSubDomains`)
  // The browser keeps the page for "back" as it is then.
  await page.route(/lang=pt/, route => route.fulfill({ status: 204 }))
  const asked = page.waitForRequest(/lang=pt/)
  const menu = page.getByRole('combobox', { name: 'Language' })
  await menu.selectOption('pt')
  await asked
  expect(await menu.inputValue()).toBe('pt')
  await page.evaluate("void dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }))")
  expect(await menu.inputValue()).toBe('en')
})

test.each([
  ['a router’s page has', '/members/ana', 'Ana, amiga da olaria'],
  ['a page that isn’t there has', '/nowhere?from=card', 'Esta página não está aqui | Salvenna Pottery'],
])('%s its title in the chosen language, and links go on in it', async (_, path, title) => {
  const page = await openLive(host.address + path)
  await page.getByRole('combobox', { name: 'Language' }).selectOption('pt')
  await expect.poll(() => page.title()).toBe(title)
  expect(page.url()).toBe(`${host.address}${path}${path.includes('?') ? '&' : '?'}lang=pt`)
  await page.getByRole('link', { name: 'Oficina', exact: true }).click()
  await page.waitForURL(url => url.pathname === '/workshop' && url.searchParams.get('lang') === 'pt')
  takeConsole()
})

test('a router is asked in the language of the page, which stays if there is no answer', async () => {
  const page = await openLive(`${host.address}/?lang=pt`)
  await page.evaluate(`feskInstance.$call('navigateTo', { href: '${host.address}/members/ana' })`)
  await expect.poll(() => page.title()).toBe('Ana, amiga da olaria')
  host.fail('/_api/member-pages')
  await page.getByRole('combobox', { name: 'Idioma' }).selectOption('en')
  await page.getByRole('button', { name: 'Try again' }).waitFor()
  await expect.poll(() => page.locator('h1').allInnerTexts()).toEqual(['Ana came for one evening'])
  host.restore()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(() => page.title()).toBe('Ana, friend of the pottery')
  takeConsole()
})

test('who comes by the address of a popup finds it above the home page', async () => {
  const page = await openPage()
  await page.goto(`${short.address}/ask`)
  const shown = () =>
    page.evaluate(() => [
      location.pathname,
      document.getElementById('home') !== null,
      document.querySelector('#ask :is(h1, h2)')?.textContent,
    ])
  await expect.poll(shown).toEqual(['/ask', true, 'Write to us'])
  await page.getByText('Close', { exact: true }).click()
  await expect.poll(shown).toEqual(['/', true, undefined])
  await page.goBack()
  await expect.poll(shown).toEqual(['/ask', true, 'Write to us'])
})

test.each([
  ['desktops', {}],
  ['phones', phone],
])(
  'on %s, the page behind a popup to which Back leads is where it was, also once the popup is closed',
  async (_, device) => {
    const page = await openPage(device)
    await page.goto(`${short.address}/ask`)
    await page.getByRole('dialog').waitFor()
    await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'pots' })`)
    await expect.poll(() => page.title()).toContain('Pots')
    await expect.poll(() => page.evaluate(isChanging)).toBe(false)
    await page.evaluate(() => scrollTo(0, 1500))
    await page.waitForFunction('history.state?.latestScrollY === 1500')
    await page.goBack()
    await page.getByRole('dialog').getByText('Close', { exact: true }).click()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
    await expect.poll(() => page.evaluate(isChanging)).toBe(false)
    expect(await page.evaluate(() => scrollY)).toBe(0)
  },
)

test('forward leads back to the place on a page, also from one that is shorter', async () => {
  const page = await begin('films')
  await page.getByRole('link', { name: 'Home', exact: true }).click()
  await expect.poll(() => page.title()).toContain('stoneware')
  // The next page scrolls to its top when the transition has ended.
  await expect.poll(() => page.evaluate(isChanging)).toBe(false)
  await page.evaluate(() => scrollTo(0, 2500))
  await page.waitForFunction('history.state?.latestScrollY === 2500')
  await page.goBack()
  await expect.poll(() => page.title()).toContain('Films')
  // Who uses the keyboard goes on from the link that he had followed.
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe('Home')
  await page.goForward()
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(2500)
})

test('the next page of a router is a new one, and a page that is left stays as it was', async () => {
  const site = exampleSite()
  const pages = { ana: 'workshop', ben: 'workshop' }
  Object.assign(site.records!.rendererModel!.routers!.configMap!['members']!, { pages })
  const ours = await serve({ site })
  const page = await openLive(`${ours.address}/members/ana`)
  const field = page.locator('#workshop input[type=email]')
  const write = async () => {
    await field.fill('ana@kiln.example')
    await field.blur()
    await page.evaluate(() => document.getElementById('workshop')!.classList.add('written-on'))
  }
  const written = async () => [await field.inputValue(), await page.locator('#workshop.written-on').count()]
  const goTo = async (path: string) => {
    await page.evaluate(`feskInstance.$call('navigateTo', { href: '${ours.address}${path}' })`)
    await page.waitForURL(`**${path}`)
  }
  await write()
  await goTo('/members/ben')
  await expect.poll(written).toEqual(['', 0])

  await write()
  await goTo('/pots')
  expect(await written()).toEqual(['ana@kiln.example', 1])
  // The page between them makes no difference.
  await goTo('/members/ana')
  await expect.poll(written).toEqual(['', 0])
})

test('links and Back lead on after a script has written the markup of the page anew', async () => {
  const page = await openLive(short.address)
  const writeAnew = () =>
    page.evaluate(() => {
      const pages = document.getElementById('PAGES_CONTAINER')!
      pages.innerHTML = String(pages.innerHTML)
    })
  await writeAnew()
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await page.getByText('Nothing here is in a hurry').waitFor()
  await page.waitForFunction('window.APP_LOADED')
  await writeAnew()
  await page.goBack()
  await page.getByText('Made slowly').waitFor()
  expect(await page.getByText('Nothing here is in a hurry').count()).toBe(0)
})

test('of a page that was left, only the document stays, and Back draws it anew', async () => {
  const page = await openLive(host.address)
  await page.evaluate(() => {
    const { compRefs } = window.feskInstance.$model.ComponentsRenderAspect as { compRefs: Record<string, object> }
    const left = document.querySelectorAll('#home [id]')
    const components = [...left].flatMap(({ id }) => (compRefs[id] ? new WeakRef(compRefs[id]) : []))
    Object.assign(window, { countLeft: () => components.filter(component => component.deref()).length })
  })
  const countLeft = () => page.evaluate<number>('countLeft()')
  expect(await countLeft()).toBeGreaterThan(20)
  for (const name of ['pots', 'workshop', 'films']) {
    await page.evaluate(pageId => void window.feskInstance.$call('navigateTo', { pageId }), name)
    await page.waitForURL(`**/${name}`)
    await page.locator(`#${name} p`).first().waitFor()
  }
  const devtools = await page.context().newCDPSession(page)
  await expect
    .poll(async () => {
      await devtools.send('HeapProfiler.collectGarbage')
      return countLeft()
    })
    // The page's own element stays, and the anchors in it.
    .toBeLessThan(10)
  await page.evaluate('history.go(-3)')
  await page.getByText('Made slowly').waitFor()
})
