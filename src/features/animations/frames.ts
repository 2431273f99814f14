// The properties that animations change, and their CSS. A component's own rotation and scale stand in `transform`, so
// animations use `translate`, `rotate` and `scale`: both count, and nothing must be restored afterwards. Movements in
// 3D, and those around another point than the component's middle, are added to `transform`. They don't change
// `transform-origin`, because a rotated component would jump.

/** The state of an element at one moment. Lengths are in pixels, angles in degrees. */
export interface Frame {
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
  width?: number
  height?: number
  blur?: number
  isHidden?: boolean
}

/** Where a movement leads: to a value, or to one that follows from the value before it. */
export type Goal = { [Field in keyof Frame]: Frame[Field] | ((before: number) => number) }

interface Property {
  fields: readonly (keyof Frame)[]
  css(frame: Frame): string
  /** Reads the fields from the property's CSS. */
  read?(css: string): Frame
  /** The CSS that changes nothing. It needn't stay on an element. */
  none?: string
}
const px = (length = 0): string => `${length}px`
const numbersIn = (text: string): number[] => (text.match(/-?[\d.]+/g) ?? []).map(Number)

const all = {
  opacity: { fields: ['opacity'], css: ({ opacity = 1 }) => String(opacity), read: css => ({ opacity: Number(css) }) },
  translate: {
    fields: ['x', 'y'],
    css: ({ x, y }) => `${px(x)} ${px(y)}`,
    read(css) {
      const [x = 0, y = 0] = numbersIn(css)
      return { x, y }
    },
    none: '0px',
  },
  scale: {
    fields: ['scaleX', 'scaleY'],
    css: ({ scaleX = 1, scaleY = 1 }) => `${scaleX} ${scaleY}`,
    read(css) {
      const [scaleX = 1, scaleY = scaleX] = numbersIn(css)
      return { scaleX, scaleY }
    },
    none: '1',
  },
  rotate: {
    fields: ['rotation'],
    css: ({ rotation = 0 }) => `${rotation}deg`,
    read: css => ({ rotation: numbersIn(css)[0] ?? 0 }),
    none: '0deg',
  },
  transform: {
    fields: [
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
    ],
    css: ({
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
    }) =>
      `translate(${px(pivotX)}, ${px(pivotY)}) perspective(${px(perspective)}) translateZ(${px(z + pivotZ)}) ` +
      `rotateX(${rotationX}deg) rotateY(${rotationY}deg) rotate(${rotationZ}deg) scale(${size}) ` +
      `skew(${skewX}deg, ${skewY}deg) translate3d(${px(-pivotX)}, ${px(-pivotY)}, ${px(-pivotZ)})`,
    none: 'matrix(1, 0, 0, 1, 0, 0)',
  },
  clipPath: {
    fields: ['clipPath'],
    css: ({ clipPath = 'none' }) => clipPath,
    read: clipPath => ({ clipPath }),
    none: 'none',
  },
  width: { fields: ['width'], css: ({ width }) => px(width), read: css => ({ width: parseFloat(css) }) },
  height: { fields: ['height'], css: ({ height }) => px(height), read: css => ({ height: parseFloat(css) }) },
  filter: { fields: ['blur'], css: ({ blur }) => `blur(${px(blur)})`, none: 'blur(0px)' },
  // An element that is on its way between hidden and visible can be seen, unless what it lies in is hidden.
  visibility: {
    fields: ['isHidden'],
    css: ({ isHidden }) => (Number(isHidden) >= 1 ? 'hidden' : 'inherit'),
    read: css => ({ isHidden: css === 'hidden' }),
    none: 'visible',
  },
} satisfies Record<string, Property>
export type PropertyName = keyof typeof all
export const properties: Readonly<Record<PropertyName, Property>> = all
