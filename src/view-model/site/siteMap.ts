// Lists of the site's pages and anchors, for menus, applications and site code.
import { pageUriSeoOf } from '../../helpers/addresses/pages'
import type { PageItem } from '../../helpers/addresses/site'
import { type Read, record, value } from '../../model-runtime'
import { filterBy, groupBy } from '../../model-runtime/kernel/groups'
import { mergedData } from '../data/data'
import { rendererModel } from '../input/inputModel'
import { applications } from './applications'
import { allPageIds, mainPageId, pageDataItemsById } from './pages'
import { primaryPageId } from './site'

const pages = ($: Read): PageItem[] => $(allPageIds).flatMap(id => $(pageDataItemsById, id) ?? [])

/** Where a page stands below the site's address. */
export const pagePath = ($: Read, { id: pageId, pageUriSEO }: PageItem): string =>
  `/${pageUriSeoOf({ pageId, pageUriSEO }, $(rendererModel).urlFormatModel)}`

export const popupPagesList = value($ =>
  pages($).flatMap(({ id, title: name, isPopup }) => (isPopup ? [{ name, id }] : [])),
)

/** The pages of applications, by id. Pages whose application was removed are left out. */
export const appPages = record($ =>
  Object.fromEntries(
    pages($).flatMap(page => {
      const { id, title: name, isPopup, tpaApplicationId, appInnerID } = page
      const application = $(applications, String(tpaApplicationId || appInnerID))
      return application && !isPopup
        ? [[id, { name, type: 'app', prefix: pagePath($, page), applicationId: application.appDefinitionId }]]
        : []
    }),
  ),
)

const anchors = filterBy(mergedData.document_data, item => item.type === 'Anchor')
export const pageAnchorItems = groupBy(anchors, item => String(item.metaData?.['pageId'] ?? ''))

/** Short records of the site's first page and the current one, for the tags that search engines read. */
export const mainAndPrimaryPageSummaries = value($ =>
  [$(mainPageId), $(primaryPageId)].map(pageId => {
    const { id, type, pageUriSEO, tpaApplicationId }: Partial<PageItem> = $(pageDataItemsById, pageId) ?? {}
    return Object.fromEntries(
      Object.entries({ id, type, pageUriSEO, tpaApplicationId }).filter(([, field]) => field !== undefined),
    )
  }),
)
