// Applications, site code and the shared configuration hear what the visitor allows. Applications may ask for a change.
import type { Aspect, EventsManager } from '../../model-runtime'
import type { ConsentDetails, ConsentHeader, PageWindow } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'
import type { ViewerSetters } from '../../view-model/inputModel'

/** The component of an application's frame. */
interface FrameComponent {
  sendPostMessage?(message: { intent: string; eventType: string; params: unknown }): void
}
type Instance = ViewerSetters & { $runInBatch(act: () => void): void }

interface InitialData {
  windowObject: PageWindow
  /** To every registered component. */
  updatePolicy(details: ConsentDetails): void
  sendPlatformConsentUpdates(update: { policyDetails: ConsentDetails; policyHeaderObject?: ConsentHeader | undefined }): void
  updateCommonConfig(key: 'consentPolicy' | 'consentPolicyHeader', value: unknown): void
}

export const consentAspect: Aspect<Instance> = {
  name: 'ConsentAspect',
  defaultModel: { consentPolicyRegisteredComps: {} },

  functionLibrary: {
    registerToConsentPolicyUpdated(this: Instance, compId: string, component: FrameComponent) {
      this.setConsentPolicyRegisteredComp(compId, component)
    },
    unRegisterToConsentPolicyUpdated(this: Instance, compId: string) {
      this.setConsentPolicyRegisteredComp(compId, undefined)
    },
    updateConsentPolicy(components: Record<string, FrameComponent | undefined>, params: ConsentDetails) {
      for (const component of Object.values(components)) {
        component?.sendPostMessage?.({ intent: 'addEventListener', eventType: 'CONSENT_POLICY_UPDATE', params })
      }
    },
    resetPolicy: (window: PageWindow) => void window.consentPolicyManager?.resetPolicy(),
    /** Without a manager the site's own policy holds. */
    setConsentPolicy: (window: PageWindow, siteDefault: ConsentDetails, policy: ConsentCategories) =>
      new Promise<ConsentDetails>((resolve, reject) => {
        if (window.consentPolicyManager) window.consentPolicyManager.setConsentPolicy(policy, resolve, reject)
        else resolve(siteDefault)
      }),
  },

  init(instance, { eventsManager, initialData }: { eventsManager: EventsManager; initialData: InitialData }) {
    const { windowObject, updatePolicy, sendPlatformConsentUpdates, updateCommonConfig } = initialData
    eventsManager.on('consentPolicyChanged', ({ detail: policyDetails }: CustomEvent<ConsentDetails>) => {
      const policyHeaderObject = windowObject.consentPolicyManager?._getConsentPolicyHeader?.()
      instance.$runInBatch(() => {
        updatePolicy(policyDetails)
        sendPlatformConsentUpdates({ policyDetails, policyHeaderObject })
        updateCommonConfig('consentPolicy', policyDetails.policy)
        updateCommonConfig('consentPolicyHeader', policyHeaderObject)
      })
    })
  },
}
