// Checks the slide show and the state box of the example site.
import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import {
  background,
  button,
  exampleSite,
  field,
  type Host,
  image,
  type Part,
  photo,
  type Site,
  siteOf,
  startHost,
  text,
  words,
} from '../../../../dev-host'
import { choice, mediaBox, moving } from '../../../../dev-host/site/parts'
import { openLive, openPage, phone, serve, shared, swipe } from '../../../../tests/browser'

/** The slide show and the state box of the example's shelf, on a page of their own. */
function siteOfSlides(): Site {
  const site = siteOf([])
  const [{ structure, data }, shelf] = [site.pages['home']!, exampleSite().pages['shelf']!]
  for (const list of ['components', 'mobileComponents'] as const)
    structure[list] = shelf.structure[list]!.filter(({ id }) => /^(shelf-s(lides|tates)|show-.*)$/.test(id))
  for (const [name, map] of Object.entries(shelf.data)) data[name] = { ...map, ...data[name] }
  return site
}

let host: Host
beforeAll(async () => void (host = await startHost({ site: siteOfSlides() })))
afterAll(() => host.close())

async function visit(direction = 'ltr', options: BrowserContextOptions = {}): Promise<Page> {
  const page = await openPage({ reducedMotion: 'reduce', ...options })
  await page.addInitScript(
    dir => document.addEventListener('DOMContentLoaded', () => (document.documentElement.dir = dir)),
    direction,
  )
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED && window.feskInstance.$model.LayoutAspect.layoutCounter > 0')
  return page
}
/** For tests that end with the slide and the state that were there first. */
const sharedVisit = shared(visit)
const shown = (page: Page, id: string) => () => page.locator(`#${id}`).getAttribute('data-currentslide')
const heightOf = (page: Page, id: string) => () =>
  page.evaluate(name => document.getElementById(name)!.offsetHeight, id)

test('in grids, a field on a slide that comes later has its designed width', async () => {
  const box = [0, 0, 300, 200] as const
  const parts = ['first', 'second'].map((id): Part => {
    const inside = { ...choice('The pot', 'Choose one', ['Bowl'], [20, 20, 260, 66], box), id: `${id}-pot` }
    return { id, style: 'slide', box, mobile: undefined, parts: [inside] }
  })
  const { address } = await serve({ site: siteOf([{ id: 'show', style: 'slides', box, mobile: undefined, parts }]) })
  const page = await openLive(`${address}/?layoutMechanism=mesh`)
  await page.click('#shownextButton')
  await expect.poll(shown(page, 'show')).toBe('second')
  await expect.poll(async () => (await page.locator('#second-pot').boundingBox())!.width).toBe(260)
})

test('a slide show is as high as its slide, and what it hides is out of reach', async () => {
  const page = await sharedVisit('ltr')
  const [slide, height] = [shown(page, 'shelf-slides'), heightOf(page, 'shelf-slides')]
  const headings = () => page.locator('#shelf-slides').getByRole('heading').allInnerTexts()
  expect([await slide(), await height(), await headings()]).toEqual(['slide-clay', 300, ['First the clay']])
  await page.click('#shelf-slidesnextButton')
  await expect.poll(slide).toBe('slide-work')
  await expect.poll(height).toBeGreaterThan(320)
  await expect.poll(headings).toEqual(['Then the work'])
  await page.locator('#shelf-slidesnavigationDots button').nth(2).click()
  await expect.poll(slide).toBe('slide-fire')
  await expect.poll(height).toBe(300)
  await page.click('#shelf-slidesnextButton')
  await expect.poll(slide).toBe('slide-clay')
})

test.each(['anchors', 'mesh'])(
  'what all slides of a strip show lies over them, at its place in the column (%s)',
  async mechanism => {
    const box = [0, 0, 980, 300] as const
    const all = { ...text(words('bodyM', 'Always'), [800, 200, 100, 30]), id: 'always' }
    const one: Part = { style: 'slide', box, mobile: undefined, parts: [] }
    const taller: Part = { ...one, box: [0, 0, 980, 500] }
    const site = siteOf([{ id: 'show', style: 'slides', box, mobile: undefined, parts: [one, all, taller] }])
    site.pages['home']!.structure.components![0]!.componentType = 'wysiwyg.viewer.components.StripContainerSlideShow'
    const { address } = await serve({ site })
    const page = await openLive(`${address}/?layoutMechanism=${mechanism}`)
    const [show, shown] = await Promise.all(['#show', '#always'].map(id => page.locator(id).boundingBox()))
    expect([show!.height, shown!.x, shown!.y - show!.y]).toEqual([300, 950, 200])
  },
)

