// What a movement may change, in the words of the browser. A component's own rotation and scale stand in `transform`;
// here move, turn and size have properties of their own, so that both count and nothing has to be put back afterwards.
// What happens around another point than the middle is added to the component's own `transform`: with an origin of its
// own, a turned component would jump.

/** Pixels, degrees and factors. */
export interface Frame {
  opacity?: number
  x?: number
  y?: number
  scaleX?: number
  scaleY?: number
  rotation?: number
  /** Out of the page's plane, seen from a distance. */
  rotationX?: number
  rotationY?: number
  perspective?: number
  /** Towards the visitor, seen from 100 pixels. */
  z?: number
  skewX?: number
  skewY?: number
  /** The point that stays where it is, in pixels from the middle. All that follows happens around it. */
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
  /** What an element has of it by itself, where that is not just at rest: it is what movements begin and end with. */
  own?(element: HTMLElement): Frame
}
const px = (length = 0): string => `${length}px`
const numbersIn = (text: string): number[] => (text.match(/-?[\d.]+/g) ?? []).map(Number)

export const properties: Readonly<Record<string, Property>> = {
  opacity: {
    fields: ['opacity'], css: ({ opacity = 1 }) => String(opacity),
    own: ({ style: { opacity } }) => (opacity ? { opacity: Number(opacity) } : {}),
  },
  translate: {
    fields: ['x', 'y'], css: ({ x, y }) => `${px(x)} ${px(y)}`,
    own({ style }) {
      const [x = 0, y = 0] = numbersIn(style.translate)
      return { x, y }
    },
  },
  scale: {
    fields: ['scaleX', 'scaleY'], css: ({ scaleX = 1, scaleY = 1 }) => `${scaleX} ${scaleY}`,
    own({ style }) {
      const [scaleX = 1, scaleY = scaleX] = numbersIn(style.scale)
      return { scaleX, scaleY }
    },
  },
  rotate: {
    fields: ['rotation'], css: ({ rotation = 0 }) => `${rotation}deg`,
    own: ({ style }) => ({ rotation: numbersIn(style.rotate)[0] ?? 0 }),
  },
  transform: {
    fields: [
      'rotationX', 'rotationY', 'rotationZ', 'size', 'z', 'skewX', 'skewY', 'perspective', 'pivotX', 'pivotY', 'pivotZ',
    ],
    css: ({
      rotationX = 0, rotationY = 0, rotationZ = 0, size = 1, z = 0, skewX = 0, skewY = 0, perspective = 100,
      pivotX = 0, pivotY = 0, pivotZ = 0,
    }) =>
      `translate(${px(pivotX)}, ${px(pivotY)}) perspective(${px(perspective)}) translateZ(${px(z + pivotZ)}) ` +
      `rotateX(${rotationX}deg) rotateY(${rotationY}deg) rotate(${rotationZ}deg) scale(${size}) ` +
      `skew(${skewX}deg, ${skewY}deg) translate3d(${px(-pivotX)}, ${px(-pivotY)}, ${px(-pivotZ)})`,
  },
  clipPath: { fields: ['clipPath'], css: ({ clipPath = 'none' }) => clipPath },
  width: {
    fields: ['width'], css: ({ width }) => px(width),
    own: element => ({ width: parseFloat(getComputedStyle(element).width) }),
  },
  height: {
    fields: ['height'], css: ({ height }) => px(height),
    own: element => ({ height: parseFloat(getComputedStyle(element).height) }),
  },
  filter: { fields: ['blur'], css: ({ blur }) => `blur(${px(blur)})` },
  // Between the two it can be seen.
  visibility: { fields: ['isHidden'], css: ({ isHidden }) => (Number(isHidden) >= 1 ? 'hidden' : 'visible') },
}
