// Google Analytics. It loads with the first report. Sites with older addresses use an older library.
import { once } from 'es-toolkit'
import { type ServicePage, type ServiceWindow, setSwitch } from './page'

interface Account {
  id: string
  anonymizesVisitors: boolean
}

export const googleAnalytics = ({ window, hasPlainPaths, after }: ServicePage) => {
  const prepare = once(({ id, anonymizesVisitors }: Account): void => {
    // If the owner's embedded code has already loaded it, that one is used. Tag managers load it without a usual account,
    // which then is the connected one. Where there is a usual account, the library ignores another.
    const ga: NonNullable<ServiceWindow['ga']> = window.ga ?? ((...command) => void ga.q!.push(command))
    window.ga = ga
    ga.l = Date.now()
    ga.q ??= []
    ga('create', id, 'auto')
    if (anonymizesVisitors) ga('set', 'anonymizeIp', true)
  })
  function report(account: Account, ...command: unknown[]): void {
    const send = (): void => window.ga!(...command)
    if (!window.ga) return after('googleAnalytics', send, { prepare: () => prepare(account) })
    prepare(account)
    send()
  }
  function reportOlderPage({ id }: Account, page: string): void {
    const push = (): void =>
      void (window._gaq ??= []).push(['_setAccount', id], ['_setAllowAnchor', true], ['_trackPageview', page])
    if (window._gaq) push()
    else after('olderGoogleAnalytics', push)
  }
  return {
    report,
    reportPage: (account: Account, page: string): void =>
      hasPlainPaths ? report(account, 'send', 'pageview', { page }) : reportOlderPage(account, page),
    setAllowed: (id: string, isAllowed: boolean): void => setSwitch(window, `ga-disable-${id}`, !isAllowed),
  }
}
