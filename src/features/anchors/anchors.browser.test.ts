import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../dev-host'
import { openLive, phone, shared } from '../../../tests/browser'
import type { FeskInstance } from '../../view-model'

declare const feskInstance: FeskInstance

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

async function visit(path: string, options: BrowserContextOptions = {}): Promise<Page> {
  const page = await openLive(host.address + path, options)
  return page
}
const sharedHome = shared((reducedMotion: 'reduce' | 'no-preference') => visit('/', { reducedMotion }))
/** The home page from its top, for tests that remove what they add. */
async function visitHome(reducedMotion: 'reduce' | 'no-preference' = 'no-preference'): Promise<Page> {
  const page = await sharedHome(reducedMotion)
  await page.evaluate(() => {
    ;(document.activeElement as HTMLElement).blur()
    scrollTo({ top: 0, behavior: 'instant' })
  })
  return page
}
const topOf = (page: Page, id: string) =>
  page.evaluate(id => Math.round(document.getElementById(id)!.getBoundingClientRect().top), id)
const focused = (page: Page) => page.evaluate(() => document.activeElement?.id)
const lit = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('#site-menu [data-state~=selected]')].map(entry => entry.textContent),
  )

test.each([
  ['glides', 'no-preference'],
  ['is there at once for who likes it calm', 'reduce'],
] as const)('a link to a place on the page %s', async (_, reducedMotion) => {
  const page = await visitHome(reducedMotion)
  await page.evaluate(() => {
    const steps: number[] = []
    addEventListener('scroll', () => steps.push(scrollY))
    Object.assign(window, { steps })
  })
  await page.click('text=Come and visit')
  await expect.poll(() => focused(page)).toBe('visit')
  expect(await topOf(page, 'visit')).toBe(0)
  const steps = (await page.evaluate('steps')) as number[]
  expect(new Set(steps).size > 1).toBe(reducedMotion === 'no-preference')
  expect(new URL(page.url()).pathname).toBe('/')
})

test('who has followed a link to a place reads on there, though its anchor comes last in the document', async () => {
  const page = await visit('/pots')
  await page.getByRole('link', { name: 'All cups' }).click()
  await expect.poll(() => page.evaluate(() => document.activeElement!.textContent)).toBe('Cups and jugs')
  await page.keyboard.press('Tab')
  expect(await page.evaluate(() => document.activeElement!.querySelector('img')?.alt)).toContain('vases')
})

test('who has pinched the page larger sees the place of the link, and the top of the next page', async () => {
  const page = await visit('/', phone)
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setPageScaleFactor', { pageScaleFactor: 2.5 })
  const follow = (text: string) => page.getByRole('link', { name: text }).first().dispatchEvent('click')
  /** How far an element's top is from that of what he sees. */
  const wayTo = (id: string) =>
    page.evaluate(
      id => Math.abs(Math.round(document.getElementById(id)!.getBoundingClientRect().top - visualViewport!.offsetTop)),
      id,
    )
  // He looks at the lower part of the window.
  await page.evaluate(() => document.getElementById('clay')!.scrollIntoView())
  expect(await page.evaluate(() => visualViewport!.offsetTop)).toBeGreaterThan(100)
  await follow('Come and visit')
  await expect.poll(() => wayTo('visit')).toBe(0)
  await follow('How we work')
  await page.waitForURL('**/workshop')
  await expect.poll(() => wayTo('SITE_CONTAINER')).toBe(0)
  await page.goBack()
  await expect.poll(() => wayTo('visit')).toBeLessThan(2)
  // The entry remembers its place a moment later.
  await page.waitForFunction(() => Math.abs(history.state.latestScrollY - visualViewport!.pageTop) < 2)
  await page.evaluate(() => void (location.hash = 'clay'))
  await expect.poll(() => wayTo('visit')).toBeGreaterThan(100)
  await page.goBack()
  await expect.poll(() => wayTo('visit')).toBeLessThan(2)
})

