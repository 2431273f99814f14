// Builds the viewer's input model from what the host knows when it creates the viewer.
import { pick } from 'es-toolkit'
import { bsiInstanceWrapper, commonConfig } from '../consent'
import { formFactor, isMobileView } from '../device'
import { currentUrl, navigationInfos } from '../navigation'
import { mergePages } from '../pageRecord'
import { initialPages } from '../pages'
import { platformModel } from '../platform'
import type { HostInstance } from '../state'
import { currentLanguage } from './languages'
import { viewerModel } from './viewerRecord'

/** Fields that both models have, under the same names. */
const shared = [
  'publicModel',
  'documentServicesModel',
  'serviceTopology',
  'requestModel',
  'quvBiSession',
  'forceMobileView',
  'isDS',
  'isQA',
  'feskBase',
] as const

export function viewerInputOf({ $model, $read }: HostInstance) {
  return {
    ...pick($model, shared),
    ...mergePages($read(initialPages)),
    // Both models write into these records, so each gets its own copy. The values in them are shared.
    rendererModel: { ...$model.rendererModel },
    viewerModel: { ...$read(viewerModel) },
    commonConfig: { ...$read(commonConfig) },
    bsiInstanceWrapper: $read(bsiInstanceWrapper) ?? null,
    currentLanguage: $read(currentLanguage),
    navigationInfos: $read(navigationInfos),
    currentUrl: $read(currentUrl),
    isMobileView: $read(isMobileView),
    formFactor: $read(formFactor),
    platformModel: { ...$read(platformModel), isDrawn: $model.ssrModel.isStreaming },
    ssrModel: {
      isInSSR: $model.ssrModel.isOnServer,
      isClientAfterSSR: $model.ssrModel.isStreaming,
      isFirstRenderAfterSSR: $model.ssrModel.isStreaming,
    },
  }
}
