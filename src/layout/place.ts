// Computes the place and size of a component from its layout record, in plain numbers.
import type { ComponentLayout, DockingValue } from '../page/records'

export interface Box {
  x: number
  y: number
  width: number
  height: number
}
type Size = Pick<Box, 'width' | 'height'>

export const isStretchedHorizontally = ({ docked }: ComponentLayout): boolean => Boolean(docked?.left && docked.right)
/** The width of a container's content. Between two docked sides the container is as wide as its parent allows. */
export const contentWidth = (layout: ComponentLayout): number | string =>
  isStretchedHorizontally(layout) ? '100%' : (layout.width ?? 0)
export const isStretchedVertically = ({ docked }: ComponentLayout): boolean => Boolean(docked?.top && docked.bottom)
export const isDockedVertically = ({ docked }: ComponentLayout): boolean =>
  Boolean(docked?.top || docked?.bottom || docked?.vCenter)
/** Whether a component is docked to the window instead of its parent. Its docking values then have a "vw" field. */
export const isDockedToScreen = ({ docked }: ComponentLayout): boolean =>
  docked?.left?.vw !== undefined || docked?.right?.vw !== undefined
export const isStretchedToScreen = (layout: ComponentLayout): boolean =>
  isStretchedVertically(layout) && (layout.docked?.top?.vh !== undefined || layout.docked?.bottom?.vh !== undefined)

/** Where the window begins, measured from the site's left edge: 0, or less if the window is wider than the site. */
export const siteXForDesktop = (site: number, screen: number): number => Math.min(Math.floor((site - screen) / 2), 0)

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

/** The upright box around a rotated one. */
export function boundsOf({ x, y, width, height }: Box, degrees = 0): Box {
  if (!degrees) return { x, y, width, height }
  const angle = (degrees * Math.PI) / 180
  const [sin, cos] = [Math.abs(Math.sin(angle)), Math.abs(Math.cos(angle))]
  const [w, h] = [width * cos + height * sin, width * sin + height * cos]
  return { x: x + (width - w) / 2, y: y + (height - h) / 2, width: w, height: h }
}
