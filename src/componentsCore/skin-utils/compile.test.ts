// Checks how a skin and a style are compiled to CSS rules.
import { describe, expect, test } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { createSkinCss, renderParam, type StyleParams } from './compile'
import {
  borderSizes,
  color,
  directory,
  el,
  font,
  radius,
  type SkinDefinition,
  shadow,
  size,
  skin,
  solidColor,
} from './format'

/**
 * Index 11 is white, index 5 has an opacity of its own, and the other ten share one colour, so a
 * wrong index shows in the expected text. The empty first font puts the real one at index 1, where
 * `font_1` finds it.
 */
const theme = {
  color: Array.from({ length: 12 }, (_, at) => (at === 11 ? '#FFFFFF' : at === 5 ? '255,0,0,0.5' : '#263F5B')),
  font: ['', 'normal normal 700 20px/1.4em cormorant garamond {color_14}'],
}
/**
 * A name that `table` lacks gives undefined, which `subSkins` takes as an unknown skin. The prefix
 * is the same for all calls, so they also share the single warning about invalid colours that a
 * prefix can cause.
 */
const compile = (look: SkinDefinition, params: StyleParams = {}, table: Record<string, SkinDefinition> = {}): string =>
  createSkinCss({ skin: look, params, theme, prefix: 'fc1' }, name => table[name])
/**
 * Returns the declarations alone. The rule `%` is written as `.fc1 {…}`, so six characters are cut
 * from the start and the closing brace from the end. This works only for a skin with one rule and
 * no exported parts.
 */
const one = (declarations: string, params: Parameters<typeof skin>[0]['params'], style?: StyleParams): string =>
  compile(skin({ params, css: { '%': declarations } }), style).slice('.fc1 {'.length, -1)

test('the skin of a strip is compiled to the same rules as on the server', () => {
  const strip = skin({
    parts: [el('div._bg'), el('div._bg-center')],
    params: {
      bg: color(),
      shd: shadow('0 0 5px #000'),
      brwt: size(),
      brd: color(),
      brwb: size(),
      bgctr: color(),
      rd: radius(),
    },
    css: {
      '%_bg':
        'position:absolute;top:0;right:0;bottom:0;left:0;background-color:[bg];' +
        '[shd]  border-top:[brwt] solid [brd];border-bottom:[brwb] solid [brd];',
      '%_bg-center': 'position:absolute;top:[brwt];right:0;bottom:[brwb];left:0;background-color:[bgctr];[rd]',
    },
  })
  // `brd` and `bg` name the same theme colour, but an opacity is looked up by param name, so
  // `alpha-brd` changes only the borders. The text "0" counts as a set value: as a size it becomes
  // `0px`, while `wholePixels` writes a zero radius without a unit.
  const style = {
    bg: 'color_11',
    brd: 'color_11',
    'alpha-brd': '0.15',
    brwt: '1px',
    brwb: '0',
    bgctr: 'color_11',
    rd: '0',
    'boxShadowToggleOn-shd': 'false',
  }
  // The comparison is exact, blanks included. The shadow is off and leaves no text, so the two
  // blanks that follow `[shd]` in the skin remain before `border-top`.
  expect(compile(strip, style).split('\n')).toEqual([
    '.fc1_bg {position:absolute;top:0;right:0;bottom:0;left:0;background-color:rgba(255, 255, 255, 1);' +
      '  border-top:1px solid rgba(255, 255, 255, 0.15);border-bottom:0px solid rgba(255, 255, 255, 0.15);}',
    '.fc1_bg-center {position:absolute;top:1px;right:0;bottom:0px;left:0;' +
      'background-color:rgba(255, 255, 255, 1);border-radius:0;}',
  ])
})

