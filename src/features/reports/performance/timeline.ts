// Marks in the browser's performance timeline when the page became interactive, and when its largest part was painted.
import type { Measurement } from './records'

const [TTI, LCP] = ['⏱tti', '⏱lcp']

export function drawTimeline(paint?: Measurement, loaded?: Measurement): void {
  const { tti, tbt, lcp } = (loaded ?? {}) as Partial<Record<'tti' | 'tbt' | 'lcp', number>>
  if (tti === undefined) return
  performance.mark(TTI, { startTime: tti, detail: tbt })
  if (lcp === undefined) return
  performance.mark(LCP, { startTime: lcp })
  const fcp = paint?.['fcp'] as number | undefined
  if (fcp === undefined) return
  const draw = (name: string, start: number, end: number, detail?: number): void => {
    if (end > start) performance.measure(name, { start, end, detail })
  }
  // The two bars follow each other.
  const isPaintFirst = lcp < tti
  draw(LCP, isPaintFirst ? fcp : tti, lcp)
  draw(TTI, isPaintFirst ? lcp : fcp, tti, tbt)
}
