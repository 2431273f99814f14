/*
 * Checks in a real browser how the owner's own markup, scripts and styles live together with the
 * viewer: when they run, what stays between pages, and where the window is scrolled. A test
 * typically builds a site with a few embeds, serves it from a local host, opens it and compares
 * the DOM, some globals and scroll positions with what is expected. Moving between pages by link
 * or Back keeps the document, so globals such as `window.ran` collect entries over several pages.
 * Embeds and scrolling follow a navigation with some delay, so results are mostly polled for and
 * not read once.
 */
import { expect, test } from 'vitest'
import { exampleSite, linksTo, type Site, siteOf } from '../../../dev-host'
import { openLive, openPage, phone, serve, stopLimits } from '../../../tests/browser'
import type { HtmlEmbed } from '../../page/records'

/**
 * Leaves two traces: the paragraph tells what is on the page now, and `window.ran` tells what has
 * ever run, in order.
 */
const marked = (id: string) => `<p class="own">${id}</p><script>(window.ran ??= []).push('${id}')</script>`
/**
 * `more` is spread last, so it can replace the default `embedType` as well as add `pages` or
 * `loadOnce`.
 */
const embed = (
  id: string,
  position: HtmlEmbed['position'],
  more: Partial<HtmlEmbed>,
  html = marked(id),
): HtmlEmbed => ({ id, position, embedType: 'custom', content: { html }, ...more })

/** The example with three of its pages, which have hardly more than the owner's markup. They open in half the time. */
function siteWith(htmlEmbeds: HtmlEmbed[]): Site {
  const header = linksTo('home', 'pots', 'workshop')
  return {
    ...siteOf({ home: [], pots: [], workshop: [] }, { title: 'Salvenna Pottery', header }),
    records: { ...exampleSite().records, publicModel: { htmlEmbeds } },
  }
}

/**
 * One embed for each rule: on every page but run once, on one page only, of a type that the viewer
 * doesn't know, and two in the head that must be neither lost nor doubled.
 */
const htmlEmbeds = [
  embed('everywhere', 'bodyEnd', { loadOnce: true }),
  embed('only-home', 'bodyEnd', { pages: ['home'] }),
  embed('only-pots', 'bodyEnd', { pages: ['pots'] }),
  embed('unknown', 'bodyEnd', { embedType: 'other' }),
  embed('proof', 'head', { loadOnce: true, embedType: 'verificationCode' }, '<meta name="site-proof" content="1">'),
  // The page's own tags are of this kind, too.
  embed('facts', 'head', { loadOnce: true }, '<script type="application/ld+json">{"@type":"Store"}</script>'),
]

test('the owner’s own markup and scripts follow the visitor from page to page', async () => {
  const host = await serve({ site: siteWith(htmlEmbeds), rendersPages: true })
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForFunction('window.quvEmbedsAPI')
  // What stands on the page, what has run so far, how many of the two head tags there are, and
  // which navigations were reported. The last is undefined until the listener below has heard one.
  const seen = () =>
    page.evaluate(() => [
      [...document.querySelectorAll('.own')].map(({ textContent }) => textContent),
      (window as any).ran,
      document.querySelectorAll('meta[name=site-proof], script[type="application/ld+json"]').length,
      (window as any).pages,
    ])
  // The embed of the unknown type appears in neither list. The 2 is one meta tag plus one block of
  // structured data.
  expect(await seen()).toEqual([['everywhere', 'only-home'], ['everywhere', 'only-home'], 2, undefined])

  // Registered only after the first page has been shown, so Home is missing from the first report.
  await page.evaluate(() => {
    const { quvEmbedsAPI } = window as any
    quvEmbedsAPI.registerToEvent('pageNavigation', ({ id, name }: { id: string; name: string }) =>
      ((window as any).pages ??= []).push(`${id}: ${name}`),
    )
  })
  await page.getByRole('link', { name: 'Pots', exact: true }).first().click()
  // The paragraph of Home has gone, but its entry in `ran` remains. 'everywhere' keeps its
  // paragraph and doesn't run a second time.
  await expect
    .poll(seen)
    .toEqual([['everywhere', 'only-pots'], ['everywhere', 'only-home', 'only-pots'], 2, ['pots: Pots']])
  await page.goBack()
  // Coming back runs the script of Home again, hence its second entry.
  await expect
    .poll(seen)
    .toEqual([
      ['everywhere', 'only-home'],
      ['everywhere', 'only-home', 'only-pots', 'only-home'],
      2,
      ['pots: Pots', 'home: Home'],
    ])
})

