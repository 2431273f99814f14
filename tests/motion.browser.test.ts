// Checks animations, and that they never leave anything hidden.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../dev-host'
import { type Part, page as pageOf } from '../dev-host/site/document'
import { siteOf } from '../dev-host/site/example'
import { home } from '../dev-host/site/home'
import { container, linkBar, pageLink, text } from '../dev-host/site/parts'
import { pots, potsPage } from '../dev-host/site/pots'
import type { FeskInstance } from '../src/view-model'
import { hold, openLive, openPage, serve, shared } from './browser'

declare const feskInstance: FeskInstance

const threeCards = [0, 1, 2].map(index => ({
  ...container('card', [index * 336, 1500, 308, 382], undefined, [text('<p>A card</p>', [24, 272, 260, 34])]),
  entrance: { name: 'FloatIn', duration: 0.8, delay: index * 0.12, params: { direction: 'bottom' } },
}))

let host: Host
beforeAll(async () => void (host = await startHost({ site: siteOf({ home: threeCards, pots: potsPage }) })))
afterAll(() => host.close())

/** For each card: whether an animation runs, and its opacity. */
const cards = `Array.from(document.querySelectorAll(".card"), card => {
  const { maskImage, opacity } = getComputedStyle(card)
  return [card.getAnimations().length > 0, maskImage === 'none' ? opacity : 0].join()
})`

/** Older browsers refuse an animation with an ease that they don't know. */
function forgetLinear(): void {
  const { animate } = Element.prototype
  const { supports } = CSS
  CSS.supports = (...asked: string[]) => !asked.join().includes(',linear(') && supports(...(asked as [string]))
  Element.prototype.animate = function (frames, timing) {
    if (JSON.stringify(frames).includes('"linear(')) throw new TypeError('Unknown ease')
    return animate.call(this, frames, timing)
  }
}

test.each([
  ['newer', () => {}],
  ['older', forgetLinear],
])('in %s browsers cards come in when the visitor gets there, once', async (_, prepare) => {
  const page = await openPage()
  await page.addInitScript(prepare)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.AnimationAspect')
  await expect.poll(() => page.evaluate(cards)).toEqual(['true,0', 'true,0', 'true,0'])
  await page.evaluate(() => scrollTo(0, 1400))
  await expect.poll(() => page.evaluate(cards)).toEqual(['false,1', 'false,1', 'false,1'])
  await page.evaluate(() => scrollTo(0, 0))
  await page.evaluate(() => scrollTo(0, 1400))
  expect(await page.evaluate(cards)).toEqual(['false,1', 'false,1', 'false,1'])
})

test('what stands in the window comes in as well, on the next page too, but not when somebody shows it', async () => {
  const enters = (id: string, x = 20, name = 'FadeIn'): Part => ({
    ...text(`<p>${id}</p>`, [x, 40, 300, 40]),
    id,
    entrance: { name, duration: 100 },
  })
  const first = pageOf(home, [enters('first'), enters('cut', -440), enters('flying', 680, 'FlyIn')])
  const own = await serve({ site: siteOf({ home: first, pots: [enters('second')] }) })
  const page = await openPage()
  await page.goto(own.address)
  const isComingIn = `id => document.getElementById(id)?.getAnimations().some(
    ({ effect }) => effect.getTiming().duration === 100000
  )`
  await page.waitForFunction(`(${isComingIn})('first')`)
  // The window never shows more than the edge of this one.
  await page.waitForFunction(`(${isComingIn})('cut')`)
  // A component that comes from the right doesn't make the page wider.
  await page.waitForFunction(`(${isComingIn})('flying')`)
  expect(await page.evaluate('document.documentElement.scrollWidth - innerWidth')).toBe(0)
  // In a window that is narrower than the site, a fixed header would move with it.
  const narrow = await openPage({ viewport: { width: 820, height: 700 } })
  await narrow.goto(own.address)
  await narrow.waitForFunction(`(${isComingIn})('flying')`)
  expect(await narrow.evaluate('document.documentElement.scrollWidth')).toBe(980)
  await page.evaluate(() => feskInstance.$call('navigateTo', { pageId: 'pots' }))
  await page.waitForFunction(`(${isComingIn})('second')`)
  for (const isHidden of [true, false]) {
    await page.evaluate(look => feskInstance.pushRuntimeEvent('component_properties', 'second', look), { isHidden })
    const visibility = isHidden ? 'hidden' : 'visible'
    await page.waitForFunction(`getComputedStyle(document.getElementById('second')).visibility === '${visibility}'`)
  }
  // After two frames the browser has reported what is in view.
  await page.evaluate('new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))')
  expect(await page.evaluate(`(${isComingIn})('second')`)).toBe(false)
})

