// Site code sets the page's title and its tags for search engines and social services.
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { rendererModel, viewerModel } from '../../../view-model/input/inputModel'
import { primaryPageId } from '../../../view-model/site/site'
import type { SiteApi } from '.'

/** Titles of applications get the site's name, unless they don't want it. */
function titleOf(
  site: ViewerSite,
  { text, addSiteName }: { text?: string; addSiteName?: boolean },
): string | undefined {
  // With the site name "Pots", the title "Cup" becomes "Cup | Pots". It stays "Cup" if addSiteName
  // is false or the site has no name, and a missing title stays missing.
  const name = site.$read(viewerModel).siteDisplayName || site.$read(rendererModel).siteInfo.siteTitleSEO
  return text && name && addSiteName !== false ? `${text} | ${name}` : text
}

/** The source of these tags. Those of site code win over those of applications. */
const source = 'LANTRY'

export const head = {
  // Changes two places: the data of the primary page and the tags of the document.
  setPageMetadata({ site, data: { title = {}, description, jsonLd, metaTags } }) {
    const { text } = title as { text?: string }
    // The page's data gets the bare text, without the site's name, and is left alone when the text
    // is empty.
    if (text) site.$model.RuntimeAspect.runtimeDALInstance?.setCompData(site.$read(primaryPageId)!, { title: text })
    const said = { title: titleOf(site, title), description, jsonLd, metaTags }
    // These four go out on each call, also for fields that weren't given, whose value is then
    // undefined. They carry the source of applications, not the one above.
    site.$call('setRunTimePageTitle', { value: said.title, source: 'TPA' })
    site.$call('setRunTimePageDescription', { value: said.description, source: 'TPA' })
    site.$call('setRunTimeSchema', { value: said.jsonLd, source: 'TPA' })
    site.$call('setRunTimeMetaTags', { value: said.metaTags, source: 'TPA' })
  },
  // Takes the data from the raw message. The void here and below makes the reply empty, since
  // whatever a handler returns goes back to site code.
  renderSEOTags: ({ site, message }) => void site.$call('setRunTimeSeoTags', message['data']),
  resetSEOTags: ({ site }) => void site.$call('resetRunTimeSeoTags'),
  setSEOTitle: ({ site, data }) => void site.$call('setRunTimePageTitle', { value: data.title, source }),
  setSEODescription: ({ site, data }) =>
    void site.$call('setRunTimePageDescription', { value: data.description, source }),
  setSEOCanonical: ({ site, data }) => void site.$call('setRunTimeCanonical', { value: data.canonical, source }),
  setSEOStructuredData: ({ site, data }) => void site.$call('setRunTimeSchema', { value: data.structuredData, source }),
  setSEOMetaTags: ({ site, data }) => void site.$call('setRunTimeMetaTags', { value: data.metaTags, source }),
  setSEOLinks: ({ site, data }) => void site.$call('setRunTimeLinks', { value: data.links, source }),
  // This one calls the site directly, not through $call. A missing status code is passed as null.
  setSEOStatusCode: ({ site, data }) => site.setSeoReturnedStatusCode(data.statusCode ?? null),
} satisfies Partial<SiteApi>
