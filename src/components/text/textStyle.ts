// The CSS and fonts of a text: the style that its owner set for the whole text, added to the rules of its skin.
import { getCompCss, getCompFonts, keys } from '../../componentsCore'
import type { CompCss, CompFonts } from '../../componentsCore/defineComponent'
import { normalizeColorStr, resolveColor } from '../../helpers/look/colors'
import { cssText } from '../../helpers/look/css'
import { own } from '../../helpers/records'

type Properties = Readonly<Record<string, string | number | undefined>>
/** The range of window widths in pixels. */
interface Range {
  min?: number
  max?: number
}

const properties = {
  color: 'color',
  backgroundColor: 'background-color',
  fontFamily: 'font-family',
  fontWeight: 'font-weight',
  fontStyle: 'font-style',
  textDecoration: 'text-decoration',
  textAlign: 'text-align',
  letterSpacing: 'letter-spacing',
  lineHeight: 'line-height',
} as const
const valueFor = (property: string, value: string, colors: readonly string[] | undefined): string =>
  cssText(property.endsWith('color') ? normalizeColorStr(resolveColor(value, colors)) : value)

/** The font size. On responsive sites it can grow with the window, from the smallest size to the largest. */
function fontSizeOf(values: Properties, { min = 320, max = 1920 }: Range): string | number | undefined {
  const { textScale__minFontSize: small, textScale__maxFontSize: large } = values
  if (!small || !large) return values['fontSize']
  return `calc(${small}px + (${large} - ${small}) * ((100vw - ${min} * 1px) / (${max} - ${min})))`
}

/**
 * The rule for the whole text. On responsive sites, which pass a range, formatting inside the text wins. Elsewhere
 * this rule wins.
 */
function textRule(className: string, values: Properties, colors: readonly string[] | undefined, range?: Range): string {
  const important = range ? '' : ' !important'
  const declarations = Object.entries(properties).flatMap(([name, property]) => {
    const value = values[name]
    return value ? [`${property}:${valueFor(property, String(value), colors)}${important};`] : []
  })
  const fontSize = fontSizeOf(values, range ?? {})
  if (fontSize) declarations.push(`font-size:${cssText(fontSize)};`)
  if (!declarations.length) return ''
  const tags = ['p', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'ul', 'ol']
  const selector = range ? tags.map(tag => `.${className} ${tag}`).join(',') : `.${className} *`
  return `${selector} {${declarations.join('')}}\n`
}

export const getTextCss: CompCss = Object.assign(
  (styleId: string, props: Record<string, any>, className = styleId) => {
    const css = getCompCss(styleId, props, className)
    const skinCss = css?.[styleId]
    const range = props.isResponsive ? (own<Range>(props.componentStyleBreakpointsData, styleId) ?? {}) : undefined
    const rule = textRule(className, props.getStyleData(styleId)?.style?.properties ?? {}, props.themeData.color, range)
    return skinCss && rule ? { ...css, [styleId]: `${skinCss}\n${rule}` } : css
  },
  {
    cssTypes: {
      ...getCompCss.cssTypes,
      isResponsive: keys.RendererModel.isResponsive,
      componentStyleBreakpointsData: keys.Responsive.componentStyleBreakpointsData,
    },
  },
)

/** The font families inside a text. Newer texts have a list of them. */
export const familiesIn = ({ text, usedFonts }: { text?: string; usedFonts?: readonly string[] }): readonly string[] =>
  usedFonts ??
  [...String(text ?? '').matchAll(/font-family:\s*(?:['"]|&quot;|&#39;)?([^;,'"&]+)/g)].map(([, family]) =>
    family!.trim().toLowerCase(),
  )

export const getTextFonts: CompFonts = Object.assign(
  (styleIds: string[], props: Record<string, any>) => [
    ...new Set([...getCompFonts(styleIds, props), ...familiesIn(props.compData ?? {})]),
  ],
  { fontsTypes: { ...getCompFonts.fontsTypes, compData: keys.Component.compData } },
)
