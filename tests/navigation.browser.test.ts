// From page to page, as in a good browser.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startHost, type Host } from '../dev-host'
import { openPage } from './browser'

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

test('the old page gives way to the new one, and three quick clicks end on the third', async () => {
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED && feskInstance.$model.parts.AnimationAspect')
  await page.mouse.wheel(0, 900)
  const opacityOf = (id: string) => page.evaluate(id => Number(getComputedStyle(document.getElementById(id) ?? document.body).opacity), id)
  await page.evaluate(() => {
    const seen = new Set<string>()
    const look = () => {
      const [old, still] = [document.getElementById('home')!, document.querySelector('#SITE_BACKGROUND > [inert]')]
      const isWhole = old.innerText.includes('We dig our clay')
      const opacities = [old, still].map(element => Number(element && getComputedStyle(element).opacity))
      const isFading = opacities.every(opacity => opacity > 0 && opacity < 1)
      if (isFading) seen.add(`${isWhole ? 'all' : 'nothing'} of the page fades with its background`)
      requestAnimationFrame(look)
    }
    look()
    Object.assign(window, { seen })
  })
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  await expect.poll(() => page.evaluate('[...seen]')).toEqual(['all of the page fades with its background'])
  await expect.poll(() => page.evaluate('feskInstance.$model.NavigationBaseAspect.isduringTransition')).toBe(false)
  expect([
    await opacityOf('workshop'), await page.evaluate(() => scrollY), await page.title(),
  ]).toEqual([1, 0, 'Workshop | Salvenna Pottery'])
  expect(await page.locator('#SITE_BACKGROUND > [inert]').count()).toBe(0)

  for (const name of ['Pots', 'Home', 'Workshop']) await page.getByRole('link', { name, exact: true }).first().click()
  const shown = () => page.evaluate(() =>
    [...document.querySelectorAll('#SITE_PAGES > div')].filter(element => element.getClientRects().length).map(({ id }) => id),
  )
  await expect.poll(shown).toEqual(['workshop'])
  await expect.poll(() => page.evaluate('feskInstance.$model.NavigationBaseAspect.isduringTransition')).toBe(false)
  expect(new URL(page.url()).pathname).toBe('/workshop')
})

test('the site speaks the language that its visitor chooses, on every page, until he goes back', async () => {
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const heading = () => page.evaluate(() => [document.documentElement.lang, document.querySelector('h1')?.textContent])
  await page.getByRole('combobox', { name: 'Language' }).selectOption('pt')
  await expect.poll(heading).toEqual(['pt', 'Feito devagar,usado todos os dias'])
  await page.getByRole('link', { name: 'Oficina', exact: true }).click()
  await expect.poll(() => page.title()).toBe('Oficina | Salvenna Pottery')
  expect(page.url()).toBe(`${host.address}/workshop?lang=pt`)
  await page.reload()
  await page.getByRole('link', { name: 'Peças', exact: true }).waitFor()
  await page.goto(`${host.address}/?lang=xx`)
  await expect.poll(heading).toEqual(['en', 'Made slowly,used every day'])
})
