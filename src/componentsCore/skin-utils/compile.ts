// Compiles a skin to CSS, with the values of one style and the site's theme.
import { joinURL } from '../../helpers/addresses/address'
import { type Color, parseColor, resolveColor, toHex, toRgba, withBrightness } from '../../helpers/look/colors'
import { cssName, cssText } from '../../helpers/look/css'
import { fontToCSSWithoutColor, getFullFontFamily } from '../../helpers/look/fonts'
import { own } from '../../helpers/records'
import { settings } from '../../helpers/settings'
import type { MutatorType, ParamType, Rules, SkinDefinition, SkinParam } from './format'

/**
 * The values that the site's designer set, by param name. "alpha-bg" is the opacity of `bg`. "boxShadowToggleOn-shd"
 * is the text "false" if the shadow `shd` is off.
 */
export type StyleParams = Readonly<Record<string, string | number>>
export interface ThemeData {
  color: readonly string[]
  font: readonly string[]
}
/** The facts that the CSS depends on besides style and theme. */
interface RenderingEnv {
  isMobileView?: boolean
  siteZoomRatio?: number
  invertedZoomRatio?: number
  orientationZoomFix?: number
  mobileZoom?: number
  scriptsLocationMap?: Readonly<Record<string, string>>
}
export interface RenderedSkinParam {
  type: ParamType
  value: Color | string | number
}
type FindSkin = (name: string, isOptional?: boolean) => SkinDefinition | undefined

interface Context {
  params: SkinDefinition['params']
  style: StyleParams
  theme: ThemeData
}

// Values

const isColorType = (type: ParamType): boolean => type === 'BG_COLOR' || type === 'COLOR_ALPHA' || type === 'COLOR'
const integer = (value: string | number | undefined): number => Number.parseInt(String(value), 10) || 0

/** The designer's value, or the skin's default. A default can name another param to copy, or several to add up. */
function valueOf(name: string, { params, style }: Pick<Context, 'params' | 'style'>): string | number | undefined {
  const set = own(style, name)
  if (set !== undefined && set !== null) return set
  const fallback = own(params, name)?.value
  if (typeof fallback !== 'object') return fallback
  const values = fallback.map(other => own(style, other) || plainDefault(own(params, other)))
  if (values.length === 1) return values[0]
  // Some styles contain "5x" by mistake, so "x" is read as "px".
  const unit =
    values
      .map(value => String(value ?? '').replace(/^-?\d+/, ''))
      .find(Boolean)
      ?.replace(/^x$/, 'px') ?? ''
  return `${values.reduce<number>((sum, value) => sum + integer(value), 0)}${unit}`
}
const plainDefault = (param?: SkinParam): string | number | undefined =>
  typeof param?.value === 'object' ? undefined : param?.value

/** Reads radii and border widths, which are up to four whole numbers of pixels. */
const wholePixels = (value: string | number): string =>
  String(value)
    .replaceAll('px', '')
    .trim()
    .split(/\s+/)
    .map(piece => Math.min(integer(piece), 99_999))
    .map(pixels => (pixels ? `${pixels}px` : '0'))
    .join(' ')

function colorOf(name: string, param: SkinParam, text: string, { params, style, theme }: Context): Color | undefined {
  const color = parseColor(resolveColor(text, theme.color))
  if (!color) return undefined
  const followed = typeof param.value === 'object' ? (param.value[0] ?? name) : name
  const given = own(style, `alpha-${followed}`) ?? own(params, followed)?.alpha ?? param.alpha
  const alpha = Number.parseFloat(String(given))
  return Number.isNaN(alpha) ? color : { ...color, alpha }
}

type Mutator = (value: RenderedSkinParam['value'], amount: number) => RenderedSkinParam['value']
const ofNumber =
  (change: (value: number, amount: number) => number) =>
  (value: RenderedSkinParam['value'], amount: number): RenderedSkinParam['value'] => {
    if (typeof value === 'object') return value
    const [, number, unit = ''] = /^(-?[\d.]+)(.*)$/.exec(String(value)) ?? []
    return number === undefined ? value : `${change(Number(number), amount)}${unit}`
  }
const mutators: Record<MutatorType, Mutator> = {
  alpha: (value, alpha) => (typeof value === 'object' ? { ...value, alpha } : value),
  brightness: (value, factor) => (typeof value === 'object' ? withBrightness(value, factor) : value),
  multiply: ofNumber((value, factor) => value * factor),
  increase: ofNumber((value, amount) => value + amount),
  decrease: ofNumber((value, amount) => value - amount),
}

