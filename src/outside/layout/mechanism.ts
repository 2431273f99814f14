// Finds out whether a site record's pages are laid out by rules or by grids.
import { isOpenExperiment } from '../../helpers/addresses/site'
import type { LayoutMechanism } from '../../layout/baseStyle'
import { mechanismOf } from '../../view-model/site/layoutSettings'
import type { SiteData } from '../siteData/siteData'

export const mechanismOfSite = (site: SiteData): LayoutMechanism =>
  mechanismOf(
    site['getRequestedLayoutMechanism']() ?? site['renderFlags']?.layoutMechanism,
    isOpenExperiment({ rendererModel: site['rendererModel'] }, 'sv_meshLayout') &&
      Boolean(site['browserFlags']().cssGridSupported),
    () => site['getMasterPageLayoutSettings']().mechanism ?? (site['getSiteMeshReadyFallbackFlag']() && 'mesh'),
  )