test('scripts in the owner’s markup find what they need on each page, and take nothing else away', async () => {
  const script = (code: string) => `<script>${code}</script>`
  // Each embed relies on something a browser offers only while it first parses a document:
  // `document.currentScript`, an inline script that waits for the external one before it,
  // `document.write`, the events DOMContentLoaded and load, and an async script that is there
  // before load. On a later page the viewer has to provide these itself.
  const own = [
    embed(
      'chat',
      'bodyEnd',
      { loadOnce: true },
      script('document.currentScript.before(document.createElement("aside"))'),
    ),
    embed('home', 'bodyEnd', { pages: ['home'] }, '<p class="own">home</p>'),
    embed(
      'calendar',
      'bodyEnd',
      { pages: ['pots'] },
      `<p class="own"></p><script class="own" src="/calendar.js"></script>${script('fill(document.querySelector(".own"))')}
      <noscript><img src="/pixel.gif"></noscript>`,
    ),
    embed('year', 'bodyEnd', { pages: ['pots'] }, script('document.write("<i class=own>2026</i>")')),
    embed(
      'late',
      'bodyEnd',
      { pages: ['pots'] },
      `<p class="own" id="late"></p>${script(`
        const say = text => () => document.getElementById('late').append(text)
        document.addEventListener('DOMContentLoaded', say('a'))
        window.addEventListener('load', say('b'))
        onload = say('c')`)}`,
    ),
    embed(
      'badge',
      'bodyEnd',
      { pages: ['pots'] },
      `<p class="own" id="badge"></p><script async src="/badge.js"></script>
      ${script('addEventListener("load", () => book())')}`,
    ),
  ]
  const host = await serve({ site: siteWith(own), rendersPages: true })
  const page = await openPage()
  await page.route('**/calendar.js', async route => {
    // The inline script after this one calls `fill`, which exists only once this answer has come.
    // If the viewer ran scripts without waiting for each other, 'October' would be missing.
    await new Promise(resolve => setTimeout(resolve, 200))
    // An external script writes into the document as well, and its listener completes the text:
    // 'week ' and then '41'.
    const body = `fill = place => place.append('October')
      document.write('<b class=own>week </b>')
      document.addEventListener('DOMContentLoaded', () => document.querySelector('b.own').append('41'))`
    await route.fulfill({ contentType: 'text/javascript', body })
  })
  await page.route('**/badge.js', async route => {
    // Slower than the calendar, and async. The load event must wait for this script nevertheless,
    // or `book` isn't defined yet when the listener calls it.
    await new Promise(resolve => setTimeout(resolve, 400))
    const body = 'book = () => document.getElementById("badge").append("book")'
    await route.fulfill({ contentType: 'text/javascript', body })
  })
  await page.goto(host.address)
  await page.waitForFunction('window.quvEmbedsAPI')
  const seen = () =>
    page.evaluate(() => [...document.querySelectorAll('body > aside, .own')].map(own => own.textContent))
  // On Pots, in document order: the aside of the chat, the filled paragraph, the calendar's script
  // element itself (it has the class but no text), what that script wrote, the year, the three
  // events in their order a, b, c, and the badge. On Home, the aside is still there because its
  // embed loads once. The second visit to Pots must give the same as the first.
  for (const [name, expected] of [
    ['Pots', ['', 'October', '', 'week 41', '2026', 'abc', 'book']],
    ['Home', ['', 'home']],
    ['Pots', ['', 'October', '', 'week 41', '2026', 'abc', 'book']],
  ] as const) {
    await page.getByRole('link', { name, exact: true }).first().click()
    await expect.poll(seen).toEqual(expected)
  }
  // Scripts run here, so the picture inside `noscript` must never be requested, not even when the
  // markup is inserted later.
  expect(host.received('/pixel.gif')).toEqual([])
})