test.each([
  ['ltr', 'ArrowRight'],
  ['rtl', 'ArrowLeft'],
])('on a page read %s, %s leads to the next slide, and with Alt through the history', async (direction, key) => {
  const page = await sharedVisit(direction)
  await page.focus('#shelf-slidesprevButton')
  const isLeftToBrowser = await page.locator('#shelf-slidesprevButton').evaluate((button, key) => {
    const press = { key, altKey: true, bubbles: true, cancelable: true }
    return button.dispatchEvent(new KeyboardEvent('keydown', press))
  }, key)
  expect(isLeftToBrowser).toBe(true)
  await page.keyboard.press(key)
  await expect.poll(shown(page, 'shelf-slides')).toBe('slide-work')
  await page.click('#shelf-slidesprevButton')
  await expect.poll(shown(page, 'shelf-slides')).toBe('slide-clay')
})

test.each([
  ['ltr', [250, 180, 60]],
  ['rtl', [60, 180, 250]],
])('on a page read %s, a swipe leads to the next slide, and never to the page before', async (direction, places) => {
  const page = await sharedVisit(direction, phone)
  const y = await page.locator('#shelf-slides').evaluate(show => {
    show.scrollIntoView({ block: 'center' })
    const { top, height } = show.getBoundingClientRect()
    return top + height / 2
  })
  const slide = shown(page, 'shelf-slides')
  await swipe(page, y, ...places)
  await expect.poll(slide).toBe('slide-work')
  await swipe(page, y, ...places.toReversed())
  await expect.poll(slide).toBe('slide-clay')
})

test.each([
  ['signs there', '<canvas style="touch-action:none"></canvas>'],
  ['moves a bar there', '<input type="range">'],
  ['moves the caret there', '<input>'],
])('who %s with a finger keeps his slide', async (_, markup) => {
  const page = await sharedVisit('ltr', phone)
  const slide = shown(page, 'shelf-slides')
  const y = await page.locator('#slide-clay').evaluate((element, inner) => {
    element.scrollIntoView({ block: 'center' })
    const { top, height } = element.getBoundingClientRect()
    element.insertAdjacentHTML(
      'beforeend',
      `<div id="taken" style="position:absolute;inset:0;z-index:9">${inner}</div>`,
    )
    const taken = element.querySelector<HTMLElement>('#taken > *')!
    Object.assign(taken.style, { display: 'block', width: '100%', height: '100%', margin: 0 })
    taken.focus({ preventScroll: true })
    return top + height / 2
  }, markup)
  await swipe(page, y, 250, 180, 60)
  expect(await slide()).toBe('slide-clay')
  await page.locator('#taken').evaluate(element => element.remove())
  await swipe(page, y, 250, 180, 60)
  await expect.poll(slide).toBe('slide-work')
  await swipe(page, y, 60, 180, 250)
  await expect.poll(slide).toBe('slide-clay')
})

test('a box shows the state that its owner chose, then the one that site code asks for', async () => {
  const page = await sharedVisit('ltr')
  const state = shown(page, 'shelf-states')
  expect(await state()).toBe('state-Dry')
  await page.click('#show-Fired')
  await expect.poll(state).toBe('state-Fired')
  await expect.poll(() => page.locator('#shelf-states').getByRole('heading').allInnerTexts()).toEqual(['Fired'])
  await page.click('#show-Dry')
  await expect.poll(state).toBe('state-Dry')
})

