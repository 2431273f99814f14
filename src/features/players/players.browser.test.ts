import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, onTestFinished, test } from 'vitest'
import { background, type Host, type Part, siteOf, startHost } from '../../../dev-host'
import { moving, player } from '../../../dev-host/site/parts'
import { openLive, openPage, phone, serve, takeConsole } from '../../../tests/browser'

const sound = (id: string, style: 'sound' | 'roundSound', uri: string, y: number): Part => ({
  id,
  style,
  box: [0, y, 480, 76],
  mobile: [20, y, 280, 76],
  data: { type: 'AudioPlayer', uri, title: 'What the kiln says', artist: 'Salvenna' },
  properties: { type: 'AudioPlayerProperties', autoplay: false, loop: style === 'roundSound', volume: 80 },
})
const film = moving(background('ink', 'kiln.jpg'), 'kiln', 6)

let host: Host
beforeAll(async () => {
  const site = siteOf([
    sound('sound-bowls', 'sound', 'bowls.wav', 20),
    sound('sound-fire', 'roundSound', 'fire.wav', 120),
    player('film-kiln', film, [0, 1440, 640, 427], [20, 1580, 280, 187]),
  ])
  host = await startHost({ site, rendersPages: true })
})
afterEach(() => host.restore())
afterAll(() => host.close())

async function openFilms(options = {}) {
  const page = await openLive(host.address, options)
  const words = (id: string) => page.locator(`#${id}`).getAttribute('data-state')
  return { page, words }
}

test('frames that the server drew get their players, and Back leaves the page at once', async () => {
  const { address } = await serve({ rendersPages: true })
  const page = await openPage()
  await page.goto(`${address}/films`, { waitUntil: 'domcontentloaded' })
  await page.evaluate(`frames = [...document.querySelectorAll('iframe')]`)
  await page.waitForFunction('window.APP_LOADED')
  const frame = page.frameLocator('#film-wheel iframe')
  await frame.getByRole('button', { name: 'Play' }).click()
  await frame.getByRole('button', { name: 'Pause' }).waitFor()
  expect(await page.evaluate(`frames.length === 4 && frames.every(frame => frame.isConnected)`)).toBe(true)

  const before = await page.evaluate('history.length')
  await page.evaluate(`feskInstance.updateDataItemField('film-wheel-data', 'videoId', 'another-bowl')`)
  await frame.getByText('another-bowl').waitFor()
  expect(await page.evaluate('history.length')).toBe(before)
})

test('one sound plays at a time, and goes on from where the visitor wants', async () => {
  const { page, words } = await openFilms()
  await page.click('#sound-bowlsplay')
  await expect.poll(() => page.textContent('#sound-bowlstime')).toMatch(/ 0:07$/)
  await page.click('#sound-fireplay')
  await expect.poll(() => words('sound-bowls')).toBe('resting')
  expect(await words('sound-fire')).toBe('playing')
  await page.locator('#sound-bowlsprogress').fill('5')
  await expect.poll(() => page.textContent('#sound-bowlstime')).toBe('0:05 / 0:07')
  await page.click('#sound-bowlsplay')
  // The sound plays to its end.
  await expect.poll(() => page.textContent('#sound-bowlstime')).toBe('0:07 / 0:07')
  await expect.poll(() => words('sound-bowls')).toBe('resting')
})

test('a sound obeys media keys, and after a gap in the network it goes on from where it was', async () => {
  const page = await openPage()
  // The sounds aren't in the page.
  await page.addInitScript(`
    sounds = []
    const create = document.createElement
    document.createElement = function (name, ...more) {
      const element = create.call(this, name, ...more)
      if (name === 'audio') sounds.push(element)
      return element
    }`)
  await page.goto(host.address)
  const last = (what: string) => page.evaluate(`void sounds.at(-1).${what}`)
  const state = () => page.locator('#sound-bowls').getAttribute('data-state')
  const place = async () => Number.parseFloat((await page.inputValue('#sound-bowlsprogress')) ?? '')
  await page.click('#sound-bowlsplay')
  await expect.poll(() => page.textContent('#sound-bowlstime')).toMatch(/ 0:07$/)
  await last('pause()')
  await expect.poll(state).toBe('resting')
  await last('play()')
  await expect.poll(state).toBe('playing')
  await last('pause()')
  await expect.poll(state).toBe('resting')

  await page.locator('#sound-bowlsprogress').fill('4')
  const fail = `dispatchEvent(new Event('error'))`
  const loaded = page.evaluate(`new Promise(done => sounds.at(-1).addEventListener('seeked', done, { once: true }))`)
  await last(fail)
  await loaded
  expect(await place()).toBeGreaterThanOrEqual(4)
  await last(fail)
  await expect.poll(() => page.textContent('#sound-bowlsmessage')).toContain('can’t be played')
  expect(takeConsole()).toEqual([expect.stringContaining('"sound-bowls" can\'t be played')])
  await page.click('#sound-bowlsplay')
  await expect.poll(place).toBeGreaterThan(4)
  expect(await page.evaluate('sounds.length')).toBe(2)
})