test('codes count each page by its title, and what they show leaves with their page', async () => {
  // The braces keep `own` local to a block. As a top-level constant it would be declared twice in
  // one document, which throws. `how` is the DOM method that places the paragraph relative to its
  // script.
  const show = (how: string, what: string) => `<script>{
    const own = document.createElement('p')
    own.className = 'own'
    own.append('${what}')
    document.currentScript.${how}(own)
  }</script>`
  // Adds the title twice for a page: once when the script runs, once when a page view is sent
  // through `ga`. `window.seen ?? []` keeps the entries of earlier pages when the script runs
  // again.
  const count = `<script>
    seen = window.seen ?? []
    seen.push(document.title)
    ga = (...call) => call[1] === 'pageview' && seen.push(document.title)
  </script>`
  const own = [
    embed('count', 'head', {}, count),
    // The browser ends the head here.
    embed('visible', 'head', { pages: ['home'] }, '<p class="own">bar</p>'),
    embed('feed', 'bodyEnd', { loadOnce: true }, show('before', 'feed')),
    embed('form', 'bodyEnd', { pages: ['home'] }, show('replaceWith', 'form')),
    embed('news', 'bodyEnd', { pages: ['home'] }, show('after', 'news')),
    // Its service answers only after the visitor has left.
    embed(
      'empty',
      'bodyEnd',
      { pages: ['pots'] },
      '<script>document.currentScript.insertAdjacentHTML("beforebegin", "<div class=own></div>")</script>',
    ),
    embed('chat', 'bodyEnd', { loadOnce: true }, '<script>chat = 1</script>'),
  ]
  const host = await serve({ site: siteWith(own), rendersPages: true, hasReports: true })
  const page = await openPage()
  await page.goto(host.address)
  // Two entries mean that the first page's script has run and its page view was sent.
  await page.waitForFunction('window.quvEmbedsAPI && seen.length === 2')
  // Set up only now, so the first page loads at full speed and scripts requested from here on take
  // 400 milliseconds longer.
  await page.route('**/*.js', async route => {
    await new Promise(resolve => setTimeout(resolve, 400))
    await route.continue()
  })
  const shown = () => page.evaluate(() => [...document.querySelectorAll<HTMLElement>('.own')].map(own => own.innerText))
  let counted = 2
  // 'feed' loads once and stays throughout. The empty string is the div that Pots adds, and it
  // must be gone on Home, like the three paragraphs of Home on Pots.
  for (const [name, expected] of [
    ['Pots', ['feed', '']],
    ['Home', ['bar', 'feed', 'form', 'news']],
    ['Pots', ['feed', '']],
  ] as const) {
    await page.getByRole('link', { name, exact: true }).first().click()
    await expect.poll(shown).toEqual(expected)
    // A page that is left at once is counted while the next one has its title.
    counted += 2
    await page.waitForFunction(`seen.length === ${counted}`)
  }
  const [home, pots] = ['Salvenna Pottery: stoneware from the hill above the bay', 'Pots | Salvenna Pottery']
  // Four page visits with two entries each. A script or page view that came too early would have
  // the title of the page before.
  await expect.poll(() => page.evaluate('seen')).toEqual([home, home, pots, pots, home, home, pots, pots])
})

