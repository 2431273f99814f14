// The script in the page's head. It runs after the server's records, before all others.
import { attempt } from './attempt'
import { startConsent } from './consentPolicyManager'
import { keepEvents, requestDynamicModel } from './earlyScripts'
import { addMissingFunctions } from './missingFunctions'
import { startSession } from './session'

for (const script of [addMissingFunctions, keepEvents, startConsent, startSession, requestDynamicModel]) {
  attempt(() => script(window), console.error)
}
