// When a page's code has made its first changes, it answers what the visitor has tapped and entered before. A page that
// the code has made longer returns to the place where the visitor had left it, or to the one that its address names.
import { omit, remove } from 'es-toolkit'
import uniqueId from 'es-toolkit/compat/uniqueId'
import { actionEvent } from '../../componentsCore/rootProps'
import { decoded } from '../../helpers/addresses/address'
import { isRecord } from '../../helpers/records'
import { whenShown } from '../../helpers/visitor/whenShown'
import type { BeforeCode, EarlyAct } from '../../page/globals'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { runtimeActionBehaviorsForComponent } from '../../view-model/structure/behaviors'
import { actOf, type CodeContext, codeContexts } from './context'
import { componentRecords } from './model/components'

/** Called when the code has come to its end, or waits for the visitor. */
export function codeHasRun(site: ViewerSite, context: CodeContext): void {
  if (context.hasRun) return
  context.hasRun = true
  const window = site.$read(windowObject)
  // Later pages are shown with the first changes of their code.
  if (!window?.beforeCode || context !== site.$read(codeContexts).first) return
  whenShown(() => {
    const early = endNoting(window)
    const { scrollY, acts = [] } = early ?? {}
    const place = decoded(window.location.hash.slice(1))
    if (scrollY && !place) site.$call('returnToPlace', scrollY)
    // The browser has found the place that the address names, but the code has moved it since.
    const hasJustCome = early && 'scrollY' in early && scrollY === undefined
    if (hasJustCome && place && window.scrollY) site.$call('scrollToAnchor', place, true)
    const answered = answerActs(site, context, acts)
    // The page itself repeats the last click, when it is ready.
    remove(window.earlyClicks ?? [], click => idsAround(click).some(id => answered.includes(id)))
  })
}

/**
 * The code fills in fields before it knows what the visitor has entered there. That stays, and the code hears of it. What
 * else the code changes in the field counts.
 */
export function besideEntered<T>(site: ViewerSite, context: CodeContext, compId: string, data: T): T | object {
  const { acts = [] } = site.$read(windowObject)?.beforeCode ?? {}
  // From then on the code may be answering, although it hasn't come to its end.
  const latest = Math.max(0, ...context.acts.values())
  // The event "change" comes late, when the code may have emptied a field whose text was sent.
  const isEntered = (act: EarlyAct): boolean =>
    act.type === 'input' && act.timeStamp > latest && idsAround(act).includes(compId)
  if (!isRecord(data) || !('value' in data) || !acts.some(isEntered)) return data
  context.update(compId, 'data', site.$read(componentRecords, compId)?.data)
  return omit(data, ['value'])
}

/** What was noted so far, by the page itself. */
export function endNoting(window: Window): BeforeCode | undefined {
  const { beforeCode } = window
  for (const type in actOf) if (beforeCode) window.removeEventListener(type, beforeCode.hear, true)
  delete window.beforeCode
  return beforeCode
}

/** After so many milliseconds the visitor doesn't expect an answer to a press any more. What he has entered still counts. */
const PATIENCE = 10_000

/** Returns the components for whose clicks the code answers. */
function answerActs(site: ViewerSite, context: CodeContext, acts: readonly EarlyAct[]): string[] {
  const isDue = ({ type, timeStamp }: Event): boolean =>
    !['click', 'keydown'].includes(type) || performance.now() - timeStamp < PATIENCE
  // Who taps again and again wants one answer.
  const latest = new Map(
    acts.filter(isDue).flatMap(event => {
      const name = actOf[event.type]!
      return idsAround(event).map(compId => [`${name} ${compId}`, { name, compId, event }] as const)
    }),
  )
  const clicked: string[] = []
  for (const [act, { name, compId, event }] of latest) {
    const component = site.$read(componentRecords, compId)
    // A part of a card's button would count as another copy of the button.
    if (!component) continue
    // While the page showed what the code had changed on the server, what was entered waited. It came with the code's
    // own changes, of which the code isn't told. Of anything else, it may know more by now.
    if (event.type === 'input') context.update(compId, 'data', component.data)
    const handlers = (site.$read(runtimeActionBehaviorsForComponent, compId) ?? []).filter(
      ({ action, behavior }) => action.name === name && behavior.name === 'runCode',
    )
    if (!handlers.length || (context.acts.get(act) ?? 0) > event.timeStamp) continue
    if (name === 'click') clicked.push(compId)
    const given = actionEvent(event, { id: compId })
    for (const { action, behavior } of handlers)
      site.registerBehaviorToExecute(uniqueId('behavior-'), { ...behavior, action, compId, event: given })
  }
  return clicked
}

/** The components at the place of an event. */
const idsAround = ({ around = [] }: EarlyAct): string[] => (around as Element[]).flatMap(({ id }) => id || [])
