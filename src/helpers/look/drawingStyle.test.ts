// Checks the colours and lines of SVG drawings.
import { expect, test } from 'vitest'
import { colorsOf, displayStyle } from './drawingStyle'

/**
 * Only slot 15 differs from white, so a lookup that hits a wrong slot shows up: "#102030" must
 * come out as 16, 32, 48.
 */
const themeColors = Array.from({ length: 20 }, (_, at) => (at === 15 ? '#102030' : '#FFFFFF'))
const styleOf = (type: string, style: object, settings = {}) =>
  displayStyle({ type, style: style as Record<string, unknown>, settings, themeColors })

// Only the listed fields are compared. The text 'false' is truthy, so `strokeWidthOf` has to check
// for it by itself.
test.each([
  [
    'a plain shape has a colour and no line',
    'shape',
    {},
    {},
    { fill: 'rgba(36, 35, 35, 1)', fillOpacity: 1, strokeWidth: 0 },
  ],
  ['a line can be turned off', 'shape', { enablestroke: 'false', strokewidth: '3' }, {}, { strokeWidth: 0 }],
  [
    'a line that is turned on has its width',
    'shape',
    { enablestroke: 'true', strokewidth: '3' },
    {},
    { strokeWidth: 3 },
  ],
  [
    'a tint can be a theme colour',
    'tint',
    {},
    { overrideColors: { color1: 'color_15' } },
    { opacity: 1, fill: 'rgba(16, 32, 48, 1)' },
  ],
])('%s', (_, type, style, settings, expected) => expect(styleOf(type, style, settings)).toMatchObject(expected))

// The second value is no colour, so `getColor` turns it into "transparent" and its rule stays. The
// third has a valid colour, but its name fails the pattern `color` plus digits, so it gets no
// rule.
test('each numbered colour has its own rule, and other values can not get into it', () => {
  const hostile = { color1: 'color_15', color2: 'red}body{display:none', 'color3"]{}': '#000000' }
  expect(colorsOf({ overrideColors: hostile }, themeColors)).toEqual([
    'svg [data-color="1"] {fill: rgba(16, 32, 48, 1);}\n',
    'svg [data-color="2"] {fill: transparent;}\n',
  ])
})
