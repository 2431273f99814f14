// How the measurements are taken. Rivals take turns in one run, so that a busy machine slows them alike.

export interface Row {
  what: string
  value: number
  unit: '×' | 'ms' | 'renders' | 'KB'
  /** The promise that the design makes. */
  limit?: number
}

/** A busy machine interrupts most runs, but hardly all. Medians varied by a tenth there, these by a fiftieth. */
const undisturbed = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 3]!

/** What each rival takes, in milliseconds. What `prepare` makes is not measured. */
export function race<N extends string>(rounds: number, rivals: Record<N, () => () => unknown>): Record<N, number> {
  const entries = Object.entries<() => () => unknown>(rivals)
  const times = new Map(entries.map(([name]) => [name, [] as number[]]))
  // The first rounds warm the engine up.
  for (let round = -2; round < rounds; round++) {
    for (const [name, prepare] of entries) {
      const run = prepare()
      // Nobody pays for another's garbage.
      ;(globalThis as { gc?: () => void }).gc?.()
      const start = performance.now()
      run()
      if (round >= 0) times.get(name)!.push(performance.now() - start)
    }
  }
  return Object.fromEntries(entries.map(([name]) => [name, undisturbed(times.get(name)!)])) as Record<N, number>
}

export const ratio = (what: string, time: number, rival: number, limit?: number): Row => ({
  what, value: time / rival, unit: '×', ...(limit && { limit }),
})
