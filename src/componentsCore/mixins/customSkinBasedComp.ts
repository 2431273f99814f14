// A variant of `skinBasedComp` for components that add CSS and fonts to those of their style.
import { getCompCss, getCompFonts } from '../compStyles'
import type { ComponentDefinition, PropTypes } from '../defineComponent'
import type { SkinDefinition } from '../skin-utils/format'
import { skinsMap } from '../skinsMap'
import { skinBasedComp } from './skinBasedComp'

type Props = Readonly<Record<string, any>>
type Sheets = Record<string, string>
type FindSkin = (name: string | undefined) => SkinDefinition | undefined

interface Additions {
  /** Returns additional CSS. It replaces CSS of the component's style that has the same key. */
  customCssFunc?: ((
    getSkin: FindSkin,
    props: Props,
    styleId: string,
    own: Sheets | undefined,
    className: string,
  ) => Sheets | undefined) & { cssTypes?: PropTypes }
  customFontsFunc?: ((props: Props) => readonly string[] | undefined) & { fontsTypes?: PropTypes }
}

/**
 * If a function isn't given, the shared `getCompCss` or `getCompFonts` is used as it is. That is
 * why `css` and `fonts` may assume that their function exists.
 */
export function customSkinBasedComp({ customCssFunc, customFontsFunc }: Additions): ComponentDefinition {
  const css = (styleId: string, props: Props, className = styleId): Sheets => {
    const own = getCompCss(styleId, props, className)
    // The custom function gets the style's own sheets and can build on them. If it returns
    // undefined, they stay unchanged.
    return { ...own, ...customCssFunc!(skinsMap.get, props, styleId, own, className) }
  }
  // The set removes duplicates and keeps the order, with the style's fonts first: ['a', 'b'] and
  // ['b', 'c'] give ['a', 'b', 'c'].
  const fonts = (styleIds: string[], props: Props): string[] => [
    ...new Set([...getCompFonts(styleIds, props), ...(customFontsFunc!(props) ?? [])]),
  ]
  // The new `statics` object replaces the one from `skinBasedComp` completely, so both functions
  // must be listed in it.
  return {
    ...skinBasedComp,
    statics: {
      getCompCss: customCssFunc
        ? Object.assign(css, { cssTypes: { ...customCssFunc.cssTypes, ...getCompCss.cssTypes } })
        : getCompCss,
      getCompFonts: customFontsFunc
        ? Object.assign(fonts, { fontsTypes: { ...customFontsFunc.fontsTypes, ...getCompFonts.fontsTypes } })
        : getCompFonts,
    },
  }
}
