/*
 * Checks the curves of `easeOf` at one inner point and at both ends, and the CSS text that
 * `timingOf` makes of them.
 */
import { expect, test } from 'vitest'
import { easeOf, timingOf } from './eases'

test.each<[string, number[], number, number]>([
  ['Linear.easeNone', [], 0.3, 0.3],
  ['none', [], 0.3, 0.3],
  ['Quad.easeIn', [], 0.5, 0.25],
  ['Quad.easeOut', [], 0.5, 0.75],
  ['Cubic.easeInOut', [], 0.25, 0.0625],
  ['sine.in', [], 0.5, 0.2929],
  ['Back.easeIn', [2], 0.5, -0.125],
  ['Bounce.easeOut', [], 1, 1],
  ['Elastic.easeOut', [0.9, 0.22], 1, 1],
  ['nobody.knows', [], 0.4, 0.4],
])('%s with %j is at %d half way to its end', (name, params, progress, expected) => {
  expect(easeOf(name, params)(progress)).toBeCloseTo(expected, 3)
  // Rounding absorbs floating-point errors, and `Math.abs` turns a -0 left by a tiny negative
  // result into 0, since `toEqual` tells them apart.
  expect([0, 1].map(end => Math.abs(Number(easeOf(name, params)(end).toFixed(6))))).toEqual([0, 1])
})
test('the browser gets even ones by name, and others as pieces', () => {
  expect(timingOf('Linear.easeNone')).toBe('linear')
  // The first of 20 steps gives (1 / 20) squared, which is 0.0025.
  expect(timingOf('Quad.easeIn')).toMatch(/^linear\(0, 0\.0025, .*, 1\)$/)
})
