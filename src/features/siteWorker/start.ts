// Starts the code of a page when its components are there, and ends it with the page.

import type { ToSiteCode } from '../../frames/protocol'
import { rareSettings } from '../../helpers/rareSettings'
import { isFilled } from '../../helpers/records'
import { value } from '../../model-runtime'
import { eachMap } from '../../view-model/data/data'
import { classlessNodes } from '../../view-model/hostNotices'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { dataRequirementCheckers } from '../../view-model/requirements'
import { effectiveRenderFlags, isInEditorsEditMode } from '../../view-model/site/renderFlags'
import { currentNavigationInfo, currentRootIds } from '../../view-model/site/site'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { compIdsByType, structure } from '../../view-model/structure/structure'
import type { Channel } from './channel'
import { CodeContext, codeContexts } from './context'
import { endNoting } from './firstChanges'
import { isLiveEditing, liveRound, mayStart } from './livePreview'
import { hear, tellOfStorage } from './messages'
import { contextOfComp } from './model/components'
import { controllersIn, controllerTypes } from './model/controllers'
import { contextModel } from './model/site'
import { tellOfTable } from './news'
import { reportStage } from './reports'
import { answerSiteCode } from './siteApi'
import { noteComponents, noteStates } from './updates'

const currentContexts = value(($): Readonly<Record<string, string>> => $(input('platformModel/currentContexts')) ?? {})
const channels = items('platformModel/quvCodeAppApi')

/** Hears each worker from its beginning. What it says waits until its page can be changed. */
export const listening = effect(followContexts, $ => [$(currentContexts)])
function followContexts(this: ViewerSite, current: Readonly<Record<string, string>>): void {
  const contexts = this.$read(codeContexts)
  const isGone = (id: string): boolean => !(id in current)
  for (const id of Object.keys(this.$model.PlatformMessageHandle.isReady))
    if (isGone(id)) this.setIsReady(id, undefined)
  contexts.keepOnly(Object.keys(current))
  for (const [id, root] of Object.entries(current)) {
    const channel = this.$read(channels, id) as unknown as Channel | undefined
    if (contexts.byId(id) || !channel) continue
    const context = new CodeContext(id, root, channel)
    contexts.add(context)
    const window = this.$read(windowObject)
    if (window && context === contexts.first) {
      // What was noted concerns the page on which the visitor has landed.
      if (this.$model.NavigationBaseAspect.prevPages.length) endNoting(window)
      else context.atEnd(() => endNoting(window))
    }
    context.listen(
      heard => hear(this, heard),
      error => reportFault(this, id, error),
    )
    answerSiteCode(this, context)
    setTimeout(() => this.settleRequirement(TAGS, true), rareSettings.siteCodePatience)
  }
}

function expectChanges(site: ViewerSite, context: CodeContext): void {
  const { id } = context
  setTimeout(() => {
    const isSilent = site.$read(codeContexts).byId(id) === context && !site.$model.PlatformMessageHandle.isReady[id]
    if (isSilent) reportFault(site, id, new Error('It has not changed the page in time.'))
  }, rareSettings.siteCodePatience)
}

/** A page doesn't wait for code that has failed. What the code does later still counts. */
function reportFault(site: ViewerSite, contextId: string, error: Error): void {
  const failure = new Error('Site code has failed.', { cause: error })
  site.$call('captureError', failure, { tags: { siteCode: true }, extras: { message: error.message } })
  const context = site.$read(codeContexts).byId(contextId)
  // The visitor may have left its page.
  if (!context) return
  context.hasFailed = true
  site.setIsReady(contextId, true)
}

const wasReset = items('platformModel/contextsResetMap')
const isServersMarkup = value($ => {
  const { isClientAfterSSR, isPageLeft } = $(input('ssrModel')) ?? {}
  return Boolean(isClientAfterSSR && !isPageLeft)
})
/** Over the server's markup, the page is made live first: it must look as it does there. */
const isPageOurs = value($ => !$(isServersMarkup) || Boolean($(input('afterFirstClientRender'))))

/** Code is told the page's title and tags, and waits for them, but no longer than the page waits for code. */
const TAGS = 'PlatformMessageHandle: tags'
const settled = items('settledRequirements')

const awaited = ['NavigationAspect', 'RemoteRefsCompsAspect', 'SharedBlocksRefsAspect']
const ready = value($ => {
  const isComplete = awaited.every(feature => $(dataRequirementCheckers, feature) !== false)
  if (!$(isPageOurs) || !isComplete || !$(input('RuntimeAspect/runtimeDALInstance'))) return []
  if (sharedBy($, 'SeoAspect') === undefined && !$(settled, TAGS)) return []
  // The host tells of the next page's context just before it tells of the page.
  const isShown = (root: string): boolean => $(currentRootIds).includes(root) && $(structure, root) !== undefined
  return Object.entries($(currentContexts)).flatMap(([id, root]) => ($(wasReset, id) && isShown(root) ? [id] : []))
})

