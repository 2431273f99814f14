/*
 * Scrolls example sites in a real browser and reads where their fixed header lies in the window.
 * The header's top tells its state: 0 is in place, -92 is away. Positions are polled where a
 * movement has to arrive, and read once, at times after a fixed wait, where nothing may move.
 */
import { expect, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { exampleSite, siteOf } from '../../../dev-host/site/example'
import { text } from '../../../dev-host/site/parts'
import { openLive, serve } from '../../../tests/browser'
import type { DocumentStructure } from '../../page/records'

/**
 * Changes the site it is given. The default is built anew for each call, so tests don't share one,
 * and its text at 4000 makes the page long enough to scroll. `name` decides how the header leaves:
 * 'ScrubAnimation' moves it with each step, others in one go.
 */
function siteWithHeader(site = siteOf([text('Far below', [0, 4000, 300, 40])]), name = 'AnimateAfterScroll') {
  const { structure, data } = site.pages['masterPage']!
  const params = { animations: [{ name: 'HeaderHideToTop' }] }
  const items = JSON.stringify([{ action: 'scrollScrub', name, targetId: 'SITE_HEADER', params }])
  data['behaviors_data']!['giving-room'] = { id: 'giving-room', type: 'ObsoleteBehaviorsList', items }
  const header = structure.children!.find(({ id }: DocumentStructure) => id === 'SITE_HEADER')!
  Object.assign(header, { behaviorQuery: '#giving-room', layout: { ...header.layout, fixedPosition: true } })
  return site
}

test('a header gives room on the way down, through layouts, and is back for who goes up or prints', async () => {
  const host = await serve({ site: siteWithHeader() })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  const top = () => page.evaluate(() => document.getElementById('SITE_HEADER')!.getBoundingClientRect().top)
  const scrollTo = (top: number) => page.evaluate(top => window.scrollTo({ top, behavior: 'instant' }), top)

  await scrollTo(450)
  await expect.poll(top).toBe(-92)
  // Read before the resize, so that a higher count proves that a layout came after it. The
  // header's new follower must then start from the former progress.
  const layouts = await page.evaluate<number>('feskInstance.$model.LayoutAspect.layoutCounter')
  await page.setViewportSize({ width: 1100, height: 800 })
  await page.waitForFunction(`feskInstance.$model.LayoutAspect.layoutCounter > ${layouts}`)
  expect(await top()).toBe(-92)

  await page.evaluate(() => dispatchEvent(new Event('beforeprint')))
  expect(await top()).toBe(0)
  await page.evaluate(() => dispatchEvent(new Event('afterprint')))
  expect(await top()).toBe(-92)

  // From 450 to 340 the distance turns to -110. That has to be enough for a return, as the rule
  // for the top of the page applies only at 0.
  await scrollTo(340)
  await expect.poll(top).toBe(0)

  // A layout in the very moment in which the header turns back doesn't send it away again.
  await scrollTo(800)
  await expect.poll(top).toBe(-92)
  // The replaced setter works once: it restores the real one, sets the value, and asks for a
  // layout in a microtask, when the header already counts as back but has hardly moved.
  await page.evaluate(`{
    const pace = Object.getOwnPropertyDescriptor(Animation.prototype, 'playbackRate')
    const set = function (value) {
      Object.defineProperty(Animation.prototype, 'playbackRate', pace)
      this.playbackRate = value
      queueMicrotask(() => feskInstance.markPendingReLayout('SITE_HEADER', true))
    }
    void Object.defineProperty(Animation.prototype, 'playbackRate', { ...pace, set })
  }`)
  await scrollTo(0)
  // Polling would pass at the first 0, even if the header left again afterwards.
  await page.waitForTimeout(600)
  expect(await top()).toBe(0)
})

test('in a window narrower than the site, a fixed header moves sideways with the page', async () => {
  const host = await startHost({ site: siteWithHeader() })
  const page = await openLive(host.address, { viewport: { width: 820, height: 800 } })
  const left = () => page.evaluate(() => document.getElementById('SITE_HEADER')!.getBoundingClientRect().left)
  await page.evaluate(() => scrollTo(160, 0))
  await expect.poll(left).toBe(-160)
  await page.evaluate(() => scrollTo(0, 0))
  await expect.poll(left).toBe(0)
})

test.each([
  ['that leaves at once', 'AnimateAfterScroll'],
  ['that leaves step by step', 'ScrubAnimation'],
])('a header %s stays while one of its lists is open, which would hang there without it', async (_, name) => {
  const host = await serve({ site: siteWithHeader(exampleSite(), name) })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.AnimationAspect' })
  const top = () => page.evaluate(() => document.getElementById('SITE_HEADER')!.getBoundingClientRect().top)
  await page.getByRole('link', { name: 'Workshop', exact: true }).hover()
  await page.getByText('The glaze wall').waitFor()
  await page.evaluate(() => scrollTo({ top: 600, behavior: 'instant' }))
  // The header should not move, so there is nothing to poll for.
  await page.waitForTimeout(500)
  expect(await top()).toBe(0)
  await page.mouse.move(600, 700)
  await page.getByText('The glaze wall').waitFor({ state: 'hidden' })
  // The step down to 600 was dropped while the list was open. A header that moves step by step
  // needs a new one, here 400 pixels.
  await page.evaluate(() => scrollTo({ top: 1000, behavior: 'instant' }))
  await expect.poll(top).toBe(-92)
})
