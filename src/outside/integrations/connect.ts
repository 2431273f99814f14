// Connects the error reports of external packages to the error service of the page.
import { once } from 'es-toolkit'
import type { ErrorClient } from '../../features/reports/logger/errorService'
import { parseUrl } from '../../helpers/addresses/address'
import { suvaroLogger } from '../logging/suvaroLogger'
import { ravenUtils } from './ravenUtils'

/** Runs only once, because a second connection would send every report twice. */
export const connectReports = once((window: Window): void => {
  const { rendererModel, publicModel, feskVersion, location } = window
  const client = window.SentrySDK as ErrorClient | undefined
  if (!client) return
  ravenUtils.initSentryUtils({
    rendererModel,
    publicModel,
    baseVersion: feskVersion,
    currentUrl: parseUrl(location.href),
    siteHeader: { userId: rendererModel.userId },
    SentrySDK: client,
  })
  suvaroLogger.init({
    Raven: {
      captureBreadcrumb: ({ additionalData, ...breadcrumb }) =>
        client.addBreadcrumb({ ...breadcrumb, data: { ...(additionalData as object | undefined) } }),
      captureException: ravenUtils.captureError,
    },
  })
})
