// Changes the table of applications (`clientSpecMap`) at the start, before anything reads it.
import { omitBy } from 'es-toolkit'
import { applicationOfType } from '../../helpers/addresses/platformApps'
import { isRecord } from '../../helpers/records'
import { dictionary, isPlainRecord, mergeDeep } from '../../model-runtime/kernel/dictionary'
import type { ApplicationEntry, ClientSpecMap, RendererModel } from '../../page/records'

type Fields = Record<string, unknown>

export const entriesOf = (applications: ClientSpecMap): ApplicationEntry[] =>
  Object.values(applications) as ApplicationEntry[]

/**
 * Applies the values that an application changes in its own entry for a gradual rollout. Texts replace the value at a
 * path, and records are merged.
 */
export function applyGradualRolloutOverrides(applications: ClientSpecMap): void {
  for (const entry of entriesOf(applications)) {
    const overrides = entry.appFields?.['gradualRolloutOverrides']
    if (!isPlainRecord(overrides)) continue
    for (const [path, value] of Object.entries(overrides)) {
      if (typeof value === 'string') setAt(entry as unknown as Fields, path.split('.'), value)
      else if (isPlainRecord(value)) Object.assign(entry, mergeDeep(entry, { [path]: value }))
    }
  }
}

function setAt(target: Fields, [key, ...rest]: string[], value: string): void {
  if (key === undefined || key === '__proto__') return
  if (!rest.length) target[key] = value
  else setAt((isRecord(target[key]) ? target[key] : (target[key] = {})) as Fields, rest, value)
}

/** Removes the applications that the address names, as in `disableApp=id,quvcode`. The given table isn't changed. */
export function removeApps(applications: ClientSpecMap, disabled: string): ClientSpecMap {
  if (!disabled) return applications
  const ids = disabled.toLowerCase().split(',')
  const isDisabled = ({ appDefinitionId, type }: ApplicationEntry): boolean =>
    ids.includes(appDefinitionId) || (type === 'siteextension' && ids.includes('quvcode'))
  return omitBy(applications, entry => isDisabled(entry as ApplicationEntry)) as ClientSpecMap
}

const guid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

/**
 * Turns the server's list of applications by page into a list of pages by application. Unknown ids count as site code.
 */
export function getPagesPlatformApplications(site: RendererModel): Record<string, Record<string, true>> {
  const entries = entriesOf(site.clientSpecMap)
  const siteCode = applicationOfType(site.clientSpecMap, 'siteextension') as ApplicationEntry | undefined
  const isKnown = (id: string): boolean => entries.some(({ appDefinitionId }) => appDefinitionId === id)
  const isSiteCode = (id: string): boolean => id === siteCode?.appDefinitionId || (guid.test(id) && !isKnown(id))

  const pages = dictionary<Record<string, true>>()
  for (const [pageId, ids] of Object.entries(site.pagesPlatformApplications)) {
    for (const id of ids as string[]) (pages[isSiteCode(id) ? 'quvCode' : id] ??= dictionary())[pageId] = true
  }
  return pages
}
