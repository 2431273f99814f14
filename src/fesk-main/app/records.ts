// The page's records, as this viewer reads them: changed in place by what the address asks for, before anybody looks.
import { decoded } from '../../helpers/addresses/address'
import { overrideExperiments } from '../../helpers/visitor/experiments'
import type { PageWindow, QuvBiSession } from '../../page/globals'
import type { ClientSpecMap, CommonConfig, RendererModel } from '../../page/records'
import {
  applyGradualRolloutOverrides, getPagesPlatformApplications, removeApps,
} from './applications'
import { getQueryParamValue, type QueryReader } from './pageAddress'
import { checkRecords } from './recordsBorder'

/** First of all, so that everybody sees the same experiments. */
export function adjustPage(window: PageWindow, query: QueryReader): void {
  checkRecords(window)
  const { rendererModel, feskBase } = window
  window.dorvoBase = `${feskBase}/node_modules/quv-dorvo`
  // Reports write into it, whether or not the server began one.
  window.quvBiSession ??= {} as QuvBiSession
  rendererModel.runningExperiments = overrideExperiments(rendererModel.runningExperiments, query, 'viewer')
  rendererModel.pagesPlatformApplications = getPagesPlatformApplications(rendererModel)
}

export interface AdjustedRecords {
  rendererModel: RendererModel
  commonConfig: CommonConfig
  /** The application table before the address took some away. */
  initialClientSpecMap: ClientSpecMap
  disableDataBinding: boolean
  forceMobileView: boolean
}

/** The editor may bring a site record of its own. */
export function adjustSite(window: PageWindow, query: QueryReader, rendererModel: RendererModel): AdjustedRecords {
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
