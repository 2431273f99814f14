// What other features and the editor tell site code, and ask about it.
import type { ToSiteCode } from '../../frames/protocol'
import { own } from '../../helpers/records'
import { value } from '../../model-runtime'
import { input, items, type ViewerSite } from '../../view-model/input/inputModel'
import type { WidgetEvent } from '.'
import { codeContexts } from './context'

/**
 * The context is looked up by its root. If no code belongs to that root, the event is dropped
 * without an error.
 */
export function tellOfWidget(site: ViewerSite, compId: string, event: WidgetEvent): void {
  const context = site.$read(codeContexts).ofRoot(event.contextId)
  context?.tell({ intent: 'TPA_NATIVE_EVENT', compId, ...event })
}

/** What the editor may say, by type. */
const editorIntents: Readonly<Record<string, string>> = {
  trigger_app_studio_widget_on_props_changed: 'QUV_CODE',
  reset_editor_worker_queue_to_wait_for_load: 'UPDATE_QUEUE',
}
/**
 * Only types listed in editorIntents are passed on, each with the intent given there. Another
 * type, or a root without code, is ignored silently.
 */
export function tellOfEditor(site: ViewerSite, type: string, said: { contextId: string }): void {
  const intent = own(editorIntents, type)
  const context = site.$read(codeContexts).ofRoot(said.contextId)
  if (intent) context?.tell({ intent, type, ...said } as ToSiteCode)
}

export function tellOfReports(site: ViewerSite, updates: object): void {
  const type = 'quv_code_worker_bi_data_update'
  for (const context of site.$read(codeContexts).each()) {
    context.tell({ intent: 'QUV_CODE', type, contextId: context.id, updates })
  }
}

const isReady = items('PlatformMessageHandle/isReady')
/**
 * The length is checked because every() is true for an empty list: with no contexts at all, code
 * would count as ready.
 */
const areAllReady = value($ => {
  const { hasPlatform, currentContexts = {} } = $(input('platformModel'))
  const ids = Object.keys(currentContexts)
  return hasPlatform === true && ids.length > 0 && ids.every(id => $(isReady, id))
})
/**
 * Resolves with an empty object once each current context is ready. It never rejects, so without a
 * platform it stays pending.
 */
export const codeIsReady = (site: ViewerSite): Promise<object> =>
  new Promise(resolve => {
    const tell = (): void => {
      if (!site.$read(areAllReady)) return
      end()
      resolve({})
    }
    // The watch comes before the first check because tell uses end, which must have its value by
    // then. The check by hand covers code that is ready already.
    const end = site.$watch(areAllReady, tell)
    tell()
  })
