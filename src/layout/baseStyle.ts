// Turns a component's layout record into inline style. This places the component before anything is measured.
import type { ComponentLayout, DockingValue } from '../page/records'

export interface LayoutContext {
  /** The room that the banner of free sites takes at the top. */
  bannerHeight: number
  siteWidth: number
  /** On phones the site's column is as wide as the window. */
  isMobileView: boolean
}
export type LayoutMechanism = 'mesh' | 'anchors'
export type Style = Record<string, string | number>

type Side = DockingValue | undefined
const units = [
  ['pct', '%'],
  ['px', 'px'],
  ['vw', 'vw'],
  ['vh', 'vh'],
] as const

/** The sum of a docking value, some pixels and a base length, as short CSS. If it is only pixels, it stays a number. */
function length(side: Side, pixels = 0, base = ''): string | number {
  const parts = units.flatMap(([key, unit]) => {
    const amount = (side?.[key] ?? 0) + (key === 'px' ? pixels : 0)
    return amount ? [{ amount, unit }] : []
  })
  if (!base && parts.every(({ unit }) => unit === 'px')) return parts[0]?.amount ?? 0
  const text = parts.map(({ amount, unit }) => `${amount}${unit}`)
  return text.length + (base ? 1 : 0) > 1
    ? `calc(${[...(base ? [base] : []), ...text].join(' + ')})`
    : (text[0] ?? base)
}
const negative = (side: Side): Side =>
  side && Object.fromEntries(Object.entries(side).map(([key, amount]) => [key, -(amount ?? 0)]))

/**
 * The place of a component that stays in the window. It follows the site's column, which is in the middle of a wider
 * window. The browser computes it, because the server doesn't know the window. In a narrower window it moves with the
 * page.
 */
const besideColumn = (x: number, { siteWidth, isMobileView }: LayoutContext): string | number =>
  isMobileView ? x : `calc(max(0px, (100% - ${siteWidth}px) / 2) + ${x}px + var(--sideways, 0px))`

function horizontal(layout: ComponentLayout, context: () => LayoutContext): Style {
  const { docked, fixedPosition, x = 0, width } = layout
  const { left, right, hCenter } = docked ?? {}
  const size: Style = width === undefined ? {} : { width }
  if (!left && !right && !hCenter) return { left: fixedPosition ? besideColumn(x, context()) : x, ...size }
  // Docked components are placed by the edges of their container. A margin places all others in the column inside it.
  const outside: Style = fixedPosition ? {} : { marginLeft: 0 }
  if (left && right) {
    return { left: length(left), width: length(sum(negative(left), negative(right)), 0, '100%'), ...outside }
  }
  if (left) return { left: length(left), ...size, ...outside }
  if (right) return { right: length(right), ...size, ...outside }
  return { left: length(hCenter, -(width ?? 0) / 2, '50%'), ...size, ...outside }
}

function vertical(layout: ComponentLayout, context: () => LayoutContext): Style {
  const { docked, fixedPosition, y = 0, height, aspectRatio, width } = layout
  const size: Style =
    aspectRatio && typeof width === 'number' ? { height: width * aspectRatio } : height === undefined ? {} : { height }
  const margin = fixedPosition ? context().bannerHeight : 0
  if (docked?.top && docked.bottom) {
    return {
      top: length(docked.top, margin),
      height: length(sum(negative(docked.top), negative(docked.bottom)), -margin, '100%'),
    }
  }
  if (docked?.top) return { top: length(docked.top, margin), ...size }
  if (docked?.bottom) return { bottom: length(docked.bottom), ...size }
  if (docked?.vCenter) return { top: length(docked.vCenter, -(height ?? 0) / 2, '50%'), ...size }
  return { top: y + margin, ...size }
}

const sum = (first: Side, second: Side): Side =>
  Object.fromEntries(units.map(([key]) => [key, (first?.[key] ?? 0) + (second?.[key] ?? 0)])) as Side

/** The context is a function, and called only for fixed components: the style of most others needn't follow it. */
export function getStyle(
  layout: ComponentLayout | undefined,
  context: () => LayoutContext,
  mechanism: LayoutMechanism,
): Style {
  if (!layout) return {}
  const turned: Style = layout.rotationInDegrees ? { transform: `rotate(${Number(layout.rotationInDegrees)}deg)` } : {}
  if (mechanism === 'mesh') {
    // The rules of the grid give the place, and the size between docked sides.
    const { width, height, docked, fixedPosition, aspectRatio } = layout
    const keepsShape = aspectRatio && docked?.left && docked.right
    return {
      ...(width !== undefined && !(docked?.left && docked.right) && { width }),
      ...(height !== undefined && !(fixedPosition && docked?.top && docked.bottom) && { height }),
      ...(keepsShape && { height: 'auto', aspectRatio: `1 / ${aspectRatio}` }),
      ...turned,
    }
  }
  return {
    position: layout.fixedPosition ? 'fixed' : 'absolute',
    ...vertical(layout, context),
    ...horizontal(layout, context),
    ...turned,
  }
}
