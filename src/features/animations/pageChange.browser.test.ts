import type { Page } from 'playwright-core'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { type Part, page as pageDocument } from '../../../dev-host/site/document'
import { exampleSite, siteOf } from '../../../dev-host/site/example'
import {
  background,
  button,
  columnsStrip,
  container,
  drawing,
  image,
  pageLink,
  strip,
} from '../../../dev-host/site/parts'
import { pots } from '../../../dev-host/site/pots'
import { hold, openLive, serve } from '../../../tests/browser'

const colorAt = async (page: Page, place: { x: number; y: number }): Promise<number[]> => {
  const picture = await page.screenshot({ clip: { ...place, width: 1, height: 1 } })
  return [...(await sharp(picture).removeAlpha().raw().toBuffer())]
}

test.each([
  ['sideways', 'swipeHorizontal', { x: 990, y: 300 }],
  ['down, to a shorter page', 'swipeVertical', { x: 990, y: 150 }],
])('where pages move %s, the next one comes with its background', async (_, transition, place) => {
  const short = { ...pots, height: 400, mobileHeight: 400 }
  const site = siteOf(
    { home: [button('Pots', pageLink('pots'), [0, 1200, 160, 48])], pots: pageDocument(short, []) },
    { transition },
  )
  for (const item of Object.values(site.pages['masterPage']!.data['document_data']!)) delete item['mediaRef']
  const host = await serve({ site })
  const page = await openLive(host.address, { isPainted: true, viewport: { width: 1000, height: 600 } })
  await page.evaluate(() => {
    scrollTo(0, 1000)
    // The transition ends by a timer. Without it, the page can be looked at halfway.
    const { setTimeout } = window
    Object.assign(window, { setTimeout: (act: () => void, time = 0) => (time > 500 ? 0 : setTimeout(act, time)) })
  })
  await page.getByText('Pots').click()
  await page.waitForFunction(() => {
    const moves = document.getElementById('SITE_BACKGROUNDcurrent')!.getAnimations()
    for (const move of document.getAnimations()) {
      move.pause()
      move.currentTime = Number(move.effect!.getComputedTiming().endTime) * 0.6
    }
    return moves.length
  })
  const seen = await colorAt(page, place)
  const color = await page.locator('#SITE_BACKGROUNDcurrent').evaluate(part => getComputedStyle(part).backgroundColor)
  expect(color).toContain(seen.join(', '))
})

/** A host of two long pages that lead to each other. */
async function hostLongPages(isResponsive: boolean, transition: string, atHome: Part[] = []) {
  const contents = {
    home: [button('Pots', pageLink('pots'), [0, 1900, 160, 48]), ...atHome],
    pots: [button('Home', pageLink('home'), [0, 1900, 160, 48])],
  }
  const html = '<style>:is(#home, #pots) { height: 2000px }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  const records = { rendererModel: { siteMetaData: { isResponsive } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site: { ...siteOf(contents, { transition }), records } })
  return host
}

test.each([
  ['of usual sites', false],
  ['of responsive sites', true],
])('long pages %s that move down don’t lie over each other', async (_, isResponsive) => {
  const host = await hostLongPages(isResponsive, 'swipeVertical')
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  const [end, start] = await page.evaluate(async () => {
    const old = document.getElementById('home')!
    scrollTo(0, 1000)
    window.feskInstance!.$call('navigateTo', { pageId: 'pots' })
    while (!old.getAnimations().length) await new Promise(requestAnimationFrame)
    for (const way of document.getAnimations()) {
      way.pause()
      way.currentTime = 0
    }
    return [document.getElementById('pots')!.getBoundingClientRect().bottom, old.getBoundingClientRect().top]
  })
  expect(Math.floor(end!)).toBeLessThanOrEqual(start!)
})

test.each([
  ['as high as before', 0, 2000],
  ['shorter, as its questions are closed again', 1200, 1500],
])('on responsive sites, the page that one leaves by Back fades where it was seen: the other is %s', async (...row) => {
  const [, place, height] = row
  // It measures itself while both pages are there.
  const gallery = {
    style: 'gridGallery' as const,
    box: [0, 0, 300, 200] as const,
    mobile: undefined,
    data: { type: 'ImageList', items: [image('bay.jpg', 'The bay')] },
    properties: { type: 'GalleryProperties', numCols: 1, maxRows: 1, margin: 0 },
  }
  const host = await hostLongPages(true, 'crossfade', [gallery])
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  await page.evaluate(place => {
    scrollTo(0, place)
    window.feskInstance!.$call('navigateTo', { pageId: 'pots' })
  }, place)
  await page.waitForURL('**/pots')
  await page.locator('#home').waitFor({ state: 'hidden' })
  await page.addStyleTag({ content: `#home#home { height: ${height}px }` })
  const top = await page.evaluate(async () => {
    const old = document.getElementById('pots')!
    scrollTo(0, 400)
    history.back()
    while (!old.getAnimations().length) await new Promise(requestAnimationFrame)
    return old.getBoundingClientRect().top
  })
  expect(top).toBe(-400)
})

