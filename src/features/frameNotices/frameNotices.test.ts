import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'

test('frames hear of changes from when they ask until they leave', () => {
  const site = testSite({ commonConfig: { brand: 'quv' }, viewerModel: { sessionInfo: { svSession: 'guest' } } })
  const heard: unknown[] = []
  const frame = {
    sendPostMessage: ({ eventType, params }: { eventType: string; params: unknown }) =>
      void heard.push([eventType, params]),
  }
  site.$call('registerToSessionChanged', 'map', frame)
  site.$call('registerToCommonConfigUpdated', 'map', frame)
  site.$call('registerToCommonConfigUpdated', 'silent', {})
  site.updateCommonConfigProperty('bsi', 'ann|2')
  site.updateSessionInfoProperty('svSession', 'member')
  expect(heard).toEqual([
    ['COMMON_CONFIG_UPDATE', { brand: 'quv' }],
    ['COMMON_CONFIG_UPDATE', { brand: 'quv' }],
    ['COMMON_CONFIG_UPDATE', { brand: 'quv', bsi: 'ann|2' }],
    ['SESSION_CHANGED', { userSession: 'member' }],
  ])
  site.$call('unRegisterToSessionChanged', 'map')
  site.$call('unRegisterToCommonConfigUpdated', 'map')
  heard.length = 0
  site.updateSessionInfoProperty('svSession', 'guest')
  site.updateCommonConfigProperty('bsi', null)
  expect(heard).toEqual([])
})
