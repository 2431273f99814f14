// Tells external packages the addresses and the files of a site's pages.
import { getJsonUrlFromJsonFileName, urlFormatOf } from '../helpers/addresses/pages'
import { isOpenExperiment } from '../helpers/addresses/site'
import type { PageList, RendererModel } from '../page/records'

interface SiteModel {
  rendererModel?: Pick<RendererModel, 'runningExperiments'> | undefined
  urlFormatModel?: Partial<RendererModel['urlFormatModel']> | null | undefined
}
/** Completes the settings for page addresses. The forbidden address parts become keys, which they may be already. */
export function ensureUrlFormatModel(site: SiteModel): void {
  const { rendererModel = {} } = site
  const urlFormatModel = site.urlFormatModel ?? {}
  const forbidden = urlFormatModel.forbiddenPageUriSEOs ?? []
  const format = {
    ...urlFormatModel,
    format: isOpenExperiment({ rendererModel }, 'urlFormat') ? 'slash' : urlFormatOf({ urlFormatModel }),
    forbiddenPageUriSEOs: Array.isArray(forbidden)
      ? Object.fromEntries(forbidden.map(name => [name, true]))
      : forbidden,
    pageIdToResolvedUriSEO: urlFormatModel.pageIdToResolvedUriSEO ?? {},
  }
  Object.assign(site, { urlFormatModel: format })
}

/** The addresses of a page's document. `undefined` if the page doesn't exist, or if the visitor may not see it. */
export function getPageURLs({ pages, topology }: PageList, pageId: string): string[] | undefined {
  const page = pages.find(entry => entry.pageId === pageId)
  return page?.pageJsonFileName ? getJsonUrlFromJsonFileName(topology, page.pageJsonFileName) : undefined
}
export const getMasterPageURLs = ({ topology, masterPageJsonFileName }: PageList): string[] =>
  getJsonUrlFromJsonFileName(topology, masterPageJsonFileName)

export const getPageJsonFileNameFromUrl = (address: string): string => /[^/]+\.json/i.exec(address)?.[0] ?? ''
