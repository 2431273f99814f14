// The format of skins, and helpers for writing them. A skin is one look of a component: its parts, the params that a
// site's designer can set, and its CSS.
//
//   export const boxButton = skin({
//     parts: [el('a#link', {}, el('span#label'))],
//     params: { bg: color('color_17', { alpha: 0.9 }), rd: radius('5px'), fnt: font('font_5') },
//     css: { '%link': '[rd] background-color:[bg];', '%label': '[fnt]' },
//   })
//   export const pillButton = extend(boxButton, { params: { rd: radius('20px') } })
//
// In selectors "%" is the style's class, "%label" a part, "%_bg" a class suffix, and "%:hover" works too. In
// declarations "[bg]" inserts a param. Colours, sizes, addresses and plain texts are inserted as values, all other
// types as whole declarations with ";".
export type ParamType =
  | 'BG_COLOR'
  | 'COLOR_ALPHA'
  | 'COLOR'
  | 'SIZE'
  | 'BOX_SHADOW'
  | 'BORDER_RADIUS'
  | 'BORDER_SIZES'
  | 'TRANSITION'
  | 'FONT'
  | 'FONT_FAMILY'
  | 'URL'
  | 'CSSString'
  | 'INVERTED_ZOOM'
  | 'INVERTED_ZOOM_FIXED'
  | 'ORIENTATION_ZOOM_FIX'
  | 'ZOOM_BY_SCREEN_PROPERTIES'

export type MutatorType = 'alpha' | 'brightness' | 'multiply' | 'increase' | 'decrease'
type Mutate = Partial<Record<MutatorType, number>>
/**
 * The default of a param: a value, a theme reference like "color_11", or a list of other params. One is copied,
 * several are added.
 */
type Default = string | number | readonly string[]

export interface SkinParam {
  readonly type: ParamType
  readonly value?: Default
  readonly alpha?: number
  readonly isOn?: boolean
  readonly mutate?: Mutate
}

/** An element in a skin's markup. */
export type SkinNode = readonly [
  tag: string,
  part: string | null,
  suffixes: readonly string[],
  attributes: Readonly<Record<string, unknown>>,
  ...children: (SkinNode | string)[],
]

export type Rules = Readonly<Record<string, string>>
interface SubSkin {
  readonly skin: string
  readonly styleGroup?: string
  /** It comes with the code that only phones need. */
  readonly onPhones?: boolean
}
/** The skins of components in the parts, and values that the component's code reads. */
export type Exports = Readonly<Record<string, SubSkin | string | number>>

export interface SkinDefinition {
  readonly react: readonly SkinNode[]
  readonly css: Rules
  readonly params: Readonly<Record<string, SkinParam>>
  readonly exports: Exports
  readonly mediaQueries: readonly { query: `@media ${string}` | `@container ${string}`; css: Rules }[]
  /** Writes all rules itself. Only skins of packages do. */
  readonly $render?: (selector: string, valueOf: (param: string) => string) => string
}
export type SkinTable = Readonly<Record<string, SkinDefinition>>

interface SkinSource {
  parts?: readonly SkinNode[]
  css?: Rules
  params?: Record<string, SkinParam>
  exports?: Exports
  mediaQueries?: SkinDefinition['mediaQueries']
}

export const skin = ({
  parts = [],
  css = {},
  params = {},
  exports = {},
  mediaQueries = [],
}: SkinSource): SkinDefinition => ({ react: parts, css, params, exports, mediaQueries })

/**
 * A variant of a skin. Params, rules and exports are replaced by name, and new rules come last. `parts` replaces all
 * parts.
 */
export const extend = (
  base: SkinDefinition,
  { parts, css, params, exports, mediaQueries }: SkinSource,
): SkinDefinition => ({
  react: parts ?? base.react,
  css: { ...base.css, ...css },
  params: { ...base.params, ...params },
  exports: { ...base.exports, ...exports },
  mediaQueries: mediaQueries ?? base.mediaQueries,
})

/** An element of a skin: "div", "div#label" for a part, "div._bg" for a class suffix, "span#text._big" for both. */
export function el(
  name: string,
  attributes: Record<string, unknown> = {},
  ...children: (SkinNode | string)[]
): SkinNode {
  const [head = '', ...suffixes] = name.split('.')
  const [tag = '', part = null] = head.split('#')
  return [tag, part, suffixes, attributes, ...children]
}

type Options = Omit<SkinParam, 'type' | 'value'>
const param =
  (type: ParamType) =>
  (value?: Default, options: Options = {}): SkinParam => ({ type, ...(value !== undefined && { value }), ...options })

/** The colour of a background or border, with opacity. */
export const color = param('BG_COLOR')
/** A text colour, without opacity. */
export const solidColor = param('COLOR')
/** A length. A number without a unit gets "px". */
export const size = param('SIZE')
export const shadow = param('BOX_SHADOW')
export const radius = param('BORDER_RADIUS')
export const borderSizes = param('BORDER_SIZES')
export const transition = param('TRANSITION')
export const font = param('FONT')
export const fontFamily = param('FONT_FAMILY')
/** A directory of skin images: "BASE_THEME_DIRECTORY" or "WEB_THEME_DIRECTORY". */
export const directory = param('URL')
export const text = param('CSSString')
export const invertedZoom = param('INVERTED_ZOOM_FIXED')
