// Checks colours and fonts of the theme, and that style values can't add rules.
import { expect, test } from 'vitest'
import { getColor, getHexColor } from './colors'
import { cssName, cssText, cssUrl, stylesOf } from './css'
import { getGoogleFontsUrl } from './fontSheets'
import { fontToCSSWithoutColor, getUploadedFontFaceStyles, parseFontStr } from './fonts'
import { themeFontsCss } from './themeCss'

/**
 * The position in this list is the slot: `color_0` is white, `color_1` black, and `color_2` brings
 * an opacity of its own. The three entries also cover three ways to write a colour.
 */
const theme = ['#FFFFFF', '0,0,0', 'rgba(10,20,30,0.5)']

// Without `alpha`, a colour keeps its own opacity, so `color_2` stays at 0.5. An `alpha` of 1
// replaces it. The 0 must count as given, too: read as missing, it would leave red opaque.
test.each([
  ['a theme colour', 'color_1', undefined, 'rgba(0, 0, 0, 1)'],
  ['a theme colour in brackets', '[color_0]', undefined, 'rgba(255, 255, 255, 1)'],
  ['a theme colour with its own opacity', 'color_2', undefined, 'rgba(10, 20, 30, 0.5)'],
  ['a theme colour with another opacity', 'color_2', 1, 'rgba(10, 20, 30, 1)'],
  ['a colour with the opacity 0', '#ff0000', 0, 'transparent'],
  ['a text that is not a colour', 'url(x)', undefined, 'transparent'],
])('%s', (_, text, alpha, expected) => {
  expect(getColor(theme, text, alpha)).toBe(expected)
})
// The hex form has no place for the opacity: 10, 20, 30 become 0A, 14, 1E, and the 0.5 is lost.
test('theme colours can be written in hex form', () => expect(getHexColor(theme, '{color_2}')).toBe('#0A141E'))

test('font texts are read and resolved', () => {
  expect(parseFontStr('italic normal 700 20px/1.4em lora {color_11}')).toEqual({
    style: 'italic',
    variant: 'normal',
    weight: '700',
    size: '20px',
    lineHeight: '1.4em',
    family: 'lora',
    color: '{color_11}',
  })
  expect(parseFontStr('nonsense')).toBeUndefined()
  // The "+" stands for a blank, and a name with a blank needs quotes. The final semicolon matters,
  // because `themeFontsCss` puts the colour right behind it.
  expect(fontToCSSWithoutColor('font_0', ['normal normal normal 45px/1.4em Open+Sans {color_14}'])).toBe(
    "normal normal normal 45px/1.4em 'Open Sans',sans-serif;",
  )
})
test('each theme font has its own rule with its colour', () => {
  const font = 'normal normal normal 12px/1em arial'
  // Slots 2 to 4 try to close their rule and open one for `body`. Each expected line has just one
  // pair of braces, so the rest stays inside the font value. The line break in slot 3 must go as
  // well, or `split` would give a sixth line.
  expect(
    themeFontsCss(
      [
        `${font} {color_1}`,
        `${font} #ff0000`,
        `${font}{a} {b} } body{color:red} {`,
        "12px a'\n} body{color:red",
        'x} body{color:red',
      ],
      theme,
    ).split('\n'),
  ).toEqual([
    `.font_0 {font:${font},helvetica,sans-serif;color:rgba(0, 0, 0, 1);}`,
    `.font_1 {font:${font},helvetica,sans-serif;color:rgba(255, 0, 0, 1);}`,
    ".font_2 {font:normal normal normal 12px/1em 'arial b  bodycolor:red ',sans-serif;}",
    ".font_3 {font:normal normal normal 12px/normal 'a  bodycolor:red',sans-serif;}",
    '.font_4 {font:x bodycolor:red;}',
  ])
})
test('only fonts of the font service are requested from it', () => {
  expect(getGoogleFontsUrl(['arial'])).toBeUndefined()
  expect(getGoogleFontsUrl(['lora', 'arial'], ['latin'])).toMatch(/\?family=Lora:n,b,i,bi&subset=latin$/)
})
test('an uploaded font is available under its short and its full name', () => {
  const family = `quvfont_11062b_${'0123456789abcdef'.repeat(2)}`
  const faces = getUploadedFontFaceStyles([family, 'arial'], 'https://files.example').split('\n')
  const from = 'src:url("https://files.example/ufonts/11062b_'
  // Splitting at the shared `src` checks the address, too: if it differed, the whole line would
  // remain and not match.
  expect(faces.map(face => face.split(from)[0])).toEqual([
    `@font-face {font-family:quvf${family.slice(-10)};`,
    `@font-face {font-family:${family};`,
  ])
})

test('a value can not end its rule', () => {
  expect(cssText('red;} body{color:blue')).toBe('red bodycolor:blue')
  const whole = ['url("a)b") calc(1px * (2 + 3))', 'url(https://a.example/*b)', '[a] 1px', '"it\'s"', 'a/b']
  expect(whole.map(cssText)).toEqual(whole)
  const broken = [
    'url(a',
    "it's",
    ')(',
    '[',
    ']',
    '[(])',
    '/*',
    '/<*',
    '/{}*',
    '"a\n"',
    '"a\r"b"',
    '"a\fb"',
    'url(a"b) c "d)',
    "url( a b) '",
  ]
  expect(broken.map(cssText)).toEqual(broken.map(() => ''))
  expect(fontToCSSWithoutColor('x} body{color:red')).toBe('x bodycolor:red;')
  // A name can't begin with a bare digit, so "1" becomes its code 31. The blank ends the code;
  // without it, the "a" would be read as part of it.
  expect(['style-1a_b', '1a{}'].map(cssName)).toEqual(['style-1a_b', '\\31 a\\7b \\7d '])
  expect(cssUrl('https://a.example/x")y')).toBe('url("https://a.example/x%22)y")')
  expect(stylesOf('margin-top: 2px; background:url("a;b"); --x: 1')).toEqual({
    marginTop: '2px',
    background: 'url("a;b")',
    '--x': '1',
  })
})
