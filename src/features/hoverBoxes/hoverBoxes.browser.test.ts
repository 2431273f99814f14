import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { siteOf } from '../../../dev-host/site/example'
import { anchor, anchorLink, background, button, hoverBox, phoneLink, text, words } from '../../../dev-host/site/parts'
import { openLive, openPage, serve, touchByPen } from '../../../tests/browser'

const comesIn = { ...text('Hovered', [30, 20, 200, 40]), id: 'hovered' }
const comesToo = { ...button('Call', undefined, [100, 100, 200, 100]), id: 'called' }
const stays = {
  ...button('Go', undefined, [30, 220, 120, 40]),
  id: 'go',
  entrance: { action: 'modeChange' as const, name: 'ModesMotion', duration: 1000 },
  modes: { overrides: [{ modeIds: ['box-hover'], styleId: 'lightButton' }] },
}
const box = hoverBox('box', background('ink'), [100, 60, 400, 300], [0, 0, 320, 300], [], [comesIn, comesToo])
const parts = box.parts!.map(part => ({ ...part, entrance: { ...part.entrance!, duration: 1000 } }))
const site = siteOf([{ ...box, parts: [...parts, stays] }])

/** How far each part is, in tenths of its way, and in which direction it moves. */
const movements = `['hovered', 'go'].map(id => {
  const [movement] = document.getElementById(id)?.getAnimations().filter(each => !each.transitionProperty) ?? []
  return movement ? [Math.floor(movement.currentTime / 100_000), movement.playbackRate].join(' ') : 'rests'
}).join()`

test('if the pointer leaves midway, all parts move back from where they are', async () => {
  const host = await serve({ site })
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForFunction(
    'window.APP_LOADED && feskInstance.$model.parts.ModesTransitionGroup && feskInstance.$model.parts.AnimationAspect',
  )
  const jumpTo = (seconds: number) =>
    page.evaluate(
      seconds => document.getAnimations().forEach(movement => (movement.currentTime = seconds * 1000)),
      seconds,
    )
  await page.hover('#box')
  await expect.poll(() => page.evaluate(movements)).toBe('0 1,0 1')
  await jumpTo(350)
  await page.mouse.move(0, 0)
  // The removed part's animation runs backwards. The other part moves to its first place, and has 350 seconds left.
  await expect.poll(() => page.evaluate(movements)).toBe('3 -1,6 1')
  await page.hover('#box')
  await expect.poll(() => page.evaluate(movements)).toBe('3 1,3 1')
  await jumpTo(1000)
  await expect.poll(() => page.evaluate(movements)).toBe('rests,rests')
})

test('a part that keeps its place stands still when the other mode makes the box higher', async () => {
  const long = { ...text('They stand along the garden wall. '.repeat(30), [30, 20, 200, 40]), id: 'long' }
  const higher = hoverBox('box', background('ink'), [100, 60, 400, 300], [0, 0, 320, 300], [], [long])
  const host = await serve({
    site: siteOf([{ ...higher, parts: [{ ...stays, box: [250, 20, 120, 40] }, ...higher.parts!] }]),
  })
  const page = await openLive(host.address, {
    until: 'feskInstance.$model.parts.ModesTransitionGroup && feskInstance.$model.parts.AnimationAspect',
  })
  const place = () => page.locator('#go').evaluate(part => Math.round(part.getBoundingClientRect().top))
  const before = await place()
  await page.hover('#box')
  await expect.poll(() => page.locator('#box').evaluate((box: HTMLElement) => box.offsetHeight)).toBeGreaterThan(320)
  expect(await place()).toBe(before)
})

test('visitors who prefer reduced motion see the other parts at once', async () => {
  const host = await serve({ site })
  const page = await openLive(host.address, {
    reducedMotion: 'reduce',
    until: 'feskInstance.$model.parts.ModesTransitionGroup',
  })
  await page.hover('#box')
  await page.waitForSelector('#hovered')
  expect(await page.evaluate(movements)).toBe('rests,rests')
})

test.each([
  ['the press of a screen reader', 0],
  ['a tap from before the viewer was there', 1],
])('%s opens a box to which no pointer has come', async (_, detail) => {
  const host = await serve({ site })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.ModesTransitionGroup' })
  await page.locator('#box').dispatchEvent('click', { detail })
  await page.waitForSelector('#hovered')
})