test('who writes in a field, or has gone on to another place, keeps the focus there', async () => {
  const page = await visitHome()
  // Older versions of Safari don't tell that the page has arrived.
  const silence = await page.evaluateHandle(() => {
    const silence = new AbortController()
    const { signal } = silence
    addEventListener('scrollend', event => event.stopImmediatePropagation(), { capture: true, signal })
    return silence
  })
  const goTo = (id: string) => page.evaluate(id => feskInstance.$call('scrollToAnchor', id), id)
  await goTo('visit')
  await page.waitForTimeout(200)
  await goTo('kinds')
  await expect.poll(() => focused(page)).toBe('kinds')

  await goTo('visit')
  await page.evaluate(() => {
    document.getElementById('SITE_FOOTER')!.insertAdjacentHTML('beforeend', '<input id="name">')
    document.getElementById('name')!.focus({ preventScroll: true })
  })
  await page.waitForTimeout(1700)
  expect(await focused(page)).toBe('name')
  await page.locator('#name').evaluate(field => field.remove())
  await silence.evaluate(silence => silence.abort())
})

test('the page stops where a place that flies in meanwhile comes to rest', async () => {
  const page = await visit('/')
  await page.evaluate(async () => {
    feskInstance.$call('scrollToAnchor', 'visit')
    const place = document.getElementById('visit')!
    await place.animate({ transform: ['translateY(-400px)', 'none'] }, 2500).finished
  })
  expect(await topOf(page, 'visit')).toBe(0)
})

test.each(['anchors', 'mesh'])(
  'the page stops at the place, however often advertisements above it grow on the way: %s',
  async mechanism => {
    const page = await visit(`/?layoutMechanism=${mechanism}`)
    await page.evaluate(() => {
      let rest = 3
      addEventListener('pageglide', () => {
        const ad = '<ins style="display: block; height: 200px"></ins>'
        if (rest-- > 0) document.getElementById('home-2')!.insertAdjacentHTML('beforeend', ad)
      })
    })
    await page.click('text=Come and visit')
    await expect.poll(() => focused(page)).toBe('visit')
    await expect.poll(() => topOf(page, 'visit')).toBeCloseTo(0)
  },
)

test('on a responsive site, a header that stays does not cover the place', async () => {
  const page = await visit('/?forceResponsive=true', { reducedMotion: 'reduce' })
  const css = '#masterPage * { position: static } #SITE_HEADER { position: sticky; top: 0; height: 72px }'
  await page.addStyleTag({ content: css.replaceAll(';', ' !important;').replaceAll(' }', ' !important }') })
  await page.evaluate(() => feskInstance.$call('scrollToAnchor', 'kinds'))
  expect(await topOf(page, 'kinds')).toBe(72)
})

test('the menu lights the part of the page that the visitor has reached', async () => {
  const page = await visitHome()
  await expect.poll(() => lit(page)).toEqual(['Home'])
  await page.evaluate(() => scrollTo(0, document.getElementById('visit')!.getBoundingClientRect().top))
  await expect.poll(() => lit(page)).toEqual(['Visit'])
  await page.evaluate(() => scrollBy(0, -5))
  await expect.poll(() => lit(page)).toEqual(['Home'])
  // The last part of the page is too short to reach the top of a high window.
  await page.setViewportSize({ width: 1280, height: 1600 })
  await page.evaluate(() => feskInstance.$call('scrollToAnchor', 'SCROLL_TO_BOTTOM'))
  await expect.poll(() => focused(page)).toBe('SCROLL_TO_BOTTOM')
  expect(await topOf(page, 'visit')).toBeGreaterThan(0)
  await expect.poll(() => lit(page)).toEqual(['Visit'])
  const atSide = page.getByRole('navigation', { name: 'On this page' }).locator('[aria-current]')
  await expect.poll(() => atSide.textContent()).toBe('Visit')
  await page.setViewportSize({ width: 1280, height: 800 })
})