test('what the server drew comes in when the visitor gets there, also before there is a viewer, and once', async () => {
  const title = { ...text('<p>Welcome</p>', [20, 1400, 300, 40]), id: 'title' }
  const site = siteOf([{ ...title, entrance: { name: 'FadeIn', duration: 0.1 } }])
  const own = await serve({ site, rendersPages: true })
  const page = await openPage()
  const sendViewer = await hold(page, /-viewer\.js/)
  await page.addInitScript(() => {
    const { animate } = Element.prototype
    const fades: string[] = Object.assign(window, { fades: [] }).fades
    Element.prototype.animate = function (frames, timing) {
      if ('opacity' in [frames].flat()[0]!) fades.push(`${this.id}, live: ${'feskInstance' in window}`)
      return animate.call(this, frames, timing)
    }
  })
  await page.goto(own.address, { waitUntil: 'commit' })
  // Until then, only the style sheet hides it.
  await page.waitForFunction(
    'document.getElementById("title")?.getAnimations().some(one => !(one instanceof CSSAnimation))',
  )
  await page.evaluate(() => scrollTo(0, 1200))
  const look = `getComputedStyle(document.getElementById('title')).opacity + fades`
  await expect.poll(() => page.evaluate(look)).toBe('1title, live: false')
  sendViewer()
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.AnimationAspect')
  await page.waitForFunction('!document.querySelector("[data-enters]")')
  expect(await page.evaluate(look)).toBe('1title, live: false')
})

test('what is moving in when the viewer comes goes on, also if its own code comes later', async () => {
  const icons = linkBar(32, 12, [['jug.jpg', 'Pots', pageLink('home')]], [20, 40, 32, 32], [20, 40, 32, 32])
  const own = await serve({
    site: siteOf([{ ...icons, id: 'icons', entrance: { name: 'FadeIn', duration: 100 } }]),
    rendersPages: true,
  })
  const page = await openPage()
  const sendViewer = await hold(page, /-viewer\.js/)
  const sendIcons = await hold(page, /-linkBar\.js/)
  await page.goto(own.address, { waitUntil: 'commit' })
  await page.waitForFunction(() => {
    const all = document.getElementById('icons')?.getAnimations() ?? []
    return Object.assign(window, { first: all.find(({ effect }) => effect!.getTiming().duration === 100_000) }).first
  })
  sendViewer()
  await page.waitForFunction('window.feskInstance?.$model.AnimationAspect.areEntrancesSet')
  sendIcons()
  await page.waitForFunction('feskInstance.$model.ComponentsRenderAspect.compRefs.icons')
  expect(await page.evaluate('first.playState')).toBe('running')
  // Or it would be hidden again, each time that site code shows it.
  expect(await page.locator('[data-enters]').count()).toBe(0)
})

test('a menu that comes in turned has the room for its entries that the server gave them', async () => {
  const menu: Part = {
    id: 'menu',
    style: 'menu',
    box: [20, 40, 460, 36],
    mobile: undefined,
    data: { type: 'CustomMenuDataRef', menuRef: '#CUSTOM_MAIN_MENU' },
    properties: { type: 'HorizontalMenuProperties', alignButtons: 'left', moreButtonLabel: 'More' },
    entrance: { name: 'SpinIn', duration: 100 },
  }
  const title = { ...text('<p>Welcome</p>', [20, 140, 300, 40]), id: 'title' }
  const site = siteOf([menu, { ...title, entrance: { name: 'FadeIn', duration: 100 } }])
  const own = await serve({ site, rendersPages: true })
  const page = await openPage()
  const sendViewer = await hold(page, /-viewer\.js/)
  await page.goto(own.address, { waitUntil: 'commit' })
  await page.waitForFunction(`document.getElementById('title')?.getAnimations().some(({ effect }) =>
    effect.getTiming().duration === 100_000)`)
  await page.evaluate('document.fonts.ready.then(() => {})')
  const widths = () =>
    page.locator('#menu li').evaluateAll(entries => entries.map(entry => (entry as HTMLElement).offsetWidth))
  const before = await widths()
  sendViewer()
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.LayoutAspect.layoutCounter > 0')
  expect(await widths()).toEqual(before)
})

test.each([
  ['who wants less motion gets none', { reducedMotion: 'reduce' as const }, false],
  ['a browser that can’t animate shows everything', {}, true],
])('%s', async (_, options, isOld) => {
  const page = await openPage(options)
  if (isOld) await page.addInitScript(() => delete (Element.prototype as { animate?: unknown }).animate)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  await expect.poll(() => page.evaluate(cards)).toEqual(['false,1', 'false,1', 'false,1'])
})

