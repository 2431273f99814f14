// The answers to site code, by call. What a handler returns is the reply: see `frames/calls.ts`. Each topic has a file. A
// call without a handler is named here by the compiler.
import { answerCalls, type Handlers } from '../../../frames/calls'
import { offerAgain } from '../../../frames/door'
import { fromSiteCode } from '../../../frames/protocol'
import { value } from '../../../model-runtime'
import { effect, items, type ViewerSite } from '../../../view-model/input/inputModel'
import { type CodeContext, codeContexts } from '../context'
import { contacts } from './contacts'
import { head } from './head'
import { members } from './members'
import { others } from './others'
import { timelines } from './timelines'
import { ways } from './ways'
import { windows } from './windows'

/** Who calls. */
export interface Caller {
  readonly site: ViewerSite
  readonly context: CodeContext
}
export type SiteApi = Handlers<typeof fromSiteCode, Caller>

const handlers: SiteApi = { ...timelines, ...members, ...ways, ...windows, ...contacts, ...head, ...others }

/** Calls about what can be seen. They wait until there is something. */
const waiting = ['openPopup', 'openPersistentPopup', 'openModal', 'scrollTo', 'scrollBy', 'getComponentViewportState']
const mounted = items('ComponentsRenderAspect/compRefs')
const isPageThere = value($ => $(mounted, 'PAGES_CONTAINER') !== undefined)

export function answerSiteCode(site: ViewerSite, context: CodeContext): void {
  const place = context.calls as unknown as Worker
  const isTimeFor = (type: string): boolean => !waiting.includes(type) || site.$read(isPageThere)
  answerCalls<typeof fromSiteCode, Caller>(place, fromSiteCode, {
    from: (_event, _fields, { type }) => (isTimeFor(type) ? { site, context } : undefined),
    handlers,
  })
  // Site code may ask everything that applications in frames ask.
  site.$call('answerSiteCode', place, fromSiteCode, isTimeFor)
}

export const callsAboutThePage = effect(offerCalls, $ => $(isPageThere) && [])
function offerCalls(this: ViewerSite): void {
  for (const { calls } of this.$read(codeContexts).each()) offerAgain(calls as unknown as Worker)
}
