/*
 * Runs the markup functions of packages in a browser page and compares the texts that come back.
 * `inPage` gives access to the functions of the test page, whose calls are awaited here. The cases
 * cover texts of an older editor, changes for phones and vertical lines, and the cleaning of
 * drawings.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./markup.testPage')>('src/outside/markup.testPage.ts')

test('texts of an older editor keep their blue links and their lines', async () => {
  // The line height comes from the font that the test page returns for `font_8`, "15px/1.4em". The
  // link gets a blue wrapper of its own.
  expect(await page.migrate('<p class="font_8">See <a href="/a">a</a></p>')).toBe(
    '<p class="font_8" style="line-height: 1.4em;">See <span style="color: rgb(0, 0, 255);"><a href="/a">a</a></span></p>',
  )
  // Here the span around the link is reused: its class gives way to the blue color, and no second
  // span appears.
  expect(await page.migrate('<span class="color_3"><a href="/a">a</a></span>')).toBe(
    '<span style="color: rgb(0, 0, 255);"><a href="/a">a</a></span>',
  )
})

test('packages adapt texts to phones, links and vertical lines', async () => {
  expect(await page.adaptToPhone('<span style="font-size:13px">a</span>')).toContain('font-size: 14px')
  expect(await page.adaptToPhone('<span class="color_3">a</span>', 'color_3')).toContain('rgb(255, 0, 0)')
  expect(await page.link('<a dataquery="#visit">a</a>')).toBe('<a href="/visit">a</a>')
  // The turned text is the input of the second call, which must restore the original exactly,
  // without an empty style left behind.
  const turned = await page.turn('<p>a</p>', true)
  expect(turned).toContain('vertical-rl')
  expect(await page.turn(turned, false)).toBe('<p>a</p>')
})

test('an uploaded drawing is cleaned at once', async () => {
  // `clean` returns the results of the sanitizer and of the validator as a pair. For a good
  // drawing the second is null.
  const [cleaned, fault] = await page.clean('<svg viewBox="0 0 9 9"><script>x()</script><path d="M0 0"/></svg>')
  expect(cleaned).toMatchObject({ svg: expect.stringMatching(/^<svg(?!.*script).*data-type="ugc"/) })
  // A width without a height isn't enough to give a size. The sanitizer then returns an object
  // with the error, the validator just its text.
  expect([fault, await page.clean('<svg width="9"></svg>')]).toEqual([
    null,
    [{ error: 'SVG does not have viewBox nor width and height' }, 'SVG does not have viewBox nor width and height'],
  ])
})

test('a shape that a package fetches is cleaned before it is stored', async () => {
  const colored = '<svg viewBox="0 0 9 9"><path data-color="1" fill="#abc" onclick="x()"/></svg>'
  expect(await page.shape(colored)).toMatchObject({
    content: expect.not.stringContaining('onclick'),
    info: { svgType: 'shape', viewBox: '0 0 9 9', color1: '#abc' },
  })
})
