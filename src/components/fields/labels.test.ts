// Checks the height of form fields with labels.
import { expect, test } from 'vitest'
import { labelledHeight } from './labels'

test.each([
  ['a label above the field adds to its height', 'Name', { inputHeight: 30 }, false, 64],
  ['a field without a set height gets the default height', 'Name', {}, false, 76],
  ['phones can have a different height', 'Name', { inputHeight: 30, inputHeightMobile: 50, labelMargin: 0 }, true, 70],
  ['a field is never too low for a finger', undefined, { inputHeight: 20 }, false, 25],
  ['a field without label and height keeps its designed height', undefined, {}, false, undefined],
])('%s', (_, label, compProp, isMobileView, height) => {
  expect(labelledHeight(label, 20, compProp, isMobileView)).toBe(height)
})
