// Checks the style sheets of components, and which fonts they load.
import type { VNode } from 'preact'
import { expect, test } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { skinBasedComp, skinsMap } from '../../componentsCore'
import { componentClass, defineComponent } from '../../componentsCore/defineComponent'
import { keys } from '../../componentsCore/keys'
import { color, skin } from '../../componentsCore/skin-utils/format'
import { structure } from '../structure/structure'
import { testSite } from '../testSite'
import { screenStyleCss } from './byScreen'
import { uploadedFontsStyleNode, usedFamilies } from './fonts'
import { stylesContainerElement } from './styles'

/**
 * Builds small test sites from nodes and theme data, and reads the style sheets, the used font
 * families and the declared uploaded fonts from them. The stub component `Text` writes the id of
 * its style into its CSS and its font names, so the expected texts show which style was used. The
 * tests of real rules add skins to the shared `skinsMap`, each under a name of its own, and let
 * `skinBasedComp` write the CSS.
 */
const getCompCss = (styleId: string, _: object, className?: string) => ({
  [styleId]: `.${className} {--from:${styleId}}`,
})
/**
 * `fontsTypes` names the props that the function gets besides the styles; without it, `compData`
 * would not be passed in. A component without data adds undefined, which `usedFamilies` filters
 * out.
 */
const getCompFonts = Object.assign(
  (styles: string[], { compData }: Record<string, any>) => [...styles.map(id => `${id} sans`), compData?.font],
  { fontsTypes: { compData: keys.Component.compData } },
)
const Text = componentClass(defineComponent({ statics: { getCompCss, getCompFonts } }))
const variant = (to: string, range: string) => ({ type: 'VariantRelation', variants: [`#${range}`], to: `#${to}` })

/** The CSS of the style sheets by key, in the order in which they are on the page. */
function sheetsOf(site: ReturnType<typeof testSite>): Record<string, string> {
  // `children` may be one sheet or a list, and `[children].flat()` makes a list of either.
  const { children } = (site.$read(stylesContainerElement) as VNode<any>).props
  return Object.fromEntries(
    [children].flat().map((sheet: VNode<any>) => [sheet.key, Object.values(sheet.props.cssData).join()]),
  )
}
test.each([
  ['a classic site uses only the general rules', false, '.plain {--from:base}'],
  [
    'a responsive site adds the rules for its known screen widths',
    true,
    '.plain {--from:base}\n@media (max-width: 750px) {\n    .plain {--from:small}\n}',
  ],
])('a style with variants: %s', (_, isResponsive, expected) => {
  // `lost` refers to the range `nowhere`, which is listed under `all` but has no record. Neither
  // case expects a rule from it.
  const theme = {
    plain: { type: 'RefArray', values: ['#base', '#onPhones', '#lost'] },
    base: { type: 'ComponentStyle' },
    small: { type: 'ComponentStyle' },
    onPhones: variant('small', 'phone'),
    lost: variant('small', 'nowhere'),
  }
  const data = {
    theme_data: theme,
    variants_data: {
      all: { type: 'BreakpointsData', values: ['#phone', '#nowhere'] },
      phone: { type: 'BreakpointRange', min: 0, max: 750 },
    },
  }
  const rendererModel = { siteInfo: {}, siteMetaData: { isResponsive } }
  const nodes = { a: { componentType: 'Text', styleId: 'plain' } }
  const site = testSite({ compClasses: { Text }, nodes, data, rendererModel })
  // The part is set in both cases, so the classic one shows that its presence alone adds no rules
  // for screen widths.
  site.setPart('meshLayout', { screenStyleCss })
  expect(sheetsOf(site)).toEqual({ plain: expected })
})

test('equal styles share one style sheet, and fonts that are only used in a text are loaded too', () => {
  // Each call makes a new object, so `one` and `two` are equal only in content.
  const look = (bg: string) => ({ skin: 'Round', style: { properties: { bg } } })
  const text = (styleId: string, dataQuery?: string) => ({
    componentType: 'Text',
    styleId,
    ...(dataQuery && { dataQuery }),
  })
  const site = testSite({
    compClasses: { Text },
    nodes: { a: text('one'), b: text('two', '#words'), c: text('other') },
    data: {
      theme_data: { one: look('red'), two: look('red'), other: look('blue') },
      document_data: { words: { type: 'StyledText', font: 'lora' } },
    },
  })
  expect(Object.keys(sheetsOf(site))).toEqual(['one', 'other'])
  // There is no `two sans`, because the style `two` is merged into `one`. `lora` comes from the
  // data of `b`, and stands last since `usedFamilies` lists the families of styles before those of
  // single components.
  expect(site.$read(usedFamilies)).toEqual(['one sans', 'other sans', 'lora'])
})

