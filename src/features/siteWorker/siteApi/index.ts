// The answers to site code, by call. What a handler returns is the reply: see `frames/calls.ts`. Each topic has a file. A
// call without a handler is named here by the compiler.
import { answerCalls, type Handlers } from '../../../frames/calls'
import { fromSiteCode } from '../../../frames/protocol'
import { effect, input, items, type ViewerSite } from '../../../view-model/input/inputModel'
import { type CodeContext, codeContexts, type Heard } from '../context'
import { codeHasRun } from '../firstChanges'
import { contacts } from './contacts'
import { head } from './head'
import { members } from './members'
import { others } from './others'
import { timelines } from './timelines'
import { isRedirect, ways } from './ways'
import { windows } from './windows'

/** Who calls. */
export interface Caller {
  readonly site: ViewerSite
  readonly context: CodeContext
}
export type SiteApi = Handlers<typeof fromSiteCode, Caller>

const handlers: SiteApi = { ...timelines, ...members, ...ways, ...windows, ...contacts, ...head, ...others }

export function answerSiteCode(site: ViewerSite, context: CodeContext): void {
  const place = context.calls as unknown as Worker
  const from = (): Caller => ({ site, context })
  answerCalls<typeof fromSiteCode, Caller>(place, fromSiteCode, { from, handlers })
  // Site code may ask everything that applications in frames ask.
  site.$call('answerSiteCode', place, fromSiteCode, message => context.redirects.has(message))
}

/** Calls about what can be seen, and those that the visitor answers. */
const aboutThePage = [
  ...['scrollTo', 'scrollBy', 'scrollToComponent', 'getComponentViewportState'],
  ...['openPopup', 'openPersistentPopup', 'openModal', 'openLightbox', 'smForgotPassword', 'smRequestLogin'],
  ...['copyToClipboard', 'getCurrentGeolocation', 'startFileUpload'],
]
const mounted = items('ComponentsRenderAspect/compRefs')

/** Code that needs the page can't go on before it, so the page doesn't wait for that code any longer. */
export function hearCall(site: ViewerSite, { context, event, message }: Heard): void {
  // The code that answers may still be loading. By then, the page's code has come to its end.
  if (isRedirect({ site, context })) context.redirects.add(message)
  if (!aboutThePage.includes(message.type ?? '')) return context.calls.take(event)
  site.setIsReady(context.id, true)
  codeHasRun(site, context)
  if (site.$read(mounted, context.root)) context.calls.take(event)
  else context.calls.keep(event)
}

const currentContexts = input('platformModel/currentContexts')
export const callsAboutThePage = effect(takeKept, $ => [
  Object.entries($(currentContexts) ?? {}).flatMap(([id, root]) => ($(mounted, root) ? [id] : [])),
])
function takeKept(this: ViewerSite, drawn: readonly string[]): void {
  for (const id of drawn) this.$read(codeContexts).byId(id)?.calls.takeKept()
}
