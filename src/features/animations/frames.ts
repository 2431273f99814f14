// The properties that animations change, and the CSS of movements that pass. They move an element by its `transform`, and
// timelines by `translate`, `rotate` and `scale`: both count, and neither hides the other.

import type { Lengths } from './lasting'

/** The state of an element at one moment. Lengths are in pixels, angles in degrees. */
export interface Frame extends Lengths {
  opacity?: number
  x?: number
  y?: number
  scaleX?: number
  scaleY?: number
  rotation?: number
  /** Rotations in 3D. `perspective` is the distance from which the visitor sees them. */
  rotationX?: number
  rotationY?: number
  perspective?: number
  /** How much nearer to the visitor the element is. */
  z?: number
  skewX?: number
  skewY?: number
  /**
   * The point around which the element turns in 3D and changes its `size`, and around which `rotationZ` turns it. It is
   * measured from the element's middle.
   */
  pivotX?: number
  pivotY?: number
  pivotZ?: number
  rotationZ?: number
  size?: number
  clipPath?: string
  blur?: number
  isHidden?: boolean
}

/** Where a movement leads: to a value, or to one that follows from the value before it. */
export type Goal = { [Field in keyof Frame]: Frame[Field] | ((before: number) => number) }

interface Property {
  fields: readonly (keyof Frame)[]
  /** `own` is what the element has without any movement. */
  css(frame: Frame, own: string): string
}
const px = (length = 0): string => `${length}px`

const inDepth = [
  'rotationX',
  'rotationY',
  'rotationZ',
  'size',
  'z',
  'skewX',
  'skewY',
  'perspective',
  'pivotX',
  'pivotY',
  'pivotZ',
] as const
/** The way to another point than the component's middle, and back. Another `transform-origin` would make it jump. */
const depth = ({
  rotationX = 0,
  rotationY = 0,
  rotationZ = 0,
  size = 1,
  z = 0,
  skewX = 0,
  skewY = 0,
  perspective = 100,
  pivotX = 0,
  pivotY = 0,
  pivotZ = 0,
}: Frame): string =>
  `translate(${px(pivotX)}, ${px(pivotY)}) perspective(${px(perspective)}) translateZ(${px(z + pivotZ)}) ` +
  `rotateX(${rotationX}deg) rotateY(${rotationY}deg) rotate(${rotationZ}deg) scale(${size}) ` +
  `skew(${skewX}deg, ${skewY}deg) translate3d(${px(-pivotX)}, ${px(-pivotY)}, ${px(-pivotZ)})`

const all = {
  opacity: { fields: ['opacity'], css: ({ opacity = 1 }) => String(opacity) },
  transform: {
    fields: ['x', 'y', 'rotation', 'scaleX', 'scaleY', ...inDepth],
    // Ahead of the component's own turn, ways lead where the visitor sees them lead. Behind it, sizes are its own.
    css: ({ x, y, rotation = 0, scaleX = 1, scaleY = 1, ...more }, own) =>
      `translate(${px(x)}, ${px(y)}) rotate(${rotation}deg) ${own} scale(${scaleX}, ${scaleY}) ` +
      (inDepth.some(field => field in more) ? depth(more) : ''),
  },
  clipPath: { fields: ['clipPath'], css: ({ clipPath = 'none' }) => clipPath },
  width: { fields: ['width'], css: ({ width }) => px(width) },
  height: { fields: ['height'], css: ({ height }) => px(height) },
  filter: { fields: ['blur'], css: ({ blur }) => `blur(${px(blur)})` },
  // An element that is on its way between hidden and visible can be seen, unless what it lies in is hidden.
  visibility: { fields: ['isHidden'], css: ({ isHidden }) => (Number(isHidden) >= 1 ? 'hidden' : 'inherit') },
} satisfies Record<string, Property>
export type PropertyName = keyof typeof all
export const properties: Readonly<Record<PropertyName, Property>> = all
