// The page's head, behind the server's records: one classic script, before everything else that runs.
import { startConsent } from './consentPolicyManager'
import { bufferMessages, reportStart, requestDynamicModel, runAll } from './earlyScripts'
import type { PageWindow } from './globals'
import { startSession } from './session'
import { watchStart } from './startWatch'

runAll(window as unknown as PageWindow, [
  watchStart,
  startConsent,
  startSession,
  reportStart,
  bufferMessages,
  requestDynamicModel,
])
