// The place and size of a component in pixels, computed from its design without measuring the page.
import { type Collection, mapValues } from '../../../model-runtime'
import type { ComponentLayout, DockingValue } from '../../../page/records'
import { screenSize, siteX } from '../../site/screen'
import { siteWidth } from '../../site/site'
import { compLayout } from '../../structure/component'
import { structure } from '../../structure/structure'

interface Dimensions {
  x: number
  y: number
  width: number
  height: number
}
interface Room {
  parent: number
  screen: number
  /** The length that "vw" and "vh" are percentages of. It can be more than the screen, since a site may be wider. */
  whole: number
  /** Where the screen begins, measured from the edge of the site: 0 or less. */
  outwards: number
}

const horizontal = { start: 'left', end: 'right', center: 'hCenter', unit: 'vw' } as const
const vertical = { start: 'top', end: 'bottom', center: 'vCenter', unit: 'vh' } as const

/** The place and size of a component along one axis. */
function along(
  { start, end, center, unit }: typeof horizontal | typeof vertical,
  { docked = {}, fixedPosition }: ComponentLayout,
  place = 0,
  size = 0,
  room: Room,
  keepsSize = false,
): [number, number] {
  const [first, last, middle] = [docked[start], docked[end], docked[center]]
  const isDockedToScreen = first?.[unit] !== undefined || last?.[unit] !== undefined
  const reference = fixedPosition ? room.screen : isDockedToScreen ? room.whole : room.parent
  const pixels = (side: DockingValue): number =>
    (side.px ?? 0) + ((side.pct ?? 0) * reference + (side[unit] ?? 0) * room.whole) / 100
  const length = first && last && !keepsSize ? reference - pixels(first) - pixels(last) : size
  if (first) return [pixels(first) + (isDockedToScreen && !fixedPosition ? room.outwards : 0), length]
  if (last) return [reference - length - pixels(last), length]
  return [middle ? (reference - length) / 2 + pixels(middle) : place, length]
}

export const compDimensions: Collection<Dimensions> = mapValues(structure, (node, id, $) => {
  const layout = compLayout(id, $) ?? {}
  const { x, y, width: ownWidth, height: ownHeight, aspectRatio, docked } = layout
  if (!docked && !aspectRatio) return { x: x ?? 0, y: y ?? 0, width: ownWidth ?? 0, height: ownHeight ?? 0 }
  const parent = $(compDimensions, node.parent)
  const screen = $(screenSize)
  const whole = Math.max(screen.width, $(siteWidth))
  const [left, width] = along(horizontal, layout, x, ownWidth, {
    parent: parent?.width || $(siteWidth),
    screen: screen.width,
    whole,
    outwards: $(siteX),
  })
  const tall = { parent: parent?.height ?? 0, screen: screen.height, whole: screen.height, outwards: 0 }
  const [top, height] = along(
    vertical,
    layout,
    y,
    aspectRatio ? width * aspectRatio : ownHeight,
    tall,
    Boolean(aspectRatio),
  )
  return { x: left, y: top, width, height }
})
