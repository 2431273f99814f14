/*
 * Compiles skins with a made-up theme and checks the CSS text that comes out. The two tables of
 * skins are merged into one, which serves both as the list of cases and as the place where a
 * skin's children are found by name. General checks run over each name of that list. The others
 * compile a few chosen skins and compare whole rules or fragments, or look at the definitions
 * themselves.
 */
import { expect, test } from 'vitest'
import { skinsMap } from '../componentsCore'
import { createSkinCss } from '../componentsCore/skin-utils/compile'
import { everydaySkins } from '.'
import { getSkinHeightDiff, getSkinWidthDiff, skinExports } from './exports'
import { lateSkins } from './late'

/**
 * On a duplicate name the later spread wins without a sign, so duplicates can't be found in this
 * table. The first test compares the two sources instead.
 */
const all = { ...everydaySkins, ...lateSkins }
/**
 * With one colour in all slots, `#336699` appears in the expected texts as `rgba(51, 102, 153,
 * 1)`. A skin that takes the wrong slot therefore goes unnoticed here.
 */
const theme = {
  color: Array.from({ length: 50 }, () => '#336699'),
  font: Array.from({ length: 12 }, () => 'normal normal normal 16px/1.4em arial'),
}
/**
 * The prefix turns `%bg` into `.sbg` and a bare `%` into `.s`. Values in `params` take the place
 * of the skin's defaults.
 */
const compile = (name: string, params = {}) =>
  createSkinCss({ skin: all[name]!, params, theme, prefix: 's' }, other => all[other])

test('each look has one definition', () => {
  expect(Object.keys(everydaySkins).filter(name => name in lateSkins)).toEqual([])
})