test('after a long step of a form, the visitor sees the short one that follows', async () => {
  const step = (id: string, height: number, next: string): Part => {
    const box = [0, 0, 300, height] as const
    const steers = { targetId: 'steps', name: 'moveToSlide', params: { slide: next } }
    const go = { ...button('Next', undefined, [0, height - 120, 120, 44]), id: `after-${id}`, steers }
    // What stands below the button is for later.
    const place = [0, height - 70, 300, 68] as const
    return { id, style: 'boxState', box, mobile: box, parts: [go, field('How many', '', place, place)] }
  }
  const steps = [step('long', 900, 'short'), step('short', 200, 'long')]
  const box = [0, 100, 300, 900] as const
  const properties = { type: 'StateBoxProperties', currentSlide: 'long', transition: 'NoTransition' }
  const own = await serve({
    site: siteOf([{ id: 'steps', style: 'stateBox', box, mobile: box, properties, parts: steps }]),
  })
  const page = await openLive(own.address, {
    viewport: { width: 1000, height: 600 },
    until: 'window.feskInstance.$model.LayoutAspect.layoutCounter > 0',
  })
  const top = () => page.locator('#steps').evaluate(steps => Math.round(steps.getBoundingClientRect().top))
  await page.locator('#after-long').scrollIntoViewIfNeeded()
  expect(await top()).toBeLessThan(-200)
  await page.click('#after-long')
  await expect.poll(top).toBe(0)
  // The long one begins where the short one did.
  await page.click('#after-short')
  await expect.poll(shown(page, 'steps')).toBe('long')
  expect(await top()).toBe(0)
  // Who leafs on where most of it can be seen stays there.
  await page.setViewportSize({ width: 1000, height: 900 })
  await page.evaluate(() => scrollBy({ top: 40, behavior: 'instant' }))
  await page.click('#after-long')
  await expect.poll(shown(page, 'steps')).toBe('short')
  await page.waitForTimeout(300)
  expect(await top()).toBe(-40)
  // By keyboard, too, he goes on in the next step.
  expect(await page.evaluate('document.activeElement.id')).toBe('short')
  await page.keyboard.press('Tab')
  expect(await page.evaluate('document.activeElement.id')).toBe('after-shortlink')
})

test.each([
  ['a form goes on by one step', true, 'second'],
  ['a box without fields is leafed through', false, 'third'],
])('with a double click on "Next", %s', async (_, hasFields, expected) => {
  const box = [0, 0, 300, 200] as const
  const step = (id: string, next: string): Part => {
    const steers = { targetId: 'steps', name: 'moveToSlide', params: { slide: next } }
    const go = { ...button('Next', undefined, [0, 150, 120, 44]), id: `after-${id}`, steers }
    const place = [0, 0, 300, 68] as const
    return {
      id,
      style: 'boxState',
      box,
      mobile: box,
      parts: [...(hasFields ? [field('Name', '', place, place)] : []), go],
    }
  }
  const parts = [step('first', 'second'), step('second', 'third'), step('third', 'first')]
  const properties = { type: 'StateBoxProperties', currentSlide: 'first', transition: 'CrossFade', transDuration: 0.1 }
  const own = await serve({ site: siteOf([{ id: 'steps', style: 'stateBox', box, mobile: box, properties, parts }]) })
  const page = await openLive(own.address)
  await page.dblclick('#after-first', { delay: 60 })
  await page.waitForTimeout(500)
  expect(await shown(page, 'steps')()).toBe(expected)
  if (!hasFields) return
  await page.click('#after-second')
  await expect.poll(shown(page, 'steps')).toBe('third')
  // Where a step is higher than the window, the next one begins with its first field.
  await page.setViewportSize({ width: 1280, height: 120 })
  await page.locator('#after-third').scrollIntoViewIfNeeded()
  const top = () => page.locator('#steps').evaluate(steps => Math.round(steps.getBoundingClientRect().top))
  expect(await top()).toBeLessThan(-40)
  await page.click('#after-third')
  await expect.poll(top).toBe(0)
})

test('on responsive sites, long slides and states push what is below them', async () => {
  const records = { rendererModel: { siteMetaData: { isResponsive: true } } }
  const own = await serve({ site: { ...siteOfSlides(), records } })
  const page = await openLive(own.address, { viewport: { width: 320, height: 700 } })
  // The hosting service writes the grids. This is the least that it says of such a box.
  await page.addStyleTag({
    content: `#shelf-slides, #shelf-states { position: relative; min-height: 50px }
      :is(#shelf-slides, #shelf-states) [id$="inlineContent"] { position: relative }`,
  })
  for (const id of ['shelf-slides', 'shelf-states']) {
    const bottoms = await page.locator(`#${id}`).evaluate(box => {
      const texts = [...box.querySelectorAll('p')].filter(text => text.checkVisibility({ visibilityProperty: true }))
      return [box, texts.at(-1)!].map(element => Math.floor(element.getBoundingClientRect().bottom))
    })
    expect(bottoms[0]).toBeGreaterThanOrEqual(bottoms[1]!)
  }
  // Owners hide boxes at some widths, by the same style sheet.
  await page.addStyleTag({ content: '#shelf-slides, #shelf-states { display: none }' })
  expect(await page.locator('#shelf-slides, #shelf-states').filter({ visible: true }).count()).toBe(0)
})

