/*
 * Serves small example sites, opens them in a browser and measures where the banner, the header
 * and linked places stand. The flag isQuvAdsAllowed in a site's records turns the banner on, and
 * records are completed before serve is called. With rendersPages the server draws the page too,
 * and a page opened with JavaScript disabled shows that drawing alone. Positions that settle after
 * a scroll, a resize or the viewer's start are polled, since a single reading could come too
 * early.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { exampleSite, siteOf } from '../../../dev-host/site/example'
import { anchor, text, words } from '../../../dev-host/site/parts'
import { openLive, openPage, phone, serve } from '../../../tests/browser'

// The third case has no flag and serves as the control: no banner, and a header at the very top.
test('a free site begins below its banner, also where the server drew it. Its background ends with it', async () => {
  const free = { ...exampleSite(), records: { renderFlags: { isQuvAdsAllowed: true } } }
  const places = []
  for (const [options, device] of [
    [{ site: free }, {}],
    [{ site: free, rendersPages: true }, phone],
    [{}, {}],
  ] as const) {
    const host = await serve(options)
    const page = await openLive(host.address, device)
    places.push(
      await page.evaluate(() => [
        document.querySelectorAll('#QUV_ADStop').length,
        document.getElementById('SITE_HEADER')!.getBoundingClientRect().top,
        document.documentElement.scrollHeight -
          document.getElementById('SITE_BACKGROUND')!.getBoundingClientRect().bottom,
      ]),
    )
  }
  // Each row holds the number of banners, the top of the header, and the distance from the end of
  // the background to the end of the document. The header starts at 50 on a desktop and at 38 on a
  // phone, just below the banner, and a distance of 0 means that the background neither stops
  // short nor sticks out.
  expect(places).toEqual([
    [1, 50, 0],
    [1, 38, 0],
    [0, 0, 0],
  ])
})

test('on phones, the banner of a responsive site is no wider than the window', async () => {
  const site = siteOf([])
  site.records = { renderFlags: { isQuvAdsAllowed: true }, rendererModel: { siteMetaData: { isResponsive: true } } }
  const host = await serve({ site })
  const page = await openLive(host.address, phone)
  // Playwright gives null for an element that is not visible, so a banner that is not shown fails
  // here already.
  const { x, width, height } = (await page.locator('#QUV_ADS .contents').boundingBox())!
  expect(x).toBeGreaterThanOrEqual(0)
  expect(x + width).toBeLessThanOrEqual(390)
  // Keeps the phone's banner lower than the 50 pixels that it takes on a desktop.
  expect(height).toBeLessThan(50)
})

// Runs once for each experiment, with only that one open, so either must be enough by itself.
test.each(['ostrelQuvAds', 'duzIriQuvAds'])('with "%s" open, phones are invited to the app', async experiment => {
  const site = siteOf([])
  const rendererModel = { runningExperiments: { [experiment]: 'true' } }
  site.records = { renderFlags: { isQuvAdsAllowed: true }, rendererModel }
  const host = await serve({ site })
  const page = await openPage(phone)
  await page.goto(host.address)
  expect(await page.locator('#QUV_ADS a').getAttribute('href')).toContain('/invite/')
})

// The site is in Hebrew and the browser's locale is English, so the two drawings must differ: the
// server's follows the site, the viewer's follows the reader.
test('who reads another language than the site’s gets the banner in his own direction', async () => {
  const site = siteOf([])
  site.records = { renderFlags: { isQuvAdsAllowed: true }, rendererModel: { languageCode: 'he' } }
  const host = await serve({ site, rendersPages: true })
  // The attribute and the button's class are read together, because both have to change with the
  // direction.
  const directions = (page: Page) =>
    page
      .locator('#QUV_ADS')
      .evaluate(banner => [banner.getAttribute('dir'), banner.querySelector('.button')!.className])
  const early = await openPage({ javaScriptEnabled: false, locale: 'en-GB' })
  await early.goto(host.address)
  // One reading will do, as nothing can redraw the banner without scripts.
  expect(await directions(early)).toEqual(['rtl', 'button rtl'])
  const page = await openPage({ locale: 'en-GB' })
  await page.goto(host.address)
  // Right after loading, the server's right-to-left banner may still stand, so this waits until
  // the viewer has replaced it.
  await expect.poll(() => directions(page)).toEqual(['ltr', 'button ltr'])
})

test('on a phone held sideways, the banner and a header that stays in the window scroll away', async () => {
  const site = siteOf([anchor('prices', 'Prices', 600, 600)])
  site.records = { renderFlags: { isQuvAdsAllowed: true } }
  // The phone shows the mobile structure, so the header has to be fixed there and not among the
  // desktop components.
  const header = site.pages['masterPage']!.structure.mobileComponents!.find(({ id }) => id === 'SITE_HEADER')!
  Object.assign(header.layout!, { fixedPosition: true })
  const host = await serve({ site })
  const page = await openLive(host.address, phone)
  // Adding scrollY turns places in the window into places in the document. What stays in the
  // window then moves along with the scroll, and what scrolls away keeps its number.
  const tops = () =>
    page.evaluate(() =>
      ['QUV_ADStop', 'SITE_HEADER'].map(id => document.getElementById(id)!.getBoundingClientRect().top + scrollY),
    )
  await page.evaluate(() => scrollTo(0, 50))
  // Scrolled by 50, the banner at the window's top gives 0 + 50, and the header below it gives 38
  // + 50 = 88.
  await expect.poll(tops).toEqual([50, 88])
  await page.setViewportSize({ width: 800, height: 360 })
  // The scroll is still 50, but both are back at their places in the document, so they no longer
  // stay in the window.
  await expect.poll(tops).toEqual([0, 38])
  // Who reads stays in his place.
  expect(await page.evaluate('scrollY')).toBe(50)
  // So a link to a place leaves no room for them.
  await page.evaluate(() => void window.feskInstance.$call('scrollToAnchor', 'prices'))
  const placeTop = () => page.locator('#prices').evaluate(place => Math.round(place.getBoundingClientRect().top))
  // With nothing staying at the top, the place may go right up to the window's edge.
  await expect.poll(placeTop).toBe(0)
})

test('a link to a place leads below the banner, and so does an address before the viewer comes', async () => {
  const site = { ...exampleSite(), records: { renderFlags: { isQuvAdsAllowed: true } } }
  const host = await serve({ site, rendersPages: true })
  const top = (page: Page) =>
    page.evaluate(() => Math.round(document.getElementById('visit')!.getBoundingClientRect().top))
  const page = await openLive(host.address)
  await page.click('text=Come and visit')
  await expect.poll(() => top(page)).toBe(50)
  // Without scripts the browser itself jumps to the place, so the room for the banner must come
  // from the page as the server drew it.
  const early = await openPage({ javaScriptEnabled: false })
  await early.goto(`${host.address}/#visit`)
  await expect.poll(() => top(early)).toBe(50)
})

test('a responsive site’s header that stays at the top of the window stays below the banner', async () => {
  const site = siteOf([{ ...text(words('bodyM', 'Prices'), [0, 0, 300, 30]), id: 'prices' }])
  // The page is made tall enough to scroll, with a header that sticks at 0. The inner box scrolls
  // by itself and has a sticky part of its own, and the media query stops the header from sticking
  // in narrow windows.
  const html = `<style>#masterPage { height: 6000px } #SITE_HEADER { position: sticky !important; top: 0; height: 92px }
    #homeinlineContent { overflow: auto; height: 300px } #prices { position: sticky; top: 0 }
    @media (max-width: 600px) { #SITE_HEADER { position: relative !important } }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = {
    renderFlags: { isQuvAdsAllowed: true },
    rendererModel: { siteMetaData: { isResponsive: true } },
    publicModel: { htmlEmbeds: [sheet] },
  }
  const host = await serve({ site, rendersPages: true })
  const page = await openLive(host.address)
  const top = () => page.locator('#SITE_HEADER').evaluate(header => header.getBoundingClientRect().top)
  expect(await top()).toBe(50)
  // What sticks to the edge of a box that scrolls by itself is never behind the banner.
  expect(await page.locator('#prices').evaluate((part: HTMLElement) => part.offsetTop)).toBe(0)
  await page.evaluate(() => scrollTo(0, 1000))
  // The sheet's own top of 0 would put the header behind the banner; with the banner's 50 added,
  // it sticks at 50.
  await expect.poll(top).toBe(50)
  // In narrow windows it scrolls away.
  await page.setViewportSize({ width: 500, height: 800 })
  await page.evaluate(() => scrollTo(0, 0))
  // A header with relative position already stands at 50 in the flow. Had the added 50 been kept
  // from the wide window, it would shift the header down to 100.
  await expect.poll(top).toBe(50)
})
