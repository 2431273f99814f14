// Merges two versions of one data item: the page's own, and the one that a template's copy holds.
import { isRecord, parseJson } from '../../helpers/records'
import type { DataMapName } from '../../model-runtime'
import type { DataItem } from '../../page/records'

/** The page's own item wins, except where both hold a list of connections: then the lists are joined. */
export function mergeDataItem(
  map: DataMapName,
  own: DataItem | undefined,
  copied: DataItem | undefined,
): DataItem | undefined {
  if (!own || !copied) return own ?? copied
  if (map === 'connections_data') return { ...copied, items: [...(copied['items'] ?? []), ...(own['items'] ?? [])] }
  return map === 'document_data' && copied.type === 'AppController' ? withControllerSettings(own, copied) : own
}

/**
 * These settings describe the format of the others, so they always come from the template, with the application's
 * version.
 */
const fixedSettings = ['version', 'structureVersion', 'type']

/** A controller's settings are a JSON text. Settings that the page changed win, the others come from the template. */
function withControllerSettings(own: DataItem, copied: DataItem): DataItem {
  const changed = Object.entries(parseRecord(own['settings'])).filter(([name]) => !fixedSettings.includes(name))
  return {
    ...copied,
    ...own,
    settings: JSON.stringify({ ...parseRecord(copied['settings']), ...Object.fromEntries(changed) }),
  }
}

function parseRecord(text: unknown): Record<string, unknown> {
  const parsed = parseJson(text)
  return isRecord(parsed) ? parsed : {}
}
