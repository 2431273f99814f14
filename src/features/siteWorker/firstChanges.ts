// When a page's code has made its first changes, it answers what the visitor has tapped before. A page that the code has
// made longer returns to the place where the visitor had left it.
import { pull } from 'es-toolkit'
import uniqueId from 'es-toolkit/compat/uniqueId'
import { actionEvent } from '../../componentsCore/rootProps'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { runtimeActionBehaviorsForComponent } from '../../view-model/structure/behaviors'
import type { CodeContext } from './context'
import { whenShown } from './whenShown'

/** Called when the code has come to its end, or waits for the visitor. */
export function codeHasRun(site: ViewerSite, context: CodeContext): void {
  if (context.hasRun) return
  context.hasRun = true
  for (const run of context.early.splice(0)) context.run(run)
  const window = site.$read(windowObject)
  if (!window?.beforeCode) return
  whenShown(() => {
    returnToPlace(window)
    answerTaps(site, context, window)
  })
}

function returnToPlace(window: Window): void {
  const { scrollY } = window.beforeCode!
  delete window.beforeCode!.scrollY
  if (scrollY && !window.location.hash) window.scrollTo({ top: scrollY, behavior: 'instant' })
}

/** After so many milliseconds the visitor doesn't expect an answer any more. */
const PATIENCE = 10_000

function answerTaps(site: ViewerSite, context: CodeContext, { beforeCode, earlyClicks, performance }: Window): void {
  // Who taps again and again wants one answer.
  const latest = new Map<string, MouseEvent>()
  for (const tap of beforeCode!.taps.splice(0)) {
    if (performance.now() - tap.timeStamp > PATIENCE) continue
    for (const id of idsAround(tap.target as Element | null)) latest.set(id, tap)
  }
  for (const [compId, tap] of latest) {
    if ((context.clicks.get(compId) ?? 0) > tap.timeStamp) continue
    const handlers = (site.$read(runtimeActionBehaviorsForComponent, compId) ?? []).filter(
      ({ action, behavior }) => action.name === 'click' && behavior.name === 'runCode',
    )
    // The page itself repeats the last one, when it is ready.
    if (handlers.length) pull(earlyClicks ?? [], [tap])
    for (const { action, behavior } of handlers) {
      const event = actionEvent(tap, { id: compId })
      site.registerBehaviorToExecute(uniqueId('behavior-'), { ...behavior, action, compId, event })
    }
  }
}

const idsAround = (element: Element | null): string[] =>
  element ? [...(element.id ? [element.id] : []), ...idsAround(element.parentElement)] : []
