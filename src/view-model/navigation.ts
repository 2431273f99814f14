// Where the visitor is on the way from one page to the next.
import { value, type Read } from '../model-runtime'
import { data } from './data'
import { input, items } from './inputModel'
import { isPrimaryPageAllowed } from './pages'
import { dataRequirementsState } from './requirements'
import { currentRootIds, primaryPageId } from './site'
import { originalStructure } from './structure'

const compRefs = items('ComponentsRenderAspect/compRefs')
const isDuringTransition = input('NavigationBaseAspect/isduringTransition')

/** The current page, once everything that it needs is there: then it may be rendered, and it stays. */
export const pageToRender = value($ => {
  const id = $(primaryPageId)
  return id && $(dataRequirementsState) && $(originalStructure, id) ? id : undefined
})

/** The new page is on the screen, and the old one may go. */
export const hasArrived = value($ => Boolean($(isDuringTransition) && $(pageToRender) && $(compRefs, $(primaryPageId))))

/** The component that an anchor's item stands for. Other ids are those of components. */
export const anchorCompId = ($: Read, anchor: string): string =>
  ($(data.document_data, anchor.replace('#', ''))?.['compId'] as string | undefined) || anchor

/** A page that the visitor may not see yet leaves only dialogs and popups on the screen. */
export const shouldShowAllFeskSiteContainerChildren = value($ => $(isPrimaryPageAllowed))

export const rootIds = currentRootIds
