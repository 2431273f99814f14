// Reloads the application table, because the applications' rights change when a member logs in or out.
import { isRecord } from '../../helpers/records'
import type { ClientSpecMap } from '../../page/records'
import type { ViewerSite } from '../../view-model/input/inputModel'

const identity = ['visitorId', 'siteMemberId'] as const
const session = ['svSession', 'hs', 'ctToken'] as const

/** The callback is always called, also after a failure. */
export function reloadClientSpecMap(this: ViewerSite, callback: (answer: unknown) => void = () => {}): void {
  const arrived = (answer: unknown): void => {
    if (isRecord(answer)) this.$runInBatch(() => takeOver(this, answer))
    callback(answer)
  }
  const { dynamicModelUrl = '' } = this.$model.viewerModel ?? {}
  this.$call('fetch', dynamicModelUrl, { credentials: 'include', cache: 'no-store' }, 'json', arrived, callback)
}

function takeOver(site: ViewerSite, answer: Record<string, any>): void {
  for (const name of identity) if (answer[name] !== undefined) site.updateQuvBiSessionProperty(name, answer[name])
  for (const name of session) if (answer[name] !== undefined) site.updateSessionInfoProperty(name, answer[name])
  if (!isRecord(answer['clientSpecMap'])) return
  // Instances from before the login would win over those in the new table.
  site.setInstanceMap({})
  site.updateClientSpecMap(answer['clientSpecMap'] as ClientSpecMap)
}
