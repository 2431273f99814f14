// Computes the place and size of a component from its layout record, in plain numbers. On pages, the browser does this.
import type { ComponentLayout, DockingValue } from '../page/records'
import { type Box, isDockedToScreen, isStretchedToScreen } from './place'

type Size = Pick<Box, 'width' | 'height'>

/** The place in the parent. `siteX` is the distance from the window's left edge to the site's: 0 or more. */
export function placeOf(
  layout: ComponentLayout,
  parent: Partial<Size>,
  screen: Size,
  siteWidth: number,
  siteX?: number,
): Box {
  const { x = 0, y = 0, width = 0, height = 0, docked, aspectRatio, fixedPosition } = layout
  if (!docked && !aspectRatio) return { x, y, width, height }
  const { left, right, top, bottom, hCenter, vCenter } = docked ?? {}
  const wide = Math.max(screen.width, siteWidth)
  const room = {
    width: fixedPosition ? screen.width : isDockedToScreen(layout) ? wide : (parent.width ?? 0),
    height: fixedPosition || isStretchedToScreen(layout) ? screen.height : (parent.height ?? 0),
  }
  const across = ({ pct = 0, px = 0, vw = 0 }: DockingValue = {}) => (pct * room.width + vw * wide) / 100 + px
  const down = ({ pct = 0, px = 0, vh = 0 }: DockingValue = {}) => (pct * room.height + vh * screen.height) / 100 + px

  const w = left && right ? room.width - across(left) - across(right) : width
  const h = aspectRatio ? w * aspectRatio : top && bottom ? room.height - down(top) - down(bottom) : height
  const outwards = isDockedToScreen(layout) ? (siteX ?? Math.max(0, (screen.width - siteWidth) / 2)) : 0
  return {
    x: left
      ? across(left) - outwards
      : right
        ? room.width - w - across(right)
        : hCenter
          ? (room.width - w) / 2 + across(hCenter)
          : x,
    y: isStretchedToScreen(layout)
      ? y
      : top
        ? down(top)
        : bottom
          ? room.height - h - down(bottom)
          : vCenter
            ? (room.height - h) / 2 + down(vCenter)
            : y,
    width: w,
    height: h,
  }
}
