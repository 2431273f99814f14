/*
 * Checks which measured colours become boxes behind the menu, and where those boxes lie.
 */
import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { backgroundColorBoxes } from './backgroundColors'

test('a floating menu learns where bright and dark pictures lie', () => {
  const measureMap = {
    absoluteTop: { strip: 90 },
    absoluteLeft: { strip: 10 },
    width: { strip: 300 },
    height: { strip: 40 },
    custom: { strip: { backgroundLeft: -10 } },
  }
  // Only the first entry gives a box. The shop isn't the shown page, and the other two have no
  // measures.
  const colorInfo = {
    'home||strip': { brightness: 0.2 },
    'home||faint': { alpha: 0.05 },
    'shop||strip': { brightness: 1 },
    'home||unmeasured': {},
  }
  const site = testSite({
    nodes: { strip: {}, faint: {}, unmeasured: {} },
    LayoutAspect: { measureMap },
    VerticalAnchorsMenuAspect: { colorInfo },
  })
  // The left edge is absoluteLeft plus backgroundLeft: 10 - 10 = 0.
  expect(site.$read(backgroundColorBoxes)).toEqual([
    { brightness: 0.2, layout: { top: 90, left: 0, height: 40, width: 300 } },
  ])
})