test('codes and statistics wait for a page whose site code is slow', async () => {
  // `seen` keeps title and heading at the moment the script runs, `counted` the title at the
  // moment of the page view.
  const count = `<script>
    seen = window.seen ?? []
    counted = window.counted ?? []
    seen.push([document.title, document.querySelector('h1')?.innerText])
    ga = (...call) => call[1] === 'pageview' && counted.push(document.title)
  </script>`
  const site = exampleSite()
  const records = { ...site.records, publicModel: { htmlEmbeds: [embed('count', 'bodyEnd', {}, count)] } }
  const host = await serve({ site: { ...site, records }, rendersPages: true, hasReports: true })
  const page = await openPage()
  // Holds back the code of this one page, so that a count which doesn't wait for it would come
  // before the page is complete.
  await page.route('**/firings.js', async route => {
    await new Promise(resolve => setTimeout(resolve, 600))
    await route.continue()
  })
  await page.goto(`${host.address}/firings`)
  // Exact lengths, so a page counted twice makes the wait time out, just like one not counted.
  const areCounted = (pages: number) =>
    page.waitForFunction(`window.counted?.length === ${pages} && seen.length === ${pages}`)
  await areCounted(1)
  await page.getByRole('link', { name: 'Home', exact: true }).first().click()
  await areCounted(2)
  await page.goBack()
  await areCounted(3)
  // Joins both lists into title, heading and counted title for each visit. The gap in the pattern
  // skips the visit to Home.
  const [first, , again] = await page.evaluate<string[][]>('seen.map((page, at) => [...page, counted[at]])')
  // The first visit loads the document, the second comes by Back. Title and heading must be in
  // place in both cases when the code looks.
  expect(again).toEqual(first)
})

test('what the owner writes above and below the site shows on pages with a fixed picture behind them', async () => {
  const line = (id: string) => `<p id="${id}" style="margin:0;height:40px">Free shipping</p>`
  const own = [embed('above', 'bodyStart', {}, line('above')), embed('below', 'bodyEnd', {}, line('below'))]
  const host = await serve({ site: siteWith(own), rendersPages: true })
  const page = await openLive(host.address)
  for (const id of ['above', 'below']) {
    // `elementFromPoint` returns what lies on top, so a picture covering the line would give
    // another id. The line is 40 pixels high, and 20 pixels from its corner is inside it.
    const seen = await page.evaluate(id => {
      const element = document.getElementById(id)!
      element.scrollIntoView()
      const { left, top } = element.getBoundingClientRect()
      return document.elementFromPoint(left + 20, top + 20)?.id
    }, id)
    expect(seen).toBe(id)
  }
})

test('a page that shows the site in a frame hears when it is there, and of each other page', async () => {
  const host = await serve({ site: siteWith([]) })
  const page = await openPage()
  // The outer page comes from the same address as the site. Its listener stands before the frame
  // in the markup, so no message can be missed.
  await page.route('**/holder', route =>
    route.fulfill({
      contentType: 'text/html',
      body: `<script>heard = []; addEventListener('message', ({ data }) => data.type?.startsWith('dorvo') && heard.push(data.type))</script>
      <iframe src="/" width="1200" height="800"></iframe>`,
    }),
  )
  await page.goto(`${host.address}/holder`)
  const heard = () => page.evaluate('heard')
  await expect.poll(heard, { timeout: 20_000 }).toEqual(['dorvoReady'])
  await page.frameLocator('iframe').getByRole('link', { name: 'Pots', exact: true }).first().click()
  // The first page is announced only as ready. The change is reported once, for the page that
  // follows.
  await expect.poll(heard).toEqual(['dorvoReady', 'dorvoPageChange'])
})

test('scripts and statistics find a responsive site, which the browser alone lays out', async () => {
  const records = { rendererModel: { siteMetaData: { isResponsive: true } } }
  const host = await serve({ site: { ...siteOf([]), records } })
  const page = await openPage()
  await page.goto(host.address)
  // The wait is the whole check: it fails by timeout if either the API for embeds or the part for
  // statistics never appears.
  await page.waitForFunction('window.quvEmbedsAPI && feskInstance.$model.parts.AnalyticsAspect')
})