test('a film of an outside service stops once its slide has turned', async () => {
  const site = exampleSite()
  const { films, shelf } = site.pages as Record<string, any>
  const partsOf = (page: any, list: string): any[] => page.structure[list]
  for (const list of ['components', 'mobileComponents']) {
    const slide = partsOf(shelf, list).find(({ id }) => id === 'shelf-slides').components[0]
    const film = partsOf(films, list).find(({ id }) => id === 'film-fire')
    slide.components.push({ ...film, layout: { ...film.layout, x: 0, y: 60 } })
  }
  for (const [name, map] of Object.entries<object>(films.data)) shelf.data[name] = { ...map, ...shelf.data[name] }
  const own = await serve({ site })
  const page = await openLive(`${own.address}/shelf`, { reducedMotion: 'reduce' })
  const button = page.frameLocator('#film-fire iframe').locator('button')
  const label = () => button.getAttribute('aria-label')
  await button.click()
  await expect.poll(label).toBe('Pause')
  const before = await page.evaluate('history.length')
  await page.click('#shelf-slidesnextButton')
  await expect.poll(shown(page, 'shelf-slides')).toBe('slide-work')
  // By itself, it would end after 12 seconds.
  await expect.poll(label, { timeout: 6000 }).toBe('Play')
  expect(await page.evaluate('history.length')).toBe(before)
})

test('slides that turn by themselves wait for who writes in one, also when his pointer has left them', async () => {
  const box = [0, 0, 400, 200] as const
  const slide = (id: string, parts: Part[]): Part => ({ id, style: 'slide', box, mobile: box, parts })
  const parts = [slide('first', [field('Your name', '', box, box)]), slide('second', [])]
  const properties = {
    type: 'BoxSlideShowProperties',
    transition: 'NoTransition',
    autoPlay: true,
    autoPlayInterval: 0.3,
  }
  const site = siteOf([{ id: 'steps', style: 'slides', box, mobile: box, properties, parts }])
  const page = await openPage()
  await page.goto((await serve({ site })).address)
  await page.hover('#first')
  await page.getByLabel('Your name').fill('An')
  await page.mouse.move(900, 700)
  await page.waitForTimeout(1000)
  await page.keyboard.type('a')
  expect([await shown(page, 'steps')(), await page.getByLabel('Your name').inputValue()]).toEqual(['first', 'Ana'])
  await page.getByLabel('Your name').blur()
  await expect.poll(shown(page, 'steps')).toBe('second')
})

