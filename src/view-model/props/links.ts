// Props with the links of components, rendered for the page or popup that holds them.
import { type RenderedLink, renderImageZoomLink, renderLink } from '../../helpers/addresses/links'
import { filterHtml } from '../../helpers/markup/html'
import { findDataForAnchors, getIncludedPatterns, type ImpliedLink } from '../../helpers/markup/impliedLinks'
import { keyList, lookUp, mapValues, type Read, value } from '../../model-runtime'
import type { DataItem, NavigationInfo } from '../../page/records'
import { removeHash } from '../data/referenceFields'
import { isMobileView } from '../input/inputModel'
import { resolvedSiteData } from '../site/addresses'
import { isServerLook, popupPage, popupPageId, primaryPage } from '../site/site'
import { compData, compProp, compRootId } from '../structure/component'
import { compTypes, structure } from '../structure/structure'

/** The page or popup on which a link starts. For a component outside of all pages, it is the one on top. */
const navigationInfoOf = (id: string, $: Read): NavigationInfo | undefined => {
  const popup = $(popupPageId)
  return popup !== undefined && (compRootId(id, $) ?? popup) === popup ? $(popupPage) : $(primaryPage)
}

/**
 * The page or popup to which a component belongs, as the component sees it. For a component outside of all pages, it is
 * the page below the popup.
 */
export const rootNavigationInfo = (id: string, $: Read): NavigationInfo | undefined =>
  $(popupPageId) !== undefined && $(popupPageId) === compRootId(id, $) ? $(popupPage) : $(primaryPage)

export const renderedLink = mapValues(compTypes, (_, id, $): RenderedLink | null => {
  const link = compData(id, $)?.['link'] as DataItem | undefined
  return link ? renderLink(link, $(resolvedSiteData), navigationInfoOf(id, $)) : null
})

/** All links are rendered anew for each page. A text whose links stay the same isn't drawn again. */
const LINKS_AND_FIELDS = 2
/** The links in a rich text. In a popup too they are rendered for the page below. */
export const textLinks = lookUp(
  keyList(compTypes),
  (id, $): Record<string, RenderedLink> | null => {
    const links = ((compData(id, $)?.['linkList'] ?? []) as (DataItem | null)[]).filter(link => link !== null)
    return links.length
      ? Object.fromEntries(links.map(link => [`#${link.id}`, renderLink(link, $(resolvedSiteData), $(primaryPage))]))
      : null
  },
  LINKS_AND_FIELDS,
)

export const photoLink = mapValues(compTypes, (_, id, $): RenderedLink | null => {
  const image = compData(id, $)
  const click = compProp(id, $)['onClickBehavior'] as string | undefined
  if (click === 'zoomMode') {
    const propertyQuery = removeHash($(structure, id)?.propertyQuery)
    return (
      image &&
      renderImageZoomLink($(resolvedSiteData), navigationInfoOf(id, $), image as { id: string; title?: string }, {
        propertyQuery,
      })
    )
  }
  return !click || click === 'goToLink' ? ($(renderedLink, id) ?? null) : null
})

export const impliedLink = mapValues(compTypes, (_, id, $): ImpliedLink | null => {
  const button = compData(id, $)
  if ($(isServerLook) || !button || button['noAutoLinkGeneration']) return null
  return findDataForAnchors(filterHtml(String(button['label'] ?? '')), $(linkPatterns)) ?? null
})
const linkPatterns = value($ => getIncludedPatterns($(isMobileView)))
