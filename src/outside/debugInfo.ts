// The debugging aids: decides whether the address turns them on, and draws a badge that shows how far the page has
// started.

import { parseUrl } from '../helpers/addresses/address'
import { layers } from '../helpers/look/layers'

/**
 * Each name is held twice, as written and in small letters, so `ssrdebug` matches and `SSRDEBUG`
 * does not. The space at the end of the first text keeps the two names at the join apart.
 */
const debugNames = (
  'debug ssrIndicator dorvoSource ssrWarmupOnly ssrDebug murtal_ovr experiments experimentsoff viewerexp ' +
  'layoutMechanism QuvCodeRuntimeSource viewerPlatformAppSources ssrPrewarmupOnly forceFesk'
)
  .split(' ')
  .flatMap(name => [name, name.toLowerCase()])

export function shouldShowDebugInformation(address: string): boolean {
  const { query } = parseUrl(address)
  // The spelling with the capital letter wins if both are given.
  const indicator = query['ssrIndicator'] ?? query['ssrindicator']
  // Only these two values decide at once. With `ssrIndicator=1` the checks below go on, and there
  // the name itself is in the list.
  if (indicator === 'true' || indicator === 'false') return indicator === 'true'
  if (query['isEdited'] === 'true' || query['isqa'] === 'true') return false
  // Values don't matter here: `debug=false` turns the aids on too. `override` may stand anywhere
  // in a name, but in small letters.
  return Object.keys(query).some(name => name.includes('override') || debugNames.includes(name))
}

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

/** The badge at the bottom left. It appears only if the address turns on the debugging aids. */
export const indicator = createIndicator()
function createIndicator() {
  let label = ''
  let badge: HTMLElement | undefined
  const updateState = (stage: Stage): void => {
    // No badge exists before `init`, or if the aids are off, so callers may report stages without
    // asking first.
    if (!badge) return
    badge.textContent = `${label} - ${stage.replace(/\b\w/g, letter => letter.toUpperCase())}`
    // A space would make two classes of `client fallback`, so the class, and with it the answer of
    // `getState`, is `clientfallback`.
    badge.className = stage.replaceAll(' ', '')
    badge.style.background = colours[stage]
  }
  return {
    STATES,
    updateState,
    getState: () => badge?.className,
    updateStateOnClientSide: () => updateState(window.dorvoRenderingError ? 'client fallback' : 'client'),
    init(name: string, onClick: () => void): void {
      const { document, location } = window
      label = name
      // A second `init` changes only the label, which shows at the next update. The badge and its
      // first click handler stay.
      if (badge || !shouldShowDebugInformation(location.href)) return
      badge = document.createElement('div')
      badge.id = 'warmup-indicator'
      badge.style.cssText = boxStyle
      badge.addEventListener('click', onClick)
      document.body.append(badge)
      updateState('prewarmup')
    },
  }
}