/**
 * The typed value of a param. `undefined` if the skin doesn't declare it, if it has no value, or for a shadow that is
 * off.
 */
export function renderParam(
  name: string,
  skin: Pick<SkinDefinition, 'params'>,
  style: StyleParams,
  theme: ThemeData,
): RenderedSkinParam | undefined {
  const context = { params: skin.params, style, theme }
  const param = own(skin.params, name)
  const raw = param && valueOf(name, context)
  if (!param || raw === undefined) return undefined
  const { type } = param
  const isOn = own(style, `boxShadowToggleOn-${name}`) ?? param.isOn
  if (type === 'BOX_SHADOW' && String(isOn) === 'false') return undefined

  let value: RenderedSkinParam['value'] | undefined = typeof raw === 'string' && type !== 'FONT' ? cssText(raw) : raw
  if (isColorType(type)) value = colorOf(name, param, String(value), context)
  else if ((type === 'BORDER_RADIUS' || type === 'BORDER_SIZES') && own(style, name)) value = wholePixels(value)
  if (value === undefined) return undefined
  for (const [mutation, amount] of Object.entries(param.mutate ?? {})) {
    // Skins of packages may name others.
    value = mutators[mutation as MutatorType]?.(value, amount) ?? value
  }
  return { type, value }
}

const withUnit = (value: string | number): string =>
  value !== '' && !Number.isNaN(Number(value)) ? `${value}px` : String(value)
const zooms: Partial<Record<ParamType, keyof RenderingEnv>> = {
  INVERTED_ZOOM: 'siteZoomRatio',
  INVERTED_ZOOM_FIXED: 'invertedZoomRatio',
  ORIENTATION_ZOOM_FIX: 'orientationZoomFix',
  ZOOM_BY_SCREEN_PROPERTIES: 'mobileZoom',
}
/** Types whose params are written as whole declarations, with the CSS property. */
const properties: Partial<Record<ParamType, string>> = {
  BOX_SHADOW: 'box-shadow',
  BORDER_RADIUS: 'border-radius',
  BORDER_SIZES: 'border-width',
  TRANSITION: 'transition',
  FONT_FAMILY: 'font-family',
  INVERTED_ZOOM: 'zoom',
  INVERTED_ZOOM_FIXED: 'zoom',
  ORIENTATION_ZOOM_FIX: 'zoom',
  ZOOM_BY_SCREEN_PROPERTIES: 'zoom',
}

function bareText({ type, value }: RenderedSkinParam, theme: ThemeData, env: RenderingEnv): string {
  if (typeof value === 'object') return type === 'COLOR' ? toHex(value) : toRgba(value)
  const zoom = zooms[type]
  if (zoom) return String(env[zoom] ?? 1)
  switch (type) {
    case 'SIZE':
    case 'BOX_SHADOW':
      return withUnit(value)
    case 'FONT':
      return fontToCSSWithoutColor(String(value), theme.font)
    case 'FONT_FAMILY':
      return getFullFontFamily(String(value))
    case 'URL': {
      const directory = own(settings.skinImages as Record<string, string>, String(value))
      if (directory !== undefined) return joinURL(env.scriptsLocationMap?.skins ?? settings.staticFiles, directory)
      // The address is written into `url(…)` without quotes, so these characters aren't allowed.
      return /["'()\s]/.test(String(value)) ? '' : String(value)
    }
    default:
      return String(value)
  }
}

// Rules

/** A piece of a declaration text. Each text is divided at its params once, and then used for all styles. */
type Piece = string | { name: string } | { left: string; sign: string; right: string }
const pieces = /calc\(\[([^\]]+)\] ([-+*/]) \[([^\]]+)\]\)|\[([^\]]+)\]/g

function cut(text: string): Piece[] {
  const found: Piece[] = []
  let from = 0
  for (const match of text.matchAll(pieces)) {
    const [whole, left, sign, right, name] = match
    const piece = name === undefined ? { left: left!, sign: sign!, right: right! } : { name }
    found.push(text.slice(from, match.index), piece)
    from = match.index + whole.length
  }
  return [...found, text.slice(from)]
}

