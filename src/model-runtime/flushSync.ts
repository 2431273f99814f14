import { options } from 'preact'

/** Whatever `act` changes stands in the document when this returns. */
export function flushSync(act: () => void): void {
  const before = options.debounceRendering
  let renderWaiting: (() => void) | undefined
  options.debounceRendering = render => void (renderWaiting = render)
  try {
    act()
    renderWaiting?.()
  } finally {
    options.debounceRendering = before
  }
}
