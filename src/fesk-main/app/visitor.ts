// A page from a cache is everybody's. What the server knows only of this visitor comes separately.
import { isRecord } from '../../coreUtils/records'
import type { HostInstance } from '../../host-model'
import type { ApplicationEntry, ClientSpecMap, SessionInfo } from '../../page/records'

interface DynamicModel extends Partial<SessionInfo> {
  clientSpecMap: Record<string, Partial<ApplicationEntry>>
}

function readDynamicModel(json: unknown): DynamicModel {
  if (isRecord(json) && isRecord(json['clientSpecMap'])) return json as unknown as DynamicModel
  throw new Error('The dynamic model has no application table. Open "dynamicModelUrl" of publicModel to see what the server sent.')
}

const sessionFields = ['svSession', 'hs', 'ctToken', 'visitorId', 'siteMemberId'] as const

export function applyDynamicModelOverrides(host: HostInstance, json: unknown): void {
  const model = readDynamicModel(json)
  for (const field of sessionFields) if (model[field] !== undefined) host.hostApi_setSessionInfoProperty(field, model[field])
  for (const field of ['visitorId', 'siteMemberId'] as const) if (model[field]) host.hostApi_setQuvBiSessionProperty(field, model[field])
  const { clientSpecMap } = host.$model.rendererModel
  const withFreshInstance = Object.entries(clientSpecMap).map(([id, entry]) => {
    const { appFields: _, widgets: __, ...fresh } = model.clientSpecMap[id] ?? {}
    return [id, { ...entry, ...fresh }]
  })
  host.hostApi_setClientSpecMap(Object.fromEntries(withFreshInstance) as ClientSpecMap)
}
