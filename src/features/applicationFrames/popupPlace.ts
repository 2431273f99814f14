// Where an application's popup stands: in the window, beside the frame that has opened it, or at a point measured from that
// frame. It never leaves the window, and where there is no room for it, it stands in the middle.
import type { Size } from '../../view-model/site/screen'

export interface PopupPosition {
  origin: string
  placement: string
  x: number
  y: number
}
/** The place of the frame that has opened it: on the whole page, and in the window. */
export interface OpenerBox extends Size {
  top: number
  left: number
  actualTop: number
  actualLeft: number
}
export interface PopupRequest {
  position: PopupPosition
  /** Pixels, or texts like "50%". */
  width: unknown
  height: unknown
  window: Size
  opener: OpenerBox | undefined
}
type Style = Record<string, string | number>

type Side = 'START' | 'CENTER' | 'END'
const sides: Readonly<Record<string, Side>> = { TOP: 'START', LEFT: 'START', BOTTOM: 'END', RIGHT: 'END' }
/** "TOP_LEFT" and its like. "CENTER" is the middle of both directions. */
function sidesOf(placement: string): { vertical: Side; horizontal: Side } | undefined {
  if (placement === 'CENTER') return { vertical: 'CENTER', horizontal: 'CENTER' }
  const [, vertical, horizontal] = /^(TOP|CENTER|BOTTOM)_(LEFT|CENTER|RIGHT)$/.exec(placement) ?? []
  if (!vertical || !horizontal || vertical === horizontal) return undefined
  return { vertical: sides[vertical] ?? 'CENTER', horizontal: sides[horizontal] ?? 'CENTER' }
}

interface Length {
  size: number
  unit: '%' | 'px'
}
function lengthOf(given: unknown, room: number): Length {
  const size = typeof given === 'number' ? given : Number.parseInt(String(given), 10) || 0
  return String(given).endsWith('%')
    ? { size: Math.min(size, 100), unit: '%' }
    : { size: Math.min(size, room), unit: 'px' }
}
export function pixelsOf(given: unknown, room: number): number {
  const { size, unit } = lengthOf(given, Infinity)
  return unit === '%' ? (size * room) / 100 : size
}
const text = ({ size, unit }: Length): string => `${size}${unit}`
const half = ({ size, unit }: Length): string => `${size / -2}${unit}`

function inWindow({ width, height, window, position }: PopupRequest): Style {
  const across = lengthOf(width, window.width)
  const asked = lengthOf(height, Infinity)
  const down: Length = asked.unit === 'px' && asked.size > window.height ? { size: 100, unit: '%' } : asked
  const { vertical, horizontal } = sidesOf(position.placement) ?? sidesOf('CENTER')!
  const isWhole = down.unit === '%'
  return {
    position: 'fixed',
    width: text(across),
    height: text(down),
    ...(vertical === 'START' && { top: 0 }),
    ...(vertical === 'END' && { bottom: 0 }),
    ...(vertical === 'CENTER' && (isWhole ? { top: 0, marginTop: 0 } : { top: '50%', marginTop: half(down) })),
    ...(horizontal === 'START' && { left: 0 }),
    ...(horizontal === 'END' && { right: 0 }),
    ...(horizontal === 'CENTER' && { left: '50%', marginLeft: half(across) }),
  }
}

/** One direction: what it stands beside begins at `start` on the page, and has this much room on each side. */
interface Line {
  start: number
  length: number
  before: number
  after: number
  /** For what stands in the middle. */
  around: number
}
/** The start and length of the popup along a line. */
function along({ start, length, before, after, around }: Line, side: Side, wanted: number): [number, number] {
  const room = { START: before, CENTER: around, END: after }[side]
  const size = Math.min(wanted, room)
  const at = { START: start - size, CENTER: start + (length - size) / 2, END: start + length }[side]
  // The middle of a frame may lie near the window's edge, or outside.
  const [first, last] = [start - before, start + length + after - size]
  return [Math.max(0, first, Math.min(at, last)), size]
}

function linesOf({ position, window, opener }: PopupRequest & { opener: OpenerBox }): [down: Line, across: Line] {
  const { top, left, width, height, actualTop, actualLeft } = opener
  if (position.origin === 'ABSOLUTE') {
    const [y, x] = [actualTop + position.y, actualLeft + position.x]
    const point = (start: number, at: number, room: number): Line => ({
      start,
      length: 0,
      before: at,
      after: room - at,
      around: 2 * Math.min(at, room - at),
    })
    return [point(top + position.y, y, window.height), point(left + position.x, x, window.width)]
  }
  const box = (start: number, at: number, length: number, room: number): Line => ({
    start,
    length,
    before: at,
    after: room - at - length,
    around: room,
  })
  return [box(top, actualTop, height, window.height), box(left, actualLeft, width, window.width)]
}

const SMALLEST = 10
/** In less room than this, nobody can read a popup that should be larger, or reach the button that closes it. */
const LEAST_ROOM = 100
const isTooSmall = (size: number, wanted: number): boolean => size < SMALLEST || (size < wanted && size < LEAST_ROOM)

export function popupPlace(request: PopupRequest): Style {
  const { position, opener, width, height, window } = request
  const sides = sidesOf(position.placement)
  if (!['RELATIVE', 'ABSOLUTE'].includes(position.origin) || !opener || !sides) return inWindow(request)
  const [down, across] = linesOf({ ...request, opener })
  const wanted = { height: pixelsOf(height, window.height), width: pixelsOf(width, window.width) }
  const [top, high] = along(down, sides.vertical, wanted.height)
  const [left, wide] = along(across, sides.horizontal, wanted.width)
  if (isTooSmall(high, wanted.height) || isTooSmall(wide, wanted.width)) {
    return inWindow({ ...request, position: { ...position, placement: 'CENTER' } })
  }
  return { position: 'absolute', top, left, width: wide, height: high }
}
