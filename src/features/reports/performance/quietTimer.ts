/** Calls `act` once `delay` has passed without another `restart`. */
export function quietTimer(delay: number, act: () => void): { restart(): void; stop(): void } {
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = (): void => clearTimeout(timer)
  return {
    stop,
    restart() {
      stop()
      timer = setTimeout(act, delay)
    },
  }
}
