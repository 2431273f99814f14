// Measures code that would take seconds if it read a long text again and again.

/** The milliseconds of work that `act` takes. On a busy machine, the clock would count others' work, too. */
export function workOf(act: () => void): number {
  const start = process.cpuUsage()
  act()
  return process.cpuUsage(start).user / 1000
}
