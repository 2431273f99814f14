// Checks what the view model reports to the host.
import { expect, test, vi } from 'vitest'
import { testSite } from './testSite'

test('the host is told about new page files, and about changes of its own records', () => {
  const [hostApi_setPageJsonFileName, hostApi_setClientSpecMap] = [vi.fn(), vi.fn()]
  const site = testSite({
    rendererModel: { siteInfo: {}, runningExperiments: {}, clientSpecMap: {} },
    library: { hostApi_setPageJsonFileName, hostApi_setClientSpecMap },
  })
  site.setPageJsonFileName('secret', 'file_1')
  expect(hostApi_setPageJsonFileName.mock.calls).toEqual([['secret', 'file_1']])
  expect(hostApi_setClientSpecMap).not.toHaveBeenCalled()
  const clientSpecMap = { 1: { type: 'sitemembers' } } as never
  site.updateClientSpecMap(clientSpecMap)
  expect(hostApi_setClientSpecMap.mock.calls).toEqual([[clientSpecMap]])
})

test.each([
  ['a visitor', {}, 1],
  [
    'the editor, where it can start again',
    { isDS: true, platformDSCommunicationAspect: { platformContextCounter: 4 } },
    4,
  ],
])('the host is told how often site code has started for %s', (_, input, count) => {
  const hostApi_setPlatformContextCounter = vi.fn()
  testSite({ ...input, library: { hostApi_setPlatformContextCounter } })
  expect(hostApi_setPlatformContextCounter.mock.calls).toEqual([[count]])
})
