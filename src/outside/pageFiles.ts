// Which addresses and files belong to a site's pages, as packages from outside ask for them.
import { getJsonUrlFromJsonFileName, urlFormatOf, type FormatSource } from '../helpers/addresses/pages'
import { isOpenExperiment } from '../helpers/addresses/site'
import type { PageList } from '../page/records'

/** Complete, whatever the server left out. Forbidden segments are keys. */
export function ensureUrlFormatModel(rendererModel: FormatSource) {
  const { forbiddenPageUriSEOs = [], pageIdToResolvedUriSEO = {} } = rendererModel.urlFormatModel ?? {}
  return {
    format: isOpenExperiment({ rendererModel }, 'urlFormat') ? 'slash' : urlFormatOf(rendererModel),
    forbiddenPageUriSEOs: Object.fromEntries(forbiddenPageUriSEOs.map(name => [name, true])),
    pageIdToResolvedUriSEO,
  }
}

/** Nothing for a page that the site does not have, or that the visitor may not see. */
export function getPageURLs({ pages, topology }: PageList, pageId: string): string[] | undefined {
  const page = pages.find(entry => entry.pageId === pageId)
  return page?.pageJsonFileName ? getJsonUrlFromJsonFileName(topology, page.pageJsonFileName) : undefined
}
export const getMasterPageURLs = ({ topology, masterPageJsonFileName }: PageList): string[] =>
  getJsonUrlFromJsonFileName(topology, masterPageJsonFileName)

export const getPageJsonFileNameFromUrl = (address: string): string => /[^/]+\.json/i.exec(address)?.[0] ?? ''
