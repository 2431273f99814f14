// What an anchor stands for.
import { record, type Read } from '../../model-runtime'
import { itemOf } from '../../view-model/data/data'
import { primaryPageId } from '../../view-model/site/site'
import { codeConnections } from '../../view-model/structure/component'
import { structure } from '../../view-model/structure/structure'

/** Site code knows the components of a page by names of its own. */
const compIdsByRole = record($ =>
  Object.fromEntries(
    Object.values($(structure)).flatMap(({ id, metaData }) => {
      const role = metaData?.pageId === $(primaryPageId) ? codeConnections(id, $)[0]?.['role'] : undefined
      return role ? [[role as string, id]] : []
    }),
  ),
)
/** The component: by the anchor's item, by site code's name, or by its own id. */
export const anchorCompId = ($: Read, anchor: string): string =>
  (itemOf($, 'document_data', anchor)?.['compId'] as string | undefined) || $(compIdsByRole, anchor) || anchor