test('the page is live while a script of the owner is slow, and the codes follow once it has come', async () => {
  const codes = [
    embed('slow', 'bodyEnd', { loadOnce: true }, '<script src="/slow.js"></script>'),
    embed('only-home', 'bodyEnd', { pages: ['home'] }),
    embed('only-pots', 'bodyEnd', { pages: ['pots'] }),
  ]
  const host = await serve({ site: siteWith(codes), rendersPages: true })
  const page = await openPage()
  // The executor of the promise runs at once, so `answer` is the real resolver before the route
  // can be asked. The script stays pending until the test calls it.
  let answer = () => {}
  const asked = new Promise<void>(resolve => (answer = resolve))
  await page.route('**/slow.js', async route => {
    await asked
    await route.fulfill({ contentType: 'text/javascript', body: 'window.ran = ["slow"]' })
  })
  // Waiting for the load event, as `goto` does by default, would never end: the slow script holds
  // that event back, and it is released only further down.
  await page.goto(host.address, { waitUntil: 'commit' })
  await page.waitForFunction('window.APP_LOADED')
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'pots' })")
  await page.waitForFunction('location.pathname === "/pots"')
  // The parser still waits for the slow script, although the app has started and has already gone
  // to another page.
  expect(await page.evaluate('document.readyState')).toBe('loading')
  answer()
  await page.waitForFunction('window.ran?.includes("only-pots")')
  // The slow script assigns the list and doesn't add to it, so an entry made before it would be
  // lost. The script of Home still runs after it, although the visitor has left.
  expect(await page.evaluate('ran')).toEqual(['slow', 'only-home', 'only-pots'])
  // Only the paragraph of the current page is left. That of Home must not remain behind although
  // its script ran late.
  expect(await page.locator('.own').allTextContents()).toEqual(['only-pots'])
})

test('scripts and styles of the owner that come after the viewer find the page as if they had come before', async () => {
  const site = exampleSite()
  const records = {
    publicModel: { htmlEmbeds: [embed('slow', 'head', { loadOnce: true }, '<script defer src="/slow.js"></script>')] },
    rendererModel: { runningExperiments: { bv_tagManager: 'new' } },
  }
  const host = await serve({ site: { ...site, records: { ...site.records, ...records } }, rendersPages: true })
  const page = await openPage()
  let answer = () => {}
  const asked = new Promise<void>(resolve => (answer = resolve))
  // Subscribes to the two ready events only within DOMContentLoaded, when the viewer has long been
  // there. The style makes the texts larger, so the layout has to follow a change that came after
  // it.
  const body = `for (const name of ['quvEmbedsAPIReady', 'quvDevelopersAnalyticsReady'])
      document.addEventListener('DOMContentLoaded', () => addEventListener(name, () => (window.heard ??= []).push(name)))
    document.head.insertAdjacentHTML('beforeend', '<style>#SITE_CONTAINER p { font-size: 26px !important }</style>')`
  await page.route('**/slow.js', async route => {
    await asked
    await route.fulfill({ contentType: 'text/javascript', body })
  })
  await page.goto(`${host.address}/workshop`, { waitUntil: 'commit' })
  await page.waitForFunction('window.APP_LOADED && window.quvEmbedsAPI')
  await page.evaluate("feskInstance.$call('trackEvent', 'Lead')")
  const height = () => page.evaluate(() => document.documentElement.scrollHeight)
  // Taken before the style arrives, as the measure for the growth below.
  const before = await height()
  answer()
  await page.waitForFunction('window.heard?.length === 2')
  // Unless the parts below the texts make room, the page hardly grows.
  await expect.poll(height).toBeGreaterThan(before + 200)
})

