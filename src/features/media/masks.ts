// Masks that give a player's video another shape, and the matching shadow.
import { toRgba } from '../../helpers/look/colors'
import { getCSSMask } from '../../helpers/markup/cssMask'
import { withAttributes } from '../../helpers/markup/shapeMarkup'
import { fitted } from '../../helpers/markup/shownShape'
import type { Style } from '../../layout/baseStyle'
import type { Read } from '../../model-runtime'
import { compBoxShadow } from '../../view-model/props/other/design'
import { compDesign, compProp } from '../../view-model/structure/component'
import { shownShape } from '../../view-model/styles/shapes'

interface Mask {
  svgId?: string
  /** With "luminance", light parts of the shape are more opaque than dark ones. */
  mode?: 'luminance' | string
  flip?: string
  x: number
  y: number
  width: number
  height: number
}
export const maskOf = (id: string, $: Read): Mask | undefined =>
  compProp(id, $)['overrideMask'] ?? compDesign(id, $)?.['background']?.mediaRef?.mask

const turned: Readonly<Record<string, string>> = { x: '-1, 1', y: '1, -1', xy: '-1, -1' }

/** Returns nothing while the shape is missing, because an empty mask would hide the whole video. */
export function maskStyle(id: string, $: Read): Style | undefined {
  const mask = maskOf(id, $)
  const { content, info } = shownShape(mask?.svgId, $) ?? {}
  if (!mask || !content || !info) return undefined
  const shape = fitted(content, info, { isStretched: true })
  const scale = turned[mask.flip ?? '']
  const markup = scale ? withAttributes(shape, { style: `transform:scale(${scale});transform-origin:center` }) : shape
  const share = (value = 0): string => `${Number(value)}%`
  const { x, y, width = 100, height = 100 } = mask
  const style = getCSSMask(markup, { x: share(x), y: share(y), width: share(width), height: share(height) })
  return { ...style, ...(mask.mode === 'luminance' && { maskMode: 'luminance' }) }
}

/** For a picture that stands in for a masked video. */
export function posterMask(id: string, $: Read) {
  const { svgId, flip } = maskOf(id, $) ?? {}
  if (!svgId) return undefined
  const { content, info } = shownShape(svgId, $) ?? {}
  return { version: 2, svgString: content && info ? fitted(content, info, { isStretched: true }) : '', flip }
}

export function shadowStyle(id: string, $: Read): Style {
  const shadow = compBoxShadow(id, $)
  if (!shadow) return {}
  const lengths = [shadow.offsetX, shadow.offsetY, shadow.blurRadius].map(
    ({ value, unit }) => `${Number(value)}${unit}`,
  )
  return { filter: `drop-shadow(${lengths.join(' ')} ${toRgba(shadow.color)})` }
}
