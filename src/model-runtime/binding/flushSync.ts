// Decides when components render: immediately if the caller needs the result, but never one render inside another.
import { options } from 'preact'

type Act = () => void

let isDrawing = false
const waiting = new Set<Act>()

/**
 * Calls the function now, or after the current render. Components can change the model while they render, and a second
 * render inside the first would break both.
 */
export const afterDrawing = (act: Act): void => void (isDrawing ? waiting.add(act) : act())

function draw(render: Act): void {
  if (isDrawing) return render()
  isDrawing = true
  try {
    render()
  } finally {
    isDrawing = false
    const acts = [...waiting]
    waiting.clear()
    acts.forEach(act => act())
  }
}

/** Schedules renders that components start themselves with `setState`. */
const drawSoon = (render: Act): void => queueMicrotask(() => draw(render))

/** Runs `act` and draws what it changed, so that the document is up to date when this returns. */
export const flushSync = (act: Act): void =>
  draw(() => {
    const before = options.debounceRendering ?? drawSoon
    let renderWaiting: Act | undefined
    options.debounceRendering = render => void (renderWaiting = render)
    try {
      act()
      renderWaiting?.()
    } finally {
      // What waits for the end of this render may ask for another one.
      options.debounceRendering = before
    }
  })
