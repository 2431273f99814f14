import { expect, test } from 'vitest'
import { labelledHeight } from './labels'

test.each([
  ['a label stands above the field', 'Name', { inputHeight: 30 }, false, 64],
  ['a field without a height of its own gets the usual one', 'Name', {}, false, 76],
  ['phones may have another', 'Name', { inputHeight: 30, inputHeightMobile: 50, labelMargin: 0 }, true, 70],
  ['no field is lower than a finger needs', undefined, { inputHeight: 20 }, false, 25],
  ['without label and height it stays as designed', undefined, {}, false, undefined],
])('%s', (_, label, compProp, isMobileView, height) => {
  expect(labelledHeight(label, 20, compProp, isMobileView)).toBe(height)
})
