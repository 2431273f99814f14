// Where a component stands before anything was measured: its layout record as inline style.
import type { ComponentLayout, DockingValue } from '../page/records'

export interface LayoutContext {
  /** Above this the banner of free sites stands. */
  pageMargins: { top: number; bottom: number }
  screenWidth: number
  screenHeight: number
  siteWidth: number
  /** The site's left edge, as seen from a window that is wider: never above 0. */
  siteX: number
}
export type LayoutMechanism = 'mesh' | 'anchors'
export type Style = Record<string, string | number>

type Side = DockingValue | undefined
const units = [['pct', '%'], ['px', 'px'], ['vw', 'vw'], ['vh', 'vh']] as const

/** A sum of lengths, as short as it can be written. Plain pixels stay a number. */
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

/** "vw" tells that the window is meant, not the parent. */
const isDockedToScreen = ({ docked }: ComponentLayout): boolean =>
  docked?.left?.vw !== undefined || docked?.right?.vw !== undefined

function horizontal(layout: ComponentLayout, context: () => LayoutContext): Style {
  const { docked, fixedPosition, x = 0, width } = layout
  const size: Style = width === undefined ? {} : { width }
  // Fixed components lie in the window already. Others may reach out of a site that is narrower.
  const outwards = !fixedPosition && isDockedToScreen(layout) ? context().siteX : 0
  if (docked?.left && docked.right) {
    const taken = sum(negative(docked.left), negative(docked.right))
    const whole = outwards ? `${Math.max(context().screenWidth, context().siteWidth)}px` : '100%'
    return { left: length(docked.left, outwards), width: length(taken, 0, whole) }
  }
  if (docked?.left) return { left: length(docked.left, outwards), ...size }
  if (docked?.right) return { right: length(docked.right, outwards), ...size }
  if (docked?.hCenter) return { left: length(docked.hCenter, -(width ?? 0) / 2, '50%'), ...size }
  return { left: fixedPosition ? x - context().siteX : x, ...size }
}

function vertical(layout: ComponentLayout, context: () => LayoutContext): Style {
  const { docked, fixedPosition, y = 0, height, aspectRatio, width } = layout
  const size: Style =
    aspectRatio && typeof width === 'number' ? { height: width * aspectRatio } : height === undefined ? {} : { height }
  const margin = fixedPosition ? context().pageMargins.top : 0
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

/** The context is asked only where the window matters: most components must not change with it. */
export function getStyle(
  layout: ComponentLayout | undefined,
  context: () => LayoutContext,
  mechanism: LayoutMechanism,
): Style {
  if (!layout) return {}
  const turned: Style = layout.rotationInDegrees ? { transform: `rotate(${Number(layout.rotationInDegrees)}deg)` } : {}
  if (mechanism === 'mesh') {
    // Grid rules say where it stands, and how far it reaches between docked sides.
    const { width, height, docked, fixedPosition } = layout
    return {
      ...(width !== undefined && !(docked?.left && docked.right) && { width }),
      ...(height !== undefined && !(fixedPosition && docked?.top && docked.bottom) && { height }), ...turned,
    }
  }
  return {
    position: layout.fixedPosition ? 'fixed' : 'absolute',
    ...vertical(layout, context),
    ...horizontal(layout, context),
    ...turned,
  }
}
