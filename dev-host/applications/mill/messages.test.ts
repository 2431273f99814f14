// Checks that nothing is lost of what applications send, and that their styles are read as they are stored.
import { expect, test } from 'vitest'
import { fromApplications, given, type Row } from '../../../src/frames/protocol'
import { isRecord } from '../../../src/helpers/records'
import { styleParamsOf } from '../../../src/view-model/styles/styleParams'
import { dataForms, silent, styleCase } from './messages'

test('each type of message is known, and each form of its data is read in full', () => {
  const rows: Readonly<Record<string, Row>> = fromApplications.calls
  // Sorting leaves order out of it: a type that stands on one side alone fails the test, so a new
  // call needs its forms in `dataForms` too.
  expect(Object.keys(rows).sort()).toEqual(Object.keys(dataForms).sort())
  expect(silent.filter(type => Object.hasOwn(rows, type))).toEqual([])
  for (const [type, forms] of Object.entries(dataForms)) {
    const { data = {}, short } = rows[type]!
    for (const form of forms.filter(form => form !== undefined)) {
      // A bare value is expected back as a record under the row's `short` name, so with `height`
      // as that name 640 would become `{ height: 640 }`.
      const whole = isRecord(form) ? form : { [short ?? 'nowhere']: form }
      expect(given(data, whole), type).toEqual(whole)
    }
  }
})

test(styleCase.claim, () => {
  const { sends: properties, theme, expects } = styleCase
  const colors: string[] = []
  // The number in the name is the index: `color_11` fills `colors[11]`, and the places before it
  // stay empty.
  for (const [name, color] of Object.entries(theme)) colors[Number(name.replace('color_', ''))] = color
  expect(styleParamsOf({ properties, colors, presets: {} })).toMatchObject(expects)
})
