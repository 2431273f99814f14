// The layout hears when fonts have arrived: texts change their size then.
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'
import { isPreview } from '../../view-model/site/site'

export const fontsAspect: Aspect<FeskInstance> = {
  name: 'FontsAspect',
  defaultModel: {},
  init: instance => void instance.$call('initFontLoadingApiRegistration', instance.$read(windowObject), instance.$read(isPreview)),
}
