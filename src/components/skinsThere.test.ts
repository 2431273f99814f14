// Checks when a page needs skins that the viewer doesn't contain.
import { expect, test } from 'vitest'
import { skinsMap } from '../componentsCore'
import { skin } from '../componentsCore/skin-utils/format'
import { hasSkins } from './skinsThere'

// `hasSkins` reads this same shared map, so the skin has to be added before the tests run. 'rare'
// is left out on purpose and begins with none of the known prefixes.
skinsMap.addBatch({ plain: skin({}) })
/**
 * 'list' leads to 'rare' in two steps: '#phone' is looked up as 'phone', whose `ref` is '#rare'.
 * The cases use 'gone' for a style that isn't here.
 */
const theme_data = {
  plain: { skin: 'plain' },
  rare: { skin: 'rare' },
  list: { type: 'RefArray', values: ['#plain', '#phone'] },
  phone: { type: 'BreakpointRelation', ref: '#rare' },
}

test.each<[claim: string, node: object, isComplete: boolean]>([
  ['with a known skin has all skins', { styleId: 'plain' }, true],
  ['without a skin, or with a shape, has all skins', { skin: 'svgshape.v1.star', styleId: 'gone' }, true],
  ['with an unknown skin needs more', { styleId: 'rare' }, false],
  [
    'with a rare component that names no skin needs its default one',
    { componentType: 'wysiwyg.viewer.components.MatrixGallery', styleId: 'gone' },
    false,
  ],
  ['with an unknown skin for phones needs more', { styleId: 'list' }, false],
  [
    'with an unknown skin for hovering needs more',
    { styleId: 'plain', modes: { overrides: [{ styleId: 'rare' }] } },
    false,
  ],
])('a page %s', (_, node, isComplete) => {
  // The page has a single node, so the result depends on that node alone.
  const page = { structure: { box: node }, data: { theme_data } }
  expect(hasSkins([page as never])).toBe(isComplete)
})
