// On how many days the visitor has come to the site.
import { isRecord } from '../../helpers/records'
import { type StorageBridge, storageErrors } from './storage'

const options = { namespace: 'quv' } as const

export function createVisitCount(
  storage: Pick<StorageBridge, 'getItem' | 'setItem'>,
  instanceId: string,
  breadcrumb: (category: string, message: string) => void = () => {},
) {
  const key = `quv-visitor-data-key-${instanceId}`
  /** `undefined` if nobody knows. Only a visitor without a record has come for the first time. */
  async function read(): Promise<{ visitCount: number; lastUpdate?: unknown } | undefined> {
    try {
      const found = await storage.getItem(key, options)
      return isRecord(found) && typeof found['visitCount'] === 'number'
        ? { visitCount: found['visitCount'], lastUpdate: found['lastUpdate'] }
        : { visitCount: 0 }
    } catch (error) {
      return error === storageErrors.NOT_FOUND ? { visitCount: 0 } : undefined
    }
  }
  return {
    async getVisitCount(): Promise<number> {
      breadcrumb('visitCount', 'getVisitCount')
      return (await read())?.visitCount ?? 0
    },
    /** Counts once a day, by the clock of UTC. It never fails. */
    async incVisitCount(): Promise<void> {
      breadcrumb('visitCount', 'incVisitCount')
      const today = new Date().toISOString().slice(0, 10)
      const known = await read()
      if (!known || known.lastUpdate === today) return
      const next = { visitCount: known.visitCount + 1, lastUpdate: today }
      await storage.setItem(key, next, options).catch(() => {})
    },
  }
}
