// Checks the style settings that apps get.
import { expect, test } from 'vitest'
import { testSite } from '../testSite'
import { compStyleParams, styleParamsOf } from './styleParams'
import { namedSiteColors } from './themePresets'

/**
 * Checks `styleParamsOf` on plain objects, one kind of setting per row, and then reads the same
 * settings through a test site, where they depend on the theme. The position in `colors` is the
 * number in a reference: `color_2` is the red `255,0,0`, and `color_9` has no entry.
 */
const colors = ['#000000', '#FFFFFF', '255,0,0']
const font = (fields: object) => JSON.stringify({ style: {}, ...fields })
/**
 * The line height follows from the size: 15 × 1.25 is 18.75, rounded down to 18, hence `15px/18px`
 * in the expected font.
 */
const custom = font({
  fontStyleParam: true,
  preset: 'Custom',
  family: 'lora',
  size: 15,
  style: { bold: true, underline: true },
})
test.each([
  ['a theme colour', { param_color_bg: 'color_2' }, { colors: { bg: { themeName: 'color_2', value: '#FF0000' } } }],
  [
    'a theme colour with another opacity',
    { param_color_bg: 'color_2', 'alpha-param_color_bg': 0 },
    { colors: { bg: { themeName: 'color_2', value: 'rgba(255,0,0,0)' } } },
  ],
  [
    'a colour that is missing in the theme',
    { param_color_bg: 'color_9' },
    { colors: { bg: { themeName: 'color_9' } } },
  ],
  ['a name with an underscore', { param_number_a_b: '4' }, { numbers: { a_b: 4 } }],
  [
    'booleans, where only the text "false" means no',
    { param_boolean_a: 'false', param_boolean_b: '0', param_boolean_c: '' },
    { booleans: { a: false, b: true, c: true } },
  ],
  [
    'a custom font',
    { param_font_a: custom },
    { fonts: { a: { value: 'font:normal normal bold 15px/18px lora,serif;text-decoration:underline;' } } },
  ],
  ['an invalid font', { param_font_a: '{' }, { fonts: { a: null } }],
])("the settings of an app's style: %s", (_, properties, expected) => {
  // `toMatchObject` ignores further fields, so a row names only the group that it is about.
  expect(styleParamsOf({ properties, colors, presets: {} })).toMatchObject(expected)
})

test("apps get the site's named colours, and the address of its fonts", () => {
  // The blue part of each colour is its index, so the expected values show which entries were
  // picked: `#00000B` is entry 11.
  const color = Array.from({ length: 36 }, (_, index) => `0,0,${index}`)
  const site = testSite({
    nodes: { a: {} },
    data: { theme_data: { THEME_DATA: { type: 'ThemeData', color, font: ['normal normal normal 20px/1.4em lora'] } } },
  })
  const shown = site.$read(namedSiteColors)
  expect([shown.length, shown[0], shown[5], shown.at(-1)?.reference]).toEqual([
    30,
    { name: 'color_1', value: '#000001', reference: 'white/black' },
    { name: 'color_11', value: '#00000B', reference: 'color-1' },
    'color-25',
  ])
  expect(site.$read(compStyleParams, 'a')?.googleFontsCssUrl).toContain('Lora')
})
