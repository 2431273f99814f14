/*
 * Checks both directions of consent: a policy change that goes out to frames and configuration,
 * and an application's request on a page without a consent manager. The first test runs the
 * feature's init on a handmade instance and records the calls in one list, so their order counts,
 * too. The second uses a test site and varies the kind of page and the site's policy.
 */
import { expect, test } from 'vitest'
import { createEventsManager } from '../../model-runtime'
import { testSite } from '../../view-model/testSite'
import { consent } from './index'

const functions = consent.functions as Record<string, (...args: any[]) => unknown>

test('a changed policy reaches frames and the shared configuration', () => {
  const told: unknown[] = []
  const tell =
    (name: string) =>
    (...values: unknown[]) =>
      void told.push([name, ...values])
  // One component can be told, one has no way to receive messages, and one is undefined, as after
  // unregistering. Only the first may appear in the record.
  const components = { frame: { sendPostMessage: tell('frame') }, silent: {}, gone: undefined }
  const eventsManager = createEventsManager(error => {
    throw error
  })
  const instance = {
    $model: { ConsentAspect: { consentPolicyRegisteredComps: components } },
    $read: () => ({ consentPolicyManager: { _getConsentPolicyHeader: () => 'header' } }),
    // The batch runs at once, so the record is complete when emit returns.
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

test.each([
  ["the site's own policy", 'UGC', { advertising: true }, { advertising: true }],
  [
    'no advertising on pages of the hosting service',
    'VidEziz',
    { advertising: true },
    { advertising: false, essential: true },
  ],
  ['that all is allowed where nobody decided', 'UGC', undefined, { advertising: true, essential: true }],
])(
  'an application that asks on a page without a manager hears %s',
  async (_, documentType, consentPolicy, expected) => {
    const site = testSite({ rendererModel: { siteInfo: { documentType }, consentPolicy } })
    // The empty policy asked for has no effect without a manager. The match is partial, so each
    // row names just the categories that decide its case.
    expect(await site.$call('setConsentPolicy', {})).toMatchObject({ defaultPolicy: true, policy: expected })
  },
)
