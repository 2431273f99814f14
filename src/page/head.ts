// The page's head, behind the server's records: one classic script, before everything else that runs.
import { attempt } from './attempt'
import { startConsent } from './consentPolicyManager'
import { keepEvents, reportStart, requestDynamicModel } from './earlyScripts'
import type { PageWindow } from './globals'
import { startSession } from './session'

for (const script of [keepEvents, startConsent, startSession, reportStart, requestDynamicModel]) {
  attempt(() => script(window as unknown as PageWindow), console.error)
}
