// Tells external packages the addresses and the files of a site's pages.
import { type FormatSource, getJsonUrlFromJsonFileName, urlFormatOf } from '../helpers/addresses/pages'
import { isOpenExperiment } from '../helpers/addresses/site'
import type { PageList } from '../page/records'

/** Returns the settings for page addresses, with defaults for missing ones. The forbidden address parts become keys. */
export function ensureUrlFormatModel(rendererModel: FormatSource) {
  const { forbiddenPageUriSEOs = [], pageIdToResolvedUriSEO = {} } = rendererModel.urlFormatModel ?? {}
  return {
    format: isOpenExperiment({ rendererModel }, 'urlFormat') ? 'slash' : urlFormatOf(rendererModel),
    forbiddenPageUriSEOs: Object.fromEntries(forbiddenPageUriSEOs.map(name => [name, true])),
    pageIdToResolvedUriSEO,
  }
}

/** The addresses of a page's document. `undefined` if the page doesn't exist, or if the visitor may not see it. */
export function getPageURLs({ pages, topology }: PageList, pageId: string): string[] | undefined {
  const page = pages.find(entry => entry.pageId === pageId)
  return page?.pageJsonFileName ? getJsonUrlFromJsonFileName(topology, page.pageJsonFileName) : undefined
}
export const getMasterPageURLs = ({ topology, masterPageJsonFileName }: PageList): string[] =>
  getJsonUrlFromJsonFileName(topology, masterPageJsonFileName)

export const getPageJsonFileNameFromUrl = (address: string): string => /[^/]+\.json/i.exec(address)?.[0] ?? ''
