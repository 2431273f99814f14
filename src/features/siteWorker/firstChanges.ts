// When a page's code has made its first changes, it answers what the visitor has tapped before. A page that the code has
// made longer returns to the place where the visitor had left it.
import { pull } from 'es-toolkit'
import uniqueId from 'es-toolkit/compat/uniqueId'
import { actionEvent } from '../../componentsCore/rootProps'
import type { BeforeCode } from '../../page/globals'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { runtimeActionBehaviorsForComponent } from '../../view-model/structure/behaviors'
import { type CodeContext, codeContexts } from './context'
import { whenShown } from './whenShown'

/** Called when the code has come to its end, or waits for the visitor. */
export function codeHasRun(site: ViewerSite, context: CodeContext): void {
  if (context.hasRun) return
  context.hasRun = true
  const window = site.$read(windowObject)
  // Later pages are shown with the first changes of their code.
  if (!window?.beforeCode || context !== site.$read(codeContexts).first) return
  whenShown(() => {
    const { scrollY, taps = [] } = endNoting(window) ?? {}
    if (scrollY && !window.location.hash) window.scrollTo({ top: scrollY, behavior: 'instant' })
    // The page itself repeats the last one, when it is ready.
    pull(window.earlyClicks ?? [], answerTaps(site, context, taps))
  })
}

/** What was noted so far, by the page itself. */
export function endNoting(window: Window): BeforeCode | undefined {
  const { beforeCode } = window
  if (beforeCode) window.removeEventListener('click', beforeCode.hear, true)
  delete window.beforeCode
  return beforeCode
}

/** After so many milliseconds the visitor doesn't expect an answer any more. */
const PATIENCE = 10_000

/** Returns those that the code answers. */
function answerTaps(site: ViewerSite, context: CodeContext, taps: readonly MouseEvent[]): MouseEvent[] {
  // Who taps again and again wants one answer.
  const latest = new Map<string, MouseEvent>()
  for (const tap of taps) {
    if (performance.now() - tap.timeStamp > PATIENCE) continue
    for (const id of idsAround(tap.target as Element | null)) latest.set(id, tap)
  }
  return [...latest].flatMap(([compId, tap]) => {
    if ((context.clicks.get(compId) ?? 0) > tap.timeStamp) return []
    const handlers = (site.$read(runtimeActionBehaviorsForComponent, compId) ?? []).filter(
      ({ action, behavior }) => action.name === 'click' && behavior.name === 'runCode',
    )
    for (const { action, behavior } of handlers) {
      const event = actionEvent(tap, { id: compId })
      site.registerBehaviorToExecute(uniqueId('behavior-'), { ...behavior, action, compId, event })
    }
    return handlers.length ? [tap] : []
  })
}

const idsAround = (element: Element | null): string[] =>
  element ? [...(element.id ? [element.id] : []), ...idsAround(element.parentElement)] : []
