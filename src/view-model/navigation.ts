// Where the visitor is on the way from one page to the next.
import { record, value, type Read } from '../model-runtime'
import { itemOf } from './data/data'
import { input, items, navigationInfos } from './input/inputModel'
import { dataRequirementsState } from './requirements'
import { primaryPageId } from './site/site'
import { codeConnections } from './structure/component'
import { originalStructure, structure } from './structure/structure'

const compRefs = items('ComponentsRenderAspect/compRefs')
const isDuringTransition = input('NavigationBaseAspect/isduringTransition')

/** The current page, once everything that it needs is there: then it may be rendered, and it stays. */
export const pageToRender = value($ => {
  const id = $(primaryPageId)
  return id && $(dataRequirementsState) && $(originalStructure, id) ? id : undefined
})

/** The new page is on the screen, and the old one may go. */
export const hasArrived = value($ => Boolean($(isDuringTransition) && $(pageToRender) && $(compRefs, $(primaryPageId))))

/** Page and popup stand on the screen: a layout run has something to measure. */
export const areNavigationPagesRendered = value($ => Object.values($(navigationInfos)).every(info => !info?.pageId || $(compRefs, info.pageId)))

/** Site code knows the components of a page by names of its own. */
const compIdsByRole = record($ =>
  Object.fromEntries(
    Object.values($(structure)).flatMap(({ id, metaData }) => {
      const role = metaData?.pageId === $(primaryPageId) ? codeConnections(id, $)[0]?.['role'] : undefined
      return role ? [[role as string, id]] : []
    }),
  ),
)
/** The component that an anchor stands for: by the anchor's item, by site code's name, or by its own id. */
export const anchorCompId = ($: Read, anchor: string): string =>
  (itemOf($, 'document_data', anchor)?.['compId'] as string | undefined) || $(compIdsByRole, anchor) || anchor
