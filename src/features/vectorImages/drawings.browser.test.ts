/*
 * Checks in a real browser how drawings arrive and what becomes of them: the view box that is
 * fitted to the shape, the owner's colours, and what the server already writes into a page. Each
 * test serves a site, opens it and polls, because the browser changes drawings some time after the
 * page has loaded. The first test swaps the response for one drawing, the second adds a button to
 * the example site, and the last writes drawings into a temporary folder and compares a page
 * without JavaScript to one with it.
 */
import { cpSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { exampleSite, siteOf } from '../../../dev-host'
import { openPage, serve, takeConsole } from '../../../tests/browser'
import type { DocumentStructure } from '../../page/records'

/**
 * Three places try to set window.hacked: the load handler, the script and the error handler of the
 * image. The path starts at 2,3 and is 4 wide and 6 high, so the fitted view box differs clearly
 * from the given one.
 */
const hostile = `<svg data-type="color" viewBox="0 0 10 10" onload="window.hacked = 1" xmlns="http://www.w3.org/2000/svg">
  <script>window.hacked = 2</script><image href="x" onerror="window.hacked = 3"/>
  <g><path data-color="1" fill="#000000" d="M2 3h4v6h-4z"/></g></svg>`

test('a drawing closes around what is drawn, in its owner’s colours, and runs nothing', async () => {
  const host = await serve({ hasReports: true })
  const page = await openPage()
  // The route has to exist before the page is opened, or the real drawing could be fetched first.
  await page.route('**/shapes/jug.svg', route => route.fulfill({ contentType: 'image/svg+xml', body: hostile }))
  await page.goto(`${host.address}/workshop?sampleratio=none`)
  const svg = page.locator('[data-svg-id="jug.svg"] svg')
  // Waiting for the fitted box also makes sure that the drawing has been processed before its
  // content is examined below.
  await expect.poll(() => svg.getAttribute('viewBox')).toBe('2 3 4 6')
  const shown = await svg.evaluate(drawn => [
    getComputedStyle(drawn.querySelector('path')!).fill,
    drawn.querySelector('script'),
    'hacked' in window,
  ])
  // The path says black, so this colour can only come from the site's settings.
  expect(shown).toEqual(['rgb(169, 83, 47)', null, false])
  // Drawings without a size are reported. A busy machine lays the page out late, and then there is a second report.
  const reports = () => host.received('/bi/').filter(({ query }) => query['evid'] === '433')
  await expect.poll(() => reports()[0]).toMatchObject({ query: { id: 'jug.svg' } })
})

test('a drawing on a button closes around what is drawn too', async () => {
  const site = exampleSite()
  // The skin of this button names its drawing, so the test covers a component other than the two
  // for vector images.
  site.pages['home']!.structure.components!.push({
    id: 'close',
    type: 'Component',
    componentType: 'wysiwyg.viewer.components.PopupCloseIconButton',
    skin: 'svgshape.v2.Svg_email',
    layout: { x: 0, y: 0, width: 40, height: 40 },
  } as DocumentStructure)
  const host = await serve({ site })
  const page = await openPage()
  await page.goto(host.address)
  await expect.poll(() => page.locator('#close svg').getAttribute('viewBox')).toBe('3 5 18 14')
})

test('pages of the server come with drawings that have a plain style sheet, and get the others in the browser', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'site-'))
  // Registered at once, so the folder is removed even if a later step fails.
  onTestFinished(() => rmSync(folder, { recursive: true }))
  // The fill comes from the style sheet alone: if the sheet is missing, the path is black.
  const styled = (css: string) =>
    `<svg data-type="ugc" viewBox="0 0 9 9"><style>${css}</style><path class="cls-1" d="M0 0h9v9z"/><image/></svg>`
  const box = [0, 0, 90, 90] as const
  const data = { type: 'VectorImage', svgId: 'styled.svg' }
  const design = { type: 'VectorImageDesignData', overrideColors: { color1: '#00a' } }
  // The photo uses a drawing as the shape that it is cut to, the same one whose style sheet isn't
  // plain.
  const photo = { type: 'Image', uri: 'jug.jpg', width: 1500, height: 1000, crop: { svgId: 'styled.svg' } }
  const site = siteOf([
    { id: 'styled', style: 'drawing', box, mobile: box, data },
    { id: 'plain', style: 'drawing', box, mobile: box, data: { ...data, svgId: 'plain.svg' } },
    { id: 'cut', style: 'roundPhoto', box, mobile: box, data: photo },
    { id: 'tinted', style: 'drawing', box, mobile: box, data: { ...data, svgId: 'tinted.svg' }, design },
  ])
  // The fonts are only read, so a link is enough. The media folder is copied, because the test
  // adds files to it and would otherwise write into the site's own folder.
  symlinkSync(join(site.folder, 'fonts'), join(folder, 'fonts'))
  cpSync(join(site.folder, 'media'), join(folder, 'media'), { recursive: true })
  // The media query is what makes this style sheet more than plain. On a screen it always applies,
  // so the path must turn green in the end.
  writeFileSync(join(folder, 'media', 'shapes', 'styled.svg'), styled('@media screen{.cls-1{fill:#0a0}}'))
  writeFileSync(join(folder, 'media', 'shapes', 'plain.svg'), styled('.cls-1{fill:#a00}'))
  // The drawing itself is black. The design above overrides its first colour with #00a, which the
  // browser reports as rgb(0, 0, 170).
  const tint = '<svg data-type="tint" viewBox="0 0 9 9"><path fill="black" d="M0 0h9v9z"/></svg>'
  writeFileSync(join(folder, 'media', 'shapes', 'tinted.svg'), tint)
  const host = await serve({ site: { ...site, folder }, rendersPages: true })
  const colorOf = (drawn: Element) => getComputedStyle(drawn).fill
  // Without JavaScript, the page shows just what the server has written, so these two colours
  // can't have been added later.
  const plainPage = await openPage({ javaScriptEnabled: false })
  await plainPage.goto(host.address)
  expect(await plainPage.locator('#plain path').evaluate(colorOf)).toBe('rgb(170, 0, 0)')
  expect(await plainPage.locator('#tinted path').evaluate(colorOf)).toBe('rgb(0, 0, 170)')
  const page = await openPage()
  await page.goto(host.address)
  const path = page.locator('#styled path')
  // The browser has to fetch this drawing itself, so its colour appears only after a while.
  await expect.poll(() => path.evaluate(colorOf)).toBe('rgb(0, 170, 0)')
  // The attributes that the server has written around it say that it is an upload, whose lines are scaled.
  expect(await path.evaluate(drawn => getComputedStyle(drawn).vectorEffect)).toBe('none')
  // The shape itself contains a picture, which stays as it is.
  await expect.poll(() => page.locator('#cut [data-type=image]').getAttribute('xlink:href')).toContain('jug.jpg')
  // It was drawn anew, because the server didn't know the shape.
  expect(takeConsole().join()).toContain('svgcutimg')
})
