// The default parameters of animations, as the editor sets them.
const right = { direction: 'right' }
const left = { direction: 'left' }
const spin = { cycles: 2, direction: 'cw' }
const bounce = { direction: 'top left', bounce: 'medium' }
const glide = { angle: 0, distance: 150 }

interface Preset {
  duration: number
  delay: number
  [param: string]: unknown
}
/**
 * The params are spread last, so a `duration` or `delay` among them would win over the arguments.
 * The spread also copies, so entries made from the same constant don't share an object. FlyIn, for
 * example, becomes { duration: 1.2, delay: 0.4, direction: 'right' }.
 */
const preset = (params: object = {}, duration = 1.2, delay = 0): Preset => ({ duration, delay, ...params })

/**
 * Keyed by the animation's name. A name without an entry reads as undefined, there is no general
 * fallback.
 */
export const presets: Readonly<Record<string, Preset>> = {
  FadeIn: preset(),
  FadeOut: preset(),
  FloatIn: preset(right),
  FloatOut: preset(right),
  ExpandIn: preset(right),
  SpinIn: preset(spin),
  SpinOut: preset(spin),
  FlyIn: preset(right, 1.2, 0.4),
  FlyOut: preset(right, 1.2, 0.4),
  TurnIn: preset(right),
  TurnOut: preset(right),
  ArcIn: preset(right),
  ArcOut: preset(right),
  Conceal: preset(right),
  CollapseOut: preset(),
  PopOut: preset(),
  DropIn: preset(),
  FlipIn: preset(left),
  FlipOut: preset(left),
  FoldIn: preset(left),
  FoldOut: preset(left),
  Reveal: preset(left),
  SlideIn: preset(left),
  SlideOut: preset(left, 3),
  BounceIn: preset(bounce),
  GlideIn: preset(glide),
  BounceOut: preset(bounce),
  GlideOut: preset(glide),
  ModesMotion: preset({}, 0.5),
}
