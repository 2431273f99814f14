// Mixins for components that need values of their skin and style for computations.
import { parseFontStr } from '../../helpers/look/fonts'
import { convertFontSizeToMobile } from '../../helpers/look/mobileFonts'
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'
import { type RenderedSkinParam, renderParam, type StyleParams, subSkins } from '../skin-utils/compile'
import type { SkinDefinition } from '../skin-utils/format'
import { skinsMap } from '../skinsMap'

/**
 * Works out what a component looks like from its skin and style: single skin values, and a font
 * size in pixels for phones. A lookup settles on a skin name, finds that skin in `skinsMap`, and
 * gives the style's values together with the skin to `renderParam`. The font mixin reuses the same
 * skin and style lookups. Results are computed from the current props at each call, and only
 * `lastScale` is stored.
 */
const wholeNumber = (value: unknown): number => Math.abs(Number.parseInt(String(value), 10)) || 0
const noSkin: Pick<SkinDefinition, 'params' | 'exports'> = { params: {}, exports: {} }

export const skinInfoMixin = defineMixin({
  propTypes: {
    skin: keys.Component.skin,
    structure: keys.Component.structure,
    compTheme: keys.Component.theme,
    themeColor: keys.Theme.colors,
  },

  members: {} as { getDefaultSkinName?(): string },

  /** One that nobody knows is drawn with the plain look of its family. */
  skinName(): string {
    const { skin } = this.props
    // An unknown name is still returned if the component offers no default, so the lookups by name
    // must cope with skins that `skinsMap` lacks.
    return skin && skinsMap.has(skin) ? skin : (this.getDefaultSkinName?.() ?? skin ?? '')
  },
  getParams(names: readonly string[], skinName?: string): Record<string, RenderedSkinParam | undefined> {
    return Object.fromEntries(names.map(name => [name, this.getParamFromDefaultSkin(name, skinName)]))
  },
  getParamFromDefaultSkin(name: string, skinName?: string): RenderedSkinParam | undefined {
    return this.getParamFromSkin(name, skinName ?? this.skinName())
  },
  getParamFromSkin(name: string, skinName: string): RenderedSkinParam | undefined {
    const skin = skinsMap.get(skinName) ?? noSkin
    const style = this.getStyleData()
    const fallback = skin.params[name]?.value
    // A default that lists two or more params stands for their sum, but only while the style sets
    // no value. Shorter lists go to `renderParam` as they are.
    const isSum = style[name] === undefined && typeof fallback === 'object' && fallback.length > 1
    const values = isSum ? { ...style, [name]: this.getSumParamValue(name, skinName) } : style
    const rendered = renderParam(name, skin, values, { color: this.props.themeColor ?? [], font: [] })
    // Packages read the value without a check. An empty text has none, but doesn't throw.
    return rendered ?? ('' as never)
  },
  /** The sum of the params that a param's default names. If the skin has no such default, it may export the number. */
  getSumParamValue(name: string, skinName: string): number {
    const fallback = skinsMap.get(skinName)?.params[name]?.value
    if (fallback === undefined) return wholeNumber(this.getFromExports(name))
    if (typeof fallback !== 'object') return wholeNumber(fallback)
    // Each part goes through `getParamFromSkin`, so a part can itself be a sum. Signs and units
    // are dropped: "10px" and "-5px" give 15.
    return fallback.reduce((sum, other) => sum + wholeNumber(this.getParamFromSkin(other, skinName)?.value), 0)
  },
  getFromExports(key: string): unknown {
    return skinsMap.get(this.skinName())?.exports[key] || 0
  },
  getStyleData(props?: Readonly<Record<string, any>>): StyleParams {
    return (props ?? this.props).compTheme?.style?.properties ?? {}
  },
})

/** Adapts font sizes to phones. */
export const textScaleMixin = defineMixin({
  mixins: [skinInfoMixin],
  propTypes: { scale: keys.Component.scale, isMobileView: keys.isMobileView, fontsMap: keys.Fonts.fontsMap },
  members: {} as { lastScale: number },

  componentWillMount() {
    this.lastScale = this.props.scale ?? 1
  },
  componentWillReceiveProps() {
    // The new props aren't in `this.props` yet, so this keeps the scale from before the update.
    this.lastScale = this.props.scale ?? 1
  },

  /** The theme's font text for a reference like "font_7". */
  fontGetter(font: string): string | undefined {
    // The slot is all that follows the first underscore, so "font_7" reads entry "7".
    const slot = /^[^_]*_(.*)$/.exec(font)?.[1]
    return slot === undefined ? undefined : (this.props.fontsMap as any)?.[slot]
  },
  getDesktopFontSize(name = 'fnt'): number | undefined {
    const skin = skinsMap.get(this.skinName())
    const ofParts = skin ? subSkins(skin, skinsMap.get).map(([, child]) => child.params.fnt?.value) : []
    // The style wins over the skin's own default. The last resort is the first nested skin with a
    // `fnt`, whatever `name` was asked for.
    const font = this.getStyleData()[name] ?? skin?.params[name]?.value ?? ofParts.find(Boolean)
    if (typeof font !== 'string') return undefined
    const parsed = parseFontStr(font.startsWith('font_') ? this.fontGetter(font) : font)
    // Zero or an unreadable size becomes undefined, and `getFontSize` then sets no size.
    return Number.parseInt(parsed?.size ?? '', 10) || undefined
  },
  getFontSize(name = 'fnt', scale?: number): { fontSize?: string } {
    const size = this.props.isMobileView ? this.getDesktopFontSize(name) : undefined
    return size === undefined ? {} : { fontSize: `${convertFontSizeToMobile(size, scale ?? this.props.scale ?? 1)}px` }
  },
})
