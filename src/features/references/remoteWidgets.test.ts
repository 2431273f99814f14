import { expect, test, vi } from 'vitest'
import { addPageStructureAndData } from '../../host-model/viewer'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { testSite } from '../../view-model/testSite'
import { REMOTE_REF_DEAD_COMP } from './types'

const item = { type: 'WidgetRef', appDefinitionId: 'studio', widgetId: 'clock', variationId: 'gone' }
const clock = { componentFields: { appStudioFields: { id: 'clock', variations: { small: {}, big: {} } } } }
const siteAssets = '{https://assets.example/pages?siteId=s&metaSiteId=m}'

/** A site whose service answers only when the test says so. */
function open(items: Record<string, object>) {
  const asked: { variation: string | null; answer(root?: string): void; fail(): void }[] = []
  const captureError = vi.fn()
  const fetch = (address: string, _: unknown, __: unknown, resolve: (json: object) => void, fail: () => void) => {
    const query = new URL(address).searchParams
    expect([query.get('metaSiteId'), query.get('siteId'), query.get('siteRevision')]).toEqual(['m', 's', '3'])
    const variation = query.get('variationId')
    const answer = (id = variation!): void => {
      const components = [{ id: `${id}-face`, componentType: 'Box' }]
      resolve({ structure: { id, componentType: 'Box', components }, data: {} })
    }
    asked.push({ variation, answer, fail })
  }
  const site = testSite({
    nodes: Object.fromEntries(
      Object.keys(items).map(id => [id, { componentType: REFERENCE, dataQuery: `#${id}`, parent: 'home' }]),
    ),
    data: { document_data: items as never },
    types: [REFERENCE, REMOTE_REF_DEAD_COMP],
    rendererModel: {
      siteInfo: {},
      pageList: { pages: [], topology: [] },
      clientSpecMap: {
        3: { appDefinitionId: 'studio', widgets: { clock }, appFields: { platform: { baseUrls: { siteAssets } } } },
      },
    },
    currentUrl: { full: 'https://bakery.example/', host: 'bakery.example', query: {} },
    serviceTopology: { siteAssetsServerUrl: 'https://assets.example/pages', scriptsLocationMap: {} },
    library: {
      fetch,
      captureError,
      addPageStructureAndData,
      interactionStarted() {},
      interactionEnded() {},
      requireFn: (_: string, done: () => void) => done(),
    },
  })
  const isReady = () => site.dataRequirementsState
  return { site, asked, captureError, isReady }
}

test('widgets of one kind come with one request, and the page waits for it', async () => {
  const { site, asked, isReady } = open({ one: item, two: item })
  // Its variation was deleted, so the first one stands in.
  await vi.waitFor(() => expect(asked.map(({ variation }) => variation)).toEqual(['small']))
  expect(isReady()).toBe(false)
  asked[0]!.answer()
  await vi.waitFor(() => expect(isReady()).toBe(true))
  expect(Object.keys(site.structure)).toEqual(expect.arrayContaining(['one_r_small-face', 'two_r_small-face']))

  site.updateDataItemField('one', 'variationId', 'big')
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  asked[1]!.answer()
  await vi.waitFor(() => expect(Object.keys(site.structure)).toContain('one_r_big-face'))
  expect(Object.keys(site.structure)).toContain('two_r_small-face')
})

test('a widget that does not come says so, and has another chance on the next page', async () => {
  const { site, asked, captureError, isReady } = open({ one: item })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  asked[0]!.fail()
  await vi.waitFor(() => expect(isReady()).toBe(true))
  expect([site.templatesRefs, captureError.mock.calls[0]![1]]).toEqual([
    { one: REMOTE_REF_DEAD_COMP },
    { tags: { description: 'Failed to fetch remoteRef data' } },
  ])
  site.setRootNavigationInfos({ primaryPage: { pageId: 'shop' } })
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  asked[1]!.answer()
  await vi.waitFor(() => expect(site.templatesRefs).toEqual({ one: 'small' }))
})

test('a widget whose application is gone asks nobody', async () => {
  const { site, asked, captureError, isReady } = open({ one: { ...item, appDefinitionId: 'gone' } })
  await vi.waitFor(() => expect(isReady()).toBe(true))
  await vi.waitFor(() => expect(site.templatesRefs).toEqual({ one: REMOTE_REF_DEAD_COMP }))
  expect([asked.length, captureError.mock.calls.length]).toEqual([0, 1])
})
