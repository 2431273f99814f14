// Checks what the page's address can change, batching, and packages with components.
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { siteMemberOf } from '../../features/siteWorker/siteMember'
import { updateQueryStringParameter as update } from '../../helpers/addresses/address'
import type { ModelBase } from '../../model-runtime'
import type { ClientSpecMap, RendererModel, ServiceTopology } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { applyGradualRolloutOverrides, getPagesPlatformApplications, removeApps } from './applications'
import { createBatching } from './batching'
import { overrideClientSpecMapScriptsFromQuery } from './developerScripts'
import { createQueryReader, flagsOf, getQueryParamValue, isForDevelopers } from './pageAddress'
import { openViewer } from './viewer'

const guid = '5b1e6f0a-7c3d-4a92-8e41-0d9f2c6b8a17'
const applications = (): ClientSpecMap =>
  ({
    1: {
      type: 'public',
      appDefinitionId: 'shop',
      instance: `sign.${btoa('{"uid":"ann"}')}`,
      appFields: {
        platform: { viewerScriptUrl: 'old', baseUrls: { api: 'old' } },
        gradualRolloutOverrides: { 'appFields.platform.viewerScriptUrl': 'newer', appFields: { flag: 1 } },
      },
      widgets: { w1: { componentFields: { componentUrl: 'old' } } },
    },
    2: { type: 'siteextension', appDefinitionId: 'code', instance: 'broken' },
  }) as unknown as ClientSpecMap

const override = (query: string): ClientSpecMap => {
  const table = applications()
  const topology = { staticServerUrl: 'https://static.example/' } as ServiceTopology
  overrideClientSpecMapScriptsFromQuery(createQueryReader(new URL(`https://a.example/?${query}`)), topology, table)
  return table
}

test.each([
  [
    'can name a script of the hosting service',
    'widgetsUrlOverride=w1=https://static.example/w.js',
    'https://static.example/w.js',
  ],
  [
    'can name a script on the local machine',
    'widgetsUrlOverride=w1=http://localhost:3000/w.js',
    'http://localhost:3000/w.js',
  ],
  [
    "can't name a host that only begins like the hosting service",
    'widgetsUrlOverride=w1=https://static.example.evil/w.js',
    'old',
  ],
  ["can't name another host", 'widgetsUrlOverride=w1=https://evil.example/https://static.example/w.js', 'old'],
])('the page address %s', (_, query, expected) => {
  expect(override(query)).toMatchObject({ 1: { widgets: { w1: { componentFields: { componentUrl: expected } } } } })
  takeConsole()
})

test('the page address can replace base addresses, but only by trusted ones', () => {
  const value = encodeURIComponent(
    'code=nonsense,shop={"api":"https://static.example/api","other":"https://evil.example"}',
  )
  expect(override(`overridePlatformBaseUrls=${value}`)).toMatchObject({
    1: { appFields: { platform: { baseUrls: { api: 'https://static.example/api' } } } },
  })
})

test('an application can replace its own values for a gradual rollout', () => {
  const table = applications()
  applyGradualRolloutOverrides(table)
  expect(table[1]).toMatchObject({
    appFields: { flag: 1, platform: { viewerScriptUrl: 'newer', baseUrls: { api: 'old' } } },
  })
})

test('applications can be switched off by id, and site code by its name', () => {
  const table = applications()
  expect([removeApps(table, 'quvCode'), removeApps(table, 'SHOP'), removeApps(table, '')].map(Object.keys)).toEqual([
    ['1'],
    ['2'],
    ['1', '2'],
  ])
  expect(siteMemberOf(table)).toMatchObject({ uid: null, permissions: null })
  expect(siteMemberOf(removeApps(table, 'quvcode'))).toMatchObject({ uid: 'ann' })
})

test('in the list of pages by application, unknown ids count as site code', () => {
  const pagesPlatformApplications = { home: ['shop', guid], masterPage: ['code'] }
  expect(
    getPagesPlatformApplications({
      clientSpecMap: applications(),
      pagesPlatformApplications,
    } as unknown as RendererModel),
  ).toEqual({ shop: { home: true }, quvCode: { home: true, masterPage: true } })
})

