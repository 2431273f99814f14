/*
 * Checks the three kinds of tools on small structures: collecting styles, asking for visibility
 * and looking for applications. The collector fills a record that the caller passes in, so the
 * test reads the result there and not from a return value. The other tools answer directly.
 */
import { expect, test } from 'vitest'
import { createComponentVisibility, createStyleCollector, renderUtils } from './structureTools'

test('the styles of a structure are collected once each, with those of its modes', () => {
  // The function that receives the table of collectors does nothing here.
  const collector = createStyleCollector(() => {})
  collector.registerClassBasedStyleCollector('Drawing', ({ structure }: any, _find, _site, collected) => {
    collected[structure.styleId] = { skinName: 'short', componentType: 'Drawing' }
  })
  const page = {
    componentType: 'Page',
    skin: 'skins.plain',
    components: [
      {
        componentType: 'Box',
        styleId: 'box1',
        skin: 'old',
        modes: { overrides: [{ styleId: 'box2' }, { styleId: 'x' }] },
      },
      { componentType: 'Other', styleId: 'box1' },
      { componentType: 'Drawing', styleId: 'line' },
    ],
    mobileComponents: [],
  }
  // There is no entry for 'x', so that mode adds nothing.
  const known: Record<string, { skin: string }> = { box1: { skin: 'new' }, box2: { skin: 'hovered' } }
  const collected: Record<string, any> = {}
  const site = { getDataByQuery: () => undefined }
  collector.collectStyleIdsFromFullStructure(page as never, id => known[id], site, collected, 'home')
  // The stored skin 'new' wins over 'old' in the node. The second component with box1 changes
  // nothing, as the first one found keeps the entry.
  expect(Object.values(collected)).toEqual([
    { skinName: 'skins.plain', componentType: 'Page' },
    { skinName: 'new', componentType: 'Box' },
    { skinName: 'hovered', componentType: 'Box' },
    { skinName: 'short', componentType: 'Drawing' },
  ])
})

test('packages ask what is visible, and whether applications run on a page', () => {
  const visibility = createComponentVisibility()
  // With no function registered, everything is visible.
  expect(visibility.isComponentVisible('cup')).toBe(true)
  visibility.registerPlugin(subject => subject !== 'cup')
  expect([visibility.isComponentVisible('cup'), visibility.isComponentVisible('jug')]).toEqual([false, true])

  // The shop runs on the master page, so it counts even for 'pots', where no application is
  // listed.
  const site = { pagesPlatformApplications: { shop: { masterPage: true }, quvCode: { home: true } } } as never
  const none = { pagesPlatformApplications: {} }
  expect([
    renderUtils.hasPlatformAppOnRenderedRoots(site, ['pots']),
    renderUtils.hasPlatformAppOnRenderedRoots(none, ['home']),
    renderUtils.noAppsOnSite(none),
  ]).toEqual([true, false, true])
  // Keys are sorted, and numeric ones come to the callback as strings: '1' + 3 is '13'.
  expect(renderUtils.mapInAlphabeticalOrder({ b: 1, a: 2, 1: 3 }, (value, key) => key + value)).toEqual([
    '13',
    'a2',
    'b1',
  ])
})