test('with grids, too, the page that leaves keeps its size', async () => {
  const short = pageDocument({ ...pots, height: 400, mobileHeight: 400 }, [])
  const host = await serve({ site: siteOf({ home: [], pots: short }) })
  const until = 'feskInstance.$model.parts.AnimationAspect'
  const page = await openLive(`${host.address}/?layoutMechanism=mesh`, { until })
  const size = await page.evaluate(async () => {
    const old = document.getElementById('home')!
    window.feskInstance!.$call('navigateTo', { pageId: 'pots' })
    while (!old.getAnimations().length) await new Promise(requestAnimationFrame)
    return [old.offsetWidth, old.offsetHeight]
  })
  expect(size).toEqual([1280, 3000])
})

test('who swipes back has seen the page come, so that comes without a transition', async () => {
  const host = await hostLongPages(false, 'crossfade')
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  await page.evaluate(() => window.feskInstance!.$call('navigateTo', { pageId: 'pots' }))
  await page.locator('#home').waitFor({ state: 'hidden' })
  const movements = await page.evaluate(async () => {
    Object.defineProperty(PopStateEvent.prototype, 'hasUAVisualTransition', { value: true })
    const old = document.getElementById('pots')!
    let count = 0
    history.back()
    while (old.getClientRects().length) {
      count += old.getAnimations().length
      await new Promise(requestAnimationFrame)
    }
    return count
  })
  expect(movements).toBe(0)
})

test('where pages move, what is pinned to the window leaves from its place, and comes to it', async () => {
  const pin = (id: string, label: string, link: string) => ({
    ...button(label, pageLink(link), [0, 0, 160, 48]),
    id,
    isFixed: true,
    docked: { right: { px: 20 }, vCenter: { px: 0 } },
  })
  const edges = { left: { px: 20 }, top: { px: 100 }, bottom: { px: 100 } }
  const contents = {
    home: [pin('leaving', 'Pots', 'pots')],
    pots: [
      // Its own movement begins during the transition, and outlasts it.
      { ...pin('coming', 'Home', 'home'), entrance: { name: 'SlideIn', duration: 3, params: { direction: 'left' } } },
      { ...container('card', [0, 0, 60, 48], undefined, []), id: 'column', isFixed: true, docked: edges },
    ],
  }
  const host = await serve({ site: siteOf(contents, { transition: 'swipeHorizontal' }) })
  const page = await openLive(host.address, { viewport: { width: 1000, height: 600 } })
  await page.evaluate(() => scrollTo(0, 1000))
  await page.getByText('Pots').click()
  const boxes = await page.waitForFunction(() => {
    if (!document.getElementById('pots')?.getAnimations().length) return false
    const boxes = ['leaving', 'coming', 'column'].map(id => document.getElementById(id)!.getBoundingClientRect())
    return boxes.map(({ top, height }) => [top, height])
  })
  expect(await boxes.jsonValue()).toEqual([
    [276, 48],
    [276, 48],
    [100, 400],
  ])
  await page.waitForFunction(() => !document.getElementById('pots')!.getAnimations().length)
  expect(await page.locator('#coming').evaluate(part => part.getBoundingClientRect().top)).toBe(276)
})

test('where pages move, a strip that scrolls slower asks for its picture in the right size at once', async () => {
  const slower: Part = {
    ...columnsStrip([0, 200], 0, { ...background('ink', 'kiln.jpg'), scrollType: 'scroll' }, []),
    entrance: { action: 'bgScrub', name: 'BgParallax', duration: 1 },
  }
  const contents = { home: [button('Pots', pageLink('pots'), [0, 0, 160, 48])], pots: [slower] }
  const host = await serve({ site: siteOf(contents, { transition: 'swipeHorizontal' }) })
  const page = await openLive(host.address, { viewport: { width: 1000, height: 600 } })
  await page.getByText('Pots').click()
  await expect.poll(() => host.received('kiln.jpg').length).toBeGreaterThan(0)
  expect(host.received('kiln.jpg')[0]!.path).toContain('w_1000,h_600,')
})

test('after a page whose background scrolls along, one that scrolls slower covers the window to the end', async () => {
  const site = siteOf({
    home: [button('Pots', pageLink('pots'), [0, 0, 160, 48])],
    pots: pageDocument({ ...pots, height: 2000 }, []),
  })
  const items = site.pages['masterPage']!.data['document_data'] as Record<string, Record<string, any>>
  const picture = Object.values(items).find(({ type }) => type === 'Image')
  const change = (id: string, scrollType: string, mediaSizing: string): void => {
    const { desktop } = items[id]!['pageBackgrounds']
    desktop.mediaSizing = mediaSizing
    Object.assign(items[desktop.ref.slice(1)]!, { scrollType, mediaRef: `#${picture!['id']}` })
  }
  change('home', 'scroll', '')
  change('pots', 'parallax', 'viewport')
  const host = await serve({ site })
  const page = await openLive(host.address, { viewport: { width: 1000, height: 600 } })
  await page.getByText('Pots').click()
  await page.waitForFunction(() => document.getElementById('pots') && !document.querySelector('[inert]'))
  await page.evaluate(() => scrollTo(0, document.documentElement.scrollHeight))
  const image = page.locator('#SITE_BACKGROUNDcurrentImage')
  await expect.poll(() => image.evaluate(part => Math.round(part.getBoundingClientRect().bottom))).toBe(600)
})

