import { expect, test } from 'vitest'
import { skinsMap } from '../../componentsCore'
import { skin } from '../../componentsCore/skin-utils/format'
import { hasSkins } from './skins'

skinsMap.addBatch({ plain: skin({}) })
const theme_data = {
  plain: { skin: 'plain' }, rare: { skin: 'rare' }, list: { type: 'RefArray', values: ['#plain', '#phone'] },
  phone: { type: 'BreakpointRelation', ref: '#rare' },
}

test.each<[claim: string, node: object, isComplete: boolean]>([
  ['a look that is there', { styleId: 'plain' }, true],
  ['no look, or a shape', { skin: 'svgshape.v1.star', styleId: 'gone' }, true],
  ['one that is not', { styleId: 'rare' }, false],
  ['one for phones only', { styleId: 'list' }, false],
  ['one for the pointer only', { styleId: 'plain', modes: { overrides: [{ styleId: 'rare' }] } }, false],
])('a page names %s', (_, node, isComplete) => {
  const page = { structure: { box: node }, data: { theme_data } }
  expect(hasSkins([page as never])).toBe(isComplete)
})
