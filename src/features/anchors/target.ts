// Finds the component and the scroll position of an anchor.
import { type Read, record } from '../../model-runtime'
import { itemOf } from '../../view-model/data/data'
import { primaryPageId } from '../../view-model/site/site'
import { codeConnections } from '../../view-model/structure/component'
import { neighbour } from '../../view-model/structure/neighbours'
import { structure } from '../../view-model/structure/structure'

/** The components by the names that site code has for them. */
const compIdsByRole = record($ =>
  Object.fromEntries(
    Object.values($(structure)).flatMap(({ id, metaData }) => {
      const role = metaData?.pageId === $(primaryPageId) ? codeConnections(id, $)[0]?.['role'] : undefined
      return role ? [[role as string, id]] : []
    }),
  ),
)
/** The anchor's component: from its data item, by site code's name, or by its own id. `compId` leads there. */
export const anchorCompId = ($: Read, anchor: string, compId = ''): string =>
  neighbour(
    (itemOf($, 'document_data', anchor)?.['compId'] as string | undefined) || $(compIdsByRole, anchor) || anchor,
    compId,
    $,
  )
