// Loads the code that runs the scripts of a page. Where it doesn't come, the page goes on without it, and gets it later.
import { patiently } from '../../helpers/visitor/patience'
import { type HostInstance, SITE_CODE } from '../../host-model'
import type { HostOptions } from './init'

export function createSiteCodeLibrary({ logger, window, fetch }: HostOptions) {
  let isAsked = false
  return {
    async startSiteCode(this: HostInstance): Promise<void> {
      // The visitor may leave the page with scripts and return before the code is there.
      if (isAsked) return
      isAsked = true
      const failed = (error: unknown): void => {
        logger.captureError(error, { tags: { package: SITE_CODE } })
        this.setPackage(SITE_CODE, {})
      }
      const { openSiteCode } = await patiently(window, () => import('../../features/siteWorker/host'), { failed })
      try {
        const siteCode = await openSiteCode(this, { window, fetch, logger })
        this.setPackage(SITE_CODE, siteCode)
        this.$startEffects(siteCode.effects ?? [])
      } catch (error) {
        failed(error)
      }
    },
  }
}
