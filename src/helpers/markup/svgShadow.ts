// The shadow of a picture, as an SVG filter.
import { toHex } from '../look/colors'
import { colorIn, type FilterParams, filter, numberIn } from './svgFilters'

interface Shadow {
  x?: number
  y?: number
  blurRadius?: number
  color?: string
  opacity?: number
  /** Whether the picture is drawn too, and not only its shadow. */
  mergeGraphic?: boolean
}

export function getShadow(id: string, shadow: Shadow): string {
  const values = shadow as FilterParams
  const color = colorIn(values, 'color') ?? { red: 0, green: 0, blue: 0, alpha: 1 }
  const opacity = shadow.opacity === undefined ? color.alpha : numberIn(values, 'opacity')
  return filter(
    id,
    `<feGaussianBlur in="SourceAlpha" stdDeviation="${numberIn(values, 'blurRadius')}"/>
<feOffset dx="${numberIn(values, 'x')}" dy="${numberIn(values, 'y')}" result="place"/>
<feFlood flood-color="${toHex(color)}" flood-opacity="${opacity}"/>
<feComposite in2="place" operator="in" result="shadow"/>
<feMerge><feMergeNode in="shadow"/>${shadow.mergeGraphic ? '<feMergeNode in="SourceGraphic"/>' : ''}</feMerge>`,
  )
}
