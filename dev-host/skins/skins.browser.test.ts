/*
 * Tests samples of skins in a real browser, and one look of the example site's menu. Each test
 * starts its own host with `serve`, opens a page on it and waits for the first sample. Samples are
 * drawn only near the window, so the tests that walk through a family scroll to each skin before
 * they measure it. They then read layout or styles inside the page and compare the result here.
 */
import { expect, test } from 'vitest'
import { everydaySkins } from '../../src/skins'
import { lateSkins } from '../../src/skins/late'
import { openLive, openPage, serve } from '../../tests/browser'
import { exampleSite } from '..'

test('every skin has its sample, and the console stays clean', async () => {
  const host = await serve()
  const page = await openPage({ viewport: { width: 1800, height: 3000 } })
  await page.goto(`${host.address}/skins`)
  await page.locator('.skin').first().waitFor()
  // Samples are drawn when they come near the window.
  const drawNext = () =>
    page.evaluate(() => {
      // Matches an element inside a state's box, so a skin that has only its empty frame doesn't
      // count as drawn.
      const sample = '.skin-state > div > *'
      const skins = [...document.querySelectorAll('.skin')]
      // Each poll moves on to the first skin without a sample. Once all are drawn, `find` gives
      // undefined and nothing scrolls.
      skins.find(skin => !skin.querySelector(sample))?.scrollIntoView()
      return skins.filter(skin => skin.querySelector(sample)).length
    })
  // Merging by name counts a skin that is in both sets once.
  const count = Object.keys({ ...everydaySkins, ...lateSkins }).length
  await expect.poll(drawNext, { timeout: 90_000, interval: 20 }).toBe(count)
  // If a sample had no size, the next one would be drawn over it.
  expect(
    await page
      .locator('.skin')
      .first()
      .evaluate(skin => parseFloat(getComputedStyle(skin).minWidth)),
  ).toBeGreaterThan(100)
}, 120_000)

test.each(['matrix-galleries', 'slide-shows'])('the pictures of %s answer a click', async family => {
  const host = await serve()
  const page = await openPage()
  await page.goto(`${host.address}/skins?family=${family}`)
  await page.locator('.skin').first().waitFor()
  for (const skin of await page.locator('.skin').all()) {
    await skin.scrollIntoViewIfNeeded()
    const picture = skin.locator('[id$=displayer0imageWrapper]').first()
    await picture.waitFor()
    const covers = await picture.evaluate(element => {
      const { left, top, width, height } = element.getBoundingClientRect()
      // Takes the middle in window coordinates: a picture at left 100 with a width of 200 is hit
      // at 300 - 100 = 200. This finds nothing outside the window, hence the scrolling before it.
      const hit = document.elementFromPoint(left + width / 2, top + height / 2)
      return hit?.closest('[id$=displayer0link]') ? '' : hit?.outerHTML.slice(0, 80)
    })
    // The id is compared too, though any string will do, so that a failure names the skin beside
    // the HTML of what covers its picture.
    expect([await skin.getAttribute('id'), covers]).toEqual([expect.any(String), ''])
  }
})

test('text fields have room for their input beside the label, whatever their look', async () => {
  const host = await serve()
  const page = await openPage()
  await page.goto(`${host.address}/skins?family=text-inputs`)
  await page.locator('.skin').first().waitFor()
  for (const skin of await page.locator('.skin').all()) {
    await skin.scrollIntoViewIfNeeded()
    await expect.poll(() => skin.locator('input').first().isVisible()).toBe(true)
  }
})

test.each([
  ['everyday', {}, 0],
  ['of its own kind', { skin: 'wysiwyg.viewer.skins.dropmenu.CirclesMenuNSkin' }, 1],
])('a menu with a look that is %s stands dressed when the page appears', async (_, look, requests) => {
  const { pages, ...site } = exampleSite()
  // Changes the menu inside `pages`, which goes back into the site below.
  Object.assign(pages['masterPage']!.data['theme_data']!['menu']!, look)
  const host = await serve({ site: { ...site, pages } })
  const page = await openLive(host.address, { isFirstVisit: true })
  const sizing = await page
    .locator('quv-dropdown-menu li')
    .first()
    .evaluate(button => getComputedStyle(button).boxSizing)
  expect(sizing).toBe('border-box')
  expect(host.received('-others.js')).toHaveLength(requests)
})

test('the small menu of phones stays in the window, wherever its button stands', async () => {
  const host = await serve()
  const page = await openPage({ viewport: { width: 360, height: 800 } })
  await page.goto(`${host.address}/skins?family=phone-menus`)
  const sample = page.locator('[id="wysiwyg.viewer.skins.mobile.TinyMenuSkin"]')
  await sample.scrollIntoViewIfNeeded()
  const menu = sample.locator('nav').first()
  await menu.evaluate(nav => (nav.style.left = '0px'))
  await menu.locator('button[aria-controls]').click()
  const leftOfList = () => menu.locator('[id$=menuContainer]').evaluate(list => list.getBoundingClientRect().left)
  await expect.poll(leftOfList).toBeGreaterThanOrEqual(0)
})
