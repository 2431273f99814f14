// Draws a badge that tells developers how far the page has started.
import { layers } from '../../helpers/look/layers'
import { shouldShowDebugInformation } from './debugAids'

/**
 * The values serve as text on the badge, as keys of `colours` and, without spaces, as class names.
 * `as const` keeps them literal, so that the types below can check them.
 */
const STATES = {
  PREWARMUP: 'prewarmup',
  WARMUP: 'warmup',
  SUCCESS: 'success',
  DIVERGE: 'diverge',
  RENDERING: 'rendering',
  CLIENT: 'client',
  CLIENTFALLBACK: 'client fallback',
  STANDBY: 'standby',
} as const
/**
 * `satisfies` makes a state without a colour, or a colour without a state, a type error.
 */
const colours = {
  prewarmup: 'deeppink',
  warmup: 'yellow',
  success: 'green',
  diverge: 'red',
  rendering: 'white',
  client: 'yellow',
  'client fallback': 'red',
  standby: 'cyan',
} satisfies Record<(typeof STATES)[keyof typeof STATES], string>
type Stage = keyof typeof colours

const boxStyle =
  `position:fixed;left:0;bottom:0;z-index:${layers.notices};padding:4px 8px;text-align:center;border:thin solid black;` +
  'border-radius:4px;font:12px sans-serif'

/** Creates the badge at the bottom left. It appears only if the address turns on the debugging aids. */
export function createIndicator(getWindow: () => Window & { dorvoRenderingError?: unknown }) {
  let label = ''
  // Stays undefined unless `init` draws the badge, and then `updateState` does nothing. Callers
  // needn't ask whether debugging is on.
  let badge: HTMLElement | undefined
  const updateState = (stage: Stage): void => {
    if (!badge) return
    // With the label 'Fesk', the stage 'client fallback' reads 'Fesk - Client Fallback', and its
    // class becomes 'clientfallback'.
    badge.textContent = `${label} - ${stage.replace(/\b\w/g, letter => letter.toUpperCase())}`
    badge.className = stage.replaceAll(' ', '')
    badge.style.background = colours[stage]
  }
  return {
    STATES,
    updateState,
    // Gives the class name, so a stage of two words comes back without its space.
    getState: () => badge?.className,
    updateStateOnClientSide: () => updateState(getWindow().dorvoRenderingError ? 'client fallback' : 'client'),
    init(name: string, onClick: () => void): void {
      const { document, location } = getWindow()
      label = name
      // A second call draws no second badge, but its name is already stored and shows at the next
      // change of state.
      if (badge || !shouldShowDebugInformation(location.href)) return
      badge = document.createElement('div')
      badge.id = 'warmup-indicator'
      // Assigning `cssText` replaces all inline styles, so it has to come before `updateState`
      // sets the background.
      badge.style.cssText = boxStyle
      badge.addEventListener('click', onClick)
      document.body.append(badge)
      updateState('prewarmup')
    },
  }
}

/** Says whether this page is the server's, or was drawn here, and why. */
export function showStart(window: Window & { dorvoRenderingError?: { errorInfo?: string } }): void {
  const badge = createIndicator(() => window)
  badge.init('Fesk', () => {})
  if (!window.clientSideRender) return badge.updateState('success')
  badge.updateStateOnClientSide()
  const { dorvoRenderingError: failure } = window
  // A page may be drawn here without a failure. The console is told only of a failure, and even
  // when no badge is shown.
  if (!failure) return
  const message = 'Unable to render using Server Side Rendering. Defaulting to client-side render.'
  console.error(`%c${message}`, 'color: red; font-size: large')
  console.error(`Reason: ${failure.errorInfo ?? ''}`)
}
