// Functions that the host model calls by name: for the visitor's consent and for the browser session.
import type { ConsentDetails, ConsentHeader, ConsentPolicyManager } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'
import { type BsiInstanceWrapper, type BsiOptions, createBsiManager, type Policy } from './browserSession'

export const createAnalyticsLibrary = (window: Window | undefined) => ({
  /** Reads the visitor's consent now and after each change. Calls `ready` last, even if reading fails. */
  initConsent(
    baseUrl: string,
    consentPolicy: ConsentCategories | undefined,
    onReady: () => void,
    setDetails: (details: ConsentDetails) => void,
    setHeader: (header: ConsentHeader) => void,
  ): void {
    const follow = (manager: ConsentPolicyManager, document: Document) => {
      const report = (details: ConsentDetails) => {
        setDetails(details)
        setHeader(manager._getConsentPolicyHeader())
      }
      manager.init({ baseUrl, consentPolicy })
      report(manager.getCurrentConsentPolicy())
      document.addEventListener('consentPolicyChanged', event => report((event as CustomEvent<ConsentDetails>).detail))
    }
    try {
      if (window?.consentPolicyManager) follow(window.consentPolicyManager, window.document)
    } finally {
      onReady()
    }
  },

  /** `getCommonConfig` must return the current settings each time, so that a withdrawn consent counts at once. */
  createMasterBsiManager: (
    initialPolicy: Policy | undefined,
    getCommonConfig: BsiOptions['getCommonConfig'],
    setCommonConfigValue: BsiOptions['setCommonConfigValue'],
  ): BsiInstanceWrapper | null =>
    window ? createBsiManager(window, { initialPolicy, getCommonConfig, setCommonConfigValue }) : null,
})
