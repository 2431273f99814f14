// Checks the structure of components: repeaters, modes, kept components and behaviors.
import { expect, type Mock, test, vi } from 'vitest'
import { value } from '../../model-runtime'
import { testSite } from '../testSite'
import { compActions, compBehaviors, handleAction } from './behaviors'
import { activateModeById, deactivateModeById } from './modes'
import { nearestCopy } from './nearestCopy'

const REPEATER = 'wysiwyg.viewer.components.Repeater'

test('a repeater copies its template for each item, and each copy has its own data', () => {
  const site = testSite({
    nodes: {
      list: { componentType: REPEATER, parent: 'home', dataQuery: '#list', components: ['card'] },
      card: { parent: 'list', components: ['title'] },
      title: { parent: 'card', dataQuery: '#text' },
    },
    data: {
      document_data: {
        list: { type: 'Repeater', items: ['a', 'b'] },
        text: { type: 'StyledText' },
        text__b: { type: 'StyledText' },
      },
    },
  })
  const { structure } = site
  expect(structure['list']!.components).toEqual(['card__a', 'card__b'])
  expect(structure['card__a']).toMatchObject({ parent: 'list', components: ['title__a'], dataQuery: '' })
  expect([structure['title__a'], structure['title__b']]).toMatchObject([
    { parent: 'card__a', dataQuery: '#text' },
    { parent: 'card__b', dataQuery: '#text__b' },
  ])

  const before = structure['card__a']
  site.updateDataItem('document_data', 'list', { id: 'list', type: 'Repeater', items: ['a', 'c'] })
  expect(Object.keys(site.structure).filter(id => id.startsWith('card__'))).toEqual(['card__a', 'card__c'])
  expect(site.structure['card__a']).toBe(before)
  expect(site.repeatersData.displayedOnlyToRepeaterAncestors).toMatchObject({ title__c: 'list' })
})

test('the behaviors of a copy stay the same objects when the page changes', () => {
  const click = { action: { name: 'click', sourceId: 'card' }, behavior: { name: 'FadeIn', targetId: 'card' } }
  const site = testSite({
    nodes: {
      home: { type: 'Page', components: ['list', 'button'] },
      next: { type: 'Page' },
      list: { componentType: REPEATER, parent: 'home', dataQuery: '#list', components: ['card'] },
      card: { parent: 'list', behaviorQuery: 'clicks' },
      button: { parent: 'home', behaviorQuery: 'clicks' },
    },
    data: {
      document_data: { list: { type: 'Repeater', items: ['a'] } },
      behaviors_data: { clicks: { items: JSON.stringify([click]) } },
    },
  })
  const doings = value($ => [compBehaviors('card__a', $), compActions('card__a', $), compBehaviors('button', $)])
  const before = site.$read(doings)
  expect(before).toMatchObject([
    [{ behavior: { targetId: 'card__a' } }],
    { click: { sourceId: 'card__a' } },
    [{ behavior: { targetId: 'card__a' } }],
  ])
  site.setRootNavigationInfos({ primaryPage: { pageId: 'next' } })
  expect(
    site
      .$read(doings)
      .slice(0, 2)
      .every((doing, index) => doing === before[index]),
  ).toBe(true)
})

test.each([
  ['desktops start with the default mode', false, undefined, ['default']],
  ['phones start with the hover mode', true, undefined, ['hover']],
  ['a mode that was turned on replaces the default', false, { hover: true }, ['hover']],
])('modes: %s', (_, isMobileView, activeModes, expected) => {
  const definitions = [
    { modeId: 'default', type: 'DEFAULT' },
    { modeId: 'hover', type: 'HOVER' },
  ]
  const site = testSite({ nodes: { box: { modes: { definitions } } }, isMobileView, activeModes })
  expect(Object.keys(site.activeModes)).toEqual(expected)
})

test('each copy in a repeater switches its own modes', () => {
  const definitions = [
    { modeId: 'default', type: 'DEFAULT' },
    { modeId: 'hover', type: 'HOVER' },
  ]
  const site = testSite({
    nodes: {
      home: { type: 'Page', components: ['list'] },
      list: { componentType: REPEATER, parent: 'home', dataQuery: '#list', components: ['card'] },
      card: { parent: 'list', components: ['more'], modes: { definitions } },
      more: { parent: 'card', modes: { isHiddenByModes: true, overrides: [{ modeIds: ['hover'] }] } },
    },
    data: { document_data: { list: { type: 'Repeater', items: ['a', 'b'] } } },
  })
  site.updateActiveModes('hover__b', true)
  expect(['a', 'b'].map(item => site.structure[`card__${item}`]!.components)).toEqual([[], ['more__b']])
})

test('components of the master page can appear on some pages only', () => {
  const mode = (modeId: string, pagesGroupId: string) => ({
    modeId,
    type: 'SHOW_ON_SOME_PAGES',
    settings: { pagesGroupId },
  })
  const shownIn = (modeId: string) => ({
    isHiddenByModes: true,
    overrides: [{ modeIds: [modeId], isHiddenByModes: false }],
  })
  const site = testSite({
    nodes: {
      masterPage: {
        modes: { definitions: [mode('offers', '#shops'), mode('sale', '#sales')] },
        components: ['offer', 'banner'],
      },
      offer: { parent: 'masterPage', modes: shownIn('offers') },
      banner: { parent: 'masterPage', modes: shownIn('sale') },
    },
    data: {
      document_data: {
        shops: { type: 'PagesGroupData', pages: ['#shop', '#outlet'] },
        sales: { type: 'PagesGroupData', pages: ['#outlet'] },
      },
    },
  })
  const shownOn = (pageId: string) => {
    site.setRootNavigationInfos({ primaryPage: { pageId } })
    return site.structure['masterPage']!.components
  }
  expect(['home', 'shop', 'outlet', 'shop', 'home'].map(shownOn)).toEqual([[], ['offer'], ['banner'], ['offer'], []])
})

