// Passes the visitor's consent on to applications and to the shared configuration. Applications can also change it.
import { value } from '../../model-runtime'
import type { ConsentDetails, ConsentPolicyManager } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { isVidEziz } from '../../view-model/site/site'
import { type FrameComponent, type Frames, tellFrames } from '../frameNotices'

/**
 * Looked up anew at each use, so a manager that appears on the window later is still found.
 * Without a window or a manager, the result is undefined.
 */
const managerOf = (site: ViewerSite): ConsentPolicyManager | undefined =>
  (site.$read(windowObject) as Window | undefined)?.consentPolicyManager

const allowsAll = { essential: true, functional: true, analytics: true, advertising: true, dataToThirdParty: true }
/** The policy before the visitor has chosen. The hosting service's own pages don't allow advertising by default. */
const sitePolicy = value(($): ConsentDetails => {
  // The kind of page is asked first: on the hosting service's pages, even a site policy of {
  // advertising: true } gives way to advertising: false. Elsewhere the site's policy is taken
  // whole, without filling in categories it lacks, and everything is allowed only if there is
  // none.
  const policy = $(isVidEziz) ? { ...allowsAll, advertising: false } : ($(rendererModel).consentPolicy ?? allowsAll)
  return { defaultPolicy: true, policy }
})

export const consent = feature({
  state: { consentPolicyRegisteredComps: {} as Frames },
  setters: { setConsentPolicyRegisteredComp: 'consentPolicyRegisteredComps/*' },

  functions: {
    registerToConsentPolicyUpdated(compId: string, component: FrameComponent): void {
      this.setConsentPolicyRegisteredComp(compId, component)
    },
    unRegisterToConsentPolicyUpdated(compId: string): void {
      // Sets the entry to undefined, so whoever goes through the registered components must expect
      // entries without a component.
      this.setConsentPolicyRegisteredComp(compId, undefined)
    },
    updateConsentPolicy(frames: Frames, details: ConsentDetails): void {
      tellFrames(this, frames, 'CONSENT_POLICY_UPDATE', details)
    },
    resetPolicy(): void {
      managerOf(this)?.resetPolicy()
    },
    /** Without a consent manager, the site's policy stays. */
    setConsentPolicy(policy: ConsentCategories): Promise<ConsentDetails> {
      const manager = managerOf(this)
      if (!manager) return Promise.resolve(this.$read(sitePolicy))
      // The manager answers through callbacks. The promise settles with whichever it calls first,
      // and its error reaches the caller as a rejection.
      return new Promise((resolve, reject) => manager.setConsentPolicy(policy, resolve, reject))
    },
  },

  init(instance, { eventsManager }) {
    eventsManager.on('consentPolicyChanged', ({ detail }: CustomEvent<ConsentDetails>) => {
      // Read when the change is announced, so that the header belongs to the new policy. It is
      // undefined if there is no manager.
      const header = managerOf(instance)?._getConsentPolicyHeader()
      // Frames get the whole detail, with defaultPolicy, while the configuration takes the policy
      // alone. The batch keeps the policy and its header together.
      instance.$runInBatch(() => {
        instance.$call('updateConsentPolicy', instance.$model.ConsentAspect.consentPolicyRegisteredComps, detail)
        instance.updateCommonConfigProperty('consentPolicy', detail.policy)
        instance.updateCommonConfigProperty('consentPolicyHeader', header)
      })
    })
  },
})
