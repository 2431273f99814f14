// Loads what the server knows about this visitor. Pages from a cache are the same for everybody, so it comes
// separately.
import { mapValues, omit } from 'es-toolkit'
import { isRecord } from '../../helpers/records'
import { type HostInstance, type HostServices, inTime } from '../../host-model'
import type { ApplicationEntry, ClientSpecMap, SessionInfo } from '../../page/records'

interface DynamicModel extends Partial<SessionInfo> {
  clientSpecMap: Record<string, Partial<ApplicationEntry>>
}

function readDynamicModel(json: unknown): DynamicModel {
  if (isRecord(json) && isRecord(json['clientSpecMap'])) return json as unknown as DynamicModel
  throw new Error(
    'The dynamic model has no application table. Open "dynamicModelUrl" of publicModel to see the answer.',
  )
}

const identity = ['visitorId', 'siteMemberId'] as const
const sessionFields = ['svSession', 'hs', 'ctToken', ...identity] as const

function applyDynamicModelOverrides(host: HostInstance, json: unknown): void {
  const model = readDynamicModel(json)
  for (const field of sessionFields) {
    if (model[field] !== undefined) host.hostApi_setSessionInfoProperty(field, model[field])
  }
  // `null` for the member says that nobody is signed in.
  for (const field of identity) {
    if (model[field] !== undefined) host.hostApi_setQuvBiSessionProperty(field, model[field])
  }
  // `appFields` and `widgets` may have been changed at the start, so they are kept.
  const fresh = (id: string) => omit(model.clientSpecMap[id] ?? {}, ['appFields', 'widgets'])
  // Who has logged out since the page was written has no token in the answer, so the one in the page must go.
  const { clientSpecMap } = host.$model.rendererModel
  const known = mapValues(clientSpecMap, entry => omit(entry as { smtoken?: string }, ['smtoken']))
  host.hostApi_setClientSpecMap(mapValues(known, (entry, id) => ({ ...entry, ...fresh(id) })) as ClientSpecMap)
}

const TIME_LIMIT = 5000

export const createVisitorLibrary = (window: Window, services: HostServices) => ({
  /** Waits for the visitor's data only for a limited time. After that the page goes on with the data for everybody. */
  async learnVisitor(this: HostInstance): Promise<void> {
    try {
      applyDynamicModelOverrides(this, await inTime(Promise.resolve(window.dynamicModel), TIME_LIMIT, services))
    } catch (error) {
      services.logger.captureError(error, { level: 'warning', tags: { request: 'dynamicModel' } })
    }
    this.setVisitorKnown(true)
  },
})
