// All that the host knows when it makes the viewer, in the form of the viewer's input model.
import { isExperimentOpen } from './experiments'
import { bsiInstanceWrapper, commonConfig } from './consent'
import { formFactor, isMobileView } from './device'
import { currentUrl, navigationInfos } from './navigation'
import { mergePages } from './pageRecord'
import { initialPages } from './pages'
import { platformModel } from './platform'
import type { HostInstance } from './state'
import { viewerModel } from './viewerRecord'

/** A language that the address asks for, where the site has it; else the site's own. */
function currentLanguage({ $model, $read }: HostInstance): string {
  const info = $model.rendererModel.sitePropertiesInfo?.multilingualInfo as (typeof $model.rendererModel.sitePropertiesInfo.multilingualInfo & { languageCode?: string }) | undefined
  if (isExperimentOpen($read, 'sv_multilingualSubDomains')) return info?.languageCode ?? ''
  const wanted = $read(currentUrl).query['lang']
  const isTranslated = info?.translationLanguages?.some(({ languageCode }) => languageCode === wanted)
  return (isTranslated ? wanted : info?.originalLanguage?.languageCode) ?? ''
}

export function viewerInputOf(host: HostInstance) {
  const { $model, $read } = host
  const { rendererModel, publicModel, documentServicesModel, serviceTopology, requestModel, quvBiSession, mobileDeviceAnalyzer } = $model
  return {
    ...mergePages($read(initialPages)),
    // Each model writes its own record. What stands in it is shared.
    rendererModel: { ...rendererModel },
    publicModel, documentServicesModel, serviceTopology, requestModel, quvBiSession, mobileDeviceAnalyzer,
    viewerModel: { ...$read(viewerModel) },
    commonConfig: { ...$read(commonConfig) },
    bsiInstanceWrapper: $read(bsiInstanceWrapper) ?? null,
    currentLanguage: currentLanguage(host),
    navigationInfos: structuredClone($read(navigationInfos)),
    currentUrl: $read(currentUrl),
    isMobileView: $read(isMobileView),
    formFactor: $read(formFactor),
    platformModel: $read(platformModel),
    forceMobileView: $model.forceMobileView,
    isDS: $model.isDS,
    isQA: $model.isQA,
    feskBase: $model.feskBase,
    ssrModel: { isInSSR: false, isClientAfterSSR: $model.ssrModel.isStreaming, isFirstRenderAfterSSR: false },
  }
}