test('a part that site code fades out, hides and shows is visible again', async () => {
  const own = await serve({ site: siteOf([{ ...text('<p>Here</p>', [20, 40, 300, 40]), id: 'part' }]) })
  const page = await openLive(own.address)
  await page.evaluate(() =>
    feskInstance.registerBehaviorToExecute('fade', {
      type: 'animation',
      name: 'FadeOut',
      targetId: 'part',
      params: { duration: 0.1, clear: false },
    }),
  )
  const look = () =>
    page.evaluate(() => {
      const { opacity, visibility } = getComputedStyle(document.getElementById('part')!)
      return `${opacity} ${visibility}`
    })
  await expect.poll(look).toBe('0 hidden')
  for (const isHidden of [true, false]) {
    await page.evaluate(look => feskInstance.pushRuntimeEvent('component_properties', 'part', look), { isHidden })
    await expect.poll(look).toBe(isHidden ? '1 hidden' : '1 visible')
  }
})

test('what flies in when it is seen does so once', async () => {
  const steers = {
    when: 'viewportEnter',
    type: 'animation' as const,
    targetId: 'bird',
    name: 'FlyIn',
    params: { duration: 0.2 },
  }
  const own = await serve({ site: siteOf([{ ...text('<p>Here I am</p>', [20, 2000, 300, 40]), id: 'bird', steers }]) })
  const page = await openLive(own.address, { until: 'feskInstance.$model.parts.ViewportAspect' })
  await page.evaluate(() => {
    const bird = document.getElementById('bird')!
    const flights = { begun: 0, isOver: () => !bird.getAnimations().length }
    bird.animate = (...movement) => {
      flights.begun += 'opacity' in [movement[0]!].flat()[0]! ? 1 : 0
      return Element.prototype.animate.apply(bird, movement)
    }
    Object.assign(window, { flights })
    scrollTo(0, 1700)
  })
  // The animation starts outside the window. This must not count as leaving the view, which would start it again.
  await expect.poll(() => page.evaluate('[flights.begun, flights.isOver()].join()')).toBe('1,true')
})

/** For tests that put back what they change. */
const openPots = shared(() =>
  openLive(`${host.address}/pots`, {
    until: 'feskInstance.$model.parts.ModesTransitionGroup && feskInstance.$model.parts.AnimationAspect',
  }),
)

test('a box shows something else under the pointer, and for the keyboard', async () => {
  const page = await openPots()
  const box = page.locator('#cracked')
  await box.hover()
  await expect.poll(() => box.innerText()).toMatch(/^They stand along the garden wall/)
  // Its picture comes nearer, and takes its time.
  const scale = () =>
    page.evaluate(() => {
      const picture = document.getElementById('crackedbackdropmedia')!
      return new DOMMatrix(getComputedStyle(picture).transform).a
    })
  await expect.poll(scale).toBeCloseTo(1.08)
  await page.mouse.move(0, 0)
  await expect.poll(() => box.innerText()).toBe('What becomes of those that crack?')
})

test('a background moves slower than its strip while the visitor scrolls, and stands in it on paper', async () => {
  const page = await openPots()
  const seen = () =>
    page.evaluate(() => {
      const layer = document.querySelector('quv-bg-media')!
      const [picture, strip] = [layer, layer.parentElement!].map(element => element.getBoundingClientRect())
      return {
        top: Math.round(picture!.top),
        height: picture!.height,
        strip: Math.round(strip!.top),
        stripHeight: strip!.height,
      }
    })
  const scrollStripTo = (top: number) =>
    page.evaluate(
      top => scrollBy(0, document.querySelector('quv-bg-media')!.parentElement!.getBoundingClientRect().top - top),
      top,
    )
  for (const strip of [600, 100]) {
    await scrollStripTo(strip)
    await expect.poll(seen).toEqual({ top: strip / 5, height: 800, strip, stripHeight: 440 })
  }
  await page.emulateMedia({ media: 'print' })
  await expect
    .poll(async () => {
      const { top, strip, height, stripHeight } = await seen()
      return [top - strip, height - stripHeight]
    })
    .toEqual([0, 0])
  await page.emulateMedia({ media: null })
})

