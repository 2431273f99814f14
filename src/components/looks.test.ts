// Checks that the skins that every page needs load with the first components.
import { expect, test } from 'vitest'
import { everydaySkins } from '../skins'
import { everydayComponents } from '.'

test('the default skins of the first components and their parts load with them', () => {
  const own = everydayComponents.flatMap(
    ({ definition }) => (definition as { getDefaultSkinName?(): string }).getDefaultSkinName?.() ?? [],
  )
  expect(own.length).toBeGreaterThan(10)
  const parts = Object.values(everydaySkins).flatMap(({ exports }) =>
    Object.values(exports).flatMap(part => (typeof part === 'object' && !part.onPhones ? part.skin : [])),
  )
  expect([...own, ...parts].filter(name => !(name in everydaySkins))).toEqual([])
})
