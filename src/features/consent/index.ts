// Applications and the shared configuration hear what the visitor allows. Applications may ask for a change.
import { consentHeader } from '../../helpers/visitor/consent'
import type { ConsentDetails, PageWindow } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { tellFrames, type FrameComponent, type Frames } from '../frameNotices'

export const consent = feature({
  state: { consentPolicyRegisteredComps: {} as Frames },
  setters: { setConsentPolicyRegisteredComp: 'consentPolicyRegisteredComps/*' },

  functions: {
    registerToConsentPolicyUpdated(compId: string, component: FrameComponent): void {
      this.setConsentPolicyRegisteredComp(compId, component)
    },
    unRegisterToConsentPolicyUpdated(compId: string): void {
      this.setConsentPolicyRegisteredComp(compId, undefined)
    },
    updateConsentPolicy: (frames: Frames, details: ConsentDetails): void => tellFrames(frames, 'CONSENT_POLICY_UPDATE', details),
    resetPolicy: (window: PageWindow) => void window.consentPolicyManager?.resetPolicy(),
    /** Without a manager the site's own policy holds. */
    setConsentPolicy: (window: PageWindow, siteDefault: ConsentDetails, policy: ConsentCategories): Promise<ConsentDetails> =>
      new Promise<ConsentDetails>((resolve, reject) => {
        if (window.consentPolicyManager) window.consentPolicyManager.setConsentPolicy(policy, resolve, reject)
        else resolve(siteDefault)
      }),
  },

  init(instance, { eventsManager }) {
    eventsManager.on('consentPolicyChanged', ({ detail }: CustomEvent<ConsentDetails>) => {
      const window = instance.$read(windowObject) as PageWindow | undefined
      const header = window?.consentPolicyManager?._getConsentPolicyHeader?.() ?? consentHeader(detail.policy)
      instance.$runInBatch(() => {
        instance.$call('updateConsentPolicy', instance.$model.ConsentAspect.consentPolicyRegisteredComps, detail)
        instance.updateCommonConfigProperty('consentPolicy', detail.policy)
        instance.updateCommonConfigProperty('consentPolicyHeader', header)
      })
    })
  },
})
