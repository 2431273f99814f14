// Turns a component's layout record into inline style. This places the component before anything is measured.
import type { ComponentLayout, DockingValue } from '../page/records'

export interface LayoutContext {
  /** The room that the banner of free sites takes. */
  pageMargins: { top: number; bottom: number }
  screenWidth: number
  screenHeight: number
  siteWidth: number
  /** Where the window begins, measured from the site's left edge: 0, or less if the window is wider than the site. */
  siteX: number
}
export type LayoutMechanism = 'mesh' | 'anchors'
export type Style = Record<string, string | number>

type Side = DockingValue | undefined
const units = [['pct', '%'], ['px', 'px'], ['vw', 'vw'], ['vh', 'vh']] as const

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

/** Whether a component is docked to the window instead of its parent. Its docking values then have a "vw" field. */
const isDockedToScreen = ({ docked }: ComponentLayout): boolean =>
  docked?.left?.vw !== undefined || docked?.right?.vw !== undefined

function horizontal(layout: ComponentLayout, context: () => LayoutContext): Style {
  const { docked, fixedPosition, x = 0, width } = layout
  const size: Style = width === undefined ? {} : { width }
  // Components that aren't fixed are placed inside the site. To start at the edge of a wider window they must stick
  // out of it.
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

/**
 * The context is a function, and called only if the window matters: the style of most components needn't follow its
 * size.
 */
export function getStyle(
  layout: ComponentLayout | undefined,
  context: () => LayoutContext,
  mechanism: LayoutMechanism,
): Style {
  if (!layout) return {}
  const turned: Style = layout.rotationInDegrees ? { transform: `rotate(${Number(layout.rotationInDegrees)}deg)` } : {}
  if (mechanism === 'mesh') {
    // The rules of the grid give the place, and the size between docked sides.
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
