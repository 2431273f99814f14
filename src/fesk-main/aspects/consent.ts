// Applications and the shared configuration hear what the visitor allows. Applications may ask for a change.
import type { Aspect } from '../../model-runtime'
import type { ConsentDetails, PageWindow } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSetters } from '../../view-model/input/inputModel'

/** The component of an application's frame. */
interface FrameComponent {
  /**
   * Optional, so a registered component without it is passed over when the policy changes.
   */
  sendPostMessage?(message: { intent: string; eventType: string; params: unknown }): void
}
type Instance = FeskInstance & ViewerSetters

export const consentAspect: Aspect<Instance> = {
  name: 'ConsentAspect',
  defaultModel: { consentPolicyRegisteredComps: {} },

  functionLibrary: {
    // Components are kept by id, and unregistering stores undefined under the same id.
    registerToConsentPolicyUpdated(this: Instance, compId: string, component: FrameComponent) {
      this.setConsentPolicyRegisteredComp(compId, component)
    },
    unRegisterToConsentPolicyUpdated(this: Instance, compId: string) {
      this.setConsentPolicyRegisteredComp(compId, undefined)
    },
    // Gets the components as an argument instead of reading the model. Entries may be undefined
    // after unregistering, which is why both the component and its method are checked.
    updateConsentPolicy(components: Record<string, FrameComponent | undefined>, params: ConsentDetails) {
      for (const component of Object.values(components)) {
        component?.sendPostMessage?.({ intent: 'addEventListener', eventType: 'CONSENT_POLICY_UPDATE', params })
      }
    },
    // Does nothing where the window has no manager.
    resetPolicy: (window: PageWindow) => void window.consentPolicyManager?.resetPolicy(),
    /** Without a manager the site's own policy holds. */
    setConsentPolicy: (window: PageWindow, siteDefault: ConsentDetails, policy: ConsentCategories) =>
      new Promise<ConsentDetails>((resolve, reject) => {
        // The manager gets the promise's own functions as callbacks, so the promise stays open
        // until it calls one of them. Without a manager the wanted policy is not applied, and the
        // caller gets `siteDefault` back.
        if (window.consentPolicyManager) window.consentPolicyManager.setConsentPolicy(policy, resolve, reject)
        else resolve(siteDefault)
      }),
  },

  init(instance, { eventsManager }) {
    // The policy comes from the event, but the header has to be asked of the manager at that
    // moment. If there is no window, manager or header function, undefined is stored as the
    // header.
    eventsManager.on('consentPolicyChanged', ({ detail }: CustomEvent<ConsentDetails>) => {
      const window = instance.$read(windowObject) as PageWindow | undefined
      const header = window?.consentPolicyManager?._getConsentPolicyHeader?.()
      // One batch covers the messages to the frames and both configuration values, so the policy
      // and its header change together.
      instance.$runInBatch(() => {
        instance.$call('updateConsentPolicy', instance.$model['ConsentAspect'].consentPolicyRegisteredComps, detail)
        instance.updateCommonConfigProperty('consentPolicy', detail.policy)
        instance.updateCommonConfigProperty('consentPolicyHeader', header)
      })
    })
  },
}
