// The tag manager. It loads with the first record, and reads all records from a list on the window, also earlier ones.
import { once } from 'es-toolkit'
import type { ServicePage } from './page'

export const googleTagManager = ({ window, after }: ServicePage) => {
  const start = once((id: string): void => {
    // The list alone doesn't mean that anybody has loaded it: the owner's consent banner and other tags have it, too.
    if (window.document.querySelector(`script[src*=${JSON.stringify(`id=${id}`)}]`)) return
    window.dataLayer!.push({ 'gtm.start': Date.now(), event: 'gtm.js' })
    after('googleTagManager', () => {}, { query: { id } })
  })
  return {
    report(id: string, records: readonly object[]): void {
      window.dataLayer ??= []
      start(id)
      window.dataLayer.push(...records)
    },
  }
}
