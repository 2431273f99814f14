// Lets automated tests find components by name.
import type { FeskInstance } from '../../view-model'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'

export const testInterface = feature({
  init(site, { logger }) {
    const window = site.$read(windowObject)
    if (!window || !site.$model.isQA) return
    // The flag is set before the import starts, so it doesn't wait for the test functions.
    if (site.$model.currentUrl.query['hideComponents']?.includes('QuvAds')) site.setRenderFlag('isQuvAdsAllowed', false)
    // The module is loaded on demand, so visitors outside QA never fetch it. A failed load goes to
    // the logger.
    import('./testInterface')
      .then(({ openTestInterface }) => openTestInterface(site as FeskInstance, window))
      .catch(error => logger.captureError(error))
  },
})