test.each(Object.keys(all))('%s uses only what it declares, and compiles to whole rules', name => {
  const { css, params, exports } = all[name]!
  // Only declarations are searched, not selectors. The `$` in the pattern is needed for names such
  // as `$BorderRadius`.
  const named = Object.values(css).flatMap(text => [...text.matchAll(/\[([$\w-]+)\]/g)].map(([, param]) => param!))
  // A value that is a list names the params it follows, as `solidColor(['bg'])` does. These must
  // be declared as well.
  const followed = Object.values(params).flatMap(({ value }) => (typeof value === 'object' ? value : []))
  expect([...new Set([...named, ...followed])].filter(param => !(param in params))).toEqual([])
  const children = Object.values(exports).flatMap(exported => (typeof exported === 'object' ? exported.skin : []))
  expect(children.filter(child => !(child in all))).toEqual([])
  const text = compile(name)
  // `%[a-z_]` finds a part that was not replaced, such as `%bg`. Lengths like `100%;` pass,
  // because no letter or underscore follows the sign.
  expect(text).not.toMatch(/undefined|NaN|\[object|%[a-z_]/i)
  expect(text.split('{').length).toBe(text.split('}').length)
})

test('what frames take from a gallery is known by its name alone', () => {
  // The functions below get nothing but a name, so the skins have to be registered before they are
  // called.
  skinsMap.addBatch(all)
  const taken = (name: string) => [getSkinWidthDiff(name), getSkinHeightDiff(name)]
  expect(taken('wysiwyg.viewer.skins.paginatedgrid.PaginatedGridArrowsOutside')).toEqual([100, 20])
  expect(taken('wysiwyg.viewer.skins.galleryslider.SliderGalleryIronSkin')).toEqual([0, 0])
  // Plain objects inherit a `constructor`, so this name must count as unknown and give zeros.
  expect(taken('constructor')).toEqual([0, 0])
  expect(skinExports('wysiwyg.viewer.skins.quickActionBar.floatingSkin')).toMatchObject({ 'max-actions': 5 })
})

// The expected texts are exactly what the server writes.
test.each([
  [
    'wysiwyg.viewer.skins.area.DefaultAreaSkin',
    [
      '.sbg {border:1px solid rgba(51, 102, 153, 1);background-color:rgba(51, 102, 153, 1);border-radius:5px;' +
        '  box-shadow:0 1px 4px rgba(0, 0, 0, 0.6);position:absolute;top:0;right:0;bottom:0;left:0;}',
      '.s[data-is-absolute-layout="true"] > .sinlineContent {position:absolute;top:0;right:0;bottom:0;left:0;}',
    ],
  ],
  [
    'wysiwyg.viewer.skins.photo.RoundPhoto',
    [
      '.slink {display:block;border-radius:5px;  box-shadow:0 1px 3px rgba(0, 0, 0, 0.5);' +
        '  background-color:rgba(51, 102, 153, 1);border:2px solid rgba(51, 102, 153, 1);overflow:hidden;height:100%;' +
        '}',
      '.simg {overflow:hidden;border-radius:calc(5px - 2px);}',
      '.simgimage {position:static;box-shadow:#000 0 0 0;user-select:none;}',
    ],
  ],
  [
    'wysiwyg.viewer.skins.button.BasicButton',
    [
      '.s[data-disabled="false"]:active[data-state~="mobile"] .slabel,' +
        '.s[data-disabled="false"]:hover[data-state~="desktop"] .slabel,' +
        '.s[data-disabled="false"][data-preview~="hover"] .slabel {color:#336699;}',
      '.s[data-disabled="true"] .slink,.s[data-preview~="disabled"] .slink {background-color:rgba(204, 204, 204, 1);' +
        'border:solid rgba(51, 102, 153, 1) 0px;}',
      '.s[data-disabled="true"] .slabel,.s[data-preview~="disabled"] .slabel {color:#FFFFFF;}',
    ],
  ],
])('%s ends with these rules', (name, rules) => {
  // Only the last lines are compared, one rule per line: three expected rules are held against the
  // last three lines. Rules before them may change freely.
  expect(compile(name).split('\n').slice(-rules.length)).toEqual(rules)
})

test('a look that follows another colour takes its opacity too', () => {
  expect(compile('wysiwyg.viewer.skins.button.RibbonButton', { bg: '#ff0000', 'alpha-bg': 0.5 })).toContain(
    'border-left-color:rgba(255, 0, 0, 0.5)',
  )
})

const menuButton = (name: string) => compile(`wysiwyg.viewer.skins.dropmenubutton.${name}`)
test.each([
  [
    'the picture that shows a pressed button fades in',
    'IndentedMenuButtonNSkin',
    '.s_extra,.s_wrapper {transition:background-image 0.4s ease 0s;}',
  ],
  [
    'from right to left, the last row of a list keeps the line above it',
    'TextSeparatorsMenuButtonNSkin',
    '.s[data-listposition="lonely"] {border-left:0;}',
  ],
  [
    'the editor sees a list row as the pointer would light it',
    'SolidColorMenuButtonNSkin',
    ',.s[data-state~="drop"][data-preview~="hover"] {background-color',
  ],
])('menu buttons: %s', (_, name, rule) => {
  expect(menuButton(name)).toContain(rule)
})

test('every menu has the part that phones replace by a list of all pages', () => {
  const bars = Object.entries(all).filter(([, { exports }]) => 'repeaterButton' in exports)
  // Without this lower bound the next check would also pass if no bar were found.
  expect(bars.length).toBeGreaterThan(30)
  expect(bars.flatMap(([name, { react }]) => (react.some(([, part]) => part === 'navContainer') ? [] : name))).toEqual(
    [],
  )
})

test('the lit entry of a list menu is filled with its own colour, or with that of the others', () => {
  const name = 'wysiwyg.common.components.verticalmenu.viewer.skins.VerticalMenuSolidColorSkin'
  // If no rule matches, `exec` gives null and reading its first entry throws, which fails the
  // test.
  const litRule = (params: object) => /\[aria-current\]\s*\{[^}]*\}/.exec(compile(name, params))![0]
  expect(litRule({ bg: '#111111', bgs: '#222222' })).toContain('background-color:rgba(34, 34, 34, 1)')
  // Without `bgs` the fill falls back to `bg`: hexadecimal 11 is 17.
  expect(litRule({ bg: '#111111' })).toContain('background-color:rgba(17, 17, 17, 1)')
})
