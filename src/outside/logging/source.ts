// Collects what reports need to know, from a site record and from the page.
import type { Query } from '../../features/reports/gate'
import { parseCookieString } from '../../helpers/visitor/cookies'
import type { SiteData } from '../siteData'

interface SiteSource {
  window: Window
  query: Query
  isMobileView: boolean
  sender: Record<string, unknown>
}

/** The data for reports. The session comes from the site record, while the browser's data comes from the page. */
export function sourceOf(site: SiteData): SiteSource {
  const { document, location, parent, clientSideRender, consentPolicyManager, commonConfig, performance } = window
  const own = {
    quvBiSession: site['quvBiSession'],
    rendererModel: site['rendererModel'],
    serviceTopology: site['serviceTopology'],
    dorvoBase: site['dorvoBase'],
  }
  const query = queryOf(site)
  // The editor's automated tests read the list of reports.
  if (query['isqa'] === 'true' && query['isEdited'] === 'true') window._biCalls ??= []
  return {
    window: {
      document,
      location,
      parent,
      clientSideRender,
      consentPolicyManager,
      performance,
      ...own,
      _biCalls: window._biCalls,
    } as unknown as Window,
    query,
    isMobileView: site['isMobileView'](),
    sender: { viewerName: 'dorvo', bsi: browserSession(), _brandId: commonConfig?.brand ?? 'quv' },
  }
}

/** The query of the page's address. When the site is being debugged, we change it so that every report is sent. */
function queryOf(site: SiteData): Query {
  const { query = {} } = site['currentUrl'] as { query?: Query }
  const tellsAll = site['forceBI'] || (site['isDebugMode']() && query['sampleratio'] !== 'force')
  return tellsAll ? { ...query, sampleratio: 'none' } : query
}

/** The id of the browser session. We call `getBsi` first, because that call keeps the session alive. */
function browserSession(): string | undefined {
  const { bsiManager } = window as { bsiManager?: { getBsi?(): unknown } }
  bsiManager?.getBsi?.()
  return parseCookieString(document.cookie)['bSession']
}
