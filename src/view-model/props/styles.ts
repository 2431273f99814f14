// The theme, a component's own style, and how pictures are asked for before anything is measured.
import { mapValues, value, type Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { canPlayInline, playbackConfigOf, playbackFormatOf, renderPartsOf } from '../backgroundMedia'
import { compDesign, compLayout, compProp, compSkin, compTheme, styleIdOf } from '../component'
import { data, imageQuality } from '../data'
import { fontsRecord } from '../fontSheets'
import { callback, input } from '../inputModel'
import { styleProps as inlineStyles } from '../inlineStyle'
import { effectiveRenderFlags } from '../renderFlags'
import { cropShape } from '../shapes'
import { isResponsive } from '../site'
import { compTypes, structure } from '../structure'
import { compStyleParams } from '../styleParams'
import { siteColors, siteTextPresets, themeColors, themeData, themeFonts, themeItems } from '../theme'
import { always, nothing, type ComponentProps, type SiteProps } from './rows'

export const themeProps: SiteProps = {
  'Theme.colors': themeColors,
  'Theme.colorsMap': themeColors,
  'Theme.THEME_DATA': themeData,
  'Theme.all': themeItems,
  'Fonts.fontsMap': themeFonts,
  globalImageQuality: value($ => $(imageQuality) ?? {}),
  'Media.lazyLoad': always(true),
  'Responsive.getBreakpointMediaQuery': nothing,
  'Responsive.componentStyleBreakpointsData': always({}),
}

const anyStyle = callback((site, id: string) => site.$read(data.theme_data, id))

/** The component's own style is a dependency; others are looked up when somebody asks. */
const getStyleData = mapValues(compTypes, (_, id, $) => {
  const node = $(structure, id)
  const ownId = styleIdOf(node)
  const own = $(data.theme_data, ownId)
  const other = $(anyStyle)
  return (styleId: string, skin?: string): Partial<DataItem> => {
    const style = styleId === ownId ? own : other(styleId)
    return { ...style, skin: style?.['skin'] || skin || node?.skin }
  }
})

const afterScrollSkins = ['wysiwyg.viewer.skins.screenwidthcontainer.AfterScroll', 'wysiwyg.viewer.skins.area.RectangleAreaAfterScroll']
const isScrolled = value($ => ($(scrollPosition)?.y ?? 0) >= 2)
const scrollPosition = input('WindowScrollAspect/position')

const mediaOf = (id: string, $: Read): DataItem | undefined => compDesign(id, $)?.['background']?.mediaRef

export const styleCompProps: ComponentProps = {
  ...inlineStyles,
  'Component.getStyleData': getStyleData,
  'Component.styleParam.colorScheme': (id, $) => compTheme(id, $)?.['style']?.properties?.colorScheme,
  'Component.styleParam.textAlignment': (id, $) => compTheme(id, $)?.['style']?.properties?.textAlignment,
  'NativeComponentDorvoTypes.widgetStyle': mapValues(compTypes, (_, id, $) => ({
    fonts: $(fontsRecord), styleParams: $(compStyleParams, id), siteColors: $(siteColors), siteTextPresets: $(siteTextPresets),
  })),
  'HeaderContainer.isAfterScroll': (id, $) => {
    const [classic, responsive] = afterScrollSkins
    const skin = compSkin(id, $)
    return $(effectiveRenderFlags).componentViewMode !== 'editor' && (skin === classic || (skin === responsive && $(isResponsive))) && $(isScrolled)
  },
  'Media.renderParts': mapValues(compTypes, (_, id, $) => renderPartsOf(mediaOf(id, $), id, $)),
  'Media.canVideoPlayInline': canPlayInline,
  'Media.playbackFormat': (id, $) => playbackFormatOf(mediaOf(id, $)),
  'Media.playbackConfig': mapValues(compTypes, (_, id, $) => playbackConfigOf(mediaOf(id, $), $)),
  'Media.playbackUrl': () => '',
  'VectorImage.svgStringFromCropData': cropShape,
  'Media.imageUrlPreMeasureParams': mapValues(compTypes, (type, id, $) => {
    const { width, height } = compLayout(id, $) ?? {}
    const isButton = type === 'wysiwyg.common.components.imagebutton.viewer.ImageButton'
    return width && height ? { width, height, displayMode: compProp(id, $)['displayMode'] ?? (isButton ? 'full' : '') } : {}
  }),
}
