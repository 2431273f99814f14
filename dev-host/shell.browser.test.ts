/*
 * Checks in a real browser what a page does before the viewer's code runs, or without it. Each
 * test starts a host that draws pages on the server and opens one of its addresses. Two tests
 * replace the scripts under `/assets/` with empty ones, so that only the scripts written into the
 * page can act; the other turns scripts off.
 */
import { expect, test } from 'vitest'
import { openPage, serve, takeConsole } from '../tests/browser'

test('the scripts in the page run without the viewer, and its first beat arrives', async () => {
  const host = await serve({ rendersPages: true, hasReports: true })
  const page = await openPage()
  await page.route(/\/assets\/.*\.js$/, route => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await page.goto(`${host.address}/workshop`)
  // The beat is sent on its own time, so the test polls for it.
  await expect.poll(() => host.received(/^\/bi\/bt.*&et=1&/)).toHaveLength(1)
  expect(await page.title()).toBe('Workshop | Salvenna Pottery')
})

test('without scripts, a guarded page says why it is empty, and leads home', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto(`${host.address}/seconds?lang=pt`)
  const line = page.locator('noscript p')
  expect(await line.textContent()).toContain('Esta página precisa de scripts')
  // The paragraph's large padding is inside its box, so a small `y` shows that nothing stands
  // above it.
  expect((await line.boundingBox())!.y).toBeLessThan(100)
  await page.click('noscript a')
  await page.getByText('Made slowly').waitFor()
  // The guarded page comes with status 403, which the browser logs.
  await expect.poll(() => takeConsole().join()).toContain('403')
})

test('texts stand in their own fonts before the files of those are there', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  let release = (): void => undefined
  // A promise runs its function at once, so `release` is the real one before any font is
  // requested.
  const isReleased = new Promise<void>(resolve => (release = resolve))
  const asked: string[] = []
  await page.route(/\.woff2$/, route => {
    asked.push(route.request().url())
    return isReleased.then(() => route.continue())
  })
  await page.route(/\/assets\/.*\.js$/, route => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await page.goto(`${host.address}/workshop`, { waitUntil: 'domcontentloaded' })
  const places = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('#SITE_CONTAINER :is(h1, h2, p, a)')].map(text => {
        // A range measures the text itself. The element's box could stay the same while its
        // letters change width.
        const range = document.createRange()
        range.selectNodeContents(text)
        const { left, top, width, height } = range.getBoundingClientRect()
        return [text.textContent, left, top, width, height]
      }),
    )
  const early = await places()
  const areFilesThere = () => page.evaluate(() => [...document.fonts].every(({ status }) => status === 'loaded'))
  // The count keeps the comparison below from passing with hardly any texts, and `false` proves
  // that the first measurement came before the fonts.
  expect([early.length > 20, await areFilesThere()]).toEqual([true, false])
  expect(asked, 'The files come after the first pictures.').toEqual([])
  release()
  // The viewer says so when its code is there.
  await page.evaluate(() => dispatchEvent(new Event('quvCodeLoaded')))
  await expect.poll(areFilesThere).toBe(true)
  // Equal places mean that no text moved when the fonts arrived.
  expect(await places()).toEqual(early)
})