test('the menu at the side leads to each place, lights the reached one, and stands out from what lies below', async () => {
  const page = await visitHome()
  const menu = page.getByRole('navigation', { name: 'On this page' })
  const state = () => menu.evaluate(menu => [menu.querySelector('[aria-current]')?.textContent, menu.dataset['behind']])
  await expect.poll(state).toEqual(['Welcome', 'bright'])
  await menu.getByRole('link', { name: 'Our clay' }).press('Enter')
  await expect.poll(state).toEqual(['Our clay', 'bright'])
  await menu.getByRole('link', { name: 'Visit' }).click()
  await expect.poll(state).toEqual(['Visit', 'dark'])
})

test('a header that stays covers no place', async () => {
  const page = await visit('/')
  await page.evaluate(() =>
    feskInstance.updateComponentProperty('SITE_HEADER', 'layout', {
      ...feskInstance.structure['SITE_HEADER']!.layout,
      fixedPosition: true,
    }),
  )
  const height = await page.evaluate(() => document.getElementById('SITE_HEADER')!.offsetHeight)
  await page.evaluate(() => feskInstance.$call('scrollToAnchor', '#visit-data'))
  await expect.poll(() => focused(page)).toBe('visit')
  expect(await topOf(page, 'visit')).toBe(height)
  await expect.poll(() => lit(page)).toEqual(['Visit'])
  // A bar that the owner's code has put above the site leaves no gap.
  await page.evaluate(() => document.body.insertAdjacentHTML('afterbegin', '<p style="height: 60px">Closed</p>'))
  await page.evaluate(() => feskInstance.$call('scrollToAnchor', 'kinds'))
  await expect.poll(() => focused(page)).toBe('kinds')
  expect(await topOf(page, 'kinds')).toBe(height)
  // If the bar stays, too, the owner has moved the header below it.
  await page.addStyleTag({ content: 'body > p { position: sticky; top: 0 } #SITE_HEADER { top: 60px !important }' })
  await page.evaluate(() => feskInstance.$call('scrollToAnchor', '#visit-data'))
  await expect.poll(() => focused(page)).toBe('visit')
  expect(await topOf(page, 'visit')).toBe(60 + height)
})

test('a page opens at the place of the link, at its top where that is gone, and "back" leads to the old place', async () => {
  const page = await visit('/')
  const card = page.getByRole('link', { name: 'Cups in a row on a shelf' })
  // The card's entrance may still be playing, so the click can scroll the page once more.
  await card.evaluate(link => link.addEventListener('click', () => Object.assign(window, { left: scrollY }), true))
  await card.click()
  await expect.poll(() => page.evaluate(() => document.activeElement!.textContent)).toBe('Cups and jugs')
  const before = await page.evaluate('left')
  expect(await topOf(page, 'cups')).toBe(0)
  await page.goBack()
  await expect.poll(() => page.evaluate(() => [location.pathname, scrollY])).toEqual(['/', before])
  await page.evaluate(() => feskInstance.$call('navigateTo', { pageId: 'pots', anchorData: 'long-gone' }))
  await expect.poll(() => page.evaluate(() => [location.pathname, scrollY])).toEqual(['/pots', 0])
})

test('another tab opens at the place of the link, and the link stays as it was', async () => {
  const page = await visitHome()
  const link = page.getByRole('link', { name: 'Cups in a row on a shelf' })
  const address = await link.getAttribute('href')
  for (const how of [{ button: 'middle' as const }, { modifiers: ['ControlOrMeta' as const] }]) {
    const opened = page.context().waitForEvent('page')
    await link.click(how)
    const tab = await opened
    await tab.waitForFunction('window.APP_LOADED')
    await expect.poll(() => topOf(tab, 'cups')).toBe(0)
    await tab.close()
  }
  // A link that is dragged to the row of tabs takes the place along.
  const read = () =>
    addEventListener('dragstart', ({ dataTransfer }) => (document.title = dataTransfer!.getData('text/uri-list')))
  await page.evaluate(read)
  await link.hover()
  await page.mouse.down()
  await page.mouse.move(600, 400, { steps: 5 })
  await page.mouse.up()
  await expect.poll(() => page.title()).toBe(`${host.address}/pots#cups`)
  expect([page.url(), await link.getAttribute('href')]).toEqual([`${host.address}/`, address])
})

