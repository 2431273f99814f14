// Checks how a button's size and margins adapt to its label.
import { expect, test } from 'vitest'
import { type ButtonMeasures, layOutButton } from './siteButtonLayout'

const layout = (label: Partial<ButtonMeasures['label']>, measures: Partial<ButtonMeasures> = {}) => {
  const all = { text: 'Buy', width: 120, height: 20, sideMargins: 10, verticalPadding: 6, ...label }
  const designed = { width: 200, height: 40 }
  return layOutButton({
    designed,
    minHeight: 0,
    keepsWidth: false,
    isFlex: true,
    align: 'left',
    margin: 20,
    label: all,
    ...measures,
  })
}
const grown = { text: 'Buy this now', need: 150, width: 150 }

test.each<[string, ReturnType<typeof layout>, object, object]>([
  [
    'a label with enough room keeps its margin',
    layout({}),
    { width: 200, height: 40, minHeight: 20 },
    { marginLeft: 20 },
  ],
  ['a label with little room gets a smaller margin', layout({ width: 190 }), { width: 200 }, { marginLeft: 10 }],
  ['a wide label makes the button wider', layout({ width: 230 }), { width: 230 }, { marginLeft: 0 }],
  [
    'a stretched button is never narrower than its label',
    layout({ width: 230 }, { isStretched: true }),
    { minWidth: 230 },
    { marginLeft: 0 },
  ],
  ['a high label makes the button higher', layout({ height: 60 }), { height: 60, minHeight: 60 }, { marginLeft: 20 }],
  [
    'the button shrinks again for a shorter text',
    layout({ width: 100 }, { designed: { width: 80, height: 40 }, last: grown }),
    { width: 100 },
    { marginLeft: 0 },
  ],
  [
    'the button never shrinks below its designed width',
    layout({}, { last: { ...grown, width: 200 } }),
    { width: 200 },
    { marginLeft: 20 },
  ],
  [
    'older buttons centre the label by its line height',
    layout({}, { isFlex: false, align: 'right', margin: 10, designed: { width: 100, height: 40 } }),
    { width: 130 },
    { lineHeight: '34px', marginRight: 10 },
  ],
])('%s', (_, { root, label }, ofRoot, ofLabel) => {
  expect(root).toMatchObject(ofRoot)
  expect(label).toEqual(ofLabel)
})
