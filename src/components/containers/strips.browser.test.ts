// Tests strips with columns on the example site.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'
import type { FeskInstance } from '../../view-model'

declare const feskInstance: FeskInstance

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

const phone = {
  viewport: { width: 390, height: 800 },
  isMobile: true,
  hasTouch: true,
  userAgent:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) ' +
    'AppleWebKit/605.1.15 Version/17.0 Mobile/15E148 Safari/604.1',
}

/** The height of the strip, and the position and height of each column and of the strip below. */
const places = (page: Page) =>
  page.evaluate(() => {
    const strip = document.querySelector('section')!
    const columns = document.querySelectorAll(`#${strip.id}inlineContent > *`)
    const [first, ...others] = [strip, ...columns, strip.nextElementSibling!].map(element =>
      element.getBoundingClientRect(),
    )
    return [first!.height, ...others.map(({ top, height }) => [top - first!.top, height].map(Math.round))] as Places
  })
/** Adds lines to a text in a column, in the way site code does it. */
const write = (page: Page, lines: number) =>
  page.evaluate(lines => {
    const items = Object.entries(feskInstance.$model.data.document_data)
    const [id] = items.find(([, { text }]: [string, any]) => text?.includes('and two days down'))!
    feskInstance.updateDataItemField(id, 'text', `<p>up, and two days down</p>${'<p>and more</p>'.repeat(lines)}`)
  }, lines)

type Place = [top: number, height: number]
type Places = [height: number, first: Place, second: Place, third: Place, next: Place]
test.each([
  [
    'all columns grow if they are side by side',
    {},
    [460, [15, 430], [15, 430], [15, 430], [460, 640]],
    (height: number) => [height, [15, height - 30], [15, height - 30], [15, height - 30], [height, 640]],
  ],
  [
    'on phones the next column moves down',
    phone,
    [420, [15, 120], [150, 120], [285, 120], [420, 812]],
    (height: number) => [height, [15, 120], [150, height - 300], [height - 135, 120], [height, 812]],
  ],
])('a strip grows and shrinks with a text in one of its columns: %s', async (_, options, designed, grown) => {
  const page = await openPage(options)
  await page.goto(`${host.address}/workshop`)
  await expect.poll(() => places(page).catch(() => undefined)).toEqual(designed)
  await write(page, 60)
  await expect.poll(async () => (await places(page))[0]).toBeGreaterThan(600)
  const now = await places(page)
  expect(now).toEqual(grown(now[0]))
  await write(page, 0)
  await expect.poll(() => places(page)).toEqual(designed)
})

test("a strip's picture loads once, when it comes near, and is covered by the strip's colour", async () => {
  const page = await openPage()
  const asked: string[] = []
  page.on('request', request => void (request.url().includes('kiln.jpg') && asked.push(request.url())))
  await page.goto(`${host.address}/workshop`)
  await page.waitForFunction('window.APP_LOADED')
  await page.waitForTimeout(300)
  expect(asked).toEqual([])
  const strip = page.locator('section')
  await strip.scrollIntoViewIfNeeded()
  const layers = () =>
    strip.evaluate(({ id }) =>
      [...document.getElementById(`${id}backdrop`)!.children].map(layer => {
        const picture = layer.querySelector('img')
        return picture ? /\w+\.jpg/.exec(picture.src)?.[0] : getComputedStyle(layer).backgroundColor
      }),
    )
  await expect.poll(layers).toEqual(['kiln.jpg', 'rgba(78, 36, 19, 0.35)'])
  expect(asked).toHaveLength(1)
})
