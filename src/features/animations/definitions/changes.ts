// Animations of components that stay while their surroundings change, from their old place to the new one. Also of
// headers that make room while the visitor scrolls.
import { type Definition, type Movement, type Stage, timed } from './definition'
import { angleOf } from './geometry'

/** The component as if it were not rotated, in the window, and its own rotation. */
interface Before {
  /**
   * Each field may be missing. `movements` then takes the present value, so that part adds no
   * difference to the movement.
   */
  top?: number
  left?: number
  width?: number
  height?: number
  rotation?: number
}
type Size = (before: Before, now: Required<Before>) => Movement['from']
/**
 * The rectangle that the browser reports encloses the rotated component but has the same middle,
 * so half the size difference leads to the unrotated edge. A 200 by 100 component turned by 90
 * degrees reports 100 by 200, and its left edge lies at the reported left minus 50.
 */
function placeOf(element: HTMLElement): Required<Before> {
  const { left, top, width, height } = element.getBoundingClientRect()
  const { offsetWidth, offsetHeight } = element
  return {
    left: left + (width - offsetWidth) / 2,
    top: top + (height - offsetHeight) / 2,
    width: offsetWidth,
    height: offsetHeight,
    rotation: angleOf(element),
  }
}

const change = (sizeOf?: Size): Definition => ({
  properties: { groups: ['entrance', 'animation'], modeChange: true, schema: timed() },
  movements({ element, duration, delay, params }: Stage) {
    const before = params['from'] as Before | undefined
    // Without an earlier place there is nothing to move from, so the component simply stays in its
    // new one.
    if (!before) return []
    const now = placeOf(element)
    const { top = now.top, left = now.left, width = now.width, height = now.height } = before
    const { rotation = now.rotation } = before
    // A scaled start needs a shift as well. Going from width 300 to 100 gives a scale of 3, which
    // reaches 100 pixels too far left, so x starts (300 - 100) / 2 = 100 further right.
    const size = sizeOf?.({ width, height }, now)
    // Scaling happens around the component's middle.
    const [right, down] = size && 'scaleX' in size ? [(width - now.width) / 2, (height - now.height) / 2] : [0, 0]
    return [
      {
        start: delay,
        duration,
        ease: 'Cubic.easeInOut',
        from: { x: left - now.left + right, y: top - now.top + down, rotation: rotation - now.rotation, ...size },
        ...(size && 'width' in size && { to: { width: now.width, height: now.height } }),
      },
    ]
  },
})

/**
 * A duration of 0 is the schema's default and selects the preset here, hence `||`. The height uses
 * `??`, so a measured height of 0 is kept.
 */
const header = (to: (height: number) => Movement['to'], duration: number): Definition => ({
  properties: { schema: timed({ compMeasures: { type: 'object', properties: { height: { type: 'number' } } } }) },
  movements: stage => [
    {
      start: stage.delay,
      duration: stage.duration || duration,
      ease: 'Quart.easeIn',
      to: to(stage.params['compMeasures']?.height ?? stage.element.offsetHeight),
    },
  ],
})
const away = (height: number): Movement['to'] => ({ y: -height })
const gone = (): Movement['to'] => ({ opacity: 0, isHidden: true })

/**
 * The divisor falls back to 1 when the component now has no width or height, which keeps the scale
 * finite.
 */
export const changes: Readonly<Record<string, Definition>> = {
  ModesMotionNoScale: change(({ width = 0, height = 0 }) => ({ width, height })),
  ModesMotionScale: change(({ width = 0, height = 0 }, now) => ({
    scaleX: width / (now.width || 1),
    scaleY: height / (now.height || 1),
  })),
  ModesMotionNoDimensions: change(),
  HeaderHideToTop: header(away, 0.25),
  HeaderMoveCustom: header(away, 0.25),
  HeaderFadeOut: header(gone, 0.5),
  HeaderFadeOutCustom: header(gone, 0.5),
}
