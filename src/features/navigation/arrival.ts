// The progress of a navigation.
import { value } from '../../model-runtime'
import { input, items } from '../../view-model/input/inputModel'
import { dataRequirementsState } from '../../view-model/requirements'
import { primaryPageId } from '../../view-model/site/site'
import { originalStructure } from '../../view-model/structure/structure'

const compRefs = items('ComponentsRenderAspect/compRefs')
const isDuringTransition = input('NavigationBaseAspect/isduringTransition')

/** The current page, once everything that it needs has loaded. */
export const pageToRender = value($ => {
  const id = $(primaryPageId)
  return id && $(dataRequirementsState) && $(originalStructure, id) ? id : undefined
})

/** Whether the new page is drawn, so that the old one can leave. */
export const hasArrived = value($ => Boolean($(isDuringTransition) && $(pageToRender) && $(compRefs, $(primaryPageId))))
