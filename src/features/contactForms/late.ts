import { rowsOf } from '../../componentsCore'
import type { Layouter } from '../../layout/layouter'
import { contactFormSkins } from '../../skins/fields/contactForms'
import { part } from '../../view-model/joints'
import { contactFormComponents } from './ContactForm'

const SMALLEST = 180

export const components = rowsOf(contactFormComponents).map(row => ({ ...row, skins: contactFormSkins }))

/** The form is as high as its fields, and has a smallest width. */
const formLayout: Layouter = {
  types: contactFormComponents.map(({ statics }) => statics!.compType!),
  parts: ['wrapper'],
  measure({ id, measures }) {
    measures.height[id] = measures.height[`${id}wrapper`] || measures.height[id]
    measures.width[id] = Math.max(SMALLEST, measures.width[id] ?? 0)
    measures.minWidth[id] = SMALLEST
  },
}
export const layouters = [formLayout]

export default part({ components, layouters })
