// Props about the theme and a component's own style, and the size in which to request a picture before the page is
// measured.
import { mapValues as mapValuesOf } from 'es-toolkit'
import { mapValues, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { data } from '../data/data'
import { callback, input } from '../input/inputModel'
import { effectiveRenderFlags } from '../site/renderFlags'
import { isResponsive } from '../site/site'
import { childrenLayout, compDesign, compLayout, compProp, compSkin, styleIdOf } from '../structure/component'
import { compTypes, structure } from '../structure/structure'
import { containerStyle } from '../styles/design'
import { compStyle } from '../styles/inlineStyle'
import { cropShape } from '../styles/shapes'
import { themeColors, themeData, themeFonts } from '../styles/theme'
import { always, type ComponentProps, type SiteProps } from './rows'

export const themeProps = {
  'Theme.colors': themeColors,
  'Theme.colorsMap': themeColors,
  'Theme.THEME_DATA': themeData,
  'Fonts.fontsMap': themeFonts,
  'Responsive.componentStyleBreakpointsData': always({}),
} satisfies SiteProps

const anyStyle = callback((site, id: string) => site.$read(data.theme_data, id))

/**
 * A function that finds a style. The prop changes with the component's own style. Others are looked up at the time of
 * the call.
 */
const getStyleData = mapValues(compTypes, (_, id, $) => {
  const ownId = styleIdOf($(structure, id))
  const own = $(data.theme_data, ownId)
  const ownSkin = compSkin(id, $)
  const other = $(anyStyle)
  return (styleId: string, skin?: string): Partial<DataItem> => {
    const style = styleId === ownId ? own : other(styleId)
    return { ...style, skin: style?.['skin'] || skin || ownSkin }
  }
})

const afterScrollSkins = [
  'wysiwyg.viewer.skins.screenwidthcontainer.AfterScroll',
  'wysiwyg.viewer.skins.area.RectangleAreaAfterScroll',
]
const isScrolled = value($ => ($(scrollPosition)?.y ?? 0) >= 2)
const scrollPosition = input('WindowScrollAspect/position')

/** The border, corners and shadow that the site's designer gave to a component. */
export const designStyle = mapValues(compTypes, (_, id, $) => containerStyle(compDesign(id, $)?.['cssStyle']))

const columns = mapValues(childrenLayout, (layouts, _, $) =>
  mapValuesOf(layouts, ({ width = 0, height = 0 }, id) => ({
    id,
    width,
    height,
    alignment: compProp(id, $)['alignment'] ?? 50,
  })),
)

export const styleCompProps = {
  'Component.compDesign': compDesign,
  'CompDesign.containerStyle': designStyle,
  'ColumnsContainer.childrenData': columns,
  'Component.style': compStyle,
  'Component.getStyleData': getStyleData,
  'HeaderContainer.isAfterScroll': (id, $) => {
    const [classic, responsive] = afterScrollSkins
    const skin = compSkin(id, $)
    return (
      $(effectiveRenderFlags).componentViewMode !== 'editor' &&
      (skin === classic || (skin === responsive && $(isResponsive))) &&
      $(isScrolled)
    )
  },
  'VectorImage.svgStringFromCropData': cropShape,
  'Media.imageUrlPreMeasureParams': mapValues(compTypes, (type, id, $) => {
    const { width, height } = compLayout(id, $) ?? {}
    const fallback = type === 'wysiwyg.common.components.imagebutton.viewer.ImageButton' ? 'full' : undefined
    // As in photos, strict modes count as the plain ones.
    return width && height
      ? { width, height, fittingType: compProp(id, $)['displayMode']?.replace('Strict', '') ?? fallback }
      : {}
  }),
} satisfies ComponentProps
