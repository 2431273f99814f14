// The theme, a component's own style, and how pictures are asked for before anything is measured.
import { mapValues, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { compLayout, compProp, compDesign, compSkin, styleIdOf } from '../component'
import { compTheme } from '../component'
import { data } from '../data'
import { callback, input, isMobileView } from '../inputModel'
import { styleProps as inlineStyles } from '../inlineStyle'
import { isMobileDevice } from '../browser'
import { effectiveRenderFlags } from '../renderFlags'
import { isResponsive } from '../site'
import { compTypes, structure } from '../structure'
import { compStyleParams } from '../styleParams'
import { siteColors, siteTextPresets, themeColors, themeData, themeFonts } from '../theme'
import { nothing, type ComponentProps, type SiteProps } from './rows'

export const themeProps: SiteProps = {
  'Theme.colors': themeColors,
  'Theme.colorsMap': themeColors,
  'Theme.THEME_DATA': themeData,
  'Theme.all': data.theme_data,
  'Fonts.fontsMap': themeFonts,
  globalImageQuality: value($ => $(data.document_data, 'IMAGE_QUALITY') ?? {}),
  'Media.globalImageQuality': value($ => $(data.document_data, 'IMAGE_QUALITY') ?? {}),
  'Media.lazyLoad': value(() => true),
  'Responsive.getBreakpointMediaQuery': nothing,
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

const videoParts = { poster: ['poster'], all: ['poster', 'video'] }
const mayPlayInline = value($ => !$(isMobileView) && !$(isMobileDevice))

/** What a media background is made of. */
const renderParts = mapValues(compTypes, (_, id, $) => {
  const media = compDesign(id, $)?.['background']?.mediaRef as DataItem | undefined
  const isVideo = media?.type === 'QuvVideo' && ($(mayPlayInline) || compProp(id, $)['enableBackgroundVideo'] !== false)
  return { media: { video: isVideo ? (media['qualities'] ? videoParts.all : videoParts.poster) : [], image: [] } }
})

export const styleCompProps: ComponentProps = {
  ...inlineStyles,
  'Component.getStyleData': getStyleData,
  'Component.styleParam.colorScheme': (id, $) => compTheme(id, $)?.['style']?.properties?.colorScheme,
  'Component.styleParam.textAlignment': (id, $) => compTheme(id, $)?.['style']?.properties?.textAlignment,
  'NativeComponentDorvoTypes.widgetStyle': mapValues(compTypes, (_, id, $) => ({
    styleParams: $(compStyleParams, id), siteColors: $(siteColors), siteTextPresets: $(siteTextPresets),
  })),
  'HeaderContainer.isAfterScroll': (id, $) => {
    const [classic, responsive] = afterScrollSkins
    const skin = compSkin(id, $)
    return $(effectiveRenderFlags).componentViewMode !== 'editor' && (skin === classic || (skin === responsive && $(isResponsive))) && $(isScrolled)
  },
  'Media.renderParts': renderParts,
  'Media.canVideoPlayInline': (_, $) => $(mayPlayInline),
  'Media.imageUrlPreMeasureParams': mapValues(compTypes, (type, id, $) => {
    const { width, height } = compLayout(id, $) ?? {}
    const isButton = type === 'wysiwyg.common.components.imagebutton.viewer.ImageButton'
    return width && height ? { width, height, displayMode: compProp(id, $)['displayMode'] ?? (isButton ? 'full' : '') } : {}
  }),
}
