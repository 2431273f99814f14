// Where the visitor is on the way from one page to the next.
import { value } from '../../model-runtime'
import { input, items } from '../../view-model/input/inputModel'
import { dataRequirementsState } from '../../view-model/requirements'
import { primaryPageId } from '../../view-model/site/site'
import { originalStructure } from '../../view-model/structure/structure'

const compRefs = items('ComponentsRenderAspect/compRefs')
const isDuringTransition = input('NavigationBaseAspect/isduringTransition')

/** The current page, once everything that it needs is there: then it may be rendered, and it stays. */
export const pageToRender = value($ => {
  const id = $(primaryPageId)
  return id && $(dataRequirementsState) && $(originalStructure, id) ? id : undefined
})

/** The new page is on the screen, and the old one may go. */
export const hasArrived = value($ => Boolean($(isDuringTransition) && $(pageToRender) && $(compRefs, $(primaryPageId))))
