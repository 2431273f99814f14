// When a page's code has made its first changes, it answers what the visitor has tapped before. A page that the code has
// made longer returns to the place where the visitor had left it.
import { remove } from 'es-toolkit'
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
    const answered = answerTaps(site, context, taps)
    // The page itself repeats the last click, when it is ready.
    remove(window.earlyClicks ?? [], click => idsAround(click.target).some(id => answered.includes(id)))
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

/** Returns the components for which the code answers. */
function answerTaps(site: ViewerSite, context: CodeContext, taps: readonly MouseEvent[]): string[] {
  const isDue = ({ timeStamp }: MouseEvent): boolean => performance.now() - timeStamp < PATIENCE
  // Who taps again and again wants one answer.
  const latest = new Map(taps.filter(isDue).flatMap(tap => idsAround(tap.target).map(id => [id, tap] as const)))
  const answered: string[] = []
  for (const [compId, tap] of latest) {
    const handlers = (site.$read(runtimeActionBehaviorsForComponent, compId) ?? []).filter(
      ({ action, behavior }) => action.name === 'click' && behavior.name === 'runCode',
    )
    if (!handlers.length || (context.clicks.get(compId) ?? 0) > tap.timeStamp) continue
    answered.push(compId)
    const event = actionEvent(tap, { id: compId })
    for (const { action, behavior } of handlers)
      site.registerBehaviorToExecute(uniqueId('behavior-'), { ...behavior, action, compId, event })
  }
  return answered
}

/** The components at the place of a tap. */
function idsAround(target: EventTarget | null): string[] {
  const ids: string[] = []
  for (let element = target as Element | null; element; element = element.parentElement)
    if (element.id) ids.push(element.id)
  return ids
}
