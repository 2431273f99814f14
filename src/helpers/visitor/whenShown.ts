/** In hidden tabs there are no frames, so a timer has to do. */
const LONGEST_FRAME = 100

/** Acts when what has changed so far can be seen. */
export function whenShown(act: () => void): void {
  const once = (): void => {
    cancelAnimationFrame(frame)
    clearTimeout(timer)
    act()
  }
  const frame = requestAnimationFrame(once)
  const timer = setTimeout(once, LONGEST_FRAME)
}
