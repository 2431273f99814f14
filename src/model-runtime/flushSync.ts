// When components are drawn: at once where somebody waits for it, and never one render inside another.
import { options } from 'preact'

type Act = () => void

let isDrawing = false
const waiting = new Set<Act>()

/** Components change the model while they are drawn. What follows from that waits: a render within a render breaks both. */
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

/** For what components draw by themselves. */
const drawSoon = (render: Act): void => queueMicrotask(() => draw(render))

/** Whatever `act` changes stands in the document when this returns. */
export function flushSync(act: Act): void {
  const before = options.debounceRendering ?? drawSoon
  let renderWaiting: Act | undefined
  options.debounceRendering = render => void (renderWaiting = render)
  try {
    draw(() => {
      act()
      renderWaiting?.()
    })
  } finally {
    options.debounceRendering = before
  }
}
