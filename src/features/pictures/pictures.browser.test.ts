/*
 * Checks in a real browser what visitors see when pictures or fonts are missing, slow or refused,
 * and which colour the page itself has. Each test serves a site, brings about the trouble with a
 * missing file, a held request or a failing host, and then polls, because the code that helps only
 * comes after the first render.
 */
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { image, siteOf } from '../../../dev-host'
import { photo } from '../../../dev-host/site/parts'
import { openLive, openPage, phone, serve, takeConsole } from '../../../tests/browser'

test.each([{}, phone])('a picture whose file is gone leaves a quiet place with its text (%#)', async options => {
  const items = [{ ...image('jug.jpg', 'A jug'), uri: 'gone.jpg' }]
  const data = { type: 'ImageList', items }
  const properties = { type: 'MatrixGalleryProperties', numCols: 1, maxRows: 1, galleryImageOnClickAction: 'zoomMode' }
  const box = [0, 0, 300, 200] as const
  const host = await serve({
    site: siteOf([{ id: 'gallery', style: 'matrixGallery', box, mobile: box, data, properties }]),
  })
  const page = await openPage(options)
  await page.goto(host.address)
  /** The height that its text takes, which is the whole one: below it, the browser's sign isn't seen. */
  const share = (picture: string) =>
    page
      .locator(picture)
      .last()
      .evaluate(element => {
        // The text is drawn by `::before`, with the content that the late style sheet takes from
        // `alt`.
        const text = getComputedStyle(element, '::before')
        const { overflow, height } = getComputedStyle(element)
        // Equal heights alone would also hold for a picture that has collapsed to nothing, so more
        // than 100 pixels are asked for.
        return [text.content, text.height === height && Number.parseFloat(height) > 100, overflow]
      })
  const whole = ['"A jug"', true, 'hidden']
  await expect.poll(() => share('#gallery img')).toEqual(whole)
  // The enlarged picture in the dialog is another element with the same missing file, and must
  // look the same.
  await page.locator('#gallerydisplayer0link').click()
  await page.getByRole('dialog').waitFor()
  await expect.poll(() => share('[role=dialog] img[alt="A jug"]')).toEqual(whole)
  takeConsole()
})

test('a picture stays while a sharper one is on its way, also when the late code comes', async () => {
  const box = [0, 0, 300, 200] as const
  const host = await serve({ site: siteOf([{ id: 'photo', ...photo('jug.jpg', 'A jug', box) }]) })
  const page = await openPage({ isPainted: true })
  let letIn = () => {}
  // Holds back the late code until `letIn` is called, so that the sharper picture is already on
  // its way when its styles arrive.
  const late = new Promise<void>(resolve => {
    letIn = resolve
  })
  await page.route(/-answers\.js/, route => late.then(() => route.continue()))
  // The handler neither answers nor refuses, so this request stays open until the end of the test.
  await page.route(/sharper/, () => {})
  // The held script could keep the load event from coming, so the test doesn't wait for it.
  await page.goto(host.address, { waitUntil: 'commit' })
  const picture = page.locator('#photo img')
  const isThere = () => picture.evaluate((img: HTMLImageElement) => img.complete && img.naturalWidth > 200)
  await expect.poll(isThere).toBe(true)
  // The spread of the first colour channel tells a photo from an empty place: a plain area has a
  // spread of about 0.
  const variety = async () => (await sharp(await picture.screenshot()).stats()).channels[0]!.stdev
  const before = await variety()
  expect(before).toBeGreaterThan(10)

  await picture.evaluate((img: HTMLImageElement) => {
    img.src = '/sharper.jpg'
  })
  letIn()
  // This `overflow` comes from the late style sheet, so from here on its rules apply.
  await expect.poll(() => picture.evaluate(img => getComputedStyle(img).overflow)).toBe('hidden')
  // With 0 digits the two may differ by less than 0.5. A picture replaced by its grey place would
  // differ far more.
  expect(await variety()).toBeCloseTo(before, 0)
})

test('a font that a busy server has refused comes when it can', async () => {
  const host = await serve()
  const page = await openPage()
  host.fail('/fonts/', 503)
  await page.goto(host.address)
  const states = () => page.evaluate(() => [...document.fonts].map(({ status }) => status))
  // A rule in a sheet of the page itself, which the code may read and write anew.
  await page.addStyleTag({ content: '@font-face { font-family: Own; src: url(/fonts/own.woff2) }' })
  // Texts that come later need the whole font.
  await page.evaluate(() => document.fonts.load('16px "work sans"', 'Ж').catch(() => {}))
  // A refused font rejects the promise. That is expected here, and the state is read from
  // `document.fonts` instead.
  await page.evaluate(() => document.fonts.load('16px Own').catch(() => {}))
  expect(await states()).toContain('error')
  host.restore()
  // The first new request comes 2 seconds after a failure, and a second one 6 seconds after the
  // next failure, so polling needs far longer than usual.
  await expect.poll(states, { timeout: 10_000 }).not.toContain('error')
  // Otherwise its text would vanish until the font comes.
  expect(await page.evaluate(() => [...document.fonts].find(({ family }) => family === 'Own')!.display)).toBe('swap')
  takeConsole()
})

test('where one scrolls faster than the browser paints, it shows the colour of the page, but not on paper', async () => {
  const host = await serve()
  const page = await openLive(host.address)
  // Despite its name, `id` takes any selector, such as `body`.
  const colorOf = (id: string) => page.evaluate(id => getComputedStyle(document.querySelector(id)!).backgroundColor, id)
  await expect.poll(() => colorOf('body')).toBe(await colorOf('#SITE_BACKGROUNDcurrent'))
  // With a colour of its own, the root would let the body hide what owners put behind the page.
  expect(await colorOf('html')).toBe('rgba(0, 0, 0, 0)')
  await page.emulateMedia({ media: 'print' })
  expect(await colorOf('body')).toBe('rgba(0, 0, 0, 0)')
})