test('code scrolls to a component and hears when it has arrived, also on the next page', async () => {
  const page = await visit('/')
  const scrollTo = (compId: string, pageId?: string) =>
    page.evaluate(
      ([compId, pageId]) =>
        new Promise<void>(onComplete => {
          feskInstance.$call('setCompToScrollTo', compId, { onComplete })
          if (pageId) feskInstance.$call('navigateTo', { pageId })
        }),
      [compId, pageId] as const,
    )
  await scrollTo('home-16')
  expect(await topOf(page, 'home-16')).toBe(0)
  // It also works if the anchor is already at the top.
  await scrollTo('home-16')
  await scrollTo('vases', 'pots')
  expect(await topOf(page, 'vases')).toBe(0)
})

test('what stands in a popup is scrolled to within it', async () => {
  const page = await visitHome()
  await page.evaluate(() => {
    const inner = '<div style="height:2000px"></div><p id="terms" style="height:900px">Terms</p>'
    document.body.insertAdjacentHTML(
      'beforeend',
      `<div id="POPUPS_ROOT" class="POPUPS_ROOT"><div id="POPUPS_WRAPPER" class="POPUPS_WRAPPER">${inner}</div></div>`,
    )
    feskInstance.$call('scrollToAnchor', 'terms')
  })
  await expect.poll(() => focused(page)).toBe('terms')
  expect([await topOf(page, 'terms'), await page.evaluate(() => scrollY)]).toEqual([0, 0])
  await page.locator('#POPUPS_ROOT').evaluate(popup => popup.remove())
})

test('on a phone the page behind a window stands still where it is, until the last one lets go', async () => {
  const page = await visit('/', {
    viewport: { width: 390, height: 800 },
    isMobile: true,
    hasTouch: true,
    userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Mobile/15E148 Safari/604.1',
  })
  const block = (component: string, isBlocked: boolean) =>
    page.evaluate(([component, isBlocked]) => feskInstance.$call('setSiteScrollingBlocked', component, isBlocked), [
      component,
      isBlocked,
    ] as const)
  const state = async () => [
    await topOf(page, 'home-16'),
    await page.evaluate(() => getComputedStyle(document.body).position),
  ]
  await page.evaluate(() => scrollTo(0, 600))
  const free = await state()
  const held = [free[0], 'fixed']
  await block('popup', true)
  await block('zoom', true)
  expect(await state()).toEqual(held)
  await block('popup', false)
  expect(await state()).toEqual(held)
  await block('zoom', false)
  expect([await state(), await page.evaluate(() => scrollY)]).toEqual([free, 600])
})

test('a window that is narrower than the site stays at its side after a popup, a picture and "back"', async () => {
  const page = await visit('/workshop', { viewport: { width: 820, height: 800 } })
  const place = () => page.evaluate(() => [location.pathname, scrollX, scrollY])
  const navigateTo = (pageId: string) =>
    page.evaluate(pageId => void feskInstance.$call('navigateTo', { pageId }), pageId)
  await page.evaluate(() => scrollTo(160, 300))
  await navigateTo('evenings')
  await page.getByText('Close', { exact: true }).click()
  await page.locator('[role=dialog]').waitFor({ state: 'detached' })
  expect(await place()).toEqual(['/workshop', 160, 300])
  await navigateTo('pots')
  await expect.poll(place).toEqual(['/pots', 160, 0])
  const picture = page.getByRole('link', { name: 'A table laid with plates and a blue bowl' })
  await picture.dispatchEvent('click')
  await page.locator('[role=dialog]').waitFor()
  await page.keyboard.press('Escape')
  await page.locator('[role=dialog]').waitFor({ state: 'detached' })
  await page.waitForFunction('!location.search')
  expect(await place()).toEqual(['/pots', 160, 0])
  await page.goBack()
  await expect.poll(place).toEqual(['/workshop', 160, 300])
})
