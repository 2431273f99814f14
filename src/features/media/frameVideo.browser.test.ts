/*
 * Runs a page with two framed videos on a local host and follows one of them through a visit:
 * picture, click, playback, pause inside the frame, stop by site code, and start by key. The steps
 * build on each other, as each begins in the state that the one before has left. The state is read
 * from the page's media model, and the picture and the frame from the document.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../dev-host'
import type { Item } from '../../../dev-host/site/document'
import { siteOf } from '../../../dev-host/site/example'
import { background, moving } from '../../../dev-host/site/parts'
import { openPage } from '../../../tests/browser'

let host: Host
beforeAll(async () => {
  const data = moving(background('ink', 'kiln.jpg'), 'kiln', 6)['mediaRef'] as Item
  const properties = { type: 'MediaPlayerProperties', autoplay: false, loop: true, mute: true }
  host = await startHost({
    site: siteOf([
      { id: 'film', style: 'frameVideo', box: [0, 40, 640, 427], mobile: [20, 40, 280, 187], data, properties },
      {
        id: 'wide',
        style: 'frameVideo',
        box: [0, 500, 980, 427],
        mobile: undefined,
        docked: { left: { px: 0 }, right: { px: 0 } },
        data: { ...data },
        properties,
      },
    ]),
  })
})
afterAll(() => host.close())

test('a video in a frame comes with its first start, and only its own player is heard', async () => {
  const page = await openPage()
  // This returns as soon as the response arrives, without waiting for the page to load, so the
  // poster is awaited separately.
  await page.goto(host.address, { waitUntil: 'commit', timeout: 0 })
  const poster = page.locator('#film [role=button]')
  await poster.waitFor()
  // This one is as wide as the window.
  expect(await page.locator('#wide img').getAttribute('src')).toContain('/kiln.jpg/v1/fill/w_')
  // The box is 640 pixels wide, so the picture is offered at 640 for normal screens and at 640 * 2
  // = 1280 for dense ones.
  expect(await page.locator('#film img').getAttribute('srcset')).toMatch(/w_640,.* 1x, .*w_1280,.* 2x$/)
  expect(await page.locator('#film iframe').count()).toBe(0)
  await poster.click()
  await poster.waitFor({ state: 'hidden' })
  // Playback news crosses from the frame by messages, so the expected states are polled.
  const stateOf = () => page.evaluate(() => window.feskInstance.$model.MediaAspect.playbackState['film']!.playbackState)
  await expect.poll(stateOf).toBe('playing')
  await page.evaluate(() => {
    // The message has the right form, but its source is the page's own window and not the frame.
    // If it were accepted, the state would become play_ended.
    const event = {
      data: { api: 'quv-video-fx-player', news: { type: 'ended' } },
      source: window,
      origin: location.origin,
    }
    window.dispatchEvent(new MessageEvent('message', event))
  })
  expect(await stateOf()).toBe('playing')
  // This click lands inside the frame, so the page can learn of the pause only from the player's
  // news.
  await page.frameLocator('#film iframe').locator('video').click()
  await expect.poll(stateOf).toBe('paused')

  // When site code stops the video, its picture is shown again.
  const tell = (name: 'play' | 'stop') =>
    page.evaluate(name => {
      const { compRefs } = window.feskInstance.$model.ComponentsRenderAspect
      ;(compRefs['film'] as unknown as Record<string, () => void>)[name]!()
    }, name)
  await tell('play')
  await expect.poll(stateOf).toBe('playing')
  await tell('stop')
  await expect.poll(stateOf).toBe('paused')
  await poster.waitFor()

  // Who starts it by a key stays at the video.
  await poster.press('Enter')
  await poster.waitFor({ state: 'hidden' })
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('IFRAME')
})
