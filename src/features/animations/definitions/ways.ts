// Distances, sizes and rotations that entrances share with the exits that mirror them.
import type { Frame } from '../frames'
import { heightAbove, ownCorner, type Point, roomBeside, steps, turned } from './geometry'

export const rightOrLeft = 'right, left'
export const windowSides = 'top, top left, top right, left, bottom, bottom left, bottom right, right'
export const fiveCorners = 'top left, top right, center, bottom right, bottom left'
export const allSides = 'top, right, bottom, left'
export const powers = 'soft, medium, hard'
export const scaleByPower: Record<string, number> = { soft: 0.85, medium: 0.4, hard: 0 }
export const spinByPower: Record<string, number> = { soft: 0.8, medium: 0.5, hard: 0 }
export const clipByPower: Record<string, number> = { soft: 70, medium: 35, hard: 0 }

/** A rotation in 3D that moves the named side towards the visitor or away. */
export const turnAround = (side: string, degrees: number): { rotationX: number; rotationY: number } => ({
  rotationX: side === 'top' ? degrees : side === 'bottom' ? -degrees : 0,
  rotationY: side === 'right' ? degrees : side === 'left' ? -degrees : 0,
})
/** A rotation around the edge of the named side, like that of a door. */
export function hinge(element: HTMLElement, side: string, degrees: number): Frame {
  const [x, y] = steps[side]!
  return {
    pivotX: (x * element.offsetWidth) / 2,
    pivotY: (y * element.offsetHeight) / 2,
    perspective: 800,
    ...turnAround(side, -degrees),
  }
}
/** A rotation around a point behind the component, so that the component moves on an arc. */
export const arcAround = (element: HTMLElement, side: string, degrees: number, depth: number): Frame => ({
  ...turnAround(side, degrees),
  perspective: 200,
  pivotZ: -depth * element.offsetWidth,
})

const floats: Record<string, number> = { top: 60, right: 120, bottom: 60, left: 120 }
/** A short way. Sideways it ends at the edge of the window. */
export function floatOffset(element: HTMLElement, direction: string): Point {
  const [x, y] = steps[direction]!
  return { x: roomBeside(element, x, floats[direction]!), y: y * floats[direction]! }
}
/** The way from the component's place to just outside the window. */
export function flyOffset(element: HTMLElement, direction: string): Point {
  const { left, right, top, bottom } = element.getBoundingClientRect()
  const has = (side: string): boolean => direction.split(' ').includes(side)
  return {
    x: has('right') ? innerWidth - left : has('left') ? -right : 0,
    y: has('bottom') ? innerHeight - top : has('top') ? -bottom : 0,
  }
}
/** A way towards a corner. `share` divides the component's size. */
export function cornerOffset(element: HTMLElement, direction: string, share: number): Point {
  const corner = ownCorner(direction, element)
  const side = (one: string, other: string): number => (corner.includes(one) ? -1.1 : corner.includes(other) ? 1.1 : 0)
  const [x, y] = [side('left', 'right'), side('top', 'bottom')]
  return turned({ x: (element.offsetWidth * x) / share, y: (element.offsetHeight * y) / share }, element)
}
/** The way to the edge of the window, and up. */
export const turnOffset = (element: HTMLElement, direction: string): Point => {
  const { left, right, height } = element.getBoundingClientRect()
  return { x: direction === 'right' ? innerWidth - right : -left, y: heightAbove(height) }
}
export const glideOffset = ({ angle, distance }: Record<string, any>): Point => {
  const radians = (angle * Math.PI) / 180
  return { x: Math.round(Math.sin(radians) * distance), y: Math.round(-Math.cos(radians) * distance) }
}
