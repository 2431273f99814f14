// What everybody needs to know of repeaters: components that show a copy of their template for each item in their data.
// `features/repeaters` makes the copies.
import { dictionary, mapValues, record, value } from '../../model-runtime'
import { joined } from '../joints'
import { structureWithRefs, withNodes } from './pageStructure'

export { copyIdOf, templateIdOf } from '../../helpers/copyIds'

export interface Copy {
  templateId: string
  itemId: string
  repeaterId: string
}
const copies = joined('copiesInRepeaters')
export const structureWithRepeaterItems = withNodes(structureWithRefs, joined('repeatedNodes'))

/** The copies of each template component. "Displayed only" is the platform's name for such copies. */
export const templatesToDisplayedOnly = record($ => {
  const byTemplate = dictionary<string[]>()
  for (const [id, { templateId }] of Object.entries($(copies))) (byTemplate[templateId] ??= []).push(id)
  return byTemplate
})
const displayedOnlyToRepeaterAncestors = mapValues(copies, copy => copy.repeaterId)
export const repeatersData = value($ => ({
  templatesToDisplayedOnly: $(templatesToDisplayedOnly),
  displayedOnlyToRepeaterAncestors: $(displayedOnlyToRepeaterAncestors),
}))
