/*
 * Drives real pages in a browser to check when videos load, play, rest and give way to their
 * picture. Most tests share one host, whose site is built once before them, and open it through
 * `openFilm`; the test with the hidden box serves a site of its own. Scrolling brings a video into
 * view, and the state is then polled, since playing begins some time after the scroll.
 */
import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../dev-host'
import { siteOf } from '../../../dev-host/site/example'
import { background, columnsStrip, mediaBox, moving, shaded, sparkling, strip } from '../../../dev-host/site/parts'
import { openLive, openPage, serve, takeConsole } from '../../../tests/browser'

let host: Host
beforeAll(async () => {
  const back = moving(shaded('kiln.jpg', 'umber', 0.2), 'kiln', 6)
  const film = columnsStrip([1600, 460], 1600, back, [{ width: 980, mobileHeight: 400, parts: [] }])
  const sparks = {
    ...mediaBox(sparkling(background('ink', 'kiln.jpg')), [0, 3600, 300, 200], [0, 3600, 280, 200], []),
    id: 'sparks',
  }
  const loud = moving(background('ink', 'kiln.jpg'), 'kiln', 6)
  // Gives this film sound and half speed for the test about noise, which expects the video to
  // start unmuted and to play at 0.5.
  Object.assign(loud['mediaRef'] as object, { mute: false, hasAudio: true, playbackSpeed: 0.5 })
  // The first strip is 1600 pixels high and keeps the others out of view at the start. The film
  // begins at 1600, the sparks at 3600 and the loud video at 5200, so the tests scroll to 1500,
  // 3500 and 5100.
  const site = siteOf([
    strip('paperStrip', [0, 1600], [0, 1600], []),
    { ...film, id: 'film' },
    sparks,
    { ...mediaBox(loud, [0, 5200, 300, 200], [0, 5200, 280, 200], []), id: 'loud' },
  ])
  host = await startHost({ site, rendersPages: true })
})
afterAll(() => host.close())

async function openFilm(options: BrowserContextOptions = {}): Promise<{ page: Page; asked: string[] }> {
  const page = await openPage(options)
  const asked: string[] = []
  // Listens before the page is opened, so that requests during loading count too. Only the last
  // part of the address is kept, such as `kiln-800p.webm`.
  page.on('request', request => request.url().includes('/media/video/') && asked.push(request.url().split('/').at(-1)!))
  await page.goto(host.address)
  // The film is still below the window, so it is enough that its element is in the document.
  await page.waitForSelector('#film video', { state: 'attached' })
  return { page, asked }
}
const scrollTo = (page: Page, top: number) => page.evaluate(top => window.scrollTo(0, top), top)
const player = (page: Page, id = 'film') =>
  page.evaluate(id => {
    // `paused` turns false as soon as `play()` is called, even if no data has come. Only a time
    // above 0 proves that the film runs.
    const { paused, currentTime, style } = document.querySelector<HTMLVideoElement>(`#${id} video`)!
    return { isPlaying: !paused && currentTime > 0, isShown: style.opacity === '1' }
  }, id)
const tell = (page: Page, name: string) =>
  page.evaluate(name => {
    const site = window.feskInstance
    // The behavior always goes to the film, whatever page is given.
    site.registerBehaviorToExecute(`test-${name}`, { type: 'comp', targetId: 'film', name })
  }, name)

test('a background video loads and plays when it is seen, rests when it is not, and obeys site code', async () => {
  const { page, asked } = await openFilm()
  // Taken before the video plays. If the picture were drawn anew later, this element would no
  // longer be connected.
  const picture = await page.$('#film quv-image')
  expect([asked, await player(page)]).toEqual([[], { isPlaying: false, isShown: false }])
  await scrollTo(page, 1500)
  await expect.poll(() => player(page)).toEqual({ isPlaying: true, isShown: true })
  expect(await page.locator('#film video').ariaSnapshot(), 'Screen readers pass over what only decorates.').toBe('')
  // A browser may ask for one file in several pieces, so repeated names are dropped before
  // comparing.
  expect(new Set(asked)).toEqual(new Set(['kiln-800p.webm']))
  expect(await picture!.evaluate(element => element.isConnected), 'The picture stays where the server drew it.').toBe(
    true,
  )

  await scrollTo(page, 0)
  // Out of view the film pauses but stays shown: its opacity is still 1.
  await expect.poll(() => player(page)).toEqual({ isPlaying: false, isShown: true })
  await scrollTo(page, 1500)
  await expect.poll(() => player(page)).toMatchObject({ isPlaying: true })
  await tell(page, 'pause')
  await expect.poll(() => player(page)).toMatchObject({ isPlaying: false })
  await tell(page, 'play')
  await expect.poll(() => player(page)).toMatchObject({ isPlaying: true })
})

