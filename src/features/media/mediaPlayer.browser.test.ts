import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../dev-host'
import type { Item, Part } from '../../../dev-host/site/document'
import { siteOf } from '../../../dev-host/site/example'
import { background, mediaBox, moving, player, strip } from '../../../dev-host/site/parts'
import { openLive, openPage, serve, shared, swipe } from '../../../tests/browser'

let host: Host
beforeAll(async () => {
  const film = player('film', moving(background('ink', 'kiln.jpg'), 'kiln', 6), [0, 40, 640, 427], [20, 40, 280, 187])
  const previewed = player(
    'preview',
    moving(background('ink', 'kiln.jpg'), 'kiln', 6),
    [660, 40, 300, 200],
    [20, 240, 280, 187],
  )
  previewed.properties!['playerInteraction'] = { click: 'toggle', rollIn: 'play' }
  host = await startHost({
    site: siteOf([film, previewed, strip('paperStrip', [500, 2000], [500, 2000], [])]),
    rendersPages: true,
  })
})
afterAll(() => host.close())

async function openPlayer(): Promise<Page> {
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForSelector('#film video', { state: 'attached' })
  return page
}
/** For tests that each use another player. */
const sharedPlayers = shared(openPlayer)
const stateOf = (page: Page, id = 'film') =>
  page.evaluate(id => {
    const { playbackState, previousPlaybackState: wanted } = window.feskInstance.$model.MediaAspect.playbackState[id]!
    return { playbackState, wanted, isPlaying: !document.querySelector<HTMLVideoElement>(`#${id} video`)!.paused }
  }, id)
const playing = { playbackState: 'playing', wanted: 'playing', isPlaying: true }

test('a player starts by a click, rests out of sight, goes on afterwards, and stays paused once the visitor paused it', async () => {
  const page = await openPlayer()
  expect(await stateOf(page)).toMatchObject({ isPlaying: false })
  await page.click('#film', { position: { x: 60, y: 60 } })
  await expect.poll(() => stateOf(page)).toEqual(playing)
  await page.evaluate(() => scrollTo(0, 1500))
  await expect.poll(() => stateOf(page)).toEqual({ playbackState: 'paused', wanted: 'playing', isPlaying: false })
  await page.evaluate(() => scrollTo(0, 0))
  await expect.poll(() => stateOf(page)).toEqual(playing)
  await page.click('#film button[aria-label="Pause"]')
  const paused = { playbackState: 'paused', wanted: 'paused', isPlaying: false }
  await expect.poll(() => stateOf(page)).toEqual(paused)
  await page.evaluate(() => scrollTo(0, 1500))
  await page.waitForFunction(() => window.feskInstance.$model.MediaAspect.playbackState['film']!.isInView === false)
  await page.evaluate(() => scrollTo(0, 0))
  await page.waitForFunction(() => window.feskInstance.$model.MediaAspect.playbackState['film']!.isInView)
  expect(await stateOf(page)).toEqual(paused)
})

test('in full screen, the space bar pauses the film and lets it go on, wherever one has clicked before', async () => {
  const page = await openPlayer()
  await page.click('#film', { position: { x: 60, y: 60 } })
  await page.click('#film button[aria-label="Full screen"]')
  await page.locator('#film button[aria-label="Leave full screen"]').waitFor()
  await expect.poll(() => stateOf(page)).toEqual(playing)
  await page.keyboard.press('Space')
  await expect.poll(() => stateOf(page)).toMatchObject({ playbackState: 'paused', isPlaying: false })
  await page.mouse.click(60, 60)
  await expect.poll(() => stateOf(page)).toEqual(playing)
  await page.keyboard.press('Space')
  await expect.poll(() => stateOf(page)).toMatchObject({ playbackState: 'paused', isPlaying: false })
  expect(await page.evaluate(() => document.fullscreenElement?.id)).toBe('film')
  // Afterwards, a click beside the film doesn't start it, nor where a button of the owner shows the whole page this way.
  const width = () => page.locator('#film [id$=catcher]').evaluate(one => one.clientWidth)
  await page.evaluate(() => document.exitFullscreen())
  await expect.poll(width).toBe(640)
  await page.evaluate(() => document.documentElement.requestFullscreen())
  expect(await width()).toBe(640)
})