test('an application called "__proto__" is treated like any other', () => {
  const clientSpecMap = {
    1: {
      appDefinitionId: '__proto__',
      appFields: {
        gradualRolloutOverrides: JSON.parse(
          '{"__proto__.a":"x","constructor.prototype.a":"x","__proto__":{"a":"x"},"appFields":{"__proto__":{"a":"x"}}}',
        ),
      },
    },
  } as unknown as ClientSpecMap
  applyGradualRolloutOverrides(clientSpecMap)
  const site = { clientSpecMap, pagesPlatformApplications: { home: ['__proto__'] } } as unknown as RendererModel
  const pages = getPagesPlatformApplications(site)
  expect(Object.entries(pages)).toEqual([['__proto__', { home: true }]])
  expect([{}, () => {}].flatMap(any => ['home', 'a'].filter(name => name in any))).toEqual([])
})

test.each([
  ['debug=a', { isDebug: true }],
  ['ssrDebug=1&isqa=false', { isDebug: false, isQA: false }],
  ['FeskSource=http://localhost:80/&isqa=1&ds=true', { isDebug: true, isQA: true, isDS: true }],
  ['FeskSource=http://localhost.evil/', { isDebug: false }],
])('the query "%s" sets its flags', (query, flags) =>
  expect(flagsOf(createQueryReader(new URL(`https://a.example/?${query}`)))).toMatchObject(flags),
)
test('on each page, embedded code reads the query of that page', () => {
  const page = new URL('https://a.example/pots?size=L')
  const { getParameterByName } = createQueryReader(page)
  page.href = 'https://a.example/cups?size=S+M'
  expect([getParameterByName('size'), getParameterByName('lang')]).toEqual(['S M', ''])
})

test.each([
  ['widgetsUrlOverride=w1=x', true],
  ['a=1&ssrIndicator=true', true],
  ['utm_source=letter&q=ssr,debug', false],
])('the query "%s" loads the code for developers: %s', (query, expected) =>
  expect(isForDevelopers({ search: `?${query}` } as Location)).toBe(expected),
)

test('a query parameter is replaced in its place', () => {
  expect(update('/a?x=1&lang=fr#top', 'lang', 'de')).toBe('/a?x=1&lang=de#top')
  expect(update('/a?lang=fr#top', 'lang')).toBe('/a#top')
  expect(update('/a', 'lang', 'a b')).toBe('/a?lang=a%20b')
  expect(getQueryParamValue('/a?Lang=en', 'lang')).toBe('en')
})

test('changes of the viewer during a host batch are applied once, right after it', () => {
  const steps: string[] = []
  let run = () => {}
  const batching = createBatching(task => void (run = task))
  const viewer = { $endBatch: () => steps.push('viewer') } as unknown as ModelBase<unknown>
  const endHost = vi.fn(() => {
    batching.viewer.call(viewer)
    batching.viewer.call(viewer)
    steps.push('host')
    throw new Error('a bad pass')
  })
  batching.host.call({ $endBatch: endHost } as unknown as ModelBase<unknown>)
  expect(run).toThrow('a bad pass')
  batching.viewer.call(viewer)
  expect(steps).toEqual(['host', 'viewer', 'viewer'])
})

test('components of a package get their classes, and each unknown component is reported once', async () => {
  const updateCompClass = vi.fn()
  const viewer = { $model: { compClasses: {} }, $runInBatch: (act: () => void) => act(), updateCompClass }
  const gallery = { default: { componentType: 'test.Gallery', dorvoComponent: { displayName: 'Gallery' } } }
  // What a package has for others isn't for the viewer.
  const common = { components: { picture: {} }, extensions: { picture: 'none' } }
  const { hasComponent, loadRegisteredCompClasses } = openViewer(console as never)
  expect([hasComponent('mobile.core.components.Page'), hasComponent('test.Gallery')]).toEqual([true, false])
  const packages = { common, gallery, otherProps: {}, empty: {}, nameless: 'nameless' }
  for (const types of [['test.Gallery', 'test.Lost'], ['test.Lost']]) {
    loadRegisteredCompClasses(viewer as unknown as FeskInstance, packages, types, true)
  }
  expect(takeConsole()).toEqual(['Component not implemented: test.Lost'])
  const isGiven = () =>
    expect(updateCompClass).toHaveBeenCalledWith('test.Gallery', expect.objectContaining({ displayName: 'Gallery' }))
  isGiven()
  // Where nobody waits, classes come in tasks of their own.
  updateCompClass.mockClear()
  loadRegisteredCompClasses(viewer as unknown as FeskInstance, packages, [], false)
  expect(updateCompClass).not.toHaveBeenCalled()
  await vi.waitFor(isGiven)
})
