import { expect, test } from 'vitest'
import { everydaySkins } from '../skins'
import { everydayComponents } from '.'

test('a component whose page names no look has its own at once, and so have its parts', () => {
  const own = everydayComponents.flatMap(
    ({ definition }) => (definition as { getDefaultSkinName?(): string }).getDefaultSkinName?.() ?? [],
  )
  expect(own.length).toBeGreaterThan(10)
  const parts = Object.values(everydaySkins).flatMap(({ exports }) => Object.values(exports).flatMap(
    part => (typeof part === 'object' ? part.skin : []),
  ))
  expect([...own, ...parts].filter(name => !(name in everydaySkins))).toEqual([])
})