test('where a short page fades in, the lower part of a long one fades out in its place', async () => {
  const short = { ...pots, height: 200, mobileHeight: 200 }
  const site = siteOf({
    home: [button('Pots', pageLink('pots'), [0, 20, 160, 48]), strip('seaStrip', [300, 300], [300, 300], [])],
    pots: pageDocument(short, []),
  })
  const host = await serve({ site })
  const page = await openLive(host.address, { isPainted: true, viewport: { width: 1000, height: 600 } })
  const below = { x: 500, y: 500 }
  const before = await colorAt(page, below)
  await page.evaluate(() => {
    const { setTimeout } = window
    Object.assign(window, { setTimeout: (act: () => void, time = 0) => (time > 300 ? 0 : setTimeout(act, time)) })
  })
  await page.getByText('Pots').click()
  await page.waitForFunction(() => {
    for (const move of document.getAnimations()) {
      move.pause()
      move.currentTime = 0
    }
    return document.getElementById('home')?.getAnimations().length
  })
  expect(await colorAt(page, below)).toEqual(before)
})

test.each([
  ['', ['workshop']],
  [' from a popup that waits, too,', ['ask', 'workshop']],
])('who goes on%s while pages change, to one that waits, sees only the page that he leaves', async (_, way) => {
  const late = [drawing('jug.svg', '', [], [0, 0, 90, 90], [0, 0, 90, 90])]
  const host = await serve({ site: siteOf({ home: [], pots: [], workshop: late, ask: late }) })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  await hold(page, '**/jug.svg')
  await page.evaluate(() => {
    // The transition ends by a timer.
    const { setTimeout } = window
    Object.assign(window, { setTimeout: (act: () => void, time = 0) => (time > 300 ? 0 : setTimeout(act, time)) })
  })
  const go = (pageId: string) => page.evaluate(`feskInstance.$call('navigateTo', { pageId: '${pageId}' })`)
  await go('pots')
  await page.waitForFunction(() => document.getElementById('pots')?.getAnimations().length)
  for (const id of way) {
    await go(id)
    const isAsked = `Object.values(feskInstance.$model.navigationInfos).some(info => info?.pageId === '${id}')`
    await page.waitForFunction(`${isAsked} && !feskInstance.dataRequirementsState`)
  }
  expect([await page.locator('#home').isVisible(), await page.locator('#pots').isVisible()]).toEqual([false, true])
})

test('who goes back to a page that is just leaving, and waits for its code, sees only the other one until then', async () => {
  const example = exampleSite()
  const { pages } = siteOf({ home: [], pots: [], order: example.pages['order']! })
  const host = await serve({ site: { ...example, pages } })
  const page = await openLive(`${host.address}/order`, { until: 'feskInstance.$model.parts.AnimationAspect' })
  const letCome = await hold(page, '**/pages/order.js')
  await page.evaluate("feskInstance.$call('navigateTo', { pageId: 'pots' })")
  await page.waitForFunction(() => document.getElementById('pots')?.getAnimations().length)
  await page.evaluate('history.back()')
  await page.waitForFunction(`feskInstance.$model.navigationInfos.primaryPage.pageId === 'order'`)
  const seen = () => Promise.all(['order', 'pots'].map(id => page.locator(`#${id}`).isVisible()))
  expect(await seen()).toEqual([false, true])
  letCome()
  await expect.poll(seen).toEqual([true, false])
})

test('who goes on quickly among a router’s pages sees the last one until the next is ready', async () => {
  const example = exampleSite()
  Object.assign(example.records!.rendererModel!.routers!.configMap!['members']!, {
    pages: { ana: 'order', ben: 'order' },
  })
  const host = await serve({ site: example })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  const go = (name: string) =>
    page.evaluate(`feskInstance.$call('navigateTo', { href: '${host.address}/members/${name}' })`)
  await go('ana')
  await page.getByText('€ 26').waitFor()
  await page.waitForFunction('!feskInstance.$model.NavigationBaseAspect.isduringTransition')
  await hold(page, '**/pages/order.js')
  for (const name of ['ben', 'ana']) {
    await go(name)
    await page.waitForFunction(`feskInstance.$model.navigationInfos.primaryPage.innerRoute === '${name}'`)
  }
  expect(await page.locator('#order').isVisible()).toBe(true)
})
