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

interface Property {
  fields: readonly (keyof Frame)[]
  css(frame: Frame): string
  /** Reads the property from the element's own styles. Movements begin and end with it where they say nothing else. */
  own?(element: HTMLElement): Frame
}
const px = (length = 0): string => `${length}px`
const numbersIn = (text: string): number[] => (text.match(/-?[\d.]+/g) ?? []).map(Number)

export const properties: Readonly<Record<string, Property>> = {
  opacity: {
    fields: ['opacity'],
    css: ({ opacity = 1 }) => String(opacity),
    own: ({ style: { opacity } }) => (opacity ? { opacity: Number(opacity) } : {}),
  },
  translate: {
    fields: ['x', 'y'],
    css: ({ x, y }) => `${px(x)} ${px(y)}`,
    own({ style }) {
      const [x = 0, y = 0] = numbersIn(style.translate)
      return { x, y }
    },
  },
  scale: {
    fields: ['scaleX', 'scaleY'],
    css: ({ scaleX = 1, scaleY = 1 }) => `${scaleX} ${scaleY}`,
    own({ style }) {
      const [scaleX = 1, scaleY = scaleX] = numbersIn(style.scale)
      return { scaleX, scaleY }
    },
  },
  rotate: {
    fields: ['rotation'],
    css: ({ rotation = 0 }) => `${rotation}deg`,
    own: ({ style }) => ({ rotation: numbersIn(style.rotate)[0] ?? 0 }),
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
  },
  clipPath: { fields: ['clipPath'], css: ({ clipPath = 'none' }) => clipPath },
  width: {
    fields: ['width'],
    css: ({ width }) => px(width),
    own: element => ({ width: parseFloat(getComputedStyle(element).width) }),
  },
  height: {
    fields: ['height'],
    css: ({ height }) => px(height),
    own: element => ({ height: parseFloat(getComputedStyle(element).height) }),
  },
  filter: { fields: ['blur'], css: ({ blur }) => `blur(${px(blur)})` },
  // An element that is on its way between hidden and visible can be seen.
  visibility: { fields: ['isHidden'], css: ({ isHidden }) => (Number(isHidden) >= 1 ? 'hidden' : 'visible') },
}