test.each(['BgParallax', 'BgFake3D'])(
  'a background with %s never jumps, when it is first seen and at a new layout',
  async name => {
    const site = siteOf({ home: threeCards, pots: structuredClone(potsPage) })
    const { data } = site.pages['pots']!
    data['behaviors_data'] = JSON.parse(JSON.stringify(data['behaviors_data']).replace('BgParallax', name))
    const own = await serve({ site, rendersPages: true })
    const page = await openPage()
    await page.addInitScript(() => {
      const places: number[] = []
      Object.assign(window, { places })
      const note = (): void => {
        // While the page is still being read, the layer may be empty.
        const layer = document.querySelector('quv-bg-media')
        const top = layer?.querySelector('img')?.naturalWidth
          ? Math.round(layer.getBoundingClientRect().top)
          : undefined
        if (top !== undefined && top !== places.at(-1)) places.push(top)
        requestAnimationFrame(note)
      }
      note()
    })
    await page.goto(`${own.address}/pots#vases`)
    await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.AnimationAspect')
    await page.waitForTimeout(500)
    const before = await page.evaluate(() => {
      const { places } = window as unknown as { places: number[] }
      feskInstance.pushRuntimeEvent('component_properties', 'cracked', { isCollapsed: true })
      return places.splice(0, places.length - 1).length
    })
    await page.waitForTimeout(500)
    const after = await page.evaluate(() => (window as unknown as { places: number[] }).places.length)
    expect([before, after]).toEqual([name === 'BgParallax' ? 0 : expect.any(Number), 1])
  },
)

/** Opens the long page of a site that also has a short one. */
async function openLongPage(transition = 'crossfade'): Promise<Page> {
  const words = (id: string): Part => ({ ...text(`<p>${id}</p>`, [20, 40, 300, 40]), id })
  const site = siteOf(
    {
      home: pageOf({ ...home, height: 3000 }, [words('long')]),
      pots: pageOf({ ...pots, height: 300 }, [words('short')]),
    },
    { transition },
  )
  const own = await serve({ site })
  const page = await openLive(own.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  return page
}

test('where one page fades out before the next comes in, no white flashes up between their backgrounds', async () => {
  const page = await openLongPage('outIn')
  await page.evaluate(() => {
    const fading: string[] = []
    const { animate } = Element.prototype
    Element.prototype.animate = function (...given) {
      if (this.matches('#SITE_BACKGROUND > *'))
        fading.push((this as HTMLElement).inert ? 'the old one' : 'the next one')
      return animate.apply(this, given)
    }
    Object.assign(window, { fading })
  })
  await page.evaluate(() => feskInstance.$call('navigateTo', { pageId: 'pots' }))
  await expect.poll(() => page.evaluate('fading')).toEqual(['the old one'])
})

test('the page that leaves stays where the visitor sees it, even if the next one is too short for that place', async () => {
  const page = await openLongPage()
  const tops = await page.evaluate(async () => {
    scrollTo(0, document.documentElement.scrollHeight)
    const frame = () => new Promise(requestAnimationFrame)
    await frame()
    const old = document.getElementById('long')!
    const top = () => Math.round(old.getBoundingClientRect().top)
    const seen = [top()]
    feskInstance.$call('navigateTo', { pageId: 'pots' })
    while (old.isConnected) {
      if (document.getElementById('short')) seen.push(top())
      await frame()
    }
    return seen
  })
  expect(tops.length).toBeGreaterThan(2)
  expect(new Set(tops).size, tops.join()).toBe(1)
})

test('a page that slides out from far down leaves the window before it goes', async () => {
  const page = await openLongPage('swipeVertical')
  const isOut = await page.evaluate(async () => {
    scrollTo(0, 2000)
    const old = document.getElementById('home')!
    feskInstance.$call('navigateTo', { pageId: 'pots' })
    while (!old.getAnimations().length) await new Promise(requestAnimationFrame)
    for (const way of old.getAnimations()) {
      way.pause()
      way.currentTime = Number(way.effect!.getComputedTiming().endTime) - 1
    }
    return old.getBoundingClientRect().top > innerHeight - 5
  })
  expect(isOut).toBe(true)
})

test('the footer comes in with a short page, instead of leaping into the one that leaves', async () => {
  const page = await openLongPage()
  const opacities = await page.evaluate(async () => {
    const [old, footer] = ['long', 'SITE_FOOTER'].map(id => document.getElementById(id)!)
    const seen: number[] = []
    feskInstance.$call('navigateTo', { pageId: 'pots' })
    while (old!.isConnected) {
      await new Promise(requestAnimationFrame)
      if (footer!.getBoundingClientRect().top < innerHeight) seen.push(Number(getComputedStyle(footer!).opacity))
    }
    return seen
  })
  expect(opacities[0]).toBeLessThan(0.5)
  await expect
    .poll(() => page.evaluate(() => getComputedStyle(document.getElementById('SITE_FOOTER')!).opacity))
    .toBe('1')
})