test('a background video in a hidden box waits until site code shows it', async () => {
  // The box lies at the very top, so only its hiding keeps the video from being in view.
  const film = mediaBox(moving(background('ink', 'kiln.jpg'), 'kiln', 6), [0, 0, 300, 200], [0, 0, 280, 200], [])
  const box = mediaBox(background('ink'), [0, 0, 300, 200], [0, 0, 280, 200], [film])
  const properties = { type: 'ContainerProperties', isHidden: true }
  const { address } = await serve({ site: siteOf([{ ...box, id: 'box', properties }]) })
  const page = await openLive(address, { until: 'feskInstance.$model.parts.ViewportAspect' })
  // After two frames the browser has reported what is in view.
  await page.evaluate('new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))')
  const isPaused = () => page.evaluate(() => document.querySelector('video')!.paused)
  const hide = (isHidden: boolean) =>
    page.evaluate(
      isHidden => window.feskInstance.pushRuntimeEvent('component_properties', 'box', { isHidden }),
      isHidden,
    )
  expect(await isPaused()).toBe(true)
  await hide(false)
  await expect.poll(isPaused).toBe(false)
  await hide(true)
  await expect.poll(isPaused).toBe(true)
})

test('who wants calm pages sees the picture, and loads no video before it is asked for', async () => {
  const { page, asked } = await openFilm({ reducedMotion: 'reduce' })
  await scrollTo(page, 1500)
  // Waits until the player's state says it is in view. Without this the next check could pass
  // merely because the scroll had not been noticed yet.
  await page.waitForFunction(() => window.feskInstance.$model.MediaAspect.playbackState['film']?.isInView)
  expect([asked, await player(page)]).toEqual([[], { isPlaying: false, isShown: false }])
  await tell(page, 'play')
  await expect.poll(() => player(page)).toEqual({ isPlaying: true, isShown: true })
})

test('a video plays without a sound where the browser lets no page make a noise', async () => {
  const { page } = await openFilm()
  // Imitates a browser that blocks sound before a click: `play` rejects while the video is unmuted
  // and otherwise runs the browser's own method. It is replaced before the scroll, so the first
  // attempt to start already meets it.
  await page.evaluate(() => {
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = async function () {
      if (!this.muted) throw new DOMException('Nobody has clicked yet.', 'NotAllowedError')
      return play.call(this)
    }
  })
  expect(await page.locator('#loud video').evaluate(video => (video as HTMLVideoElement).muted)).toBe(false)
  await scrollTo(page, 5100)
  await expect.poll(() => player(page, 'loud')).toEqual({ isPlaying: true, isShown: true })
  const speed = await page.locator('#loud video').evaluate(video => (video as HTMLVideoElement).playbackRate)
  expect(speed, 'It has the speed that the owner chose.').toBe(0.5)
})

test('where the video fails the picture stays', async () => {
  const { page } = await openFilm()
  // The route can be set after the page has opened, because the film is not requested before it
  // comes into view.
  await page.route('**/media/video/**', route => route.fulfill({ status: 404 }))
  await scrollTo(page, 1500)
  await page.waitForFunction(() => document.querySelector('video')!.error)
  expect(await player(page)).toEqual({ isPlaying: false, isShown: false })
  // The browser itself reports the failed request, so messages with 404 are left out. Any other
  // message fails the test.
  expect(takeConsole().filter(text => !text.includes('404'))).toEqual([])
})

test('one sees through a video that says how much of it is there, and not its picture', async () => {
  const { page } = await openFilm()
  await scrollTo(page, 3500)
  const look = () =>
    page.evaluate(() => {
      const canvas = document.querySelector<HTMLCanvasElement>('#sparks canvas')!
      // A canvas keeps the kind of context it first got, so its pixels are read from a copy that
      // has a 2d one.
      const copy = Object.assign(document.createElement('canvas'), {
        width: canvas.width,
        height: canvas.height,
      }).getContext('2d')!
      copy.drawImage(canvas, 0, 0)
      // Pixels come as four bytes each, red, green, blue and alpha. Indexes 3, 7, 11 and so on
      // hold the alpha, from 0 for clear to 255 for solid.
      const shares = copy.getImageData(0, 0, canvas.width, canvas.height).data.filter((_, index) => index % 4 === 3)
      const picture = getComputedStyle(document.querySelector('#sparks quv-image')!).opacity
      // The top left pixel must be nearly clear while some other is mostly solid. An empty canvas
      // would pass the first check but not the second.
      return { isClear: shares[0]! < 20, hasSparks: shares.some(share => share > 150), picture }
    })
  await expect.poll(look).toEqual({ isClear: true, hasSparks: true, picture: '0' })
})
