// What a component's layout record says of its place and size.
import type { ComponentLayout } from '../page/records'

export interface Box {
  x: number
  y: number
  width: number
  height: number
}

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

/** The upright box around a rotated one. */
export function boundsOf({ x, y, width, height }: Box, degrees = 0): Box {
  if (!degrees) return { x, y, width, height }
  const angle = (degrees * Math.PI) / 180
  const [sin, cos] = [Math.abs(Math.sin(angle)), Math.abs(Math.cos(angle))]
  const [w, h] = [width * cos + height * sin, width * sin + height * cos]
  return { x: x + (width - w) / 2, y: y + (height - h) / 2, width: w, height: h }
}