test('a sound that fails is asked for once more, then the player says so, also where it is small', async () => {
  const { page, words } = await openFilms(phone)
  host.fail('fire.wav', 404)
  await page.click('#sound-fireplay')
  await expect.poll(() => page.textContent('#sound-firemessage')).toContain('can’t be played')
  expect([host.received('fire.wav').length, await words('sound-fire')]).toEqual([2, 'resting'])
  const [player, title, message] = await Promise.all(
    ['', 'title', 'message'].map(part => page.locator(`#sound-fire${part}`).boundingBox()),
  )
  expect(title!.y).toBeGreaterThanOrEqual(player!.y)
  expect(message!.y + message!.height).toBeLessThanOrEqual(player!.y + player!.height)
  const told = takeConsole().filter(line => !line.startsWith('Failed to load'))
  expect(told).toEqual([expect.stringContaining('"sound-fire" can\'t be played')])
})

/** A radio that sends two seconds to everybody who comes, from wherever he wants to go on. */
async function startRadio() {
  const [header, silence] = [Buffer.alloc(44), Buffer.alloc(2 * 352_800)]
  const parts = [
    [0, 'RIFF\xff\xff\xff\xffWAVEfmt '],
    [16, '\x10\0\0\0\x01\0\x04\0'],
    [24, '\x44\xac\0\0\x20\x62\x05\0\x08\0\x10\0'],
    [36, 'data\xff\xff\xff\xff'],
  ] as const
  for (const [place, text] of parts) header.write(text, place, 'latin1')
  const listeners: ServerResponse[] = []
  const radio = createServer((_, response) => {
    listeners.push(response.writeHead(200, { 'content-type': 'audio/wav' }))
    response.write(Buffer.concat([header, silence]))
  })
  await new Promise<void>(done => radio.listen(0, '127.0.0.1', done))
  onTestFinished(() => {
    radio.close()
    radio.closeAllConnections()
  })
  return { address: `http://127.0.0.1:${(radio.address() as AddressInfo).port}/live`, listeners }
}

test('a radio is heard again after a gap in the network', async () => {
  const { address, listeners } = await startRadio()
  const { page } = await openFilms()
  await page.evaluate(`feskInstance.updateDataItemField('sound-bowls-data', 'uri', '${address}')`)
  const isHeard = () =>
    page.evaluate(`new Promise(done => {
      const radio = document.querySelector('#sound-bowls audio')
      radio.addEventListener('playing', () => done(radio.duration), { once: true })
    })`)
  await page.click('#sound-bowlsplay')
  expect(await isHeard()).toBe(Infinity)
  const again = isHeard()
  listeners[0]!.destroy()
  await again
  takeConsole()
})

test('a bar leads to any place in its video, which rests meanwhile and then plays on', async () => {
  const { page } = await openFilms()
  const bar = page.locator('#film-kiln [aria-label=Position]')
  await page.locator('#film-kiln').scrollIntoViewIfNeeded()
  await page.waitForSelector('#film-kiln video', { state: 'attached' })
  await page.locator('#film-kiln').getByRole('button', { name: 'Play' }).last().click()
  await expect.poll(() => bar.isEnabled()).toBe(true)
  const { x, y, width, height } = (await bar.boundingBox())!
  const film = () =>
    page.evaluate(
      `(({ paused, currentTime }) => [paused, currentTime > 2])(document.querySelector('#film-kiln video'))`,
    )
  await page.mouse.move(x + 1, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + width / 2, y + height / 2)
  await expect.poll(film).toEqual([true, true])
  // A preview is shown while seeking.
  expect(await page.locator('#film-kiln video').count()).toBe(2)
  await page.mouse.up()
  await expect.poll(film).toEqual([false, true])
})

test('full screen shows the whole film on a phone, and leads back to its place on the page', async () => {
  const { page } = await openFilms(phone)
  const film = page.locator('#film-kiln')
  await film.scrollIntoViewIfNeeded()
  const place = await page.evaluate(() => scrollY)
  await film.getByRole('button', { name: 'Full screen' }).click()
  const leave = film.getByRole('button', { name: 'Leave full screen' })
  await leave.waitFor()
  const { width, height } = (await film.locator('video').boundingBox())!
  expect(width / height).toBeCloseTo(1.5, 1)
  await leave.click()
  await leave.waitFor({ state: 'detached' })
  expect([place > 0, await page.evaluate(() => scrollY)]).toEqual([true, place])
})
