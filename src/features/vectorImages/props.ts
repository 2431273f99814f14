// Shapes as components show them.
import { fitted, tinted, withTitle } from '../../helpers/markup/shapeMarkup'
import type { Read } from '../../model-runtime'
import type { ComponentProps } from '../../view-model/props/rows'
import { compData, compLayout, compProp, compSkin, compTheme } from '../../view-model/structure/component'
import { svgShapes } from '../../view-model/styles/shapes'
import { themeColors } from '../../view-model/styles/theme'

const DEFAULT_COLOR = '#242323'

/** Older components name their shape where others name a skin. */
function shapeOfSkin(id: string, $: Read): string {
  const { content, info } = $(svgShapes, compSkin(id, $)) ?? {}
  if (!content || !info) return ''
  const { width, height } = compLayout(id, $) ?? {}
  const { preserveViewBox, displayMode } = compProp(id, $)
  const strokeWidth = Number.parseInt(compTheme(id, $)?.['style']?.properties?.strokewidth, 10) || 0
  const titled = withTitle(content, id, compData(id, $)?.['alt'])
  const colored = info.svgType === 'tint' ? tinted(titled, DEFAULT_COLOR, $(themeColors)) : titled
  return fitted(colored, info, { width, height, strokeWidth, preserveViewBox, isStretched: displayMode === 'stretch' })
}

export const componentProps: ComponentProps = { 'VectorImage.legacySvgString': shapeOfSkin }
