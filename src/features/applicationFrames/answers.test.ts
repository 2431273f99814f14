import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'

type Answered = (answer: unknown) => void
const clientSpecMap = { 7: { applicationId: 7, instance: 'of the member' } }

test.each<[string, unknown, unknown[]]>([
  ['brings the member’s applications, and older instances no longer count', { clientSpecMap }, [clientSpecMap, {}]],
  ['without a table leaves the applications as they are', { svSession: 's' }, [{}, { 7: 'of a visitor' }]],
])('an answer after a login %s', (_, answer, expected) => {
  const site = testSite({
    rendererModel: { siteInfo: {}, clientSpecMap: {} },
    viewerModel: { dynamicModelUrl: 'https://bakery.example/model', sessionInfo: {} },
    ClientSpecMapAspect: { appInstanceMap: { 7: 'of a visitor' } },
    library: { fetch: (_address: string, _options: object, _type: string, arrived: Answered) => arrived(answer) },
  })
  const done = vi.fn()
  site.$call('reloadClientSpecMap', done)
  expect([site.$model.rendererModel.clientSpecMap, site.$model.ClientSpecMapAspect.appInstanceMap]).toEqual(expected)
  expect(done).toHaveBeenCalledWith(answer)
})