test('the window scrolls, also where the owner hides what is too wide', async () => {
  // The second embed scrolls only while the history entry has no state. After a reload there is
  // one, so the script keeps still and the place must come from the viewer.
  const own = [
    embed('wide', 'head', { loadOnce: true }, '<style>html, body { overflow-x: hidden }</style>'),
    // Somebody may scroll before the viewer is there.
    embed('early', 'bodyEnd', { loadOnce: true }, '<script>history.state || (document.body.scrollTop = 700)</script>'),
  ]
  const host = await serve({ site: siteWith(own), rendersPages: true })
  const page = await openPage()
  // Both possible scrollers. The second number has to stay 0, which shows that the window scrolls
  // and not the body.
  const place = () => page.evaluate(() => [scrollY, document.body.scrollTop])
  await page.goto(host.address)
  await expect.poll(place).toEqual([700, 0])
  // Clicked from inside the page, because Playwright's own click first scrolls the link into view
  // and would change the place to be remembered.
  await page.evaluate(() => document.querySelector<HTMLElement>('a[href$="/workshop"]')!.click())
  await page.waitForURL('**/workshop')
  await expect.poll(place).toEqual([0, 0])
  await page.goBack()
  await expect.poll(place).toEqual([700, 0])
  await page.reload()
  await expect.poll(place).toEqual([700, 0])
})

test('on phones, the page keeps its place while a tool of the owner locks it', async () => {
  const host = await serve({ site: siteWith([]), rendersPages: true })
  const page = await openPage(phone)
  await page.goto(host.address)
  const places = await page.evaluate(() => {
    const { style } = document.documentElement
    // Reads the position right after the change, which makes the browser lay out the page at once.
    // A top of -700 means that the page is still scrolled by 700 pixels.
    const scrolledWith = (overflow: string) => {
      style.overflow = overflow
      return document.body.getBoundingClientRect().top
    }
    scrollTo(0, 700)
    return ['', 'hidden', ''].map(scrolledWith)
  })
  expect(places).toEqual([-700, -700, -700])
})

test('the page keeps its place while a window of the owner locks it, also together with one of ours', async () => {
  const own = [embed('lock', 'head', { loadOnce: true }, '<style>.locked, .locked body { overflow: hidden }</style>')]
  const host = await serve({ site: siteWith(own), rendersPages: true })
  const page = await openLive(host.address, { until: 'window.quvEmbedsAPI' })
  const steps = await page.evaluate(async () => {
    const { documentElement: root, body } = document
    const seen: Record<string, unknown> = {}
    // Does one thing, lets the page settle and notes under this name where the body stands and
    // whether scrolling is locked on the root or the body.
    const step = async (name: string, act: () => unknown) => {
      await act()
      // Who sets the focus has the page laid out before anybody can answer.
      void body.offsetHeight
      // The first callback runs before its frame is painted. The second one comes after that, so
      // work done in the first frame is included in the measurement.
      await new Promise(requestAnimationFrame)
      await new Promise(requestAnimationFrame)
      const isLocked = [root, body].some(element => getComputedStyle(element).overflowY === 'hidden')
      seen[name] = [body.getBoundingClientRect().top, isLocked]
    }
    const block = (isBlocked: boolean) => (window as any).feskInstance.$call('setSiteScrollingBlocked', 1, isBlocked)
    let found = ''
    await step('free', () => scrollTo({ top: 700, behavior: 'instant' }))
    await step('locked', () => root.classList.add('locked'))
    await step('given back', () => root.classList.remove('locked'))
    // From here the locks overlap: ours begins while the owner's is on, outlasts it, and ends
    // while another one of the owner's is on. Neither side may release or forget the other's.
    await step('by the root alone', () => (root.style.overflow = 'hidden'))
    await step('with ours', () => block(true))
    await step('only ours', () => (root.style.overflow = ''))
    await step('with the body’s', () => {
      // Read while our lock is on, as a tool of the owner would do it. Whatever it holds, giving
      // it back at the end must not lock the page again.
      found = body.style.overflow
      body.style.overflow = 'hidden'
    })
    await step('only the body’s', () => block(false))
    await step('free again', () => (body.style.overflow = found))
    return seen
  })
  // The top is -700 in every step, so the page never jumps. It is free only where nobody holds a
  // lock: at the start, after the first one and at the end.
  expect(steps).toEqual({
    free: [-700, false],
    locked: [-700, true],
    'given back': [-700, false],
    'by the root alone': [-700, true],
    'with ours': [-700, true],
    'only ours': [-700, true],
    'with the body’s': [-700, true],
    'only the body’s': [-700, true],
    'free again': [-700, false],
  })
})

