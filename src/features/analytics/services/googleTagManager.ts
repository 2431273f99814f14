// The tag manager. It loads with the first record, and reads later ones from a list on the window.
import type { ServicePage } from './page'

export const googleTagManager = ({ window, after }: ServicePage) => ({
  report(id: string, records: readonly object[]): void {
    const push = (): void => void window.dataLayer!.push(...records)
    if (window.dataLayer) return push()
    after('googleTagManager', push, {
      query: { id },
      prepare: () => void (window.dataLayer ??= []).push({ 'gtm.start': Date.now(), event: 'gtm.js' }),
    })
  },
})
