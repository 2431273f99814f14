// The page's records, as this viewer reads them: changed in place by what the address asks for, before anybody looks.
import { overrideExperiments } from '../../coreUtils/experiments'
import type { PageWindow } from '../../page/globals'
import type { ClientSpecMap, CommonConfig } from '../../page/records'
import {
  applyGradualRolloutOverrides, getPagesPlatformApplications, overrideClientSpecMapScriptsFromQuery, removeApps,
} from './applications'
import type { QueryReader } from './pageAddress'

export interface AdjustedRecords {
  commonConfig: CommonConfig
  /** The application table before the address took some away. */
  initialClientSpecMap: ClientSpecMap
  disableDataBinding: boolean
  forceMobileView: boolean
}

export function adjustRecords(window: PageWindow, query: QueryReader): AdjustedRecords {
  const { rendererModel, publicModel, serviceTopology } = window
  const { siteMetaData } = rendererModel
  window.dorvoBase = `${window.feskBase}/node_modules/quv-dorvo`
  rendererModel.runningExperiments = overrideExperiments(rendererModel.runningExperiments, query, 'viewer')
  rendererModel.pagesPlatformApplications = getPagesPlatformApplications(rendererModel)
  if (query.isParameterTrue('forceResponsive')) siteMetaData.isResponsive = true
  if (siteMetaData.isResponsive) siteMetaData.adaptiveMobileOn = false

  const applications = rendererModel.clientSpecMap
  applyGradualRolloutOverrides(applications)
  overrideClientSpecMapScriptsFromQuery(query, serviceTopology, applications)
  const disabled = query.getParameterByName('disableApp')
  rendererModel.clientSpecMap = removeApps(applications, disabled)

  const brand = publicModel?.metaSiteFlags?.includes('Bramlo') ? 'bramlo' : 'quv'
  return {
    commonConfig: { ...window.commonConfig, ...(publicModel && { brand }) },
    initialClientSpecMap: applications,
    disableDataBinding: disabled.toLowerCase().includes('databinding'),
    forceMobileView: query.isParameterTrue('showMobileView'),
  }
}
