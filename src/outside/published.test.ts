// @vitest-environment jsdom
// Checks that packages from outside find what they ask for. `dev-host/components/asked` says what that is.
import { expect, test, vi } from 'vitest'
import { calls, values } from '../../dev-host/components/asked/cases'
import { given, methods } from '../../dev-host/components/asked/given'
import { names } from '../../dev-host/components/asked/names'
import { takeConsole } from '../../tests/console'
import { componentClass } from '../componentsCore'
import { pageLayout } from '../features/pageLayout'
import * as features from '../fesk-main/features'
import { createExperiments } from '../helpers/visitor/experiments'
import { addedLayouters } from '../layout/added'
import { startMeasures } from '../layout/measures'
import { sharedBy } from '../view-model/joints'
import { addProps, loadOtherProps, propValue } from '../view-model/props'
import { structure } from '../view-model/structure/structure'
import { testSite } from '../view-model/testSite'
import * as props from './props'

vi.stubGlobal('window', globalThis)
const { packages } = await import('./packages')
const { registerCommonComponents } = await import('./componentModules')
registerCommonComponents()

const modules = Object.defineProperties(
  { experiment: createExperiments({}) } as Record<string, any>,
  Object.getOwnPropertyDescriptors(packages),
)
/** A module, or a record in it. The names of modules have no dots. */
const find = (path: string): any => path.split('.').reduce((record, name) => record?.[name], modules)
const missingIn = (record: any, members: readonly string[]): string[] =>
  members.filter(name => name && record?.[name] === undefined)

test('every name is there', () => {
  const missing = Object.entries(names).map(
    ([path, members]) => [path, missingIn(find(path), members.split(' '))] as const,
  )
  expect(missing.filter(([, some]) => some.length)).toEqual([])
})

test('a component has the methods of its mixins', () => {
  const missing = Object.entries(methods).map(([path, members]) => {
    const mixin = typeof find(path) === 'function' ? find(path)(find('skins.skinsMap')) : find(path)
    const { prototype } = componentClass({ mixins: [mixin] })
    return [path, members.split(/\s+/).filter(name => name && !(name in prototype))] as const
  })
  expect(missing.filter(([, some]) => some.length)).toEqual([])
})

test.each(calls)('$claim', ({ sends, expects }) => {
  expect(sends(find)).toEqual(expects)
  // Some say what is missing.
  takeConsole()
})

test.each(values)('$claim', ({ package: name, sends }) => {
  const registered: unknown[] = []
  const { getCallbackForRequiredPackage } = packages.coreUtils
  if (sends)
    getCallbackForRequiredPackage(name)(
      sends,
      (_, definition) => registered.push(definition),
      () => {},
    )
  expect(registered).toEqual(sends ? [(sends as { Component?: object }).Component ?? sends] : [])
})

test('functions and components are given all that they ask for', async () => {
  const home = { id: 'home', type: 'Page' }
  const nodes = { home: { type: 'Page', components: ['box'] }, box: { type: 'Box', parent: 'home' } }
  const site = testSite({
    nodes,
    data: { document_data: { home } },
    navigationInfos: { primaryPage: { pageId: 'home' } },
  })
  await site.$load(pageLayout)
  await loadOtherProps(features)
  addProps(props)
  vi.stubGlobal('feskInstance', site)
  let heard: any[] = []
  packages.layout.registerCustomMeasure('Box', (...all) => void (heard = all))
  packages.layout.registerPatcher('Box', (_, patchers) => void heard.push(patchers))
  const [box, node] = [document.createElement('div'), site.$read(structure, 'box')!]
  const run = sharedBy(site.$read, 'LayoutAspect')!.siteOf(site)
  const measures = startMeasures()
  const component = {
    id: 'box',
    node: box,
    type: 'Box',
    structure: node,
    layout: {},
    site: run,
    measures,
    part: () => box,
  }
  const [layouter] = addedLayouters.filter(({ types }) => types.includes('Box'))
  layouter!.patch!(component, layouter!.measure!(component))
  const [, measureMap, , structureInfo, layoutAPI, patchers] = heard
  const aspects = new Proxy({} as Record<string, any>, {
    get: (_, key) => propValue(site.$read, `SiteAspects.${String(key)}`, 'box'),
  })
  const known = {
    measureMap,
    structureInfo,
    layoutAPI,
    patchers,
    SiteAspects: aspects,
    biData: propValue(site.$read, 'biData', 'box'),
  }
  const missing = Object.entries(given).map(([path, members]) => {
    const record = path.split('.').reduce<any>((found, name) => found?.[name], known)
    return [path, members.split(/\s+/).filter(name => name && !(name in Object(record)))] as const
  })
  expect(missing.filter(([, some]) => some.length)).toEqual([])

  // A page without galleries has none of their code.
  document.body.innerHTML = '<div id="wall" data-num-cols="2" data-margin="10" data-presented-row="1"></div>'
  const wall = document.getElementById('wall')!
  wall.innerHTML = '<div id="wallitemsContainer"><i></i><i></i></div>'
  Object.assign(measures, { width: { wall: 210 }, height: { wall: 100 } })
  const { measureMatrixGallery, patchMatrixGallery } = packages.layout.specificComponents.matrixGalleryLayout
  measureMatrixGallery('wall', measures, { wall }, { id: 'wall', type: 'Wall' })
  patchMatrixGallery('wall', patchers, measures, { id: 'wall', type: 'Wall' })
  expect([...wall.querySelectorAll('i')].map(({ style }) => [style.left, style.width])).toEqual([
    ['0px', '100px'],
    ['110px', '100px'],
  ])
})

test("a player's video hears each wish once", () => {
  const site = testSite({})
  vi.stubGlobal('feskInstance', site)
  const heard: string[] = []
  site.registerBehaviorToExecuteListener('strip', wishes => void heard.push(...Object.keys(wishes)))
  const { fill } = packages.components.mediaCommon.mediaLogicMixins
  const pause = () => (fill as any).pauseMedia.call({ props: { id: 'strip' } })
  pause()
  site.registerBehaviorToExecute('wish', { targetId: 'strip', name: 'pause' })
  pause()
  expect(heard).toEqual(['pause'])
})
