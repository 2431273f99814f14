// The query parameters of the site-assets service, which prepares page documents, style sheets and parts of other
// sites.
import type { PublicModel, RendererModel, ServiceTopology } from '../../page/records'

interface Site {
  rendererModel: RendererModel
  publicModel: PublicModel | undefined
  isHttps: boolean
  isOpen(experiment: string): boolean
}

/** Experiments that make the service change old documents. */
const documentExperiments = [
  'sv_contactFormTemplatesMigration',
  'sv_contactFormFinalMigration',
  'sv_contactFormFinalMigrationEditor',
  'sv_fixedMobileHeader',
  'sv_migrateTpaToSemiNative',
  'bv_migrateAbsoluteLayoutToDataMaps',
  'bv_migrateResponsiveToVariantsModels',
  'sv_tpaAddPublicAPI',
  'bv_scrollEffectsFixer',
  'sv_add_item_height_matrix_gallery',
  'bv_remove_add_chat_viewer_fixer',
]
export const FIXER_VERSION = '1.1000.0'

export const hasQuickActionsMenu = ({ siteMetaData }: RendererModel): boolean =>
  Boolean(siteMetaData?.quickActions?.configuration?.quickActionsMenuEnabled)

export const siteAssetsQuery = ({ rendererModel, publicModel, isHttps, isOpen }: Site) => ({
  ck: publicModel?.siteAssets?.cacheVersions?.dataFixer,
  experiments: [...documentExperiments.filter(isOpen), 'sv_usedFontsDataFixer'].join(','),
  isHttps,
  isUrlMigrated: rendererModel.urlFormatModel?.format === 'slash',
  metaSiteId: rendererModel.metaSiteId,
  quickActionsMenuEnabled: hasQuickActionsMenu(rendererModel),
  siteId: rendererModel.siteInfo.siteId,
  v: rendererModel.pageList.topology[0]?.parts.split('?v=').at(-1),
})

export const dataFixerVersion = (
  { scriptsVersionsMap }: ServiceTopology,
  isOpen: Site['isOpen'],
): string | undefined =>
  isOpen('bv_dataFixersFromSiteAssetsVersions') ? scriptsVersionsMap['dorvo-data-fixer'] : FIXER_VERSION