test('the sheets and the class names are the same whichever page came first', () => {
  const look = { skin: 'Round', style: { properties: {} } }
  const pages = [
    { a: { componentType: 'Text', styleId: 'two' }, b: { componentType: 'Text', styleId: 'three' } },
    { c: { componentType: 'Text', styleId: 'three' }, d: { componentType: 'Text', styleId: 'one' } },
  ]
  const themes = [{ two: look, three: { skin: 'Flat' } }, { one: look }]
  // The second site gets both the nodes and the theme data in reverse, as if the visitor had
  // started on the other page.
  const [first, second] = [pages, [...pages].reverse()].map((order, at) =>
    testSite({
      compClasses: { Text },
      nodes: Object.assign({}, ...order),
      data: { theme_data: Object.assign({}, ...(at ? [...themes].reverse() : themes)) },
    }),
  )
  // The entries are compared as lists because `toEqual` ignores the order of keys in objects, and
  // the order of the sheets matters here.
  expect(Object.entries(sheetsOf(first!))).toEqual(Object.entries(sheetsOf(second!)))
  // `a` was given the style `two`, but `one` looks the same and is chosen for both, even on the
  // site where `two` came first.
  expect([first, second].map(site => site!.$read(structure, 'a')!.styleId)).toEqual(['one', 'one'])
})

test('a component without a style id gets the rules of its skin', () => {
  const site = testSite({
    compClasses: { Text },
    nodes: { a: { componentType: 'Text', styleId: '', skin: 'old.skins.Round' } },
  })
  // The class name is generated, so only its form is checked: it starts with `s_` and ends with
  // the last part of the skin's name.
  expect(Object.values(sheetsOf(site))).toEqual([expect.stringMatching(/^\.s_\w+Round /)])
})

test('if the skin of a style is missing, the rules of the default skin are used', () => {
  skinsMap.addBatch({ Plain: skin({ css: { '%': 'color:red' } }) })
  const Box = componentClass(defineComponent({ mixins: [skinBasedComp], getDefaultSkinName: () => 'Plain' }))
  const site = testSite({
    compClasses: { Box },
    nodes: { a: { styleId: 'old' } },
    data: { theme_data: { old: { type: 'ComponentStyle', skin: 'Gone' } } },
  })
  expect(sheetsOf(site)).toEqual({ old: '.old {color:red}' })
  // The default skin doesn't step in silently: the name of the missing one has to appear in the
  // console, and only once.
  expect(takeConsole()).toEqual(["Required skin wasn't loaded yet Gone"])
})

test('on a site without a theme, a skin keeps its rules, with its own colours', () => {
  // In the rules, `%` becomes the class of the style and `[bg]` the parameter of that name. The
  // style sets no `bg`, so the skin's own `#555` is used, and hexadecimal 55 is 85 in the expected
  // colour.
  skinsMap.addBatch({ Veil: skin({ css: { '%': 'position:fixed;color:[bg]' }, params: { bg: color('#555') } }) })
  const Box = componentClass(defineComponent({ mixins: [skinBasedComp] }))
  const site = testSite({ compClasses: { Box }, nodes: { a: { styleId: 'veil', skin: 'Veil' } } })
  expect(sheetsOf(site)).toEqual({ veil: '.veil {position:fixed;color:rgba(85, 85, 85, 1)}' })
})

test('a style that changes under the pointer loads the fonts of both variants', () => {
  skinsMap.addBatch({ Label: skin({ css: { '%': 'font:[fnt]' }, params: { fnt: { type: 'FONT', value: 'font_8' } } }) })
  const Label = componentClass(defineComponent({ mixins: [skinBasedComp] }))
  const look = (family: string) => ({
    skin: 'Label',
    style: { properties: { fnt: `normal normal normal 15px/1.4em ${family}` } },
  })
  const site = testSite({
    compClasses: { Label },
    nodes: { a: { componentType: 'Label', styleId: 'changing' } },
    data: {
      theme_data: {
        changing: { type: 'RefArray', values: ['#calm', '#whenHovered'] },
        calm: look('lora'),
        hovered: look('arvo'),
        whenHovered: variant('hovered', 'pointer'),
        THEME_DATA: { type: 'WFlatTheme', color: [], font: [] },
      },
    },
  })
  // `lora` comes from `calm`, and `arvo` from `hovered`, which is reached through the variant
  // `whenHovered`. Both set `fnt`, so the skin's default `font_8` plays no part.
  expect(site.$read(usedFamilies)).toEqual(['lora', 'arvo'])
})

test('an uploaded font of the theme is loaded, though texts name it only by class', () => {
  // The last part of the name is 32 hexadecimal digits, the 16 given ones twice.
  const family = `quvfont_11062b_${'0123456789abcdef'.repeat(2)}`
  // The test adds no component that uses the family, so it can only be found through the theme's
  // fonts. Arial is there as a font that nobody uploaded.
  const font = ['normal normal normal 15px/1.4em arial', `normal normal 700 45px/1.1em ${family} {color_15}`]
  const site = testSite({ data: { theme_data: { THEME_DATA: { type: 'WFlatTheme', color: [], font } } } })
  // The node lists what is in `uploadedFonts`, so `recordUploadedFonts` must have stored the
  // family before this read.
  const { fontFacesString } = (site.$read(uploadedFontsStyleNode) as VNode<any>).props
  expect(fontFacesString).toContain(`@font-face {font-family:${family};`)
})