test('a film in a slide show is dragged to any time, stops with its slide, and goes on only when the visitor wants', async () => {
  const film = player('film', moving(background('ink', 'kiln.jpg'), 'kiln', 6), [0, 0, 600, 267], [0, 0, 280, 187])
  Object.assign(film.design!['background'] as object, {
    mediaRef: { ...(film.design!['background'] as Item)['mediaRef']!, hasAudio: true, autoplay: false },
  })
  const slide = (id: string, parts: Part[]): Part => ({
    id,
    style: 'slide',
    box: [0, 0, 640, 300],
    mobile: [0, 0, 280, 260],
    design: { type: 'MediaContainerDesignData', background: background('deep') },
    parts,
  })
  const slides: Part = {
    id: 'slides',
    style: 'slides',
    box: [0, 40, 640, 300],
    mobile: [20, 40, 280, 260],
    properties: { type: 'BoxSlideShowProperties', autoPlay: false, transition: 'NoTransition' },
    parts: [slide('one', [film]), slide('two', [])],
  }
  const { address } = await serve({ site: siteOf([slides]) })
  const page = await openPage({ hasTouch: true })
  await page.goto(address)
  await page.click('#film', { position: { x: 60, y: 60 } })
  await expect.poll(() => stateOf(page)).toEqual(playing)
  const bar = page.locator('#film [aria-label="Position"]')
  await expect.poll(() => bar.isEnabled()).toBe(true)
  const { x, y, width, height } = (await bar.boundingBox())!
  await swipe(page, y + height / 2, x + 4, x + width / 2, x + width * 0.8)
  const time = `document.querySelector('#film video').currentTime`
  await expect.poll(() => page.evaluate(time)).toBeGreaterThan(4)
  expect(await page.getAttribute('#slides', 'data-currentslide')).toBe('one')
  await bar.fill('0')
  await expect.poll(() => stateOf(page)).toEqual(playing)
  await page.click('#slidesnextButton')
  const paused = { playbackState: 'paused', wanted: 'paused', isPlaying: false }
  await expect.poll(() => stateOf(page)).toEqual(paused)
  await page.click('#slidesprevButton')
  await page.click('#film', { position: { x: 60, y: 60 } })
  await expect.poll(() => stateOf(page)).toEqual(playing)

  // Slides that turn by themselves wait for the film's end, also when the pointer has left them.
  await bar.fill('3')
  await page.mouse.move(5, 600)
  await page.evaluate(() =>
    window.feskInstance.pushRuntimeEvent('component_properties', 'slides', { autoPlay: true, autoPlayInterval: 0.3 }),
  )
  const ended = () => page.evaluate(() => document.querySelector<HTMLVideoElement>('#film video')!.ended)
  await page.waitForFunction(() => document.getElementById('slides')!.dataset['currentslide'] === 'two')
  expect(await ended()).toBe(true)
})

test('who has dragged the volume to nothing gets the sound back by its button', async () => {
  const back = moving(background('ink', 'kiln.jpg'), 'kiln', 6)
  Object.assign(back['mediaRef'] as object, { hasAudio: true })
  const { address } = await serve({ site: siteOf([player('film', back, [0, 0, 640, 427], [0, 0, 280, 187])]) })
  const page = await openLive(address)
  await page.getByLabel('Volume').fill('0')
  await page.getByLabel('Sound on').click()
  await expect.poll(() => page.getByLabel('Volume').inputValue()).toBe('1')
})

