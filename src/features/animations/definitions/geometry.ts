// The position, size and rotation of components that are animated.

const sides = ['top', 'right', 'bottom', 'left'] as const
const corners = ['top left', 'top right', 'bottom right', 'bottom left'] as const
type Side = (typeof sides)[number]
export interface Point {
  x: number
  y: number
}

/** The direction towards each side. */
export const steps: Readonly<Record<string, readonly [x: number, y: number]>> = {
  top: [0, -1],
  right: [1, 0],
  bottom: [0, 1],
  left: [-1, 0],
  center: [0, 0],
}

/** The component's own rotation in degrees. */
export const angleOf = (element: HTMLElement): number => Number(element.dataset['angle']) || 0

/** The own side or corner of a rotated component that lies where the visitor sees the wanted one. */
function turnedBack<T extends string>(around: readonly T[], wanted: string, element: HTMLElement): T | 'center' {
  const index = around.indexOf(wanted as T)
  if (index < 0) return 'center'
  const quarters = Math.round(angleOf(element) / 90)
  return around[(((index - quarters) % 4) + 4) % 4]!
}
export const ownSide = (wanted: string, element: HTMLElement): Side | 'center' => turnedBack(sides, wanted, element)
export const ownCorner = (wanted: string, element: HTMLElement): string => turnedBack(corners, wanted, element)

/** Converts a way from the directions of a rotated component to those of the page. */
export function turned({ x, y }: Point, element: HTMLElement): Point {
  const angle = (angleOf(element) * Math.PI) / 180
  return { x: x * Math.cos(angle) - y * Math.sin(angle), y: x * Math.sin(angle) + y * Math.cos(angle) }
}

type Edges = [top: number, right: number, bottom: number, left: number]

/** How far the visible content reaches beyond the edges of the component. */
function overhang(element: HTMLElement): Edges {
  const own = element.getBoundingClientRect()
  const edges: Edges = [0, 0, 0, 0]
  const include = (parent: Element): void => {
    if (!parent.childElementCount || getComputedStyle(parent).overflow !== 'visible') return
    for (const child of parent.children) {
      const { top, right, bottom, left, width, height } = child.getBoundingClientRect()
      if (!width || !height) continue
      const out = [own.top - top, right - own.right, bottom - own.bottom, own.left - left]
      out.forEach((length, at) => void (edges[at] = Math.max(edges[at]!, Math.ceil(length))))
      include(child)
    }
  }
  include(element)
  return edges
}
/** Which edges to cut, and by which share, so that only the named side remains. */
const cuts: Readonly<Record<string, Edges>> = {
  top: [0, 0, 1, 0],
  right: [0, 0, 0, 1],
  bottom: [1, 0, 0, 0],
  left: [0, 1, 0, 0],
  center: [0.5, 0.5, 0.5, 0.5],
}

/** The size of the component with all its content, as if it were not rotated. */
function contentOf(element: HTMLElement): { edges: Edges; width: number; height: number } {
  const edges = overhang(element)
  const [top, right, bottom, left] = edges
  return { edges, width: element.offsetWidth + left + right, height: element.offsetHeight + top + bottom }
}
/** Clips the component so that only one side of its content is visible. `visible` is the share in percent. */
export function clipTo(element: HTMLElement, side: string, visible = 0): string {
  const { edges, width, height } = contentOf(element)
  const lengths = edges.map((edge, at) => {
    const cut = cuts[side]![at]! * (at % 2 ? width : height) * (1 - visible / 100)
    return `${Number((cut - edge).toFixed(2))}px`
  })
  return `inset(${lengths.join(' ')})`
}
export const wholeClip = (element: HTMLElement): string => clipTo(element, 'center', 100)

/** The way towards one of the component's own sides. `share` is a share of the component's size. */
export function shiftTo(element: HTMLElement, side: string, share: number): Point {
  const [x, y] = steps[side]!
  const { width, height } = contentOf(element)
  return turned({ x: x * width * share, y: y * height * share }, element)
}
export const opposite: Readonly<Record<string, string>> = {
  top: 'bottom',
  right: 'left',
  bottom: 'top',
  left: 'right',
  center: 'center',
}

/** The way from the edge of the window to the component, but at most `most` pixels. */
export function roomBeside(element: HTMLElement, step: number, most: number): number {
  const { left, right } = element.getBoundingClientRect()
  const room = step > 0 ? innerWidth - right : left
  return step * Math.min(Math.max(room, 0), most)
}
/** The vertical start of a component that comes from above: small ones start relatively higher. */
export const heightAbove = (height: number): number => Math.min(-1.5 * height, Math.max(-300, -5.5 * height))
