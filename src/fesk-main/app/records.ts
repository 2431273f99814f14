// Prepares the server's records for the viewer. Parameters in the page's address can change them.
import { decoded } from '../../helpers/addresses/address'
import { overrideExperiments } from '../../helpers/visitor/experiments'
import type { QuvBiSession } from '../../page/globals'
import type { ClientSpecMap, CommonConfig, RendererModel } from '../../page/records'
import { applyGradualRolloutOverrides, getPagesPlatformApplications, removeApps } from './applications'
import { getQueryParamValue, type QueryReader } from './pageAddress'
import { checkRecords } from './recordsBorder'

/** Must run first, because everything else reads the experiments. */
export function adjustPage(window: Window, query: QueryReader): void {
  checkRecords(window)
  const { rendererModel, feskBase } = window
  window.dorvoBase = `${feskBase}/node_modules/quv-dorvo`
  // Reports add values to this record, even if the server didn't create it.
  window.quvBiSession ??= {} as QuvBiSession
  rendererModel.runningExperiments = overrideExperiments(rendererModel.runningExperiments, query, 'viewer')
  rendererModel.pagesPlatformApplications = getPagesPlatformApplications(rendererModel)
}

export interface AdjustedRecords {
  rendererModel: RendererModel
  commonConfig: CommonConfig
  /** The table of applications, including those that the address switched off. */
  initialClientSpecMap: ClientSpecMap
  disableDataBinding: boolean
  forceMobileView: boolean
}

/** Prepares the site's record, which can also come from the editor. */
export function adjustSite(window: Window, query: QueryReader, rendererModel: RendererModel): AdjustedRecords {
  const { publicModel, location } = window
  const { siteMetaData, clientSpecMap } = rendererModel
  if (query.isParameterTrue('forceResponsive')) siteMetaData.isResponsive = true
  if (siteMetaData.isResponsive) siteMetaData.adaptiveMobileOn = false

  applyGradualRolloutOverrides(clientSpecMap)
  const disabled = decoded(getQueryParamValue(location.href, 'disableApp') ?? '')
  rendererModel.clientSpecMap = removeApps(clientSpecMap, disabled)

  const brand = publicModel?.metaSiteFlags?.includes('Bramlo') ? 'bramlo' : 'quv'
  const commonConfig = publicModel ? { brand } : (window.commonConfig ?? {})
  window.commonConfig ??= commonConfig
  return {
    rendererModel,
    commonConfig,
    initialClientSpecMap: clientSpecMap,
    disableDataBinding: disabled.toLowerCase().includes('databinding'),
    forceMobileView: query.isParameterTrue('showMobileView'),
  }
}
