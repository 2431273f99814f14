// Borders, corners and shadows that a designer gave to one component.
import { mapValues, type Read } from '../../../model-runtime'
import { compDesign, compProp } from '../../structure/component'
import { mediaPlayerStyle, type BoxShadow } from '../../styles/design'
import type { ComponentProps } from '../rows'
import { designStyle } from '../styles'

/** A masked picture throws its shadow along the mask. */
export const compBoxShadow = (id: string, $: Read): BoxShadow | null | undefined => {
  const design = compDesign(id, $)
  const mask = compProp(id, $)['overrideMask'] ?? design?.['background']?.mediaRef?.mask
  return mask?.svgId ? (design?.['cssStyle']?.cssBoxShadow?.[0] as BoxShadow | undefined) : null
}

export const designProps: ComponentProps = {
  'MediaPlayerDesign.containerStyle': mapValues(designStyle, style => mediaPlayerStyle(style)),
}
