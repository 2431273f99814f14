// Checks the style rules and fonts of texts.
import { expect, test } from 'vitest'
import { skinsMap } from '../../componentsCore'
import { skin } from '../../componentsCore/skin-utils/format'
import { getTextCss, getTextFonts } from './textStyle'

skinsMap.addBatch({ text: skin({ css: { '%': 'color:red' } }) })
const themeData = { color: ['', '0,0,255'], font: [] }
/**
 * `site` is spread last, so a test can add props such as `isResponsive` or replace the ones given
 * here.
 */
const cssOf = (properties: object, site: object = {}) =>
  getTextCss('s', { getStyleData: () => ({ skin: 'text', style: { properties } }), themeData, ...site })!['s']

// The colour gets `!important` and the font size doesn't, as `textRule` adds the size separately.
test('settings for the whole text replace those of its parts', () => {
  expect(cssOf({ color: 'color_1', fontSize: '20px' })).toBe(
    '.s {color:red}\n.s * {color:rgba(0,0,255) !important;font-size:20px;}\n',
  )
})

test('on responsive sites the parts keep their settings, and sizes depend on the window', () => {
  // With this range the size is 16px in a window of 320px, 24px at 660px and 32px at 1000px.
  const site = { isResponsive: true, componentStyleBreakpointsData: { s: { min: 320, max: 1000 } } }
  const css = cssOf({ textScale__minFontSize: 16, textScale__maxFontSize: 32, fontFamily: 'lora,serif' }, site)
  const size = 'calc(16px + (32 - 16) * ((100vw - 320 * 1px) / (1000 - 320)))'
  expect(css).toContain(
    `\n.s p,.s h1,.s h2,.s h3,.s h4,.s h5,.s h6,.s ul,.s ol {font-family:lora,serif;font-size:${size};}`,
  )
})

// Braces and angle brackets are dropped from the value, and the rest of it stays: `left}</style>`
// becomes `left/style`.
test('a value can not end a rule', () =>
  expect(cssOf({ textAlign: 'left}</style>' })).toContain('.s * {text-align:left/style !important;}'))
test('a text without settings has only the rules of its skin', () => expect(cssOf({})).toBe('.s {color:red}'))

test('fonts that are used in the text are loaded', () => {
  // No style ids are passed, so the fonts can only come from the text's own data.
  const fontsOf = (compData: object) =>
    getTextFonts([], { getStyleData: () => undefined, generalTheme: themeData, compData })
  // Only the first family of a declaration counts, without its quotes and in lower case, so
  // `arial` is not in the list.
  expect(fontsOf({ text: `<p style="font-family:'Open Sans',arial">a</p>` })).toEqual(['open sans'])
  expect(fontsOf({ text: '<p style="font-family:&quot;Open Sans&quot;,arial">a</p>' })).toEqual(['open sans'])
  // A list in `usedFonts` is taken instead of searching the text, and repeated names are merged.
  expect(fontsOf({ usedFonts: ['lora', 'lora'] })).toEqual(['lora'])
})
