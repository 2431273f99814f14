// What developers can do with the page's address: try their own scripts, and watch how the page starts. This code is
// loaded only then.
import { overrideClientSpecMapScriptsFromQuery } from './developerScripts'
import type { QueryReader } from './pageAddress'
import type { AdjustedRecords } from './records'

/** Is told of the steps of the start. */
export interface Watcher {
  /** The server's markup has its layout. The start goes on when this resolves. */
  isLaidOut(): Promise<void>
  isAdopted(): void
}

export async function letThemIn(
  window: Window,
  query: QueryReader,
  { initialClientSpecMap }: AdjustedRecords,
): Promise<Watcher | undefined> {
  overrideClientSpecMapScriptsFromQuery(query, window.serviceTopology, initialClientSpecMap)
  // Without this code the page starts as for everybody.
  const aids = await import('../../outside/debugInfo').catch(() => undefined)
  return aids?.shouldShowDebugInformation(window.location.href) ? watchStart(window, query, aids.indicator) : undefined
}
type Badge = typeof import('../../outside/debugInfo').indicator

/** A badge names the step that the page is at. The address can stop the start until the badge is clicked. */
async function watchStart(window: Window, { isParameterTrue }: QueryReader, badge: Badge): Promise<Watcher> {
  const { STATES, updateState } = badge
  let goOn = (): void => {}
  const click = () => new Promise<void>(resolve => (goOn = resolve))
  badge.init('Fesk', () => goOn())
  if (isParameterTrue('ssrPrewarmupOnly')) await click()
  if (window.clientSideRender !== false) {
    tellOfMissingMarkup(window)
    badge.updateStateOnClientSide()
  }
  return {
    async isLaidOut() {
      updateState(STATES.WARMUP)
      if (!isParameterTrue('ssrWarmupOnly')) return
      updateState(STATES.STANDBY)
      await click()
      updateState(STATES.RENDERING)
    },
    isAdopted: () => updateState(STATES.SUCCESS),
  }
}

const NO_BODY = 'The server has written no body.'

function tellOfMissingMarkup(window: Window): void {
  if (window.clientSideRender === undefined) window.dorvoRenderingError ??= { errorInfo: NO_BODY, reason: NO_BODY }
  if (!window.dorvoRenderingError) return
  const message = 'Unable to render using Server Side Rendering. Defaulting to client-side render.'
  console.error(`%c${message}`, 'color: red; font-size: large')
  console.error(`Reason: ${window.dorvoRenderingError.errorInfo ?? ''}`)
}
