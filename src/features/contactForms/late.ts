import { rowsOf } from '../../componentsCore'
import type { Layouter, TextHeight } from '../../layout/layouter'
import { contactFormSkins } from '../../skins/fields/contactForms'
import { part } from '../../view-model/joints'
import { contactFormComponents } from './ContactForm'

const SMALLEST = 180
// Usual heights in the skins. The gaps are those between fields, and between a label and its field.
const [GAP, BELOW_LABEL, LABEL, LOWEST, BUTTON_ROW] = [16, 6, 22, 46, 66]

export const components = rowsOf(contactFormComponents).map(row => ({ ...row, skins: contactFormSkins }))

/** The owner chooses the font in the fields. They are as high as if each of their lines had a letter. */
function heightOfField(field: Element, textHeight: TextHeight): number {
  const lines = Number(field.getAttribute('rows')) || 1
  field.append(...Array.from({ length: lines }, () => ['A', field.ownerDocument.createElement('br')]).flat())
  const height = textHeight(field, SMALLEST) ?? 0
  field.replaceChildren()
  return Math.max(LOWEST, height)
}

/** The form is as high as its fields, and has a smallest width. */
const formLayout: Layouter = {
  types: contactFormComponents.map(({ statics }) => statics!.compType!),
  parts: ['wrapper'],
  measure({ id, measures }) {
    measures.height[id] = measures.height[`${id}wrapper`] || measures.height[id]
    measures.width[id] = Math.max(SMALLEST, measures.width[id] ?? 0)
    measures.minWidth[id] = SMALLEST
  },
  // With the designed height, what is below the form could lie over its button until there is a viewer.
  foresee({ id, node, structure, measures }, textHeight) {
    const width = measures.width[id] ?? SMALLEST
    const isBeside = structure.skin?.endsWith('LabelsLeft')
    const heights = [...node.querySelectorAll('[data-field]')].map(field => {
      const own = heightOfField(field.querySelector('textarea, input')!, textHeight)
      const label = field.querySelector('label')!
      const labelHeight = (textHeight(label, isBeside ? width * 0.3 : width) || LABEL) + BELOW_LABEL
      return isBeside ? Math.max(labelHeight, own) : labelHeight + own
    })
    if (heights.length)
      measures.height[id] = Math.round(heights.reduce((sum, one) => sum + one + GAP, BUTTON_ROW - GAP))
  },
}
export const layouters = [formLayout]

export default part({ components, layouters })
