// Rare props with the borders, corners and shadows that the site's designer gave to a component.
import { mapValues, type Read } from '../../../model-runtime'
import { compDesign, compProp } from '../../structure/component'
import type { BoxShadow, DesignStyle } from '../../styles/design'
import type { ComponentProps } from '../rows'
import { designStyle } from '../styles'

/** The shadow of a picture with a mask. It follows the shape of the mask, so the component draws it itself. */
export const compBoxShadow = (id: string, $: Read): BoxShadow | null | undefined => {
  const design = compDesign(id, $)
  const mask = compProp(id, $)['overrideMask'] ?? design?.['background']?.mediaRef?.mask
  return mask?.svgId ? (design?.['cssStyle']?.cssBoxShadow?.[0] as BoxShadow | undefined) : null
}

export const designProps = {
  'MediaPlayerDesign.containerStyle': mapValues(designStyle, style => mediaPlayerStyle(style)),
} satisfies ComponentProps

/** Video players show thin gaps between their round border and the picture. Four thin shadows cover the gaps. */
function mediaPlayerStyle(style: DesignStyle): DesignStyle {
  const { borderRadius, borderWidth, borderColor, boxShadow } = style
  if (!borderRadius || !borderWidth || !borderColor) return style
  const first = /rgba\([^)]*\)/.exec(borderColor)?.[0] ?? 'rgba(0, 0, 0, 0)'
  const hairlines = ['1px 1px', '-1px 1px', '1px -1px', '-1px -1px'].map(offsets => `inset ${offsets} 0 0 ${first}`)
  return { ...style, boxShadow: [...(boxShadow ? [boxShadow] : []), ...hairlines].join(', ') }
}
