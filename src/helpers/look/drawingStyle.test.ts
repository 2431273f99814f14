import { expect, test } from 'vitest'
import { colorsOf, displayStyle } from './drawingStyle'

const themeColors = Array.from({ length: 20 }, (_, at) => (at === 15 ? '#102030' : '#FFFFFF'))
const styleOf = (type: string, style: object, settings = {}) =>
  displayStyle({ type, style: style as Record<string, unknown>, settings, themeColors })

test.each([
  ['a plain shape has its colour, and no line', 'shape', {}, {},
    { fill: 'rgba(36, 35, 35, 1)', fillOpacity: 1, strokeWidth: 0 }],
  ['a line that is switched off stays away', 'shape', { enablestroke: 'false', strokewidth: '3' }, {},
    { strokeWidth: 0 }],
  ['one that is on has its width', 'shape', { enablestroke: 'true', strokewidth: '3' }, {}, { strokeWidth: 3 }],
  ['a tint may be one of the theme', 'tint', {}, { overrideColors: { color1: 'color_15' } },
    { opacity: 1, fill: 'rgba(16, 32, 48, 1)' }],
])('%s', (_, type, style, settings, expected) => expect(styleOf(type, style, settings)).toMatchObject(expected))

test('numbered colours get a rule each, and nothing but a colour gets into it', () => {
  const hostile = { color1: 'color_15', color2: 'red}body{display:none', 'color3"]{}': '#000000' }
  expect(colorsOf({ overrideColors: hostile }, themeColors)).toEqual([
    'svg [data-color="1"] {fill: rgba(16, 32, 48, 1);}\n', 'svg [data-color="2"] {fill: transparent;}\n',
  ])
})
