// Takes the measurements. The compared functions take turns, so that a busy machine slows them all down.
export interface Row {
  what: string
  value: number
  unit: '×' | 'ms' | 'renders' | 'KB'
  /** The highest value that the design allows. */
  limit?: number
}

/**
 * One of the fastest times. On a busy machine most runs are interrupted, so medians varied by a tenth, and this value
 * only by a fiftieth.
 */
const undisturbed = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 3]!

/** The time that each function takes, in milliseconds. Preparing isn't measured. */
export function race<N extends string>(rounds: number, rivals: Record<N, () => () => unknown>): Record<N, number> {
  const entries = Object.entries<() => () => unknown>(rivals)
  const times = new Map(entries.map(([name]) => [name, [] as number[]]))
  // The first rounds warm the engine up.
  for (let round = -2; round < rounds; round++) {
    for (const [name, prepare] of entries) {
      const run = prepare()
      // Collects garbage first, so that no function is charged for that of another one.
      ;(globalThis as { gc?: () => void }).gc?.()
      const start = performance.now()
      run()
      if (round >= 0) times.get(name)!.push(performance.now() - start)
    }
  }
  return Object.fromEntries(entries.map(([name]) => [name, undisturbed(times.get(name)!)])) as Record<N, number>
}

export const ratio = (what: string, time: number, rival: number, limit?: number): Row => ({
  what,
  value: time / rival,
  unit: '×',
  ...(limit && { limit }),
})
