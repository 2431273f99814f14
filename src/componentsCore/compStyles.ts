// The CSS and the fonts of a component's styles. The view model gets both through the component's class.
import { getFontFamily, resolveFont } from '../helpers/look/fonts'
import { isFilled } from '../helpers/records'
import type { CompCss, CompFonts } from './defineComponent'
import { keys } from './keys'
import { createSkinCss, type StyleParams, subSkins, type ThemeData } from './skin-utils/compile'
import type { SkinDefinition } from './skin-utils/format'
import { skinsMap } from './skinsMap'

interface StyleValues {
  style?: { properties?: StyleParams }
}
/**
 * A style has either one set of values in `style`, or several in `values`.
 */
export interface Style extends StyleValues {
  skin?: string
  /** The values for each breakpoint or variant, in styles that vary. */
  values?: readonly (StyleValues & { ref?: StyleValues; to?: StyleValues })[]
}

export const getCompCss: CompCss = Object.assign(
  (styleId: string, props: Record<string, any>, className = styleId) => {
    const style: Style | undefined = props.getStyleData(styleId)
    // A style without a known skin falls back to the default skin of the component. If there is
    // none either, the result is undefined and not an empty rule.
    const skin = skinsMap.get(style?.skin) ?? skinsMap.get(props.getDefaultSkinName?.())
    if (!skin) return undefined
    const params = style?.style?.properties ?? {}
    // The rules are written for `className`, but the result is stored under the style id. Callers
    // such as `getTextCss` look it up by that id, even if the class differs.
    const request = { skin, params, theme: props.themeData, prefix: className, env: props }
    const css = createSkinCss(request, skinsMap.get)
    return css ? { [styleId]: css } : undefined
  },
  {
    cssTypes: {
      getStyleData: keys.Component.getStyleData,
      themeData: keys.Theme.THEME_DATA,
      siteZoomRatio: keys.Mobile.siteZoomRatio,
      invertedZoomRatio: keys.Mobile.invertedZoomRatio,
      isMobileView: keys.isMobileView,
      orientationZoomFix: keys.Mobile.orientationZoomFix,
      mobileZoom: keys.Mobile.mobileZoom,
      scriptsLocationMap: keys.ServiceTopology.scriptsLocationMap,
    },
  },
)

/**
 * The style's own properties win, and `values` is then ignored. Otherwise each entry gives one
 * set, from `ref`, else `to`, else the entry itself. An entry without properties gives an empty
 * set, for which `fontsOfSkin` uses the defaults of the skin.
 */
const valuesOf = ({ style, values = [] }: Style): StyleParams[] =>
  style?.properties ? [style.properties] : values.map(value => (value.ref ?? value.to ?? value).style?.properties ?? {})

/**
 * Calls itself for the skins of the parts, with the same style and theme. A font that is used
 * twice is listed twice, and `getTextFonts` merges such repeats for texts.
 */
function fontsOfSkin(skin: SkinDefinition, style: Style, theme: ThemeData): string[] {
  const names = Object.keys(skin.params).filter(name => skin.params[name]!.type === 'FONT')
  const own = valuesOf(style).flatMap(values =>
    names.flatMap(name => {
      // The value of the style comes first, then the default of the skin. An empty family turns
      // into an empty list, which `flatMap` drops.
      const text = String(values[name] ?? skin.params[name]!.value ?? '')
      return getFontFamily(resolveFont(text, theme.font)).toLowerCase() || []
    }),
  )
  return [...subSkins(skin, skinsMap.get).flatMap(([, child]) => fontsOfSkin(child, style, theme)), ...own]
}

/** The font families of some styles, in their order. Those of a skin's parts come before its own. */
export const collectFontsFromLoadedCompStyles = (
  styles: Readonly<Record<string, Style | undefined>>,
  theme: ThemeData,
): string[] =>
  Object.entries(styles).flatMap(([styleId, style]) => {
    // If the style has no content, its id is looked up as the name of a skin. An unknown skin adds
    // no fonts.
    const skin = skinsMap.get(isFilled(style) ? style!.skin : styleId)
    if (!skin) return []
    // Only formatted texts without a `style` of their own are searched for families that their
    // values name directly.
    const texts = style?.skin === RICH_TEXT && !style.style ? valuesOf(style) : []
    return [...fontsOfSkin(skin, style ?? {}, theme), ...texts.flatMap(values => literalFamily(values.fontFamily))]
  })

/** The skin of formatted texts. Their styles that vary by breakpoint name font families directly. */
const RICH_TEXT = 'wysiwyg.viewer.skins.WRichTextNewSkin'
/**
 * `font_8` refers to the theme and is left out, while `lora` is a family and is kept as it is
 * written.
 */
const literalFamily = (family: string | number | undefined): string[] =>
  family && !/^font_\d+$/.test(String(family)) ? [String(family)] : []

/**
 * Ids without a style stay in the record as undefined, so that the lookup by id above can still
 * find a skin for them.
 */
export const getCompFonts: CompFonts = Object.assign(
  (styleIds: string[], { getStyleData, generalTheme }: Record<string, any>) =>
    collectFontsFromLoadedCompStyles(Object.fromEntries(styleIds.map(id => [id, getStyleData(id)])), generalTheme),
  { fontsTypes: { getStyleData: keys.Component.getStyleData, generalTheme: keys.Theme.THEME_DATA } },
)
