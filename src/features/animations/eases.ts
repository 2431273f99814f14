// The eases of animations. Page documents name them like "Cubic.easeOut". The browser gets them as its own timing
// functions, so that animations don't wait for scripts.

type Ease = (progress: number) => number
const power =
  (exponent: number): Ease =>
  t =>
    t ** exponent
const { PI, sin, cos, sqrt, asin } = Math

/** The "in" ease of each family. The other kinds are computed from it. */
const families: Record<string, (...params: number[]) => Ease> = {
  linear: () => t => t,
  none: () => t => t,
  quad: () => power(2),
  cubic: () => power(3),
  quart: () => power(4),
  quint: () => power(5),
  strong: () => power(5),
  sine: () => t => 1 - cos((t * PI) / 2),
  expo: () => t => (t === 0 ? 0 : 2 ** (10 * (t - 1))),
  circ: () => t => 1 - sqrt(1 - t * t),
  back:
    (overshoot = 1.70158) =>
    t =>
      t * t * ((overshoot + 1) * t - overshoot),
  elastic: (amplitude = 1, period = 0.3) => {
    const height = Math.max(1, amplitude)
    const length = period / (amplitude < 1 ? amplitude || 1 : 1)
    const shift = (length / (2 * PI)) * (asin(1 / height) || 0)
    return t => (t === 0 || t === 1 ? t : -(height * 2 ** (10 * (t - 1)) * sin(((t - 1 - shift) * 2 * PI) / length)))
  },
  bounce: () => t => 1 - bounceOut(1 - t),
}
function bounceOut(t: number): number {
  const [n, d] = [7.5625, 2.75]
  if (t < 1 / d) return n * t * t
  if (t < 2 / d) return n * (t - 1.5 / d) ** 2 + 0.75
  if (t < 2.5 / d) return n * (t - 2.25 / d) ** 2 + 0.9375
  return n * (t - 2.625 / d) ** 2 + 0.984375
}
const kinds: Record<string, (start: Ease) => Ease> = {
  in: start => start,
  out: start => t => 1 - start(1 - t),
  inout: start => t => (t < 0.5 ? start(t * 2) / 2 : 1 - start((1 - t) * 2) / 2),
}

/** "Cubic.easeInOut", "sine.in", "elastic.out(0.9,0.22)" or "none". Unknown names give an even speed. */
export function easeOf(name = 'none', params: readonly number[] = []): Ease {
  const [, family = '', kind = 'out', inside = ''] =
    /^(\w+)(?:\.(\w+))?(?:\((.*)\))?$/.exec(name.replace('.ease', '.')) ?? []
  const given = inside ? inside.split(',').map(Number) : params
  const start = families[family.toLowerCase()]?.(...given) ?? families['none']!()
  return (kinds[kind.toLowerCase()] ?? kinds['in']!)(start)
}

const known = new Map<string, string>()
/** The ease as a CSS timing function. It consists of straight pieces, which are short enough to look like a curve. */
export function timingOf(name = 'none', params: readonly number[] = []): string {
  const key = `${name} ${params.join()}`
  let timing = known.get(key)
  if (!timing) {
    const ease = easeOf(name, params)
    const steps = /elastic|bounce/i.test(name) ? 60 : 20
    const points = Array.from({ length: steps + 1 }, (_, step) => Number(ease(step / steps).toFixed(4)))
    timing = /^(none|linear)/i.test(name) ? 'linear' : `linear(${points.join(', ')})`
    known.set(key, timing)
  }
  return timing
}
