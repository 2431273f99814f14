import { expect, test } from 'vitest'
import type { Box } from '../../../dev-host/site/document'
import { siteOf } from '../../../dev-host/site/example'
import { home } from '../../../dev-host/site/home'
import { button, pageLink } from '../../../dev-host/site/parts'
import { openLive, openPage, serve } from '../../../tests/browser'
import type { HtmlEmbed } from '../../page/records'

/** What the service's style sheet does on responsive sites. */
const sheet = `<style>
  #masterPage { height: 6000px }
  #SITE_HEADER { position: sticky !important; top: 0; height: 92px }
  ${[300, 900, 4000].map(y => `#at-${y} { position: absolute; top: ${y}px; width: 200px; height: 40px }`).join('\n')}
</style>`

const embed = (position: HtmlEmbed['position'], html: string): HtmlEmbed => ({
  ...{ id: position, position, embedType: 'custom', loadOnce: true },
  content: { html },
})

async function serveLinks(rendersPages: boolean, isResponsive = false, code = '', height = '92px'): Promise<string> {
  const linkAt = (y: number) => {
    const box: Box = [20, y, 200, 40]
    return { ...button(`at ${y}`, pageLink(home.id), box, box), id: `at-${y}` }
  }
  const site = siteOf([300, 900, 4000].map(linkAt))
  const header = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  header.layout = { ...header.layout!, fixedPosition: true }
  if (isResponsive) {
    const rendererModel = { siteMetaData: { isResponsive } }
    site.records = { rendererModel, publicModel: { htmlEmbeds: [embed('head', sheet.replace('92px', height))] } }
  }
  if (code) site.records = { publicModel: { htmlEmbeds: [embed('bodyEnd', code)] } }
  const host = await serve({ site, rendersPages })
  return host.address
}

test.each([
  ['a fixed header', false],
  ['the header that stays on a responsive site', true],
])('%s covers neither the place that an address names nor what the keyboard reaches', async (_, isResponsive) => {
  const page = await openLive(`${await serveLinks(false, isResponsive)}/#at-900`)
  const topOf = (id: string) => page.evaluate(id => document.getElementById(id)!.getBoundingClientRect().top, id)
  await expect.poll(() => topOf('at-900')).toBe(92)

  // Who has scrolled up again stays there after a reload.
  await page.evaluate(() => scrollTo(0, 0))
  await page.waitForFunction('history.state?.latestScrollY === 0')
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.evaluate(() => scrollY)).toBe(0)

  // The link is behind the header now. After a reload, too, the keyboard brings it out.
  await page.evaluate(() => scrollTo(0, 380))
  await page.evaluate(() => document.querySelector<HTMLElement>('#at-900 a')!.focus({ preventScroll: true }))
  await page.keyboard.press('Shift+Tab')
  await page.locator('#at-300 :focus').waitFor()
  await expect.poll(() => topOf('at-300')).toBeGreaterThanOrEqual(92)

  // The way through the header's own links leaves the page where it is.
  await page.evaluate(() => {
    document.getElementById('SITE_HEADER')!.insertAdjacentHTML('beforeend', '<a href="#1">One</a><a href="#2">Two</a>')
    scrollTo(0, 1000)
    document.querySelector<HTMLElement>('[href="#1"]')!.focus({ preventScroll: true })
  })
  await page.keyboard.press('Tab')
  await page.locator('[href="#2"]:focus').waitFor()
  await page.waitForTimeout(300)
  expect(await page.evaluate(() => scrollY)).toBe(1000)

  // So does what somebody writes in a field there.
  await page.evaluate(() => {
    document.getElementById('SITE_HEADER')!.insertAdjacentHTML('beforeend', '<input id="search">')
    document.getElementById('search')!.focus({ preventScroll: true })
  })
  await page.keyboard.type('a tall jug')
  await page.waitForTimeout(300)
  expect(await page.evaluate(() => scrollY)).toBe(1000)
  await page.evaluate(() => document.getElementById('search')!.remove())

  // Nor does it hide the entries of a list that scrolls inside the header, or the links in a page's own header.
  await page.evaluate(() => {
    const entries = ['a', 'b', 'c', 'd'].map(id => `<a href="#" id="${id}" style="display:block;height:60px">${id}</a>`)
    const list = `<div id="list" style="position:fixed;top:92px;height:120px;overflow:auto">${entries.join('')}</div>`
    document.getElementById('SITE_HEADER')!.insertAdjacentHTML('beforeend', list)
    document.getElementById('list')!.scrollTop = 120
    document.getElementById('c')!.focus({ preventScroll: true })
  })
  await page.keyboard.press('Shift+Tab')
  await page.locator('#b:focus').waitFor()
  await expect.poll(() => topOf('b')).toBeGreaterThanOrEqual(92)
  await page.evaluate(() => {
    const header = '<header><a href="#" id="own">Own</a></header>'
    document.getElementById('at-300')!.insertAdjacentHTML('beforeend', header)
    scrollTo(0, 380)
    document.querySelector<HTMLElement>('#at-900 a')!.focus({ preventScroll: true })
  })
  await page.keyboard.press('Shift+Tab')
  await page.locator('#own:focus').waitFor()
  await expect.poll(() => topOf('own')).toBeGreaterThanOrEqual(92)

  // On responsive sites, the header that stays may be a part of the page.
  await page.evaluate(() => {
    const links = '<a href="#" id="first">First</a><a href="#" id="second">Second</a>'
    const header = `<header id="pageHeader" style="position:sticky;top:0;height:92px">${links}</header>`
    const site = document.getElementById('PAGES_CONTAINER')!
    site.style.height = '5000px'
    site.insertAdjacentHTML('afterbegin', header)
    scrollTo(0, 1000)
    document.getElementById('first')!.focus({ preventScroll: true })
  })
  await page.keyboard.press('Tab')
  await page.locator('#second:focus').waitFor()
  await page.waitForTimeout(300)
  expect(await page.evaluate(() => scrollY)).toBe(1000)
})