test('on phones, the page returns to its place if the owner’s window was closed before ours', async () => {
  const host = await serve({ site: siteWith([]), rendersPages: true })
  const page = await openLive(host.address, phone)
  const place = await page.evaluate(async () => {
    const { style } = document.body
    const block = (isBlocked: boolean) => (window as any).feskInstance.$call('setSiteScrollingBlocked', 1, isBlocked)
    scrollTo(0, 700)
    // A common way to lock a page: the fixed body leaves the window nothing to scroll, and the
    // place is kept in `top` instead. Our lock therefore begins when the window's own position no
    // longer tells the place.
    Object.assign(style, { position: 'fixed', top: '-700px', width: '100%' })
    await block(true)
    // The owner's tool undoes its lock and scrolls back by itself, while ours is still on. Ending
    // ours afterwards must leave the page at 700.
    style.position = style.top = style.width = ''
    scrollTo(0, 700)
    await block(false)
    return scrollY
  })
  expect(place).toBe(700)
})

test('where the owner lets the window glide, phones still return to a place at once', async () => {
  const glide = embed('glide', 'head', { loadOnce: true }, '<style>html { scroll-behavior: smooth }</style>')
  const host = await serve({ site: siteWith([glide]), rendersPages: true })
  const page = await openLive(host.address, phone)
  const afterWindow = await page.evaluate(async () => {
    const block = (isBlocked: boolean) => (window as any).feskInstance.$call('setSiteScrollingBlocked', 1, isBlocked)
    // Instant, because the owner's style would otherwise turn this into a glide and the lock would
    // begin on the way.
    scrollTo({ top: 400, behavior: 'instant' })
    await block(true)
    // Only what is drawn meanwhile moves the page to its top.
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
    await block(false)
    return scrollY
  })
  expect(afterWindow).toBe(400)

  // The place has to be stored in the history before the visitor leaves, otherwise Back has
  // nothing to return to.
  await expect.poll(() => page.evaluate(() => history.state?.latestScrollY)).toBe(400)
  await page.evaluate(() => document.querySelector<HTMLElement>('a[href$="/workshop"]')!.click())
  await page.waitForURL('**/workshop')
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(0)
  // The listener is added only on the second page, so that the scroll events counted at the end
  // belong to the return alone.
  await page.evaluate(() => {
    const places: number[] = ((window as any).places = [])
    addEventListener('scroll', () => places.push(scrollY))
  })
  await page.goBack()
  await expect.poll(() => page.evaluate(() => scrollY)).toBe(400)
  // A glide would have dozens of steps.
  expect(await page.evaluate(() => (window as any).places.length)).toBeLessThan(5)
})

