// The props of components with drawings.
import {
  colorsOf,
  DEFAULT_FILL,
  displayStyle,
  flips,
  type ShapeSettings,
  strokeWidthOf,
} from '../../helpers/look/drawingStyle'
import { fitted, tinted, withTitle } from '../../helpers/markup/shownShape'
import type { SvgShape } from '../../helpers/markup/svg'
import { own } from '../../helpers/records'
import type { Style } from '../../layout/baseStyle'
import { mapValues, type Read } from '../../model-runtime'
import type { ComponentProps } from '../../view-model/props/rows'
import { compData, compDesign, compLayout, compProp, compSkin, compTheme } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'
import { shownShape, svgShapes } from '../../view-model/styles/shapes'
import { themeColors } from '../../view-model/styles/theme'
import { controlIcons } from './icons'

interface Look {
  tint: string
  strokeWidth: number
}
function markupOf(id: string, shape: SvgShape | undefined, { tint, strokeWidth }: Look, $: Read): string {
  const { content, info } = shape ?? {}
  if (!content || !info) return ''
  const { width, height } = compLayout(id, $) ?? {}
  const { preserveViewBox, displayMode } = compProp(id, $)
  const titled = withTitle(content, id, compData(id, $)?.['alt'])
  const colored = info.svgType === 'tint' ? tinted(titled, tint, $(themeColors)) : titled
  return fitted(colored, info, { width, height, strokeWidth, preserveViewBox, isStretched: displayMode === 'stretch' })
}
const styleOf = (id: string, $: Read): Record<string, unknown> => compTheme(id, $)?.['style']?.properties ?? {}

const lineWidth = (id: string, $: Read): number => Number.parseInt(String(styleOf(id, $)['strokewidth']), 10) || 0

/** The drawing of older components, which is named by their skin. */
const shapeOfSkin = (id: string, $: Read): string => {
  return markupOf(id, shownShape(compSkin(id, $), $), { tint: DEFAULT_FILL, strokeWidth: lineWidth(id, $) }, $)
}

/** The settings of a drawing, either from its design or from its data. */
function settingsOf(id: string, $: Read): ShapeSettings {
  const design = compDesign(id, $)
  return ((design && Object.keys(design).length ? design : compData(id, $)) ?? {}) as ShapeSettings
}
const svgId = (id: string, $: Read): string => compData(id, $)?.['svgId'] ?? ''
const shapeOf = (id: string, $: Read): SvgShape | undefined => shownShape(svgId(id, $), $)
const typeOf = (id: string, $: Read): string => $(svgShapes, svgId(id, $))?.info.svgType || 'shape'
const isUpload = (id: string, $: Read): boolean => typeOf(id, $) === 'ugc'
const noInfo = {}

function shapeOfData(id: string, $: Read): string {
  const { shapeStyle = {}, overrideColors } = settingsOf(id, $)
  return markupOf(
    id,
    shapeOf(id, $),
    { tint: overrideColors?.['color1'] ?? DEFAULT_FILL, strokeWidth: strokeWidthOf(shapeStyle) },
    $,
  )
}

const asDrawn: Style = {}
const flipStyle = (id: string, $: Read): Style => own(flips, compProp(id, $)['flip']) ?? asDrawn

export const componentProps = {
  'VectorImage.legacySvgString': shapeOfSkin,
  'VectorImage.svgId': svgId,
  'VectorImage.svgString': shapeOfData,
  'VectorImage.svgType': typeOf,
  'VectorImage.svgInfo': (id, $) => shapeOf(id, $)?.info ?? noInfo,
  'VectorImage.legacySvgInfo': (id, $) => $(svgShapes, compSkin(id, $))?.info ?? noInfo,
  // The owner's uploads are shown unchanged, so their lines are scaled too.
  'VectorImage.preserveViewBox': isUpload,
  'VectorImage.shouldScaleStroke': isUpload,
  'VectorImage.strokeWidth': lineWidth,
  'VectorImage.shapeStyle': mapValues(compTypes, (_, id, $) =>
    displayStyle({
      type: typeOf(id, $),
      style: styleOf(id, $),
      settings: settingsOf(id, $),
      themeColors: $(themeColors),
    }),
  ),
  'VectorImage.overrideColorsAsCss': mapValues(compTypes, (_, id, $) =>
    typeOf(id, $) === 'color' ? colorsOf(settingsOf(id, $), $(themeColors)) : [],
  ),
  'VectorImage.svgPropsMapForMediaControls': controlIcons,
  'VectorImage.flipTransformStyle': flipStyle,
  'Media.flipTransformStyle': flipStyle,
} satisfies ComponentProps