test('who turns the page by the keyboard in a low window misses no line behind a fixed header', async () => {
  const page = await openPage()
  await page.setViewportSize({ width: 980, height: 400 })
  await page.goto(await serveLinks(true))
  await page.waitForFunction('window.APP_LOADED')
  const turn = async (key: string) => {
    const before = await page.evaluate(() => scrollY)
    const after = page.evaluate(
      () => new Promise<number>(resolve => addEventListener('scrollend', () => resolve(scrollY), { once: true })),
    )
    await page.keyboard.press(key)
    return (await after) - before
  }
  for (const key of ['PageDown', 'Space']) {
    const distance = await turn(key)
    expect(distance).toBeGreaterThan(200)
    expect(distance).toBeLessThanOrEqual(400 - 92)
  }
  // One with a menu at the side may be as high as the window, and covers no lines.
  await page.locator('#SITE_HEADER').evaluate(header => void (header.style.height = '380px'))
  expect(await turn('PageDown')).toBeGreaterThan(200)
})

test.each([
  ['who has scrolled up before the code arrives stays at the top', -2000, 992],
  ['who has read on before the code arrives stays there', 92, 0],
  ['a place that has moved by a line before the code arrives is below the header', 26, 92],
  ['in a grid, a place is below the header before the code arrives', 0, 92, '?layoutMechanism=mesh'],
])('%s', async (_, distance, top, query = '') => {
  const page = await openPage()
  let send = (): void => {}
  const isUp = new Promise<void>(resolve => void (send = resolve))
  await page.route(/-answers\.js/, route => isUp.then(() => route.continue()))
  await page.goto(`${await serveLinks(true)}/${query}#at-900`, { waitUntil: 'commit' })
  const topNow = () => page.evaluate(() => document.getElementById('at-900')!.getBoundingClientRect().top)
  await page.waitForFunction('scrollY > 800')
  expect(await topNow()).toBe(92)
  await page.evaluate(distance => scrollBy(0, distance), distance)
  send()
  await page.waitForFunction('window.APP_LOADED')
  expect(await topNow()).toBe(top)
})

test('on a responsive site, a place is below the header that stays before any code has come', async () => {
  const page = await openPage()
  await page.route(/\.js$/, () => {})
  const address = await serveLinks(true, true)
  await page.goto(`${address}/#at-900`, { waitUntil: 'commit' })
  const top = () => page.evaluate(() => document.getElementById('at-900')?.getBoundingClientRect().top)
  await expect.poll(top).toBe(92)
  // The same goes for who taps a link to a place before. A menu at the side covers no place.
  for (const [site, room] of [[address, 92] as const, [await serveLinks(true, true, '', '700px'), 0] as const]) {
    await page.goto(site, { waitUntil: 'commit' })
    await page.waitForSelector('#at-900')
    await page.evaluate(() => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve))))
    await page.evaluate(() => void (location.hash = 'at-900'))
    await expect.poll(top).toBe(room)
  }
})

test('on a landing page, which has no header, the window begins with the place that an address names', async () => {
  const page = await openLive(`${await serveLinks(true)}/?forceLandingPage=true#at-900`)
  expect(await page.evaluate(() => document.getElementById('at-900')!.getBoundingClientRect().top)).toBe(0)
})

test('a place that an address names is below the header, and doesn’t wait for a slow script of the owner', async () => {
  const page = await openPage()
  let answer = (): void => {}
  const asked = new Promise<void>(resolve => void (answer = resolve))
  await page.route('**/slow.js', async route => {
    await asked
    await route.fulfill({ contentType: 'text/javascript', body: '' })
  })
  const address = await serveLinks(true, false, '<script src="/slow.js"></script>')
  await page.goto(`${address}/#at-900`, { waitUntil: 'commit' })
  await page.waitForFunction('window.APP_LOADED')
  const top = () => page.evaluate(() => document.getElementById('at-900')!.getBoundingClientRect().top)
  await expect.poll(top).toBe(92)
  expect(await page.evaluate('document.readyState')).toBe('loading')
  answer()
  await page.waitForLoadState()
  await page.waitForTimeout(300)
  expect(await top()).toBe(92)
})