test('a film that broke off goes on from where it was', async () => {
  const page = await openPage()
  await page.route('**/*.webm', async route => {
    const { range: _, ...headers } = route.request().headers()
    const body = await (await route.fetch({ headers })).body()
    await route.fulfill({ contentType: 'video/webm', body: body.fill(0, body.length >> 1) })
  })
  await page.goto(host.address)
  await page.waitForSelector('#film video', { state: 'attached' })
  await page.click('#film', { position: { x: 60, y: 60 } })
  const film = () =>
    page.evaluate(() => {
      const { currentTime, error, paused } = document.querySelector<HTMLVideoElement>('#film video')!
      return { time: currentTime, isBroken: Boolean(error), paused }
    })
  await expect.poll(film, { timeout: 8000 }).toMatchObject({ isBroken: true, paused: true })
  const { time } = await film()
  expect(time).toBeGreaterThan(0.5)
  await page.unroute('**/*.webm')
  await page.click('#film button[aria-label="Play"]')
  await expect.poll(film).toMatchObject({ isBroken: false, paused: false })
  expect((await film()).time).toBeGreaterThanOrEqual(time)
})

test('films and sounds play side by side, and a sound ends with its slide', async () => {
  const film = (id: string, x: number): Part => {
    const back = moving(background('ink', 'kiln.jpg'), 'kiln', 6)
    Object.assign(back['mediaRef'] as object, { hasAudio: true, autoplay: false })
    return player(id, back, [x, 360, 300, 200], [20, 360, 280, 187])
  }
  const sound: Part = {
    id: 'sound',
    style: 'sound',
    box: [20, 20, 400, 76],
    mobile: [0, 20, 280, 76],
    data: { type: 'AudioPlayer', uri: 'fire.wav' },
    properties: { type: 'AudioPlayerProperties', loop: true },
  }
  const slide = (id: string, parts: Part[]): Part => ({
    id,
    style: 'slide',
    box: [0, 0, 640, 300],
    mobile: [0, 0, 280, 260],
    design: { type: 'MediaContainerDesignData', background: background('deep') },
    parts,
  })
  const slides: Part = {
    id: 'slides',
    style: 'slides',
    box: [0, 40, 640, 300],
    mobile: [20, 40, 280, 260],
    properties: { type: 'BoxSlideShowProperties', autoPlay: false, transition: 'NoTransition' },
    parts: [slide('one', [sound]), slide('two', [])],
  }
  const back = moving(background('ink', 'kiln.jpg'), 'kiln', 6)
  Object.assign(back['mediaRef'] as object, { hasAudio: true, mute: false })
  const behind: Part = { ...mediaBox(back, [0, 2200, 300, 200], [0, 2200, 280, 200], []), id: 'behind' }
  const { address } = await serve({ site: siteOf([slides, film('left', 0), film('right', 320), behind]) })
  const page = await openLive(address)
  const heard = () =>
    page.evaluate(() => [
      ...[...document.querySelectorAll<HTMLVideoElement>('#left video, #right video')].map(film => !film.paused),
      document.getElementById('sound')!.dataset['state'] === 'playing',
    ])
  const start = (id: string) => page.click(`#${id}`, { position: { x: 40, y: 40 } })
  await page.click('#soundplay')
  await expect.poll(heard).toEqual([false, false, true])
  await start('left')
  await expect.poll(heard).toEqual([true, false, true])
  await start('right')
  await expect.poll(heard).toEqual([true, true, true])
  await page.locator('#behind').scrollIntoViewIfNeeded()
  const sight = () =>
    page.evaluate(() => {
      const { paused, muted } = document.querySelector<HTMLVideoElement>('#behind video')!
      return { paused, muted }
    })
  await expect.poll(sight).toEqual({ paused: false, muted: false })
  await page.click('#slidesnextButton')
  await expect.poll(heard).toEqual([true, true, false])
})

test('who pauses a video that still loads isn’t surprised by it', async () => {
  const page = await openPage()
  let arrive = (): void => {}
  const arrival = new Promise<void>(resolve => (arrive = resolve))
  await page.route('**/*.{webm,mp4}', route => arrival.then(() => route.continue()))
  await page.goto(host.address)
  await page.waitForSelector('#film video', { state: 'attached' })
  await page.click('#film', { position: { x: 60, y: 60 } })
  await page.click('#film button[aria-label="Pause"]')
  arrive()
  await expect.poll(() => stateOf(page)).toEqual({ playbackState: 'ready', wanted: 'paused', isPlaying: false })
})

