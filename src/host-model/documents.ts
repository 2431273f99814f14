// The page documents as they arrived, and the facts about all pages that the master page's document holds.
import { isPageItem } from '../helpers/addresses/pages'
import type { DataItem } from '../page/records'
import { record, value } from './kernel'
import { items } from './state'

export const pageDocuments = items('pageRawContent')
export const masterPageDocument = value($ => $(pageDocuments, 'masterPage'))

const siteItems = value($ => $(masterPageDocument)?.data['document_data'])
/** The item that describes the whole site. */
export const siteItem = value($ => $(siteItems)?.['masterPage'])
/** The data items of the site's pages, by page id. */
export const masterPageDataItems = record(($): Record<string, DataItem> => {
  return Object.fromEntries(Object.entries($(siteItems) ?? {}).filter(([, item]) => isPageItem(item)))
})
