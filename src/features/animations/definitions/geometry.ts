// Where a component stands in the window, and how it is turned.

export const sides = ['top', 'right', 'bottom', 'left'] as const
export type Side = (typeof sides)[number]

/** Towards each side, in shares of whatever moves. */
export const steps: Readonly<Record<string, readonly [x: number, y: number]>> = {
  top: [0, -1], right: [1, 0], bottom: [0, 1], left: [-1, 0], center: [0, 0],
}

/** Turned components carry their degrees. */
export const angleOf = (element: HTMLElement): number => Number(element.dataset['angle']) || 0

/** The component's own side that lies where the wanted one of the page does. */
export function ownSide(wanted: string, element: HTMLElement): Side | 'center' {
  const index = sides.indexOf(wanted as Side)
  if (index < 0) return 'center'
  const quarters = Math.round(angleOf(element) / 90)
  return sides[(((index - quarters) % 4) + 4) % 4]!
}

/** All of it, with what stands out of it. */
function margins(element: HTMLElement): [top: number, right: number, bottom: number, left: number] {
  const own = element.getBoundingClientRect()
  const boxes = [...element.children]
    .map(child => child.getBoundingClientRect())
    .filter(({ width, height }) => width && height)
  return [
    Math.max(0, ...boxes.map(({ top }) => own.top - top)), Math.max(0, ...boxes.map(({ right }) => right - own.right)),
    Math.max(0, ...boxes.map(({ bottom }) => bottom - own.bottom)),
    Math.max(0, ...boxes.map(({ left }) => own.left - left)),
  ]
}
export const wholeClip = (element: HTMLElement): string =>
  `inset(${margins(element)
    .map(length => `${-Math.ceil(length)}px`)
    .join(' ')})`

/** Only this side is left, with so many percent of it. */
export function sideClip(side: string, visible = 0): string {
  const away = `${100 - visible}%`
  const half = `${(100 - visible) / 2}%`
  const clips: Record<string, string> = {
    top: `0% 0% ${away} 0%`, right: `0% 0% 0% ${away}`, bottom: `${away} 0% 0% 0%`, left: `0% ${away} 0% 0%`,
    center: half,
  }
  return `inset(${clips[side] ?? half})`
}
export const opposite: Readonly<Record<string, string>> = {
  top: 'bottom',
  right: 'left',
  bottom: 'top',
  left: 'right',
  center: 'center',
}

/** From the window's edge to its place: at most so many pixels. */
export function roomBeside(element: HTMLElement, step: number, most: number): number {
  const { left, right } = element.getBoundingClientRect()
  const room = step > 0 ? innerWidth - right : left
  return step * Math.min(Math.max(room, 0), most)
}
/** So high above its place that nobody sees it begin. */
export const heightAbove = (height: number): number => Math.min(-1.5 * height, Math.max(-300, -5.5 * height))