test('a window of the owner that covers the whole page leaves with it, but not with what the visitor has written', async () => {
  const host = await serve({ site: siteWith([]), rendersPages: true })
  const page = await openLive(host.address)
  /** Goes to the next page and back. Tells whether the owner's element is still there. */
  const staysAfterBack = async (style: string, written = '') => {
    await page.evaluate(() => document.querySelector<HTMLElement>('a[href$="/workshop"]')!.click())
    await page.waitForURL('**/workshop')
    await page.locator('#workshop').waitFor()
    // `style` comes last, so it can override `inset`: with 'top:50%;left:50%' the element covers
    // only the lower right quarter of the window.
    const html = `<aside style="position:fixed;inset:0;z-index:9999999;${style}"><textarea></textarea></aside>`
    // The markup is passed as an argument, because a function that runs in the page can't see
    // variables of the test.
    await page.evaluate(html => document.body.insertAdjacentHTML('beforeend', html), html)
    await page.locator('aside textarea').fill(written)
    await page.goBack()
    await page.locator('#home').waitFor()
    await page.waitForFunction('window.APP_LOADED')
    return page.evaluate(() => {
      const aside = document.querySelector('aside')
      // Removed in any case, so that the next call doesn't find the element of this one.
      aside?.remove()
      return Boolean(aside)
    })
  }
  // Only an element that covers everything and holds no text goes with the page. Written text
  // keeps it, and so does leaving part of the page uncovered.
  expect(await staysAfterBack('')).toBe(false)
  expect(await staysAfterBack('', 'Tuesday')).toBe(true)
  expect(await staysAfterBack('top:50%;left:50%')).toBe(true)
})

test('who has read in a feed below the site, which grows as one scrolls, finds his place there after Back', async () => {
  // Adds paragraphs of 900 pixels, one every 50 milliseconds, until the feed reaches 200 pixels
  // below the window or has four of them. After that only scrolling makes it grow, so a new feed
  // is at first too short for the old place.
  const feed = `<div class="feed"></div><script>{
    const feed = document.querySelector('.feed')
    const grow = () => setTimeout(() => {
      if (feed.getBoundingClientRect().bottom > innerHeight + 200 || feed.childElementCount > 3) return
      feed.insertAdjacentHTML('beforeend', '<p style="margin:0;height:900px">News</p>')
      grow()
    }, 50)
    addEventListener('scroll', grow)
    grow()
  }</script>`
  const site = exampleSite()
  const records = {
    ...site.records,
    publicModel: { htmlEmbeds: [embed('feed', 'bodyEnd', { pages: ['films'] }, feed)] },
  }
  const host = await serve({ site: { ...site, records }, rendersPages: true })
  const page = await openPage()
  // The films there are frames that don't grow.
  await page.goto(`${host.address}/films`)
  await page.waitForFunction('window.APP_LOADED && window.quvEmbedsAPI')
  // NaN while the fourth paragraph is missing. It is close to no number, so polling goes on until
  // the feed has grown.
  const place = () =>
    page.evaluate(() => document.querySelector('.feed p:nth-child(4)')?.getBoundingClientRect().top ?? NaN)
  await expect
    .poll(async () => {
      // Scrolled anew in each round, because every paragraph moves the end of the page further
      // down.
      await page.evaluate(() => scrollTo(0, document.documentElement.scrollHeight))
      return page.locator('.feed p').count()
    })
    .toBe(4)
  await page.evaluate(() => document.querySelector('.feed p:nth-child(4)')!.scrollIntoView())
  await expect.poll(place).toBeCloseTo(0, 0)
  // Waits until the stored place matches the real one to within a pixel. Without a stored place
  // the difference is NaN, which isn't less than 1 either.
  await expect.poll(() => page.evaluate(() => Math.abs(history.state?.latestScrollY - scrollY))).toBeLessThan(1)
  await page.evaluate(() => document.querySelector<HTMLElement>('a[href$="/workshop"]')!.click())
  await page.waitForURL('**/workshop')
  // The old feed has to be gone first. After Back it starts again without its paragraphs, and the
  // place can be reached only as it grows once more.
  await page.locator('.feed').waitFor({ state: 'detached' })
  await stopLimits(page)
  await page.goBack()
  await expect.poll(place, { timeout: 20_000 }).toBeCloseTo(0, 0)
})
