import { expect, test } from 'vitest'
import { createSkinCss } from '../componentsCore/skin-utils/compile'
import { everydaySkins } from '.'
import { otherSkins } from './rest'

const all = { ...everydaySkins, ...otherSkins }
const theme = { color: Array.from({ length: 50 }, () => '#336699'), font: Array.from({ length: 12 }, () => 'normal normal normal 16px/1.4em arial') }
const compile = (name: string, params = {}) => createSkinCss({ skin: all[name]!, params, theme, prefix: 's' }, other => all[other])

test('each look has one definition', () => {
  expect(Object.keys(everydaySkins).filter(name => name in otherSkins)).toEqual([])
})

test.each(Object.keys(all))('%s uses only what it declares, and compiles to whole rules', name => {
  const { css, params, exports } = all[name]!
  const named = Object.values(css).flatMap(text => [...text.matchAll(/\[([$\w-]+)\]/g)].map(([, param]) => param!))
  const followed = Object.values(params).flatMap(({ value }) => (typeof value === 'object' ? value : []))
  expect([...new Set([...named, ...followed])].filter(param => !(param in params))).toEqual([])
  const children = Object.values(exports).flatMap(exported => (typeof exported === 'object' ? exported.skin : []))
  expect(children.filter(child => !(child in all))).toEqual([])
  const text = compile(name)
  expect(text).not.toMatch(/undefined|NaN|\[object|%[a-z_]/i)
  expect(text.split('{').length).toBe(text.split('}').length)
})

test('a look that follows another colour takes its opacity too', () => {
  expect(compile('wysiwyg.viewer.skins.button.RibbonButton', { bg: '#ff0000', 'alpha-bg': 0.5 })).toContain('border-left-color:rgba(255, 0, 0, 0.5)')
})
