import { expect, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { openPage, takeConsole } from '../../../tests/browser'

async function openFilms() {
  const host = await startHost({ rendersPages: true })
  const page = await openPage()
  await page.goto(`${host.address}/films`)
  await page.evaluate(`frames = [...document.querySelectorAll('iframe')]`)
  await page.waitForFunction('window.APP_LOADED')
  const words = (id: string) => page.locator(`#${id}`).getAttribute('data-state')
  return { host, page, words }
}

test('frames that the server drew get their players, and Back leaves the page at once', async () => {
  const { host, page } = await openFilms()
  const frame = page.frameLocator('#film-wheel iframe')
  await frame.getByRole('button', { name: 'Play' }).click()
  await frame.getByRole('button', { name: 'Pause' }).waitFor()
  expect(await page.evaluate(`frames.length === 4 && frames.every(frame => frame.isConnected)`)).toBe(true)

  const before = await page.evaluate('history.length')
  await page.evaluate(`feskInstance.updateDataItemField('film-wheel-data', 'videoId', 'another-bowl')`)
  await frame.getByText('another-bowl').waitFor()
  expect(await page.evaluate('history.length')).toBe(before)
  await host.close()
})

test('one sound plays at a time, and goes on from where the visitor wants', async () => {
  const { host, page, words } = await openFilms()
  await page.click('#sound-bowlsplay')
  await expect.poll(() => page.textContent('#sound-bowlstime')).toMatch(/ 0:07$/)
  await page.click('#sound-fireplay')
  await expect.poll(() => words('sound-bowls')).toBe('resting')
  expect(await words('sound-fire')).toBe('playing')
  await page.locator('#sound-bowlsprogress').fill('5')
  await expect.poll(() => page.textContent('#sound-bowlstime')).toBe('0:05 / 0:07')
  await page.click('#sound-bowlsplay')
  // It ends by itself.
  await expect.poll(() => page.textContent('#sound-bowlstime')).toBe('0:07 / 0:07')
  await expect.poll(() => words('sound-bowls')).toBe('resting')
  await host.close()
})

test('a sound that fails is asked for once more, then the player says so', async () => {
  const { host, page, words } = await openFilms()
  host.fail('fire.wav', 404)
  await page.click('#sound-fireplay')
  await expect.poll(() => page.textContent('#sound-firemessage')).toContain('can’t be played')
  expect([host.received('fire.wav').length, await words('sound-fire')]).toEqual([2, 'resting'])
  const told = takeConsole().filter(line => !line.startsWith('Failed to load'))
  expect(told).toEqual([expect.stringContaining('"sound-fire" can\'t be played')])
  await host.close()
})
