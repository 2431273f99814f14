import { expect, test, vi } from 'vitest'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { testSite } from '../../view-model/testSite'
import { contextModel } from '../siteWorker/model/site'

test('a shared block brings its page, once for all that refer to it', async () => {
  const hostApi_setPagesToLoad = vi.fn()
  const block = { type: 'InternalRef', pageId: 'blocks', rootCompId: 'banner' }
  const site = testSite({
    nodes: { one: { componentType: REFERENCE, dataQuery: '#1' }, two: { componentType: REFERENCE, dataQuery: '#2' } },
    data: { document_data: { 1: block, 2: block } },
    types: [REFERENCE],
    library: { hostApi_setPagesToLoad },
  })
  await vi.waitFor(() => expect(site.templatesRefs).toEqual({ one: 'banner', two: 'banner' }))
  expect([site.dataRequirementCheckers['SharedBlocksRefsAspect'], hostApi_setPagesToLoad.mock.calls.length]).toEqual([
    false,
    1,
  ])
  const [[pageId, { errCallback }]] = hostApi_setPagesToLoad.mock.calls as [[string, { errCallback(): void }]]
  expect(pageId).toBe('blocks')
  errCallback()
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
})

test('a shared block that holds itself ends there', async () => {
  const site = testSite({
    nodes: {
      one: { componentType: REFERENCE, dataQuery: '#block' },
      banner: { metaData: { pageId: 'blocks' }, components: ['inner'] },
      inner: { componentType: REFERENCE, parent: 'banner', dataQuery: '#block' },
    },
    data: { document_data: { block: { type: 'InternalRef', rootCompId: 'banner' } } },
    types: [REFERENCE],
  })
  await vi.waitFor(() => expect(site.structure['one_r_inner']).toBeDefined())
  expect(Object.keys(site.structure).filter(id => id.startsWith('one_'))).toEqual(['one_r_banner', 'one_r_inner'])
})

test('a shared block stays on other pages once the visitor has left the one that holds it', async () => {
  const ofBlocks = { metaData: { pageId: 'blocks' } }
  const site = testSite({
    nodes: {
      one: { componentType: REFERENCE, dataQuery: '#block' },
      blocks: { type: 'Page', components: ['banner', 'rest'], ...ofBlocks },
      banner: { parent: 'blocks', components: ['title'], ...ofBlocks },
      title: { parent: 'banner', ...ofBlocks },
      rest: { parent: 'blocks', ...ofBlocks },
    },
    data: { document_data: { block: { type: 'InternalRef', pageId: 'blocks', rootCompId: 'banner' } } },
    types: [REFERENCE],
    NavigationBaseAspect: { renderedPages: ['blocks', 'home'] },
  })
  await vi.waitFor(() => expect(site.structure['one_r_title']).toBeDefined())
  expect(site.full.structure['rest']).toBeUndefined()
})

test.each([
  ['a page that still leaves also shows it', 'last', ['title']],
  // Two components with the same name would confuse the code.
  ['the frame around the page also shows it', 'masterPage', ['one_r_title']],
])('site code finds a shared block on the page that holds it: %s', async (_, pageId, found) => {
  const names = { type: 'ConnectionList', items: [{ type: 'QuvCodeConnectionItem', role: 'price' }] }
  const site = testSite({
    nodes: {
      home: { type: 'Page', components: ['banner'] },
      banner: { parent: 'home', components: ['title'] },
      title: { parent: 'banner', connectionQuery: 'names' },
      [pageId]: { type: 'Page', components: ['one'], metaData: { pageId } },
      one: { componentType: REFERENCE, parent: pageId, dataQuery: '#block', metaData: { pageId } },
    },
    data: {
      document_data: { block: { type: 'InternalRef', pageId: 'home', rootCompId: 'banner' } },
      connections_data: { names },
    },
    types: [REFERENCE],
    NavigationBaseAspect: { dyingPrimaryPageInfo: { pageId: 'last' } },
    platformModel: { currentContexts: { home$$1: 'home' }, contextsMap: { home$$1: ['masterPage', 'home'] } },
  })
  await vi.waitFor(() => expect(site.structure['one_r_title']).toBeDefined())
  const { components } = contextModel(site.$read, 'home$$1')
  expect(Object.keys(components).filter(id => components[id]!.id === 'price')).toEqual(found)
})