const templates = new WeakMap<Rules, [selector: string, declarations: Piece[]][]>()
function templateOf(rules: Rules): [string, Piece[]][] {
  const known = templates.get(rules)
  if (known) return known
  const written = Object.entries(rules).filter(([, text]) => text)
  const template = written.map(([selector, text]): [string, Piece[]] => [selector, cut(text)])
  templates.set(rules, template)
  return template
}

/** A `calc` of two values. If one of them consists of several lengths, each length gets its own `calc`. */
const sums = (left: string, sign: string, right: string): string => {
  const [a, b] = [left.split(' '), right.split(' ')]
  const longer = a.length > b.length ? a : b
  // Dividing at blanks can separate a pair of brackets. `cssText` drops the value then.
  return cssText(longer.map((_, at) => `calc(${a[at] || a[0]} ${sign} ${b[at] || b[0]})`).join(' '))
}

function writeRules(rules: Rules, prefix: string, textOf: (name: string, asDeclaration?: boolean) => string): string {
  return templateOf(rules)
    .map(([selector, declarations]) => {
      const text = declarations
        .map(piece => {
          if (typeof piece === 'string') return piece
          if ('name' in piece) return textOf(piece.name, true)
          return sums(textOf(piece.left), piece.sign, textOf(piece.right))
        })
        .join('')
        // The names of keyframes begin with the style id, like those of classes.
        .replace(/(animation(?:-name)?:(?! ?none) ?)/gi, `$1${prefix}_`)
      return `${selector.replaceAll('%', selector.startsWith('@') ? `${prefix}_` : `.${prefix}`)} {${text}}`
    })
    .join('\n')
}

interface SkinCssRequest {
  skin: SkinDefinition
  params: StyleParams
  theme: ThemeData
  /** The style id, with which all class names begin. */
  prefix: string
  env?: RenderingEnv
}

const reported = new Set<string>()
/** Warns of invalid colours, once for each style. The rest of the style is still used. */
function reportUnreadable(prefix: string, names: readonly string[]): void {
  if (!names.length || reported.has(prefix)) return
  reported.add(prefix)
  console.warn(
    `The style ${prefix} has invalid colours, which are left out: ${names.join(', ')}. Check them in its data.`,
  )
}

function ownCss({ skin, params, theme, prefix, env = {} }: SkinCssRequest): string {
  const texts = new Map<string, string>()
  const unreadable: string[] = []
  const textOf = (name: string, asDeclaration?: boolean): string => {
    let bare = texts.get(name)
    const type = own(skin.params, name)?.type
    if (bare === undefined) {
      const rendered = renderParam(name, skin, params, theme)
      texts.set(name, (bare = rendered ? bareText(rendered, theme, env) : ''))
      if (!rendered && type && isColorType(type) && own(params, name)) unreadable.push(name)
    }
    if (!asDeclaration || !bare || !type) return bare
    if (type === 'FONT') return `font:${bare}`
    return properties[type] ? `${properties[type]}:${bare};` : bare
  }
  const name = cssName(prefix)
  if (skin.$render) return skin.$render(`.${name}`, textOf)
  // Rules in media queries can't use params.
  const media = skin.mediaQueries.map(({ query, css }) => `${query}{${writeRules(css, name, () => '')}}`)
  const text = [writeRules(skin.css, name, textOf), ...media].filter(Boolean).join('\n')
  reportUnreadable(prefix, unreadable)
  return text
}

/**
 * The CSS of a skin, followed by that of the skins of its parts. All use the same style, so a menu's text colour also
 * applies to its buttons.
 */
export function createSkinCss(request: SkinCssRequest, find: FindSkin): string {
  const nested = subSkins(request.skin, find, request.env?.isMobileView).map(([part, skin]) =>
    createSkinCss({ ...request, skin, prefix: request.prefix + part }, find),
  )
  return [ownCss(request), ...nested].filter(Boolean).join('\n')
}

/** The skins of parts that contain other components. Unknown skins are left out. */
export const subSkins = (
  skin: SkinDefinition,
  find: FindSkin,
  isMobileView = true,
): [part: string, skin: SkinDefinition][] =>
  Object.entries(skin.exports).flatMap(([part, exported]) => {
    const isShown = typeof exported === 'object' && (isMobileView || !exported.onPhones)
    const found = isShown ? find(exported.skin, exported.onPhones) : undefined
    return found ? [[part, found] as [string, SkinDefinition]] : []
  })
