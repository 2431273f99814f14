// Loads the code that runs the scripts of a page. Where it doesn't come, the page goes on without it, and gets it later.
import { patiently } from '../../helpers/visitor/patience'
import { type HostInstance, SITE_CODE } from '../../host-model'
import type { HostOptions } from './init'

export function createSiteCodeLibrary(options: HostOptions) {
  const { logger, window } = options
  let arrival: Promise<void> | undefined
  return {
    startSiteCode(this: HostInstance): Promise<void> {
      const failed = (error: unknown): void => {
        logger.captureError(error, { tags: { package: SITE_CODE } })
        this.setPackage(SITE_CODE, {})
      }
      // The visitor may leave the page with scripts and return before the code is there.
      return (arrival ??= patiently(window, () => import('../../features/siteWorker/host'), { failed, isMissed: true })
        .then(({ openSiteCode }) => openSiteCode(this, options))
        .then(siteCode => {
          this.setPackage(SITE_CODE, siteCode)
          this.$startEffects(siteCode.effects)
        })
        .catch(failed))
    },
  }
}