describe('a value', () => {
  type Params = Parameters<typeof skin>[0]['params']
  // Each row gives the declarations, the skin's params, the style and the expected text. A value
  // in the style comes before the skin's default. In the row about the first unit, "3" has none
  // and "2x" is read as "2px", so the sum is 3 + 2 with `px`. In the `calc` row, the shorter side
  // repeats its first length: 2px is subtracted from both 5px and 10px.
  test.each<[claim: string, declarations: string, params: Params, style: StyleParams, text: string]>([
    ['a plain number becomes pixels', 'width:[a];', { a: size('5px') }, { a: 0 }, 'width:0px;'],
    ['a missing value leaves its place empty', 'width:[a];', { a: size() }, {}, 'width:;'],
    ['an unknown name is left out', '[b]top:0;', {}, {}, 'top:0;'],
    [
      'a colour without opacity is transparent',
      'color:[a];',
      { a: color('color_11') },
      { 'alpha-a': '0' },
      'color:transparent;',
    ],
    ['a theme colour keeps its opacity', 'color:[a];', { a: color('color_5') }, {}, 'color:rgba(255, 0, 0, 0.5);'],
    ['a text colour has no opacity', 'color:[a];', { a: solidColor('color_1') }, {}, 'color:#263F5B;'],
    [
      'a colour that refers to another one also takes its opacity',
      'color:[a];',
      { a: color(['b']), b: color('#000') },
      { b: '#fff', 'alpha-b': 0.5 },
      'color:rgba(255, 255, 255, 0.5);',
    ],
    ['several sizes are added', 'top:[a];', { a: size(['b', 'c']), b: size('5px'), c: size('3') }, {}, 'top:8px;'],
    [
      'a sum has the first unit that is found',
      'top:[a];',
      { a: size(['b', 'c']), b: size('3'), c: size('2px') },
      { c: '2x' },
      'top:5px;',
    ],
    [
      'radii from a style become whole pixels',
      '[a]',
      { a: radius('120000px') },
      { a: '5px 5px 0px 120000px' },
      'border-radius:5px 5px 0 99999px;',
    ],
    ['radii from a skin are not changed', '[a]', { a: radius('50%') }, {}, 'border-radius:50%;'],
    ['border widths become pixels', '[a]', { a: borderSizes('1px') }, { a: 3 }, 'border-width:3px;'],
    [
      'a shadow that is turned off is left out',
      '[a]top:0;',
      { a: shadow('0 0 1px #000') },
      { 'boxShadowToggleOn-a': 'false' },
      'top:0;',
    ],
    [
      'in `calc`, each of several lengths gets its own formula',
      'padding:calc([a] - [b]);',
      { a: size('5px 10px'), b: size('2px') },
      {},
      'padding:calc(5px - 2px) calc(10px - 2px);',
    ],
    [
      'a theme font becomes a whole declaration',
      '[a]',
      { a: font('font_1') },
      {},
      "font:normal normal 700 20px/1.4em 'cormorant garamond',serif;",
    ],
    [
      'a picture of a skin gets its full address',
      'background:url([a]net.png);',
      { a: directory('BASE_THEME_DIRECTORY') },
      {},
      'background:url(https://static.quv.example/images/base/net.png);',
    ],
    [
      'keyframes are named after the style',
      'animation:turn 1s;animation-timing-function:linear;',
      {},
      {},
      'animation:fc1_turn 1s;animation-timing-function:linear;',
    ],
    [
      'a value can not end its declaration',
      'width:[a];',
      { a: size() },
      { a: '1px}body{display:none;' },
      'width:1pxbodydisplay:none;',
    ],
  ])('%s', (_, declarations, params, style, text) => expect(one(declarations, params, style)).toBe(text))

  // These call `renderParam` directly, because a mutation changes the typed value before it is
  // written as CSS. Hex 64 is 100, so a brightness of 0.5 gives 50 for each channel. For a size,
  // the number and its unit are separated first: 10 - 4 is 6, and `px` is put back.
  test.each([
    [
      'a colour can be made darker',
      color('#646464', { mutate: { brightness: 0.5 } }),
      { red: 50, green: 50, blue: 50, alpha: 1 },
    ],
    ['a size can be reduced, and keeps its unit', size('10px', { mutate: { decrease: 4 } }), '6px'],
    [
      'a colour can be made more transparent',
      color('#000', { mutate: { alpha: 0.3 } }),
      { red: 0, green: 0, blue: 0, alpha: 0.3 },
    ],
  ])('%s', (_, param, value) => expect(renderParam('a', { params: { a: param } }, {}, theme)?.value).toEqual(value))
})

// Warnings are remembered by prefix for as long as the module lives. An earlier test in this file
// that gave `fc1` an invalid colour would use up the warning expected here.
test('an invalid colour is left out, and reported once', () => {
  const look = { a: color('color_1') }
  // The value comes from the style, as a colour is reported only if the style sets it. The skin's
  // valid default doesn't step in: the declaration stays with an empty value, and `top:0;` after
  // it is kept.
  expect([1, 2].map(() => one('color:[a];top:0;', look, { a: 'what' }))).toEqual(['color:;top:0;', 'color:;top:0;'])
  expect(takeConsole()).toEqual(['The style fc1 has invalid colours, which are left out: a. Check them in its data.'])
})

test('the skins of parts are compiled too, with longer class names and the same style', () => {
  const label = skin({
    params: { txt: solidColor('#000'), pad: size('2px') },
    css: { '%label': 'color:[txt];padding:[pad];' },
  })
  // Only `button` leads to a skin. `gone` names one that the table lacks, and `maxH` is a plain
  // number, so both are skipped without an error.
  const menu = skin({
    params: {},
    css: { '%': 'top:0;' },
    exports: { button: { skin: 'label' }, gone: { skin: 'nowhere' }, maxH: 40 },
  })
  // The menu's own rule comes first. The part's name is added to the prefix, so `%label` becomes
  // `.fc1buttonlabel`. The menu doesn't declare `txt`, but the style is handed on whole and
  // colours the label, whose padding falls back to its own default.
  expect(compile(menu, { txt: '#f00' }, { label })).toBe('.fc1 {top:0;}\n.fc1buttonlabel {color:#FF0000;padding:2px;}')
})