/** References whose components are still on their way, and controllers, which code isn't told of before their class. */
const missing = value($ => {
  const shared = sharedBy($, 'references')
  const references = shared === undefined ? $(compIdsByType, REFERENCE) : shared && $(shared.laterReferences)
  const controllers = Object.entries($(classlessNodes)).filter(([, node]) =>
    controllerTypes.includes(node?.componentType ?? ''),
  )
  return [...(references ?? []), ...controllers.map(([id]) => id)]
})
const patienceFor = (contextId: string): string => `PlatformMessageHandle: ${contextId}`
/** Code hears only once which components there are, so it also waits for what is below the window, and its page for it. */
const waiting = value($ => {
  const incomplete = $(missing).map(id => $(contextOfComp, id))
  return $(ready).filter(id => incomplete.includes(id) && !$(settled, patienceFor(id)))
})
/** In milliseconds. On a slow line, what is missing takes as long as the page has taken. */
const PATIENCE = 1000
export const limit = effect(limitWaiting, $ => $(waiting).length > 0 && [$(waiting)])
function limitWaiting(this: ViewerSite, ids: readonly string[]): void {
  const now = Date.now()
  const { navigationTime = now } = this.$read(currentNavigationInfo) ?? {}
  setTimeout(
    () => ids.forEach(id => this.settleRequirement(patienceFor(id), true)),
    Math.min(PATIENCE + now - navigationTime, rareSettings.siteCodePatience),
  )
}

/** While the table of applications is loaded anew, the visitor may become another one. */
const isVisitorUnsure = input('ClientSpecMapAspect/isDuringClientSpecMapReload')
const due = value($ => $(ready).filter(id => !$(waiting).includes(id)))
export const starts = effect(startAll, $ => !$(isVisitorUnsure) && $(mayStart) && [$(due), $(liveRound)])
function startAll(this: ViewerSite, ids: readonly string[], round: object | undefined): void {
  const { ssrRuntime } = this.$model
  let begun: readonly CodeContext[] = []
  const begin = (): void => {
    const contexts = ids.flatMap(id => this.$read(codeContexts).byId(id) ?? [])
    begun = contexts.filter(context => !context.isStarted || (round && round !== context.round))
    for (const context of begun) {
      context.round = round
      start(this, context)
    }
  }
  if (!ssrRuntime || !ids.length) return begin()
  // Code makes its changes once more, so it begins with the page as its owner has made it. The visitor goes on seeing
  // what it has changed on the server, and the code never hears of that.
  this.setSsrRuntime(undefined)
  this.$inBetween(begin)
  this.setSsrRuntime(ssrRuntime)
  this.$inBetween(() => begun.forEach(context => noteComponents(this, context)))
}

const isReady = items('PlatformMessageHandle/isReady')
/** Once all code is ready, its changes replace those that it has made on the server. */
export const serversChanges = effect(
  takeOver,
  $ => Boolean($(input('ssrRuntime'))) && Object.keys($(currentContexts)).every(id => $(isReady, id)) && [],
)
function takeOver(this: ViewerSite): void {
  const { runtime, ssrRuntime } = this.$model
  const contexts = this.$read(codeContexts).each()
  this.setSsrRuntime(undefined)
  // For a moment, the page is as the code knows it. What it has changed since, on the server or here, has new states.
  this.$inBetween(() => contexts.forEach(context => noteStates(this, context)))
  // Code that has failed changes nothing, so what the visitor sees must stay.
  if (contexts.some(({ hasFailed }) => hasFailed)) this.setRuntime({ ...runtime, ...ssrRuntime })
}

const isEdited = value(
  $ => Boolean($(input('isDS'))) && $(effectiveRenderFlags).componentViewMode === 'editor' && !$(isOpen, CLEAR_FRAME),
)
const CLEAR_FRAME = 'bv_clear_master_page_on_editor'
/** Back in the editor, the page is as its owner has made it, without the changes of his code. */
export const editorsReset = effect(forgetChanges, $ => $(isEdited) && [])
function forgetChanges(this: ViewerSite): void {
  const { state } = this.$model.runtime
  this.setRuntime({ data: eachMap(() => ({})), behaviors: [], state })
  this.setRuntimeEvents({ data: {} })
}

/** Code that has run in the editor's preview ends there. The next preview starts it anew. */
export const editorsRestart = effect(beginAnew, $ => $(isInEditorsEditMode) && [])
function beginAnew(this: ViewerSite): void {
  this.setPlatformEditorPreviewContextCounter(this.$model.platformDSCommunicationAspect.platformContextCounter + 1)
}

function start(site: ViewerSite, context: CodeContext): void {
  const { $read } = site
  const { id, root } = context
  if (site.$model.ClientSpecMapAspect.isAfterClientSpecMapReload) tellOfTable(site, context)
  const apps = controllersIn($read, id)
  const model = contextModel($read, id)
  const modes = { livePreviewMode: $read(isLiveEditing), shouldSendMoreThanOnce: $read(liveRound) !== undefined }
  const livePreviewOptions = { ...site.$model.platformDSCommunicationAspect.extraOptionsForInitMessage }
  send(context, { type: 'quv_code_worker_init', id: root, apps, ...modes, livePreviewOptions })
  reportStage(site.$model.quvBiSession, 'init', {
    apps_in_site: Object.keys(apps),
    pageId: root,
    is_quv_code_installed: isFilled(model.connections[root]),
  })
  // While this page was loading, the last one may have stored something.
  if (context !== $read(codeContexts).first) tellOfStorage(site, [context])
  send(context, { context: model, type: 'quv_code_worker_start', id: root, ...modes })
  noteComponents(site, context)
  context.begin()
  expectChanges(site, context)
}

/** The browser copies the message itself. Only where it holds something that can't be sent do we copy it before. */
function send(context: CodeContext, message: ToSiteCode): void {
  try {
    context.tell(message)
  } catch {
    context.tell(sendable(message) as ToSiteCode)
  }
}
function sendable(value: unknown): unknown {
  if (typeof value === 'function' || typeof value === 'symbol') return undefined
  if (typeof value !== 'object' || value === null || value instanceof Date) return value
  if (Array.isArray(value)) return value.map(sendable)
  return Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, sendable(entry)]))
}
