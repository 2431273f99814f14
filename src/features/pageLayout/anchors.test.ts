/*
 * Checks which anchors change while the editor holds a component in preview. The page has three
 * components, of which `low` is locked and then moved together with `side`. Only the anchor to
 * `low` may follow at first, and after the release the anchors differ from the original ones.
 */
import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { pageLayout } from '.'
import { anchorsByPage } from './anchors'

test('while the editor holds a component, only the anchors to it follow', async () => {
  const layout = (y: number) => ({ layout: { x: 0, y, width: 100, height: 50 } })
  const site = testSite({
    nodes: {
      home: { type: 'Page', components: ['top', 'low', 'side'] },
      top: { parent: 'home', ...layout(0) },
      low: { parent: 'home', ...layout(60) },
      side: { parent: 'home', layout: { x: 200, y: 70, width: 100, height: 50 } },
    },
    rendererModel: { siteInfo: {}, runningExperiments: {}, previewMode: true },
  })
  await site.$load(pageLayout)
  const distances = () =>
    ['top', 'side'].map(id =>
      site.$read(anchorsByPage, 'home')![id]!.map(anchor => [anchor.targetComponent, anchor.distance]),
    )
  const before = distances()
  // `top` ends at 0 + 50 = 50 and `low` starts at 60, which leaves 10. `side` ends at 70 + 50 =
  // 120, hence -120 to the page.
  expect(before).toEqual([[['low', 10]], [['home', -120]]])

  site.$runInBatch(() => {
    site.setLockedCompsForEnforceAnchors({ low: true })
    site.updateComponentProperty('low', 'layout', layout(90).layout)
    site.updateComponentProperty('side', 'layout', layout(300).layout)
  })
  // `low` now starts at 90, so its distance from `top` is 90 - 50 = 40. `side` has moved to 300,
  // but its anchor leads to the page, which isn't locked, and so keeps -120.
  expect(distances()).toEqual([[['low', 40]], [['home', -120]]])
  site.setLockedCompsForEnforceAnchors(undefined)
  expect(distances()).not.toEqual(before)
})
