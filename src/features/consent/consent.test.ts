import { expect, test } from 'vitest'
import { createEventsManager } from '../../model-runtime'
import type { PageWindow } from '../../page/globals'
import { consent } from './index'

const functions = consent.functions as Record<string, (...args: any[]) => unknown>

test('a changed policy reaches frames and the shared configuration', () => {
  const told: unknown[] = []
  const tell = (name: string) => (...values: unknown[]) => void told.push([name, ...values])
  const components = { frame: { sendPostMessage: tell('frame') }, silent: {}, gone: undefined }
  const eventsManager = createEventsManager(error => { throw error })
  const instance = {
    $model: { ConsentAspect: { consentPolicyRegisteredComps: components } },
    $read: () => ({ consentPolicyManager: { _getConsentPolicyHeader: () => 'header' } }),
    $runInBatch: (act: () => void) => act(),
    $call: (name: string, ...values: unknown[]) => functions[name]!(...values),
    updateCommonConfigProperty: tell('config'),
  }
  consent.init!(instance as never, { eventsManager } as never)

  const details = { defaultPolicy: false, policy: { analytics: false } }
  eventsManager.emit('consentPolicyChanged', { detail: details })
  expect(told).toEqual([
    ['frame', { intent: 'addEventListener', eventType: 'CONSENT_POLICY_UPDATE', params: details }],
    ['config', 'consentPolicy', details.policy],
    ['config', 'consentPolicyHeader', 'header'],
  ])
})

test('an application that asks on a page without a manager hears the site\'s own policy', async () => {
  const site = { defaultPolicy: true, policy: {} }
  expect(await functions['setConsentPolicy']!({} as PageWindow, site, {})).toBe(site)
})