test.each([
  ['finger', undefined],
  ['pen', touchByPen],
])('the tap that opens a box doesn’t click what has appeared under the %s', async (_, prepare) => {
  const host = await serve({ site })
  const page = await openPage({ hasTouch: true })
  await prepare?.(page)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.ModesTransitionGroup')
  await page.evaluate(() => {
    Object.assign(window, { pressed: [] })
    addEventListener('click', ({ target }) => (window as any).pressed.push((target as Element).id))
  })
  const { x, y } = (await page.locator('#box').boundingBox())!
  await page.touchscreen.tap(x + 200, y + 150)
  await page.waitForSelector('#called')
  await page.touchscreen.tap(x + 200, y + 150)
  await expect.poll(() => page.evaluate('pressed.length')).toBe(1)
})

test('the Tab key leads through boxes, also if only the other mode has a button, or the first disappears', async () => {
  const named = (id: string, y: number) => ({ ...button(id, phoneLink('1'), [30, y, 200, 40]), id })
  const places = [
    [100, 60, 400, 300],
    [0, 0, 320, 300],
  ] as const
  const links = hoverBox('box', background('ink'), ...places, [named('a', 20)], [named('b', 80)])
  const hidden = hoverBox('plain', background('ink'), [520, 60, 300, 300], places[1], [], [named('c', 80)])
  const host = await serve({ site: siteOf([hidden, links, named('after', 400)]) })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.ModesTransitionGroup' })
  const reached = []
  await page.keyboard.press('Tab')
  for (let count = 0; count < 3; count++) {
    await page.keyboard.press('Tab')
    reached.push(await page.evaluate('document.activeElement.innerText.trim()'))
  }
  await page.keyboard.press('Shift+Tab')
  expect([...reached, await page.evaluate('document.activeElement.innerText.trim()')]).toEqual(['c', 'b', 'after', 'b'])
})

test('a link to a place before a box opens the box for who uses keys, not for who has clicked', async () => {
  const usual = text(words('bodyM', 'Usual'), [30, 20, 200, 40])
  const box = hoverBox('box', background('ink'), [0, 900, 400, 300], [0, 0, 320, 300], [usual], [comesIn])
  const link = button('There', anchorLink('home', 'place'), [600, 0, 200, 40])
  const host = await serve({ site: siteOf([link, box, anchor('place', 'Place', 890, 0)]) })
  const page = await openLive(host.address)
  await page.getByRole('link', { name: 'There' }).click()
  await expect.poll(() => page.evaluate(() => document.activeElement!.textContent)).toBe('Usual')
  expect(await page.locator('#hovered').count()).toBe(0)
  await page.getByRole('link', { name: 'There' }).press('Enter')
  await page.locator('#hovered').waitFor()
})

test('a box stays open under the pointer, also if a click beside its button takes the focus away', async () => {
  const call = { ...button('Call', phoneLink('1'), [30, 20, 200, 40]), id: 'call' }
  const more = { ...button('More', undefined, [30, 80, 200, 40]), id: 'more' }
  const box = hoverBox('box', background('ink'), [100, 60, 400, 300], [0, 0, 320, 300], [], [more])
  const host = await serve({ site: siteOf([{ ...box, parts: [call, ...box.parts!] }]) })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.ModesTransitionGroup' })
  await page.hover('#box')
  await page.locator('#more').waitFor()
  await page.locator('#call a').focus()
  await page.locator('#box').click({ position: { x: 380, y: 280 } })
  expect(await page.evaluate(() => document.activeElement?.closest('#box'))).toBe(null)
  await page.waitForTimeout(500)
  expect(await page.locator('#more').count()).toBe(1)
})

/** A page with a box that shows an application while it is hovered. */
async function hoverApplication(program: string, height: number): Promise<Page> {
  const widget = { widgetId: 'ask', widgetUrl: 'http://app.example/ask', published: true }
  const application = { type: 'public' as const, applicationId: 5, appDefinitionId: 'ask', widgets: { ask: widget } }
  const frame = {
    id: 'ask',
    style: 'application' as const,
    box: [20, 20, 300, height] as const,
    mobile: undefined,
    data: { type: 'TPAWidget', applicationId: '5', widgetId: 'ask' },
  }
  const site = {
    ...siteOf([hoverBox('box', background('ink'), [100, 60, 400, 300], [0, 0, 320, 300], [], [frame])]),
    records: { rendererModel: { clientSpecMap: { 5: application } } },
  }
  const host = await serve({ site })
  const page = await openPage()
  await page.route('http://app.example/**', route => route.fulfill({ contentType: 'text/html', body: program }))
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.ModesTransitionGroup')
  await page.hover('#box')
  return page
}