test.each(['anchors', 'mesh'])(
  'films and sounds wait for their slide and stop with it, while its pictures are there before (%s)',
  async mechanism => {
    const box = [0, 0, 800, 400] as const
    const slide = (id: string, parts: Part[]): Part => ({ id, style: 'slide', box, mobile: box, parts })
    const player = (id: string, style: 'video' | 'sound', at: Part['box'], data: object): Part => {
      const properties = { type: 'PlayerProperties', autoplay: true }
      return { id, style, box: at, mobile: undefined, data: { type: 'Player', ...data }, properties }
    }
    const second = [
      photo('bowls.jpg', 'Bowls', [0, 200, 100, 100]),
      mediaBox(moving(background('ink', 'kiln.jpg'), 'kiln', 6), [0, 0, 200, 200], box, []),
      player('outside', 'video', [200, 0, 300, 200], { videoType: 'YOUTUBE', videoId: 'fire' }),
      player('sound', 'sound', [200, 200, 400, 76], { uri: 'bowls.wav', title: 'Bowls' }),
    ]
    const parts = [slide('first', []), slide('second', second), slide('third', [])]
    const properties = { type: 'BoxSlideShowProperties', transDuration: 0.1 }
    const site = siteOf([{ id: 'show', style: 'slides', box: [0, 2000, 800, 400], mobile: box, properties, parts }])
    const page = await openPage()
    const asked: string[] = []
    page.on('request', request => asked.push(request.url()))
    const playing = () => asked.filter(address => /\.(webm|wav)|\/players\//.test(address))
    await page.goto(`${(await serve({ site })).address}/?layoutMechanism=${mechanism}`)
    await page.waitForFunction('window.APP_LOADED')
    await page.locator('#show').scrollIntoViewIfNeeded()
    await expect.poll(() => asked.some(address => address.includes('bowls.jpg'))).toBe(true)
    await page.waitForTimeout(300)
    expect(playing()).toEqual([])

    const state = async () => [
      await page.evaluate(`document.querySelector('#second video').paused`),
      await page.frameLocator('#outside iframe').locator('button').getAttribute('aria-label'),
      await page.getAttribute('#sound', 'data-state'),
    ]
    await page.click('#shownextButton')
    await expect.poll(state).toEqual([false, 'Pause', 'playing'])
    await page.click('#shownextButton')
    // By itself, the outside film would end after 12 seconds.
    await expect.poll(state, { timeout: 6000 }).toEqual([true, 'Play', 'resting'])
    // A film without sound goes on. What can be heard waits for the visitor.
    await page.click('#showprevButton')
    await expect.poll(state).toEqual([false, 'Play', 'resting'])
    // The outside film has loaded to start, and once more to stop. That is enough, however long the slides turn.
    await page.click('#shownextButton')
    await expect.poll(state).toEqual([true, 'Play', 'resting'])
    expect(asked.filter(address => address.includes('/players/')).length).toBe(2)
  },
)

test('what comes in with an animation waits until its slide is shown', async () => {
  const box = [0, 0, 400, 200] as const
  const entrance = { name: 'FadeIn', duration: 1000 }
  const parts = ['first', 'second'].map((id): Part => {
    const title = { ...text(words('bodyM', id), [80, 20, 200, 40], [80, 20, 200, 40]), id: `${id}-title`, entrance }
    return { id, style: 'slide', box, mobile: box, parts: [title] }
  })
  const properties = { type: 'BoxSlideShowProperties', transDuration: 0.1 }
  const site = siteOf([{ id: 'steps', style: 'slides', box, mobile: box, properties, parts }])
  const page = await openLive((await serve({ site, rendersPages: true })).address)
  const moving = () =>
    page.evaluate(() =>
      ['first-title', 'second-title'].filter(id =>
        document
          .getElementById(id)!
          .getAnimations()
          .some(({ playState }) => playState === 'running'),
      ),
    )
  await expect.poll(moving).toEqual(['first-title'])
  await page.click('#stepsnextButton')
  await expect.poll(moving).toEqual(['first-title', 'second-title'])
  // Code that comes late plays nothing that the visitor has seen already. That is the first slide's title only.
  await page.addInitScript(() => {
    const style = new CSSStyleSheet()
    style.replaceSync('[data-enters] { animation: none !important }')
    document.adoptedStyleSheets = [style]
  })
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')
  await page.click('#stepsnextButton')
  await expect.poll(moving).toEqual(['second-title'])
})

test('site code waits for each slide, state, picture and page that it asks for, and hears of slides and states', async () => {
  const box = [0, 0, 400, 150] as const
  const leaves = (style: 'slide' | 'boxState'): Part[] =>
    ['a', 'b', 'c', 'd'].map(name => ({ id: `${style}-${name}`, style, box, mobile: box, parts: [] }))
  const items = ['jug', 'cups', 'bowls', 'vases'].map(name => image(`${name}.jpg`, name))
  const part = (id: string, style: Part['style'], more: Partial<Part>, at: number): Part => {
    const properties = { type: 'Properties', transition: 'CrossFade', transDuration: 0.2, numCols: 1, maxRows: 1 }
    return { id, style, box: [0, at * 160, 400, 150], mobile: box, properties, ...more }
  }
  const order = [
    part('slides', 'slides', { parts: leaves('slide') }, 0),
    part('states', 'stateBox', { parts: leaves('boxState') }, 1),
    part('pages', 'gridGallery', { data: { type: 'ImageList', items } }, 2),
    part('show', 'slideShow', { data: { type: 'ImageList', items } }, 3),
    { ...text(words('bodyM', 'Wait'), [500, 0, 300, 30], box), id: 'told' },
  ]
  const script = `
    const told = []
    find('slides').on('change', ({ slideIndex }) => told.push('slide ' + slideIndex))
    find('states').on('onStateChange', ({ slideIndex }) => told.push('state ' + slideIndex))
    const leaf = async (id, next) => {
      for (let count = 0; count < 3; count++) await find(id).act(next)
    }
    const atOnce = [1, 2, 3].map(() => find('slides').act('next'))
    Promise.all([...atOnce, leaf('states', 'next'), leaf('pages', 'nextSlide'), leaf('show', 'nextSlide')])
      .then(() => find('slides').act('moveToSlide', { slide: 'gone' }))
      .then(() => find('told').text = told.sort().join())`
  const page = await openPage()
  await page.route('**/pages/order.js', route => route.fulfill({ body: script, contentType: 'text/javascript' }))
  await page.goto(`${(await serve({ site: siteOf({ home: [], order }) })).address}/order`)
  await page.getByText('slide 1,slide 3,state 1,state 2,state 3').waitFor()
  const counters = await page.locator('#pagescounter, #showcounter').allTextContents()
  expect([await shown(page, 'slides')(), await shown(page, 'states')(), ...counters]).toEqual([
    'slide-d',
    'boxState-d',
    '4/4',
    '4/4',
  ])
})