test('a mode can change the style or hide a component until it is turned off', () => {
  const definitions = [
    { modeId: 'default', type: 'DEFAULT' },
    { modeId: 'hover', type: 'HOVER' },
  ]
  const site = testSite({
    nodes: {
      box: {
        parent: 'home',
        modes: { definitions, overrides: [{ modeIds: ['hover'], styleId: 'loud', layout: undefined }] },
        styleId: 'calm',
        components: ['hint'],
      },
      hint: {
        parent: 'box',
        modes: { isHiddenByModes: true, overrides: [{ modeIds: ['hover'], isHiddenByModes: false }] },
      },
    },
  })
  expect(site.structure['box']).toMatchObject({ styleId: 'calm', components: [] })
  site.$read(activateModeById)('box', 'home', 'hover')
  expect(site.structure['box']).toMatchObject({ styleId: 'loud', components: ['hint'] })
  site.$read(deactivateModeById)('box', 'home', 'hover')
  expect(site.structure['box']!.components).toEqual([])
})

test('a page that is no longer shown keeps only the components that were marked for it', () => {
  const shop = { metaData: { pageId: 'shop' } }
  const site = testSite({
    nodes: {
      SITE_PAGES: { components: ['home', 'shop'] },
      shop: { ...shop, parent: 'SITE_PAGES', components: ['player', 'text'] },
      player: { ...shop, parent: 'shop' },
      text: { ...shop, parent: 'shop' },
    },
    data: { document_data: { home: { type: 'Page' }, shop: { type: 'Page' } } },
    StubAspect: { componentsToKeep: { player: true } },
    NavigationBaseAspect: { renderedPages: ['home', 'shop'] },
  })
  expect([site.structure['SITE_PAGES']!.components, site.structure['shop']!.components]).toEqual([
    ['home', 'shop'],
    ['player'],
  ])
})

test('components whose parents form a circle are left out', () => {
  const site = testSite({
    nodes: { a: { parent: 'b' }, b: { parent: 'a' }, c: { parent: 'gone' }, d: { parent: 'home' } },
  })
  expect(Object.keys(site.originalStructure).filter(id => id.length === 1)).toEqual(['d'])
})

test('a component that contains itself is shown only once', () => {
  const site = testSite({
    nodes: {
      home: { components: ['a'] },
      a: { parent: 'home', components: ['b'] },
      b: { parent: 'home', components: ['a', 'b'] },
    },
  })
  expect(['home', 'a', 'b'].map(id => site.structure[id]!.components)).toEqual([['a'], ['b'], []])
})

test('site code gets the id of the component that called it, also for copies in a repeater', () => {
  const click = (name: string, callbackId = 'x') => ({
    action: { name: 'click' },
    behavior: { name, params: { callbackId } },
  })
  const site = testSite({
    nodes: {
      list: { componentType: REPEATER, dataQuery: '#list', components: ['card'] },
      card: { parent: 'list', behaviorQuery: '#stored' },
      plain: { behaviorQuery: '#broken' },
    },
    data: {
      document_data: { list: { type: 'Repeater', items: ['a'] } },
      behaviors_data: {
        stored: {
          type: 'ObsoleteBehaviorsList',
          items: JSON.stringify([click('fadeIn'), { name: 'FadeIn', action: 'screenIn' }]),
        },
        broken: { items: '{' },
      },
    },
    runtime: { data: { behaviors_data: { card: [click('runCode')], card__a: [click('runCode')] } } },
  })
  const behaviors = site.combinedBehaviorsForComponentAction['card__a']!['click']!
  expect(behaviors.map(({ name, params }) => [name, params!['compId']])).toEqual([
    ['fadeIn', undefined],
    ['runCode', 'card__a'],
  ])
  expect(site.combinedActionBehaviorsForComponent['plain']).toEqual([])
})

test('a copy finds its neighbour at once, however many items the repeater has', async () => {
  const items = Array.from({ length: 100 }, (_, at) => `item-${at}`)
  const site = testSite({
    nodes: {
      home: { type: 'Page', components: ['list'] },
      list: { componentType: REPEATER, parent: 'home', dataQuery: '#list', components: ['card'] },
      card: { parent: 'list', components: ['button', 'tip'] },
      button: { parent: 'card' },
      tip: { parent: 'card' },
    },
    data: { document_data: { list: { type: 'Repeater', items } } },
  })
  await expect.poll(() => site.structure['tip__item-99']).toBeDefined()
  const read = vi.fn(site.$read) as typeof site.$read & Mock
  expect(nearestCopy('tip', 'button__item-99', read)).toBe('tip__item-99')
  expect(read.mock.calls.length).toBeLessThan(10)
})

test.each([
  ['are kept until site code is ready', true, ['runCode', 'grow']],
  ['are not kept for site code if the site has none', false, ['grow']],
])('behaviors after a click %s', (_, hasPlatform, expected) => {
  const ofClick = (name: string, type: string) => ({
    action: { name: 'click', sourceId: 'bell' },
    behavior: { name, type },
  })
  const site = testSite({
    nodes: { bell: {} },
    platformModel: { hasPlatform },
    runtime: { data: { behaviors_data: { bell: [ofClick('runCode', 'widget'), ofClick('grow', 'animation')] } } },
  })
  site.$read(handleAction, 'bell')!({ name: 'click', sourceId: 'bell' }, {})
  expect(Object.values(site.$model.BehaviorsAspect.behaviorsToExecute).map(({ name }) => name)).toEqual(expected)
})