test('the pointer over a player shows a preview, and a click makes it play on', async () => {
  const page = await sharedPlayers()
  await page.hover('#preview', { position: { x: 20, y: 20 } })
  await expect.poll(() => stateOf(page, 'preview')).toMatchObject({ playbackState: 'play_preview', isPlaying: true })
  await page.mouse.move(5, 600)
  await expect.poll(() => stateOf(page, 'preview')).toMatchObject({ playbackState: 'ready', isPlaying: false })
  await page.click('#preview', { position: { x: 20, y: 20 } })
  await expect.poll(() => stateOf(page, 'preview')).toEqual(playing)
})

test('the volume fades out and in again, and comes back when the visitor turns the sound on', async () => {
  const page = await sharedPlayers()
  const ask = (name: string, params = {}) =>
    page.evaluate(
      ([name, params]) => {
        window.feskInstance.pushBehaviorToHandle({ type: 'comp', name, targetId: 'film', params })
      },
      [name, params] as const,
    )
  const volumes = () =>
    page.evaluate(() => {
      const { volume } = window.feskInstance.$model.MediaAspect.playbackState['film']!
      return [volume, document.querySelector<HTMLVideoElement>('#film video')!.volume]
    })
  await ask('unMute')
  await page.waitForFunction(() => window.feskInstance.$model.MediaAspect.playbackState['film']!.muted === false)
  await ask('setVolume', { volume: 0.5 })
  await expect.poll(volumes).toEqual([0.5, 0.5])
  await ask('volumeFadeOut', { duration: 0.3 })
  await expect.poll(volumes).toEqual([-0.5, 0])
  await ask('volumeFadeOut', { duration: 0.1 })
  await ask('volumeFadeIn', { duration: 0.3 })
  await expect.poll(volumes).toEqual([0.5, 0.5])
  await ask('volumeFadeOut')
  await expect.poll(volumes).toEqual([-0.5, 0])
  await ask('unMute')
  await expect.poll(volumes).toEqual([0.5, 0.5])
})

test('on responsive sites a player shows its film, and in full screen its controls stay at the lower edge', async () => {
  const film = player('film', moving(background('ink', 'kiln.jpg'), 'kiln', 6), [0, 0, 640, 427], [0, 0, 280, 187])
  const site = siteOf([film])
  const html = `<style>
    #film { position: relative; width: 600px; height: 400px }
    #filminlineContent { position: absolute; inset: 0 }
    #filminlineContent > :first-child { position: absolute; inset: 164px 264px }
    #filminlineContent > :last-child { position: absolute; inset: auto 0 0; height: 48px }
  </style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const { address } = await serve({ site, rendersPages: true })
  const page = await openPage()
  await page.goto(address)
  const video = page.locator('#film video')
  await video.waitFor({ state: 'attached' })
  const picture = page.locator('#film quv-image')
  expect(await picture.boundingBox()).toMatchObject({ width: 600, height: 400 })
  // Beside the button, too.
  await page.click('#film', { position: { x: 60, y: 200 } })
  await expect.poll(() => stateOf(page)).toEqual(playing)
  await page.click('#film button[aria-label*="ull"]')
  await page.waitForFunction(() => document.fullscreenElement?.id === 'film')
  const { width, height } = page.viewportSize()!
  const controls = page.locator('#filminlineContent > :last-child')
  await expect.poll(() => controls.boundingBox()).toEqual({ x: 0, y: height - 48, width, height: 48 })
})

test('in grids a player shows its film, and in full screen its controls stay at the lower edge', async () => {
  const page = await openPage()
  await page.goto(`${host.address}/?layoutMechanism=mesh`)
  const film = page.locator('#film video')
  await film.waitFor({ state: 'attached' })
  expect(await film.boundingBox()).toMatchObject({ width: 640, height: 427 })
  await page.click('#film button[aria-label*="ull"]')
  await page.waitForFunction(() => document.fullscreenElement?.id === 'film')
  const { height } = page.viewportSize()!
  const controls = page.locator('#film [id]:has(> input[type=range])')
  await expect.poll(() => controls.boundingBox()).toMatchObject({ y: height - 48, height: 48 })
  expect((await film.boundingBox())!.height).toBeGreaterThan(700)
})