test('a box doesn’t shrink away from under the pointer when its application is low', async () => {
  const page = await hoverApplication(
    `<script>
      const id = new URLSearchParams(location.search).get('viewerCompId')
      const say = (type, data) => parent.postMessage(JSON.stringify({ intent: 'TPA2', callId: 1, compId: id, type, data }), '*')
      say('appIsAlive', {})
      say('heightChanged', { height: 50 })
    </script>`,
    260,
  )
  const heights = () => page.evaluate(() => ['ask', 'box'].map(id => document.getElementById(id)?.offsetHeight))
  await expect.poll(heights).toEqual([50, 300])
})

test.each([
  ['window over the page', 'openModal'],
  ['popup', 'openPopup'],
])('a frame in a box stays while the visitor types in it, and hears what its %s answers', async (_, opener) => {
  const program = `<input aria-label="Name"><output></output><script>
    const [id, isWindow] = [new URLSearchParams(location.search).get('viewerCompId'), location.pathname === '/window']
    const say = (type, data) => parent.postMessage(JSON.stringify({ intent: 'TPA2', callId: 1, compId: id, type, data }), '*')
    onkeydown = ({ key }) =>
      key === 'Enter' && (isWindow ? say('closeWindow', { message: 'Yes' }) : say('${opener}', { url: location.origin + '/window' }))
    say('appIsAlive', {})
    onmessage = ({ data }) => (document.querySelector('output').value = JSON.parse(data).res.message)
  </script>`
  const page = await hoverApplication(program, 200)
  const name = page.frameLocator('#askiframe').getByLabel('Name')
  await name.click()
  await name.fill('Ana')
  await page.mouse.move(900, 700)
  await name.press('Enter')
  await page.frameLocator(':is([id^=tpaModal-], [id^=tpaPopup-]) iframe').getByLabel('Name').press('Enter')
  await page.frameLocator('#askiframe').getByText('Yes').waitFor()
  expect(await name.inputValue()).toBe('Ana')
  await page.mouse.click(900, 700)
  await page.locator('#ask').waitFor({ state: 'detached' })
})

test('a background picture grows as slowly as its design says', async () => {
  const site = siteOf([hoverBox('box', background('ink', 'jug.jpg'), [100, 60, 400, 300], [0, 0, 320, 300], [], [])])
  const { structure, data } = site.pages['home']!
  const designs = data['design_data']!
  const usual = { ...designs['box-design']!, dataChangeBehaviors: [{ name: 'Scale', params: { duration: 100 } }] }
  const picture = designs[(usual as unknown as { background: string }).background.slice(1)]
  Object.assign(designs, {
    'box-design': usual,
    large: { ...picture, id: 'large', media: { scale: 1.5 } },
    hovered: { ...usual, id: 'hovered', background: '#large' },
  })
  structure.components![0]!.modes!.overrides = [{ modeIds: ['box-hover'], designQuery: 'hovered' }]
  const host = await serve({ site })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.ModesTransitionGroup' })
  await page.hover('#box')
  const seconds = `document.getElementById('boxbackdropmedia').getAnimations()[0]?.effect.getTiming().duration / 1000`
  await expect.poll(() => page.evaluate(seconds)).toBe(100)
})

test('site code hears of the pointer that comes and leaves', async () => {
  const told = { ...text(words('bodyM', 'Nobody'), [520, 60, 200, 40], [0, 310, 200, 40]), id: 'told' }
  const host = await serve({ site: siteOf({ home: [], order: [box, told] }) })
  const page = await openPage()
  const body = `
    const told = []
    for (const name of ['mouseenter', 'mouseleave'])
      find('box').on(name, ({ type }) => find('told').text = told.push(type) && told.join())`
  await page.route('**/pages/order.js', route => route.fulfill({ body, contentType: 'text/javascript' }))
  await page.goto(`${host.address}/order`)
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.ModesTransitionGroup')
  await page.hover('#box')
  await page.locator('#hovered').waitFor()
  await page.mouse.move(0, 0)
  await expect.poll(() => page.locator('#told').innerText()).toBe('mouseenter,mouseleave')
})
